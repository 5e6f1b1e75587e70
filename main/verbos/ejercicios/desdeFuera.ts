import type {
  EjercicioDeVerbos,
  EstructuraDePasiva,
  LecturaPedida,
  VerboQueSeTransforma,
} from "../../../bridge/contrato/verbos.ts";
import { esObjeto } from "../../../comun/objetos.ts";
import { LENGUAS, NIVELES, type PersonaDeVerbo, PERSONAS } from "../../../comun/verbos/lenguas.ts";
import { PASIVA_SIN_ESTRUCTURA } from "./validar.ts";

type Suelto = Readonly<Record<string, unknown>>;

const esTexto = (valor: unknown): valor is string => typeof valor === "string";
const esPersona = (valor: unknown): valor is PersonaDeVerbo => PERSONAS.some((persona) => persona === valor);
const esPersonaONada = (valor: unknown): valor is PersonaDeVerbo | null => valor === null || esPersona(valor);
const esSentido = (valor: unknown): valor is 0 | 1 => valor === 0 || valor === 1;
const sonTextos = (valor: unknown, cuantos: number): valor is string[] =>
  Array.isArray(valor) && valor.length <= cuantos && valor.every((uno) => esTexto(uno) && uno.length <= 400);

/** Un ejercicio que vuelve de la ventana o llega de la inteligencia, con sólo sus campos; o la frase que dice qué le falta. */
export function ejercicioDesdeFuera(valor: unknown): EjercicioDeVerbos | string {
  if (!esObjeto(valor)) return "Eso no es un ejercicio.";
  const lengua = LENGUAS.find((una) => una === valor.lengua);
  if (!lengua) return "El ejercicio no dice una lengua que exista.";
  const nivel = NIVELES.find((uno) => uno === valor.nivel);
  if (!nivel) return "El ejercicio no dice un nivel que exista.";
  const { enunciado, explicacion, soluciones, sentido } = valor;
  if (!esTexto(enunciado) || !esTexto(explicacion) || !sonTextos(soluciones, 40)) {
    return "Al ejercicio le falta el enunciado, la explicación o las soluciones.";
  }
  if (sentido !== undefined && !esSentido(sentido)) return "El sentido del verbo no es válido.";
  const propios = leerLoPropio(valor, sentido === undefined ? {} : { sentido });
  return typeof propios === "string"
    ? propios
    : {
        lengua,
        nivel,
        enunciado: enunciado.slice(0, 2000),
        explicacion: explicacion.slice(0, 4000),
        soluciones,
        ...propios,
      };
}

type SinLoComun<T> = T extends unknown
  ? Omit<T, "lengua" | "nivel" | "enunciado" | "explicacion" | "soluciones">
  : never;

function leerLoPropio(valor: Suelto, sentido: { readonly sentido?: 0 | 1 }): SinLoComun<EjercicioDeVerbos> | string {
  const { tipo, verbo, tiempo, persona, forma, lecturas, frase, tiempos } = valor;
  switch (tipo) {
    case "conjugar":
      return esTexto(verbo) && esTexto(tiempo) && esPersonaONada(persona)
        ? { tipo, verbo, tiempo, persona, ...sentido }
        : "Al ejercicio le falta el verbo, el tiempo o la persona.";
    case "identificar": {
      if (!esTexto(forma) || !Array.isArray(lecturas) || lecturas.length < 1 || lecturas.length > 20) {
        return "Al ejercicio le falta la forma o sus lecturas.";
      }
      const leidas = lecturas.map(leerLectura);
      return leidas.every((lectura) => lectura !== null)
        ? { tipo, forma, lecturas: leidas }
        : "Una lectura no es válida.";
    }
    case "elegir":
      return esTexto(frase) && esTexto(verbo) && esPersona(persona) && sonTextos(tiempos, 6)
        ? { tipo, frase, verbo, persona, tiempos, ...sentido }
        : "Al ejercicio le falta la frase, el verbo, la persona o el tiempo.";
    case "transformar":
      return leerTransformacion(valor);
    default:
      return "Ese tipo de ejercicio no existe.";
  }
}

export function leerLectura(valor: unknown): LecturaPedida | null {
  if (!esObjeto(valor)) return null;
  const { infinitivo, tiempo, persona } = valor;
  return esTexto(infinitivo) && esTexto(tiempo) && esPersonaONada(persona) ? { infinitivo, tiempo, persona } : null;
}

function leerTransformacion(valor: Suelto): SinLoComun<EjercicioDeVerbos> | string {
  const { subtipo, origen, estructura, verbo } = valor;
  if (subtipo !== "pasiva" && subtipo !== "estilo_indirecto" && subtipo !== "concordancia") {
    return "Ese tipo de transformación no existe.";
  }
  if (!esTexto(origen)) return "Falta la frase de origen.";
  if (subtipo === "pasiva") {
    if (estructura === undefined) return PASIVA_SIN_ESTRUCTURA;
    const leida = leerEstructura(estructura);
    return leida
      ? { tipo: "transformar", subtipo, origen, estructura: leida }
      : "La estructura de la pasiva no es válida.";
  }
  if (verbo === undefined) {
    return "Sin el verbo que se transforma (infinitivo, tiempo y persona) el motor no puede comprobar nada.";
  }
  const leido = leerVerbo(verbo);
  return leido ? { tipo: "transformar", subtipo, origen, verbo: leido } : "El verbo que se transforma no es válido.";
}

function leerEstructura(valor: unknown): EstructuraDePasiva | null {
  if (!esObjeto(valor)) return null;
  const { agente, verbo, objeto, tiempo, personaDelAgente, personaDelObjeto, genero } = valor;
  if (!esTexto(agente) || !esTexto(verbo) || !esTexto(objeto) || !esTexto(tiempo)) return null;
  if (!esPersona(personaDelAgente) || !esPersona(personaDelObjeto)) return null;
  return {
    agente,
    personaDelAgente,
    verbo,
    objeto,
    personaDelObjeto,
    tiempo,
    ...((genero === "m" || genero === "f") && { genero }),
  };
}

function leerVerbo(valor: unknown): VerboQueSeTransforma | null {
  if (!esObjeto(valor)) return null;
  const { infinitivo, tiempo, persona, sentido } = valor;
  return esTexto(infinitivo) && esTexto(tiempo) && esPersona(persona)
    ? { infinitivo, tiempo, persona, ...(esSentido(sentido) && { sentido }) }
    : null;
}
