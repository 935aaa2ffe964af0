import { PixelRatio, Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { useTimeAgo } from '@/core/ui/useTimeAgo';
import { openModify } from '@/modify/openModify';
import type { TripListItem } from '@/records/trip';
import { tripKey } from '@/records/tripAddress';

import { TrackingLimitBanner } from '@/tracking/trip/TrackingLimitBanner';
import { TripPrices } from '@/tracking/trip/TripPrices';

import type { TripDownloadEntry } from '@/saving/download/tripDownloads';

import type { TripSheet } from '../useTripSheets';
import { copyTexts } from '@/sharing/copyTexts';
import { likeTexts } from '@/sharing/likeTexts';

import { cardTexts } from './cardTexts';
import { OfflineButton, OfflineState } from './OfflineState';
import { PinButton } from './PinButton';
import { TripCover } from './TripCover';
import { TripFacts } from './TripFacts';
import { TripTags } from '@/trips/tags/TripTags';
import { TutorialPart } from '../tutorial/TutorialPart';
import { useTripFacts } from './useTripFacts';

/** With larger letters, the other buttons stand below. */
const ROOM_FOR_WORDS = 90;

/** What a card asks of its screen. */
export interface TripCardHost {
  open: (trip: TripListItem) => void;
  togglePin: (trip: TripListItem) => void;
  /** Trips whose pin is on its way. */
  pinning: readonly number[];
  showSheet: (trip: TripListItem, sheet: TripSheet) => void;
  /** Copies the trip of somebody else. */
  addToMine: (trip: TripListItem) => void;
  duplicating: boolean;
  downloads: readonly TripDownloadEntry[];
}

type Props = {
  trip: TripListItem;
  width: number;
  host: TripCardHost;
  /** Address of a picture. */
  photo?: string;
  /** On the trip that is under way or begins next. */
  nextUpLabel?: string | null;
  selected?: boolean;
  /** The tutorial of the list explains this card. */
  inTutorial?: boolean;
};

export function MyTripCard({
  trip,
  width,
  host,
  photo,
  nextUpLabel,
  selected = false,
  inTutorial = false,
}: Props) {
  const t = useTexts(cardTexts, copyTexts);
  const { colors, isDarkMode } = useColors();
  const { online } = useNetworkState();
  const facts = useTripFacts(trip);
  const isWatched = !!trip.is_watched;
  const name = trip.name ?? '';
  const open = () => host.open(trip);
  const download = host.downloads.find(
    ({ key }) => key === tripKey({ id: trip.id, type: 'user_trip' }),
  );
  const badges = [nextUpLabel, isWatched && t('sharing.watching_badge')].filter((text) => !!text);
  return (
    // Not a control of its own for people who listen: they find the buttons inside.
    <Pressable
      accessible={false}
      tabIndex={-1}
      onPress={open}
      style={[
        styles.card,
        {
          width,
          backgroundColor: colors.cardBackground,
        },
        !isDarkMode && styles.shadow,
      ]}
    >
      <TripCover place={trip.region || name} width={width} photo={photo} />
      <View style={styles.badges}>
        {badges.map((text) => (
          <Text
            key={String(text)}
            size="caption"
            weight="bold"
            color="buttonText"
            style={[styles.badge, { backgroundColor: colors.primary }]}
          >
            {text}
          </Text>
        ))}
      </View>
      <View style={styles.body}>
        <View>
          <Text size="title" weight="bold" heading numberOfLines={2}>
            {name}
          </Text>
          <Caption trip={trip} days={facts.days} />
        </View>
        <TripFacts
          {...facts}
          onEdit={isWatched || !online ? undefined : (sheet) => host.showSheet(trip, sheet)}
          inTutorial={inTutorial}
        />
        {!!trip.focus_tags?.length && (
          <TutorialPart name="tags" when={inTutorial}>
            <TripTags tags={trip.focus_tags} />
          </TutorialPart>
        )}
        {!isWatched && !!trip.tracking_limit_reached && <TrackingLimitBanner />}
        {!isWatched && (
          <TutorialPart name="prices" when={inTutorial && !!trip.price_trackings?.length}>
            <TripPrices
              trip={trip}
              // Its page brings them in line with the trip.
              onPress={
                trip.price_trackings_stale || !online
                  ? open
                  : () => host.showSheet(trip, 'trackings')
              }
            />
          </TutorialPart>
        )}
        <OfflineState trip={trip} download={download} />
        <View style={styles.footer}>
          <View style={[styles.main, { flexBasis: ROOM_FOR_WORDS * PixelRatio.getFontScale() }]}>
            <Button
              wide
              small
              kind={nextUpLabel ? 'primary' : 'secondary'}
              title={t('my_trips.view_trip')}
              onPress={open}
            />
          </View>
          {isWatched ? (
            <Button
              small
              kind="quiet"
              icon="copy"
              title={t('sharing.clone_trip')}
              busy={host.duplicating}
              disabled={!online}
              onPress={() => host.addToMine(trip)}
            />
          ) : (
            <View style={styles.icons}>
              <IconButton
                kind="tinted"
                icon="edit"
                label={t('my_trips.modify')}
                onPress={() => openModify(trip.id)}
              />
              <TutorialPart name="offline" when={inTutorial}>
                <OfflineButton
                  trip={trip}
                  download={download}
                  onPress={() => host.showSheet(trip, 'offline')}
                />
              </TutorialPart>
              <TutorialPart name="more" when={inTutorial}>
                <IconButton
                  kind="tinted"
                  icon="more"
                  label={t('my_trips.more_actions', { name })}
                  onPress={() => host.showSheet(trip, 'actions')}
                />
              </TutorialPart>
            </View>
          )}
        </View>
      </View>
      {!isWatched && (
        <PinButton
          pinned={!!trip.pinned}
          busy={host.pinning.includes(trip.id)}
          disabled={!online}
          onPress={() => host.togglePin(trip)}
        />
      )}
      {selected && <View style={[styles.selection, { borderColor: colors.primary }]} />}
    </Pressable>
  );
}

function Caption({ trip, days }: { trip: TripListItem; days: string }) {
  const t = useTexts(cardTexts, likeTexts);
  const { views_count: views, likes_count: likes, is_watched, created_at } = trip;
  const created = Date.parse(created_at ?? '');
  const ago = useTimeAgo(created);
  const parts = [
    days,
    !is_watched && !!views && t('sharing.views', { count: views }),
    !is_watched && !!likes && t('my_trips.likes_count', { count: likes }),
    !!created && t('my_trips.created', { ago }),
  ];
  return (
    <Text size="small" color="textSecondary" numberOfLines={1}>
      {parts.filter(Boolean).join(' · ')}
    </Text>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: radius.l + 4, overflow: 'hidden' },
  shadow: { boxShadow: '0px 1px 2px rgba(15, 40, 60, 0.06), 0px 6px 20px rgba(15, 40, 60, 0.06)' },
  badges: {
    position: 'absolute',
    top: 14,
    start: 12,
    // Beside the pin.
    end: 60,
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.s,
  },
  badge: {
    paddingHorizontal: space.m,
    paddingVertical: 6,
    borderRadius: radius.round,
    overflow: 'hidden',
  },
  selection: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    start: 0,
    end: 0,
    borderWidth: 2,
    borderRadius: radius.l + 4,
    pointerEvents: 'none',
  },
  body: { padding: space.l, gap: space.m },
  footer: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  main: { flexGrow: 1, flexShrink: 1 },
  icons: { flexDirection: 'row', gap: space.s },
});
