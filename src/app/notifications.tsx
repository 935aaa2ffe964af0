export { NotificationsScreen as default } from '@/profile/inbox/NotificationsScreen';
