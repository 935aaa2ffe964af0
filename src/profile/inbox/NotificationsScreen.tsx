/*
 * Shows the inbox as one list, with downloads, the list's error and the button to mark everything
 * above it, and the state of the next page below. The outer component picks the account; the inner
 * one owns an inbox store for as long as it is mounted. Reads start on mounting, on return to the
 * app, on pulling down, near the list's end, and after a reconnect if something had failed. The
 * rows hand their presses back to the same store.
 */
import { FlashList } from '@shopify/flash-list';
import { useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { openerOf } from '@/core/push/openNotification';
import { useAuth } from '@/core/session/useAuth';
import { ToursPicked } from '@/agencies/packages/ToursPicked';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Button } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { Refresh } from '@/core/ui/refresh';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { SkeletonList } from '@/core/ui/Skeleton';
import { useTabClearance } from '@/core/ui/useLayout';
import { useOnReconnect } from '@/core/ui/useOnReconnect';
import { appState } from '@/platform/app/appState';

import { headerTexts } from '@/account/header/headerTexts';
import { createInbox } from './createInbox';
import { inboxTexts } from './inboxTexts';
import { NotificationRow } from './NotificationRow';
import { useUnreadCount } from '@/account/header/useUnreadCount';
import { router } from '@/core/ui/router';
import { DownloadsSection } from '@/saving/center/DownloadsSection';

/** What the account was told, newest first. Another account never sees it. */
export function NotificationsScreen() {
  const { user, isAuthenticated } = useAuth();
  // An id counts only while the session is authenticated; a user that is merely left over gives
  // undefined.
  const userId = isAuthenticated ? user?.id : undefined;
  // The key makes React mount a new `Inbox` when the account changes. Without it the old store,
  // with its entries and cursor, would live on under the next account.
  return <Inbox key={userId} userId={userId} />;
}

function Inbox({ userId }: { userId: number | undefined }) {
  const t = useTexts(inboxTexts, headerTexts, commonTexts);
  // Passed as a function and not called here, so React creates the inbox once per mount and not on
  // every render. The inbox also notes its owner at that moment.
  const [inbox] = useState(createInbox);
  const { entries, loading, hasMore, failed } = useStore(inbox.store);
  const unread = useUnreadCount();
  const paddingBottom = useTabClearance();

  // Without an account nothing is read. Otherwise the first page is loaded at once, and a return
  // to the app looks again, which reads only if no further page has been added. The result of
  // `onChange` goes to React as the effect's cleanup.
  useEffect(() => {
    if (!userId) return;
    void inbox.load();
    return appState.onChange((active) => void (active && inbox.lookAgain()));
  }, [inbox, userId]);

  // Serves both pulling down and the retry of the error notice, and starts again at the first
  // page.
  async function refresh(): Promise<void> {
    if (userId) await inbox.load();
  }
  // Repeats just what had failed, the list or its next page. `failed` stays set while a retry
  // runs, so `loading` is checked too, or a reconnect would start a second read.
  useOnReconnect(() => void (failed && !loading && inbox.retry()));

  // A failed list is reported in the header, so the empty part then shows nothing, and does not
  // claim that there are no notifications. A failed next page gets a button in the footer, because
  // `loadMore` refuses to go on after it and scrolling alone would not ask again.
  return (
    <Screen
      title={t('notifications.title')}
      back={() => router.dismissTo('/my-trips')}
      scroll={false}
    >
      <FlashList
        data={entries}
        keyExtractor={({ id }) => String(id)}
        renderItem={({ item }) => (
          <NotificationRow
            entry={item}
            open={openerOf(item.data)}
            onRead={() => void inbox.markRead(item)}
          />
        )}
        ListHeaderComponent={
          <View style={styles.top}>
            <DownloadsSection />
            {failed === 'list' && (
              <ErrorNotice
                text={t('notifications.error_loading')}
                onRetry={refresh}
                busy={loading}
              />
            )}
            {!!unread && (
              <View style={styles.end}>
                <Button
                  kind="quiet"
                  small
                  icon="check"
                  title={t('notifications.mark_all_read')}
                  onPress={() => void inbox.markAllRead()}
                />
              </View>
            )}
          </View>
        }
        ListEmptyComponent={
          loading ? (
            <SkeletonList picture={false} />
          ) : failed ? null : (
            <EmptyState
              icon="bell"
              title={t('notifications.empty_title')}
              text={t('notifications.empty_body')}
            />
          )
        }
        ListFooterComponent={
          <View style={styles.foot}>
            {failed === 'next' ? (
              <Button
                kind="quiet"
                icon="refresh"
                title={t('common.retry')}
                busy={loading}
                onPress={() => void inbox.retry()}
              />
            ) : (
              hasMore &&
              entries.length > 0 && <ActivityIndicator accessibilityLabel={t('common.loading')} />
            )}
            <ToursPicked />
          </View>
        }
        contentContainerStyle={{ paddingBottom }}
        refreshControl={<Refresh run={refresh} />}
        onEndReached={inbox.loadMore}
        onEndReachedThreshold={0.4}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  top: { gap: space.s, marginBottom: space.s },
  foot: { gap: space.l, marginTop: space.xl },
  // Its words end where the rows do, and not its padding.
  end: { flexDirection: 'row', justifyContent: 'flex-end', marginEnd: -space.l },
});
