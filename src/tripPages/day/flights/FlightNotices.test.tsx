import { render, screen } from '@testing-library/react-native';

import type { DayItinerary } from '@/records/trip';

import type { DayPage } from '../day.types';
import { FlightNotices } from './FlightNotices';

test.each<[Partial<DayItinerary>, string[]]>([
  [{ needs_arrival_flight: true }, ['Arrival Flight Day']],
  [
    {
      needs_departure_flight: true,
      departure_flight_no: 'VA 2',
      departure_flight_status: { status: 'Cancelled' },
      needs_arrival_flight: true,
      arrival_flight_no: 'VA 1',
      arrival_flight_status: { status: 'Unknown' },
    },
    ['VA 1 — Arrival Flight Day', 'VA 2 — Departure Flight Day', 'Canceled'],
  ],
  [
    {
      needs_arrival_flight: true,
      arrival_flight_status: {
        departure: { iataCode: 'LHR', at: '2025-05-01T22:15:00' },
        arrival: { iataCode: 'BKK', at: '2025-05-02T16:35:00' },
      },
    },
    ['Arrival Flight Day', 'LHR 22:15 → BKK 16:35 +1'],
  ],
  ...(
    [
      [{ delayMinutes: 25, revisedDeparture: '2025-05-01T14:05:00Z' }, 'DELAYED 25 min → 14:05'],
      [{ revisedDeparture: '2025-05-01T14:05:00Z' }, 'DELAYED → 14:05'],
      [{ delayMinutes: 25 }, 'DELAYED 25 min'],
      [{}, 'DELAYED'],
    ] as const
  ).map(([news, text]): [Partial<DayItinerary>, string[]] => [
    { needs_arrival_flight: true, arrival_flight_status: { status: 'Delayed', ...news } },
    ['Arrival Flight Day', text],
  ]),
])('flights of a day: %j', (day, lines) => {
  render(<FlightNotices page={{ day } as DayPage} />);
  expect(screen.getAllByText(/./).map((line) => line.props.children)).toEqual(lines);
});
