import { modelManager } from '@/assistant/modelManager';
import { standInAssistant } from '@/assistant/standInAssistant.testkit';
import { BUNDLED_DICTIONARY_LANGUAGES, englishDictionaryFor } from './englishDictionary';
import { checksSpeechTranslation } from './speechCheck';
import { translateConversationLine } from './translateConversationLine';
import { verifyText } from './verifyText';

afterEach(() => jest.restoreAllMocks());

/** Answers with these one after another, and then on its own. */
const telling = (...answers: string[]) => ({ told: () => answers.shift() });

// Four requests and not five: the English of the first step also serves the check as the meaning
// of the text.
test('a line goes there by way of English, and is checked on the way back', async () => {
  const { asked } = await standInAssistant('nuvi');
  const heard: string[] = [];
  const line = await translateConversationLine('駅はどこですか', 'ja', 'es', {
    onPartialResult: (text) => void heard.push(text),
  });
  expect(line).toBe('¿Dónde está la estación?');
  expect(heard.at(-1)).toBe(line);
  // Partial results may only grow towards the final line. The English in between would break this,
  // so it must not be reported.
  expect(heard.every((text) => line.startsWith(text))).toBe(true);
  expect(asked()).toEqual([
    expect.stringMatching(/from Japanese to English/),
    expect.stringMatching(/from English to Spanish/),
    expect.stringMatching(/from Spanish to English/),
    expect.stringMatching(/^A: Where is the station\?\nB: Where is the station\?\n/),
  ]);
});

// From English there is no detour, so the first request is the translation itself and has to carry
// the hint.
test('rare words are hinted at', async () => {
  const { asked } = await standInAssistant('nuvi');
  await translateConversationLine('The pharmacies sell umbrellas', 'en', 'sv');
  expect(asked()[0]).toContain('"umbrellas" = "paraply"');
});

test('the smaller model translates at once, and checks nothing', async () => {
  const { asked } = await standInAssistant('dessa');
  expect(checksSpeechTranslation('ja', 'es')).toBe(false);
  expect(await translateConversationLine('はい', 'ja', 'es')).toBe('Sí');
  expect(asked()).toHaveLength(1);
});

// The text has 3600 characters, yet each request, prompt included, stays below 2000.
test('a long text goes the same way in pieces for which the model has room', async () => {
  const { asked } = await standInAssistant('nuvi');
  const text = 'Das Museum ist montags geschlossen. '.repeat(100);
  const line = await translateConversationLine(text, 'de', 'fr');
  expect(line).toBe('Le musée est fermé le lundi. '.repeat(100).trim());
  expect(asked()[0]).toMatch(/from German to English/);
  expect(Math.max(...asked().map(({ length }) => length))).toBeLessThan(2000);
});

// The first answer is the empty English, the second the direct translation that takes its place.
test('without an English meaning the line goes straight', async () => {
  await standInAssistant('nuvi', telling('', 'Sí'));
  expect(await translateConversationLine('はい', 'ja', 'es')).toBe('Sí');
});

const CATS = 'Two cats are sleeping on the sofa';
/**
 * In the order of the requests: the translation, its way back, the verdict, then a word each for
 * "two", "cats" and "sofa", since German has no bundled dictionary. "Zwei." loses its full stop,
 * and "Sofa" gives no hint because it equals the English word.
 */
const DOG = ['Ein Hund schläft', 'A dog is sleeping', 'DIFFERENT', 'Zwei.', 'Katzen', 'Sofa'];

// Three words were lost at first. The first retry lacks only "sofa", so it wins. The second equals
// the old translation and is dropped before its way back is asked for. The third loses all three
// again, which is no gain.
test.each([
  ['Translation: Zwei Katzen schlafen', 'Two cats are sleeping', 'Zwei Katzen schlafen'],
  ['Translation: Ein Hund schläft', '', 'Ein Hund schläft'],
  ['Eine Maus schläft', 'A mouse is sleeping', 'Ein Hund schläft'],
])('what was lost is asked for again: %s', async (second, back, line) => {
  const { asked } = await standInAssistant('nuvi', telling(...DOG, second, back));
  expect(await translateConversationLine(CATS, 'en', 'de')).toBe(line);
  expect(asked()[6]).toContain('Use these German words: "two" = "Zwei", "cats" = "Katzen".');
});

test('a failed check keeps the translation', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  let requests = 0;
  // The translation is the first request and succeeds; everything after it belongs to the check
  // and fails.
  await standInAssistant('nuvi', { fails: () => ++requests > 1 });
  expect(await translateConversationLine('Yes', 'en', 'de')).toBe('Ja');
});

// An empty answer stays empty, and a failure or a missing model rejects. The source text must not
// turn up as its own translation.
test('a line that was not translated is never its own translation', async () => {
  await standInAssistant('nuvi', { told: () => '' });
  expect(await translateConversationLine('Yes', 'en', 'de')).toBe('');
  await standInAssistant('dessa', { fails: () => true });
  await expect(translateConversationLine('Yes', 'en', 'de')).rejects.toThrow('has failed');
  jest.spyOn(modelManager, 'getActiveModelPath').mockReturnValue(null);
  await expect(translateConversationLine('Yes', 'en', 'de')).rejects.toMatchObject({
    name: 'AssistantModelRequiredError',
  });
  // The model path is still null here, and `verifyText` hands back its own text, trimmed.
  expect(await verifyText(' Yes ', 'en')).toBe('Yes');
});

test('a line is stopped wherever it stands, also while it is checked', async () => {
  // Request 1 is the translation, request 3 the verdict. A failed check normally keeps the first
  // translation, but a stop has to reject there too.
  for (const stopAt of [1, 3]) {
    const stopper = new AbortController();
    let requests = 0;
    const { asked } = await standInAssistant('nuvi', {
      told: () => void (++requests === stopAt && stopper.abort()),
    });
    const line = translateConversationLine('Yes', 'en', 'de', { signal: stopper.signal });
    await expect(line).rejects.toMatchObject({ name: 'GenerationStoppedError' });
    // Nothing more is asked once the line is stopped.
    expect(asked()).toHaveLength(stopAt);
  }
});

test('each dictionary that comes with the app can be read', async () => {
  for (const code of BUNDLED_DICTIONARY_LANGUAGES) {
    // An unreadable file gives undefined, and spreading that throws, so the test fails on it.
    const words = [...(await englishDictionaryFor(code))!];
    expect(words.length).toBeGreaterThan(60);
    for (const [word, translations] of words) {
      expect(word).toMatch(/^[a-z]+$/);
      // Rules out an empty list, a space at either end of the joined translations, and a stray
      // "undefined".
      expect(translations.join()).not.toMatch(/^$|^ | $|undefined/);
    }
  }
  expect(await englishDictionaryFor('de')).toBeUndefined();
});
