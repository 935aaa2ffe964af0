/*
 * Builds short histories of signs and checks which calls for help still stand after them, and
 * which sign counts as the newest.
 */
import { callsIn, newestSign } from './callsIn';
import type { Sign } from './watching';

const nowhere = { latitude: 0, longitude: 0, accuracy: null, day: 1, recorded_at: '' };

/** A call for help, or a check-in with the calls that it ends. Its key is its number. */
type Step = 'sos' | { ends?: string[] };

test.each<[what: string, steps: Step[], standing: string[], newest: string]>([
  ['a check-in that ends one of two calls', ['sos', 'sos', { ends: ['0'] }], ['1'], '1'],
  ['one that ends the newer one', ['sos', 'sos', { ends: ['1'] }], ['0'], '0'],
  ['one that knew of no call', ['sos', { ends: [] }], ['0'], '0'],
  ['the next ones after the end', ['sos', { ends: ['0'] }, { ends: [] }], [], '2'],
  ['a call that seems to be made after its end', [{ ends: ['1'] }, 'sos'], [], '0'],
  ['a check-in of an older app', ['sos', {}, 'sos'], ['2'], '2'],
])('%s', (_, steps, standing, newest) => {
  // The index becomes the key, so the "1" in a row's ends means its second step. A step of {} has
  // no ends and so ends all calls before it, while an empty list ends none.
  const signs = steps.map((step, i): Sign => {
    const kind = step === 'sos' ? { kind: step } : { kind: 'check_in' as const, ...step };
    return { ...nowhere, ...kind, client_key: `${i}` };
  });
  const calls = callsIn(signs);
  expect(Object.keys(calls).filter((key) => calls[key])).toEqual(standing);
  expect(newestSign(signs)?.client_key).toBe(newest);
});
