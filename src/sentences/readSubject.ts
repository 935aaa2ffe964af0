import type { CommandArgs, VoiceCommandType } from '@/records/voiceCommand';
import { languagesOf } from './languages';
import { plainText, type PlainRequest } from './plainRequest';
import { HERE } from './readArgs';
import { placeAmong } from './tripWish';

/** What is looked for in a town that is named beside it, by the lists of words for it. */
const SOUGHT: [to: VoiceCommandType, lists: string[]][] = [
  ['SearchHotels', ['bed', 'hotel']],
  ['SearchRestaurants', ['eatery', 'cuisine']],
  ['SearchActivities', ['outing', 'todo']],
];

/** What somebody tells who wants an idea for the day: when and where, in what weather, with whom, for what. */
const SITUATION = [['nowish', 'near'], ['mood'], ['person', 'who'], ['outing']];

/**
 * What a request is about whose sentence no rule knows: "I'd kill for a curry in Leeds" looks for a table,
 * "Where has the schedule for Japan gone" for a plan that there is, and "Friends are coming tonight, where do
 * I take them" for ideas. `to` is what it was taken for, and `asked` the part of it that asks.
 */
export function readSubject(
  heard: PlainRequest,
  isRegion: (name: string) => boolean,
  to?: VoiceCommandType,
  asked = heard.text,
): { command: VoiceCommandType; args: CommandArgs } | undefined {
  for (const language of languagesOf(heard.text)) {
    const says = (...lists: string[]) => lists.some((list) => language.list(list).test(heard.text));
    if (says('no', 'past')) continue;
    const region = placeAmong(heard, isRegion);
    if (says('programme')) {
      const isShown =
        says('reveal', 'revealed', 'whatOrWhere') || (!to && !says('planOrder', 'span', 'who'));
      const isOwn = to === 'NavigateToDestination' || (to !== 'WhereAreWeGoing' && says('own'));
      if (isShown && (region || isOwn || (!to && says('reveal'))))
        return { command: 'NavigateToUserTripPreferenceOverview', args: region ? { region } : {} };
    }
    if (to || !language.asks(heard.text)) continue;
    // Nobody eats Thai in "Thailand for two".
    const beside = region ? asked.replace(plainText(region), ' ') : asked;
    const sought = SOUGHT.find(([, lists]) =>
      lists.some((list) => language.list(list).test(beside)),
    );
    if (sought && (region || says('near')) && !says('asking', 'own', 'edit', 'knownStay'))
      return { command: sought[0], args: region ? { region } : HERE };
    const told = SITUATION.filter((lists) => says(...lists)).length;
    if (told > 1 && says('whatOrWhere') && !region && !says('dining', 'span', 'errand'))
      return { command: 'SearchActivities', args: HERE };
  }
  return undefined;
}
