import { clock } from '@/platform/clock/clock';
import { createStateStore } from '../tools/createStateStore';
import { useStore } from '../tools/useStore';

import { DialogQuestion, type Question } from './DialogQuestion';
import { DialogFrame } from './DialogFrame';

type Asked = Question & { id: number; open: boolean };

/** How long a closed dialog takes to fade. */
const FADE_MS = 300;

const asked = createStateStore<readonly Asked[]>([], { name: 'dialog' });
let last = 0;

/** Whoever films the screen wants nothing over it: what is said meanwhile waits. */
const held = createStateStore({ isHeld: false }, { name: 'dialog wait' });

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

/** Two quick presses, or two calls that fail alike, have one thing to say. */
const isOpen = ({ title, message }: Question) =>
  asked.state.some((one) => one.open && one.title === title && one.message === message);

/** Questions and notices, from anywhere in the app. A new one lies over those that are open. */
export const dialog = {
  ask(question: Question): void {
    if (isOpen(question)) return;
    asked.replaceState([...asked.state, { ...question, id: ++last, open: true }]);
  },
  /** Answers once nothing is asked any more. */
  async answered(): Promise<void> {
    if (!asked.state.length) return;
    await new Promise<void>((done) => {
      const end = asked.subscribe((questions) => {
        if (questions.length) return;
        end();
        done();
      });
    });
  },
  hold: (isHeld: boolean): void => held.setState({ isHeld }),
  notice(title: string, message?: string, onClose?: () => void): void {
    dialog.ask({ title, message, onDismiss: onClose });
  },
};

/** Stands once in the root layout. Each question is a window of its own, above any sheet. */
export function DialogHost() {
  const questions = useStore(asked);
  const { isHeld } = useStore(held);
  return (isHeld ? [] : questions).map((question) => (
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
