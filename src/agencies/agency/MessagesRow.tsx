import { formatNumber } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { messageTexts } from './messages/messageTexts';
import { useConversations } from './useConversations';

/** The way to what one has written to agencies, for those who have. */
export function MessagesRow() {
  const t = useTexts(messageTexts);
  const locale = useLocale();
  const { data: items } = useConversations();
  if (!items?.length) return null;
  return (
    <RowGroup>
      <Row
        icon="message"
        title={t('agency_market.thread.list_title')}
        value={formatNumber(locale, items.length)}
        opens
        onPress={() => void pushOnce('/agency-messages')}
      />
    </RowGroup>
  );
}
