import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

async function write(phone: Phone, category: string, amount: string, currency: string) {
  await phone.press('Add Expense');
  await phone.press(category);
  await phone.type('Amount', amount);
  await phone.press(/^Currency, /);
  await phone.press(new RegExp(`\\(${currency}\\)$`));
  await phone.type('Description (optional)', `My ${category}`);
  await phone.press('Save');
  await phone.see(`My ${category}`);
}

async function handIn(phone: Phone, name: string) {
  const picture = await fetch(`${phone.address}/pictures/city/rome.png`);
  const buffer = Buffer.from(await picture.arrayBuffer());
  const chooser = phone.page.waitForEvent('filechooser');
  await phone.press('Receipt from a photo');
  await (await chooser).setFiles({ name, mimeType: 'image/png', buffer });
  await phone.see('Analyzing receipt…');
  await phone.letPass(3000);
  await phone.seeNoMore('Analyzing receipt…');
}

journey('receipts and cash in three currencies make one sum, each counted once', async (phone) => {
  await signInAs(phone, 'maya');
  await phone.open('/my-trips');
  await phone.page
    .getByRole('button', { name: /^More actions: / })
    .first()
    .click();
  await phone.press('Real Cost');
  await phone.see(/^No expenses yet/);
  await phone.screenshot('expenses empty');

  await write(phone, 'Activities', '12,50', 'EUR');
  await write(phone, 'Shopping', '3000', 'JPY');
  await handIn(phone, 'Dinner 20.00 USD.png');
  await phone.see('EUR 18');
  await phone.see('paid USD 20');
  // 12.50, 18 and 18 euros for two.
  await phone.see('EUR 48.50');
  await phone.see('EUR 24.25');
  await phone.screenshot('expenses');

  await handIn(phone, 'Dinner 20.00 USD.png');
  await phone.see(/^Duplicate · /);
  await phone.see('EUR 48.50');
  await phone.screenshot('expenses duplicate');
  await phone.press(/^Count it anyway: /);
  await phone.see('EUR 66.50');

  await phone.press('Edit: My Activities');
  await phone.screenshot('expenses form');
  await phone.type('Amount', '2.50');
  await phone.press('Save');
  await phone.see('EUR 56.50');

  await phone.offline();
  await phone.see(/^You’re offline. These are your expenses/);
  await phone.screenshot('expenses offline');
  // What was seen once is there after the app was closed, too.
  await phone.open('/my-trips');
  await phone.press(/^4 days in Lisbon.*Check In · Real Cost$/);
  await phone.press('Real Cost');
  await phone.see('EUR 56.50');
  await phone.see(/^You’re offline. These are your expenses/);
  // What is written in a tunnel is kept, saved or not.
  await write(phone, 'Food & Drinks', '24', 'EUR');
  await phone.press('Add Expense');
  await phone.type('Amount', '3');
  await phone.open('/my-trips');
  await phone.press(/^4 days in Lisbon.*Check In · Real Cost$/);
  await phone.press('Real Cost');
  await phone.see(/^Saved on this phone/);
  await phone.see('Not saved yet');
  await phone.see('EUR 80.50');
  await phone.screenshot('expenses waiting');
  await phone.online();
  await phone.seeNoMore(/^Saved on this phone/);
  await phone.see('EUR 80.50');
  await phone.press('Delete: Food & Drinks');
  await phone.confirm('Delete');
  await phone.seeNoMore('Not saved yet');
  await phone.press('Delete: My Food & Drinks');
  await phone.confirm('Delete');
  await phone.see('EUR 56.50');

  // Its receipt stays among the documents, and can be counted again.
  await phone.page
    .getByRole('button', { name: /^Delete: / })
    .first()
    .click();
  await phone.confirm('Delete');
  await phone.see('EUR 38.50');
  await phone.press('Receipt from your documents');
  await phone.screenshot('expenses from documents');
  await phone.press('Dinner 20.00 USD');
  await phone.see(/^Duplicate · /);
  await phone.page
    .getByRole('button', { name: /^View receipt: / })
    .first()
    .click();
  await phone.see('Dinner 20.00 USD');
  await phone.screenshot('expenses receipt');
});
