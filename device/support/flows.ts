import { DEMO } from '../../portal/seed/accounts.ts';
import { fill, find, settle, startApp, tap } from './phone';

export async function logIn(password: string = DEMO.password, email = DEMO.email): Promise<void> {
  await fill(/mail/i, email);
  await fill('Password', password);
  await tap('Log in');
}

export async function startSignedIn(): Promise<void> {
  await startApp();
  await tap('Log in');
  await logIn();
  await find('Open chat settings');
  await settle();
}

export async function send(text: string): Promise<void> {
  await fill(/Brimora/, text);
  await tap('Send message');
}

export async function openChat(title: string): Promise<void> {
  await tap('Open navigation menu');
  await tap(new RegExp(title), { hidden: true });
  await settle();
}
