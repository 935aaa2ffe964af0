import { filmDoorTexts } from '@/film/screen/filmDoorTexts';

import { hasFilm, playFilm } from '../pageFilm';
import type { Action, ActionPage } from './action.types';

/** Lets the trip fly by, or the day that is open. */
export const filmAction = {
  key: 'film',
  icon: 'play',
  when: hasFilm,
  tour: 'tripAnimation',
  label: () => filmDoorTexts.t('sharing.play_animation'),
  press: playFilm,
} satisfies Action<ActionPage>;
