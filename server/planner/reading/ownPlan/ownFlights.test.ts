/*
 * Checks which flights the days of a planned trip show, with their numbers, airports and clocks. A
 * helper plans a text as of 10 March 2027 and puts the flights of each day into short lines, so
 * that a case is a booking beside the lines expected of it. A test of its own follows a journey
 * over several towns, with flights that land the day after they leave.
 */
import { planTrip } from '../../planTrip';

/** What the days of a trip say of its flights: "05-03 > TP 1352 LIS 18:30 LHR 21:20", and "<" for home. */
function flightsOf(query: string): string[] {
  const result = planTrip({ query, focusTags: [], today: '2027-03-10' });
  // A refused text fails with its reason, and so cannot pass for a trip without flights, which the
  // last case of the table expects.
  if ('refused' in result) throw new Error(result.refused.failure_reason);
  const days = result.planned.chapters.flatMap((chapter) => chapter.days);
  return days.flatMap((day) =>
    [
      { way: '>', number: day.arrival_flight_no, status: day.arrival_flight_status },
      { way: '<', number: day.departure_flight_no, status: day.departure_flight_status },
    ].flatMap(({ way, number, status }) => {
      // `at` holds a date and a clock: "2027-04-09T18:30" leaves "18:30". Where no airport is
      // told, a town can stand in place of the code, as in "Paris 08:15".
      const ends = [status?.departure, status?.arrival].map(
        (end) => end && `${end.iataCode} ${end.at.slice(11)}`,
      );
      const told = [number, ...ends].filter(Boolean);
      return told.length ? [day.date!.slice(5), way, ...told].join(' ') : [];
    }),
  );
}

// A way out is listed on the day it lands: flights that leave on 8 May and touch down at 08:35 the
// next morning stand under 05-09, yet with the 09:15 of the first departure. The number of a train
// gives no flight.
test.each([
  [
    'TP 1352 Lisbon LIS - London LHR Fri 9 Apr 2027 18:30 - 21:20',
    ['04-09 > TP 1352 LIS 18:30 LHR 21:20'],
  ],
  [
    'TP 1352 Lisbon LIS - London LHR Mon 15 Mar 2027 18:30 - 21:20',
    ['03-15 > TP 1352 LIS 18:30 LHR 21:20'],
  ],
  // The numbers stand above the flights.
  [
    'Outbound flight TP1351\nMon 3 May 2027 08:15 London (LHR) - 11:00 Lisbon (LIS)\nReturn flight TP1350\nFri 7 May 2027 19:00 Lisbon (LIS) - 21:40 London (LHR)',
    ['05-03 > TP 1351 LHR 08:15 LIS 11:00', '05-07 < TP 1350 LIS 19:00 LHR 21:40'],
  ],
  [
    'Hamburg – München LH2081 03.05.2027 09:00–10:15\nMünchen – Athen LH1752 03.05.2027 11:30–15:00\nAthen – Hamburg LH1753 09.05.2027 16:00–20:15',
    ['05-03 > LH 2081, LH 1752 HAM 09:00 ATH 15:00', '05-09 < LH 1753 ATH 16:00 HAM 20:15'],
  ],
  // Numbers that look like hours, and a night on the way
  [
    'AM 0107 GDL-MEX 08MAY 0915 1050\nAM 0070 MEX-FCO 08MAY 1340 0835+1\nAM 0071 FCO-GDL 16MAY 1700 2355\nTOTAL MXN 48312.00',
    ['05-09 > AM 0107, AM 0070 GDL 09:15 FCO 08:35', '05-16 < AM 0071 FCO 17:00 GDL 23:55'],
  ],
  // No number and no airport is told, nor when one is back.
  [
    'IDA: Bilbao - París, vie 23 abr 2027, 06:20-08:15\nVUELTA: lun 26 abr 2027, 21:05',
    ['04-23 > BIO 06:20 Paris 08:15', '04-26 < Paris 21:05'],
  ],
  [
    'JL45 羽田 - パリ 2027/7/1 08:20-15:50\nJL46 パリ - 羽田 2027/7/8',
    ['07-01 > JL 45 HND 08:20 Paris 15:50', '07-08 < JL 46'],
  ],
  [
    'Reservierung bestätigt. Flug LH 1234 nach Rom am 3. Mai 2027, Rückflug LH 1235 am 8. Mai 2027',
    ['05-03 > LH 1234', '05-08 < LH 1235'],
  ],
  [
    'LH 1752 München (MUC) - Athen (ATH) 03.05.2027 11:30 - 15:00\nHotel: Herodion Hotel, Athen\nCheck-in: 03.05.2027\nCheck-out: 08.05.2027',
    ['05-03 > LH 1752 MUC 11:30 ATH 15:00'],
  ],
  [
    'Rome, 3 to 5 May 2027\nDay 1: Flight BA 552 London - Rome 9:00 - 12:30\nDay 2: Colosseum\nDay 3: Flight BA 553 Rome - London 19:00 - 20:40',
    ['05-03 > BA 552 London 09:00 Rome 12:30', '05-05 < BA 553 Rome 19:00 London 20:40'],
  ],
  ['ICE 123 Berlin - Paris 3 May 2027 10:00 - 18:00', []],
])('%s', (booking, flights) => expect(flightsOf(booking)).toEqual(flights));

test('a flight between two towns takes its hours of the day, or of the evening before', () => {
  const query = `LH 100 Berlin - New York JFK 3 May 2027 10:00 - 13:00
    UA 512 New York EWR - San Francisco SFO 7 May 2027 21:00 - 00:20+1
    UA 900 San Francisco SFO - London LHR 10 May 2027 15:00 - 09:00+1
    BA 104 London LHR - Berlin BER 13 May 2027 18:03 - 21:00`;
  // A flight between two stays appears twice, as the end of one and the beginning of the next:
  // 21:00 on 7 May and 00:20 on 8 May are told on both days.
  expect(flightsOf(query)).toEqual([
    '05-03 > LH 100 BER 10:00 JFK 13:00',
    '05-07 < UA 512 EWR 21:00 SFO 00:20',
    '05-08 > UA 512 EWR 21:00 SFO 00:20',
    '05-10 < UA 900 SFO 15:00 LHR 09:00',
    '05-11 > UA 900 SFO 15:00 LHR 09:00',
    '05-13 < BA 104 LHR 18:03 BER 21:00',
  ]);
  const result = planTrip({ query, focusTags: [], today: '2027-03-10' });
  const days = 'planned' in result ? result.planned.chapters.flatMap(({ days }) => days) : [];
  const [evening, landing] = days.filter(({ date }) => date! >= '2027-05-07');
  expect(evening).toMatchObject({ stay: null, location_for_sleep: { is_airport: true } });
  // 18.5 * 60 is 18:30 in minutes, two and a half hours before the flight at 21:00.
  for (const { visit } of evening.destinations) expect(visit!.to).toBeLessThanOrEqual(18.5 * 60);
  // The landing at 00:20 is minute 20 of the new day.
  expect(landing.destinations[0]).toMatchObject({ is_airport: true, visit: { from: 20 } });
});
