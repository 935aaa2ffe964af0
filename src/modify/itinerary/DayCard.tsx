/*
 * Draws one day as a card: the header, the note area if the list has notes, and then the full
 * content of an open day or the change summary of a closed one. The card keeps no state; what is
 * open, changed or highlighted comes from the list, to which it hands its view and its layout.
 * While the description is being regenerated, a cover lies over it all and the content is hidden
 * from screen readers.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { ChangeSummary } from './ChangeSummary';
import { DayContent } from './DayContent';
import { DayHeader } from './DayHeader';
import { DayNoteArea } from './DayNoteArea';
import type { ShownDayProps } from './itineraryPreview.types';
import { itineraryTexts } from './itineraryTexts';
import type { DayNote } from './useDayNote';

export function DayCard(props: ShownDayProps & { note: DayNote }) {
  const { day, list, note } = props;
  const { position } = day;
  const { colors } = useColors();
  // Open days are looked up by position, but changes and the highlight by day number. The two keys
  // must not be swapped.
  const isOpen = list.expanded.has(position);
  const change = list.marks?.changes.get(day.day);
  // The covered content stays mounted, so it keeps its state and gives the card its height.
  const isCovered = day.description_status === 'regenerating';
  // Without collapsable={false} Android may flatten this wrapper away, and the ref handed to the
  // list would have no native view to measure.
  return (
    <View
      ref={(card) => list.dayRef?.(position, card)}
      collapsable={false}
      testID={`day-card-${position}`}
      onLayout={({ nativeEvent: { layout } }) =>
        list.onDayLayout?.(position, layout.y, layout.height)
      }
    >
      <Card
        padded={false}
        style={[
          styles.card,
          { borderColor: colors.border },
          list.pulseDay === day.day && { boxShadow: `0px 0px 0px 3px ${colors.primary}` },
        ]}
      >
        <View
          aria-hidden={isCovered}
          importantForAccessibility={isCovered ? 'no-hide-descendants' : 'auto'}
        >
          <DayHeader day={day} list={list} note={note} isOpen={isOpen} />
          {list.notes && <DayNoteArea day={day} notes={list.notes} note={note} list={list} />}
          {isOpen ? (
            <DayContent {...props} change={change} />
          ) : (
            change && <ChangeSummary day={day} list={list} change={change} />
          )}
        </View>
        {isCovered && <Cover />}
      </Card>
    </View>
  );
}

/** Over a day whose text is being written anew. */
function Cover() {
  // The veil is a layer of its own, so its opacity leaves the spinner and the text at full
  // strength. The cover also catches touches meant for the content beneath.
  const t = useTexts(itineraryTexts, commonTexts);
  const { colors } = useColors();
  return (
    <View style={styles.cover}>
      <View
        style={[StyleSheet.absoluteFill, styles.veil, { backgroundColor: colors.cardBackground }]}
      />
      <ActivityIndicator size="small" color={colors.primary} />
      <Text size="small" weight="medium" color="textSecondary" aria-live="polite">
        {t('user_trip_editor.day_updating')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { borderWidth: 1 },
  cover: {
    ...StyleSheet.absoluteFill,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    borderRadius: radius.l,
  },
  veil: { opacity: 0.9 },
});
