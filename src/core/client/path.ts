type Value = string | number;

/** A text that was cut may end with half an emoji, which can't be encoded. */
export const encodePart = (value: Value | boolean): string =>
  encodeURIComponent(String(value).replace(/[\ud800-\udfff]/gu, ''));

/**
 * Builds a backend path from values that may come from links. Each value stays one segment, so
 * none can turn a signed-in request to another endpoint. After a "?" any text may stand.
 */
export function apiPath(parts: TemplateStringsArray, ...values: Value[]): string {
  return parts.reduce((path, part, i) => {
    const value = String(values[i - 1] ?? '');
    const inQuery = path.includes('?');
    if (!inQuery && /^\.{0,2}$/.test(value)) throw new Error('This address is not valid');
    return path + encodePart(value) + part;
  });
}
