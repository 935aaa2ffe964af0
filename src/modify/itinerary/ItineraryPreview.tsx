/*
 * Lays out the days of a draft as cards and holds what they share: the one note being written and
 * the one sheet for adding a stop. A card asks for the sheet with its day as the target. That
 * target goes back to the cards as well as to the sheet, and the new stop leaves through the
 * edits.
 */
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useOpening } from '@/core/ui/useOpening';

import type { DraftSectionHead } from '../draft/draftDay.types';
import { AddStopModal } from './AddStopModal';
import { DayCard } from './DayCard';
import type { AddStopTarget, ItineraryPreviewProps } from './itineraryPreview.types';
import { itineraryTexts } from './itineraryTexts';
import { useDayNote } from './useDayNote';

/** The days of a draft, to read and to change by hand. */
export function ItineraryPreview(list: ItineraryPreviewProps) {
  const { days, region, edits, notes, dimmed = false } = list;
  const t = useTexts(itineraryTexts);
  const note = useDayNote(notes);
  const sheet = useOpening<AddStopTarget>();
  // Comes after the hooks, which must run in the same order on every render, whether there are
  // days or not.
  if (!days.length)
    return (
      <EmptyState
        icon="calendar"
        title={t('itinerary_preview.no_itinerary_details')}
        text={t('itinerary_preview.use_ai_assistant')}
      />
    );
  // Null as soon as the sheet closes, which lets a day's sea switch return to its real state.
  const target = sheet.open ? sheet.shown : null;
  // A section's head stands above a day whose section index differs from that of the day before.
  // The first day has none before it.
  return (
    <View testID="itinerary-preview" style={[styles.list, dimmed && styles.dimmed]}>
      {days.map((day, i) => (
        <Fragment key={day.position}>
          {day.section && day.section.index !== days[i - 1]?.section?.index && (
            <SectionHead {...day.section} />
          )}
          <DayCard day={day} list={list} note={note} target={target} onAddStop={sheet.show} />
        </Fragment>
      ))}
      {edits && (
        <AddStopModal target={target} region={region} onAdd={edits.addStop} onClose={sheet.close} />
      )}
    </View>
  );
}

function SectionHead({ title, no_of_days: count }: DraftSectionHead) {
  const t = useTexts(commonTexts);
  // A count of 0 is treated like none, so a section without a title then shows nothing.
  if (!title && !count) return null;
  return (
    <View style={styles.section}>
      <Text heading size="title" weight="bold" style={styles.title}>
        {title}
      </Text>
      {!!count && (
        <Text size="small" color="textSecondary">
          {t('common.days_count', { count })}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.m },
  dimmed: { opacity: 0.45, pointerEvents: 'none' },
  section: { flexDirection: 'row', alignItems: 'baseline', gap: space.m, marginTop: space.m },
  title: { flexShrink: 1 },
});
