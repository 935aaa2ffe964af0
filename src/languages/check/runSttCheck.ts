/*
 * Puts the listed recordings through the chosen speech engines and saves the outcomes with timings
 * and a description of the phone. runSttCheck narrows the manifest by language, lets prepareFor
 * fetch packs, and only then takes the status report, so that it shows the phone as the engines
 * meet it. An engine answers with text or a reason for skipping, and the loop turns a rejection
 * into an error.
 */
import { clock } from '@/platform/clock/clock';
import { deviceFacts } from '@/platform/app/deviceFacts';
import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';
import { systemRecogniser } from '@/platform/hearing/systemRecogniser';
import {
  offlineSpeechStatus,
  refreshSpeechCapability,
} from '@/hearing/capability/speechCapability';
import { googleOnDeviceTag, requestSystemSpeechPack } from '@/hearing/capability/speechPacks';
import { TRANSLATION_LANGUAGES } from '@/core/languages/languageCatalog';
import { speechLanguageFor } from '@/hearing/engines/speechLocales';
import { ownModels } from '@/hearing/recogniser/ownModels';
import { hearFileOnDevice } from '@/hearing/turns/hearFile';

import { languageSupport } from '../languageSupport';
import { listOf, manifestEntries, parseEngines, type Sample, type SttCheckEngine } from './samples';

/** What an engine made of a recording, or why it made nothing. */
type Heard = { text: string } | { skipped: string } | { error: string };

const engines: Record<SttCheckEngine, (clip: string, locale: string) => Promise<Heard>> = {
  async sherpa(clip, locale) {
    if (!(await ownModels.isSherpaSttReady(locale)))
      return { skipped: 'none of our models on this phone hears this language' };
    // What was heard is deleted, and the sample has to stay.
    const copy = `${folder('cache')}/turn-check-${Date.now()}.wav`;
    await files.write(copy, await files.readBytes(clip));
    return { text: await ownModels.transcribeClip(copy, locale) };
  },
  async 'platform-file'(clip, locale) {
    // The pack is looked up before permission is asked for, so a language without one brings up no
    // permission request.
    const pack = await googleOnDeviceTag(locale);
    if (!pack) return { skipped: 'the phone has no pack for this language' };
    if (!(await systemRecogniser.permission({ ask: true })))
      return { skipped: 'permission denied' };
    return { text: await hearFileOnDevice(clip, pack) };
  },
};

/**
 * Takes a function and not a promise, so that a call that throws at once is caught like one that
 * rejects. The message then stands in the report in place of the value.
 */
const orFailure = async (look: () => unknown) => {
  try {
    return await look();
  } catch (error) {
    return String(error);
  }
};

/** What the phone can hear, for reading the results by. */
async function speechStatusReport() {
  await refreshSpeechCapability({ force: true });
  const languages = TRANSLATION_LANGUAGES.map(async ({ code }) => [
    code,
    await offlineSpeechStatus(code),
  ]);
  return {
    sherpaModels: await orFailure(async () =>
      (await ownModels.availableModels()).map(({ id, source }) => `${id} (${source})`),
    ),
    offlineSpeech: Object.fromEntries(await Promise.all(languages)),
    recognitionServices: await orFailure(systemRecogniser.services),
    onDeviceLocales: await orFailure(systemRecogniser.packs),
  };
}

/** "google" asks the phone for its packs; anything else fetches the app's own models. */
async function prepareFor(languages: string[], how?: string) {
  if (!how) return undefined;
  // download answers nothing, so systemPacks is undefined here and JSON.stringify leaves the key
  // out of the report.
  if (how !== 'google') return languageSupport.download(languages, ['voice']);
  const answers: Record<string, string> = {};
  for (const language of languages)
    answers[language] = (await requestSystemSpeechPack(language)).status;
  return answers;
}

export interface SttCheck {
  /** Address of a folder on the phone. */
  dir: string;
  /** Names with commas between them; all when there are none. */
  engines?: string;
  /**
   * Compared exactly with lang in the manifest: "ja-JP" would not select samples listed as "ja".
   */
  langs?: string;
  prepare?: string;
}

/**
 * For developers: how well each engine hears the recordings in a folder, which "manifest.json" lists
 * there. What each made of them is written beside it, clip by clip.
 */
export async function runSttCheck({ dir, prepare, ...chosen }: SttCheck): Promise<void> {
  const folder = dir.endsWith('/') ? dir : `${dir}/`;
  const langs = listOf(chosen.langs);
  const wanted = parseEngines(chosen.engines);
  const all = manifestEntries(JSON.parse(await files.readText(`${folder}manifest.json`)));
  const samples = all.filter(({ lang }) => !langs.length || langs.includes(lang));
  const systemPacks = await prepareFor([...new Set(samples.map(({ lang }) => lang))], prepare);
  const results: (Sample & { engine: SttCheckEngine; ms: number } & Heard)[] = [];
  const report = {
    platform: 'android',
    osVersion: String(deviceFacts.apiLevel()),
    startedAt: clock.today().toISOString(),
    status: await speechStatusReport(),
    systemPacks,
    results,
  };
  // The report holds the results array itself, so each call also writes what was pushed since the
  // last one.
  const write = (more = {}) =>
    files.write(
      `${folder}stt_check_results.json`,
      JSON.stringify({ ...report, ...more }, undefined, 1),
    );
  try {
    for (const sample of samples) {
      const locale = sample.locale || speechLanguageFor(sample.lang);
      for (const engine of wanted) {
        const begun = clock.running();
        const heard = await engines[engine](`${folder}${sample.file}`, locale).catch(
          (error): Heard => ({ error: String(error) }),
        );
        // The locale comes after the sample's own fields, so the record names the one that was
        // used, even where the manifest gave none.
        results.push({ ...sample, locale, engine, ms: clock.running() - begun, ...heard });
      }
      // Saved after each recording, so a run that breaks off keeps what was finished. With 3
      // samples and 2 engines the log counts 2, 4 and 6 of 6.
      await write();
      console.log(`[SttCheck] ${results.length} of ${samples.length * wanted.length} done`);
    }
  } finally {
    await ownModels.unloadSherpaStt();
  }
  // finishedAt is added only here: a file without it comes from a run that is still going or did
  // not reach the end.
  await write({ finishedAt: clock.today().toISOString() });
}
