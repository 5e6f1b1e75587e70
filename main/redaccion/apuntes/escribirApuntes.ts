import type { ResultadoDeApuntes } from "../../../bridge/contrato/apuntes.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { type TextoConMarcas, textoConMarcas } from "../../../comun/transcripcion/marcas.ts";
import { elResumenDeAhora, type Fuente, obtenerFuente } from "../../biblioteca/index.ts";
import { avisosDeProfesorDeFuente, type DatosDeNota } from "../../cursos/index.ts";
import { esParada, exigirInteligencia, trabajoActual } from "../../ia/index.ts";
import { buscadorEnFuente } from "../avisos/buscadorEnFuente.ts";
import { deUnaEnUna, type IrPorLaParte } from "../mientrasTanto.ts";
import { escribirParte, NO_HAY_APUNTES } from "./escribirParte.ts";
import { type EnCurso, exigirFichero, guardarApuntes, obraAMedias, siguenLosDeAntes } from "./guardarApuntes.ts";
import { apuntarQueHanAcabado } from "./interrumpidos.ts";
import { juntarPartes } from "./juntarPartes.ts";
import type { AvisoEscrito } from "./leerParteDeApuntes.ts";
import {
  cuantasEscritas,
  empezarObra,
  hayAlgoQueLeer,
  type Obra,
  partirTramo,
  ponerEscrita,
  titulosQueFaltan,
} from "./obra.ts";
import { largoDeParte } from "./peticionesDeApuntes.ts";

export interface ComoSeHace {
  /** Nadie lo ha pedido: lo hace el programa por su cuenta. */
  readonly sola?: boolean;
}

interface ComoSeHacenLosApuntes extends ComoSeHace {
  /** Otra vez desde el principio, aunque los últimos se quedaran a medias. */
  readonly deNuevo?: boolean | undefined;
}

const apuntesEnMarcha = deUnaEnUna(
  "apuntes",
  "Ya se están escribiendo los apuntes de este fichero. Espera un momento.",
);

/** Convierte en apuntes el texto de un material, o termina los que se quedaron a medias. */
export async function escribirApuntes(
  id: number,
  { sola = false, deNuevo = false }: ComoSeHacenLosApuntes = {},
): Promise<ResultadoDeApuntes> {
  const fuente = obtenerFuente(id);
  if (!fuente) throw new ErrorDeUso("Ese fichero ya no está en la biblioteca.");
  return apuntesEnMarcha(fuente, async (irPor) => {
    const material = textoConMarcas(fuente);
    exigirTexto(fuente, material);
    exigirInteligencia();
    const teniaSuyos = elResumenDeAhora(id).esSuyo;
    const aMedias = deNuevo ? null : obraAMedias(id, material.texto);
    const porEscribir = aMedias ?? empezarObra(material.texto, largoDeParte(fuente));
    const como = { sola, irPor };
    const { obra, apunte, avisos, porQueFaltan } = await escribirPartes(fuente, material, porEscribir, como).finally(
      apuntarQueHanAcabado,
    );
    const escritas = obra.tramos.flatMap(({ escrita }) => escrita ?? []);
    return {
      id: apunte.id,
      degradado: escritas.some(({ degradado }) => degradado),
      avisos,
      respetaLosTuyos: teniaSuyos,
      siguenLosDeAntes: siguenLosDeAntes(apunte.id),
      recorte: null,
      marcas: contarMarcas(escritas.map(({ marcas }) => marcas)),
      partes: obra.tramos.length,
      partesSinApuntes: titulosQueFaltan(obra),
      porQueFaltan,
      apuntes: juntarPartes("", obra).length,
    };
  });
}

function exigirTexto({ texto_bruto }: Fuente, { texto }: TextoConMarcas): void {
  if (!texto_bruto?.trim()) {
    throw new ErrorDeUso("Este fichero todavía no tiene texto leído, así que no hay de dónde sacar los apuntes.");
  }
  if (texto.trim() === "") {
    throw new ErrorDeUso(
      "En esta grabación no se ha entendido ninguna frase, sólo ruido o silencio. Vuelve a transcribirla desde «De dónde sale el texto».",
    );
  }
}

interface ComoVan {
  readonly sola: boolean;
  readonly irPor: IrPorLaParte;
}

interface Escritos {
  readonly obra: Obra;
  readonly apunte: NonNullable<EnCurso["apunte"]>;
  readonly avisos: number;
  readonly porQueFaltan: string | null;
}

/**
 * Cada parte se guarda en cuanto llega; una portada, con la primera que se pueda leer o al fallar la siguiente. Desde la que
 * falla no se pide ninguna más; si no ha llegado ninguna, falla todo.
 */
async function escribirPartes(
  fuente: Fuente,
  material: TextoConMarcas,
  porEscribir: Obra,
  { sola, irPor }: ComoVan,
): Promise<Escritos> {
  const ponerCita = prepararAvisos(fuente);
  const yaEstaba = avisosDeOtraVez(fuente.id);
  let [obra, apunte, avisos]: [Obra, EnCurso["apunte"], DatosDeNota[]] = [porEscribir, null, []];
  let avisosGuardados = 0;
  const guardar = (haAcabado: boolean) => {
    const guardado = guardarApuntes(fuente, { obra, apunte }, { avisos, sola, haAcabado });
    avisosGuardados += avisos.length;
    avisos = [];
    return (apunte = guardado);
  };
  for (let cual = siguiente(obra); cual !== -1; cual = siguiente(obra)) {
    exigirFichero(fuente, apunte !== null);
    irPor(cual + 1, obra.tramos.length);
    try {
      const escrito = await escribirTramo(fuente, material, obra, cual, sola);
      obra = escrito.obra;
      avisos.push(...escrito.avisos.map(ponerCita).filter((aviso) => !yaEstaba(aviso)));
    } catch (fallo) {
      const nadaNuevo = apunte === null && cuantasEscritas(obra) === cuantasEscritas(porEscribir);
      if (nadaNuevo || (esParada(fallo) && trabajoActual() !== null)) throw fallo;
      console.error(`[ia] apuntador: la parte ${cual + 1} de ${obra.tramos.length} ha fallado:`, fallo);
      const porQueFaltan = fallo instanceof ErrorDeUso ? fallo.message : null;
      return { obra, apunte: guardar(true), avisos: avisosGuardados, porQueFaltan };
    }
    if (hayAlgoQueLeer(obra)) guardar(siguiente(obra) === -1);
  }
  if (apunte === null) throw new ErrorDeUso(NO_HAY_APUNTES);
  return { obra, apunte, avisos: avisosGuardados, porQueFaltan: null };
}

/** Lo que no cabe en una respuesta queda partido, para pedirlo en dos. */
async function escribirTramo(
  fuente: Fuente,
  material: TextoConMarcas,
  obra: Obra,
  cual: number,
  sola: boolean,
): Promise<{ readonly obra: Obra; readonly avisos: readonly AvisoEscrito[] }> {
  const escrita = await escribirParte(fuente, obra, cual, material);
  if (escrita !== "no cabe") {
    const { avisos, ...apuntes } = escrita.apuntes;
    return { obra: ponerEscrita(obra, cual, { ...escrita, apuntes: { ...apuntes, avisos: [] } }), avisos };
  }
  // Lo que se hace solo no pasa de lo que se calculó.
  const partida = sola ? null : partirTramo(obra, cual, material.texto);
  if (partida) return { obra: partida, avisos: [] };
  const queHacer = sola ? "" : " Tampoco en trozos más cortos: prueba con otro modelo, en Ajustes → Inteligencia.";
  throw new ErrorDeUso(`La inteligencia se ha quedado sin sitio a mitad de los apuntes.${queHacer}`);
}

const siguiente = ({ tramos }: Obra): number => tramos.findIndex(({ escrita }) => escrita === null);

function contarMarcas(deLasPartes: readonly ResultadoDeApuntes["marcas"][]): ResultadoDeApuntes["marcas"] {
  const contar = (cuales: "quedan" | "quitadas") => deLasPartes.reduce((suma, marcas) => suma + marcas[cuales], 0);
  return { quedan: contar("quedan"), quitadas: contar("quitadas") };
}

/** Parte de la cita más larga que cubre la otra cuando las dos son del mismo aviso. */
const MISMA_CITA = 0.6;

/** Al rehacer los apuntes se vuelven a encontrar los mismos avisos, contados de otra manera pero con las mismas palabras. */
function avisosDeOtraVez(fuente: number): (aviso: DatosDeNota) => boolean {
  const deAntes = avisosDeProfesorDeFuente(fuente);
  const sonLaMisma = (una: string, otra: string) => {
    const [corta, larga] = una.length < otra.length ? [una, otra] : [otra, una];
    return larga.includes(corta) && corta.length >= larga.length * MISMA_CITA;
  };
  return ({ texto, cita }) =>
    deAntes.some((uno) => uno.texto === texto || (cita && uno.cita && sonLaMisma(cita, uno.cita)));
}

/** Un aviso cuya cita no está en el material se queda con su texto y sin ella. */
function prepararAvisos(fuente: Fuente): (aviso: AvisoEscrito) => DatosDeNota {
  const buscar = buscadorEnFuente(fuente);
  return ({ texto, fecha, cita }) => {
    const hallada = buscar(cita);
    return {
      texto: fecha ? `${texto} (${fecha})` : texto,
      tipo: "aviso_profesor",
      escrita_por: "orvela",
      fuente_id: fuente.id,
      cita: hallada?.cita ?? null,
      cita_segundo: hallada?.segundo ?? null,
    };
  };
}
