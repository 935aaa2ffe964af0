/*
 * Draws the map of a watched trip with four days and checks the signs on it by their labels. The
 * days differ in place and in what was said: all well, a call for help, or nothing. Labels,
 * stacking order and the text after a press are then read from the screen.
 */
import { fireEvent, render, screen, within } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';

import type { DayItinerary, Trip } from '@/records/trip';

// Takes a while to load, and otherwise does so when the map is shown.
import '@/maps/view/DestinationMap';
import { TripMap } from '@/maps/view/TripMap';

import { watchedMapLayers } from '../mapLayers';
import type { Overview } from '../overview/overview.types';
import './SignsOnMap';

const ROSSIO = { latitude: 38.7139, longitude: -9.1394 };
const SINTRA = { latitude: 38.7979, longitude: -9.3907 };
const PORTO = { latitude: 41.1579, longitude: -8.6291 };

/**
 * `number` must have one digit, since the date puts a single 0 before it. A higher number is a
 * later sign.
 */
const day = (
  number: number,
  place: DayItinerary['recent_visited_location'],
  isSos?: boolean,
): DayItinerary => ({
  id: 70 + number,
  day_index: number,
  name: 'Free day',
  destinations: [{ name: 'Rossio Square', ...ROSSIO }],
  recent_visited_location: place,
  recent_visited_location_updated_at: `2027-06-0${number}T12:00:00`,
  recent_visited_location_sos: isSos,
});

function level(name: RegExp): number {
  let view = screen.getByRole('button', { name }).parent;
  // Climbs from the button to the nearest ancestor with a `zIndex`. Without one, `view` ends as
  // null and the next line throws.
  while (view && StyleSheet.flatten(view.props.style)?.zIndex === undefined) view = view.parent;
  return Number(StyleSheet.flatten(view!.props.style).zIndex);
}

test('signs stand where somebody was, the newest on top, and say what was heard when', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const days = [day(1, ROSSIO, false), day(2, SINTRA, true), day(3, PORTO), day(4, ROSSIO, false)];
  const trip = {
    id: 5,
    type: 'public_trip',
    is_watch_over_me: true,
    trip_sections: [{ id: 1, section_number: 1, day_itineraries: days }],
  } as Trip;
  const page = { trip } as Overview;
  render(<TripMap trip={trip} tripType="public_trip" layers={watchedMapLayers} page={page} />);
  // Nothing is laid out in a test, so the map is told its size by hand.
  fireEvent(await screen.findByRole('button', { name: 'Open the map full screen' }), 'layout', {
    nativeEvent: { layout: { x: 0, y: 0, width: 300, height: 300 } },
  });

  const newest = await screen.findByRole('button', { name: /^Checked in · .*4.*Rossio Square$/ });
  within(newest).getByText('4');
  const sos = screen.getByRole('button', { name: /^Called for help · .*2, / });
  expect(within(sos).queryByText('2')).toBeNull();
  // Nobody has said how they were in Porto.
  screen.getByRole('button', { name: /^Last heard from · .*3, / });
  // Days 1 and 4 were both fine at Rossio, yet only day 4 has a button there. With the call for
  // help from day 2 that makes two.
  expect(screen.getAllByRole('button', { name: /^(Checked in|Called for help)/ })).toHaveLength(2);
  expect(level(/^Checked in .*4, /)).toBeGreaterThan(level(/^Called/));
  expect(level(/^Called/)).toBeGreaterThan(level(/^Last heard from .*3, /));
  fireEvent.press(sos, { nativeEvent: { pageX: 0, pageY: 0 } });
  screen.getByText(/^Called for help · /);
});
