/**
 * Refuses signatures that are blank, too long or contain a web or email address. signatureFault
 * gives null for a good one and the same text for all these cases, so the text tells the rule and
 * not the slip.
 */
const FAULTS: Record<string, string> = {
  en: 'A signature is a name or a handle, without a web address or an email address.',
  zh: '签名可以是名字或账号，请不要填写网址或邮箱。',
  es: 'La firma es un nombre o un usuario, sin direcciones web ni de correo.',
  fr: 'La signature est un nom ou un pseudo, sans adresse web ni e-mail.',
  ja: '署名には名前かアカウント名を入力してください。URLやメールアドレスは使えません。',
  de: 'Als Unterschrift geht ein Name oder Profilname, ohne Web- oder E-Mail-Adresse.',
  ko: '서명에는 이름이나 계정 이름을 써 주세요. 웹 주소와 이메일은 쓸 수 없습니다.',
  ar: 'التوقيع اسم أو اسم حساب، بلا عنوان موقع أو بريد إلكتروني.',
};
const LONGEST = 80;
const ADDRESS = /https?:\/\/|www\.\S|\S@\S+\.\S|\b[\w-]+\.(com|net|org|io|app|info)\b/i;

/** What is wrong with the name under a poster, in the traveller's language. */
export function signatureFault(text: string, language: string): string | null {
  // One letter or digit of any script is enough, so '--' fails. Spaces at the ends don't count
  // towards the 80.
  const isName = /[\p{L}\p{N}]/u.test(text) && text.trim().length <= LONGEST && !ADDRESS.test(text);
  return isName ? null : FAULTS[language];
}
