import { useEffect, useState } from 'react';

import { clock } from '@/platform/clock/clock';

import { lateView } from './lateView';
import type { SheetProps } from './SheetPanel';
import { SHEET_MS } from './sheetTime';

const SheetPanel = lateView(() => import('./SheetPanel').then((file) => file.SheetPanel));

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
