// A browser fetches all of this as its second script. It is one, because whatever two such scripts share would be loaded
// ahead of the first.
import * as chatLists from '@/chat-list/screens';
import * as chatParts from '@/chat/chatParts';
import * as studio from '@/media-studio/screens';
import * as settings from '@/settings/screens';
import * as workspace from '@/workspace/screens';

export { chatLists, chatParts, settings, studio, workspace };
