/*
 * Shares trips between accounts: by a scanned code, by adding a trip planned as a guest, and by
 * keeping somebody else's trip after a change of account. A second phone plays the friend, so what
 * one side changes is checked on the other. Where the page can't tell, the state of a trip is read
 * from the backend with a token of its owner.
 */
import { readFileSync } from 'node:fs';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';

import { openPhone } from '../server/testing/phone';
import { journey } from './harness';
import { type Phone, answerProvider } from './phone';
import { sharedTrip } from './sharedTrip';
import { expire, signInAs } from './signInAs';

/** Reads the code on the screen as another phone's camera does. */
async function scan({ page }: Phone): Promise<URL> {
  // The reader's binary is taken from the installed package and handed over, so it need not be
  // fetched. It must be ready before a picture is read.
  const wasm = readFileSync(require.resolve('zxing-wasm/reader/zxing_reader.wasm'));
  await prepareZXingModule({
    overrides: { wasmBinary: new Uint8Array(wasm).buffer },
    fireImmediately: true,
  });
  const picture = await page.getByRole('img', { name: 'QR Code' }).screenshot();
  const [code] = await readBarcodes(new Uint8Array(picture));
  // Throws when no code was found, or when its text is no full address, so a scan that returns has
  // read a link.
  return new URL(code.text);
}

journey(
  'a scanned trip opens for a friend, closes when it is made private, and opens again',
  async (phone) => {
    await signInAs(phone, 'maya');
    const actions = async () => {
      await phone.open('/my-trips');
      await phone.page
        .getByRole('button', { name: /^More actions: / })
        .first()
        .click();
    };
    await actions();
    await phone.see('Hidden now');
    await phone.press('Share link');
    await phone.see('Scan to view trip');
    await phone.see('Trip is now public and can be shared');
    await phone.press('Copy Link');
    await phone.see('Copied!');
    await phone.screenshot('sharing trip');
    const link = await scan(phone);
    await phone.press('Share on Instagram');
    await phone.see(/^Instagram is not installed/);
    await phone.screenshot('sharing instagram');

    const friend = await phone.another();
    // Only the path of the scanned link is used; the friend's phone adds the address it works
    // with.
    await friend.open(link.pathname);
    await friend.see('Add to My Trips');
    await friend.screenshot('sharing friend');
    await friend.press('Like');
    await friend.press('Continue with Google');
    await answerProvider(friend, /Noah/);
    await friend.seeNoMore('Continue with Google');
    // Nobody presses Like a second time, so the first press has to be remembered through the
    // sign-in.
    await friend.see('Unlike');

    await actions();
    await phone.see(/1 like/);
    await phone.see('Public now');
    await phone.screenshot('sharing actions');
    await phone.press('Hide from Explore');
    const { token, user } = await phone.tell('sample', { name: 'maya' });
    const backend = openPhone(phone.address, token);
    // Finds the trip by the token at the end of the scanned link, not by its place in the list,
    // and reads it anew on each call.
    const listed = async () =>
      (await backend.get(`/users/${user.id}/user_trip_preferences`)).trips.find(
        ({ share_token }: { share_token: string }) => link.pathname.endsWith(share_token),
      );
    // The friend may look only after the backend has made the change, or the trip could still
    // open.
    await phone.until('the trip is private', async () => !(await listed()).is_public);
    await friend.open(link.pathname);
    await friend.see('The owner deleted it or made it private.');

    await phone.open(`/user-trip/${(await listed()).id}`);
    await phone.press('Share');
    await phone.see('Scan to view trip');
    // Sharing again must bring back the old link, so that codes and messages already sent work
    // once more.
    if ((await scan(phone)).href !== link.href) throw new Error('The trip has another link now');
    // A second, shorter way to the same trip, taken from the list because the page doesn't show it
    // here.
    await friend.open(`/${(await listed()).short_token}`);
    await friend.see('Add to My Trips');
  },
);

journey('a trip that was planned without an account joins it once', async (phone) => {
  await phone.type('Where would you like to go?', '2 days in Rome');
  await phone.press('Plan Trip');
  await phone.see(/^Details for Day 1/);
  await phone.press('Add to My Trips');
  await phone.press('Continue with Google');
  await answerProvider(phone, /Noah/);
  await phone.see('Trip added to your trips!');
  await phone.press('View Trip');
  // The guest's trip is already among Noah's trips, so viewing it must lead to that one and offer
  // a copy instead of adding it again.
  await phone.see('Duplicate trip');
  await phone.open('/my-trips');
  await phone.press('More actions: 2 days in Rome');
});

journey('a shared trip stays open when somebody else signs in to keep it', async (phone) => {
  const link = await sharedTrip(phone, '4 days in Lisbon');
  await signInAs(phone, 'emil');
  // Emil's session ends while the link is open, which is why keeping the trip asks for a sign-in
  // although he had signed in before.
  await expire(phone, link);
  await phone.press('Add to My Trips');
  await phone.press('Continue with Google');
  await answerProvider(phone, /Noah/);
  await phone.see('Trip added to your trips!');
  await phone.press('Close');
  // Noah has taken Emil's place by now. The shared trip has to be readable still, as it belongs to
  // neither of them.
  await phone.see(/^Details for Day 1/);
  await phone.see('4 days in Lisbon');
  await phone.seeNoMore('Failed to load trip');
});
