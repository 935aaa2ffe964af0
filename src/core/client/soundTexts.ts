/** What these hold is a text in every answer. */
const TEXTS =
  /^(\w+_)?(name|title|body|description|text|label|note|city|country|region|date|url|token|currency|slug|icon)$|_(at|on|address|mode)$|^(details|reasons|knowledge|tips)$/;
const LISTS = /^(\w+_)?(tags|codes)$|^highlights$/;

const isObject = (value: unknown): value is Record<string, unknown> =>
  value !== null && typeof value === 'object' && !Array.isArray(value);

/** One service packs its texts once more, and the details of many places come as one record. */
const isMeant = (value: Record<string, unknown>): boolean => {
  const parts = Object.values(value);
  return typeof value.text === 'string' || (parts.length > 0 && parts.every(isObject));
};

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
      if (Array.isArray(value) && LISTS.test(name))
        fields[name] = value.filter((one) => !isObject(one));
      else if (isObject(value) && TEXTS.test(name) && !isMeant(value)) fields[name] = '';
      else soundTexts(value);
    }
  return answer;
}
