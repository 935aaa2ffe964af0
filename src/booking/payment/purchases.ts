let made = 0;

/** Whoever sent the traveller off to look for something learns whether they come back with it. */
export const purchases = {
  count: (): number => made,
  add: (): void => void made++,
};
