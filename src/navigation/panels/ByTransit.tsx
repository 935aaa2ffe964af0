import { useEffect, useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { clock } from '@/platform/clock/clock';

import { guidanceTexts } from './guidanceTexts';
import { Notice } from './Notice';
import { panelLook } from './panelLook';

const NEWS_MS = 12_000;

/** Why the way takes longer than the plan of the day has it. */
export function ByTransit() {
  const t = useTexts(guidanceTexts);
  const [isKnown, setKnown] = useState(false);
  useEffect(() => clock.after(NEWS_MS, () => setKnown(true)), []);
  return (
    <Notice
      ground={panelLook.search}
      small={isKnown}
      icon="bus"
      title={t('navigation.by_transit')}
      text={t('navigation.by_transit_hint')}
    />
  );
}
