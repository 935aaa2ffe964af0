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

export const partnerSite = (site: keyof typeof HOSTS): string =>
  isLocal ? `${ENV.API_URL}/partners/${HOSTS[site]}` : `https://${HOSTS[site]}`;
