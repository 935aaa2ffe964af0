import type { TripWords } from '../../planner/words/tripWords';

/** Whether a refusal says that all is so already. */
export const isDone = (refused: string, words: TripWords) =>
  [words.say('nothing_changed', {}), words.say('easy_already', {})].includes(refused);
