import { systemRecogniser } from '@/platform/hearing/systemRecogniser';
import { hearFileOnDevice } from './hearFile';

test('a recording with pauses in it is heard as a whole', async () => {
  jest.spyOn(systemRecogniser, 'start').mockImplementation((_, { result, end }) => {
    for (const text of ['where is the station', 'we have to be there at nine'])
      result?.({ text, confidence: null, final: true });
    queueMicrotask(() => end?.());
    return { stop() {}, abort() {} };
  });
  expect(await hearFileOnDevice('turn.wav', 'en-US')).toBe(
    'where is the station we have to be there at nine',
  );
});
