// The app of those who stand on guard.
import './shift.ts';
import './patrol.ts';
import './guests.ts';
import './log.ts';
import './profile.ts';
