/** Whole units, with Latin digits in Arabic too. */
export const moneyFormat = (currency: string, language: string, decimals = 0) =>
  new Intl.NumberFormat([language === 'ar' ? 'ar-u-nu-latn' : language, 'en'], {
    style: 'currency',
    currency,
    maximumFractionDigits: decimals,
  });
