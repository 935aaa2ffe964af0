import { ENV } from '@/core/client/env';

const HOSTS = {
  expediaAffiliate: 'expedia.com',
  expedia: 'www.expedia.com',
  hotelsCom: 'www.hotels.com',
  vrbo: 'www.vrbo.com',
  agoda: 'www.agoda.com',
  viator: 'www.viator.com',
  getYourGuide: 'www.getyourguide.com',
};

/** This key is for the local backend only, and that has a page that stands in for each partner. */
const isLocal = ENV.MOBILE_API_KEY === 'local';

export const partnerPage = (address: string): string =>
  isLocal ? address.replace(/^https:\/\//i, `${ENV.API_URL}/partners/`) : address;

export const partnerSite = (site: keyof typeof HOSTS): string =>
  partnerPage(`https://${HOSTS[site]}`);
