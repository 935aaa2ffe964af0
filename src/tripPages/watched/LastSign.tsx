/*
 * Draws a card with the newest sign from a watched traveller: who, what kind, how long ago and
 * near which stop. newestSign picks it from the days of the trip, and useNow works out its age
 * again as time passes. Parts that aren't known are dropped one by one, and without any sign there
 * is no card at all. A call for help changes icon, size and colour together.
 */
import { StyleSheet, View } from 'react-native';

import { timeAgo } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { useNow } from '@/core/ui/useNow';
import { clock } from '@/platform/clock/clock';
import { newestSign } from '@/safety/watch/newestSign';
import { stopNear } from '@/safety/watch/stopNear';
import { allDaysOf } from '@/trips/facts/tripDays';
import { dayAndTime } from '@/trips/words/timeOfDay';

import type { Overview } from '../overview/overview.types';
import { signWords } from './signWords';
import { watchedTexts } from './watchedTexts';

/** Who was heard of, and how long ago. It goes on counting while one looks. */
export function LastSign({ page: { trip } }: { page: Overview }) {
  const t = useTexts(watchedTexts);
  const locale = useLocale();
  const { online } = useNetworkState();
  const sign = newestSign(allDaysOf(trip));
  // The sender's clock may run ahead of this phone's. For a sign stamped 12:00:30 and a phone at
  // 12:00:00, the later of the two is taken as now, so the age is zero and not a time in the
  // future.
  const ago = useNow(() => sign && timeAgo(locale, sign.at, Math.max(clock.now(), sign.at)));
  // This has to stay below the hooks, which must run in the same order whether or not there is a
  // sign.
  if (!sign) return null;
  const near = stopNear(sign.place, trip);
  // A sign without a time gives false and a place near no stop gives an empty value. Both are
  // filtered out before joining, so no separator is left dangling.
  const details = [
    !!sign.at && dayAndTime(locale, sign.at, { weekday: 'short' }),
    near && t('watch.near', { place: near }),
  ];
  // When offline, the last sign stays on the card with a warning under it, since newer ones can't
  // arrive.
  return (
    <Card>
      <View style={styles.line}>
        <Icon
          name={sign.isSos ? 'warning' : 'locate'}
          size={32}
          color={sign.isSos ? 'errorText' : 'primary'}
        />
        <View style={styles.words}>
          <Text
            size={sign.isSos ? 'title' : 'small'}
            weight={sign.isSos ? 'bold' : undefined}
            color={sign.isSos ? 'errorText' : 'textSecondary'}
          >
            {[trip.created_by, t(signWords(sign))].filter(Boolean).join(' · ')}
          </Text>
          {!!sign.at && (
            <Text size="title" weight="bold">
              {ago}
            </Text>
          )}
          <Text size="small">{details.filter(Boolean).join(' · ')}</Text>
          {!online && (
            <Text size="small" color="errorText">
              {t('watch.offline')}
            </Text>
          )}
        </View>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  words: { flex: 1, gap: 2 },
});
