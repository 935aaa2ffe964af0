/*
 * Takes an assistant that answers on the phone itself through an interrupted download, spoken
 * answers without a network and its deletion, then checks what a phone with little memory or
 * storage is told. Both journeys set the phone's room before the app opens and reach the
 * assistants through one helper. A question can bring its scripted answer along, which is set
 * before the question is sent.
 */
import { journey } from './harness';
import type { Phone } from './phone';

async function openAssistants(phone: Phone): Promise<void> {
  const row = /^Offline assistant/;
  if (!(await phone.control(row).count())) await phone.press(/^Translate/);
  await phone.press(row);
}

async function ask(phone: Phone, question: string, answer?: string): Promise<void> {
  if (answer) await phone.set.answer(answer);
  await phone.type('Message', question);
  await phone.press('Send');
}

/**
 * Compares all that was spoken so far, in order. Too few sentences mean waiting on, but a wrong
 * one throws out of `until` and fails at once. So does a surplus one: with two expected, the third
 * is compared with undefined.
 */
const hear = (phone: Phone, ...sentences: string[]) =>
  phone.until(`only this is said: ${sentences.join(' ')}`, async () => {
    const said = (await phone.set.spoken()).map(({ text }) => text);
    if (said.some((text, i) => text !== sentences[i]))
      throw new Error(`It said: ${said.join(' ')}`);
    return said.length === sentences.length;
  });

journey('an assistant comes to the phone and answers aloud without a network', async (phone) => {
  await phone.set.room({ memory: 8, storage: 20 });
  await phone.open('/');
  await phone.offline();
  await ask(phone, 'Is the tap water safe to drink?');
  await phone.see(/^You’re offline\. Nuvi can do this/);
  await phone.press('An assistant for offline');
  await phone.see('What you ask it stays on this phone.');

  // The app ends in the middle of the download.
  await phone.online();
  await phone.tell('misbehave', { match: '/models/', bytesPerSecond: 20_000 });
  await phone.press(/^Download Nuvi/);
  // The first digit must not be zero, so part of the model has arrived before the restart below.
  // The slow rate set above leaves time for that.
  await phone.see(/^Downloading · [1-9]/);
  await phone.open('/');
  await openAssistants(phone);
  await phone.see(/^Stopped at/);
  await phone.behave();
  // The page below offers the same, sooner or later.
  await phone.page.getByRole('dialog').getByRole('button', { name: 'Resume' }).click();
  await phone.see('Nuvi answers when there’s no signal.');
  await phone.screenshot('assistant ready');
  await phone.press('Close');

  await phone.offline();
  await phone.press(/^Voice replies muted/);
  await phone.set.holdSpeech(true);
  await ask(phone, 'Is the tap water safe to drink?', 'Yes, it is. Carry a bottle. Refill it.');
  await hear(phone, 'Yes, it is.');
  await phone.press('Stop the answer');
  await phone.see('Yes, it is. Carry a bottle. Refill it.');
  await phone.screenshot('answer of the assistant');

  await phone.set.holdSpeech(false);
  await ask(phone, 'Is it safe to walk at night?', 'Mostly. Stay where there is light.');
  // The first sentence still counts from the earlier answer. Its other two are absent because that
  // answer was stopped before they were spoken.
  await hear(phone, 'Yes, it is.', 'Mostly.', 'Stay where there is light.');

  await openAssistants(phone);
  await phone.press('Delete Nuvi');
  await phone.see(/^This frees/);
  // The question and the button that raised it share this name, so the last one on the page is
  // pressed.
  await phone.page.getByRole('button', { name: 'Delete Nuvi' }).last().click();
  await phone.see(/answers you without a signal/);
});

journey('a phone with too little room is told why no assistant comes', async (phone) => {
  const rooms = [
    [{ memory: 2, storage: 20 }, /too little memory/],
    [{ memory: 8, storage: 0.5 }, /too little free space/],
  ] as const;
  for (const [room, why] of rooms) {
    await phone.set.room(room);
    await phone.open('/');
    await openAssistants(phone);
    await phone.see(why);
    await phone.seeNoMore(/^Download (Nuvi|Dessa)/);
  }
  // Some was freed, though not enough for the larger one.
  await phone.set.room({ memory: 8, storage: 2 });
  await phone.press('Close');
  await openAssistants(phone);
  // A storage of 2 falls short of the 4.0 GB named here, yet lets Dessa be downloaded.
  await phone.see('Needs 4.0 GB of free space');
  await phone.screenshot('assistant for little room');
  await phone.press(/^Download Dessa/);
  await phone.see('Dessa answers when there’s no signal.');
});
