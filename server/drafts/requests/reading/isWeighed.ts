/** What makes a request depend on something, or on an answer: nothing of it may be done yet. */
const open = [
  // "If it rains"
  '(?:if|in case|unless|falls|wenn|sofern|au cas ou|si|en caso de que) (?:it |es |il |the weather |das wetter |le temps |hace |hay )?(?:rains?|regnet|schlecht|pleut|pleuvait|llueve|lluvia|mal tiempo|bad)',
  "s'il pleut",
  // "Either the tower or the castle", "or not?"
  '(?:either|entweder|soit) .* (?:or|oder|soit)',
  '(?:or|oder|ou|o) (?:not|nicht|pas|no)(?= ?(?:[?,.]|$))',
  "what do you think|was meinst du|was denkst du|qu'en penses-tu|tu en penses quoi|que te parece|que opinas",
];
/** The same for what begins a sentence: "should I…", "I hope…". */
const opening = [
  'should (?:i|we)|soll(?:te)? ich|sollte[n]? wir|dois-je|devrait-on|devrions-nous|deberia(?:mos)?',
  "i hope|we hope|hopefully|ich hoffe|wir hoffen|hoffentlich|j'espere|on espere|esperons|espero|esperamos|ojala",
];
/** "We've booked a table at eight": by itself, that asks for nothing. */
const told =
  "^(?:(?:we|i)(?:'ve| have)(?: already)? (?:booked|reserved|got)|wir haben .*(?:reserviert|gebucht)|ich habe .*(?:reserviert|gebucht|gesehen|besucht)|(?:we|i) (?:saw|visited|went)|wir waren|on a (?:vu|visite)|vimos|visitamos|on a (?:deja )?reserve|nous avons reserve|j'ai reserve|(?:hemos|he) reservado|tenemos .*reserva)";

const isOpen = new RegExp(
  `(?<!\\p{L})(?:${open.join('|')})(?!\\p{L})|^(?:${opening.join('|')})(?!\\p{L})`,
  'u',
);
const isTold = new RegExp(told, 'u');

/** Whether a plain message, in English, German, French or Spanish, only weighs something or tells of it. */
export const isWeighed = (plain: string): boolean =>
  isOpen.test(plain) ||
  (isTold.test(plain) && !/[,;.] ?\p{L}| (?:so|also|donc|asi que) /u.test(plain));

/** "The fountain is lovely at night", in the languages that need no "is" for it. */
const praise =
  /(?:きれい|綺麗|素敵|美しい|すごい)(?:です|だ)?(?:よね|ね|よ|な)?[。!]?$|(?:예뻐|예쁘다|예쁘네|아름다워|아름답|멋지|멋져)\p{L}{0,3}[.!]?$|(?:很|真|好|非常)(?:漂亮|美|好看)\p{L}?[。!]?$|(?<!\p{L})(?:جميل|حلو|رايع|رائع)ه?(?!\p{L})/u;
export const isPraised = (plain: string): boolean =>
  praise.test(plain) && !/[,،、;.。!?؟] ?\p{L}/u.test(plain);
