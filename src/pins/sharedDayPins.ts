import { createDayPins } from './createDayPins';

type DayPins = ReturnType<typeof createDayPins>;

const shown = new Map<string, DayPins>();

/** The map of a page and the one that fills the screen show the same pins, loaded and sent once. */
export function sharedDayPins(dayId: number, options: { offlineFirst: boolean }): DayPins {
  const key = `${dayId} ${options.offlineFirst}`;
  const known = shown.get(key);
  if (known) return known;

  const pins = createDayPins(dayId, options);
  let viewers = 0;
  let close = () => {};
  const shared: DayPins = {
    ...pins,
    open() {
      if (!viewers++) {
        shown.set(key, shared);
        close = pins.open();
      }
      return () => {
        if (--viewers) return;
        shown.delete(key);
        close();
      };
    },
  };
  // Views that appear together ask before any of them has opened it.
  shown.set(key, shared);
  return shared;
}
