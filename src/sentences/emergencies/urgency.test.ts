import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { urgencyOf } from './urgency';

const folder = join(__dirname, 'examples');

/** Fails when the examples or the stretches have changed and nothing was learned anew. */
test.each(readdirSync(folder))('what was learned fits the examples in %s', (file) => {
  const { cry, calm } = JSON.parse(readFileSync(join(folder, file), 'utf8')) as Record<
    'cry' | 'calm',
    string[]
  >;
  const wrong = [
    ...cry.filter((said) => urgencyOf(said) < 0),
    ...calm.filter((said) => urgencyOf(said) > 0),
  ];
  expect(wrong.length / (cry.length + calm.length)).toBeLessThan(0.01);
});
