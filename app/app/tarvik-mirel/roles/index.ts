// Who uses the system, and what each of them sees and may do.
import './rights/rights.ts';
