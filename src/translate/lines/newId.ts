import { clock } from '@/platform/clock/clock';

/** Of a turn, a conversation or a photo: when it began, and five random signs. */
export const newId = (): string =>
  `${clock.now()}-${Math.random().toString(36).slice(2, 7).padEnd(5, '0')}`;
