import type { DrawerContentComponentProps } from 'expo-router/drawer';
import { StyleSheet, View } from 'react-native';
import { spacing } from '@/theme/scales';
import { CreateNewMenu } from './CreateNewMenu';
import { SettingsUserPill } from './SettingsUserPill';

export function SidebarFooter({ navigation }: Pick<DrawerContentComponentProps, 'navigation'>) {
  const showSettings = () => {
    navigation.navigate('settings');
    navigation.closeDrawer();
  };
  return (
    <View style={styles.footer}>
      <SettingsUserPill onPress={showSettings} />
      <CreateNewMenu navigation={navigation} />
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, paddingHorizontal: spacing.md },
});
