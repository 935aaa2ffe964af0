export { HomeScreen as default } from '@/explore/HomeScreen';
