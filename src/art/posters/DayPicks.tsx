/*
 * Lets the traveller choose the recommended stop of a day, or none. The rows are loaded for the
 * day of the pick, and the stop that the pick names is preselected until something is pressed.
 * Saving sends the rows along with the choice, then tells the caller and closes. A failure keeps
 * the sheet open with its message.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useLoaded } from '@/core/client/useLoaded';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { TripSummaryDayPick } from '@/records/tripSummary';

import { holdsStop, readPickRows, savePick } from './dayPicks';
import { dayPickTexts } from './dayPickTexts';
import { posterTexts } from './posterTexts';

interface Props {
  pick: TripSummaryDayPick;
  /** Only the pressed stop is edited, not the choice among those of its day. */
  single: boolean;
  /**
   * Called after a successful save and before onClose, so the caller can refresh while the sheet
   * is still there.
   */
  onSaved: () => void;
  onClose: () => void;
}

/** Which stop of a day the traveller recommends. */
export function DayPicks({ pick, single, onSaved, onClose }: Props) {
  const t = useTexts(dayPickTexts, posterTexts, commonTexts);
  const { user_day_itinerary_id: dayId, trip_day_destination_id: stopId, cleared } = pick;
  // Without a day there is nothing to ask for, and null in place of a loader says so. The day is
  // also the key, so another day loads its own rows.
  const { data: rows, error: failure } = useLoaded(dayId ? () => readPickRows(dayId) : null, dayId);
  // Starts as undefined, which is not the same as null: undefined leaves the preselection in
  // force, null is a pressed "no recommendation".
  const [pressed, choose] = useState<number | null>();
  const [isSaving, setSaving] = useState(false);
  const [refusal, setRefusal] = useState<string | null>(null);
  // A failed load comes before a refused save, as there are no rows to save without it.
  const problem = failure ? t('day_pick_sheet.load_failed') : refusal;
  // A cleared pick gives null, so "no recommendation" is ticked from the start. A stop that no row
  // holds gives undefined, and then nothing is ticked. If the row found has id 8, chosen is 8
  // until another row is pressed.
  const before = cleared ? null : rows?.find((row) => holdsStop(row, stopId));
  /** Null recommends none; undefined: nothing is chosen yet. */
  const chosen = pressed === undefined ? before && before.trip_day_destination_id : pressed;

  async function save(): Promise<void> {
    // Compares with undefined and not for truth, because null is a valid choice that has to be
    // saved.
    if (!dayId || !rows || chosen === undefined) return;
    setSaving(true);
    setRefusal(null);
    try {
      // With single set, the pressed stop goes along as the one to change; otherwise null leaves
      // the choice open to the whole day. All rows are passed, not just the offered ones.
      await savePick(dayId, { rows, chosen, only: single ? (stopId ?? null) : null });
      onSaved();
      onClose();
    } catch (error) {
      setRefusal(getNetworkErrorMessage(error, t('trip_summary_generator.error.toggle_failed')));
      // Reset on failure alone; after a success the sheet is closed.
      setSaving(false);
    }
  }

  // In single mode the list shrinks to the rows that hold the pressed stop, and the row for no
  // recommendation stays below it. So the choice becomes this stop or none.
  const offered = rows?.filter((row) => !single || holdsStop(row, stopId)) ?? [];
  return (
    <View style={styles.area}>
      {!rows && !problem && <LoadingOverlay position="inline" message={t('common.loading')} />}
      {rows?.length === 0 && <Text color="textSecondary">{t('day_pick_sheet.empty')}</Text>}
      {!!rows?.length && (
        <RowGroup>
          {offered.map(({ trip_day_destination_id: id, name }) => (
            <Row
              key={id}
              role="radio"
              title={name ?? ''}
              checked={chosen === id}
              disabled={isSaving}
              onPress={() => choose(id)}
              testID={`day-pick-sheet-option-${id}`}
            />
          ))}
          <Row
            role="radio"
            title={t('day_pick_sheet.no_recommendation')}
            checked={chosen === null}
            disabled={isSaving}
            onPress={() => choose(null)}
            testID="day-pick-sheet-option-clear"
          />
        </RowGroup>
      )}
      {problem && <Banner kind="error" text={problem} />}
      <Button
        wide
        title={t('common.save')}
        busy={isSaving}
        disabled={!rows?.length || chosen === undefined}
        onPress={() => void save()}
        testID="day-pick-sheet-save"
      />
    </View>
  );
}

const styles = StyleSheet.create({ area: { gap: space.l, paddingBottom: space.s } });
