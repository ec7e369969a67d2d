// What each persona finds at the top of its day: the figures that matter there, and the first steps.
import './tiles/goods.ts';
import './tiles/money.ts';
import './tiles/office.ts';
import './tiles/people.ts';
import './tiles/sales.ts';
import './tiles/technology.ts';
import './hero.ts';
import './steps.ts';
import './answers.ts';
