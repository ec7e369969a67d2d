// The twelve letters that look alike in both alphabets.
const RUSSIAN = /^[АВЕКМНОРСТУХABEKMHOPCTYX] ?\d{3} ?[АВЕКМНОРСТУХABEKMHOPCTYX]{2} ?\d{2,3}$/i;
const KAZAKH = /^\d{3} ?[A-Z]{2,3} ?\d{2}$/i;

/** Whether it is a vehicle's number plate, Russian or, for partners' vehicles, Kazakh. */
export const xPlateOk = (value: unknown): boolean => {
  const plate = String(value ?? '').trim();
  return RUSSIAN.test(plate) || KAZAKH.test(plate);
};
