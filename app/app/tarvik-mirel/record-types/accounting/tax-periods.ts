import { TAXCAL } from '#data';
import { daily } from '#kit';
import { whenLoaded, xGet } from '#records';

/** The forms as the calendar has them today. */
const FORMS = daily(() => structuredClone(TAXCAL));

/** What people did with a form was for its deadline of then. Once the calendar has come to the next one, the form begins anew. */
whenLoaded(() => {
  for (const form of FORMS) {
    const r = xGet('taxrep', form.id);
    if (r && r.term !== form.term) Object.assign(r, form);
  }
});
