import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

const warn = (error: unknown) => console.warn('[KeepAwake] The screen may turn off:', error);

/** Keeps the screen on until what this answers is called. */
export function keepAwake(reason: string): () => void {
  const begun = activateKeepAwakeAsync(reason).catch(warn);
  return () => void begun.then(() => deactivateKeepAwake(reason)).catch(warn);
}
