import { defineTexts } from '@/core/texts/texts';

export const bookingTexts = defineTexts({
  'price_tracking.book_now_full': {
    en: 'Book now (live price)',
    zh: '立即预订（实时价格）',
    es: 'Reservar (precio actual)',
    fr: 'Réserver (prix actuel)',
    ja: '今すぐ予約（最新価格）',
    de: 'Jetzt buchen (aktueller Preis)',
    ko: '지금 예약(실시간 가격)',
    ar: 'احجز الآن (السعر الحالي)',
  },
  'flight_tracking.buy_now_full': {
    en: 'Buy now (live price)',
    zh: '立即购买（实时价格）',
    es: 'Comprar (precio actual)',
    fr: 'Acheter (prix actuel)',
    ja: '今すぐ購入（最新価格）',
    de: 'Jetzt kaufen (aktueller Preis)',
    ko: '지금 구매(실시간 가격)',
    ar: 'اشترِ الآن (السعر الحالي)',
  },
  'flight_tracking.search_failed': {
    en: 'Could not load current prices',
    zh: '无法加载当前价格',
    es: 'No se han podido cargar los precios actuales',
    fr: 'Impossible de charger les prix actuels',
    ja: '現在の価格を読み込めませんでした',
    de: 'Die aktuellen Preise konnten nicht geladen werden',
    ko: '현재 가격을 불러오지 못했습니다',
    ar: 'تعذّر تحميل الأسعار الحالية',
  },
  'price_tracking.live_price_hint': {
    en: 'We’ll re-check the current price before you book.',
    zh: '预订前，我们会再次核对当前价格。',
    es: 'Comprobaremos el precio actual antes de que reserves.',
    fr: 'Nous vérifierons le prix actuel avant la réservation.',
    ja: '予約の前に、現在の価格をもう一度確認します。',
    de: 'Vor dem Buchen sehen wir noch einmal nach dem aktuellen Preis.',
    ko: '예약 전에 현재 가격을 다시 확인합니다.',
    ar: 'سنتحقق من السعر الحالي مجددًا قبل أن تحجز.',
  },
});
