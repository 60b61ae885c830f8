export { LoginHubScreen as default } from '@/auth/screens/LoginHubScreen';
