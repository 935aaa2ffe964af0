import type { Place } from '@/records/trip';

/** Ids of places that come from the Chinese map service. */
const GAODE_ID_PREFIX = 'gaode:';
const CHINA_AS_WORD = /(^|[\s,，、(（])china($|[\s,，、)）])/i;
const CHINA_IN_CHINESE = /中华人民共和国|中華人民共和國|中国|中國/;

export const isChinaFormattedAddress = (address: string | null | undefined): boolean =>
  !!address && (CHINA_AS_WORD.test(address) || CHINA_IN_CHINESE.test(address));

const isChinaStop = ({ place_id, formatted_address }: Place): boolean =>
  !!place_id?.startsWith(GAODE_ID_PREFIX) || isChinaFormattedAddress(formatted_address);

/** Readers of Chinese get no partner offers for a day in China: the partners know nothing there. */
export const isChinaView = (locale: string, stops: Place[] | null | undefined): boolean =>
  /^zh/i.test(locale) && !!stops?.some(isChinaStop);
