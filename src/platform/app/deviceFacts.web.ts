import { browserPhone } from '../browser/browserPhone';
import type { DeviceFacts } from './deviceFacts.types';

export const deviceFacts: DeviceFacts = {
  memoryGiB: () =>
    browserPhone.room().memory ?? (navigator as { deviceMemory?: number }).deviceMemory ?? null,
  apiLevel: () => null,
};
