import { journey } from './harness';

journey('a newcomer describes a trip, sees it planned and reads its days', async (phone) => {
  await phone.open();
  await phone.type('Describe your trip', '5 days in Lisbon with food and art, travelling with two kids');
  await phone.press('Plan my trip');
  await phone.see('5 days in Lisbon');
  await phone.see(/Belém/);
  await phone.screenshot('trip');
  await phone.press(/Belém/);
  await phone.see('Belém Tower');
  await phone.screenshot('day');
});
