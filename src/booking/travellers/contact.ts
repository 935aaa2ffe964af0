import { withPlainDigits } from '@/wording/plainDigits';

/** "eve@example.com" */
export const isEmail = (typed: string): boolean =>
  /^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/.test(typed.trim());

/** Arabic and wide digits as those from 0 to 9. */
export const plainPhoneNumber = (typed: string): string =>
  withPlainDigits(typed.normalize('NFKC')).trim();

/** Whatever signs stand between its digits. */
export const isPhoneNumber = (typed: string): boolean =>
  /^\d{7,15}$/.test(plainPhoneNumber(typed).replace(/[^\p{L}\d]/gu, ''));
