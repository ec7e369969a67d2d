import './calls/quick.ts';
import './card/card.ts';
import './form/form.ts';
import './gestures/index.ts';
import './list/list.ts';
import './trash.ts';
