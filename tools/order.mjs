// node tools/order.mjs "Move dinner to eight" [language] [--trip "Rome, 3 days from 3 May 2027"]
// How a request for a change of a trip is read: its words, its marks and codes, the row that fits, and the
// orders. With --requests LANGUAGE: which known requests aren't read as they should be, and how many.
import { Hint, command } from './lib/command.mjs';
import { preparePackages } from './lib/packages.mjs';

const usual = 'Rome and Florence, 7 days from 3 May 2027';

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

  if (known) {
    const { outcomeOf, requestsIn } = from('drafts/orders/requests/requests.testkit');
    const counts = { right: 0, asked: 0, wrong: 0 };
    for (const expected of requestsIn(known)) {
      const { got, result } = outcomeOf(expected, known);
      counts[result] += 1;
      if (result !== 'right')
        console.log(`${result}: ${expected.request} = ${got}, not ${expected.orders}`);
    }
    console.log(counts);
    return;
  }
  const { explained } = from('drafts/orders/explained');
  const { planSeen } = from('drafts/orders/planSeen');
  const { planner } = from('testing/plannedTrip');
  const { planned, close } = planner();
  const { days } = planned(trip);
  close();
  for (const line of explained(request, planSeen(days, '2027-03-01'), language)) console.log(line);
});
