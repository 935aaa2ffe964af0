/*
 * Goes through a trip, the price tracking and a hotel search, and on each screen compares what is
 * drawn on a control with what a screen reader would say for it. `hearAll` first waits for a sign
 * that the screen is there, since `unheard` looks just once at the controls that are visible at
 * that moment. One missing word throws, with the page's address.
 */
import { journey } from './harness';
import type { Phone } from './phone';
import { say } from './say';
import { trackTrip } from './trackTrip';

const DAY = 86_400_000;

/** Words on controls that their names leave out: who listens never hears of them. */
const unheard = ({ page }: Phone) =>
  page
    .locator('[role=button][aria-label], [role=link][aria-label], [role=radio][aria-label]')
    .filter({ visible: true })
    .evaluateAll((controls) =>
      controls.flatMap((control) => {
        // Case and punctuation don't count, but a sign of money or percent does: “€120, Total”
        // becomes “€120” and “total”.
        const wordsIn = (text: string) => text.toLowerCase().match(/[\p{L}\p{N}%€]+/gu) ?? [];
        const name = control.getAttribute('aria-label')!;
        // A set, so neither order nor number matters: a word that is drawn twice has to be in the
        // name once.
        const said = new Set(wordsIn(name));
        const texts = document.createTreeWalker(control, NodeFilter.SHOW_TEXT);
        const missing: string[] = [];
        while (texts.nextNode()) {
          const { parentElement, textContent } = texts.currentNode;
          // Such as the initials that stand for a picture.
          if (parentElement!.closest('[aria-hidden=true]')) continue;
          missing.push(...wordsIn(textContent!).filter((word) => !said.has(word)));
        }
        return missing.length ? [`“${name}” leaves out: ${missing.join(' ')}`] : [];
      }),
    );

journey(
  'whoever listens is told all that stands on a control, and what was found',
  async (phone) => {
    await trackTrip(phone);
    const hearAll = async (sign: string | RegExp) => {
      await phone.see(sign);
      const missing = await unheard(phone);
      if (missing.length) throw new Error(`On ${phone.page.url()}:\n${missing.join('\n')}`);
    };

    await phone.open('/my-trips');
    await hearAll('View Trip');
    await phone.press('View Trip');
    await hearAll(/^Details for Day 1: .*, Fri, Jan 8/);
    await phone.press(/^Details for Day 1/);
    await hearAll(/^Details for Stop 1/);
    await phone.open('/profile');
    await hearAll('Version');

    await phone.close();
    await phone.letPass(6 * DAY);
    await phone.open('/search/price-tracking');
    const advice = phone.page.getByRole('button', {
      name: /London → Porto.*€.* total.*(Wait|Buy now)/s,
    });
    await phone.until('the advice belongs to the name', () => advice.first().isVisible());
    await hearAll('London → Porto');

    await phone.open('/');
    await say(phone, 'Hotels in Lisbon from 10 to 13 June for two adults');
    // Counted instead of checked for being visible, as a live region is there for the ear.
    const told = phone.page.locator('[aria-live]', { hasText: /^\d+ properties found$/ });
    await phone.until('the number of hotels is read out', async () => (await told.count()) > 0);
    await hearAll(/properties found$/);
  },
);
