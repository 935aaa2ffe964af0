import { addStop } from './addStop';
import type { AnyPhone } from './anyPhone';
import { journey } from './harness';
import type { Phone } from './phone';
import { saveTrip } from './saveTrip';
import { say } from './say';
import { type Sample, signInAs } from './signInAs';

const HOUR = 3_600_000;

/** Saves the trip that is under way, and stays on its page until today's alarms are armed. */
async function saveTripOf(phone: AnyPhone, traveller: Sample): Promise<void> {
  await signInAs(phone, traveller);
  await phone.open('/my-trips');
  await phone.see(/^On trip now/);
  await phone.pressFirst('View Trip');
  await phone.press('More actions');
  await phone.press('Save for offline use');
  await saveTrip(phone);
  await phone.until('today’s alarms are armed', async () => (await armed(phone)).length > 0);
}

/** Reminders to save the next trip wait too, under other names. */
const armed = async (phone: AnyPhone) =>
  (await phone.set.notices()).waiting.filter(({ id }) => /^\d+:/.test(id));
const isArmed = (phone: AnyPhone, title: string) =>
  phone.until(`“${title}” is armed`, async () =>
    (await armed(phone)).some((notice) => notice.title === title),
  );

async function chooseTime(phone: Phone, time: string): Promise<void> {
  await phone.press(/^Alarm time/);
  await phone.type('Alarm time', time);
  await phone.press('OK');
}

journey(
  'an alarm of a saved trip rings on the way and leads to the stop',
  async (phone) => {
    await saveTripOf(phone, 'maya');
    await phone.set.position({ latitude: 38.6979, longitude: -9.2068 });
    const [next] = await armed(phone);
    // The network is gone by then.
    await phone.offline();
    await phone.set.advance(next.at! - phone.now());
    await phone.screenshot('alarm rings');
    await phone.pressNotice(next);
    await phone.see('Route from your saved streets');
    await phone.see('Belém Tower');
    await phone.screenshot('alarm pressed');
  },
  { android: true },
);

journey('the alarms of a day follow what the traveler wants, without a network', async (phone) => {
  await saveTripOf(phone, 'maya');
  await phone.set.allowExactAlarms(false);
  await phone.set.active(true);
  await phone.see('Your phone may ring a few minutes late.');
  await phone.control('Allow exact alarms').first().hover();
  await phone.screenshot('alarms may be late');
  await phone.control('Allow exact alarms').first().click();
  await phone.set.active(true);
  await phone.seeNoMore('Your phone may ring a few minutes late.');
  await phone.offline();
  await phone.control(/^Leave by 11:00/).click();
  await phone.press(/^10:45, Belém Tower/);
  await chooseTime(phone, '10:00');
  await phone.see('This time has passed. Pick a later one.');
  await chooseTime(phone, '20:00');
  await phone.press('Save 20:00');
  await phone.see('Doesn’t fit opening hours');
  await phone.press('Change time');
  await chooseTime(phone, '11:30');
  await phone.see('Move 2 later alarms too (+45 min)');
  await phone.screenshot('alarm moved');
  await phone.press('Save 11:30');
  await isArmed(phone, 'Leave by 11:45');
  await isArmed(phone, 'Leave by 15:30');
  await phone.press('Suggested 10:45');
  await isArmed(phone, 'Leave by 11:00');
  await phone.screenshot('alarms in the morning');

  // Moved alone, it comes back alone.
  await phone.press(/^10:45, Belém Tower/);
  await chooseTime(phone, '11:30');
  await phone.press('Move 2 later alarms too (+45 min)');
  await phone.press('Save 11:30');
  await isArmed(phone, 'Leave by 11:45');
  await isArmed(phone, 'Leave by 14:45');
  await phone.press('Suggested 10:45');
  await isArmed(phone, 'Leave by 11:00');
  await isArmed(phone, 'Leave by 14:45');

  // Half past six in the evening: what suits the stop best has passed.
  await phone.set.advance(8 * HOUR);
  for (const { title } of (await phone.set.notices()).shown) await phone.press(`Dismiss ${title}`);
  await phone.press('Add an alarm');
  await phone.press('Jerónimos Monastery, open until 18:00');
  await phone.until('the monastery has an alarm', async () =>
    (await armed(phone)).some(({ body }) => body.startsWith('Head to Jerónimos')),
  );

  await phone.see(/^\d\d:\d\d, Jerónimos Monastery/);
  // What has rung stays in sight until its stop begins.
  await phone.see(/^Leave by 18:30 · Cervejaria Trindade/);
  await phone.control('Alarms for this day').first().click();
  await phone.see('Alarms off for today');
  await phone.screenshot('alarms in the evening');
  // Other days have switches of their own.
  await phone.until('nothing rings today', async () =>
    (await armed(phone)).every(({ id }) => /^\d+:[34]:/.test(id)),
  );
  await phone.press('Auto for every day');
  await phone
    .control(/^Auto for every day/)
    .last()
    .click();
  await phone.until('nothing rings', async () => !(await armed(phone)).length);
});

const clockIn = (timeZone: string, at: number) =>
  new Date(at).toLocaleTimeString('en-GB', { timeZone, hour: '2-digit', minute: '2-digit' });

journey(
  'from the hotel one is called to the train by the clock of Paris, and in London by its own',
  async (phone) => {
    await signInAs(phone, 'marta');
    await phone.open();
    const wish = '1 day in Paris, then 2 days in London, from 9 December 2026';
    await phone.type('Where would you like to go?', wish);
    await phone.press('Plan Trip');
    await phone.press('I Agree & Continue');
    await phone.press('More actions');
    await phone.press('Save for offline use');
    await saveTrip(phone);
    await phone.close();
    // At seven in the morning, in Paris.
    await phone.letPass(19.5 * HOUR);
    await phone.open('/my-trips');
    await phone.until('the day is armed', async () => (await armed(phone)).length > 2);
    const [train, ...inLondon] = (await armed(phone)).sort((a, b) => a.at! - b.at!);
    const leadMs = 15 * 60_000;
    const rings = [train, ...inLondon].map(({ title, at }, i) => {
      const zone = i ? 'Europe/London' : 'Europe/Paris';
      return title === `Leave by ${clockIn(zone, at! + leadMs)}`;
    });
    if (rings.includes(false)) throw new Error(JSON.stringify([train, ...inLondon]));
    await phone.press('View Trip');
    await phone.control(/^Leave by 08:40/).click();
    await phone.see('Times are local to each place (GMT+1, GMT)');
    await phone.control('Auto for every day').hover();
    await phone.screenshot('alarms by two clocks');
    await phone.press('Voice');
    await say(phone, 'What’s the next stop?');
    await phone.see(/Gare du Nord at 09:00.* 08:40/);
    await phone.offline();
    await phone.set.advance(train.at! - (await phone.page.evaluate(() => Date.now())));
    await phone.see('Leave by 08:40');
    await phone.screenshot('train to London');
  },
  { timezoneId: 'Europe/Paris' },
);

journey('a stop that joins the day late rings as well, and moves what follows', async (phone) => {
  await saveTripOf(phone, 'maya');
  await phone.press(/^Today, /);
  await phone.see('Day 2 of 4');
  await isArmed(phone, 'Leave by 14:45');
  await addStop(phone, 'Bakery');
  await phone.until('the bakery has an alarm', async () =>
    (await armed(phone)).some(({ body }) => body.startsWith('Head to Bakery')),
  );
  const planned = (await armed(phone)).map(({ title }) => title).join();

  await phone.offline();
  await addStop(phone, 'Kiosk');
  await phone.see(/: Kiosk/);
  await phone.until('the kiosk takes its time', async () => {
    const now = await armed(phone);
    return now.length > 0 && now.map(({ title }) => title).join() !== planned;
  });
  const ofKiosk = async () =>
    (await armed(phone)).filter(({ body }) => body.startsWith('Head to Kiosk'));
  await phone.until('the kiosk has an alarm', async () => (await ofKiosk()).length === 1);
  const [{ id }] = await ofKiosk();
  await phone.screenshot('stop added late');
  await phone.online();
  await phone.until('the kiosk still has one when it is sent', async () => {
    const now = await ofKiosk();
    return now.length === 1 && now[0].id !== id;
  });
});

journey(
  'what another phone changes of today rings here, on mobile data too',
  async (phone) => {
    const other = await phone.another();
    await signInAs(other, 'maya');
    await other.open('/my-trips');
    await other.control('View Trip').first().click();
    await other.press(/^Today, /);
    await addStop(other, 'Bakery');
    await other.see(/: Bakery/);

    await saveTripOf(phone, 'maya');
    const calledTo = async (name: string) =>
      (await armed(phone)).some(({ body }) => body.startsWith(`Head to ${name}`));
    await phone.until('the bakery has an alarm', () => calledTo('Bakery'));
    await phone.set.network('mobile');

    await other
      .control(/: Bakery/)
      .first()
      .click();
    await other.press('Remove pin');
    await other.page.getByRole('alertdialog').getByRole('button', { name: 'Remove pin' }).click();
    await other.seeNoMore(/: Bakery/);
    await addStop(other, 'Kiosk');
    await other.see(/: Kiosk/);

    await phone.press(/^Today, /);
    await phone.see(/: Kiosk/);
    // The network is gone a moment later.
    await phone.offline();
    await phone.until('the kiosk rings', () => calledTo('Kiosk'));
    await phone.until('the bakery doesn’t', async () => !(await calledTo('Bakery')));
    await phone.page.reload();
    await phone.see(/: Kiosk/);
    await phone.seeNoMore(/: Bakery/);

    // A change of one's own that can't be sent yet stays beside what comes from the other phone.
    await addStop(phone, 'Fountain');
    await phone.see(/: Fountain/);
    await addStop(other, 'Market');
    await other.see(/: Market/);
    await phone.tell('misbehave', { match: '^/user_day_itineraries/.*/stops', status: 503 });
    await phone.set.network('mobile');
    await phone.see(/: Market/);
    await phone.offline();
    await phone.until('the market rings', () => calledTo('Market'));
    await phone.page.reload();
    await phone.see(/: Market/);
    await phone.see(/: Fountain/);
    await phone.screenshot('changed on two phones');
  },
  { expectedErrors: [/status of 503/] },
);

journey('a traveler is called back to the ship, without a network', async (phone) => {
  await saveTripOf(phone, 'ines');
  await phone.offline();
  await phone.press(/^Today, /);
  const on = 'Back-to-the-ship alarms at 16:00 and 17:00 — they ring offline too.';
  await phone.see(on);
  await phone.screenshot('ship in port');

  // Whoever refuses notices isn’t told that the ship will call.
  await phone.set.allowNotices(false);
  await phone.set.active(true);
  await phone.see('Back-to-the-ship alarms are off for this trip.');
  await phone.press('Turn on alarms');
  await phone.see('Allow notifications for Velmora in your phone’s settings.');
  await phone.press('OK');
  await phone.set.allowNotices(true);
  await phone.set.active(true);
  await phone.see(on);

  await isArmed(phone, 'Back to the ship in 90 min');
  await phone.set.advance(4.5 * HOUR);
  await phone.see('Back to the ship in 90 min');
  await phone.see('All aboard at 17:30 (ship time) — leave Barcelona in time.');
  await phone.screenshot('ship calls');
});
