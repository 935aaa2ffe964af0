import { Hono } from 'hono';
import { bodyLimit } from 'hono/body-limit';
import { cors } from 'hono/cors';
import { createMiddleware } from 'hono/factory';
import { getPath } from 'hono/utils/url';
import { accountsOf } from './accounts/accounts';
import { avatarRoutes } from './accounts/avatarRoutes';
import { guestRoutes } from './accounts/guestRoutes';
import { profileRoutes } from './accounts/profileRoutes';
import { sessionRoutes } from './accounts/sessionRoutes';
import { signInRoutes } from './accounts/signInRoutes';
import { artAdding } from './art/artAdding';
import { avatarPaintingRoutes } from './art/avatarPaintingRoutes';
import { mapPaintingRoutes } from './art/mapPaintingRoutes';
import { paintedPictures } from './art/paintedPictures';
import { agencyRoutes } from './agencies/agency/agencyRoutes';
import { conversationRoutes } from './agencies/agency/conversationRoutes';
import { claimRoutes } from './agencies/departures/claims';
import { departureRoutes } from './agencies/departures/departureRoutes';
import { guideRoutes } from './agencies/departures/guideRoutes';
import { packageRoutes } from './agencies/packages/packageRoutes';
import { recommendationRoutes } from './agencies/packages/recommendationRoutes';
import { bookingRoutes } from './booking/bookingRoutes';
import { cardRoutes } from './booking/cardRoutes';
import { savedPassengerRoutes } from './booking/savedPassengerRoutes';
import { leftBehindRoutes } from './booking/leftBehind';
import { sellingRoutes } from './booking/soldOffers';
import type { Backend, ServerEnv } from './core/backend';
import { bearerToken, wordsFor } from './core/caller';
import { Refusal } from './core/refusal';
import { say } from './planner/words/said';
import { destinationRoutes } from './destinations/destinationRoutes';
import { devRoutes } from './dev/devRoutes';
import { misbehavioursOf } from './dev/misbehaviour';
import { plainAnswersOf } from './dev/plainAnswers';
import { directionRoutes } from './directions/directionRoutes';
import { savedRouteRoutes } from './directions/savedRouteRoutes';
import { documentRoutes } from './documents/documentRoutes';
import { tripDocumentRoutes } from './documents/tripDocumentRoutes';
import { draftRoutes } from './drafts/draftRoutes';
import { expenseRoutes } from './expenses/expenseRoutes';
import { featuredRoutes } from './featured/featuredRoutes';
import { importRoutes } from './imports/importRoutes';
import { mapRoutes } from './invented/maps/mapRoutes';
import { pictureRoutes } from './invented/pictures/pictureRoutes';
import { ipRoutes } from './location/ipRoutes';
import { modelRoutes } from './models/modelRoutes';
import { notificationRoutes } from './notifications/notificationRoutes';
import { opinionRoutes } from './opinions/opinionRoutes';
import { pinRoutes } from './pins/pinRoutes';
import { cruiseRoutes } from './offers/cruises/cruiseRoutes';
import { flightRoutes } from './offers/flights/flightRoutes';
import { hotelRoutes } from './offers/hotels/hotelRoutes';
import { partnerRoutes } from './offers/partners/partnerRoutes';
import { offerRoutes } from './places/offerRoutes';
import { placeRoutes } from './places/placeRoutes';
import { relatedTripRoutes } from './related/relatedTripRoutes';
import { publicTripRoutes } from './sharing/publicTripRoutes';
import { shortLinkRoutes } from './sharing/shortLinkRoutes';
import { sharedPlaceRoutes } from './sharing/sharedPlaceRoutes';
import { streetFileRoutes } from './streetFiles/streetFileRoutes';
import { dayRoutes } from './trips/dayRoutes';
import { hoursRoutes } from './trips/day/hoursRoutes';
import { planRoutes } from './trips/planRoutes';
import { reportRoutes } from './trips/reports/reportRoutes';
import { stopChangesOf } from './trips/stops/stopChanges';
import { stopRoutes } from './trips/stops/stopRoutes';
import { addingRoutes } from './tracking/addingRoutes';
import { trackingRoutes } from './tracking/trackingRoutes';
import { tripTrackingRoutes } from './tracking/tripTrackingRoutes';
import { deskOf } from './trips/tripDesk';
import { userTripRoutes } from './trips/userTripRoutes';
import { updateRoutes } from './updates/updateRoutes';
import { matchRoutes } from './talk/match';
import { voiceRoutes } from './talk/voiceRoutes';
import { posterAdding } from './posters/posterAdding';
import { posterPictures } from './posters/posterPictures';
import { posterRoutes } from './posters/posterRoutes';
import { videoFileRoutes } from './videos/videoFileRoutes';
import { videoAdding, videoRoutes } from './videos/videoRoutes';
import { signRoutes } from './watch/signRoutes';
import { watchRoutes } from './watch/watchRoutes';
import { weatherRoutes } from './weather/weatherRoutes';
import { pageRoutes } from './web/pageRoutes';
import { webApp } from './web/webApp';

/**
 * What answers calls. A new topic joins the server with a row here,
 * above those whose answers it adds to.
 */
const topics: Record<string, Hono<ServerEnv>[]> = {
  // Adds to what the trips answer.
  posters: [posterAdding, posterRoutes, posterPictures],
  // Adds to what accounts and trips answer.
  art: [artAdding, mapPaintingRoutes, avatarPaintingRoutes, paintedPictures],
  // Adds to what the trips answer.
  videos: [videoAdding, videoRoutes, videoFileRoutes],
  accounts: [guestRoutes, signInRoutes, sessionRoutes, profileRoutes, avatarRoutes],
  // Adds to what the trips answer, and to calls for help.
  departures: [departureRoutes, guideRoutes, claimRoutes],
  // Adds to the notices.
  agencies: [conversationRoutes, agencyRoutes],
  packages: [recommendationRoutes, packageRoutes],
  // Adds to what notifications, offers and trips answer.
  tracking: [addingRoutes, tripTrackingRoutes, trackingRoutes],
  // Stands before the offers that it sells.
  checkout: [leftBehindRoutes, sellingRoutes, bookingRoutes, cardRoutes, savedPassengerRoutes],
  notifications: [notificationRoutes],
  imports: [importRoutes],
  // Adds to what the trips answer.
  watch: [watchRoutes, signRoutes],
  expenses: [expenseRoutes],
  documents: [documentRoutes, tripDocumentRoutes],
  trips: [planRoutes, userTripRoutes, dayRoutes, stopRoutes, hoursRoutes, reportRoutes],
  drafts: [draftRoutes],
  pins: [pinRoutes],
  places: [offerRoutes, placeRoutes],
  offers: [flightRoutes, hotelRoutes, cruiseRoutes, partnerRoutes],
  voice: [matchRoutes, voiceRoutes],
  sharing: [publicTripRoutes, sharedPlaceRoutes],
  opinions: [opinionRoutes],
  destinations: [destinationRoutes],
  directions: [savedRouteRoutes, directionRoutes()],
  streetFiles: [streetFileRoutes],
  featured: [featuredRoutes],
  related: [relatedTripRoutes],
  updates: [updateRoutes],
  location: [ipRoutes],
  weather: [weatherRoutes],
  models: [modelRoutes],
  web: [pageRoutes],
  maps: [mapRoutes({ origin: (request) => new URL(request.url).origin })],
  pictures: [pictureRoutes()],
  // Last: many a word is as long as a code.
  shortLinks: [shortLinkRoutes],
};

/** Travellers hand over whole documents, of up to 50 MiB, as one JSON body. */
const LARGEST_BODY = 68 * 1024 * 1024;

const crossOrigin = cors({
  origin: '*',
  allowMethods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'],
  allowHeaders: [
    'Accept',
    'Authorization',
    'Content-Type',
    'X-App-Version',
    'X-China-Request',
    'X-Device-Region',
    'X-Device-Time-Zone',
    'X-Goog-Api-Key',
    'X-Mobile-API-Key',
    'X-Platform',
    'X-User-In-China',
  ],
  maxAge: 600,
});

/** Records hold addresses of this server as paths: its origin differs from run to run. */
const absoluteAddresses = createMiddleware(async (call, next) => {
  await next();
  if (!call.res.headers.get('Content-Type')?.startsWith('application/json')) return;
  const { origin } = new URL(call.req.url);
  const ownPath = /(?<!\\)"(?=\/(partners|pictures|public_trips|videos)\/)/g;
  const text = (await call.res.text()).replace(ownPath, `"${origin}`);
  call.res = new Response(text, call.res);
});

/** The call without ids and tokens, for logs. */
const callName = (method: string, path: string) =>
  `${method} ${path.replace(/\/(\d+|(?=[^/]*[\dA-Z])[\w-]{12,})(?=[/.]|$)/g, '/{id}')}`;

interface AppOptions {
  web: string;
  /** With the routes that tests and developers steer it with. */
  dev: boolean;
}

/** Some callers end the path of a call in ".json" and mean the same call. */
const CALL_WITH_ENDING =
  /^(\/(?:api|departures|destinations|drafts|public_trips|trips|user_day_itineraries|users|watch)\/.+)\.json$/;

const OPEN_TO_ALL =
  /^\/(api\/(app_update|featured_trips)|departures|destinations|dev|ip|map|pictures|places|public_trips|track|user_location|videos|watch|weather|wechat)(\/|$)/;

export function createApp(backend: Backend, { web, dev }: AppOptions) {
  const app = new Hono<ServerEnv>({
    getPath: (request) => getPath(request).replace(CALL_WITH_ENDING, '$1'),
  });
  app.use(crossOrigin, webApp(web));
  if (dev) app.use(misbehavioursOf(backend).handler, plainAnswersOf(backend).handler);
  app.use(absoluteAddresses);
  app.use(
    bodyLimit({
      maxSize: LARGEST_BODY,
      onError: (call) => call.json({ error: wordsFor(call).say('too_large', {}) }, 413),
    }),
  );
  app.use(async (call, next) => {
    deskOf(backend).finishDue();
    stopChangesOf(backend).finishTexts();
    const token = bearerToken(call);
    const account = token ? accountsOf(backend).findToken(token) : null;
    // What everyone may read is also answered to a phone whose session has ended meanwhile.
    if (token && !account && !OPEN_TO_ALL.test(call.req.path)) {
      throw new Refusal(401, say('sign_in_first'));
    }
    call.set('backend', backend);
    call.set('account', account);
    await next();
  });

  for (const routes of Object.values(topics).flat()) app.route('/', routes);
  if (dev) app.route('/', devRoutes);

  app.notFound((call) => {
    const name = callName(call.req.method, call.req.path);
    console.warn(`Not answered yet: ${name}`);
    return call.json({ error: `The local backend does not answer ${name} yet` }, 501);
  });
  app.onError((error, call) => {
    if (error instanceof Refusal) return call.json(error.bodyIn(wordsFor(call)), error.status);
    console.error(`${callName(call.req.method, call.req.path)} failed:`, error);
    return call.json({ error: wordsFor(call).say('server_error', {}) }, 500);
  });
  return app;
}
