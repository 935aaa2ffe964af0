import type { DayItinerary } from '../../src/records/trip';

type Stay = NonNullable<DayItinerary['stay']>;
type Night = Pick<DayItinerary, 'stay' | 'date'>;

/** The bed is still the one to sleep in, but nobody holds it for that night. */
const unbooked = (stay: Stay): Stay => ({
  ...stay,
  source: stay.located === false ? 'traveler' : 'suggested',
});

/** Says of a night on its new date whether it is booked, as some night of the trip at this hotel was. */
export function bookedNights(before: Night[]) {
  const numbers = new Map(
    before.flatMap(({ stay, date }) => {
      const booked = stay?.booked_on ?? (stay?.source === 'booking' ? date : null);
      return booked ? [[`${stay!.place_key} ${booked}`, stay!.confirmation_number]] : [];
    }),
  );
  return (stay: Stay | null | undefined, date: string): Stay | null | undefined => {
    // Without dates nobody knew for which nights.
    if (!stay || numbers.size === 0) return stay;
    const key = `${stay.place_key} ${date}`;
    if (!numbers.has(key)) return stay.source === 'booking' ? unbooked(stay) : stay;
    return { ...stay, source: 'booking', confirmation_number: numbers.get(key) };
  };
}

/** A day that was planned anew, with what is known of its bed, and in the one that is booked. */
export function inOldBed<Day extends Night & Pick<DayItinerary, 'destinations'>>(
  day: Day,
  { destinations, location_for_sleep, stay }: DayItinerary,
): Day {
  const planned = day.stay;
  if (!planned || !stay) return day;
  if (planned.place_key === stay.place_key) return { ...day, stay };
  const bed = destinations?.find(({ stop_key }) => stop_key && stop_key === stay.stop_key);
  if (!bed || stay.source !== 'booking') return day;
  const visited = day.destinations?.filter(({ stop_key }) => stop_key !== planned.stop_key) ?? [];
  return { ...day, destinations: [...visited, bed], location_for_sleep, stay };
}
