/*
 * Checks the key of a stop and what is derived from it.
 */
import { destinationIdOf, isDestinationStop, isOwnPlace, stopKeyOf } from './stopKey';

// After the stop come its key, whether it is a planned destination, its destination id and whether
// it is the traveller's own. 'd:abc' counts as planned but gives no id, since only digits do.
test.each([
  [{ stop_key: 'c:7', id: 7 }, 'c:7', false, null, true],
  [{ id: 42 }, 'd:42', true, 42, false],
  [{ id: '0042' }, 'd:42', true, 42, false],
  [{ stop_key: '', id: 42 }, 'd:42', true, 42, false],
  [{ stop_key: 'd:abc', id: 42 }, 'd:abc', true, null, false],
  [{ stop_key: 'c:p-k1', id: null }, 'c:p-k1', false, null, true],
  [{ stop_kind: 'custom' }, null, false, null, true],
  [{ id: 4.5 }, null, false, null, false],
  [{ id: 'x42' }, null, false, null, false],
  [null, null, false, null, false],
])('%j is named %s', (stop, key, planned, destination, own) => {
  expect(stopKeyOf(stop)).toBe(key);
  expect(isDestinationStop(stop)).toBe(planned);
  expect(destinationIdOf(stop)).toBe(destination);
  expect(isOwnPlace(stop)).toBe(own);
});
