import { getLandmassVersion, setLandmassData } from './landmass';

let loading: Promise<void> | null = null;

/** For the maps that judge legs over water. Never fails: without the data they go by distance. */
export function loadLandmassData(): Promise<void> {
  if (getLandmassVersion()) return Promise.resolve();
  loading ??= import('./data/landmasses.json')
    .then(({ default: data }) => setLandmassData(data))
    .catch((error) => {
      console.warn('[landmass] data not loaded:', error);
      loading = null;
    });
  return loading;
}
