// The messenger, and the processes that lead through the departments.
import './chat/chat.ts';
import './processes/flows.ts';
