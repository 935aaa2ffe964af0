const COMMAS: Partial<Record<string, string>> = { zh: '、', ja: '、', ar: '، ' };

/** What stands between the parts of a list in a language. */
export const listComma = (language: string | null | undefined): string =>
  COMMAS[language ?? ''] ?? ', ';
