import { backendUrl } from '@/platform/app/backendUrl';
import { build } from '@/platform/app/build';

const envName = build.value('envName') ?? 'development';
/** This key is for the local backend only, and that has the pages of the web site too. */
const localSite = build.value('mobileApiKey') === 'local' ? backendUrl : '';

/** What the build was made with. Fixed for the life of the app. */
export const ENV = {
  API_URL: backendUrl,
  MOBILE_API_KEY: build.value('mobileApiKey') ?? '',
  ENV_NAME: envName,
  IS_PRODUCTION: envName === 'production',
  IS_DEVELOPMENT: envName === 'development',
  CHINA_OSS_BUCKET_DOMAIN: build.value('chinaOssBucketDomain') ?? 'velmora-images.oss-cn.example',
  S3_BUCKET_NAME: build.value('s3BucketName') ?? 'velmora-images',
  AWS_REGION: build.value('awsRegion') ?? 'us-west-1',
  /** The public web site, which holds the legal pages. Empty when the build names none. */
  WEBSITE_URL: (build.value('websiteUrl') ?? localSite).replace(/\/$/, ''),
  SUPPORT_EMAIL: build.value('supportEmail') ?? '',
  /** Where travellers forward the emails of their bookings. Empty when nobody reads them. */
  BOOKING_EMAIL: build.value('bookingEmail') ?? '',
  /** Names us to the company that charges cards. Without it nothing can be paid in the app. */
  STRIPE_KEY: build.value('stripePublishableKey') ?? '',
  /** Services that say where an IP address is. */
  IP_LOCATION_URL: build.value('ipLocationUrl') ?? `${backendUrl}/ip/location`,
  IP_COUNTRY_URL: build.value('ipCountryUrl') ?? `${backendUrl}/ip/country`,
} as const;

export const isBackend = (address: string): boolean =>
  new URL(address).origin === new URL(ENV.API_URL).origin;

export const getApiUrl = (path: string): string =>
  `${ENV.API_URL}${path.startsWith('/') ? '' : '/'}${path}`;
