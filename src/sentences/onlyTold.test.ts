import { matchRequest } from './matchRequest';

/** None of these is an example that was learned from. */
const said = {
  en: {
    told: [
      'Our train to Florence is on 23 December at 9',
      'The wedding in Vienna is on 12 June',
      'We meet Anna in Rome on 22 December',
      'Jill gets back from Porto on New Year’s Day',
      'I fetch my bike from the repair shop on Tuesday',
      'Have you put the castle in?',
      'I’d love to see Porto one day',
      'We’re torn between Rome and Athens',
      'My sister will be in Athens from 3 to 9 June',
      'Our tickets are still at the hotel',
    ],
    wished: [
      'Vienna, 12 to 15 May',
      'We’re off to Lisbon on 3 May for four days',
      'My sister marries in Rome on 12 June, we’re there from the 10th to the 14th',
      'Is a weekend enough for Porto? Then plan it',
      'My friends and I are in Rome from 3 to 7 May',
    ],
    changed: [
      'We’ve fallen for Porto, one day longer',
      'Could we eat somewhere cheaper in Rome?',
      'Monday looks tiring, cut something',
      'Why don’t we see the abbey on Monday?',
    ],
    forPhone: 'Turn it down a bit',
  },
  de: {
    told: [
      'Unser Zug nach Florenz geht am 23. Dezember um 9',
      'Das Hotel in Prag ist ab 3. März gebucht',
      'Im Juli waren wir drei Tage in Barcelona',
      'Jonas kommt an Neujahr aus Porto zurück',
      'Dienstag hole ich mein Rad aus der Werkstatt',
      'Irgendwann will ich mal nach Porto',
      'Meine Eltern machen im Mai fünf Tage Rom',
      'Unsere Tickets liegen noch daheim',
    ],
    wished: [
      'rom ostern zwei erwachsene',
      'Wir fahren am 3. Mai für vier Tage nach Lissabon',
      'Meine Schwester heiratet am 12. Juni in Rom, wir sind vom 10. bis 14. dort',
      'Reicht ein Wochenende für Porto? Dann plan es',
    ],
    changed: [
      'Wir haben uns in Porto verliebt, einen Tag länger',
      'Bitte günstigere Restaurants in Rom',
      'Montag wirkt zu voll, streich etwas',
    ],
    forPhone: 'stell das Handy auf lautlos',
  },
  fr: {
    told: [
      'Le mariage à Vienne est le 12 juin',
      'On retrouve Anna à Rome le 22 décembre',
      'Le musée d’Athènes est fermé le 25 mars',
      'Jeanne rentre de Porto le jour de l’An',
      'Mardi je récupère mon vélo chez le réparateur',
      'J’aimerais bien voir Porto un jour',
      'On hésite entre Rome et Athènes',
      'Mes parents font cinq jours à Rome en mai',
    ],
    wished: [
      'Noël à Vienne avec les enfants',
      'Vienne, du 12 au 15 mai',
      'Ma sœur se marie à Rome le 12 juin, on y est du 10 au 14',
      'Un week-end suffit pour Porto ? Alors organise-le',
    ],
    changed: [
      'On est tombés amoureux de Porto, un jour de plus',
      'Des restaurants moins chers à Rome',
      'Lundi a l’air fatigant, enlever quelque chose ?',
    ],
    forPhone: 'enlève le son',
  },
  es: {
    told: [
      'La boda en Viena es el 12 de junio',
      'Quedamos con Ana en Roma el 22 de diciembre',
      'Trabajo en Londres el 3 y el 4 de marzo',
      'Juana vuelve de Oporto en Nochevieja',
      'El martes recojo la bici del taller',
      'Algún día iremos a Oporto',
      'Mi hermana está en Atenas del 3 al 9 de junio',
    ],
    wished: [
      'París en primavera para dos',
      'Nos vamos a Lisboa el 3 de mayo cuatro días',
      'Mi hermana se casa en Roma el 12 de junio, estamos allí del 10 al 14',
      '¿Basta un fin de semana para Oporto? Pues organízalo',
    ],
    changed: [
      'Nos hemos enamorado de Oporto, un día más',
      'Restaurantes más baratos en Roma',
      'El lunes parece agotador, quita algo',
    ],
    forPhone: 'quita el sonido',
  },
  ar: {
    told: [
      'العرس في فيينا يوم 12 يونيو',
      'سنلتقي آنا في روما يوم 22 ديسمبر',
      'المتحف في أثينا مغلق يوم 25 مارس',
      'سلمى راجعة من بورتو ليلة رأس السنة',
      'الثلاثاء أستلم دراجتي من التصليح',
      'محتارة بين روما وأثينا',
      'أختي في أثينا من 3 إلى 9 يونيو',
    ],
    wished: [
      'فيينا من 12 إلى 15 مايو',
      'أمستردام من الجمعة إلى الأحد',
      'أختي تتزوج في روما ١٢ يونيو ونحن هناك من ١٠ إلى ١٤',
      'يومين يكفوا بورتو؟ رتبها',
    ],
    changed: ['وقعنا في حب بورتو، يوم إضافي', 'مطاعم أرخص في روما', 'الاثنين شكله متعب، خففه'],
    forPhone: 'اخفض الموسيقى',
  },
  ja: {
    told: [
      'ウィーンでの結婚式は6月12日です',
      '12月22日にローマでアンナに会います',
      'アテネの博物館は3月25日は休みです',
      '姉が元日にポルトから帰ってくる',
      '火曜に修理した自転車を取りに行く',
      'いつかポルトに行ってみたいな',
      '妹は6月3日から9日までアテネにいる',
    ],
    wished: [
      'ウィーン、5月12日から15日まで',
      '5月3日から4日間リスボンに行きます',
      '姉の結婚式が6月12日ローマで、10日から14日まで滞在',
      'ポルトは2日で足りる？じゃあ計画して',
    ],
    changed: [
      'ポルトは素敵、もう1泊お願い',
      'ローマではもっと安いレストランにして',
      '月曜は疲れそう、減らして',
    ],
    forPhone: '電気を消して',
  },
  ko: {
    told: [
      '피렌체 가는 기차는 12월 23일 9시예요',
      '12월 22일에 로마에서 안나를 만나',
      '우리 형은 11월 18일까지 도쿄에 있어',
      '언니가 새해 첫날 포르투에서 돌아와',
      '화요일에 수리 맡긴 자전거를 찾아',
      '언젠가 포르투에 가 보고 싶어',
      '누나는 6월 3일부터 9일까지 아테네에 있어',
    ],
    wished: [
      '빈, 5월 12일부터 15일까지',
      '12월 23일에 피렌체로 3일 가고 싶어요',
      '누나 결혼식이 6월 12일 로마라서 10일부터 14일까지 있어요',
      '포르투 이틀이면 충분해? 그럼 짜 줘',
    ],
    changed: [
      '포르투 정말 좋다, 거기서 하룻밤 더',
      '로마에서는 더 싼 식당으로 해줘',
      '월요일이 빡빡해, 줄여 줘',
    ],
    forPhone: '소리 좀 줄여줘',
  },
  zh: {
    told: [
      '维也纳的婚礼在6月12日',
      '12月22日我们在罗马见安娜',
      '3月3日和4日我在伦敦上班',
      '姐姐元旦从波尔图回来',
      '星期二去取修好的自行车',
      '总有一天要去波尔图',
      '我妹妹6月3日到9日在雅典',
    ],
    wished: [
      '维也纳，5月12日到15日',
      '我们5月3日去里斯本四天',
      '姐姐6月12号在罗马结婚，我们10号到14号在那里',
      '波尔图两天够吗？那就安排吧',
    ],
    changed: ['波尔图太棒了，在那儿多住一晚', '罗马的餐厅换便宜一点的', '星期一太满，减一点'],
    forPhone: '手机调成静音',
  },
};

// The key of each entry fills the `%s` in the title and is otherwise unused. A language added to
// `said` gets its own test with no change here, but it needs all four groups: spreading a missing
// list would throw before anything is compared.
test.each(Object.entries(said))(
  'a stay of one’s own is a wish, and a town with a date is none yet, in %s',
  (_, { told, wished, changed, forPhone }) => {
    // The request is put before its command so that a failure shows which sentence went wrong.
    // With one comparison per language, all its wrong sentences appear in the same diff, where a
    // check inside the loop would stop at the first. `forPhone` is a single string and must not be
    // spread, or it would be matched letter by letter.
    const commands = [...told, ...wished, ...changed, forPhone].map(
      (request) => `${request}: ${matchRequest(request).command}`,
    );
    expect(commands).toEqual([
      ...told.map((request) => `${request}: AnswerQuestion`),
      ...wished.map((request) => `${request}: PlanTrip`),
      ...changed.map((request) => `${request}: ModifyTrip`),
      `${forPhone}: AnswerQuestion`,
    ]);
  },
);
