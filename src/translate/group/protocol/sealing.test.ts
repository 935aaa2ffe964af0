import { hexToBytes } from '@noble/hashes/utils.js';

import { bytesToBase64 } from '@/core/tools/base64';

import { decryptLine, deriveGroupKey, encryptLine } from './sealing';

const key = deriveGroupKey('ABCD2345');

test('opens what others seal with a NaCl secretbox', () => {
  // A published vector: a key of ones, a nonce of twos, a text of threes.
  const box =
    '8442bc313f4626f1359e3b50122b6ce6fe66ddfe7d39d14e637eb4fd5b45beadab55198df6ab5368439792a23c87db70' +
    'acb6156dc5ef957ac04f6276cf6093b84be77ff0849cc33e34b7254d5a8f65ad';
  const line = bytesToBase64(Uint8Array.of(...Array(24).fill(2), ...hexToBytes(box)));
  expect(decryptLine(line, new Uint8Array(32).fill(1))).toBe('\x03'.repeat(64));
});

test('whoever knows the code reads every script, whichever way it was typed', () => {
  const text = '你好, مرحبا, 🏖️';
  const line = encryptLine(text, key);
  expect(decryptLine(line, deriveGroupKey('abcd2345'))).toBe(text);
  expect(encryptLine(text, key)).not.toBe(line);
  expect(decryptLine(encryptLine('', key), key)).toBe('');
  expect(decryptLine(line, deriveGroupKey('ABCD2346'))).toBeNull();
});

test('nothing but a whole sealed line opens', () => {
  const line = encryptLine('Follow me to the bus', key);
  const changed = line[40] === 'A' ? 'B' : 'A';
  for (const other of [
    '',
    line.slice(0, -1),
    line.slice(4),
    line.slice(0, 40) + changed + line.slice(41),
    `${line.slice(0, 40)}=${line.slice(41)}`,
    `${line.slice(0, 40)}-${line.slice(41)}`,
    bytesToBase64(new Uint8Array(39)),
  ])
    expect(decryptLine(other, key)).toBeNull();
});
