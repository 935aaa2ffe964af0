import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { matchRequest } from '../matchRequest';
import { calls, calm } from './unheard.json';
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

const isHeard = (said: string) => {
  const { args, mayNeedHelp } = matchRequest(said);
  return args.page === 'safety' || !!mayNeedHelp;
};

/** `unheard.json` shows how new sentences are judged, so none of them may become an example. */
test('calls are heard and calm sentences left alone, though nothing was learned from them', () => {
  const missed = calls.filter((said) => !isHeard(said));
  const alarmed = calm.filter(isHeard);
  expect(missed.length / calls.length).toBeLessThan(0.03);
  expect(alarmed.length / calm.length).toBeLessThan(0.05);
});
