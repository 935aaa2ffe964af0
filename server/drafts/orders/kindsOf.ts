import kinds from './kinds.json';

interface Kind {
  /** As the guide sorts its sights. */
  is?: string[];
  /** Words of their names. */
  named?: string[];
  /** What is meant where there is none. */
  or?: string;
  /** "A bar" is meant, also where nobody says "a". */
  isAny?: boolean;
}

const table: Record<string, Kind> = kinds;

/** What a sight can be called by: a castle, a tower, or both. */
export function kindsOf(name: string, kind?: string): string[] {
  const words = name.toLowerCase().split(/[^\p{L}]+/u);
  // The museum of a cathedral is none.
  const isMuseum = kind === 'museum' || kind === 'gallery';
  return Object.keys(table).filter((each) => {
    const { is = [], named = [] } = table[each]!;
    const isNamed = !isMuseum && named.some((word) => words.includes(word));
    return (kind !== undefined && is.includes(kind)) || isNamed;
  });
}

/** "The cathedral museum" */
export const isNamedFor = (name: string, kind: string): boolean => kindsOf(name).includes(kind);

/** Of several churches, "the abbey" is the one that is called so. */
export const isCalled = (name: string, said: string, kind: string): boolean =>
  said !== kind &&
  !!table[kind]?.named?.includes(said) &&
  name
    .toLowerCase()
    .split(/[^\p{L}]+/u)
    .includes(said);

export const orElse = (kind: string): string | undefined => table[kind]?.or;
