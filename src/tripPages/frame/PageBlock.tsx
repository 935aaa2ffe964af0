import { type ComponentType, useEffect, useState } from 'react';

import { lateCode } from '@/core/ui/lateCode';
import { radius } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';

import type { Block, BlockProps } from './tripPage.types';

type Props<Page> = BlockProps<Page> & {
  block: Block<Page>;
  /** It is in sight, or soon will be. */
  isNear?: boolean;
};

/** What can't be loaded gives its room back: the page goes on without it. */
const Nothing = () => null;

export function PageBlock<Page>({ block, isNear = true, page, buttonKind, awake }: Props<Page>) {
  const { key, late, room, View } = { late: null, room: 0, View: null, ...block };
  const [Late, setLate] = useState<ComponentType<BlockProps<Page>> | null>(null);
  useEffect(() => {
    if (!late || !isNear) return;
    lateCode(late).then(
      (loaded) => setLate(() => loaded),
      (error) => {
        console.warn(`[PageBlock] "${key}" could not be loaded:`, error);
        setLate(() => Nothing);
      },
    );
  }, [late, isNear, key]);
  const Shown = View ?? Late;
  if (!Shown) return room > 0 && <Skeleton height={room} radius={radius.l} />;
  return <Shown page={page} buttonKind={buttonKind} awake={awake} />;
}
