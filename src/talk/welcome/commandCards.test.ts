/*
 * Sends the example of each card, in each locale, through matchRequest and expects the card's own
 * command back.
 */
import { LOCALE_CODES } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import { matchRequest } from '@/sentences/matchRequest';

import { COMMAND_CATEGORIES } from './commandCards';
import './commandCardTexts';

const cards = COMMAND_CATEGORIES.flatMap(({ commands }) => [...commands]);

test.each(LOCALE_CODES)('every example in %s asks for what its card says', (locale) => {
  const examples = cards.map(({ id, command }) => ({
    said: textIn(locale, `voiceCommands.example_${id}`),
    command,
  }));
  // Comparing whole lists shows all the mismatches of a locale at once, each beside its text.
  expect(examples.map(({ said }) => ({ said, command: matchRequest(said).command }))).toEqual(
    examples,
  );
});
