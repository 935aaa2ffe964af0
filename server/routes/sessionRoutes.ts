/*
 * Tells a signed-in phone who it is, and ends its session. Asking also stores the phone's time
 * zone when it is valid and has changed.
 */
import { Hono } from 'hono';
import type { ServerEnv } from '../backend';
import { bearerToken, signedIn } from '../caller';
import { userAnswer } from '../trips/limits';

export const sessionRoutes = new Hono<ServerEnv>();

/**
 * Intl throws a RangeError for a zone it doesn't know. A bad name must not be stored, since later
 * date formatting with it would throw too.
 */
const isTimeZone = (name: string) => {
  try {
    return !!new Intl.DateTimeFormat('en', { timeZone: name });
  } catch {
    return false;
  }
};

sessionRoutes.get('/api/mobile/auth/me', (call) => {
  const backend = call.get('backend');
  const account = signedIn(call);
  const timeZone = call.req.header('X-Device-Time-Zone');
  if (timeZone && timeZone !== account.timeZone && isTimeZone(timeZone)) {
    backend.accounts.setTimeZone(account.id, timeZone);
  }
  return call.json({ success: true, user: userAnswer(backend, account) });
});

sessionRoutes.delete('/api/mobile/auth/sign_out', (call) => {
  signedIn(call);
  call.get('backend').accounts.dropToken(bearerToken(call)!);
  return call.json({ success: true });
});
