import type { Person } from './accounts';

/**
 * The local backend knows no real provider. "local:{email}:{name}" signs in as that person; the
 * codes of Huawei and WeChat may be anything else too and then mean one traveller a provider.
 */
export function standInPerson(provider: string, proof: string): Person | null {
  const [, email, name] = /^local:([^:\s]+@[^:\s]+):(.+)$/.exec(proof) ?? [];
  if (email) return { subject: email.toLowerCase(), email, name };
  if (!proof || provider === 'google') return null;
  const title = provider === 'wechat' ? 'WeChat' : 'Huawei';
  return { subject: 'traveller', email: null, name: `${title} Traveller` };
}
