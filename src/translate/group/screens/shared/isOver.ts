import type { GroupTranslationState } from '../../groupState.types';

/** Nothing comes from this group any more, and nothing can be said to it. */
export const isOver = ({ connectionState }: GroupTranslationState): boolean =>
  connectionState === 'ended' || connectionState === 'error';
