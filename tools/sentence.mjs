// node tools/sentence.mjs "Move dinner to eight" "Où est la gare ?"
// How a request is understood: the languages it may be in, the text that the phrases see, the row that
// fits, the step that decides, and what comes of it.
import { Hint, command } from './lib/command.mjs';
import { preparePackages } from './lib/packages.mjs';

await command(async () => {
  const sentences = process.argv.slice(2);
  if (!sentences.length) throw new Hint('Use: node tools/sentence.mjs SENTENCE …');
  await preparePackages();
  const tsx = await import('tsx/cjs/api');
  const { decide, matchRequest } = tsx.require('../src/sentences/matchRequest.ts', import.meta.url);
  const { languagesOf } = tsx.require('../src/sentences/languages.ts', import.meta.url);

  for (const sentence of sentences) {
    const { step, asked } = decide(sentence);
    const { heard, reading, isRefusal } = asked;
    const { originalText: _, ...match } = matchRequest(sentence);
    const fitting = reading?.row.written.find((phrase) =>
      reading.language.phrase(phrase).test(reading.found.input),
    );
    const told = {
      languages: languagesOf(heard.text).map(({ code }) => code),
      text: heard.text,
      row: reading
        ? `${reading.row.to} ${JSON.stringify(reading.row.args)} (${reading.language.code}) by ${fitting}`
        : 'none',
      step: isRefusal ? `${step}, of a refusal` : step,
      match,
    };
    console.log(sentence);
    for (const [name, value] of Object.entries(told))
      console.log(
        `  ${name.padEnd(10)}${typeof value === 'string' ? value : JSON.stringify(value)}`,
      );
  }
});
