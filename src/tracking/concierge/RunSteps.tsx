import { useTexts } from '@/core/texts/useTexts';
import type { IconName } from '@/core/ui/Icon';
import { Row, type RowProps } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import type { RunStepName, TripConciergeRun } from '@/records/conciergeRun';

import { conciergeTexts } from './conciergeTexts';

const STEPS: [name: RunStepName, icon: IconName][] = [
  ['plan', 'sparkles'],
  ['flights', 'plane'],
  ['hotels', 'hotel'],
  ['trackings', 'bell'],
];

/** How far the concierge is. */
export function RunSteps({ run: { steps } }: { run: TripConciergeRun }) {
  const t = useTexts(conciergeTexts);
  const noteOf = (name: RunStepName): RowProps['note'] => {
    const { state, note } = steps?.[name] ?? {};
    if (state === 'done')
      return { text: t('trip_concierge.done'), icon: 'check', color: 'priceLowest' };
    if (state === 'failed')
      return { text: note || t('trip_concierge.failed'), icon: 'error', color: 'errorText' };
    if (state !== 'skipped') return undefined;
    return { text: [t('trip_concierge.skipped'), note].filter(Boolean).join(' · ') };
  };
  return (
    <RowGroup>
      {STEPS.map(([name, icon]) => (
        <Row
          key={name}
          icon={icon}
          title={t(`trip_concierge.step_${name}`)}
          note={noteOf(name)}
          busy={steps?.[name]?.state === 'running'}
        />
      ))}
    </RowGroup>
  );
}
