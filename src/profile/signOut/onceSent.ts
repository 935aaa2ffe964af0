import { storedValue } from '@/core/tools/stored';

/** Whether the traveller has chosen to be signed out as soon as all is sent. */
export const onceSent = storedValue({
  key: 'sign_out_once_sent',
  read: (stored) => stored === true || null,
});
