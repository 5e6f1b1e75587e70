import { contarDiasEntreLocal, hoy } from "../../comun/tiempo/fechas.ts";
import { textoDeErrorDeLectura } from "../../comun/textosDeError.ts";
import { escribirAjuste, leerAjuste } from "./ajustes.ts";
import { obtenerCarpetaDeDatos } from "./carpeta.ts";
import { consultarUna } from "./consultas.ts";
import { podarCopias } from "./copias.ts";
import { CopiaCortada, hacerCopiaDeLaNoche } from "./copiasSinParar.ts";

const DIAS_ENTRE_COPIAS = 7;
const ULTIMA = "copia.de_la_noche_ultima";
const FALLO = "copia.de_la_noche_fallo";

interface EstadoDeLaCopia {
  /** Día de la última que salió bien. */
  readonly ultima: string | null;
  /** Por qué no ha salido la que toca. */
  readonly fallo: string | null;
}

export const estadoDeCopiaDeLaNoche = (): EstadoDeLaCopia => ({
  ultima: leerAjuste(ULTIMA) || null,
  fallo: leerAjuste(FALLO) || null,
});

/** Una hecha «mañana» es de cuando el reloj iba mal: no vale para esperar. */
const haPasadoLaSemana = (dia: string, ultima: string | null): boolean =>
  !ultima || ultima > dia || contarDiasEntreLocal(ultima, dia) >= DIAS_ENTRE_COPIAS;

/** Una copia de nada gastaría el turno, y lo que se escriba después se quedaría una semana sin ninguna. */
const hayAlgoQueCopiar = (): boolean =>
  consultarUna("SELECT 1 FROM estudios WHERE es_ejemplo = 0 UNION ALL SELECT 1 FROM diario LIMIT 1") !== null;

export const tocaCopiaDeLaNoche = (dia: string): boolean =>
  haPasadoLaSemana(dia, estadoDeCopiaDeLaNoche().ultima) && hayAlgoQueCopiar();

interface CopiaIntentada {
  readonly hecha: boolean;
  /** Tocaba, y no se ha podido. */
  readonly haFallado: boolean;
  readonly porque: string;
}

/** La copia de la semana, si toca. No lanza nunca: dice si la ha hecho, o por qué no. */
export async function copiaDeLaNoche(momento = new Date()): Promise<CopiaIntentada> {
  const dia = hoy(momento);
  const { ultima } = estadoDeCopiaDeLaNoche();
  if (!haPasadoLaSemana(dia, ultima)) {
    return { hecha: false, haFallado: false, porque: `La copia de esta semana ya está hecha (${ultima}).` };
  }
  if (!hayAlgoQueCopiar()) return { hecha: false, haFallado: false, porque: "Todavía no hay nada que copiar." };
  try {
    await hacerCopiaDeLaNoche(obtenerCarpetaDeDatos());
    podarCopias(obtenerCarpetaDeDatos());
    escribirAjuste(ULTIMA, dia);
    escribirAjuste(FALLO, "");
    return { hecha: true, haFallado: false, porque: "Se ha guardado la copia de esta semana en tu ordenador." };
  } catch (fallo) {
    if (fallo instanceof CopiaCortada) return { hecha: false, haFallado: false, porque: "Se hará al volver a abrir." };
    console.error("[copia] la copia de la semana no se ha podido hacer:", fallo);
    const porque = textoDeErrorDeLectura(fallo);
    apuntarFallo(porque);
    return { hecha: false, haFallado: true, porque };
  }
}

function apuntarFallo(porque: string): void {
  try {
    escribirAjuste(FALLO, porque);
  } catch (fallo) {
    console.error("[copia] no se ha podido apuntar el fallo de la copia:", fallo);
  }
}
