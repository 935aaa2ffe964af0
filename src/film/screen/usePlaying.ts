import { useEffect, useEffectEvent, useRef } from 'react';

import { useStore } from '@/core/tools/useStore';
import { usePageTutorial } from '@/core/tutorials/pageTutorial';
import { tutorialState } from '@/core/tutorials/tutorialState';
import { useOnLeaving } from '@/core/ui/useOnLeaving';

import type { FilmPlayer } from '../engine/film.types';
import { isUnderWay } from '../engine/isUnderWay';
import { filmTutorial } from './filmTutorial';

/** Begins by itself, and waits while something explains the screen, asks or lies over it. */
export function usePlaying(player: FilmPlayer, isAsking: boolean): void {
  const canPlay = useStore(player, ({ film }) => film.stops.length > 1);
  const isInTutorial = useStore(tutorialState, (tutorial) => tutorial !== null);
  const waits = useRef(true);
  usePageTutorial(filmTutorial, true);
  const goOn = useEffectEvent(() => {
    if (isInTutorial || isAsking) {
      waits.current ||= isUnderWay(player.getState());
      player.pause();
    } else if (waits.current && canPlay) {
      waits.current = false;
      player.play();
    }
  });
  useEffect(() => goOn(), [isInTutorial, isAsking, canPlay]);
  useOnLeaving(player.pause);
}
