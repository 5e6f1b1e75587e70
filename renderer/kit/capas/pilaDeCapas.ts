export type NombreDeCapa =
  | "modal"
  | "panel-flotante"
  | "ayuda"
  | "encuadre-de-la-portada"
  | "traduccion"
  | "orvela"
  | (string & {});

/** Cada apertura tiene la suya, aunque el nombre se repita. */
export interface Manija {
  readonly nombre: NombreDeCapa;
}

const abiertas: Manija[] = [];

export function abrirCapa(nombre: NombreDeCapa): Manija {
  const manija = { nombre };
  abiertas.push(manija);
  return manija;
}

export const esLaDeArriba = (manija: Manija): boolean => abiertas.at(-1) === manija;

export function cerrarCapa(manija: Manija): void {
  const sitio = abiertas.indexOf(manija);
  if (sitio >= 0) abiertas.splice(sitio, 1);
}

/** Si hay algo abierto por encima de la página, sus atajos callan. */
export const hayAlgoEncima = (): boolean =>
  abiertas.length > 0 || document.querySelector('[role="dialog"], [data-encima]') !== null;

export { esLaDeArriba as esCapaDeArriba };
