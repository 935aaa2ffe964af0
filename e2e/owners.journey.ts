/*
 * Checks that what the app keeps on a phone goes away with its owner: with a deleted trip, when
 * someone else takes over the phone, and at a sign-out. stored reads the page's database and its
 * saved files directly, and assigns each key to an owner by the app's own tables. The journey
 * fills these stores by asking the assistant and typing into the planner, then looks both at the
 * stores and at what the next person can see.
 */
import { FAMILIES, type Owner, VALUES } from '../src/core/tools/owners';
import { journey } from './harness';
import type { Phone } from './phone';
import { handOver, signInAs } from './signInAs';

/**
 * Waits for the answer, so what the request saves has been confirmed before the next step looks
 * for it.
 */
async function ask(phone: Phone, words: string, answer: RegExp): Promise<void> {
  await phone.type('Message', words);
  await phone.press('Send');
  await phone.see(answer);
}

/** The files of saved trips, and what is stored under keys of these owners. */
async function stored(phone: Phone, ...owners: Owner[]): Promise<string[]> {
  const entries = await phone.page.evaluate(async () => {
    const open = indexedDB.open('kv');
    await new Promise((done) => (open.onsuccess = done));
    const store = open.result.transaction('entries').objectStore('entries');
    // Both lists come from the same transaction and in the order of the keys, so the entries at
    // one index belong together. The second request finishes last, which is why waiting for it is
    // enough.
    const asked = [store.getAllKeys(), store.getAll()] as const;
    await new Promise((done) => (asked[1].onsuccess = done));
    open.result.close();
    const root = await navigator.storage.getDirectory();
    const files: string[] = [];
    for (const name of ['offline_trips', 'offline_images', 'offline_road_graphs']) {
      // A folder that was never made ends in null and counts as one without files.
      const folder = await root
        .getDirectoryHandle('documents')
        .then((documents) => documents.getDirectoryHandle(name))
        .catch(() => null);
      if (folder) for await (const file of folder.keys()) files.push(`${name}/${file}`);
    }
    const texts: unknown[] = asked[1].result;
    return { files, keys: asked[0].result.map((key, i) => [String(key), String(texts[i])]) };
  });
  const families = Object.entries(FAMILIES) as [string, Owner][];
  // An exact key goes before a family, and a family is recognised by the beginning of the key. A
  // key that fits neither has no owner and is left out.
  const ownerOf = (key: string) =>
    (VALUES as Record<string, Owner>)[key] ??
    families.find(([family]) => key.startsWith(family))?.[1];
  const named = entries.keys.filter(([key]) => owners.includes(ownerOf(key)));
  // Files are listed whichever owners are asked for. Of an entry both key and value are given, so
  // a name is found in either.
  return [...entries.files, ...named.map((entry) => entry.join(' '))];
}

journey('a trip takes all along that belongs to it, and an account does too', async (phone) => {
  const isLeft = async (name: RegExp) =>
    (await stored(phone, 'account', 'trip', 'trips')).some((text) => name.test(text));
  await signInAs(phone, 'maya');
  await phone.open('/');
  await ask(phone, 'Save my Rome trip offline', /^“3 days in Rome” is saved for offline\.$/);
  await phone.open('/my-trips');
  await phone.press('More actions: 3 days in Rome');
  await phone.press('Delete trip');
  await phone.press('Delete');
  // The trip through Italy goes by the clock of Rome.
  await phone.until(
    'nothing is left of the deleted trip',
    async () => !(await isLeft(/(?<!Europe\/)Rome/)),
  );

  await phone.open('/');
  await ask(phone, 'Save my Lisbon trip offline', /^“4 days in Lisbon” is saved for offline\.$/);
  await ask(phone, 'Where are we going tomorrow?', /^Tomorrow you’re in Lisbon/);

  await ask(phone, 'How do I say “I have a heart condition” in Portuguese?', /Portuguese/);

  await phone.open('/plan');
  // Typed but not sent: a draft, too, must be gone for the next person.
  await phone.type('Where would you like to go?', 'To my sister in Porto');

  await handOver(phone);
  await phone.press('Plan');
  const request = phone.page.getByRole('textbox', { name: 'Where would you like to go?' });
  // An empty field gives an empty string, which passes; a single letter left in it fails.
  if (await request.inputValue()) throw new Error('Noah reads what Maya has typed');
  if (await isLeft(/Lisbon/)) throw new Error('Noah finds what Maya has saved');
  await phone.press('Voice');
  await phone.see('Hi, I’m Nuvi. Where to?');
  // Neither what Maya was told nor what she asked.
  await phone.seeNoMore(/Recent chats|Where are we going|Lisbon|heart condition/);

  await signInAs(phone, 'maya');
  await phone.open('/profile');
  await phone.press('Sign out');
  await phone.confirm('Sign out');
  await phone.see('Hi, I’m Nuvi. Where to?');
  // Asks for more owners than isLeft does, and whatever is found fails, whatever its name.
  const left = await stored(phone, 'account', 'marked', 'trip', 'trips');
  // The message is cut after 2000 characters, as a stored trip can be very long.
  if (left.length) throw new Error(`A sign-out leaves ${left.join('\n').slice(0, 2000)}`);
});
