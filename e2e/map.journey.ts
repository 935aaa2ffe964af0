import { journey } from './harness';

journey(
  'the map names its stops, answers to a press and draws the route offline',
  async (phone) => {
    await phone.type('Where would you like to go?', '5 days in Lisbon with food and art');
    await phone.press('Plan Trip');
    await phone.see(/^Day 2: /);

    await phone.offline();
    await phone.press('Open the map full screen');
    await phone.see('Your route, without the map');
    await phone.press(/^Day 5: /);
    await phone.screenshot('map offline');
    await phone.press('Close the map');

    await phone.online();
    await phone.press('Open the map full screen');
    await phone.press(/^Day 2: /);
    await phone.press('Show the whole route');
    await phone.screenshot('map full screen');
  },
);
