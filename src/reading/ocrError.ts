import type { PaddlePack } from './photoEngines';

type OcrErrorKind = 'unsupported' | 'unavailable' | 'needs_download' | 'not_ready' | 'failed';

/** Why a photo wasn't read, where the traveller can do something about it. */
export class OcrError extends Error {
  override name = 'OcrError';

  constructor(
    readonly kind: OcrErrorKind,
    message: string,
    /** What is to be downloaded. */
    readonly pack?: PaddlePack,
    readonly bytes?: number,
  ) {
    super(message);
  }
}
