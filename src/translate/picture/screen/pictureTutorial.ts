/*
 * Names the picture page's tutorial and imports its steps when steps() is called.
 */
import type { PageTutorial } from '@/core/tutorials/pageTutorial';

export const pictureTutorial: PageTutorial = {
  key: 'picture_translate_page',
  steps: async () => (await import('./pictureSteps')).pictureSteps,
};
