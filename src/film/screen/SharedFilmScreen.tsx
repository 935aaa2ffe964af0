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
import { freeOrientation } from '@/platform/screen/orientation';
import type { DayItinerary, RoutePoint, Trip } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { mapRouteOf } from '@/trips/facts/overviewRoute';
import { mapPositionOf } from '@/trips/facts/position';
import { allDaysOf } from '@/trips/facts/tripDays';
import { dayLoader } from '@/trips/open/dayLoader';
import { tripLoader } from '@/trips/open/tripLoader';
import { addressWith } from '@/trips/open/tripSource';
import { useOpenTrip } from '@/trips/open/useOpenTrip';

import { useFilm } from '../engine/useFilm';
import { sharedMaps, shownMap } from '../look/shownMap';
import { usePainting } from '../look/usePainting';
import { useStopPhotos } from '../trip/useStopPhotos';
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
  const asked: TripAddress = { id: null, type: 'public_trip', shareToken };
  const { state } = useOpenTrip(asked, () => tripLoader(asked), { looksAgain: false });
  useEffect(freeOrientation, []);
  const { trip, loading, offline: isOffline } = state;
  if (!trip) return <NoFilm shareToken={shareToken} loading={loading} />;
  const address = addressWith(asked, trip);
  const film = { trip, address, avatarStyle, isOffline };
  const days = allDaysOf(trip);
  return days.length === 1 ? (
    <FilmOfOnlyDay dayId={days[0].id} {...film} />
  ) : (
    <Film route={mapRouteOf(trip)} {...film} />
  );
}

interface FilmProps extends Pick<Props, 'avatarStyle'> {
  trip: Trip;
  address: TripAddress;
  isOffline: boolean;
  route: RoutePoint[];
  /** Absent for the whole trip. */
  day?: DayItinerary;
}

/** The way of a trip has one place a day, and nobody flies from one place to itself. */
function FilmOfOnlyDay({ dayId, ...film }: Omit<FilmProps, 'route'> & { dayId: number }) {
  const { trip, address } = film;
  const { state } = useOpenTrip(address, () => dayLoader(dayId, address), { looksAgain: false });
  const { day, loading } = state;
  if (!day) return <NoFilm trip={trip} shareToken={address.shareToken!} loading={loading} />;
  return <Film day={day} route={day.destinations ?? []} {...film} />;
}

const Film = (film: FilmProps) =>
  film.route.filter((stop) => mapPositionOf(stop)).length > 1 ? (
    <Loop {...film} />
  ) : (
    <NoFilm trip={film.trip} shareToken={film.address.shareToken!} />
  );

const openTrip = (shareToken: string) => pushOnce(`/public-trip/${encodeURIComponent(shareToken)}`);

interface NoFilmProps {
  trip?: Trip;
  shareToken: string;
  loading?: boolean;
}

function NoFilm({ trip, shareToken, loading = false }: NoFilmProps) {
  const t = useTexts(sharedFilmTexts);
  return (
    <Screen back title={trip?.name || t('social_share.trip_animation')} overTab={false}>
      {loading ? (
        <ActivityIndicator size="large" style={styles.waiting} />
      ) : (
        <EmptyState
          icon="film"
          title={t('social_share.trip_not_available')}
          text={t(trip ? 'social_share.no_destinations' : 'social_share.trip_data_not_loaded')}
          action={
            trip && {
              title: t('social_share.view_full_trip'),
              onPress: () => openTrip(shareToken),
            }
          }
        />
      )}
    </Screen>
  );
}

function Loop({ trip, address, avatarStyle, isOffline, route, day }: FilmProps) {
  const t = useTexts(sharedFilmTexts);
  const { user } = useAuth();
  const days = allDaysOf(trip);
  const player = useFilm({ trip, address, day, route, isOffline, loop: true });
  const photosOf = useStopPhotos(route, address, { isOffline, isOfDay: !!day });
  const maps = sharedMaps(day?.styled_map_variants?.length ? day : trip);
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
            onPress={() => openTrip(address.shareToken!)}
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
  foot: { flexGrow: 1, flexShrink: 1, gap: space.s },
});
