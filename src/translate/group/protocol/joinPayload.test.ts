import { base64UrlEncode } from '@/core/tools/base64';

import {
  encodeJoinPayload,
  formatManualCode,
  type JoinPayload,
  JOIN_LINK_PREFIX,
  parseJoinPayload,
} from './joinPayload';

const payload: JoinPayload = {
  v: 1,
  ip: '192.168.43.1',
  port: 47365,
  secret: 'ABCD2345',
  hostLanguage: 'pt',
  name: 'Alfama à tarde 🌅',
  ssid: 'Guia',
  password: 'sardinha',
};
const { v, ip, port, secret } = payload;
const plain = { v, ip, port, secret, hostLanguage: 'en' };
const linkOf = (data: object) => JOIN_LINK_PREFIX + base64UrlEncode(JSON.stringify(data));

test('a QR code brings everything, whatever link it stands in', () => {
  const link = encodeJoinPayload(payload);
  const data = link.slice(JOIN_LINK_PREFIX.length);
  const web = `https://velmora.example/group-translate/join?d=${data}&utm=poster`;
  for (const text of [link, data, web, `\n ${link} `])
    expect(parseJoinPayload(text)).toEqual(payload);
});

test('a typed code brings what is needed to join', () => {
  expect(formatManualCode(payload)).toBe('192.168.43.1:47365:ABCD2345');
  expect(parseJoinPayload(' 192.168.43.1:47365:abcd2345\n')).toEqual(plain);
  expect(parseJoinPayload('١٩٢.١٦٨.٤٣.١:٤٧٣٦٥:abcd٢٣٤٥')).toEqual(plain);
});

test.each<[string, object, object | null]>([
  ['a long name', { name: 'x'.repeat(61) }, { name: 'x'.repeat(60) }],
  ['half an emoji', { name: `${'x'.repeat(59)}🌅` }, { name: 'x'.repeat(59) }],
  ['a password without its network', { password: 'sardinha' }, {}],
  ['a network name that none can have', { ssid: 'x'.repeat(33), password: 'sardinha' }, {}],
  ['a password that none can have', { ssid: 'Guia', password: 'sardinh' }, { ssid: 'Guia' }],
  ['a long language', { hostLanguage: 'x'.repeat(11) }, {}],
  ['another version', { v: 2 }, null],
  ['a port in words', { port: '47365' }, null],
  ['no such port', { port: 65_536 }, null],
  ['no such address', { ip: '192.168.43.256' }, null],
  ['a name for an address', { ip: 'velmora.example' }, null],
  ['a short code', { secret: 'ABC' }, null],
])('a link with %s', (_, change, read) => {
  expect(parseJoinPayload(linkOf({ ...plain, ...change }))).toEqual(read && { ...plain, ...read });
});

test.each([
  '',
  '192.168.43.256:47365:ABCD',
  '192.168.43.1:0:ABCD',
  '192.168.43.1:47365:ABC',
  `${linkOf(plain)}=`,
  linkOf(plain).replace(/.$/, '+'),
  `${JOIN_LINK_PREFIX}A`,
  linkOf({ ...plain, name: 'x'.repeat(2000) }),
  linkOf([plain]),
  null,
])('%p is no invitation', (value) => {
  expect(parseJoinPayload(value)).toBeNull();
});
