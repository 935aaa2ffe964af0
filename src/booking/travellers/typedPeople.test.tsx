import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';

import { FlightCheckoutScreen } from '../flight/FlightCheckoutScreen';
import { HotelCheckoutScreen } from '../hotel/HotelCheckoutScreen';
import { tellBooked } from '../payment/whatBecame';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const flight = (flightNumbers: string, offerId: string, people: number) => (
  <FlightCheckoutScreen address={{ flightNumbers, offerId, amount: '100', adults: `${people}` }} />
);
const hotel = (hotelName: string, offerId: string, people: number) => (
  <HotelCheckoutScreen address={{ hotelName, offerId, amount: '100', guests: `${people}` }} />
);

test.each([
  ['flight', flight],
  ['hotel', hotel],
] as const)(
  'what was typed for a %s outlives its screen and its offer, until it is paid or somebody else comes',
  async (kind, checkout) => {
    scriptBackend({ 'GET /saved_passengers': [200, { passengers: [] }] });
    const adam = { id: 1, is_admin: true };
    await session.signIn('token', adam);
    const open = async (what: string, offer = 'a', people = 4) => {
      screen.unmount();
      render(checkout(what, offer, people));
      await act(() => clock.advance(0));
    };
    const names = () =>
      screen
        .getAllByLabelText('First name')
        .map((field) => (field.props as { value: string }).value);
    const type = (position: number, name: string) =>
      fireEvent.changeText(screen.getAllByLabelText('First name')[position], name);

    render(checkout('A', 'a', 4));
    await act(() => clock.advance(0));
    ['Ann', 'Ben', 'Eve', 'Leo'].forEach((name, i) => type(i, name));
    await open('A');
    expect(names()).toEqual(['Ann', 'Ben', 'Eve', 'Leo']);
    // The price has expired: a new search sells the same again, or something else is taken.
    await open('A', 'later');
    expect(names()).toEqual(['Ann', 'Ben', 'Eve', 'Leo']);
    await open('B', 'b', 2);
    expect(names()).toEqual(['Ann', 'Ben']);
    // Searched for fewer people, it may be the same offer.
    await open('A', 'a', 2);
    expect(names()).toEqual(['Ann', 'Ben']);
    // It was only looked at.
    await open('A');
    expect(names()).toEqual(['Ann', 'Ben', 'Eve', 'Leo']);

    const payment = { kind, bookingId: 1, title: '', total: '', client_key: 'a', created_at: 0 };
    tellBooked(payment as never, { id: 1, status: 'booked' } as never);
    await open('A');
    expect(names()).toEqual(['', '', '', '']);

    // The session of the one before may have run out without a sign-out.
    for (const id of [2, 3]) {
      type(3, 'Leo');
      screen.unmount();
      if (id === 2) await session.signOut();
      await session.signIn(`token ${id}`, { ...adam, id });
      await open('A');
      expect(names()).toEqual(['', '', '', '']);
    }
  },
);
