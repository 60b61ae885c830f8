export { LoginPublicScreen as default } from '@/auth/screens/LoginPublicScreen';
