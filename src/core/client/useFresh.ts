import { useOnReturn } from '../ui/useOnReturn';
import { useLoaded } from './useLoaded';

/** The same as `useLoaded`, looked up again each time the screen or the app comes back to the front. */
export function useFresh<T, K>(load: ((key: K) => Promise<T>) | null, key: K) {
  const loaded = useLoaded(load, key);
  useOnReturn(() => void loaded.refresh());
  return loaded;
}
