/** Marks that one map writes in a street's name and another leaves out. */
const MARKS = /[\s\-\u2010-\u2015.・·]/g;

const plain = (name: string) => name.toLowerCase().replace(MARKS, '');

export const sameStreet = (a: string | null, b: string | null): boolean =>
  a === b || (!!a && !!b && plain(a) === plain(b));
