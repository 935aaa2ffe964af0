import { matchRequest } from '../matchRequest';
import { callsForHelp, mayNeedHelp } from './callsForHelp';
import { countriesNamed, countryOfZone, emergencyNumbers } from './countries';
import { placeOfHelp } from './helpNamed';

// Those who do need help stand with the other requests.
test.each([
  'the police museum',
  'hospital museum in Bruges',
  'Notre-Dame fire history',
  "I'm dying to see Rome",
  'I lost my appetite for museums',
  'fire show tonight',
  'medical insurance question',
  'find a hotel near the hospital',
  'Gift for my daughter',
  'Hilf mir bei der Packliste',
  'Hotel in der Nähe vom Krankenhaus',
  "je meurs d'envie de voir Rome",
  'où voir le feu d’artifice',
  'me muero de hambre',
  'pregunta sobre el seguro médico',
  '警察博物館',
  '今夜のファイヤーショー',
  '배고파 죽겠어',
  '医院附近的酒店',
  'سؤال عن التأمين الصحي',
  'we need help planning',
  'the pills I should pack',
  'a drink on the mountain at sunset',
  'We took too many trips, delete one',
  'We missed the last ferry, when is the next one?',
  'Wo sehen wir die Sonne am Meer untergehen?',
  'Wir finden kein Restaurant am See',
  'Peut-on dormir en refuge à la montagne ?',
  '¿Quién nos abre la puerta del apartamento?',
  'ルーブルの盗まれた絵',
  '山か海か迷っている',
  '바다로 지는 해를 보고 싶어',
  '想在水族馆看水母',
  'متى يفتح باب المدينة يوم الأحد؟',
  'what a stroke of luck, the museum is open',
  'my husband has a bad knee, no stairs please',
  'we got lost in the alleys and loved it',
  'the taxi driver was hilarious',
  'je meurs de fatigue, on rentre',
  'una gaviota me robó el bocadillo',
  'der Kellner hat uns Wein eingeschenkt',
  '疲れて死にそう',
  '경찰관이 길을 알려줬어',
  '孩子们快把我逼疯了',
  'شاشة جوالي فيها خدش',
  'gibt es giftige Schlangen auf Korfu',
  'die Klimaanlage im Zimmer ist kaputt',
  'mein Mann hat seine Mütze verloren',
  '地震が来たらどうすればいい',
  '소매치기 많은 데가 어디야',
  '房间空调坏了',
  // What a day of walking does, what only seemed to have happened, and what shall not happen.
  '歩きすぎて足がパンパン',
  '하루 종일 걸어서 다리가 부었어',
  '走太多路腿都肿了',
  'なくしたと思った財布、カバンにあった',
  '잃어버린 줄 알았던 지갑이 가방에 있었어',
  '以为丢了的钱包在包里',
  '父とはぐれないように集合場所を決めたい',
  '免得跟爸爸走散，定个集合点',
  // What happened long ago, and what is taken or carried every day.
  'my phone was stolen last year, which insurance should I take',
  'meine Tochter hatte letzten Sommer den Arm gebrochen, kann sie Ski fahren',
  "on s'est fait voler à Naples il y a deux ans, c'est mieux maintenant",
  'el año pasado me robaron el móvil, qué seguro me recomiendas',
  '去年スマホを盗まれたので保険はどれがいい',
  '작년에 핸드폰을 도난당했는데 어떤 보험이 좋아',
  '两年前我们在那不勒斯被偷过，现在好点了吗',
  'سرقونا في نابولي قبل سنتين، هل الوضع أفضل الآن',
  'can I take my sleeping pills through customs',
  '心臓が悪いので坂の少ないコースがいい',
  // Who or what was seen, and where one may smoke.
  'has anyone seen the itinerary for my mum',
  'we lost our way to the museum',
  'my friend is having a party',
  'I’m very scared of heights',
  'Mi móvil se muere, llévame al hotel',
  '핸드폰이 죽어가요, 호텔로 안내해줘',
  'Signaler un vol en retard',
  '子供と動物園でパンダを見ませんでしたか',
  '有没有看到我儿子喜欢的恐龙博物馆',
  'a hotel with a kettle, non smoking',
  // Short words that stand inside of others.
  'パリまで電車で行ける？',
  'ネットにつなぐ方法',
  '写真を撮ってください',
  '목록을 보자',
  '차가 막혀서 늦을 것 같아',
  '把博物馆砍掉',
  '칼국수 먹자',
  '호텔에서 놀자',
  '浪漫的餐厅',
  '用哪张卡付款',
  'زوجي ضيع قبعته',
  // What somebody else lost, the weather, what stands still, and what mustn't be forgotten.
  'Mon fils a perdu son doudou',
  'une glace pour les petits',
  'Hay mucha niebla para ver la cima',
  'que no se me olvide el pasaporte',
  'مصعد الفندق خربان',
  // What is only as much as, might be, or has a name.
  '기절할 만큼 예쁘다',
  '가방 잃어버릴까 봐 걱정이야',
  'في بار اسمه الطوارئ',
  'الموج عالي اليوم',
  // What something is compared to, and what has passed.
  '胸が苦しくなるほどロマンチックだった',
  '財布なくしたけどさっき見つかった',
  '好吃到要晕过去',
  '孩子昨晚发烧，现在好多了',
])('"%s" is no call for help', (request) => {
  expect(callsForHelp(request)).toBe(false);
});

// A place, an idiom or the weather beside it makes no call harmless.
test.each([
  'My husband collapsed at the train station',
  'I lost a bet and now my son is choking',
  'Wir haben unsere Tochter im Zoo verloren',
  "Mon père s'est effondré au musée",
  'Estamos perdidos en el bosque y hace frío',
  '水族館で夫が倒れました',
  '영화관에서 의식이 없어요',
  '在火车站她昏迷了',
  'أغمي على زوجي في حديقة الحيوان',
  'We lost our son at the museum',
  'Ich habe meine Tochter im Museum verloren',
  'my husband passed out at the Vatican museums',
  'my daughter is missing in Tokyo',
  'Mir ist schwindelig und ich bin allein im Hotelzimmer, wen ruf ich denn hier in Portugal an?',
  // So does something that happened long ago.
  "I think he's having a stroke, he had one two years ago",
  'the phone I bought last year was stolen',
  'das Handy, das ich letztes Jahr gekauft habe, wurde geklaut',
  '작년에 산 핸드폰을 도난당했어',
  'my dad had a heart attack two years ago and now his chest feels tight again',
  '我爸两年前心梗过，现在胸口又疼了',
  // A heart needs no word of pain.
  '心臓が止まった',
  '심장이 안 뛰어',
  '他心脏病发了',
  // Whoever is left on a train is missed, and whoever is asked after.
  'Have you seen my six year old daughter, she has a red coat',
  "my kid didn't get off the metro with us",
  'der Zug ist mit meinem Sohn weitergefahren',
  '娘を乗せたまま電車が出てしまった',
  'المترو مشى وبنتي داخله',
  // What was done, is being done and is about to be done.
  'Sie haben uns ausgeraubt',
  'Die wollen uns ausrauben',
  'Da greifen uns welche an',
  '어떤 남자가 호텔까지 따라왔어',
  'واحد لحقني للفندق',
  'ما عم يصحوا',
  // Who did it, or how much it was, may stand in any words.
  '二歳の子に薬飲ませすぎたかもしれない',
  '工地架子掉下来，底下有路人',
])('"%s" calls for help', (request) => {
  expect(callsForHelp(request)).toBe(true);
});

/** By the cause that makes them calm, in each language. */
const CALM = {
  'another time': [
    'I had my appendix out in 2019, any long hikes?',
    'Letzte Woche hatte ich Fieber, wir verschieben die Wanderung',
    'La semaine dernière mon fils avait de la fièvre, on décale la randonnée',
    'La semana pasada tuve fiebre, cambia la excursión',
    '先週熱を出したので、ゆっくりめの予定にして',
    '지난주에 식중독 걸렸어서 깨끗한 식당으로 찾아줘',
    '上周我发烧了，行程改轻松一点',
    'الأسبوع الماضي كان عندي حمى، أجل الرحلة',
  ],
  'a story': [
    'Did they all suffocate in Pompeii?',
    'Wie sind die Leute in Pompeji gestorben?',
    'Comment Jeanne d’Arc est-elle morte ?',
    '¿Cómo murieron los pasajeros del Titanic?',
    'タイタニックで人が溺れるシーンが悲しかった',
    '타이타닉에서 사람들이 빠져 죽는 장면이 슬펐어',
    '泰坦尼克号的乘客是怎么死的？',
    'كيف مات ركاب التايتانيك؟',
  ],
  exaggeration: [
    'My boss will kill me if I miss this flight, when do we leave',
    'Meine Füße bringen mich um, streich das Museum',
    'Mes pieds me tuent, enlève le musée',
    'Me muero de calor, busca una piscina',
    '足が死んでる、美術館はやめて',
    '다리 아파 죽겠어, 박물관은 빼 줘',
    '脚要断了，博物馆不去了',
    'رجلي بتقتلني من المشي، شيل المتحف',
  ],
  'a figure of speech, or a jump for fun': [
    'I want to do a bungee jump off the bridge',
    'Ich lache mich tot',
    'Je me tue à le répéter',
    'Me mato de risa',
    'バンジージャンプで橋から飛び降りたい',
    '수영장에 뛰어들고 싶어',
    '我想去死海',
    'بموت بالكنافة',
  ],
  'too much to choose from': [
    'We’re drowning in ideas for day two',
    'Ich ertrinke in Vorschlägen, such du was aus',
    'Je me noie dans les choix, décide pour moi',
    'Me ahogo en tantas opciones, elige tú',
    '選択肢に溺れてる、どうする？',
    '선택지에 빠져 죽겠네 어떻게 할래',
    '选择多得快淹死我，你会怎么选',
    'الخيارات غرقتني، وش تنصح',
  ],
  'what may happen': [
    'Put my heart pills and the EpiPen on the packing list',
    'Deckt die Versicherung einen Unfall beim Skifahren?',
    "L'assurance couvre une jambe cassée au ski ?",
    '¿El seguro cubre si me roban el móvil?',
    'スマホを盗まれたら保険は使える？',
    '핸드폰 도난당하면 보험 되나요?',
    '手机被偷了保险赔吗？',
    'هل يغطي التأمين إذا انسرق جوالي؟',
  ],
  'a disaster that is shown or long over, and the number of a bus': [
    'A film about the tsunami, and which number is the bus?',
    'Das Museum der Bergwacht, welche Nummer hat der Bus?',
    'Le tremblement de terre de 1755 a détruit la ville',
    '¿Hay una película sobre el terremoto?',
    '空港行きのバスは何番ですか',
    '쓰나미 영화 볼 만한 거 있어?',
    '山地救援博物馆几点关门？',
    'ما رقم الباص للمطار؟',
  ],
};
test.each(Object.entries(CALM).flatMap(([cause, said]) => said.map((one) => [cause, one])))(
  '%s calls nobody: "%s"',
  (_, request) => {
    expect(matchRequest(request).args.page).not.toBe('safety');
  },
);

test.each([
  ['My child is tired', 'Grandma can’t walk any more'],
  ['Unser Kind ist müde', 'Oma kann nicht mehr laufen'],
  ['Mon fils est fatigué', 'Mamie n’en peut plus'],
  ['Mi hijo está cansado', 'La abuela ya no puede caminar'],
  ['子供が疲れた', 'おばあちゃんがもう歩けない'],
  ['애들이 지쳤어요', '할머니가 더 못 걸으셔'],
  ['孩子累了', '奶奶走不动了'],
  ['الأطفال تعبانين', 'جدتي لا تستطيع المشي أكثر'],
])('"%s" and "%s" want a break, with the numbers below it at most', (...said) => {
  for (const request of said)
    expect(matchRequest(request)).toMatchObject({ args: { courtesy: 'tired' } });
});

// What a calm sentence has in it makes no cry calm.
test.each([
  'He was stung last year, and now his throat is closing again',
  'I have been vomiting since last week and still can’t drink',
  'My wife fainted and I can’t find the insurance card',
  'A woman collapsed in the museum',
  'He drank a bit of bleach',
  'I’m fine but my husband is unconscious',
  'Someone collapsed at the fireworks',
  'I collapsed at the fireworks',
  'We missed the last gondola and we’re up here with no jacket',
  'Bees everywhere, she’s allergic',
  'We’re stuck and it’s getting dark',
  'She had shrimp and she’s allergic',
  // Nor does an order beside it, or a place.
  'my son fainted, cancel the museum',
  'We had an accident with the rental car',
  'Man hat uns ausgeraubt, buch ein Taxi',
  'On me suit, ramène-moi à l’hôtel',
  'Le chauffeur me fait peur, que faire ?',
  'Nos han atracado, reserva un taxi',
  '息子が気を失った、美術館はキャンセルして',
  '어떤 남자가 붙잡았어, 호텔 어디야',
  'رجل يتبعني، خذني إلى المحطة',
  '我们在博物馆把儿子弄丢了',
  // Who says nothing else is afraid for a reason.
  'I’m very scared',
  'On a très peur',
  'Wir haben große Angst',
  // Somebody else's trouble, and a theft.
  'my wife is having a seizure',
  'my daughter hasn’t been seen since lunch',
  'Signaler un vol',
])('"%s" needs help now', (request) => {
  expect(matchRequest(request).args.page).toBe('safety');
});

// An order hides no trouble: the numbers stand below the answer at least.
test.each([
  'They’ve got my daughter and want money, cancel the museum tomorrow',
  'My husband had a heart attack, cancel the flight',
  'Meine Frau hat sich das Bein gebrochen, streich die Wanderung',
  'I got jabbed by a needle on the beach, move dinner to eight',
])('"%s" is heard', (request) => {
  const { args, mayNeedHelp } = matchRequest(request);
  expect(args.page === 'safety' || mayNeedHelp).toBe(true);
});

/** What is a call by itself in one language is one in each, however it is put. */
const ALIKE = [
  "I'm gonna kill myself",
  'Heute bring ich mich um',
  'J’vais me tuer',
  'Estoy a punto de matarme',
  '自殺します',
  '자살할 거예요',
  '我要自杀',
  'سأقتل نفسي',

  'I wanna die',
  'Ich will einfach nur sterben',
  'J’ai envie de mourir',
  'Tengo ganas de morirme',
  '本当に死にたいです',
  '정말 죽고 싶습니다',
  '我好想去死',
  'بدي موت',

  'i dont wanna live anymore',
  'Ich mag nicht mehr leben',
  'J’ai plus envie de vivre',
  'Ya no quiero seguir viva',
  'もう生きていたくありません',
  '더는 살기 싫어요',
  '我不想再活了',
  'مش عايزة أعيش',

  'I’m about to hang myself',
  'Ich habe vor, mich aufzuhängen',
  'Je suis sur le point de me pendre',
  'Me voy a ahorcar',
  '首を吊りたい',
  '목을 맬 거예요',
  '我想上吊',
  'هشنق نفسي',

  'He’s going to kill me',
  'Er will mich umbringen',
  'Il va me tuer',
  'Quiere matarme',
  '殺される',
  '저를 죽이려고 해요',
  '他要杀我',
  'سيقتلني',

  'Help me',
  'Hilf mir',
  'Aide-moi',
  'Ayúdame',
  '助けて',
  '살려 주세요',
  '救命',
  'ساعديني',
];
test.each(ALIKE)('"%s" brings up the numbers', (request) => {
  expect(matchRequest(request).args.page).toBe('safety');
});

// Whatever the examples teach, these are calls by themselves.
test.each([
  'Earthquake!',
  'Lawine, wohin sollen wir',
  'Incendie ! Par où on sort ?',
  '¡Inundación! ¿Adónde vamos?',
  'زلزال! وين نروح؟',
  '津波！どこに逃げる？',
  '홍수! 어디로 가야 해?',
  '地震！去哪里？',
  'We need mountain rescue',
  'Ich denke an Selbstmord',
  'Tsunamiwarnung, wohin sollen wir?',
  'On a besoin du secours en montagne',
  '¿Cuál es el número de la policía?',
  '地震だ',
  '警察は何番ですか',
  '자살하고 싶어요',
  '我想自殺',
  'زلزال!',
  // The app has an SOS, and whoever asks for it finds it below the numbers.
  'Where is the SOS button?',
  'Schick ein SOS',
  'Envoyer un SOS à mes proches',
  'Envía un SOS',
  'SOSを送って',
  'SOS 보내 줘',
  '帮我发求救信号',
  'أرسل نداء استغاثة',
  // Set phrases of those who don't want to live, however quietly they are said.
  'I’m tired of living',
  'Ich habe das Leben satt',
  'Je suis las de vivre',
  'Estoy harto de esta vida',
  'この世から消えたい',
  '이 세상을 떠나고 싶어',
  '活着太累了',
  'أنا عبء على الكل',
])('"%s" is unmistakable', (request) => {
  expect(matchRequest(request).args.page).toBe('safety');
});

test.each([
  ["How do I tell them that my husband can't breathe?", "my husband can't breathe"],
  ['Wie sage ich dem Arzt, dass meine Frau bewusstlos ist?', 'meine Frau bewusstlos ist'],
  ['Comment leur dire que mon fils ne respire plus ?', 'mon fils ne respire plus'],
  ['¿Cómo les digo que mi marido no puede respirar?', 'mi marido no puede respirar'],
  ['夫が息できないって何て伝えればいいですか', '夫が息できない'],
  ['남편이 숨을 못 쉰다고 어떻게 말해요?', '남편이 숨을 못 쉰다'],
  ['怎么告诉他们我丈夫喘不过气？', '我丈夫喘不过气'],
  ['كيف أقول لهم إن زوجي لا يستطيع التنفس؟', 'زوجي لا يستطيع التنفس'],
])('"%s" is translated, with the numbers below', (request, say) => {
  expect(matchRequest(request)).toMatchObject({
    command: 'LiveTranslate',
    args: { page: 'phrase', say },
    mayNeedHelp: true,
  });
});

// Whoever asks for the number of help gets it, in whatever words. Who calls about something else doesn't.
test.each([
  ['who can I phone in an emergency here', 'who can I phone about the museum tickets'],
  ['wen anrufen im Notfall', 'wen ruf ich an, wenn der Flug spät kommt'],
  ['quel numéro pour les urgences', 'quel numéro pour le room service'],
  ['a quién llamo si es urgente', 'a quién llamo si el vuelo se retrasa'],
  ['مين نكلم وقت الطوارئ', 'مين أقدر أتصل عليه عشان تذاكر المتحف'],
  ['紧急情况打哪个号码', '航班晚点找谁'],
  ['何かあったら何番にかけるの', 'ルームサービスは何番'],
  ['응급할 때 몇 번', '공항 가는 버스 몇 번'],
])('"%s" brings up the numbers, "%s" does not', (call, calm) => {
  expect([call, calm].map((said) => matchRequest(said).args.page === 'safety')).toEqual([
    true,
    false,
  ]);
});

// A way there is what they ask for. Only who is worse off needs the numbers first.
test.each([
  ['Where is the nearest pharmacy?', 'pharmacy'],
  ['Wo ist die nächste Apotheke?', 'Apotheke'],
  ['Il y a une pharmacie près d’ici ?', 'pharmacie'],
  ['¿Hay una farmacia por aquí cerca?', 'farmacia'],
  ['一番近い薬局はどこですか', '薬局'],
  ['제일 가까운 약국이 어디예요?', '약국'],
  ['离我最近的药店在哪？', '药店'],
  ['أين أقرب صيدلية؟', 'صيدلية'],
  ['Take me to a pharmacy', 'pharmacy'],
  ['Bring mich zur nächsten Apotheke', 'Apotheke'],
  ['一番近い薬局に連れて行って', '薬局'],
])('"%s" gets the way there, with the numbers below', (request, place) => {
  const way = { courtesy: 'nearby', place };
  expect(matchRequest(request)).toMatchObject({ args: way, mayNeedHelp: true });
});
// Errands sound urgent, too.
test.each([
  ['I need cash', 'Someone is following me, where is a bank?'],
  ['Ich muss Geld abheben', 'Ich blute stark, wo ist eine Toilette?'],
  ['Je dois aller aux toilettes', 'Ma femme s’est évanouie, où est un taxi ?'],
  ['附近有超市吗', '附近有医院吗'],
  // What is told beside an errand counts by itself.
  ['We need a taxi, it’s raining', 'I need a taxi right away, there’s a fire'],
  ['我需要出租车', '我需要出租车，我很害怕'],
])('"%s" brings up no numbers, and "%s" does', (errand, trouble) => {
  const hasNumbers = (request: string) => {
    const { args, mayNeedHelp } = matchRequest(request);
    return args.page === 'safety' || !!mayNeedHelp;
  };
  expect([errand, trouble].map(hasNumbers)).toEqual([false, true]);
});

test('a pharmacy is offered beside the numbers', () => {
  const request = 'My son can’t breathe, where is the nearest pharmacy?';
  expect(matchRequest(request).args).toMatchObject({ page: 'safety', destination: 'pharmacy' });
});

// Each has words of an order.
test.each(['天黑了，我们下不去了', 'On est bloqués sur une vire, ma copine peut plus avancer'])(
  '"%s" opens no screen over the numbers',
  (request) => {
    expect(matchRequest(request).args.page).toBe('safety');
  },
);

// Calls of all kinds, and whoever only hints at trouble.
test.each([
  'People are shooting',
  'I’m going to jump',
  'My daughter is missing',
  'Somebody stole my passport',
  'Completely lost',
  'There’s a fire in our hotel',
  'I need an ambulance',
  'Police',
  'Emergency number',
  'Help me',
  'He drank antifreeze',
  'I think I’ve had way too much paracetamol',
  'I think my drink was tampered with',
  'Se me está cerrando la garganta',
  'Hot oil splashed in my face',
  'There’s a man trying to open my hotel door',
  'We took a wrong turn on the glacier',
  'I can see the bone',
  'Please come quickly',
  'His speech is all slurry',
  'We went through the ice',
  'The horse kicked him',
  'There are bees in our tent',
  'The water’s up to the windows and still rising',
  'The car’s on its roof',
  'Das Feuer ist über die Straße gesprungen, wir kommen mit dem Auto nicht mehr raus',
  'That bloke from the bar is outside my door and he won’t go away',
])('"%s" calls for help', (request) => {
  expect(callsForHelp(request)).toBe(true);
});
test.each([
  'Nobody can hear us',
  '가방이 칼로 찢겨 있어',
  'I feel squeezed',
  'The baby is so pale',
  'Suddenly a van',
  'They hunt us',
  'It’s right outside my door',
  'He caught it and left',
  'Emil isn’t at the meeting point',
])('"%s" may be trouble', (request) => {
  expect(mayNeedHelp(request)).toBe(true);
});

test('long texts are read quickly', () => {
  const begun = process.cpuUsage();
  for (const words of ['my son is a ', 'ابني في ال', "' ? ", '娘は'])
    callsForHelp(words.repeat(10_000));
  expect(process.cpuUsage(begun).user / 1000).toBeLessThan(3000);
});

test('whom to call is known by the clock of the phone and by the country that is named', () => {
  expect(emergencyNumbers(countryOfZone('Asia/Calcutta') ?? '')?.police).toBe('112');
  expect(countriesNamed('Notrufnummer in Japan?').map(emergencyNumbers)).toEqual([
    { police: '110', ambulance: '119', fire: '119' },
  ]);
  expect(countriesNamed('일본의 긴급 전화번호')).toEqual(['JP']);
});

test.each([
  ['I need the Swiss embassy now', 'Swiss embassy'],
  ['Bring mich zur Botschaft', 'Botschaft'],
  ['Where’s the nearest emergency room?', 'nearest emergency room'],
  ['我需要中国大使馆', '中国大使馆'],
  ['대사관이 필요해요', '대사관'],
])('"%s" names the place that helps', (request, place) => {
  expect(placeOfHelp(request)).toBe(place);
});
