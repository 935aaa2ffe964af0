let last = 0;

/** Never the same again while the app runs. */
export const newOutgoingId = (): string => `out-${++last}`;
