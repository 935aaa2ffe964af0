import { isInChina } from './inChina';

test.each([
  [{ place_id: 'gaode:B000A8URXB' }, true],
  [{ formatted_address: '4 Jingshan Front St, Beijing, China' }, true],
  [{ formatted_address: '中国北京市东城区' }, true],
  [{ formatted_address: 'Grant Avenue, Chinatown, San Francisco' }, false],
  [{ place_id: 'local-16001' }, false],
])('%j lies in China: %s', (place, expected) => expect(isInChina(place)).toBe(expected));
