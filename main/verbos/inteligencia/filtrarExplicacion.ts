import type { ExplicacionDeVerbos } from "../../../bridge/contrato/verbos.ts";
import { esObjeto } from "../../../comun/objetos.ts";
import { entreComillas } from "../../../comun/texto/textos.ts";
import type { LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { nombreDelTiempo } from "../../../comun/verbos/nombres.ts";
import { formasQueNoSeSostienen } from "../formas/formasQueNoSeSostienen.ts";
import { verificarForma } from "../formas/verificarForma.ts";
import { leerLectura } from "../ejercicios/desdeFuera.ts";
import { sentidosDe } from "../motor/conjugar.ts";
import { normalizar } from "../motor/letras.ts";

interface OpcionesDelFiltro {
  /** De los que habla la explicación. */
  readonly verbos: readonly string[];
  /** La respuesta que se explica: se cita aunque esté mal. */
  readonly literal?: string | null;
  /** Textos que no son de la inteligencia (el enunciado, el apunte), de los que se puede citar cualquier trozo. */
  readonly deOtros?: readonly string[];
  readonly delMotor?: readonly string[];
}

type Filtrada = Omit<ExplicacionDeVerbos, "costeCentimos">;

const ENTRE_ANGULARES = /«([^»]*)»/g;

/** Lo que escribe la inteligencia sólo se enseña si el motor da por buena cada forma que cita. */
export function filtrarExplicacion(
  lengua: LenguaDeVerbos,
  texto: string,
  formas: unknown,
  { verbos, literal = null, deOtros = [], delMotor = [] }: OpcionesDelFiltro,
): Filtrada {
  const descartar = (descartada: string): Filtrada => ({ texto: null, descartada, loQueEscribiste: null });
  if (!Array.isArray(formas)) return descartar("La lista de formas citadas venía mal escrita.");
  const ajenos = deOtros.map(normalizar);
  const respuesta = literal === null || literal.trim() === "" ? null : normalizar(literal);
  const buenas = new Set(delMotor.map(normalizar));
  const deQuienes = new Set(verbos);
  for (const declarada of formas) {
    const revisada = revisarForma(lengua, declarada, respuesta);
    if (typeof revisada === "string") return descartar(revisada);
    if (!revisada) continue;
    buenas.add(revisada.forma);
    deQuienes.add(revisada.infinitivo);
  }

  const seSostiene = (palabra: string) => {
    const forma = normalizar(palabra);
    return buenas.has(forma) || forma === respuesta || ajenos.some((escrito) => escrito.includes(forma));
  };
  const citadas = [...texto.matchAll(ENTRE_ANGULARES)].map(([, dentro = ""]) => dentro.trim());
  const sinComprobar = citadas.find((cita) => !seSostiene(cita));
  if (sinComprobar !== undefined) {
    return descartar(
      `El texto escribe «${sinComprobar}» sin decir qué forma es, y el motor no la ha podido comprobar.`,
    );
  }
  const inventada = formasQueNoSeSostienen(lengua, texto.replace(ENTRE_ANGULARES, " "), [...deQuienes]).find(
    ({ palabra }) => !seSostiene(palabra),
  );
  if (inventada) {
    return descartar(
      `El texto escribe «${inventada.palabra}» sin comillas, con forma de ser de ${entreComillas(inventada.verbos)}, y el motor no la da.`,
    );
  }
  return marcarLoSuyo(texto, respuesta);
}

/** La forma comprobada y su verbo; nada, si es la respuesta de quien estudia; una frase, si no se puede dar por buena. */
function revisarForma(
  lengua: LenguaDeVerbos,
  declarada: unknown,
  respuesta: string | null,
): { readonly forma: string; readonly infinitivo: string } | string | null {
  if (!esObjeto(declarada)) return "Una de las formas citadas venía mal escrita.";
  const { forma } = declarada;
  const lectura = leerLectura(declarada);
  if (typeof forma !== "string" || forma === "" || !lectura?.infinitivo || !lectura.tiempo) {
    return "Una de las formas citadas no decía de qué verbo, tiempo o persona era.";
  }
  const { infinitivo, tiempo, persona } = lectura;
  if (normalizar(forma) === respuesta) return null;
  // De un verbo con dos conjugaciones no dice cuál: vale la que sea.
  const verificadas = Array.from({ length: sentidosDe(lengua, infinitivo) }, (_, sentido) =>
    verificarForma(lengua, infinitivo, tiempo, persona, forma, sentido),
  );
  const verificada = verificadas.find(({ veredicto }) => veredicto === "correcta") ?? verificadas[0]!;
  if (verificada.veredicto === "no_verificable") {
    return `El motor no ha podido comprobar «${forma}»: ${verificada.motivo}`;
  }
  return verificada.veredicto === "correcta" && verificada.autoridad
    ? { forma: normalizar(forma), infinitivo }
    : `El motor contradice «${forma}» (${infinitivo}, ${nombreDelTiempo(lengua, tiempo)}): lo correcto es ${entreComillas(verificada.correctas)}.`;
}

function marcarLoSuyo(texto: string, respuesta: string | null): Filtrada {
  const cita = [...texto.matchAll(ENTRE_ANGULARES)].find(([, dentro = ""]) => normalizar(dentro) === respuesta);
  if (!cita) return { texto, descartada: null, loQueEscribiste: null };
  const detras = cita.index + cita[0].length;
  return {
    texto: `${texto.slice(0, detras)} (lo que escribiste)${texto.slice(detras)}`,
    descartada: null,
    loQueEscribiste: cita[1]?.trim() ?? null,
  };
}
