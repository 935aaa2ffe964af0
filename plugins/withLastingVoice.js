const { withLibraryFile } = require('./libraryFile');

/**
 * The phone's voice lasts as long as the app, not as its window: that is made anew when the size of
 * texts changes, and closed while the app still leads the way. `package.json` has the library built
 * from these sources.
 */
module.exports = (config) =>
  withLibraryFile(config, {
    library: 'expo-speech',
    file: 'android/src/main/java/expo/modules/speech/SpeechModule.kt',
    from: 'OnActivityDestroys {',
    to: 'OnDestroy {',
  });
