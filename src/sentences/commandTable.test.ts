import { preFilterCommands, resolveOutputPath } from './commandTable';

test.each([
  ['Where are we going today?', ['WhereAreWeGoing', 'NavigateToUserDayItinerary']],
  ['show me day 2 of my Japan trip', ['NavigateToUserDayItinerary', 'NavigateToDestination']],
  [
    'what is the plan for today',
    ['DestinationAudioGuide', 'NavigateToUserDayItinerary', 'WhereAreWeGoing', 'AnswerQuestion'],
  ],
  ['how’s my download going', ['ShowDownloads', 'DownloadTripOffline']],
  ['xyz', []],
])('the likeliest commands for "%s" come first', (request, commands) => {
  expect(preFilterCommands(request).map(({ command }) => command)).toEqual(commands);
});

test('an address takes what is known, and nothing that would change it', () => {
  expect(resolveOutputPath('/user-trip/:tripId', { tripId: 42, dayId: undefined })).toBe(
    '/user-trip/42',
  );
  expect(resolveOutputPath('/day/:dayId', { tripId: 7 })).toBe('/day/:dayId');
  expect(resolveOutputPath('/user-trip/:tripId', { tripId: '../a?b$&' })).toBe(
    '/user-trip/..%2Fa%3Fb%24%26',
  );
});
