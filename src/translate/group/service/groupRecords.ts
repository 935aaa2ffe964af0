/*
 * Keeps what the phone remembers between groups: those it joined, the one it last hosted, hotspot
 * credentials, a nickname and the language to read in. Codes and passwords go through an encrypted
 * record, the rest through storedValue, and each value is checked again when it is read. Changes
 * to the recent groups read the list, alter it and write it back, so they share one queue. Load,
 * save, remove and clear calls log a failure and still resolve; forgetGroups lets it reach the
 * caller.
 */
import { isLanguageSupported, supportedLanguageOr } from '@/core/languages/languageCatalog';
import { getCurrentLocale } from '@/core/texts/texts';
import type { SecretName } from '@/core/tools/owners';
import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';
import { storedSecret } from '@/core/tools/storedSecret';
import { clock } from '@/platform/clock/clock';
import { cutText } from '../protocol/cutText';
import { formatManualCode, type JoinPayload } from '../protocol/joinPayload';
import { NICKNAME_MAX_LENGTH, SSID_MAX_LENGTH, WIFI_PASSWORD_MAX_LENGTH } from '../protocol/limits';
import { forgetUsedJoins } from './usedJoins';

export const RECENT_GROUPS_MAX = 5;

/** A group that this phone has joined. */
export interface RecentGroup {
  payload: JoinPayload;
  joinedAt: number;
  /** By which the guide's phone knows this one again: what it has said there stays its own. */
  phone?: string;
}

export interface HotspotCredentials {
  ssid: string;
  password?: string;
}

/** Hosted again with the same code and port, it finds its travellers by itself. */
export interface LastHostedGroup extends Partial<HotspotCredentials> {
  port: number;
  secret: string;
  name?: string;
  hostLanguage: string;
  savedAt: number;
}

type Fields = Record<string, unknown>;
const isObject = (value: unknown): value is Fields => typeof value === 'object' && value !== null;
const isText = (value: unknown): value is string => typeof value === 'string';
const isTextOrMissing = (value: unknown) => value === undefined || isText(value);

/** Nobody is kept from a group by its records: what fails is logged, and nothing is there. */
async function attempt<T, N>(what: string, run: () => Promise<T>, nothing: N): Promise<T | N> {
  try {
    // The await keeps a rejection inside the try; returning the bare promise would hand it to the
    // caller uncaught.
    return await run();
  } catch (error) {
    console.error(`[GroupTranslation] failed to ${what}:`, error);
    return nothing;
  }
}

/** Codes and passwords of networks are kept encrypted. */
function secretRecord<T>(name: SecretName, read: (stored: unknown) => T | null) {
  const stored = storedSecret(name);
  return {
    async get(): Promise<T | null> {
      // This read stays outside the try: a store that fails must reject, so that a change of the
      // list stops before it writes. Text that is there but can't be parsed gives null instead,
      // and may be overwritten.
      const text = await stored.get();
      try {
        return text === null ? null : read(JSON.parse(text));
      } catch (error) {
        console.error(`[GroupTranslation] "${name}" is damaged:`, error);
        return null;
      }
    },
    set: (value: T) => stored.set(JSON.stringify(value)),
    remove: stored.remove,
  };
}

/**
 * Two payloads with the same manual code count as one group, and the later save replaces the
 * earlier record.
 */
const recentGroupKey = (payload: JoinPayload): string => formatManualCode(payload);

/**
 * Entries are judged one by one, so a damaged one doesn't cost the rest of the list. The phone may
 * be missing: JSON leaves out a field that is undefined.
 */
function isRecentGroup(value: unknown): value is RecentGroup {
  if (!isObject(value) || typeof value.joinedAt !== 'number' || !isObject(value.payload))
    return false;
  const { v, ip, port, secret, hostLanguage } = value.payload;
  return (
    v === 1 &&
    typeof port === 'number' &&
    [ip, secret, hostLanguage].every(isText) &&
    isTextOrMissing(value.phone)
  );
}

const recentGroups = secretRecord('group_translate_recent_groups', (stored) =>
  Array.isArray(stored) ? stored.filter(isRecentGroup).slice(0, RECENT_GROUPS_MAX) : null,
);
/**
 * Without the queue, two saves at once could both read the old list, and the second write would
 * lose the first one's group.
 */
const changeInTurn = series();

/** A list that can't be read now is left as it is. */
const changeRecentGroups = (payload: JoinPayload, added: RecentGroup[]) =>
  changeInTurn(async () => {
    const key = recentGroupKey(payload);
    const others = ((await recentGroups.get()) ?? []).filter(
      (one) => recentGroupKey(one.payload) !== key,
    );
    // The added group comes first and the cut takes the oldest: with 5, 4, 3, 2, 1 stored, adding
    // 6 leaves 6, 5, 4, 3, 2. A removal adds nothing, so the list just loses its match.
    await recentGroups.set([...added, ...others].slice(0, RECENT_GROUPS_MAX));
  });

/** The newest first. One that was left a moment ago may still be on its way to the store. */
export const loadRecentGroups = (): Promise<RecentGroup[]> =>
  attempt('load recent groups', async () => (await changeInTurn(recentGroups.get)) ?? [], []);

export const saveRecentGroup = (payload: JoinPayload, phone?: string): Promise<void> =>
  attempt(
    'save recent group',
    () => changeRecentGroups(payload, [{ payload, joinedAt: clock.now(), phone }]),
    undefined,
  );

export const removeRecentGroup = (payload: JoinPayload): Promise<void> =>
  attempt('remove recent group', () => changeRecentGroups(payload, []), undefined);

/**
 * Trimmed before it is cut, so leading blanks use up none of the length. An empty result becomes
 * null, which the save turns into a removal.
 */
const asNickname = (name: unknown) =>
  (isText(name) && cutText(name.trim(), NICKNAME_MAX_LENGTH)) || null;
const nickname = storedValue({ key: 'group_translate_nickname', read: asNickname });

export const loadNickname = (): Promise<string | null> =>
  attempt('load nickname', nickname.get, null);

export const saveNickname = (name: string | null): Promise<void> => {
  const kept = asNickname(name);
  const save = () => (kept ? nickname.set(kept) : nickname.remove());
  return attempt('save nickname', save, undefined);
};

const travelerLanguage = storedValue({
  key: 'group_translate_traveler_language',
  // Checked at reading, because a language that was saved may no longer be offered. With null,
  // joinGroup stays with the language it was given.
  read: (code) => (isText(code) && isLanguageSupported(code) ? code : null),
});

/** In which this phone reads in the groups of others. */
export const loadTravelerLanguage = (): Promise<string | null> =>
  attempt('load the traveler language', travelerLanguage.get, null);

export const saveTravelerLanguage = (code: string): Promise<void> =>
  attempt('save the traveler language', () => travelerLanguage.set(code), undefined);

function asCredentials(stored: unknown): HotspotCredentials | null {
  if (!isObject(stored) || !isText(stored.ssid) || !stored.ssid.trim()) return null;
  const { ssid, password } = stored;
  // A missing or empty password adds no field: spreading false or an empty string puts nothing
  // into the object.
  return {
    ssid: ssid.slice(0, SSID_MAX_LENGTH),
    ...(isText(password) && password && { password: password.slice(0, WIFI_PASSWORD_MAX_LENGTH) }),
  };
}
const hotspot = secretRecord('group_translate_hotspot_credentials', asCredentials);

/** Of this phone's own hotspot, as the guide has typed them. */
export const loadHotspotCredentials = (): Promise<HotspotCredentials | null> =>
  attempt('load hotspot credentials', hotspot.get, null);

export const saveHotspotCredentials = (typed: HotspotCredentials | null): Promise<void> => {
  // The name is trimmed here, since asCredentials tests for blanks but keeps the spaces. Null or a
  // blank name ends in a removal.
  const kept = typed && asCredentials({ ...typed, ssid: typed.ssid.trim() });
  const save = () => (kept ? hotspot.set(kept) : hotspot.remove());
  return attempt('save hotspot credentials', save, undefined);
};

function asHosted(stored: unknown): LastHostedGroup | null {
  if (!isObject(stored)) return null;
  const { port, secret, hostLanguage, savedAt, name, ssid, password } = stored;
  const isWhole =
    [port, savedAt].every((value) => typeof value === 'number') &&
    [secret, hostLanguage].every(isText) &&
    [name, ssid, password].every(isTextOrMissing);
  // A record with an empty secret counts as none. The object is passed on as it was stored, so
  // fields that are not checked here stay in it.
  return isWhole && secret ? (stored as unknown as LastHostedGroup) : null;
}
const lastHosted = secretRecord('group_translate_last_hosted_group', asHosted);

export const loadLastHostedGroup = (): Promise<LastHostedGroup | null> =>
  attempt(
    'load last hosted group',
    async () => {
      const group = await lastHosted.get();
      if (!group) return null;
      // The app may have offered more languages when it was hosted.
      const appLanguage = getCurrentLocale();
      // Changed in the answer, not in the store: the saved language stays and is judged again at
      // the next load.
      return { ...group, hostLanguage: supportedLanguageOr(group.hostLanguage, { appLanguage }) };
    },
    null,
  );

export const saveLastHostedGroup = (group: Omit<LastHostedGroup, 'savedAt'>): Promise<void> => {
  // Without a numeric savedAt, asHosted would refuse the record at the next load.
  const save = () => lastHosted.set({ ...group, savedAt: clock.now() });
  return attempt('save last hosted group', save, undefined);
};

export const clearLastHostedGroup = (): Promise<void> =>
  attempt(
    'clear last hosted group',
    () => Promise.all([lastHosted.remove(), forgetUsedJoins()]),
    undefined,
  ).then(() => undefined);

/** The phone is somebody else's from now on. */
export async function forgetGroups(): Promise<void> {
  // Goes through the same queue as the changes, so a save that is still running can't write the
  // list back after it was removed.
  await changeInTurn(recentGroups.remove);
  await Promise.all([hotspot.remove(), lastHosted.remove(), forgetUsedJoins()]);
}
