import { mapPositionOf, positionOf } from './position';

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
