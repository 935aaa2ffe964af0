import { journey } from './harness';
import { signInAs } from './signInAs';

const INTRO = 'Hi, I’m Nuvi 👋';

journey(
  'a newcomer is shown around once, and again when they ask',
  async (phone) => {
    await phone.set.advance(800);
    await phone.see(INTRO);
    await phone.press('Let’s go');
    await phone.see('Tap to ask');
    await phone.press('Next');
    await phone.see(/^Live conversation, group and photo/);
    await phone.press('Next');
    await phone.see(/^Search and book activities/);
    await phone.press('Next');
    await phone.see('Like a trip');
    await phone.press('Next');
    await phone.see('Play the animation');
    await phone.press('Next');
    await phone.see('Clone it');
    await phone.press('Next');
    await phone.see('Share the trip with friends, or make your own trips public.');
    await phone.press('Next');
    await phone.see('Describe your trip');
    await phone.press('Next');
    await phone.see('Everything lands in My Trips');
    await phone.press('Back');
    await phone.see('Describe your trip');
    await phone.press('Next');
    await phone.see('Everything lands in My Trips');
    await phone.press('Done');
    await phone.seeNoMore('Everything lands in My Trips');
    await phone.type('Message', 'Rome');

    await signInAs(phone, 'maya');
    await phone.open('/my-trips');
    await phone.see('Lisbon');
    await phone.set.advance(800);
    await phone.see('Change your dates anytime');
    await phone.press('Skip');
    await phone.open('/my-trips');
    await phone.see('Lisbon');
    await phone.set.advance(2000);
    await phone.seeNoMore(INTRO);
    await phone.seeNoMore('Change your dates anytime');
    await phone.press('Tutorial');
    await phone.see('Change your dates anytime');
    const { featured_trips } = await (await fetch(`${phone.address}/api/featured_trips`)).json();
    await phone.set.link(`mobile://share/${featured_trips[0].preference.share_token}`);
    await phone.see('Add to My Trips');
    await phone.seeNoMore('Change your dates anytime');
  },
  { newcomer: true },
);

journey('the tabs, links from outside and the way back from nowhere', async (phone) => {
  let arrive = () => {};
  const arrived = new Promise<void>((done) => (arrive = done));
  await phone.page.route('**/index.*.js', (script) => arrived.then(() => script.continue()));
  // On a busy machine the tab has been loaded ahead by now.
  await phone.open();
  await phone.press('Explore');
  // Until the tab can be drawn, the screen before it stays, and stays of use.
  await phone.page.getByRole('textbox').click({ trial: true });
  arrive();
  await phone.see('7 days in Tokyo');
  await phone.press('My Trips');
  await phone.see('Sign in to see your trips');
  await phone.press('Plan');
  await phone.see('Where would you like to go?');

  const featured = await (await fetch(`${phone.address}/api/featured_trips`)).json();
  const [first, second] = featured.featured_trips;
  await phone.press('Personalize your trip');
  await phone.press('More');
  await phone.see('Activities & Adventures');
  await phone.set.link(`mobile://share/${second.preference.share_token}`);
  await phone.see(second.trip.name);
  await phone.seeNoMore('Activities & Adventures');
  await phone.set.link(`mobile://share/${first.preference.share_token}`, { launch: true });
  await phone.see(first.trip.name);
  await phone.set.link(`mobile://share/${second.preference.share_token}`);
  await phone.see(second.trip.name);

  await phone.open('/no/such/place');
  await phone.see('This screen doesn’t exist.');
  await phone.press('Go to home screen!');
  await phone.see('7 days in Tokyo');
  await phone.open(`/public-trip/${first.preference.share_token}`);
  await phone.press('Back');
  await phone.see('Hi, I’m Nuvi. Where to?');

  const ground = () =>
    phone.page.getByRole('tablist').evaluate((pill) => getComputedStyle(pill).backgroundColor);
  const light = await ground();
  await phone.page.emulateMedia({ colorScheme: 'dark' });
  await phone.until('the app turns dark with the phone', async () => (await ground()) !== light);
});

journey(
  'what another app opens lies in front of all else, which stays as it was',
  async (phone) => {
    const { featured_trips } = await (await fetch(`${phone.address}/api/featured_trips`)).json();
    const [{ preference, trip }] = featured_trips;
    const address = `${phone.address}/public_trips/${preference.share_token}`;
    await phone.type('Where would you like to go?', 'Ten days in Peru');
    await phone.set.share(`Look at this: ${address}`);
    await phone.see(trip.name);
    await phone.press('Back');
    await phone.press('Clear');

    await signInAs(phone, 'maya');
    await phone.open('/my-trips');
    await phone.pressFirst('View Trip');
    await phone.press('Check In');
    await phone.see('Hold for SOS');
    await phone.set.link(address);
    await phone.seeNoMore('Hold for SOS');
    await phone.see(trip.name);
  },
  { android: true },
);

journey('a screen that is opened while its scripts are on their way comes whole', async (phone) => {
  let arrive = () => {};
  const late = new Promise<void>((done) => (arrive = done));
  await phone.page.route(/\/shared\.\d+-/, (script) => late.then(() => script.continue()));
  // A page counts as loaded when its scripts are there, and these wait.
  await phone.page.reload({ waitUntil: 'commit' });
  await phone.press('My Trips');
  await phone.until('the own script of My Trips is there', () =>
    phone.page.evaluate(() =>
      performance.getEntriesByType('resource').some(({ name }) => /\/my-trips\.\d+-/.test(name)),
    ),
  );
  await phone.press('My Trips');
  arrive();
  await phone.see('Sign in to see your trips');
});

journey('a version that is too old has to be replaced', async (phone) => {
  const store = `${phone.address}/dev/store`;
  const body = { min_supported_version: '99.0', android_store_url: store };
  await phone.tell('misbehave', { match: '/api/app_update', status: 200, body });
  await phone.open('/plan');
  await phone.see('Update Required');
  await phone.page.keyboard.press('Escape');
  await phone.screenshot('forced update');
  const opened = phone.page.context().waitForEvent('page');
  await phone.press('Update');
  await (await opened).waitForURL(store);

  await phone.seeNoMore('Update Required');
  await phone.set.active(true);
  await phone.see('Update Required');
});

journey(
  'the shell reads from right to left in Arabic, and turns Japanese while a screen is open',
  async (phone) => {
    const startOf = async (tab: string) => (await phone.control(tab).boundingBox())?.x ?? NaN;
    const reads = (dir: string) =>
      phone.page.waitForFunction((wanted) => document.documentElement.dir === wanted, dir);
    await phone.see('إلى أين تودّ السفر؟');
    await reads('rtl');
    // From the first word on: nothing flashes up in English.
    const content = `new MutationObserver((_, seen) => {
      globalThis.firstWords = document.getElementById('root')?.innerText.trim();
      if (firstWords) seen.disconnect();
    }).observe(document, { childList: true, subtree: true })`;
    await phone.page.addInitScript({ content });
    await phone.open();
    const firstWords = await phone.page.evaluate<string>('firstWords');
    if (!/^[^a-z]*\p{Script=Arabic}/u.test(firstWords)) throw new Error(`First: ${firstWords}`);
    await phone.until(
      'the first tab stands where reading starts',
      async () => (await startOf('تخطيط')) > (await startOf('رحلاتي')),
    );

    await signInAs(phone, 'layla');
    await phone.open('/my-trips');
    await phone.see('عرض الرحلة');
    await phone.press('الجولة التعريفية');
    await phone.see('تواريخ قابلة للتغيير');
    await phone.press('تخطٍّ');

    await phone.press('الملف الشخصي');
    await phone.press(/^اللغة/);
    await phone.press(/日本語/);
    await phone.see('ログアウト');
    await reads('ltr');
    await phone.until(
      'the tabs turn with the language',
      async () => (await startOf('プラン')) < (await startOf('マイトリップ')),
    );
    await phone.press('マイトリップ');
    await phone.see('旅行を見る');
    await phone.press('探索');
    await phone.see('コミュニティのすてきな旅行を見つけましょう');

    await phone.open('/no/such/place');
    await phone.see('このページは存在しません。');
    await phone.press('ホームに戻る');
    await phone.see('コミュニティのすてきな旅行を見つけましょう');
  },
  { locale: 'ar' },
);
