/*
 * Loads the named lists and the list menu, then sets the general list screen.
 */
import './lists.ts';
import './menu.ts';
import { MS } from '../../shell/screens.ts';
import { listScreen } from './screen.ts';

MS.xl = listScreen('Список записей');
