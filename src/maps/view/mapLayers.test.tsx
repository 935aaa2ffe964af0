import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { clock } from '@/platform/clock/clock';
import type { DayItinerary } from '@/records/trip';
import type { Position } from '@/trips/facts/position';

import { DayMap } from './DayMap';
// Takes a while to load, and otherwise does so when the map is shown.
import './DestinationMap';
import { AtFoot, OnGround, useFirstLook, useMapLongPress } from './layerParts';
import { routeLayers } from './layers/routeLayers';
import type { MapLayer, ShownMap } from './mapLayer.types';
import { Marker } from './surface';

const day = {
  id: 1,
  destinations: [
    { name: 'Belém Tower', latitude: 38.69, longitude: -9.22 },
    { name: 'Alfama', latitude: 38.71, longitude: -9.13 },
  ],
} as DayItinerary;
const SINTRA = [{ latitude: 38.8, longitude: -9.39 }];

/** Marks where the map was pressed long, and says so at its foot. */
function Pins({ map }: { map: ShownMap<string> }) {
  const [pin, setPin] = useState<Position | null>(null);
  useMapLongPress(setPin);
  useFirstLook(SINTRA);
  if (!pin) return null;
  return (
    <>
      <OnGround>
        <Marker at={map.toPoint(pin)} level={4}>
          <Text>{map.page}</Text>
        </Marker>
      </OnGround>
      <AtFoot>
        <Text>{`At ${pin.latitude.toFixed(1)}, ${pin.longitude.toFixed(1)}`}</Text>
      </AtFoot>
    </>
  );
}

const [lines, ...stops] = routeLayers;
const layers: MapLayer<string>[] = [
  lines,
  { key: 'pins', when: ({ isTrip }) => !isTrip, View: Pins },
  ...stops,
];

/** Where the marker with these words is drawn on the map that is in front. */
function placeOf(words: string) {
  let view = screen.getAllByText(words).at(-1)!.parent;
  while (view && StyleSheet.flatten(view.props.style)?.zIndex === undefined) view = view.parent;
  const { start, top, zIndex } = StyleSheet.flatten(view!.props.style);
  return { start, top, zIndex };
}

test('a layer hears a long press, draws in its place in the order, and speaks at the foot', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  render(<DayMap day={day} trip={{ id: null, type: 'trip' }} layers={layers} page="pin" />);

  async function pressLong(button: string) {
    const control = await screen.findByRole('button', { name: button });
    const layout = { x: 0, y: 0, width: 300, height: 300 };
    fireEvent(control, 'layout', { nativeEvent: { layout } });
    await screen.findByText('Your route, without the map');
    const ground = screen.getAllByTestId('sketch', { includeHiddenElements: true }).at(-1)!;
    const stop = placeOf('1');
    const nativeEvent = { locationX: 120 + Number(stop.start), locationY: 120 + Number(stop.top) };
    fireEvent(ground, 'responderGrant', { nativeEvent });
    await act(() => clock.advance(1000));
    fireEvent(ground, 'responderRelease', { nativeEvent });

    screen.getByText('At 38.7, -9.2');
    expect(screen.queryByText('Your route, without the map')).toBeNull();
    const pin = placeOf('pin');
    expect(pin.start).toBeCloseTo(Number(stop.start));
    expect(pin.top).toBeCloseTo(Number(stop.top));
    expect(pin.zIndex).toBeLessThan(Number(stop.zIndex));
    // The first look goes as far as Sintra, so that the westernmost stop is not at the edge.
    expect(nativeEvent.locationX).toBeGreaterThan(120);
  }

  await pressLong('Open the map full screen');
  fireEvent.press(screen.getByRole('button', { name: 'Open the map full screen' }));
  await pressLong('Close the map');
});
