/*
 * Checks how one sentence of free text, written in any of several languages, becomes a travel wish
 * or a reason for refusing it. The queries go through readRequest with the same fixed day, by way
 * of two helpers. One folds the whole wish into a short line, so that a wide table can compare
 * places, length, split, dates and tastes at once. The other hands back the wish itself, or throws
 * when the query is refused, and the smaller tables each look at one part of it: travellers,
 * money, diets, hours, country. No state that changes is shared, so the tests can run in any
 * order.
 */
import { planTexts } from '../../../src/plan/planTexts';
import { readRequest } from './readRequest';
import type { WishedPlace } from './wish.types';

/**
 * A Wednesday, and the day from which relative dates count. "Thursday till Sunday" therefore
 * starts on 11 March, "this weekend" on the 13th, "next week" on Monday the 15th, and "next month"
 * is month 4. Dates without a year or month take the next one to come: "el 12" is 12 March, and 3
 * June lies in 2027. Feasts depend on it too, with Good Friday on 26 March. Another day here would
 * shift the expected dates all through the tables.
 */
const today = '2027-03-10';

/**
 * Gives a place of any kind one short label, which lets the tables write places as plain text. The
 * label doesn't tell the kind, except that a country shows as its code.
 */
const nameOf = (place: WishedPlace) => {
  // Cities keep their name one level down, in a field that is itself called city. Returning here
  // also narrows the type for the checks that follow.
  if (place.type === 'city') return place.city.city;
  // A country yields its code and not its name, so "Paris and Luxembourg" reads as Paris+LU and
  // can't be mistaken for two towns. Kinds other than city, town and country fall through to the
  // last branch and need a name of their own.
  return place.type === 'town'
    ? place.town.name
    : place.type === 'country'
      ? place.code
      : place.name;
};

/**
 * Folds the result into one line that can be compared as a whole, in the order places, days,
 * split, marks. As the comparison is exact, a mark that shouldn't be there fails a test just as a
 * missing one does. What isn't folded in, such as the number of adults, the diets, the money or
 * the hours, goes unnoticed here and has its own tables further down.
 */
function read(query: string): string {
  // No focus tags and no position are passed, so whatever the wish holds has to come from the text
  // and the day. That is why "A weekend away. Anywhere. Please." can expect a fixed town here,
  // while the tests that need a position use the other helper.
  const result = readRequest({ query, focusTags: [], today });
  // A refusal has no wish to take apart, so it must be dealt with before the next line. Its reason
  // takes the place of the summary, and the table can list no_trip or unknown_place in the same
  // column as the wishes.
  if ('refused' in result) return result.refused;
  // The length and the split are read separately, which lets the tables check that the parts add
  // up to the whole: 10 days with 4 nights in Lisbon and the rest in Porto must come out as 10 and
  // 4+6.
  const { places, days, stays, fromDate, month, taste } = result.wish;
  // The order of the marks is fixed here and doesn't follow the query. "nicht so viele Museen,
  // lieber Parks" names the museums first, yet gives "outdoor_adventures, few art_galleries",
  // since interests come before what is wanted sparingly. Ordinary values leave no mark: no kids,
  // a budget of 2, a normal pace. The list of sparing tags may be absent, hence the fallback to an
  // empty list. Whoever moves or adds a mark has to adapt the expected lines.
  const marks = [
    fromDate,
    month && `month ${month}`,
    taste.kids && `${taste.kids} kids`,
    taste.budget !== 2 && `budget ${taste.budget}`,
    taste.pace !== 'normal' && taste.pace,
    taste.gentle && 'gentle',
    taste.staysLow && 'low',
    ...taste.interests,
    ...taste.avoided.map((tag) => `no ${tag}`),
    ...(taste.sparing ?? []).map((tag) => `few ${tag}`),
  ];
  // Days per town, in the order of the places, show only when the wish has a split. "London and
  // Paris, 3 days each" gives " (3+3)", while "Paris and Rome for two, 5 days" has none and ends
  // after its 5. The two cases must stay apart, because a split that nobody asked for would be an
  // error.
  const each = stays ? ` (${stays.join('+')})` : '';
  // The filter drops what the conditions above left behind, be it undefined, false or the 0 of no
  // kids, which would otherwise turn up as text or as empty gaps between commas. For "Rome 4 days,
  // not too pricey" only "budget 1" survives, and the line is "Rome 4, budget 1".
  return [`${places.map(nameOf).join('+')} ${days}${each}`, ...marks.filter(Boolean)].join(', ');
}

// A range counts both its ends, so 3 to 8 June is 6 days. Nights make one day more, which goes to
// the last town: 3 nights in Paris and 4 in London are 8 days, split 3+5. A whole that was said
// wins over that sum. A numeric date counts only if it can be read one way: 12/06 - 18/06 must be
// June, as there is no month 18, but 6/12 alone gives no date. Half weeks round down, 2.5 weeks
// being 17 days. Towns without a length get a default, mostly 3 days.
test.each([
  // The same wish in eight languages.
  ['5 days in Lisbon with two kids', 'Lisbon 5, 2 kids'],
  ['去里斯本玩五天，带两个孩子', 'Lisbon 5, 2 kids'],
  ['Cinco días en Lisboa con dos niños', 'Lisbon 5, 2 kids'],
  ['Cinq jours à Lisbonne avec deux enfants', 'Lisbon 5, 2 kids'],
  ['子供2人とリスボン5日間', 'Lisbon 5, 2 kids'],
  ['5 Tage Lissabon mit zwei Kindern', 'Lisbon 5, 2 kids'],
  ['리스본 5일, 아이 2명', 'Lisbon 5, 2 kids'],
  ['خمسة أيام في لشبونة مع 2 أطفال', 'Lisbon 5, 2 kids'],
  ['Lisbon for a family of three', 'Lisbon 3, 1 kids'],
  // Dates, lengths and months.
  ['Rome from 3 to 8 June', 'Rome 6, 2027-06-03'],
  ['Three days in Porto. 3 days in Porto: Ribeira and the port cellars', 'Porto 3'],
  ['Paris, Dec 30 to Jan 2', 'Paris 4, 2027-12-30'],
  ['Eine Woche Wien vom 3. bis 8. Juni', 'Vienna 6, 2027-06-03'],
  ['6月3日から8日まで東京', 'Tokyo 6, 2027-06-03'],
  ['من 3 إلى 8 يونيو في القاهرة', 'Cairo 6, 2027-06-03'],
  ['Rome in February, 3 days', 'Rome 3, month 2'],
  ['Paris 12/06 - 18/06', 'Paris 7, 2027-06-12'],
  ['Paris 6/12 to 6/18/2028', 'Paris 7, 2028-06-12'],
  ['Paris from 6/12, 3 days', 'Paris 3'],
  ['We may visit Rome for 3 days', 'Rome 3'],
  // Whoever says how long they stay in the other towns only starts in the first one.
  ['By train from Berlin to Paris, 4 days Paris and 3 days Lyon', 'Paris+Lyon 7 (4+3)'],
  ['베를린에서 기차로 파리로, 파리 4일, 리옹 3일', 'Paris+Lyon 7 (4+3)'],
  ['From Rome to Florence, 3 days in Rome, 2 in Florence', 'Rome+Florence 5 (3+2)'],
  ['서울 3박 4일', 'Seoul 4'],
  ['Lisbon', 'Lisbon 3'],
  ['a week in Portugal next month', 'PT 7, month 4'],
  ['Trip to Istanbul, return June 14', 'Istanbul 3, 2027-06-12'],
  ['Fly to Rome on June 3 and back June 8', 'Rome 6, 2027-06-03'],
  // The whole holds, and a town that is named again has a part of it.
  ['Lisbon and Sintra, 5 days, 2 nights in Sintra', 'Lisbon+Sintra 5 (3+2)'],
  ['Lisboa y Sintra, 5 días, 2 noches en Lisboa', 'Lisbon+Sintra 5 (2+3)'],
  ['リスボンとシントラ5日間、シントラに2泊', 'Lisbon+Sintra 5 (3+2)'],
  ['مدريد وبورتو، 8 أيام، 5 منها في بورتو', 'Madrid+Porto 8 (3+5)'],
  // The way back is no length, and needs no month.
  ['Go to Istanbul on June 10th and come back on the 14th', 'Istanbul 5, 2027-06-10'],
  ['Prag vom 3. Mai bis zum 7.', 'Prague 5, 2027-05-03'],
  ['Salgo a Lisboa el 12 y regreso el 16', 'Lisbon 5, 2027-03-12'],
  ['J’arrive à Porto le 2 juillet et je repars le 6', 'Porto 5, 2027-07-02'],
  ['6月10日にイスタンブールに行って14日に帰ってくる', 'Istanbul 5, 2027-06-10'],
  ['6월 10일에 이스탄불에 가서 14일에 돌아와요', 'Istanbul 5, 2027-06-10'],
  ['六月十号去伊斯坦布尔，十四号回来', 'Istanbul 5, 2027-06-10'],
  ['السفر إلى إسطنبول يوم 12 والعودة يوم 16', 'Istanbul 5, 2027-03-12'],
  ['Freitag nach Wien und Montag wieder heim', 'Vienna 4, 2027-03-12'],
  ['Back to Rome on June 10 for 4 days', 'Rome 4, 2027-06-10'],
  ['Paris on June 3 and 2 museums', 'Paris 3, 2027-06-03, art_galleries'],
  ['6月10日から4日間ローマ', 'Rome 4, 2027-06-10'],
  ['Fly to Lisbon on 3 June, back to Munich on 8 June', 'Lisbon 6, 2027-06-03'],
  ['Arrive in Lisbon 2 June. Back three days later.', 'Lisbon 4, 2027-06-02'],
  ['6月12日到维也纳，三天后回来', 'Vienna 4, 2027-06-12'],
  ['Prague, Thursday till Sunday, 4 girls', 'Prague 4, 2027-03-11'],
  ['Sevilla und Granada, je 3 Tage', 'Seville+Granada 6 (3+3)'],
  ['Seville and Granada, 8 days, 4 days each', 'Seville+Granada 8 (4+4)'],
  ['5 days in Seville and Granada, tapas each day', 'Seville+Granada 5, foodie_experiences'],
  ['Madrid from Good Friday to Easter Monday', 'Madrid 4, 2027-03-26'],
  ['Karfreitag bis Ostermontag in Madrid', 'Madrid 4, 2027-03-26'],
  ['复活节去布拉格', 'Prague 3, 2027-03-26'],
  ['3 days in Rome next weekend', 'Rome 3, 2027-03-20'],
  // What is counted holds, and what is said vaguely gives way to it.
  ['a romantic long weekend in Rome, 4 days from 14 May', 'Rome 4, 2027-05-14'],
  ['ローマで連休、4日間', 'Rome 4'],
  ['A long weekend in Rome, Thursday to Sunday', 'Rome 4, 2027-03-11'],
  ['A long weekend in Rome, one day at the beach', 'Rome 3, water_sports'],
  ['Una semana en Oporto y Lisboa\nUn día de playa', 'Porto+Lisbon 7, water_sports'],
  ['10 Tage Porto und Lissabon, ein Tag am Strand', 'Porto+Lisbon 10, water_sports'],
  ['波尔图和里斯本一周，一天去海滩', 'Porto+Lisbon 7, water_sports'],
  ['3 días en Oporto y un día de playa en Lisboa', 'Porto+Lisbon 4 (3+1), water_sports'],
  ['Rome for the weekend, there on Thursday, back on Sunday', 'Rome 4, 2027-03-11'],
  ['A day in Cologne this weekend', 'Cologne 1, 2027-03-13'],
  ['A weekend plus two more days in Rome', 'Rome 4'],
  ['نهاية أسبوع ويومان إضافيان في روما', 'Rome 4'],
  // A trip ends when the traveller says so.
  ['Flying to Rome on Friday for the weekend', 'Rome 3, 2027-03-12'],
  ['Rome Friday to Sunday, flying home on Monday', 'Rome 4, 2027-03-12'],
  ['Friday to Sunday in Rome, leaving on Friday at 9', 'Rome 3, 2027-03-12'],
  ['Prag bis Sonntag', 'Prague 3, 2027-03-12'],
  ["We can't leave until Friday, 4 days in Rome", 'Rome 4, 2027-03-12'],
  // Whatever else is told lies inside the stay that was said.
  ['Rome Friday to Sunday, we fly back Sunday', 'Rome 3, 2027-03-12'],
  ['周五到周日去罗马，周日飞回来', 'Rome 3, 2027-03-12'],
  ['Paris de jeudi à dimanche, vendredi c’est l’anniversaire de maman', 'Paris 4, 2027-03-11'],
  ['Easter in Prague, Friday to Monday', 'Prague 4, 2027-03-26'],
  ['Pfingsten nach Amsterdam, Freitag bis Dienstag', 'Amsterdam 5, 2027-05-14'],
  ['عيد الفصح في براغ من الجمعة إلى الاثنين', 'Prague 4, 2027-03-26'],
  ['感恩节去纽约4天', 'New York 4, 2027-11-25'],
  ['Boston for Thanksgiving, Wednesday to Sunday', 'Boston 5, 2027-11-24'],
  ['Week-end à Vienne', 'Vienna 2'],
  ["Un voyage à Lyon d'une semaine", 'Lyon 7'],
  ['Nouvel An à Vienne', 'Vienna 3, 2027-12-31'],
  ['Week-end prolongé à Porto', 'Porto 3'],
  ['Working in Rome 12-16 April, meetings till 5 every day', 'Rome 5, 2027-04-12'],
  ['Dienstreise nach Rom, 12. bis 16. April, abends frei', 'Rome 5, 2027-04-12'],
  ['Voyage d’affaires à Rome du 12 au 16 avril, libre à partir de 18 h', 'Rome 5, 2027-04-12'],
  ['Viaje de trabajo a Roma del 12 al 16 de abril, tardes libres', 'Rome 5, 2027-04-12'],
  ['4月12日から16日までローマに出張、夜は自由', 'Rome 5, 2027-04-12'],
  ['4월 12일부터 16일까지 로마 출장, 저녁에만 관광', 'Rome 5, 2027-04-12'],
  ['4月12到16号去罗马出差，晚上有空玩', 'Rome 5, 2027-04-12'],
  ['رايح روما شغل من ١٢ لـ ١٦ نيسان وفاضي بعد المغرب', 'Rome 5, 2027-04-12'],
  ['Mum turns 70 on 12 June, we take her to Rome from the 11th to the 13th', 'Rome 3, 2027-06-11'],
  // Work and feasts without other dates, and what is said of the days after them.
  ['Meetings in Berlin Monday to Wednesday, Thursday free', 'Berlin 4, 2027-03-15'],
  ['Messe in Wien Dienstag bis Donnerstag, Freitag frei', 'Vienna 4, 2027-03-16'],
  ['Meetings in Berlin Monday to Wednesday and then the weekend', 'Berlin 7, 2027-03-15'],
  ['Meeting in Berlin on Monday, leaving on Wednesday', 'Berlin 3, 2027-03-15'],
  ['Vienna for the weekend, meetings on Friday', 'Vienna 3, 2027-03-12'],
  ['Rome 12 to 15 April, I stay until the 18th', 'Rome 7, 2027-04-12'],
  ['Rome from Friday to 4 May', 'Rome 5, 2027-04-30'],
  // A flight there and one back.
  ['Our plane to Rome leaves on 3 May at 8 and the return is on the 7th', 'Rome 5, 2027-05-03'],
  ['5月3日早上8点飞罗马，7日晚上回', 'Rome 5, 2027-05-03'],
  ['5月3日13時45分ローマ着、7日の22時15分発で帰国', 'Rome 5, 2027-05-03'],
  ['طيارتنا لروما ٣ مايو الساعة ٧ الصبح والرجعة ٧ بالليل', 'Rome 5, 2027-05-03'],
  ['A week in Rome, arriving 2 May, flying home the 9th', 'Rome 8, 2027-05-02'],
  // Each town has its own dates or days.
  ['1-3 May Porto, 3-5 May Rome', 'Porto+Rome 5 (2+3), 2027-05-01'],
  ['Porto until 3 May, then Rome until 5 May, from 1 May', 'Porto+Rome 5 (2+3), 2027-05-01'],
  ['Porto bis 3. Mai, danach Rom bis 5. Mai, Start am 1. Mai', 'Porto+Rome 5 (2+3), 2027-05-01'],
  ['ポルト5月3日まで、その後ローマ5月5日まで、5月1日から', 'Porto+Rome 5 (2+3), 2027-05-01'],
  ['Porto from 1 to 3 May, then Rome to 5 May', 'Porto+Rome 5 (2+3), 2027-05-01'],
  ['Vienne du 1er au 3 mai et Prague du 4 au 6', 'Vienna+Prague 6 (3+3), 2027-05-01'],
  ['5月1日から3日までポルト、その後5日までローマ', 'Porto+Rome 5 (2+3), 2027-05-01'],
  ['روما من 1 إلى 6 مايو وبورتو من 6 إلى 10 مايو', 'Rome+Porto 10 (5+5), 2027-05-01'],
  ['Rom 1. bis 3. Mai, danach drei Tage Porto', 'Rome+Porto 6 (3+3), 2027-05-01'],
  ['Porto for three days and Rome for two, from 1 May', 'Porto+Rome 5 (3+2), 2027-05-01'],
  ['Erst vier Tage Porto und danach drei Rom', 'Porto+Rome 7 (4+3)'],
  ['3 days Porto and Rome for two', 'Porto+Rome 3'],
  ['8 days in Porto and Rome with our daughters, 3 and 5', 'Porto+Rome 8, 2 kids'],
  ['3 days Rome, 3 days Naples, the train takes an hour', 'Rome+Naples 6 (3+3)'],
  ['Porto then Rome, two nights each, we leave on 3 May', 'Porto+Rome 5 (2+3), 2027-05-03'],
  ['روما ثم بورتو، ليلتين في كل مدينة', 'Rome+Porto 5 (2+3)'],
  // A whole that is shared out.
  ['10 days in Portugal: 4 nights Lisbon, the rest Porto', 'Lisbon+Porto 10 (4+6)'],
  ['3 nights Rome, the rest Florence, 3 to 10 May', 'Rome+Florence 8 (3+5), 2027-05-03'],
  [
    '12 jours en Espagne : 3 à Madrid, 4 à Séville et le reste à Barcelone',
    'Madrid+Seville+Barcelona 12 (3+4+5)',
  ],
  ['포르투갈 10일, 리스본 4박, 나머지는 포르투', 'Lisbon+Porto 10 (4+6)'],
  [
    '10 days in Italy: 4 in Rome, the rest in Florence and Venice',
    'Rome+Florence+Venice 10 (4+3+3)',
  ],
  ['5 days Rome, 2 days Florence, the rest in Venice', 'Rome+Florence+Venice 10 (5+2+3)'],
  ['Lisbon and Porto, 8 days, split evenly', 'Lisbon+Porto 8 (4+4)'],
  ['リスボンとポルト8日間、半分ずつ', 'Lisbon+Porto 8 (4+4)'],
  ['Siete días, mitad Lisboa, mitad Oporto', 'Lisbon+Porto 7 (4+3)'],
  ['Rome for a few days', 'Rome 4'],
  ['une dizaine de jours à Rome', 'Rome 10'],
  ['Rom in den ersten zwei Juliwochen', 'Rome 14, month 7'],
  ['Viertägiger Trip nach Rom', 'Rome 4'],
  ['Rome 4D3N', 'Rome 4'],
  ['Rom von Do bis So', 'Rome 4, 2027-03-11'],
  ['로마 여드레', 'Rome 8'],
  ['엄마랑 둘이 로마 일주일', 'Rome 7'],
  ['نهاية أسبوع في روما', 'Rome 2'],
  ['We’re going to Rome next week', 'Rome 3, 2027-03-15'],
  ['8月の第一週にローマ', 'Rome 7, month 8'],
  // A day out of town adds to the days, or is one of them.
  ['Erst 3 Tage London, dann einen Tag Oxford', 'London+Oxford 4 (3+1)'],
  ['先在伦敦玩3天，再去牛津玩一天', 'London+Oxford 4 (3+1)'],
  ['Kyoto with a day in Nara, 4 days', 'Kyoto+Nara 4 (3+1)'],
  ['京都4日間、うち1日は奈良', 'Kyoto+Nara 4 (3+1)'],
  // Places.
  ['Pas Naples, seulement Rome, 4 jours', 'Rome 4'],
  ['Nicht Neapel, nur Rom, 4 Tage', 'Rome 4'],
  ['Pourquoi pas Rome, 4 jours', 'Rome 4'],
  ['By train from Berlin to Prague, 4 days there', 'Prague 4'],
  ['Athens and Delphi, 5 days', 'Athens 5'],
  ['Delphi, 2 days', 'Athens 2'],
  ['Athens and Sparta, 5 days', 'Athens 5'],
  ['Rome and Assisi, 4 days', 'Rome+Assisi 4'],
  ['Madrid y San Lorenzo de El Escorial, 4 días', 'Madrid+San Lorenzo de El Escorial 4'],
  ['Barcelona en vez de Madrid, 4 días', 'Barcelona 4'],
  ['Barcelone au lieu de Madrid, 4 jours', 'Barcelona 4'],
  ['マドリードの代わりにバルセロナ、4日間', 'Barcelona 4'],
  ['마드리드 대신 바르셀로나 4일', 'Barcelona 4'],
  ['برشلونة بدل مدريد، 4 أيام', 'Barcelona 4'],
  ['Replace Seville with Madrid', 'Madrid 3'],
  ['4 days in Seville and Lisbon. Replace Seville with Madrid', 'Lisbon+Madrid 4'],
  ['Sevilla durch Madrid ersetzen', 'Madrid 3'],
  ['Remplace Séville par Madrid', 'Madrid 3'],
  ['Cambia Sevilla por Madrid', 'Madrid 3'],
  ['把塞维利亚换成马德里', 'Madrid 3'],
  ['セビリアをマドリードに変えて', 'Madrid 3'],
  ['세비야를 마드리드로 바꿔 줘', 'Madrid 3'],
  ['استبدل إشبيلية بمدريد', 'Madrid 3'],
  ['교토하고 나라 3일', 'Kyoto+Nara 3'],
  ['Dallas and London, 8 days', 'Dallas+London 8'],
  ['로마와 빈 5일', 'Rome+Vienna 5'],
  ['빈 방 있는 호텔로 로마 3일', 'Rome 3'],
  ['A week in La Paz', 'La Paz 7'],
  ['A week in La Plata', 'La Plata 7'],
  ['日本橋に行きたい', 'Tokyo 3'],
  ['a weekend in Rome and Florence in May', 'Rome+Florence 2, month 5'],
  ['رحلة إلى إيطاليا لمدة أسبوعين', 'IT 14'],
  ['Ljubljana and Vienna in 5 days', 'Ljubljana+Vienna 5'],
  ['I want to fly from London to Rome for 5 days', 'Rome 5'],
  ['from Lisbon to Porto in 6 days', 'Lisbon+Porto 6'],
  ['From Busan to Fukuoka', 'Fukuoka 2'],
  ['De Busan à Fukuoka, 4 jours', 'Fukuoka 4'],
  ['釜山から福岡へ', 'Fukuoka 2'],
  ['9 days in Rome and Florence, 5 nights in Rome', 'Rome+Florence 9 (5+4)'],
  ['9 jours à Rome et Florence, 5 nuits à Florence', 'Rome+Florence 9 (4+5)'],
  ['10 days in Italy, 6 in Rome and 4 in Florence', 'Rome+Florence 10 (6+4)'],
  ['A week in Italy, 4 in Rome and 3 in Florence', 'Rome+Florence 7 (4+3)'],
  ['罗马和佛罗伦萨9天，罗马5晚', 'Rome+Florence 9 (5+4)'],
  ['3 jours à Tolède', 'Toledo 3'],
  ['Tolède et Cadix, 5 jours', 'Toledo+Cadiz 5'],
  ['Toledo and Cádiz, 4 days', 'Toledo+Cadiz 4'],
  ['5 jours de Madrid à Cadix', 'Madrid+Cadiz 5'],
  ['5 Tage von Madrid über Toledo nach Cádiz', 'Madrid+Toledo+Cadiz 5'],
  ['トレド3日間', 'Toledo 3'],
  ['A nice weekend in Paris', 'Paris 2'],
  ['スタイリッシュなパリ3日間', 'Paris 3'],
  ['رحلة رومانسية إلى لشبونة 4 أيام', 'Lisbon 4'],
  // Names that are words as well.
  ['Je pars seul à Rome trois jours', 'Rome 3'],
  ['Trois jours à Rome, je voyage seul', 'Rome 3'],
  ['Viaje a Seul, 3 días', 'Seoul 3'],
  ['Voy a Roma tres días', 'Rome 3'],
  ['3 días en Roma como mochilero', 'Rome 3'],
  ['Como and Milan, 4 days', 'Como+Milan 4'],
  ['Mis padres irán a Roma una semana', 'Rome 7'],
  ['Family reunion in Lisbon, 3 days', 'Lisbon 3, 2 kids'],
  ['Marrakech 3 days, a riad in the medina', 'Marrakech 3'],
  ['7 Tage Island', 'IS 7'],
  ['Je voudrais que Marie vienne à Lisbonne trois jours', 'Lisbon 3'],
  ['晚上海边散步，巴塞罗那3天', 'Barcelona 3, water_sports'],
  ['Santiago de Compostela, 3 días', 'Santiago de Compostela 3'],
  ['2 days in Nice', 'Nice 2'],
  ['weekend in nice', 'Nice 2'],
  ['avec Florence à Rome, trois jours', 'Rome 3'],
  // Where they start, and what they don't want.
  ['Je pars de Paris pour Rome, 3 jours', 'Rome 3'],
  ['Salgo de Madrid a Roma tres días', 'Rome 3'],
  ['Ich fahre von Berlin nach Rom, 3 Tage', 'Rome 3'],
  ['A trip to Rome from London, 3 days', 'Rome 3'],
  ['从巴黎去罗马玩3天', 'Rome 3'],
  ['パリを出発してローマ3日間', 'Rome 3'],
  ['Je pars visiter les musées de Paris et Rome, 4 jours', 'Paris+Rome 4, art_galleries'],
  ['Italien ohne Rom, 10 Tage', 'IT 10'],
  ['London and Paris, 3 days each', 'London+Paris 6 (3+3)'],
  ['3 days in Rome and 2 in Ljubljana', 'Rome+Ljubljana 5 (3+2)'],
  ['Partir samedi à Amsterdam et revenir mardi', 'Amsterdam 4, 2027-03-13'],
  ['박물관 말고 마드리드 3일', 'Madrid 3, no art_galleries'],
  // As people type.
  ['5days in pariss 2kids', 'Paris 5, 2 kids'],
  ['one week in Portugual', 'PT 7'],
  ['4 days in New Yrok', 'New York 4'],
  ['3 días en Barclona', 'Barcelona 3'],
  ['Un week-end à Londres', 'London 2'],
  ['48 hours in Hong Kong', 'Hong Kong 2'],
  ['SF and LA, a week', 'San Francisco+Los Angeles 7'],
  ['Orlando with kids, 5 days', 'Orlando 5, 2 kids'],
  ['Paris oder Rom, 4 Tage', 'Paris 4'],
  ['3 days Rome, 2 days Florence, 2 days Venice', 'Rome+Florence+Venice 7 (3+2+2)'],
  ['3 días en Roma y 2 en Florencia', 'Rome+Florence 5 (3+2)'],
  ['3 nights in Paris, then 4 nights in London', 'Paris+London 8 (3+5)'],
  ['Weekend hiking in Yosemite', 'Yosemite 2, hiking_trails'],
  // Names of towns in those of other places, and where the plane leaves.
  ['4 days in Paris, see the Luxembourg Gardens', 'Paris 4'],
  ['3 Tage Paris, Jardin du Luxembourg', 'Paris 3'],
  ['3 days in Porto, lunch at Café Santiago', 'Porto 3'],
  ['Café Santiago, 2 days', 'Porto 2'],
  ['3 days in Rome, breakfast at Café Lisboa', 'Rome 3'],
  ['Paris and Luxembourg, 4 days', 'Paris+LU 4'],
  ['Abflug in München, 4 Tage Rom', 'Rome 4'],
  ['4 jours à Rome, départ à Munich', 'Rome 4'],
  ['4 días en Roma, salida en Múnich', 'Rome 4'],
  ['罗马4天，慕尼黑出发', 'Rome 4'],
  ['로마 4일, 뮌헨 출발', 'Rome 4'],
  ['4 أيام في روما، المغادرة من ميونخ', 'Rome 4'],
  ['4 days in Rome, then fly back to Munich', 'Rome 4'],
  // Numbers above ten, and a day out.
  ['Once días en Marruecos', 'MA 11'],
  ['ペルーに十二日間', 'PE 12'],
  ['أحد عشر يوما في المغرب', 'MA 11'],
  ['أنا وإخوتي الثلاثة في إسطنبول أسبوع', 'Istanbul 7'],
  ['Day trip to Oxford with my mum', 'Oxford 1'],
  // A little is enough, unlike none and some.
  ['Rome en 4 jours, pas trop de musées', 'Rome 4, few art_galleries'],
  ["4 jours à Rome, peu de musées et d'églises", 'Rome 4, few art_galleries, few cultural_sites'],
  ['4 days in Rome, we don’t want too many museums', 'Rome 4, few art_galleries'],
  [
    '4 Tage Rom, nicht so viele Museen, lieber Parks',
    'Rome 4, outdoor_adventures, few art_galleries',
  ],
  ['Roma 4 días, pocos museos', 'Rome 4, few art_galleries'],
  ['ローマ4日間、美術館は少なめで', 'Rome 4, few art_galleries'],
  ['로마 4일, 쇼핑은 너무 많지 않게', 'Rome 4, few shopping'],
  ['罗马4天，不要太多博物馆', 'Rome 4, few art_galleries'],
  ['روما 4 أيام، القليل من المتاحف', 'Rome 4, few art_galleries'],
  ['4 days in Rome with a few museums', 'Rome 4, art_galleries'],
  ['Rome 4 jours, un peu de shopping', 'Rome 4, shopping'],
  ['4 days in Rome, no museums', 'Rome 4, no art_galleries'],
  // What has been paid is no budget.
  ['Rome 4 days, we have paid 400 € for the hotel', 'Rome 4'],
  ['Rome 4 days for two, budget 400 €', 'Rome 4, budget 1'],
  ['Rome 4 days for two, total price no more than 400 €', 'Rome 4, budget 1'],
  ['열일곱 살 아들이랑 로마 3일', 'Rome 3, 1 kids'],
  // Former names, and second towns that begin with a common word.
  ['Kiev 3 days', 'Kyiv 3'],
  ['カルカッタ 4日間', 'Kolkata 4'],
  ['Buenos Aires and Mar del Plata, 7 days', 'Buenos Aires+Mar del Plata 7'],
  ['Los Angeles and Long Beach, 5 days', 'Los Angeles+Long Beach 5'],
  ['Saint Malo, 3 days', 'Saint-Malo 3'],
  ['From Berlin to Rome and back to Berlin, 5 days', 'Rome 5'],
  ['Von Stuttgart nach Rom', 'Rome 3'],
  // Weeks and days add up.
  ['one week in Rome, then 3 days in Florence', 'Rome+Florence 10 (7+3)'],
  ['ローマ1週間、その後フィレンツェ3日間', 'Rome+Florence 10 (7+3)'],
  ['10 days: one week Crete, 3 days Athens', 'Heraklion+Athens 10 (7+3)'],
  ['one week and 3 days in Rome', 'Rome 10'],
  ['Rome and Florence, 7 days, 6 nights', 'Rome+Florence 7'],
  ['十月去罗马玩五天', 'Rome 5, month 10'],
  ['十二月のパリ1週間', 'Paris 7, month 12'],
  ['5월 로마 3일', 'Rome 3, month 5'],
  ['十月三日到十月八日罗马', 'Rome 6, 2027-10-03'],
  // Tastes.
  ['we hate museums, 4 days in Madrid', 'Madrid 4, no art_galleries'],
  ['美術館なしでパリ3日間', 'Paris 3, no art_galleries'],
  ['Rom mit Oma im Rollstuhl, 4 Tage', 'Rome 4, relaxed, gentle'],
  // Who would rather not walk much can climb stairs.
  ['Une semaine à Lisbonne, pas trop de marche', 'Lisbon 7, relaxed'],
  ['Rome 4 days, my mother can’t do much walking', 'Rome 4, relaxed, gentle'],
  // What somebody can't, won't or doesn't like is no wish.
  ['روما 4 أيام، والصغير يتعب من المشي الطويل', 'Rome 4, relaxed, gentle, no hiking_trails'],
  ['Rome 4 days, my wife hates shopping', 'Rome 4, no shopping'],
  ['4 Tage Rom, Museen mögen wir nicht', 'Rome 4, no art_galleries'],
  ['Roma 4 días, el abuelo se cansa de caminar', 'Rome 4, relaxed, gentle'],
  ['4 jours à Rome, les musées ne nous intéressent pas', 'Rome 4, no art_galleries'],
  ['ローマ4日間、両親は登山が苦手です', 'Rome 4, no hiking_trails'],
  ['로마 4일, 아들이 높은 곳을 무서워해요', 'Rome 4, 1 kids, low'],
  ['罗马4天，爬山太累了', 'Rome 4, no hiking_trails'],
  [
    'Rome 4 days, we don’t like museums, churches or shopping',
    'Rome 4, no art_galleries, no cultural_sites, no shopping',
  ],
  ['Rome 4 days, he hates museums, I love museums', 'Rome 4, few art_galleries'],
  // These say no to something else, or twice.
  ['Rome 4 days, we can’t wait to go hiking', 'Rome 4, hiking_trails'],
  ['4 Tage Rom, die Museen dürfen nicht fehlen', 'Rome 4, art_galleries'],
  ['Roma 4 días, no queremos restaurantes caros', 'Rome 4, foodie_experiences'],
  ['罗马4天，喜欢美食不喜欢博物馆', 'Rome 4, foodie_experiences, no art_galleries'],
  ['10 days in Japan for two people, 1.500 €', 'JP 10, budget 1'],
  ['Rome on 400 dollars a day, 3 days', 'Rome 3, budget 3'],
  ['3 days in Rome. Receipt: Hotel Roma 90 €', 'Rome 3'],
  ['3 Tage Rom: Pizza 12 €, Taxi 20 €, Eis 4 €', 'Rome 3'],
  ['Zwei Wochen in Japan, entspannt, mit kleinem Budget', 'JP 14, budget 1, relaxed'],
  ['4 días en Roma con presupuesto ajustado', 'Rome 4, budget 1'],
  ['4 días en Roma, que no sea muy caro', 'Rome 4, budget 1'],
  ['4 días en Roma, que no sea aburrido', 'Rome 4'],
  ['Rome 4 days, not too pricey', 'Rome 4, budget 1'],
  ['Rome 4 days, nothing too expensive, not too packed', 'Rome 4, budget 1, relaxed'],
  ['罗马四天，不要太贵，别太赶', 'Rome 4, budget 1, relaxed'],
  ['Essen in Lissabon, 3 Tage', 'Lisbon 3, foodie_experiences'],
  ['New York 4 days luxury nightlife', 'New York 4, budget 3, nightlife'],
  // No trips.
  ['Write me a poem about love', 'no_trip'],
  ['Colosseum, Trevi Fountain, Pantheon', 'Rome 3'],
  ['What is older, the Colosseum or the Pantheon?', 'no_trip'],
  ['What is the capital of France?', 'no_trip'],
  ['A trip to the moon', 'unknown_place'],
  ['Gimmelwald 2 days', 'unknown_place'],
  ['Ich möchte mit meiner Oma nach Gimmelwald', 'unknown_place'],
  ['Ich möchte mit meiner Oma nach Meran', 'Merano 2, relaxed, gentle'],
  // Names in scripts without capitals, and wishes that name no place.
  ['去凤凰古城玩三天', 'unknown_place'],
  ['草津温泉に2泊3日', 'unknown_place'],
  ['단양 1박 2일 부모님이랑', 'unknown_place'],
  ['想去海边放松三天', 'Cape Town 3, relaxed, water_sports'],
  ['夫婦で温泉2泊3日', 'Reykjavik 3, wellness'],
  ['졸업여행 4일', 'Amsterdam 4'],
  ['세부 3박 4일', 'Cebu 4'],
  ['直島行ってみたいんやけど、2日で足りる?', 'unknown_place'],
  ['我妈想去武夷山,你安排', 'unknown_place'],
  ['보성 코스로 당일 여행 짜줘', 'unknown_place'],
  ['想同老婆去首爾四日三夜', 'Seoul 4'],
  ['5月3号去大阪，5号回', 'Osaka 3, 2027-05-03'],
  // Ordinary words are no names, whatever begins large, and a name may be written small.
  ['A weekend away. Anywhere. Please.', 'Amsterdam 2'],
  ['Ein Wochenende ans Meer, egal wo', 'Cape Town 2, water_sports'],
  ['Sizilien, Ende September', 'Sicily 7, month 9'],
  ['Schwerin und Umgebung, vier Tage', 'Schwerin 4'],
  ['Take the grandkids to Legoland', 'unknown_place'],
  ['tagestrip konstanz', 'Konstanz 1'],
  ['Cádiz, tres noches', 'Cadiz 4'],
  ['a week in Cornwall with the dog', 'Cornwall 7'],
  ['Rom, zweieinhalb Wochen', 'Rome 17'],
  ['Rome for 2.5 weeks', 'Rome 17'],
  ['روما أسبوعين ونصف', 'Rome 17'],
  ['Ida y vuelta en el día a Roma este sábado', 'Rome 1, 2027-03-13'],
  // A whole that is said holds its parts.
  [
    'Zwei Wochen ab 4. Mai: 8 Nächte Rom, die anderen 5 Florenz',
    'Rome+Florence 14 (8+6), 2027-05-04',
  ],
  ['A week from 3 May, 4 days Vienna and 3 Prague', 'Vienna+Prague 7 (4+3), 2027-05-03'],
  ['7 Tage ab 3. Mai: Wien 4 Nächte, Prag 4 Nächte', 'Vienna+Prague 7 (4+3), 2027-05-03'],
  // Dates and a whole length hold, wherever they stand, and a bare number is what the others are.
  [
    'Del 8 al 16 de mayo de 2027. Primero Roma cinco noches y luego Florencia tres, en tren',
    'Rome+Florence 9 (5+4), 2027-05-08',
  ],
  ['Vom 3. bis 10. Juni: erst Rom vier Nächte, dann Wien drei', 'Rome+Vienna 8 (4+4), 2027-06-03'],
  ['Rome cinq nuits, du 8 au 16 mai, puis Vienne trois', 'Rome+Vienna 9 (5+4), 2027-05-08'],
  ['7 days in June: Paris four nights, then London three', 'Paris+London 7 (4+3), month 6'],
  ['Rome 5 nights, Porto 3, Paris 2, 10 days in all', 'Rome+Porto+Paris 10 (5+3+2)'],
  ['First Rome five, then Porto three nights', 'Rome+Porto 9 (5+4)'],
  [
    'Du 3 au 10 juin, d’abord quatre nuits à Rome, ensuite trois à Vienne',
    'Rome+Vienna 8 (4+4), 2027-06-03',
  ],
  ['Rome (5 nights) and Porto (3), 8 to 16 May', 'Rome+Porto 9 (5+4), 2027-05-08'],
  ['Rome six days, Porto two, 8 to 16 May', 'Rome+Porto 9 (6+3), 2027-05-08'],
  ['Paris and Rome for two, 5 days', 'Paris+Rome 5'],
  // Nights that are slept, or counted without their word.
  [
    '포르투에서 이틀 자고 리스본에서 나흘 자려고요. 6월 9일 출발',
    'Porto+Lisbon 7 (2+5), 2027-06-09',
  ],
  ['خمس ليالي روما وأربع فلورنسا، نوصل ٩ يونيو', 'Rome+Florence 10 (5+5), 2027-06-09'],
  // Who is there around somebody's day names no month again.
  [
    'Lisa feiert am 12. Juni in Wien Geburtstag, ich komme am 10. und fahre am 14.',
    'Vienna 5, 2027-06-10',
  ],
  ['عرس صديقي في فيينا ١٢ يونيو، أنا رايح ١٠ وراجع ١٤', 'Vienna 5, 2027-06-10'],
  // Back on the next day, and an hour that is no day.
  ['Wien am Samstag 12. Juni, am nächsten Abend zurück', 'Vienna 2, 2027-06-12'],
  ['6月12日の朝に京都へ、翌日の夜に帰ります', 'Kyoto 2, 2027-06-12'],
  ['نوصل روما السبت ١٢ يونيو ٥ العصر ونطلع الاثنين ١٤ الظهر', 'Rome 3, 2027-06-12'],
  ['Lissabon reizt mich total, stellst du mir was zusammen?', 'Lisbon 3'],
  ['仙台3日間', 'Sendai 3'],
])('%s', (query, wish) => expect(read(query)).toBe(wish));

/**
 * Hands out the wish itself, for tests that look at single fields or need a position. A refused
 * query throws, so it can't slip through a test that only says what the answer must not be.
 */
const wishOf = (query: string, near?: { latitude: number; longitude: number }) => {
  // The position is optional and is passed on as undefined when the caller gives none. Day and
  // focus tags are the same as in the other helper, which keeps the results of both comparable.
  const result = readRequest({ query, focusTags: [], near, today });
  // The message carries the query and the reason, so a failure in a long table tells at once which
  // text was turned down and why. It also narrows the type, without which the wish couldn't be
  // read below.
  if ('refused' in result) throw new Error(`${query}: ${result.refused}`);
  return result.wish;
};

/**
 * A point in Rome. The two tests that follow use it in opposite ways: as the goal when nothing
 * else is asked for, and as the town to get away from.
 */
const atHome = { latitude: 41.9, longitude: 12.5 };

// "a relaxed weekend" tells a mood and a length but no wish to go elsewhere, so the position
// decides. Compare the next table, where the words themselves ask for another place.
test('a trip without a place goes where the traveller is', () => {
  // The whole list is compared, so a second place added next to Rome would fail as well.
  expect(wishOf('a relaxed weekend', atHome).places.map(nameOf)).toEqual(['Rome']);
});

// Being surprised, or wanting somewhere warm, means leaving home, so the position must not become
// the goal as it does above. The test rules out just one answer, Rome on its own, and leaves open
// which place is picked. The choice can change without touching these rows.
test.each([
  'Surprise me',
  'somewhere warm',
  'Überrasch mich',
  'Quelque part au chaud',
  'どこか暖かいところ',
])('%s leads out of the town that one lives in', (query) =>
  expect(wishOf(query, atHome).places.map(nameOf)).not.toEqual(['Rome']),
);

// The number counts the grown-ups who travel, the one who writes included, and is 1 when nobody
// else is mentioned. "Rome with two friends" is 1 + 2 = 3, but "two friends in Rome" is 2, as the
// friends are the whole party. "our parents" makes 4, because "our" already stands for two. People
// who are only visited, dogs, and those left at home don't count. Parents of two families add up:
// 1 + wife + 2 + 2 = 6. In "sac à dos" the last word is French and no Spanish two.
test.each([
  ['Rome with my sister', 2],
  ['Rom mit meiner Schwester', 2],
  ['妹と京都3日間', 2],
  ['3 أيام في القاهرة مع أختي', 2],
  ['Rome with two friends', 3],
  ['two friends in Rome', 2],
  ['Rome with 2 adults and 2 children', 2],
  ['Lisbon for two, good food', 2],
  ['5 Tage Porto für zwei mit gutem Essen', 2],
  ['Lisbon for two days', 1],
  ['Rome with my parents and my brother', 4],
  ['Mi suegra y yo, Roma 3 días', 2],
  ['Wir wollen 4 Tage nach Rom', 2],
  ['نريد الذهاب إلى روما 4 أيام', 2],
  ['带父母去北京玩4天', 3],
  ['Two of us and my grandmother, Rome 3 days', 3],
  ['우리 둘이랑 할머니랑 로마 3일', 3],
  ['엄마랑 둘이 로마 3일', 2],
  ['My grandmother and the two of us, Rome 3 days', 3],
  ['奶奶和我们俩去罗马3天', 3],
  ['Rome, just the two of us, me and my mum', 2],
  ['Rome for a couple and a mother', 3],
  ['Rom, ein Paar und eine Mutter', 3],
  ['Rome, un couple et une mère', 3],
  ['Roma, una pareja y una madre', 3],
  ['ローマ3日間、夫婦と母で', 3],
  ['우리 부부와 어머니, 로마 3일', 3],
  ['우리 부부 둘이랑 엄마랑 로마 3일', 3],
  ['저희 부부 두 명이랑 아빠, 로마 3일', 3],
  ['친구 열 명이랑 로마 3일', 11],
  ['أنا وإخوتي الثلاثة في روما', 4],
  ['我们两口子带爸妈去罗马三天', 4],
  ['女友達4人とローマに3日間', 5],
  ['我们夫妻和妈妈去罗马3天', 3],
  ['روما، زوجان وأم', 3],
  ['نحن الاثنان وجدتي، 3 أيام في روما', 3],
  ['Me and my dad want to see Rome', 2],
  ['私と父でローマ3日間', 2],
  ['3 friends and I, Rome 3 days', 4],
  ['我和三个朋友去罗马3天', 4],
  ['Mon mari et moi avec un autre couple, Rome 3 jours', 4],
  ['Mi hermano, su mujer y yo, Roma 3 días', 3],
  ['Wir sind zwei Paare, Rom 3 Tage', 4],
  ['Me and my dog, Rome 3 days', 1],
  ['Rome for my 60th birthday, 3 days', 1],
  ['Visiting my sister in Rome, 3 days', 1],
  ['Rom 3 Tage mit meinem Mann, wir besuchen meine Schwester', 2],
  ['夫と妹の結婚式でローマに3日間', 2],
  ['A couple of days in Rome with a friend', 2],
  ['Our friends Tom and Anna join us in Madrid for 4 days', 4],
  ['친구 민수랑 지영이랑 포르투 4일', 3],
  ['Somos 4 amigas en Praga, 3 días', 4],
  ['My mum can’t walk far, Paris for 5 days', 2],
  // Who was named already is nobody new.
  ['With my parents to Vienna, 3 days, and my mother has bad knees', 3],
  ['両親とウィーンに4日間、母は膝が悪いです', 3],
  ['With my parents to Vienna, 3 days. My sister is coming too', 4],
  ['Rome 3 days with my wife, my parents and her parents', 6],
  ['Rome 3 days with my parents and my wife’s parents', 6],
  ['Roma 3 días con mis padres y los padres de mi mujer', 6],
  ['Rom 3 Tage mit meinen Eltern und den Eltern meiner Frau', 6],
  ['Rome 3 jours avec mes parents et les parents de ma femme', 6],
  ['両親と妻の両親とローマに3日間', 6],
  ['우리 부모님과 아내 부모님이랑 로마 3일', 6],
  ['我父母和我老婆的父母一起去罗马3天', 6],
  ['روما 3 أيام مع والدي ووالدي زوجتي', 6],
  ['Rome 3 days with my wife, my partner is vegetarian', 2],
  ['3 days in Rome without my husband', 1],
  ['Rome 3 days. My mother and father are coming with me', 3],
  ["We're taking my parents to Rome for 3 days", 4],
  ['Rome 3 days with our parents', 4],
  ['Show us 3 museums in Rome, 3 days', 2],
  // These words only look like numbers.
  ['우리 오빠랑 로마 3일', 2],
  ['Rome 3 jours, sac à dos', 1],
])('%s: %i travel', (query, adults) => expect(wishOf(query).taste.adults).toBe(adults));

// Whether children are part of a number or come on top depends on the wording. "five people
// including two kids" is 5 - 2 = 3 adults and 2 children, while "the two of us with a child" stays
// at 2 and adds 1. A family of five is taken as 2 adults and 3 children. Sons and daughters count
// as children unless an age says otherwise: with a son of 25 there are 2 adults and no child, and
// with kids of 19 and 21 the couple becomes 4 adults.
test.each([
  ['3 jours à Rome, à cinq dont deux enfants', 3, 2],
  ['Rome 3 days, five people including two kids', 3, 2],
  ['Somos cinco, dos de ellos niños, Roma 3 días', 3, 2],
  ['Rom 3 Tage, zu fünft, davon zwei Kinder', 3, 2],
  ['ローマ3日間、5人（うち子供2人）', 3, 2],
  ['罗马3天，五个人，其中两个孩子', 3, 2],
  ['로마 3일, 5명 중 아이 2명', 3, 2],
  ['روما 3 أيام، خمسة أشخاص منهم طفلان', 3, 2],
  ['3 jours à Rome entre amis, à 6', 6, 0],
  ['Roma 3 días entre amigos, somos seis', 6, 0],
  ['Rom, 3 Tage, zu sechst', 6, 0],
  ['3 days in Rome without kids', 1, 0],
  // Two, and a child on top.
  ['Rom, 3 Tage, zu zweit mit einem Kind', 2, 1],
  ['Rome 3 days, the two of us with a child', 2, 1],
  ['Rome 3 jours, nous sommes deux avec un enfant', 2, 1],
  ['Roma 3 días, somos dos con un niño', 2, 1],
  ['ローマ3日間、二人と子供一人', 2, 1],
  ['로마 3일, 둘이서 아이 하나 데리고', 2, 1],
  ['罗马3天，我们两个人带一个孩子', 2, 1],
  ['روما 3 أيام، نحن اثنان مع طفل', 2, 1],
  ['Rome 3 days, we are two, my son and I', 1, 1],
  ['ローマ3日間、大人3人と子供1人', 3, 1],
  ['My wife, our two kids and her parents, Rome 3 days', 4, 2],
  ['妻と子供2人と妻の両親とローマに3日間', 4, 2],
  ['Just my son and I, Rome 3 days', 1, 1],
  ['Rome 3 days with my daughter', 1, 1],
  ['Rome 3 days with my two kids', 1, 2],
  ['娘とローマ3日間', 1, 1],
  ['روما 3 أيام مع ابنتي', 1, 1],
  ['Rome 3 days with our daughter', 2, 1],
  ['Oma, Opa und Enkel, 3 Tage Rom', 2, 1],
  ['祖父母と孫3人でローマ3日間', 2, 3],
  ['パパとママと子供2人でローマ3日間', 2, 2],
  ['Rome 3 days, my husband stays at home with the kids', 1, 0],
  ['Rome 3 jours avec mon mari, notre fils et ma belle-mère', 3, 1],
  ['我和儿子两个人去罗马3天', 1, 1],
  ['和儿子两个人去罗马3天', 1, 1],
  ['Rome 3 days, me, my wife and our baby girl', 2, 1],
  ['روما 3 أيام مع زوجتي وطفلنا الرضيع', 2, 1],
  ['Rome pour nos 10 ans de mariage, 3 jours', 2, 0],
  ['夫婦2組でローマ3日間', 4, 0],
  ['夫婦2人でローマ3日間', 2, 0],
  ['Two couples and a toddler, Rome 3 days', 4, 1],
  ['로마 3일, 커플 세 쌍', 6, 0],
  ['My nephew (10) and I, Rome 3 days', 1, 1],
  ['Rome 3 jours avec mon neveu de 10 ans', 1, 1],
  ['On est une famille de cinq, Rome 3 jours', 2, 3],
  ['The three of us and a baby, Rome 3 days', 3, 1],
  ['Rom mit Baby und Vierjähriger, 3 Tage', 2, 2],
  ['Zwei Erwachsene und Emma (5), 3 Tage Rom', 2, 1],
  // Children who have grown up.
  ['Rome 3 days with my 25 year old son', 2, 0],
  ['Rom 3 Tage mit meinem 25-jährigen Sohn', 2, 0],
  ['Roma 3 días con mi hijo de 25 años', 2, 0],
  ['Rome 3 jours avec mon fils de 25 ans', 2, 0],
  ['25歳の息子とローマ3日間', 2, 0],
  ['25살 아들이랑 로마 3일', 2, 0],
  ['和25岁的儿子去罗马3天', 2, 0],
  ['روما 3 أيام مع ابني عمره 25 سنة', 2, 0],
  ['Rome 3 days, my wife and our kids aged 19 and 21', 4, 0],
  ['Rome 3 days with my son (25) and my daughter (8)', 2, 1],
  // On a line of its own, only who is counted is everybody.
  ['Rome with my wife and 2 kids, 4 days\nKids need ice cream\nAdults need coffee', 2, 2],
  ['Rome, 4 days\nAdults: 3\nKids: 1 (4 years)', 3, 1],
])('%s: %i adults, %i children', (query, adults, kids) =>
  expect(wishOf(query).taste).toMatchObject({ adults, kids }),
);

// The sum has to survive different ways of writing it: Arabic digits, a space or an apostrophe
// between the thousands, and 2万, which is 2 times 10,000 and so 20,000. The currency comes out as
// a three-letter code, and the country named beside it decides: Canadian dollars are CAD and
// Jordanian dinars JOD. Whole objects are compared, so a further field with a value would fail.
test.each([
  ['روما 4 أيام، ميزانيتنا ٤٠٠٠ دينار أردني', 4000, 'JOD'],
  ['4 jours à Rome, budget 1 500 euros', 1500, 'EUR'],
  ['Rome 4 days on 3000 Canadian dollars', 3000, 'CAD'],
  ['4 Tage Rom, Budget 4’000 Franken', 4000, 'CHF'],
  ['罗马4天，预算2万港币', 20_000, 'HKD'],
])('%s: a budget of %i %s', (query, sum, currency) =>
  expect(wishOf(query).money).toEqual({ sum, currency }),
);

// Numbers next to months, years or weeks usually tell a length, but here they belong to a person
// or a marriage. Each query also has a real length, which must win.
test('the age of a baby is no length, and an anniversary no week', () => {
  // Read as a length, the 8 months would push out the 3 days or be added to them.
  expect(wishOf('Rome 3 days with a baby of 8 months')).toMatchObject({ days: 3 });
  // Ages are kept in whole years, so a baby of 8 months is 0 and not 8. The list must have exactly
  // this one entry, since a partial match still compares arrays in full length.
  expect(wishOf('带8个月大的宝宝去罗马3天').taste).toMatchObject({ kids: 1, ages: [0] });
  // The character for week is also part of the Chinese word for anniversary. Taken as ten weeks,
  // it would make 70 days instead of 4. A wedding anniversary also implies a couple, so there are
  // 2 adults although nobody was counted.
  expect(wishOf('结婚十周年去罗马4天')).toMatchObject({ days: 4, taste: { adults: 2 } });
});

// A name that can't be placed doesn't sink the wish as long as another place is known: "Munich and
// Gimmelwald" is accepted and reports Gimmelwald, whereas Gimmelwald alone is refused in the first
// table. Words that merely begin with a capital, like Kaffeehäuser or Friday, must not be
// reported. For them the list has to be there and be empty, as undefined wouldn't equal an empty
// list.
test.each([
  ['Munich and Gimmelwald, 4 days', ['Gimmelwald']],
  ['Rome and Civita di Bagnoregio', ['Civita di Bagnoregio']],
  ['Wien und Kaffeehäuser, 3 Tage', []],
  ['Rome and Friday dinner, 3 days', []],
])('%s: %j is unknown', (query, names) => expect(wishOf(query).unknown).toEqual(names));

// The diets are joined in the order in which the wish holds them, with "allergy" ahead of the
// foods, so the order is part of the check. An allergy is marked apart from a mere dislike:
// peanuts give "allergy, nuts", uneaten pork just "pork". In the last row "no" belongs to the
// museums and not to the seafood. It expects an empty text, which needs an empty list, since a
// missing one would give undefined and fail.
test.each([
  ['Lisbon, 3 days, I don’t eat seafood', 'fish'],
  ['Lissabon, 3 Tage, Nussallergie', 'allergy, nuts'],
  ['Lisboa 3 días, alérgica al marisco y a los huevos', 'allergy, fish, eggs'],
  ['3 jours à Lisbonne, je ne mange pas de porc', 'pork'],
  ['リスボン3日間、魚介類は食べません', 'fish'],
  ['里斯本3天，对花生过敏', 'allergy, nuts'],
  ['리스본 3일, 해산물을 못 먹어요', 'fish'],
  ['3 أيام في لشبونة، حساسية من الحليب', 'allergy, milk'],
  ['Lisbon, 3 days, no museums but seafood', ''],
])('%s: no %s', (query, diets) => expect(wishOf(query).taste.diets?.join(', ')).toBe(diets));

/**
 * Turns minutes since midnight into a time of day, 630 into 10:30 and 1050 into 17:30. Only null,
 * meaning that no hour was told, gives an empty text. A plain test for truth would swallow
 * midnight, which is 0 and has to show as 0:00. Minutes are padded to two digits and hours are
 * not, so 10 o'clock is 10:00 and 9 would be 9:00.
 */
const clock = (minutes: number | null) =>
  minutes === null ? '' : `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}`;

// Expected values read "days: begin-end", with a side left empty if the query tells nothing about
// it. Landing at 15:40 plus 90 minutes gives 17:10, and a flight home at 12:30 less 150 minutes
// gives 10:00. Hours that aren't about a flight are taken as they stand, such as "from 10 am to 4
// pm" or "back by noon". A dinner at 20:00 sets neither side. Without morning or evening being
// said, the hour is put in the daytime: "quarter past two" is 14:15, so the visit begins at 15:45.
test.each([
  // An hour and a half after the landing, two and a half before the flight.
  ['Layover in Istanbul 9 to 20', '1: 10:30-17:30'],
  ['伊斯坦布尔转机，9点到20点', '1: 10:30-17:30'],
  ['Escala en Madrid de 9:00 a 20:00', '1: 10:30-17:30'],
  ['Lisbon tomorrow from 10 am to 4 pm', '1: 10:00-16:00'],
  ['We land in Lisbon at 14:20 on 3 May and fly home on 6 May at 12:55', '4: 15:50-10:25'],
  ['Lissabon, 3 Tage, Landung 14:20', '3: 15:50-'],
  ['Wir fliegen am 3. Mai um 14 Uhr nach Lissabon, 4 Tage', '4: 18:30-'],
  ['3 days in Lisbon, dinner at 20:00', '3: -'],
  ['We land in Lisbon at 2:30 pm on 3 May, 4 days', '4: 16:00-'],
  ['On atterrit à Lisbonne à 14h30 le 3 mai, 4 jours', '4: 16:00-'],
  ['Lisboa 3 días, llegamos a las 3 de la tarde', '3: 16:30-'],
  ['نهبط في لشبونة الساعة 14:30 يوم 3 مايو، 4 أيام', '4: 16:00-'],
  ['5月3日下午两点半到里斯本，玩4天', '4: 16:00-'],
  ['5月3日14時30分にリスボン到着、4日間', '4: 16:00-'],
  ['리스본 3일, 오후 2시 반 도착', '3: 16:00-'],
  ['Lisbon, 3 days, back by noon on the last day', '3: -12:00'],
  ['Lissabon 3 Tage, am letzten Tag bis Mittag zurück', '3: -12:00'],
  ['里斯本3天，最后一天中午前回来', '3: -12:00'],
  ['Rom Fr bis Mo, Landung 11:40, Abflug 18:20', '4: 13:10-15:50'],
  // The way back is told in the same breath, by its flight or by who leaves.
  [
    'Edimburgo del 9 al 12 de abril. Nuestro vuelo llega el viernes a las 15:40 y el de vuelta sale el lunes a las 12:30. Nos gusta la historia.',
    '4: 17:10-10:00',
  ],
  [
    'Edinburgh from 9 to 12 April. Our flight from Madrid arrives at 15:40 and the return one leaves at 12:30',
    '4: 17:10-10:00',
  ],
  ['Edinburgh 9 to 12 April. We arrive at 15:40 and leave at 12:30', '4: 17:10-10:00'],
  ['Edinburgh, 9. bis 12. April. Wir kommen um 15:40 an und fliegen um 12:30 ab', '4: 17:10-10:00'],
  ['에든버러 4일, 비행기는 15:40에 도착하고 돌아오는 비행기는 12:30에 출발해요', '4: 17:10-10:00'],
  // "15:40" keeps its 5.
  ['Lisbon, arriving on 2 April at 15:40 and flying back on Monday 5 at 12:30', '4: 17:10-10:00'],
  // Nobody who says so lands at night.
  ['3 days in Rome, we land at quarter past two and have to be back by five', '3: 15:45-17:00'],
  [
    'Lissabon 3 Tage, wir landen um halb drei und fliegen um Viertel nach sechs zurück',
    '3: 16:00-15:45',
  ],
])('hours of "%s" hold', (query, hours) => {
  // The hours are minutes or null, which is why they go through the clock before they are
  // compared.
  const { days, begins, ends } = wishOf(query);
  // Days and both hours are checked as one text, because they hang together. A weekday or date
  // beside an hour may be misread and change the length, as with "Monday 5 at 12:30", where the
  // trip from 2 April has to stay at 4 days.
  expect(`${days}: ${clock(begins)}-${clock(ends)}`).toBe(hours);
});

// The same wish in each language must give the same two interests, in this order and with nothing
// besides. Baths are wellness here and must not be taken for swimming or the beach, which other
// queries turn into water_sports.
test.each([
  'Edinburgh, 3 days, pubs and baths',
  'Edimburgo 3 días, pubs y balnearios',
  'Édimbourg 3 jours, pubs et bains thermaux',
  'Edinburgh 3 Tage, Kneipen und Thermalbäder',
  '爱丁堡3天，酒馆和温泉',
  'エディンバラ3日間、パブと温泉',
  '에든버러 3일, 펍과 온천',
  'إدنبرة 3 أيام، حانات وحمامات حرارية',
])('%s: evenings out, and baths', (query) =>
  expect(wishOf(query).taste.interests).toEqual(['nightlife', 'wellness']),
);

// The word for walking turns up in these sentences, but it tells how somebody moves and isn't a
// wish to hike. Taking it for one would send a person with a stick up a trail.
test.each([
  'Rome 3 days, my mother walks with a stick',
  'Rome 3 days with grandpa who walks slowly',
  'روما 3 أيام مع جدي بطيء المشي',
])('%s: no hikes', (query) => {
  // Both fields come from the same taste, one saying that the trip has to be easy on somebody and
  // the other what they want to see.
  const { gentle, interests } = wishOf(query).taste;
  // Compared as a pair, so that neither half can pass alone. The empty list rules out any
  // interest, not just hiking.
  expect([gentle, interests]).toEqual([true, []]);
});

// Three things are told in one breath, and none may spoil another. The dislike belongs to getting
// up early and must not reach the markets, which are loved. In the Spanish row only the sister
// hates early hours, yet that is enough for the whole trip. The sum has a comma, a point or a
// space between its thousands and is 60,000 each time, never 60. Pesos without a country are
// expected as MXN.
test.each([
  ['Roma 4 días. Mi hermana odia madrugar, me encantan los mercados, 60,000 pesos entre las dos'],
  ['Rome 4 days. We hate getting up early and love markets, 60,000 pesos'],
  ['Rom 4 Tage. Wir stehen nicht gern früh auf und lieben Märkte, 60.000 Pesos'],
  ['Rome 4 jours. On déteste se lever tôt, on adore les marchés, 60 000 pesos'],
  ['ローマ4日間、早起きが苦手、市場が大好き、60,000ペソ'],
  ['로마 4일, 일찍 일어나는 걸 싫어하고 시장을 좋아해요, 60,000페소'],
  ['罗马4天，讨厌早起，喜欢逛市场，60,000比索'],
  ['روما 4 أيام، نكره الاستيقاظ مبكرا ونحب الأسواق، 60,000 بيزو'],
])('%s: late mornings, markets and money', (query) => {
  // Money stands beside the taste in the wish and not inside it, so the two are taken out
  // together.
  const { taste, money } = wishOf(query);
  // One comparison for all three shows in a single failure which of them went wrong. The interests
  // have to be markets alone, so early rising must leave no trace there.
  expect([taste.sleepsIn, taste.interests, money]).toEqual([
    true,
    ['markets'],
    { sum: 60_000, currency: 'MXN' },
  ]);
});

// Both sentences name early mornings without minding them. "no nos importa" holds a negation that
// mustn't be read as dislike. The field has to be false itself, as undefined wouldn't pass.
test.each(['Roma 4 días, no nos importa madrugar', 'Rome 4 days, we love early mornings'])(
  '%s: no late mornings',
  (query) => expect(wishOf(query).taste.sleepsIn).toBe(false),
);

/**
 * A point in Boston, close to the Cambridge in Massachusetts and an ocean away from the English
 * one.
 */
const inBoston = { latitude: 42.36, longitude: -71.06 };

// Some town names exist in several countries. A country named in the query decides, so Córdoba
// lies in Argentina and Granada in Nicaragua. Without one, the position can tip the scales: the
// same "Cambridge, 2 days" is British when asked from nowhere and American when asked from Boston.
// With neither, a fixed choice is expected, such as Spain for Valencia.
test.each([
  ['Córdoba in Argentina', undefined, 'AR'],
  ['Granada, Nicaragua', undefined, 'NI'],
  ['Valencia, 3 days', undefined, 'ES'],
  ['Cambridge, 2 days', undefined, 'GB'],
  ['Cambridge, 2 days', inBoston, 'US'],
])('%s, asked from %j, lies in %s', (query, near, country) => {
  // Only the first place is looked at, which is where the town in question has to stand.
  const [place] = wishOf(query, near).places;
  // The check of the type is needed to reach the country code, and it keeps the test honest. If
  // the first place is missing or isn't a town, the expression is false, which equals no country
  // code, and the row fails.
  expect(place?.type === 'town' && place.town.country_code).toBe(country);
});

// These texts are offered to users as examples, so each has to be understood in whatever language
// it is shown. The constant assertion keeps the keys as literal types, with which the rows can be
// indexed. For the family, the number of kids is left open to any single digit, while the anchors
// at both ends still forbid further marks.
test.each([
  ['trip.example_paris', 'Paris 5'],
  ['trip.example_japan', 'JP 7'],
  ['trip.example_weekend', 'Yosemite 2, hiking_trails'],
  ['trip.example_family', expect.stringMatching(/^IT 10, \d kids$/)],
] as const)('what the app offers as %s is understood in every language', (key, wish) => {
  // Going through whatever languages the row holds means that a newly added translation is tested
  // without a change here.
  for (const query of Object.values(planTexts.rows[key])) {
    // The query is put on both sides so that a failure shows which translation it was, as the
    // title only names the key. It has to be toEqual, since toBe would compare two different
    // arrays by identity and couldn't apply the pattern used for the family.
    expect([query, read(query as string)]).toEqual([query, wish]);
  }
});
