/*
 * Draws the assistant and, while it speaks, runs through four drawings in which the mouth and one
 * hand move. The caller's flag alone starts and ends the movement; the frame number is kept here
 * and has no effect while the figure is quiet.
 */
import { useEffect, useState } from 'react';

import { clock } from '@/platform/clock/clock';
import { body, face, hands, INK } from '../ui/nuviFigure';
import { Drawing } from '@/platform/drawing/drawing';
import type { Shape } from '@/platform/drawing/drawing.types';

const FRAME_MS = 170;

const mouth = (height: number): Shape => ({
  path: `M45 46Q50 45 55 46Q55 ${46 + height} 50 ${46 + height}Q45 ${46 + height} 45 46Z`,
  fill: INK,
});
const quiet = [...body, ...face(0, 0), hands([21, 64], [79, 64])];
/** One hand waves while the mouth moves. */
const frames = [
  [...body, ...face(0, 0), mouth(8), hands([21, 64], [88, 44])],
  [...body, ...face(0, 0), mouth(4), hands([21, 64], [90, 39])],
  [...body, ...face(0, 0), hands([21, 64], [88, 46])],
  [...body, ...face(0, 0), mouth(6), hands([21, 64], [86, 41])],
];

export function SpeakingNuvi({ size, speaking }: { size: number; speaking: boolean }) {
  const [frame, setFrame] = useState(0);
  useEffect(() => {
    // The stop function goes back to React as cleanup, so the clock ends with the speech or the
    // view. After frame 3 comes 0 again.
    if (speaking) return clock.every(FRAME_MS, () => setFrame((now) => (now + 1) % frames.length));
  }, [speaking]);
  return (
    <Drawing width={size} height={size} units={100} shapes={speaking ? frames[frame] : quiet} />
  );
}
