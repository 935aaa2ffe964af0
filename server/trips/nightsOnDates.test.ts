import { addDays } from '../planner/guide/calendar';
import { nightsOnDates } from './nightsOnDates';

test('bookings hold for their own nights, however often the trip moves', () => {
  const first = '2027-05-03';
  const bookings = ['A', 'A', 'B', null, null];
  const datesFrom = (date: string) => bookings.map((_, night) => addDays(date, night));
  let nights = datesFrom(first).map((date, night) => ({
    date,
    stay: {
      place_key: 'hotel',
      source: bookings[night] ? 'booking' : 'suggested',
      ...(bookings[night] && { booked_on: date, confirmation_number: bookings[night] }),
    },
  }));
  const booked = (move: number) => {
    const dates = datesFrom(addDays(first, move));
    const stays = nightsOnDates(nights, dates) as (typeof nights)[number]['stay'][];
    nights = stays.map((stay, night) => ({ date: dates[night], stay }));
    return stays.map((stay) => (stay.source === 'booking' ? stay.confirmation_number : null));
  };
  expect(booked(1)).toEqual(['A', 'B', null, null, null]);
  expect(booked(20)).toEqual([null, null, null, null, null]);
  expect(booked(-2)).toEqual([null, null, 'A', 'A', 'B']);
  expect(booked(0)).toEqual(bookings);
});
