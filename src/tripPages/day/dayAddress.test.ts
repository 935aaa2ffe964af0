import { readDayAddress } from './dayAddress';

test.each([
  [
    { dayId: '12', tripId: '5', tripType: 'user_trip', userId: '7', stop: '02' },
    { dayId: 12, trip: { id: 5, type: 'user_trip', userId: 7, shareToken: null }, stopIndex: 2 },
  ],
  [
    { dayId: '12', stop: 'd:27001' },
    {
      dayId: 12,
      trip: { id: null, type: 'trip', userId: null, shareToken: null },
      stopIndex: null,
      stopKey: 'd:27001',
    },
  ],
  [
    {
      dayId: '../users',
      tripId: '1e3',
      tripType: 'admin',
      userId: '',
      shareToken: 'a/b',
      stop: '-1',
    },
    {
      dayId: null,
      trip: { id: null, type: 'trip', userId: null, shareToken: 'a/b' },
      stopIndex: null,
    },
  ],
])('the parameters %j', (params, address) => expect(readDayAddress(params)).toEqual(address));
