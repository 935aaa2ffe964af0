import { modelAssets } from '@/platform/hearing/speechEngine.node';
import { usableModels } from './usableModels';

test('a model that came with the app wins over the same one downloaded', async () => {
  modelAssets.set('sense-voice', '').set('whisper-tiny', '');
  const ids = ['omnilingual', 'whisper-small', 'sense-voice', 'another'];
  const models = await usableModels(ids.map((id) => ({ id, path: id })));
  expect(models.map(({ id, source }) => `${id} ${source}`)).toEqual([
    ...['sense-voice asset', 'sense-voice file'],
    ...['whisper-small file', 'whisper-tiny asset', 'omnilingual file'],
  ]);
});
