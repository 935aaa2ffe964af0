import { View } from 'react-native';

import { space } from '@/core/ui/scale';
import { TripWritingCard } from '@/plan/nuvi/TripWritingCard';

import type { Overview } from '../overview.types';

export const WritingBlock = ({ overview }: { overview: Overview }) => (
  <View style={overview.isWide && { padding: space.l }}>
    <TripWritingCard trip={overview.trip} />
  </View>
);
