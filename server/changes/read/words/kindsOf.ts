import kinds from './kinds.json';

interface Kind {
  /** As the guide sorts its sights. */
  is?: string[];
  /** Words of their names. */
  named?: string[];
  /** Words of names that nobody calls that, however the guide sorts them: a yacht is no museum. */
  not?: string[];
  /** What the guide says of others that have it as well. */
  told?: string;
  /** How the guide marks sights for those who like it: one of these will do. */
  tags?: string[];
  /** What is meant where there is none. */
  or?: string;
}

const table: Record<string, Kind> = kinds;
const sorts = new Set(Object.entries(table).flatMap(([kind, { named = [] }]) => [kind, ...named]));

const wordsOf = (name: string) => name.toLowerCase().split(/[^\p{L}]+/u);

/** What a sight can be called by: a castle, a tower, or both. */
export function kindsOf(name: string, kind?: string): string[] {
  const words = wordsOf(name);
  // A wall along a street is no gallery, whatever it is called.
  const isOpenAir = kind === 'street';
  // The museum of a cathedral is none.
  const isMuseum = kind === 'museum' || kind === 'gallery';
  // Nobody who asks for a park or a garden means the graves.
  const isGrave = words.some((word) => table.cemetery.named!.includes(word));
  return Object.keys(table).filter((each) => {
    if (isGrave && /^(?:park|garden)$/.test(each)) return false;
    if (isOpenAir && each === 'museum') return false;
    const { is = [], named = [], not = [] } = table[each];
    // The Brooklyn Bridge Park is no bridge, and the Tower Bridge no tower.
    const isNamed =
      !isMuseum && words.some((word, at) => named.includes(word) && !sorts.has(words[at + 1]));
    const isSorted =
      kind !== undefined && is.includes(kind) && !words.some((one) => not.includes(one));
    return isSorted || isNamed;
  });
}

/** "The cathedral museum" */
export const isNamedFor = (name: string, kind: string): boolean =>
  wordsOf(name).some((word) => table[kind]?.named?.includes(word));

/** "The vines and gardens of a palace", "murals on every wall" */
export const isKnownAs = (text: string, kind: string): boolean => {
  const told = table[kind]?.told;
  return !!told && new RegExp(`(?<!\\p{L})(?:${told})(?!\\p{L})`, 'u').test(text);
};

/** "Something for the children", "more culture" */
export const isLikedFor = (tags: string[], kind: string): boolean =>
  !!table[kind]?.tags?.some((tag) => tags.includes(tag));

/** Whether that is what a day can be more or less about, as culture, and nothing that one counts. */
export const isTaste = (kind: string): boolean => !!table[kind]?.tags;

export const orElse = (kind: string): string | undefined => table[kind]?.or;

/** What comes near to it, the nearest first. */
export function elseOf(kind: string): string[] {
  const all = [kind];
  for (let next = orElse(kind); next && !all.includes(next); next = orElse(next)) all.push(next);
  return all.slice(1);
}
