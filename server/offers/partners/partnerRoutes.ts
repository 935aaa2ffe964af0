import { Hono } from 'hono';
import { html } from 'hono/html';
import type { AffiliateConfig } from '../../../src/records/affiliateConfig';
import type { ServerEnv } from '../../core/backend';
import { liveLines } from '../cruises/liveLines';

/** The partners that travellers book with, and a page that stands in for their sites. */
export const partnerRoutes = new Hono<ServerEnv>();

const referred = { enabled: true, camref: 'velmora-local' };
const known = { enabled: true, affiliate_id: 'velmora-local' };

partnerRoutes.get('/api/affiliate_config', (call) =>
  call.json({
    enabled: true,
    expedia: referred,
    hotels_com: referred,
    vrbo: referred,
    car_rental: referred,
    cruise: { ...referred, live_prices: true, live_lines: liveLines },
    agoda: known,
    viator: known,
    getyourguide: known,
  } satisfies AffiliateConfig),
);

/** A search page is handed over inside the address of the partner's entrance. */
function handedOver(address: URL): [string, string][] {
  return [...address.searchParams].flatMap(([name, value]): [string, string][] => {
    const page = name === 'landingPage' && URL.canParse(value) ? new URL(value) : null;
    return page ? [[name, page.pathname], ...handedOver(page)] : [[name, value]];
  });
}

partnerRoutes.get('/partners/:partner/*', (call) => {
  const partner = call.req.param('partner');
  const rows = handedOver(new URL(call.req.url)).map(
    ([name, value]) =>
      html`<dt>${name}</dt>
        <dd>${value}</dd>`,
  );
  return call.html(
    html`<!doctype html>
      <html lang="en">
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width" /><title>${partner} · Velmora</title>
        <style>
          :root {
            color-scheme: light dark;
          }
          body {
            max-width: 40rem;
            margin: 8vh auto;
            padding: 0 1.5rem;
            font: 1rem/1.6 system-ui;
          }
          dt {
            margin-top: 1rem;
            font-size: 0.875rem;
            opacity: 0.7;
          }
          dd {
            margin: 0;
            overflow-wrap: anywhere;
          }
        </style>
        <h1>${partner}</h1>
        <p>
          Here the partner’s site opens. This is the local backend, so there is only what was handed
          over.
        </p>
        <dl>${rows}</dl>
      </html>`,
  );
});
