import { qrCells } from '@/core/ui/qrCells';

/** Points of a cell, and cells of the light edge that cameras need. */
const CELL = 12;
const QUIET = 4;

const bytesOf = (value: number): number[] => [24, 16, 8, 0].map((bits) => (value >>> bits) & 255);

/** The check sum of PNG. */
function crc(bytes: number[]): number {
  let sum = -1;
  for (const byte of bytes) {
    sum ^= byte;
    for (let bit = 0; bit < 8; bit++) sum = (sum >>> 1) ^ (sum & 1 ? 0xedb88320 : 0);
  }
  return ~sum;
}

const part = (name: string, content: number[]): number[] => {
  const named = [...[...name].map((sign) => sign.charCodeAt(0)), ...content];
  return [...bytesOf(content.length), ...named, ...bytesOf(crc(named))];
};

/** PNG holds its rows in the form of zlib, which allows for pieces that aren't packed. */
function unpacked(rows: number[][]): number[] {
  let [low, high] = [1, 0];
  for (const byte of rows.flat()) {
    low = (low + byte) % 65521;
    high = (high + low) % 65521;
  }
  const pieces = rows.flatMap((row, i) => {
    const size = [row.length & 255, row.length >> 8];
    return [i === rows.length - 1 ? 1 : 0, ...size, ...size.map((byte) => byte ^ 255), ...row];
  });
  return [0x78, 0x01, ...pieces, ...bytesOf(high * 65536 + low)];
}

/** The code as a PNG file, to send to somebody or to print. */
export function qrPicture(text: string): Uint8Array {
  const { side, isDark } = qrCells(text);
  const width = (side + 2 * QUIET) * CELL;
  const isInk = (x: number, y: number) =>
    Math.min(x, y) >= 0 && Math.max(x, y) < side && isDark(x, y);
  const rows = Array.from({ length: width }, (_, y) => {
    const row = [0];
    for (let x = 0; x < width; x += 8) {
      let byte = 0;
      for (let bit = 0; bit < 8; bit++) {
        const cell = Math.floor((x + bit) / CELL) - QUIET;
        byte = byte * 2 + (isInk(cell, Math.floor(y / CELL) - QUIET) ? 0 : 1);
      }
      row.push(byte);
    }
    return row;
  });
  return Uint8Array.from([
    ...[0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a],
    // One bit a point, black or white.
    ...part('IHDR', [...bytesOf(width), ...bytesOf(width), 1, 0, 0, 0, 0]),
    ...part('IDAT', unpacked(rows)),
    ...part('IEND', []),
  ]);
}
