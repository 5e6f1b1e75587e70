import type { EjercicioDeElegir, HuecosDeVerbos } from "../../../bridge/contrato/verbos.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { esObjeto } from "../../../comun/objetos.ts";
import { type LenguaDeVerbos, NOMBRE_DE_LA_LENGUA, PERSONAS } from "../../../comun/verbos/lenguas.ts";
import { nombreDelTiempo, nombreDePersona, tiemposDe } from "../../../comun/verbos/nombres.ts";
import { enunciadoDeHueco } from "../ejercicios/deLosBancos.ts";
import { nivelDelTiempo, nivelMayor } from "../ejercicios/niveles.ts";
import { validarEjercicio } from "../ejercicios/validar.ts";
import { celdaDe, conjugar } from "../motor/conjugar.ts";
import { normalizar } from "../motor/letras.ts";
import {
  ENTERO,
  fichaCon,
  leerPropuestas,
  listaCon,
  listaDeTextos,
  TEXTO,
  textoRecortado,
  TOPES_DE_LO_QUE_SALE,
} from "../../ia/index.ts";
import { filtrarExplicacion } from "./filtrarExplicacion.ts";
import { listaDeTiemposParaPrompt, PROMPT_HUECOS } from "./instrucciones.ts";
import { type Encargo, formasCitadas, pedir, unTiempo } from "./pedir.ts";

/** Lo que se manda del apunte y donde se buscan después sus frases. */
const trozoDelApunte = (apunte: string) => apunte.trim().slice(0, TOPES_DE_LO_QUE_SALE.apunteParaHuecos);

export function encargoDeHuecos(lengua: LenguaDeVerbos, apunte: string, cuantos: number): Encargo {
  const trozo = trozoDelApunte(apunte);
  if (trozo === "") throw new ErrorDeUso("Ese apunte está vacío.");
  return {
    lengua,
    funcion: "verbos_huecos",
    ajuste: "a23",
    instrucciones: PROMPT_HUECOS,
    mensaje: `Lengua de los ejercicios: ${NOMBRE_DE_LA_LENGUA[lengua]}.\nCuántos: hasta ${cuantos}.\n\n${listaDeTiemposParaPrompt(lengua)}\n\nEl apunte:\n"""\n${trozo}\n"""`,
    maxTokens: 4000,
    tokensDeSalida: 250 * cuantos + 200,
    forma: fichaCon({
      ejercicios: listaCon(
        fichaCon({
          frase: TEXTO,
          respuesta: TEXTO,
          verbo: TEXTO,
          tiempos: listaCon(unTiempo(lengua)),
          persona: ENTERO,
          explicacion: TEXTO,
          formas: formasCitadas(lengua),
        }),
      ),
    }),
  };
}

export async function huecosDesdeApunte(
  lengua: LenguaDeVerbos,
  apunte: string,
  cuantos: number,
): Promise<HuecosDeVerbos> {
  const { dicho, costeCentimos } = await pedir(encargoDeHuecos(lengua, apunte, cuantos));
  const { ejercicios, motivos } = leerHuecosPropuestos(lengua, apunte, dicho);
  return { ejercicios: ejercicios.slice(0, cuantos), motivos, costeCentimos };
}

export function leerHuecosPropuestos(
  lengua: LenguaDeVerbos,
  apunte: string,
  dicho: Readonly<Record<string, unknown>> | null,
): Omit<HuecosDeVerbos, "costeCentimos"> {
  const trozo = normalizar(trozoDelApunte(apunte));
  const { buenas, motivos } = leerPropuestas(dicho?.["ejercicios"], (uno) => leerHueco(lengua, trozo, uno));
  return { ejercicios: buenas, motivos };
}

/** El ejercicio con las soluciones que da el motor, o por qué se tira. */
function leerHueco(lengua: LenguaDeVerbos, apunte: string, propuesto: unknown): EjercicioDeElegir | string {
  if (!esObjeto(propuesto)) return "Un ejercicio venía mal escrito.";
  const frase = textoRecortado(propuesto["frase"], 2000);
  const respuesta = textoRecortado(propuesto["respuesta"], 400);
  const verbo = textoRecortado(propuesto["verbo"], 60).toLowerCase();
  const tiempos = listaDeTextos(propuesto["tiempos"]);
  const persona = PERSONAS.find((una) => una === propuesto["persona"]);
  if (frase.split("___").length !== 2) return "Una frase no tenía exactamente un hueco.";
  const principio = frase.slice(0, 60);
  const existen = tiempos.every((tiempo) => tiemposDe(lengua).some(({ id }) => id === tiempo));
  if (!respuesta || !verbo || persona === undefined || tiempos.length === 0 || !existen) {
    return `«${principio}»: faltaba el verbo, la persona o un tiempo que exista.`;
  }
  if (!apunte.includes(normalizar(frase.replace("___", () => respuesta)))) {
    return `«${principio}»: esa frase no está en tu apunte.`;
  }
  const resultado = conjugar(lengua, verbo);
  if (!resultado.ok) return `«${verbo}»: ${resultado.motivo}`;
  const soluciones = [...new Set(tiempos.flatMap((tiempo) => celdaDe(resultado.tabla, tiempo, persona)?.formas ?? []))];
  if (!soluciones.some((forma) => normalizar(forma) === normalizar(respuesta))) {
    const cuando = tiempos.map((tiempo) => nombreDelTiempo(lengua, tiempo)).join(" o ");
    return `«${respuesta}» no es la forma de «${verbo}» en ${cuando}, ${nombreDePersona(lengua, tiempos[0] ?? "", persona)}, según el motor.`;
  }
  const explicacion = textoRecortado(propuesto["explicacion"], 2000);
  const filtrada = explicacion
    ? filtrarExplicacion(lengua, explicacion, propuesto["formas"] ?? [], {
        verbos: [verbo],
        deOtros: [apunte],
        delMotor: soluciones,
      })
    : null;
  if (filtrada?.descartada) return `«${principio}»: la explicación no se sostiene. ${filtrada.descartada}`;
  const ejercicio: EjercicioDeElegir = {
    tipo: "elegir",
    lengua,
    nivel: nivelMayor(resultado.tabla.nivel, ...tiempos.map((tiempo) => nivelDelTiempo(lengua, tiempo))),
    enunciado: enunciadoDeHueco(verbo, frase),
    soluciones,
    explicacion: filtrada?.texto ?? "Sacada de tu apunte.",
    frase,
    verbo,
    persona,
    tiempos,
  };
  const { valido, problemas } = validarEjercicio(ejercicio);
  return valido ? ejercicio : `«${principio}»: ${problemas[0] ?? "el motor no lo da por bueno."}`;
}
