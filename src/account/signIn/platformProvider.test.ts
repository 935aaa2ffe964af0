import { platformProvider } from './platformProvider';

test.each([
  ['Google', 'google', true, '', 'google'],
  ['Google', 'google', false, '', null],
  ['HUAWEI', 'HONOR', true, 'id', 'huawei'],
  ['Other', 'Huawei', true, undefined, null],
] as const)('%s %s, Play services %s: %s', (manufacturer, brand, hasPlayServices, id, offered) => {
  const phone = { manufacturer, brand, hasPlayServices, huaweiClientId: id };
  expect(platformProvider(phone)).toBe(offered);
});
