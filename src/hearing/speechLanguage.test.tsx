import { act, renderHook, waitFor } from '@testing-library/react-native';

import { setLocale } from '@/core/texts/texts';

import { selectSpeechLanguage, useAudioLanguage } from './speechLanguage';

afterEach(() => setLocale('en'));

test('the speech language begins with the app’s, and changes by the traveller’s choice alone', async () => {
  setLocale('de');
  const { result } = await renderHook(useAudioLanguage);
  await waitFor(() => expect(result.current.selectedLanguage).toBe('de'));
  await act(async () => setLocale('ko'));
  expect(result.current.speechLanguage).toBe('de-DE');
  await act(() => selectSpeechLanguage('fr'));
  await act(async () => setLocale('ar'));
  expect(result.current.selectedLanguage).toBe('fr');
});
