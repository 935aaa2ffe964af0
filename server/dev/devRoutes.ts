/*
 * Lets tests set up situations that are hard to reach through the app: failing calls, another
 * time, a finished QR sign-in, a waiting claim or a filled sample account. The routes mostly hand
 * a value from the body to the state of some topic, where the app's ordinary calls then meet it.
 * That state belongs to the backend, so a setting holds for later calls of any phone until it is
 * used up, replaced or taken back.
 */
import { Hono } from 'hono';
import { accountsOf } from '../accounts/accounts';
import { qrLoginsOf } from '../accounts/qrLogins';
import { standInPerson } from '../accounts/standInPerson';
import { userAnswer } from '../accounts/userAnswer';
import { paintingsOf } from '../art/paintings';
import { claimsOf } from '../agencies/departures/claims';
import type { ServerEnv } from '../core/backend';
import { jsonBody, textField, todayOf } from '../core/caller';
import { notFound, Refusal } from '../core/refusal';
import { notificationsOf } from '../notifications/notifications';
import { tripWords } from '../planner/words/tripWords';
import { tellOfDrops } from '../tracking/tellOfDrops';
import { misbehavioursOf, type Misbehaviour } from './misbehaviour';
import { plainAnswersOf } from './plainAnswers';
import { isSample, sampleAccount } from './sampleAccount';

/**
 * Counts the notifications looked at for one poll, read ones included: with two unread among the
 * five, two are answered.
 */
const MOST_PUSHES = 5;

/** What tests and developers steer the server with. */
export const devRoutes = new Hono<ServerEnv>();

devRoutes.post('/dev/misbehave', async (call) => {
  // The cast checks nothing; of the rule's fields, just `match` is looked at before it is stored.
  const rule = (await jsonBody(call)) as unknown as Misbehaviour;
  if (typeof rule.match !== 'string') throw new Refusal(400, 'Say which paths in "match"');
  try {
    // Compiled here only to see whether it can be. Otherwise an expression such as `^/trips(`
    // would throw later, in the middle of whichever call it is compared with.
    new RegExp(rule.match);
  } catch {
    throw new Refusal(400, `This is no regular expression: ${rule.match}`);
  }
  misbehavioursOf(call.get('backend')).add(rule);
  return call.json({ success: true });
});

// Calls that a rule with `hold` has stopped go on from here, besides the rules being dropped.
devRoutes.delete('/dev/misbehave', (call) => {
  misbehavioursOf(call.get('backend')).clear();
  return call.json({ success: true });
});

/** Whether every call is answered plainly from now on, or as usual. */
devRoutes.post('/dev/plain', async (call) => {
  // Nothing but a real `true` turns it on; a missing value or the text "true" turns it off.
  const { on } = await jsonBody(call);
  plainAnswersOf(call.get('backend')).turn(on === true);
  return call.json({ success: true });
});

devRoutes.post('/dev/clock', async (call) => {
  const backend = call.get('backend');
  const { now, addMs } = await jsonBody(call);
  // `addMs` goes before `now` when both are given, and counts from the backend's clock, not the
  // computer's: 3600000 moves it on by an hour from wherever it stands. With neither, the date is
  // invalid and its time NaN, which the next line refuses.
  const time =
    typeof addMs === 'number' ? backend.now() + addMs : new Date(now as string).getTime();
  if (!Number.isFinite(time)) throw new Refusal(400, 'Give "now" or "addMs"');
  backend.moveClock(time);
  return call.json({ now: new Date(backend.now()).toISOString() });
});

/** One picture of the next painting fails: the one of this ratio. */
devRoutes.post('/dev/painting', async (call) => {
  paintingsOf(call.get('backend')).failNext(textField(await jsonBody(call), 'fails'));
  return call.json({ success: true });
});

/** The other phone of a QR sign-in: "authenticated" or "expired". */
devRoutes.post('/dev/qr', async (call) => {
  const backend = call.get('backend');
  const qrLogins = qrLoginsOf(backend);
  const accounts = accountsOf(backend);
  const body = await jsonBody(call);
  const login = textField(body, 'session_token');
  // Has to come before any `set`, which would otherwise store a state for a login that no phone
  // has begun.
  if (!qrLogins.has(login)) throw notFound('QR login');
  // Whatever isn't "authenticated" counts as expired, a missing outcome too.
  if (body.outcome !== 'authenticated') {
    qrLogins.set(login, { status: 'expired' });
    return call.json({ success: true });
  }
  // Calls that name no person all sign in as the same one, `anyone`; a test that needs separate
  // accounts has to give names.
  const person = standInPerson('wechat', textField(body, 'person') || 'anyone')!;
  qrLogins.set(login, { status: 'authenticated', account: accounts.signIn('wechat', person) });
  return call.json({ success: true });
});

/** The next phone that starts for the first time has followed the link of this departure. */
devRoutes.post('/dev/claim', async (call) => {
  // There is one place for a waiting claim: a later call replaces an earlier one, and a call
  // without a token clears it.
  claimsOf(call.get('backend')).waiting = textField(await jsonBody(call), 'short_token') || null;
  return call.json({ success: true });
});

/**
 * Stands in for the service that brings notifications to phones. Only guests get theirs from it:
 * everybody else reads them in the inbox.
 */
devRoutes.get('/dev/pushes/:name{velmora_\\d+}', (call) => {
  const backend = call.get('backend');
  // The pattern in the address lets only digits follow the underscore, so `velmora_42` always
  // gives the number 42.
  const account = accountsOf(backend).get(Number(call.req.param('name').split('_')[1]));
  // An id without an account ends here as well, with an empty list instead of a 404.
  if (!account?.user.anonymous) return call.json([]);
  // Comes before the page is read, so that what it adds can go out with this same poll.
  tellOfDrops(backend, account);
  const notifications = notificationsOf(backend);
  const words = tripWords(account.user.preferred_language ?? undefined);
  const unread = notifications
    .page(account.id, Infinity, MOST_PUSHES, words)
    .filter(({ read }) => !read);
  // Marked only after the unread ones were picked out; the other way round none would be left to
  // answer. The next poll doesn't bring them again.
  notifications.markAllRead(account.id);
  return call.json(unread);
});

devRoutes.post('/dev/sample', async (call) => {
  const backend = call.get('backend');
  // The default stands in only where the name is missing; any other value has to pass `isSample`.
  const { name = 'maya' } = await jsonBody(call);
  if (!isSample(name)) throw notFound('Sample account');
  const account = sampleAccount(backend, name, todayOf(call));
  // Each call makes a further token, so several phones can be signed in to one sample account.
  const token = accountsOf(backend).newToken(account.id);
  return call.json({ success: true, token, user: userAnswer(backend, account) });
});
