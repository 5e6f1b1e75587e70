import type { CambioDeTiempo, RevisionDeTiempos } from "../../../bridge/contrato/verbos.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { esObjeto } from "../../../comun/objetos.ts";
import {
  esSeguro,
  LARGO_DEL_TEXTO_A_REVISAR,
  type LenguaDeVerbos,
  NOMBRE_DE_LA_LENGUA,
} from "../../../comun/verbos/lenguas.ts";
import { nombreDelTiempo, tiemposDe } from "../../../comun/verbos/nombres.ts";
import { leerLectura } from "../ejercicios/desdeFuera.ts";
import { buscarForma } from "../formas/buscarForma.ts";
import { celdaDe, conjugar } from "../motor/conjugar.ts";
import { normalizar } from "../motor/letras.ts";
import { ENTERO, fichaCon, leerPropuestas, listaCon, TEXTO, textoRecortado } from "../../ia/index.ts";
import { filtrarExplicacion } from "./filtrarExplicacion.ts";
import { listaDeTiemposParaPrompt, PROMPT_REVISAR_TIEMPOS } from "./instrucciones.ts";
import { type Encargo, formasCitadas, pedir, unTiempo } from "./pedir.ts";

export function encargoDeRevisar(lengua: LenguaDeVerbos, escrito: string): Encargo {
  const texto = escrito.trim();
  if (texto === "") throw new ErrorDeUso("Pega el texto que quieres revisar.");
  if (texto.length > LARGO_DEL_TEXTO_A_REVISAR) {
    throw new ErrorDeUso(
      `El texto es demasiado largo para revisarlo de una vez (hasta ${LARGO_DEL_TEXTO_A_REVISAR} caracteres).`,
    );
  }
  return {
    lengua,
    funcion: "verbos_corregir_texto",
    ajuste: "a22",
    instrucciones: PROMPT_REVISAR_TIEMPOS,
    mensaje: `Lengua del texto: ${NOMBRE_DE_LA_LENGUA[lengua]}.\n\n${listaDeTiemposParaPrompt(lengua)}\n\nEl texto:\n"""\n${texto}\n"""`,
    maxTokens: 6000,
    tokensDeSalida: Math.min(4000, 300 + Math.ceil(texto.length / 3)),
    forma: fichaCon({
      cambios: listaCon(
        fichaCon({
          original: TEXTO,
          infinitivo: TEXTO,
          tiempo: unTiempo(lengua),
          persona: ENTERO,
          motivo: TEXTO,
          formas: formasCitadas(lengua),
        }),
      ),
    }),
  };
}

export async function revisarTiemposDeTexto(lengua: LenguaDeVerbos, texto: string): Promise<RevisionDeTiempos> {
  const { dicho, costeCentimos } = await pedir(encargoDeRevisar(lengua, texto));
  return { ...leerCambiosPropuestos(lengua, texto, dicho), costeCentimos };
}

export function leerCambiosPropuestos(
  lengua: LenguaDeVerbos,
  texto: string,
  dicho: Readonly<Record<string, unknown>> | null,
): Omit<RevisionDeTiempos, "costeCentimos"> {
  const { buenas, motivos } = leerPropuestas(dicho?.["cambios"], (uno) => leerCambio(lengua, texto, uno));
  return { cambios: buenas, motivos };
}

/** El cambio con la forma que da el motor, o por qué se tira. */
function leerCambio(lengua: LenguaDeVerbos, texto: string, propuesto: unknown): CambioDeTiempo | string {
  if (!esObjeto(propuesto)) return "Una propuesta venía mal escrita.";
  const { original: dicho, motivo: porque, formas = [] } = propuesto;
  const original = textoRecortado(dicho, 400);
  const lectura = leerLectura(propuesto);
  const infinitivo = lectura?.infinitivo.trim().toLowerCase() ?? "";
  const tiempo = lectura?.tiempo.trim() ?? "";
  const persona = lectura?.persona ?? null;
  if (!original || !infinitivo || persona === null || !tiemposDe(lengua).some(({ id }) => id === tiempo)) {
    return `«${original || "¿?"}»: la propuesta no decía bien el verbo, el tiempo o la persona.`;
  }
  if (!normalizar(texto).includes(normalizar(original))) return `«${original}» no está en tu texto.`;
  if (!buscarForma(lengua, original).lecturas.some((una) => una.infinitivo === infinitivo)) {
    return `El motor no reconoce «${original}» como una forma de «${infinitivo}».`;
  }
  const resultado = conjugar(lengua, infinitivo);
  if (!resultado.ok) return `«${infinitivo}»: ${resultado.motivo}`;
  if (!esSeguro(resultado.tabla)) {
    return `«${infinitivo}» no está en las tablas del motor: no puede escribir la forma con garantías.`;
  }
  const nombre = nombreDelTiempo(lengua, tiempo);
  const nuevas = celdaDe(resultado.tabla, tiempo, persona)?.formas;
  if (!nuevas) return `El motor no tiene «${infinitivo}» en ${nombre} para esa persona.`;
  if (nuevas.some((forma) => normalizar(forma) === normalizar(original))) {
    return `«${original}» ya es ${nombre}: la propuesta no cambiaba nada.`;
  }
  const motivo = textoRecortado(porque, 2000);
  const filtrado = motivo
    ? filtrarExplicacion(lengua, motivo, formas, { verbos: [infinitivo], deOtros: [texto], delMotor: nuevas })
    : null;
  if (filtrado?.descartada) return `«${original}»: el motivo no se sostiene. ${filtrado.descartada}`;
  return {
    original,
    propuesta: nuevas.join(" / "),
    infinitivo,
    tiempo,
    nombreDelTiempo: nombre,
    persona,
    motivo: filtrado?.texto ?? "Sin motivo.",
  };
}
