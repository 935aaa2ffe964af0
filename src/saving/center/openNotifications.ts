import { pushOnce } from '@/core/ui/pushOnce';

/** The downloads stand above the notices of the inbox. */
export const openNotifications = () => void pushOnce('/notifications');
