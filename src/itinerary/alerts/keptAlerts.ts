/*
 * Holds the keys of the alerts hidden on each trip, in a store that can be read at once and in
 * stored lists that `load` copies into it.
 */
import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { series } from '@/core/tools/series';
import { storedFamily } from '@/core/tools/stored';

/**
 * An empty array passes; one with a single number in it is refused as a whole and read as null.
 */
const isTexts = (value: unknown): value is string[] =>
  Array.isArray(value) && value.every((one) => typeof one === 'string');

const stored = storedFamily<string[]>({
  key: 'timing_alert_kept_',
  read: (value) => (isTexts(value) ? value : null),
});
const inTurn = series();
/**
 * Shared, so that a trip without a list gives the same array at each read.
 */
const NONE: string[] = [];

/** By trip: the alerts that its traveller wants to hear no more of, on this phone. */
const kept = createStateStore<Record<number, string[]>>({}, { name: 'keptAlerts' });

// Empties the state only; the stored lists are not touched here.
session.onLeaving('trips', { forget: () => kept.replaceState({}) });

export const keptAlerts = {
  store: kept,
  of: (tripId: number): string[] => kept.state[tripId] ?? NONE,

  load: (tripId: number): Promise<void> =>
    inTurn(async () =>
      kept.setState({ [tripId]: (await stored.get(String(tripId))) ?? NONE }),
    ).catch((error) => console.warn('[keptAlerts] The list could not be read:', error)),

  /** Hides the alert at once, also when it can't be stored. */
  async keep(tripId: number, key: string): Promise<void> {
    const add = (keys: string[]) => [...new Set([...keys, key])];
    kept.setState({ [tripId]: add(keptAlerts.of(tripId)) });
    await inTurn(async () => {
      // Adds to the stored list and not to the state, which may not be loaded yet and would then
      // overwrite earlier keys.
      await stored.set(String(tripId), add((await stored.get(String(tripId))) ?? NONE));
    }).catch((error) => console.warn('[keptAlerts] The list could not be stored:', error));
  },
};
