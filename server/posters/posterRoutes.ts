/*
 * Lets travellers order posters, follow their progress and change the texts on them. The same
 * routes are set up for trips and for days, and differ only in how the scope is found. An order
 * goes through `make`, which checks it, finds or orders the map behind the poster, stores the
 * texts and places the order. The app then reads the progress through the status route.
 */
import { Hono } from 'hono';
import { MAP_STYLES_BY_TIER } from '../../src/records/artStyles';
import type { PosterLanguage } from '../../src/posters/posterWords';
import {
  TRIP_SUMMARY_VARIANTS,
  type TripSummaryQuota,
  type TripSummaryStatus,
  type TripSummaryVariant,
} from '../../src/records/tripSummary';
import { dayScope, journeyOfScope, tripScope, type Scope } from '../art/journeys';
import { mapPaintingsOf, RATIOS, subjectOf } from '../art/mapPaintings';
import { isUnderWay, order, quotaOf } from '../art/orders';
import { paintingsOf, type Order } from '../art/paintings';
import type { Call, ServerEnv } from '../core/backend';
import { jsonBody, signedIn, textField, wordsFor } from '../core/caller';
import { Refusal } from '../core/refusal';
import { say } from '../planner/words/said';
import { ownTextsOf, readOverrides } from './ownTexts';
import { posterDefaults } from './posterDefaults';
import {
  mapBehind,
  posterImages,
  postersOf,
  posterStatus,
  posterStyle,
  posterSubject,
  ratioFor,
  stylePreview,
  type PosterContent,
} from './posters';
import { signatureFault } from './signature';

/** The two posters of a trip and of each of its days. */
export const posterRoutes = new Hono<ServerEnv>();

/**
 * Each path has the function that finds its trip or day. The loop at the end gives all routes to
 * each path listed here.
 */
const scopes: Record<string, (call: Call) => Scope> = {
  '/users/:userId/user_trip_preferences/:preferenceId{\\d+}': tripScope,
  '/user_day_itineraries/:dayId{\\d+}': dayScope,
};

function quota(call: Call): TripSummaryQuota {
  const { monthly_limit, remaining } = quotaOf(call, signedIn(call));
  return { monthly_limit, remaining };
}

/**
 * Refuses a missing variant in the same way as an unknown one.
 */
function readVariant(body: Record<string, unknown>): TripSummaryVariant {
  const variant = TRIP_SUMMARY_VARIANTS.find((one) => one === body.variant);
  if (!variant) throw new Refusal(422, 'no_variants_requested');
  return variant;
}

function statusOf(call: Call, scope: Scope): TripSummaryStatus {
  const summaries = posterImages(call.get('backend'), scope, signedIn(call).id);
  // A failed poster counts as done, or the app would wait for it without end. With no posters at
  // all this is true as well.
  const isDone = summaries.every(({ status }) => status === 'completed' || status === 'failed');
  const textsOf = (variant: TripSummaryVariant) =>
    ownTextsOf(call.get('backend')).get(subjectOf(scope), signedIn(call).id, variant);
  const overrides = {
    itinerary_map: textsOf('itinerary_map'),
    details_table: textsOf('details_table'),
  };
  return { summaries, quota: quota(call), overrides, all_done: isDone, all_complete: isDone };
}

/** Answers with codes, for which the app has its own words. */
function checkAllowed(call: Call, style: string): void {
  // The style is checked before the quota, so a style outside the tier gets 403 even when the
  // quota is used up too. Both refusals carry the quota.
  const account = signedIn(call);
  const allowed: string[] = MAP_STYLES_BY_TIER[account.user.tier ?? 'free'];
  if (!allowed.includes(style)) throw new Refusal(403, 'style_not_in_tier', { quota: quota(call) });
  if (quotaOf(call, account).quota_exceeded)
    throw new Refusal(429, 'quota_exceeded', { quota: quota(call) });
}

/**
 * Takes an order for one poster. The body is read and checked first, then a repeated order is
 * answered, then style, quota and stops are checked. Only after that is anything stored or
 * ordered, so a refusal by these checks leaves the stored texts as they were.
 */
async function make(call: Call, scope: Scope): Promise<TripSummaryStatus> {
  const body = await jsonBody(call);
  const variant = readVariant(body);
  const overrides = readOverrides(body.overrides);
  const account = signedIn(call);
  const backend = call.get('backend');
  const style = posterStyle(backend, scope);
  const held = postersOf(backend, scope, account.id).filter(
    (poster) => poster.style === style && poster.content.variant === variant,
  );
  // A function, because it has to read the state at the moment of the answer: before the order for
  // a repeated request, and after it for a new one. It tells only of the posters in this variant
  // and style.
  const answer = () => {
    const { summaries, quota: left } = statusOf(call, scope);
    const own = summaries?.filter((one) => one.variant === variant && one.style === style);
    return { summaries: own, quota: left };
  };
  // Sent again after a lost answer, it costs nothing.
  if (held.some((one) => isUnderWay(posterStatus(backend, one)))) return answer();
  // Comes after the answer to a repeated order, so that someone whose last poster used up the
  // quota can still ask for it again.
  checkAllowed(call, style);

  const journey = journeyOfScope(backend, scope);
  if (!journey.stops.length) throw new Refusal(422, say('nothing_to_paint'));
  // A finished map is used as it is. Failing that, a map under way is enough to order none, and
  // otherwise one is ordered in each of the ratios.
  const finished = mapBehind(backend, scope, account.id, style);
  const ordered = { owner: account.id, tripId: scope.tripId, style };
  const maps = mapPaintingsOf(backend, scope, account.id).filter((map) => map.style === style);
  // One that is being painted serves both posters.
  const hasMap = !!finished || maps.some((map) => isUnderWay(paintingsOf(backend).statusOf(map)));
  const mapOrders: Order[] = hasMap
    ? []
    : RATIOS.map((ratio) => ({
        ...ordered,
        subject: subjectOf(scope),
        content: { ratio, journey },
      }));
  const texts = ownTextsOf(backend);
  const defaults = posterDefaults(call, scope);
  // The defaults of a day have a single chain, and its `day_index` is the key under which the
  // traveller's own chain is stored.
  const day = defaults.day_route_chain?.[0]?.day_index;
  // The stops kept on the map are written on the map poster. An order for that one brings them
  // along, and the table poster has to take them from the stored texts.
  const ofMap =
    variant === 'itinerary_map'
      ? overrides
      : texts.get(subjectOf(scope), account.id, 'itinerary_map');
  // `waits` tells that no finished map was found, and `map` then holds just the ratio and the
  // journey to paint. For day 3, `mapKeptStops` is `day_route_chain["3"].parts`. An empty list
  // there stays a list, while null means that nothing was written, or that this is the poster of a
  // trip.
  const content: PosterContent = {
    variant,
    overrides,
    defaults,
    isDay: !!scope.day,
    waits: !finished,
    language: wordsFor(call).language as PosterLanguage,
    mapKeptStops: (scope.day && ofMap.day_route_chain?.[String(day)]?.parts) || null,
    map: finished?.content ?? { ratio: ratioFor(backend, scope), journey },
  };
  texts.put([subjectOf(scope), scope.tripId], account.id, variant, overrides);
  const poster = { ...ordered, subject: posterSubject(scope), content };
  // Poster and maps go into one order. The earlier maps are handed over with the earlier posters
  // only when new ones are ordered, since otherwise the poster still needs them.
  order(call, account, [poster, ...mapOrders], [...held, ...(hasMap ? [] : maps)]);
  return answer();
}

for (const [path, scopeOf] of Object.entries(scopes)) {
  posterRoutes.get(`${path}/trip_summary_style_preview`, (call) =>
    call.json(stylePreview(call.get('backend'), scopeOf(call), signedIn(call).id)),
  );
  posterRoutes.get(`${path}/trip_summary_defaults`, (call) =>
    call.json(posterDefaults(call, scopeOf(call))),
  );
  posterRoutes.get(`${path}/trip_summary_status`, (call) =>
    call.json(statusOf(call, scopeOf(call))),
  );
  // Answers 202, as the order is taken but the poster may not be painted yet.
  posterRoutes.post(`${path}/generate_trip_summary_images`, async (call) =>
    call.json(await make(call, scopeOf(call)), 202),
  );
  // Stores texts without ordering a poster, so neither style nor quota is checked. Texts and
  // variant are both read before `put` runs, so a fault in either stores nothing. The texts
  // replace all earlier ones of that variant.
  posterRoutes.patch(`${path}/trip_summary_overrides`, async (call) => {
    const scope = scopeOf(call);
    const body = await jsonBody(call);
    const texts = readOverrides(body.overrides);
    const key: [string, number] = [subjectOf(scope), scope.tripId];
    ownTextsOf(call.get('backend')).put(key, signedIn(call).id, readVariant(body), texts);
    return call.json({ success: true });
  });
  posterRoutes.post(`${path}/validate_trip_summary_signature`, async (call) => {
    scopeOf(call);
    // The fault depends on the caller's language and is sent as the refusal itself. Nothing is
    // stored here.
    const fault = signatureFault(
      textField(await jsonBody(call), 'signature'),
      wordsFor(call).language,
    );
    if (fault) throw new Refusal(422, fault);
    return call.json({ success: true });
  });
}
