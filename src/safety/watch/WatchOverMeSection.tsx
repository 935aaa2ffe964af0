/*
 * Offers the link by which others follow a trip: a button to share it and, once there is a url, a
 * row to copy it. One component fetches the state of the link itself, the other is given it, and
 * both draw the same section.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useNetworkState } from '@/core/ui/useNetworkState';
import type { UserTrip } from '@/records/trip';

import { canBeWatched } from './canBeWatched';
import { WatchLinkRow } from './WatchLinkRow';
import { type ShownWatchLink, useWatchLink } from './useWatchLink';
import { watchTexts } from './watchTexts';

/**
 * The link comes from outside where several parts need the same state: UnderWay calls useWatchLink
 * once and gives the result to the check-in panel as well.
 */
type Props = { trip: UserTrip; link: ShownWatchLink };

/** The link with which family and friends follow a trip. Nothing for a trip that nobody can follow. */
export const WatchOverMeSection = ({ trip }: Pick<Props, 'trip'>) => (
  <WatchLinkSection trip={trip} link={useWatchLink(trip)} />
);

/** The same beside others that offer the link. */
export function WatchLinkSection({ trip, link: { url, busy, press, handedOn } }: Props) {
  const t = useTexts(watchTexts);
  const { online } = useNetworkState();
  // Stays below the hooks, since React needs the same hooks on each render, also when the trip
  // changes to one that can be followed.
  if (!canBeWatched(trip)) return null;
  // Without a url the button needs the network; with one it can be pressed offline too. Copying in
  // the row counts as handing the link on, hence handedOn.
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
        disabled={!url && !online}
        onPress={press}
      />
      {!!url && <WatchLinkRow url={url} onCopied={handedOn} />}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.m },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  words: { flex: 1 },
});
