import { describe } from 'node:test';

const { FILES = '', AT_ONCE = '1' } = process.env;

/** Journeys of many files: they share a browser and what the backend has made ready. */
void describe('journeys', { concurrency: Number(AT_ONCE) }, () => {
  for (const file of FILES.split(',')) require(`../${file}`);
});
