/*
 * Runs the speech check with stubbed models on three kinds of recording: one whose transcription
 * fails, one that is heard, and one whose language no model hears. The report file is read back
 * for the outcome of each, and two bad inputs have to be rejected.
 */
import { files } from '@/platform/files/files';
import { recogniserPhone } from '@/platform/hearing/systemRecogniser.node';

import { refreshSpeechPacks } from '@/hearing/capability/speechPacks';
import { ownModels } from '@/hearing/recogniser/ownModels';
import { runSttCheck } from './runSttCheck';

const dir = `${files.cache}check/`;

test('every recording is heard by every engine, and one that fails stops nothing', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  Object.assign(recogniserPhone, { offered: ['ja-JP'], installed: ['ja-JP'] });
  await refreshSpeechPacks({ force: true });
  jest.spyOn(ownModels, 'isSherpaSttReady').mockImplementation(async (tag) => tag !== 'de-DE');
  jest
    .spyOn(ownModels, 'transcribeClip')
    .mockRejectedValueOnce(new Error('out of memory'))
    .mockResolvedValue('駅はどこですか');
  await files.makeDirectory(dir);
  const manifest = [
    { lang: 'ja', texts: ['一', '二'] },
    { lang: 'de', file: 'hallo.wav' },
    { lang: 'fr', file: 'salut.wav' },
  ];
  await files.write(`${dir}manifest.json`, JSON.stringify(manifest));
  // The French clip needs no file, because langs drops it before any engine runs.
  for (const name of ['ja_0', 'ja_1', 'hallo']) await files.write(`${dir}${name}.wav`, 'sound');

  // The stray space and the trailing comma in engines still name just sherpa.
  await runSttCheck({ dir, engines: ' sherpa,', langs: 'ja, de' });
  const { results, finishedAt } = JSON.parse(await files.readText(`${dir}stt_check_results.json`));
  expect(finishedAt).toBeTruthy();
  expect(results).toMatchObject([
    { file: 'ja_0.wav', locale: 'ja-JP', engine: 'sherpa', error: 'Error: out of memory' },
    { file: 'ja_1.wav', text: '駅はどこですか' },
    { file: 'hallo.wav', skipped: expect.any(String) },
  ]);

  // Engine names are parsed before the manifest is read, so a bad name fails first.
  await expect(runSttCheck({ dir, engines: 'sherpa, ear' })).rejects.toThrow('unknown engines ear');
  await files.write(`${dir}manifest.json`, '{}');
  await expect(runSttCheck({ dir })).rejects.toThrow('manifest.json is not an array');
});
