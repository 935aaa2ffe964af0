import type { LargeFile } from '@/core/downloads/largeFiles.types';
import { modelManifest, modelSources } from '@/core/downloads/models/modelManifest';
import { folder } from '@/core/tools/folder';
import type { ModelFile } from '@/records/modelManifest';
import type { PaddlePack } from '../languages/photoEngines';

/** Finds the lines in a photo, for every pack. */
export const PADDLE_DET = modelManifest.photoDetector;
export const PADDLE_PACK_FILES = modelManifest.photoPacks;

const placed = ({ file, ...facts }: ModelFile): LargeFile => ({
  ...facts,
  name: file,
  to: `${folder('documents/ocr_models')}/${file}`,
  // These have no second mirror.
  sources: modelSources(`ocr/paddle/v1/${file}`, ['r2']),
});

export const detector = placed(PADDLE_DET);

/** The reader of a pack and the letters that it knows. */
export const ownFiles = (pack: PaddlePack): [rec: LargeFile, dict: LargeFile] => {
  const { rec, dict } = PADDLE_PACK_FILES[pack];
  return [placed(rec), placed(dict)];
};
