/*
 * Serves the map pins on the days of a user's trip, with their photos, as JSON, and the picture
 * files themselves. Handlers first find the day, then the pin and the photo within it, so an id is
 * only looked up inside its parent. Reading and reporting need a day the caller may see, and
 * changing needs the caller's own. Creation is keyed by the phone, so a request sent twice returns
 * the first result.
 */
import { Hono } from 'hono';
import { MAX_PHOTOS_PER_PIN, MAX_PINS_PER_DAY, type SentPin } from '../../src/records/pin';
import type { Call, ServerEnv } from '../core/backend';
import { idParam, jsonBody, signedIn, textField } from '../core/caller';
import { notFound, Refusal } from '../core/refusal';
import { tripsOf } from '../trips/trips';
import { pinsOf } from './pins';

export const pinRoutes = new Hono<ServerEnv>();

/**
 * The helpers below read dayId, pinRef and photoId by these names, so a renamed parameter must be
 * changed there too.
 */
const DAY = '/user_day_itineraries/:dayId/map_pins';
const PHOTOS = `${DAY}/:pinRef/photos`;
const LARGEST_PHOTO = 10 * 1024 * 1024;
const LONGEST_NOTE = 2000;

const pins = (call: Call) => pinsOf(call.get('backend'));

/** The day and whose it is, for those who may see it. */
function seenDay(call: Call) {
  const trips = tripsOf(call.get('backend'));
  const day = trips.day(idParam(call, 'dayId'));
  const trip = day && trips.get(day.tripId);
  // With neither a trip nor an account both sides are undefined and this is true. The check on
  // kind in the next line still turns that case away, and it also makes sure that day exists for
  // the return.
  const isOwner = trip?.owner === call.get('account')?.id;
  if (trip?.kind !== 'user_trip' || !(isOwner || trip.shareToken)) throw notFound('Day');
  return { dayId: day!.id, isOwner };
}

function ownDay(call: Call): number {
  signedIn(call);
  const { dayId, isOwner } = seenDay(call);
  // Someone else's day is answered as not found even when it is shared, since sharing gives sight
  // of it but no right to change it.
  if (!isOwner) throw notFound('Day');
  return dayId;
}

/** Pins of one's own are for paying accounts, as the app says too. */
function refuseFreeAccounts(call: Call): void {
  const { anonymous, tier = 'free' } = signedIn(call).user;
  // An anonymous account is refused whatever its tier, and is also told that it needs an account.
  if (!anonymous && tier !== 'free') return;
  throw new Refusal(403, 'Pins of your own need another plan', {
    upgrade_required: true,
    tier: tier ?? 'free',
    ...(anonymous && { requires_account: true }),
  });
}

/** By its id or by the key that the phone has given it. */
function pinOfCall(call: Call, dayId: number): SentPin {
  const ref = call.req.param('pinRef');
  // Only pins of this day are searched, so a valid id from another day is not found. The id is
  // compared as text because the reference may be a key instead.
  const pin = pins(call)
    .ofDay(dayId)
    .find(({ id, client_key }) => String(id) === ref || client_key === ref);
  if (!pin) throw notFound('Pin');
  return pin;
}

function photoOfCall(call: Call, pin: SentPin) {
  const photo = pin.photos.find(({ id }) => id === idParam(call, 'photoId'));
  if (!photo) throw notFound('Photo');
  return photo;
}

/**
 * Anything that is not text, and text of blanks only, becomes null. Trimming comes before the cut,
 * so leading blanks do not use up the length.
 */
const noteOf = (text: unknown) =>
  (typeof text === 'string' && text.trim().slice(0, LONGEST_NOTE)) || null;

function degrees(value: unknown, limit: number): number {
  // The limit itself is allowed. NaN fails the comparison and numbers sent as text fail the type
  // test, so both are refused.
  if (typeof value === 'number' && Math.abs(value) <= limit) return value;
  throw new Refusal(422, 'A pin needs a place on the map');
}

const pinBody = async (call: Call) =>
  ((await jsonBody(call)).map_pin ?? {}) as Record<string, unknown>;

pinRoutes.get(DAY, (call) => call.json({ pins: pins(call).ofDay(seenDay(call).dayId) }));

pinRoutes.post(DAY, async (call) => {
  const dayId = ownDay(call);
  const body = await pinBody(call);
  const clientKey = textField(body, 'client_key');
  const icon_key = textField(body, 'icon_key');
  if (!clientKey || !icon_key) throw new Refusal(422, 'A pin needs a key and an icon');
  // Null means that the pin was removed, and the phone must not bring it back. A known pin is
  // returned with 200 before plan and limit are checked, so a repeated request succeeds even when
  // that very pin filled the day.
  const known = pins(call).byKey(dayId, clientKey);
  if (known === null) throw new Refusal(410, 'This pin was removed');
  if (known) return call.json({ pin: known });

  refuseFreeAccounts(call);
  if (pins(call).ofDay(dayId).length >= MAX_PINS_PER_DAY) {
    const error = `A day has at most ${MAX_PINS_PER_DAY} pins`;
    throw new Refusal(422, error, { error_code: 'pin_limit_reached' });
  }
  // The arguments are worked out before add is called, so a bad latitude or longitude is refused
  // with nothing stored.
  const pin = pins(call).add(dayId, clientKey, {
    icon_key,
    latitude: degrees(body.latitude, 90),
    longitude: degrees(body.longitude, 180),
    note: noteOf(body.note),
  });
  return call.json({ pin }, 201);
});

pinRoutes.patch(`${DAY}/:pinRef`, async (call) => {
  const pin = pinOfCall(call, ownDay(call));
  const body = await pinBody(call);
  // Only the note can be changed here; a body without one sets it to null.
  return call.json({ pin: pins(call).change(pin, { note: noteOf(body.note) }) });
});

pinRoutes.delete(`${DAY}/:pinRef`, (call) => {
  pins(call).remove(pinOfCall(call, ownDay(call)));
  return call.body(null, 204);
});

pinRoutes.post(PHOTOS, async (call) => {
  const pin = pinOfCall(call, ownDay(call));
  const form = await call.req.parseBody();
  const field = (name: string) => form[`photo[${name}]`];
  const image = field('image');
  const clientKey = field('client_key');
  if (!(image instanceof File) || image.type !== 'image/jpeg' || typeof clientKey !== 'string')
    throw new Refusal(422, 'A photo is a JPEG with a key');
  // The same order as for pins: the key is looked up before size and count, so a repeated upload
  // gets its photo back even if the pin is now full.
  const known = pins(call).photoByKey(pin, clientKey);
  if (known === null) throw new Refusal(410, 'This photo was removed');
  if (known) return call.json({ photo: known });

  if (image.size > LARGEST_PHOTO) throw new Refusal(413, 'This photo is too large');
  if (pin.photos.length >= MAX_PHOTOS_PER_PIN) {
    const error = `A pin has at most ${MAX_PHOTOS_PER_PIN} photos`;
    throw new Refusal(422, error, { error_code: 'photo_limit_reached' });
  }
  const takenAt = field('taken_at');
  // Form fields arrive as text. A missing or unreadable width or height becomes 0, not NaN.
  const about = {
    width: Number(field('width')) || 0,
    height: Number(field('height')) || 0,
    taken_at: typeof takenAt === 'string' ? takenAt : null,
  };
  const content = Buffer.from(await image.arrayBuffer());
  return call.json({ photo: pins(call).addPhoto(pin, clientKey, about, content) }, 201);
});

pinRoutes.post(`${PHOTOS}/dismiss_removed`, (call) => {
  pins(call).change(pinOfCall(call, ownDay(call)), { removed_photos_count: 0 });
  return call.json({ success: true });
});

pinRoutes.delete(`${PHOTOS}/:photoId`, (call) => {
  pins(call).removePhoto(photoOfCall(call, pinOfCall(call, ownDay(call))).id);
  return call.body(null, 204);
});

/** Whoever sees a photo may report it. Its owner is told that it is gone. */
pinRoutes.post(`${PHOTOS}/:photoId/report`, (call) => {
  // Uses seenDay and not ownDay, so a visitor to a shared trip can report too. The count raised
  // below stays until the owner resets it through dismiss_removed; photos the owner deletes do not
  // add to it.
  const pin = pinOfCall(call, seenDay(call).dayId);
  pins(call).removePhoto(photoOfCall(call, pin).id);
  pins(call).change(pin, { removed_photos_count: pin.removed_photos_count + 1 });
  return call.json({ success: true });
});

pinRoutes.get('/pictures/pin/:file{[0-9a-f]{32}\\.jpg}', (call) => {
  // The route only matches 32 hex digits and .jpg, so the cut leaves just the digits. Browsers may
  // keep the picture for a year without asking again, so the content behind a name must not
  // change.
  const image = pins(call).image(call.req.param('file').slice(0, 32));
  if (!image) throw notFound('Picture');
  return call.body(new Uint8Array(image), 200, {
    'Content-Type': 'image/jpeg',
    'Cache-Control': 'private, max-age=31536000, immutable',
  });
});
