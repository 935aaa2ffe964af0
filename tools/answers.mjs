// node tools/answers.mjs [COMMIT]
// Which sentences are answered otherwise than at the last commit, or at a given one: those that are known, and many
// that nobody has thought of, put together from their parts. What has words of the change is asked first.
import { execFileSync } from 'node:child_process';
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { Hint, command, root } from './lib/command.mjs';
import { inOwnFolder } from './lib/ownFolder.mjs';
import { preparePackages } from './lib/packages.mjs';
import { run } from './lib/processes.mjs';

/** What reads the sentences, without the sentences themselves. */
const READERS = ['src/sentences', 'server/changes', ':!*requests*', ':!*examples*', ':!*.test.ts'];
/** So many sentences of a kind are asked in each language, and so many for each word of the change. */
const [MOST, WITH_WORD] = [150, 12];

const git = (...args) => execFileSync('git', args, { cwd: root, maxBuffer: 2 ** 30 });
const read = (path) => readFileSync(join(root, path), 'utf8');
/** Evenly spread over the list. */
const some = (list, most = MOST) => list.filter((_, at) => (at * most) % list.length < most);

/** Words that stand only before or only after the change. Learned weights are no words. */
function wordsOf(diff) {
  const [gone, come] = ['-', '+'].map((sign) => {
    const lines = diff.split('\n').filter((line) => line.startsWith(sign) && line.length < 2000);
    return new Set(lines.flatMap((line) => line.toLowerCase().match(/\p{L}{2,}/gu) ?? []));
  });
  const changed = [...gone, ...come].filter((word) => !gone.has(word) || !come.has(word));
  return changed.map((word) => new RegExp(`(?<!\\p{L})${word}`, 'iu'));
}

/** What stands in quotes and is more than a name of the code. */
const quotedIn = (text) =>
  [...text.matchAll(/'([^'\n]{2,})'|("(?:[^"\\\n]|\\.){2,}")/g)]
    .map(([, one, other]) => one ?? JSON.parse(other))
    .filter((said) => /[^\w.:/@-]/.test(said));

const segmenter = new Intl.Segmenter('en', { granularity: 'word' });

/** "Find a hotel in Rome" and "Hotels in the centre" make "Find a hotel in the centre". Short ends fit best. */
function crossed(requests) {
  const cuts = requests.flatMap((said) =>
    [...segmenter.segment(said)].flatMap(({ segment, index, isWordLike }) => {
      const at = index + segment.length;
      const cut = { word: segment.toLowerCase(), begin: said.slice(0, at), end: said.slice(at) };
      return isWordLike ? cut : [];
    }),
  );
  const byLength = (one, other) => one.length - other.length;
  // Any word may be the last: "Find a hotel"
  const ends = new Map(cuts.map(({ word }) => [word, new Set([''])]));
  for (const { word, end } of cuts) ends.get(word).add(end);
  for (const [word, all] of ends) ends.set(word, some([...all].sort(byLength).slice(0, 20), 4));
  const made = cuts.flatMap(({ word, begin }) => ends.get(word).map((end) => begin + end));
  return [...new Set(made)].sort(byLength);
}

function sentencesIn(language, changed) {
  const withWord = (list, word) =>
    some(
      list.filter((said) => word.test(said)),
      WITH_WORD,
    );
  const withWords = (list) => some(changed.flatMap((word) => withWord(list, word)));
  const withUnheard = (known) => {
    const unheard = crossed(known);
    return [
      ...known,
      ...withWords(unheard),
      ...some(unheard.slice(0, unheard.length / 2), 4 * MOST),
    ];
  };
  const examples = (of) => JSON.parse(read(`src/sentences/${of}/examples/${language}.json`));
  const { cry, ...others } = examples('emergencies');
  const heard = Object.values({ ...others, cry, ...examples('aims') }).flat();
  const known = quotedIn(read(`src/sentences/requests/${language}.json`));
  // "Where's an ATM, there's a fire"
  const alarming = known.map((said, at) => `${said}, ${cry[(at * 97) % cry.length]}`);
  const lines = read(`server/changes/read/requests/${language}.txt`).matchAll(/^(?:> )?(.+) = /gm);
  const orders = Array.from(lines, ([, said]) => said);
  return [
    ...[...withUnheard([...known, ...withWords(heard)]), ...some(alarming)].map((said) => [
      said,
      { language },
    ]),
    ...withUnheard(orders).map((said) => [said, { language, isOrder: true }]),
  ];
}

/** What is said in tests and journeys, in any language. */
const tested = () =>
  ['src/sentences', 'server/changes', 'e2e'].flatMap((folder) =>
    readdirSync(join(root, folder), { recursive: true })
      .filter((file) => /\.(test|journey)\.ts$|(unheard|answer\.requests)\.json$/.test(file))
      .map((file) => read(`${folder}/${file}`))
      // A journey sees more words than it says.
      .flatMap((text) => (folder === 'e2e' ? text.match(/\b(say|ask|describe|type)\(.*/g) : text))
      .flatMap((text) => quotedIn(text ?? ''))
      .map((said) => [said, { language: 'en', isOrder: folder === 'server/changes' }]),
  );

await command(async () => {
  const [commit = 'HEAD'] = process.argv.slice(2);
  await preparePackages();
  const diff = git('diff', '-U0', commit, '--', ...READERS).toString();
  if (!diff) throw new Hint(`All sentences are read as at ${commit}.`);
  const languages = readdirSync(join(root, 'src/sentences/words')).map((file) => file.slice(0, 2));
  const changed = wordsOf(diff);
  const asked = new Map([...languages.flatMap((one) => sentencesIn(one, changed)), ...tested()]);
  console.log(`Asking ${asked.size} sentences as at ${commit}, and as now. This takes minutes …`);
  const [before, now] = await inOwnFolder(async (folder) => {
    const [old, file] = [join(folder, 'before'), join(folder, 'sentences.json')];
    mkdirSync(old);
    execFileSync('tar', ['-x', '-C', old], {
      input: git('archive', commit, 'src', 'server', 'tsconfig.json'),
    });
    writeFileSync(file, JSON.stringify([...asked]));
    const shares = Math.max(1, Math.floor(availableParallelism() / 2));
    const answer = async (sources, number) => {
      let answers;
      const how = [sources, file, number, shares, diff.includes('server/changes')];
      const { output } = await run([join(root, 'tools/lib/answersOf.mjs'), ...how.map(String)], {
        listen: (told) => (answers = told),
      });
      if (!answers) throw new Hint(output);
      return answers;
    };
    const all = [old, root].map((sources) =>
      Promise.all(Array.from({ length: shares }, (_, number) => answer(sources, number))),
    );
    return (await Promise.all(all)).map((answers) => answers.flat());
  });

  const groups = {};
  [...asked.keys()].forEach((said, at) => {
    const [[was, had], [is, has]] = [before[at], now[at]];
    if (was === is && had === has) return;
    const more = was === is ? `   ${had} → ${has}` : '';
    (groups[`${was} → ${is}`] ??= []).push(`  ${said}${more}`);
  });
  for (const [group, all] of Object.entries(groups))
    console.log(`${group}: ${all.length}\n${all.join('\n')}\n`);
  const count = Object.values(groups).flat().length;
  console.log(`${count} of ${asked.size} sentences are answered otherwise`);
});
