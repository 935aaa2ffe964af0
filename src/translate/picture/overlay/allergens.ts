import type { TranslatedTextBlock } from '@/translate/kept/pictureResult.types';

interface AllergenFacts {
  /** What its words and the assistant name. There may be more: nobody has asked the kitchen. */
  contains: string[];
  /** What is said where nothing is named. */
  caution: 'allergens_unchecked' | 'allergens_unknown' | null;
}

/** What is known of a dish's allergens: null for what isn't a dish. No dish ever looks free of them. */
export function allergenFacts(block: TranslatedTextBlock): AllergenFacts | null {
  const { allergens = [], allergenCheck } = block;
  const contains = allergens.filter(({ level }) => level === 'contains').map(({ name }) => name);
  if (!allergenCheck && !contains.length) return null;
  if (contains.length) return { contains, caution: null };
  const isChecked = allergenCheck === 'checked';
  return { contains, caution: isChecked ? 'allergens_unknown' : 'allergens_unchecked' };
}
