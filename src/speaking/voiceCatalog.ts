/** A build of the voice model. Each has speakers of its own. */
export const VOICE_VERSIONS = ['v1.0', 'v1.1'] as const;
export type VoiceVersion = (typeof VOICE_VERSIONS)[number];

export type VoiceLanguage = 'en' | 'zh' | 'es' | 'fr';

export interface CatalogVoice {
  id: string;
  displayName: string;
  language: VoiceLanguage;
  /** Of English voices. */
  accent?: 'us' | 'gb';
  gender: 'female' | 'male';
  /** Two words about how it sounds. */
  tags: [string, string];
  modelVersion: VoiceVersion;
  /** Selects it among the speakers of its version. */
  speakerIndex: number;
}

/** What the first letter of a voice's id says; the second is its gender. */
const ORIGINS: Record<string, Pick<CatalogVoice, 'language' | 'accent'>> = {
  a: { language: 'en', accent: 'us' },
  b: { language: 'en', accent: 'gb' },
  e: { language: 'es' },
  f: { language: 'fr' },
  z: { language: 'zh' },
};

type VoiceRow = [id: string, displayName: string, speakerIndex: number, tags: [string, string]];

const VOICES: Record<VoiceVersion, VoiceRow[]> = {
  'v1.0': [
    ['af_alloy', 'Alloy', 0, ['versatile', 'neutral']],
    ['af_aoede', 'Aoede', 1, ['warm', 'melodic']],
    ['af_bella', 'Bella', 2, ['friendly', 'warm']],
    ['af_heart', 'Heart', 3, ['caring', 'gentle']],
    ['af_jessica', 'Nuvi', 4, ['professional', 'clear']],
    ['af_nova', 'Nova', 7, ['modern', 'energetic']],
    ['af_sky', 'Sky', 10, ['light', 'airy']],
    ['am_adam', 'Adam', 11, ['deep', 'confident']],
    ['am_echo', 'Echo', 12, ['resonant', 'clear']],
    ['am_michael', 'Michael', 16, ['warm', 'authoritative']],
    ['bf_emma', 'Emma', 21, ['warm', 'natural']],
    ['bf_lily', 'Lily', 23, ['gentle', 'soft']],
    ['bm_george', 'George', 26, ['authoritative', 'clear']],
    ['ef_dora', 'Dora', 28, ['warm', 'natural']],
    ['em_alex', 'Alex', 29, ['clear', 'professional']],
    ['ff_siwis', 'Siwis', 30, ['elegant', 'natural']],
  ],
  'v1.1': [
    ['af_maple', 'Dessa', 0, ['warm', 'natural']],
    ['af_sol', 'Sol', 1, ['bright', 'clear']],
    ['bf_vale', 'Vale', 2, ['elegant', 'refined']],
    ['zf_xiaobei', '糖糖', 3, ['sweet', 'young']],
    ['zf_xiaoni', '静雅', 4, ['gentle', 'soft']],
    ['zf_xiaoxiao', '暖暖', 5, ['natural', 'warm']],
    ['zf_xiaoyi', '灵灵', 6, ['clear', 'bright']],
    ['zf_xiaomei', '悦悦', 7, ['friendly', 'warm']],
    ['zf_xiaoling', '萌萌', 8, ['youthful', 'energetic']],
    ['zf_xiaofang', '诗韵', 9, ['gentle', 'melodic']],
    ['zf_xiaoqing', '思婷', 10, ['clear', 'professional']],
    ['zf_xiaohong', '清荷', 11, ['warm', 'natural']],
    ['zf_xiaolan', '柔柔', 12, ['soft', 'soothing']],
    ['zf_xiaoyu', '雨薇', 13, ['calm', 'gentle']],
    ['zf_xiaoxue', '雪晴', 14, ['pure', 'clear']],
    ['zf_xiaoyun', '云朵', 15, ['airy', 'light']],
    ['zf_xiaohua', '欣怡', 16, ['bright', 'cheerful']],
    ['zf_xiaoli', '雅琪', 17, ['elegant', 'refined']],
    ['zf_xiaojing', '安宁', 18, ['calm', 'peaceful']],
    ['zf_xiaoyan', '燕子', 19, ['lively', 'expressive']],
    ['zf_xiaotong', '彤彤', 20, ['youthful', 'vibrant']],
    ['zm_yunjian', '一衡', 58, ['deep', 'authoritative']],
    ['zm_yunxi', '子涵', 59, ['warm', 'natural']],
    ['zm_yunxia', '乐天', 60, ['bright', 'energetic']],
    ['zm_yunyang', '文博', 61, ['clear', 'professional']],
    ['zm_yunfei', '俊杰', 62, ['confident', 'bold']],
    ['zm_yunlong', '凯铭', 63, ['powerful', 'commanding']],
    ['zm_yunhao', '宇航', 64, ['resonant', 'rich']],
    ['zm_yunming', '明轩', 65, ['bright', 'clear']],
    ['zm_yunze', '泽宇', 66, ['calm', 'steady']],
    ['zm_yunkai', '凯文', 67, ['friendly', 'approachable']],
  ],
};

export const VOICE_CATALOG: readonly CatalogVoice[] = VOICE_VERSIONS.flatMap((modelVersion) =>
  VOICES[modelVersion].map(([id, displayName, speakerIndex, tags]) => ({
    id,
    displayName,
    ...ORIGINS[id[0]],
    gender: id[1] === 'f' ? 'female' : 'male',
    tags,
    modelVersion,
    speakerIndex,
  })),
);

export const getVoiceById = (id: string | undefined): CatalogVoice | undefined =>
  VOICE_CATALOG.find((voice) => voice.id === id);

/** What a voice says to be chosen, in its own language. */
const SAMPLES: Record<VoiceLanguage, string> = {
  en: 'Hello, my name is {name}, nice to meet you and happy to help.',
  zh: '你好，我叫{name}，很高兴认识你，也很乐意为你效劳。',
  es: 'Hola, me llamo {name}, encantado de conocerte y de poder ayudarte.',
  fr: 'Bonjour, je m’appelle {name}, ravi de faire votre connaissance et de vous aider.',
};

export const getSampleText = ({ language, displayName }: CatalogVoice): string =>
  SAMPLES[language].replace('{name}', () => displayName);
