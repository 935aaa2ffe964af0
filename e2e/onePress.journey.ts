import { deepEqual } from 'node:assert/strict';
import { openPhone } from '../server/testing/phone';
import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

interface Press {
  /** The end of the call whose answers are lost. */
  call: string;
  open: (phone: Phone) => Promise<void>;
  button: string | RegExp;
  /** What the app says while nothing arrives. */
  failed: RegExp;
  done: string | RegExp;
  /** How many there are at the backend. */
  count: () => Promise<number>;
}

const NO_ANSWER = /^Network connection failed/;

async function type(phone: Phone, fields: Record<string, string>): Promise<void> {
  for (const [label, text] of Object.entries(fields)) await phone.type(label, text);
}

journey(
  'whatever is pressed again because its answer was lost is there once',
  async (phone) => {
    await signInAs(phone, 'marta');
    const { token, user } = await phone.tell('sample', { name: 'marta' });
    const backend = openPhone(phone.address, token);
    const { departures } = await backend.get('/api/mobile/guide_departures');
    const [{ my_copy_id: tripId, name: group }] = departures;
    const trips = `/users/${user.id}/user_trip_preferences`;
    const conversations = '/api/mobile/agency_conversations';
    const tripsNamed = async (name: RegExp) =>
      ((await backend.get(trips)).trips as { name: string }[]).filter((trip) =>
        name.test(trip.name),
      ).length;

    const presses: Record<string, Press> = {
      expense: {
        call: '/trip_expenses',
        async open() {
          await phone.open('/my-trips');
          await phone.press(`More actions: ${group}`);
          await phone.press('Real Cost');
          await phone.press('Add Expense');
          await type(phone, { Amount: '12.50', 'Description (optional)': 'Tram tickets' });
        },
        button: 'Save',
        failed: NO_ANSWER,
        done: 'Tram tickets',
        count: async () => (await backend.get(`${trips}/${tripId}/trip_expenses`)).expenses.length,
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
        open: () => phone.type('Write a message…', 'And in autumn?'),
        button: 'Send',
        failed: /^Couldn’t send that/,
        done: 'And in autumn?',
        async count() {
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
    await phone.open();
    await phone.press('Already have a trip?');
    await phone.press('I Agree & Continue');
    await phone.see('Select File');
    const counts: Record<string, number> = {};
    for (const [name, press] of Object.entries(presses)) {
      await press.open(phone);
      const match = `^.*${press.call}$`;
      await phone.tell('misbehave', { match, method: 'POST', loseAnswer: true });
      await phone.press(press.button);
      await phone.see(press.failed);
      await phone.behave();
      if (await phone.control('OK').count()) await phone.press('OK');
      await phone.press(press.button);
      await phone.see(press.done);
      counts[name] = await press.count();
    }
    for (let opened = 0; opened < 2; opened++) {
      await phone.open('/trip-concierge?query=2 days in Vienna&autostart=1');
      await phone.see('Your trip is ready');
    }
    counts.link = await tripsNamed(/2 days in Vienna/);
    deepEqual(counts, Object.fromEntries(Object.keys(counts).map((name) => [name, 1])));
  },
  { expectedErrors: [/ERR_EMPTY_RESPONSE/] },
);
