import type { ModelState } from './model.types';

/** Several models as one: `sizes` are their bytes. One that failed counts when nothing else is under way. */
export function together(states: readonly ModelState[], sizes: readonly number[]): ModelState {
  const total = sizes.reduce((sum, size) => sum + size, 0);
  const arrived = states.reduce((sum, { progress }, i) => sum + sizes[i] * progress, 0);
  const order = ['downloading', 'paused', 'error', 'missing'] as const;
  const status = order.find((one) => states.some((state) => state.status === one)) ?? 'ready';
  const error = states.find((state) => state.error)?.error;
  return {
    status,
    progress: total ? Math.min(1, arrived / total) : 0,
    ...(status === 'error' && { error }),
    ...(states.some(({ waitsForWifi }) => waitsForWifi) && { waitsForWifi: true }),
  };
}

/** Its download was paused or interrupted, and can go on. */
export const isUnfinished = ({ status, progress }: ModelState): boolean =>
  status === 'paused' || ((status === 'missing' || status === 'error') && progress > 0);
