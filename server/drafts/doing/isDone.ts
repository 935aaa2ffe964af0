import type { TripWords } from '../../planner/words/tripWords';

/** Whether a refusal says that all is so already. */
export const isDone = (refused: string, words: TripWords) =>
  (['nothing_changed', 'easy_already'] as const).some((key) => words.say(key, {}) === refused);
