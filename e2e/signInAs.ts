import { type AnyPhone, tellBackend } from './anyPhone';

export type Sample = 'maya' | 'layla' | 'emil' | 'noah' | 'rosa' | 'ines' | 'marta' | 'adam';

/** Starts the app with a traveller signed in who has trips around today. */
export async function signInAs(phone: AnyPhone, name: Sample): Promise<void> {
  const { token, user } = await tellBackend(await phone.set.backend(), 'sample', { name });
  if (!token) throw new Error(`Nobody is called ${name} in server/dev/sampleAccounts.json`);
  await phone.keepSecrets({ auth_token: token, user_data: JSON.stringify(user) });
}

/** Opens a page on which the session of whoever is signed in comes to its end. */
export async function expire(phone: AnyPhone, path = '/'): Promise<void> {
  const body = { error: 'Your session has expired' };
  // An open app may ask at any moment, and would say so before the page is opened.
  await phone.close();
  await phone.tell('misbehave', { match: '/api/mobile/auth/me', status: 401, body });
  await phone.open(path);
  await phone.see('Session Expired');
  await phone.press('OK');
  await phone.behave();
}

/** Then another traveller takes the phone over. */
export async function handOver(phone: AnyPhone): Promise<void> {
  await expire(phone);
  await phone.press('Profile');
  await phone.continueWithGoogle('Noah');
  await phone.see('Noah Berger');
}
