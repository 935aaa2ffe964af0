import type { TripWords } from '../../planner/words/tripWords';

/** "3 May" */
export const dateInWords = (date: string, { language }: TripWords) =>
  new Date(date).toLocaleDateString(language === 'en' ? 'en-GB' : language, {
    timeZone: 'UTC',
    day: 'numeric',
    month: 'long',
  });
