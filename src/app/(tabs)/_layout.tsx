export { TabLayout as default } from '@/start/TabLayout';
