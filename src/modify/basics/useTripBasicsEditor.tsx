import { knownAges } from '@/offers/fields/party';
import type { Trip } from '@/records/trip';
import { datesSaveBody, hasReplanStarted } from './replan';
import { dayCountOf } from '@/trips/facts/tripDays';
import { plannedMonthOf } from '@/trips/facts/tripKind';

import { useOpening } from '@/core/ui/useOpening';
import { saveTripBasics } from './saveTripBasics';
import { TripDatesSheet } from './TripDatesSheet';
import { TripTravelersSheet } from './TripTravelersSheet';
import { factsSender } from './unsavedFacts';

export type BasicsSheet = 'dates' | 'travelers';

type Editor = {
  trip: Pick<
    Trip,
    | 'id'
    | 'from_date'
    | 'to_date'
    | 'no_of_days'
    | 'no_of_adults'
    | 'no_of_kids'
    | 'children_ages'
    | 'planned_month'
    | 'trip'
  >;
  /** Takes the backend's answer to a change. */
  onTripUpdate: (tripId: number, changed: Trip) => void;
  /** The assistant is planning the trip anew. */
  onReplanStarted?: (tripId: number) => void;
};

/** The sheets that change when a trip begins and who comes along. Each opening needs another `key`. */
export function TripBasicsSheets({
  trip,
  onTripUpdate,
  onReplanStarted,
  open,
  onClose,
}: Editor & { open: BasicsSheet | null; onClose: () => void }) {
  async function save(body: object): Promise<void> {
    // What waits from the form was written before.
    await factsSender.flush({ force: true });
    const changed = await saveTripBasics(trip.id, body);
    onTripUpdate(trip.id, changed);
    if (hasReplanStarted(changed)) onReplanStarted?.(trip.id);
  }
  return (
    <>
      <TripDatesSheet
        visible={open === 'dates'}
        onClose={onClose}
        fromDate={trip.from_date}
        noOfDays={dayCountOf(trip)}
        plannedMonth={plannedMonthOf(trip)}
        onSave={(...dates) => save(datesSaveBody(...dates))}
      />
      <TripTravelersSheet
        visible={open === 'travelers'}
        onClose={onClose}
        adults={trip.no_of_adults}
        kids={trip.no_of_kids}
        ages={knownAges(trip)}
        onSave={(no_of_adults, no_of_kids, children_ages) =>
          save({ user_trip_preference: { no_of_adults, no_of_kids, children_ages } })
        }
      />
    </>
  );
}

/** For a view that edits one trip: two openers, and the sheets to place in it. */
export function useTripBasicsEditor(editor: Editor) {
  const { shown, open, count, show, close } = useOpening<BasicsSheet>();
  return {
    openDates: () => show('dates'),
    openTravelers: () => show('travelers'),
    sheets: <TripBasicsSheets key={count} {...editor} open={open ? shown : null} onClose={close} />,
  };
}
