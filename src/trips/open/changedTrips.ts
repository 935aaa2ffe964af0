type Listener = (tripId: number) => void;
const listeners = new Set<Listener>();

/** One of the traveller's own trips was changed here: a list or a trip beside it looks again. */
export const tellTripChanged: Listener = (tripId) =>
  [...listeners].forEach((listener) => listener(tripId));

export function onTripChanged(listener: Listener): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
