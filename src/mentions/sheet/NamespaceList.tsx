import type { MentionNamespaceConfig } from '@/core/mentions/namespaces';
import type { MentionNamespace } from '@/core/mentions/types';
import { useTranslation } from '@/i18n/useTranslation';
import { MentionRow } from './MentionRow';
import { RowList } from './RowList';

type Props = {
  configs: readonly MentionNamespaceConfig[];
  onOpen: (namespace: MentionNamespace, title: string) => unknown;
};

export function NamespaceList({ configs, onOpen }: Props) {
  const { t } = useTranslation();
  const namespaceLabel = ({ id, label }: MentionNamespaceConfig) =>
    id === 'onedrive' || id === 'virtual-folder' ? label : t(`common.chat.mentions.namespaces.${id}`);

  return (
    <RowList
      rows={configs.filter(({ enabled }) => enabled)}
      renderRow={(config) => (
        <MentionRow
          title={namespaceLabel(config)}
          subtitle={config.description}
          icon={config.icon}
          accented
          opensLevel
          onPress={() => onOpen(config.id, namespaceLabel(config))}
        />
      )}
    />
  );
}
