/*
 * Makes up street names by putting a random name into a random form, both from the word list that
 * the country's code leads to.
 */
import rows from './streetNames.json';

interface Wording {
  forms: string[];
  avenue: string;
  names: string[];
}

const wordings: Record<string, Wording> = rows;

const SAME_TONGUE: Record<string, string> = {
  AR: 'ES',
  MX: 'ES',
  CO: 'ES',
  CL: 'ES',
  PE: 'ES',
  UY: 'ES',
  CU: 'ES',
  EC: 'ES',
  BO: 'ES',
  BR: 'PT',
  MC: 'FR',
  BE: 'FR',
  MA: 'FR',
  TN: 'FR',
  SN: 'FR',
  AT: 'DE',
  CH: 'DE',
  CY: 'GR',
  EG: 'AE',
  SA: 'AE',
  QA: 'AE',
  OM: 'AE',
  JO: 'AE',
  SK: 'CZ',
  TW: 'CN',
  LI: 'DE',
  LU: 'FR',
  SI: 'HR',
  RS: 'HR',
};

/** Names for the streets of one town, in the manner of its country. */
export function streetNamer(countryCode: string, random: () => number) {
  // A code without an entry above stands for itself, and one without a word list falls back to EN.
  const wording = wordings[SAME_TONGUE[countryCode] ?? countryCode] ?? wordings.EN;
  return (isAvenue: boolean): string => {
    // An avenue takes one draw and another street two, which shifts all later draws from the same
    // `random`.
    const name = wording.names[Math.floor(random() * wording.names.length)];
    const form = isAvenue
      ? wording.avenue
      : wording.forms[Math.floor(random() * wording.forms.length)];
    return form.replace('{}', name);
  };
}
