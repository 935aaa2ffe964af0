export function add(to: number[], other: number[], by = 1, from = 0, end = to.length): void {
  for (let at = from; at < end; at += 1) to[at] += other[at] * by;
}

export function dot(one: number[], other: number[], from = 0, end = one.length): number {
  let sum = 0;
  for (let at = from; at < end; at += 1) sum += one[at] * other[at];
  return sum;
}

/** A row with a length of one in the mean, times a gain for each column. */
export function normed(x: number[], gain: number[]): number[] {
  const scale = 1 / Math.sqrt(dot(x, x) / x.length + 1e-6);
  return x.map((one, at) => one * scale * gain[at]);
}

/** The shares of values that sum up to one, the higher the more. */
export function shares(values: number[]): number[] {
  const most = Math.max(...values);
  const made = values.map((one) => Math.exp(one - most));
  const all = made.reduce((sum, one) => sum + one, 0);
  return made.map((one) => one / all);
}
