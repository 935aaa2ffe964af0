import { clock } from '@/platform/clock/clock';
import { systemRecogniser } from '@/platform/hearing/systemRecogniser';
import { googleOnDeviceTag } from '../capability/speechPacks';
import { ownModels } from '../recogniser/ownModels';
import { SpeechOfflineUnavailableError, turnError } from './speechErrors';

/** Some recognisers never say that they have finished a file. */
const PATIENCE = 60_000;

/** What the phone's recogniser hears in a recording, with an installed pack. "" when nothing. */
export function hearFileOnDevice(file: string, locale: string): Promise<string> {
  return new Promise((answer) => {
    let text = '';
    let giveUp = () => {};
    const done = () => {
      giveUp();
      answer(text.trim());
    };
    const hearing = systemRecogniser.start(
      { locale, onDevice: true, file },
      { result: (heard) => (text = heard.text), end: done },
    );
    giveUp = clock.after(PATIENCE, () => {
      hearing.abort();
      done();
    });
  });
}

/** What is said in a recording. The app's own models delete it afterwards. */
export async function transcribeAudioFile(file: string, tag = 'en-US'): Promise<string> {
  const pack = await googleOnDeviceTag(tag);
  const heard = pack ? await hearFileOnDevice(file, pack) : '';
  if (heard) return heard;
  if (await ownModels.isSherpaSttReady(tag)) {
    return ownModels.transcribeClip(file, tag).catch((error) => {
      throw turnError(tag, error);
    });
  }
  if (pack) return '';
  throw new SpeechOfflineUnavailableError(tag);
}
