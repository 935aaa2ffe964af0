import { useTablet } from '@/core/ui/useLayout';

/** Of a photo whose own shape doesn't matter yet. */
export const usePhotoHeight = (): number => (useTablet().isTablet ? 420 : 300);
