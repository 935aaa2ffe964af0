/*
 * Searches for cruises while the backend first fails to get prices, then delivers them, and
 * finally offers no sailings at all. Both clocks are moved on instead of waiting for the prices.
 * Booking happens on a partner's page, opened beside the app.
 */
import { journey } from './harness';

/**
 * Replaces the answer to one matching call; the next is answered as usual, so "Try again" can
 * succeed.
 */
const misbehave = (match: string, body: object) => ({ match, times: 1, status: 200, body });

journey('cruises get their prices while one reads, and are booked elsewhere', async (phone) => {
  const context = phone.page.context();
  /** What opens beside the app. */
  async function opensWith(button: RegExp) {
    // Starts listening before the click and is awaited after it, since a page that opens quickly
    // would otherwise be missed.
    const opened = context.waitForEvent('page');
    await phone.control(button).first().click();
    return opened;
  }
  await phone.open('/search?tab=cruise');
  await phone.press('Start date');
  await phone.press(/December 19, 2026/);
  await phone.press(/January 18, 2027/);
  await phone.press('Done');

  await phone.tell('misbehave', misbehave('/cruise_scrapes/', { scrape: { status: 'failed' } }));
  await phone.press('Find Prices');
  await phone.see('Looking up today’s prices…');
  await phone.letPass(4000);
  await phone.see('We couldn’t get the prices');
  await phone.screenshot('cruise prices failed');
  await phone.press('Try again');
  await phone.see('Looking up today’s prices…');
  await phone.letPass(12_000);
  await phone.see(/^\d+ cruises · 6 cruise lines$/);

  const line = await opensWith(/^Book with /);
  await line.waitForURL(/\/partners\/www\.\w+\.com\/book\//);

  await phone.press('Back');
  await phone.tell('misbehave', misbehave('/cruise_sailings', { enabled: false }));
  await phone.press('Find Prices');
  const partner = await opensWith(/^Search Cruises on Expedia/);
  await partner.getByText('/partners/www.expedia.com/swift/cruise').waitFor();
  await partner.getByText('maxduration').waitFor();
});
