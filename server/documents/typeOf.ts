import type { TripDocumentType } from '../../src/records/tripDocument';

/** What papers say of themselves. The first that fits counts. */
const WORDS: [TripDocumentType, RegExp][] = [
  // First: they name how they were paid, and “Visa” is a card, too.
  ['invoice', /invoice|rechnung|facture|factura|发票|請求書|청구서|فاتورة/i],
  ['receipt', /receipt|quittung|kassenbon|\bbeleg|reçu|recibo|收据|領収|レシート|영수증|إيصال/i],
  ['passport', /passport|reisepass|passeport|pasaporte|护照|パスポート|여권|جواز/i],
  ['vaccination_certificate', /vaccin|impf|vacuna|疫苗|接種|접종|تطعيم/i],
  ['insurance', /insurance|versicherung|assurance|seguro|保险|保険|보험|تأمين/i],
  ['visa', /\bvisa\b|visum|visado|签证|ビザ|비자|تأشيرة/i],
  ['id_card', /\bid[ _-]?card|identity card|ausweis|carte d.identité|身份证|身分証|신분증|هوية/i],
  ['ticket', /ticket|boarding|bordkarte|billet|billete|entrada|登机|搭乗|탑승|تذكرة/i],
  ['booking_confirmation', /booking|reserv|réserv|buchung|check-in|预订|予約|예약|حجز/i],
  ['itinerary', /itinerary|reiseplan|itinéraire|itinerario|行程|旅程|일정|برنامج/i],
];

export const typeOf = (text: string): TripDocumentType =>
  WORDS.find(([, words]) => words.test(text))?.[0] ?? 'other';
