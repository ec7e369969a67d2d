// The page around the screens, as each persona finds it.
import './assistant.ts';
import './bars.ts';
import './create-menu.ts';
import './lock-page.ts';
import './menus.ts';
import './palette.ts';
import './role-chip.ts';
import './sidebar.ts';
