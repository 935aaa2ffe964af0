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

/** A strange word, and a condition */
const open = ['?', 'if', 'or'];

/** A wish is one also where nobody knows the place: "add the Zorblat Museum". */
function withStranger(tokens) {
  const at = tokens.findIndex(({ is }) => is === 'place');
  return at < 0 ? null : tokens.with(at, { is: '?', said: tokens[at].said });
}

await command(async () => {
  await preparePackages();
  const tsx = await import('tsx/cjs/api');
  const from = (file) => tsx.require(`../${file}.ts`, import.meta.url);
  const { heard } = from('server/drafts/orders/heard');
  const { planSeen } = from('server/drafts/orders/planSeen');
  const { deedTold } = from('server/drafts/orders/ear/deedTold');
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
        const deed = deedTold(orders);
        const asides = [...said.matchAll(/\{(.+?)\}/g)].map(([, aside]) => ({
          said: aside,
          deed: 'told',
        }));
        const whole = { said: said.replace(/[{}]/g, ''), deed };
        const wish = { said: said.replace(/\{.+?\}/g, ' ').trim(), deed };
        return [whole, ...(asides.length ? [wish, ...asides] : [])].map((one) => ({
          ...one,
          plan,
        }));
      });
    const known = requestsIn(language)
      .filter(({ before }) => !before.length)
      .map(({ request, orders, plan: own }) => ({
        said: request,
        deed: deedTold(orders),
        plan: own,
        isKnown: true,
      }));
    return [...written, ...known]
      .filter(({ deed }) => deed)
      .flatMap(({ said, deed, plan: own, isKnown }) => {
        const tokens = heard(said, own, language);
        // What changes nothing there may have to be asked back.
        if (isKnown && deed === 'told' && tokens.some(({ is }) => open.includes(is))) return [];
        const all = deed === 'told' ? [tokens] : [tokens, withStranger(tokens)];
        return all.filter(Boolean).map((one) => ({ kind: deed, sounds: soundsOf(one, language) }));
      });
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
  console.log(
    `${right.length} of ${others.length} that it hadn't heard are known for what they are`,
  );
  const learned = learnFrom(examples);
  const all = Object.fromEntries(deeds.map((deed, at) => [deed, learned[at]]));
  writeFileSync(new URL('learned.json', folder), `${JSON.stringify(all, null, 2)}\n`);
});
