import { contar } from "../../../comun/texto/textos.ts";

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

/** Lo que se pega y no cabe, el navegador lo tira sin decirlo. Vacío si cabe. */
export function explicarLoQueNoCabe(
  { maxLength, value, selectionStart, selectionEnd }: ControlDeTexto,
  pegado: string,
): string {
  const queda = maxLength - value.length + ((selectionEnd ?? 0) - (selectionStart ?? 0));
  if (maxLength < 0 || pegado.replaceAll("\r\n", "\n").length <= queda) return "";
  return `Aquí caben ${contar(maxLength, "carácter", "caracteres")}: el final de lo que has pegado se ha quedado fuera.`;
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
