import { useFresh } from '@/core/client/useFresh';
import { useAuth } from '@/core/session/useAuth';
import { formatNumber } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { fetchGuideDepartures } from '../departureCalls';
import { guideTexts } from '../guide/guideTexts';

/** The way to the groups that one leads, for guides. */
export function GroupsRow() {
  const t = useTexts(guideTexts);
  const locale = useLocale();
  const { user } = useAuth();
  const { data: groups } = useFresh(fetchGuideDepartures, user?.id);
  if (!groups?.length) return null;
  return (
    <RowGroup>
      <Row
        icon="users"
        title={t('agency_guide.title')}
        value={formatNumber(locale, groups.length)}
        opens
        onPress={() => void pushOnce('/departure/guide')}
      />
    </RowGroup>
  );
}
