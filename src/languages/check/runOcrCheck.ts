/*
 * Reads a list of photos with text recognition, one after another, and records the lines or the
 * error for each with the time taken. runOcrCheck loads the manifest, optionally lets prepareFor
 * fetch packs and write down what is available, then fills one array of records that is saved at
 * the end.
 */
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { isPaddleOcrAvailable } from '@/reading/isPaddleOcrAvailable';
import { recognizeText } from '@/reading/recognizeText';

import { languageSupport } from '../languageSupport';
import { manifestEntries, type Sample } from './samples';

type Read = { engine?: 'paddle'; lines: string[] } | { error: string };
type OcrCheckRecord = Pick<Sample, 'file' | 'lang'> & { ms: number } & Read;

const write = (path: string, content: unknown) =>
  files.write(path, JSON.stringify(content, undefined, 1));

async function prepareFor(languages: string[], folder: string): Promise<void> {
  await languageSupport.initialize();
  await languageSupport.download(languages, ['photo']);
  console.log(`[OcrCheck] photo packs prepared for ${languages.join(',')}`);
  // A failed download does not throw here, it only shows as a state in this file, so this has to
  // be written after the download has ended.
  await write(`${folder}ocr_check_env.json`, {
    paddleAvailable: isPaddleOcrAvailable(),
    photo: languageSupport
      .needsFor(languages)
      .languages.map(({ language, photo }) => ({ language, ...photo })),
  });
}

export interface OcrCheck {
  /** Address of a folder on the phone. */
  dir: string;
  /** Anything: packs that are missing are fetched first. */
  prepare?: string;
}

/**
 * For developers: what the phone reads on the photos in a folder, which "manifest.json" lists there.
 * The results are written beside it.
 */
export async function runOcrCheck({ dir, prepare }: OcrCheck): Promise<void> {
  const folder = dir.endsWith('/') ? dir : `${dir}/`;
  const samples = manifestEntries(JSON.parse(await files.readText(`${folder}manifest.json`)));
  if (prepare) await prepareFor([...new Set(samples.map(({ lang }) => lang))], folder);
  const records: OcrCheckRecord[] = [];
  for (const { file, lang } of samples) {
    const begun = clock.running();
    // The second handler turns a rejection into a record, so the loop goes on to the next photo.
    const found = await recognizeText(`${folder}${file}`, lang).then(
      ({ engine, blocks }): Read => ({
        ...(engine && { engine }),
        lines: blocks.map(({ text }) => text),
      }),
      (error): Read => ({ error: String(error) }),
    );
    const record = { file, lang, ms: clock.running() - begun, ...found };
    records.push(record);
    console.log(`[OcrCheck] ${records.length} of ${samples.length}`, JSON.stringify(record));
  }
  // Written once, after the last photo: a run that is cut short leaves its records only in the
  // log.
  await write(`${folder}ocr_check_results.json`, records);
}
