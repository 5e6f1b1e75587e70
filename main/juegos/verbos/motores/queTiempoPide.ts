import type { EjercicioDeElegir } from "../../../../bridge/contrato/verbos.ts";
import { ErrorDeUso } from "../../../../comun/errores.ts";
import { celdaDe, conjugar, corregirRespuesta, esUnaDe, validarEjercicio } from "../../../verbos/index.ts";
import { porAciertos } from "../../loComun.ts";
import { comillasDeLaLengua } from "../temario/textoPlano.ts";
import { apartadoDelTiempo, comun, correccion, type MotorDeJuego, tiemposElegibles } from "./pregunta.ts";

export const queTiempoPide: MotorDeJuego = {
  letra: "h",
  campos: 3,
  claves: ({ lengua, frases, banco }) =>
    frases.map((frase) => ({
      clave: `h|${lengua}|${lengua}.${frase.banco}`,
      apartados: banco.get(frase.banco)?.apartados.slice(0, 1) ?? [],
    })),
  pregunta(clave, material) {
    const { lengua } = material;
    const id = clave.split("|")[2];
    const hueco = material.frases.find(({ banco }) => `${lengua}.${banco}` === id);
    const delBanco = material.items.get(`b.${hueco?.banco}`);
    if (!hueco || !delBanco) return null;
    const { frase, mal, verbo, persona, tiempos, tambien = [] } = hueco;
    const resultado = conjugar(lengua, verbo);
    const formas = resultado.ok
      ? tiempos.flatMap((tiempo) => celdaDe(resultado.tabla, tiempo, persona)?.formas ?? [])
      : [];
    const solucion = comillasDeLaLengua(lengua, [delBanco.solucion, delBanco.explicacion].filter(Boolean).join(" — "));
    const ejercicio: EjercicioDeElegir = {
      tipo: "elegir",
      lengua,
      nivel: "inicial",
      frase: frase.replaceAll("*", ""),
      verbo,
      persona,
      tiempos,
      enunciado: frase,
      soluciones: formas,
      explicacion: solucion,
    };
    if (!validarEjercicio(ejercicio).valido) return null;
    const detalle = { tiemposBuenos: tiempos, solucion, fuentes: delBanco.fuentes };
    return {
      pregunta: {
        ...comun(clave, material, delBanco.apartados[0] ?? apartadoDelTiempo(lengua, tiempos[0] ?? "")),
        juego: "que_tiempo_pide",
        frase,
        verbo,
        mal,
        tiempos: tiemposElegibles(lengua),
      },
      corregir(respuesta) {
        if (!("tiempo" in respuesta) || "infinitivo" in respuesta) {
          throw new ErrorDeUso("Aquí hay que elegir el tiempo y escribir la forma.");
        }
        const tiempoBien = tiempos.includes(respuesta.tiempo);
        if (respuesta.forma === null) {
          return correccion({
            resultado: tiempoBien ? "bien" : "mal",
            provisional: true,
            tiemposBuenos: tiempos,
            corrige: "temario",
            quien: "El tiempo lo juzga el temario (la solución de su banco).",
          });
        }
        const { veredicto, pista, motivo } = corregirRespuesta(ejercicio, respuesta.forma);
        if (veredicto === "no_se_corrige") throw new ErrorDeUso(motivo ?? "El motor no da esta frase por buena.");
        const formaBien = veredicto === "bien" || esUnaDe(lengua, tambien, persona, respuesta.forma);
        return correccion({
          ...detalle,
          resultado: porAciertos(Number(tiempoBien) + Number(formaBien), 2),
          soluciones: [...formas, ...tambien],
          pista: formaBien ? null : pista,
          corrige: "motor",
          quien: "El tiempo lo juzga el temario (la solución de su banco); la forma, el motor.",
        });
      },
      destino: { tipo: "verbo", verbo, tiempo: tiempos[0] ?? "", sentido: 0 },
    };
  },
};
