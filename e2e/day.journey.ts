import { journey } from './harness';

journey('a traveller steps through the days of a trip to its last one', async (phone) => {
  await phone.type('Describe your trip', '4 days in Lisbon with food and art');
  await phone.press('Plan my trip');
  await phone.see('4 days in Lisbon');
  await phone.press(/^Details for Day 1/);
  await phone.see('Day 1 of 4');
  await phone.screenshot('day');
  await phone.press('Next');
  await phone.see('Day 2 of 4');
  await phone.press(/^Next day/);
  await phone.see('Day 3 of 4');
  await phone.press(/^Next day/);
  await phone.see('Day 4 of 4');
  await phone.screenshot('last day');
});
