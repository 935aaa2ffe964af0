import { journey } from './harness';
import type { Phone } from './phone';
import { type Sample, signInAs } from './signInAs';

const HOUR = 3_600_000;

async function saved(phone: Phone, who: Sample, view: RegExp | string, more: string, save: string) {
  await signInAs(phone, who);
  await phone.open('/my-trips');
  await phone.press(view);
  await phone.press(more);
  await phone.press(save);
}

journey('strip tmp', async (phone) => {
  await saved(phone, 'maya', /^View Trip/, 'More', 'Save for offline use');
  await phone.page.waitForTimeout(6000);
  await phone.screenshot('strip 0');
  console.log((await phone.page.locator('body').innerText()).slice(0, 1500));
  void HOUR;
});
