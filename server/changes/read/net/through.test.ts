/*
 * Compares the WebAssembly product with plain dot products, taking a row of the same matrix as
 * input.
 */
import { dot } from './rows';
import { rowOf, through } from './through';
import { learnedWeights } from './weights';

test.each(['wp.weight', 'out.weight', 'enc.0.f2.weight'])(
  'through %s, a row comes to the same as by plain sums',
  (name) => {
    const weights = learnedWeights().weights[name];
    const row = rowOf(weights, 1);
    const made = through(row, weights);
    expect(made).toHaveLength(weights.rows);
    // Three decimals are enough, as `through` rounds its input to 16-bit steps.
    for (const [at, value] of made.entries())
      expect(value).toBeCloseTo(dot(row, rowOf(weights, at)), 3);
  },
);
