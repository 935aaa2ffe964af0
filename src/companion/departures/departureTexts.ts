import { defineTexts } from '@/core/texts/texts';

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
    en: 'Head to {{name}} now — departure in {{minutes}} min',
    zh: '去{{name}}吧，{{minutes}} 分钟内出发。',
    es: 'Es hora de ir a {{name}}: sales en {{minutes}} min.',
    fr: 'Prochaine étape : {{name}}, départ dans {{minutes}} min.',
    ja: '次は{{name}}。{{minutes}}分以内に出発しましょう。',
    de: 'Weiter geht’s: {{name}}, Aufbruch in {{minutes}} Min.',
    ko: '다음은 {{name}}, {{minutes}}분 안에 출발하세요.',
    ar: 'توجّه إلى {{name}}، الانطلاق خلال {{minutes}} د.',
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
