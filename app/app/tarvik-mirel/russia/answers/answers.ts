// What Mirel answers about Russian law, and what the language model is told of how the companies stand.
import './companies.ts';
import './taxes.ts';
import './imports.ts';
import './permits.ts';
import './staff.ts';
import './privacy.ts';
import './adverts.ts';
import './buyers.ts';
import './alcohol.ts';
import './till.ts';
