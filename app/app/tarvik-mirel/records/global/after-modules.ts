// What joins the modules and record types that are registered by now, or wraps what they have changed.
import './locked-sections.ts';
import './menus/create-menu.ts';
import './menus/palette.ts';
import './menus/shortcuts.ts';
import './menus/trial-menu.ts';
import './settings/save-page.ts';
import './settings/tabs.ts';
import './try-roles.ts';
