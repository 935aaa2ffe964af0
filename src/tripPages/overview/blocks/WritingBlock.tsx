import { View } from 'react-native';

import { space } from '@/core/ui/scale';
import { TripWritingCard } from '@/plan/nuvi/TripWritingCard';

import type { Overview } from '../overview.types';

export const WritingBlock = ({ page }: { page: Overview }) => (
  <View style={page.isWide && { padding: space.l }}>
    <TripWritingCard trip={page.trip} />
  </View>
);
