import { Hono } from 'hono';
import { toQR } from 'toqr';
import { accountsOf } from '../accounts/accounts';
import type { Call, ServerEnv } from '../core/backend';
import { idParam, jsonBody, textField } from '../core/caller';
import { notFound } from '../core/refusal';
import { type GuidePlace, placeRecord, shareTokenOf } from '../planner/guide/placeRecord';
import { cityOf, placeById } from '../planner/guide/places';
import { tripsOf, type StoredTrip } from '../trips/trips';
import { nameFixesOf } from '../destinations/nameFixes';

/** A place on its own: its page, its code to scan, and its name. */
export const sharedPlaceRoutes = new Hono<ServerEnv>();

const MOST_TRIPS = 10;
const PLACE = '/destinations/:placeId{\\d+}';

function knownPlace(id: number) {
  const found = placeById(id);
  const city = cityOf(id);
  if (!found || !city) throw notFound('Destination');
  return placeRecord(found as GuidePlace, city);
}

const pageOf = (call: Call, id: number) =>
  `${new URL(call.req.url).origin}/destination/${shareTokenOf(id)}`;

function tripRow(call: Call, { id, owner, shareToken, record }: StoredTrip) {
  const maker = owner === null ? null : accountsOf(call.get('backend')).get(owner)?.user;
  const { name, region, no_of_days, views_count } = record;
  return {
    id,
    share_token: shareToken,
    name,
    region,
    no_of_days,
    views_count,
    user: { full_name: maker?.full_name },
  };
}

sharedPlaceRoutes.get('/destinations/:shareToken/with_public_trips', (call) => {
  const token = call.req.param('shareToken');
  const id = Number(/^place-(\d{1,9})$/.exec(token)?.[1]);
  const place = knownPlace(id);
  const trips = tripsOf(call.get('backend')).publicWith(place.stop_key).slice(0, MOST_TRIPS);
  return call.json({
    destination: { ...place, shareable_url: pageOf(call, id) },
    public_trips: trips.map((trip) => tripRow(call, trip)),
  });
});

sharedPlaceRoutes.get(`${PLACE}/share_data`, (call) => {
  const { id } = knownPlace(idParam(call, 'placeId'));
  const { origin } = new URL(call.req.url);
  return call.json({
    success: true,
    qr_code_url: `${origin}/pictures/qr/${id}.svg`,
    shareable_url: pageOf(call, id),
  });
});

sharedPlaceRoutes.get('/pictures/qr/:file{\\d+\\.svg}', (call) => {
  const cells = toQR(pageOf(call, knownPlace(parseInt(call.req.param('file'), 10)).id));
  const side = Math.sqrt(cells.length);
  const dark = [...cells].flatMap((isDark, i) =>
    isDark ? `M${i % side} ${Math.floor(i / side)}h1v1h-1z` : [],
  );
  // Cameras need a light edge of four cells.
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-4 -4 ${side + 8} ${side + 8}" shape-rendering="crispEdges"><path fill="#fff" d="M-4-4h${side + 8}v${side + 8}h-${side + 8}z"/><path d="${dark.join('')}"/></svg>`;
  return call.body(svg, 200, { 'Content-Type': 'image/svg+xml' });
});

sharedPlaceRoutes.post(`${PLACE}/fix_translation`, async (call) => {
  const { id } = knownPlace(idParam(call, 'placeId'));
  const locale = textField(await jsonBody(call), 'locale') || 'en';
  const isNew = nameFixesOf(call.get('backend')).ask(id, locale, call.get('account')?.id ?? null);
  return call.json({ status: isNew ? 'queued' : 'already_corrected' });
});

sharedPlaceRoutes.get(PLACE, (call) => {
  const place = knownPlace(idParam(call, 'placeId'));
  const fixes = nameFixesOf(call.get('backend'));
  const name = fixes.nameOf(place.id, call.req.query('locale') ?? 'en');
  return call.json({ ...place, name: name ?? place.name, name_corrected: name !== null });
});
