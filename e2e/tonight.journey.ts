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
  await phone.press('See what’s here, View');
  // What is found near the stops arrives meanwhile, above their list.
  const card = phone.control(/: show on the map$/).first();
  await phone.until('the monastery is in sight', async () => {
    const box = await card.boundingBox();
    return !!box && box.y > 0 && box.y + box.height < phone.page.viewportSize()!.height;
  });
  await phone.screenshot('greeted at a sight');
  await phone.press('2 other options');
  await phone.press('York House');
  await phone.press(/^York House,/);
  await phone.press('Stay here');
  await phone.see('Tonight: York House');
});
