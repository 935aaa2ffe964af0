import { decodePolyline } from '@/maps/legs/encodedPolyline';
import { metersBetween } from '../invented/land/geometry';
import { prepareMaps } from '../invented/land/prepareMaps';
import { guidedRoute } from './guidedRoute';

const ROSSIO = { lat: 38.7139, lng: -9.1394 };
const SOUTH_BANK = { lat: 38.68, lng: -9.16 };
const MID_ATLANTIC = { lat: 38, lng: -40 };

beforeAll(prepareMaps);

it('leads from exactly where somebody is, with every step on the line, and over the river', () => {
  const way = guidedRoute(ROSSIO, SOUTH_BANK, 'DRIVING', 'de');
  if (way.status !== 'success') throw new Error('There is a way');
  const line = decodePolyline(way.encoded_polyline).map(({ latitude, longitude }) => ({
    lat: latitude,
    lng: longitude,
  }));
  expect(metersBetween(line[0], ROSSIO)).toBeLessThan(2);
  const away = way.steps.map(({ start_lat: lat, start_lng: lng }) =>
    Math.min(...line.map((point) => metersBetween(point, { lat, lng }))),
  );
  expect(Math.max(...away)).toBeLessThan(2);
  const sum = way.steps.reduce((all, { distance_meters }) => all + distance_meters, 0);
  expect(Math.abs(sum - way.distance_meters)).toBeLessThan(way.steps.length);
  expect(way.steps.find(({ maneuver }) => maneuver === 'ferry')?.text).toBe('Die Fähre nehmen');
  const turn = way.steps.find(({ maneuver }) => maneuver === 'turn-left')!;
  expect(turn.parts).toEqual([
    { text: 'Links abbiegen auf ', bold: false },
    { text: turn.street, bold: true },
  ]);

  const corner = { lat: turn.start_lat, lng: turn.start_lng };
  const at = line.findIndex((point) => metersBetween(point, corner) < 2);
  const [before, after] = [line[at - 1], line[at + 1]];
  const side =
    (corner.lng - before.lng) * (after.lat - corner.lat) -
    (corner.lat - before.lat) * (after.lng - corner.lng);
  expect(side).toBeGreaterThan(0);
});

it('says so where no road leads', () => {
  expect(guidedRoute(ROSSIO, MID_ATLANTIC, 'DRIVING', 'en')).toEqual({ status: 'fallback' });
});
