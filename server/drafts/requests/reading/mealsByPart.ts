import { anyOf, plainText } from '../../../planner/words/plainText';
import { asks } from '../words/changeWords';
import { clocksSaid } from '../words/hourAsked';
import { placeSign } from './markPlaces';
import orderWords from './orderWords.json';
import { saysIn, type Code } from './orderWords';

const small = '(?:(?:in the|in|at|on|for|am|a|le|la|au|al|por la|por|de|في|ب) )?';

/**
 * "At noon at one and in the evening at eight" with the names of the meals: nothing else has one hour
 * at noon and another in the evening.
 */
export function mealsByPart(text: string, code: Code): string {
  const noon = new RegExp(
    `(?<!(?:apres|بعد|before|until)[ -])${small}${anyOf(orderWords.noon[code])}`,
    'gu',
  );
  const evening = new RegExp(`${small}${anyOf(orderWords.evening[code])}`, 'gu');
  const rest = text.replace(noon, ' , ');
  const isTwo = rest !== text && clocksSaid(rest).length === 2 && rest.search(evening) >= 0;
  const isNamed = saysIn(code, 'dinner', rest) || text.search(placeSign) >= 0;
  if (!isTwo || isNamed || asks(rest, 'forenoon', 'afternoon', 'cleared')) return text;
  const [lunch, dinner] = [orderWords.lunch, orderWords.dinner].map((word) =>
    plainText(word[code][0]!),
  );
  return text
    .replace(noon, ` ${lunch} `)
    .replace(evening, ` ${dinner} `)
    .replace(/\s+/g, ' ')
    .trim();
}
