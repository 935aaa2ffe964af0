import { clock } from '@/platform/clock/clock';

/** What is asked for so soon after a press comes of it. */
const PRESS_MS = 3000;
let pressedAt = -Infinity;

const notePress = (): void => void (pressedAt = clock.running());

/** For the view around the whole app: fingers, screen readers, mice and keys. */
export const presses = {
  onTouchStart: notePress,
  onClickCapture: notePress,
  onPointerDown: notePress,
  onKeyDownCapture: notePress,
};

/** For a press after which the page only shows itself again. */
export const forgetPress = (): void => void (pressedAt = -Infinity);

/** When the press was of which a call comes that begins now. A screen asks by itself: -Infinity. */
export const lastPress = (): number =>
  clock.running() - pressedAt < PRESS_MS ? pressedAt : -Infinity;
