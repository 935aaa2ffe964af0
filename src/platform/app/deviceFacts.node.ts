import type { DeviceFacts } from './deviceFacts.types';

/** For tests. */
export const device = { memoryGiB: 6 as number | null, apiLevel: 34 as number | null };

export const deviceFacts: DeviceFacts = {
  memoryGiB: () => device.memoryGiB,
  apiLevel: () => device.apiLevel,
};
