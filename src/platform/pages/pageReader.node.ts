// Tests: what the script is told to have found.
import type { PageReader } from './pageReader.types';

type Found = string | Error | 'silence';

let found: Found = 'silence';
let stop = () => {};

/** For tests. Silence lasts until the reading is stopped. */
export const setPage = (next: Found): void => void (found = next);

export const pageReader = {
  read: () =>
    new Promise<string>((say, fail) => {
      stop();
      stop = () => fail(new Error('Stopped'));
      if (found instanceof Error) fail(found);
      else if (found !== 'silence') say(found);
    }),
  stop: async () => stop(),
} satisfies PageReader;
