// node tools/order.mjs "Move dinner to eight" [language] [--trip "Rome, 3 days from 3 May 2027"]
// How a request for a change of a trip is read and what comes of it: its words, the steps that the net has
// heard, the orders, and the reply. With --requests LANGUAGE: which known requests aren't read as they should be.
import { Hint, command } from './lib/command.mjs';
import { preparePackages } from './lib/packages.mjs';

const usual = 'Rome and Florence, 7 days from 3 May 2027';
const today = '2027-03-01';

/** "eight:hour", "colosseum:place=Colosseum" */
const shown = ({ is, said, value }) => `${said}:${is}${value?.name ? `=${value.name}` : ''}`;

await command(async () => {
  const words = process.argv.slice(2);
  const option = (name) => {
    const at = words.indexOf(name);
    return at < 0 ? undefined : words.splice(at, 2)[1];
  };
  const [trip = usual, known] = [option('--trip'), option('--requests')];
  const [request, language = 'en'] = words;
  if (!request && !known)
    throw new Hint('Use: node tools/order.mjs "REQUEST" [LANGUAGE] [--trip "TRIP"]');
  await preparePackages();
  const tsx = await import('tsx/cjs/api');
  const from = (file) => tsx.require(`../server/${file}.ts`, import.meta.url);
  const { told } = from('changes/read/told');

  if (known) {
    const { readingOf, requestsIn } = from('changes/read/requests/requests.testkit');
    const all = requestsIn(known).map((one) => ({ ...one, got: told(readingOf(one, known)) }));
    const wrong = all.filter(({ got, orders }) => got !== orders);
    for (const { request: said, got, orders } of wrong)
      console.log(`${said} = ${got}, not ${orders}`);
    console.log(`${all.length - wrong.length} of ${all.length} are read as they should be`);
    return;
  }
  const { planSeen } = from('changes/read/planSeen');
  const { read } = from('changes/read/read');
  const { planner } = from('testing/plannedTrip');
  const { planned, close } = planner();
  const { days, ask } = planned(trip);
  const found = read(request, planSeen(days, today), language);
  const steps = found.steps.map((step) =>
    typeof step === 'number' ? `"${found.words[step]?.said}"` : step,
  );
  console.log(`words   ${found.words.map(shown).join('  ')}`);
  console.log(`steps   ${steps.join(' ')}`);
  console.log(`orders  ${told(found)}`);
  console.log(`reply   ${ask(request).reply.replaceAll('\n', '\n        ')}`);
  close();
});
