import type { PreguntaDelBanco } from "../../../../bridge/contrato/materias.ts";
import { azarConSemilla, barajarCon } from "../../../../comun/azar.ts";
import { nombreDeLaPregunta, procedenciaDe } from "../../../../comun/materias/procedencia.ts";
import { normalizarParaComparar, palabrasResaltadas } from "../../../../comun/texto/resaltado.ts";
import { carasDeDefinicion, type ModuloDeMateria } from "../../../materias/index.ts";
import { type Definicion, DEFINICIONES_SUELTAS } from "./textos/definicionesSueltas.ts";
import { sumaDe } from "../fracciones.ts";
import { type GrupoDeTerminos, GRUPOS_DE_TERMINOS, PAREJAS_QUE_SE_CONFUNDEN } from "./textos/gruposDeTerminos.ts";
import {
  bienOMal,
  correccion,
  encabezar,
  exigirJuicio,
  exigirOpcion,
  type PreguntaDeJuegoDeMateria,
  type TarjetaDelJuego,
} from "../pregunta.ts";
import { laDefinicionDelata, palabrasQueEstan } from "./palabras.ts";
import { tablaDeRelaciones } from "./relaciones.ts";

const OPCIONES_MINIMAS = 3;
const OPCIONES_DE_MAS = 3;
const VARIANTES = [1, 2, 3];
const LARGO_MINIMO = 20;

const esElMismo = (uno: string, otro: string) => normalizarParaComparar(uno) === normalizarParaComparar(otro);

const terminoDe = ({ termino }: Definicion): string => (termino?.es ?? "").replace(/\s*\([^)]*\)\s*/g, " ").trim();

/** Las de los exámenes y las que no salen en ninguno, cada término una vez. */
function definicionesDelBanco(modulo: ModuloDeMateria): Definicion[] {
  const vistos = new Set<string>();
  return [...modulo.banco.preguntas, ...DEFINICIONES_SUELTAS].filter((definicion) => {
    const termino = normalizarParaComparar(terminoDe(definicion));
    // Las que remiten a otra no explican nada, y dejan el sitio a la siguiente.
    if (!definicion.termino || vistos.has(termino) || /\bla misma que en\b/i.test(definicion.solucion)) return false;
    vistos.add(termino);
    return true;
  });
}

export const clavesDeDefiniciones = (modulo: ModuloDeMateria): string[] =>
  definicionesDelBanco(modulo).flatMap(({ id }) => {
    const vistas = new Set<string>();
    const distintas = VARIANTES.filter((variante) => {
      const opciones = elegirTermino(id, variante, modulo)?.opciones.toSorted().join("|");
      if (opciones === undefined || vistas.has(opciones)) return false;
      vistas.add(opciones);
      return true;
    });
    return [`d|t|${id}`, ...distintas.map((variante) => `d|r|${id}|${variante}`)];
  });

export function preguntaDeDefinicion(clave: string, modulo: ModuloDeMateria): PreguntaDeJuegoDeMateria | null {
  const [, sentido, id = "", variante] = clave.split("|");
  const definicion = definicionesDelBanco(modulo).find((una) => una.id === id);
  if (!definicion) return null;
  if (sentido === "t") return definirElTermino(clave, definicion, modulo);
  const eleccion = elegirTermino(id, Number(variante), modulo);
  return eleccion && reconocerElTermino(clave, definicion, eleccion, modulo);
}

const seccionDe = ({ secciones }: Definicion) => secciones[0] ?? "";

const delBanco = ({ id }: Definicion, modulo: ModuloDeMateria): PreguntaDelBanco | undefined =>
  modulo.banco.preguntas.find((pregunta) => pregunta.id === id);

function fuenteDe(definicion: Definicion, modulo: ModuloDeMateria): string {
  const pregunta = delBanco(definicion, modulo);
  if (!pregunta) return `Temario §${seccionDe(definicion)}`;
  return procedenciaDe(pregunta.tribunal) === "practica"
    ? `Solución de la pregunta ${nombreDeLaPregunta(pregunta.id)}`
    : `Corrección oficial ${pregunta.id} (traducida al castellano por el banco)`;
}

/** Lo que está en un examen tiene su propia tarjeta, la misma que al fallarlo allí. */
function tarjetaDe(definicion: Definicion, modulo: ModuloDeMateria): TarjetaDelJuego {
  const pregunta = delBanco(definicion, modulo);
  if (pregunta) return { tipo: "definicion", pregunta };
  const caras = carasDeDefinicion(definicion, `Fuente: ${fuenteDe(definicion, modulo)}.`);
  return { tipo: "pregunta", seccion: seccionDe(definicion), ...caras };
}

function definirElTermino(clave: string, definicion: Definicion, modulo: ModuloDeMateria): PreguntaDeJuegoDeMateria {
  const { solucion } = definicion;
  const termino = terminoDe(definicion);
  const fuentes = [fuenteDe(definicion, modulo)];
  return {
    pregunta: {
      ...encabezar(clave, "definiciones", seccionDe(definicion), modulo),
      forma: "escribir",
      enunciado: `Explica brevemente el concepto: **${termino}**.`,
    },
    corregir: (respuesta) =>
      correccion({
        resultado: exigirJuicio(respuesta),
        solucion,
        fuentes,
        corrige: "tu",
        quien: "Lo has juzgado tú, con la solución delante.",
      }),
    paraJuzgar: ({ escrito }) => ({
      solucion,
      fuentes,
      palabras: palabrasQueEstan(palabrasResaltadas(solucion), escrito, termino),
      opcionBien: null,
      loCorrecto: null,
      apuntada: null,
    }),
    tarjeta: tarjetaDe(definicion, modulo),
  };
}

interface EleccionDeTermino {
  readonly definicion: string;
  /** La primera es la buena: las baraja la pantalla. */
  readonly opciones: readonly string[];
}

function reconocerElTermino(
  clave: string,
  definicion: Definicion,
  { definicion: contexto, opciones }: EleccionDeTermino,
  modulo: ModuloDeMateria,
): PreguntaDeJuegoDeMateria {
  return {
    pregunta: {
      ...encabezar(clave, "definiciones", seccionDe(definicion), modulo),
      forma: "opciones",
      enunciado: "¿De qué término es esta definición?",
      opciones,
      contexto,
      conJustificacion: false,
    },
    corregir: (respuesta) =>
      correccion({
        resultado: bienOMal(exigirOpcion(respuesta, opciones.length) === 0),
        loCorrecto: opciones[0] ?? null,
        buenas: [0],
        solucion: definicion.solucion,
        fuentes: [fuenteDe(definicion, modulo)],
        corrige: "documento",
        quien: "La buena es el término de esa definición.",
      }),
    paraJuzgar: null,
    tarjeta: tarjetaDe(definicion, modulo),
  };
}

/** Dónde acaba la definición y empieza lo que se le dice a quien corrige. */
const LO_QUE_SOBRA: readonly RegExp[] = [
  /\s+O bien\b/,
  /\s+O, más sencilla/,
  /\s+Criterio\b/,
  /\.\s+Si\s/,
  /\.\s+Se da por buena/,
  /\s+\(Pueden/,
  /\.\s+No hace falta/,
  /\s+\(con esto ya vale/,
];

function definicionDeLaSolucion(solucion: string): string {
  const primera = (solucion.split(/\r?\n/, 1)[0] ?? "").replace(/^\s*soluci[oó]n(?: oficial)?:\s*/i, "");
  return LO_QUE_SOBRA.reduce((texto, corte) => texto.split(corte, 1)[0] ?? "", primera)
    .replace(/«[^»]*»/g, "")
    .replaceAll("**", "")
    .replace(/\s+/g, " ")
    .replace(/ (?=[,.;:)])/g, "")
    .replace(/[.:;,]\s*$/, "")
    .trim();
}

function elegirTermino(id: string, variante: number, modulo: ModuloDeMateria): EleccionDeTermino | null {
  const pregunta = definicionesDelBanco(modulo).find((una) => una.id === id);
  if (!pregunta) return null;
  const bueno = terminoDe(pregunta);
  const grupo = GRUPOS_DE_TERMINOS.find(({ delBanco: suyos }) => suyos.some((termino) => esElMismo(termino, bueno)));
  const definicion = definicionDeLaSolucion(pregunta.solucion);
  if (!grupo || definicion.length < LARGO_MINIMO || laDefinicionDelata(definicion, bueno)) return null;

  const seConfunden = compararTerminos(modulo);
  const candidatos = candidatosDelGrupo(grupo, modulo).filter(
    (termino) => !esElMismo(termino, bueno) && !seConfunden(termino, bueno) && !laDefinicionDelata(definicion, termino),
  );
  const semilla = variante * 9173 + sumaDe(Array.from(id, (letra) => letra.charCodeAt(0)));
  const elegidos: string[] = [];
  for (const termino of barajarCon(candidatos, azarConSemilla(semilla))) {
    if (elegidos.length < OPCIONES_DE_MAS && !elegidos.some((otro) => seConfunden(termino, otro))) {
      elegidos.push(termino);
    }
  }
  return elegidos.length + 1 < OPCIONES_MINIMAS ? null : { definicion, opciones: [bueno, ...elegidos] };
}

const candidatosDelGrupo = ({ delBanco: suyos, deTemario }: GrupoDeTerminos, modulo: ModuloDeMateria): string[] => [
  ...definicionesDelBanco(modulo)
    .map(terminoDe)
    .filter((termino) => suyos.some((suyo) => esElMismo(suyo, termino))),
  ...deTemario.map(({ termino }) => termino),
];

/** De dos relaciones con los mismos signos, la definición de una podría ser la de la otra. */
function compararTerminos(modulo: ModuloDeMateria) {
  const signos = new Map(
    [...tablaDeRelaciones(modulo)].map(([nombre, suyos]) => [normalizarParaComparar(nombre), suyos.join("/")]),
  );
  return (uno: string, otro: string): boolean => {
    const suyo = signos.get(normalizarParaComparar(uno));
    const esPareja = PAREJAS_QUE_SE_CONFUNDEN.some(
      ([a, b]) => (esElMismo(a, uno) && esElMismo(b, otro)) || (esElMismo(a, otro) && esElMismo(b, uno)),
    );
    return esPareja || (suyo !== undefined && suyo === signos.get(normalizarParaComparar(otro)));
  };
}
