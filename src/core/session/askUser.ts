import { deviceLocaleHeaders } from '../client/deviceLocale';
import { tripApi } from '../client/tripApi';
import type { User } from '@/records/user';

/** Whose token this is. The backend learns on the way where the traveller's phone is. */
export async function askUser(token: string): Promise<User | null> {
  const answer = await tripApi.request<{ success?: boolean; user?: User } | null>(
    '/api/mobile/auth/me',
    { authToken: token, headers: deviceLocaleHeaders(), timeoutMs: 15_000 },
  );
  return answer?.success === true ? (answer.user ?? null) : null;
}
