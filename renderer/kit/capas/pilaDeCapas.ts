type NombreDeCapa =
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
  /** Lo que hace un diálogo cuando se le pide que se cierre; puede preguntar en vez de cerrarse. */
  readonly pedirCierre?: (() => void) | undefined;
}

const abiertas: Manija[] = [];

export function abrirCapa(nombre: NombreDeCapa, pedirCierre?: () => void): Manija {
  const manija = { nombre, pedirCierre };
  abiertas.push(manija);
  return manija;
}

export const esLaDeArriba = (manija: Manija): boolean => abiertas.at(-1) === manija;

export function cerrarCapa(manija: Manija): void {
  const sitio = abiertas.indexOf(manija);
  if (sitio >= 0) abiertas.splice(sitio, 1);
}

/** Lo que se está cerrando aún se ve un instante, pero ya no manda. */
const ENCIMA = ':is([role="dialog"], [data-encima]):not([data-presencia="saliendo"], [data-presencia="saliendo"] *)';

/** Si hay algo abierto por encima de la página, sus atajos callan. `salvo` es la capa que para ése no cuenta. */
export const hayAlgoEncima = (salvo?: NombreDeCapa): boolean =>
  abiertas.some(({ nombre }) => nombre !== salvo) || document.querySelector(ENCIMA) !== null;

/**
 * Pide que se cierren los diálogos abiertos, de arriba abajo, antes de llevar al estudiante a otro sitio. Contesta que
 * no si alguno se queda, porque pregunta por lo que hay a medias: irse entonces lo tiraría sin preguntar.
 */
export async function cerrarDialogos(): Promise<boolean> {
  for (;;) {
    const dialogo = abiertas.findLast(({ pedirCierre }) => pedirCierre !== undefined);
    if (!dialogo) return true;
    const cuantas = abiertas.length;
    dialogo.pedirCierre?.();
    await new Promise((seguir) => setTimeout(seguir, 50));
    if (abiertas.includes(dialogo) || abiertas.length >= cuantas) return false;
  }
}
