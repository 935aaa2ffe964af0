import type { Phone } from './phone';

type Box = { x: number; y: number; width: number; height: number };

/** A place on the map as large as a finger, without a marker or a button. */
function freeSpot({ x, y, width, height }: Box): { x: number; y: number } | null {
  const reach = [-20, 0, 20];
  for (let top = y + height - 40; top > y + 40; top -= 10)
    for (let left = x + 40; left < x + width - 40; left += 10)
      if (
        reach.every((dx) =>
          reach.every((dy) => document.elementFromPoint(left + dx, top + dy)?.tagName === 'CANVAS'),
        )
      )
        return { x: left, y: top };
  return null;
}

/** Holds a finger on the map of the day, where it is free. */
export async function pressLong(phone: Phone): Promise<void> {
  const { page, set } = phone;
  const map = page.getByRole('region', { name: 'Map' });
  // Until the map is drawn, something else lies over its markers.
  await phone
    .control(/^Stop 1: /)
    .first()
    .click({ trial: true });
  await map.evaluate((shown) => shown.scrollIntoView({ block: 'center' }));
  // A map that is drawn anew has no place for a moment.
  let spot: ReturnType<typeof freeSpot> = null;
  await phone.until('the map has a free place', async () => {
    const box = await map.boundingBox();
    return !!(spot = box && (await page.evaluate(freeSpot, box)));
  });
  await page.mouse.move(spot!.x, spot!.y);
  await page.mouse.down();
  await set.advance(1000);
  await page.mouse.up();
}

export async function addStop(phone: Phone, name: string): Promise<void> {
  await pressLong(phone);
  await phone.press('Stop');
  await phone.type('Name', name);
  await phone.press('Add stop');
}
