import { VOICE_CATALOG, type CatalogVoice, type VoiceLanguage } from '../voiceCatalog';

/** The accents of English are looked for one by one. */
export type VoiceRegion = 'en-us' | 'en-gb' | Exclude<VoiceLanguage, 'en'>;

/** In the order in which the traveller meets them. */
export const VOICE_REGIONS: readonly { region: VoiceRegion; flag: string }[] = [
  { region: 'en-us', flag: '🇺🇸' },
  { region: 'en-gb', flag: '🇬🇧' },
  { region: 'zh', flag: '🇨🇳' },
  { region: 'es', flag: '🇪🇸' },
  { region: 'fr', flag: '🇫🇷' },
];

export interface VoiceFilter {
  region?: VoiceRegion;
  gender?: CatalogVoice['gender'];
}

export const regionOf = ({ language, accent }: CatalogVoice): VoiceRegion =>
  language === 'en' ? `en-${accent ?? 'us'}` : language;

/** The voices that pass, by region, each with its women first. */
export function groupVoices({ region: wanted, gender }: VoiceFilter) {
  const passing = VOICE_CATALOG.filter(
    (voice) => (!wanted || regionOf(voice) === wanted) && (!gender || voice.gender === gender),
  );
  return VOICE_REGIONS.map(({ region, flag }) => {
    const here = passing.filter((voice) => regionOf(voice) === region);
    const of = (one: CatalogVoice['gender']) => here.filter((voice) => voice.gender === one);
    return { region, flag, voices: [...of('female'), ...of('male')] };
  }).filter(({ voices }) => voices.length);
}
