import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { groupPluginsByDomain } from '@/core/tools/groupPluginsByDomain';
import { resolveToolsPillState } from '@/core/tools/resolveToolsPillState';
import { resolvePinState } from '@/core/tools/toolPins';
import type { PluginCatalogEntry } from '@/core/tools/types';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { InlineError } from '@/ui/feedback/InlineError';
import { missedFailureReporter } from '@/ui/missedFailures';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { BottomSheetShell } from '@/ui/sheets/BottomSheetShell';
import { SheetBody } from '@/ui/sheets/SheetBody';
import { SheetHeader } from '@/ui/sheets/SheetHeader';
import { AppText } from '@/ui/text/AppText';
import { McpConnectors } from './sheet/McpConnectors';
import { ModeButton } from './sheet/ModeButton';
import { PluginPinRow } from './sheet/PluginPinRow';
import { MediaSwitches, WebSwitches, type MediaSection } from './sheet/switchSections';
import { ToolsSection } from './sheet/ToolsSection';
import type { ToolAccessController } from './useToolAccess';

type ContentProps = {
  controller: ToolAccessController;
  plugins: readonly PluginCatalogEntry[];
  mediaSection?: MediaSection;
};

function DomainSections({ controller: { toolAccess, setPin }, plugins: catalog }: ContentProps) {
  const { t } = useTranslation();
  const { alwaysOnPluginIds, pinnedOffPluginIds } = toolAccess.extensions;
  return groupPluginsByDomain(catalog).map(({ domain, plugins }) => (
    <ToolsSection key={domain} title={t(`common.chat.tools.domains.${domain}`)}>
      {domain === 'connectors' ? (
        <McpConnectors />
      ) : (
        <SettingsGroup dividerInset={0}>
          {plugins.map((plugin) => (
            <PluginPinRow
              key={plugin.id}
              plugin={plugin}
              pin={resolvePinState(plugin.id, alwaysOnPluginIds, pinnedOffPluginIds)}
              onChange={(pin) => void setPin(plugin.id, pin)}
            />
          ))}
        </SettingsGroup>
      )}
    </ToolsSection>
  ));
}

function ToolsContent(props: ContentProps) {
  const { controller, mediaSection } = props;
  const { t } = useTranslation();
  const { colors } = useTheme();
  const state = resolveToolsPillState(controller.toolAccess);
  const selectedMode = state === 'off' ? 'off' : 'auto';

  return (
    <SheetBody>
      <View style={styles.mode}>
        <View style={styles.modes}>
          {(['auto', 'off'] as const).map((mode) => (
            <ModeButton
              key={mode}
              label={t(`common.chat.tools.mode.${mode}`)}
              selected={mode === selectedMode}
              onPress={() => void controller.setMode(mode)}
            />
          ))}
        </View>
        <AppText variant="caption" color={colors.textMuted}>
          {t(`common.chat.tools.mode.${state}Hint`)}
        </AppText>
      </View>
      {state !== 'off' && (
        <>
          <WebSwitches toggles={controller.webToolToggles} onChange={controller.setWebToolEnabled} />
          {mediaSection && <MediaSwitches {...mediaSection} />}
          <DomainSections {...props} />
        </>
      )}
    </SheetBody>
  );
}

/** Which tools the assistant may use. */
export function ToolsSheet({ visible, onClose, ...content }: ContentProps & { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { persistError, clearPersistError } = content.controller;
  const reportUnlessShown = useEffectEvent(() => {
    if (visible || !persistError) return;
    missedFailureReporter()({ what: t('common.chat.tools.saveFailed'), why: persistError });
    clearPersistError();
  });
  useEffect(() => reportUnlessShown(), [persistError]);

  return (
    <BottomSheetShell
      visible={visible}
      onClose={onClose}
      sizing="snap"
      sheetBackgroundColor={colors.cardMuted}
      backdropAccessibilityLabel={t('common.chat.tools.closeBackdrop')}
    >
      <SheetHeader
        mode="root"
        title={t('common.chat.tools.title')}
        onClose={onClose}
        closeAccessibilityLabel={t('common.ui.close')}
      />
      {/* The error doesn't scroll: a pin far down the list must show why it went back. */}
      <InlineError message={persistError} style={styles.error} />
      <ToolsContent {...content} />
    </BottomSheetShell>
  );
}

const styles = StyleSheet.create({
  error: { marginHorizontal: spacing.lg, marginBottom: spacing.sm },
  mode: { gap: spacing.sm },
  modes: { flexDirection: 'row', gap: spacing.sm },
});
