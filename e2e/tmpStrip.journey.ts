import { journey } from './harness';
import type { Phone } from './phone';
import { type Sample, signInAs } from './signInAs';

const HOUR = 3_600_000;
const EN = ['View Trip', 'More actions', 'Save for offline use', 'Download the trip', 'OK'];
const AR = process.env.AR_WORDS!.split('|');

async function save(phone: Phone, who: Sample, [view, more, entry, download, ok] = EN) {
  await signInAs(phone, who);
  await phone.open('/my-trips');
  await phone.control(view).first().click();
  await phone.press(more);
  await phone.press(entry);
  await phone.press(download);
  await phone.press(ok);
}
const text = async (phone: Phone) => (await phone.page.locator('body').innerText()).replace(/\n+/g, ' / ');

journey('strip tmp', async (phone) => {
  await save(phone, 'maya');
  await phone.see(/Leave by/);
  await phone.screenshot('strip 1');
  console.log(JSON.stringify(await phone.set.notices()));
  await phone.press(/^Leave by/);
  await phone.see('Add an alarm');
  await phone.page.getByText('Add an alarm').first().scrollIntoViewIfNeeded();
  await phone.screenshot('strip 2');
  console.log((await text(phone)).slice(0, 2500));
  await phone.page.getByRole('button', { name: /^\d\d:\d\d, / }).first().click();
  await phone.press(/^Alarm time/);
  await phone.page.waitForTimeout(400);
  await phone.screenshot('strip 3');
  await phone.type('Alarm time', '13:45');
  await phone.page.getByRole('button', { name: 'OK' }).click();
  await phone.page.waitForTimeout(300);
  await phone.screenshot('strip 4');
  console.log((await text(phone)).slice(-1500));
  await phone.press('Save 13:45');
  await phone.page.waitForTimeout(500);
  console.log((await text(phone)).slice(-1500));
  await phone.screenshot('strip 4b');
  if (await phone.control('Save anyway').count()) await phone.press('Save anyway');
  await phone.page.waitForTimeout(1500);
  await phone.screenshot('strip 4c');
  await phone.press('Add an alarm');
  await phone.page.waitForTimeout(500);
  await phone.screenshot('strip 4d');
  console.log((await text(phone)).slice(-700));
  await phone.press('Close');
  await phone.press('Auto for every day');
  await phone.page.waitForTimeout(500);
  await phone.screenshot('strip 4e');
  await phone.page.keyboard.press('Escape');
  await phone.set.advance(3 * HOUR);
  await phone.set.active(true);
  await phone.page.waitForTimeout(1500);
  await phone.screenshot('strip noon');
  await phone.set.advance(9 * HOUR);
  await phone.set.active(true);
  await phone.page.waitForTimeout(1500);
  await phone.screenshot('strip night');
});
journey('strip dark ar', async (phone) => {
  await save(phone, 'layla', AR);
  await phone.page.waitForTimeout(2500);
  await phone.screenshot('strip ar 1');
  await phone.page.locator('[aria-expanded=false]').last().click();
  await phone.page.waitForTimeout(500);
  await phone.page.getByRole('button', { name: /\d\d:\d\d/ }).last().scrollIntoViewIfNeeded();
  await phone.screenshot('strip ar 2');
  await phone.page.getByRole('button', { name: /\d\d:\d\d/ }).last().click();
  await phone.page.waitForTimeout(700);
  await phone.screenshot('strip ar 3');
}, { dark: true, locale: 'ar' });
