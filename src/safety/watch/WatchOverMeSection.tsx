import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { UserTrip } from '@/records/trip';
import { shareOrCopy } from '@/sharing/shareOrCopy';

import { canBeWatched } from './canBeWatched';
import { noteLink } from './noteOnTrip';
import { enableWatchOverMe, type WatchLink } from './watchApi';
import { WatchLinkRow } from './WatchLinkRow';
import { watchTexts } from './watchTexts';

/** The link with which family and friends follow a trip. Nothing for a trip that nobody can follow. */
export function WatchOverMeSection({ trip }: { trip: UserTrip }) {
  const t = useTexts(watchTexts, commonTexts);
  const [link, setLink] = useState<WatchLink>(trip);
  const [busy, setBusy] = useState(false);
  if (!canBeWatched(trip)) return null;
  const url = link.watch_over_me_url;

  async function enable(): Promise<void> {
    setBusy(true);
    try {
      const made = await enableWatchOverMe(trip.user_id!, trip.id);
      setLink(made);
      noteLink(trip, made);
    } catch (error) {
      const words = getNetworkErrorMessage(error, t('sharing.watch_over_me_error'));
      dialog.notice(t('common.error'), words);
    } finally {
      setBusy(false);
    }
  }

  async function share(url: string): Promise<void> {
    const words = { tripName: trip.name || trip.region, shareUrl: url };
    const message = t('sharing.watch_over_me_share_message', words);
    await shareOrCopy(message, t('sharing.watch_over_me'));
  }

  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <Icon name="users" color="primary" />
        <Text size="small" color="textSecondary" style={styles.words}>
          {t('sharing.watch_over_me_description')}
        </Text>
      </View>
      <Button
        wide
        kind="secondary"
        icon="shield"
        title={t('sharing.share_watch_link')}
        busy={busy}
        onPress={() => void (url ? share(url) : enable())}
      />
      {!!url && <WatchLinkRow url={url} />}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.m },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  words: { flex: 1 },
});
