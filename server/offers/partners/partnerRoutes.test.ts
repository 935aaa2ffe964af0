import { partnerRoutes } from './partnerRoutes';

test('the page of a partner shows what was handed over, and runs none of it', async () => {
  const page = new URL('http://local/partners/www.expedia.com/Flights-Search');
  page.searchParams.set('leg1', 'from:<script>');
  const query = new URLSearchParams({ landingPage: page.href });
  const answer = await partnerRoutes.request(`/partners/expedia.com/affiliate?${query}`);
  const text = await answer.text();
  expect(text).toContain('<dd>from:&lt;script&gt;</dd>');
  expect(text).not.toContain('<script');
});
