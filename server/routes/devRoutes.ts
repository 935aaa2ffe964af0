/*
 * Gives tests and developers routes that change the state of a running server: rules for
 * misbehaving, the clock, the outcome of a QR sign-in and a sample account. The rules live in the
 * object handed to devRoutes, the rest in the backend of the call. A change holds for later
 * requests, so a test calls these routes before what it wants to see.
 */
import { Hono } from 'hono';
import type { ServerEnv } from '../backend';
import { jsonBody, textField } from '../caller';
import type { Misbehaviour, Misbehaviours } from '../dev/misbehaviour';
import { notFound, Refusal } from '../refusal';
import { isSample, sampleAccount } from '../samples/sampleAccount';
import { standInPerson } from '../signIn/standInPerson';
import { userAnswer } from '../trips/limits';
import { todayOf } from './planRoutes';

/** What tests and developers steer the server with. */
export function devRoutes(misbehaviours: Misbehaviours) {
  const routes = new Hono<ServerEnv>();

  routes.post('/dev/misbehave', async (call) => {
    const rule = (await jsonBody(call)) as unknown as Misbehaviour;
    if (typeof rule.match !== 'string') throw new Refusal(400, 'Say which paths in "match"');
    try {
      // Built only to see whether it compiles, so that a bad pattern is refused here and not when
      // paths are matched.
      new RegExp(rule.match);
    } catch {
      throw new Refusal(400, `This is no regular expression: ${rule.match}`);
    }
    misbehaviours.add(rule);
    return call.json({ success: true });
  });

  routes.delete('/dev/misbehave', (call) => {
    misbehaviours.clear();
    return call.json({ success: true });
  });

  routes.post('/dev/clock', async (call) => {
    const backend = call.get('backend');
    const { now, addMs } = await jsonBody(call);
    // addMs wins over now and counts from the server's present time: 60000 moves it on by a
    // minute. With neither, the date is invalid, its time is NaN, and the check below refuses it.
    const time =
      typeof addMs === 'number' ? backend.now() + addMs : new Date(now as string).getTime();
    if (!Number.isFinite(time)) throw new Refusal(400, 'Give "now" or "addMs"');
    backend.moveClock(time);
    return call.json({ now: new Date(backend.now()).toISOString() });
  });

  /** The other phone of a QR sign-in: "authenticated" or "expired". */
  routes.post('/dev/qr', async (call) => {
    const { qrLogins, accounts } = call.get('backend');
    const body = await jsonBody(call);
    const login = textField(body, 'session_token');
    // The sign-in must have been begun already; this route only settles its outcome.
    if (!qrLogins.has(login)) throw notFound('QR login');
    // Anything but 'authenticated', a missing outcome included, ends as expired.
    if (body.outcome !== 'authenticated') {
      qrLogins.set(login, { status: 'expired' });
      return call.json({ success: true });
    }
    const person = standInPerson('wechat', textField(body, 'person') || 'anyone')!;
    qrLogins.set(login, { status: 'authenticated', account: accounts.signIn('wechat', person) });
    return call.json({ success: true });
  });

  routes.post('/dev/sample', async (call) => {
    const backend = call.get('backend');
    const { name = 'maya' } = await jsonBody(call);
    // The name comes from the body unchecked, so it has to pass here before an account is made or
    // looked up for it.
    if (!isSample(name)) throw notFound('Sample account');
    const account = sampleAccount(backend, name, todayOf(call));
    const token = backend.accounts.newToken(account.id);
    return call.json({ success: true, token, user: userAnswer(backend, account) });
  });

  return routes;
}
