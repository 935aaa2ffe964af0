import { journey } from './harness';
import type { Phone } from './phone';

const misbehave = (phone: Phone, rule: object) =>
  fetch(`${phone.address}/dev/misbehave`, { method: 'POST', body: JSON.stringify(rule) });

const background = (phone: Phone) =>
  phone.page.evaluate(() => {
    const screen = [...document.querySelectorAll('div')].find(
      (part) => part.clientHeight >= innerHeight && getComputedStyle(part).backgroundColor !== 'rgba(0, 0, 0, 0)',
    );
    return screen && getComputedStyle(screen).backgroundColor;
  });

journey(
  'a newcomer is shown around, and comes back to it later',
  async (phone) => {
    await phone.set.advance(800);
    await phone.see('Hi, I’m Nuvi 👋');
    await phone.screenshot('tour intro');
    await phone.press('Let’s go');
    await phone.see('Clone it');
    await phone.screenshot('tour 1');
    await phone.press('Next');
    await phone.see('Describe your trip');
    await phone.screenshot('tour 2');
    await phone.press('Next');
    await phone.see('Everything lands in My Trips');
    await phone.screenshot('tour 3');
    await phone.press('Done');
    await phone.seeNoMore('Everything lands in My Trips');
  },
  { newcomer: true },
);
