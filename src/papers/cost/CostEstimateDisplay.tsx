import { useLocale, useTexts } from '@/core/texts/useTexts';
import { carry } from '@/core/ui/carry';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import type { TripCardPage } from '@/trips/cardPage.types';

import { formatPerPerson, formatRange, totalRange } from './costRange';
import { costTexts } from './costTexts';
import { useCostEstimate } from './useCostEstimate';

/** What the trip will cost each traveller, in one line, and the way to what that is made of. */
export function CostEstimateDisplay({ page }: { page: TripCardPage }) {
  const t = useTexts(costTexts);
  const locale = useLocale();
  const estimate = useCostEstimate(page);
  if (!estimate) return null;
  const title = t('cost_estimate.title');
  if (estimate.status === 'pending')
    return (
      <RowGroup>
        <Row icon="wallet" title={title} text={t('cost_estimate.calculating')} busy />
      </RowGroup>
    );
  const each = formatPerPerson(locale, estimate);
  const text = each
    ? t('cost_estimate.per_person', { range: each })
    : formatRange(locale, totalRange(estimate), estimate.currency);
  if (!text) return null;
  return (
    <RowGroup>
      <Row
        icon="wallet"
        title={text}
        text={title}
        opens
        onPress={() =>
          pushOnce({ pathname: '/cost-estimate', params: { estimate: carry(estimate) } })
        }
      />
    </RowGroup>
  );
}
