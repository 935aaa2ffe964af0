/*
 * Starts trips from things that were not written as requests: pasted text, links, files and
 * photos. Each route reduces its input to plain words and hands them to planFrom, which makes the
 * checks, keeps the documents and starts the trip. The answer is 201 with the trip's id, and
 * planning may still be going on then. Input that can't be used is refused before anything is
 * stored.
 */
import { Hono } from 'hono';
import type { Trip } from '../../src/records/trip';
import type { Call, ServerEnv } from '../core/backend';
import { jsonBody, readable, textField, todayOf } from '../core/caller';
import { once } from '../core/once';
import { Refusal } from '../core/refusal';
import { say } from '../planner/words/said';
import { bookingsIn, documentsOf, type StoredDocument } from '../documents/documents';
import { longestRequest, refusalOf } from '../planner/planTrip';
import { deskOf } from '../trips/tripDesk';
import { refuseOverLimit } from '../trips/tripLimit';

export const importRoutes = new Hono<ServerEnv>();

/**
 * Apart from documents and nameless, the fields go into the new trip as they are, such as the
 * address of the page.
 */
interface Source extends Partial<Trip> {
  documents?: StoredDocument[];
  /** What to say when the words are only a name, and it says nothing. */
  nameless?: 'unread_files' | 'unread_page';
}

/**
 * With these errors the words themselves are at fault, so for a mere file name it helps more to
 * say that the content wasn't read.
 */
const SAYS_NOTHING = ['not_travel_content', 'place_not_found'];

function planFrom(call: Call, text: string, { documents = [], nameless, ...more }: Source = {}) {
  refuseOverLimit(call);
  const query = text.trim();
  // Half of a plan would look like a whole one.
  if (query.length > longestRequest) {
    const error = say('too_much_text', { count: longestRequest });
    throw new Refusal(422, error, { error_code: 'text_too_long' });
  }
  const locale = call.req.query('locale');
  const request = { query, focusTags: [], today: todayOf(call), locale };
  // Tries the request before starting it. Without nameless the trip is started even so, and the
  // error appears on the trip.
  if (nameless && SAYS_NOTHING.includes(refusalOf(request)?.error_code ?? ''))
    throw new Refusal(422, say(nameless), { error_code: 'unreadable' });
  if (!query) throw new Refusal(422, 'There is nothing to read in it', { error_code: 'unknown' });
  const backend = call.get('backend');
  // Comes after the checks, so that a refused import leaves no documents behind.
  const booking_documents = documents.map(documentsOf(backend).keep);
  const trip = deskOf(backend).start(request, call.get('account')?.id ?? null, {
    more: { ...more, booking_documents },
  });
  return call.json({ trip_id: trip.id, state: 'created' }, 201);
}

/**
 * "Lisbon-3-days.pdf" becomes "Lisbon 3 days": the ending goes first, since afterwards its dot
 * would be a space.
 */
const wordsOf = (name: string) => name.replace(/\.\w{1,5}$/, '').replace(/[-_+./]+/g, ' ');

importRoutes.post('/trips/import_text', once, async (call) => {
  const text = textField(await jsonBody(call), 'text');
  // A longer one is refused anyway.
  const documents = text.length > longestRequest ? [] : bookingsIn(text, todayOf(call));
  return planFrom(call, text, { documents });
});

/** Plans from what the phone has read of the page, or from the words of the link. Fetches nothing. */
importRoutes.post('/trips/import_url', once, async (call) => {
  const body = await jsonBody(call);
  const address = textField(body, 'url');
  // canParse is asked first because the URL constructor throws on text that is no address.
  const url = URL.canParse(address) ? new URL(address) : null;
  if (!url || !/^https?:$/.test(url.protocol)) throw new Refusal(422, 'This is no web address');
  // The line break is there even if both fields are empty, which is why the result is trimmed
  // before it is tested.
  const read = `${textField(body, 'fallback_title')}\n${textField(body, 'fallback_text')}`;
  // Below a page stand its comments.
  const words = read.trim() || wordsOf(readable(url.pathname));
  // Cutting the words here means that a long page is planned from its beginning and not refused as
  // too long.
  return planFrom(call, words.slice(0, longestRequest), {
    post_url: url.href,
    created_by: textField(body, 'fallback_author') || null,
    nameless: read.trim() ? undefined : 'unread_page',
  });
});

/** "lisbon 1.jpg" and "lisbon 2.jpg" say the same. */
const wordsOfAll = (names: string[]) =>
  [...new Set(names.map((name) => wordsOf(name).replace(/\s+\d+$/, '')))].join('\n');

const NO_PHOTOS = { error_code: 'unknown' };

async function planFromPhotos(call: Call) {
  // With the option all, a field sent once comes as a single value and a repeated one as an array.
  // Wrapping and flattening makes a list of both.
  const { 'images[]': sent = [] } = await call.req.parseBody({ all: true });
  const photos = [sent].flat().filter((photo) => photo instanceof File);
  if (!photos.length) throw new Refusal(422, 'There are no photos in it', NO_PHOTOS);
  // Promise.all keeps the order of the photos, so names and documents stay in the order they were
  // sent.
  const documents = await Promise.all(
    photos.map(async (photo) => ({
      name: readable(photo.name),
      type: photo.type,
      data: Buffer.from(await photo.arrayBuffer()).toString('base64'),
    })),
  );
  const names = documents.map(({ name }) => name);
  return planFrom(call, wordsOfAll(names), { documents, nameless: 'unread_files' });
}

/** Takes one file as JSON, or several photos as a form. Only texts are read, of others the names. */
importRoutes.post('/trips/import', once, async (call) => {
  // The form has to be told apart by its header before the body is read as JSON.
  if (call.req.header('Content-Type')?.startsWith('multipart/')) return planFromPhotos(call);
  const body = await jsonBody(call);
  const [file_name, type, data] = ['file_name', 'file_type', 'file_data'].map((field) =>
    textField(body, field),
  );
  // An empty file is not kept as a document, but its name can still be planned from.
  const documents = data ? [{ name: file_name, type, data }] : [];
  const isText = type.startsWith('text/');
  // Other types are not decoded, so for them content is empty and the file name takes its place
  // below.
  const content = isText ? Buffer.from(data, 'base64').toString('utf8') : '';
  return planFrom(call, content.trim() || wordsOf(file_name), {
    documents,
    nameless: isText ? undefined : 'unread_files',
  });
});
