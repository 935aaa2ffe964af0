import { defineTexts } from '@/core/texts/texts';

export const hotelPageTexts = defineTexts({
  'hotel.hotel': {
    en: 'Hotel',
    zh: '酒店',
    es: 'Hotel',
    fr: 'Hôtel',
    ja: 'ホテル',
    de: 'Hotel',
    ko: '호텔',
    ar: 'الفندق',
  },
  'hotel.select_room': {
    en: 'Select a room',
    zh: '选择房型',
    es: 'Elige una habitación',
    fr: 'Choisissez une chambre',
    ja: '部屋を選ぶ',
    de: 'Zimmer wählen',
    ko: '객실 선택',
    ar: 'اختر غرفة',
  },
  'hotel.loading': {
    en: 'Loading rooms…',
    zh: '正在加载房型…',
    es: 'Cargando habitaciones…',
    fr: 'Chargement des chambres…',
    ja: '部屋を読み込んでいます…',
    de: 'Zimmer werden geladen …',
    ko: '객실을 불러오는 중…',
    ar: 'جارٍ تحميل الغرف…',
  },
  'hotel.load_failed': {
    en: 'The rooms couldn’t be loaded',
    zh: '无法加载房型',
    es: 'No se han podido cargar las habitaciones',
    fr: 'Les chambres n’ont pas pu être chargées',
    ja: '部屋を読み込めませんでした',
    de: 'Die Zimmer konnten nicht geladen werden',
    ko: '객실을 불러오지 못했습니다',
    ar: 'تعذّر تحميل الغرف',
  },
});
