/*
 * Loads the screens of all the phone apps for their side effect of registering in MS, then gives
 * every tab without a screen a plain one with just a heading.
 */
import './head/department.ts';
import './head/home.ts';
import './staff/index.ts';
import './guard/index.ts';
import './employee/colleagues.ts';
import './employee/new-request.ts';
import './employee/profile.ts';
import './employee/requests.ts';
import './employee/rooms.ts';
import './employee/today.ts';
import { MAPPS } from '../shell/apps.ts';
import { mHead } from '../shell/parts.ts';
import { MS } from '../shell/screens.ts';
import './client/catalog.ts';
import './client/deliveries.ts';
import './client/home.ts';
import './client/invoices.ts';
import './client/more.ts';
import './client/orders.ts';
import './vendor/home.ts';
import './vendor/more.ts';
import './vendor/orders.ts';
import './vendor/tenders.ts';
import './courier/index.ts';

// Runs after all the imports, so ??= finds the real screens in place and fills only the gaps. A
// tab therefore always leads to some screen.
for (const [app, { tabs }] of Object.entries(MAPPS))
  for (const [id, title] of tabs) MS[id] ??= { title, app, tab: id, desc: '', hints: [], render: () => mHead(title) };
