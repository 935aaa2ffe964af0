const CODE = 'sherpa-model-load-failed';
const LONGEST = 160;
/** An absolute path of two names or more; its last one is the second group. */
const PATHS = /(^|[\s'"(=])(?:file:\/\/)?(?:\/[^\s/'"()]+)+\/([^\s/'"()]+)/g;

/** Why a model didn't load, short enough to be shown: files without their folders. */
export function loadErrorDetail(error: unknown): string {
  const message = error instanceof Error ? error.message : typeof error === 'string' ? error : '';
  const detail = message
    .replace(/^\s*Error:\s*/, '')
    .replace(PATHS, '$1$2')
    .replace(/\s+/g, ' ')
    .trim();
  if (detail.length > LONGEST) return `${detail.slice(0, LONGEST - 3)}…`;
  return detail || 'unknown error';
}

/** An own model that is on the phone didn't load, also when it was tried again. */
export class SherpaModelLoadError extends Error {
  readonly code = CODE;
  constructor(
    readonly language: string,
    readonly detail: string,
  ) {
    super(`Speech model for ${language} did not load: ${detail}`);
    this.name = 'SherpaModelLoadError';
  }
}

export const isSherpaModelLoadError = (error: unknown): error is SherpaModelLoadError =>
  (error as SherpaModelLoadError | null)?.code === CODE;
