import type { TranslatedTextBlock } from '@/translate/kept/pictureResult.types';

interface AllergenFacts {
  /** What the dish surely contains. */
  contains: string[];
  /** What else has to be said, or null when the names say it all. */
  caution: 'allergens_unchecked' | 'allergens_others_unchecked' | 'allergens_unknown' | null;
}

/** What is known of a dish's allergens: null for what isn't a dish. No dish ever looks free of them. */
export function allergenFacts(block: TranslatedTextBlock): AllergenFacts | null {
  const { allergens = [], allergenCheck } = block;
  const contains = allergens.filter(({ level }) => level === 'contains').map(({ name }) => name);
  if (!allergenCheck && !contains.length) return null;
  if (allergenCheck === 'checked')
    return { contains, caution: contains.length ? null : 'allergens_unknown' };
  return {
    contains,
    caution: contains.length ? 'allergens_others_unchecked' : 'allergens_unchecked',
  };
}
