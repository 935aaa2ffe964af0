import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { aimOf } from './aimOf';

const folder = join(__dirname, 'examples');

/** Fails when the examples or the stretches have changed and nothing was learned anew. */
test.each(readdirSync(folder))('what was learned fits the examples in %s', (file) => {
  const examples = Object.entries(
    JSON.parse(readFileSync(join(folder, file), 'utf8')) as Record<string, string[]>,
  ).flatMap(([aim, said]) => said.map((one) => ({ aim, one })));
  const wrong = examples.filter(({ aim, one }) => aimOf(one).aim !== aim);
  expect(wrong.length / examples.length).toBeLessThan(0.05);
});
