import { clock } from '@/platform/clock/clock';
import { cutText } from '../protocol/cutText';
import { DUPLICATE_SUPPRESS_WINDOW_MS, MESSAGE_MAX_LENGTH } from '../protocol/limits';
import { groupState } from './groupState';
import type { Send } from './member.types';
import type { OpenGroup } from './openGroup';

/** Sends a text, unless there is none or it was sent a moment ago. */
export function sendOnce(group: OpenGroup, send: Send): Send {
  let last = { text: '', at: -Infinity };

  return (written, language, id) => {
    const text = cutText(written.trim(), MESSAGE_MAX_LENGTH);
    const at = clock.running();
    const isRepeat = text === last.text && at - last.at < DUPLICATE_SUPPRESS_WINDOW_MS;
    if (text && !isRepeat && send(text, language, id)) {
      last = { text, at };
      return true;
    }
    const { outgoing } = groupState.state;
    if (id) group.show({ outgoing: outgoing.filter((one) => one.id !== id) });
    return !!text && isRepeat;
  };
}
