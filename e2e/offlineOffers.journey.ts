import { deepEqual } from 'node:assert/strict';
import type { Locator } from 'playwright-core';
import { journey } from './harness';
import type { Phone } from './phone';
import { saveTrip } from './saveTrip';
import { signInAs } from './signInAs';

const MONASTERY = { latitude: 38.69755, longitude: -9.2062 };
/** Whatever has failed leaves this to press, and no more. */
const ERROR = /^((Back|Close)\n)*(OK|Try again)(\nRefresh)?$/;
const SAYS_WHAT_WORKS = /still saved on this phone/;

/** The buttons there, by name. Those of one kind look alike, whatever their words are. */
const buttonsIn = (part: Locator) =>
  part
    .getByRole('button', { disabled: false })
    .or(part.getByRole('menuitem'))
    .evaluateAll((buttons) =>
      buttons.map((button) => {
        const icons = [...button.querySelectorAll('path')].map((path) => path.getAttribute('d'));
        return {
          name: button.ariaLabel || (button as HTMLElement).innerText,
          kind: icons.join() || button.className,
        };
      }),
    );

/** The names of all that can be pressed on top, once nothing comes or goes any more. */
async function buttonsAtRest(phone: Phone): Promise<string> {
  const top = phone.page.locator('body, [role=dialog], [role=alertdialog], [role=menu]').last();
  let shown = '';
  let looks = 0;
  await phone.until('the page is at rest', async () => {
    // A busy machine needs longer for its pictures, and so gets longer.
    await phone.drawn();
    const isLoading = (await phone.page.getByRole('progressbar').count()) > 0;
    const now = (await buttonsIn(top)).map(({ name }) => name).join('\n');
    looks = now && now === shown && !isLoading ? looks + 1 : 0;
    shown = now;
    return looks > 4;
  });
  return shown;
}

/** Presses a button of each kind on the open page, and answers those that lead to a mere error. */
async function findFailing(phone: Phone, pressed: Set<string>): Promise<string[]> {
  const { page } = phone;
  const address = page.url();
  const failing: string[] = [];
  await buttonsAtRest(phone);
  for (const { name, kind } of await buttonsIn(page.locator('body'))) {
    if (name === 'Back' || pressed.has(kind)) continue;
    pressed.add(kind);
    const button = page.getByRole('button', { name, exact: true }).first();
    // What was pressed before may have changed the page.
    if (!(await button.isVisible())) await phone.open(address.slice(phone.address.length));
    await button.click();
    const isError = ERROR.test(await buttonsAtRest(phone));
    if (isError && !(await page.getByText(SAYS_WHAT_WORKS).count())) failing.push(name);
    if (page.url() === address) await page.keyboard.press('Escape');
    else await page.goBack();
    await buttonsAtRest(phone);
  }
  return failing;
}

/** As on a phone that can't draw maps: it sketches them, with the same buttons, and much faster here. */
const drawNoMaps = ({ page }: Phone) =>
  page.context().addInitScript(() => {
    const { getContext } = HTMLCanvasElement.prototype;
    HTMLCanvasElement.prototype.getContext = function (
      this: HTMLCanvasElement,
      kind: string,
      ...more: unknown[]
    ) {
      return kind.startsWith('webgl') ? null : getContext.call(this, kind, ...more);
    } as typeof getContext;
  });

journey(
  'without a network, a saved trip and its day offer nothing that only fails',
  async (phone) => {
    await drawNoMaps(phone);
    await signInAs(phone, 'maya');
    await phone.open('/my-trips');
    await phone.control('View Trip').first().click();
    await phone.press('More actions');
    await phone.press('Save for offline use');
    await saveTrip(phone);
    await phone.offline();
    await phone.open(new URL(phone.page.url()).pathname);
    await phone.see('You’re looking at the copy on your phone.');
    const pressed = new Set<string>();
    deepEqual(await findFailing(phone, pressed), []);

    await phone.set.position(MONASTERY);
    await phone.press(/^Details for Day 2/);
    await phone.see('You’re at Jerónimos Monastery');
    await phone.screenshot('at a sight offline');
    await phone.press(/^See what’s here/);
    await phone.seeNoMore('You’re at Jerónimos Monastery');
    deepEqual(await findFailing(phone, pressed), []);
  },
);
