import { latest } from '@/core/tools/latest';
import { liveState } from './liveState';
import { liveVoice } from './liveVoice';

const turns = latest();

/** `isDropped`: what was heard and not translated yet isn't wanted any more. */
type End = (isDropped: boolean) => void;
let end: End | null = null;

/**
 * Whoever has the floor listens, speaks and says what is going on. Only one has it: before somebody
 * else takes it, the microphone is off and the phone silent, and what was heard is translated quietly.
 */
export function leaveFloor({ isDropped = false } = {}): void {
  turns.cancel();
  const endFormer = end;
  end = null;
  endFormer?.(isDropped);
  liveVoice.stop();
  liveState.setState({ turnState: 'idle', partialText: '' });
}

/** The answer tells, after every wait, whether the floor is still one's own. */
export function takeFloor(whenLeft: End = () => {}): () => boolean {
  leaveFloor();
  end = whenLeft;
  return turns.begin();
}
