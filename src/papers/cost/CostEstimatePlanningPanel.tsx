import { useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { costTexts } from './costTexts';

/** While the trip is still being planned. */
export function CostEstimatePlanningPanel() {
  const t = useTexts(costTexts);
  return (
    <RowGroup>
      <Row
        icon="wallet"
        title={t('cost_estimate.title')}
        text={t('cost_estimate.planning_placeholder')}
        busy
      />
    </RowGroup>
  );
}
