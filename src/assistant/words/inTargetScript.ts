import { normalizeZhScript } from '@/hearing/words/chineseScript';

/** Models mix the Chinese scripts: the target's own, and other languages as they are. */
export const inTargetScript = (text: string, target: string): string =>
  /^(zh|yue)(-|$)/i.test(target) ? normalizeZhScript(text, target) : text;
