import { useRef, useState } from 'react';
import { View } from 'react-native';

import { IconButton, type IconButtonProps } from './IconButton';
import { type Anchor, Menu, type MenuItem } from './Menu';

type Props = Omit<IconButtonProps, 'onPress' | 'icon'> & {
  items: readonly MenuItem[];
  onOpen?: () => void;
};

/** What can be done with the thing beside it, in a menu that drops down. For long lists: a sheet. */
export function MenuButton({ items, onOpen, ...button }: Props) {
  const ref = useRef<View>(null);
  const [anchor, setAnchor] = useState<Anchor | null>(null);
  const open = () => {
    onOpen?.();
    ref.current?.measureInWindow((x, y, width, height) => setAnchor({ x, y, width, height }));
  };
  return (
    <View ref={ref} collapsable={false}>
      <IconButton {...button} icon="more-vertical" onPress={open} />
      {anchor && (
        <Menu label={button.label} items={items} anchor={anchor} onClose={() => setAnchor(null)} />
      )}
    </View>
  );
}
