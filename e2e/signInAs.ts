import { type Phone, tellBackend } from './phone';

export type Sample = 'maya' | 'layla' | 'emil' | 'noah' | 'rosa' | 'ines' | 'marta' | 'adam';

/** Starts the app with a traveller signed in who has trips around today. */
export async function signInAs(phone: Phone, name: Sample): Promise<void> {
  const { token, user } = await tellBackend(await phone.set.backend(), 'sample', { name });
  if (!token) throw new Error(`Nobody is called ${name} in server/dev/sampleAccounts.json`);
  await phone.page.evaluate(
    async (account) => {
      // As the browser's store of secrets keeps them.
      const open = indexedDB.open('secrets');
      open.onupgradeneeded = () => open.result.createObjectStore('entries');
      const database = await new Promise<IDBDatabase>((done) => {
        open.onsuccess = () => done(open.result);
      });
      const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
        'encrypt',
        'decrypt',
      ]);
      const sealed = await Promise.all(
        Object.entries(account).map(async ([entry, text]) => {
          const iv = crypto.getRandomValues(new Uint8Array(12));
          const plain = new TextEncoder().encode(text);
          const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, plain);
          return [entry, { iv, data }] as const;
        }),
      );
      const change = database.transaction('entries', 'readwrite');
      const entries = change.objectStore('entries');
      entries.put(key, '#key');
      for (const [entry, value] of sealed) entries.put(value, entry);
      await new Promise((done) => (change.oncomplete = done));
      database.close();
    },
    { auth_token: token, user_data: JSON.stringify(user) },
  );
}

/** Presses a button on the page that stands in for the provider's. */
export async function answerProvider(phone: Phone, button: RegExp | string): Promise<void> {
  const page = phone.page.frameLocator('iframe[title="Sign-in provider"]');
  await page.getByRole('button', { name: button }).click();
}

/** Opens a page on which the session of whoever is signed in comes to its end. */
export async function expire(phone: Phone, path = '/'): Promise<void> {
  const body = { error: 'Your session has expired' };
  await phone.tell('misbehave', { match: '/api/mobile/auth/me', status: 401, body });
  await phone.open(path);
  await phone.see('Session Expired');
  await phone.press('OK');
  await phone.behave();
}

/** Then another traveller takes the phone over. */
export async function handOver(phone: Phone): Promise<void> {
  await expire(phone);
  await phone.press('Profile');
  await phone.press('Continue with Google');
  await answerProvider(phone, /Noah/);
  await phone.see('Noah Berger');
}
