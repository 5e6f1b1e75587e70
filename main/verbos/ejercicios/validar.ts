import type {
  EjercicioDeConjugar,
  EjercicioDeElegir,
  EjercicioDeIdentificar,
  EjercicioDeTransformar,
  EjercicioDeVerbos,
  LecturaPedida,
  TablaDeConjugacion,
} from "../../../bridge/contrato/verbos.ts";
import { entreComillas } from "../../../comun/texto/textos.ts";
import { esSeguro, type LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { nombreDelTiempo } from "../../../comun/verbos/nombres.ts";
import { buscarForma } from "../formas/buscarForma.ts";
import { claveDeForma } from "../formas/escrito.ts";
import { verificarForma } from "../formas/verificarForma.ts";
import { celdaDe, conjugar, nombreDelSentido, sentidosDe } from "../motor/conjugar.ts";
import { normalizar } from "../motor/letras.ts";
import { construirPasiva } from "./construirPasiva.ts";
import { describirLectura, describirLecturas } from "./explicar.ts";
import { llevaLaForma } from "./respuestas.ts";

interface ValidacionDeEjercicio {
  readonly valido: boolean;
  /** Hasta dónde responde el motor: de todo el ejercicio, sólo de la forma del verbo o de nada. */
  readonly alcance: "completo" | "solo_forma" | "ninguno";
  readonly problemas: readonly string[];
  /** Lo que da por bueno. */
  readonly soluciones: readonly string[];
}

export const PASIVA_SIN_ESTRUCTURA =
  "Una pasiva sin estructura (agente, verbo, objeto, tiempo) no se puede reconstruir para comprobarla.";

/** Lo que el motor no puede juzgar: una frase que dice por qué. */
type Revision = Omit<ValidacionDeEjercicio, "valido"> | string;

/** Si las soluciones son justo lo que dan las tablas. Lo que no pasa de aquí no se corrige. */
export function validarEjercicio(ejercicio: EjercicioDeVerbos): ValidacionDeEjercicio {
  const revision = ejercicio.soluciones.length === 0 ? "El ejercicio no trae solución." : revisar(ejercicio);
  return typeof revision === "string"
    ? { valido: false, alcance: "ninguno", problemas: [revision], soluciones: [] }
    : { valido: revision.problemas.length === 0, ...revision };
}

function revisar(ejercicio: EjercicioDeVerbos): Revision {
  switch (ejercicio.tipo) {
    case "conjugar":
      return revisarConjugar(ejercicio);
    case "identificar":
      return revisarIdentificar(ejercicio);
    case "elegir":
      return revisarElegir(ejercicio);
    case "transformar":
      return revisarTransformar(ejercicio);
  }
}

function tablaDelVerbo(
  lengua: LenguaDeVerbos,
  verbo: string,
  sentido: number | undefined,
): TablaDeConjugacion | string {
  if (sentido === undefined && sentidosDe(lengua, verbo) > 1) {
    return `«${verbo}» se conjuga distinto según el sentido (${nombreDelSentido(lengua, verbo, 0)} / ${nombreDelSentido(lengua, verbo, 1)}): el ejercicio tiene que decir cuál.`;
  }
  const resultado = conjugar(lengua, verbo, sentido);
  if (!resultado.ok) return resultado.motivo;
  return esSeguro(resultado.tabla)
    ? resultado.tabla
    : `«${verbo}» no está en las tablas: el motor no puede dar por buena ninguna forma.`;
}

function lasQueFaltan(formas: readonly string[], soluciones: readonly string[]): string[] {
  const dadas = soluciones.map(claveDeForma);
  const faltan = formas.filter((forma) => !dadas.includes(normalizar(forma)));
  return faltan.length === 0
    ? []
    : [
        `Faltan soluciones que también valen: ${entreComillas(faltan, ", ")}. Hay que corregir con las formas del motor.`,
      ];
}

function revisarConjugar({ lengua, verbo, tiempo, persona, sentido, soluciones }: EjercicioDeConjugar): Revision {
  const tabla = tablaDelVerbo(lengua, verbo, sentido);
  if (typeof tabla === "string") return tabla;
  const problemas: string[] = [];
  for (const solucion of soluciones) {
    const verificada = verificarForma(lengua, verbo, tiempo, persona, solucion, sentido);
    if (verificada.veredicto === "no_verificable") return verificada.motivo;
    if (verificada.veredicto === "correcta") continue;
    const { correctas, pista } = verificada;
    problemas.push(
      `«${solucion}» no es correcta; lo correcto es ${entreComillas(correctas)}.${pista === null ? "" : ` ${pista}`}`,
    );
  }
  const formas = celdaDe(tabla, tiempo, persona)?.formas ?? [];
  return { alcance: "completo", problemas: [...problemas, ...lasQueFaltan(formas, soluciones)], soluciones: formas };
}

const esLaMisma = (una: LecturaPedida, otra: LecturaPedida): boolean =>
  una.infinitivo === otra.infinitivo && una.tiempo === otra.tiempo && una.persona === otra.persona;

function revisarIdentificar({ lengua, forma, lecturas }: EjercicioDeIdentificar): Revision {
  const busqueda = buscarForma(lengua, forma);
  if (busqueda.lecturas.length === 0) return `El motor no reconoce «${forma}».`;
  if (busqueda.lecturas.some((lectura) => !esSeguro(lectura))) {
    return `«${forma}» sólo se reconoce por la regla: no se puede verificar.`;
  }
  const pedidos = new Set(lecturas.map(({ infinitivo }) => infinitivo));
  const deLosPedidos = busqueda.lecturas.filter(({ infinitivo }) => pedidos.has(infinitivo));
  const deOtros = busqueda.lecturas.map(({ infinitivo }) => infinitivo).filter((verbo) => !pedidos.has(verbo));
  const problemas = [
    ...lecturas
      .filter((lectura) => !deLosPedidos.some((buena) => esLaMisma(buena, lectura)))
      .map((lectura) => `«${forma}» no es ${describirLectura(lengua, lectura)}.`),
    ...deLosPedidos
      .filter((buena) => !lecturas.some((lectura) => esLaMisma(buena, lectura)))
      .map((buena) => `Falta una lectura: también es ${describirLectura(lengua, buena)}.`),
    ...(deOtros.length > 0
      ? [
          `Y es también de ${entreComillas([...new Set(deOtros)], ", ")}: si el ejercicio pide el verbo, hay que decirlo.`,
        ]
      : []),
    ...(busqueda.completa ? [] : [busqueda.mensaje ?? "La lista de lecturas puede no estar completa."]),
  ];
  return {
    alcance: busqueda.completa ? "completo" : "solo_forma",
    problemas,
    soluciones: describirLecturas(lengua, busqueda.lecturas),
  };
}

function revisarElegir(ejercicio: EjercicioDeElegir): Revision {
  const { lengua, frase, verbo, persona, tiempos, sentido, soluciones } = ejercicio;
  if (tiempos.length === 0) return "El ejercicio no dice qué tiempo pide: no se puede verificar la solución.";
  const tabla = tablaDelVerbo(lengua, verbo, sentido);
  if (typeof tabla === "string") return tabla;
  const sinForma = tiempos.find((tiempo) => !celdaDe(tabla, tiempo, persona));
  if (sinForma !== undefined) {
    return `El motor no tiene la forma de «${verbo}» en ${nombreDelTiempo(lengua, sinForma)} para esa persona.`;
  }
  const formas = [...new Set(tiempos.flatMap((tiempo) => celdaDe(tabla, tiempo, persona)?.formas ?? []))];
  const valen = formas.map(normalizar);
  return {
    alcance: "solo_forma",
    problemas: [
      ...(frase.includes("___") ? [] : ["La frase no tiene hueco («___»)."]),
      ...soluciones
        .filter((solucion) => !valen.includes(claveDeForma(solucion)))
        .map(
          (solucion) =>
            `«${solucion}» no es una forma de «${verbo}» en el tiempo y la persona que pide el ejercicio; lo correcto es ${entreComillas(formas)}.`,
        ),
      ...lasQueFaltan(formas, soluciones),
    ],
    soluciones: formas,
  };
}

function revisarTransformar(ejercicio: EjercicioDeTransformar): Revision {
  if (ejercicio.subtipo === "pasiva") return revisarPasiva(ejercicio);
  const { lengua, subtipo, verbo, soluciones } = ejercicio;
  const tabla = tablaDelVerbo(lengua, verbo.infinitivo, verbo.sentido);
  if (typeof tabla === "string") return tabla;
  const formas = celdaDe(tabla, verbo.tiempo, verbo.persona)?.formas;
  if (!formas) return "El motor no tiene esa forma.";
  const valen = formas.map(normalizar);
  const estaBien = (solucion: string) =>
    subtipo === "estilo_indirecto" && claveDeForma(solucion).includes(" ")
      ? llevaLaForma(lengua, solucion, formas)
      : valen.includes(claveDeForma(solucion));
  return {
    alcance: "solo_forma",
    problemas: [
      ...soluciones
        .filter((solucion) => !estaBien(solucion))
        .map((solucion) => `En «${solucion}» no está la forma que toca: ${entreComillas(formas)}.`),
      ...(subtipo === "concordancia" ? lasQueFaltan(formas, soluciones) : []),
    ],
    soluciones: subtipo === "concordancia" ? formas : soluciones,
  };
}

function revisarPasiva({
  lengua,
  origen,
  estructura,
  soluciones,
}: Extract<EjercicioDeTransformar, { subtipo: "pasiva" }>): Revision {
  if (lengua === "ca") return PASIVA_SIN_ESTRUCTURA;
  const tabla = tablaDelVerbo(lengua, estructura.verbo, undefined);
  if (typeof tabla === "string") return tabla;
  const construida = construirPasiva(lengua, estructura);
  if (!construida) return "El motor no puede construir esa pasiva.";
  const { activa, pasiva } = construida;
  return {
    alcance: "completo",
    problemas: [
      ...(claveDeForma(origen) === claveDeForma(activa)
        ? []
        : [`La frase activa no casa con la estructura: el motor la escribe «${activa}».`]),
      ...soluciones
        .filter((solucion) => claveDeForma(solucion) !== claveDeForma(pasiva))
        .map((solucion) => `«${solucion}» no es la pasiva; es «${pasiva}».`),
    ],
    soluciones: [pasiva],
  };
}
