import { callsForHelp } from './callsForHelp';
import { countriesNamed, countryOfZone, emergencyNumbers } from './countries';

// Those who do need help stand with the other requests.
test.each([
  'the police museum',
  'hospital museum in Bruges',
  'Notre-Dame fire history',
  "I'm dying to see Rome",
  'I lost my appetite for museums',
  'fire show tonight',
  'medical insurance question',
  'find a hotel near the hospital',
  'Gift for my daughter',
  'Hilf mir bei der Packliste',
  'Hotel in der Nähe vom Krankenhaus',
  "je meurs d'envie de voir Rome",
  'où voir le feu d’artifice',
  'me muero de hambre',
  'pregunta sobre el seguro médico',
  '警察博物館',
  '今夜のファイヤーショー',
  '배고파 죽겠어',
  '医院附近的酒店',
  'سؤال عن التأمين الصحي',
])('"%s" is no call for help', (request) => {
  expect(callsForHelp(request)).toBe(false);
});

test('long texts are read quickly', () => {
  const begun = performance.now();
  for (const words of ['my son is a ', 'ابني في ال', "' ? ", '娘は'])
    callsForHelp(words.repeat(10_000));
  expect(performance.now() - begun).toBeLessThan(3000);
});

test('whom to call is known by the clock of the phone and by the country that is named', () => {
  expect(emergencyNumbers(countryOfZone('Asia/Calcutta') ?? '')?.police).toBe('112');
  expect(countriesNamed('Notrufnummer in Japan?').map(emergencyNumbers)).toEqual([
    { police: '110', ambulance: '119', fire: '119' },
  ]);
  expect(countriesNamed('일본의 긴급 전화번호')).toEqual(['JP']);
});
