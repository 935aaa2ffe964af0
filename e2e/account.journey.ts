import { journey } from './harness';
import type { Phone } from './phone';
import { expire, signInAs, type Sample } from './signInAs';

/** The backend is told to fail. */
const FAILING = { expectedErrors: [/status of 503/] };

async function openProfile(phone: Phone, name: Sample): Promise<void> {
  await signInAs(phone, name);
  await phone.open();
  await phone.press(/^(Profile|Profil)$/);
}

journey(
  'the language and the currency follow at once, and are kept',
  async (phone) => {
    await openProfile(phone, 'maya');
    await phone.see('Maya Lindqvist');
    await phone.screenshot('account profile');

    await phone.press(/^Currency/);
    await phone.press(/\(JPY\)/);
    await phone.see('JPY');
    await phone.tell('misbehave', { match: '/change_locale', status: 503, body: {}, times: 1 });
    await phone.press(/^Language/);
    await phone.press(/Deutsch/);
    await phone.see(/isn’t working properly/);
    await phone.press('OK');
    await phone.press(/^Language/);
    await phone.press(/Deutsch/);
    await phone.see('Abmelden');
    await phone.see('Reisen');

    await phone.press(/^Sprache\b/);
    await phone.press(/العربية/);
    await phone.page.waitForFunction(() => document.documentElement.dir === 'rtl');
    await phone.see('تسجيل الخروج');
    await phone.see('JPY');
    await phone.screenshot('account profile arabic');
    await phone.open('/profile');
    await phone.see('تسجيل الخروج');
    await phone.see('JPY');
  },
  FAILING,
);

journey(
  'notifications open their screens, and count until they are read',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.open();
    await phone.press(/^Notifications, \d+ unread$/);
    await phone.see('Mark all as read');
    await phone.screenshot('account inbox');
    await phone.press(/^New, Your trip is ready, 3 days in Paris/);
    await phone.see(/Louvre|Orsay/);

    await phone.open();
    await phone.press(/^Notifications, \d+ unread$/);
    await phone.tell('misbehave', {
      match: '/api/mobile/notifications/read_all',
      status: 503,
      body: {},
      times: 1,
    });
    await phone.press('Mark all as read');
    await phone.press('Mark all as read');
    await phone.seeNoMore('Mark all as read');
    await phone.press('Back');
    await phone.see('4 days in Lisbon');

    await phone.set.push({ screen: 'plan', query: 'Kyoto in May' }, { tapped: true });
    await phone.page.getByRole('textbox').and(phone.page.getByText('Kyoto in May')).waitFor();
  },
  FAILING,
);

journey('a session that has ended says so', async (phone) => {
  await openProfile(phone, 'maya');
  await phone.see('Maya Lindqvist');
  await expire(phone, '/profile');
  await phone.see('Continue with Google');
});

journey('a photo becomes the traveller’s picture, and can be taken away', async (phone) => {
  await openProfile(phone, 'maya');
  const choose = async () => {
    await phone.press('Change Photo');
    const chooser = phone.page.waitForEvent('filechooser');
    await phone.press('Choose from Library');
    await (await chooser).setFiles('e2e/pictures/sign.jpg');
    await phone.see('Crop Photo');
  };
  await choose();
  await phone.press('Cancel');
  await phone.seeNoMore('Crop Photo');
  await choose();
  await phone.press('1.5x');
  const stage = (await phone.page.getByTestId('crop-stage').boundingBox())!;
  await phone.page.mouse.move(stage.x + 200, stage.y + 200);
  await phone.page.mouse.down();
  await phone.page.mouse.move(stage.x + 120, stage.y + 160, { steps: 5 });
  await phone.page.mouse.up();
  await phone.screenshot('account crop');
  await phone.tell('misbehave', { match: '/api/mobile/auth/avatar', status: 422, body: {} });
  await phone.press('Save');
  await phone.see(/^Failed to upload/);
  await phone.behave();
  await phone.press('Try again');
  // It can be painted at once.
  await phone.see('Choose Avatar Style');
  await phone.press('Anime, Create');
  await phone.letPass(30_000);
  await phone.see('Anime: view full screen');
  await phone.press('Anime');
  await phone.until(
    'the account shows the painting',
    async () => (await phone.page.locator('[aria-pressed=true]', { hasText: 'Anime' }).count()) > 0,
  );
  await phone.screenshot('painted portraits');
  await phone.press('Original');
  await phone.until(
    'the account shows the photo again',
    async () =>
      (await phone.page.locator('[aria-pressed=true]', { hasText: 'Original' }).count()) > 0,
  );
  await phone.page.keyboard.press('Escape');
  await phone.seeNoMore(/ left this month/);
  const portrait = phone.page.locator('img[src*="/pictures/portrait/"]');
  await phone.until('the picture is shown', async () => (await portrait.count()) > 0);
  const size = () => portrait.first().evaluate((image: HTMLImageElement) => image.naturalWidth);
  await phone.until('it has come', async () => (await size()) === 500);
  await phone.screenshot('account picture');

  await phone.press('Change Photo');
  await phone.press('Remove');
  await phone.confirm('Remove');
  await phone.see('Avatar removed successfully!');
  await phone.press('OK');
  await phone.until('the initials are back', async () => (await portrait.count()) === 0);
});

journey(
  'an account is deleted, and taken back in time',
  async (phone) => {
    const signIn = async () => {
      await phone.press('Profile');
      await phone.continueWithGoogle('Maya');
    };
    await signIn();
    await phone.press('Delete account');
    await phone.see('What is deleted');
    await phone.screenshot('account deletion');
    await phone.press('Delete my account');
    await phone.press('Delete');
    await phone.see('Your account will be deleted');
    await phone.press('OK');
    await phone.see(/Where to\?$/);

    await signIn();
    const refusal = { success: false, error: 'We’re still at it, try again in a minute' };
    await phone.tell('misbehave', {
      match: '/api/mobile/auth/cancel_deletion',
      status: 200,
      body: refusal,
      times: 1,
    });
    await phone.see(/^Changed your mind/);
    await phone.screenshot('account back in time');
    await phone.confirm('Keep my account');
    await phone.see(refusal.error);
    await phone.press('OK');
    await phone.press('Keep my account');
    await phone.confirm('Keep my account');
    await phone.see('Your account stays');
    await phone.press('OK');
    await phone.see('Delete account');

    await phone.press('Sign out');
    await phone.confirm('Sign out');
    await phone.see(/Where to\?$/);
    await phone.press('Profile');
    await phone.see('Continue with Google');
  },
  { android: true },
);
