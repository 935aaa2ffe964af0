import { clock } from '../clock/clock';

import type * as phone from './announce';

const HEARD_MS = 5000;
let region: HTMLElement | undefined;

/** Readers notice what comes into a region that was there before. Nobody sees it. */
function begin(): HTMLElement {
  const element = document.createElement('div');
  element.setAttribute('aria-live', 'polite');
  element.style.cssText =
    'position:fixed;width:1px;height:1px;overflow:hidden;clip-path:inset(50%);white-space:nowrap';
  document.body.prepend(element);
  return element;
}

export const announce = ((text) => {
  region ??= begin();
  const line = document.createElement('p');
  line.textContent = text;
  region.replaceChildren(line);
  // Whoever reads the page from its top would hear it again.
  clock.after(HEARD_MS, () => line.remove());
}) satisfies typeof phone.announce;
