import { openPhone } from '../server/testing/phone';
import { journey } from './harness';
import { signInAs } from './signInAs';

const looks: [string, object][] = [['', {}], [' dark', { dark: true }], [' ar', { locale: 'ar' }]];
for (const [look, options] of looks)
  journey(`shots${look}`, async (phone) => {
    await signInAs(phone, 'maya');
    const { token, user } = await phone.tell('sample', { name: 'maya' });
    const backend = openPhone(phone.address, token);
    const list = `/users/${user.id}/user_trip_preferences`;
    const { trips } = await backend.get(list);
    const trip = trips.find((one: any) => one.no_of_days === 4);
    const { day_itineraries } = await backend.get(`${list}/${trip.id}`);
    await phone.open(`/day/${day_itineraries[0].id}?tripId=${trip.id}&tripType=user_trip&userId=${user.id}`);
    const { page } = phone;
    const shot = async (name: string) => {
      await page.waitForTimeout(700);
      await phone.screenshot(`pf ${name}${look}`);
    };
    await page.getByRole('region').first().waitFor();
    await page.waitForTimeout(2500);
    const box = (await page.getByRole('region').first().boundingBox())!;
    const hold = async () => {
      await page.mouse.move(box.x + 60, box.y + box.height - 60);
      await page.mouse.down();
      await phone.set.advance(1000);
      await page.mouse.up();
    };
    await hold();
    await page.getByRole('radio').nth(1).waitFor();
    await shot('pin');
    await page.getByRole('radio').nth(1).click();
    await shot('stop');
    await page.getByRole('radio').nth(2).click();
    await shot('stay');
    await page.getByRole('radio').nth(3).click();
    await page.getByRole('textbox').fill('hot');
    await phone.set.advance(400);
    await page.waitForTimeout(600);
    await shot('hotel');
    await page.getByRole('radio').nth(1).click();
    await page.getByRole('textbox').first().fill('Padaria do Bairro');
    await page.getByRole('textbox').nth(1).fill('Second door on the left');
    await page.getByRole('button').last().click();
    await page.waitForTimeout(3000);
    await shot('day');
    await page.getByRole('button', { name: /Padaria/ }).first().click();
    await shot('details');
    await page.mouse.wheel(0, 2000);
    await shot('details end');
  }, options);
