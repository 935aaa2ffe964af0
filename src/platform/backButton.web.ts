// Escape stands in for the back button, as it does in dialogs and sheets.
const listeners: (() => boolean)[] = [];

/** Dialogs close at this very key press, so one that is open now takes it for itself. */
const dialogIsOpen = () => document.querySelector('[aria-modal="true"]') !== null;

function press(event: KeyboardEvent): void {
  if (event.key !== 'Escape' || dialogIsOpen()) return;
  for (const listener of listeners.toReversed()) if (listener()) return;
}

export function onBackButton(listener: () => boolean): () => void {
  if (!listeners.length) document.addEventListener('keydown', press);
  listeners.push(listener);
  return () => {
    listeners.splice(listeners.indexOf(listener), 1);
    if (!listeners.length) document.removeEventListener('keydown', press);
  };
}
