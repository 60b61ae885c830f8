import { StyleSheet, View } from 'react-native';
import { spacing } from '@/theme/scales';
import { CreateNewMenu } from './CreateNewMenu';
import type { OpenDrawer } from './leaveDrawer';
import { SettingsUserPill } from './SettingsUserPill';

export function SidebarFooter({ navigation, state }: OpenDrawer) {
  const showSettings = () => {
    navigation.navigate('settings');
    navigation.closeDrawer();
  };
  return (
    <View style={styles.footer}>
      <SettingsUserPill onPress={showSettings} />
      <CreateNewMenu navigation={navigation} state={state} />
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, paddingHorizontal: spacing.md },
});
