// Tests: a photo is read as it is told to be. Its file is a text with its size, as "4000x3000".
import { files } from '../files/files';
import { readScripted, type ScriptedReading } from './scriptedReading';
import type { ReadingOptions, TextRecogniser } from './textRecogniser.types';

/** For tests: what the next photos are read as, and what was asked for. */
export const photoReader = {
  readings: [] as ScriptedReading[],
  /** From a phone that can't say where its lines stand. */
  lines: null as string[] | null,
  hasPacks: true,
  asked: [] as (ReadingOptions & { photo: string })[],
};

async function sizeOf(photo: string): Promise<{ width: number; height: number }> {
  const [width, height] = (await files.readText(photo)).split('x').map(Number);
  return { width, height };
}

export const nextReading = async (photo: string) =>
  readScripted(photoReader.readings.shift() ?? '', await sizeOf(photo));

export const textRecogniser = {
  read(photo, options) {
    photoReader.asked.push({ photo, ...options });
    return nextReading(photo);
  },
  async readLines() {
    if (!photoReader.lines) throw new Error('Nothing was read');
    return photoReader.lines;
  },
  sizeOf,
} satisfies TextRecogniser;
