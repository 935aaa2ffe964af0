import { asks } from './changeWords';

/** "A museum", and not "a la tarde", which has no English article. */
export const namesAny = (plain: string) =>
  asks(plain.replace(/(?<!\p{L})a (?:la|las|el|l') ?/gu, ' '), 'one');
