import './actions.ts';
import './calls/quick.ts';
import './card/card.ts';
import './create.ts';
import './form/form.ts';
import './gestures/gestures.ts';
import './list/lists.ts';
import './trash.ts';
