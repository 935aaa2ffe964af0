import { Hono } from 'hono';
import { bodyLimit } from 'hono/body-limit';
import { cors } from 'hono/cors';
import { createMiddleware } from 'hono/factory';
import { getPath } from 'hono/utils/url';
import type { Backend, ServerEnv } from './backend';
import { bearerToken, wordsFor } from './caller';
import { openMisbehaviours } from './dev/misbehaviour';
import { directionRoutes } from './map/directionRoutes';
import { mapRoutes } from './map/routes';
import { pictureRoutes } from './pictures/routes';
import { Refusal } from './refusal';
import { agencyRoutes } from './routes/agencyRoutes';
import { dayRoutes } from './routes/dayRoutes';
import { destinationRoutes } from './routes/destinationRoutes';
import { devRoutes } from './routes/devRoutes';
import { featuredRoutes } from './routes/featuredRoutes';
import { guestRoutes } from './routes/guestRoutes';
import { importRoutes } from './routes/importRoutes';
import { ipRoutes } from './routes/ipRoutes';
import { notificationRoutes } from './routes/notificationRoutes';
import { pageRoutes } from './routes/pageRoutes';
import { planRoutes } from './routes/planRoutes';
import { profileRoutes } from './routes/profileRoutes';
import { publicTripRoutes } from './routes/publicTripRoutes';
import { savedRouteRoutes } from './routes/savedRouteRoutes';
import { sessionRoutes } from './routes/sessionRoutes';
import { signInRoutes } from './routes/signInRoutes';
import { userTripRoutes } from './routes/userTripRoutes';
import { weatherRoutes } from './routes/weatherRoutes';
import { webApp } from './web/webApp';

/** Travellers hand over whole documents as one JSON body. */
const LARGEST_BODY = 64 * 1024 * 1024;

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
  const ownPath = /(?<!\\)"(?=\/(pictures|public-trip)\/)/g;
  const text = (await call.res.text()).replace(ownPath, `"${origin}`);
  call.res = new Response(text, call.res);
});

/** The call without ids and tokens, for logs. */
export const callName = (method: string, path: string) =>
  `${method} ${path.replace(/\/(\d+|(?=[^/]*[\dA-Z])[\w-]{12,})(?=[/.]|$)/g, '/{id}')}`;

interface AppOptions {
  web: string;
  /** With the routes that tests and developers steer it with. */
  dev: boolean;
}

/** Some callers end the path of a call in ".json" and mean the same call. */
const CALL_WITH_ENDING =
  /^(\/(?:api|destinations|drafts|public_trips|trips|user_day_itineraries|users|watch)\/.+)\.json$/;

const OPEN_TO_ALL =
  /^\/(api\/(app_update|featured_trips)|destinations|dev|ip|map|pictures|public_trips|weather|wechat)(\/|$)/;

export function createApp(backend: Backend, { web, dev }: AppOptions) {
  const app = new Hono<ServerEnv>({
    getPath: (request) => getPath(request).replace(CALL_WITH_ENDING, '$1'),
  });
  const misbehaviours = openMisbehaviours();
  app.use(crossOrigin, webApp(web));
  if (dev) app.use(misbehaviours.handler);
  app.use(absoluteAddresses);
  app.use(bodyLimit({ maxSize: LARGEST_BODY }));
  app.use(async (call, next) => {
    backend.desk.finishDue();
    const token = bearerToken(call);
    const account = token ? backend.accounts.findToken(token) : null;
    // What everyone may read is also answered to a phone whose session has ended meanwhile.
    if (token && !account && !OPEN_TO_ALL.test(call.req.path)) {
      throw new Refusal(401, 'Unauthorized: your session has expired');
    }
    call.set('backend', backend);
    call.set('account', account);
    await next();
  });

  const rooms = [
    guestRoutes,
    signInRoutes,
    sessionRoutes,
    profileRoutes,
    notificationRoutes,
    importRoutes,
    planRoutes,
    userTripRoutes,
    publicTripRoutes,
    dayRoutes,
    destinationRoutes,
    savedRouteRoutes,
    featuredRoutes,
    ipRoutes,
    weatherRoutes,
    agencyRoutes,
    pageRoutes,
    ...(dev ? [devRoutes(misbehaviours)] : []),
  ];
  for (const room of rooms) app.route('/', room);
  app.route('/', mapRoutes({ origin: (request) => new URL(request.url).origin }));
  app.route('/', directionRoutes());
  app.route('/', pictureRoutes());

  app.notFound((call) => {
    const name = callName(call.req.method, call.req.path);
    console.warn(`Not answered yet: ${name}`);
    return call.json({ error: `The local backend does not answer ${name} yet` }, 501);
  });
  app.onError((error, call) => {
    if (error instanceof Refusal) return call.json(error.body, error.status);
    console.error(`${callName(call.req.method, call.req.path)} failed:`, error);
    return call.json({ error: wordsFor(call).say('server_error', {}) }, 500);
  });
  return app;
}
