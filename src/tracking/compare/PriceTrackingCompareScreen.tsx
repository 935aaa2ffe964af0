import { clientTexts } from '@/core/client/clientTexts';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { Skeleton } from '@/core/ui/Skeleton';

import { comparisonTexts } from './comparisonTexts';
import { ComparisonView } from './ComparisonView';
import { useComparison } from './useComparison';

/** Which of the tracked flights of one route is the best to book, and when. */
export function PriceTrackingCompareScreen({ groupKey }: { groupKey: string | undefined }) {
  const t = useTexts(comparisonTexts, clientTexts);
  const { group, online, error, retry } = useComparison(groupKey);
  const problem = error
    ? getNetworkErrorMessage(error, t('tracking_comparison.load_failed'))
    : !online && !group && t('common.network_failed');
  return (
    <Screen back title={t('tracking_comparison.title')} contentStyle={{ gap: space.l }}>
      {problem && <ErrorNotice text={problem} onRetry={retry} />}
      {group && <ComparisonView group={group} />}
      {group === null && !problem && (
        <EmptyState
          icon="trending-up"
          title={t('tracking_comparison.not_found')}
          text={t('tracking_comparison.not_found_hint')}
        />
      )}
      {group === undefined && !problem && (
        <>
          <Skeleton height={56} />
          <Skeleton height={360} />
        </>
      )}
    </Screen>
  );
}
