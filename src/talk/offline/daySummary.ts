/*
 * Tells one day in words, in two ways that start from the same DayContext. The template joins
 * fixed sentences in the language of the app and asks no model. The other way sends a shortened
 * copy of the day as JSON, together with a task. There the places share one budget of characters,
 * while the template cuts each description on its own.
 */
import { userTurn } from '@/assistant/prompts';
import { getCurrentLocale } from '@/core/texts/texts';
import { stopAlertLine } from '@/itinerary/alerts/alertLines';
import { timingAlertTexts } from '@/itinerary/alerts/timingAlertTexts';
import type { TimingAlert } from '@/records/timingAlert';
import { joinSentences } from '@/wording/joinSentences';

import type { CommandContext } from '../commands/command.types';
import { clipped, type DayContext } from './dayContext';
import { dayTexts } from './dayTexts';
import { tellNextStop } from './nextStop';
import { writeAnswer } from './writeAnswer';

const { t } = dayTexts;
const LONGEST_DESCRIPTION = 120;

/**
 * No names give an empty text, and one name gives itself. Of “A”, “B” and “C” the first two are
 * joined to “A, B”, and English makes “A, B, and C” of it.
 */
export function inOneSentence(names: string[]): string {
  const last = names.at(-1) ?? '';
  if (names.length < 2) return last;
  const first = names.slice(0, -1).join(t('offline_day.comma'));
  return t(names.length === 2 ? 'offline_day.and' : 'offline_day.and_more', { first, last });
}

function alertSentence(alert: TimingAlert): string {
  // The backend writes its details in English.
  const told = getCurrentLocale() === 'en' && alert.details;
  const issue = told || stopAlertLine(alert, timingAlertTexts.t);
  return `${[alert.destination_name, issue].filter(Boolean).join(': ')}.`;
}

/** The day in fixed sentences. */
export function buildTemplateSummary(day: DayContext): string {
  const { dayIndex, dayName, destinations, timingAlerts, next } = day;
  // Stops without a name are dropped, so a day that has only such stops is told as having nothing
  // planned.
  const places = inOneSentence(destinations.map(({ name }) => name).filter(Boolean));
  // On day 3 the name “Day 3” is left out: dayContextOf makes it up for a day without a name, and
  // the opening sentence has told the number already.
  return joinSentences([
    t(`offline_day.${day.dayReference}`, { day: dayIndex, trip: day.tripName }),
    dayName && dayName !== `Day ${dayIndex}` && `${dayName}.`,
    places ? t('offline_day.visiting', { places }) : t('offline_day.nothing_planned'),
    next && tellNextStop(next),
    ...destinations.map(
      ({ name, description }) =>
        description && `${name}: ${clipped(description, LONGEST_DESCRIPTION)}`,
    ),
    timingAlerts.length > 0 && t('offline_day.heads_up'),
    ...timingAlerts.map(alertSentence),
  ]);
}

/** Characters of all descriptions together: the model reads no more than a few pages. */
const ROOM = 1000;

function withinRoom(day: DayContext): DayContext {
  // Four places get 250 characters each for the description and 83 for the tips. The divisor is at
  // least 1, so a day without places doesn't divide by zero.
  const each = Math.floor(ROOM / Math.max(day.destinations.length, 1));
  const cut = (text: string | undefined, length: number) => text && clipped(text, length);
  return {
    ...day,
    destinations: day.destinations.map((place) => ({
      ...place,
      description: cut(place.description, each),
      tips: cut(place.tips, Math.floor(each / 3)),
      openHours: cut(place.openHours, 60),
    })),
  };
}

/** The same in the assistant's own words; null when it finds none. */
export function summarizeWithGemma(
  day: DayContext,
  context: CommandContext,
): Promise<string | null> {
  const { language } = context;
  const task =
    'You are a friendly travel assistant. Tell the traveler what this day of their trip brings, in a warm, conversational tone that is pleasant to hear. Use three to six sentences. Mention the places, any timing warnings and, if known, the weather. Write no bullet points, lists or other formatting.';
  const inLanguage = language && language !== 'en' ? ` Respond in ${language}.` : '';
  // JSON.stringify drops undefined fields, so what isn't known doesn't show up in the prompt.
  const data = `Day itinerary data:\n${JSON.stringify(withinRoom(day))}`;
  return writeAnswer(userTurn(task + inLanguage, data), context, {
    maxTokens: 512,
    temperature: 0.7,
  });
}
