/*
 * Shows a row with the number of the traveller's conversations with agencies and opens their list
 * on a press. It renders nothing for those who have none.
 */
import type { Href } from 'expo-router';

import { useAuth } from '@/core/session/useAuth';
import { formatNumber } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { fetchConversations } from '../client/agencyCalls';
import { useFresh } from '../client/useFresh';
import { messageTexts } from './messages/messageTexts';

/**
 * The id only decides whether to ask at all; without one the count is 0 and no request is made.
 */
const countOf = async (userId: number | undefined): Promise<number> =>
  userId ? (await fetchConversations()).length : 0;

/** The way to what one has written to agencies, for those who have. */
export function MessagesRow() {
  const t = useTexts(messageTexts);
  const locale = useLocale();
  const { user } = useAuth();
  const { data: count } = useFresh(countOf, user?.id);
  // Covers a count of 0 as well as one that isn't there yet, so no empty row appears while
  // loading.
  if (!count) return null;
  return (
    <RowGroup>
      <Row
        icon="message"
        title={t('agency_market.thread.list_title')}
        value={formatNumber(locale, count)}
        opens
        onPress={() => void pushOnce('/agency-messages' as Href)}
      />
    </RowGroup>
  );
}
