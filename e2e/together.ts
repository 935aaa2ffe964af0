import { describe } from 'node:test';

/**
 * Journeys of many files side by side in one process: they share its browser and whatever the code
 * of the backend has made ready. Each has its own phones, data and clock.
 */
const { FILES = '', AT_ONCE = '1' } = process.env;
describe('journeys', { concurrency: Number(AT_ONCE) }, () => {
  for (const file of FILES.split(',')) require(`../${file}`);
});
