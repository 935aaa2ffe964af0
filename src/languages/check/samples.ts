/** A recording, and what is spoken in it. */
export interface Sample {
  file: string;
  /** As the app names the language. */
  lang: string;
  /** Such as "en-IN", where that matters. */
  locale?: string;
}

/** Either one recording, or the texts that were read out: the first one is in "ja_0.wav". */
type Item = Sample & { texts?: string[] };

export function manifestEntries(manifest: unknown): Sample[] {
  if (!Array.isArray(manifest)) throw new Error('manifest.json is not an array');
  return (manifest as Item[]).flatMap(({ file, lang, locale, texts }) =>
    texts
      ? texts.map((_, place) => ({ file: `${lang}_${place}.wav`, lang, locale }))
      : [{ file, lang, locale }],
  );
}

/** The app's own models, and the phone's recogniser with an installed pack. */
export const STT_CHECK_ENGINES = ['sherpa', 'platform-file'] as const;
export type SttCheckEngine = (typeof STT_CHECK_ENGINES)[number];

export const listOf = (text = ''): string[] =>
  text
    .split(',')
    .map((part) => part.trim())
    .filter(Boolean);

/** All of them when none is named. */
export function parseEngines(text?: string): SttCheckEngine[] {
  const named = listOf(text);
  const known = STT_CHECK_ENGINES as readonly string[];
  const unknown = named.filter((name) => !known.includes(name));
  if (unknown.length)
    throw new Error(`unknown engines ${unknown.join(', ')} (use ${known.join(', ')})`);
  return named.length ? (named as SttCheckEngine[]) : [...STT_CHECK_ENGINES];
}
