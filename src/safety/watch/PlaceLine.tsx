/*
 * Shows the nearest stop with its distance and, below it, how the search for the phone's place
 * stands. The status picks at most one line: a search under way, a button that asks for
 * permission, or a retry. The stop stays in view next to any of them.
 */
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { formatDistance } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { checkInTexts } from './checkInTexts';
import type { UsedPlace } from './useOwnPlace';

/** Which stop is near, and how far the phone is with finding itself. */
export function PlaceLine({ place }: { place: UsedPlace }) {
  const t = useTexts(checkInTexts, commonTexts);
  const locale = useLocale();
  const { status, stop, isStale, fix } = place;
  // Kilometres become metres. A stop without a distance counts as 0 m away.
  const metres = 1000 * (stop?.distance_km ?? 0);
  // Below 50 m the distance is left out, as one is as good as there. 0.03 km gives 30 m and only
  // the name is shown, while 1.2 km gives 1200 m and a distance after the name.
  const away = metres >= 50 && formatDistance(locale, metres);
  // An old place is mentioned only while a newer one is being looked for, and only if there is
  // one.
  return (
    <>
      {stop && (
        <View style={styles.line}>
          <Icon name="pin" size={18} color="primary" />
          <Text size="small" weight="medium" style={styles.words}>
            {[stop.name, away].filter(Boolean).join(' · ')}
          </Text>
        </View>
      )}
      {status === 'locating' && (
        <Text size="small" color="textSecondary" aria-live="polite">
          {t(fix && isStale ? 'sharing.locating_last_known' : 'sharing.check_in_locating')}
        </Text>
      )}
      {status === 'needs_permission' && (
        <Button
          small
          kind="secondary"
          icon="locate"
          title={t('sharing.grant_location')}
          onPress={() => void place.allow()}
        />
      )}
      {status === 'unavailable' && (
        <View style={styles.line}>
          <Text size="small" color="textSecondary" style={styles.words}>
            {t('sharing.location_unavailable')}
          </Text>
          <Button
            small
            kind="quiet"
            title={t('common.retry')}
            onPress={() => void place.locate()}
          />
        </View>
      )}
    </>
  );
}

/**
 * The words take the room that is left, so a long name wraps and the icon or button beside it
 * keeps its place.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  words: { flex: 1 },
});
