/*
 * Holds what departureAlerts says to the traveller, in eight languages. The title and the two
 * bodies are looked up when the stops to watch are stored, and the finished sentences are kept
 * with each stop, so a later background check needs no language. The watching text is used at
 * another moment, when the position task is started.
 */
import { defineTexts } from '@/core/texts/texts';

/**
 * The keys are the strings that departureAlerts passes to t. The body needs both name and time,
 * the farther text only name, so a translation that used {{time}} there would get no value.
 */
export const departureTexts = defineTexts({
  'departures.title': {
    en: 'Time to leave!',
    zh: '该出发了！',
    es: '¡Hora de salir!',
    fr: 'C’est l’heure de partir !',
    ja: '出発の時間です！',
    de: 'Zeit zum Aufbrechen!',
    ko: '출발할 시간입니다!',
    ar: 'حان وقت الانطلاق!',
  },
  'departures.body': {
    en: 'Head to {{name}}: leave by {{time}}.',
    zh: '该去{{name}}了，请在 {{time}} 前出发。',
    es: 'Es hora de ir a {{name}}: sal antes de las {{time}}.',
    fr: 'Prochaine étape : {{name}}. Partez avant {{time}}.',
    ja: '次は{{name}}。{{time}}までに出発しましょう。',
    de: 'Weiter geht’s: {{name}}. Aufbruch bis {{time}}.',
    ko: '다음은 {{name}}입니다. {{time}}까지 출발하세요.',
    ar: 'توجّه إلى {{name}}، وانطلق قبل {{time}}.',
  },
  'departures.farther': {
    en: 'Head to {{name}} now: from here it’s farther than planned.',
    zh: '现在就去{{name}}吧，从这里过去比计划的远。',
    es: 'Sal ya hacia {{name}}: desde aquí está más lejos de lo previsto.',
    fr: 'Partez maintenant ({{name}}) : d’ici, c’est plus loin que prévu.',
    ja: '今すぐ{{name}}へ出発しましょう。ここからは予定より遠くなります。',
    de: 'Jetzt los ({{name}}): Von hier ist es weiter als geplant.',
    ko: '지금 출발하세요: {{name}}. 여기서는 계획보다 멉니다.',
    ar: 'انطلق الآن إلى {{name}}، فهو أبعد من هنا مما خُطط له.',
  },
  'departures.watching': {
    en: 'Monitoring your trip for departure alerts',
    zh: '正在留意行程，到点提醒您出发',
    es: 'Pendiente de tu viaje para avisarte cuando toque salir',
    fr: 'Votre voyage est suivi pour vous dire quand partir',
    ja: '出発の時間をお知らせするため、旅程を確認しています',
    de: 'Behält deine Reise im Blick und sagt dir, wann du aufbrechen solltest',
    ko: '출발할 때를 알려 드리려고 일정을 살피고 있습니다',
    ar: 'نتابع رحلتك لننبّهك حين يحين وقت الانطلاق',
  },
});
