import { defineTexts } from '@/core/texts/texts';

export const linkTexts = defineTexts({
  'link.loading': {
    en: 'Loading trip…',
    zh: '正在加载行程…',
    es: 'Cargando el viaje…',
    fr: 'Chargement du voyage…',
    ja: '旅行を読み込み中…',
    de: 'Reise wird geladen …',
    ko: '여행을 불러오는 중…',
    ar: 'جارٍ تحميل الرحلة…',
  },
  'link.not_found': {
    en: 'Not found',
    zh: '未找到',
    es: 'No encontrado',
    fr: 'Introuvable',
    ja: '見つかりません',
    de: 'Nicht gefunden',
    ko: '찾을 수 없음',
    ar: 'غير موجود',
  },
  'link.not_found_text': {
    en: 'This link no longer works. Ask whoever sent it for a new one.',
    zh: '此链接已失效，请向发送者索取新链接。',
    es: 'Este enlace ya no funciona. Pide uno nuevo a quien te lo envió.',
    fr: 'Ce lien ne fonctionne plus. Demandez-en un nouveau à la personne qui l’a envoyé.',
    ja: 'このリンクは使えなくなりました。送ってくれた人に新しいリンクを聞いてみてください。',
    de: 'Dieser Link funktioniert nicht mehr. Lass dir einen neuen schicken.',
    ko: '더 이상 열리지 않는 링크입니다. 보낸 사람에게 새 링크를 받으세요.',
    ar: 'لم يعد هذا الرابط يعمل. اطلب رابطًا جديدًا ممن أرسله.',
  },
});
