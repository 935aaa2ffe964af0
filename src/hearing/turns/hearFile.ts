import { clock } from '@/platform/clock/clock';
import { systemRecogniser } from '@/platform/hearing/systemRecogniser';
import { joinChunks } from '../words/joinText';

/** Some recognisers never say that they have finished a file. */
const PATIENCE = 60_000;

/** What the phone's recogniser hears in a recording, with an installed pack. "" when nothing. */
export function hearFileOnDevice(file: string, locale: string): Promise<string> {
  return new Promise((answer) => {
    let text = '';
    let giveUp = () => {};
    const done = () => {
      giveUp();
      answer(text);
    };
    const hearing = systemRecogniser.start(
      { locale, onDevice: true, file },
      // After each pause comes a new text.
      { result: (heard) => (text = joinChunks(text, heard.text)), end: done },
    );
    giveUp = clock.after(PATIENCE, () => {
      hearing.abort();
      done();
    });
  });
}
