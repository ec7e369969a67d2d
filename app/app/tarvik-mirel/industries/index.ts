// The industries, in the order in which people find their modules, then what businesses take of them.
import './pos/pos.ts';
import './menu/menu.ts';
import './clinic/clinic.ts';
import './school/school.ts';
import './fitness/fitness.ts';
import './build/build.ts';
import './hotel/hotel.ts';
import './auto/auto.ts';
import './agro/agro.ts';
import './salon/salon.ts';
import './pharma/pharma.ts';
import './launch/plan.ts';
import './wizard/form.ts';
import './catalog/catalog.ts';
