import { journey } from './harness';
import { signInAs } from './signInAs';

journey('tmp a day is shared', async (phone) => {
  await signInAs(phone, 'maya');
  await phone.open('/my-trips');
  await phone.page.getByRole('button', { name: 'View Trip' }).last().click();
  await phone.press('Fly along the route');
  await phone.press(/^Switch day/);
  await phone.press(/^Day 2 · /);
  await phone.press('Pause');
  await phone.press('Share');
  await phone.see('Scan to view trip');
  await phone.screenshot('tmp day share');
  const link = await phone.page
    .getByText(/social_share/)
    .first()
    .innerText();
  console.log('LINK', link);
  const friend = await phone.another();
  await friend.open(link.replace(/^https?:\/\/[^/]+/, ''));
  await friend.see(/^Day/);
  await friend.set.advance(4000);
  await friend.screenshot('tmp day film');
  console.log('AT', friend.page.url());
  await friend.press('View');
  await friend.see('Add to My Trips');
  await friend.screenshot('tmp day trip');
});
