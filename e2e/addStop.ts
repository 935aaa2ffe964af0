import type { Phone } from './phone';

/**
 * Holds a finger on the map of the day, where it has no marker. At its start stands a button once
 * the phone knows where it is.
 */
export async function pressLong(phone: Phone, side: 'start' | 'end' = 'start'): Promise<void> {
  const { page, set } = phone;
  const map = page.getByRole('region', { name: 'Map' });
  // Until the map is drawn, something else lies over its markers.
  await phone
    .control(/^Stop 1: /)
    .first()
    .click({ trial: true });
  // A map that is drawn anew has no place for a moment.
  let place = await map.boundingBox();
  await phone.until('the map has its place', async () => !!(place = await map.boundingBox()));
  const { x, y, width, height } = place!;
  // The film's button lies in the corner at the end.
  if (side === 'start') await page.mouse.move(x + 40, y + height - 40);
  else await page.mouse.move(x + width - 40, y + height - 110);
  await page.mouse.down();
  await set.advance(1000);
  await page.mouse.up();
}

export async function addStop(phone: Phone, name: string, side?: 'end'): Promise<void> {
  await pressLong(phone, side);
  await phone.press('Stop');
  await phone.type('Name', name);
  await phone.press('Add stop');
}
