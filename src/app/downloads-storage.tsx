export { DownloadsStorageScreen as default } from '@/saving/storage/DownloadsStorageScreen';
