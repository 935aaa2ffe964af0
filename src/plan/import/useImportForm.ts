import { useState } from 'react';

import type { ImportAnswer } from '@/core/client/tripApiService';
import { useTexts } from '@/core/texts/useTexts';

import { type FileSource, useChosenFiles } from './files/useChosenFiles';
import { importFiles, importLink, importText } from './imports';
import { importTexts } from './importTexts';
import { useSocialPages } from './pages/useSocialPages';

export type ImportTab = 'file' | 'url' | 'text';

/**
 * Fails when the import could not even begin; then the form stays and says why. `given` fills the form
 * with the same once more. It is empty for files: what no trip came of is not kept.
 */
export type OnImport = (begin: () => Promise<ImportAnswer>, given: string) => Promise<void>;

const LONGEST_TEXT = 100_000;
const ADDRESS = /^https?:\/\/./i;
const ADDRESS_ALONE = /^https?:\/\/\S+$/i;

function readGiven(given: string): { tab: ImportTab; link: string; text: string } {
  if (ADDRESS_ALONE.test(given)) return { tab: 'url', link: given, text: '' };
  return { tab: given ? 'text' : 'file', link: '', text: given };
}

/** What the traveller has from elsewhere, until the backend has taken it. */
export function useImportForm(given: string, onImport: OnImport) {
  const t = useTexts(importTexts);
  const [first] = useState(() => readGiven(given));
  const [tab, setTab] = useState(first.tab);
  const [link, setLink] = useState(first.link);
  const [text, setText] = useState(first.text);
  const [busy, setBusy] = useState(false);
  const [problem, setProblem] = useState<string | null>(null);
  const [failure, setFailure] = useState<unknown>(null);
  const { files, hold, choose, handOver } = useChosenFiles();
  const pages = useSocialPages();

  function clearErrors(): void {
    setProblem(null);
    setFailure(null);
  }

  /** What was said of the old content says nothing of the new one. */
  function changing<Content>(hold: (next: Content) => void) {
    return (next: Content) => {
      hold(next);
      clearErrors();
    };
  }
  const writeLink = changing(setLink);
  const writeText = changing(setText);

  /** Why what is written can't be sent. */
  function check(): string | null {
    if (tab === 'url' && !ADDRESS.test(link.trim())) return t('trip.import_url_invalid');
    if (tab === 'text' && text.length > LONGEST_TEXT) return t('trip.import_text_too_long');
    return null;
  }

  async function send(): Promise<void> {
    if (tab === 'file') return handOver((taken) => onImport(() => importFiles(taken), ''));
    if (tab === 'text') return onImport(() => importText(text.trim()), text);
    const wanted = link.trim();
    const page = await pages.read(wanted);
    if (pages.isWanted()) await onImport(() => importLink(wanted, page), wanted);
  }

  return {
    tab,
    link,
    text,
    files,
    busy,
    problem,
    failure,
    isEmpty: tab === 'file' ? !files.length : !(tab === 'url' ? link : text).trim(),
    setLink: writeLink,
    setText: writeText,
    setFiles: changing(hold),
    clear: () => (tab === 'url' ? writeLink : writeText)(''),

    open(next: ImportTab): void {
      setTab(next);
      clearErrors();
    },

    choose(from: FileSource): void {
      clearErrors();
      void choose(from).catch(setFailure);
    },

    async submit(): Promise<void> {
      clearErrors();
      const found = check();
      if (found) return setProblem(found);
      setBusy(true);
      await send().catch(setFailure);
      setBusy(false);
    },
  };
}
