import type { ExpoConfig } from 'expo/config';

/**
 * Settings of a build come from the environment. Each has a default with which the app runs
 * against the local backend; a build for travellers sets its own (docs/android.md explains them).
 */
const setting = (name: string, otherwise = '') => process.env[name] || otherwise;

/** The pages of our own web site that open in the app: those that it has a screen for. */
const LINKED_PAGES = [
  ...[
    'trip',
    'trips',
    'public_trips',
    'share',
    'day',
    'day_itineraries',
    'departures',
    'destination',
    'track',
    'watch',
  ].map((page) => ({ pathPrefix: `/${page}/` })),
  { pathPattern: '/users/.*/user_trip_preferences/.*' },
  // Short links. Phones before Android 12 open them in a browser.
  { pathAdvancedPattern: '/[a-zA-Z0-9]{6}' },
  { pathAdvancedPattern: '/[a-zA-Z0-9]{8}' },
];
const ownDomains = setting('OWN_DOMAINS')
  .split(',')
  .map((host) => host.trim().toLowerCase())
  .filter(Boolean);

/** How other apps are called that the app opens. */
const MAPS = ['google.navigation', 'amapuri', 'baidumap', 'geo'];
const SOCIAL = ['instagram', 'snssdk1233', 'xhsdiscover', 'weixin'];

const MICROPHONE = 'Velmora listens while you dictate a request or speak a command.';
const CAMERA = 'Velmora reads the code of a group that you join.';

const config: ExpoConfig = {
  name: 'Velmora',
  slug: 'velmora',
  version: '1.0.0',
  // For the first moment: the app then lets wide windows turn.
  orientation: 'portrait',
  scheme: 'mobile',
  icon: './assets/images/icon.png',
  userInterfaceStyle: 'automatic',
  primaryColor: '#0F3D4C',
  android: {
    package: setting('ANDROID_PACKAGE', 'com.velmora.app'),
    versionCode: Number(setting('ANDROID_VERSION_CODE', '1')),
    adaptiveIcon: {
      backgroundColor: '#0F3D4C',
      foregroundImage: './assets/images/android-icon-foreground.png',
      backgroundImage: './assets/images/android-icon-background.png',
      monochromeImage: './assets/images/android-icon-monochrome.png',
    },
    predictiveBackGestureEnabled: false,
    // The app's own notices ring to the minute.
    permissions: ['android.permission.SCHEDULE_EXACT_ALARM'],
    // Expo asks for these by itself. The app keeps its files in its own folders, takes only the photos
    // that it is given, and draws over nobody.
    blockedPermissions: [
      'android.permission.READ_EXTERNAL_STORAGE',
      'android.permission.READ_MEDIA_VISUAL_USER_SELECTED',
      'android.permission.SYSTEM_ALERT_WINDOW',
    ],
    intentFilters: ownDomains.length
      ? [
          {
            action: 'VIEW',
            autoVerify: true,
            category: ['BROWSABLE', 'DEFAULT'],
            data: ownDomains.flatMap((host) =>
              LINKED_PAGES.map((page) => ({ scheme: 'https', host, ...page })),
            ),
          },
        ]
      : [],
  },
  // The plugin of the screen recorder stops without it.
  ios: { bundleIdentifier: setting('ANDROID_PACKAGE', 'com.velmora.app') },
  web: { output: 'single', favicon: './assets/images/favicon.png' },
  plugins: [
    // Before the others: it needs the untouched manifest.
    [
      'onesignal-expo-plugin',
      {
        mode: setting('ENV_NAME') === 'production' ? 'production' : 'development',
        disableLocation: true,
      },
    ],
    // Not on phones: there the router doesn't wait until it knows where a link leads.
    ['expo-router', { asyncRoutes: { web: true } }],
    [
      'expo-splash-screen',
      { backgroundColor: '#0F3D4C', image: './assets/images/splash-icon.png', imageWidth: 76 },
    ],
    'expo-secure-store',
    'expo-sqlite',
    'expo-localization',
    'expo-screen-orientation',
    // With a notice as long as it goes on, the position is also told while another app is in front.
    ['expo-location', { isAndroidForegroundServiceEnabled: true }],
    'expo-image-picker',
    // For the codes of groups.
    ['expo-camera', { cameraPermission: CAMERA, microphonePermission: MICROPHONE }],
    // Its models come from the phone's own services when they are first needed.
    [
      'rn-mlkit-ocr',
      {
        ocrModels: ['latin', 'chinese', 'japanese', 'korean', 'devanagari'],
        ocrUseBundled: false,
      },
    ],
    ['@stripe/stripe-react-native', { merchantIdentifier: '', enableGooglePay: false }],
    'react-native-wifi-reborn',
    [
      'expo-notifications',
      { icon: './assets/images/android-icon-monochrome.png', color: '#0F3D4C' },
    ],
    ['react-native-maps', { androidGoogleMapsApiKey: setting('GOOGLE_MAPS_API_KEY') }],
    'expo-web-browser',
    '@maplibre/maplibre-react-native',
    '@react-native-google-signin/google-signin',
    './plugins/withNewestIntent',
    './plugins/withMendedLibraries',
    './plugins/withGradle',
    './plugins/withRelease',
    // Plugins run from the last to the first: these two find what other libraries' have written.
    './plugins/withManifest',
    './plugins/withWeChat',
    'expo-native-wechat',
    [
      'expo-share-intent',
      {
        disableIOS: true,
        androidIntentFilters: ['text/plain', 'image/*', 'application/pdf'],
        androidMultiIntentFilters: ['image/*', 'application/pdf'],
      },
    ],
    ['expo-audio', { microphonePermission: MICROPHONE, enableBackgroundPlayback: false }],
    [
      'expo-speech-recognition',
      {
        microphonePermission: MICROPHONE,
        speechRecognitionPermission: MICROPHONE,
        androidSpeechServicePackages: [
          'com.google.android.googlequicksearchbox',
          'com.google.android.as',
          'com.google.android.tts',
        ],
      },
    ],
    // Films that are recorded, made smaller and kept.
    [
      'react-native-nitro-screen-recorder',
      { enableCameraPermission: false, enableMicrophonePermission: false },
    ],
    'react-native-compressor',
    ['expo-media-library', { granularPermissions: [] }],
    ['llama.rn', { enableEntitlements: false, forceCxx20: false, enableOpenCLAndHexagon: true }],
    './plugins/withOnnxRuntime',
    [
      'expo-build-properties',
      {
        android: {
          // Only a backend on the developer's own network is spoken to without encryption.
          usesCleartextTraffic: !/^https:/i.test(setting('API_URL')),
          // Android tells an app only of those others that it says it looks for.
          manifestQueries: {
            intent: [...MAPS, ...SOCIAL].map((scheme) => ({ action: 'VIEW', data: { scheme } })),
          },
          packagingOptions: {
            // Speech and photo reading each bring these.
            pickFirst: ['**/libonnxruntime.so', '**/libc++_shared.so'],
            // So do two other libraries, for servers.
            exclude: ['META-INF/versions/9/OSGI-INF/MANIFEST.MF'],
          },
        },
      },
    ],
  ],
  experiments: { typedRoutes: false, reactCompiler: true },
  extra: {
    apiUrl: setting('API_URL'),
    mobileApiKey: setting('MOBILE_API_KEY', 'local'),
    envName: setting('ENV_NAME', 'development'),
    websiteUrl: setting('WEBSITE_URL'),
    ownDomains: setting('OWN_DOMAINS'),
    ipLocationUrl: setting('IP_LOCATION_URL'),
    ipCountryUrl: setting('IP_COUNTRY_URL'),
    supportEmail: setting('SUPPORT_EMAIL', 'support@velmora.example'),
    bookingEmail: setting('BOOKING_EMAIL'),
    stripePublishableKey: setting('STRIPE_PUBLISHABLE_KEY'),
    modelUrl: setting('MODEL_URL'),
    modelUrlChina: setting('MODEL_URL_CHINA'),
    modelMirrors: setting('MODEL_MIRRORS'),
    mapStyleUrl: setting('MAP_STYLE_URL'),
    mapStyleUrlDark: setting('MAP_STYLE_URL_DARK'),
    chinaOssBucketDomain: setting('CHINA_OSS_BUCKET_DOMAIN'),
    s3BucketName: setting('S3_BUCKET_NAME'),
    awsRegion: setting('AWS_REGION', 'us-west-1'),
    oneSignalAppId: setting('ONESIGNAL_APP_ID'),
    googleWebClientId: setting('GOOGLE_WEB_CLIENT_ID'),
    wechatMobileAppId: setting('WECHAT_MOBILE_APP_ID'),
    wechatUniversalLink: setting('WECHAT_UNIVERSAL_LINK'),
    huaweiOauthClientId: setting('HUAWEI_OAUTH_CLIENT_ID'),
    huaweiRedirectUri: setting('HUAWEI_REDIRECT_URI', 'mobile://huawei-auth'),
    googleMapsDirectionsKey: setting('GOOGLE_MAPS_DIRECTIONS_KEY'),
    placesUrl: setting('PLACES_URL'),
    geocodingUrl: setting('GEOCODING_URL'),
    amapKey: setting('AMAP_KEY'),
    amapUrl: setting('AMAP_URL'),
    googleMapsApiKey: setting('GOOGLE_MAPS_API_KEY'),
  },
};

export default config;
