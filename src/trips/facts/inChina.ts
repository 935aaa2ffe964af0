import type { Place } from '@/records/trip';

/** As the ids of places begin that a Chinese map service has found. */
const GAODE_ID_PREFIX = 'gaode:';
const IN_LATIN = /(^|[\s,，、(（])china($|[\s,，、)）])/i;
const IN_CHINESE = /中华人民共和国|中華人民共和國|中国|中國/;

export const isInChina = ({ place_id, formatted_address }: Place): boolean =>
  !!place_id?.startsWith(GAODE_ID_PREFIX) ||
  IN_LATIN.test(formatted_address ?? '') ||
  IN_CHINESE.test(formatted_address ?? '');
