type Listener = (level: number) => void;

const listeners = new Set<Listener>();

/** Follows how loud the microphone is, from 0 to 1. Answers what ends it. */
export function subscribeMicLevel(listener: Listener): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export function emitMicLevel(level: number): void {
  const known = Number.isFinite(level) ? Math.max(0, Math.min(1, level)) : 0;
  listeners.forEach((listener) => listener(known));
}
