import type { DeviceFacts } from './deviceFacts.types';

export const deviceFacts: DeviceFacts = {
  memoryGiB: () => (navigator as { deviceMemory?: number }).deviceMemory ?? null,
  apiLevel: () => null,
};
