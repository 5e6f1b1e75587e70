import type {
  ArbolGenealogico,
  Individuo,
  RespuestaDeJuegoDeMateria,
} from "../../../../../bridge/contrato/juegosDeMaterias.ts";
import { ErrorDeUso } from "../../../../../comun/errores.ts";
import { enMinuscula } from "../../../../../comun/texto/textos.ts";
import type { ModuloDeMateria } from "../../../../materias/index.ts";
import {
  bienOMal,
  correccion,
  encabezar,
  exigirOpcion,
  type PreguntaDeJuegoDeMateria,
  sonLosMismos,
  textoLimpioDeTarjeta,
} from "../../pregunta.ts";
import { descartesPorReglas, modosPosibles } from "./descartar.ts";
import { disposicionDelArbol } from "./disposicionDelArbol.ts";
import { type FamiliaGenerada, generarFamilia, SEMILLA_MAXIMA_DE_ARBOL } from "./generarFamilia.ts";
import { ligadaAlX, type ModoDeHerencia, MODOS_DE_HERENCIA, NOMBRES_DE_MODO } from "./modos.ts";

const ARBOLES_DE_DESCARTE = 60;
const NOTA_SOBRE_XD =
  "La dominante ligada al X no queda nunca sola con estas reglas: cualquier familia que la admite la admite también la autosómica dominante (un padre heterocigoto puede pasarla igual), así que en un árbol con una sola respuesta nunca es ésa.";

const SEMILLAS = Array.from({ length: SEMILLA_MAXIMA_DE_ARBOL }, (_, i) => i + 1);

/** Sólo si las reglas del temario no dejan otro modo que el suyo. */
export function familiaDeUnSoloModo(semilla: number): FamiliaGenerada | null {
  const familia = generarFamilia(semilla);
  return familia && descartesPorReglas(familia.arbol).caben.join() === familia.modo ? familia : null;
}

/** Tantas de cada modo como haya del que menos. */
export function semillasDeModo(): number[] {
  const porModo = Map.groupBy(
    SEMILLAS.flatMap((semilla) => {
      const familia = familiaDeUnSoloModo(semilla);
      return familia ? [{ semilla, modo: familia.modo }] : [];
    }),
    ({ modo }) => modo,
  );
  const cuantas = Math.min(...[...porModo.values()].map(({ length }) => length));
  return [...porModo.values()]
    .flatMap((suyas) => suyas.slice(0, cuantas).map(({ semilla }) => semilla))
    .toSorted((a, b) => a - b);
}

/** Las familias en las que las reglas descartan justo lo que la genética no admite, y quedan dos modos o tres. */
export function semillasDeDescarte(): number[] {
  const semillas: number[] = [];
  for (const semilla of SEMILLAS) {
    if (semillas.length === ARBOLES_DE_DESCARTE) break;
    const arbol = generarFamilia(semilla)?.arbol;
    if (!arbol) continue;
    const { caben } = descartesPorReglas(arbol);
    if ((caben.length === 2 || caben.length === 3) && caben.join() === modosPosibles(arbol).join()) {
      semillas.push(semilla);
    }
  }
  return semillas;
}

export const clavesDeArboles = (): string[] => [
  ...semillasDeModo().map((semilla) => `a|${semilla}`),
  ...semillasDeDescarte().map((semilla) => `a|d|${semilla}`),
];

export function preguntaDeArbol(clave: string, modulo: ModuloDeMateria): PreguntaDeJuegoDeMateria | null {
  const campos = clave.split("|");
  const descartar = campos[1] === "d";
  const familia = descartar ? generarFamilia(Number(campos[2])) : familiaDeUnSoloModo(Number(campos[1]));
  if (!familia) return null;
  const { arbol, modo } = familia;
  const reglas = descartesPorReglas(arbol);
  const seccion = descartar || ligadaAlX(modo) ? "7.7" : "7.5";
  const descartados = reglas.descartes.map((descarte) => descarte.modo);
  const buenas = (descartar ? descartados : [modo]).map((uno) => MODOS_DE_HERENCIA.indexOf(uno));
  const loCorrecto = descartar
    ? `Se descartan: ${descartados.map((uno) => enMinuscula(NOMBRES_DE_MODO[uno])).join(", ")}`
    : NOMBRES_DE_MODO[modo];
  const texto = descripcionDeLaFamilia(arbol);
  const detalle = explicar(reglas, descartar);
  return {
    pregunta: {
      ...encabezar(clave, "arboles", seccion, modulo),
      forma: "arbol",
      pide: descartar ? "descartes" : "modo",
      enunciado: enunciar(arbol, { descartar, conDibujo: true }),
      arbol,
      disposicion: disposicionDelArbol(arbol),
      texto,
      opciones: MODOS_DE_HERENCIA.map((uno) => NOMBRES_DE_MODO[uno]),
    },
    corregir(respuesta) {
      const marcadas = descartar ? leerMarcados(respuesta) : [exigirOpcion(respuesta, MODOS_DE_HERENCIA.length)];
      return correccion({
        resultado: bienOMal(sonLosMismos(marcadas, buenas)),
        loCorrecto,
        buenas,
        detalle,
        fuentes: ["Temario §7.5 (árboles genealógicos) y §7.7 (autosómica o ligada al X)"],
        corrige: "documento",
        quien: descartar
          ? "Lo deciden las reglas del temario: cada tipo que se descarta, con su motivo; los que quedan no los descarta ninguna."
          : "Lo deciden las reglas del temario: cada modo que no es, con el motivo que lo descarta.",
      });
    },
    paraJuzgar: null,
    tarjeta: {
      tipo: "pregunta",
      seccion,
      anverso: textoLimpioDeTarjeta(`${enunciar(arbol, { descartar, conDibujo: false })}\n\n${texto}`),
      reverso: textoLimpioDeTarjeta(`${loCorrecto}.\n\n${detalle}\n\nFuente: temario §7.5 y §7.7.`),
    },
  };
}

function leerMarcados(respuesta: RespuestaDeJuegoDeMateria): readonly number[] {
  if ("marcados" in respuesta) return respuesta.marcados;
  throw new ErrorDeUso("Marca los tipos de herencia que descartas.");
}

interface ComoSeEnuncia {
  readonly descartar: boolean;
  /** Una tarjeta no tiene ni dibujo ni nada que marcar. */
  readonly conDibujo: boolean;
}

function enunciar({ individuos }: ArbolGenealogico, { descartar, conDibujo }: ComoSeEnuncia): string {
  const sinAlelo = individuos.flatMap(({ id, noLoLleva }) => (noLoLleva ? [id] : []));
  const pregunta = descartar
    ? "¿Qué tipos de herencia puedes descartar en esta familia con las reglas del temario?"
    : "¿Qué tipo de herencia tiene la enfermedad de esta familia?";
  return [
    pregunta,
    conDibujo && descartar && "Marca los que se descartan.",
    conDibujo && "Los cuadrados son varones y los círculos, mujeres; con relleno, quien la tiene.",
    sinAlelo.length > 0 &&
      `Se sabe que ${sinAlelo.join(", ").replace(/, (?=[^,]*$)/, " y ")} no ${sinAlelo.length === 1 ? "lleva" : "llevan"} el alelo de la enfermedad.`,
    "Da por hecho que no hay mutaciones nuevas.",
  ]
    .filter(Boolean)
    .join(" ");
}

function explicar({ caben, descartes }: ReturnType<typeof descartesPorReglas>, descartar: boolean): string {
  const nombrar = (modo: ModoDeHerencia) => NOMBRES_DE_MODO[modo];
  const queda = descartar
    ? caben.map((modo) => `- **${nombrar(modo)}: no se puede descartar** con estas reglas.`)
    : [`- ${NOTA_SOBRE_XD}`];
  return [...descartes.map(({ modo, texto }) => `- **${nombrar(modo)}: se descarta.** ${texto}`), ...queda].join("\n");
}

/** La familia contada con palabras, una línea por pareja: para quien no ve el dibujo, y para la tarjeta. */
function descripcionDeLaFamilia({ individuos, parejas }: ArbolGenealogico): string {
  const porId = new Map(individuos.map((uno) => [uno.id, uno]));
  return parejas
    .map(({ hombre, mujer }) => {
      const [el, ella] = [porId.get(hombre)!, porId.get(mujer)!];
      const hijos = individuos.filter(({ padre, madre }) => padre === hombre && madre === mujer);
      const sonPrimos = el.padre !== null && ella.padre !== null ? ", que son primos," : "";
      const cuantos = hijos.length === 1 ? "un hijo" : `${hijos.length} hijos`;
      return `${describir(el)} y ${describir(ella)}${sonPrimos} tienen ${cuantos}: ${hijos.map(describir).join(", ")}.`;
    })
    .join("\n");
}

function describir({ id, sexo, afectado, noLoLleva }: Individuo): string {
  const [quien, esta] =
    sexo === "M" ? ["varón", afectado ? "afectado" : "sano"] : ["mujer", afectado ? "afectada" : "sana"];
  return `${id} (${quien}, ${esta}${noLoLleva ? ", no lleva el alelo" : ""})`;
}
