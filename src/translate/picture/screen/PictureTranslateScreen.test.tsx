/*
 * Tests the whole picture screen by what a traveller sees and presses. Each test puts a state
 * straight into pictureState and renders the screen in a small router, so no photo is taken and no
 * model runs. Where a press would start a translation or leave the screen, a spy takes the call
 * and its arguments are checked. The saved languages and the network are shared between tests and
 * have to be set back.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router, Stack } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import { pictureLanguages } from '@/core/languages/translationLanguages';
import { seenTutorials } from '@/core/tutorials/seenTutorials';
import { DialogHost } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import type {
  PictureTranslationResult,
  TranslatedTextBlock,
} from '@/translate/kept/pictureResult.types';

import type { PictureTranslationState } from '../pictureState.types';
import { BEGINNING, pictureState } from '../run/pictureState';
import { pictureTranslationService } from '../run/pictureTranslationService';
import { PictureTranslateScreen } from './PictureTranslateScreen';
import { pictureTutorial } from './pictureTutorial';

jest.mock('@/core/location/googlePlayServices', () => ({ googlePlayServices: async () => true }));

/**
 * own is spread last, so a test can replace each of these defaults.
 */
const dish = (originalText: string, own: Partial<TranslatedTextBlock>): TranslatedTextBlock => ({
  originalText,
  translatedText: `${originalText} in English`,
  boundingBox: { x: 0, y: 0, width: 1, height: 1 },
  ...own,
});

/**
 * detectedText and translatedText are fixed and don't follow the blocks, so a test may pass any
 * blocks, or none.
 */
const menu = (textBlocks: TranslatedTextBlock[]): PictureTranslationResult => ({
  id: 'menu',
  imageUri: 'menu.jpg',
  timestamp: 1,
  textBlocks,
  contentType: 'menu',
  detectedText: '宫保鸡丁',
  translatedText: 'Kung Pao chicken',
  sourceLanguage: 'zh',
  targetLanguage: 'en',
  imageWidth: 100,
  imageHeight: 100,
  hasBoundingBoxes: false,
});

/**
 * Starts from BEGINNING, so what a test leaves out has its first value and nothing stays from the
 * test before.
 */
const show = (state: Partial<PictureTranslationState>) =>
  act(async () => pictureState.replaceState({ ...BEGINNING, ...state }));

async function open(state: Partial<PictureTranslationState> = {}) {
  // Marked as seen beforehand, so that the tutorial doesn't come up over the screen.
  await seenTutorials.add(pictureTutorial.key);
  await show(state);
  const _layout = () => (
    <>
      <Stack />
      <DialogHost />
    </>
  );
  renderRouter({ _layout, index: () => <PictureTranslateScreen /> });
  // renderRouter switches Jest to fake timers. Without the real ones, waiting for something
  // asynchronous later in a test could hang.
  jest.useRealTimers();
  await act(() => clock.advance(0));
}

const button = (name: string | RegExp) => screen.getByRole('button', { name });

// Saved anew each time, because swapping languages in a test overwrites the pair.
beforeEach(() => pictureLanguages.save('zh', 'en'));
afterEach(() => jest.restoreAllMocks());

test('each dish says what is known to be in it, and the list once that there may be more', async () => {
  await open({
    menuDetailsPending: true,
    result: menu([
      dish('宫保鸡丁', {
        allergenCheck: 'checked',
        ingredients: ['chicken', 'peanuts'],
        allergens: [{ name: 'peanuts', level: 'contains' }],
      }),
      dish('麻婆豆腐', { allergenCheck: 'unchecked' }),
    ]),
  });
  expect(screen.getByText(/Ingredients: chicken, peanuts/)).toBeVisible();
  expect(screen.getByText(/Contains: peanuts, maybe more/)).toBeVisible();
  expect(screen.getAllByText(/ask before you order/)).toHaveLength(1);
  // Only the second dish waits. The first has ingredients, so it shows its allergens although
  // details are still pending.
  expect(screen.getAllByText('Adding ingredients and allergens…')).toHaveLength(1);
  await act(async () => pictureState.setState({ menuDetailsPending: false }));
  // With nothing pending any more, the unchecked dish trades its waiting line for the note.
  expect(screen.getByText(/not checked/i)).toBeVisible();
});

// Each row holds the state, words the banner must contain, and the title of its button, or null
// where none is looked for. The last row has no errorCode and so gets the text for 'unknown'.
test.each([
  [{ errorCode: 'too_unclear' }, /take a sharper photo/, null],
  [{ errorCode: 'model_missing' }, /Download Nuvi or Dessa/, 'Download the assistant'],
  [{ errorCode: 'camera_permission' }, /permission is required/, 'Open Settings'],
  [{ errorCode: 'ocr_unsupported' }, /isn’t available for Chinese/, 'Translate by typing'],
  [{ error: 'SQLITE_FULL' }, /couldn’t be translated/, null],
] as const)('after %j the next photo can be taken', async (failure, told, wayOn) => {
  // failure is spread last, so the error of the last row replaces 'any'.
  await open({ step: 'error', error: 'any', ...failure });
  expect(screen.getByText(told)).toBeVisible();
  if (wayOn) expect(button(wayOn)).toBeEnabled();
  expect(button('Camera')).toBeEnabled();
});

test('the languages of a photo from the history are its own, and a new one translates it again', async () => {
  const retranslate = jest.spyOn(pictureTranslationService, 'retranslate').mockResolvedValue(null);
  // Different from the saved zh and en, so the buttons tell whose languages are shown.
  const result = { ...menu([]), sourceLanguage: 'ja', targetLanguage: 'fr' };
  await open({ result });
  expect(button('Source Language: 日本語')).toBeVisible();
  await act(async () => void fireEvent.press(button('Swap languages')));
  // The target comes first: ja to fr swapped is fr to ja.
  expect(retranslate).toHaveBeenCalledWith('ja', 'fr');
  // The swapped pair is also saved, while the photo keeps its own.
  expect(await pictureLanguages.load()).toEqual({ sourceLang: 'fr', targetLang: 'ja' });
  // Opening the photo again brings back its ja, although fr is now the saved source.
  await act(async () => pictureTranslationService.loadFromHistory(result));
  expect(button('Source Language: 日本語')).toBeVisible();
});

test('a photo that was only read can be tried again, once there is room for the assistant', async () => {
  const retranslate = jest.spyOn(pictureTranslationService, 'retranslate').mockResolvedValue(null);
  // Taking contentType out of the copy is what makes this a photo that was only read.
  const { contentType: _, ...read } = { ...menu([]), sourceLanguage: 'auto' };
  await open({ result: read });
  expect(screen.getByText(/Close other apps/)).toBeVisible();
  await act(async () => void fireEvent.press(button('Try again')));
  // The target is first again. The result knows its source only as 'auto', so the saved zh is
  // used.
  expect(retranslate).toHaveBeenCalledWith('en', 'zh');
});

test('without a signal, a photo that needs a download leads to the keyboard', async () => {
  await open({
    step: 'error',
    errorCode: 'ocr_needs_download',
    ocrDownload: {
      pack: 'thai',
      bytes: 9e6,
      imageUri: 'a.jpg',
      sourceLang: 'th',
      targetLang: 'en',
    },
  });
  // The network is up at first, so the download is offered with its size in brackets.
  expect(button(/^Download \(/)).toBeEnabled();
  await act(async () => setNetwork({ connected: false }));
  expect(screen.queryByRole('button', { name: /^Download/ })).toBeNull();
  // Replaced, because the router of this test has no route but index. The call is all that counts.
  const push = jest.spyOn(router, 'push').mockImplementation();
  await act(async () => void fireEvent.press(button('Translate by typing')));
  expect(push).toHaveBeenCalledWith({
    pathname: '/live-translate',
    params: { user: 'en', other: 'th', keyboard: 'other' },
  });
  // The network state outlives the test, and restoreAllMocks doesn't reset it.
  await act(async () => setNetwork({ connected: true }));
});
