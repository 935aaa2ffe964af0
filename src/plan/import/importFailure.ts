import { failureOf, isPassing } from '@/core/client/failure';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';

import { ImportProblem } from './files/importProblem';

import './files/fileTexts';
import './importTexts';

/** Shown in English in every language: jokes don't travel. */
const RATE_LIMIT_JOKES = [
  'Whoa there, speed racer! Our servers need a coffee break too',
  'Slow down a little! Even the internet has speed limits',
  'Easy there, tiger! Our hamsters can only spin the wheel so fast',
  "Hold your horses! We're planning trips, not running a marathon",
  "Chill pill time! Rome wasn't built in a day, and neither are trips",
  'Timeout! Even travel planners need a moment to catch their breath',
  'Patience, young grasshopper. Good trips take time to brew',
  'Our AI is doing yoga. Please wait while it finds inner peace',
];

const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');

/** Why what a traveller has from elsewhere became no trip. */
export function importFailureText(
  error: unknown,
  locale: LocaleCode,
  random: () => number = Math.random,
): string {
  if (error instanceof ImportProblem) return textIn(locale, error.text, error.parameters);
  const failure = failureOf(error);
  const { status, code, data, message: said } = failure;
  if (status === 401) return textIn(locale, 'trip.import_login_required');
  if (status === 429) return RATE_LIMIT_JOKES[Math.floor(random() * RATE_LIMIT_JOKES.length)];
  if (!code && isPassing(failure)) return getNetworkErrorMessage(error);
  if (!code) return said || textIn(locale, 'trip.import_error.unknown');
  const known = (key: string) => {
    const text = textIn(locale, key);
    return text === key ? '' : text;
  };
  return (
    (code === 'not_travel_content' &&
      known(`trip.import_error.category.${textOf(data.category)}`)) ||
    known(`trip.import_error.${code}`) ||
    said ||
    textIn(locale, 'trip.import_error.unknown')
  );
}
