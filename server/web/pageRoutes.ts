/*
 * Serves a short note at each address in a table, through one GET route per entry. The routes are
 * added once, while the module loads, and the texts don't depend on the request.
 */
import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';

/** What the app opens in a browser, and what a real backend or web site has there. */
const PAGES = {
  '/terms-of-service': ['Terms of Service', 'the terms that travellers agree to'],
  '/privacy-policy': ['Privacy Policy', 'how travellers’ data are handled'],
  '/agency/register': ['Register your agency', 'the form for travel agencies'],
  '/admin': ['Administration', 'the tools of the people who run Velmora'],
  '/admin/invalid_destinations': ['Invalid places', 'the places that need somebody’s attention'],
};

export const pageRoutes = new Hono<ServerEnv>();

for (const [path, [title, content]] of Object.entries(PAGES)) {
  // Title and content go into the page as HTML, so an ampersand or angle bracket in the table must
  // be written as an entity.
  pageRoutes.get(path, (call) =>
    call.html(`<!doctype html><html lang="en"><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><title>${title} · Velmora</title>
<style>
  :root { color-scheme: light dark }
  body { max-width: 40rem; margin: 15vh auto; padding: 0 1.5rem; font: 1rem/1.6 system-ui }
</style>
<h1>${title}</h1>
<p>Here stands ${content}. This is the local backend, so there is only this note.</p>`),
  );
}
