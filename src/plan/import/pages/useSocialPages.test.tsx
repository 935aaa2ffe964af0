/*
 * Mounts two forms on the one page reader they share and checks that a second read ends the first
 * with null, and that closing the first form leaves the second's read going.
 */
import { renderHook } from '@testing-library/react-native';

import { clock } from '@/platform/clock/clock';
import { setPage } from '@/platform/pages/pageReader.node';

import { useSocialPages } from './useSocialPages';

test('a form whose page another one interrupts leaves that one alone, also when it closes', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  setPage('silence');
  const first = renderHook(useSocialPages);
  const second = renderHook(useSocialPages);
  const interrupted = first.result.current.read('https://x.com/maya/status/1');
  const read = second.result.current.read('https://x.com/maya/status/2');
  expect(await interrupted).toBeNull();
  first.unmount();
  // The wait of zero wins the race just as long as the second read is pending.
  expect(await Promise.race([read, clock.wait(0).then(() => 'still read')])).toBe('still read');
  second.unmount();
  expect(await read).toBeNull();
});
