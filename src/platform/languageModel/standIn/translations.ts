import { findDish, isInBook, saySame, translate } from './phraseBook';

const TO = /\bTranslate\b[^.]*? (?:in)?to ([A-Z]\p{L}+)/u;
const FROM = /\b(?:from|this|menu written in) ([A-Z]\p{L}+)/u;

/** What signs mean to whoever stands before them. */
const MEANINGS: Partial<Record<string, string>> = {
  'No entry': 'Nobody may go in here.',
  'No smoking': 'Smoking isn’t allowed here.',
  'Emergency exit': 'The way out when there is danger.',
  'Beach closed': 'Nobody may go into the water here.',
  'Strong currents today': 'The water can carry swimmers away.',
};

/** An instruction, and the text that it is about. */
export interface Task {
  instruction: string;
  text: string;
}

function answerTranslation({ instruction, text }: Task): string | null {
  const to = TO.exec(instruction)?.[1];
  if (!to) return null;
  const from = FROM.exec(instruction)?.[1];
  const cells = instruction.includes('" | "') ? text.split(' | ') : [text];
  const translation = cells.map((cell) => translate(cell, from, to)).join(' | ');
  if (!/^Translation:/m.test(instruction)) return translation;
  const answer = `Translation: ${translation}`;
  if (/^Ingredients:/m.test(instruction)) return `${answer}\n${detailsOf(text, to)}`;
  if (!/^Description:/m.test(instruction)) return answer;
  const meaning = MEANINGS[translate(text, undefined, 'English')];
  return `${answer}\nDescription: ${meaning ? translate(meaning, 'English', to) : ''}`;
}

function detailsOf(text: string, language: string): string {
  const dish = findDish(text);
  // A heading or a drink; of what it doesn't know, it says nothing.
  const none = isInBook(text) ? ' none' : '';
  if (!dish) return `Description:\nIngredients:\nContains:${none}\nMay contain:${none}`;
  const inLanguage = (what: string) => translate(what, 'English', language);
  return [
    `Description: ${inLanguage(dish.description)}`,
    `Ingredients: ${dish.made.split(', ').map(inLanguage).join(', ')}`,
    `Contains: ${dish.contains || 'none'}`,
    `May contain: ${dish.mayContain || 'none'}`,
  ].join('\n');
}

function answerDetails({ instruction, text }: Task): string | null {
  const [, name, language] = /^This menu item is "(.*)" in ([A-Z]\p{L}+)/u.exec(instruction) ?? [];
  return language ? detailsOf(findDish(text) ? text : name, language) : null;
}

function answerMenuCheck({ instruction }: Task): string | null {
  const form = /^Source \((\p{L}+)[^)]*\): (.*)\nTranslation \((\p{L}+)[^)]*\): (.*)\nIs the/su;
  const [, from, text, to, name] = form.exec(instruction) ?? [];
  if (!to) return null;
  const better = translate(text, from, to);
  return saySame(better, name) ? 'OK' : `WRONG: ${better}`;
}

function answerSameMeaning({ instruction }: Task): string | null {
  const [, a, b] = /^A: (.*)\nB: (.*)\nDo A and B say/s.exec(instruction) ?? [];
  if (b === undefined) return null;
  return saySame(a, b) ? 'SAME' : 'DIFFERENT';
}

function answerContentType({ instruction, text }: Task): string | null {
  if (!instruction.includes('Reply with one word only: menu, sign')) return null;
  const lines = text.split('\n');
  if (
    lines.some((line) => findDish(line)) ||
    lines.filter((line) => /\d[.,]\d\d/.test(line)).length > 1
  )
    return 'menu';
  if (text.length > 200) return 'document';
  return lines.length <= 6 ? 'sign' : 'general';
}

/** The answer to whatever translations ask for; null when it is something else. */
export const answerAsTranslator = (task: Task): string | null =>
  answerSameMeaning(task) ??
  answerMenuCheck(task) ??
  answerContentType(task) ??
  answerDetails(task) ??
  answerTranslation(task);
