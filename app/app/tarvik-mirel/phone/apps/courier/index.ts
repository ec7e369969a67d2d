import './route.ts';
import './list.ts';
import './delivery.ts';
import './cash.ts';
import './chat.ts';
import './profile.ts';
