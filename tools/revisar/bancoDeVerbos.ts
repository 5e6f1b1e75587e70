import type { LenguaDeVerbos } from "../../comun/verbos/lenguas.ts";
import { lineasDe } from "../../comun/texto/lineas.ts";
import { contar } from "../../comun/texto/textos.ts";
import { APARTADOS_DE_CADA_EJERCICIO } from "../../main/juegos/verbos/temario/apartadosDeCadaEjercicio.ts";
import { capitulosDeBanco } from "../../main/juegos/verbos/temario/apartadosEstudiables.ts";
import {
  ROTULOS_DE_SOLUCION,
  bancoDelTemario,
  lineasDelBanco,
  lineasDelEjercicio,
} from "../../main/juegos/verbos/temario/bancoDelTemario.ts";
import type { Hallazgo, Revision } from "./marcas.ts";

export function revisarBanco(lengua: LenguaDeVerbos, texto: string): Revision {
  const lineas = lineasDelBanco(lengua, texto);
  const ejercicios = bancoDelTemario(lengua, texto);
  const encabezado = new RegExp(String.raw`^##\s+${capitulosDeBanco[lengua].banco}\.\s`);
  const desde = lineasDe(texto).findIndex((linea) => encabezado.test(linea)) + 2;
  const hallazgos: Hallazgo[] = [];
  const vistos = new Set<number>();
  let leidasHasta = -1;
  let enUnBloque = false;
  for (const [i, linea] of lineas.entries()) {
    const avisar = (frase: string) => hallazgos.push({ linea: desde + i, frase });
    const numero = /^\*\*(\d+)\.\*\*/.exec(linea)?.[1];
    if (linea.startsWith("###")) {
      enUnBloque = true;
      if (!/^### [A-Z]\. \S/.test(linea)) avisar("los bloques del banco se titulan «### A. Nombre»");
    } else if (numero !== undefined) {
      const siguientes = lineasDelEjercicio(lineas.slice(i + 1));
      leidasHasta = i + siguientes.length;
      for (const [j, dicha] of siguientes.entries()) {
        if (!esDeLaSolucion(lengua, dicha)) {
          hallazgos.push({
            linea: desde + i + 1 + j,
            frase: "esta línea del ejercicio no se lee: el enunciado va en una sola",
          });
        }
      }
      const ejercicio = ejercicios.findLast((otro) => otro.numero === Number(numero));
      if (vistos.has(Number(numero))) avisar(`el ejercicio ${numero} está dos veces`);
      vistos.add(Number(numero));
      if (!(Number(numero) in APARTADOS_DE_CADA_EJERCICIO[lengua])) avisar(`el banco no tiene ejercicio ${numero}`);
      if (ejercicio?.solucion === "") {
        avisar(`al ejercicio ${numero} le falta «- ${ROTULOS_DE_SOLUCION[lengua].solucion}»`);
      }
      if (ejercicio?.fuentes.length === 0) avisar(`el ejercicio ${numero} no cita ninguna fuente, y no se pregunta`);
    } else if (enUnBloque && i > leidasHasta && !/^(?:\s*|-{3,})$/.test(linea)) {
      avisar("esta línea del banco no es de ningún ejercicio: sobra, o la separa de él una línea vacía");
    }
  }
  const faltan = Object.keys(APARTADOS_DE_CADA_EJERCICIO[lengua]).filter((numero) => !vistos.has(Number(numero)));
  return {
    hallazgos,
    porEscribir: faltan.length > 0 ? [`del banco faltan los ejercicios ${enTramos(faltan.map(Number))}`] : [],
    sale: contar(ejercicios.filter((uno) => uno.solucion && uno.fuentes.length > 0).length, "ejercicio", "ejercicios"),
  };
}

const esDeLaSolucion = (lengua: LenguaDeVerbos, linea: string): boolean =>
  Object.values(ROTULOS_DE_SOLUCION[lengua]).some((rotulo) => new RegExp(String.raw`^\s*-\s*${rotulo}`).test(linea));

/** «3, 5 a 9, 12». */
function enTramos(numeros: readonly number[]): string {
  const tramos: [number, number][] = [];
  for (const numero of numeros) {
    const ultimo = tramos.at(-1);
    if (ultimo?.[1] === numero - 1) ultimo[1] = numero;
    else tramos.push([numero, numero]);
  }
  return tramos.map(([de, a]) => (de === a ? `${de}` : `${de} a ${a}`)).join(", ");
}
