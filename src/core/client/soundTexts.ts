/** What these hold is a text in every answer. */
const TEXTS =
  /^(\w+_)?(name|title|body|description|text|label|note|city|country|region|date|url|token|currency|slug|icon)$|_(at|on|address|mode)$|^(about|checkin|checkout|details|highlights|knowledge|reasons?|summary|tips)$/;
const LISTS = /^(\w+_)?(tags|codes|experiences)$|^(differences|highlights)$/;

const isObject = (value: unknown): value is Record<string, unknown> =>
  value !== null && typeof value === 'object' && !Array.isArray(value);

/**
 * Some answers have a record of their own under such a name: a text with its marks, a reason with its
 * kind, what a run has done in counts, and the details of many places by their ids.
 */
const PARTS = ['text', 'kind', 'kept', 'updated', 'added', 'retired', 'failed'];
const isMeant = (value: Record<string, unknown>): boolean => {
  const parts = Object.values(value);
  return PARTS.some((name) => name in value) || (parts.length > 0 && parts.every(isObject));
};

/** The tags of some trips come as the text of a list: '["diving","art"]'. */
function listIn(text: string): unknown[] {
  try {
    const list: unknown = JSON.parse(text);
    return Array.isArray(list) ? list : [];
  } catch {
    return [];
  }
}

/**
 * No screen can draw an object, and most fail at the try: where an answer holds one in place of a
 * text, there is none. Changes the answer itself.
 */
export function soundTexts<T>(answer: T): T {
  if (Array.isArray(answer)) answer.forEach(soundTexts);
  else if (isObject(answer))
    for (const [name, value] of Object.entries(answer)) {
      const fields: Record<string, unknown> = answer;
      if (name === 'focus_tags' && typeof value === 'string') fields[name] = listIn(value);
      if (typeof value !== 'object') continue;
      if (Array.isArray(value) && LISTS.test(name))
        fields[name] = value.filter((one) => !isObject(one));
      else if (isObject(value) && TEXTS.test(name) && !isMeant(value)) fields[name] = '';
      else soundTexts(value);
    }
  return answer;
}
