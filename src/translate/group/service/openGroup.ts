import type { GroupTranslationState } from '../groupState.types';
import { groupState, INITIAL_GROUP_STATE } from './groupState';

/** The group that this phone is in. Whatever begins with it ends with it. */
export interface OpenGroup {
  /** Aborted when the phone leaves the group. */
  signal: AbortSignal;
  isOpen(): boolean;
  /** Changes what the screens show, unless the phone has left the group. */
  show(change: Partial<GroupTranslationState>): void;
  /** Runs when the phone leaves the group, or at once when it has. */
  onEnd(end: () => void): void;
}

let leave = () => {};

/** The state is as in the beginning, but for `change`. */
export function leaveGroup(change: Partial<GroupTranslationState> = {}): void {
  leave();
  groupState.replaceState({ ...INITIAL_GROUP_STATE, ...change });
}

/** The phone leaves the group that it is in before. */
export function openGroup(change?: Partial<GroupTranslationState>): OpenGroup {
  leaveGroup(change);
  const life = new AbortController();
  const { signal } = life;
  const ends: (() => void)[] = [];
  leave = () => {
    life.abort();
    ends.splice(0).forEach((end) => end());
  };
  return {
    signal,
    isOpen: () => !signal.aborted,
    show: (next) => void (signal.aborted || groupState.setState(next)),
    onEnd: (end) => void (signal.aborted ? end() : ends.push(end)),
  };
}
