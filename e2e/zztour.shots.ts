import { journey } from './harness';
import { signInAs } from './signInAs';
for (const [name, options] of Object.entries({ light: {}, dark: { dark: true } })) {
  journey(name, async (phone) => {
    await signInAs(phone, 'maya');
    await phone.open('/my-trips');
    const dialog = phone.page.getByRole('alertdialog');
    await phone.page.waitForTimeout(1500);
    const help = phone.control(/^(Tutorial|الجولة التعريفية)$/);
    await help.click();
    await dialog.waitFor();
    for (let i = 0; i < 5; i++) {
      await phone.page.waitForTimeout(500);
      await phone.screenshot(`m-${name}-${i}`);
      if (i < 4) await dialog.getByRole('button').last().click();
    }
  }, options);
}
