import { journey } from './harness';
for (const [name, options] of Object.entries({ ar: { locale: 'ar' }, tablet: { tablet: true, dark: true } })) {
  journey(name, async (phone) => {
    await phone.set.advance(900);
    const dialog = phone.page.getByRole('alertdialog');
    await dialog.waitFor();
    await phone.screenshot(`t-${name}-0`);
    for (let i = 1; i < 4; i++) {
      await dialog.getByRole('button').last().click();
      await phone.page.waitForTimeout(2000);
      await phone.screenshot(`t-${name}-${i}`);
    }
  }, { newcomer: true, ...options });
}
