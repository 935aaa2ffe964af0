/*
 * Answers searches for cruises in the way of a slow price search: the first call starts a scrape
 * and returns no sailings, and the client asks for its status by id until there are some. The
 * sailings themselves aren't stored with the scrape here but worked out from the search and the
 * day on which it was gathered.
 */
import { Hono } from 'hono';
import type { CruiseSailingsResponse } from '../../../src/records/cruiseSailing';
import type { Call, ServerEnv } from '../../core/backend';
import { idParam, wholeNumber } from '../../core/caller';
import { notFound, Refusal } from '../../core/refusal';
import { daysFromTo } from '../../planner/guide/calendar';
import { isDate } from '../../core/dates';
import { liveLines } from './liveLines';
import { type CruiseSearch, sailings } from './sailings';
import { scrapesOf } from './scrapes';

/** Ships that exist, on cruises that don't. */
export const cruiseRoutes = new Hono<ServerEnv>();

const MOST_DAYS = 400;

function readSearch(call: Call): CruiseSearch {
  const { start_date: from = '', end_date: to = '', min_nights, max_nights } = call.req.query();
  if (!isDate(from) || !isDate(to) || daysFromTo(from, to) > MOST_DAYS) {
    throw new Refusal(400, 'Send "start_date" and "end_date"');
  }
  // A missing or zero `max_nights` sets no upper limit.
  return {
    from,
    to,
    leastNights: wholeNumber(min_nights),
    mostNights: wholeNumber(max_nights) || Infinity,
    regions: call.req.queries('destination_codes[]') ?? [],
  };
}

cruiseRoutes.get('/cruise_sailings', (call) => {
  const search = readSearch(call);
  const now = call.get('backend').now();
  const again = call.req.query('retry') === '1';
  // The search as JSON is the key, so the same regions in another order count as another search.
  // The currency isn't part of it, and travellers with different money share a scrape.
  const { scrape, gatheredAt } = scrapesOf(call.get('backend')).latestFor(
    JSON.stringify(search),
    now,
    again,
  );
  // Null until something was gathered, and then the list stays empty. Older results still have
  // their time while a newer scrape runs.
  const gathered = gatheredAt === null ? null : new Date(gatheredAt).toISOString();
  const currency = call.get('account')?.user.preferred_currency;
  return call.json({
    enabled: true,
    sailings: gathered ? sailings(search, gathered.slice(0, 10), currency) : [],
    lines: liveLines,
    scrape,
    tracked: {},
    last_scraped_at: gathered,
  } satisfies CruiseSailingsResponse);
});

cruiseRoutes.get('/cruise_scrapes/:id', (call) => {
  const { now } = call.get('backend');
  const scrape = scrapesOf(call.get('backend')).find(idParam(call, 'id'), now());
  if (!scrape) throw notFound('Search');
  return call.json({ scrape });
});
