import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import type { IconName } from '@/core/ui/Icon';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { clock } from '@/platform/clock/clock';

import type { NavigationState } from '../engine/navigationEngine';
import { errorTexts } from './errorTexts';
import { guidanceTexts } from './guidanceTexts';

type Failure = NonNullable<NavigationState['error']>;

const LOOKS = {
  permission: { icon: 'lock', title: 'navigation.location_permission' },
  gps: { icon: 'locate', title: 'navigation.gps_tracking_failed' },
  route: { icon: 'map', title: 'navigation.no_route' },
} satisfies Record<Failure, { icon: IconName; title: keyof typeof errorTexts.rows }>;

const MOST_RETRIES = 3;

/** A phone that was just taken out of a pocket finds itself after a while. */
function useRetries(error: Failure, onRetry: () => void) {
  const [made, setMade] = useState(0);
  const retry = () => {
    setMade(made + 1);
    onRetry();
  };
  const isPending = error === 'gps' && made < MOST_RETRIES;
  const retryLater = useEffectEvent(retry);
  useEffect(() => {
    if (isPending) return clock.after(Math.min(2000 * 2 ** made, 8000), () => retryLater());
  }, [isPending, made]);
  return { retry, attempt: isPending ? made + 1 : null };
}

interface Props {
  error: Failure;
  onRetry: () => void;
  onClose: () => void;
}

/** In place of the map, when nobody can be led. */
export function NavigationErrorView({ error, onRetry, onClose }: Props) {
  const t = useTexts(errorTexts, guidanceTexts, commonTexts);
  const { colors } = useColors();
  const { retry, attempt } = useRetries(error, onRetry);
  const { icon, title } = LOOKS[error];
  return (
    <View style={[styles.page, { backgroundColor: colors.background }]}>
      <EmptyState
        icon={icon}
        title={t(title)}
        text={error === 'route' ? t('navigation.no_route_hint') : undefined}
        action={{ title: t('common.retry'), icon: 'refresh', onPress: retry }}
        secondAction={{ title: t('common.close'), onPress: onClose }}
      />
      {attempt !== null && (
        <Text size="small" color="textSecondary" align="center" aria-live="polite">
          {t('navigation.retrying', { attempt, most: MOST_RETRIES })}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, justifyContent: 'center' } });
