export { LoginEnterpriseScreen as default } from '@/auth/screens/LoginEnterpriseScreen';
