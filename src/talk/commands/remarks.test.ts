import { matchRequest } from '@/sentences/matchRequest';

import { heardRemark } from './remarks';

test.each([
  ['el hotel de anoche fue horrible', /^sorry/],
  ['寒いね', /^sorry/],
  ['Mir ist kalt', /^sorry/],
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
