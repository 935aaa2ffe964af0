type Keys = (key: string) => boolean;
const none: Keys = () => false;

/** What is just leaving the phone with its owner. Set by `removeBelongings`, which loads when needed. */
export const leaving = {
  /** Nothing is stored under these keys any more. */
  closed: none,
  /** Nor is anything found there. */
  hidden: none,
  /**
   * On a full phone things stay, or it isn't noted whose the next ones are. Until that is done nothing
   * is stored under `keys`: it would go with what was there before, or be taken for somebody else's.
   */
  unfinished: null as { keys: Keys; finish: () => Promise<void> } | null,
  /** How many accounts have left, and whether one does right now. */
  departures: 0,
  isAccountLeaving: false,
  /** What is being read and written. */
  underWay: new Set<Promise<unknown>>(),
};

/**
 * Call before something slow. The answer tells later whether the account that wanted it is still here.
 * What a guest has begun is wanted by the account that takes over the guest's trips.
 */
export function stillWanted(): () => boolean {
  const before = leaving.isAccountLeaving ? null : leaving.departures;
  return () => leaving.departures === before;
}

/** Whoever uses the phone from now on stores things of their own. */
export function settle(): void {
  leaving.isAccountLeaving = false;
  leaving.closed = none;
  if (!leaving.unfinished) leaving.hidden = none;
}
