// One of the processes of tools/answers.mjs: it answers its share of the sentences as the sources in a folder do.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';

const [folder, file, number, shares, asksPlan] = process.argv.slice(2);
// Paths such as "@/records" are looked up there, too.
process.chdir(folder);
const tsx = await import('tsx/cjs/api');
const from = (path) => tsx.require(`./${path}.ts`, pathToFileURL(join(folder, 'any.ts')).href);
const { matchRequest } = from('src/sentences/matchRequest');
const { planned, close } = asksPlan === 'true' ? from('server/testing/plannedTrip').planner() : {};
const trip = planned?.('Rome and Florence, 7 days from 3 May 2027');

/** What comes of a sentence: its kind, and the rest. */
function answer([said, { language, isOrder }]) {
  try {
    const { command, args, mayNeedHelp } = matchRequest(said);
    const { query: _, wish, page, about, courtesy, action, ...rest } = args;
    const kind = [command, page, about, courtesy, action, mayNeedHelp && '+ numbers for help'];
    const reply = isOrder ? trip?.ask(said, language).reply : undefined;
    return [kind.filter(Boolean).join(' '), JSON.stringify({ ...rest, reply })];
  } catch (error) {
    return ['Error', error.message];
  }
}

const all = JSON.parse(readFileSync(file, 'utf8'));
const size = Math.ceil(all.length / shares);
const own = all.slice(number * size, (Number(number) + 1) * size);
process.send(own.map(answer), () => process.disconnect());
close?.();
