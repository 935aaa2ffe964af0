/** "y", and "e" before the same sound: "francés e inglés", but "agua y hielo". */
export const spanishAnd = (next: unknown): string =>
  /^h?[ií](?![aeou])/i.test(String(next).replace(/^[^\p{L}]+/u, '')) ? 'e' : 'y';
