import { scriptBackend } from '@/core/client/scriptedBackend';
import type { AgencyPackage } from '@/records/agencyPackage';

import { startConversation } from './agencyCalls';
import { formatAgencyPrice, formatDepartureDate } from './agencyWords';
import { askRoute } from './askRoute';

test.each([
  [49, 'US$0'],
  [149, 'US$1'],
  [150, 'US$2'],
  [123456, 'US$1,235'],
])('%i cents are %s', (cents, price) => expect(formatAgencyPrice(cents)).toBe(price));

test('a departure without a date that can be read keeps its words', () => {
  expect(formatDepartureDate('de', '2019-05-01')).toBe('1. Mai 2019');
  expect(formatDepartureDate('en', 'in spring')).toBe('in spring');
});

test('the form hears names with any sign in them', () => {
  const tour = { id: 5, title: 'Wine & 100% cork', agency: { id: 2, name: 'Rio + Mar' } };
  const route = (more?: Partial<AgencyPackage>) =>
    String(askRoute({ ...tour, price_cents: 1, ...more }, 'package'));
  const query = new URLSearchParams(route().split('?')[1]);
  expect([query.get('agency_name'), query.get('package_title')]).toEqual([
    tour.agency.name,
    tour.title,
  ]);
  expect(query.has('departure_id')).toBe(false);
  const departure = { id: 9, start_date: '2027-05-01', seats_left: 3 };
  expect(route({ departure })).toMatch(/&departure_id=9$/);
});

test('a question says nothing of what it is not about, and keeps the email address private', async () => {
  const path = '/api/mobile/agency_conversations';
  const { calls } = scriptBackend({ [`POST ${path}`]: [201, { id: 1 }] });
  const nothing = { packageId: null, departureId: null, partySize: null };
  await startConversation({ agencyId: 2, ...nothing, body: 'Hi', source: 'profile' });
  expect(calls[0].body).toEqual({
    agency_id: 2,
    body: 'Hi',
    share_contact: false,
    source: 'profile',
    client_key: expect.any(String),
  });
});
