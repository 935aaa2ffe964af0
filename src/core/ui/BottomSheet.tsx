import { type ReactNode, useEffect, useState } from 'react';

import { clock } from '@/platform/clock/clock';

import { lateView } from './lateView';
import { SHEET_MS } from './sheetTime';

const SheetPanel = lateView(() => import('./SheetPanel').then((file) => file.SheetPanel));

export type SheetProps = {
  visible: boolean;
  /** Only asks: the sheet is open as long as `visible` says so. */
  onClose: () => void;
  children: ReactNode;
  /** A title row with a button that closes. */
  title?: string;
  /** Read out when it opens, where no title row says what it is. */
  label?: string;
  variant?: 'sheet' | 'fullscreen';
  maxHeight?: number;
  /** What it is about stays in sight behind it. */
  dimsLightly?: boolean;
  /** Off for content that brings its own list. */
  scroll?: boolean;
  padded?: boolean;
  /** Buttons that stay in sight while what stands above them scrolls. */
  footer?: ReactNode;
  testID?: string;
};

/**
 * Its content lives from opening to closing, so the next opening starts afresh. It slides away as it
 * was last, though what it was about may be gone by then.
 */
export function BottomSheet(props: SheetProps) {
  const [open, setOpen] = useState(props.visible ? props : null);
  if (props.visible && props !== open) setOpen(props);
  useEffect(() => {
    if (!props.visible) return clock.after(SHEET_MS, () => setOpen(null));
  }, [props.visible]);
  return open && <SheetPanel {...open} visible={props.visible} />;
}
