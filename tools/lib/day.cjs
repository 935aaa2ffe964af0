const { availableParallelism, loadavg } = require('node:os');

/**
 * Journeys and tests begin at this moment, so that neither the season nor midnight changes what
 * they meet: on a Wednesday in winter, when hardly anybody on earth has another date.
 */
exports.START = '2026-12-09T10:30:00Z';
exports.TIME_ZONE = 'Europe/Lisbon';

/** Time runs on, so many milliseconds ahead. Pages run this too, so it is whole in itself. */
exports.moveDate = (ahead) => {
  const now = Date.now;
  Date.now = () => now() + ahead;
  globalThis.Date = new Proxy(Date, {
    construct: (Real, given, made) =>
      Reflect.construct(Real, given.length ? given : [Date.now()], made),
  });
};

/**
 * Only a failure waits as long as this. Where there is ten times as much to do as the machine can,
 * everything takes ten times as long.
 */
exports.patience = () => 120_000 * Math.max(1, loadavg()[0] / availableParallelism());
