import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Chip } from '@/core/ui/Chip';
import { ChipRow } from '@/core/ui/ChipRow';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { documentTexts } from './documentTexts';
import { AUTO_DETECT, documentIcon, isExpenseDocType, TRIP_DOCUMENT_TYPES } from './documentTypes';
import { documentTypeTexts } from './documentTypeTexts';
import type { TripDocuments } from './useTripDocuments';

/** Adds a document of the chosen type. */
export function DocumentUpload({ folder }: { folder: TripDocuments }) {
  const t = useTexts(documentTexts, documentTypeTexts);
  const [chosen, setChosen] = useState(AUTO_DETECT);
  const { isUploading, isReadOnly } = folder;
  const types = [AUTO_DETECT, ...TRIP_DOCUMENT_TYPES.filter((type) => type !== AUTO_DETECT)];
  return (
    <View style={styles.area}>
      {/* The papers need the room more, as long as none can be added. */}
      {!isReadOnly && (
        <ChipRow title={t('trip_documents.doc_type_label')} inset={space.xl}>
          {types.map((type) => (
            <Chip
              key={type}
              small
              role="radio"
              selected={type === chosen}
              icon={type === AUTO_DETECT ? 'sparkles' : documentIcon(type)}
              title={t(
                type === AUTO_DETECT ? 'trip_documents.auto_detect' : `trip_documents.type_${type}`,
              )}
              onPress={() => {
                setChosen(type);
                folder.forgetCost();
              }}
            />
          ))}
        </ChipRow>
      )}
      {!isReadOnly && isExpenseDocType(chosen) && (
        <Text size="small" color="textSecondary">
          {t('trip_documents.receipt_cost_hint')}
        </Text>
      )}
      <View style={styles.buttons}>
        {(['file', 'photo'] as const).map((from) => (
          <View key={from} style={styles.button}>
            <Button
              wide
              small
              kind={from === 'file' ? 'primary' : 'secondary'}
              icon={from === 'file' ? 'attach' : 'image'}
              title={t(
                isUploading
                  ? 'trip_documents.uploading'
                  : (`trip_documents.choose_${from}` as const),
              )}
              disabled={isUploading || isReadOnly}
              onPress={() => void folder.upload(from, chosen)}
            />
          </View>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  area: { gap: space.m, paddingHorizontal: space.xl, paddingVertical: space.s },
  // Below each other where they have no room side by side.
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  button: { flexGrow: 1 },
});
