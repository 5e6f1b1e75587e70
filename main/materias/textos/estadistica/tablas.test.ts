import { createRequire } from "node:module";
import { expect, test } from "vitest";
import { leerNumero } from "../../../../comun/numeros/leerNumero.ts";
import { moduloDeMateria } from "../../moduloDeMateria.ts";
import temario from "./temario.md" with { type: "text" };

type DeUnaLista = "mean" | "sum" | "mode";
type DeDosListas = "covariance" | "corrcoeff";
const { jStat } = createRequire(import.meta.url)("jstat") as {
  jStat: Record<DeUnaLista, (datos: readonly number[]) => number> &
    Record<DeDosListas, (x: readonly number[], y: readonly number[]) => number> & {
      variance: (datos: readonly number[]) => number;
      quantiles: (datos: readonly number[], partes: readonly number[]) => [number, number, number];
      normal: { cdf: (x: number, media: number, desviacion: number) => number };
    };
};

type Tabla = readonly (readonly string[])[];

/** Cada una con su cabecera y sin la línea de guiones. */
const tablasDe = (texto: string): Tabla[] =>
  [...texto.replaceAll("**", "").matchAll(/(?:^\|.*\|$\n?)+/gm)].map(([tabla]) =>
    tabla
      .trim()
      .split("\n")
      .filter((linea) => !linea.startsWith("|-"))
      .map((linea) => linea.split("|").slice(1, -1)) // los dos de fuera están vacíos
      .map((celdas) => celdas.map((celda) => celda.trim())),
  );

const valor = (celda = "") => leerNumero(celda)?.valor ?? Number.NaN;
const repetir = <T>(cosa: T, veces: number): T[] => Array.from({ length: veces }, () => cosa);
const sinTotal = (tabla: Tabla) => tabla.filter(([nombre]) => nombre !== "Total");
const columna = (tabla: Tabla, nombre: string) =>
  tabla[0]!.findIndex((titulo) => titulo.split(/[ ()]+/).includes(nombre));

/** Los límites de «(10, 20]», o el mismo valor dos veces. */
const limites = (celda = "") =>
  (/^\((.+), (.+)\]$/.exec(celda)?.slice(1) ?? [celda, celda]).map(valor) as [number, number];

function deUnaVariable(tabla: Tabla) {
  const filas = sinTotal(tabla)
    .slice(1)
    .map((fila) => ({ entre: limites(fila[0]), n: valor(fila[columna(tabla, "ni")]) }));
  const datos = filas.flatMap(({ entre, n }) => repetir(jStat.mean(entre), n));
  const conIntervalos = filas.some(({ entre: [desde, hasta] }) => desde !== hasta);
  // Dentro de un intervalo, la mediana se calcula como si sus datos estuvieran repartidos por igual.
  const repartidos = filas.flatMap(({ entre: [desde, hasta], n }) =>
    Array.from({ length: n * 1000 }, (_, i) => desde + ((i + 0.5) / (n * 1000)) * (hasta - desde)),
  );
  const [primero, mediana, tercero] = jStat.quantiles(repartidos, [0.25, 0.5, 0.75]);
  return {
    Media: jStat.mean(datos),
    Varianza: jStat.variance(datos),
    "Desviación típica": Math.sqrt(jStat.variance(datos)),
    Mediana: mediana,
    "Primer cuartil": primero,
    "Tercer cuartil": tercero,
    ...(!conIntervalos && { Moda: jStat.mode(datos) }),
  };
}

function deDosVariables(tabla: Tabla) {
  const [cabecera = [], ...filas] = sinTotal(tabla);
  const parejas = cabecera[0]!.endsWith("(X)")
    ? cabecera.slice(1).map((x, i) => [valor(x), valor(filas[0]![i + 1])] as const)
    : filas.flatMap(([x, ...veces]) =>
        veces.slice(0, -1).flatMap((n, i) => repetir([valor(x), valor(cabecera[i + 1])] as const, valor(n))),
      );
  const [x, y] = [parejas.map(([uno]) => uno), parejas.map(([, otro]) => otro)];
  const covarianza = (jStat.covariance(x, y) * (x.length - 1)) / x.length; // la suya divide entre N − 1
  const pendiente = covarianza / jStat.variance(x);
  return {
    "Media de X": jStat.mean(x),
    "Media de Y": jStat.mean(y),
    "Varianza de X": jStat.variance(x),
    "Varianza de Y": jStat.variance(y),
    Covarianza: covarianza,
    "Coeficiente de correlación": jStat.corrcoeff(x, y),
    "Coeficiente de determinación": jStat.corrcoeff(x, y) ** 2,
    Pendiente: pendiente,
    "Ordenada en el origen": jStat.mean(y) - pendiente * jStat.mean(x),
  };
}

function recalcular(contexto: string): Readonly<Record<string, number>> {
  const [tabla] = tablasDe(contexto);
  if (!tabla) return {};
  if (columna(tabla, "ni") > 0) return deUnaVariable(tabla);
  return /\(X\)$|↓/.test(tabla[0]![0]!) ? deDosVariables(tabla) : {};
}

test("los resultados de los exámenes son los que salen de sus tablas", () => {
  const { banco, numeros, problemas } = moduloDeMateria("estadistica")!;
  expect(problemas).toEqual([]);
  const recalculados: string[] = [];
  for (const { contexto, preguntas } of banco.examenes.flatMap(({ ejercicios }) => ejercicios)) {
    const buenos = recalcular(contexto);
    for (const id of preguntas) {
      for (const { etiqueta, oficial, exacto } of numeros[id] ?? []) {
        const { valor: escrito, decimales } = leerNumero(oficial)!;
        const redondeo = Number.isFinite(decimales) ? 0.5 / 10 ** decimales : 0;
        expect(Math.abs(exacto - escrito), `${id}, ${etiqueta}: redondeo`).toBeLessThanOrEqual(redondeo + 1e-9);
        const bueno = buenos[etiqueta];
        if (bueno === undefined) continue;
        expect(exacto, `${id}, ${etiqueta}`).toBeCloseTo(bueno, /cuartil|Mediana/.test(etiqueta) ? 1 : 9);
        recalculados.push(id);
      }
    }
  }
  expect(recalculados.length).toBeGreaterThan(50);
});

/** Lo que tiene que poner en cada columna de una tabla de frecuencias. */
const COLUMNAS: Readonly<Record<string, (x: readonly number[], n: readonly number[], fila: number) => number>> = {
  Ni: (_, n, fila) => jStat.sum(n.slice(0, fila + 1)),
  fi: (_, n, fila) => n[fila]! / jStat.sum(n),
  xi·ni: (x, n, fila) => x[fila]! * n[fila]!,
  "xi²·ni": (x, n, fila) => x[fila]! ** 2 * n[fila]!,
};

test("las tablas de frecuencias del temario cuadran", () => {
  const tablas = tablasDe(temario).filter((tabla) => columna(tabla, "ni") > 0);
  expect(tablas.length).toBeGreaterThan(3);
  for (const tabla of tablas) {
    const leer = (nombre: string) =>
      sinTotal(tabla)
        .slice(1)
        .map((fila) => valor(fila[columna(tabla, nombre)]));
    for (const [nombre, calcular] of Object.entries(COLUMNAS)) {
      if (columna(tabla, nombre) < 0) continue;
      for (const [fila, escrito] of leer(nombre).entries()) {
        expect(escrito, `${nombre} de «${tabla[0]!.join(" ")}», fila ${fila + 1}`).toBeCloseTo(
          calcular(leer("xi"), leer("ni"), fila),
          9,
        );
      }
    }
  }
});

test("cada total del temario es la suma de lo suyo", () => {
  const tablas = tablasDe(temario).filter((tabla) => tabla.at(-1)![0] === "Total");
  expect(tablas.length).toBeGreaterThan(4);
  for (const tabla of tablas) {
    for (const [i, total] of tabla.at(-1)!.entries()) {
      if (i === 0 || total === "") continue;
      const suyos = sinTotal(tabla)
        .slice(1)
        .map((fila) => valor(fila[i]));
      expect(valor(total), `«${tabla[0]!.join(" ")}», columna ${i + 1}`).toBeCloseTo(jStat.sum(suyos), 9);
    }
  }
});

test("la tabla de la normal da las probabilidades de la normal", () => {
  const [z = [], p = []] = tablasDe(temario).find(([cabecera]) => cabecera?.[0] === "z") ?? [];
  expect(p.length).toBeGreaterThan(5);
  for (const [i, escrita] of p.slice(1).entries()) {
    expect(valor(escrita)).toBeCloseTo(jStat.normal.cdf(valor(z[i + 1]), 0, 1), 4);
  }
});
