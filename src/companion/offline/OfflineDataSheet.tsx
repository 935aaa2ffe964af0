/*
 * Shows the bottom sheet for a trip's downloaded copy: its size and age, a warning if the copy is
 * unfinished, and rows to switch offline mode, update and remove. The trip's state comes in
 * through props and each action goes out through a callback, so the sheet itself remembers nothing
 * but a removal under way. While a download runs, its progress takes the place of the update row.
 * Removal passes through a dialog before the callback is called.
 */
import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { timeAgo } from '@/core/texts/format';
import { isolated } from '@/core/texts/isolated';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { clock } from '@/core/tools/clock';
import { Banner } from '@/core/ui/Banner';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { dialog } from '@/core/ui/dialog';
import { Icon, type IconName } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { ColorName } from '@/core/ui/themeColors';
import { useColors } from '@/core/ui/useColors';

import type { OfflineSheetProps } from './OfflineSheets';
import { formatSize } from './offlineState';
import { offlineTexts } from './offlineTexts';
import { SavingProgress } from './SavingProgress';
import { unfinishedReason } from './unfinishedReason';

/** The copy of a trip on this phone: to open the trip from it, to update it, to remove it. */
export function OfflineDataSheet({
  open,
  status,
  percent,
  copy,
  unfinished,
  isOfflineMode,
  ...on
}: OfflineSheetProps) {
  const t = useTexts(offlineTexts, commonTexts);
  const locale = useLocale();
  // True from the confirmed removal until its promise settles. It goes to the delete row alone,
  // which then shows a spinner and takes no press.
  const [busy, setBusy] = useState(false);
  const saved = copy?.downloadedAt;
  // A missing copy, a size of 0 or a missing download time leaves a falsy entry, which the filter
  // below drops, so no separator is left hanging beside a missing part.
  const about = [
    !!copy?.sizeBytes && isolated(formatSize(copy.sizeBytes)),
    !!saved && t('offline.downloaded_ago', { ago: timeAgo(locale, saved, clock.now()) }),
  ];
  // Changes the colour and the second line of the update row, nothing more: the row can be pressed
  // whether or not the copy is behind.
  const isBehind = status === 'behind';

  // Runs after the dialog's delete button. `onRemove` has to return a promise, and `finally` frees
  // the row after a failure too, so that removal can be tried again.
  const removeNow = () => {
    setBusy(true);
    void on.onRemove().finally(() => setBusy(false));
  };
  // Nothing is removed by this call itself. The message differs when the copy holds local changes
  // that are still pending, and the cancel button needs no handler because it leaves everything as
  // it is.
  const askToRemove = () =>
    dialog.ask({
      title: t('offline.delete_question'),
      message: t(
        copy?.localChangesPending
          ? 'offline.delete_question_pending'
          : 'offline.delete_question_text',
      ),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('common.delete'), style: 'destructive', onPress: removeNow },
      ],
    });

  // `percent` is compared with null, not tested for truth: a download at 0 percent is already
  // running and must show its progress and cancel button, not the update row.
  return (
    <BottomSheet visible={open} onClose={on.onClose} title={t('offline.data_sheet_title')}>
      <Text size="small" color="textSecondary" numberOfLines={1}>
        {about.filter(Boolean).join(' · ')}
      </Text>
      {unfinished && (
        <View style={styles.notice}>
          <Banner kind="warning" text={unfinishedReason(unfinished)} />
        </View>
      )}
      <View style={styles.rows}>
        <Row
          icon={isOfflineMode ? 'cloud-check' : 'cloud'}
          ink={isOfflineMode ? 'priceLowest' : 'text'}
          label={t('offline.use_offline_row')}
          sub={t(isOfflineMode ? 'offline.use_offline_on_sub' : 'offline.use_offline_off_sub')}
          checked={isOfflineMode}
          onPress={on.onSwitchMode}
        />
        {percent === null ? (
          <Row
            icon="refresh"
            ink={isBehind ? 'primary' : 'text'}
            label={t('offline.update_row')}
            sub={t(isBehind ? 'offline.update_stale_sub' : 'offline.update_fresh_sub')}
            onPress={on.onUpdate}
          />
        ) : (
          <View style={styles.progress}>
            <SavingProgress status={status} percent={percent} onCancel={on.onCancel} />
          </View>
        )}
        <Row
          icon="trash"
          ink="errorText"
          label={t('offline.delete_row')}
          sub={t('offline.delete_row_sub')}
          busy={busy}
          onPress={askToRemove}
        />
      </View>
    </BottomSheet>
  );
}

type RowProps = {
  icon: IconName;
  /**
   * Colours the icon. The label takes it over just for `errorText` and keeps the normal text
   * colour otherwise.
   */
  ink: ColorName;
  label: string;
  sub: string;
  /** Given, the row is a switch. */
  checked?: boolean;
  /**
   * Puts a spinner in the icon's place and disables the press, for assistive technology as well.
   */
  busy?: boolean;
  onPress: () => void;
};

/**
 * `checked` has three states: left out, the row is announced as a button; false, as a switch that
 * is off; true, as a switch that is on, with a check mark at its end. A plain row must therefore
 * leave it out and not pass false.
 */
function Row({ icon, ink, label, sub, checked, busy = false, onPress }: RowProps) {
  const { colors } = useColors();
  return (
    <Pressable
      accessibilityRole={checked === undefined ? 'button' : 'switch'}
      accessibilityLabel={label}
      aria-checked={checked}
      aria-disabled={busy}
      disabled={busy}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        { borderTopColor: colors.separator },
        pressed && { backgroundColor: colors.primaryLight },
      ]}
    >
      {busy ? <ActivityIndicator /> : <Icon name={icon} size={24} color={ink} />}
      <View style={styles.words}>
        <Text weight="medium" color={ink === 'errorText' ? ink : 'text'} numberOfLines={1}>
          {label}
        </Text>
        <Text size="small" color="textSecondary">
          {sub}
        </Text>
      </View>
      {checked && <Icon name="check" size={22} color="priceLowest" />}
    </Pressable>
  );
}

/**
 * Each row draws its separator on its upper edge, so the first one is also set off from the text
 * above, and the delete row from a progress block, which has no line of its own.
 */
const styles = StyleSheet.create({
  notice: { marginTop: space.m },
  rows: { marginTop: space.m },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.l,
    minHeight: 68,
    paddingVertical: space.m,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  words: { flex: 1 },
  progress: { paddingVertical: space.m },
});
