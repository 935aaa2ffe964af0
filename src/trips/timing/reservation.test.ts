import { parseReservation, reservationArrivalBounds, reservationVisit } from './reservation';

const booked = (times: object) => parseReservation({ source: 'reservation', ...times });

test.each([
  [{ start_time: ' 9:05 ' }, 535, 545],
  [{ start_time: '00:05' }, 0, 5],
  [{ start_time: '18:30', window_end: '19:00' }, 1100, 1110],
  [{ window_start: '10:00', window_end: '09:00' }, 600, Infinity],
  [{ window_start: '10:00', window_end: '11:00' }, 600, 660],
  [{ window_start: '10:00', start_time: '10:30' }, 600, 630],
])('%j lets the traveller arrive from %d to %d', (times, earliest, latest) => {
  expect(reservationArrivalBounds(booked(times)!)).toEqual({ earliest, latest });
});

test.each([
  null,
  'reservation',
  { source: 'hotel', start_time: '10:00' },
  { source: 'reservation', start_time: '24:00', window_end: '12:00' },
  { source: 'reservation', start_time: '7:30pm' },
])('%j is no reservation', (booking) => expect(parseReservation(booking)).toBeNull());

test('a table waits for its time, a window for the traveller', () => {
  const table = booked({ kind: 'dining', start_time: '19:00', pass_type: 3, park: '' })!;
  expect(table).toEqual({ kind: 'dining', anchorMinutes: 1140, startMinutes: 1140, passType: '3' });
  expect(reservationVisit(table, 1132)).toEqual({
    visitStart: 1140,
    departure: 1215,
    waitMinutes: 8,
  });
  const ride = booked({ kind: 'a new kind', window_start: '10:05', window_end: '11:05' })!;
  expect(reservationVisit(ride, 630)).toEqual({ visitStart: 630, departure: 690, waitMinutes: 0 });
});
