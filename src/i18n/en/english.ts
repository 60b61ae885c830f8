import { chat } from './chat';
import { chatList } from './chatList';
import { frame } from './frame';
import { initialChat } from './initialChat';
import { mcpServers } from './mcpServers';
import { mediaStudio } from './mediaStudio';
import { mobileAuth } from './mobileAuth';
import { mobileKnowledgebase } from './mobileKnowledgebase';
import { mobileNav } from './mobileNav';
import { mobileSettings } from './mobileSettings';
import { mobileSolutionHub } from './mobileSolutionHub';
import { navigation } from './navigation';
import { signin } from './signin';
import { signup } from './signup';
import { ui } from './ui';
import { workspace } from './workspace';

export const english = {
  common: {
    common: {
      back: 'Back',
      ui,
      frame,
      signup,
      signin,
      mobileAuth,
      mobileNav,
      chat,
      chatList,
      mediaStudio,
      mobileKnowledgebase,
      mobileSolutionHub,
      workspace,
      mobileSettings,
      mcpServers,
    },
    navigation,
  },
  initialChat,
};
