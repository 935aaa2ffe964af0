import { build } from '@/platform/app/build';
import type { ModelFile, ModelManifest } from '@/records/modelManifest';

import { getApiUrl } from '@/core/client/env';
import type { LargeFile } from '@/core/downloads/largeFiles.types';
import development from './development.json';
import travellers from './travellers.json';

export type SpeechModelId = keyof typeof travellers.speech;
type PhotoPack = keyof typeof travellers.photoPacks;

type Manifest = ModelManifest & {
  speech: Record<SpeechModelId, ModelFile[]>;
  photoPacks: Record<PhotoPack, { rec: ModelFile; dict: ModelFile }>;
  voices: Record<keyof typeof travellers.voices, ModelFile[]>;
  assistant: Record<keyof typeof travellers.assistant, ModelFile>;
};

const ownHost = build.value('modelUrl');
const withoutEnd = (url: string) => url.replace(/\/+$/, '');

/** A build that names no host of its own takes the tiny models of the local backend. */
export const modelManifest: Manifest = ownHost ? travellers : development;

/** Where the models are, by the names of the mirrors. All hold the same files. */
const hosts: Record<string, string | undefined> = ownHost
  ? { r2: ownHost, oss: build.value('modelUrlChina') }
  : { r2: getApiUrl('/models/r2'), oss: getApiUrl('/models/oss') };

/** In the order in which they are tried: first those that the build prefers, by a list with commas. */
export function mirrorOrder(preferred = build.value('modelMirrors') ?? ''): string[] {
  const names = preferred.split(',').map((name) => name.trim().toLowerCase());
  return [...new Set([...names, 'r2', 'oss'])].filter((name) => Object.hasOwn(hosts, name));
}

/** Where a file can be had; `path` is that below each host. */
export const modelSources = (path: string, mirrors = mirrorOrder()): LargeFile['sources'] =>
  mirrors.flatMap((mirror) => {
    const host = hosts[mirror];
    return host ? [{ mirror, url: `${withoutEnd(host)}/${path}` }] : [];
  });
