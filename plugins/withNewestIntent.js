const { withMainActivity } = require('expo/config-plugins');

const START = '    super.onCreate(null)\n  }\n';
const LINES = `    // What opened the app before the system ended it has been followed.
    val isFromHistory = intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0
    if (savedInstanceState != null || isFromHistory) {
      setIntent(android.content.Intent(android.content.Intent.ACTION_MAIN))
    }
${START}
  /** What comes while the app still loads is then found like what has started it. */
  override fun onNewIntent(intent: android.content.Intent) {
    setIntent(intent)
    // The app asks for shared content when it is in front. Its library would read it right here, and end
    // the app where another one tells less of a file than it expects.
    if (intent.type != null) expo.modules.shareintent.ExpoShareIntentSingleton.intent = intent
    else super.onNewIntent(intent)
  }
`;

/**
 * The system often ends an app in the background, and starts it anew for the next link or shared page:
 * at first with the old one, and then with the new one, before anybody in the app listens.
 */
module.exports = (config) =>
  withMainActivity(config, (mod) => {
    const { contents } = mod.modResults;
    if (contents.includes(LINES)) return mod;
    if (!contents.includes(START))
      throw new Error(
        'The template has changed: how does its MainActivity begin? See plugins/withNewestIntent.js',
      );
    mod.modResults.contents = contents.replace(START, () => LINES);
    return mod;
  });
