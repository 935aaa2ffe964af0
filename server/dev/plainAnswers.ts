import type { MiddlewareHandler } from 'hono';
import type { ServerEnv } from '../core/backend';
import { stateOf } from '../core/stateOf';

type Fields = Record<string, unknown>;
/** The path names who calls what, and then the fields that lead to the record. */
type Where = (path: string, record: Fields) => boolean;

const everywhere: Where = () => true;
const at =
  (place: RegExp): Where =>
  (path) =>
    place.test(path);

/** What only some backends know, as src/records/README.md lists it. Namesakes elsewhere are known to all. */
export const KNOWN_TO_SOME: Record<string, Where> = {
  visit: everywhere,
  keeps_length: everywhere,
  departure: at(/_flight_status$/),
  arrival: at(/_flight_status$/),
  recent_visited_location_sos: everywhere,
  watch_over_me_can_watch: at(/^guest /),
  watchers: everywhere,
  ends_sos: everywhere,
  calls_for_help: everywhere,
  sent_at: at(/\/(check_in|sos)$/),
  timezone: at(/ (trips|route|destinations?|\w*location\w*)$/),
  children_ages: at(/^(?!.*(track|package|departure))/),
  no_of_rooms: everywhere,
  places_without_guide: everywhere,
  other_names: everywhere,
  overrides: at(/GET /),
  photo_url: at(/ day_picks$/),
  itineraries: at(/ bookings?$/),
  room: at(/ hotel_summary$/),
  board: at(/ hotel_summary$/),
  party: at(/ hotel_summary$/),
  'X-Device-Time-Zone': everywhere,
  client_key: at(/^(?!.*(pins|\/stops|\/place|reorder|check_in|\/sos|departure_usage))/),
  rejection_reason: (_path, { status }) => status === 'updated',
  moved_to: at(/ finishing$/),
  hours: at(/ changes$/),
  rejection_help: everywhere,
  day_id: at(/\/drafts\//),
  stop_ids: everywhere,
};

const isRecord = (value: unknown): value is Fields =>
  !!value && typeof value === 'object' && !Array.isArray(value);

/** Leaves out what only some know. */
function known(value: unknown, path: string): unknown {
  if (Array.isArray(value)) return value.map((one) => known(one, path));
  if (!isRecord(value)) return value;
  const fields = Object.entries(value).filter(([name]) => !KNOWN_TO_SOME[name]?.(path, value));
  return Object.fromEntries(fields.map(([name, one]) => [name, known(one, `${path} ${name}`)]));
}

/** A record may lack what others in its list have: then it says null, and nothing where it said null. */
function otherwise(value: unknown, ofOthers = new Set<string>()): unknown {
  if (Array.isArray(value)) {
    const names = new Set(value.flatMap((one) => (isRecord(one) ? Object.keys(one) : [])));
    return value.map((one) => otherwise(one, names));
  }
  if (!isRecord(value)) return value;
  const names = [...new Set([...Object.keys(value), ...ofOthers])];
  const fields = names.filter((name) => value[name] !== null);
  const record = Object.fromEntries(fields.map((name) => [name, otherwise(value[name] ?? null)]));
  // Numbers and keys name the rows of a table, which is no record.
  const isTable = names.every((name) => !/^[a-z]\w*$/.test(name));
  return isTable ? record : { ...record, known_to_nobody: 'something' };
}

/** Null for whatever is no JSON: pictures, pages, files. */
async function jsonIn(message: Request | Response): Promise<unknown> {
  if (!message.headers.get('Content-Type')?.startsWith('application/json')) return null;
  return message
    .clone()
    .json()
    .catch(() => null);
}

export const plainAnswersOf = stateOf(openPlainAnswers);

/** Answers as a backend does that somebody else has written, once it is told to. */
function openPlainAnswers() {
  let isOn = false;

  const handler: MiddlewareHandler<ServerEnv> = async (call, next) => {
    const { method, path, raw } = call.req;
    // The steering stays, and the style of a map is no record.
    if (!isOn || /^\/(dev|map)\//.test(path)) return next();
    raw.headers.delete('X-Device-Time-Zone');
    const name = `${method} ${path}`;
    const sent = await jsonIn(raw);
    if (isRecord(sent)) {
      const body = JSON.stringify(known(sent, name));
      call.req.raw = new Request(raw.url, { method, headers: raw.headers, body });
    }
    await next();
    const answer = await jsonIn(call.res);
    if (answer === null) return;
    const account = call.get('account');
    const who = account && !account.user.anonymous ? '' : 'guest ';
    call.res = new Response(JSON.stringify(otherwise(known(answer, who + name))), call.res);
  };
  return { handler, turn: (on: boolean) => void (isOn = on) };
}
