// Which part of the app may import which. Arrows point down: app, start, rooms, core, platform.
const rooms = '(account|trips|maps|companion|voice|translate|commerce|media)';
const test = '\\.test\\.tsx?$';

module.exports = {
  forbidden: [
    {
      name: 'start-is-below-app',
      comment: 'Only the router opens route files.',
      severity: 'error',
      from: { path: '^src/', pathNot: '^src/app/' },
      to: { path: '^src/app/' },
    },
    {
      name: 'rooms-are-below-start',
      severity: 'error',
      from: { path: `^src/(${rooms}|core|platform|records)/` },
      to: { path: '^src/start/' },
    },
    {
      name: 'core-knows-no-room',
      comment: 'What core needs of a room, the room hands over when the app starts.',
      severity: 'error',
      from: { path: '^src/(core|platform|records)/' },
      to: { path: `^src/${rooms}/` },
    },
    {
      name: 'platform-is-below-core',
      comment: "Only the steered phone of the browser form moves the app's clock.",
      severity: 'error',
      from: { path: '^src/platform/' },
      to: { path: '^src/core/', pathNot: '^src/core/tools/clock\\.ts$' },
    },
    {
      name: 'records-stand-alone',
      severity: 'error',
      from: { path: '^src/records/' },
      to: { path: '.', pathNot: '^src/records/' },
    },
    {
      name: 'no-screen-of-another-room',
      comment: 'A helper that two rooms need stands in its own small file.',
      severity: 'error',
      from: { path: `^src/${rooms}/` },
      to: { path: `^src/${rooms}/.*Screen\\.tsx$`, pathNot: '^src/$1/' },
    },
    {
      name: 'backend-knows-only-records',
      severity: 'error',
      from: { path: '^server/', pathNot: test },
      to: { path: '^src/', pathNot: '^src/records/' },
    },
    {
      name: 'app-knows-no-backend',
      comment: 'Tests may run against the local backend.',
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
