import { type GoalParams, readGoal } from './navigationGoal';

const there = { destLat: '38.7', destLng: '-9.2' };

it.each<[GoalParams, object]>([
  [
    { ...there, destName: 'Belém', tripId: '12', destId: '5', travelMode: 'walking' },
    {
      at: { latitude: 38.7, longitude: -9.2 },
      trip: { id: 12, type: 'user_trip' },
      destinationId: 5,
      isPinned: false,
      mode: 'WALKING',
    },
  ],
  [
    { destLat: 'here', destLng: '-9.2' },
    { at: null, trip: null },
  ],
  [
    { ...there, stopKey: 'c:7', destId: '5' },
    { isPinned: true, destinationId: null },
  ],
  [
    { ...there, stopKey: 'd:9', destId: '5' },
    { isPinned: false, destinationId: 9 },
  ],
  // From a link that somebody made up.
  [{ ...there, tripId: '12', tripType: '../notes' }, { trip: null }],
  [
    { ...there, tripId: '../12', travelMode: 'TRANSIT' },
    { trip: null, mode: null, isByTransit: true },
  ],
])('%j', (params, goal) => {
  expect(readGoal(params)).toMatchObject(goal);
});
