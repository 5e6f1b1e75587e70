import { leerVelocidad, type VelocidadDeVoz } from "../../comun/sonido/vozAlta.ts";
import { leerAjuste } from "../datos/index.ts";
import { estaBloqueada, plataforma } from "../nucleo/index.ts";

/** Sin elegir ninguna, la voz de un ordenador en otro idioma leería el español con su acento. */
export const ESPANOL = "es-ES";
const LARGO_DE_TROZO = 300;
const PEDAZOS = new RegExp(`.{1,${LARGO_DE_TROZO}}`, "gu");

export const vozElegida = (): string => leerAjuste("voz.nombre")?.trim() ?? "";
export const velocidadDeVoz = (): VelocidadDeVoz => leerVelocidad(leerAjuste("voz.velocidad"));
export const leeLasRespuestas = (): boolean => leerAjuste("voz.leer_respuestas") === "1";

interface ComoSeDice {
  readonly velocidad?: VelocidadDeVoz;
  readonly idioma?: "es" | "en";
}

let turno = 0;
let hablando = 0;

export const hablandoAhora = (): boolean => hablando > 0;

/**
 * En todo el programa hay una sola voz: quien empieza calla a quien hablara. Contesta al acabar, y dice si lo ha dicho
 * todo. Bloqueada no habla nadie, tampoco quien lo pidió antes.
 */
export async function decirEnVoz(texto: string, como: ComoSeDice = {}): Promise<boolean> {
  const trozos = trocearParaVoz(texto);
  if (trozos.length === 0) return true;
  callarVoz();
  const mio = turno;
  const { velocidad = velocidadDeVoz(), idioma = "es" } = como;
  hablando += 1;
  const sigue = () => turno === mio && !estaBloqueada();
  // En Windows la voz tarda un segundo en arrancar: mientras habla una, la del trozo siguiente ya espera su texto.
  let anterior = Promise.resolve();
  try {
    for (const trozo of trozos) {
      if (!sigue()) break;
      const cuandoLeToque = anterior.then(
        () => (sigue() ? trozo : null),
        () => null,
      );
      const este = decirTrozo(cuandoLeToque, velocidad, idioma);
      este.catch(() => {}); // si falla el anterior, de éste ya no se entera nadie
      await anterior;
      anterior = este;
    }
    await anterior;
    return sigue();
  } finally {
    hablando -= 1;
  }
}

/** La voz elegida es para leer en español: lo que está en inglés lo dice una que sepa. */
const decirTrozo = (trozo: Promise<string | null>, velocidad: VelocidadDeVoz, idioma: "es" | "en") =>
  idioma === "en"
    ? plataforma().hablar(trozo, null, velocidad, "en-US")
    : plataforma().hablar(trozo, vozElegida() || null, velocidad, ESPANOL);

export function callarVoz(): void {
  turno += 1;
  plataforma().callarLaVoz();
}

/** Frases enteras, tantas como quepan en cada trozo. Una frase larga se parte por sus comas y, si no tiene, donde toque. */
export function trocearParaVoz(texto: string): string[] {
  const partirLasLargas = (piezas: readonly string[], partir: (pieza: string) => readonly string[]) =>
    piezas.flatMap((pieza) => (pieza.length > LARGO_DE_TROZO ? partir(pieza) : [pieza]));
  const frases = texto.replace(/\s+/g, " ").split(/(?<=[.!?…]) /);
  const porComas = partirLasLargas(frases, (frase) => frase.split(/(?<=,) /));
  const piezas = partirLasLargas(porComas, (pieza) => pieza.match(PEDAZOS) ?? []);

  const trozos: string[] = [];
  for (const pieza of piezas.map((una) => una.trim()).filter(Boolean)) {
    const junto = [...trozos.slice(-1), pieza].join(" ");
    if (junto.length <= LARGO_DE_TROZO) trozos.splice(-1, 1, junto);
    else trozos.push(pieza);
  }
  return trozos;
}
