import { files } from '@/platform/files/files';

import type { FolderName } from './owners';

/** Where a folder of the table lies, without a "/" at its end. Empty on a phone without such a place. */
export function folder(name: FolderName): string {
  const [place, ...rest] = name.split('/') as ['cache' | 'documents', ...string[]];
  return files[place] && [files[place].replace(/\/$/, ''), ...rest].join('/');
}
