import { ENV } from '@/core/client/env';

/**
 * The app's pictures lie in two object stores, one for China and one for everywhere else. Answers
 * where the other one keeps the same picture, or null for an address of neither.
 */
export function reverseAssetUrl(address: string): string | null {
  const stores = [
    ENV.CHINA_OSS_BUCKET_DOMAIN,
    `${ENV.S3_BUCKET_NAME}.s3.${ENV.AWS_REGION}.amazonaws.com`,
  ];
  try {
    const url = new URL(address);
    const at = stores.indexOf(url.host);
    return at < 0 ? null : `https://${stores[1 - at]}${url.pathname}${url.search}`;
  } catch {
    return null;
  }
}
