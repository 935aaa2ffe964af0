import { defineTexts } from '@/core/texts/texts';

export const emergencyTexts = defineTexts({
  'emergency.numbers': {
    en: '{{place}}: police {{police}}, ambulance {{ambulance}}, fire brigade {{fire}}',
    zh: '{{place}}：报警 {{police}}，急救 {{ambulance}}，消防 {{fire}}',
    es: '{{place}}: policía {{police}}, ambulancia {{ambulance}}, bomberos {{fire}}',
    fr: '{{place}} : police {{police}}, ambulance {{ambulance}}, pompiers {{fire}}',
    ja: '{{place}}：警察{{police}}、救急{{ambulance}}、消防{{fire}}',
    de: '{{place}}: Polizei {{police}}, Rettungsdienst {{ambulance}}, Feuerwehr {{fire}}',
    ko: '{{place}}: 경찰 {{police}}, 구급차 {{ambulance}}, 소방서 {{fire}}',
    ar: '{{place}}: الشرطة {{police}}، الإسعاف {{ambulance}}، الإطفاء {{fire}}',
  },
  'emergency.anywhere': {
    en: 'In most countries, 112 reaches help from any mobile phone.',
    zh: '在大多数国家，用手机拨打 112 都能求助。',
    es: 'En la mayoría de los países, el 112 funciona desde cualquier móvil.',
    fr: 'Dans la plupart des pays, le 112 répond depuis n’importe quel portable.',
    ja: 'ほとんどの国では、携帯電話から112で助けを呼べます。',
    de: 'In den meisten Ländern erreichst du mit dem Handy unter 112 Hilfe.',
    ko: '대부분의 나라에서 휴대전화로 112에 걸면 도움을 받을 수 있습니다.',
    ar: 'في معظم البلدان يمكنك طلب النجدة من أي هاتف محمول على الرقم 112.',
  },
  'emergency.card': {
    en: 'Safety on this trip',
    zh: '此行的安全信息',
    es: 'Seguridad en este viaje',
    fr: 'Sécurité pendant ce voyage',
    ja: 'この旅行の安全情報',
    de: 'Sicherheit auf dieser Reise',
    ko: '이번 여행의 안전 정보',
    ar: 'السلامة في هذه الرحلة',
  },
});
