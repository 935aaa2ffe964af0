/** Writes the few parts of an ONNX file that very small models need. */
type Part = Buffer | string;
/**
 * A number is a fixed dimension, while a string names one that is settled when the model runs,
 * such as 'N' or 'T'.
 */
type Size = number | string;

const FLOAT = 1;
const INT32 = 6;
const INT64 = 7;
export const types = { FLOAT, INT32, INT64 };

/**
 * Writes seven bits to a byte, lowest first, with the top bit set on each byte but the last. 300
 * becomes 172 and 2: its low seven bits are 44, plus 128, and 2 is left. A negative number wraps
 * to 64 bits and takes ten bytes. A fraction throws in BigInt.
 */
function varint(value: number): Buffer {
  const bytes: number[] = [];
  let rest = BigInt.asUintN(64, BigInt(value));
  do {
    const low = Number(rest & 127n);
    rest >>= 7n;
    bytes.push(rest ? low | 128 : low);
  } while (rest);
  return Buffer.from(bytes);
}

const number = (field: number, value: number) => Buffer.concat([varint(field << 3), varint(value)]);

/**
 * Gives a field its key, the byte length of its body and then the body, so calls can be nested
 * from the inside out. `message(8, 'a')` is 66, 1, 97: the key is 8 shifted by three bits, plus 2
 * for "length follows".
 */
function message(field: number, ...parts: Part[]): Buffer {
  const body = Buffer.concat(parts.map((part) => Buffer.from(part as string)));
  return Buffer.concat([varint((field << 3) | 2), varint(body.length), body]);
}

/** A constant. */
export function tensor(name: string, type: number, sizes: number[], values: number[]): Buffer {
  const data =
    type === FLOAT ? Float32Array.from(values) : BigInt64Array.from(values, (n) => BigInt(n));
  return message(
    5,
    ...sizes.map((size) => number(1, size)),
    number(2, type),
    message(8, name),
    message(9, Buffer.from(data.buffer)),
  );
}

const port = (field: number) => (name: string, type: number, sizes: Size[]) => {
  const shape = sizes.map((size) =>
    message(1, typeof size === 'string' ? message(2, size) : number(1, size)),
  );
  return message(
    field,
    message(1, name),
    message(2, message(1, number(1, type), message(2, ...shape))),
  );
};
export const input = port(11);
export const output = port(12);

export function node(
  operation: string,
  from: string[],
  to: string,
  settings: Record<string, number> = {},
): Buffer {
  // Settings are stored as integer attributes, which is what the 2 in field 20 says, so their
  // values must be whole.
  return message(
    1,
    ...from.map((name) => message(1, name)),
    message(2, to),
    message(4, operation),
    ...Object.entries(settings).map(([name, value]) =>
      message(5, message(1, name), number(3, value), number(20, 2)),
    ),
  );
}

/** `facts` are what the speech engine reads about a model. */
export function onnxFile(facts: Record<string, number | string>, ...graph: Buffer[]): Buffer {
  // The parts of the graph bring their own field numbers. Nodes must still be passed in the order
  // they run, since ONNX wants each result made before it is used.
  return Buffer.concat([
    number(1, 8),
    message(7, ...graph, message(2, 'tiny')),
    message(8, message(1, ''), number(2, 17)),
    ...Object.entries(facts).map(([name, value]) =>
      message(14, message(1, name), message(2, String(value))),
    ),
  ]);
}
