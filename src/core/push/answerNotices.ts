import { notices } from '@/platform/notices/notices';
import type { NoticeData, NoticePress } from '@/platform/notices/notices.types';

import { series } from '../tools/series';
import { storedValue } from '../tools/stored';

type Answer = (data: NoticeData, button: string | null) => unknown;

const KEPT = 20;
const answered = storedValue<string[]>({
  key: 'answered_notices',
  read: (keys) => (Array.isArray(keys) ? keys.filter((key) => typeof key === 'string') : null),
});

const answers = new Map<unknown, Answer>();
const inTurn = series();
let unclaimed: NoticePress[] = [];
let isListening = false;

/** The phone may hand over the same press again, days later, when the app starts anew. */
const isNew = (key: string): Promise<boolean> =>
  inTurn(async () => {
    const before = (await answered.get()) ?? [];
    if (before.includes(key)) return false;
    await answered.set([...before, key].slice(-KEPT));
    return true;
  }).catch(() => true);

async function hear(press: NoticePress): Promise<void> {
  const answer = answers.get(press.data.type);
  if (!answer) unclaimed.push(press);
  else if (await isNew(press.key)) answer(press.data, press.button);
}

/**
 * Joins the app's own notices whose data have this `type`: they are shown also while the app is open,
 * and each press is answered once, the one that started the app included.
 */
export function answerNotices(type: string, answer: Answer): void {
  answers.set(type, answer);
  if (isListening) {
    const held = unclaimed;
    unclaimed = [];
    held.forEach((press) => void hear(press));
    return;
  }
  isListening = true;
  notices.showInFront((data) => answers.has(data.type));
  notices.onPress((press) => void hear(press));
}
