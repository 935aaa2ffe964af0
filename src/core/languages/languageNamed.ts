import { plainText } from '@/sentences/plainRequest';

import { LANGUAGE_CATALOG } from './languageCatalog';
import table from './languageNames.json';

const names: Record<string, Record<string, string> | undefined> = table;
const OTHER_NAMES: Record<string, string> = { mandarin: 'zh', farsi: 'fa', tagalog: 'tl' };

/** In Chinese, Japanese and Korean, a language is its country with one of these. */
const ENDINGS = ['', '语', '文', '어'];

const plain = (name: string) => plainText(name).replace(/^ال/, '');

/** The language of the catalogue that a traveller speaks of, in whichever language they do. */
export function languageNamed(words: string): string | undefined {
  const said = ENDINGS.map((ending) => plain(words) + ending);
  const found = LANGUAGE_CATALOG.find(({ code, name, nativeName }) =>
    [name, nativeName, ...Object.values(names[code] ?? {})].some((one) =>
      said.includes(plain(one)),
    ),
  );
  return found?.code ?? OTHER_NAMES[plain(words)];
}
