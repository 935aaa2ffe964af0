import { journey } from './harness';
import { signInAs } from './signInAs';

journey('whoever stands at a sight is greeted there, and finds another hotel', async (phone) => {
  await signInAs(phone, 'maya');
  await phone.set.position({ latitude: 38.6979, longitude: -9.2068 });
  await phone.open('/my-trips');
  await phone
    .control(/^View Trip/)
    .first()
    .click();
  await phone.press(/^Today, /);
  await phone.see('You’re at Jerónimos Monastery');
  await phone.press(/^See what’s here/);
  // The stops below the day have hours too.
  await phone.page.waitForURL(/\/destination\//);
  await phone.see('Open now');
  await phone.screenshot('greeted at a sight');
  await phone.press('Back');
  await phone.press('2 other options');
  await phone.press('York House');
  await phone.press('Stay here');
  await phone.see('Overnight: York House');
});
