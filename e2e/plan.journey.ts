/*
 * Takes travellers from a written request to a finished trip, and through what can go wrong
 * between: unclear words, a closed app, a lost network, an account limit, an import that fails.
 * Answers of the backend are replaced with phone.tell('misbehave', …) until phone.behave() ends
 * that or a given number of times is used up. Time moves by phone.set.advance, and long trips are
 * written when the journey calls phone.letPlan. Each step waits for something visible before the
 * next one, since presses and answers overlap.
 */
import type { AnyPhone } from './anyPhone';
import { journey } from './harness';
import { signInAs } from './signInAs';

/** Until `phone.behave()`. */
const STILL_PLANNING = {
  match: '^/trips/\\d+/status',
  status: 200,
  body: { state: 'planning' },
};

/**
 * The label is matched as plain text here, so this works only where the field bears exactly this
 * name.
 */
const describe = (phone: AnyPhone, request: string) =>
  phone.type('Where would you like to go?', request);

journey('a newcomer describes a trip, sees it planned and stands in it', async (phone) => {
  await phone.press('Plan Trip');
  await phone.see('Please enter where you want to go (e.g., 5 days in Paris)');
  await phone.press('5 days in Paris');
  await phone.press('Clear');
  // What is no trip is asked for again, with the pen in the traveller's hand.
  await describe(phone, 'qwer asdf');
  await phone.press('Plan Trip');
  await phone.see(/^Where would you like to go, and for how long/);
  // Types with the keyboard alone and without a click on the field. The words land there only if
  // the app has put the focus back after asking, which is what this part proves.
  await phone.page.keyboard.press('Control+A');
  await phone.page.keyboard.type('Paris');
  await phone.until(
    'new words take their place',
    async () => (await phone.page.getByRole('textbox').inputValue()) === 'Paris',
  );

  await describe(phone, '5 days in Lisbon with food and art, travelling with two kids');
  await phone.press('Personalize your trip');
  await phone.press('More');
  await phone.press('Interests & Themes');
  await phone.press(/Hidden Gems/);
  await phone.press('Done');
  await phone.see(/Hidden Gems/);
  await phone.tell('misbehave', STILL_PLANNING);
  await phone.press('Plan Trip');
  await phone.see('Planning your trip…');
  await phone.screenshot('plan working');
  // First the true status has to be available again, then the clock moves on, so that the app's
  // next question finds the finished trip.
  await phone.behave();
  await phone.set.advance(5000);
  await phone.see('5 days in Lisbon');
  await phone.see(/Belém/);
  await phone.screenshot('plan opened');

  // What was written is still there, for a browser's own way back too.
  await phone.page.goBack();
  // Held back once more, so that the waiting screen stays long enough to be seen. That it appears
  // at all shows that the request survived the way back, for nothing is typed again.
  await phone.tell('misbehave', STILL_PLANNING);
  await phone.press('Plan Trip');
  await phone.see('Planning your trip…');
});

journey(
  'an app that is closed while it plans makes one trip, and doesn’t offer it again',
  async (phone) => {
    const field = phone.page.getByRole('textbox', { name: 'Where would you like to go?' });
    // Opens the app afresh and compares the field with what should have been kept: the words while
    // no trip is known to have come of them, nothing once the app has learned of the trip.
    const startAnew = async (text: string) => {
      await phone.open();
      // What was stored is shown by then.
      await phone.page.waitForTimeout(500);
      await phone.until(`“${text}” stands there`, async () => (await field.inputValue()) === text);
    };
    // Collects the key that each request for a new trip carries. A set keeps equal keys once, so
    // two requests with the same key count as one trip, and a second key would make the size 2.
    const presses = new Set<string>();
    phone.page.on('request', (request) => {
      const { pathname } = new URL(request.url());
      if (request.method() === 'POST' && pathname === '/trips')
        presses.add(request.postDataJSON().client_key);
    });
    await describe(phone, '3 days in Rome');
    // The request is sent but its answer is lost, so the app can't know whether a trip was made.
    // The second press below must therefore send the same key again.
    await phone.tell('misbehave', { match: '^/trips$', method: 'POST', loseAnswer: true });
    await phone.press('Plan Trip');
    await phone.see(/^No internet connection/);
    await phone.behave();
    await startAnew('3 days in Rome');

    await phone.tell('misbehave', STILL_PLANNING);
    // Starts to listen before the press, because an answer that comes quickly would otherwise be
    // missed. The status is asked for only when the app knows its trip, so after this the field
    // should be empty.
    const asked = phone.page.waitForResponse(/\/status\b/);
    await phone.press('Plan Trip');
    await asked;
    await startAnew('');
    // Also fails at 0, when no request was seen at all.
    if (presses.size !== 1) throw new Error(`The backend makes ${presses.size} trips`);
  },
  { expectedErrors: [/ERR_EMPTY_RESPONSE/] },
);

journey('a trip is planned although the network goes away in the middle', async (phone) => {
  await describe(phone, '3 days in Rome');
  await phone.tell('misbehave', STILL_PLANNING);
  const asked = phone.page.waitForResponse(/\/status\b/);
  await phone.press('Plan Trip');
  await asked;
  // The order matters: the phone is cut off before the backend may tell that the trip is ready.
  // The ten seconds then pass offline, and the app must go on waiting instead of giving up.
  await phone.offline();
  await phone.behave();
  await phone.set.advance(10_000);
  await phone.see('Planning your trip…');
  await phone.online();
  await phone.see('3 days in Rome');

  await phone.press('Back');
  await phone.offline();
  await phone.press('Plan Trip');
  await phone.see('No internet connection. Please check your network and try again.');
  await phone.screenshot('plan offline');
  await phone.online();
  await phone.press('Try again');
  await phone.see('3 days in Rome');
});

journey(
  'an account at its limit hears so, and keeps what was written',
  async (phone) => {
    const error = 'You have planned 10 trips as a guest. Sign in to plan more.';
    const body = { error, error_code: 'trip_limit_reached', upgrade_required: true };
    // Refuses one request only. The first press shows the error and the second, with nothing typed
    // in between, gets the trip, which proves that the words were kept.
    await phone.tell('misbehave', { match: '/trips', method: 'POST', status: 422, body, times: 1 });
    // As another screen brings a request along.
    await phone.open('/plan?query=A%20weekend%20in%20Porto');
    await phone.press('Plan Trip');
    await phone.see(error);
    await phone.screenshot('plan refused');
    await phone.press('Plan Trip');
    await phone.see(/in Porto/);
  },
  { android: true },
);

journey(
  'a long trip opens while it is being written',
  async (phone) => {
    await describe(phone, '12 days in Italy');
    await phone.press('Plan Trip');
    // Seen before letPlan is called, so the trip is open while chapters are still missing.
    await phone.see(/^Writing chapter \d of \d/);
    await phone.screenshot('plan long');
    await phone.letPlan(3);
    await phone.seeNoMore(/^Writing chapter/);
    await phone.see(/Rome/);
    await phone.screenshot('plan long written');
  },
  { android: true, plansOnCall: true },
);

journey(
  'a signed-in traveller agrees to AI once; finished long trips disturb nobody; a link becomes a trip',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.open();
    await describe(phone, '12 days in Italy');
    await phone.press('Plan Trip');
    await phone.press('I Agree & Continue');
    await phone.see(/^Writing chapter/);
    // The slash before "trip" keeps this from matching /user-trip/ addresses, so the two waits
    // tell the trip being written from the traveller's own copy.
    await phone.page.waitForURL(/\/trip\/\d+/);
    await phone.letPlan(3);
    // The traveller's own copy takes the place of the trip that they watched being written.
    await phone.page.waitForURL(/\/user-trip\/\d+/);

    await phone.press('Back');
    await describe(phone, '10 days in Spain');
    await phone.press('Plan Trip');
    await phone.see(/^Writing chapter/);
    // Leaves while the trip is still being written. When it is done, the start screen has to
    // return to "Plan Trip" rather than open the trip over whatever the traveller does now.
    await phone.press('Back');
    await phone.see('Planning your trip…');
    await phone.letPlan(3);
    await phone.seeNoMore('Planning your trip…');
    await phone.see('Plan Trip');

    await phone.press('Already have a trip?');
    await phone.press('Import URL');
    // Has no form of an address, so it must be turned down at once. The blog address after it goes
    // through.
    await phone.type('Import URL', 'porto');
    await phone.press('Import');
    await phone.see('Please enter a valid URL');
    await phone.type('Import URL', 'https://blog.example/4-days-in-porto');
    await phone.press('Import');
    await phone.see('Planning your trip…');
    await phone.letPlan();
    await phone.see('4 days in Porto');
  },
  { plansOnCall: true },
);

journey(
  'a plan that somebody has written keeps its days, its hotel and its order',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.open();
    await phone.press('Already have a trip?');
    await phone.press('I Agree & Continue');
    await phone.press('Paste Text');
    // What became no trip can be mended, and need not be pasted again.
    await phone.type('Paste Text', 'A trip to the moon');
    await phone.press('Import');
    await phone.see(/^We couldn’t find that place/);
    await phone.press('Already have a trip?');
    await phone.until('the text is still there', async () => {
      const text = phone.page.getByRole('textbox', { name: 'Paste Text' });
      return (await text.inputValue()) === 'A trip to the moon';
    });
    // Three dates but only two described days: the trip must still get 3 days. "Day 1: Belém" is a
    // heading and the lines with a dash are stops, so Stop 1 is Belém Tower, without its time, and
    // dinner is Stop 2.
    const plan = [
      'Lisbon, 3 to 5 May',
      'Hotel: Casa do Bairro',
      'Day 1: Belém',
      '- 10:00 Belém Tower',
      '- Dinner at Taberna do Calhau',
      'Day 2: LX Factory',
    ];
    await phone.type('Paste Text', plan.join('\n'));
    await phone.press('Import');
    await phone.see('3 days in Lisbon');
    await phone.press(/^Details for Day 1/);
    await phone.see('Stop 1: Belém Tower');
    await phone.see('Stop 2: Dinner at Taberna do Calhau');
    await phone.see('Overnight: Casa do Bairro');
    await phone.screenshot('plan imported day');
  },
);
