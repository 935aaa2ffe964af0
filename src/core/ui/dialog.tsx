import { useSyncExternalStore } from 'react';

import { clock } from '@/core/tools/clock';
import { createStateStore } from '@/core/tools/createStateStore';

import { DialogQuestion, type Question } from './DialogQuestion';
import { DialogFrame } from './DialogFrame';

type Asked = Question & { id: number; open: boolean };

/** How long a closed dialog takes to fade. */
const FADE_MS = 300;

const asked = createStateStore<readonly Asked[]>([], { name: 'dialog' });
let last = 0;

/** Closes it, then does what was chosen. Only the first answer counts. */
function answer(id: number, chosen?: () => void): void {
  if (!asked.state.some((question) => question.id === id && question.open)) return;
  asked.replaceState(asked.state.map((one) => (one.id === id ? { ...one, open: false } : one)));
  clock.after(FADE_MS, () => asked.replaceState(asked.state.filter((one) => one.id !== id)));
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
    asked.replaceState([...asked.state, { ...question, id: ++last, open: true }]);
  },
  notice(title: string, message?: string, onClose?: () => void): void {
    // What two presses or several calls have to say alike is read once.
    const said = asked.state.some(
      (one) => one.open && !one.buttons && one.title === title && one.message === message,
    );
    if (said && !onClose) return;
    dialog.ask({ title, message, onDismiss: onClose });
  },
};

/** Stands once in the root layout. Each question is a window of its own, above any sheet. */
export function DialogHost() {
  const questions = useSyncExternalStore(asked.subscribe, asked.getState);
  return questions.map((question) => (
    <DialogFrame
      key={question.id}
      visible={question.open}
      label={question.title}
      onClose={() => dismiss(question)}
    >
      <DialogQuestion
        question={question}
        onAnswer={(button) => answer(question.id, button ? button.onPress : question.onDismiss)}
      />
    </DialogFrame>
  ));
}
