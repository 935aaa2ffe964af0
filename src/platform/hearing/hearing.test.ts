import { clock } from '../clock/clock';
import { recogniserPhone, systemRecogniser } from './systemRecogniser.node';
import type { HearingOptions } from './systemRecogniser.types';
import { pcm16ToWav, wavPcm16 } from '../sound/wav';

function listen(options: Partial<HearingOptions> = {}) {
  const events: string[] = [];
  const hearing = systemRecogniser.start(
    { locale: 'en-US', partial: true, continuous: true, ...options },
    {
      result: ({ text, final }) => events.push(final ? `${text}.` : text),
      error: ({ code }) => events.push(code),
      end: () => events.push('end'),
    },
  );
  return { events, ...hearing };
}

beforeEach(() => clock.advance(5000));

test('the last words arrive after a stop, none after an abort', async () => {
  const stopped = listen();
  recogniserPhone.say('plan a trip');
  await clock.advance(250);
  stopped.stop();
  await clock.advance(10);
  expect(stopped.events).toEqual(['plan', 'plan a', 'plan a trip.', 'end']);

  const aborted = listen();
  recogniserPhone.say('plan a trip');
  await clock.advance(130);
  aborted.abort();
  await clock.advance(1000);
  expect(aborted.events).toEqual(['plan', 'end']);
});

test('the next hearing waits for the last words of the one before', async () => {
  const first = listen();
  recogniserPhone.say('to Lisbon');
  await clock.advance(130);
  first.stop();
  const second = listen();
  recogniserPhone.say('by train');
  await clock.advance(1000);
  second.stop();
  await clock.advance(10);
  expect(first.events).toEqual(['to', 'to Lisbon.', 'end']);
  expect(second.events).toEqual(['by', 'by train.', 'end']);
});

test('a hearing that is stopped before its turn never begins', async () => {
  const first = listen();
  const second = listen();
  second.stop();
  const begun = recogniserPhone.hearings.length;
  await clock.advance(1000);
  expect(recogniserPhone.hearings).toHaveLength(begun);
  expect([first.events, second.events]).toEqual([['end'], ['end']]);
});

test('an error ends a hearing', async () => {
  const hearing = listen();
  recogniserPhone.say({ error: 'network' });
  await clock.advance(10);
  expect(hearing.events).toEqual(['network', 'end']);
});

test('a sound file is read by its chunks, and only when it holds plain samples', () => {
  const wav = pcm16ToWav(Int16Array.from([1, -2, 32_767]), 8000);
  expect(wavPcm16(wav)).toEqual({ samples: Int16Array.from([1, -2, 32_767]), sampleRate: 8000 });
  // An unknown chunk of an odd size before the sound, and an end that is cut off.
  const strange = [...'LIST\x01\0\0\0x\0'].map((sign) => sign.charCodeAt(0));
  const longer = Uint8Array.from([...wav.slice(0, 36), ...strange, ...wav.slice(36, -1)]);
  expect(wavPcm16(longer)?.samples).toEqual(Int16Array.from([1, -2]));
  const floats = wav.slice();
  floats[20] = 3;
  expect(wavPcm16(floats)).toBeNull();
  expect(wavPcm16(wav.slice(0, 40))).toBeNull();
});
