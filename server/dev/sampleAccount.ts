import { accountsOf } from '../accounts/accounts';
import type { Account, Backend } from '../core/backend';
import { dateAfter } from '../trips/dates';
import { deskOf } from '../trips/tripDesk';
import samples from './sampleAccounts.json';

type SampleName = keyof typeof samples;

const A_WHILE = 6 * 60 * 60 * 1000;

export const isSample = (name: unknown): name is SampleName =>
  typeof name === 'string' && Object.hasOwn(samples, name);

/**
 * An account with trips around today. Each day has accounts of its own, since yesterday's trips
 * would no longer be under way.
 */
export function sampleAccount(backend: Backend, name: SampleName, today: string): Account {
  const { now } = backend;
  const accounts = accountsOf(backend);
  const desk = deskOf(backend);
  const { trips, email, full_name, ...settings } = samples[name];
  const account = accounts.signIn('sample', {
    subject: `${name} ${today}`,
    email,
    name: full_name,
  });
  if (account.user.tier) return account;

  for (const { query, starts_in, days, ...more } of trips) {
    const from = dateAfter(today, starts_in);
    const request = {
      query: `${from} to ${dateAfter(from, days - 1)}: ${query}`,
      focusTags: [],
      today,
      locale: settings.preferred_language,
    };
    desk.start(request, account.id, { more, begun: now() - A_WHILE });
  }
  desk.finishDue();
  return accounts.update(account.id, { ...settings, tier: 'premium' });
}
