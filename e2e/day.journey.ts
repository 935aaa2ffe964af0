import { journey } from './harness';

journey('a traveller reads a trip day by day, and again without a network', async (phone) => {
  await phone.type('Where would you like to go?', '4 days in Lisbon with food and art');
  await phone.press('Plan Trip');
  await phone.press(/^Details for Day 1/);
  await phone.see('Day 1 of 4');
  await phone.press('Hour by hour');
  await phone.see(/^\d\d:\d\d–/);
  await phone.press('Next');
  await phone.see('Day 2 of 4');
  await phone.press(/^Next day/);
  await phone.see('Day 3 of 4');
  await phone.press(/^Next day/);
  await phone.see('Day 4 of 4');
  await phone.press('Show stops as a list');
  await phone.press(/^Details for Stop 1/);
  await phone.see(/^1\. /);
  await phone.screenshot('last day');

  await phone.press('Back');
  await phone.press('More actions');
  await phone.press('Save for offline use');
  await phone.press('Download the trip');
  await phone.see('Saved on this phone');
  await phone.press('OK');
  await phone.press(/^Details for Day 3/);
  await phone.see('Day 3 of 4');
  await phone.offline();
  await phone.page.reload();
  await phone.see(/looking at the copy on your phone/);
  await phone.press(/^Next day/);
  await phone.see('Day 4 of 4');
  await phone.screenshot('last day offline');
});

journey('a link to a day that is gone leads to its trip', async (phone) => {
  await phone.type('Where would you like to go?', '2 days in Rome');
  await phone.press('Plan Trip');
  await phone.see(/^Details for Day 1/);
  const [, kind, id] = /\/(trip|user-trip)\/(\d+)/.exec(phone.page.url()) ?? [];
  await phone.open(`/day/999999?tripId=${id}&tripType=${kind.replace('-', '_')}`);
  await phone.see('Day itinerary not found');
  await phone.screenshot('day not found');
  await phone.press('Open the trip');
  await phone.see(/^Details for Day 1/);
  await phone.open('/day/nonsense');
  await phone.see('Day itinerary not found');
});
