import './shell/kit/styles.css';
import './shell/styles.css';
import './records/styles.css';
import './modules/styles.css';
import { boot } from '#shell';
import './shell/access/settings-panel.ts';
import './record-types/index.ts';
import './modules/index.ts';

boot();
