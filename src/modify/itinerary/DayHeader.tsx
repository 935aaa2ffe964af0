/*
 * Shows the top row of a day card: the day's number, its title, and a stop count or a sea badge.
 * Pressing it opens or closes the day through the list. If the list has notes, a button beside it
 * opens the note of this day. Nothing is stored here, as the open state and the note come from the
 * caller. On the first day, the row and the note button also serve as parts of the tutorial.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { AtSeaBadge } from '@/itinerary/RouteBadge';
import { atSeaTexts } from '@/trips/words/atSeaTexts';
import { formatDay } from '@/trips/words/formatDay';

import type { DraftDay } from '../draft/draftDay.types';
import { dayTitle, draftNight } from '../draft/draftDays';
import type { ItineraryPreviewProps } from './itineraryPreview.types';
import { itineraryTexts } from './itineraryTexts';
import { TutorialPart } from './TutorialPart';
import type { DayNote } from './useDayNote';

type Props = { day: DraftDay; list: ItineraryPreviewProps; note: DayNote; isOpen: boolean };

/** What a day is called, and whether it shows more. */
export function DayHeader({ day, list, note, isOpen }: Props) {
  const { position, stops, at_sea: atSea } = day;
  const t = useTexts(itineraryTexts, atSeaTexts, commonTexts);
  const number = formatDay(useLocale(), day.day);
  const title = dayTitle(day);
  // The night is not counted as a stop. draftNight is negative when there is none: five entries
  // with a night give 4, five without one give 5.
  const count = stops.length - (draftNight(stops) < 0 ? 0 : 1);
  // Goes into the spoken label in every case. On screen the stop count is left out while the day
  // is open, whereas the sea badge stays.
  const what = atSea ? t('at_sea.badge') : t('common.stops_count', { count });
  const isFirst = position === 0;
  // While the day is closed, the line about its changes says so already.
  const isUpdated =
    list.marks?.updated.includes(day.day) && (isOpen || !list.marks.changes.has(day.day));
  // The label on the pressable is read in place of the texts inside it, so it has to carry all of
  // them. Filtering drops an empty title or a missing badge, which would otherwise leave stray
  // commas. The note button stands outside the pressable, so pressing it does not toggle the day
  // as well.
  return (
    <TutorialPart name="day" when={isFirst} onReveal={list.onReveal} style={styles.head}>
      <View style={styles.line}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={[number, title, what, isUpdated && t('modify.updated_badge')]
            .filter(Boolean)
            .join(', ')}
          aria-expanded={isOpen}
          disabled={list.dimmed}
          onPress={() => list.onToggleDay(position)}
          testID={`day-header-${position}`}
          style={({ pressed }) => [styles.press, pressed && styles.pressed]}
        >
          <View style={styles.words}>
            <View style={styles.facts}>
              <Text size="caption" weight="bold" color="primary">
                {number}
              </Text>
              {atSea ? (
                <View style={styles.sea} testID={`day-at-sea-pill-${day.day}`}>
                  <AtSeaBadge size={16} />
                  <Text size="caption" weight="medium" color="primary">
                    {what}
                  </Text>
                </View>
              ) : (
                !isOpen && (
                  <Text size="caption" color="textSecondary">
                    {what}
                  </Text>
                )
              )}
              {isUpdated && (
                <View testID="day-updated-badge">
                  <Badge kind="info" text={t('modify.updated_badge')} />
                </View>
              )}
            </View>
            {!!title && (
              <Text weight="bold" numberOfLines={isOpen ? undefined : 2}>
                {title}
              </Text>
            )}
          </View>
          <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={20} color="textSecondary" />
        </Pressable>
        {list.notes && (
          <TutorialPart name="modifyDay" when={isFirst} onReveal={list.onReveal}>
            <NoteButton
              position={position}
              isLocked={list.notes.locked}
              isOff={!list.notes.enabled || list.dimmed}
              hasNote={!!list.notes.queued[day.day]}
              onPress={() => note.open(day.day)}
            />
          </TutorialPart>
        )}
      </View>
    </TutorialPart>
  );
}

type NoteButtonProps = {
  position: number;
  /**
   * Changes only the icon. A locked button can still be pressed, and the field it opens is told
   * about the lock itself.
   */
  isLocked?: boolean;
  /**
   * This is what blocks the press: notes are not enabled, or the list is dimmed.
   */
  isOff?: boolean;
  /**
   * True while a note for the day is queued; an empty note counts as none.
   */
  hasNote: boolean;
  onPress: () => void;
};

/**
 * The dot is laid over the corner of the button as a sibling and lets touches through, so that
 * spot still presses the button. It has no label of its own; the queued note is spelled out in the
 * area below the header.
 */
function NoteButton({ position, isLocked, isOff, hasNote, onPress }: NoteButtonProps) {
  const t = useTexts(itineraryTexts);
  const { colors } = useColors();
  return (
    <View>
      <IconButton
        icon={isLocked ? 'lock' : 'edit'}
        kind="tinted"
        size={20}
        color="primary"
        label={t('modify.day_note_button')}
        disabled={isOff}
        onPress={onPress}
        testID={`day-note-button-${position}`}
      />
      {hasNote && (
        <View
          style={[
            styles.dot,
            { backgroundColor: colors.warning, borderColor: colors.cardBackground },
          ]}
        />
      )}
    </View>
  );
}

/**
 * The pressable takes all the width beside the note button, and its minimum height lets it grow
 * with a long title. The dot's border has the card's colour, which sets it off from the button.
 */
const styles = StyleSheet.create({
  head: { alignSelf: 'stretch' },
  line: { flexDirection: 'row', alignItems: 'center', paddingEnd: space.m },
  press: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: touch + 20,
    paddingVertical: space.m,
    paddingStart: space.l,
    paddingEnd: space.m,
  },
  pressed: { opacity: 0.6 },
  words: { flex: 1, gap: 2 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.s },
  sea: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  dot: {
    position: 'absolute',
    top: 0,
    end: 0,
    width: 14,
    height: 14,
    borderWidth: 2,
    borderRadius: radius.round,
    pointerEvents: 'none',
  },
});
