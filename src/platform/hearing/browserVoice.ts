/**
 * What the browser form hears when `phone.hear` speaks in place of a microphone. Only the browser's
 * adapters import this file.
 */
import { scriptedEar } from './scriptedEar';
import { pcm16ToWav } from '../sound/wav';

export const scriptedVoice = scriptedEar();

/** Words wait to be heard, or a program drives the browser, which has nobody to speak to it. */
export const hearsScript = (): boolean => scriptedVoice.isWaiting() || navigator.webdriver;

const MARK = 'said';
const LENGTH = 4;

/** A recording of these words: a tone for each, and the words themselves at the end of the file. */
export function spokenWav(text: string, rate: number, ms: number): Uint8Array<ArrayBuffer> {
  const words = text.split(' ').filter(Boolean).length;
  const silence = Math.round((Math.max(ms, 300) * rate) / 1000);
  const tones = Math.round(words * 0.12 * rate);
  const samples = Int16Array.from({ length: silence + tones }, (_, i) =>
    i < silence ? 0 : 8000 * Math.sin(i / 9),
  );
  const said = new TextEncoder().encode(text);
  const wav = pcm16ToWav(samples, rate);
  const file = new Uint8Array(wav.length + said.length + LENGTH + MARK.length);
  file.set(wav);
  file.set(said, wav.length);
  new DataView(file.buffer).setUint32(wav.length + said.length, said.length);
  file.set(new TextEncoder().encode(MARK), file.length - MARK.length);
  return file;
}

/** The words of such a recording; null for one of a real microphone. */
export function wordsIn(file: Uint8Array): string | null {
  const end = file.length - MARK.length;
  const text = (from: number, to: number) => new TextDecoder().decode(file.subarray(from, to));
  if (text(end, file.length) !== MARK) return null;
  const view = new DataView(file.buffer, file.byteOffset, file.byteLength);
  return text(end - LENGTH - view.getUint32(end - LENGTH), end - LENGTH);
}
