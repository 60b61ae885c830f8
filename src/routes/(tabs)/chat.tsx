export { ChatRoute as default } from '@/frame/ChatRoute';
