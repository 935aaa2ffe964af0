import { noticeBoard } from './noticeBoard';
import type { Notice } from './notices.types';

const STYLE = `
#notices { position: fixed; z-index: 2147483647; inset: 8px 8px auto; display: grid; gap: 8px;
  max-width: 440px; margin: auto; font: 14px/20px system-ui, sans-serif; color-scheme: light dark; }
#notices [role=alert] { display: grid; grid-template-columns: 1fr auto; overflow: hidden;
  border-radius: 16px; box-shadow: 0 4px 24px #0006; background: light-dark(#fff, #2a3136); }
#notices button { min-height: 44px; padding: 8px 16px; border: 0; background: none; font: inherit;
  color: light-dark(#13262e, #eef3f5); text-align: start; cursor: pointer; }
#notices b, #notices span { display: block; }
#notices .action { grid-column: 1 / -1; font-weight: 600; color: light-dark(#0b6b78, #7fd3de); }`;

function element(tag: string, text: string, more: Record<string, string> = {}): HTMLElement {
  const made = document.createElement(tag);
  made.textContent = text;
  Object.entries(more).forEach(([name, value]) => made.setAttribute(name, value));
  return made;
}

function listOnPage(): HTMLElement {
  const there = document.getElementById('notices');
  if (there) return there;
  document.head.append(element('style', STYLE));
  const list = element('div', '', { id: 'notices' });
  document.body.append(list);
  return list;
}

const idOf = (id: string) => `notice ${id}`;

export const removeNotice = (id: string): void => document.getElementById(idOf(id))?.remove();

export const removeNotices = (): void => document.getElementById('notices')?.replaceChildren();

/** As a banner over the app, where a phone shows what has just arrived. */
export function drawNotice(
  { id, title, body }: Notice,
  buttons: { id: string; title: string }[],
  { press, dismiss }: Pick<typeof noticeBoard, 'press' | 'dismiss'> = noticeBoard,
): void {
  const card = element('div', '', { id: idOf(id), role: 'alert', dir: 'auto' });
  const does = (button: HTMLElement, act: () => void) => {
    button.onclick = () => {
      card.remove();
      act();
    };
    return button;
  };
  const words = element('button', '', { 'aria-label': `${title}: ${body}` });
  words.append(element('b', title), element('span', body));
  card.append(
    does(words, () => press(id)),
    does(element('button', '×', { 'aria-label': `Dismiss ${title}` }), () => dismiss(id)),
    ...buttons.map((button) =>
      does(element('button', button.title, { class: 'action' }), () => press(id, button.id)),
    ),
  );
  listOnPage().append(card);
}
