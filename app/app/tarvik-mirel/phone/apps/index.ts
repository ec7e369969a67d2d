import './head/department.ts';
import './head/home.ts';
import './staff/index.ts';
import { MAPPS } from '../shell/apps.ts';
import { mHead } from '../shell/parts.ts';
import { MS } from '../shell/screens.ts';

for (const [app, { tabs }] of Object.entries(MAPPS))
  for (const [id, title] of tabs) MS[id] ??= { title, app, tab: id, desc: '', hints: [], render: () => mHead(title) };
