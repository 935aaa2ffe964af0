import { savePaintings } from '../viewer/savePaintings';

/** Puts a poster among the phone's photos, and says how it went. */
export const savePoster = (address: string, name: string): Promise<void> =>
  savePaintings([{ address, prefix: `trip_summary_${name}` }]);
