import './shell/kit/styles.css';
import './shell/styles.css';
import './records/styles.css';
import { boot } from '#shell';
import './shell/access/settings-panel.ts';

boot();
