/*
 * Checks how positions are read from records and when a place counts as near others. Numbers and
 * numeric texts pass under either pair of field names; what is empty, out of range or half given
 * yields null. The last column of the first table tells whether a map may draw the place, which a
 * 0 on either axis forbids.
 */
import { isNear, mapPositionOf, positionOf } from './position';

test.each([
  [{ latitude: 48.85, longitude: 2.35 }, [48.85, 2.35], true],
  [{ latitude: '48.85', longitude: ' 2.35' }, [48.85, 2.35], true],
  [{ lat: -33.9, lng: '151.2' }, [-33.9, 151.2], true],
  [{ latitude: 0, longitude: 9.5 }, [0, 9.5], false],
  [{ latitude: '', longitude: 2.35 }, null, false],
  [{ latitude: '48,85', longitude: 2.35 }, null, false],
  [{ latitude: 91, longitude: 2 }, null, false],
  [{ latitude: 48.85 }, null, false],
  [null, null, false],
])('%j lies at %j', (place, expected, drawn) => {
  const position = positionOf(place);
  expect(position && [position.latitude, position.longitude]).toEqual(expected);
  expect(mapPositionOf(place) !== null).toBe(drawn);
});

const at = (latitude: number, longitude: number) => ({ latitude, longitude });
/**
 * Latitudes lie 2 apart, so 8 to 14 is near. Longitudes lie only 0.1 apart, so the least margin of
 * 0.5 holds: 19.5 to 20.6.
 */
const apart = [at(10, 20), at(12, 20.1)];
test.each([
  ['half a degree from a place alone', at(10.5, 19.5), [at(10, 20)], true],
  ['further from it', at(10.51, 20), [at(10, 20)], false],
  ['as far from places as they are apart', at(14, 20.6), apart, true],
  ['further to the side', at(11, 20.7), apart, false],
  ['nowhere', null, apart, false],
  ['beside nothing', at(0, 0), [], false],
])('who is %s', (_, place, others, expected) => expect(isNear(place, others)).toBe(expected));
