/*
 * Shows the sheet for a saved trip: the size and age of its copy, a warning about an unfinished
 * download, and rows to open the trip from the copy, to update it and to remove it. The work is
 * done by the handlers from the props, gathered in on; the sheet itself holds only the busy mark
 * of a removal. percent, status and unfinished decide what appears: while percent is set, the
 * download card is there and the update row is not.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { commonTexts } from '@/core/texts/commonTexts';
import { isolated } from '@/core/texts/isolated';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { dialog } from '@/core/ui/dialog';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { useTimeAgo } from '@/core/ui/useTimeAgo';
import { hasQueuedEdits } from '@/trips/edits/placeQueue';

import { describeLacks } from '../lacks';
import { OfflineDownloadCard } from '../offer/OfflineDownloadCard';
import { mayRing } from '../mayRing';
import { offlineTexts } from '../offlineTexts';
import type { OfflineSheetProps } from './offlineSheet.types';
import { unfinishedWords } from './unfinishedWords';

/** The copy of a trip on this phone: to open the trip from it, to update it, to remove it. */
export function OfflineDataSheet({
  trip,
  open,
  status,
  percent,
  copy,
  unfinished,
  isOfflineMode,
  ...on
}: OfflineSheetProps) {
  const t = useTexts(offlineTexts, commonTexts);
  const { online } = useNetworkState();
  const [busy, setBusy] = useState(false);
  const saved = copy?.downloadedAt;
  // A hook has to run on every render, so it gets 0 when there is no copy. The words it gives are
  // then left out below.
  const ago = useTimeAgo(saved ?? 0);
  // What the copy takes is said there.
  const hasCard = percent !== null || (status === 'saved' && !unfinished);
  // What doesn't apply is false and is filtered out before the joining, so no lone separator
  // appears. A size of 0 is left out as well, and so is one that the card tells.
  const about = [
    !hasCard && !!copy?.sizeBytes && isolated(formatDownloadBytes(copy.sizeBytes)),
    !!saved && t('offline.downloaded_ago', { ago }),
  ];
  // What the copy lacks is the more telling reason, so it comes before the general words. Those
  // depend on whether the status is 'behind'.
  const updateReason = copy?.lacks.length
    ? describeLacks(copy.lacks)
    : t(status === 'behind' ? 'offline.update_stale_sub' : 'offline.update_fresh_sub');

  const removeNow = () => {
    setBusy(true);
    // The mark is cleared however the removal ends, so the row doesn't stay busy after a failure.
    void on.onRemove().finally(() => setBusy(false));
  };
  // Nothing is removed before the delete button is pressed. The question changes when edits are
  // still queued for the trip, and the sentence about alarms becomes a second paragraph only if
  // mayRing says so; filtering keeps an empty paragraph out.
  const askToRemove = () =>
    dialog.ask({
      title: t('offline.delete_question'),
      message: [
        t(
          hasQueuedEdits(trip) ? 'offline.delete_question_pending' : 'offline.delete_question_text',
        ),
        mayRing(trip.type, trip) && t('offline.alarms_end'),
      ]
        .filter(Boolean)
        .join('\n\n'),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('common.delete'), style: 'destructive', onPress: removeNow },
      ],
    });

  // Without a network the update row stays visible but disabled, while switching the mode and
  // removing the copy remain possible.
  return (
    <BottomSheet visible={open} onClose={on.onClose} title={t('offline.data_sheet_title')}>
      <Text size="small" color="textSecondary" numberOfLines={1}>
        {about.filter(Boolean).join(' · ')}
      </Text>
      {unfinished && (
        <View style={styles.notice}>
          <Banner kind="warning" {...unfinishedWords(unfinished)} />
        </View>
      )}
      <View style={styles.rows}>
        {hasCard && <OfflineDownloadCard variant="sheet" trip={trip} onDownload={on.onDownload} />}
        <RowGroup>
          <Row
            icon={isOfflineMode ? 'cloud-check' : 'cloud'}
            title={t('offline.use_offline_row')}
            text={t(isOfflineMode ? 'offline.use_offline_on_sub' : 'offline.use_offline_off_sub')}
            checked={isOfflineMode}
            onPress={on.onSwitchMode}
          />
          {percent === null && (
            <Row
              icon="refresh"
              title={t('offline.update_row')}
              text={updateReason}
              disabled={!online}
              onPress={on.onUpdate}
            />
          )}
          <Row
            icon="trash"
            title={t('offline.delete_row')}
            text={t('offline.delete_row_sub')}
            danger
            busy={busy}
            onPress={askToRemove}
          />
        </RowGroup>
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  notice: { marginTop: space.m },
  rows: { marginTop: space.l, gap: space.l },
});
