import { useFresh } from '@/core/client/useFresh';
import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import {
  fetchRecommendationsEnabled,
  setRecommendationsEnabled,
} from '../client/recommendationCalls';
import { pickedTexts } from './pickedTexts';

const choiceOf = async (_userId: number | undefined) => ({
  isOn: await fetchRecommendationsEnabled(),
});

/** Whether agencies' tours are recommended for the traveller's trips. */
export function RecommendationsRow() {
  const t = useTexts(pickedTexts);
  const { user } = useAuth();
  const { data, change } = useFresh(choiceOf, user?.id);
  if (!data) return null;
  const { isOn } = data;

  function toggle(): void {
    change(() => ({ isOn: !isOn }));
    setRecommendationsEnabled(!isOn).catch(() => change(() => ({ isOn })));
  }
  return (
    <RowGroup>
      <Row
        icon="sparkles"
        title={t('agency_market.rows.recommendations')}
        text={t('agency_market.rows.recommendations_sub')}
        checked={isOn}
        onPress={toggle}
      />
    </RowGroup>
  );
}
