export { PriceTrackingListScreen as default } from '@/tracking/list/PriceTrackingListScreen';
