export { ChatBehaviorScreen as default } from '@/settings/preferences/ChatBehaviorScreen';
