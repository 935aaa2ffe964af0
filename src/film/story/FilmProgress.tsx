import { useSyncExternalStore } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { ProgressBar } from '@/core/ui/ProgressBar';

import type { FilmPlayer } from '../engine/film.types';
import { filmTexts } from './filmTexts';

/** Half a percent of the bar is hardly a point on the screen: no need to draw it for every frame. */
const STEPS = 200;

export function FilmProgress({ player }: { player: FilmPlayer }) {
  const t = useTexts(filmTexts);
  const steps = useSyncExternalStore(player.onFrame, () =>
    Math.round(player.at().progress * STEPS),
  );
  return (
    <ProgressBar
      tinted
      percent={(steps / STEPS) * 100}
      label={t('trip.animation_now_playing_short')}
    />
  );
}
