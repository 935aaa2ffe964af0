import { clock } from './clock';

test('who sets the phone’s clock back waits no longer, and finds the new date', async () => {
  const ran: string[] = [];
  clock.after(1000, () => ran.push('after'));
  const end = clock.every(600, () => ran.push('every'));
  const [date, running] = [clock.now(), clock.running()];
  const setBack = date - 3_600_000;
  jest.spyOn(Date, 'now').mockReturnValue(setBack);
  await clock.advance(1000);
  end();
  expect(ran).toEqual(['every', 'after']);
  expect(clock.now()).toBeLessThan(date);
  expect(clock.running() - running).toBeGreaterThanOrEqual(1000);
});
