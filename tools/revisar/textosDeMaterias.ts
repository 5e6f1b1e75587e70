import { lineasDe } from "../../comun/texto/lineas.ts";
import { contar } from "../../comun/texto/textos.ts";
import { pasosDelProceso } from "../../main/juegos/materias/biologia/pasosDelProceso.ts";
import { PROCESOS_PARA_ORDENAR } from "../../main/juegos/materias/biologia/textos/procesosParaOrdenar.ts";
import { leerPar, partirVocabulario, rotuloDeLaLinea } from "../../main/materias/lectura/leerApartado.ts";
import { leerBanco } from "../../main/materias/lectura/leerBanco.ts";
import { type TemarioDelModulo, leerTemario } from "../../main/materias/lectura/leerTemario.ts";
import type { Problema } from "../../main/materias/lectura/problemas.ts";
import { type Hallazgo, type Revision, revisarMarcas, revisarTablas } from "./marcas.ts";

/** Cuántos apartados tiene cada bloque del temario oficial. */
const APARTADOS_DE_CADA_BLOQUE: Readonly<Record<string, readonly number[]>> = {
  biologia: [2, 6, 8, 5, 4, 3, 9, 3],
  estadistica: [7, 6, 5],
  llengua_castellana: [5, 4, 10],
  llengua_catalana: [5, 5, 10],
  llengua_estrangera: [5, 7, 4, 5],
};

const enCadaLinea = (lineas: readonly string[]): Hallazgo[] =>
  lineas.flatMap((linea, i) => revisarMarcas(linea).map((frase) => ({ linea: i + 1, frase })));

export function revisarTemario(materia: string, texto: string): Revision {
  const problemas: Problema[] = [];
  const temario = leerTemario(texto, problemas);
  const lineas = lineasDe(texto);
  const hallazgos = [
    ...problemas,
    ...enCadaLinea(lineas),
    ...revisarTablas(lineas),
    ...revisarLineas(lineas),
    ...revisarClaves(lineas, temario),
    ...(materia === "biologia" ? revisarProcesos(lineas, temario) : []),
  ];
  const apartados = temario.bloques.flatMap((bloque) => bloque.apartados);
  const escritos = new Set(apartados.map(({ numero }) => numero));
  const faltan = (APARTADOS_DE_CADA_BLOQUE[materia] ?? [])
    .flatMap((cuantos, i) => Array.from({ length: cuantos }, (_, j) => `${i + 1}.${j + 1}`))
    .filter((numero) => !escritos.has(numero));
  const pares = apartados.flatMap((apartado) => apartado.vocabulario).length;
  return {
    hallazgos: hallazgos.toSorted((a, b) => a.linea - b.linea),
    porEscribir: faltan.length > 0 ? [`los apartados ${faltan.join(", ")}`] : [],
    sale: `${contar(apartados.length, "apartado", "apartados")} con ${contar(pares, "tarjeta", "tarjetas")} de vocabulario`,
  };
}

/** Cada línea tiene que ser de un rótulo de su apartado: lo demás no lo enseña ninguna pantalla. */
function revisarLineas(lineas: readonly string[]): Hallazgo[] {
  const hallazgos: Hallazgo[] = [];
  let enUnBloque = false;
  let rotulo: ReturnType<typeof rotuloDeLaLinea>;
  let vocabulario: { linea: number; texto: string } | null = null;
  const cerrar = () => {
    if (vocabulario) hallazgos.push(...revisarVocabulario(vocabulario));
    vocabulario = null;
    rotulo = undefined;
  };
  for (const [i, linea] of lineas.entries()) {
    const avisar = (frase: string) => hallazgos.push({ linea: i + 1, frase });
    const nuevo = rotuloDeLaLinea(linea);
    if (linea.startsWith("## ")) {
      cerrar();
      enUnBloque = /^## \d+\. (?!resumen\b)/i.test(linea);
      if (!enUnBloque && /^## ?\d/.test(linea) && !/resumen/i.test(linea)) {
        avisar("los bloques se titulan «## 1. Título»");
      }
    } else if (!enUnBloque) continue;
    else if (/^### §\d+\.\d+\s+\S/.test(linea) || linea.trim() === "---") cerrar();
    else if (linea.startsWith("### ")) {
      avisar("los apartados se titulan «### §1.1 Título»: éste se queda dentro del anterior");
    } else if (nuevo) {
      cerrar();
      rotulo = nuevo;
      if (nuevo === "vocabulario") vocabulario = { linea: i + 1, texto: linea.replace(/^\*\*Vocabulario:\*\*/, "") };
    } else if (/^\*\*\s*(?:teor[ií]a|vocabulario|lo que cae|errores que|fuentes)/i.test(linea)) {
      avisar("este rótulo no se lee: compáralo letra a letra, con sus dos puntos, con los del README");
    } else if (vocabulario) vocabulario.texto += `\n${linea}`;
    else if (!rotulo && linea.trim() !== "" && !linea.startsWith("> Temario oficial: «")) {
      avisar("esta línea no está debajo de ningún rótulo, y no se lee");
    }
  }
  cerrar();
  return hallazgos;
}

function revisarVocabulario({ linea, texto }: { readonly linea: number; readonly texto: string }): Hallazgo[] {
  const hallazgos: Hallazgo[] = [];
  let donde = 0;
  for (const trozo of partirVocabulario(texto)) {
    const principio = texto.indexOf(trozo.trim().split("\n")[0] ?? "", donde);
    const antes = texto.slice(0, principio < 0 ? donde : principio);
    if (trozo.trim().replace(/\.$/, "") !== "" && !leerPar(trozo)) {
      hallazgos.push({
        linea: linea + antes.split("\n").length - 1,
        frase: `«${trozo.trim()}» no se lee: cada par es «español — *català*», separado por punto y coma`,
      });
    }
    donde = Math.max(donde, principio);
  }
  return hallazgos;
}

/** El juego de ordenar lee sus pasos del temario: si no los encuentra donde los busca, el proceso no sale. */
function revisarProcesos(lineas: readonly string[], temario: TemarioDelModulo): Hallazgo[] {
  return PROCESOS_PARA_ORDENAR.flatMap((proceso) => {
    const linea = lineas.findIndex((otra) => otra.startsWith(`### §${proceso.seccion} `)) + 1;
    const salen = pasosDelProceso(proceso, temario)?.pasos.length ?? 0;
    if (linea === 0 || salen === proceso.pasos) return [];
    const donde = `detrás de «${proceso.ancla}»${proceso.columna ? `, en la columna «${proceso.columna}»` : ""}`;
    return [
      {
        linea,
        frase: `§${proceso.seccion}: el juego de ordenar busca ${proceso.pasos} pasos ${donde}, y salen ${salen}`,
      },
    ];
  });
}

/** «[OB 3.2]» cita la obra que la leyenda explica como «[OB x]». Un intervalo, «[2, 5]», no es una cita. */
function revisarClaves(lineas: readonly string[], { leyenda }: TemarioDelModulo): Hallazgo[] {
  const obraDe = (corchete: string) => /^\[([A-ZÀ-Ú][\p{L}-]*)/u.exec(corchete)?.[1];
  const obras = new Set(leyenda.map(({ clave }) => obraDe(clave)));
  return lineas.flatMap((linea, i) =>
    [...linea.matchAll(/\[[^\][\n]+\](?!\()/g)]
      .filter(([corchete]) => obraDe(corchete) !== undefined && !obras.has(obraDe(corchete)))
      .map(([corchete]) => ({ linea: i + 1, frase: `la leyenda no explica ${corchete}` })),
  );
}

export function revisarExamenes(texto: string, textoDelTemario: string): Revision {
  const problemas: Problema[] = [];
  const { examenes, preguntas } = leerBanco(texto, problemas);
  const apartados = leerTemario(textoDelTemario, []).bloques.flatMap((bloque) => bloque.apartados.map((a) => a.numero));
  const lineas = lineasDe(texto);
  const hallazgos: Hallazgo[] = [
    ...problemas,
    ...enCadaLinea(lineas),
    ...revisarTablas(lineas),
    ...revisarSitio(lineas),
  ];
  const lineaDe = (id: string) => lineas.findIndex((linea) => linea.startsWith(`**${id}**`)) + 1;

  for (const { id, enunciado, termino, solucion, opciones, secciones } of preguntas) {
    const avisar = (frase: string, aviso?: true) =>
      hallazgos.push({ linea: lineaDe(id), frase: `${id}: ${frase}`, ...(aviso && { aviso }) });
    if (!enunciado && /^>/m.test(solucion)) {
      avisar("su enunciado se lee como solución: antes de él hay una línea que empieza por «Solución» o «Criterio»");
    } else if (!enunciado && !termino) avisar("no tiene enunciado: va en líneas que empiezan por «>»");
    if (!opciones && /^[a-d]\)\s/m.test(enunciado)) {
      avisar("parece de test y no lo es: hacen falta cuatro opciones, de «a)» a «d)», y «Solución: **c)**»");
    }
    for (const seccion of secciones) {
      if (!apartados.includes(seccion)) avisar(`el temario todavía no tiene §${seccion}`, true);
    }
  }
  for (const { anio, tribunal, ejercicios } of examenes) {
    for (const { numero, opcion, puntos, preguntas: suyas } of ejercicios) {
      const suma = preguntas.filter(({ id }) => suyas.includes(id)).reduce((total, una) => total + una.puntos, 0);
      if (Math.abs(suma - puntos) < 0.001) continue;
      const primera = suyas[0];
      const ejercicio = `${anio} ${tribunal}, ejercicio ${numero}${opcion ?? ""}`;
      hallazgos.push({
        linea: primera === undefined ? 1 : lineaDe(primera),
        frase: `${ejercicio}: sus preguntas suman ${Number(suma.toFixed(3))} p y el ejercicio dice ${puntos}`,
      });
    }
  }
  const conPreguntas = examenes.filter(({ ejercicios }) => ejercicios.length > 0).length;
  return {
    hallazgos: hallazgos.toSorted((a, b) => a.linea - b.linea),
    porEscribir: [],
    sale: `${contar(preguntas.length, "pregunta", "preguntas")} en ${contar(conPreguntas, "examen", "exámenes")}. Sin ninguna: ${contar(examenes.length - conPreguntas, "examen", "exámenes")}`,
  };
}

/** Los encabezados que no se entienden se llevan con ellos todo lo que tienen debajo. */
function revisarSitio(lineas: readonly string[]): Hallazgo[] {
  const hallazgos: Hallazgo[] = [];
  let enUnExamen = false;
  let enUnEjercicio = false;
  for (const [i, linea] of lineas.entries()) {
    const avisar = (frase: string) => hallazgos.push({ linea: i + 1, frase });
    if (linea.startsWith("## ")) {
      enUnExamen = leerBanco(linea, []).examenes.length > 0;
      enUnEjercicio = false;
      if (!enUnExamen && /\d{4}/.test(linea)) {
        avisar("esto no abre un examen: «## 2026 · Práctica 1 de ORVELA» o «## 2022 · Tribunal ordinario»");
      }
    } else if (!enUnExamen) continue;
    else if (linea.startsWith("### ")) {
      enUnEjercicio = leerBanco(`## 2026 · Práctica 1 de ORVELA\n${linea}`, []).examenes[0]?.ejercicios.length === 1;
      if (!enUnEjercicio) avisar("esto no abre un ejercicio: «### Ejercicio 1 · Título (4 p)»");
    } else if (linea.trim() === "---") enUnEjercicio = false;
    else if (!enUnEjercicio && linea.trim() !== "" && !/^(?:Examen|Corrección):/.test(linea)) {
      avisar("esta línea no está en ningún ejercicio, y no se lee");
    } else if (/^\*\*\d{4}-/.test(linea) && !/^\*\*\d{4}-(?:ORD|ESP|PR\d)-\d[AB]?(?:-?[a-z])?\*\* · /.test(linea)) {
      avisar("esto no abre una pregunta: «**2026-PR1-2a** · §7.5 · **Tipo** · 1 p»");
    }
  }
  return hallazgos;
}
