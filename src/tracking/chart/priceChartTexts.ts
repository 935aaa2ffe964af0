import { defineTexts } from '@/core/texts/texts';

export const priceChartTexts = defineTexts({
  /** Read out as the chart's name. */
  'flight_tracking.chart_a11y': {
    en: 'Price trend',
    zh: '价格走势',
    es: 'Evolución del precio',
    fr: 'Évolution du prix',
    ja: '価格の推移',
    de: 'Preisverlauf',
    ko: '가격 추이',
    ar: 'تطور السعر',
  },
  /** Small, on a line across the chart. */
  'flight_tracking.avg_line': {
    en: 'Average {{price}}',
    zh: '均价 {{price}}',
    es: 'Media: {{price}}',
    fr: 'Moyenne : {{price}}',
    ja: '平均 {{price}}',
    de: 'Durchschnitt {{price}}',
    ko: '평균 {{price}}',
    ar: 'المتوسط {{price}}',
  },
  'flight_tracking.collecting_data': {
    en: 'Collecting price data — check back after the next update',
    zh: '正在收集价格数据，下次更新后再来看看',
    es: 'Estamos reuniendo precios: vuelve tras la próxima actualización',
    fr: 'Nous collectons les prix : revenez après la prochaine mise à jour',
    ja: '価格データを集めています。次の更新後にご確認ください',
    de: 'Wir sammeln noch Preise – schau nach der nächsten Aktualisierung wieder vorbei',
    ko: '가격 정보를 모으는 중입니다. 다음 업데이트 후 다시 확인하세요',
    ar: 'نجمع بيانات الأسعار الآن. عُد بعد التحديث القادم',
  },
});
