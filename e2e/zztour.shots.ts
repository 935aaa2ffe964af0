import { journey } from './harness';
for (const [name, options] of Object.entries({ light: {}, dark: { dark: true }, ar: { locale: 'ar' }, tablet: { tablet: true }, ja: {locale:'ja'}, motion: {motion: true} })) {
  journey(name, async (phone) => {
    await phone.set.advance(900);
    const dialog = phone.page.getByRole('alertdialog');
    await dialog.waitFor();
    await phone.page.waitForTimeout(500);
    await phone.screenshot(`t-${name}-0`);
    for (let i = 1; i < 4; i++) {
      await dialog.getByRole('button').last().click();
      await phone.page.waitForTimeout(2000);
      await phone.screenshot(`t-${name}-${i}`);
    }
  }, { newcomer: true, ...options });
}
