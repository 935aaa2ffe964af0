/*
 * Shows the trip's dates as a row that opens the editing sheet, or an invitation to pick some if
 * there are none. A plan without dates also gets a line with its planned month and, if known, the
 * reason for it. The sheets come from `useTripBasicsEditor` and are drawn beside the row.
 */
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import type { Trip } from '@/records/trip';
import { isUndatedPlan, plannedMonthOf } from '@/trips/facts/tripKind';
import { formatCompactDateRange } from '@/trips/words/formatCompactDateRange';
import { monthName } from '@/trips/words/monthName';
import { tripTimingTexts } from '@/trips/words/tripTimingTexts';

import { BoldWords } from './BoldWords';
import { useTripBasicsEditor } from './useTripBasicsEditor';

type Props = {
  trip: Trip;
  disabled: boolean;
  onTripUpdate: (changed: Trip) => void;
  onReplanStarted: (tripId: number) => void;
};

/** When the trip is. A press opens the sheet that changes it. */
export function TripDatesRow({ trip, disabled, onTripUpdate, onReplanStarted }: Props) {
  const t = useTexts(tripTimingTexts);
  const locale = useLocale();
  const { openDates, sheets } = useTripBasicsEditor({
    trip,
    // The editor passes something else before the changed trip, which this row's caller doesn't
    // take, so it is dropped here.
    onTripUpdate: (_, changed) => onTripUpdate(changed),
    onReplanStarted,
  });
  // The trip's own reason comes first, and `||` lets an empty one fall through to that of
  // `trip.trip`. Blanks trim to nothing, and then the month stands without the dot.
  const reason = (trip.planned_reason || trip.trip?.planned_reason)?.trim();
  const plannedFor = t('trip_timing.planned_for', {
    month: monthName(plannedMonthOf(trip), locale),
  });
  return (
    <>
      <RowGroup>
        <Row
          opens
          icon="calendar"
          title={
            formatCompactDateRange(trip.from_date, trip.to_date, locale) ||
            t('trip_timing.pick_your_dates')
          }
          disabled={disabled}
          onPress={openDates}
          testID="basic-info-dates"
        />
      </RowGroup>
      {isUndatedPlan(trip) && (
        <BoldWords
          size="small"
          text={reason ? `${plannedFor} · ${reason}` : plannedFor}
          testID="basic-info-planned-for"
        />
      )}
      {sheets}
    </>
  );
}
