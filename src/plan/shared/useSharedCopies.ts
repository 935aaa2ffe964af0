import { useEffect, useRef, useState } from 'react';

import type { PickedFile } from '@/platform/files/filePicker.types';

import { checkFile } from '../import/files/checkFile';
import { copySharedFiles, discardCopies } from './copySharedFiles';
import type { AcceptedFile } from './processShareIntent';

/** The shared files as they are kept while they are shown and sent. */
export function useSharedCopies(shared: readonly AcceptedFile[] = []) {
  const [files, setFiles] = useState<readonly PickedFile[] | null>(shared.length ? null : []);
  const [failure, setFailure] = useState<unknown>(null);
  const sending = useRef<Promise<unknown>>(Promise.resolve());
  const [wanted] = useState(shared);

  useEffect(() => {
    if (!wanted.length) return;
    const copies = copySharedFiles(wanted);
    copies
      .then(async (all) => {
        setFiles(all);
        await Promise.all(all.map(checkFile));
      })
      .catch((error) => {
        setFiles((all) => all ?? []);
        setFailure(error);
      });
    return () => {
      const discard = async () => discardCopies(await copies);
      void sending.current.then(discard, discard).catch(() => undefined);
    };
  }, [wanted]);

  return {
    files,
    /** Why they can't be imported. */
    failure,
    keepUntil: (sent: Promise<unknown>): void => void (sending.current = sent),
  };
}
