import { View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { router } from '@/core/ui/router';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { Text } from '@/core/ui/Text';

import { bookingTexts } from './bookingTexts';
import { isBookable } from './openTrackingBooking';
import { SharedTrackingCard } from './SharedTrackingCard';
import { sharedTexts } from './sharedTexts';
import { TrackingBookingButton } from './TrackingBookingButton';
import { TrackingSkeleton } from './TrackingSkeleton';
import { useSharedTracking } from './useSharedTracking';

const goHome = () => router.backOr('/(tabs)/audio');

/** A price that somebody tracks and has shared, for everybody with its address. */
export function SharedTrackingScreen({ token }: { token: string }) {
  const t = useTexts(sharedTexts, bookingTexts);
  const { data: tracking, problem, refresh } = useSharedTracking(token);
  return (
    <Screen
      back={goHome}
      title={t('price_tracking.shared_deal_title')}
      refresh={refresh}
      contentStyle={{ gap: space.l }}
      footer={
        tracking &&
        isBookable(tracking) && (
          <View style={{ gap: space.s }}>
            <TrackingBookingButton tracking={tracking} />
            {tracking.kind !== 'cruise' && (
              <Text size="caption" color="textSecondary" align="center">
                {t('price_tracking.live_price_hint')}
              </Text>
            )}
          </View>
        )
      }
    >
      {problem && <ErrorNotice text={problem} onRetry={() => void refresh()} />}
      {tracking === null && (
        <EmptyState
          icon="tag"
          text={t('price_tracking.share_unavailable')}
          action={{ title: t('price_tracking.go_home'), onPress: goHome }}
        />
      )}
      {tracking && <SharedTrackingCard tracking={tracking} />}
      {tracking === undefined && !problem && <TrackingSkeleton />}
    </Screen>
  );
}
