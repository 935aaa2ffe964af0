/*
 * Checks that a request which reached the backend but whose answer got lost leaves one record and
 * not two when it is sent again. A table describes each such action, and one loop runs them all:
 * open, press under a fault, see the failure, lift the fault, press again, see the success, count
 * at the backend. The counts come from a client of the backend's own, so they don't depend on what
 * the app displays. The end of the first journey and the whole second one check the opposite: the
 * same words entered anew are a new record.
 */
import { deepEqual, equal } from 'node:assert/strict';
import { openPhone } from '../server/testing/phone';
import { giveFiles } from './giveFiles';
import { journey } from './harness';
import type { Phone } from './phone';
import { sharedTrip } from './sharedTrip';
import { signInAs } from './signInAs';

/**
 * One row of the table. The loop calls open once, presses the button under a fault, waits for
 * failed, presses again unless goesOn is set, waits for done and then calls count.
 */
interface Press {
  /** The end of the call whose answers are lost. */
  call: string;
  /**
   * Runs once for both presses, so the second press finds the form as the failed first one left
   * it.
   */
  open: (phone: Phone) => Promise<void>;
  /**
   * With a file this becomes a string for giveFiles, so such a row should name its button by plain
   * text: a pattern would turn into its source with slashes.
   */
  button: string | RegExp;
  /** The name of the file that the button asks for. */
  file?: string;
  /** What the app says while nothing arrives. */
  failed: RegExp;
  /**
   * Looked for after the fault is lifted, so it should be something that the failed state doesn't
   * show yet.
   */
  done: string | RegExp;
  /** It needs no second press: the app sends it again by itself. */
  goesOn?: true;
  /** How many there are at the backend. */
  count: () => Promise<number>;
}

/**
 * Compared with the beginning of the message only, and shared by the rows whose failure is told in
 * these words.
 */
const NO_ANSWER = /^Network connection failed/;

async function press(phone: Phone, { button, file }: Press): Promise<void> {
  // A plain button needs no more than a press; the rest is for a button that asks for a file.
  if (!file) return phone.press(button);
  // The content is the name itself, so passport.txt holds the word passport. Both presses hand
  // over the same bytes, and the second one is thus the same document again.
  const paper = { name: `${file}.txt`, mimeType: 'text/plain', buffer: Buffer.from(file) };
  await giveFiles(phone, String(button), paper);
}

async function type(phone: Phone, fields: Record<string, string>): Promise<void> {
  // Fields are filled one after another in the order in which they are written in the object.
  for (const [label, text] of Object.entries(fields)) await phone.type(label, text);
}

/** With the group that she leads, and her own copy of its trip. */
async function signInAsGuide(phone: Phone) {
  await signInAs(phone, 'marta');
  // The token lets the test ask the backend as Marta without going through the app, whose own
  // calls are disturbed later.
  const { token, user } = await phone.tell('sample', { name: 'marta' });
  const backend = openPhone(phone.address, token);
  const { departures } = await backend.get('/api/mobile/guide_departures');
  // Takes the first departure that she leads. Without one the destructuring throws, and the
  // journey ends here.
  const [{ my_copy_id: tripId, name: group }] = departures;
  return { user, backend, tripId, group };
}

journey(
  'whatever is pressed again because its answer was lost is there once',
  async (phone) => {
    const { user, backend, tripId, group } = await signInAsGuide(phone);
    const trips = `/users/${user.id}/user_trip_preferences`;
    const conversations = '/api/mobile/agency_conversations';
    // Counts by name, so each row that makes a trip needs a name of its own. “3 days in Rome” and
    // “2 days in Rome” are told apart by the number of days.
    const tripsNamed = async (name: RegExp) =>
      ((await backend.get(trips)).trips as { name: string }[]).filter((trip) =>
        name.test(trip.name),
      ).length;

    const link = await sharedTrip(phone, '3 days in Rome');
    async function openTool(title: string) {
      await phone.open('/my-trips');
      await phone.press(`More actions: ${group}`);
      await phone.press(title);
    }
    // Enters the same amount and the same words each time. The end of the journey relies on that:
    // only the act of entering them again makes a new expense.
    async function writeExpense() {
      await openTool('Real Cost');
      await phone.press('Add Expense');
      await type(phone, { Amount: '12.50', 'Description (optional)': 'Tram tickets' });
    }

    // The rows run in the order in which they stand here, and later ones may need what earlier
    // ones leave behind: message writes into the conversation that question has begun. Each count
    // must come to one, so a row either counts something Marta had none of before or filters for
    // its own words.
    const presses: Record<string, Press> = {
      expense: {
        call: '/trip_expenses',
        open: writeExpense,
        button: 'Save',
        failed: /^Tram tickets$/,
        done: 'EUR 12.50',
        goesOn: true,
        // Counts all expenses of the trip, so the trip must start without any.
        count: async () => (await backend.get(`${trips}/${tripId}/trip_expenses`)).expenses.length,
      },
      document: {
        call: '/trip_documents',
        open: () => openTool('Documents'),
        button: 'Choose File',
        file: 'passport',
        failed: NO_ANSWER,
        done: /^(Identifying…|Passport · )/,
        count: async () =>
          (await backend.get(`${trips}/${tripId}/trip_documents`)).documents.length,
      },
      copy: {
        call: '/clone',
        open: () => phone.open(link),
        button: 'Add to My Trips',
        failed: NO_ANSWER,
        done: 'Trip added to your trips!',
        count: () => tripsNamed(/3 days in Rome/),
      },
      comment: {
        call: '/comments',
        async open() {
          await phone.open('/destination/place-16001?focus=comments');
          await phone.type('What should others know about this place?', 'Look for the lions.');
        },
        button: 'Post',
        failed: /^Your change didn’t get through/,
        done: '5 comments',
        // The place has comments of others already, which is why the page says five while only the
        // one about lions is counted.
        async count() {
          const { comments } = await backend.get('/destinations/16001/comments');
          return comments.filter(({ body }: { body: string }) => body.includes('lions')).length;
        },
      },
      question: {
        call: '/agency_conversations',
        async open() {
          await phone.open('/agencies/saudade-slow-travel?package=103');
          await phone.press('Seville when the oranges bloom');
          await phone.type('Your question', 'Is there room in spring?');
        },
        button: 'Send',
        failed: /^Couldn’t send that/,
        done: 'Share my email',
        count: async () => (await backend.get(conversations)).conversations.length,
      },
      message: {
        call: '/messages',
        // Opens no page: the field belongs to the conversation that the question row left on the
        // screen.
        open: () => phone.type('Write a message…', 'And in autumn?'),
        button: 'Send',
        failed: /^Couldn’t send that/,
        done: 'And in autumn?',
        async count() {
          // Takes the first conversation, which is the only one if the question was stored once.
          const [{ id }] = (await backend.get(conversations)).conversations;
          const { messages } = await backend.get(`${conversations}/${id}`);
          return messages.filter(({ body }: { body: string }) => body === 'And in autumn?').length;
        },
      },
      broadcast: {
        call: '/broadcast',
        async open() {
          await phone.open('/departure/guide');
          await phone.press(`Message group: ${group}`);
          await phone.type('Message group', 'We leave at nine.');
        },
        button: 'Send',
        failed: NO_ANSWER,
        done: /^Sent to /,
        count: async () =>
          (await backend.get(`${trips}/${tripId}`)).agency_departure.messages.length,
      },
      tracking: {
        call: '/price_trackings',
        async open() {
          const search =
            'start_location=LIS&end_location=FCO&start_date=2027-06-10&one_way=true&adults=1';
          await phone.open(`/search/flight-results?${search}`);
        },
        button: /^Track price: AF 2870/,
        failed: NO_ANSWER,
        done: 'Now tracking this flight',
        count: async () => (await backend.get('/price_trackings')).trackings.length,
      },
      trip: {
        call: '/trips',
        // Starts on the home page, where the request is typed as a new traveller would do it.
        async open() {
          await phone.open();
          await phone.type('Where would you like to go?', '2 days in Lisbon');
        },
        button: 'Plan Trip',
        failed: /^No internet connection/,
        done: /^Day 1/,
        count: () => tripsNamed(/2 days in Lisbon/),
      },
      import: {
        call: '/trips/import_text',
        // Goes straight from one button to the next. That works because consent was given before
        // the loop.
        async open() {
          await phone.open();
          await phone.press('Already have a trip?');
          await phone.press('Paste Text');
          await phone.type('Paste Text', '2 days in Porto');
        },
        button: 'Import',
        failed: NO_ANSWER,
        done: /^Day 1/,
        count: () => tripsNamed(/2 days in Porto/),
      },
      concierge: {
        call: '/trip_concierge_runs',
        open: () => phone.open('/trip-concierge?query=2 days in Rome'),
        button: 'Plan and track prices',
        failed: NO_ANSWER,
        done: 'Your trip is ready',
        count: () => tripsNamed(/2 days in Rome/),
      },
    };
    // Consent is given once before any fault is set, so that no row meets the question between its
    // steps.
    await phone.open();
    await phone.press('Already have a trip?');
    await phone.press('I Agree & Continue');
    await phone.see('Select File');
    const counts: Record<string, number> = {};
    for (const [name, wish] of Object.entries(presses)) {
      await wish.open(phone);
      const match = `^.*${wish.call}$`;
      await phone.tell('misbehave', { match, method: 'POST', loseAnswer: true });
      await press(phone, wish);
      // The failure has to be seen before the fault is lifted. Otherwise a later attempt could be
      // answered, and the row would pass without an answer ever having been lost.
      await phone.see(wish.failed);
      await phone.behave();
      // Some failures come in a dialog and others stand in the page. The count doesn't wait, so
      // where there is no dialog it is zero and the loop goes on.
      if (await phone.control('OK').count()) await phone.press('OK');
      if (!wish.goesOn) await press(phone, wish);
      await phone.see(wish.done);
      // Counted only after the success is visible, when the second attempt has been answered as
      // well.
      counts[name] = await wish.count();
    }
    // Here nothing is lost and nothing is pressed: the address itself starts the planning. Opening
    // it twice must still leave one trip to Vienna.
    for (let opened = 0; opened < 2; opened++) {
      await phone.open('/trip-concierge?query=2 days in Vienna&autostart=1');
      await phone.see('Your trip is ready');
    }
    counts.link = await tripsNamed(/2 days in Vienna/);
    // Compares all counts at once with the same names set to 1, so that a failure shows every row
    // that is off and not just the first.
    deepEqual(counts, Object.fromEntries(Object.keys(counts).map((name) => [name, 1])));

    // Whoever has seen the first tickets in the list buys the same ones again.
    await writeExpense();
    await phone.tell('misbehave', { match: '^.*/trip_expenses', method: 'POST', loseAnswer: true });
    await phone.press('Save');
    // One expense of 12.50 is left from the table, and this one makes 25. It appears although its
    // answer was lost, as the app sends it again by itself.
    await phone.see('EUR 25');
    await phone.behave();
    await writeExpense();
    await phone.press('Save');
    await phone.see('EUR 37.50');
    // Three times 12.50 is the 37.50 seen above, so the backend must hold three: one from the
    // table, one whose answer was lost, and one entered after that.
    equal(await presses.expense.count(), 3);
  },
  { expectedErrors: [/ERR_EMPTY_RESPONSE/] },
);

journey(
  'a guide can say the same at the next stop, though the first answer was lost',
  async (phone) => {
    const { user, backend, tripId, group } = await signInAsGuide(phone);
    // The words are the same throughout, so the backend can't tell a repeated message from a new
    // one by its text.
    const words = 'The bus is here!';
    async function write() {
      await phone.open('/departure/guide');
      await phone.press(`Message group: ${group}`);
      await phone.type('Message group', words);
    }
    // Leaves a message that the backend has and the app believes failed. The dialog is closed at
    // the end, so the field can be used again.
    async function sendUnanswered() {
      await phone.tell('misbehave', { match: '^.*/broadcast$', method: 'POST', loseAnswer: true });
      await phone.press('Send');
      await phone.see(NO_ANSWER);
      await phone.behave();
      await phone.press('OK');
    }
    // Sends what stands in the field with the network in order, and gives the number of messages
    // that the backend then holds.
    async function sent(): Promise<number> {
      await phone.press('Send');
      await phone.see(/^Sent to /);
      await phone.press('OK');
      const trip = await backend.get(`/users/${user.id}/user_trip_preferences/${tripId}`);
      return trip.agency_departure.messages.length;
    }

    await write();
    await sendUnanswered();
    await phone.see(words);
    await phone.screenshot('guide message sent');
    // The page is opened anew and the words are typed again, so this is a second message: one
    // unanswered and one new make 2.
    await write();
    equal(await sent(), 2);

    await write();
    await sendUnanswered();
    // The third message was lost on its way back and is pressed again at once, without being
    // written anew. It counts as the same one, so 2 becomes 3 and not 4.
    equal(await sent(), 3);

    // The phone goes into the pocket with the words still in the field.
    await write();
    await sendUnanswered();
    await phone.letPass(10 * 60_000);
    // The unanswered message is the fourth. Ten minutes later the same words in the same field
    // count as said again, which makes 5.
    equal(await sent(), 5);
  },
  { expectedErrors: [/ERR_EMPTY_RESPONSE/] },
);
