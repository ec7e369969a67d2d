import './shifts.ts';
import './shift.ts';
import './work.ts';
import './find.ts';
import './take.ts';
import './money.ts';
import './profile.ts';
