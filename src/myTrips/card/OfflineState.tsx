import { StyleSheet, View } from 'react-native';

import { offlineLabel } from '@/saving/offlineLabel';
import type { OfflineStatus } from '@/saving/offlineState';
import { offlineTexts } from '@/saving/offlineTexts';
import { useTripDownload } from '@/saving/useTripDownload';
import { useTexts } from '@/core/texts/useTexts';
import { Icon, type IconName } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { Text } from '@/core/ui/Text';
import type { ColorName } from '@/core/ui/themeColors';
import type { TripListItem } from '@/records/trip';
import type { TripDownloadEntry } from '@/saving/download/tripDownloads';

import { cardTexts } from './cardTexts';

type Props = { trip: TripListItem; download: TripDownloadEntry | undefined };

function useStatus({ trip, download }: Props): OfflineStatus {
  const { unfinished } = useTripDownload({ id: trip.id, type: 'user_trip' });
  if (download?.status === 'cancelling') return 'cancelling';
  if (download?.status === 'downloading') return download.queued ? 'waiting' : 'saving';
  if (unfinished) return 'unfinished';
  if (!trip.offline_available) return 'unsaved';
  return trip.offline_stale ? 'behind' : 'saved';
}

const looks: Partial<Record<OfflineStatus, { icon: IconName; color: ColorName }>> = {
  saved: { icon: 'cloud-check', color: 'priceLowest' },
  behind: { icon: 'cloud-off', color: 'warningText' },
  unfinished: { icon: 'cloud-off', color: 'warningText' },
};
const usual = { icon: 'cloud-download', color: 'text' } as const;

/** What the button for a trip's offline copy says. */
export function useOfflineLabel({ trip, download }: Props): string {
  const t = useTexts(offlineTexts);
  const percent = Math.round(download?.progress.overallProgress ?? 0);
  const status = useStatus({ trip, download });
  const { unfinished } = useTripDownload({ id: trip.id, type: 'user_trip' });
  // Also a first save that stopped halfway leaves something to open.
  const hadCopy = trip.offline_available && unfinished?.hadCopy !== false;
  if (status === 'unfinished' && hadCopy) return t('offline.update_failed_title');
  return offlineLabel(t, status, percent);
}

/** Whether the trip can be read without a network, and how fresh it is then. */
export function OfflineState(props: Props) {
  const t = useTexts(cardTexts);
  const progress = useOfflineLabel(props);
  const status = useStatus(props);
  if (status === 'unsaved') return null;
  const { icon, color } = looks[status] ?? usual;
  const words = {
    saved: t('my_trips.action_downloaded'),
    behind: t('my_trips.offline_stale_badge'),
  }[status as string];
  return (
    <View style={styles.state}>
      <Icon name={icon} size={16} color={color} />
      <Text size="caption" weight="medium" color={color} style={styles.words}>
        {words ?? progress}
      </Text>
    </View>
  );
}

/** Saves the trip on the phone, or shows what is saved of it. */
export function OfflineButton({ onPress, ...props }: Props & { onPress: () => void }) {
  const label = useOfflineLabel(props);
  const { icon, color } = looks[useStatus(props)] ?? usual;
  return <IconButton kind="tinted" icon={icon} color={color} label={label} onPress={onPress} />;
}

const styles = StyleSheet.create({
  state: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  words: { flex: 1 },
});
