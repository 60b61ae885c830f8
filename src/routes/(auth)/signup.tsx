export { SignupScreen as default } from '@/auth/screens/SignupScreen';
