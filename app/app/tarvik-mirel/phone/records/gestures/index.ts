import './action-sheet.ts';
import './gestures.ts';
import './quick-create.ts';
