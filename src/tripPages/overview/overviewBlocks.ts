import { CostEstimateDisplay } from '@/papers/cost/CostEstimateDisplay';
import { CostEstimatePlanningPanel } from '@/papers/cost/CostEstimatePlanningPanel';
import { TripTrackingsPlanning } from '@/tracking/trip/TripTrackingsPlanning';
import { getMapRouteForTrip } from '@/trips/facts/tripRoute';
import { isOwnersPage } from '@/trips/isOwnersPage';
import { isTripOver, tripDayNow } from '@/trips/timing/tripDayNow';

import { ActionPill } from '../frame/actions/ActionPill';
import { TripMenu } from '../frame/actions/TripMenu';
import { SavedCopyNote } from '../frame/SavedCopyNote';
import type { Block } from '../frame/tripPage.types';
import { RegionAlertBanner } from './banners/RegionAlertBanner';
import { SaveLimitBanner } from './banners/SaveLimitBanner';
import { ChaptersBlock } from './blocks/ChaptersBlock';
import { FailedPanel } from './blocks/FailedPanel';
import { GuideBlock } from './blocks/GuideBlock';
import { MapBlock } from './blocks/MapBlock';
import { RegeneratingBanner } from './blocks/RegeneratingBanner';
import { RouteBlock } from './blocks/RouteBlock';
import { TranslationBanner } from './blocks/TranslationBanner';
import { TripHeader } from './blocks/TripHeader';
import { WritingBlock } from './blocks/WritingBlock';
import type { Overview } from './overview.types';
import { daysAtHand } from './today/daysAtHand';
import { LateCheckIn, needsLateCheckIn } from './today/LateCheckIn';
import { TodaySection } from './today/TodaySection';

const always = () => true;
const isPlanned = ({ trip }: Overview) => trip.state === 'planned';
const hasWay = (page: Overview) => isPlanned(page) && !!getMapRouteForTrip(page.trip).length;
/** One that is still being made says nothing without a network. */
const hasCost = ({ trip: { cost_estimate }, offline }: Overview) =>
  !!cost_estimate &&
  cost_estimate.status !== 'failed' &&
  !(offline && cost_estimate.status === 'pending');
/** Travellers have reports made for their own trips; others see the one that was shared. */
function hasSafety({ trip, isOwner, offline }: Overview): boolean {
  if (isTripOver(trip)) return false;
  const isOn = !isOwner || !!trip.peace_of_mind_enabled;
  return isOn && ((isOwner && !offline) || trip.safety_alert?.status === 'completed');
}

/** On the traveller's own trips, until they are over. Without a network, only what is tracked already. */
const hasTrackings = ({ trip, isOwner, isWatching, offline }: Overview) =>
  isOwner &&
  !isWatching &&
  !isTripOver(trip) &&
  !!(offline ? trip.price_trackings?.length : trip.price_trackings || trip.tracking_setup);
/** On others' trips, and on one that nobody keeps yet. Once it has begun, there is nothing to book for it. */
const canTrack = ({ trip, tripType, isOwner, isWatching, offline }: Overview) =>
  tripType !== 'user_trip' &&
  !isOwner &&
  !isWatching &&
  !offline &&
  !isTripOver(trip) &&
  tripDayNow(trip) === null;

/**
 * The page of a trip, from top to bottom. A new card is a new line here: its place, when it shows,
 * and its view.
 */
export const overviewBlocks: Block<Overview>[] = [
  { key: 'menu', place: 'actions', when: isPlanned, View: TripMenu },
  { key: 'header', place: 'page', bleeds: true, when: always, View: TripHeader },
  { key: 'savedCopy', place: 'page', when: ({ offline }) => offline, View: SavedCopyNote },
  {
    key: 'waitingDraft',
    place: 'page',
    when: ({ waitingDraft }) => !!waitingDraft.draft,
    late: () => import('@/modify/waiting/WaitingDraft').then(({ WaitingDraft }) => WaitingDraft),
    room: 130,
  },
  {
    key: 'agencyDeparture',
    place: 'page',
    when: ({ trip: { agency_departure: info }, isOwner }) =>
      !!info && (isOwner || !!info.brand || !!info.guide),
    late: () =>
      import('@/agencies/departures/card/AgencyDepartureCard').then(
        ({ AgencyDepartureCard }) => AgencyDepartureCard,
      ),
    room: 320,
  },
  {
    key: 'translation',
    place: 'page',
    when: ({ trip }) => !!trip.translation_pending,
    View: TranslationBanner,
  },
  {
    key: 'withoutGuide',
    place: 'page',
    when: ({ trip }) => !!trip.places_without_guide?.length,
    View: GuideBlock,
  },
  {
    key: 'regionAlert',
    place: 'page',
    when: ({ trip }) => !!trip.region_alert?.count,
    View: RegionAlertBanner,
  },
  {
    key: 'regenerating',
    place: 'page',
    when: ({ trip }) =>
      !!trip.day_itineraries?.some((day) => day.description_status === 'regenerating'),
    View: RegeneratingBanner,
  },
  {
    key: 'saveLimit',
    place: 'page',
    when: (page) => isPlanned(page) && !!page.trip.save_requires_upgrade,
    View: SaveLimitBanner,
  },
  {
    key: 'today',
    place: 'page',
    when: (page) => daysAtHand(page).length > 0,
    View: TodaySection,
  },
  { key: 'lateCheckIn', place: 'page', when: needsLateCheckIn, View: LateCheckIn },
  {
    key: 'cost',
    place: 'page',
    when: (page) => isPlanned(page) && hasCost(page),
    View: CostEstimateDisplay,
  },
  {
    key: 'trackings',
    place: 'page',
    when: (page) => isPlanned(page) && hasTrackings(page),
    late: () =>
      import('@/tracking/trip/TripTrackingsPanel').then(
        ({ TripTrackingsPanel }) => TripTrackingsPanel,
      ),
    room: 80,
  },
  {
    key: 'trackTrip',
    place: 'page',
    when: (page) => isPlanned(page) && canTrack(page),
    late: () => import('@/tracking/trip/TrackTripCard').then(({ TrackTripCard }) => TrackTripCard),
    room: 80,
  },
  { key: 'map', place: 'map', when: hasWay, View: MapBlock },
  {
    key: 'failed',
    place: 'map',
    when: ({ trip }) => trip.state === 'plan_failed',
    View: FailedPanel,
  },
  { key: 'writing', place: 'map', when: ({ isWriting }) => isWriting, View: WritingBlock },
  {
    key: 'costPlanning',
    place: 'page',
    when: ({ isWriting, trip }) => isWriting && !trip.cost_estimate,
    View: CostEstimatePlanningPanel,
  },
  {
    key: 'trackingsPlanning',
    place: 'page',
    when: ({ isWriting }) => isWriting,
    View: TripTrackingsPlanning,
  },
  { key: 'route', place: 'page', when: hasWay, View: RouteBlock },
  {
    key: 'safety',
    place: 'page',
    when: (page) => isPlanned(page) && hasSafety(page),
    late: () =>
      import('@/safety/report/TravelSafetyAlert').then(
        ({ TravelSafetyAlert }) => TravelSafetyAlert,
      ),
    room: 480,
  },
  {
    key: 'chapters',
    place: 'page',
    when: ({ isLong, isWriting, trip }) =>
      isLong && (isWriting || trip.state === 'planned' || trip.state === 'plan_failed'),
    View: ChaptersBlock,
  },
  {
    key: 'bookingDocuments',
    place: 'page',
    when: ({ tripType, trip }) => tripType === 'user_trip' && !!trip.booking_documents?.length,
    late: () =>
      import('@/papers/documents/BookingDocuments').then(
        ({ BookingDocuments }) => BookingDocuments,
      ),
    room: 90,
  },
  {
    key: 'agencyTours',
    place: 'page',
    when: (page) =>
      isOwnersPage(page) &&
      !page.offline &&
      page.trip.state === 'planned' &&
      !page.trip.agency_departure &&
      !isTripOver(page.trip),
    late: () =>
      import('@/agencies/packages/PackageRecommendationsCard').then(
        ({ PackageRecommendationsCard }) => PackageRecommendationsCard,
      ),
    room: 0,
  },
  {
    key: 'relatedTrips',
    place: 'page',
    when: ({ isWriting, offline, trip }) =>
      !offline &&
      (isWriting || trip.state === 'planned') &&
      (!trip.agency_departure || trip.agency_departure.activities_search_enabled === true),
    late: () => import('@/explore/related/RelatedTrips').then(({ RelatedTrips }) => RelatedTrips),
    room: 220,
  },
  { key: 'pill', place: 'floating', when: isPlanned, View: ActionPill },
];
