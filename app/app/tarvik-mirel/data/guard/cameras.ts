/*
 * Lists the guarded sites' cameras with their picture, recording and alarm flags, taking shared
 * site names from PLACE and PARTY.
 */
import { PARTY } from '../parties.ts';
import { PLACE } from '../places.ts';

export interface Camera {
  n: string;
  /** There is a picture. */
  on: boolean;
  rec: boolean;
  alarm: boolean;
}

/**
 * Covers the normal case; a camera in any other condition is written out in full, like the dark
 * one in the car park.
 */
const works = (n: string): Camera => ({ n, on: true, rec: true, alarm: false });

export const CAMS: Camera[] = [
  works('Склад Москва, КПП-1'),
  works('Склад Москва, рампы'),
  works(`${PLACE.office}, ресепшн`),
  works(`${PLACE.office}, серверная 14`),
  works(PLACE.cafe),
  { n: `${PARTY.mall}, паркинг -2`, on: false, rec: false, alarm: true },
  works(`${PARTY.mall}, въезд А`),
  works('Склад Санкт-Петербург, ворота'),
  works(`Элеватор «${PARTY.agro}»`),
];
