// The messenger, and the processes that lead through the departments.
import { late } from '#kit';
import './chat/chat.ts';
import './processes/flows.ts';

late(() => import('./backup.ts'));
