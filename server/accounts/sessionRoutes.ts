import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';
import { bearerToken, signedIn } from '../core/caller';
import { accountsOf } from './accounts';
import { userAnswer } from './userAnswer';

export const sessionRoutes = new Hono<ServerEnv>();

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
    accountsOf(backend).setTimeZone(account.id, timeZone);
  }
  return call.json({ success: true, user: userAnswer(backend, account) });
});

sessionRoutes.delete('/api/mobile/auth/sign_out', (call) => {
  signedIn(call);
  accountsOf(call.get('backend')).dropToken(bearerToken(call)!);
  return call.json({ success: true });
});
