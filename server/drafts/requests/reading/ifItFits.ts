import { anyOf } from '../../../planner/words/plainText';
import said from './ifItFits.json';
import { placeSign } from './markPlaces';
import type { Code } from './orderWords';

const patternsFor = (kind: keyof typeof said) =>
  Object.fromEntries(
    Object.entries(said[kind]).map(([code, words]) => [code, new RegExp(anyOf(words), 'gu')]),
  ) as Record<Code, RegExp>;
const [ifSo, add, room] = [patternsFor('ifSo'), patternsFor('add'), patternsFor('room')];

const addWord: Record<Code, string> = {
  en: 'add',
  de: 'hinzufugen',
  es: 'anadir',
  fr: 'ajouter',
  zh: '添加',
  ja: '追加して',
  ko: '추가',
  ar: 'اضف',
};

/** "Is there room for the tower on Monday? Add it if so" as "the tower on Monday, add": it is added if it fits. */
export function withAdded(text: string, code: Code): string {
  const parts = text.split(/(?<=[?.!؟。])/u);
  const tail = parts.pop() ?? '';
  const rest = parts.join('');
  const isTail = tail.search(ifSo[code]) >= 0 && tail.search(add[code]) >= 0;
  if (!isTail || tail.search(placeSign) >= 0 || rest.search(placeSign) < 0) return text;
  return `${rest.replace(room[code], ' ').replace(/[?.!؟。]/gu, ' ')} ${addWord[code]}`.replace(
    /\s+/g,
    ' ',
  );
}
