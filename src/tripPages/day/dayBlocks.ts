import { dayActivities } from '@/offers/activities/activitySearch';
import { dayRestaurants } from '@/offers/restaurants/restaurantSearch';
import { isAtSeaDay } from '@/trips/facts/daysAtSea';
import { isValidSleepPlace } from '@/trips/facts/sleepPlace';

import { TripMenu } from '../frame/actions/TripMenu';
import { SavedCopyNote } from '../frame/SavedCopyNote';
import type { Block } from '../frame/tripPage.types';
import { DayDescription } from './blocks/DayDescription';
import { DayHeader } from './blocks/DayHeader';
import { DayMapBlock } from './blocks/DayMapBlock';
import { DayPlaces } from './blocks/DayPlaces';
import { DayProblem } from './blocks/DayProblem';
import { DayRoute } from './blocks/DayRoute';
import { FreeDay } from './blocks/FreeDay';
import { NeighbourDays } from './blocks/NeighbourDays';
import { PlaceToast } from './blocks/PlaceToast';
import { StopEditDock } from './blocks/StopEditDock';
import { StopsBlock } from './blocks/StopsBlock';
import { StuckEdit } from './blocks/StuckEdit';
import type { DayPage } from './day.types';
import { DayNavigationBar } from './DayNavigationBar';
import { extrasOfDay } from './extras/extrasOfDay';
import { OvernightStay } from './stay/OvernightStay';
import { SleepPlace } from './stay/SleepPlace';

const always = () => true;
const hasStops = ({ day }: DayPage) => !!day.destinations?.length;
/** Nobody has time for themselves on a day that goes by on the way, or that is for a wedding. */
const isTaken = ({ day }: DayPage) =>
  !!(day.arrival_flight_status?.arrival || day.departure_flight_status?.departure) ||
  (!!day.summary && !isAtSeaDay(day));
/** An agency may sell its own on the trips that it makes. */
const sellsActivities = ({ trip }: DayPage) =>
  !trip?.agency_departure || trip.agency_departure.activities_search_enabled === true;

/**
 * The page of a day, from top to bottom. A new card is a new line here: its place, when it shows,
 * and its view.
 */
export const dayBlocks: Block<DayPage>[] = [
  { key: 'menu', place: 'actions', when: ({ trip }) => !!trip, View: TripMenu },
  { key: 'header', place: 'page', bleeds: true, when: always, View: DayHeader },
  { key: 'problem', place: 'page', when: ({ problem }) => !!problem, View: DayProblem },
  { key: 'stuckEdit', place: 'page', when: ({ hasStuckEdit }) => hasStuckEdit, View: StuckEdit },
  {
    key: 'waitingDraft',
    place: 'page',
    when: ({ waitingDraft }) => !!waitingDraft.draft,
    late: () => import('@/modify/waiting/WaitingDraft').then(({ WaitingDraft }) => WaitingDraft),
    room: 130,
  },
  {
    key: 'flights',
    place: 'page',
    when: ({ day }) => !!(day.needs_arrival_flight || day.needs_departure_flight),
    late: () => import('./flights/FlightNotices').then(({ FlightNotices }) => FlightNotices),
    room: 48,
  },
  {
    key: 'port',
    place: 'page',
    when: ({ trip }) => !!trip?.agency_departure?.port_times,
    late: () => import('./blocks/PortTimes').then(({ PortTimes }) => PortTimes),
    room: 220,
  },
  { key: 'map', place: 'map', when: hasStops, View: DayMapBlock },
  { key: 'route', place: 'page', when: hasStops, View: DayRoute },
  { key: 'free', place: 'page', when: (page) => !hasStops(page) && !isTaken(page), View: FreeDay },
  { key: 'savedCopy', place: 'page', when: ({ offline }) => offline, View: SavedCopyNote },
  {
    key: 'description',
    place: 'page',
    when: ({ day, isUpdating }) => !!(day.summary || day.details) || isUpdating,
    View: DayDescription,
  },
  {
    key: 'sleepPlace',
    place: 'page',
    when: ({ day }) =>
      !('stay' in day) && !isAtSeaDay(day) && isValidSleepPlace(day.location_for_sleep),
    View: SleepPlace,
  },
  {
    key: 'stay',
    place: 'page',
    when: ({ day }) => !!day.stay && !isAtSeaDay(day),
    View: OvernightStay,
  },
  {
    key: 'extras',
    place: 'page',
    when: (page) => extrasOfDay(page).extras.length > 0,
    late: () => import('./extras/AgencyExtras').then(({ AgencyExtras }) => AgencyExtras),
    room: 160,
  },
  {
    key: 'activities',
    place: 'page',
    when: (page) => dayActivities.areFor(page) && sellsActivities(page),
    late: () => import('./blocks/ActivitiesBlock').then(({ ActivitiesBlock }) => ActivitiesBlock),
    room: 370,
  },
  {
    key: 'restaurants',
    place: 'page',
    when: (page) => dayRestaurants.areFor(page),
    late: () =>
      import('@/offers/restaurants/DayRestaurants').then(({ DayRestaurants }) => DayRestaurants),
    room: 44,
  },
  { key: 'stops', place: 'page', when: hasStops, View: StopsBlock },
  {
    key: 'neighbours',
    place: 'page',
    when: ({ place }) => !!(place.previous || place.next),
    View: NeighbourDays,
  },
  {
    key: 'placeToast',
    place: 'floating',
    when: ({ tripType }) => tripType !== 'trip',
    View: PlaceToast,
  },
  {
    key: 'stopEdit',
    place: 'floating',
    when: ({ stopEdit }) => !!stopEdit.state.run,
    View: StopEditDock,
  },
  {
    key: 'steps',
    place: 'floating',
    when: ({ place, isOrdering }) => place.index >= 0 && !isOrdering,
    View: DayNavigationBar,
  },
  {
    key: 'places',
    place: 'floating',
    when: ({ tripType }) => tripType !== 'trip',
    View: DayPlaces,
  },
  {
    key: 'greeting',
    place: 'floating',
    when: hasStops,
    late: () => import('./greeting/Greeting').then(({ Greeting }) => Greeting),
    room: 0,
  },
];
if (__DEV__)
  dayBlocks.push({
    key: 'greetNow',
    place: 'floating',
    when: hasStops,
    late: () => import('./greeting/GreetNow').then(({ GreetNow }) => GreetNow),
    room: 0,
  });
