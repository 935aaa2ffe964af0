import { useState } from 'react';
import { useWindowDimensions } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { startPageTutorial } from '@/core/tutorials/pageTutorial';
import { TutorialHelpButton } from '@/core/tutorials/TutorialHelpButton';
import { lateView } from '@/core/ui/lateView';
import { SheetsBeside } from '@/core/ui/sheetsBeside';
import { useFoldSplit } from '@/core/ui/useLayout';
import { useDayMapPins } from '@/pins/useDayMapPins';
import type { Insets } from '@/platform/map/map.types';
import type { DayItinerary, Trip } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { tripLinkOf } from '@/sharing/tripLink';
import { mapPositionOf } from '@/trips/facts/position';
import { dayKindOf, isOwnTrip } from '@/trips/facts/tripKind';
import { allDaysOf } from '@/trips/facts/tripDays';

import { useFilm } from '../engine/useFilm';
import { LookNotices } from '../look/LookNotices';
import { useFilmLook } from '../look/useFilmLook';
import { filmedWay } from '../trip/filmedWay';
import { useStopPhotos } from '../trip/useStopPhotos';
import { FilmStage } from '../stage/FilmStage';
import { RecordingCover } from '../video/RecordingCover';
import { useTripVideo } from '../video/useTripVideo';
import type { ShownFilm } from './film.types';
import { FilmBeside } from './FilmBeside';
import { FilmFilling } from './FilmFilling';
import { filmTutorial } from './filmTutorial';
import { usePlaying } from './usePlaying';

const ShareFilmSheet = lateView(() =>
  import('./ShareFilmSheet').then((file) => file.ShareFilmSheet),
);

const VideoSheet = lateView(() => import('../video/VideoSheet').then((file) => file.VideoSheet));
const FilmLookSheet = lateView(() =>
  import('../look/FilmLookSheet').then((file) => file.FilmLookSheet),
);

/** Where the button to close stands beside the fold. */
const SPLIT_HEAD = 88;

interface Props {
  trip: Trip;
  address: TripAddress;
  /** Null plays the whole trip. */
  day: DayItinerary | null;
  isOffline: boolean;
  choose: ShownFilm['choose'];
  close: () => void;
}

/** Plays a trip or a day of it at once. Another film needs another `key`. */
export function FilmView({ trip, address, day, isOffline, choose, close }: Props) {
  const { user } = useAuth();
  const { isSplit, paneWidth } = useFoldSplit();
  const { width, height } = useWindowDimensions();
  const [isSharing, setSharing] = useState(false);
  const days = allDaysOf(trip);
  const whole = filmedWay(trip);
  const route = day ? (day.destinations ?? []) : whole;
  const player = useFilm({ trip, address, day, route, isOffline });
  const photosOf = useStopPhotos(route, address, { isOffline, isOfDay: !!day });
  const { pins } = useDayMapPins({
    dayId: day?.id,
    enabled: dayKindOf(address.type, trip) !== 'trip',
    offlineFirst: isOffline,
  });
  const isOwner = isOwnTrip(trip, user?.id);
  const room = { width: isSplit ? paneWidth : width, height };
  const look = useFilmLook({ trip, day, isOwner, isOffline, stage: room });
  const { change, isChoosing, setChoosing, isPlain } = look;
  usePlaying(player, isChoosing);
  const { video, isRecorded, ...recording } = useTripVideo(trip, player, {
    isTheirs: isOwner && address.type === 'user_trip',
    isOfDay: !!day,
  });
  // One's own trip gets its link when it is first shared.
  const canShare = !!tripLinkOf(trip) || (isOwner && (!!video || !isOffline));
  const film: ShownFilm = {
    trip,
    days,
    // The days of somebody who is watched over are not open to others.
    playsDays: days.length > 1 && !address.isWatchOverMe,
    dayId: day?.id ?? null,
    player,
    photosOf,
    choose,
    close,
    share: canShare ? () => (video ? recording.showVideo(true) : setSharing(true)) : null,
    record: recording.record,
    isRecorded,
    changeLook: change && {
      isOn: isOwner ? undefined : !isPlain,
      press: change,
    },
  };
  const stage = (covered: Insets) => (
    <>
      <FilmStage
        player={player}
        tripId={trip.id}
        isOffline={isOffline}
        covered={covered}
        avatar={look.avatar}
        painting={look.painting}
        pins={pins}
        around={whole.flatMap((point) => mapPositionOf(point) ?? [])}
      />
      {!isRecorded && <LookNotices look={look} player={player} top={covered.top || SPLIT_HEAD} />}
    </>
  );
  const help = !isRecorded && (
    <TutorialHelpButton onPress={() => void startPageTutorial(filmTutorial)} />
  );
  return (
    <SheetsBeside value>
      {isSplit ? (
        <FilmBeside film={film} stage={stage} help={help} />
      ) : (
        <FilmFilling film={film} stage={stage} help={help} />
      )}
      {isRecorded && <RecordingCover onStop={recording.stop} />}
      {video && (
        <VideoSheet
          trip={trip}
          video={video}
          avatarStyle={look.avatarStyle}
          visible={recording.isVideoShown}
          onClose={() => recording.showVideo(false)}
        />
      )}
      {isOwner && (
        <FilmLookSheet
          trip={trip}
          look={look}
          visible={isChoosing}
          onClose={() => setChoosing(false)}
        />
      )}
      {canShare && (
        <ShareFilmSheet
          trip={trip}
          day={day}
          avatarStyle={look.avatarStyle}
          isOwner={isOwner}
          visible={isSharing}
          onClose={() => setSharing(false)}
        />
      )}
    </SheetsBeside>
  );
}
