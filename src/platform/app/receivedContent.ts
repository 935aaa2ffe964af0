import type { SharedFile, SharedItem } from './launchLinks.types';

interface ReceivedFile {
  contentUri?: string | null;
  fileName?: string | null;
  mimeType?: string | null;
  fileSize?: string | null;
  filePath?: string | null;
}

/** As the library for shared content hands it over. */
export interface ReceivedContent {
  text?: string | null;
  meta?: { title?: string | null } | null;
  /** One file comes in a list with other things. */
  files?: readonly (ReceivedFile | null)[];
}

const ADDRESS = /^\s*https?:\/\/\S+\s*$/i;
/** Android decodes the app's name in it, and skips the number of a user before it. */
const OFFERED = /^content:\/\/(?:\d+@)?([^/?#\\%@]+)\//;

/**
 * A file that the other app itself offers. The library's own copies lie over each other where names
 * are alike; a plain path, or an address of this app's own, could name a private file of the traveller.
 */
function fileOf(file: ReceivedFile | null, appId: string): SharedFile[] {
  const { contentUri: path, fileName, mimeType, fileSize } = file ?? {};
  const owner = OFFERED.exec(path ?? '')?.[1];
  if (!path || !owner || `${owner}.`.startsWith(`${appId}.`)) return [];
  return [{ path, fileName, mimeType, size: Number(fileSize) || null }];
}

/** The names under which the library has laid its own copies into the cache. */
export const copiesOf = ({ files = [] }: ReceivedContent): string[] =>
  files.flatMap((file) => /\/cache\/([^/]+)$/.exec(file?.filePath ?? '')?.[1] ?? []);

export function sharedItemOf(
  { text, meta, files = [] }: ReceivedContent,
  appId: string,
): SharedItem {
  if (text && ADDRESS.test(text)) return { webUrl: text, title: meta?.title };
  return { text, files: files.flatMap((file) => fileOf(file, appId)) };
}
