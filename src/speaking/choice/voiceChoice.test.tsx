import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import { DialogHost } from '@/core/ui/dialog';
import type { ModelState } from '@/models/model.types';
import { clock } from '@/platform/clock/clock';
import { systemVoice } from '@/platform/speaking/systemVoice';
import { utterances } from '@/platform/speaking/systemVoice.node';
import { voiceEngine } from '@/platform/speaking/voiceEngine';

import { ttsProvider } from '../ttsProvider';
import { voiceModelManager } from '../voiceModelManager';
import { voicePreferencesService } from '../voicePreferences';
import { VoiceChoiceScreen } from './VoiceChoiceScreen';

const press = async (name: string) => {
  await act(async () => void fireEvent.press(screen.getByLabelText(name)));
  await act(() => clock.advance(0));
};
const close = () => press('OK');

/** The engine has no files here, so that the phone's own voice steps in. */
async function open(present = { 'v1.0': true, 'v1.1': true }) {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(voiceEngine, 'load').mockRejectedValue(new Error('no files'));
  await voiceModelManager.initialize();
  const stateOf = (isHere: boolean): ModelState =>
    isHere ? { status: 'ready', progress: 1 } : { status: 'missing', progress: 0 };
  voiceModelManager.store.setState({
    models: { 'v1.0': stateOf(present['v1.0']), 'v1.1': stateOf(present['v1.1']) },
  });
  renderRouter({
    index: () => (
      <>
        <VoiceChoiceScreen />
        <DialogHost />
      </>
    ),
    other: () => null,
  });
  jest.useRealTimers();
  await act(() => clock.advance(0));
}

afterEach(async () => {
  utterances.length = 0;
  await ttsProvider.stop();
  jest.restoreAllMocks();
});

test('one press lets a voice be heard until it ends, another one speaks, or the screen is left', async () => {
  await open();
  await press('Hear Bella');
  expect(utterances).toMatchObject([{ text: expect.stringContaining('Bella'), language: 'en' }]);
  await press('Hear Siwis');
  expect(utterances.at(-1)).toMatchObject({ text: expect.stringContaining('Siwis') });
  expect(screen.getByLabelText('Hear Bella')).toBeVisible();

  await press('Stop Siwis');
  expect(ttsProvider.isSpeaking()).toBe(false);
  await press('Hear Siwis');
  await act(() => clock.advance(10_000));
  expect(screen.getByLabelText('Hear Siwis')).toBeVisible();

  jest.spyOn(systemVoice, 'speak').mockRejectedValueOnce(new Error('no voice'));
  await press('Hear Bella');
  expect(screen.getByText('Could not play the voice sample.')).toBeVisible();
  await close();
  await press('Hear Bella');
  await act(async () => router.push('/other'));
  expect(ttsProvider.isSpeaking()).toBe(false);
});

test('each language has one voice, whatever its accent, and can go back to its own', async () => {
  await open();
  await press('Choose Bella');
  expect(screen.getByText('English voice is set to use Bella')).toBeVisible();
  await close();
  expect(screen.getByText('English (US) voice')).toBeVisible();
  await press('Choose Siwis');
  await close();
  await press('Choose George');
  await close();
  expect(screen.queryByText('English (US) voice')).toBeNull();
  expect(voicePreferencesService.getState()).toEqual({ en: 'bm_george', fr: 'ff_siwis' });

  await press('Choose George');
  expect(screen.getByText('English voice restored to system default')).toBeVisible();
  await close();
  expect(voicePreferencesService.getState()).toEqual({ fr: 'ff_siwis' });
});

test('filters narrow the list, and a second press takes them off', async () => {
  await open();
  expect(screen.getByText('47')).toBeVisible();
  await press('French only');
  await press('Male voices');
  expect(screen.getByText('No voices match your filters.')).toBeVisible();
  await press('French only');
  expect(screen.queryByLabelText('Hear Bella')).toBeNull();
  expect(screen.getByLabelText('Hear George')).toBeVisible();
});

test('half of the voices are offered to be completed first', async () => {
  await open({ 'v1.0': false, 'v1.1': true });
  expect(screen.getByText('Download Voice Pack')).toBeVisible();
  expect(screen.getByLabelText('Hear Bella')).toBeDisabled();
  expect(screen.getByLabelText('Choose Sol')).toBeDisabled();
});
