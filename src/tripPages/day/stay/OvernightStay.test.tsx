import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import type { DayItinerary, TripStop } from '@/records/trip';
import { usePlaceSheet } from '@/trips/edits/placeSheet';

import type { DayPage } from '../day.types';
import { OvernightStay } from './OvernightStay';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const pageWith = (day: Partial<DayItinerary>, more: Partial<DayPage> = {}) =>
  ({
    day: { id: 7, day_index: 0, destinations: [], ...day },
    trip: null,
    isOwner: true,
    canEdit: true,
    isCutOff: false,
    ...more,
  }) as DayPage;

const buttons = () => screen.queryAllByRole('button').map((one) => one.props.accessibilityLabel);

const stop: TripStop = { stop_key: 'd:5', name: 'Mundial', trip_day_destination_id: 50 };
const booked = { kind: 'hotel', source: 'booking', name: 'Mundial', trip_day_destination_id: 50 };
const suggested = { kind: 'hotel', source: 'suggested', name: 'Ritz', alternatives: ['Avenida'] };
const guest = { isOwner: false, canEdit: false };

test.each<[object, Partial<DayPage>, string[]]>([
  [{ kind: 'area', name: 'Baixa' }, {}, ['Add my hotel', 'Find hotels here']],
  [{ kind: 'area', name: 'Baixa' }, { isCutOff: true }, ['Add my hotel']],
  [{ kind: 'area', name: 'Baixa' }, guest, ['Find hotels here']],
  [booked, {}, ['View booking', 'Change']],
  [{ ...booked, trip_day_destination_id: 51 }, {}, ['Change']],
  [{ ...booked, source: 'traveler' }, {}, ['Track price', 'Change']],
  [{ ...booked, source: 'traveler' }, { isCutOff: true }, ['Change']],
  [suggested, {}, ['Use my own hotel', '1 other option']],
  [{ ...suggested, alternatives: null }, {}, ['Use my own hotel']],
  [suggested, guest, []],
  [{ ...booked, source: 'owner' }, guest, []],
  [{ ...booked, source: 'owner' }, { isOwner: false }, ['Track price', 'Change']],
  [{ kind: 'pinned', name: 'Tent' }, {}, []],
])('%j offers what can be done: %j', (stay, more, offered) => {
  render(<OvernightStay page={pageWith({ stay: { ...stay }, destinations: [stop] }, more)} />);
  expect(buttons()).toEqual(offered);
  // Days that are counted from 0 have a first night all the same.
  screen.getByText(/^Night 1/);
});

test('another option is looked for at once, a booking shows its stop', async () => {
  let sheet: unknown;
  const Sheet = () => {
    sheet = usePlaceSheet(7);
    return null;
  };
  render(
    <>
      <OvernightStay page={pageWith({ stay: suggested })} />
      <Sheet />
    </>,
  );
  fireEvent.press(screen.getByText('1 other option'));
  fireEvent.press(await screen.findByText('Avenida'));
  await act(() => clock.advance(400));
  expect(sheet).toMatchObject({ mode: 'hotel', hotelQuery: 'Avenida' });

  const select = jest.fn();
  const page = pageWith({ stay: booked, destinations: [{ name: 'Sé' }, stop] }, { select });
  render(<OvernightStay page={page} />);
  fireEvent.press(screen.getByText('View booking'));
  expect(select).toHaveBeenCalledWith({ indices: [1], stops: [stop] });
});

test('the price of a hotel is tracked for its nights, and it comes first among those around it', async () => {
  const hotel = (name: string, total: number) => ({
    hotelId: name,
    name,
    offers: [{ id: name, price: { total, currency: 'EUR' } }],
  });
  const { calls } = scriptBackend({
    'GET /hotels/search': [200, { hotels: [hotel('Ritz', 100), hotel('Mundial', 300)] }],
    'GET /hotels/date_prices': [200, { dates: [], complete: true }],
  });
  const bed = { name: 'Mundial', latitude: 38.71, longitude: -9.13 };
  const page = pageWith(
    {
      stay: { ...booked, source: 'traveler' },
      destinations: [{ name: 'Sé', city: 'Lisbon' }],
      location_for_sleep: bed,
    },
    { today: '2099-05-01', place: { date: '2099-06-01' } as DayPage['place'] },
  );
  render(<OvernightStay page={page} />);
  fireEvent.press(screen.getByText('Track price'));
  fireEvent.press(await screen.findByText('Search Hotels'));
  const found = await screen.findAllByLabelText(/^Track cheapest room/);
  expect(found[0].props.accessibilityLabel).toBe('Track cheapest room: Mundial');
  const search = calls.find(({ name }) => name === 'GET /hotels/search')!.url.searchParams;
  expect(Object.fromEntries(search)).toMatchObject({
    latitude: '38.71',
    check_in_date: '2099-06-01',
    check_out_date: '2099-06-02',
  });
});
