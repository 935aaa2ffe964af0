import { openAddress } from '@/platform/sharing/openAddress';
import { withPlainDigits } from '@/wording/plainDigits';

/** Addresses come from trips, places and other people, so only those of web pages are opened. */
export function webAddress(address: string): string | null {
  try {
    const url = new URL(address.trim());
    return url.protocol === 'https:' || url.protocol === 'http:' ? url.href : null;
  } catch {
    return null;
  }
}

/** Answers whether something was opened. */
export async function openLink(address: string): Promise<boolean> {
  const safe = webAddress(address);
  if (!safe) return false;
  return openAddress(safe).then(
    () => true,
    () => false,
  );
}

/** Opens a chat with a phone number, with a text ready to be sent. */
export function whatsappUrl(phone: string, text = ''): string {
  const query = text && `?text=${encodeURIComponent(text)}`;
  return `https://wa.me/${withPlainDigits(phone).replace(/\D/g, '')}${query}`;
}

/** Answers false where the phone has no mail app. */
export async function openMail(to: string, subject = '', body = ''): Promise<boolean> {
  const address = `mailto:${encodeURIComponent(to).replace('%40', '@')}`;
  const words = Object.entries({ subject, body })
    .filter(([, text]) => text)
    .map(([name, text]) => `${name}=${encodeURIComponent(text)}`)
    .join('&');
  return openAddress(words ? `${address}?${words}` : address).then(
    () => true,
    () => false,
  );
}

/** Leaves the number in the phone's dialler. Answers false where there is none. */
export const openPhone = (number: string): Promise<boolean> =>
  openAddress(`tel:${encodeURI(withPlainDigits(number)).replaceAll('#', '%23')}`).then(
    () => true,
    () => false,
  );
