export { SignupEntryScreen as default } from '@/auth/screens/SignupEntryScreen';
