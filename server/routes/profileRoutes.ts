/*
 * Changes single facts about the signed-in account: its consent, language, currency and whether it
 * is to be deleted. Each route asks signedIn for the account, checks what was sent where there is
 * something to check, and hands the change to accounts.update.
 */
import { Hono } from 'hono';
import type { ServerEnv } from '../backend';
import { jsonBody, signedIn, textField } from '../caller';
import { Refusal } from '../refusal';
import { userAnswer } from '../trips/limits';

export const profileRoutes = new Hono<ServerEnv>();

profileRoutes.post('/api/mobile/auth/ai_consent', (call) => {
  const { accounts, now } = call.get('backend');
  const { id } = signedIn(call);
  accounts.update(id, { ai_consent_accepted_at: new Date(now()).toISOString() });
  return call.json({ success: true });
});

profileRoutes.post('/change_locale', async (call) => {
  const { id } = signedIn(call);
  const locale = textField(await jsonBody(call), 'locale');
  // Two or three letters, then any number of parts after hyphens: "de" and "pt-BR" pass, "german"
  // doesn't.
  if (!/^[a-z]{2,3}(-\w+)*$/i.test(locale)) throw new Refusal(422, 'This is no language code');
  call.get('backend').accounts.update(id, { preferred_language: locale });
  return call.json({ success: true, locale });
});

profileRoutes.patch('/profile', async (call) => {
  const backend = call.get('backend');
  const { id } = signedIn(call);
  const { user } = await jsonBody(call);
  const currency = textField((user ?? {}) as Record<string, unknown>, 'preferred_currency');
  // Checks the form alone, in capitals: "EUR" passes and "eur" is refused. A body without a user
  // is read as an empty one.
  if (!/^[A-Z]{3}$/.test(currency)) throw new Refusal(422, 'This is no currency code');
  const account = backend.accounts.update(id, { preferred_currency: currency });
  return call.json({ success: true, user: userAnswer(backend, account) });
});

// Sets a mark and removes nothing here, which is why cancel_deletion can take it back by setting
// false.
profileRoutes.delete('/api/mobile/auth/account', (call) => {
  call.get('backend').accounts.update(signedIn(call).id, { pending_deletion: true });
  return call.json({ success: true });
});

profileRoutes.post('/api/mobile/auth/cancel_deletion', (call) => {
  call.get('backend').accounts.update(signedIn(call).id, { pending_deletion: false });
  return call.json({ success: true });
});
