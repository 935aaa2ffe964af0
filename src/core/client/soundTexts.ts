/** What these hold is a text or a list of texts in every answer. */
const TEXTS =
  /^(\w+_)?(name|title|body|description|text|label|note|city|country|region|date|url|token|currency|slug|tags|codes)$|_at$|^highlights$/;

const isObject = (value: unknown): value is Record<string, unknown> =>
  value !== null && typeof value === 'object' && !Array.isArray(value);

/** Places are searched for by a service that packs its texts once more. */
const isPacked = (value: object) => 'text' in value && typeof value.text === 'string';

/**
 * No screen can draw an object, and most fail at the try: where an answer holds one in place of a
 * text, there is none. Changes the answer itself.
 */
export function soundTexts<T>(answer: T): T {
  if (Array.isArray(answer)) answer.forEach(soundTexts);
  else if (isObject(answer))
    for (const [name, value] of Object.entries(answer)) {
      if (typeof value !== 'object') continue;
      const fields: Record<string, unknown> = answer;
      if (!TEXTS.test(name)) soundTexts(value);
      else if (Array.isArray(value)) fields[name] = value.filter((one) => !isObject(one));
      else if (isObject(value) && !isPacked(value)) fields[name] = '';
    }
  return answer;
}
