/*
 * Shows a day's note below the header in one of three ways: as an input while this day's note is
 * being written, as a short row once it is queued, or not at all. The text being written lives in
 * note, which holds one day at a time, so no two days have their field open. Queued notes are
 * looked up by day number, and pressing the row opens the field for that day again.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { assistantTexts } from '../assistant/assistantTexts';
import { excerptOf } from '../assistant/excerpt';
import { ModifyNoteInput } from '../assistant/ModifyNoteInput';
import { DAY_NOTE_CHIPS } from '../assistant/noteChips';
import type { DraftDay } from '../draft/draftDay.types';
import type { DayNotes, ItineraryPreviewProps } from './itineraryPreview.types';
import { itineraryTexts } from './itineraryTexts';
import type { DayNote } from './useDayNote';

type Props = { day: DraftDay; notes: DayNotes; note: DayNote; list: ItineraryPreviewProps };

/** The note for a day: being written, or waiting to be sent. */
export function DayNoteArea({ day, notes, note, list }: Props) {
  const t = useTexts(itineraryTexts, assistantTexts);
  const { colors } = useColors();
  const { position } = day;
  // Tested before the queued note, so a note opened for editing is not shown a second time as a
  // row.
  if (note.day === day.day)
    return (
      <View style={styles.field} testID={`day-note-field-${position}`}>
        <View style={styles.line}>
          <Text heading weight="bold" style={styles.words}>
            {t('modify.day_note_title')}
          </Text>
          <IconButton
            icon="close"
            label={t('modify.dismiss')}
            onPress={note.close}
            testID={`day-note-close-${position}`}
          />
        </View>
        <ModifyNoteInput
          variant="day"
          value={note.text}
          onChangeText={note.write}
          onSubmit={note.submit}
          placeholder={t('modify.day_placeholder')}
          chips={DAY_NOTE_CHIPS}
          disabled={!notes.enabled || list.dimmed}
          locked={notes.locked}
          autoFocus
        />
      </View>
    );
  const queued = notes.queued[day.day];
  // An empty note is treated like a missing one.
  if (!queued) return null;
  // Covers opening the note only. The remove button looks at dimmed alone, so a queued note can
  // still be taken back while notes are not enabled.
  const isOff = !notes.enabled || list.dimmed;
  // The row shows an excerpt of two lines at most, while the label gives screen readers the whole
  // note. The remove button is a sibling of the pressable, so removing does not open the field.
  return (
    <View style={[styles.queued, { backgroundColor: colors.backgroundTertiary }]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${t('modify.note_queued')}: ${queued}`}
        aria-disabled={isOff}
        disabled={isOff}
        onPress={() => note.open(day.day)}
        testID={`day-note-queued-${position}`}
        style={styles.press}
      >
        <Badge kind="warning" text={t('modify.note_queued')} />
        <Text tinted size="small" numberOfLines={2} style={styles.words}>
          {excerptOf(queued, LONGEST)}
        </Text>
      </Pressable>
      <IconButton
        icon="close"
        size={18}
        label={t('modify.remove_note')}
        disabled={list.dimmed}
        onPress={() => notes.remove(day.day)}
        testID={`day-note-remove-${position}`}
      />
    </View>
  );
}

/**
 * The limit given to excerptOf. It may stand below the component because it is read only on
 * rendering, after the module has loaded.
 */
const LONGEST = 60;

/**
 * The press area fills the row up to the remove button and is at least touch high, even for a
 * short note.
 */
const styles = StyleSheet.create({
  field: { gap: space.s, paddingHorizontal: space.l, paddingBottom: space.l },
  line: { flexDirection: 'row', alignItems: 'center' },
  words: { flex: 1 },
  queued: {
    flexDirection: 'row',
    alignItems: 'center',
    marginHorizontal: space.m,
    marginBottom: space.m,
    borderRadius: radius.m,
  },
  press: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: touch,
    paddingStart: space.m,
    paddingVertical: space.s,
  },
});
