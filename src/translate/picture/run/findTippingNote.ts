import {
  formatTippingInfoText,
  generateTippingInfo,
  getUserCountryCode,
} from '../tipping/tippingCustoms';

/** How people tip where the traveller is, in the language of whoever reads the menu; null when nobody knows. */
export async function findTippingNote(language: string) {
  try {
    const tippingInfo = generateTippingInfo(await getUserCountryCode(), language);
    return tippingInfo ? { tippingInfo, text: formatTippingInfoText(tippingInfo, language) } : null;
  } catch (error) {
    console.warn('[PictureTranslate] There is no note on tipping:', error);
    return null;
  }
}
