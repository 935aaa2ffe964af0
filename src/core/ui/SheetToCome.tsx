/*
 * Shows a dialog with a no-network notice. It hides as soon as it is answered, even while
 * `visible` stays true.
 */
import { useState } from 'react';

import { useTexts } from '../texts/useTexts';

import { DialogFrame } from './DialogFrame';
import { DialogQuestion } from './DialogQuestion';
import { uiTexts } from './uiTexts';

export type SheetToComeProps = { visible?: boolean; onClose?: () => void };

/** Stands in for a sheet whose code needs a network first. */
export function SheetToCome({ visible = false, onClose }: SheetToComeProps) {
  const t = useTexts(uiTexts);
  const [isRead, setRead] = useState(false);
  // An answer must not keep the next opening hidden, so the flag is dropped once `visible` turns
  // false.
  if (isRead && !visible) setRead(false);
  const title = t('ui.no_network');
  const close = () => {
    setRead(true);
    onClose?.();
  };
  return (
    <DialogFrame visible={visible && !isRead} label={title} onClose={close}>
      <DialogQuestion question={{ title, message: t('ui.opens_online') }} onAnswer={close} />
    </DialogFrame>
  );
}
