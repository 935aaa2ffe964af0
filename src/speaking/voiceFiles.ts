import type { LargeFile } from '@/core/downloads/largeFiles.types';
import { missingFiles } from '@/core/downloads/largeFiles';
import { modelManifest, modelSources } from '@/models/manifest/modelManifest';
import { unpackArchive } from '@/platform/files/archive';
import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';
import type { Model } from '@/models/model.types';
import type { ModelFile } from '@/records/modelManifest';
import { VOICE_VERSIONS, type VoiceVersion } from './voiceCatalog';

const FOLDER = folder('documents/tts_voices');
const SOUNDS = 'espeak-ng-data';

/** What the engine is given: everything that one version needs lies in its folder. */
export const versionFolder = (version: VoiceVersion): string => `${FOLDER}/${version}`;

/** The engine looks for one list of words. It's written last: with it, a version is complete. */
const wordsOf = (version: VoiceVersion) => `${versionFolder(version)}/lexicon.txt`;

const place = (facts: ModelFile, to: string): LargeFile => ({
  ...facts,
  name: facts.file,
  to,
  sources: modelSources(`tts/${facts.file}`),
});

/** "model-v1.1.onnx" is "model.onnx" to the engine. */
const versionFiles = (version: VoiceVersion): LargeFile[] =>
  modelManifest.voices[version].map((facts) =>
    place(facts, `${versionFolder(version)}/${facts.file.replace(`-${version}`, '')}`),
  );

/** Both versions take their own copies of these, as the engine knows only one folder. */
const dataFiles = (): LargeFile[] =>
  modelManifest.voiceData.map((facts) => place(facts, `${FOLDER}/data/${facts.file}`));

const total = (list: readonly { bytes: number }[]) =>
  list.reduce((sum, { bytes }) => sum + bytes, 0);

const exists = async (path: string) => (await files.info(path)).exists;

const isComplete = async (version: VoiceVersion): Promise<boolean> =>
  (await exists(wordsOf(version))) && !(await missingFiles(versionFiles(version))).length;

/** Puts the data beside a version whose own files have arrived. */
async function complete(version: VoiceVersion): Promise<void> {
  const folder = versionFolder(version);
  const unpacked = `${FOLDER}/unpacked`;
  const words: string[] = [];
  await files.remove(wordsOf(version));
  await files.remove(unpacked);
  for (const { name, to } of dataFiles()) {
    if (name.endsWith('.txt')) words.push(await files.readText(to));
    else if (name.endsWith('.fst'))
      await files.write(`${folder}/${name}`, await files.readBytes(to));
    else await unpackArchive(to, unpacked);
  }
  await files.remove(`${folder}/${SOUNDS}`);
  await files.move(`${unpacked}/${SOUNDS}`, `${folder}/${SOUNDS}`);
  await files.remove(unpacked);
  const unfinished = `${folder}/words.part`;
  await files.write(unfinished, words.join('\n'));
  await files.move(unfinished, wordsOf(version));
}

/** Each version is one model. The last one to be made takes the data away. */
export const voicesOf = (version: VoiceVersion): Model<VoiceVersion> => ({
  id: version,
  name: `Voices ${version}`,
  folder: versionFolder(version),
  files: [...versionFiles(version), ...dataFiles()],
  making: {
    isMade: () => isComplete(version),
    async make(check) {
      check();
      await complete(version);
      const whole = await Promise.all(VOICE_VERSIONS.map(isComplete));
      if (!whole.includes(false)) await files.remove(`${FOLDER}/data`);
    },
    // Unpacked and copied, it takes about twice as much.
    bytes: 2 * total(modelManifest.voiceData),
  },
});

export const removePack = (): Promise<void> => files.remove(FOLDER);

/** In bytes, with what has arrived of an unfinished download. */
export async function packSize(path = FOLDER): Promise<number> {
  const { exists: isThere, isDirectory, size } = await files.info(path);
  if (!isThere || !isDirectory) return isThere ? size : 0;
  const sizes = await Promise.all(
    (await files.list(path)).map((name) => packSize(`${path}/${name}`)),
  );
  return sizes.reduce((sum, one) => sum + one, 0);
}
