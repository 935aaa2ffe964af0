import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';
import { jsonBody, signedIn, textField } from '../core/caller';
import { Refusal } from '../core/refusal';
import { retellTrips } from '../trips/language/retellTrips';
import { accountsOf } from './accounts';
import { userAnswer } from './userAnswer';

export const profileRoutes = new Hono<ServerEnv>();

profileRoutes.post('/api/mobile/auth/ai_consent', (call) => {
  const backend = call.get('backend');
  const { id } = signedIn(call);
  const ai_consent_accepted_at = new Date(backend.now()).toISOString();
  accountsOf(backend).update(id, { ai_consent_accepted_at });
  return call.json({ success: true });
});

profileRoutes.post('/change_locale', async (call) => {
  const { id } = signedIn(call);
  const locale = textField(await jsonBody(call), 'locale');
  if (!/^[a-z]{2,3}(-\w+)*$/i.test(locale)) throw new Refusal(422, 'This is no language code');
  const backend = call.get('backend');
  backend.database.together(() => {
    accountsOf(backend).update(id, { preferred_language: locale });
    retellTrips(backend, id, locale);
  });
  return call.json({ success: true, locale });
});

profileRoutes.patch('/profile', async (call) => {
  const backend = call.get('backend');
  const { id } = signedIn(call);
  const { user } = await jsonBody(call);
  const currency = textField((user ?? {}) as Record<string, unknown>, 'preferred_currency');
  if (!/^[A-Z]{3}$/.test(currency)) throw new Refusal(422, 'This is no currency code');
  const account = accountsOf(backend).update(id, { preferred_currency: currency });
  return call.json({ success: true, user: userAnswer(backend, account) });
});

profileRoutes.delete('/api/mobile/auth/account', (call) => {
  accountsOf(call.get('backend')).update(signedIn(call).id, { pending_deletion: true });
  return call.json({ success: true });
});

profileRoutes.post('/api/mobile/auth/cancel_deletion', (call) => {
  accountsOf(call.get('backend')).update(signedIn(call).id, { pending_deletion: false });
  return call.json({ success: true });
});
