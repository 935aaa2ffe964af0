import { StyleSheet, View } from 'react-native';

import { offlineLabel } from '@/saving/offlineLabel';
import { downloadStatusOf, type OfflineStatus } from '@/saving/offlineState';
import { offlineTexts } from '@/saving/offlineTexts';
import { useTripDownload } from '@/saving/useTripDownload';
import { useTexts } from '@/core/texts/useTexts';
import { Icon, type IconName } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { Text } from '@/core/ui/Text';
import type { ColorName } from '@/core/ui/themeColors';
import { useNetworkState } from '@/core/ui/useNetworkState';
import type { TripListItem } from '@/records/trip';
import type { TripDownloadEntry } from '@/saving/download/tripDownloads';

import { cardTexts } from './cardTexts';

type Props = { trip: TripListItem; download: TripDownloadEntry | undefined };

const looks: Partial<Record<OfflineStatus, { icon: IconName; color: ColorName }>> = {
  saved: { icon: 'cloud-check', color: 'priceLowest' },
  behind: { icon: 'cloud-off', color: 'warningText' },
  unfinished: { icon: 'cloud-off', color: 'warningText' },
};
const usual = { icon: 'cloud-download', color: 'text' } as const;

/** How a trip's offline copy stands, and what the button for it says. */
export function useOfflineCopy({ trip, download }: Props) {
  const t = useTexts(offlineTexts);
  const { unfinished } = useTripDownload({ id: trip.id, type: 'user_trip' });
  const { online } = useNetworkState();
  function statusNow(): OfflineStatus {
    const underWay = download && downloadStatusOf(download, online);
    if (underWay) return underWay;
    if (unfinished || trip.offline_incomplete) return 'unfinished';
    if (!trip.offline_available) return 'unsaved';
    return trip.offline_stale ? 'behind' : 'saved';
  }
  const status = statusNow();
  // Also a first save that stopped halfway leaves something to open.
  const isUpdate = trip.offline_available && !!unfinished && unfinished.hadCopy !== false;
  const percent = Math.round(download?.progress.overallProgress ?? 0);
  const label =
    status === 'unfinished' && isUpdate
      ? t('offline.update_failed_title')
      : offlineLabel(t, status, percent);
  return { status, label, ...(looks[status] ?? usual) };
}

/** Whether the trip can be read without a network, and how fresh it is then. */
export function OfflineState(props: Props) {
  const t = useTexts(cardTexts);
  const { status, label, icon, color } = useOfflineCopy(props);
  if (status === 'unsaved') return null;
  const words = {
    saved: t('my_trips.action_downloaded'),
    behind: t('my_trips.offline_stale_badge'),
  }[status as string];
  return (
    <View style={styles.state}>
      <Icon name={icon} size={16} color={color} />
      <Text size="caption" weight="medium" color={color} style={styles.words}>
        {words ?? label}
      </Text>
    </View>
  );
}

/** Saves the trip on the phone, or shows what is saved of it. */
export function OfflineButton({ onPress, ...props }: Props & { onPress: () => void }) {
  const { label, icon, color } = useOfflineCopy(props);
  return <IconButton kind="tinted" icon={icon} color={color} label={label} onPress={onPress} />;
}

const styles = StyleSheet.create({
  state: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  words: { flex: 1 },
});
