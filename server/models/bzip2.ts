/** Below what the smallest kind of block holds. */
const BLOCK = 90_000;
const GROUP = 50;

class Bits {
  private readonly bytes: number[] = [];
  private held = 0;
  private count = 0;

  write(value: number, size: number): void {
    for (let i = size - 1; i >= 0; i--) {
      this.held = (this.held << 1) | ((value >>> i) & 1);
      if (++this.count < 8) continue;
      this.bytes.push(this.held);
      this.held = this.count = 0;
    }
  }

  end(): Buffer {
    if (this.count) this.write(0, 8 - this.count);
    return Buffer.from(this.bytes);
  }
}

const CRC = Uint32Array.from({ length: 256 }, (_, byte) => {
  let value = byte << 24;
  for (let i = 0; i < 8; i++) value = (value << 1) ^ (value < 0 ? 0x04c11db7 : 0);
  return value;
});
const checksum = (bytes: Uint8Array): number =>
  ~bytes.reduce((crc, byte) => (crc << 8) ^ CRC[(crc >>> 24) ^ byte], -1) >>> 0;

/** Four equal bytes are followed by how many more there are. */
function shortenRuns(bytes: Uint8Array): Uint8Array {
  const out: number[] = [];
  for (let i = 0; i < bytes.length;) {
    let run = 1;
    while (run < 255 && bytes[i + run] === bytes[i]) run++;
    for (let k = 0; k < Math.min(run, 4); k++) out.push(bytes[i]);
    if (run >= 4) out.push(run - 4);
    i += run;
  }
  return Uint8Array.from(out);
}

/** The starts of all rotations in their order, by twice as many bytes in each round. */
function sortRotations(bytes: Uint8Array): Uint32Array {
  const size = bytes.length;
  let order = new Uint32Array(size);
  let ranks = Uint32Array.from(bytes);
  let isNew = true;
  const bySecond = new Uint32Array(size).map((_, i) => i);
  for (let known = 0; isNew; known = known * 2 || 1) {
    const ends = new Uint32Array(Math.max(256, size) + 1);
    for (const rank of ranks) ends[rank + 1]++;
    for (let i = 1; i < ends.length; i++) ends[i] += ends[i - 1];
    const sorted = new Uint32Array(size);
    for (const start of bySecond) sorted[ends[ranks[start]]++] = start;
    order = sorted;
    const next = new Uint32Array(size);
    let rank = 0;
    for (let i = 1; i < size; i++) {
      const [a, b] = [order[i - 1], order[i]];
      if (ranks[a] !== ranks[b] || ranks[(a + known) % size] !== ranks[(b + known) % size]) rank++;
      next[b] = rank;
    }
    ranks = next;
    isNew = rank < size - 1 && known < size;
    const step = known * 2 || 1;
    for (let i = 0; i < size; i++) bySecond[i] = (order[i] + size - (step % size)) % size;
  }
  return order;
}

/** How long ago a byte was last seen, with runs of "just now" written as numbers of two digits. */
function movesToFront(column: Uint8Array, used: number[]): number[] {
  const recent = [...used];
  const symbols: number[] = [];
  let run = 0;
  const endRun = () => {
    for (; run > 0; run = (run - 1) >> 1) symbols.push((run - 1) & 1);
  };
  for (const byte of column) {
    const place = recent.indexOf(byte);
    if (!place) run++;
    else {
      endRun();
      symbols.push(place + 1);
      recent.splice(place, 1);
      recent.unshift(byte);
    }
  }
  endRun();
  return [...symbols, used.length + 1];
}

function writeBlock(out: Bits, bytes: Uint8Array, crc: number): void {
  const order = sortRotations(bytes);
  const column = Uint8Array.from(order, (start) => bytes[(start || bytes.length) - 1]);
  const isUsed = new Set(bytes);
  const used = [...isUsed].sort((a, b) => a - b);
  const symbols = movesToFront(column, used);
  const size = Math.ceil(Math.log2(used.length + 2));

  out.write(0x314159, 24);
  out.write(0x265359, 24);
  out.write(crc, 32);
  out.write(0, 1);
  out.write(order.indexOf(0), 24);
  const sixteen = Array.from({ length: 16 }, (_, i) => i);
  const rows = sixteen.filter((row) => used.some((byte) => byte >> 4 === row));
  for (const row of sixteen) out.write(Number(rows.includes(row)), 1);
  for (const row of rows)
    for (const byte of sixteen) out.write(Number(isUsed.has(row * 16 + byte)), 1);
  // Two equal tables, as there must be two, and all groups take the first.
  const groups = Math.ceil(symbols.length / GROUP);
  out.write(2, 3);
  out.write(groups, 15);
  for (let i = 0; i < groups; i++) out.write(0, 1);
  for (let table = 0; table < 2; table++) {
    out.write(size, 5);
    for (let i = 0; i < used.length + 2; i++) out.write(0, 1);
  }
  for (const symbol of symbols) out.write(symbol, size);
}

/** A file that every bzip2 can read. It is smaller than its content, but not as small as it could be. */
export function bzip2(content: Uint8Array): Buffer {
  const out = new Bits();
  out.write(0x425a6831, 32);
  let all = 0;
  // A run of four grows by a byte.
  for (let i = 0; i < content.length; i += BLOCK * 0.8) {
    const part = content.subarray(i, i + BLOCK * 0.8);
    const crc = checksum(part);
    all = (((all << 1) | (all >>> 31)) ^ crc) >>> 0;
    writeBlock(out, shortenRuns(part), crc);
  }
  out.write(0x177245, 24);
  out.write(0x385090, 24);
  out.write(all, 32);
  return out.end();
}
