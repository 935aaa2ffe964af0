import { StyleSheet, View } from 'react-native';

import { isolated } from '@/core/texts/isolated';
import { getCurrentLocale } from '@/core/texts/texts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { Row } from '@/core/ui/Row';
import { commonTexts } from '@/core/texts/commonTexts';
import { space } from '@/core/ui/scale';
import type { TripDocument } from '@/records/tripDocument';
import { formatDate } from '@/trips/words/formatDate';

import { documentTexts } from './documentTexts';
import { documentIcon, isAnalyzing } from './documentTypes';
import { documentTypeTexts } from './documentTypeTexts';
import { formatDocumentSize } from './formatDocumentSize';

type Props = {
  document: TripDocument;
  /** It can be read without a network. */
  isKept: boolean;
  isReadOnly: boolean;
  onOpen: () => void;
  onRename: () => void;
  onDelete: () => void;
};

export function DocumentRow({ document, isKept, isReadOnly, onOpen, ...actions }: Props) {
  const t = useTexts(documentTexts, documentTypeTexts, commonTexts);
  const locale = useLocale();
  const { name, doc_type, byte_size, description, created_at } = document;
  const typeKey = `trip_documents.type_${doc_type}` as const;
  const about = [
    t(typeKey in documentTypeTexts.rows ? typeKey : 'trip_documents.type_other'),
    byte_size && isolated(formatDocumentSize(locale, byte_size)),
    description && isolated(description),
    created_at && formatDate(new Date(created_at), {}, getCurrentLocale).replaceAll(' ', '\u00a0'),
  ];
  return (
    <View style={styles.row}>
      <View style={styles.document}>
        <Row
          icon={documentIcon(doc_type)}
          title={name}
          text={
            // Without a network nobody hears what the backend has made out.
            isAnalyzing(document) && !isReadOnly
              ? t('trip_documents.analyzing')
              : about.filter(Boolean).join(' · ')
          }
          textLines={3}
          note={
            isKept
              ? { icon: 'smartphone', text: t('trip_documents.saved_on_device') }
              : isReadOnly
                ? { icon: 'cloud-off', text: t('trip_documents.not_on_device') }
                : undefined
          }
          onPress={onOpen}
        />
      </View>
      <View style={styles.rename}>
        <IconButton
          icon="edit"
          size={20}
          label={`${t('trip_documents.rename')}: ${name}`}
          disabled={isReadOnly}
          onPress={actions.onRename}
        />
      </View>
      <IconButton
        icon="trash"
        size={20}
        color="errorText"
        label={`${t('common.delete')}: ${name}`}
        disabled={isReadOnly}
        onPress={actions.onDelete}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  document: { flex: 1 },
  // Into the edge of the row beside it, so that names have more room.
  rename: { marginStart: -space.m, marginEnd: -space.s },
});
