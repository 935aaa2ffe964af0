import { series } from '../tools/series';
import { storedSecret } from '../tools/storedSecret';
import type { User } from '@/records/user';

const storedToken = storedSecret('auth_token');
const storedUser = storedSecret('user_data');
/** Who is signing out: until that is done, the next start of the app goes on with it. */
export const storedLeaver = storedSecret('leaver');
/** In their place, once somebody has signed in: only what they have left on the phone is still to go. */
export const LEFT = 'left';

// Every request asks for the token, so it is kept in memory. Undefined: not read yet.
let token: string | null | undefined;
let newest = 0;

// A write must not overtake the one before it, or a signed-out user comes back.
const write = series();

/** What requests are sent with from now on, whatever is stored. */
export function holdAuthToken(next: string | null): void {
  newest++;
  token = next;
}

/** For the next start. Requests go on with the token that they hold. */
async function storeAuthToken(next: string): Promise<void> {
  try {
    await write(() => storedToken.set(next));
  } catch (error) {
    console.error('Error saving auth token:', error);
    throw new Error('Failed to save authentication token', { cause: error });
  }
}

export async function getAuthToken(): Promise<string | null> {
  if (token !== undefined) return token;
  const before = newest;
  try {
    const stored = await storedToken.get();
    if (newest === before) token = stored;
  } catch (error) {
    console.error('Error getting auth token:', error);
  }
  return token ?? null;
}

export async function saveUserData(user: User): Promise<void> {
  try {
    await write(() => storedUser.set(JSON.stringify(user)));
  } catch (error) {
    console.error('Error saving user data:', error);
    throw new Error('Failed to save user data', { cause: error });
  }
}

export async function getUserData(): Promise<User | null> {
  try {
    const stored = await storedUser.get();
    return stored === null ? null : (JSON.parse(stored) as User);
  } catch (error) {
    console.error('Error getting user data:', error);
    return null;
  }
}

const removeToken = (): Promise<void> =>
  write(storedToken.remove).catch((error) => console.error('Error deleting auth token:', error));

export async function deleteAuthToken(): Promise<void> {
  holdAuthToken(null);
  await removeToken();
}

export async function deleteUserData(): Promise<void> {
  await write(storedUser.remove).catch((error) =>
    console.error('Error deleting user data:', error),
  );
}

/** The next start finds nobody. Requests go on with the token that they hold. */
export const clearStoredSession = async (): Promise<void> =>
  void (await Promise.all([removeToken(), deleteUserData()]));

export const clearAuthData = async (): Promise<void> =>
  void (await Promise.all([deleteAuthToken(), deleteUserData()]));

interface Session {
  token: string | null;
  user: User | null;
}

/**
 * Stores who has just signed in, or else what was there before. A token without a user starts
 * nothing: an app that is closed in between never shows one account with another's token.
 */
export async function storeSession(
  { token, user }: { token: string; user: User },
  former: Session,
): Promise<void> {
  try {
    if (user.id !== former.user?.id) await deleteUserData();
    await storeAuthToken(token);
    await saveUserData(user);
    if (await storedLeaver.get()) await storedLeaver.set(LEFT);
  } catch (error) {
    if (!former.token || !former.user) await clearAuthData();
    else
      await Promise.all([storeAuthToken(former.token), saveUserData(former.user)]).catch(
        deleteUserData,
      );
    throw error;
  }
}
