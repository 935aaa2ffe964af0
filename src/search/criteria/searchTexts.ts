import { defineTexts } from '@/core/texts/texts';

export const searchTexts = defineTexts({
  'search.tab.flights': {
    en: 'Flights',
    zh: '航班',
    es: 'Vuelos',
    fr: 'Vols',
    ja: '航空券',
    de: 'Flüge',
    ko: '항공편',
    ar: 'رحلات الطيران',
  },
  'search.title.flights': {
    en: 'Flight Search',
    zh: '搜索航班',
    es: 'Buscar vuelos',
    fr: 'Rechercher un vol',
    ja: '航空券を検索',
    de: 'Flüge suchen',
    ko: '항공편 검색',
    ar: 'البحث عن رحلات طيران',
  },
  'search.results_pane_empty': {
    en: 'Search results appear here',
    zh: '搜索结果会显示在这里',
    es: 'Aquí aparecerán los resultados',
    fr: 'Les résultats s’afficheront ici',
    ja: '検索結果はここに表示されます',
    de: 'Hier erscheinen die Ergebnisse',
    ko: '검색 결과가 여기에 표시됩니다',
    ar: 'ستظهر نتائج البحث هنا',
  },
});
