/*
 * Tells the traveller in one sentence which parts a saved trip still lacks. Each part is turned
 * into a phrase of the current language, the phrases are joined the way that language lists
 * things, and the result fills {{list}} in 'offline.lacks'. With photos and map, English gives
 * "Still missing: some photos and the map". An empty list would leave the sentence with nothing
 * after its colon, so it is for callers to ask only when something is missing.
 */
import { defineTexts } from '@/core/texts/texts';
import type { CopyPart } from '@/trips/copies/tripBundle';

import { joinList } from './nameLists';

/**
 * describeLacks builds its keys as 'offline.lacks_' plus the part, so the ending of a key has to
 * match the CopyPart value exactly, and a new part needs its phrase here. The phrases stand in the
 * middle of a sentence: they take no full stop and, in English, no capital. 'offline.lacks_body'
 * is a text of its own and not the phrase of a part.
 */
export const lackTexts = defineTexts({
  'offline.lacks': {
    en: 'Still missing: {{list}}',
    zh: '还缺：{{list}}',
    es: 'Falta por guardar: {{list}}',
    fr: 'Il manque encore : {{list}}',
    ja: '未保存：{{list}}',
    de: 'Fehlt noch: {{list}}',
    ko: '아직 저장되지 않음: {{list}}',
    ar: 'لم يُحفظ بعد: {{list}}',
  },
  'offline.lacks_body': {
    en: 'Your trip is saved, but not all of it yet. The rest follows by itself once the connection is good.',
    zh: '行程已保存，但还不完整。网络良好时会自动补全。',
    es: 'El viaje está guardado, pero aún no del todo. El resto llegará solo cuando haya buena conexión.',
    fr: 'Votre voyage est enregistré, mais pas encore en entier. Le reste suivra tout seul dès que la connexion sera bonne.',
    ja: '旅行を保存しましたが、まだ一部が足りません。残りは接続が良くなると自動で保存されます。',
    de: 'Deine Reise ist gespeichert, aber noch nicht ganz. Der Rest kommt von selbst, sobald die Verbindung gut ist.',
    ko: '여행을 저장했지만 아직 일부가 빠져 있습니다. 연결이 좋아지면 나머지도 자동으로 저장됩니다.',
    ar: 'حُفظت رحلتك، لكن ليس بالكامل بعد. سيُحفظ الباقي تلقائيًا عندما يكون الاتصال جيدًا.',
  },
  'offline.lacks_days': {
    en: 'some days',
    zh: '部分日程',
    es: 'algunos días',
    fr: 'certains jours',
    ja: '一部の日程',
    de: 'einige Tage',
    ko: '일부 일정',
    ar: 'بعض الأيام',
  },
  'offline.lacks_papers': {
    en: 'some documents and expenses',
    zh: '部分文件和花费记录',
    es: 'algunos documentos y gastos',
    fr: 'certains documents et dépenses',
    ja: '一部の書類と費用',
    de: 'einige Dokumente und Ausgaben',
    ko: '일부 문서와 지출 내역',
    ar: 'بعض المستندات والنفقات',
  },
  'offline.lacks_places': {
    en: 'details of some places',
    zh: '部分地点的详情',
    es: 'detalles de algunos lugares',
    fr: 'des détails sur certains lieux',
    ja: '一部の場所の詳細',
    de: 'Infos zu einigen Orten',
    ko: '일부 장소 정보',
    ar: 'تفاصيل بعض الأماكن',
  },
  'offline.lacks_photos': {
    en: 'some photos',
    zh: '部分照片',
    es: 'algunas fotos',
    fr: 'certaines photos',
    ja: '一部の写真',
    de: 'einige Fotos',
    ko: '일부 사진',
    ar: 'بعض الصور',
  },
  'offline.lacks_map': {
    en: 'the map',
    zh: '地图',
    es: 'el mapa',
    fr: 'la carte',
    ja: '地図',
    de: 'die Karte',
    ko: '지도',
    ar: 'الخريطة',
  },
  'offline.lacks_streets': {
    en: 'streets for new routes',
    zh: '用于重新规划路线的街道',
    es: 'las calles para rutas nuevas',
    fr: 'les rues pour de nouveaux itinéraires',
    ja: '新しいルート用の道路',
    de: 'Straßen für neue Routen',
    ko: '새 경로용 도로',
    ar: 'الشوارع اللازمة لمسارات جديدة',
  },
});

/** What a saved trip has come without, in a few words. */
export const describeLacks = (parts: readonly CopyPart[]): string =>
  lackTexts.t('offline.lacks', {
    list: joinList(parts.map((part) => lackTexts.t(`offline.lacks_${part}`))),
  });
