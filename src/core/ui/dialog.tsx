import { useSyncExternalStore } from 'react';

import { clock } from '@/core/tools/clock';

import { DialogCard, type Question } from './DialogCard';
import { DialogFrame } from './DialogFrame';

type Asked = Question & { id: number; open: boolean };

/** How long a closed dialog takes to fade. */
const FADE_MS = 300;

let asked: readonly Asked[] = [];
let last = 0;
const listeners = new Set<() => void>();

function change(next: readonly Asked[]): void {
  asked = next;
  listeners.forEach((listener) => listener());
}

const onChange = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};

/** Closes it, then does what was chosen. Only the first answer counts. */
function answer(id: number, chosen?: () => void): void {
  if (!asked.some((question) => question.id === id && question.open)) return;
  change(asked.map((question) => (question.id === id ? { ...question, open: false } : question)));
  clock.after(FADE_MS, () => change(asked.filter((question) => question.id !== id)));
  chosen?.();
}

function dismiss({ id, buttons, cancelable = true, onDismiss }: Asked): void {
  if (!cancelable) return;
  const cancel = buttons?.find((button) => button.style === 'cancel');
  answer(id, cancel ? cancel.onPress : onDismiss);
}

/** Questions and notices, from anywhere in the app. A new one lies over those that are open. */
export const dialog = {
  ask(question: Question): void {
    change([...asked, { ...question, id: ++last, open: true }]);
  },
  notice(title: string, message?: string, onClose?: () => void): void {
    dialog.ask({ title, message, onDismiss: onClose });
  },
};

/** Stands once in the root layout. Each question is a window of its own, above any sheet. */
export function DialogHost() {
  const questions = useSyncExternalStore(onChange, () => asked);
  return questions.map((question) => (
    <DialogFrame
      key={question.id}
      visible={question.open}
      label={question.title}
      onClose={() => dismiss(question)}
    >
      <DialogCard
        question={question}
        onAnswer={(button) => answer(question.id, button ? button.onPress : question.onDismiss)}
      />
    </DialogFrame>
  ));
}
