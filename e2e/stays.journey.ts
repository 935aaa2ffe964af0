import { journey } from './harness';
import { say } from './say';

journey('a family in two rooms sees one price for all, wherever it looks', async (phone) => {
  await phone.open('/');
  await say(phone, 'Hotels in Lisbon from 10 to 13 June for two adults and one child');
  await phone.see(/^\d+ properties found$/);
  await phone.press('Back');

  await phone.press('Rooms and guests');
  await phone.press('Fewer Adults');
  await phone.press('Add a room');
  const inSecondRoom = (name: string) => phone.page.getByRole('button', { name }).last().click();
  await inSecondRoom('Fewer Adults');
  await inSecondRoom('More Children');
  await inSecondRoom('Child 1, 5 years');
  await phone.press('13 years');
  await phone.press('Done');
  await phone.see(/^Rooms and guests, 2 rooms · 2 adults, 2 kids/);
  await phone.screenshot('hotel form');
  await phone.press('Search Hotels');

  const total = phone.page.getByText(/^\$[\d,]+ total$/).filter({ visible: true });
  await total.first().waitFor();
  const [price] = (await total.first().innerText()).split(' ');
  await phone.screenshot('hotels found');
  await phone.press('Map');
  await phone.see(/^1\. /);
  await phone.see(`${price} total`);
  await phone.screenshot('hotels on the map');

  await phone.page
    .getByRole('button', { name: /^Book Now: / })
    .first()
    .click();
  await phone.see('Select a room');
  await phone.see('2 rooms · 2 adults, 2 kids');
  const chosen = phone.page.getByRole('radio', { checked: true });
  await phone.until(`the first room costs ${price}, too`, async () =>
    (await chosen.innerText()).includes(price),
  );
  await phone.screenshot('hotel rooms');

  await phone.press('Book Now');
  const opened = phone.page.context().waitForEvent('page');
  await phone.press(/Expedia/);
  const partner = await opened;
  await partner.waitForURL(/Hotel-Search/);
  const page = new URL(new URL(partner.url()).searchParams.get('landingPage')!).searchParams;
  const told = ['rooms', 'adults', 'childrenAges'].map((name) => page.get(name)).join(' ');
  if (told !== '2 2 10,13') throw new Error(`The partner is told of ${told}`);
});
