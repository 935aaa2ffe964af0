/*
 * Shows a bottom sheet with two faces, chosen by `percent`. While it is null, the sheet offers the
 * download, lists stays without a pin and gives the reason an earlier try was left unfinished.
 * With a number, even 0, it shows the progress and a way to cancel. The sheet holds no download
 * state itself: that comes in through the props, and presses go out through the callbacks.
 */
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { openPlaceSheet } from '@/trips/edits/placeSheet';
import { buildDayNavigationUrl } from '@/trips/facts/dayNavigation';

import { namedTrip } from './namedTrip';
import type { OfflineSheetProps } from './offlineSheet.types';
import { saveTexts } from './saveTexts';
import { SavingProgress } from './SavingProgress';
import { unfinishedReason } from './unfinishedReason';
import type { UnpinnedStay } from './unpinnedNights';
import { UnpinnedStaysCheck } from './UnpinnedStaysCheck';
import { useUnpinnedStays } from './useUnpinnedStays';

/** Offers to save a trip, and shows how that goes. */
export function OfflineDownloadSheet({
  trip,
  name,
  open,
  status,
  percent,
  unfinished,
  isStarting,
  onClose,
  onSave,
  onCancel,
}: OfflineSheetProps) {
  const t = useTexts(saveTexts, commonTexts);
  // One list serves both the check and the second button. With one stay the button has its own
  // wording, with two or more another, and with none it is absent. Both buttons call the same
  // `onSave`, so a stay without a pin doesn't keep anybody from saving.
  const stays = useUnpinnedStays(trip, open);

  // Leaves the sheet for the day of that stay. The sheet is closed first, then the place sheet is
  // told which stop to locate, and only then does the day page open. The cast is for the type
  // checker alone and leaves the built URL as it is.
  const pin = ({ dayId, stopKey }: UnpinnedStay) => {
    onClose();
    openPlaceSheet(dayId, { kind: 'locate', stopKey });
    pushOnce(buildDayNavigationUrl(trip, dayId) as '/day/[dayId]');
  };

  return (
    <BottomSheet
      visible={open}
      onClose={onClose}
      title={t('offlineDownload.sheet_title', { name: namedTrip(name) })}
    >
      <View style={styles.content}>
        <Text color="textSecondary">
          {t(
            percent === null
              ? 'offlineDownload.body_idle_no_assistant'
              : 'offlineDownload.body_downloading',
          )}
        </Text>
        {percent === null ? (
          <>
            <UnpinnedStaysCheck stays={stays} onPin={pin} />
            {unfinished && <Banner kind="error" text={unfinishedReason(unfinished)} />}
            <Button
              wide
              icon="cloud-download"
              title={t(unfinished ? 'common.retry' : 'offlineDownload.download_trip')}
              busy={isStarting}
              onPress={onSave}
            />
            {stays.length > 0 && (
              <Button
                wide
                kind="secondary"
                title={t(
                  stays.length === 1
                    ? 'offlineDownload.download_without_one'
                    : 'offlineDownload.download_without',
                )}
                onPress={onSave}
              />
            )}
            <Text size="small" color="textSecondary" align="center">
              {t('offlineDownload.wifi_hint')}
            </Text>
          </>
        ) : (
          <SavingProgress status={status} percent={percent} onCancel={onCancel} />
        )}
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({ content: { gap: space.l } });
