import { useTexts } from '../texts/useTexts';
import { Button } from '../ui/Button';
import { IconButton } from '../ui/IconButton';

import { appTutorial } from './appTutorial';
import { helpTexts } from './helpTexts';

type Props = {
  /** "header" says in words what it is. */
  variant?: 'icon' | 'header';
  size?: number;
  /** The tutorial of the whole app, unless the screen has one of its own. */
  onPress?: () => void;
};

export function TutorialHelpButton({ variant = 'icon', size = 22, onPress }: Props) {
  const t = useTexts(helpTexts);
  const look = { icon: 'help', onPress: onPress ?? (() => void appTutorial.replay()) } as const;
  if (variant === 'header')
    return <Button small kind="quiet" title={t('tutorial.label')} {...look} />;
  return <IconButton color="primary" size={size} label={t('tutorial.label')} {...look} />;
}
