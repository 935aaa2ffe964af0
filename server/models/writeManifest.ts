// Run with tsx after a change of the tiny models: the app knows their sizes and digests from this file.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { format } from 'prettier';
import { hostedModels } from './hostedModels';

const file = join(__dirname, '../../src/models/manifest/development.json');
void format(JSON.stringify(hostedModels().manifest), { parser: 'json', printWidth: 100 }).then(
  (text) => writeFileSync(file, text),
);
