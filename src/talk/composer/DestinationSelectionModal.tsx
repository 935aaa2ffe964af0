/*
 * Shows the places a request could have meant in a bottom sheet and reports the stop key of the
 * one tapped. It keeps no state: the parent decides when the sheet is visible, and has to hide it
 * after a choice, because a tap calls nothing but the selection callback.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { Picture } from '@/platform/pictures/pictures';
import type { VoiceDestinationOption } from '@/records/voiceCommand';
import { stopKeyOf } from '@/trips/facts/stopKey';

import { composerTexts } from './composerTexts';

type Props = {
  visible: boolean;
  /**
   * Null, undefined and an empty list look the same: title and hint without rows.
   */
  destinations: readonly VoiceDestinationOption[] | null | undefined;
  onSelectDestination: (stopKey: string) => void;
  onClose: () => void;
};

/** A request that fits several places: which one was meant? */
export function DestinationSelectionModal(props: Props) {
  const { visible, destinations, onSelectDestination, onClose } = props;
  const t = useTexts(composerTexts);
  return (
    <BottomSheet visible={visible} title={t('audio.select_destination')} onClose={onClose}>
      <View style={styles.list}>
        <Text color="textSecondary">{t('audio.multiple_destinations_found')}</Text>
        <RowGroup>
          {destinations?.map((place, i) => {
            // Without a stop key there is nothing to report, so such a row is shown but can't be
            // pressed, and its index serves as the React key.
            const stopKey = stopKeyOf(place);
            // Region and summary get a line each. A missing one is filtered out and leaves no
            // blank line.
            return (
              <Row
                key={stopKey ?? i}
                leading={<Picture uri={place.photo_url} alt="" style={styles.picture} />}
                title={place.name}
                text={[place.region, place.editorial_summary].filter(Boolean).join('\n')}
                textLines={3}
                opens={!!stopKey}
                onPress={stopKey ? () => onSelectDestination(stopKey) : undefined}
              />
            );
          })}
        </RowGroup>
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.m },
  picture: { width: 56, height: 56, borderRadius: radius.m },
});
