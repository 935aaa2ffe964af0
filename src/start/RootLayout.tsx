import { DarkTheme, DefaultTheme, ThemeProvider } from 'expo-router';
import { Stack } from 'expo-router/stack';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { DirectionRoot } from '@/platform/language/direction';
import { GestureRoot } from '@/platform/screen/gestureRoot';
import { KeyboardProvider } from '@/platform/screen/keyboard';
import { hideSplash } from '@/platform/app/splash';
import { StatusBar } from '@/platform/screen/statusBar';
import { presses } from '@/core/client/press';
import { TutorialHost } from '@/core/tutorials/TutorialHost';
import { DialogHost } from '@/core/ui/dialog';
import { lateView } from '@/core/ui/lateView';
import { useShownPath } from '@/core/ui/shownPath';
import { useColors } from '@/core/ui/useColors';
import { SignInHost } from '@/account/signIn/SignInHost';
import { AssistantHost } from '@/assistant/sheet/AssistantHost';
import { DocumentsHost } from '@/papers/documents/DocumentsHost';
import { ExpensesHost } from '@/papers/expenses/ExpensesHost';
import { WatchOverMeHost } from '@/safety/watch/WatchOverMeHost';

import { screenOfAccount } from './screenOfAccount';
import { ShellTab } from './ShellTab';
import { startApp } from './startApp';
import { noteTouch } from './untouched';
import { useHeldRoutes } from './useHeldRoutes';
import { useIncomingLinks } from './useIncomingLinks';
import { useWaitingDeparture } from './useWaitingDeparture';
import { WhatToDoHost } from './WhatToDoHost';

startApp();

// Only where the code reloads with every change: elsewhere people look at the app as travellers do.
const WhatToDoNow = __DEV__
  ? lateView(() => import('@/companion/whatToDo/WhatToDoNow').then((file) => file.WhatToDoNow))
  : null;

/** For a screen that is a sheet. */
const OVER_ALL = { presentation: 'transparentModal', animation: 'none' } as const;

export function RootLayout() {
  const { colors, isDarkMode } = useColors();
  useEffect(hideSplash, []);
  useHeldRoutes();
  useIncomingLinks();
  useWaitingDeparture();
  useShownPath();
  const theme = isDarkMode ? DarkTheme : DefaultTheme;
  return (
    <GestureRoot style={styles.pages} {...presses}>
      <KeyboardProvider>
        <ThemeProvider
          value={{ ...theme, colors: { ...theme.colors, background: colors.background } }}
        >
          <StatusBar style="auto" />
          <DirectionRoot>
            <View style={styles.pages} onStartShouldSetResponderCapture={noteTouch}>
              <Stack screenOptions={{ headerShown: false }} screenLayout={screenOfAccount}>
                <Stack.Screen name="share-import" options={OVER_ALL} />
              </Stack>
              <ShellTab />
            </View>
            <WhatToDoHost />
            {WhatToDoNow && <WhatToDoNow />}
            <AssistantHost />
            <WatchOverMeHost />
            <DocumentsHost />
            <ExpensesHost />
            <SignInHost />
            <TutorialHost />
            <DialogHost />
          </DirectionRoot>
        </ThemeProvider>
      </KeyboardProvider>
    </GestureRoot>
  );
}

const styles = StyleSheet.create({ pages: { flex: 1 } });
