/*
 * Runs the photo check on a folder in the cache and reads back the JSON files it leaves there. A
 * first run without preparation covers one failing photo and two successful ones; a second run on
 * the same folder covers the download request and the environment file.
 */
import { files } from '@/platform/files/files';
import { photoReader } from '@/platform/reading/textRecogniser.node';

import { languageSupport } from '../languageSupport';
import { runOcrCheck } from './runOcrCheck';

const dir = `${files.cache}photos/`;
const written = async (name: string) => JSON.parse(await files.readText(`${dir}${name}.json`));

test('every photo is read, and one that can’t be stops nothing', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  const download = jest.spyOn(languageSupport, 'download').mockResolvedValue();
  await files.makeDirectory(dir);
  const manifest = [
    { file: 'a.jpg', lang: 'he' },
    { file: 'b.jpg', lang: 'ja' },
    { file: 'b.jpg', lang: 'ja' },
  ];
  await files.write(`${dir}manifest.json`, JSON.stringify(manifest));
  await files.write(`${dir}b.jpg`, '1200x1600');

  // Each successful photo uses up one reading, so b.jpg answers differently each time it is
  // listed.
  photoReader.readings = ['出口', 'A\nB'];
  await runOcrCheck({ dir });
  expect(await written('ocr_check_results')).toEqual([
    {
      file: 'a.jpg',
      lang: 'he',
      ms: expect.any(Number),
      error: 'OcrError: Photo reading is not available for this language yet.',
    },
    { file: 'b.jpg', lang: 'ja', ms: expect.any(Number), lines: ['出口'] },
    { file: 'b.jpg', lang: 'ja', ms: expect.any(Number), lines: ['A', 'B'] },
  ]);
  expect(download).not.toHaveBeenCalled();

  // Two samples in ja ask for ja once, since the languages are made distinct first.
  await runOcrCheck({ dir, prepare: '1' });
  expect(download).toHaveBeenCalledWith(['he', 'ja'], ['photo']);
  expect(await written('ocr_check_env')).toMatchObject({
    photo: [{ state: 'unsupported' }, { language: 'ja', state: 'builtin' }],
  });
});
