import { unloadModel } from '@/assistant/loadedModel';
import { modelManager } from '@/assistant/modelManager';
import { modelStore } from '@/assistant/modelState';
import { setLocale } from '@/core/texts/texts';
import { dialog } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import { languageModel } from '@/platform/languageModel/languageModel';
import type { CompletionRequest } from '@/platform/languageModel/languageModel.types';
import { setRings } from '@/platform/sound/mediaVolume.node';
import { utterances } from '@/platform/speaking/systemVoice.node';
import type { DestinationDetails } from '@/records/destination';

import { cleanGuideOutput, pickSections } from './guidePrompt';
import { guideState, stopGuide } from './guideState';
import { startGuide } from './startGuide';

const stop = { id: 12, name: 'Tower' };
const details: DestinationDetails = {
  ways_explore: 'Start at the **gate**. Then climb.',
  history: 'Built in 1515.',
};
const said = () => utterances.map(({ text }) => text);
/** Each sentence begins only when the one before has ended. */
async function listen() {
  for (let i = 0; i < 60; i++) await clock.advance(200);
}
const notice = jest.spyOn(dialog, 'notice').mockImplementation();

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(console, 'log').mockImplementation();
  utterances.length = 0;
  notice.mockClear();
});
afterEach(async () => {
  await stopGuide('d:12');
  setLocale('en');
  setRings(true);
});

const sentences = (length: number) => 'Nine sign. '.repeat(length / 11).padEnd(length, 'x');

test.each<[string, DestinationDetails, 'quick' | 'full', number[][]]>([
  [
    'a short guide takes what fits',
    { ways_explore: sentences(1100), history: sentences(1100) },
    'quick',
    [[1099, 1099]],
  ],
  ['and cuts after a sentence', { ways_explore: sentences(3300) }, 'quick', [[2199]]],
  ['it has nothing to say of books', { books: 'One.', food: 'Two.' }, 'quick', []],
  [
    'neighbours share a portion where they can',
    { ways_explore: 'x'.repeat(1200), history: 'x'.repeat(1000), tips: 'x'.repeat(300) },
    'full',
    [[1200, 1000], [300]],
  ],
])('%s', (_, texts, mode, lengths) => {
  expect(pickSections(texts, mode).map((batch) => batch.map((text) => text.length))).toEqual(
    lengths,
  );
});

test('no mark of the model is read aloud', () => {
  expect(cleanGuideOutput('model: The *old* # gate  <end_of_turn>')).toBe('The old gate');
  expect(cleanGuideOutput('Model ships hang here.')).toBe('Model ships hang here.');
});

test('without an assistant the texts are read, and without texts it says so', async () => {
  await startGuide(stop, details, 'quick');
  await listen();
  expect(said()).toEqual(['Start at the gate.', 'Then climb.', 'Built in 1515.']);
  expect(guideState.state).toMatchObject({ readsInstead: true, isSpeaking: false, heard: 3 });

  // What is heard as a pause is read as it was written.
  await startGuide({ ...stop, description: 'Time to plan: an hour.' }, null, 'sections');
  await listen();
  expect(said().at(-1)).toBe('Time to plan. an hour.');
  expect(guideState.state.sentences).toEqual(['Time to plan: an hour.']);
  await startGuide(stop, { timezone: 'Europe/Lisbon' }, 'sections');
  expect(notice).toHaveBeenCalledWith('Nothing to tell yet', expect.any(String));
});

test('a silent phone stays silent', async () => {
  setRings(false);
  await startGuide(stop, details, 'sections');
  await listen();
  expect(notice).toHaveBeenCalledWith('Silent Mode Enabled', expect.any(String));
  expect([said(), guideState.state.isSpeaking]).toEqual([[], false]);
});

describe('with an assistant', () => {
  let asked: CompletionRequest[] = [];
  let write: (piece: string) => void;
  let end: (error?: Error) => void;
  const begun = () => clock.advance(20);

  beforeEach(async () => {
    asked = [];
    await modelManager.initialize();
    modelStore.setState({ activeModel: 'dessa', dessaState: 'ready' });
    jest.spyOn(languageModel, 'load').mockResolvedValue({
      complete: (request) =>
        new Promise((done, fail) => {
          asked.push(request);
          let text = '';
          write = (piece) => {
            text += piece;
            request.onToken?.(piece);
          };
          end = (error) => (error ? fail(error) : done(text));
        }),
      stop: async () => end(),
      release: async () => {},
    });
  });
  afterEach(unloadModel);

  test('it speaks while it is written, ends at once, and begins anew in another language', async () => {
    void startGuide(stop, details, 'quick');
    await begun();
    expect(asked[0].prompt).toMatch(
      /in English[^]*Place: Tower\n\nSource text:\n\[1\] Start at the gate/,
    );
    write('You see a white tower. It');
    await begun();
    expect(said()).toEqual(['You see a white tower.']);
    expect(guideState.state).toMatchObject({ isWriting: true, sentences: said() });
    const former = write;
    await stopGuide('d:12');
    former(' is old. Very old.');
    await listen();
    expect(said()).toHaveLength(1);

    setLocale('de');
    void startGuide(stop, details, 'quick');
    await begun();
    expect(asked[1].prompt).toContain('in German');
    write('Du siehst einen weißen Turm.');
    end();
    await listen();
    expect(utterances.at(-1)).toMatchObject({
      text: 'Du siehst einen weißen Turm.',
      language: 'de-DE',
    });
    expect(guideState.state).toMatchObject({
      isSpeaking: false,
      isWriting: false,
      readsInstead: false,
    });
  });

  test.each([
    ['in its first portion, the texts are read', 0, ['Part one.', 'xx', 'yy']],
    ['later, what was told stands alone', 1, ['Part one.']],
  ])('when it fails %s', async (_, portions, heard) => {
    // Each text fills a portion of its own.
    const long = (sign: string) => `${sign.repeat(2)}. ${`${sign.repeat(199)} `.repeat(11)}`;
    void startGuide(stop, { ways_explore: long('x'), history: long('y') }, 'full');
    await begun();
    write('Part one. ');
    await begun();
    if (portions) end();
    await begun();
    end(new Error('out of memory'));
    await listen();
    expect(
      said()
        .filter((text) => text.length < 20)
        .map((text) => text.replace(/^(..)\.$/, '$1')),
    ).toEqual(heard);
    expect(guideState.state.readsInstead).toBe(!portions);
  });
});
