/*
 * Runs calculateSegmentDistanceAndTime on two stops a chosen number of kilometres apart and checks
 * icon, minutes and source. `leg` merges extra input over a plain route, so one table covers
 * icons, speeds and service data.
 */
import { calculateSegmentDistanceAndTime } from './legDistanceTime';
import { getSegmentTransportInfo } from './legTransport';

/**
 * The diameter times pi is the full circle, so one degree is about 111.19 km.
 */
const KM_PER_DEGREE = (12_742 * Math.PI) / 360;
/**
 * Both stops share a longitude, so the latitude alone sets the distance.
 */
const routeOf = (km: number) => [
  { latitude: 0, longitude: 10 },
  { latitude: `${km / KM_PER_DEGREE}`, longitude: 10, day_itinerary_id: 5 },
];
const leg = (km: number, more = {}) =>
  calculateSegmentDistanceAndTime({ validRoute: routeOf(km), fromIndex: 0, toIndex: 1, ...more });
const onFoot = { currentDayTransportIcon: '🚶' };
const byTrain = { currentDayTransportIcon: '🚆' };
const [from, to] = routeOf(3);
/**
 * Locked, so 2.5 km stays a walk: 2.5 / 5 * 60 = 30 minutes. Unlocked it becomes a drive at 35 km
 * an hour, about 4 minutes.
 */
const chosenWalk = getSegmentTransportInfo(from, to, 'walking', [], { locked: true });

test.each([
  [0.35, onFoot, '🚶', 4, 'straight_line'],
  [2.5, onFoot, '🚗', 4, 'straight_line'],
  [2.5, { segmentTransportInfo: chosenWalk }, '🚶', 30, 'straight_line'],
  [45, {}, '🚗', 34, 'straight_line'],
  [
    300,
    { dayItineraries: [{ id: 5, transportation_mode_icon: '🚆' }] },
    '🚆',
    150,
    'straight_line',
  ],
  [3, byTrain, '🚆', 5, 'straight_line'],
  [3, { ...byTrain, legData: [{ durationSeconds: 760 }] }, '🚆', 13, 'google_maps'],
  [5, { legData: [{ distanceMeters: 7000, durationSeconds: 600 }] }, '🚗', 10, 'google_maps'],
  [5, { legData: [{ distanceMeters: 0, durationSeconds: 20 }] }, '🚗', 9, 'straight_line'],
])('%d km with %j', (km, more, effectiveTransportIcon, timeMinutes, source) => {
  // In the last row 20 seconds round to 0 minutes, so the estimate counts: 5 / 35 * 60 = 8.6,
  // shown as 9, and the source stays 'straight_line'.
  expect(leg(km, more)).toMatchObject({ effectiveTransportIcon, timeMinutes, source });
});

test.each([{ toIndex: 0 }, { fromIndex: -1 }, { toIndex: 0.5 }, { toIndex: 2 }])(
  'no leg: %j',
  (indices) => expect(leg(5, indices)).toBeNull(),
);
