// Each test runs this, and so does each Node process that Jest and the tests start.
require('./tools/lib/day.cjs').moveDate(Number(process.env.TIME_AHEAD));
