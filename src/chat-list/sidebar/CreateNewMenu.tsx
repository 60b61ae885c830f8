import type { DrawerContentComponentProps } from 'expo-router/drawer';
import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import { Circle, Defs, LinearGradient, Stop } from 'react-native-svg';
import { useTranslation } from '@/i18n/useTranslation';
import { useAppStore } from '@/state/useAppStore';
import { useConversationNavigation } from '@/state/useConversationNavigation';
import { fixedColors } from '@/theme/fixedColors';
import { palette } from '@/theme/palette';
import { opacity, radius } from '@/theme/scales';
import { Drawing } from '@/ui/artwork/Drawing';
import { AlertDialog } from '@/ui/feedback/AlertDialog';
import { IconPlus } from '@/ui/icons';
import { PopupMenu } from '@/ui/menu/PopupMenu';
import { useAction } from '@/ui/useAction';
import { buildCreateNewMenuActions, handleCreateNewMenuAction, type CreateNewActionId } from './createNewActions';

const BUTTON_SIZE = 48;

export function CreateNewMenu({ navigation }: Pick<DrawerContentComponentProps, 'navigation'>) {
  const { t } = useTranslation();
  const { openNewChat } = useConversationNavigation();
  const setActiveMediaType = useAppStore((store) => store.setActiveMediaType);
  // Opening another section closes the drawer, too. If it were closed first, Firefox would go back from there.
  const startChat = () => openNewChat().finally(() => navigation.closeDrawer());
  const openingChat = useAction(startChat, 'common.chatList.errors.generic', { mayFailUnseen: true });
  const actions = buildCreateNewMenuActions({
    chat: t('common.mobileNav.createNewItems.chat'),
    image: t('common.mobileNav.createNewItems.image'),
    music: t('common.mobileNav.createNewItems.music'),
    video: t('common.mobileNav.createNewItems.video'),
  });

  const showStudio = (mediaType: Exclude<CreateNewActionId, 'chat'>) => {
    setActiveMediaType(mediaType);
    navigation.navigate('studio');
    navigation.closeDrawer();
  };

  const handleSelect = (id: CreateNewActionId) => {
    handleCreateNewMenuAction(id, {
      onChat: () => openingChat.run(),
      onImages: () => showStudio('images'),
      onMusic: () => showStudio('music'),
      onVideos: () => showStudio('videos'),
    });
  };

  return (
    <>
      <PopupMenu
        aria-label={t('common.mobileNav.createNew')}
        title={t('common.mobileNav.createNew')}
        align="end"
        items={actions}
        onSelect={handleSelect}
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <GradientDisc />
        <View style={styles.glyph}>
          <IconPlus size={28} color={fixedColors.white} />
        </View>
      </PopupMenu>
      <AlertDialog
        visible={openingChat.error !== null}
        title={t('common.chatList.newChatFailed')}
        message={openingChat.error ?? undefined}
        onClose={openingChat.clearError}
      />
    </>
  );
}

function GradientDisc() {
  const gradientId = useId();
  return (
    <Drawing width={BUTTON_SIZE} height={BUTTON_SIZE} viewBox="0 0 2 2">
      <Defs>
        <LinearGradient id={gradientId} x1="0" y1="0" x2="1" y2="1">
          <Stop offset="0" stopColor={palette.indigo[500]} />
          <Stop offset="1" stopColor={palette.purple[500]} />
        </LinearGradient>
      </Defs>
      <Circle cx={1} cy={1} r={1} fill={`url(#${gradientId})`} />
    </Drawing>
  );
}

const styles = StyleSheet.create({
  button: { borderRadius: radius.pill },
  glyph: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: opacity.pressed },
});
