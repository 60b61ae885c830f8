import { Slot } from 'expo-router';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { AppThemeProvider } from '@/theme/AppThemeProvider';
import { SheetHost } from '@/ui/sheets/SheetHost';
import { fontScaleRemountKey, useFontScale } from '@/ui/text/fontScale';

export function KitLayout() {
  return (
    <GestureHandlerRootView>
      <AppThemeProvider>
        <SheetHost>
          <Slot key={fontScaleRemountKey(useFontScale())} />
        </SheetHost>
      </AppThemeProvider>
    </GestureHandlerRootView>
  );
}
