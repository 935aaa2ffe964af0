import { readAllergens, type MenuAllergen } from './allergens';
import { linesOf, withoutMarks, withoutPrefixes, withoutQuotes } from './answerText';

export interface ContextualResponse {
  translatedText: string;
  description?: string;
  ingredients?: string[];
  allergens?: MenuAllergen[];
}

interface Asked {
  /** The text that was translated. */
  source?: string;
  /** The language that names the allergens. */
  target?: string;
  /** No field but the translation was asked for: what looks like one belongs to the text. */
  nameOnly?: boolean;
}

export const isTemplatePlaceholder = (text: string): boolean => /^<[^<>]+>$/.test(text.trim());

const FIELD = 'Translation|Description|Ingredients|Contains|May contain';
const LABEL = new RegExp(`^[ \\t#-]*(${FIELD})[ \\t]*[:：]`, 'gim');
/** A field that the model began in the middle of a line. */
const INLINE = new RegExp(`(?<=\\S)[ \\t]+(?=(?:${FIELD}):)`, 'g');
const WARNING = /(?<!\p{L})(?:contains|may contain)\s*[:：]/giu;

/** Each field's text up to the next one, so that an empty field takes nothing from its neighbour. */
function fieldsOf(text: string) {
  const labels = [...text.matchAll(LABEL)];
  return labels.map((label, i) => ({
    name: label[1].toLowerCase(),
    value: text.slice(label.index + label[0].length, labels[i + 1]?.index).trim(),
  }));
}

const valueOf = (fields: ReturnType<typeof fieldsOf>, name: string) =>
  fields.find((field) => field.name === name)?.value ?? '';

/** A list may have a line for each item. It ends with its paragraph. */
const listOf = (value: string) => {
  const list = value.split(/\n\s*\n/)[0];
  return isTemplatePlaceholder(list) ? '' : list;
};

/** Models repeat words of the form in their lists. */
const FORM_WORDS =
  /\[[^\]]*\]|potential\s*(?:allergens?|cross-contaminants?)|cross-contaminants?|\bor\s+["']?none["']?|\bunspecified\b|\bother\s+potential\b/gi;

const readIngredients = (value: string): string[] =>
  listOf(value)
    .replace(FORM_WORDS, '')
    .split(/[,，、،\n]/)
    .map((item) => item.replace(/^\s*[-•]\s*/, '').trim())
    .filter((item) => item && !/^(?:none|n\/a)\.?$/i.test(item));

/** Every warning of the answer counts, wherever it stands. */
function allergensOf(text: string, target: string): MenuAllergen[] {
  const fields = fieldsOf(text.replace(WARNING, '\n$&'));
  const lists = (name: string, level: MenuAllergen['level']) =>
    fields
      .filter((field) => field.name === name)
      .map(({ value }) => ({ list: listOf(value), level }));
  return readAllergens(
    [...lists('contains', 'contains'), ...lists('may contain', 'may_contain')],
    target,
  );
}

/** An answer without fields: all of it is the translation. */
export const readPlainAnswer = (answer: string, source = ''): string =>
  withoutQuotes(withoutPrefixes(withoutMarks(answer, source), source), source) || answer.trim();

const some = <T extends { length: number }>(value: T) => (value.length ? value : undefined);

export function parseContextualResponse(
  answer: string,
  { source = '', target = 'en', nameOnly = false }: Asked = {},
): ContextualResponse {
  let text = withoutMarks(answer, source).replaceAll('**', '').trim();
  if (!/[:：]/.test(source)) text = text.replace(INLINE, '\n');
  if (!valueOf(fieldsOf(text), 'translation')) text = text.replace(/translation\s*:/i, '\n$&');
  const fields = fieldsOf(text);
  if (!fields.some(({ name }) => name === 'translation'))
    return { translatedText: readPlainAnswer(answer, source) };

  const own = (value: string, lines: number) => {
    const kept = withoutQuotes(linesOf(value).slice(0, lines).join('\n'), source);
    return isTemplatePlaceholder(kept) ? '' : kept;
  };
  const room = Math.max(1, linesOf(source).length);
  const translation = nameOnly
    ? text.slice(text.search(/translation\s*[:：]/i)).replace(/^.*?[:：]/, '')
    : valueOf(fields, 'translation');
  return {
    translatedText: own(translation, room),
    description: some(own(valueOf(fields, 'description'), 1)),
    ingredients: some(readIngredients(valueOf(fields, 'ingredients'))),
    allergens: some(allergensOf(text, target)),
  };
}
