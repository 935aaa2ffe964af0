/*
 * Drives the location row of a place form through a small host form that uses the paste and GPS
 * hooks, while the test scripts the backend, the network, the clock and the phone's position. One
 * test follows pasted text from a plus code to a short link that must be opened first. The other
 * follows the search for the phone from a refused permission to a fix that is good enough. Waits
 * pass by advancing the clock, so a pause has to be advanced before its result is looked for.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import type { Position as PhonePosition } from '@/platform/location/location.types';
import { setNetwork } from '@/platform/network/network.node';

import { useHighAccuracyFix } from './location/useHighAccuracyFix';
import { usePastedLocation } from './location/usePastedLocation';
import { LocationRow } from './LocationRow';
import type { ChosenPoint } from './place.types';

const PARIS = { latitude: 48.85, longitude: 2.29 };
const SHORT = 'https://maps.app.goo.gl/Tower';
const LONG = 'https://www.google.com/maps/@48.8584,2.2945,17z';

/**
 * Stands in for the parent of the row: it holds the chosen point and whether the paste field is
 * open. The point is set through `onUseBestFix` alone, and always with an accuracy of 40, which
 * the badge then shows.
 */
function Form() {
  const { online } = useNetworkState();
  const paste = usePastedLocation({ near: PARIS, isOnline: online });
  const gps = useHighAccuracyFix();
  const [point, setPoint] = useState<ChosenPoint | null>(null);
  const [pasteOpen, setPasteOpen] = useState(false);
  return (
    <LocationRow
      point={point}
      nearText="At the Louvre"
      showPickOnMap
      onPickOnMap={() => {}}
      gpsStatus={gps.status}
      gpsFix={gps.fix}
      onImHere={gps.start}
      onUseBestFix={() => setPoint({ ...gps.fix!, accuracy_m: 40, source: 'gps', origin: 'gps' })}
      pasteOpen={pasteOpen}
      canClosePaste
      onTogglePaste={() => setPasteOpen(!pasteOpen)}
      pasteText={paste.text}
      onChangePasteText={paste.setText}
      pasteResult={paste.result}
    />
  );
}

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const advance = (ms: number) => act(() => clock.advance(ms));

test('what is pasted is read at once, and a short link as soon as there is a network', async () => {
  const backend = scriptBackend({
    'POST /custom_places/resolve_link': [
      [200, { url: LONG }],
      [422, { error: 'Unknown' }],
    ],
  });
  render(<Form />);
  await advance(0);
  press('Paste');
  const paste = (text: string) =>
    fireEvent.changeText(screen.getByLabelText('Paste coordinates or a map link'), text);

  // A shortened plus code lacks its leading part and is completed from a point nearby, here
  // `near`.
  paste('V75V+8Q Paris');
  screen.getByText('Read as 48.85831, 2.29444 · At the Louvre');
  // 91 is beyond the 90 degrees that a latitude can have, so the pair is understood but refused.
  paste('91, 10');
  screen.getByText(/off the map/);
  paste('the tower');
  screen.getByText('No location found in that. Try coordinates or a map link.');

  act(() => setNetwork({ connected: false }));
  // The link stands on the second line of a shared text and must still be found there.
  paste(`Eiffel Tower\n${SHORT}`);
  screen.getByText(/Short links need a connection/);
  await advance(1000);
  act(() => setNetwork({ connected: true }));
  screen.getByText('Opening the link…');
  await advance(300);
  // Pasting again, 300 ms after the network came back, starts the pause anew. So nothing has been
  // asked at 600 ms, and the request is out once 400 ms have passed since this paste.
  paste(SHORT);
  await advance(300);
  expect(backend.calls).toEqual([]);
  await advance(100);
  expect(backend.calls.map(({ body }) => body)).toEqual([{ url: SHORT }]);
  screen.getByText('Read as 48.85840, 2.29450 · At the Louvre');

  // The added character makes it another link, which is asked for anew and meets the scripted 422.
  paste(`${SHORT}2`);
  await advance(400);
  screen.getByText('Couldn’t open that link. Paste the coordinates instead.');
});

test('the phone is looked for until it is found well enough, or the best of it is offered', async () => {
  // Replaced by the row's own listener once `watch` is called, so a fix told earlier would go
  // nowhere.
  let tell = (_: PhonePosition) => {};
  const stop = jest.fn();
  const ask = jest.spyOn(location, 'askPermission').mockResolvedValue(false);
  jest.spyOn(location, 'watch').mockImplementation(async (...[, listener]: unknown[]) => {
    tell = listener as typeof tell;
    return stop;
  });
  const fix = (accuracy: number | null, secondsAgo = 0) =>
    act(() => tell({ ...PARIS, accuracy, timestamp: clock.now() - secondsAgo * 1000 }));
  render(<Form />);

  press('I’m here');
  await advance(0);
  screen.getByText(/Location access is off/);

  ask.mockResolvedValue(true);
  press('I’m here');
  await advance(0);
  // Five metres would be good enough, but this fix is six seconds old and is passed over.
  fix(5, 6);
  screen.getByText('Finding you…');
  // A fix without accuracy changes nothing in the words, and the 60 m that follow 40 m do not
  // replace the better fix.
  fix(null);
  fix(40);
  fix(60);
  screen.getByText('Finding you… ±40 m so far');
  // The search gives up within these 45 seconds: the watch is stopped once and the best fix is
  // offered.
  await advance(45_000);
  expect(stop).toHaveBeenCalledTimes(1);
  screen.getByText('Best GPS fix so far: ±40 m.');
  press('Use it');
  screen.getByText('48.8500, 2.2900');
  screen.getByText('GPS ±40 m');
  expect(screen.queryByText(/Best GPS fix/)).toBeNull();

  // In a second search 25 m suffice, so the watch stops without a timeout and the status line
  // goes.
  press('I’m here');
  await advance(0);
  fix(25);
  expect(stop).toHaveBeenCalledTimes(2);
  expect(screen.queryByTestId('pin-sheet-gps-status')).toBeNull();
});
