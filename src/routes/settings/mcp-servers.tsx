export { McpServersScreen as default } from '@/settings/services/McpServersScreen';
