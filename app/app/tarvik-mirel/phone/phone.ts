// The phone, with all its screens.
import './messenger/chat.ts';
import './messenger/info.ts';
import './messenger/list.ts';
import './records/index.ts';
import './screens/index.ts';
import './apps/index.ts';
import './shell/back-key.ts';
import './shell/keyboard.ts';
import styles from './styles.css?inline';

/**
 * The stylesheet is imported as a string, so it takes effect only through this element. That
 * happens once, when the module is first evaluated, together with the screens that the imports
 * above register.
 */
const sheet = document.createElement('style');
sheet.textContent = styles;
document.head.append(sheet);

export { openRecord } from './records/open.ts';
export { mGoModule } from './shell/modules.ts';
export { mLayout, mRender, renderMobile } from './shell/render.ts';
export { jump as openScreen, mAppOpen } from './shell/role.ts';
export { screens } from './shell/screens.ts';
