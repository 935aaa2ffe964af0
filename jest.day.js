// Each test runs this, and so does each Node process that Jest and the tests start.
const { moveDate, patience } = require('./tools/lib/day.cjs');

moveDate(Number(process.env.TIME_AHEAD));
if (typeof jest === 'object') jest.setTimeout(3 * patience());
