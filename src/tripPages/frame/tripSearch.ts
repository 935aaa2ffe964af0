import { given } from '@/core/client/given';
import { resolveInitialStayDates } from '@/offers/hotels/stayDates';
import type { DayItinerary, TripStop } from '@/records/trip';
import type { DayPlace } from '@/trips/facts/dayPlace';
import { type DayStay, stayOf } from '@/trips/facts/dayStay';
import { mapPositionOf, type Position } from '@/trips/facts/position';
import { stayDates } from '@/trips/facts/stayDates';
import { dateAfter } from '@/trips/facts/tripDates';
import { allDaysOf, dateOfDay } from '@/trips/facts/tripDays';

import type { TripPage } from './tripPage.types';

/** The page of a trip, or that of one of its days. */
export type SearchedPage = Pick<TripPage, 'trip' | 'today'> & {
  day?: DayItinerary;
  place?: DayPlace;
};

const townsOf = (stops: readonly TripStop[]) => stops.flatMap(({ city }) => city || []);

/** The one that is named most often. */
const mostOf = (towns: string[]): string | undefined => {
  const count = (town: string) => towns.filter((other) => other === town).length;
  return towns.reduce((a, b) => (count(b) > count(a) ? b : a), towns[0]);
};

/** Where the bed is, or else where the day ends. */
const nightTownOf = ({ location_for_sleep: bed, destinations }: DayItinerary) =>
  (typeof bed === 'object' && bed?.city) || townsOf(destinations ?? []).at(-1);

/** The first night that needs a room, or else the first one. Nights on a ship have no stay. */
function nextNight(days: DayItinerary[]): DayItinerary | undefined {
  const needsRoom = (stay: DayStay | null) => !!stay && stay.source !== 'booking';
  return days.find((day) => needsRoom(stayOf(day))) ?? days[0];
}

/** The nights of these days that are spent in a town, one after the other. */
function nightsIn(town: string | undefined, days: DayItinerary[], trip: SearchedPage['trip']) {
  const towns = days.map(nightTownOf);
  const first = towns.indexOf(town);
  if (!town || first < 0) return null;
  const next = towns.findIndex((other, at) => at > first && !!other && other !== town);
  // Nobody stays for the night after the last day.
  const [checkIn, checkOut] = [days[first], days.at(next)!].map((day) => dateOfDay(day, trip));
  return { checkIn, checkOut };
}

const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;

interface SearchedTown extends Partial<Position> {
  destination: string | undefined;
}

/**
 * Where the bed is, or else the town with most of the stops, and the middle of what is there. Stops that
 * name no town may lie far apart on a trip, whose middle is then nowhere; those of one day don't.
 */
function mainTown(
  stops: readonly TripStop[],
  { trip, day }: SearchedPage,
  bedTown?: string | null,
): SearchedTown {
  const town = bedTown || mostOf(townsOf(stops));
  const there = town ? stops.filter(({ city }) => city === town) : day ? stops : [];
  const points = there.flatMap((stop) => mapPositionOf(stop) ?? []);
  return {
    destination: town ?? (day?.trip_region || trip?.region || undefined),
    ...(points.length > 0 && {
      latitude: mean(points.map(({ latitude }) => latitude)),
      longitude: mean(points.map(({ longitude }) => longitude)),
    }),
  };
}

/** As the address of the Search tab has it. Before the trip, it is searched from its day `first` on. */
function searchFrom(
  first: (days: DayItinerary[]) => DayItinerary | undefined,
  page: SearchedPage,
  town?: SearchedTown,
): Record<string, string> {
  const { trip, today, place } = page;
  const days = allDaysOf(trip);
  // On the way, one looks for a bed for tonight, and for what there is around it.
  const tonight = page.day ? undefined : days.find((one) => dateOfDay(one, trip) === today);
  const day = page.day ?? tonight;
  const night = day ?? first(days);
  const ahead = page.day || !night ? [] : days.slice(days.indexOf(night));
  const stops = (day ? [day] : days).flatMap(({ destinations }) => destinations ?? []);
  const searched = town ?? mainTown(stops, { ...page, day }, ahead[0] && nightTownOf(ahead[0]));
  const from = page.day ? place?.date : trip?.from_date;
  const to = page.day ? dateAfter(from, 1) : trip?.to_date;
  const nights = (night && stayDates(night, trip)) ?? nightsIn(searched.destination, ahead, trip);
  const stay = resolveInitialStayDates(nights?.checkIn ?? from, nights?.checkOut ?? to, today);
  const dates = tonight ? stay : resolveInitialStayDates(from, to, today);
  return given({
    ...searched,
    startDate: dates.check_in_date,
    endDate: page.day ? '' : dates.check_out_date,
    checkInDate: stay.check_in_date,
    checkOutDate: stay.check_out_date,
    noOfAdults: trip?.no_of_adults,
    noOfKids: trip?.no_of_kids,
    childrenAges: trip?.children_ages,
    // By itself, the search leaves out the simplest houses.
    ratings: trip?.focus_tags?.includes('budget') && '1,2,3,4,5',
  });
}

/** What the forms of the search begin with. */
export const tripSearch = (page: SearchedPage) => searchFrom(([first]) => first, page);

/** What that for hotels begins with: where the next room is needed. */
export const staySearch = (page: SearchedPage, town?: SearchedTown) =>
  searchFrom(nextNight, page, town);
