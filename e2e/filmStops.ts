import type { AnyPhone } from './anyPhone';
import type { Phone } from './phone';

/** Notes which stops the film names from now on, and the count beside each. */
export const noteStops = (phone: Phone) =>
  phone.page.evaluate(() => {
    const stops: string[] = [];
    Object.assign(globalThis, { stops });
    new MutationObserver(() => {
      const [count, stop] = ['film-count', 'film-stop'].map(
        (id) => document.querySelector(`[data-testid=${id}]`)?.textContent,
      );
      const shown = `${count}: ${stop}`;
      if (stop && shown !== stops.at(-1)) stops.push(shown);
    }).observe(document.body, { subtree: true, childList: true, characterData: true });
    // Has it look at once.
    document.body.append(document.createComment(''));
  });

export const notedStops = (phone: Phone) =>
  phone.page.evaluate(() => (globalThis as unknown as { stops: string[] }).stops);

/** A film begins with a day where one stays for long: this one shows the whole trip. */
export async function flyOverview(phone: AnyPhone): Promise<void> {
  await phone.press('Fly along the route');
  await phone.press(/^Switch day/);
  await phone.press('Overview');
}
