import type { AnyPhone } from './anyPhone';
import { journey } from './harness';
import { type Phone, answerProvider } from './phone';

const POLL_MS = 2500;
const TRIP = '2 days in Lisbon';

async function plan(phone: AnyPhone, request: string): Promise<void> {
  await phone.press('Plan');
  await phone.type('Where would you like to go?', request);
  await phone.press('Plan Trip');
}

journey('a trip planned before anybody signed in is in the account afterwards', async (phone) => {
  await plan(phone, TRIP);
  await phone.see(/Belém|Alfama|Baixa/);
  await phone.open('/my-trips');
  await phone.see('Sign in to see your trips');
  await phone.screenshot('signIn panel');

  await phone.offline();
  await phone.press('Continue as guest');
  await phone.see(/^Network connection failed/);
  await phone.online();
  await phone.press('Continue with Google');
  await answerProvider(phone, 'Cancel');
  await phone.press('Continue with Google');
  await answerProvider(phone, 'Let it fail');
  await phone.see('An error occurred during sign-in');
  await phone.press('OK');
  const refusal = { success: false, error: 'This account is closed' };
  await phone.tell('misbehave', { match: '/users/auth', status: 403, body: refusal, times: 1 });
  await phone.continueWithGoogle('Maya');
  await phone.see('This account is closed');
  await phone.press('OK');
  await phone.see('Sign in to see your trips');

  await phone.continueWithGoogle('Maya');
  await phone.see(TRIP);
  await phone.open('/my-trips');
  await phone.see(TRIP);
});

journey(
  'all trips planned before signing in come along, also when the app is closed meanwhile',
  async (phone) => {
    for (const request of [TRIP, '2 days in Porto']) {
      const taken = phone.page.waitForResponse(
        (answer) => answer.request().method() === 'POST' && /\/trips\b/.test(answer.url()),
      );
      await plan(phone, request);
      await (await taken).finished();
      await phone.press('My Trips');
      await phone.see(request);
      await phone.open('/my-trips');
    }
    await phone.see(TRIP);
    await phone.screenshot('signIn planned trips');
    await phone.letPlan();
    await phone.continueWithGoogle('Noah');
    await phone.seeNoMore('Continue with Google');
    await phone.open('/my-trips');
    await phone.see(TRIP);
    await phone.see('2 days in Porto');
  },
  { plansOnCall: true },
);

journey(
  'who signs in while the trip is planned finds it in the account',
  async (phone) => {
    await plan(phone, TRIP);
    await phone.press('Profile');
    await phone.continueWithGoogle('Noah');
    await phone.see('Noah');
    await phone.letPlan();
    await phone.see(/Belém|Alfama|Baixa/);
    await phone.open('/my-trips');
    await phone.see(TRIP);
  },
  { android: true, plansOnCall: true },
);

journey('another phone confirms the code that WeChat shows', async (phone) => {
  const nextCode = async () => {
    const answer = await phone.page.waitForResponse(/\/wechat\/qr_code$/);
    return (await answer.json()).session_token as string;
  };
  const settle = async (session_token: string, outcome: string) => {
    await phone.see('QR code for WeChat');
    await phone.tell('qr', { session_token, outcome });
    await phone.set.advance(POLL_MS);
  };

  await phone.open('/my-trips');
  const [first] = await Promise.all([nextCode(), phone.press('Continue with WeChat')]);
  await phone.see('QR code for WeChat');
  await phone.screenshot('signIn wechat');
  await settle(first, 'expired');
  const [second] = await Promise.all([nextCode(), phone.press(/^Code expired/)]);
  await settle(second, 'authenticated');
  await phone.seeNoMore('Sign in with WeChat');
  await phone.seeNoMore('Sign in to see your trips');
});

const LIMIT = 'You have planned 10 trips as a guest. Sign in to plan more.';

/** Plans a trip as a guest and then meets a limit that an account lifts. */
async function reachGuestLimit(phone: Phone): Promise<void> {
  await phone.open('/my-trips');
  await phone.press('Continue as guest');
  await phone.seeNoMore('Continue as guest');
  await plan(phone, TRIP);
  await phone.press('I Agree & Continue');
  await phone.see(/Belém|Alfama|Baixa/);
  await phone.open('/plan');
  const body = { error: LIMIT, upgrade_required: true };
  await phone.tell('misbehave', { match: '/trips', method: 'POST', status: 422, body, times: 1 });
  await plan(phone, 'A weekend in Porto');
  await phone.see(LIMIT);
  await phone.press('Sign in');
}

journey('a guest signs in and takes the trips along', async (phone) => {
  await reachGuestLimit(phone);
  await phone.screenshot('signIn sheet');
  await phone.continueWithGoogle('Noah');
  // What the guest was refused is planned for the account, once that has agreed.
  await phone.press('I Agree & Continue');
  await phone.see(/Ribeira/);
  await phone.open('/my-trips');
  await phone.see(TRIP);
});

journey('an account without room says that the guest’s trips are still there', async (phone) => {
  await reachGuestLimit(phone);
  const message = 'Your account has no room for the trip that you planned as a guest.';
  const { token, user } = await phone.tell('sample', { name: 'noah' });
  const guest_link = { outcome: 'merge_blocked', message, guest_consumed: false };
  const body = { success: true, token, user, guest_link };
  await phone.tell('misbehave', { match: '/users/auth', status: 200, body, times: 1 });
  await phone.continueWithGoogle('Noah');
  await phone.see(message);
  await phone.screenshot('signIn merge blocked');
  await phone.press(/^(OK|حسنًا)$/);
});

journey(
  'a guest who closes the sign-in stays on the page, until they press what needs an account',
  async (phone) => {
    const reason = 'Sign in with an account to continue';
    await phone.open('/my-trips');
    await phone.press('Continue as guest');
    await phone.seeNoMore('Continue as guest');
    const body = { requires_account: true };
    await phone.tell('misbehave', { match: '/api/mobile/agency_', status: 403, body });
    await phone.press('Profile');
    await phone.see(reason);
    await phone.press('Back');
    // The page asks for its lists again meanwhile.
    await phone.press('Currency');
    await phone.press(/CHF/);
    await phone.see('CHF');
    await phone.press('Invite your travel agency');
    await phone.see(reason);
  },
  { android: true },
);
