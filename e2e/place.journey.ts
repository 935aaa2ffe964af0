import { journey } from './harness';

journey('a stop of a day shows what there is to know of it, and its photos', async (phone) => {
  await phone.type('Where would you like to go?', '2 days in Lisbon');
  await phone.press('Plan Trip');
  await phone.press(/^Details for Day 1/);
  await phone.press(/^Details for Stop 2/);
  const photo = phone.control(/: Photo 2 of 4$/).nth(1);
  const isInSight = async () => {
    const box = await photo.boundingBox();
    return !!box && box.y > 0 && box.y + box.height < phone.page.viewportSize()!.height;
  };
  await phone.until('the card of the second stop is in sight', isInSight);
  const name = (await photo.getAttribute('aria-label'))!.replace(/: Photo.*/, '');
  await phone.press(`Read more about ${name}`);
  await phone.see('Ways to explore');
  await phone.screenshot('stop card');

  await photo.click();
  await phone.see('2 / 4');
  // The page behind it has one of its own.
  const viewer = phone.page.getByRole('dialog', { name: 'Photos' });
  await viewer.getByRole('button', { name: 'Next' }).click();
  await phone.see('3 / 4');
  await phone.screenshot('photo viewer');
  await phone.press('Close');
  await phone.seeNoMore('3 / 4');
  await photo.click();
  await phone.see('2 / 4');
  await phone.page.keyboard.press('Escape');
  await phone.seeNoMore('2 / 4');
  await phone.until('the card is in sight again', isInSight);

  await phone.press(`Share: ${name}`);
  await phone.see('QR code of this place');
  await phone.screenshot('shared stop');
});

journey('somebody without an account opens a place that was shared', async (phone) => {
  // Its trips are there once somebody has looked at the featured ones.
  await phone.press('Explore');
  await phone.see(/^5 days in Lisbon/);
  await phone.open('/destination/place-16001?focus=comments');
  await phone.see('Jerónimos Monastery');
  await phone.see(/^(Open|Closed) now$/);
  const comments = phone.control(/comments$/);
  await phone.until('the comments are in sight', async () => {
    const box = await comments.boundingBox();
    return !!box && box.y < 300;
  });
  await phone.screenshot('comments of a shared place');
  await phone.press(/^5 days in Lisbon/);
  await phone.see(/^Details for Day 1/);
  await phone.open('/destination/..%2Fusers');
  await phone.see('Destination not found');
  await phone.press('Back');
  await phone.seeNoMore('Destination not found');
});
