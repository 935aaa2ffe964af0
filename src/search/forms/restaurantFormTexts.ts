import { defineTexts } from '@/core/texts/texts';

export const restaurantFormTexts = defineTexts({
  'restaurant.search_restaurants': {
    en: 'Search Restaurants',
    zh: '搜索餐厅',
    es: 'Buscar restaurantes',
    fr: 'Rechercher des restaurants',
    ja: 'レストランを検索',
    de: 'Restaurants suchen',
    ko: '음식점 검색',
    ar: 'البحث عن مطاعم',
  },
  'restaurant.select_from_dropdown': {
    en: 'Please select a location from the dropdown',
    zh: '请从列表中选择地点',
    es: 'Elige un lugar de la lista',
    fr: 'Choisissez un lieu dans la liste',
    ja: 'リストから場所を選んでください',
    de: 'Bitte wähle einen Ort aus der Liste',
    ko: '목록에서 장소를 선택해 주세요',
    ar: 'يرجى اختيار مكان من القائمة',
  },
  'restaurant.search_error': {
    en: 'An error occurred while searching for restaurants',
    zh: '搜索餐厅时出错了',
    es: 'No se han podido buscar restaurantes',
    fr: 'La recherche de restaurants a échoué',
    ja: 'レストランを検索できませんでした',
    de: 'Die Suche nach Restaurants hat nicht geklappt',
    ko: '음식점을 검색하지 못했습니다',
    ar: 'تعذّر البحث عن مطاعم',
  },
});
