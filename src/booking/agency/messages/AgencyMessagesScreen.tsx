/*
 * Lists the traveller's conversations with agencies and opens one of them on a press. The data
 * come through `useFresh`, keyed by the user's id, and the screen picks what to show from the
 * items and the problem it returns: a skeleton while there is neither, a notice with a retry, an
 * empty state or the rows. Pulling the screen and pressing retry go through separate callbacks of
 * the same hook.
 */
import type { Href } from 'expo-router';
import { View } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { pushOnce } from '@/core/ui/pushOnce';
import { RowGroup } from '@/core/ui/RowGroup';
import { Screen } from '@/core/ui/Screen';
import { space } from '@/core/ui/scale';
import { SkeletonList } from '@/core/ui/Skeleton';
import type { AgencyConversationItem } from '@/records/agency';

import { fetchConversations } from '../../client/agencyCalls';
import { useFresh } from '../../client/useFresh';
import { ConversationRow } from './ConversationRow';
import { messageTexts } from './messageTexts';

/** Nobody who has no account yet has written to an agency. */
const conversationsOf = async (userId: number | undefined): Promise<AgencyConversationItem[]> =>
  userId ? fetchConversations() : [];

/** All conversations of the traveller with agencies. */
export function AgencyMessagesScreen() {
  const t = useTexts(messageTexts);
  const { user } = useAuth();
  // Undefined items mean that nothing has been loaded, an empty array that there are no
  // conversations. The notice depends on `problem` alone, so it can stand above items that are
  // already there.
  const { data: items, problem, refresh, retry } = useFresh(conversationsOf, user?.id);
  return (
    <Screen title={t('agency_market.thread.list_title')} back refresh={refresh}>
      <View style={{ gap: space.l }}>
        {problem && <ErrorNotice text={problem} onRetry={retry} />}
        {!items && !problem && <SkeletonList picture={false} />}
        {items?.length === 0 && (
          <EmptyState icon="message" title={t('agency_market.thread.empty')} />
        )}
        {!!items?.length && (
          <RowGroup>
            {items.map((item) => (
              <ConversationRow
                key={item.id}
                item={item}
                onPress={() => pushOnce(`/agency-messages/${item.id}` as Href)}
              />
            ))}
          </RowGroup>
        )}
      </View>
    </Screen>
  );
}
