import { createContext, useContext, useEffect, useEffectEvent } from 'react';

export interface MarkerPress {
  /** What people who listen hear of the marker. */
  label: string;
  press: () => void;
}

/**
 * Given by a map that shows its markers as still pictures. It takes all presses itself, and is told
 * here what those on the marker do.
 */
export const MarkerPressContext = createContext<((button: MarkerPress | null) => void) | null>(
  null,
);

/** For a button that stands on a marker. */
export function useMarkerPress(label: string, onPress: () => void): void {
  const tell = useContext(MarkerPressContext);
  const press = useEffectEvent(onPress);
  useEffect(() => {
    tell?.({ label, press: () => press() });
    return () => tell?.(null);
  }, [tell, label]);
}
