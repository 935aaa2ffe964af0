import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';

import { FlightCheckoutScreen } from '../flight/FlightCheckoutScreen';
import { HotelCheckoutScreen } from '../hotel/HotelCheckoutScreen';
import { tellBooked } from '../payment/whatBecame';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const flight = (flightNumbers: string, offerId: string) => (
  <FlightCheckoutScreen address={{ flightNumbers, offerId, amount: '100', adults: '4' }} />
);
const hotel = (hotelName: string, offerId: string) => (
  <HotelCheckoutScreen address={{ hotelName, offerId, amount: '100', guests: '4' }} />
);

test.each([
  ['flight', flight],
  ['hotel', hotel],
] as const)(
  'what was typed for a %s outlives its screen until it is paid, given up or signed out',
  async (kind, checkout) => {
    scriptBackend({ 'GET /saved_passengers': [200, { passengers: [] }] });
    const adam = { id: 1, is_admin: true };
    await session.signIn('token', adam);
    const open = async (what: string, offer = 'a') => {
      screen.unmount();
      render(checkout(what, offer));
      await act(() => clock.advance(0));
    };
    const names = () =>
      screen
        .getAllByLabelText('First name')
        .map((field) => (field.props as { value: string }).value);
    const type = (position: number, name: string) =>
      fireEvent.changeText(screen.getAllByLabelText('First name')[position], name);

    render(checkout('A', 'a'));
    await act(() => clock.advance(0));
    ['Ann', 'Ben', 'Eve', 'Leo'].forEach((name, i) => type(i, name));
    await open('A');
    expect(names()).toEqual(['Ann', 'Ben', 'Eve', 'Leo']);
    // A new search sells the same again. Another one that is only looked at changes nothing.
    await open('B');
    expect(names()).toEqual(['', '', '', '']);
    await open('A', 'later');
    expect(names()).toEqual(['Ann', 'Ben', 'Eve', 'Leo']);

    await open('B');
    type(0, 'Zoe');
    await open('A');
    expect(names()).toEqual(['', '', '', '']);

    type(3, 'Leo');
    const payment = { kind, bookingId: 1, title: '', total: '', client_key: 'a', created_at: 0 };
    tellBooked(payment as never, { id: 1, status: 'booked' } as never);
    await open('A');
    expect(names()).toEqual(['', '', '', '']);

    type(3, 'Leo');
    screen.unmount();
    await session.signOut();
    await session.signIn('another token', { ...adam, id: 2 });
    render(checkout('A', 'a'));
    await act(() => clock.advance(0));
    expect(names()).toEqual(['', '', '', '']);
  },
);
