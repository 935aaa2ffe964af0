/*
 * Two journeys on the page of one place. The first votes, comments and replies, and follows the
 * numbers on the buttons. The second listens to the guide by reading the list of spoken sentences,
 * first to see that it falls silent once the page is left, then to see that it speaks German after
 * the language was changed.
 */
import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

const PLACE = '/destination/place-16001';

/** The sentences that were spoken aloud, each with its language. */
const spoken = async (phone: Phone) => await phone.set.spoken();

journey('a traveller votes on a place and joins in what others say of it', async (phone) => {
  await signInAs(phone, 'maya');
  await phone.open(PLACE);
  await phone.press('Liked it: 9');
  await phone.press('Liked it: 10');
  // The second press takes the vote back, so the number goes from 9 to 10 and returns to 9.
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
  // The button for the reply is taken to be the last of that name on the page.
  await phone.control('Post').last().click();
  await phone.see('6 comments');
  await phone.see('There are two.');
  await phone.screenshot('comments of a place');
});

journey('a guide tells of a place until its page is left, also in German', async (phone) => {
  await signInAs(phone, 'maya');
  await phone.open(PLACE);
  await phone.press('Guide me');
  await phone.see(/^Needs an assistant/);
  await phone.screenshot('kinds of guides');
  await phone.press('Read the notes aloud');
  // More than one sentence shows that the guide goes on by itself after the first.
  await phone.until('it speaks', async () => (await spoken(phone)).length > 1);
  await phone.screenshot('guide');
  await phone.press('Close');
  await phone.press('Back');
  await phone.seeNoMore('Stop the guide');
  // Counted only after the page is gone. A minute of the phone's time then has to pass without the
  // number growing.
  const heard = (await spoken(phone)).length;
  await phone.set.advance(60_000);
  const after = await spoken(phone);
  if (after.length > heard) throw new Error(`It spoke on: ${after.at(-1)!.text}`);

  await phone.open('/profile');
  await phone.press(/^Language/);
  await phone.press(/Deutsch/);
  await phone.open(PLACE);
  await phone.press('Führung hören');
  await phone.press('Texte vorlesen');
  await phone.until('it speaks German', async () =>
    (await spoken(phone)).some(({ language }) => language === 'de-DE'),
  );
});
