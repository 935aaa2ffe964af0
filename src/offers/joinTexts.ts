import { defineTexts } from '@/core/texts/texts';

export const joinTexts = defineTexts({
  'join.add_to_day': {
    en: 'Add to day {{number}}',
    zh: '加入第 {{number}} 天',
    es: 'Añadir al día {{number}}',
    fr: 'Ajouter au jour {{number}}',
    ja: '{{number}}日目に追加',
    de: 'Zu Tag {{number}} hinzufügen',
    ko: '{{number}}일차에 추가',
    ar: 'إضافة إلى اليوم {{number}}',
  },
  'join.is_on_day': {
    en: 'On day {{number}}',
    zh: '已在第 {{number}} 天',
    es: 'En el día {{number}}',
    fr: 'Prévu le jour {{number}}',
    ja: '{{number}}日目に追加済み',
    de: 'An Tag {{number}} dabei',
    ko: '{{number}}일차에 있음',
    ar: 'ضمن اليوم {{number}}',
  },
  'join.add_to_trip': {
    en: 'Add to trip',
    zh: '加入行程',
    es: 'Añadir al viaje',
    fr: 'Ajouter au voyage',
    ja: '旅行に追加',
    de: 'Zur Reise hinzufügen',
    ko: '여행에 추가',
    ar: 'إضافة إلى الرحلة',
  },
  'join.which_day': {
    en: 'On which day?',
    zh: '加入哪一天？',
    es: '¿Qué día?',
    fr: 'Quel jour ?',
    ja: '何日目に追加しますか？',
    de: 'An welchem Tag?',
    ko: '며칠째에 추가할까요?',
    ar: 'في أي يوم؟',
  },
});
