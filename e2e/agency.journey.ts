import { openPhone } from '../server/testing/phone';
import { journey } from './harness';
import { signInAs } from './signInAs';

const ANSWERED = 20_000;
const A_WEEK = 7 * 86_400_000;

journey('an agency answers with a plan, and the plan becomes a trip', async (phone) => {
  await signInAs(phone, 'emil');
  await phone.open('/agencies/saudade-slow-travel?package=103');
  await phone.see('Reviews from travelers who went');
  await phone.press('Seville when the oranges bloom');
  await phone.see('About: Seville when the oranges bloom');
  await phone.type('Travelers', '3');
  await phone.type('Your question', 'Is there room for us in spring?');
  await phone.press('Send');
  await phone.see('The agency can’t see your email yet.');
  await phone.press('Share my email');
  await phone.seeNoMore('The agency can’t see your email yet.');

  // The agency answers while the traveller is elsewhere.
  await phone.open('/my-trips');
  await phone.letPass(ANSWERED);
  await phone.open('/notifications');
  await phone.press(/Saudade Slow Travel/);
  await phone.see('Is there room for us in spring?');
  await phone.see('Plan from Saudade Slow Travel');
  await phone.see('US$2,820');
  await phone.press('Save to My Trips');
  await phone.see('Seville when the oranges bloom');
  await phone.see(/^Day 1/);
  await phone.open('/profile');
  await phone.press('Messages with agencies');
  await phone.press(/^Saudade Slow Travel/);
  await phone.press('Open in My Trips');
  await phone.see(/^Day 1/);
});

journey('who travelled with an agency says how it was', async (phone) => {
  await signInAs(phone, 'emil');
  const { token } = await phone.tell('sample', { name: 'emil' });
  const { user_trip_preference_id } = await openPhone(phone.address, token).post(
    '/departures/LISBON/join',
  );
  const review = { screen: 'agency_review', user_trip_preference_id };
  await phone.open('/my-trips');
  await phone.set.push(review, { tapped: true });
  await phone.see('You can review this trip once it has ended.');

  await phone.close();
  await phone.letPass(A_WEEK);
  // On the first screens the app would have ideas for the day.
  await phone.open('/notifications');
  await phone.set.push(review, { tapped: true });
  await phone.press('4 stars');
  await phone.type('Tell other travelers about it', 'Good bread, short queues.');
  await phone.press('Post review');
  await phone.see('Thanks! Your review is on Saudade Slow Travel’s profile.');
  await phone.press('OK');
  await phone.open('/agencies/saudade-slow-travel');
  await phone.see('Good bread, short queues.');
  await phone.see('Emil Sørensen');
});

journey('a tour recommended for a trip leads to its agency, and to a question', async (phone) => {
  await signInAs(phone, 'emil');
  await phone.open('/my-trips');
  await phone.see('5 days in Rome and Florence');
  await phone.control('View Trip').last().click();
  const tour = phone.control(/^Florence by night train, /);
  await phone.until('the page has come to its tours', async () => {
    await phone.page.mouse.wheel(0, 600);
    return tour.isVisible();
  });
  await phone.press(/^Florence by night train, /);
  await phone.see('Reviews from travelers who went');
  await phone.press('Back');
  await phone.press('Ask: Florence by night train');
  await phone.see('About: Florence by night train');
  await phone.type('Your question', 'Could we stay a night longer?');
  await phone.press('Send');
  await phone.see('Could we stay a night longer?');

  await phone.open('/notifications');
  await phone.see('Tours picked for you');
  await phone.press('Not interested: Florence by night train');
  await phone.seeNoMore('Florence by night train');
  await phone.open('/profile');
  await Promise.all([
    phone.page.waitForResponse((answer) => answer.request().method() === 'PATCH'),
    phone.press(/^Agency tour recommendations/),
  ]);
  await phone.open('/notifications');
  await phone.see('Your trip is ready');
  await phone.seeNoMore('Tours picked for you');
});
