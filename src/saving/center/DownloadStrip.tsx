/*
 * Draws a compact card of the downloads that are running or have halted. It filters the items of
 * the download center, shows the first of them and adds a link to the notifications when some are
 * left out. A running row opens the notifications as a whole, while a halted row has only a resume
 * button. As the items come from a hook, the card comes and goes with them.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { formatPercent } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { firstRows } from '@/core/tools/firstRows';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { ProgressBar } from '@/core/ui/ProgressBar';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { useDownloadCenter, type DownloadCenterItem } from './downloadCenter';
import { downloadCenterTexts } from './downloadCenterTexts';
import { openNotifications } from './openNotifications';
import { nameOfItem, useDownloadActions } from './useDownloadActions';

const MOST_ROWS = 2;
/**
 * Other states, such as `failed`, `missing` and `stale`, don't appear in the strip.
 */
const SHOWN = ['running', 'stopped', 'paused'];

/**
 * What is on its way, and what waits to go on. Nothing, while there is neither. `shownTrip` is one of the
 * traveller's own whose download the page shows already.
 */
export function DownloadStrip({ shownTrip = null }: { shownTrip?: number | null }) {
  const t = useTexts(downloadCenterTexts);
  const { colors } = useColors();
  // Type and id are compared together, so a trip of another type that has the same number stays
  // visible. With `shownTrip` null no item is hidden, since an absent `tripId` is undefined and
  // not null.
  const items = useDownloadCenter().items.filter(
    ({ status, tripId, tripType }) =>
      SHOWN.includes(status) && !(tripType === 'user_trip' && tripId === shownTrip),
  );
  if (!items.length) return null;
  const first = firstRows(items, MOST_ROWS);
  // The line above each row but the first, and above the link. The rows themselves have no border,
  // so a single row stands without one.
  const rule = { borderTopColor: colors.separator, borderTopWidth: StyleSheet.hairlineWidth };
  return (
    <View
      testID="download-strip"
      style={[
        styles.strip,
        { backgroundColor: colors.cardBackground, boxShadow: `0px 2px 10px ${colors.cardShadow}` },
      ]}
    >
      {first.map((item, i) => (
        <View key={item.id} style={i > 0 && rule}>
          {item.status === 'running' ? <RunningRow item={item} /> : <StoppedRow item={item} />}
        </View>
      ))}
      {items.length > first.length && (
        <Pressable
          accessibilityRole="button"
          onPress={openNotifications}
          style={({ pressed }) => [styles.row, rule, pressed && styles.pressed]}
        >
          <Text size="small" color="link">
            {t('downloadCenter.strip_open')}
          </Text>
        </Pressable>
      )}
    </View>
  );
}

function RunningRow({ item }: { item: DownloadCenterItem }) {
  const t = useTexts(downloadCenterTexts);
  const locale = useLocale();
  const name = nameOfItem(item);
  // Kept within 0 and 100 for the bar, the figure and the spoken label alike. Missing progress
  // counts as 0, and 104 would become 100.
  const percent = Math.min(100, Math.max(0, item.progress ?? 0));
  const label = t('downloadCenter.a11y_progress', { name, percent });
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${label}. ${t('downloadCenter.strip_open')}`}
      onPress={openNotifications}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Icon name="download" size={18} color="primary" />
      <Text size="small" numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      <View style={styles.grows}>
        <ProgressBar percent={percent} label={label} />
      </View>
      <Text size="small" color="textSecondary" style={styles.percent}>
        {formatPercent(locale, percent)}
      </Text>
      <Icon name="chevron-forward" size={16} color="textMuted" />
    </Pressable>
  );
}

/**
 * Serves `stopped` and `paused` alike. The row itself can't be pressed, and the name may take two
 * lines, as there is no bar to leave room for.
 */
function StoppedRow({ item }: { item: DownloadCenterItem }) {
  const t = useTexts(downloadCenterTexts);
  const { resume } = useDownloadActions();
  return (
    <View style={styles.row}>
      <Icon name="pause" size={18} color="warningText" />
      <Text size="small" numberOfLines={2} style={styles.grows}>
        {t('downloadCenter.strip_stopped', { name: nameOfItem(item), percent: item.progress ?? 0 })}
      </Text>
      <Button small title={t('downloadCenter.resume')} onPress={() => resume(item)} />
    </View>
  );
}

/**
 * The name has a fixed width, so the bars of two running rows start at the same place. The least
 * width of the percentage keeps a bar from shrinking when 9 becomes 10.
 */
const styles = StyleSheet.create({
  strip: { borderRadius: radius.l, overflow: 'hidden' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: touch,
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
  },
  pressed: { opacity: 0.7 },
  name: { width: 112 },
  grows: { flex: 1 },
  percent: { minWidth: 36, textAlign: 'right', fontVariant: ['tabular-nums'] },
});
