export { SearchScreen as default } from '@/search/tab/SearchScreen';
