import { azarConSemilla, barajarCon } from "../../../../comun/azar.ts";
import { ErrorDeUso } from "../../../../comun/errores.ts";
import { PERSONAS } from "../../../../comun/verbos/lenguas.ts";
import { esCelda, nombreDelTiempo } from "../../../../comun/verbos/nombres.ts";
import { casillaDe, conjugar, explicacionDeLaForma, nombreDelSentido, verificarForma } from "../../../verbos/index.ts";
import { porAciertos } from "../../loComun.ts";
import {
  apartadoDelTiempo,
  comun,
  correccion,
  CORRIGE_EL_MOTOR,
  delTiempo,
  echarSemilla,
  leerSemilla,
  type MotorDeJuego,
  nombresDePersonas,
} from "./pregunta.ts";

const MAXIMO_DE_AGUJEROS = 3;

export const tablaConAgujeros: MotorDeJuego = {
  letra: "a",
  campos: 6,
  claves: ({ lengua, tablas }) =>
    tablas.map(({ verbo, sentido, tiempo }) => delTiempo(`a|${lengua}|${verbo}|${sentido}|${tiempo}`, lengua, tiempo)),
  sembrar: (clave, _material, azar) => `${clave}|${echarSemilla(azar)}`,
  pregunta(clave, material) {
    const { lengua } = material;
    const [, , verbo = "", deSentido, tiempo = "", texto] = clave.split("|");
    const semilla = leerSemilla(texto);
    const laTabla = material.tablas.find(
      (una) => una.verbo === verbo && String(una.sentido) === deSentido && una.tiempo === tiempo,
    );
    const resultado = laTabla && conjugar(lengua, verbo, laTabla.sentido);
    if (!laTabla || !resultado?.ok || semilla === null) return null;
    const { sentido } = laTabla;
    const casillas = PERSONAS.map((persona) => casillaDe(resultado.tabla, tiempo, persona));
    const llenas = PERSONAS.filter((persona) => esCelda(casillas[persona]));
    const cuantos = Math.max(1, Math.min(MAXIMO_DE_AGUJEROS, llenas.length - 1));
    const tapadas = barajarCon(llenas, azarConSemilla(semilla)).slice(0, cuantos);
    const agujeros = llenas.filter((persona) => tapadas.includes(persona));
    const personas = nombresDePersonas(lengua, tiempo);
    return {
      pregunta: {
        ...comun(clave, material, apartadoDelTiempo(lengua, tiempo)),
        juego: "tabla_con_agujeros",
        verbo,
        sentido: nombreDelSentido(lengua, verbo, sentido),
        tiempo,
        nombreDelTiempo: nombreDelTiempo(lengua, tiempo),
        filas: PERSONAS.flatMap((persona) => {
          const casilla = casillas[persona];
          if (!casilla) return [];
          const formas = esCelda(casilla) && !agujeros.includes(persona) ? casilla.formas : null;
          return { persona: personas[persona] ?? "", formas, vacia: esCelda(casilla) ? null : casilla.motivo };
        }),
      },
      corregir(respuesta) {
        if (!("agujeros" in respuesta) || respuesta.agujeros.length !== agujeros.length) {
          throw new ErrorDeUso("Hay que contestar cada casilla vacía, aunque sea en blanco.");
        }
        const corregidas = agujeros.map((persona, i) => {
          const dada = respuesta.agujeros[i] ?? "";
          const verificada = verificarForma(lengua, verbo, tiempo, persona, dada, sentido);
          if (verificada.veredicto === "no_verificable") throw new ErrorDeUso(verificada.motivo);
          const bien = verificada.veredicto === "correcta" && verificada.autoridad;
          return {
            persona: personas[persona] ?? "",
            dada,
            bien,
            buenas: verificada.correctas,
            pista: verificada.pista,
          };
        });
        // Las demás de ese tiempo tienen el mismo porqué.
        const fallada = agujeros.find((_, i) => !corregidas[i]?.bien);
        return correccion({
          resultado: porAciertos(corregidas.filter(({ bien }) => bien).length, corregidas.length),
          casillas: corregidas,
          soluciones: corregidas.map(({ persona, buenas }) => `${persona}: ${buenas.join(" / ")}`),
          explicacion: fallada === undefined ? null : explicacionDeLaForma(resultado.tabla, tiempo, fallada),
          ...CORRIGE_EL_MOTOR,
        });
      },
      destino: { tipo: "verbo", verbo, tiempo, sentido },
    };
  },
};
