import type { ExpoConfig } from 'expo/config';

/**
 * Settings of a build come from the environment. Each has a default with which the app runs
 * against the local backend; a build for travellers sets its own (README names them).
 */
const setting = (name: string, otherwise = '') => process.env[name] || otherwise;

const config: ExpoConfig = {
  name: 'Velmora',
  slug: 'velmora',
  version: '1.0.0',
  orientation: 'default',
  scheme: 'mobile',
  icon: './assets/images/icon.png',
  userInterfaceStyle: 'automatic',
  android: {
    package: setting('ANDROID_PACKAGE', 'com.velmora.app'),
    versionCode: 1,
    adaptiveIcon: {
      backgroundColor: '#0F3D4C',
      foregroundImage: './assets/images/android-icon-foreground.png',
      backgroundImage: './assets/images/android-icon-background.png',
      monochromeImage: './assets/images/android-icon-monochrome.png',
    },
    predictiveBackGestureEnabled: false,
    permissions: ['android.permission.ACCESS_WIFI_STATE'],
  },
  web: { output: 'single', favicon: './assets/images/favicon.png' },
  plugins: [
    // Before the others: it needs the untouched manifest.
    [
      'onesignal-expo-plugin',
      { mode: setting('ENV_NAME') === 'production' ? 'production' : 'development' },
    ],
    ['expo-router', { asyncRoutes: { web: true, default: 'development' } }],
    [
      'expo-splash-screen',
      { backgroundColor: '#0F3D4C', image: './assets/images/splash-icon.png', imageWidth: 76 },
    ],
    'expo-secure-store',
    'expo-sqlite',
    'expo-localization',
    'expo-screen-orientation',
    'expo-location',
    'expo-web-browser',
    '@maplibre/maplibre-react-native',
    '@react-native-google-signin/google-signin',
    'expo-native-wechat',
    ['expo-share-intent', { disableIOS: true, androidIntentFilters: ['text/*'] }],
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
    googleMapsApiKey: setting('GOOGLE_MAPS_API_KEY'),
  },
};

export default config;
