import { useFocusEffect } from 'expo-router';
import { useCallback, useRef, useState } from 'react';

import { useStore } from '@/core/tools/useStore';
import { useOnLeaving } from '@/core/ui/useOnLeaving';
import type { Trip } from '@/records/trip';

import type { FilmPlayer } from '../engine/film.types';
import { recordingState } from './recordingState';
import { videoNews } from './videoNews';

export interface TripVideo {
  video: string | null;
  picture: string | null;
  link: string | null;
  /** It was recorded a moment ago. */
  isNew: boolean;
}

const recorder = async () => (await import('./filmRecorder')).filmRecorder;

interface Recorded {
  isTheirs: boolean;
  /** The video of the trip shows something else than the film that plays. */
  isOfDay: boolean;
}

/** The newest video of a trip, and recording the next. */
export function useTripVideo(trip: Trip, player: FilmPlayer, { isTheirs, isOfDay }: Recorded) {
  const { isRecording } = useStore(recordingState);
  const news = useStore(videoNews, (all) => all[trip.id]);
  const newest = news?.kind === 'ready' ? news : null;
  const [before] = useState(newest);
  const ready = isOfDay && newest === before ? null : newest;
  const [known, setKnown] = useState(ready);
  const [isVideoShown, showVideo] = useState(false);
  // What has just become ready shows itself.
  if (ready !== known) {
    setKnown(ready);
    if (ready) showVideo(true);
  }
  const stop = () => void recorder().then((one) => one.stop());
  useOnLeaving(() => isRecording && stop());
  const isShown = useRef(false);
  useFocusEffect(
    useCallback(() => {
      isShown.current = true;
      return () => void (isShown.current = false);
    }, []),
  );
  const record = () =>
    void recorder().then((one) => one.start(player, trip.id, () => isShown.current));

  const { animation_video_url, animation_thumbnail_url, social_share_url } = trip;
  const stored = isTheirs && !isOfDay && animation_video_url;
  const video: TripVideo | null = ready
    ? { ...ready, isNew: true }
    : stored
      ? {
          video: stored,
          picture: animation_thumbnail_url ?? null,
          link: social_share_url ?? null,
          isNew: false,
        }
      : null;
  return {
    video,
    // An earlier video may become ready while the next is recorded.
    isVideoShown: isVideoShown && !isRecording,
    showVideo,
    isRecorded: isRecording,
    record: isTheirs ? record : null,
    stop,
  };
}
