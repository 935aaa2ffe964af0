import { defineTexts } from '@/core/texts/texts';

export const formFirstTexts = defineTexts({
  'search.use_form_hotels': {
    en: 'Use the form to search for hotels',
    zh: '请用搜索表单查找酒店',
    es: 'Usa el formulario para buscar hoteles',
    fr: 'Utilisez le formulaire pour chercher un hôtel',
    ja: '検索フォームからホテルを探してください',
    de: 'Such Hotels über das Formular',
    ko: '검색 양식에서 호텔을 찾아보세요',
    ar: 'استخدم النموذج للبحث عن فنادق',
  },
  'search.use_form_flights': {
    en: 'Use the form to search for flights',
    zh: '请用搜索表单查找航班',
    es: 'Usa el formulario para buscar vuelos',
    fr: 'Utilisez le formulaire pour chercher un vol',
    ja: '検索フォームから航空券を探してください',
    de: 'Such Flüge über das Formular',
    ko: '검색 양식에서 항공편을 찾아보세요',
    ar: 'استخدم النموذج للبحث عن رحلات طيران',
  },
  'search.use_form_activities': {
    en: 'Use the form to search for activities',
    zh: '请用搜索表单查找活动',
    es: 'Usa el formulario para buscar actividades',
    fr: 'Utilisez le formulaire pour chercher une activité',
    ja: '検索フォームからアクティビティを探してください',
    de: 'Such Aktivitäten über das Formular',
    ko: '검색 양식에서 액티비티를 찾아보세요',
    ar: 'استخدم النموذج للبحث عن أنشطة',
  },
  'search.use_form_restaurants': {
    en: 'Use the form to search for restaurants',
    zh: '请用搜索表单查找餐厅',
    es: 'Usa el formulario para buscar restaurantes',
    fr: 'Utilisez le formulaire pour chercher un restaurant',
    ja: '検索フォームからレストランを探してください',
    de: 'Such Restaurants über das Formular',
    ko: '검색 양식에서 레스토랑을 찾아보세요',
    ar: 'استخدم النموذج للبحث عن مطاعم',
  },
});
