import { storedFamily } from '../tools/stored';

const seen = storedFamily<true>({
  key: 'tutorial_seen_v1_',
  read: (value) => value === true || null,
});

/** Which tutorials have been offered on this phone, whoever is signed in. */
export const seenTutorials = {
  /** What can't be read counts as unseen. */
  has: (tutorial: string): Promise<boolean> => seen.get(tutorial).then(Boolean, () => false),
  /** At worst the tutorial is offered once more. */
  add: (tutorial: string): Promise<void> => seen.set(tutorial, true).catch(() => undefined),
};
