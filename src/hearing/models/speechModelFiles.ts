import type { LargeFile } from '@/core/downloads/largeFiles.types';
import {
  modelManifest,
  modelSources,
  type SpeechModelId,
} from '@/core/downloads/models/modelManifest';
import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';
import type { ModelFile } from '@/records/modelManifest';

export type { SpeechModelId };

/** The best known first. */
export const SPEECH_MODELS: readonly SpeechModelId[] = [
  'sense-voice',
  'whisper-small',
  'whisper-small-sw',
  'omnilingual',
];
export const SPEECH_MODEL_FILES = modelManifest.speech;
export const OMNILINGUAL_GRAPHS = modelManifest.speechGraphs;

/** Graphs fit one build of the omnilingual model: another one brings another version. */
const GRAPH_VERSION = 'v1';
const GRAPHS = 'omnilingual-graphs';
const FOLDER = folder('documents/asr_models');
export const GRAPH_FOLDER = `${FOLDER}/${GRAPHS}`;

const place = (folder: string, remote: string, { file, ...facts }: ModelFile): LargeFile => ({
  ...facts,
  name: file,
  to: `${folder}/${file}`,
  sources: modelSources(`asr/v1/${remote}/${file}`),
});

/** What is downloaded and removed as one. */
export interface SpeechItem {
  list: 'models' | 'graphs';
  id: string;
  /** As the log calls it. */
  name: string;
  folder: string;
  bytes: number;
  files: () => LargeFile[];
}

const total = (list: readonly ModelFile[]) => list.reduce((sum, { bytes }) => sum + bytes, 0);

export const modelItem = (id: SpeechModelId): SpeechItem => ({
  list: 'models',
  id,
  name: id,
  folder: `${FOLDER}/${id}`,
  bytes: total(SPEECH_MODEL_FILES[id]),
  files: () => SPEECH_MODEL_FILES[id].map((file) => place(`${FOLDER}/${id}`, id, file)),
});

export function graphItem(language: string): SpeechItem {
  const folder = `${GRAPH_FOLDER}/${GRAPH_VERSION}/${language}`;
  const graph = OMNILINGUAL_GRAPHS[language];
  return {
    list: 'graphs',
    id: language,
    name: `Omnilingual graph ${language}`,
    folder,
    bytes: graph.bytes,
    files: () => [place(folder, `${GRAPHS}/${language}`, graph)],
  };
}

/** Removes graphs that were made for another build of the model. */
export async function removeOldGraphs(isWanted: boolean): Promise<void> {
  const versions = await files.list(GRAPH_FOLDER).catch(() => []);
  for (const version of versions) {
    if (isWanted && version === GRAPH_VERSION) continue;
    console.log(`[SpeechModels] Removing Omnilingual graphs built for another model (${version})`);
    await files.remove(`${GRAPH_FOLDER}/${version}`).catch(() => undefined);
  }
}
