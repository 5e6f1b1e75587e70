import type { Confianza, ResultadoDeExamen, RespuestaCorregida } from "../../../bridge/contrato/examenes.ts";
import { dosCifras, escribirDecimal, escribirSinCeros } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";

// Lo que cuenta un examen corregido, en frases.

export const estaContestada = ({ respuesta }: Pick<RespuestaCorregida, "respuesta">): boolean => Boolean(respuesta);
export const estaFallada = (respuesta: RespuestaCorregida): boolean =>
  estaContestada(respuesta) && !respuesta.acertada && respuesta.cuenta_en_la_nota;

/** De dónde sale la nota: los aciertos, lo que quitan los fallos y las que cuentan. */
export function explicarNota({ examen, cuenta, respuestas }: ResultadoDeExamen): string {
  const cuentan = respuestas.filter((una) => una.cuenta_en_la_nota).length;
  if (cuentan === 0) return "Ninguna pregunta cuenta para la nota.";
  const aciertos = examen.aciertos ?? 0;
  const fallos = examen.fallos ?? 0;
  const enBlanco = examen.en_blanco ?? 0;
  if (cuenta.restados <= 0) return `${aciertos} de ${cuentan}${enBlanco > 0 ? `, y ${enBlanco} en blanco` : ""}.`;
  const losFallos = fallos === 1 ? "el fallo" : `los ${fallos} fallos`;
  const operacion = `${contar(aciertos, "acierto", "aciertos")} menos ${escribirSinCeros(cuenta.restados)} por ${losFallos}`;
  const queda = cuenta.aciertos - cuenta.restados;
  return queda < -1e-9
    ? `${operacion} daría −${escribirSinCeros(-queda)}, y la nota no baja de cero: un 0 sobre 10.`
    : `${operacion} son ${escribirSinCeros(cuenta.puntos)} de ${cuentan}: un ${escribirDecimal(cuenta.nota)} sobre 10.`;
}

export function explicarLasQueNoCuentan(fuera: ResultadoDeExamen["fueraDeLaNota"]): string {
  if (!fuera) return "";
  const { porElIdioma, sinDecidir } = fuera;
  const cuantas = porElIdioma + sinDecidir;
  const sujeto = cuantas === 1 ? "Una pregunta en inglés no cuenta" : `${cuantas} preguntas en inglés no cuentan`;
  const porque = [
    porElIdioma > 0 ? `${porElIdioma} por el idioma` : "",
    sinDecidir > 0 ? `${sinDecidir} sin comprobar o en blanco` : "",
  ].filter(Boolean);
  const niSuma = cuantas === 1 ? "No suma ni resta" : "No suman ni restan";
  return `${sujeto}: ${porque.join(" y ")}. ${niSuma}: la nota es sólo de las que cuentan.`;
}

/** «45 s», «2 min 05 s». */
export const escribirRato = (segundos: number): string => (segundos < 60 ? `${segundos} s` : enMinutos(segundos));
export const enMinutos = (segundos: number): string => `${Math.floor(segundos / 60)} min ${dosCifras(segundos % 60)} s`;

export function explicarTiempos({ tiempos, respuestas }: ResultadoDeExamen): string {
  const { conTiempo, media, masLenta } = tiempos;
  if (conTiempo === 0 || media === null) return "No se registró el tiempo de cada pregunta.";
  if (conTiempo === 1) return `La única que tiene tiempo te llevó ${escribirRato(Math.round(media))}.`;
  const deCuantas = conTiempo === respuestas.length ? "" : ` (de las ${conTiempo} que tienen tiempo)`;
  const laMasLenta = masLenta ? `; en la que más, la ${masLenta.orden + 1}, ${escribirRato(masLenta.segundos)}` : "";
  return `Una media de ${escribirRato(Math.round(media))} por pregunta${deCuantas}${laMasLenta}.`;
}

/** Acertar a ciegas o fallar muy seguro dice más que dudar: del nivel de en medio no se dice nada. */
export function explicarSeguridad({ porConfianza }: ResultadoDeExamen): string {
  const frase = (nivel: Confianza, nombre: string) => {
    const { contestadas = 0, aciertos = 0 } = porConfianza.find(({ confianza }) => confianza === nivel) ?? {};
    if (contestadas === 0) return "";
    return contestadas === 1
      ? `La que contestaste «${nombre}», la ${aciertos === 1 ? "acertaste" : "fallaste"}.`
      : `De las ${contestadas} que contestaste «${nombre}», acertaste ${aciertos}.`;
  };
  return [frase(3, "seguro"), frase(1, "a ciegas")].filter(Boolean).join(" ");
}

/** Si los fallos son de un tema o de todo, que no se estudia igual. */
export function explicarFallos({ examen, porTema, respuestas }: ResultadoDeExamen): string {
  const fallos = examen.fallos ?? 0;
  const conFallos = porTema.filter((tema) => tema.fallos > 0).sort((a, b) => b.fallos - a.fallos);
  const [peor] = conFallos;
  if (fallos === 0 || !peor) return "";
  const esDeUnTema = peor.tema_id !== null; // de las que no tienen no hay nada que decir
  if (esDeUnTema && conFallos.length > 1 && peor.fallos >= 2 && peor.fallos > fallos / 2) {
    return `De los ${fallos} fallos, ${peor.fallos} son de ${peor.titulo}. No es la asignatura entera: es ese tema.`;
  }
  if (esDeUnTema && conFallos.length === 1 && peor.fallos >= 2) {
    return `Los ${peor.fallos} fallos son todos de ${peor.titulo}.`;
  }
  const cuentan = respuestas.filter((una) => una.cuenta_en_la_nota).length;
  return fallos === 1
    ? `Has fallado 1 de ${cuentan}. Ésa es exactamente la que ahora sabes que tienes que estudiar.`
    : `Has fallado ${fallos} de ${cuentan}. Esas ${fallos} son exactamente las que ahora sabes que tienes que estudiar.`;
}
