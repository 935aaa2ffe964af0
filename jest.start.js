const { mkdtempSync, rmSync } = require('node:fs');
const { tmpdir } = require('node:os');
const { join } = require('node:path');
const { START, TIME_ZONE } = require('./tools/lib/day.cjs');

/** Whatever the tests leave behind goes with them. */
function giveFolder() {
  const folder = mkdtempSync(join(tmpdir(), 'velmora-tests-'));
  process.env.TMPDIR = folder;
  process.on('exit', () => rmSync(folder, { recursive: true, force: true }));
  for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => process.exit(1));
}

/** The day of the journeys, or TODAY, for Jest's processes, for the tests and for what they start. */
function giveDay() {
  // Jest that watches comes here before each run.
  if (process.env.TIME_AHEAD) return;
  const { TODAY, NODE_OPTIONS = '' } = process.env;
  const start = TODAY ? START.replace(/^[^T]+/, TODAY) : START;
  const ahead = Date.parse(start) - Date.now();
  if (Number.isNaN(ahead)) throw new Error(`TODAY must be a date like 2027-10-31, not "${TODAY}".`);
  process.env.TZ ||= TIME_ZONE;
  process.env.TIME_AHEAD = `${ahead}`;
  const day = require.resolve('./jest.day.js');
  process.env.NODE_OPTIONS = `${NODE_OPTIONS} --require ${JSON.stringify(day)}`;
  require(day);
}

module.exports = () => {
  giveFolder();
  giveDay();
};
