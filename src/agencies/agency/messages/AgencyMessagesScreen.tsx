import { View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { pushOnce } from '@/core/ui/pushOnce';
import { RowGroup } from '@/core/ui/RowGroup';
import { Screen } from '@/core/ui/Screen';
import { space } from '@/core/ui/scale';
import { SkeletonList } from '@/core/ui/Skeleton';

import { useConversations } from '../useConversations';
import { ConversationRow } from './ConversationRow';
import { messageTexts } from './messageTexts';

/** All conversations of the traveller with agencies. */
export function AgencyMessagesScreen() {
  const t = useTexts(messageTexts);
  const { data: items, problem, refresh, retry } = useConversations();
  return (
    <Screen title={t('agency_market.thread.list_title')} back refresh={refresh}>
      <View style={{ gap: space.l }}>
        {problem && <ErrorNotice text={problem} onRetry={retry} />}
        {!items && !problem && <SkeletonList picture={false} />}
        {items?.length === 0 && (
          <EmptyState icon="message" text={t('agency_market.thread.empty')} />
        )}
        {!!items?.length && (
          <RowGroup>
            {items.map((item) => (
              <ConversationRow
                key={item.id}
                item={item}
                onPress={() => pushOnce(`/agency-messages/${item.id}`)}
              />
            ))}
          </RowGroup>
        )}
      </View>
    </Screen>
  );
}
