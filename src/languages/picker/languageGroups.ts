import {
  getLanguagesByRegion,
  getPopularLanguages,
  type LanguageEntry,
  type LanguageRegion,
  searchLanguages,
  TRANSLATION_LANGUAGES,
} from '@/core/languages/languageCatalog';
import { languageName } from '@/core/languages/languageNames';

interface LanguageGroup {
  /** None for what was searched for. */
  region?: LanguageRegion;
  languages: LanguageEntry[];
}

/** What a picker shows: the popular ones ahead of the others, and all that match while one searches. */
export function languageGroups(query: string, exclude?: string) {
  const isOffered = ({ code }: LanguageEntry) => code !== exclude;
  const wanted = query.trim().toLowerCase();
  if (!wanted) {
    const groups = [...getLanguagesByRegion()].map(([region, languages]) => ({
      region,
      languages: languages.filter((entry) => isOffered(entry) && !entry.popular),
    }));
    return {
      popular: getPopularLanguages().filter(isOffered),
      groups: groups.filter(({ languages }) => languages.length > 0) as LanguageGroup[],
    };
  }
  // Travellers write a language as they call it themselves, too.
  const found = new Set(searchLanguages(wanted));
  const all = TRANSLATION_LANGUAGES.filter(
    (entry) => found.has(entry) || languageName(entry.code).toLowerCase().includes(wanted),
  ).filter(isOffered);
  const others = all.filter(({ popular }) => !popular);
  return {
    popular: all.filter(({ popular }) => popular),
    groups: (others.length ? [{ languages: others }] : []) as LanguageGroup[],
  };
}
