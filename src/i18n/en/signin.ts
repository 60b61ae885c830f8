export const signin = {
  signUpLink: 'Sign up for free',
  subtitle: 'Sign in to your account',
};
