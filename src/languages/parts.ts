/*
 * Gives photo packs and speech models one common shape, so that a caller can size, watch and fetch
 * either without knowing its family. Each Part holds no state of its own and asks its model family
 * anew at every call.
 */
import type { SpeechPartId } from '@/hearing/models/speechModels';
import { speechModels } from '@/hearing/models/speechModels';
import type { DownloadOptions, ModelState } from '@/models/model.types';
import type { ModelFamily } from '@/models/modelFamily';
import { paddleOcrModels } from '@/reading/paddleOcrModels';
import type { PaddlePack } from '@/reading/photoEngines';

/** Something to download that makes a language work without a network. */
export interface Part {
  key: string;
  /** What is still to be fetched of it. */
  bytes: () => number;
  state: () => ModelState;
  ensure: (options: DownloadOptions) => Promise<void>;
}

/**
 * Tying both arguments to the same Id keeps a speech id from being paired with the photo family.
 */
const partOf = <Id extends string>(
  family: Pick<ModelFamily<Id>, 'missingBytes' | 'state' | 'ensure'>,
  id: Id,
): Part => ({
  key: id,
  // The family counts for a list of ids, so a single one is wrapped.
  bytes: () => family.missingBytes([id]),
  state: () => family.state(id),
  ensure: (options) => family.ensure(id, options),
});

export const packPart = (pack: PaddlePack): Part => partOf(paddleOcrModels, pack);
export const speechPart = (id: SpeechPartId): Part => partOf(speechModels, id);
