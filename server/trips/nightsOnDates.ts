import type { DayItinerary } from '../../src/records/trip';

type Stay = NonNullable<DayItinerary['stay']>;
type Night = Pick<DayItinerary, 'stay' | 'date'>;

/** The bed is still the one to sleep in, but nobody holds it for that night. */
const unbooked = (stay: Stay): Stay => ({
  ...stay,
  source: stay.located === false ? 'traveler' : 'suggested',
});

/** The same hotel, as one that the plan suggests: for that night nobody has booked it. */
export const suggested = (stay: Night['stay']) =>
  stay && { ...stay, source: 'suggested', booked_on: null, confirmation_number: null };

/** For which night a bed was booked, wherever the trip is now. */
function bookingOf({ stay, date }: Night): (Stay & { booked_on: string }) | null {
  const booked_on = stay?.booked_on ?? (stay?.source === 'booking' ? date : null);
  return stay && booked_on ? { ...stay, booked_on: String(booked_on) } : null;
}

/**
 * The nights of a trip on other dates. Each of its bookings holds for the night that it was made for;
 * one whose date the trip leaves waits at another night in the same hotel, until the trip is back.
 */
export function nightsOnDates(nights: Night[], dates: string[]): Night['stay'][] {
  const booked = nights.flatMap((night) => bookingOf(night) ?? []);
  const take = (hotel: Stay | null | undefined, date?: string) => {
    const at = booked.findIndex(
      ({ place_key, booked_on }) => place_key === hotel?.place_key && (!date || booked_on === date),
    );
    return at < 0 ? null : booked.splice(at, 1)[0];
  };
  const held = nights.map(({ stay }, at) => take(stay, dates[at]));
  return nights.map((night, at) => {
    const { stay } = night;
    const booking = held[at] ?? take(stay);
    if (!stay || (!booking && !bookingOf(night))) return stay;
    const bed = {
      ...stay,
      booked_on: booking?.booked_on ?? null,
      confirmation_number: booking?.confirmation_number ?? null,
    };
    if (held[at]) return { ...bed, source: 'booking' };
    return stay.source === 'booking' ? unbooked(bed) : bed;
  });
}

/** Mornings begin where the night before is spent, also when that isn't the planned bed. */
export const wakingUpIn = <Day extends Pick<DayItinerary, 'location_to_start'>>(
  day: Day,
  planned: DayItinerary['location_for_sleep'],
  bed: DayItinerary['location_for_sleep'],
): Day =>
  planned &&
  typeof planned === 'object' &&
  bed &&
  typeof bed === 'object' &&
  day.location_to_start?.stop_key === planned.stop_key
    ? { ...day, location_to_start: bed }
    : day;

/** A day that was planned anew, with what is known of its bed, and in the one that is booked or chosen. */
export function inOldBed<Day extends Night & Pick<DayItinerary, 'destinations'>>(
  day: Day,
  { destinations, location_for_sleep, stay }: DayItinerary,
): Day {
  const planned = day.stay;
  if (!planned || !stay) return day;
  if (planned.place_key === stay.place_key) return { ...day, stay };
  const bed = destinations?.find(({ stop_key }) => stop_key && stop_key === stay.stop_key);
  if (!bed || stay.source === 'suggested')
    // The papers of the trip are for its first dates.
    return planned.source === 'booking' ? { ...day, stay: suggested(planned) } : day;
  const visited = day.destinations?.filter(({ stop_key }) => stop_key !== planned.stop_key) ?? [];
  return { ...day, destinations: [...visited, bed], location_for_sleep, stay };
}
