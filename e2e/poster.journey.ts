/*
 * Writes titles for the poster of a whole trip and of its first day, orders the trip's poster, and
 * opens it after the page was closed while it was painted. The two posters share one title area,
 * so the journey switches between them under slow and failing answers to see that neither shows
 * the other's words.
 */
import { CHAPTER_SECONDS } from './anyPhone';
import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

const first = (phone: Phone, id: string) => phone.page.getByTestId(id).first();

async function writeTitle(phone: Phone, words: string): Promise<void> {
  await first(phone, 'itinerary-map-area-title').click();
  await phone.type('Trip title', words);
  await phone.press('Save');
}

/** Paints whatever was ordered: a map first, where there is none, then the posters over it. */
const letPaint = (phone: Phone) => phone.tell('clock', { addMs: 10 * CHAPTER_SECONDS * 1000 });

journey(
  'posters of a trip and of a day are written in turn, and painted while nobody looks',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.open('/my-trips');
    await phone.page
      .getByRole('button', { name: /^More actions: / })
      .first()
      .click();
    await phone.press('Posters');
    await phone.see('Itinerary map');
    await phone.screenshot('posters');

    // Answers come late, and some not at all.
    await phone.tell('misbehave', { match: '^.*_overrides', status: 503, times: 1 });
    await phone.tell('misbehave', { match: '^.*/trip_summary_', delayMs: 700 });
    await writeTitle(phone, 'Two of us');
    await phone.see('Your change couldn’t be saved. Please try again.');
    await phone.press('Save');
    await phone.see('Two of us');
    // With answers 700 ms late, these quick switches leave several on their way at once. One that
    // belongs to the whole trip may arrive while Day 1 is shown, and must not put its title there.
    await phone.press('Day 1');
    await phone.press('Whole trip');
    await phone.press('Day 1');
    await phone.seeNoMore('Two of us');
    await writeTitle(phone, 'The first morning');
    await phone.see('The first morning');
    await phone.press('Whole trip');
    await phone.seeNoMore('The first morning');
    await phone.see('Two of us');
    await phone.behave();

    await phone.type('Your signature (optional)', '@maya');
    await first(phone, 'trip-summary-generate-itinerary_map').click();
    await phone.see('In progress — come back later.');
    await phone.screenshot('posters in progress');
    // Kept before the page closes, since it is needed to come back to the same posters.
    const page = phone.page.url();
    await phone.close();
    await letPaint(phone);
    await phone.open(new URL(page).pathname);
    await first(phone, 'trip-summary-image-itinerary_map').click();
    await phone.until('the poster is drawn over the page', () =>
      phone.page.evaluate(() => {
        const isDrawn = ({ src, naturalWidth }: HTMLImageElement) =>
          /poster/.test(src) && naturalWidth > 0;
        // More than one, because the page shows the poster itself; only a second drawn copy proves
        // that the large view is open. The helper stands inside evaluate, as that function runs in
        // the browser and can't reach names out here.
        return [...document.images].filter(isDrawn).length > 1;
      }),
    );
    await phone.page
      .getByRole('dialog')
      .getByText(/^Itinerary map · /)
      .waitFor();
    await phone.screenshot('poster');
    await phone.press('Close');
    await phone.see('Two of us');
    await phone.press('Day 1');
    await phone.see('The first morning');
    await phone.seeNoMore('Two of us');
  },
  { plansOnCall: true, expectedErrors: [/status of 503/] },
);
