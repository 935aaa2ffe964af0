import { journey } from './harness';

journey('an assistant comes to the phone, also when its download breaks off', async (phone) => {
  await phone.open('/profile');
  await phone.press('Continue as guest');
  await phone.press(/^Offline assistant/);
  await phone.see('What you ask it stays on this phone.');
  await phone.tell('misbehave', { match: '/models/', bytesPerSecond: 20_000 });
  await phone.press(/^Download Nuvi/);
  await phone.see(/^Downloading · [1-9]/);
  // The app ends in the middle.
  await phone.open('/profile');
  await phone.press(/^Offline assistant/);
  await phone.see(/^Stopped at/);
  await phone.behave();
  await phone.press('Resume');
  await phone.see('Nuvi answers when there’s no signal.');
  await phone.screenshot('assistant ready');

  await phone.press('Delete Nuvi');
  await phone.see(/^This frees/);
  await phone.page.getByRole('button', { name: 'Delete Nuvi' }).last().click();
  await phone.see(/answers you without a signal/);
});
