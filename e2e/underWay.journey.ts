import { journey } from './harness';
import { signInAs } from './signInAs';

journey(
  'a traveller on the way has today, the cost and the safety of the trip at hand',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.open('/my-trips');
    await phone
      .control(/^View Trip/)
      .first()
      .click();
    const today = phone.control(/^Today, Wed, Dec 9, .*°C/);
    await phone.until('today’s day is in the first screenful', async () => {
      const box = await today.boundingBox();
      return !!box && box.y + box.height < phone.page.viewportSize()!.height;
    });
    await phone.screenshot('trip under way');
    await phone.press(/^Today, /);
    await phone.see('Day 2 of 4');
    await phone.press('Back');

    await phone.press(/per person, Estimated cost/);
    await phone.see('Food and drinks');
    await phone.press('How we got there');
    await phone.see('Not included:');
    await phone.press('Back');

    await phone.see('Peace of Mind');
    await phone.see('Portugal: police 112, ambulance 112');

    await phone.open('/');
    await phone.type('Message', 'I need a doctor');
    await phone.press('Send');
    const numbers = phone.page.getByText('Portugal: police 112, ambulance 112');
    await phone.until('the numbers to call are in sight', async () => {
      const box = await numbers
        .last()
        .boundingBox({ timeout: 1000 })
        .catch(() => null);
      return !!box && box.y > 0 && box.y + box.height < phone.page.viewportSize()!.height;
    });
    await phone.screenshot('numbers to call');

    await phone.press('SOS to loved ones');
    await phone.see('Hold for SOS');

    // The trip's page stays open overnight.
    await phone.open('/my-trips');
    await phone.page.getByRole('button', { name: 'View Trip' }).first().click();
    await phone.see(/^Today, Wed, Dec 9, /);
    await phone.letPass(14 * 3_600_000);
    await phone.see(/^Today, Thu, Dec 10, /);
    await phone.page.reload();
    await phone.see(/^Today, Thu, Dec 10, /);
  },
);
