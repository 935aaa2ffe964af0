// node tools/learnOrders.mjs
// Learns from the examples in server/drafts/orders/ear how each thing sounds that travellers want changed,
// and writes the weights that deedOf reads. Before that, it learns from nine tenths of them, and says how
// it judges the others.
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { command } from './lib/command.mjs';
import { learnKinds, written } from './lib/learnWeights.mjs';
import { preparePackages } from './lib/packages.mjs';

const folder = new URL('../server/drafts/orders/ear/', import.meta.url);
const how = { size: 2 ** 15, rounds: 12, step: 0.5 };

/** "eat seafood dinner on 1" is about a dish, and two orders are several deeds. What is asked back sounds like nothing. */
function deedOf(orders) {
  const told = orders.trim().replace(/^\? |^instead /, '');
  if (told === '-') return 'told';
  if (/^ask\b/.test(told)) return null;
  if (told.includes('; ')) return 'several';
  const [deed, next = ''] = told.split(' ');
  if (deed === 'eat') return /^(?:other|cheap|good)$/.test(next) ? `eat ${next}` : 'eat dish';
  if (deed === 'ease' || deed === 'refuse') return `${deed} ${next}`;
  if (deed === 'day') return next.startsWith('begin') ? 'day begin' : 'day end';
  return deed === 'put' && told.includes('instead of') ? 'put instead' : deed;
}

await command(async () => {
  await preparePackages();
  const tsx = await import('tsx/cjs/api');
  const from = (file) => tsx.require(`../${file}.ts`, import.meta.url);
  const { heard } = from('server/drafts/orders/heard');
  const { planSeen } = from('server/drafts/orders/planSeen');
  const { soundsOf } = from('server/drafts/orders/ear/soundsOf');
  const { requestsIn } = from('server/drafts/orders/requests/requests.testkit');
  const { planner } = from('server/testing/plannedTrip');
  const sound = from('src/sentences/learned/soundsLike');
  const { planned, close } = planner();

  /** What a message asks for, and by itself what it only tells beside that: "{My feet hurt,} less walking". */
  function examplesIn(file) {
    const language = file.slice(0, 2);
    let plan;
    const written = readFileSync(new URL(`examples/${file}`, folder), 'utf8')
      .split('\n')
      .flatMap((line) => {
        if (line.startsWith('# ')) plan = planSeen(planned(line.slice(2)).days, '2027-03-01');
        const [said, orders] = line.split(' = ');
        if (!orders || said.startsWith('> ')) return [];
        const deed = deedOf(orders);
        const asides = [...said.matchAll(/\{(.+?)\}/g)].map(([, aside]) => ({ said: aside, deed: 'told' }));
        const whole = { said: said.replace(/[{}]/g, ''), deed };
        const wish = { said: said.replace(/\{.+?\}/g, ' ').trim(), deed };
        return [whole, ...(asides.length ? [wish, ...asides] : [])].map((one) => ({ ...one, plan }));
      });
    const known = requestsIn(language)
      .filter(({ before }) => !before.length)
      .map(({ request, orders, plan: own }) => ({ said: request, deed: deedOf(orders), plan: own }));
    return [...written, ...known]
      .filter(({ deed }) => deed)
      .map(({ said, deed, plan: own }) => ({ kind: deed, sounds: soundsOf(heard(said, own, language), language) }));
  }

  const examples = readdirSync(new URL('examples/', folder)).flatMap(examplesIn);
  close();
  const deeds = [...new Set(examples.map(({ kind }) => kind))].sort();
  const learnFrom = (some) => learnKinds(some, deeds, how).map((own) => written(own, sound));
  const judged = (_, at) => at % 10 === 0;
  const weights = learnFrom(examples.filter((...one) => !judged(...one)));
  const others = examples.filter(judged);
  const right = others.filter(({ sounds, kind }) => {
    const likeness = weights.map((own) => sound.soundsLike(sounds, own));
    return deeds[likeness.indexOf(Math.max(...likeness))] === kind;
  });
  console.log(`${right.length} of ${others.length} that it hadn't heard are known for what they are`);
  const learned = learnFrom(examples);
  const all = Object.fromEntries(deeds.map((deed, at) => [deed, learned[at]]));
  writeFileSync(new URL('learned.json', folder), `${JSON.stringify(all, null, 2)}\n`);
});
