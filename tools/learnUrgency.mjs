// node tools/learnUrgency.mjs
// Learns from src/sentences/emergencies/examples how calls for help sound, and writes the weights that
// urgencyOf reads. Before that, it learns from nine tenths of them, and says how it judges the others.
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { command } from './lib/command.mjs';
import { preparePackages } from './lib/packages.mjs';

const folder = new URL('../src/sentences/', import.meta.url);
const read = (path) => JSON.parse(readFileSync(new URL(path, folder), 'utf8'));

/** The examples, and the requests that the tests know. */
function examplesIn(file) {
  const { cry, maybe, calm } = read(`emergencies/examples/${file}`);
  const requests = Object.values(read(`requests/${file}`)).flatMap((said) =>
    Array.isArray(said) ? said.map((one) => [one, {}]) : Object.entries(said),
  );
  return [
    ...cry.map((said) => ({ said, isCry: 1 })),
    ...maybe.map((said) => ({ said, isCry: 0.5 })),
    ...calm.map((said) => ({ said, isCry: 0 })),
    ...requests.map(([said, { page }]) => ({ said, isCry: page === 'safety' ? 1 : 0 })),
  ];
}

/** Numbers that look random and are the same each time. */
function randomly(seed) {
  let state = seed;
  return (below) => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return Math.floor((state / 2 ** 32) * below);
  };
}

const ROUNDS = 30;
const STEP = 0.15;
/** Draws weights to nothing, so that no single sentence decides. */
const DECAY = 0.4;

/** Logistic regression, with steps that grow smaller where much was learned already (AdaGrad). */
function learn(examples, size) {
  const weights = new Float64Array(size);
  const learned = new Float64Array(size).fill(1e-6);
  const random = randomly(7);
  const order = [...examples];
  for (let round = 0; round < ROUNDS; round += 1) {
    for (let last = order.length - 1; last > 0; last -= 1) {
      const other = random(last + 1);
      [order[last], order[other]] = [order[other], order[last]];
    }
    for (const { stretches, isCry } of order) {
      const share = 1 / Math.sqrt(stretches.length || 1);
      const urgency = share * stretches.reduce((sum, at) => sum + weights[at], 0);
      const error = 1 / (1 + Math.exp(-urgency)) - isCry;
      for (const at of stretches) {
        const slope = error * share + (DECAY * weights[at]) / order.length;
        learned[at] += slope * slope;
        weights[at] -= (STEP * slope) / Math.sqrt(learned[at]);
      }
    }
  }
  return weights;
}

function judge(examples, weights) {
  const wrong = { cry: [], calm: [] };
  const clear = examples.filter(({ isCry }) => isCry !== 0.5);
  for (const { said, stretches, isCry } of clear) {
    const isUrgent = stretches.reduce((sum, at) => sum + weights[at], 0) > 0;
    if (isUrgent !== !!isCry) wrong[isCry ? 'cry' : 'calm'].push(said);
  }
  const cries = clear.filter(({ isCry }) => isCry).length;
  const percent = (count, all) => `${((100 * count) / all).toFixed(1)} %`;
  console.log(
    `Of ${clear.length} it hadn't heard: ${percent(wrong.cry.length, cries)} of the calls for help missed, ${percent(wrong.calm.length, clear.length - cries)} of the calm ones taken for one`,
  );
}

await command(async () => {
  await preparePackages();
  const tsx = await import('tsx/cjs/api');
  const { MIDDLE, STEPS_PER_UNIT, stretchesOf, WEIGHTS } = tsx.require(
    '../src/sentences/emergencies/stretches.ts',
    import.meta.url,
  );
  const examples = readdirSync(new URL('emergencies/examples/', folder))
    .flatMap(examplesIn)
    .map((example) => ({ ...example, stretches: stretchesOf(example.said) }));
  const isKept = (_, at) => at % 10 === 0;
  judge(
    examples.filter(isKept),
    learn(
      examples.filter((...example) => !isKept(...example)),
      WEIGHTS,
    ),
  );

  const written = Array.from(learn(examples, WEIGHTS), (weight) => {
    const level = Math.round(weight * STEPS_PER_UNIT);
    return String.fromCharCode(MIDDLE + Math.max(-42, Math.min(42, level)));
  });
  const path = new URL('emergencies/urgency.json', folder);
  writeFileSync(path, `${JSON.stringify({ weights: written.join('') }, null, 2)}\n`);
});
