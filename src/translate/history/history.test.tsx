/*
 * Drives the history screen inside a rendered router and checks what it shows, where a tap leads
 * and what clearing takes away. Before each test two conversations, one of yesterday and one of
 * now, are saved through the history service, so the screen loads them just as it would in use.
 * The tests open the screen on top of a chosen route, press controls by label or text, and let
 * pending work finish before they look.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import { DialogHost } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';
import type { PictureTranslationResult } from '../kept/pictureResult.types';
import { translationHistoryService } from '../kept/translationHistoryService';
import { liveTranslationService } from '../live/liveTranslationService';
import { pictureState } from '../picture/run/pictureState';

import { TranslationHistoryScreen } from './TranslationHistoryScreen';

const DAY = 86_400_000;
/**
 * Moves the clock by no time at all, so the days stay as they are; the act around it lets React
 * apply the updates that come up meanwhile.
 */
const passing = () => act(() => clock.advance(0));
/**
 * Handlers here start reads and navigation without waiting for them. The async act and the second
 * pass give those a chance to end before the next expectation.
 */
const pressOn = async (control: ReturnType<typeof screen.getByText>) => {
  await act(async () => void fireEvent.press(control));
  await passing();
};
const press = (name: string | RegExp) => pressOn(screen.getByLabelText(name));

const talk = (id: string, startedAt: number, originalText: string, translatedText: string) => ({
  id,
  startedAt,
  endedAt: startedAt,
  userLanguage: 'en',
  otherLanguage: 'th',
  turns: [
    {
      id: `${id}1`,
      originalText,
      translatedText,
      sourceLanguage: 'en',
      targetLanguage: 'th',
      speaker: 'user' as const,
      timestamp: startedAt,
    },
  ],
});

/** Answers what tells the address of the screen in front. */
async function open(
  from: '/' | '/live-translate' | '/picture-translate',
  tab?: string,
): Promise<() => string> {
  const { getPathname } = renderRouter(
    {
      // The other routes draw nothing: the tests need only their paths and their place in the
      // stack.
      index: () => null,
      'live-translate': () => null,
      'picture-translate': () => null,
      'translation-history': () => (
        <>
          <TranslationHistoryScreen tab={tab} />
          <DialogHost />
        </>
      ),
    },
    { initialUrl: from },
  );
  // Real timers have to be back before the awaits below, which could hang while Jest's fake ones
  // are in force.
  jest.useRealTimers();
  // Pushed rather than used as the first route, so that the route in `from` lies right below the
  // history. Opening an entry looks there to choose between going back and pushing.
  await act(async () => router.push('/translation-history'));
  await passing();
  return getPathname;
}

/**
 * The service refuses a timestamp of 0, so the test that saves this sets its own.
 */
const menu: PictureTranslationResult = {
  id: 'menu',
  imageUri: 'menu.jpg',
  detectedText: '宫保鸡丁',
  translatedText: 'Kung Pao chicken',
  contentType: 'menu',
  textBlocks: [],
  sourceLanguage: 'zh',
  targetLanguage: 'en',
  imageWidth: 1,
  imageHeight: 1,
  hasBoundingBoxes: false,
  timestamp: 0,
};

beforeEach(async () => {
  // What an earlier test saved would otherwise still be listed.
  await translationHistoryService.clearAllHistory();
  await translationHistoryService.saveLiveSession(
    talk('old', clock.now() - DAY, 'Good night', 'ราตรีสวัสดิ์'),
  );
  await translationHistoryService.saveLiveSession(talk('new', clock.now(), 'Hello', 'สวัสดี'));
});
afterEach(() => jest.restoreAllMocks());

// A load unfolds only the first day, so yesterday's conversation is absent until its heading is
// pressed.
test('the latest day is open, and everything can be cleared', async () => {
  await open('/', 'live');
  expect(screen.getByText(/สวัสดี$/)).toBeVisible();
  expect(screen.queryByText(/Good night$/)).toBeNull();
  await press(/^Yesterday/);
  expect(screen.getByText(/Good night$/)).toBeVisible();

  // It is still open on the live screen.
  liveTranslationService.loadFromHistory(talk('new', clock.now(), 'Hello', 'สวัสดี'));
  // The first press only asks; the second confirms in the dialog.
  await press('Clear History');
  await press('Clear');
  expect(screen.getByText('No history yet')).toBeVisible();
  expect(screen.queryByLabelText('Clear History')).toBeNull();
  expect(liveTranslationService.getState().turns).toEqual([]);
});

test.each(['/', '/live-translate'] as const)(
  'a conversation goes on, with one live screen also when opened from %s',
  async (from) => {
    const load = jest.spyOn(liveTranslationService, 'loadFromHistory');
    const pathname = await open(from, 'live');
    // Both conversations are with Thai, but just the latest day is unfolded, so a single row
    // matches.
    await pressOn(screen.getByText(/ไทย$/));
    expect(load).toHaveBeenCalledWith(expect.objectContaining({ id: 'new' }));
    expect(pathname()).toBe('/live-translate');
    await act(async () => router.canGoBack() && router.back());
    // From "/" the live screen was pushed above the history, so going back shows the history. From
    // the live screen the history itself was left by going back, so nothing lies below and the
    // path stays.
    expect(pathname()).toBe(from === '/' ? '/translation-history' : '/live-translate');
  },
);

test('a photo opens on its screen, and is cleared without the conversations', async () => {
  await translationHistoryService.savePictureTranslation({ ...menu, timestamp: clock.now() });
  const pathname = await open('/picture-translate');
  await pressOn(screen.getByText(/Kung Pao chicken$/));
  expect(pathname()).toBe('/picture-translate');
  expect(pictureState.state.result?.id).toBe('menu');

  await act(async () => router.push('/translation-history'));
  await passing();
  await press('Clear History');
  await press('Clear');
  expect(screen.getByText('No history yet')).toBeVisible();
  // Clearing also empties the photo screen's state, which would otherwise still hold the deleted
  // result.
  expect(pictureState.state.result).toBeNull();
  await press('Conversations');
  expect(screen.getByText(/สวัสดี$/)).toBeVisible();
});

test('a history that can’t be read isn’t called empty', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  // Each record is read through this call, so the load fails as a whole and the days stay null
  // instead of becoming an empty list.
  const read = jest.spyOn(kv, 'get').mockRejectedValue(new Error('busy'));
  await open('/', 'live');
  expect(screen.queryByText('No history yet')).toBeNull();
  read.mockRestore();
  await press('Try again');
  expect(screen.getByText(/สวัสดี$/)).toBeVisible();
});
