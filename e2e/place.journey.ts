/*
 * Opens the card of a single stop and tries what can be done there: its photo, sharing, votes,
 * comments and the spoken guide, and lastly the same place reached by a shared address without an
 * account. `openStop` plans a new trip for each journey that needs one, so these start from the
 * same counts of votes and comments. Speech is judged by the list that `spoken` returns, which
 * grows as the app talks. Steps that depend on the layout wait for the position of an element, not
 * merely for its presence.
 */
import { journey } from './harness';
import { type Phone, answerProvider } from './phone';
import { signInAs } from './signInAs';

/** The card of a stop on the first day of a new trip, as large as it gets. */
async function openStop(phone: Phone, number: number, traveller?: 'maya'): Promise<void> {
  // Signing in comes before planning, because the consent pressed below is expected only of a
  // traveller with an account.
  if (traveller) await signInAs(phone, traveller);
  await phone.open('/plan');
  await phone.type('Where would you like to go?', '2 days in Lisbon');
  await phone.press('Plan Trip');
  if (traveller) await phone.press('I Agree & Continue');
  await phone.press(/^Details for Day 1/);
  await phone.press(new RegExp(`^Details for Stop ${number}`));
}

journey('a stop of a day shows what there is to know of it, and its photo', async (phone) => {
  await openStop(phone, 2);
  // `nth` counts from zero, so this is the second such photo, which belongs to stop 2.
  const photo = phone.control(/: Photo 1 of 1$/).nth(1);
  // The whole photo must fit between top and bottom. On a screen 640 high, one at 100 that is 200
  // high passes; at 500 it would end at 700 and fail. An element without a box isn't in sight
  // either.
  const isInSight = async () => {
    const box = await photo.boundingBox();
    return !!box && box.y > 0 && box.y + box.height < phone.page.viewportSize()!.height;
  };
  await phone.until('the card of the second stop is in sight', isInSight);
  // Cuts the label at ": Photo", which leaves the stop's name for the Read more and Share
  // controls.
  const name = (await photo.getAttribute('aria-label'))!.replace(/: Photo.*/, '');
  await phone.press(`Read more: ${name}`);
  await phone.see('Ways to explore');
  await phone.screenshot('stop card');

  await photo.click();
  const viewer = phone.page.getByRole('dialog', { name: 'Photos' });
  await viewer.waitFor();
  await phone.screenshot('photo viewer');
  await phone.press('Close');
  // The viewer has to be gone before the photo is clicked again, or it could still lie over it.
  // The second round closes it with Escape instead of the button.
  await viewer.waitFor({ state: 'hidden' });
  await photo.click();
  await viewer.waitFor();
  await phone.page.keyboard.press('Escape');
  await viewer.waitFor({ state: 'hidden' });
  // Closing the viewer must leave the page where it was, with the same card still on the screen.
  await phone.until('the card is in sight again', isInSight);

  await phone.press(`Share: ${name}`);
  await phone.see('QR Code');
  await phone.screenshot('shared stop');
});

journey('a traveller votes on a stop and joins in what others say of it', async (phone) => {
  await openStop(phone, 1, 'maya');
  await phone.press('Liked it: 9');
  // The first press made 9 into 10; pressing again takes the vote back, so 9 has to return.
  await phone.press('Liked it: 10');
  await phone.see('Liked it: 9');

  await phone.press('4 comments');
  await phone.see(/^Le cloître le matin/);
  await phone.type('What should others know about this place?', 'Look for the lions.');
  await phone.press('Historic');
  await phone.screenshot('writing a comment');
  await phone.press('Post');
  await phone.see('5 comments');
  await phone.control('Reply').first().click();
  await phone.type('Your reply', 'There are two.');
  // The form for a new comment may have a Post of its own, so the last one, that of the reply, is
  // clicked. A reply counts as a comment too: 5 becomes 6.
  await phone.control('Post').last().click();
  await phone.see('6 comments');
  await phone.see('There are two.');
  await phone.screenshot('comments of a place');
});

journey('a guide tells of a stop until its page is left, in one’s language', async (phone) => {
  const inGerman = async () =>
    (await phone.set.spoken()).filter(({ language }) => language === 'de-DE');
  await openStop(phone, 1, 'maya');
  // The address is cut off because `open` adds it again when the card is opened in German.
  const card = phone.page.url().slice(phone.address.length);
  await phone
    .control(/^Guide me/)
    .first()
    .click();
  await phone.see(/^Needs an assistant/);
  await phone.screenshot('kinds of guides');
  await phone.press('Read the notes aloud');
  // More than one piece must be heard, which shows that the guide goes on by itself after the
  // first.
  await phone.until('it speaks', async () => (await phone.set.spoken()).length > 1);
  await phone.screenshot('guide');
  await phone.press('Close');
  await phone.press('Back');
  await phone.seeNoMore('Stop the guide');
  // Counted only after the guide's control has gone. A minute then passes on the app's clock, and
  // a single further piece fails the journey.
  const heard = (await phone.set.spoken()).length;
  await phone.set.advance(60_000);
  const after = await phone.set.spoken();
  if (after.length > heard) throw new Error(`It spoke on: ${after.at(-1)!.text}`);

  await phone.open('/profile');
  await phone.press(/^Offline assistant/);
  await phone.press(/^Download Nuvi/);
  await phone.see('Nuvi answers when there’s no signal.');
  await phone.open('/profile');
  await phone.press(/^Language/);
  await phone.press(/Deutsch/);
  await phone.open(card);
  await phone
    .control(/^Führung hören/)
    .first()
    .click();
  await phone.press('Texte vorlesen');
  // The notes are in English, and so is the voice.
  await phone.until('it reads to a German', async () => (await phone.set.spoken()).length > 0);
  await phone.press('Andere Führung wählen');
  // The answer is laid ready before the short guide is chosen, since that choice asks the
  // assistant for it.
  await phone.set.answer('Vor dir steht das Kloster. Geh zuerst in den Kreuzgang.');
  await phone.press('Kurze Führung');
  await phone.until('the assistant tells of it', async () =>
    (await inGerman()).some(({ text }) => text === 'Geh zuerst in den Kreuzgang.'),
  );
  await phone.screenshot('guide by the assistant');
});

journey('somebody without an account opens a place that was shared', async (phone) => {
  // Its trips are there once somebody has looked at the featured ones.
  await phone.press('Explore');
  await phone.see(/^5 days in Lisbon/);
  await phone.open('/destination/place-16001?focus=comments');
  await phone.see('Jerónimos Monastery');
  await phone.see(/^(Open|Closed) now$/);
  const comments = phone.control(/comments$/);
  // The address asks for the comments, so the page must have moved until they begin in the upper
  // 300 pixels.
  await phone.until('the comments are in sight', async () => {
    const box = await comments.boundingBox();
    return !!box && box.y < 300;
  });
  await phone.screenshot('comments of a shared place');
  await phone.press('Liked it: 9');
  await phone.see('Sign in to vote on places');
  await phone.seeNoMore('Continue as guest');
  await phone.screenshot('vote without an account');
  await phone.press('Continue with Google');
  await answerProvider(phone, /Noah/);
  // The vote isn't pressed again after the sign-in: the app has to remember it and make 9 into 10
  // by itself.
  await phone.see('Liked it: 10');
  await phone.press(/^5 days in Lisbon/);
  await phone.see(/^Details for Day 1/);
  // `%2F` is an encoded slash, so the place's id reads "../users". It must be treated as a place
  // that doesn't exist.
  await phone.open('/destination/..%2Fusers');
  await phone.see('Destination not found');
  // This page was opened by its address, yet Back must still lead away from it.
  await phone.press('Back');
  await phone.seeNoMore('Destination not found');
});
