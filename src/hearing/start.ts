import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';

/** What was recorded of a turn is of no use once the app has ended. */
async function removeOldTurnAudio(): Promise<void> {
  const names = await files.list(folder('cache')).catch(() => []);
  const left = names.filter((name) => /^turn.*\.(wav|m4a|caf)$/.test(name));
  await Promise.all(
    left.map((name) => files.remove(`${folder('cache')}/${name}`).catch(() => undefined)),
  );
}

/** Before anybody can speak. */
export const startSpeech = (): void => void removeOldTurnAudio();
