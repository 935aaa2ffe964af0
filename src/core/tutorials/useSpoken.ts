import { useEffect, useState } from 'react';

import { clock } from '@/platform/clock/clock';
import { useReduceMotion } from '../ui/useReduceMotion';

import { spokenUnits } from './spokenUnits';

export const TUTORIAL_WORD_REVEAL_MS = 130;

/** How much of a text the assistant has said, from when it is first drawn. */
export function useSpoken(text: string): { said: string; rest: string } {
  const still = useReduceMotion();
  const [count, setCount] = useState(1);
  const units = spokenUnits(text);
  const speaking = !still && count < units.length;
  useEffect(() => {
    if (speaking) return clock.every(TUTORIAL_WORD_REVEAL_MS, () => setCount((now) => now + 1));
  }, [speaking]);
  const end = speaking ? count : units.length;
  return { said: units.slice(0, end).join(''), rest: units.slice(end).join('') };
}
