import { useFocusEffect } from 'expo-router';
import { useEffect } from 'react';
import { ActivityIndicator, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { getAvatarUrl } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { EmptyState } from '@/core/ui/EmptyState';
import { pushOnce } from '@/core/ui/pushOnce';
import { BackButton, Screen } from '@/core/ui/Screen';
import { space } from '@/core/ui/scale';
import { keepAwake } from '@/platform/screen/keepAwake';
import { freeOrientation, restoreAppOrientationLock } from '@/platform/screen/orientation';
import type { Trip } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { mapRouteOf } from '@/trips/facts/overviewRoute';
import { allDaysOf } from '@/trips/facts/tripDays';
import { tripLoader } from '@/trips/open/tripLoader';
import { useOpenTrip } from '@/trips/open/useOpenTrip';

import { useFilm } from '../engine/useFilm';
import { sharedMaps, shownMap } from '../look/shownMap';
import { usePainting } from '../look/usePainting';
import { useStopPhotos } from '../route/useStopPhotos';
import { FilmStage } from '../stage/FilmStage';
import { DayCard } from '../story/DayCard';
import { FilmProgress } from '../story/FilmProgress';
import { FilmTitle } from '../story/FilmTitle';
import { creatorAvatarOf } from './creatorAvatar';
import { FilmOverMap } from './FilmOverMap';
import { sharedFilmTexts } from './sharedFilmTexts';

interface Props {
  shareToken: string;
  /** Of the avatar that the link asks for. */
  avatarStyle?: string;
}

/** What friends see who follow the link of a film: the trip flies by again and again. */
export function SharedFilmScreen({ shareToken, avatarStyle }: Props) {
  const t = useTexts(sharedFilmTexts);
  const address: TripAddress = { id: null, type: 'public_trip', shareToken };
  const { state } = useOpenTrip(address, () => tripLoader(address), { looksAgain: false });
  useEffect(() => {
    freeOrientation();
    return restoreAppOrientationLock;
  }, []);
  const { trip, loading, offline } = state;
  const stops = trip ? mapRouteOf(trip).length : 0;
  if (trip && stops > 1)
    return <Loop trip={trip} address={address} avatarStyle={avatarStyle} isOffline={offline} />;
  return (
    <Screen back title={trip?.name || t('social_share.trip_animation')} overTab={false}>
      {loading ? (
        <ActivityIndicator size="large" style={styles.waiting} />
      ) : (
        <EmptyState
          icon="film"
          title={t('social_share.trip_not_available')}
          text={t(trip ? 'social_share.no_destinations' : 'social_share.trip_data_not_loaded')}
        />
      )}
    </Screen>
  );
}

type LoopProps = Omit<Props, 'shareToken'> & {
  trip: Trip;
  address: TripAddress;
  isOffline: boolean;
};

function Loop({ trip, address, avatarStyle, isOffline }: LoopProps) {
  const t = useTexts(sharedFilmTexts);
  const { user } = useAuth();
  const days = allDaysOf(trip);
  const route = mapRouteOf(trip);
  const { focus_tags: focusTags, updated_at: updatedAt } = trip;
  const of = { ...address, id: trip.id, publicSource: trip.public_source };
  const player = useFilm({ route, days, trip: of, focusTags, updatedAt, isOffline, loop: true });
  const photosOf = useStopPhotos(route, of, isOffline);
  const maps = sharedMaps(trip);
  const { painting } = usePainting(shownMap(maps[0] ?? null, maps, useWindowDimensions()).map);
  useEffect(() => keepAwake('shared-film'), []);
  useFocusEffect(() => {
    player.play();
    return player.pause;
  });
  return (
    <FilmOverMap
      stage={(covered) => (
        <FilmStage
          isStill
          player={player}
          tripId={trip.id}
          isOffline={isOffline}
          covered={covered}
          painting={painting}
          avatar={creatorAvatarOf(trip, avatarStyle) ?? getAvatarUrl(user, 45)}
        />
      )}
      top={
        <Card style={styles.head}>
          <BackButton />
          <FilmTitle trip={trip} />
          <Button
            small
            title={t('social_share.view')}
            onPress={() => pushOnce(`/public-trip/${encodeURIComponent(address.shareToken!)}`)}
          />
        </Card>
      }
      foot={
        <View style={styles.foot}>
          <DayCard player={player} days={days} photosOf={photosOf} />
          <FilmProgress player={player} />
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  waiting: { marginTop: space.xxl },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, padding: space.xs },
  foot: { gap: space.s },
});
