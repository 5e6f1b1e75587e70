export type ControlDeTexto = HTMLInputElement | HTMLTextAreaElement;

const LO_QUE_FALTA: Readonly<Record<string, string>> = {
  date: "A esa fecha le falta el día, el mes o el año.",
  "datetime-local": "Ahí falta parte de la fecha o de la hora.",
  time: "A esa hora le faltan los minutos.",
  email: "Un correo es como ana@correo.es.",
};

/** Por qué no vale lo que hay en un campo. Vacío si vale. */
export function explicarLoEscrito({ validity, validationMessage, type }: ControlDeTexto): string {
  return ((validity.badInput || validity.typeMismatch) && LO_QUE_FALTA[type]) || validationMessage;
}

const buscarLosMalos = (sitio: Element | null) => [
  ...(sitio?.querySelectorAll<ControlDeTexto>(":is(input, textarea):invalid") ?? []),
];

export const enfocarElPrimeroMal = (sitio: Element | null): void => buscarLosMalos(sitio)[0]?.focus();

/**
 * Si algo de lo escrito no vale, lo dice junto a su campo y lleva allí. Un formulario lo hace solo al enviarse; esto es
 * para los pasos que no lo son.
 */
export function valeLoEscrito(sitio: Element | null): boolean {
  const malos = buscarLosMalos(sitio);
  for (const malo of malos) malo.checkValidity(); // cada uno dice lo suyo
  enfocarElPrimeroMal(sitio);
  return malos.length === 0;
}
