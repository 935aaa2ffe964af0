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

/**
 * What speaks for each of several kinds, where an example is of one of them: the weights of each kind, one
 * for each sound.
 */
export function learnKinds(examples, kinds, { size, rounds, step }) {
  const count = kinds.length;
  const weights = new Float32Array(size * count);
  const learned = new Float32Array(size * count).fill(1e-6);
  const random = randomly(7);
  const order = examples.map(({ sounds, kind }) => ({
    at: [...new Set(sounds.map((sound) => (sound & (size - 1)) * count))],
    own: kinds.indexOf(kind),
  }));
  const likeness = new Float64Array(count);
  for (let round = 0; round < rounds; round += 1) {
    shuffle(order, random);
    for (const { at, own } of order) {
      const share = 1 / Math.sqrt(at.length || 1);
      likeness.fill(0);
      for (const one of at)
        for (let kind = 0; kind < count; kind += 1) likeness[kind] += share * weights[one + kind];
      const most = Math.max(...likeness);
      const all = likeness.reduce((sum, one) => sum + Math.exp(one - most), 0);
      for (let kind = 0; kind < count; kind += 1) {
        const error = Math.exp(likeness[kind] - most) / all - Number(kind === own);
        if (Math.abs(error) < 0.001) continue;
        for (const one of at) {
          const slope = error * share + (DECAY * weights[one + kind]) / order.length;
          learned[one + kind] += slope * slope;
          weights[one + kind] -= (step * slope) / Math.sqrt(learned[one + kind]);
        }
      }
    }
  }
  return kinds.map((_, kind) => weights.filter((__, at) => at % count === kind));
}

/** One character for each weight, as `soundsLike` reads them. */
export const written = (weights, { MIDDLE, STEPS_PER_UNIT }) =>
  Array.from(weights, (weight) => {
    const level = Math.round(weight * STEPS_PER_UNIT);
    return String.fromCharCode(MIDDLE + Math.max(-42, Math.min(42, level)));
  }).join('');
