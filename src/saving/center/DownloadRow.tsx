/*
 * Draws one row of the download list for a trip, an assistant or a language. `downloadRowCopy`
 * turns the item and the network state into words, tone and percentage; the row adds the colours
 * and decides from kind and status which buttons appear. `RowAction` picks the main button, while
 * dismissing and removing are decided in `DownloadRow` itself. Presses go to `useDownloadActions`,
 * apart from a dismissal, which goes straight to the readiness notices.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { formatPercent } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Icon, type IconName } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { ProgressBar } from '@/core/ui/ProgressBar';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useNetworkState } from '@/core/ui/useNetworkState';

import { dismissTripCheck, tripCheckId } from '../ready/readinessNotices';
import type { DownloadCenterItem } from './downloadCenter';
import { downloadCenterTexts } from './downloadCenterTexts';
import { downloadRowCopy } from './downloadRowCopy';
import { useDownloadActions } from './useDownloadActions';

/**
 * `satisfies` makes the type checker ask for an icon when a new kind is added, and still keeps the
 * exact icon names.
 */
const ICONS = {
  trip: 'map',
  assistant: 'wand',
  language: 'translate',
} satisfies Record<DownloadCenterItem['kind'], IconName>;
/**
 * Text colours by tone. The icon uses them only for `warn` and `error`; in the normal tone it is
 * drawn in the primary colour instead.
 */
const INKS = { normal: 'textSecondary', warn: 'warningText', error: 'errorText' } as const;

/** In usual letters. Where there is less beside them, what can be pressed stands below. */
const ROOM_FOR_WORDS = 120;

type Props = { item: DownloadCenterItem };

/** One download: how it stands, and what can be done about it. */
export function DownloadRow({ item }: Props) {
  const { colors } = useColors();
  const { kind, status, tripId, daysUntil } = item;
  const { online } = useNetworkState();
  // The basis of the words grows with the reader's letters: at a font scale of 1.5 it is 120 × 1.5
  // = 180. When that and the buttons no longer fit on one line, the buttons wrap below the words.
  const { fontScale } = useWindowDimensions();
  const { title, subtitle, tone, detail, percent } = downloadRowCopy(item, online);
  const t = useTexts(downloadCenterTexts);
  const locale = useLocale();
  const { cancel } = useDownloadActions();
  const isError = tone === 'error';
  // Takes effect only for an item with a trip and a number of days. Both are compared with
  // undefined below, so that 0 days still counts. Both also go into the id of the dismissed check.
  const canDismiss = status === 'missing' || status === 'stale';
  // A trip can be removed in each state where it has halted. An assistant can be only when
  // `stopped`; a `paused` one offers just to resume. This button stands at the foot of the row,
  // beside what `RowAction` offers.
  const canRemove =
    (kind === 'trip' && ['stopped', 'paused', 'failed'].includes(status)) ||
    (kind === 'assistant' && status === 'stopped');
  return (
    <View style={styles.row}>
      <View
        style={[
          styles.tile,
          { backgroundColor: isError ? colors.errorBackground : colors.primaryLight },
        ]}
      >
        <Icon
          name={isError ? 'warning' : ICONS[kind]}
          size={20}
          color={tone === 'normal' ? 'primary' : INKS[tone]}
        />
      </View>
      <View style={styles.content}>
        <View style={[styles.line, styles.wrap]}>
          <View style={[styles.words, { flexBasis: ROOM_FOR_WORDS * fontScale }]}>
            <Text weight="medium" numberOfLines={1}>
              {title}
            </Text>
            <Text
              size="small"
              weight={tone === 'normal' ? 'regular' : 'medium'}
              color={INKS[tone]}
              numberOfLines={3}
            >
              {subtitle}
            </Text>
          </View>
          <View style={styles.actions}>
            <RowAction item={item} title={title} />
            {tripId !== undefined && daysUntil !== undefined && canDismiss && (
              <IconButton
                icon="close"
                size={18}
                color="textSecondary"
                label={t('downloadCenter.a11y_dismiss', { name: title })}
                onPress={() =>
                  void dismissTripCheck({ id: tripCheckId(tripId, daysUntil), tripName: title })
                }
              />
            )}
          </View>
        </View>
        {percent !== undefined && (
          <View style={styles.line}>
            <View style={[styles.words, status !== 'running' && styles.muted]}>
              <ProgressBar percent={Math.min(100, Math.max(0, percent))} label={subtitle} />
            </View>
            <Text size="small" color="textSecondary" style={styles.percent}>
              {formatPercent(locale, percent)}
            </Text>
          </View>
        )}
        {!!detail && (
          <Text size="small" color="textSecondary">
            {detail}
          </Text>
        )}
        {canRemove && (
          <View style={styles.end}>
            <Button
              small
              kind="quiet"
              title={t(
                kind === 'trip' ? 'downloadCenter.remove' : 'downloadCenter.cancel_and_delete',
              )}
              onPress={() => cancel(item)}
            />
          </View>
        )}
      </View>
    </View>
  );
}

/** The one thing to do next. */
function RowAction({ item, title: name }: Props & { title: string }) {
  const t = useTexts(downloadCenterTexts);
  const on = useDownloadActions();
  const { kind, status } = item;
  // Filled unless told otherwise. Trying again, removing a language and getting an assistant pass
  // false and look quieter.
  const button = (title: string, onPress: () => void, filled = true) => (
    <Button small kind={filled ? 'primary' : 'secondary'} title={title} onPress={onPress} />
  );
  // The order of these checks matters, as each relies on those before it. Failure comes first
  // because it is handled alike for all kinds. A stopped language joins it here, since the next
  // check would leave it without a button.
  if (status === 'failed' || (kind === 'language' && status === 'stopped'))
    return button(t('downloadCenter.try_again'), () => on.resume(item), false);
  // Ends the matter for languages: one that is running gets no button. Everything below deals with
  // trips and assistants only.
  if (kind === 'language')
    return status === 'ready'
      ? button(t('downloadCenter.remove'), on.removeLanguageSupport, false)
      : null;
  if (status === 'stopped' || status === 'paused')
    return button(t('downloadCenter.resume'), () => on.resume(item));
  // A running trip can only be cancelled here, while a running assistant can be paused and resumed
  // later.
  if (status === 'running')
    return kind === 'trip' ? (
      <IconButton
        icon="close"
        label={t('downloadCenter.a11y_cancel', { name })}
        onPress={() => on.cancel(item)}
      />
    ) : (
      <IconButton
        icon="pause"
        label={t('downloadCenter.a11y_pause', { name })}
        onPress={on.pause}
      />
    );
  // An assistant that gets this far has neither failed, halted nor begun, so what is left is to
  // fetch it.
  if (kind === 'assistant')
    return button(
      t('downloadCenter.get_assistant', { name: item.name }),
      () => on.getAssistant(item.model),
      false,
    );
  // Only trips are left. A stale one already has a copy, so its button speaks of updating; both
  // wordings call the same `save`.
  return button(
    t(status === 'stale' ? 'downloadCenter.update' : 'downloadCenter.save'),
    () => void on.save(item),
  );
}

/**
 * `words` has a basis of 0 from `flex: 1`. The basis set in the row comes later in the style list
 * and overrides it; without that the text would shrink instead of pushing the buttons to the next
 * line.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m, padding: space.l },
  tile: {
    width: 40,
    height: 40,
    borderRadius: radius.m,
    alignItems: 'center',
    justifyContent: 'center',
  },
  content: { flex: 1, gap: space.s },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  wrap: { flexWrap: 'wrap' },
  actions: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  words: { flex: 1 },
  muted: { opacity: 0.45 },
  percent: { minWidth: 36, textAlign: 'right', fontVariant: ['tabular-nums'] },
  end: { flexDirection: 'row' },
});
