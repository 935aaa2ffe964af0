import { clock } from '../clock/clock';
import type { ExactAlarms, Notice, NoticeData, NoticePress, Notices } from './notices.types';

type Draw = (notice: Notice, buttons: { id: string; title: string }[]) => void;

const waiting = new Map<string, { notice: Notice; cancel: () => void }>();
const shown = new Map<string, Notice & { key: string }>();
const buttonsOf = new Map<string, { id: string; title: string }[]>();
const listeners = new Set<(press: NoticePress) => void>();
let unheard: NoticePress | null = null;
let permission: 'granted' | 'denied' = 'granted';
let isExact = true;
let isShownInFront: (data: NoticeData) => boolean = () => false;
let draw: Draw = () => {};

function ring(id: string): boolean {
  const due = waiting.get(id);
  if (!due) return false;
  due.cancel();
  waiting.delete(id);
  if (!isShownInFront(due.notice.data)) return false;
  shown.set(id, { ...due.notice, key: `${id}@${clock.now()}` });
  draw(due.notice, buttonsOf.get(due.notice.buttons ?? '') ?? []);
  return true;
}

function tell(press: NoticePress): void {
  if (!listeners.size) unheard = press;
  listeners.forEach((listener) => listener(press));
}

/** Stands in for the phone's own notices where there is no phone: in the browser form and in tests. */
export const noticeBoard = {
  notices: {
    allowed: async () => permission === 'granted',
    channel: async () => undefined,
    buttons: async (id, buttons) => void buttonsOf.set(id, buttons),
    async schedule(notice) {
      const { id, at = 0 } = notice;
      waiting.get(id)?.cancel();
      const cancel = clock.after(Math.max(0, at - clock.now()), () => ring(id));
      waiting.set(id, { notice, cancel });
    },
    scheduled: async () => [...waiting.keys()],
    async cancel(id) {
      waiting.get(id)?.cancel();
      waiting.delete(id);
    },
    async dismiss(isMeant) {
      for (const { id, data } of shown.values()) if (isMeant(data)) shown.delete(id);
    },
    dismissAll: async () => shown.clear(),
    showInFront: (shows) => void (isShownInFront = shows),
    onPress(listener) {
      listeners.add(listener);
      if (unheard) listener(unheard);
      unheard = null;
      return () => void listeners.delete(listener);
    },
  } satisfies Notices,
  exactAlarms: {
    allowed: () => isExact,
    // Nobody else is there to ask.
    openSettings: () => void (isExact = true),
  } satisfies ExactAlarms,
  allowExact: (on: boolean): void => void (isExact = on),
  /** Those that are still to come, the next one first. */
  waiting: (): Notice[] =>
    [...waiting.values()].map(({ notice }) => notice).sort((a, b) => (a.at ?? 0) - (b.at ?? 0)),
  shown: (): Notice[] => [...shown.values()],
  /** Shows one now, whenever it was meant to come. Answers whether the app lets it be seen. */
  ring,
  press(id: string, button: string | null = null): void {
    const notice = shown.get(id);
    if (!notice) throw new Error(`No notice is shown as ${id}`);
    shown.delete(id);
    tell({ key: notice.key, data: notice.data, button });
  },
  /** As phones do when the app starts anew. */
  repeat: tell,
  dismiss: (id: string): void => void shown.delete(id),
  /** What the traveller chose in the phone's settings. */
  allow: (on: boolean): void => void (permission = on ? 'granted' : 'denied'),
  drawWith: (how: Draw): void => void (draw = how),
};
