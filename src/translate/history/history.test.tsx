import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import { DialogHost } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';
import { translationHistoryService } from '../kept/translationHistoryService';
import { liveTranslationService } from '../live/liveTranslationService';

import { TranslationHistoryScreen } from './TranslationHistoryScreen';

const DAY = 86_400_000;
const passing = () => act(() => clock.advance(0));
const press = async (name: string | RegExp) => {
  await act(async () => void fireEvent.press(screen.getByLabelText(name)));
  await passing();
};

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
async function open(from: '/' | '/live-translate'): Promise<() => string> {
  const { getPathname } = renderRouter(
    {
      index: () => null,
      'live-translate': () => null,
      'translation-history': () => (
        <>
          <TranslationHistoryScreen />
          <DialogHost />
        </>
      ),
    },
    { initialUrl: from },
  );
  jest.useRealTimers();
  await act(async () => router.push('/translation-history'));
  await passing();
  return getPathname;
}

beforeEach(async () => {
  await translationHistoryService.clearLiveHistory();
  await translationHistoryService.saveLiveSession(
    talk('old', clock.now() - DAY, 'Good night', 'ราตรีสวัสดิ์'),
  );
  await translationHistoryService.saveLiveSession(talk('new', clock.now(), 'Hello', 'สวัสดี'));
});
afterEach(() => jest.restoreAllMocks());

test('the latest day is open, and everything can be cleared', async () => {
  await open('/');
  expect(screen.getByText(/สวัสดี$/)).toBeVisible();
  expect(screen.queryByText(/Good night$/)).toBeNull();
  await press('Yesterday');
  expect(screen.getByText(/Good night$/)).toBeVisible();

  await press('Clear History');
  await press('Clear');
  expect(screen.getByText('No history yet')).toBeVisible();
  expect(screen.queryByLabelText('Clear History')).toBeNull();
});

test.each(['/', '/live-translate'] as const)(
  'a conversation goes on, with one live screen also when opened from %s',
  async (from) => {
    const load = jest.spyOn(liveTranslationService, 'loadFromHistory');
    const pathname = await open(from);
    await press(/^ไทย, English, /);
    expect(load).toHaveBeenCalledWith(expect.objectContaining({ id: 'new' }));
    expect(pathname()).toBe('/live-translate');
    await act(async () => router.canGoBack() && router.back());
    expect(pathname()).toBe(from === '/' ? '/translation-history' : '/live-translate');
  },
);

test('a history that can’t be read isn’t called empty', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const read = jest.spyOn(kv, 'get').mockRejectedValue(new Error('busy'));
  await open('/');
  expect(screen.queryByText('No history yet')).toBeNull();
  read.mockRestore();
  await press('Try again');
  expect(screen.getByText(/สวัสดี$/)).toBeVisible();
});
