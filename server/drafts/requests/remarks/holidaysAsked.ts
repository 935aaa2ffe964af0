import { isAbout } from '../../orders/questionTopics';
import type { Language } from '../../orders/wordsOf';
import type { Question } from './asked';
import { openAsked } from './guideAsked';
import { quoteOf } from './toldInGuide';

/** Hours for an ordinary day, and that others may hold on a holiday: "is it open on the 10th? It's a public holiday." */
export function withHolidays(known: string | null, question: Question): string | null {
  const { is, text, whole = text, words } = question;
  const isHoliday = is('holidays') || isAbout(whole, 'publicHoliday', words.language as Language);
  return isHoliday ? [known ?? [], words.say('holiday_hours', {})].flat().join('\n') : known;
}

/** "Is the cable car closed when it's windy?" may stand in the guide, too. */
export function openThen(question: Question): string | null {
  const told = question.is('weather') ? quoteOf(question) : null;
  const known = [openAsked(question) ?? [], told ?? []].flat().join('\n');
  return withHolidays(known || null, question);
}
