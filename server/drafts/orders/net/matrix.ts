/** Rows of the same length, one behind the other. */
export interface Matrix {
  rows: number;
  columns: number;
  values: Float32Array;
}

export const matrix = (
  rows: number,
  columns: number,
  values: Float32Array = new Float32Array(rows * columns),
): Matrix => ({ rows, columns, values });

export const rowOf = ({ columns, values }: Matrix, at: number): Float32Array =>
  values.subarray(at * columns, (at + 1) * columns);

export function add(to: Float32Array, other: Float32Array, by = 1): void {
  for (let at = 0; at < to.length; at += 1) to[at]! += other[at]! * by;
}

export function dot(one: Float32Array, other: Float32Array): number {
  let sum = 0;
  for (let at = 0; at < one.length; at += 1) sum += one[at]! * other[at]!;
  return sum;
}

/** Each row times the weights, which have a row for each value that comes out. */
export function through(x: Matrix, weights: Matrix, bias?: Matrix): Matrix {
  const made = matrix(x.rows, weights.rows);
  for (let row = 0; row < x.rows; row += 1) {
    const own = rowOf(x, row);
    const out = rowOf(made, row);
    for (let at = 0; at < weights.rows; at += 1)
      out[at] = dot(own, rowOf(weights, at)) + (bias ? bias.values[at]! : 0);
  }
  return made;
}

/** The rows with a length of one in the mean, times a gain for each column. */
export function normed(x: Matrix, gain: Matrix): Matrix {
  const made = matrix(x.rows, x.columns);
  for (let row = 0; row < x.rows; row += 1) {
    const own = rowOf(x, row);
    const scale = 1 / Math.sqrt(dot(own, own) / x.columns + 1e-6);
    const out = rowOf(made, row);
    for (let at = 0; at < x.columns; at += 1) out[at] = own[at]! * scale * gain.values[at]!;
  }
  return made;
}

/** The shares of values that sum up to one, the higher the more. */
export function shares(values: Float32Array): Float32Array {
  const most = values.reduce((one, other) => Math.max(one, other), -Infinity);
  const made = values.map((one) => Math.exp(one - most));
  const all = made.reduce((sum, one) => sum + one, 0);
  return made.map((one) => one / all);
}
