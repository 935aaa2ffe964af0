/** Reads map tiles back, for tests: written from the format's description, not from our writer. */

interface ReadFeature {
  kind: number;
  tags: Record<string, unknown>;
  /** Twice the area of all rings, holes counted against their outer rings. */
  outerArea: number;
}

/**
 * A varint leaves its number in value and bytes empty; other fields leave value at 0 and their raw
 * content in bytes.
 */
type Field = { number: number; value: number; bytes: Uint8Array };

function fieldsOf(bytes: Uint8Array): Field[] {
  const fields: Field[] = [];
  let at = 0;
  const varint = () => {
    let value = 0;
    // The factor is multiplied, not shifted, since bitwise steps would wrap past 32 bits: bytes
    // 172 and 2 give 44 + 2 * 128 = 300.
    for (let shift = 1; ; shift *= 128) {
      const byte = bytes[at++];
      value += (byte & 127) * shift;
      if (byte < 128) return value;
    }
  };
  while (at < bytes.length) {
    const head = varint();
    const [number, type] = [head >> 3, head & 7];
    if (type === 0) fields.push({ number, value: varint(), bytes: bytes.subarray(at, at) });
    else {
      // Type 1 is a fixed eight bytes with no length in front; anything else is read as length and
      // content, so only types 0, 1 and 2 may occur.
      const length = type === 1 ? 8 : varint();
      fields.push({ number, value: 0, bytes: bytes.subarray(at, at + length) });
      at += length;
    }
  }
  return fields;
}

function numbersOf(bytes: Uint8Array): number[] {
  const numbers: number[] = [];
  let [value, shift] = [0, 1];
  for (const byte of bytes) {
    value += (byte & 127) * shift;
    shift *= 128;
    if (byte < 128) {
      numbers.push(value);
      [value, shift] = [0, 1];
    }
  }
  return numbers;
}

function areaOf(commands: number[]): number {
  let [x, y, area] = [0, 0, 0];
  let ring: [number, number][] = [];
  for (let at = 0; at < commands.length;) {
    const [command, count] = [commands[at] & 7, commands[at] >> 3];
    at++;
    if (command === 7) {
      // Shoelace sum: a hole runs against its outer ring and so subtracts. A 10 by 10 square with
      // a 2 by 2 hole comes to 96 or -96, by its turn.
      ring.forEach(([ax, ay], i) => {
        const [bx, by] = ring[(i + 1) % ring.length];
        area += (ax * by - bx * ay) / 2;
      });
      // Only the ring is emptied. The pen stays put, because the next ring's first step counts
      // from the last point drawn.
      ring = [];
      continue;
    }
    for (let i = 0; i < count; i++) {
      // Undoes the zigzag that keeps small negative steps short: 4 gives 2, and 3 gives 1 ^ -1 =
      // -2.
      const [dx, dy] = [commands[at++], commands[at++]].map((n) => (n >> 1) ^ -(n & 1));
      [x, y] = [x + dx, y + dy];
      ring.push([x, y]);
    }
  }
  return area;
}

export function readTile(tile: Uint8Array): Record<string, ReadFeature[]> {
  const text = (bytes: Uint8Array) => new TextDecoder().decode(bytes);
  const layers = fieldsOf(tile).map(({ bytes }) => {
    const fields = fieldsOf(bytes);
    const all = (number: number) => fields.filter((field) => field.number === number);
    const keys = all(3).map((field) => text(field.bytes));
    const values = all(4).map((field) => {
      // Text is field 1; a boolean comes back as 1 or 0, not as true or false.
      const [value] = fieldsOf(field.bytes);
      return value.number === 1 ? text(value.bytes) : value.value;
    });
    const features = all(2).map((field): ReadFeature => {
      const parts = fieldsOf(field.bytes);
      const part = (number: number) => parts.find((one) => one.number === number)!;
      const pairs = numbersOf(part(2).bytes);
      const tags: ReadFeature['tags'] = {};
      // Tags alternate between an index into keys and one into values, both counted from 0 within
      // the layer.
      for (let i = 0; i < pairs.length; i += 2) tags[keys[pairs[i]]] = values[pairs[i + 1]];
      return { kind: part(3).value, tags, outerArea: areaOf(numbersOf(part(4).bytes)) };
    });
    return [text(all(1)[0].bytes), features] as const;
  });
  return Object.fromEntries(layers);
}
