import type { Href } from 'expo-router';

import { clock } from '@/platform/clock/clock';
import { router } from './router';

export const PUSH_DEDUPE_MS = 800;
/** The second of two quick taps comes within this time. */
export const DOUBLE_TAP_MS = 300;

let last = { target: '', at: -Infinity };

/** Opens a screen, unless the same one was opened a moment ago: two quick taps are one. */
export function pushOnce(target: Href): boolean {
  const key = JSON.stringify(target);
  const now = clock.running();
  if (key === last.target && now - last.at < PUSH_DEDUPE_MS) return false;
  last = { target: key, at: now };
  router.push(target);
  return true;
}

/** Whether a tap right now was rather meant for what stood in its place on the screen before. */
export const isSecondTap = (): boolean => clock.running() - last.at < DOUBLE_TAP_MS;
