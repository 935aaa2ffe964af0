import type { PosterPress } from '@/posters/poster.types';

/** Hears which box is to be written in, and of which day or section it is. */
export type AreaTap = (area: string, payload?: object) => void;

export const onAreas =
  (tap: AreaTap | undefined) =>
  (press: PosterPress): void => {
    switch (press.kind) {
      case 'day':
        return tap?.('day_route_chain', { day_index: press.day, parts: press.parts });
      case 'experiences':
        return tap?.('sections', {
          section_number: press.section,
          kind: 'optional_experiences',
        });
      case 'title':
      case 'reasons':
      case 'tips':
      case 'knowledge':
        return tap?.(press.kind);
    }
  };
