let isAtItsEnd = false;

/** No trip came of what the open sheet shows: what is shared next takes its place. */
export const sheetAtItsEnd = {
  get: (): boolean => isAtItsEnd,
  set: (next: boolean): void => void (isAtItsEnd = next),
};
