// The rooms of the app from top to bottom. Imports go down this list, and so do those between the folders of a room.
const rooms = {
  app: [],
  start: ['tour', 'updates', 'links'],
  myTrips: ['actions', 'card', 'tour'],
  tripPages: ['shared', 'overview', 'day', 'frame'],
  profile: ['deletion', 'inbox'],
  modify: ['screen', 'basics', 'itinerary', 'map', 'assistant', 'notes', 'draft'],
  plan: ['import', 'postPlan', 'nuvi'],
  explore: [],
  companion: [
    'watch',
    'leg',
    'port',
    'whatToDo',
    'greeting',
    'suggestions',
    'departures',
    'alarms',
    'schedule',
  ],
  place: [],
  pins: ['places', 'views', 'store', 'photos'],
  sharing: [],
  saving: ['download'],
  account: ['consent', 'header', 'signIn'],
  itinerary: ['changes', 'stopEdit', 'alerts'],
  assistant: ['sheet', 'words'],
  voices: ['choice'],
  speech: [
    'settings',
    'check',
    'dictation',
    'support',
    'turns',
    'capability',
    'recogniser',
    'models',
    'words',
    'languages',
  ],
  maps: ['view', 'handOff', 'packs', 'places', 'streets', 'routes'],
  trips: ['open', 'order', 'timing', 'edits', 'copies', 'weather', 'tags', 'words', 'facts'],
  core: [
    'tours',
    'push',
    'outbox',
    'session',
    'location',
    'downloads',
    'client',
    'ui',
    'texts',
    'tools',
  ],
  platform: [],
  records: [],
};
/** The local backend in the same manner: its topics, then what they stand on. */
const topics = {
  testing: [],
  dev: [],
  related: [],
  featured: [],
  sharing: [],
  imports: [],
  documents: [],
  accounts: [],
  destinations: [],
  streetFiles: [],
  directions: [],
  places: [],
  pins: [],
  drafts: [],
  trips: [],
  notifications: [],
  weather: [],
  agencies: [],
  location: [],
  updates: [],
  models: [],
  web: [],
  invented: ['pictures', 'maps', 'streets', 'land'],
  core: [],
  planner: ['days', 'reading', 'guide', 'words'],
};
const test = '\\.(test|testkit)\\.tsx?$';
const down = (names, at) =>
  names.slice(1).map((name, i) => ({
    name: `${name}-looks-down`,
    severity: 'error',
    from: { path: `^${at}/${name}/`, pathNot: test },
    to: { path: `^${at}/(${names.slice(0, i + 1).join('|')})/` },
  }));
const unlisted = (names, at) =>
  names.length
    ? [
        {
          name: 'not-in-the-list',
          comment: 'A new room or folder gets its place in the list above.',
          severity: 'error',
          from: { path: `^${at}/(?!(${names.join('|')})/)[^/]+/` },
          to: {},
        },
      ]
    : [];
const ordered = (list, at) => [
  ...[unlisted, down].flatMap((rule) => rule(Object.keys(list), at)),
  ...Object.entries(list).flatMap(([name, folders]) =>
    [unlisted, down].flatMap((rule) => rule(folders, `${at}/${name}`)),
  ),
];
module.exports = {
  forbidden: [
    ...ordered(rooms, 'src'),
    ...ordered(topics, 'server'),
    {
      name: 'topics-know-no-start',
      comment: 'The files of server itself join the topics.',
      severity: 'error',
      from: { path: '^server/[^/]+/', pathNot: `${test}|^server/testing/` },
      to: { path: '^server/[^/]+$' },
    },
    {
      name: 'no-screen-of-another-room',
      severity: 'error',
      from: { path: '^src/([^/]+)/', pathNot: '^src/(app|myTrips)/' },
      to: { path: '^src/.*Screen\\.tsx$', pathNot: '^src/($1|core)/' },
    },
    {
      name: 'backend-knows-only-records',
      severity: 'error',
      from: { path: '^server/', pathNot: test },
      to: { path: '^src/', pathNot: '^src/records/' },
    },
    {
      name: 'app-knows-no-backend',
      severity: 'error',
      from: { path: '^src/', pathNot: test },
      to: { path: '^(server|tools|e2e)/' },
    },
    {
      name: 'no-circles',
      severity: 'error',
      from: {},
      to: { circular: true, viaOnly: { dependencyTypesNot: ['type-only'] } },
    },
  ],
  options: {
    tsConfig: { fileName: 'tsconfig.json' },
    tsPreCompilationDeps: true,
    doNotFollow: { path: 'node_modules' },
    enhancedResolveOptions: { extensions: ['.ts', '.tsx', '.mjs', '.js', '.json'] },
  },
};
