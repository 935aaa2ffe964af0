// Writes the short tone that says "speak now": node tools/startCue.mjs
import { mkdirSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const RATE = 22_050;
/** Two notes that follow each other, in hertz. */
const NOTES = [659, 988];
const SECONDS = 0.09;

/**
 * 22050 × 0.09 is 1984.5, which Array.from cuts to 1984 samples a note, 3968 in all.
 */
const samples = NOTES.flatMap((hertz) =>
  Array.from({ length: RATE * SECONDS }, (_, i) => {
    const part = i / (RATE * SECONDS);
    // Rises from zero and falls back towards it within each note, which avoids clicks where notes
    // begin and end. The sine isn't negative here, so the fractional power never gives NaN.
    const loud = Math.sin(Math.PI * part) ** 0.7;
    return Math.round(9000 * loud * Math.sin((2 * Math.PI * hertz * i) / RATE));
  }),
);

const file = Buffer.alloc(44 + samples.length * 2);
file.write('RIFF');
// RIFF counts what follows this field, hence without the first 8 bytes.
file.writeUInt32LE(file.length - 8, 4);
file.write('WAVEfmt ', 8);
file.writeUInt32LE(16, 16);
file.writeUInt16LE(1, 20);
file.writeUInt16LE(1, 22);
file.writeUInt32LE(RATE, 24);
file.writeUInt32LE(RATE * 2, 28);
file.writeUInt16LE(2, 32);
file.writeUInt16LE(16, 34);
file.write('data', 36);
file.writeUInt32LE(samples.length * 2, 40);
samples.forEach((sample, i) => file.writeInt16LE(sample, 44 + i * 2));

const folder = fileURLToPath(new URL('../assets/sounds/', import.meta.url));
mkdirSync(folder, { recursive: true });
writeFileSync(`${folder}recording-start.wav`, file);
