// The assistant: what it answers and does, and its page.
import './agents/table.ts';
import './chat/actions.ts';
import './chat/send.ts';
import './chat/suggestions.ts';
import './model/connect.ts';
import './page/ai.ts';
import './page/forget.ts';
