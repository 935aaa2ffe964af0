import { Hono } from 'hono';
import type { Trip } from '../../src/records/trip';
import type { Call, ServerEnv } from '../core/backend';
import { jsonBody, textField, todayOf, wordsFor } from '../core/caller';
import { Refusal } from '../core/refusal';
import { bookingsIn, documentsOf, type StoredDocument } from '../documents/documents';
import { longestRequest } from '../planner/planTrip';
import { deskOf } from '../trips/tripDesk';
import { refuseOverLimit } from '../trips/tripLimit';

export const importRoutes = new Hono<ServerEnv>();

function planFrom(
  call: Call,
  text: string,
  { documents = [], ...more }: Partial<Trip> & { documents?: StoredDocument[] } = {},
) {
  refuseOverLimit(call);
  const query = text.trim();
  // Half of a plan would look like a whole one.
  if (query.length > longestRequest) {
    const error = wordsFor(call).say('too_much_text', { count: longestRequest });
    throw new Refusal(422, error, { error_code: 'text_too_long' });
  }
  if (!query) throw new Refusal(422, 'There is nothing to read in it', { error_code: 'unknown' });
  const locale = call.req.query('locale');
  const request = { query, focusTags: [], today: todayOf(call), locale };
  const backend = call.get('backend');
  const booking_documents = documents.map(documentsOf(backend).keep);
  const trip = deskOf(backend).start(request, call.get('account')?.id ?? null, {
    more: { ...more, booking_documents },
  });
  return call.json({ trip_id: trip.id, state: 'created' }, 201);
}

function readable(path: string): string {
  try {
    return decodeURI(path);
  } catch {
    return path;
  }
}

const wordsOf = (name: string) => name.replace(/\.\w{1,5}$/, '').replace(/[-_+./]+/g, ' ');

importRoutes.post('/trips/import_text', async (call) => {
  const text = textField(await jsonBody(call), 'text');
  return planFrom(call, text, { documents: bookingsIn(text, todayOf(call)) });
});

/** Plans from what the phone has read of the page, or from the words of the link. Fetches nothing. */
importRoutes.post('/trips/import_url', async (call) => {
  const body = await jsonBody(call);
  const address = textField(body, 'url');
  const url = URL.canParse(address) ? new URL(address) : null;
  if (!url || !/^https?:$/.test(url.protocol)) throw new Refusal(422, 'This is no web address');
  const read = `${textField(body, 'fallback_title')}\n${textField(body, 'fallback_text')}`;
  // Below a page stand its comments.
  const words = read.trim() || wordsOf(readable(url.pathname));
  return planFrom(call, words.slice(0, longestRequest), {
    post_url: url.href,
    created_by: textField(body, 'fallback_author') || null,
  });
});

importRoutes.post('/trips/import', async (call) => {
  const body = await jsonBody(call);
  const [file_name, type, data] = ['file_name', 'file_type', 'file_data'].map((field) =>
    textField(body, field),
  );
  const name = wordsOf(file_name!);
  const documents = data ? [{ name: file_name!, type: type!, data }] : [];
  if (!type!.startsWith('text/')) return planFrom(call, name, { documents });
  const content = Buffer.from(data!, 'base64').toString('utf8');
  return planFrom(call, content.trim() ? content : name, { documents });
});
