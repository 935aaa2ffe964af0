import { atSeaTexts } from '@/trips/words/atSeaTexts';

import type { StoryStop } from '../engine/filmStory';

/** A stop as it is named while the film plays. */
export function stopWords({ name, atSea }: StoryStop): string {
  if (!atSea) return name;
  const { from, to } = atSea;
  return from && to
    ? atSeaTexts.t('at_sea.sailing_between', { from, to })
    : atSeaTexts.t('at_sea.badge');
}
