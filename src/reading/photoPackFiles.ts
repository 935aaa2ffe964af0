import { modelManifest, modelSources } from '@/models/manifest/modelManifest';
import { folder } from '@/core/tools/folder';
import type { LargeFile } from '@/core/downloads/largeFiles.types';
import type { ModelFile } from '@/records/modelManifest';
import type { PaddlePack } from './photoEngines';

const placed = ({ file, ...facts }: ModelFile): LargeFile => ({
  ...facts,
  name: file,
  to: `${folder('documents/ocr_models')}/${file}`,
  // These have no second mirror.
  sources: modelSources(`ocr/paddle/v1/${file}`, ['r2']),
});

/** What finds the lines in a photo, for every pack; the reader of this one, and the letters that it knows. */
export function packFiles(pack: PaddlePack): [det: LargeFile, rec: LargeFile, dict: LargeFile] {
  const { rec, dict } = modelManifest.photoPacks[pack];
  return [placed(modelManifest.photoDetector), placed(rec), placed(dict)];
}
