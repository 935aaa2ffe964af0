import { appendFileSync } from 'node:fs';

import { journey } from './harness';
import { saveTrip } from './saveTrip';
import { signInAs } from './signInAs';

journey('typed sentences', async (phone) => {
  await signInAs(phone, 'maya');
  const go = async (text: string) => {
    await phone.open('/');
    await phone.type('Message', text);
    await phone.press('Send');
    await phone.page.waitForTimeout(5000);
    const safe = text.replace(/[^\p{L}]/gu, '').slice(0, 20);
    const shown = (await phone.page.locator('body').innerText()).replace(/\s+/g, ' ').slice(0, 1500);
    appendFileSync('/tmp/sent/said.txt', `ASKED ${text} => ${phone.page.url()} :: ${shown}\n`);
    await phone.page.screenshot({ path: `/tmp/sent/${safe}.png` });
  };
  await phone.open('/my-trips');
  await phone.page.getByRole('button', { name: 'View Trip' }).first().click();
  await phone.press('More actions');
  await phone.press('Save for offline use');
  await saveTrip(phone);
  await phone.offline();
  for (const text of ['Open this trip', 'I need a doctor', 'خفف برنامج الغد', 'Guide me', 'What does this trip cost?', 'この旅行を見せて', 'Itinerary day 2', 'Was machen wir in Porto?', 'Übersetze'])
    await go(text);
});
