import { IconButton } from '@/core/ui/IconButton';

type Props = {
  muted: boolean;
  onPress: () => void;
  /** Read out while it is muted. */
  mutedLabel: string;
  unmutedLabel: string;
  testID?: string;
};

/** Whether the app speaks aloud. Who draws it keeps the choice. */
export const TtsMuteButton = ({ muted, onPress, mutedLabel, unmutedLabel, testID }: Props) => (
  <IconButton
    icon={muted ? 'speaker-off' : 'speaker'}
    size={22}
    color={muted ? 'textSecondary' : 'text'}
    label={muted ? mutedLabel : unmutedLabel}
    onPress={onPress}
    testID={testID}
  />
);
