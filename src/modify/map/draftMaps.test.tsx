/*
 * Renders the preview and the column with a scripted backend, and reads the markers by their
 * accessibility labels. Both tests draw on the same cruise, whose days cover a shared last stop,
 * nights aboard and a day at sea. A map must be on screen before `markers` is called, which gives
 * it a size. The second test also moves the clock by hand, since the column waits for a position
 * to rest.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
// Takes a while to load, and otherwise does so when the map is shown.
import '@/maps/view/MapCard';
import { clock } from '@/platform/clock/clock';
import type { RawDraftDay, TripDraft } from '@/records/draft';

import { MapPreview } from './MapPreview';
import { ModifyMapColumn } from './ModifyMapColumn';

/**
 * All stops share the longitude 14, so they lie apart only from north to south. Without a latitude
 * a stop gets no position.
 */
const stop = (name: string, latitude?: number) => ({
  name,
  ...(latitude && { lat: `${latitude}`, lng: 14 }),
});
/** A cruise: on the third day the ship sails, and on the last it is back where it began. */
const days: RawDraftDay[] = [
  { id: 'a', day: 1, name: 'Split', stops: [stop('Riva', 43), stop('Port of Split', 43.5)] },
  { id: 'b', day: 2, name: 'Bari', stops: [stop('Port of Bari', 41)], overnight_aboard: true },
  { id: 'c', day: 3, name: 'Blue water', at_sea: true, overnight_aboard: true },
  { id: 'd', day: 4, name: 'Home', stops: [stop('Old pier', 43.50005)] },
];
const draft = (change: RawDraftDay[] = days): TripDraft => ({ id: 1, day_itineraries: change });

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation();
  // Directions come back without segments: the tests look at the markers, not at the lines.
  scriptBackend({ 'POST /directions/compute': [200, { segments: [] }] });
});

/** Markers are drawn once the map knows its size. */
async function markers() {
  // No real layout happens in a test, so a size is sent by hand. fireEvent looks for the onLayout
  // handler on the button and then on its parents.
  const control = await screen.findByRole('button', { name: 'Open the map full screen' });
  fireEvent(control, 'layout', { nativeEvent: { layout: { width: 300, height: 300 } } });
  await screen.findByText('Your route, without the map');
  // Keeps labels such as 'Stop 1: Riva' and 'Day 3, at sea', and drops other buttons. 'Overnight:
  // Inn' has no number and would be dropped too.
  return screen
    .getAllByRole('button')
    .map(({ props }) => props.accessibilityLabel)
    .filter((label) => /^(Day|Stop) \d/.test(label));
}

// Day 1 ends at latitude 43.5 and day 4 at 43.50005. That is 0.00005 degrees apart, within the
// reach of 0.0001, so both share the marker 'Day 1+'.
test('each day has its marker where it ends, the day at sea between its ports, and opens by position', async () => {
  const opened: number[] = [];
  const view = { preference: null, onDayClick: (position: number) => opened.push(position) };
  render(<MapPreview {...view} draft={draft()} highlightedDays={[2]} />);
  expect(await markers()).toEqual([
    'Day 1+: Port of Split, Old pier',
    'Day 2: Port of Bari',
    'Day 3, at sea',
  ]);
  screen.getByText('Changed by Nuvi');
  for (const name of [
    'Day 1+: Port of Split, Old pier',
    'Day 3, at sea',
    'Details for Day 4: Home',
  ])
    fireEvent.press(screen.getByRole('button', { name }), { nativeEvent: {} });
  // The shared marker opens the first of its days, at position 0. Day 4 is reached through its row
  // in the list, at position 3.
  expect(opened).toEqual([0, 2, 3]);

  // The legend looks for highlighted days in the route of the draft, where a day at sea has no
  // point. Its marker is added later, for the map only.
  screen.rerender(<MapPreview {...view} draft={draft()} highlightedDays={[3]} />);
  expect(screen.queryByText('Changed by Nuvi')).toBeNull();
  screen.rerender(<MapPreview {...view} draft={draft([days[2]])} highlightedDays={[3]} />);
  screen.getByText('No route data available');
  expect(screen.queryByRole('button')).toBeNull();
});

test('the column shows the day that is being read, and follows an edit of it at once', async () => {
  const column = (position: number, change = days, routeOpen = false) => (
    <ModifyMapColumn
      draft={draft(change)}
      preference={null}
      focusedPosition={position}
      routeOpen={routeOpen}
    />
  );
  render(column(0));
  // The second child of the column is the map area, below the header. Until it has a height there
  // is no map to look for.
  const area = screen.getByTestId('modify-map-column').children[1] as never;
  fireEvent(area, 'layout', { nativeEvent: { layout: { height: 400.4 } } });
  expect(await markers()).toEqual(['Stop 1: Riva', 'Stop 2: Port of Split']);

  // The position stays the same, so the edit has to show without the clock being moved.
  const shorter = [{ ...days[0], stops: days[0].stops!.slice(1) }, ...days.slice(1)];
  screen.rerender(column(0, shorter));
  screen.getByRole('button', { name: 'Stop 1: Port of Split' });
  // As in the list of the day, the night has a bed in place of a number.
  const inn = { ...stop('Inn', 43.2), type: 'sleep' };
  screen.rerender(column(0, [{ ...days[0], stops: [...days[0].stops!, inn] }]));
  screen.getByRole('button', { name: 'Overnight: Inn' });
  screen.rerender(column(0, shorter));
  expect(screen.queryByRole('button', { name: /Riva/ })).toBeNull();

  // Days that are only scrolled past get no map.
  screen.rerender(column(1));
  // Comes before the clock has moved, so position 1 never rests and the title is still that of the
  // first day.
  screen.rerender(column(2));
  screen.getByText('Split');
  await act(() => clock.advance(300));
  screen.getByText('Blue water');
  screen.getByText('One marker per day');
  expect(await markers()).toContain('Day 3, at sea');

  // An open route section takes over at once, as only the position waits for the clock.
  screen.rerender(column(2, days, true));
  screen.getByText('Route overview');
});
