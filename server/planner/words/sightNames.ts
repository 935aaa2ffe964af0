import names from './sightNames.json';

/** What travellers call a famous sight in their own languages. */
export const otherNamesOf = (name: string): string[] =>
  Object.hasOwn(names, name) ? names[name as keyof typeof names] : [];
