import { storedFamily } from '../tools/stored';

const seen = storedFamily<true>({
  key: 'tutorial_seen_v1_',
  read: (value) => value === true || null,
});

/** Which tours have been offered on this phone, whoever is signed in. */
export const seenTours = {
  /** What can't be read counts as unseen. */
  has: (tour: string): Promise<boolean> => seen.get(tour).then(Boolean, () => false),
  /** At worst the tour is offered once more. */
  add: (tour: string): Promise<void> => seen.set(tour, true).catch(() => undefined),
};
