import { modelManifest, modelSources, type SpeechModelId } from '@/models/manifest/modelManifest';
import { folder } from '@/core/tools/folder';
import type { Model } from '@/models/model.types';
import { files } from '@/platform/files/files';
import type { ModelFile } from '@/records/modelManifest';

export type { SpeechModelId };

/** The model of many languages hears some of them only with a graph of their words. */
export type GraphId = `graph:${string}`;

/** The best known first. */
export const SPEECH_MODELS: readonly SpeechModelId[] = [
  'sense-voice',
  'whisper-small',
  'whisper-small-sw',
  'omnilingual',
];

/** Graphs fit one build of the omnilingual model: another one brings another version. */
const GRAPH_VERSION = 'v1';
const GRAPHS = 'omnilingual-graphs';
const FOLDER = folder('documents/asr_models');

const place = <Id extends string>(
  id: Id,
  path: string,
  remote: string,
  list: readonly ModelFile[],
): Model<Id> => ({
  id,
  name: id,
  folder: `${FOLDER}/${path}`,
  files: list.map(({ file, ...facts }) => ({
    ...facts,
    name: file,
    to: `${FOLDER}/${path}/${file}`,
    sources: modelSources(`asr/v1/${remote}/${file}`),
  })),
});

export const speechModelOf = (id: SpeechModelId) => place(id, id, id, modelManifest.speech[id]);

export const graphOf = (language: string) =>
  place<GraphId>(
    `graph:${language}`,
    `${GRAPHS}/${GRAPH_VERSION}/${language}`,
    `${GRAPHS}/${language}`,
    [modelManifest.speechGraphs[language]],
  );

/** Removes graphs that were made for another build of the model. */
export async function removeOldGraphs(isWanted: boolean): Promise<void> {
  const versions = await files.list(`${FOLDER}/${GRAPHS}`).catch(() => []);
  for (const version of versions) {
    if (isWanted && version === GRAPH_VERSION) continue;
    console.log(`[SpeechModels] Removing Omnilingual graphs built for another model (${version})`);
    await files.remove(`${FOLDER}/${GRAPHS}/${version}`).catch(() => undefined);
  }
}
