import { act, renderHook, waitFor } from '@testing-library/react-native';

import { setLocale } from '@/core/texts/texts';

import { selectSpeechLanguage, useAudioLanguage } from './speechLanguage';

afterEach(() => setLocale('en'));

test('the speech language follows the app’s until the traveller chooses one', async () => {
  setLocale('de');
  const { result } = await renderHook(useAudioLanguage);
  await waitFor(() => expect(result.current.selectedLanguage).toBe('de'));
  await act(async () => setLocale('ko'));
  expect(result.current.speechLanguage).toBe('ko-KR');
  await act(() => selectSpeechLanguage('fr'));
  await act(async () => setLocale('ar'));
  expect(result.current.selectedLanguage).toBe('fr');
});
