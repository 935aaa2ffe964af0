/*
 * Finds the country the traveller is in and puts its tipping customs into words.
 * getUserCountryCode yields a code, generateTippingInfo turns a code into a TippingInfo in the
 * reader's language, and formatTippingInfoText makes one line of that. The customs come from a
 * table that holds the share and the names of notes, while the sentences stand in tippingTexts.
 * The last country found is shared by all callers for an hour.
 */
import { getApproximateLocation } from '@/core/location/ipLocation';
import { type LocaleCode, spokenLocale } from '@/core/texts/locales';
import { getCurrentLocale } from '@/core/texts/texts';
import { textsIn } from '@/core/texts/useTexts';
import { clock } from '@/platform/clock/clock';
import { countryHere } from '@/translate/lines/countryHere';

import type { TippingInfo } from '../../kept/pictureResult.types';
import names from './countryNames.json';
import tippingByCountry from './tippingByCountry.json';
import { tippingTexts } from './tippingTexts';

const HOUR_MS = 3_600_000;

/**
 * Turns a key such as "tipping.x" into "x" and drops keys without that prefix, so a note in Custom
 * has to exist in tippingTexts.
 */
type NoteOf<K> = K extends `tipping.${infer Name}` ? Name : never;

interface Custom {
  necessary: TippingInfo['necessary'];
  /** "10%" */
  share: string;
  /** What `tippingTexts` say of it. */
  notes: NoteOf<keyof typeof tippingTexts.rows>[];
}

/**
 * In these languages "15-20%" is written "15-20 %", with a no-break space so that the sign never
 * starts a line.
 */
const BLANK_BEFORE_PERCENT: LocaleCode[] = ['de', 'es', 'fr'];

const customs = tippingByCountry as Record<string, Custom | undefined>;
/** Written down, since Android's JavaScript engine has no `Intl.DisplayNames`. */
const countryNames = names as Record<string, Record<LocaleCode, string> | undefined>;

/**
 * Holds successes only: when no country is found, the next call looks again.
 */
let known: { code: string; at: number } | null = null;

const countryByAddress = async () => (await getApproximateLocation())?.isoCountryCode ?? null;

/** Where the traveller is now, as "FR". Nobody is asked for their position because of it. */
export async function getUserCountryCode(): Promise<string | null> {
  if (known && clock.isWithin(HOUR_MS, known.at)) return known.code;
  // The position goes first and the connection's address is asked only if it gives nothing. A
  // failure counts as nothing found, so it can't keep the second way from being tried.
  for (const find of [countryHere, countryByAddress]) {
    const code = await find().catch((error) => {
      console.warn('[TippingService] could not find the country:', error);
      return null;
    });
    if (!code) continue;
    known = { code: code.toUpperCase(), at: clock.now() };
    return known.code;
  }
  return null;
}

/** What is said of a country's customs in a language, or in the app's. Null where we don't know them. */
export function generateTippingInfo(code?: string | null, language?: string): TippingInfo | null {
  const country = code?.toUpperCase() ?? '';
  const custom = customs[country];
  if (!custom) return null;
  const locale = spokenLocale(language) ?? getCurrentLocale();
  const t = textsIn(locale, tippingTexts);
  const { necessary, notes } = custom;
  // "none" and "included" are words to translate; other shares are figures.
  const share =
    custom.share === 'none' || custom.share === 'included'
      ? t(`tipping.share_${custom.share}`)
      : BLANK_BEFORE_PERCENT.includes(locale)
        ? custom.share.replace('%', '\u00a0%')
        : custom.share;
  const guidance = notes.map((note) => t(`tipping.${note}`, { share }));
  // Chinese and Japanese sentences follow each other without a blank.
  const joint = locale === 'zh' || locale === 'ja' ? '' : ' ';
  // Each country in the customs table needs its names in countryNames.json as well, or this lookup
  // throws.
  return {
    country: countryNames[country]![locale],
    necessary,
    percentage: share,
    guidance: guidance.join(joint),
  };
}

export function formatTippingInfoText(info: TippingInfo, language?: string): string {
  const { country, necessary, guidance, percentage: share } = info;
  // Pass the language the info was made in, since country, guidance and percentage are already
  // worded and only the frame around them is chosen here.
  const t = textsIn(spokenLocale(language) ?? getCurrentLocale(), tippingTexts);
  const facts = t('tipping.facts', {
    necessary: t(`picture_translate.tipping_${necessary}`),
    share,
  });
  return `${t('tipping.in_country', { country })}: ${guidance} (${facts})`;
}
