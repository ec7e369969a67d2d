// What Russian law asks of the holding's companies: taxes, permits, staff, personal data, adverts and buyers.
import './companies/company.ts';
import './companies/former.ts';
import './imports/contract.ts';
import './imports/import.ts';
import './permits/certificate.ts';
import './permits/permit.ts';
import './staff/worker.ts';
import './staff/contractor.ts';
import './adverts/advert.ts';
import './taxes/noticed.ts';
import './russia.ts';
import './rates/tab.ts';
import './egais/egais.ts';
import './commands.ts';
