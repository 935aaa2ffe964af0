// node tools/learnSentences.mjs [urgency|aims]
// Learns from the examples in src/sentences how calls for help sound, and how travellers say what they
// aim at, and writes the weights that urgencyOf and aimOf read. Before that, it learns from nine
// tenths of the examples, and says how it judges the others. Towns are named as in the guide.
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { command, Hint } from './lib/command.mjs';
import { learnWeights, written } from './lib/learnWeights.mjs';
import { preparePackages } from './lib/packages.mjs';

const folder = new URL('../src/sentences/', import.meta.url);
const read = (path) => JSON.parse(readFileSync(new URL(path, folder), 'utf8'));

/** The requests that the tests know, with what shall be understood of them. */
const requestsIn = (file) =>
  Object.entries(read(`requests/${file}`)).flatMap(([to, said]) =>
    Array.isArray(said)
      ? said.map((one) => ({ said: one, to, args: {} }))
      : Object.entries(said).map(([one, args]) => ({ said: one, to, args })),
  );

/** What a traveller aims at with a request that the tests know. Most questions may only tell something. */
function aimsOf({ to, args }) {
  if (to === 'PlanTrip') return ['trip'];
  if (to === 'ModifyTrip') return ['change'];
  if (args.page === 'documents' || args.page === 'bookings') return ['papers'];
  if (to === 'WhereAreWeGoing') return ['day'];
  return to === 'AnswerQuestion' && !args.about ? ['told', 'other'] : ['other'];
}

const LEARNED = {
  urgency: {
    file: 'emergencies/urgency.json',
    size: 2 ** 19,
    rounds: 30,
    kinds: ['weights'],
    /** Calls are rare among the examples, and none should be missed. */
    times: ({ share }) => (share ? 3 : 1),
    /** What may be trouble is half a call for help. What travellers aim at is none, if it isn't judged. */
    examplesIn(file) {
      const { cry, maybe, calm } = read(`emergencies/examples/${file}`);
      const judged = [
        ...cry.map((said) => ({ said, share: 1 })),
        ...maybe.map((said) => ({ said, share: 0.5 })),
        ...calm.map((said) => ({ said, share: 0 })),
        ...requestsIn(file).map(({ said, args }) => ({
          said,
          share: args.page === 'safety' ? 1 : 0,
        })),
      ];
      const known = new Set(judged.map(({ said }) => said));
      const aimed = Object.values(read(`aims/examples/${file}`)).flat();
      const others = aimed.filter((said) => !known.has(said));
      return [...judged, ...others.map((said) => ({ said, share: 0 }))];
    },
    isMeant: ({ share }) => share,
  },
  aims: {
    file: 'aims/aims.json',
    size: 2 ** 17,
    rounds: 15,
    kinds: Object.keys(read('aims/examples/en.json')),
    /** What the tests know counts for more. */
    times: ({ isTested }) => (isTested ? 2 : 1),
    examplesIn: (file) => [
      ...Object.entries(read(`aims/examples/${file}`)).flatMap(([aim, said]) =>
        said.map((one) => ({ said: one, aims: [aim] })),
      ),
      ...requestsIn(file).map((request) => ({
        said: request.said,
        aims: aimsOf(request),
        isTested: true,
      })),
    ],
    isMeant: ({ aims }, kind) => (aims.includes(kind) ? 1 / aims.length : 0),
  },
};

function judge(kind, examples, weights, { soundsLike, ...scale }) {
  const learned = written(weights, scale);
  const [missed, mistaken] = [1, 0].map((share) => {
    const alike = examples.filter(({ isMeant }) => isMeant === share);
    const wrong = alike.filter(({ sounds }) => soundsLike(sounds, learned) > 0 !== !!share);
    return `${((100 * wrong.length) / alike.length).toFixed(1)} %`;
  });
  console.log(
    `${kind}: of what it hadn't heard, ${missed} missed, ${mistaken} of the others mistaken for it`,
  );
}

/** The towns of the guide that the phone knows by name too, but for those that are ordinary words. */
function writeTownNames() {
  const guide = '../../server/planner/';
  const ordinary = new Set(Object.values(read(`${guide}words/ordinaryNames.json`)).flat());
  const names = read(`${guide}guide/towns.json`).flatMap(({ name, names }) => [name, ...names]);
  const known = names.filter((name) => !ordinary.has(name.toLowerCase()));
  const path = new URL('townNames.json', folder);
  writeFileSync(path, `${JSON.stringify([...new Set(known)].sort(), null, 2)}\n`);
}

await command(async () => {
  const names = process.argv.slice(2);
  const unknown = names.find((name) => !LEARNED[name]);
  if (unknown)
    throw new Hint(`Use: node tools/learnSentences.mjs [${Object.keys(LEARNED).join('|')}]`);
  await preparePackages();
  writeTownNames();
  const tsx = await import('tsx/cjs/api');
  const load = (path) => tsx.require(`../src/sentences/${path}`, import.meta.url);
  const sound = load('learned/soundsLike.ts');
  const sounds = {
    urgency: load('emergencies/urgency.ts').soundsOfUrgency,
    aims: load('aims/placeAndTime.ts').soundsOfAim,
  };

  for (const name of names.length ? names : Object.keys(LEARNED)) {
    const { file, kinds, times, examplesIn, isMeant, ...how } = LEARNED[name];
    const learn = (some) =>
      learnWeights(
        some.flatMap((one) => Array(times(one)).fill(one)),
        how,
      );
    const examples = readdirSync(new URL('requests/', folder))
      .flatMap(examplesIn)
      .map((example) => ({ ...example, sounds: sounds[name](example.said) }));
    const learned = kinds.map((kind) => {
      const all = examples.map((one) => ({ ...one, isMeant: isMeant(one, kind) }));
      const isKept = (_, at) => at % 10 === 0;
      const heard = all.filter((...one) => !isKept(...one));
      judge(kinds.length > 1 ? kind : name, all.filter(isKept), learn(heard), sound);
      return [kind, written(learn(all), sound)];
    });
    const path = new URL(file, folder);
    writeFileSync(path, `${JSON.stringify(Object.fromEntries(learned), null, 2)}\n`);
  }
});
