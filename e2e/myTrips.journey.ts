/*
 * Checks the trip list as travellers and guests use it: pins, copies, new dates, deletion, and
 * trips still being planned. Journeys that need ready trips sign in as maya; the others start
 * without an account and go on as a guest. Where timing matters, answers are held or the planning
 * is stepped, so that the app can be left, or another trip opened, in between. Several results are
 * checked again after the list has been opened anew.
 */
import { journey } from './harness';
import { signInAs } from './signInAs';

/** Until `phone.behave()`. */
const STILL_PLANNING = {
  match: '^/trips/\\d+/status',
  status: 200,
  body: { state: 'planning' },
};

journey(
  'a traveller keeps their trips in order: pins, copies, moves and deletes',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.open('/my-trips');
    await phone.see('On trip now · day 2 of 4');
    await phone.see('Upcoming, 3');

    // Pinning moves a trip from one group to the other: Upcoming falls from 3 to 2, and the copy
    // made next brings it back to 3.
    await phone.page.getByRole('button', { name: 'Pin trip' }).nth(1).click();
    await phone.see('Pinned, 1');
    await phone.see('Upcoming, 2');

    await phone.press('More actions: 3 days in Rome');
    await phone.press('Duplicate trip');
    await phone.see('Upcoming, 3');

    await phone.page
      .getByRole('button', { name: /^Change travelers, 2 adults \+ 2 kids/ })
      .first()
      .click();
    await phone.press('More Children');
    await phone.press('Save · 2 adults + 3 kids');
    await phone.see('2 adults + 3 kids');

    // Half a year on, the trip is in another season.
    await phone.page
      .getByRole('button', { name: /^Change dates, Dec/ })
      .first()
      .click();
    // Six steps from December lead to June. The pattern after it wants a space before 15 and a
    // comma behind, as in a full date.
    for (let month = 0; month < 6; month++) await phone.press('Next');
    await phone.press(/ 15, /);
    await phone.press('Save dates');
    await phone.see(/Your new dates/);
    await phone.press('Keep the plan');
    await phone.see(/^Jun 15/);

    await phone.press('More actions: 4 days in Lisbon');
    await phone.press('Delete trip');
    await phone.see(/^4 days in Lisbon\s+Jun 15/);
    await phone.screenshot('my trips delete');
    await phone.press('Cancel');
    await phone.press('More actions: 4 days in Lisbon');
    await phone.press('Delete trip');
    await phone.press('Delete');
    await phone.seeNoMore('4 days in Lisbon');
    // Opened anew, the list shows what was stored, not what the page remembered.
    await phone.open('/my-trips');
    await phone.see('Pinned, 1');
    await phone.seeNoMore('4 days in Lisbon');
  },
);

journey(
  'without a network the list stays, and a new start finds the saved trips and names the others',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.open('/my-trips');
    await phone.page.getByRole('button', { name: 'Save for offline use' }).first().click();
    await phone.press('Download the trip');
    // A quick download may be over before its percentage is seen, so either is accepted, and the
    // next line waits for the end.
    await phone.see(/^(Saving [67]\d%|Downloaded)$/);
    await phone.see('Downloaded');

    // First the open list must outlast the loss of the network; then it is opened again, where the
    // saved trip can be read and the other is merely named.
    await phone.offline();
    await phone.see('Offline Mode');
    await phone.see('3 days in Rome');
    await phone.open('/my-trips');
    await phone.see('Offline Mode');
    await phone.see('4 days in Lisbon');
    await phone.see('Opens once you’re online');
    await phone.see('3 days in Rome');
    // A blob address means that the picture comes from data the page holds itself, and a width
    // above 0 that it could be decoded; a broken image has width 0.
    await phone.page.waitForFunction(() =>
      [...document.images].some(({ src, naturalWidth }) => /^blob:/.test(src) && naturalWidth > 0),
    );
    await phone.press('View Trip');
    await phone.see(/Belém/);
    await phone.online();
  },
);

journey('a guest has trips too, and an empty list leads to the first one', async (phone) => {
  await phone.open('/my-trips');
  await phone.press('Continue as guest');
  await phone.see('No trips yet');
  await phone.press('Copy one from Explore');
  await phone.see('Discover amazing trips from our community');
  await phone.press('My Trips');
  await phone.press('Plan a trip with AI');
  await phone.type('Where would you like to go?', '3 days in Porto');
  await phone.press('Plan Trip');
  await phone.press('I Agree & Continue');
  await phone.see('3 days in Porto');
  await phone.open('/my-trips');
  await phone.see('3 days in Porto');
});

journey('who goes on as a guest finds the trip that was planned before', async (phone) => {
  await phone.open();
  await phone.type('Where would you like to go?', '3 days in Porto');
  // A plan that was ready at once would leave nothing to find again, so status requests are told
  // that planning goes on until the app has been left.
  await phone.tell('misbehave', STILL_PLANNING);
  await phone.press('Plan Trip');
  await phone.see('Planning your trip…');
  // Closed while it is planned, the app still knows of it.
  await phone.page.waitForResponse(/\/status\b/);
  await phone.open('/my-trips');
  await phone.behave();
  await phone.press('3 days in Porto, Not saved yet');
  await phone.see('Porto, Portugal');
  await phone.press('My Trips');
  await phone.press('Continue as guest');
  await phone.see('View Trip');
  await phone.see('3 days in Porto');
});

journey(
  'a trip stands in the list while it is written, also an imported one',
  async (phone) => {
    await phone.open('/my-trips');
    await phone.press('Continue as guest');
    await phone.press('Import an itinerary');
    await phone.press('I Agree & Continue');
    await phone.press('Import URL');
    await phone.type('Import URL', 'https://blog.example/4-days-in-porto');
    await phone.press('Import');
    await phone.see('Planning your trip…');
    await phone.seeNoMore('No trips yet');
    await phone.screenshot('my trips planning');
    await phone.press('Plan');
    await phone.letPlan();
    await phone.press('My Trips');
    await phone.see('4 days in Porto');
    await phone.see('View Trip');
    await phone.seeNoMore('Planning your trip…');
  },
  { plansOnCall: true },
);

journey('an answer that comes late speaks only of its own trip', async (phone) => {
  await signInAs(phone, 'maya');
  await phone.open('/my-trips');
  await phone.press(/^Change dates, Dec 8/);
  for (let month = 0; month < 6; month++) await phone.press('Next');
  await phone.press(/ 15, /);
  await phone.tell('misbehave', { match: '/users', method: 'PATCH', hold: true });
  // Set up before the save, since it hears only answers that come after it, and awaited once the
  // held request is let go.
  const refused = phone.page.waitForResponse((answer) => answer.status() === 409);
  await phone.press('Save dates');
  await phone.press('Close');
  await phone.seeNoMore('Pick a start date');

  await phone.press(/^Change dates, Dec 16/);
  await phone.see('Pick a start date');
  // The late refusal arrives while the picker of another trip is open. Waiting for the 409 and
  // then for the drawing gives the app its chance to go wrong; without that, the checks below
  // would pass before anything had happened.
  await phone.behave();
  await refused;
  await phone.drawn();
  await phone.see('Pick a start date');
  await phone.seeNoMore(/Your new dates/);
});

journey(
  'on a wide screen a trip and its days open beside the list',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.open('/my-trips');
    await phone.see('Select a trip to view its details');
    await phone.page.getByRole('button', { name: 'View Trip' }).nth(1).click();
    await phone.see('Rome, Italy');
    await phone.page
      .getByRole('button', { name: /Details/ })
      .first()
      .click();
    await phone.see(/^Attractions/);
    await phone.press('Back');
    await phone.seeNoMore(/^Attractions/);
    await phone.see('Rome, Italy');

    await phone.press('More actions: 3 days in Rome');
    await phone.press('Delete trip');
    // Deleting the open trip must empty the space beside the list too.
    await phone.press('Delete');
    await phone.see('Select a trip to view its details');
  },
  { tablet: true },
);
