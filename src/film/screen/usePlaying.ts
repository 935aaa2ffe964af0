import { useEffect, useEffectEvent, useRef } from 'react';

import { useStore } from '@/core/tools/useStore';
import { usePageTutorial } from '@/core/tours/pageTutorial';
import { tourState } from '@/core/tours/tourState';
import { useOnLeaving } from '@/core/ui/useOnLeaving';

import type { FilmPlayer } from '../engine/film.types';
import { isUnderWay } from '../engine/isUnderWay';
import { filmTutorial } from './filmTutorial';

/** Begins by itself, and waits while something explains the screen, asks or lies over it. */
export function usePlaying(player: FilmPlayer, isAsking: boolean): void {
  const canPlay = useStore(player, ({ film }) => film.stops.length > 1);
  const isToured = useStore(tourState, (tour) => tour !== null);
  const waits = useRef(true);
  usePageTutorial(filmTutorial, true);
  const goOn = useEffectEvent(() => {
    if (isToured || isAsking) {
      waits.current ||= isUnderWay(player.getState());
      player.pause();
    } else if (waits.current && canPlay) {
      waits.current = false;
      player.play();
    }
  });
  useEffect(() => goOn(), [isToured, isAsking, canPlay]);
  useOnLeaving(player.pause);
}
