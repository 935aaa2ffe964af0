import {
  formatTippingInfoText,
  generateTippingInfo,
  getUserCountryCode,
} from '../tipping/tippingCustoms';

/** How people tip where the traveller is; null when nobody knows. */
export async function findTippingNote() {
  try {
    const tippingInfo = generateTippingInfo(await getUserCountryCode());
    return tippingInfo ? { tippingInfo, text: formatTippingInfoText(tippingInfo) } : null;
  } catch (error) {
    console.warn('[PictureTranslate] There is no note on tipping:', error);
    return null;
  }
}
