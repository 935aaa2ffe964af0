import {
  buildDayNavigationUrl,
  getNavigationProps,
  getNextDay,
  getPreviousDay,
} from './dayNavigation';

const day = (id: number) => ({ id, day_index: id });

test('steps go through all chapters in travel order, whichever is open', () => {
  const chapters = [
    { id: 2, section_number: 2, day_itineraries: [day(5), day(6)] },
    { id: 1, section_number: 1, day_itineraries: [day(1), day(2)] },
  ];
  const context = {
    trip: {},
    tripSections: chapters,
    isLongTrip: true,
    selectedSection: chapters[0],
  };
  expect(getNextDay(2, context)?.id).toBe(5);
  expect(getPreviousDay(5, context)?.id).toBe(2);
  expect(getPreviousDay(1, context)).toBeNull();
  expect(getNavigationProps(6, context)).toEqual({
    currentDayIndex: 3,
    totalDays: 4,
    canPrevious: true,
    canNext: false,
  });
});

test('a short trip keeps the order of its list, and an unknown day leads nowhere', () => {
  const context = { trip: { day_itineraries: [day(3), day(1)] }, isLongTrip: false };
  expect(getNextDay(3, context)?.id).toBe(1);
  expect(getNextDay(9, context)).toBeNull();
  expect(getPreviousDay(9, context)).toBeNull();
  expect(getNavigationProps(9, context)).toMatchObject({ currentDayIndex: -1, canNext: false });
  expect(getNavigationProps(undefined, context)).toBeNull();
});

test.each([
  [
    { id: 42, type: 'user_trip', userId: 7 },
    2,
    '/day/17?tripId=42&tripType=user_trip&userId=7&stop=2',
  ],
  [
    { id: null, type: 'public_trip', shareToken: 'a b+c' },
    0,
    '/day/17?tripType=public_trip&shareToken=a+b%2Bc&stop=0',
  ],
  [{ id: 42, type: 'trip' }, 1.5, '/day/17?tripId=42&tripType=trip'],
] as const)('the link to a day of %j, at stop %p', (trip, stopIndex, path) => {
  expect(buildDayNavigationUrl(trip, 17, stopIndex)).toBe(path);
});
