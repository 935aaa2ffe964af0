import names from './arabicNames.json';

const startsWithLam = new RegExp(`^(?:${names.join('|')})(?![\\u0620-\\u06ff])`);

/**
 * The name behind an Arabic "to", which is written together with it: "للمطار" leads to "المطار".
 * `before` is what stands in front of the name.
 */
export function afterTo(before: string, name: string): string {
  if (!/(?<![\u0620-\u06ff])ل$/.test(before)) return name;
  // "خذني لندن"
  if (startsWithLam.test(`ل${name}`)) return `ل${name}`;
  return name.startsWith('ل') && !startsWithLam.test(name) ? `ا${name}` : name;
}
