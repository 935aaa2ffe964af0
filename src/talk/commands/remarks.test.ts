import { matchRequest } from '@/sentences/matchRequest';

import { heardRemark } from './remarks';

test.each([
  ['el hotel de anoche fue horrible', /^sorry/],
  ['寒いね', /^sorry/],
  ['Mir ist kalt', /^sorry/],
  ['Our flight is delayed by 3 hours', /^late/],
  ['We are running late', /^late/],
  ['Unser Zug hat Verspätung', /^late/],
  ['Notre vol a deux heures de retard', /^late/],
  ['Llegamos tarde', /^late/],
  ['遅刻しそう', /^late/],
  ['우리 늦었어요', /^late/],
  ['地铁晚点了', /^late/],
  ['تأخرت رحلتنا ثلاث ساعات', /^late/],
  ['on a adoré le musée', /^glad/],
  ['ah cheers, thanks so much', /^thanks/],
  ['Gracias, eres genial', /^thanks/],
  ['오 대박 고마워', /^thanks/],
  ['又下雨了', /^told/],
  ['The wedding in Vienna is on 12 June', /^told/],
  ['Das Konzert in Berlin fängt am Freitag um 8 an', /^told/],
  ['not bad at all', /^(told|$)/],
  // They ask for something.
  ['I’m cold, I want a hot chocolate', /^$/],
  ['un consejo para ahorrar', /^$/],
  ['museums in Rome on Sunday', /^$/],
  ['Was the food lovely?', /^$/],
  ['イタリアに行くのにビザはいりますか', /^$/],
])('%s: %s', (said, courtesy) => {
  const { args } = heardRemark(matchRequest(said), said);
  expect(String(args.courtesy ?? '')).toMatch(courtesy);
});
