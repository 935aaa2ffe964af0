import { act, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import { Text } from '@/core/ui/Text';
import { setActive } from '@/platform/app/appState.node';
import { kv } from '@/platform/storage/kv';
import { setRings } from '@/platform/sound/mediaVolume.node';
import { useSilentMode } from './useSilentMode';
import { useStopAudioOnBlur } from './useStopAudioOnBlur';
import { useVoiceReplyMute } from './useVoiceReplyMute';

const stop = jest.fn(async () => {
  throw new Error('Nothing to stop');
});

function Speaker({ name }: { name: string }) {
  const { isSilent } = useSilentMode();
  const { muted, setMuted } = useVoiceReplyMute();
  useStopAudioOnBlur(stop);
  return (
    <Text onPress={() => setMuted(!muted)}>
      {`${name} ${isSilent ? 'silent' : 'rings'} ${muted ? 'muted' : 'speaks'}`}
    </Text>
  );
}

test('screens follow the ringer and the choice, and fall silent when they are left', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  renderRouter({ index: () => <Speaker name="first" />, other: () => <Speaker name="second" /> });
  jest.useRealTimers();
  expect(await screen.findByText('first rings muted')).toBeVisible();

  await act(async () => setRings(false));
  await act(async () => screen.getByText('first silent muted').props.onPress());
  expect(screen.getByText('first silent speaks')).toBeVisible();
  expect(await kv.get('voice_command_reply_muted')).toBe('false');

  expect(stop).not.toHaveBeenCalled();
  await act(async () => router.push('/other'));
  expect(stop).toHaveBeenCalledTimes(1);
  expect(screen.getByText('second silent speaks')).toBeVisible();
  await act(async () => setActive(false));
  expect(stop).toHaveBeenCalledTimes(2);
});
