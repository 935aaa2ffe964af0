/** Numbers that look random and are the same each time. */
function randomly(seed) {
  let state = seed;
  return (below) => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return Math.floor((state / 2 ** 32) * below);
  };
}

function shuffle(list, random) {
  for (let last = list.length - 1; last > 0; last -= 1) {
    const other = random(last + 1);
    [list[last], list[other]] = [list[other], list[last]];
  }
}

const STEP = 0.15;
/** Draws weights to nothing, so that no single sentence decides. */
const DECAY = 0.4;

/**
 * What speaks for an example being meant, as one weight for each sound: logistic regression, with steps
 * that grow smaller where much was learned already (AdaGrad). `isMeant` may be anything from 0 to 1.
 */
export function learnWeights(examples, { size, rounds }) {
  const weights = new Float64Array(size);
  const learned = new Float64Array(size).fill(1e-6);
  const random = randomly(7);
  const order = examples.map(({ sounds, isMeant }) => ({
    at: [...new Set(sounds.map((sound) => sound & (size - 1)))],
    isMeant: Number(isMeant),
  }));
  for (let round = 0; round < rounds; round += 1) {
    shuffle(order, random);
    for (const { at, isMeant } of order) {
      const share = 1 / Math.sqrt(at.length || 1);
      let sum = 0;
      for (const one of at) sum += weights[one];
      const error = 1 / (1 + Math.exp(-share * sum)) - isMeant;
      for (const one of at) {
        const slope = error * share + (DECAY * weights[one]) / order.length;
        learned[one] += slope * slope;
        weights[one] -= (STEP * slope) / Math.sqrt(learned[one]);
      }
    }
  }
  return weights;
}

/** One character for each weight, as `soundsLike` reads them. */
export const written = (weights, { MIDDLE, STEPS_PER_UNIT }) =>
  Array.from(weights, (weight) => {
    const level = Math.round(weight * STEPS_PER_UNIT);
    return String.fromCharCode(MIDDLE + Math.max(-42, Math.min(42, level)));
  }).join('');
