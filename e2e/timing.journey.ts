import { journey } from './harness';
import { signInAs } from './signInAs';

const OWN_PLAN = `Lisbon, 12 to 15 June 2027
Day 1
10:00 LX Factory
12:30 Lunch at Time Out Market
17:00 Miradouro de Santa Luzia
18:30 Jerónimos Monastery
Day 2
10:00 São Jorge Castle
Day 3
10:00 National Tile Museum
Day 4
10:00 Lisbon Oceanarium`;

journey('a day with a closed museum is put right with one press', async (phone) => {
  await signInAs(phone, 'maya');
  await phone.open();
  await phone.type('Where would you like to go?', OWN_PLAN);
  await phone.press('Plan Trip');
  await phone.press('I Agree & Continue');
  await phone.see('Jerónimos Monastery: Closes at 18:00 · you arrive about 18:30');
  await phone.see('National Tile Museum: Closed that day');

  await phone.press(/^Details for Day 1/);
  await phone.press('Visit it earlier');
  await phone.see(/^Details for Stop 3: Jerónimos Monastery/);
  await phone.see('↑ Moved earlier');
  await phone.seeNoMore(/^Closes at 18:00/);
  await phone.set.advance(2500);
  await phone.see('Day 1 updated');
  await phone.see(/^14:20–/);

  await phone.press('Next');
  await phone.press(/^Next day/);
  await phone.press(/^Move to Day/);
  await phone.see('National Tile Museum is closed that day');
  await phone.see(/Best fit/);
  await phone.screenshot('stop move');
  await phone
    .control(/^Move to Day/)
    .last()
    .click();
  await phone.see(/^Moved to Day \d: National Tile Museum/);
  await phone.seeNoMore('Closed that day');
});
