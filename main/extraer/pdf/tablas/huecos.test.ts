import { expect, test } from "vitest";
import type { Raya } from "../dibujos/trazados.ts";
import { conSusFilas } from "./filasSinRaya.ts";
import { buscarTablasDeRayas } from "./huecos.ts";
import { conSusNombres } from "./nombresDeFuera.ts";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import { ponerEnSuCelda } from "./enSuCelda.ts";
import { filasConRayas } from "./filasConRayas.ts";
import { buscarRejas, lineasDentro } from "./rejas.ts";
import { partirPorLasDemas } from "./rejasEscritas.ts";
import { ponerLasDePie } from "./rayasDeCelda.ts";

const renglon = (y: number, ...palabras: readonly (readonly [texto: string, x: number])[]) =>
  palabras.map(([str, x]) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, x, y] }));

const situarEnMedio = (trozo: ReturnType<typeof renglon>[number], x: number, fin: number) => ({
  ...trozo,
  transform: [10, 0, 0, 10, (x + fin - trozo.width) / 2, trozo.transform[5]!],
});

/** Las tablas de una página con esas rayas y esos renglones. */
const leer = (alturas: readonly number[], ...renglones: ReturnType<typeof renglon>[]) =>
  leerRayas(
    alturas.map((y) => ({ x: 0, fin: 260, abajo: y, arriba: y })),
    ...renglones,
  );

const leerRayas = (rayas: readonly Raya[], ...renglones: ReturnType<typeof renglon>[]) => {
  const trozos = renglones.flat();
  const rejas = buscarTablasDeRayas(rayas, trozos);
  return rejas.map((reja) =>
    filasConRayas(reja, lineasDentro(reja, lineasDePaginaPdf(ponerEnSuCelda(trozos, [reja]), undefined, rayas))),
  );
};

test("en una tabla con tres rayas, los huecos de una celda justificada no son columnas, ni sus renglones filas", () => {
  const renglones = [
    renglon(107, ["Filósofo", 0], ["Escuela", 80], ["Enseñanza", 180]),
    renglon(87, ["Sócrates", 0], ["Mayéutica", 80], ["La", 180], ["virtud", 205], ["es", 250]),
    renglon(75, ["conocimiento.", 180]),
    renglon(63, ["Zenón de", 0], ["Estoicismo", 80], ["Vivir", 180], ["conforme", 220]),
    renglon(51, ["Citio, de", 0], ["a la naturaleza.", 180]),
    renglon(39, ["la isla", 0]),
    renglon(27, ["Plotino", 0], ["Neoplatonismo", 80], ["Todo es uno.", 180]),
  ];
  const tabla = [
    [
      ["Filósofo", "Escuela", "Enseñanza"],
      ["Sócrates", "Mayéutica", "La virtud es conocimiento."],
      ["Zenón de Citio, de la isla", "Estoicismo", "Vivir conforme a la naturaleza."],
      ["Plotino", "Neoplatonismo", "Todo es uno."],
    ],
  ];
  expect(leer([120, 100, 0], ...renglones)).toEqual(tabla);
  const porCeldas = [120, 100, 0].flatMap((y) => [
    { x: 0, fin: 75, abajo: y, arriba: y },
    { x: 75, fin: 175, abajo: y, arriba: y },
    { x: 175, fin: 260, abajo: y, arriba: y },
  ]);
  expect(leerRayas(porCeldas, ...renglones), "como la pinta una página web").toEqual(tabla);
});

test("las celdas que un cuaderno centra a lo alto van en su fila, aunque caigan entre los renglones de las otras", () => {
  const renglones = [
    renglon(107, ["Magnitud", 20], ["Qué mide", 130]),
    renglon(86, ["Dosis de un tejido", 130]),
    renglon(80, ["Dosis", 20]),
    renglon(74, ["según la radiación", 130]),
    renglon(54, ["Actividad", 20], ["Las desintegraciones", 130]),
    renglon(34, ["Dosis", 20]),
    renglon(28, ["La que se acumula", 130]),
    renglon(22, ["comprometida", 20]),
  ];
  expect(leer([100], ...renglones)).toEqual([
    [
      ["Magnitud", "Qué mide"],
      ["Dosis", "Dosis de un tejido según la radiación"],
      ["Actividad", "Las desintegraciones"],
      ["Dosis comprometida", "La que se acumula"],
    ],
  ]);
  // Unas filas en grupos, alguna sin su nombre, no son las celdas de una sola.
  const lenguas = [
    renglon(107, ["Lengua", 20], ["Palabra", 130], ["Corte", 200]),
    renglon(84, ["Neerlandés", 20], ["omaatje", 130], ["oma-tje", 200]),
    renglon(72, ["reëel", 130], ["re-eel", 200]),
    renglon(60, ["Inglés", 20], ["eighteen", 130], ["eight-teen", 200]),
    renglon(40, ["Sueco", 20], ["tillåta", 130], ["till-låta", 200]),
  ];
  expect(leer([100], ...lenguas)[0]?.length).toBe(5);
});

test("unas medidas muy juntas van cada una en su columna si llevan otras tantas debajo", () => {
  const medidas = [
    ["1", "0,15", "6", "0,12"],
    ["2", "0,09", "7", "0,09"],
    ["5", "0,10", "10", "0,14"],
  ];
  const enSuSitio = (textos: readonly string[]) =>
    [50, 60, 86, 100].map((x, i) => [textos[i]!, textos[i] === "10" ? x : x + (i === 2 ? 5 : 0)] as const);
  const leida = leerRayas(
    [80, 60, 0].map((y) => ({ x: 48, fin: 125, abajo: y, arriba: y })),
    renglon(67, ["N", 50], ["S(m)", 60], ["N", 88], ["S(m)", 100]),
    ...medidas.map((textos, i) => renglon(47 - 12 * i, ...enSuSitio(textos))),
  );
  expect(leida).toEqual([[["N", "S(m)", "N", "S(m)"], ...medidas]]);
});

test("una fila sigue en el renglón de debajo si el suyo está estirado, y no si cada renglón lleva todas sus celdas", () => {
  const cabecera = renglon(107, ["Nombre", 0], ["Para qué", 180]);
  const justificada = leer(
    [120, 100, 40],
    cabecera,
    renglon(87, ["clave del", 0], ["lo que se guarda", 180]),
    renglon(75, ["fichero", 0], ["en él", 180]),
    renglon(63, ["otra", 0], ["lo que no se lee", 180]),
    renglon(51, ["por sitio", 180]),
  );
  expect(justificada[0]!.slice(1)).toEqual([
    ["clave del fichero", "lo que se guarda en él"],
    ["otra", "lo que no se lee por sitio"],
  ]);
  const conUnaSola = leer(
    [120, 100, 40],
    renglon(107, ["Orden", 0], ["Qué hace", 80], ["Ejemplo", 180]),
    renglon(87, ["push", 0], ["Sube", 80], ["push origin", 180]),
    renglon(75, ["main", 180]),
    renglon(63, ["add", 0], ["Prepara", 80], ["add todo lo nuevo", 180]),
  );
  expect(conUnaSola[0]![1]).toEqual(["push", "Sube", "push origin main"]);
  const filas = [
    ["copy", "Copiar"],
    ["info", "Mirar datos"],
    ["remove", "borrar ficheros"],
  ] as const;
  const renglones = filas.map(([nombre, texto], i) => renglon(87 - 12 * i, [nombre, 0], [texto, 180]));
  expect(leer([120, 100, 50], cabecera, ...renglones)[0]!.slice(1)).toEqual(filas);
  const conGuion = leer(
    [120, 100, 50],
    cabecera,
    renglon(87, ["No contami-", 0], ["Hay que", 180]),
    renglon(75, ["na apenas", 0], ["cargarlo", 180]),
    renglon(63, ["Corre", 0], ["Pesa", 180]),
  );
  expect(conGuion[0]!.slice(1)).toEqual([
    ["No contami\u00adna apenas", "Hay que cargarlo"],
    ["Corre", "Pesa"],
  ]);
});

test("el nombre de varias columnas, con su raya debajo, vale para todas, y el título de la tabla no es su cabecera", () => {
  const raya = (y: number, x = 0, fin = 260) => ({ x, fin, abajo: y, arriba: y });
  const tabla = (y: number) => ({
    rayas: [raya(y + 100), raya(y + 80), raya(y + 62, 75, 155), raya(y + 62, 165, 255), raya(y + 42), raya(y)],
    renglones: [
      renglon(y + 86, ["Curso 2025", 105]),
      renglon(y + 66, ["Antes", 100], ["Después", 190]),
      renglon(y + 48, ["Factor", 0], ["Media", 80], ["DT", 130], ["Media", 170], ["DT", 230]),
      renglon(y + 28, ["Sueño", 0], ["6,1", 85], ["1,2", 130], ["7,0", 175], ["1,0", 230]),
      renglon(y + 8, ["Ansiedad", 0], ["24,3", 82], ["5,1", 130], ["18,7", 172], ["4,9", 230]),
    ],
  });
  const [una, otra] = [tabla(200), tabla(0)];
  const leida = [
    ["Factor", "Antes", "Antes", "Después", "Después"],
    ["Factor", "Media", "DT", "Media", "DT"],
    ["Sueño", "6,1", "1,2", "7,0", "1,0"],
    ["Ansiedad", "24,3", "5,1", "18,7", "4,9"],
  ];
  expect(leerRayas([...una.rayas, ...otra.rayas], ...una.renglones, ...otra.renglones)).toEqual([leida, leida]);
});

test("la raya de un quebrado de la cabecera no agrupa columnas", () => {
  const raya = (y: number, x = 0, fin = 260) => ({ x, fin, abajo: y, arriba: y });
  const tabla = leerRayas(
    [raya(120), raya(88), raya(40), raya(104, 180, 200)],
    renglon(110, ["1", 187]),
    renglon(101, ["n", 0], ["E", 90]),
    renglon(92, ["n+1", 182]),
    renglon(70, ["1", 0], ["10,2", 85], ["0,50", 180]),
    renglon(50, ["2", 0], ["12,1", 85], ["0,33", 180]),
  );
  expect(tabla[0]).toHaveLength(3);
});

test("el nombre de una fila sigue debajo, aunque arriba sólo cupiera una palabra o se parta en un paréntesis", () => {
  const tabla = leer(
    [120, 100, 20],
    renglon(107, ["Variable", 0], ["Media", 90], ["Máx.", 180]),
    renglon(87, ["Tasa (por", 0], ["10,39", 90], ["226,9", 180]),
    renglon(75, ["100 000)", 0]),
    renglon(63, ["Coeficiente", 0], ["0,443", 90], ["0,639", 180]),
    renglon(51, ["de Gini", 0]),
    renglon(39, ["Escolaridad", 0], ["9,18", 90], ["14,50", 180]),
    renglon(27, ["Subempleo", 0], ["0,197", 90], ["0,502", 180]),
  );
  expect(tabla[0]!.map(([nombre]) => nombre)).toEqual([
    "Variable",
    "Tasa (por 100 000)",
    "Coeficiente de Gini",
    "Escolaridad",
    "Subempleo",
  ]);
});

test("los quebrados y las integrales de una tabla no son rayas ni filas suyas", () => {
  const raya = (y: number, x = 0, fin = 260) => ({ x, fin, abajo: y, arriba: y });
  const tabla = leerRayas(
    [raya(200), raya(180), raya(70), raya(162.5, 120, 145), raya(132.5, 120, 145)],
    renglon(187, ["Función", 0], ["Transformada", 120]),
    renglon(167, ["a", 130]),
    renglon(160, ["senh", 0], [", s > a.", 146]),
    renglon(153, ["s + b", 120]),
    renglon(137, ["s", 130]),
    renglon(130, ["cosh", 0], [", s > a.", 146]),
    renglon(123, ["s + c", 120]),
    renglon(104, ["∫", 145]).map((signo) => ({ ...signo, alto: { arriba: 104, abajo: 82 } })),
    renglon(90, ["f", 0], ["F(s) =", 120], ["f(t) dt.", 155]),
  );
  expect(tabla[0]!.map(([nombre]) => nombre)).toEqual(["Función", "senh", "cosh", "f"]);
});

test("si entre dos filas se baja más que entre los renglones de cada una, eso dice dónde empiezan", () => {
  const tabla = leer(
    [120, 100, 8],
    renglon(107, ["Nombre", 20], ["Estudió en", 100], ["Hizo", 200]),
    renglon(87, ["John von", 16], ["Universidad", 96], ["La arquitectura", 185]),
    renglon(75, ["Neumann", 18], ["de Budapest", 96]),
    renglon(58, ["Sir Maurice", 10], ["Newcastle", 100], ["EDSAC", 206]),
    renglon(46, ["Vincent", 20]),
    renglon(34, ["Wilkes", 22]),
    renglon(17, ["John Backus", 10], ["Columbia", 102], ["FORTRAN", 202]),
  );
  expect(tabla[0]!.slice(1)).toEqual([
    ["John von Neumann", "Universidad de Budapest", "La arquitectura"],
    ["Sir Maurice Vincent Wilkes", "Newcastle", "EDSAC"],
    ["John Backus", "Columbia", "FORTRAN"],
  ]);
});

test("los valores que enumera una celda son suyos, y el «Continúa…» del final no es de ninguna fila", () => {
  const tabla = leer(
    [150, 130, 0],
    renglon(137, ["Opción", 5], ["Vale", 55], ["Qué hace", 160]),
    renglon(117, ["Modo", 5], ["0", 62], ["Dice cómo se mide lo que escribes:", 95]),
    renglon(105, ["0", 100], ["en metros", 125]),
    renglon(93, ["1", 100], ["en pies", 125]),
    renglon(74, ["Puntos", 5], ["Los de la tabla:", 95]),
    renglon(62, ["48 73", 122.5]),
    renglon(43, ["Margen", 5], ["2", 62], ["Lo que sobra a los lados.", 95]),
    renglon(24, ["Paso", 5], ["1", 62], ["Lo que avanza.", 95]),
    renglon(5, ["Continúa…", 220]),
  );
  expect(tabla[0]!.slice(1)).toEqual([
    ["Modo", "0", "Dice cómo se mide lo que escribes: 0 en metros 1 en pies"],
    ["Puntos", "", "Los de la tabla: 48 73"],
    ["Margen", "2", "Lo que sobra a los lados."],
    ["Paso", "1", "Lo que avanza."],
    ["", "", "Continúa…"],
  ]);
  const sinAire = leer(
    [120, 100, 0],
    renglon(107, ["Opción", 5], ["Vale", 55], ["Qué hace", 140]),
    renglon(87, ["Modo", 5], ["0", 62], ["Dice cómo se mide lo que ya", 95]),
    renglon(75, ["has escrito: 0 en metros", 95]),
    renglon(63, ["1 en pies", 95]),
    renglon(51, ["Margen", 5], ["2", 62], ["Lo que sobra.", 95]),
    renglon(39, ["Paso", 5], ["1", 62], ["Lo que avanza en cada hoja,", 95]),
    renglon(27, ["sin contar la primera.", 95]),
  );
  expect(
    sinAire[0]!.map(([nombre]) => nombre),
    "en una columna justificada",
  ).toEqual(["Opción", "Modo", "Margen", "Paso"]);
});

test("una fila más baja por su quebrado no hace de las de encima una sola", () => {
  const filas = [
    ["MRU", "x = vt", "a = 0"],
    ["MRUA", "x = at", "a = 2"],
    ["Caída libre", "y = gt", "a = g"],
    ["MCU", "s = ωt", "a = v"],
  ] as const;
  const escritas = filas.map(([a, b, c], i) => renglon([88, 76, 64, 30][i]!, [a, 0], [b, 90], [c, 180]));
  const sigue = renglon(52, ["y = h", 90]);
  const tabla = leer([120, 100, 20], renglon(107, ["Nombre", 0], ["Sitio", 90], ["Valor", 180]), ...escritas, sigue);
  expect(tabla[0]!.map(([nombre]) => nombre)).toEqual(["Nombre", "MRU", "MRUA", "Caída libre", "MCU"]);
});

test("una palabra que toca la columna de al lado no la une con la suya", () => {
  const filas = [
    ["Nombre", "Qué dice"],
    ["LC_TIME", "las fechas"],
    ["LC_CTYPE", "las letras"],
    ["LC_MESSAGES_Y", "el idioma"],
  ] as const;
  const renglones = filas.map(([nombre, texto], i) => renglon(107 - 20 * i, [nombre, 0], [texto, 64]));
  expect(leer([120, 100, 40], ...renglones)).toEqual([filas]);
  const verdad = [
    renglon(107, ["p", 5], ["q", 55], ["p", 94], ["∨ q", 105]),
    ...[87, 67, 47].map((y) => renglon(y, ["V", 5], ["F", 55], ["V", 105])),
  ];
  expect(leer([120, 100, 40], ...verdad)[0]![0]).toEqual(["p", "q", "p ∨ q"]);
});

test("dos tablas igual de anchas no son la misma si en medio hay un párrafo, u otra más estrecha", () => {
  const tabla = (y: number, x = 0) => ({
    rayas: [y, y - 20, y - 40].map((abajo) => ({ x, fin: 260 - x, abajo, arriba: abajo })),
    trozos: [renglon(y - 13, ["Orden", x], ["Uso", 130]), renglon(y - 33, ["copy", x], ["Copiar", 130])].flat(),
  });
  const parrafo = [renglon(246, ["Una frase que llega de un lado a otro", 0]), renglon(234, ["y sigue.", 0])].flat();
  const todas = [tabla(300), tabla(225), tabla(170, 50), tabla(100)];
  const rejas = buscarTablasDeRayas(
    todas.flatMap(({ rayas }) => rayas),
    [...parrafo, ...todas.flatMap(({ trozos }) => trozos)],
  );
  expect(rejas.map(({ arriba }) => arriba).toSorted((a, b) => b - a)).toEqual([300, 225, 170, 100]);
});

test("lo escrito entre dos tablas iguales no es una fila: empieza en el margen de sus rayas, o es un título con su número", () => {
  const tabla = (y: number, x: number) => [
    renglon(y - 13, ["Orden", x], ["Uso", 130]),
    renglon(y - 33, ["copy", x], ["Copiar", 130]),
    renglon(y - 46, ["del", x], ["Borrar", 130]),
  ];
  const filas = [
    ["Orden", "Uso"],
    ["copy", "Copiar"],
    ["del", "Borrar"],
  ];
  const seguidas = [300, 280, 250, 236, 216, 186];
  expect(leer(seguidas, ...tabla(300, 6), renglon(240, ["Y otras:", 0]), ...tabla(236, 6))).toEqual([filas, filas]);
  const separadas = [300, 280, 250, 210, 190, 160];
  const titulo = renglon(225, ["1.2", 0], ["Otras órdenes", 25]);
  expect(leer(separadas, ...tabla(300, 0), titulo, ...tabla(210, 0))).toEqual([filas, filas]);
  const grupo = renglon(240, ["De red", 6]);
  expect(leer(seguidas, ...tabla(300, 6), grupo, ...tabla(236, 6)), "el de unas filas").toEqual([
    [...filas, ["De red", ""], ...filas],
  ]);
  const conSangria = [
    renglon(287, ["Orden", 0], ["Uso", 130]),
    renglon(267, ["De disco", 0]),
    ...tabla(267, 12).slice(1),
    renglon(198, ["De red", 0]),
    ...tabla(198, 12).slice(1),
  ];
  expect(leer([300, 280, 260, 211, 191, 142], ...conSangria), "el de unas filas con sangría").toEqual([
    [filas[0], ["De disco", ""], ...filas.slice(1), ["De red", ""], ...filas.slice(1)],
  ]);
});

test("con una sola raya, lo que hay justo encima es la cabecera, aunque le falte un nombre o tenga dos renglones", () => {
  const filas = [renglon(84, ["Aplicación", 0], ["7", 140]), renglon(66, ["Red", 0], ["3", 140])];
  const deLasFilas = [
    ["Aplicación", "7"],
    ["Red", "3"],
  ];
  const parrafo = renglon(128, ["Así se puntúa cada parte del examen.", 0]);
  expect(leer([97], parrafo, renglon(102, ["Puntuación", 140]), ...filas)).toEqual([
    [["", "Puntuación"], ...deLasFilas],
  ]);
  const cabecera = [renglon(120, ["Nº capa", 140]), renglon(102, ["Modelo OSI", 0], ["OSI", 140])];
  expect(leer([97], ...cabecera, ...filas)).toEqual([[["Modelo OSI", "Nº capa OSI"], ...deLasFilas]]);
});

test("con una raya entre cada dos filas, las celdas centradas en alto son de la suya", () => {
  const tabla = leer(
    [120, 100, 60, 40],
    renglon(107, ["S.H.", 80], ["S.A.", 180]),
    renglon(90, ["Contrato por", 180]),
    renglon(84, ["Informal.", 80]),
    renglon(78, ["Causa", 0], ["instrumento", 180]),
    renglon(72, ["No se registra", 80]),
    renglon(66, ["público", 180]),
    renglon(47, ["Socios", 0], ["Dos o más", 80], ["Uno o más", 180]),
  );
  expect(tabla).toEqual([
    [
      ["", "S.H.", "S.A."],
      ["Causa", "Informal. No se registra", "Contrato por instrumento público"],
      ["Socios", "Dos o más", "Uno o más"],
    ],
  ]);
});

test("el marco de una tabla, y lo que separa los nombres de su cabecera, no son las rayas de todas sus celdas", () => {
  const tumbadas = [120, 100, 60].map((y) => ({ x: 0, fin: 260, abajo: y, arriba: y }));
  const dePie = (x: number, abajo: number) => ({ x, fin: x, abajo, arriba: 120 });
  const marco = [...tumbadas, dePie(0, 60), dePie(260, 60)];
  const renglones = [
    renglon(107, ["Scrum", 5], ["Cascada", 130]),
    renglon(87, ["Por vueltas", 5], ["Por fases", 130]),
    renglon(70, ["Cambia", 5], ["No cambia", 130]),
  ];
  const tabla = [
    ["Scrum", "Cascada"],
    ["Por vueltas", "Por fases"],
    ["Cambia", "No cambia"],
  ];
  expect(leerRayas([...marco, dePie(125, 100)], ...renglones)).toEqual([tabla]);
  expect(leerRayas([...marco, dePie(125, 60)], ...renglones)).toEqual([]);
});

test("los nombres de una tabla de dos entradas, y sus totales, son suyos aunque vayan fuera de las rayas", () => {
  const rayas = [
    ...[100, 80, 60].map((y) => ({ x: 60, fin: 180, abajo: y, arriba: y })),
    ...[60, 120, 180].map((x) => ({ x, fin: x, abajo: 60, arriba: 100 })),
  ];
  const dentro = [renglon(87, ["8", 90], ["2", 150]), renglon(67, ["3", 90], ["7", 150])].flat();
  const nombres = [
    renglon(107, ["Sana", 80], ["Enferma", 130]),
    renglon(87, ["Vacuna", 20]),
    renglon(67, ["Nada", 20]),
  ];
  const leerCon = (...fuera: ReturnType<typeof renglon>[]) => {
    const trozos = [...dentro, ...fuera.flat()];
    const reja = conSusNombres(buscarRejas(rayas)[0]!, trozos);
    return filasConRayas(reja, lineasDentro(reja, lineasDePaginaPdf(ponerEnSuCelda(trozos, [reja]))))!;
  };
  expect(leerCon(...nombres, renglon(87, ["10", 190]), renglon(67, ["10", 190]))).toEqual([
    ["", "Sana", "Enferma", ""],
    ["Vacuna", "8", "2", "10"],
    ["Nada", "3", "7", "10"],
  ]);
  // Más a la derecha hay otra, con sus filas a otra altura.
  expect(leerCon(...nombres, renglon(94, ["9", 230]), renglon(74, ["6", 230]))[1]).toEqual(["Vacuna", "8", "2"]);
  // Lo que son las filas va centrado entre ellas, más a la izquierda.
  expect(leerCon(renglon(77, ["Dosis", -15]), ...nombres)).toEqual([
    ["", "", "Sana", "Enferma"],
    ["Dosis", "Vacuna", "8", "2"],
    ["Dosis", "Nada", "3", "7"],
  ]);
  // Un párrafo encima no son los nombres de las columnas.
  const parrafo = renglon(107, ["La vacuna sirve de algo", 62]);
  const [reja] = buscarRejas(rayas);
  expect(conSusNombres(reja!, [...dentro, ...nombres.slice(1).flat(), ...parrafo])).toBe(reja);
});

test("una tabla de Word con la cabecera sin rayas, y con las de pie sólo en algunas filas, se lee entera", () => {
  const rayas = [
    ...[60, 40, 20, 0].map((y) => ({ x: 0, fin: 260, abajo: y, arriba: y })),
    ...[0, 260].map((x) => ({ x, fin: x, abajo: 0, arriba: 60 })),
    ...[0, 40].map((abajo) => ({ x: 130, fin: 130, abajo, arriba: abajo + 20 })),
  ];
  const leer = (suyas: readonly Raya[], trozos: ReturnType<typeof renglon>) => {
    const reja = conSusNombres(partirPorLasDemas(buscarRejas(suyas)[0]!, trozos), trozos);
    return filasConRayas(reja, lineasDentro(reja, lineasDePaginaPdf(ponerEnSuCelda(trozos, [reja]))));
  };
  const filas = [
    ["Prueba", "Peso"],
    ["Examen", "60 %"],
    ["Cuaderno", "30 %"],
    ["Actitud", "10 %"],
  ] as const;
  const trozos = filas.flatMap(([nombre, peso], i) => renglon(64 - 20 * i, [nombre, 5], [peso, 135]));
  expect(leer(rayas, trozos)).toEqual(filas);
  // La columna de los nombres puede no llevar el suyo.
  const otra = [{ x: 200, fin: 200, abajo: 0, arriba: 60 }];
  const conOtra = [...trozos.slice(1), ...[64, 44, 24, 4].flatMap((y) => renglon(y, ["sí", 210]))];
  expect(leer([...rayas, ...otra], conOtra)).toEqual(
    filas.map(([nombre, peso], i) => [i > 0 ? nombre : "", peso, "sí"]),
  );
});

test("con el nombre de cada fila en letra mayor, lo que sigue en otro renglón no junta dos filas", () => {
  const enGrande = (nombre: string, y: number) => ({ str: nombre, width: 9, transform: [14, 0, 0, 14, 5, y] });
  const tabla = leer(
    [120, 100, 0],
    renglon(107, ["Kanji", 0], ["Se lee", 50], ["Significa", 110], ["Como en", 210]),
    [enGrande("学", 86), ...renglon(86, ["gaku", 50], ["estudiar, apren-", 110], ["gakusei", 210])],
    renglon(74, ["der", 110]),
    [enGrande("生", 61), ...renglon(61, ["sei", 50], ["vida", 110], ["sensei", 210])],
    [enGrande("先", 48), ...renglon(48, ["sen", 50], ["antes", 110], ["sensei", 210])],
  );
  expect(tabla).toEqual([
    [
      ["Kanji", "Se lee", "Significa", "Como en"],
      ["学", "gaku", "estudiar, apren\u00adder", "gakusei"],
      ["生", "sei", "vida", "sensei"],
      ["先", "sen", "antes", "sensei"],
    ],
  ]);
});

test("con raya sólo bajo la cabecera y al final, cada nombre empieza su fila aunque lo de al lado siga debajo", () => {
  const rayas = [
    ...[120, 100, 0].map((y) => ({ x: 0, fin: 260, abajo: y, arriba: y })),
    ...[0, 80, 260].map((x) => ({ x, fin: x, abajo: 0, arriba: 120 })),
  ];
  const trozos = [
    renglon(107, ["Término", 5], ["Definición", 85]),
    renglon(87, ["Átomo", 5], ["Parte más pequeña de un elemento", 85]),
    renglon(75, ["que conserva sus propiedades.", 85]),
    renglon(63, ["Molécula", 5], ["Grupo de átomos unidos.", 85]),
    renglon(51, ["Ion", 5], ["Átomo con carga, porque ha perdido", 85]),
    renglon(39, ["uno o varios electrones.", 85]),
  ].flat();
  const reja = conSusFilas(buscarRejas(rayas)[0]!, trozos);
  const filas = filasConRayas(reja, lineasDentro(reja, lineasDePaginaPdf(ponerEnSuCelda(trozos, [reja]))));
  expect(filas).toEqual([
    ["Término", "Definición"],
    ["Átomo", "Parte más pequeña de un elemento que conserva sus propiedades."],
    ["Molécula", "Grupo de átomos unidos."],
    ["Ion", "Átomo con carga, porque ha perdido uno o varios electrones."],
  ]);
});

test("el principio de un nombre centrado en alto no es el título de la tabla", () => {
  const tabla = leer(
    [140, 104, 60],
    renglon(127, ["Multi-", 100]),
    renglon(121, ["Paquete", 0], ["Contenido", 180]),
    renglon(115, ["plataforma", 100]),
    renglon(87, ["libfoo", 0], ["no", 100], ["Biblioteca", 180]),
    renglon(70, ["bar", 0], ["sí", 100], ["Programa", 180]),
  );
  expect(tabla[0]![0]).toEqual(["Paquete", "Multi\u00adplataforma", "Contenido"]);
});

test("los programas de una lista, cada uno en su recuadro, no son las filas de una tabla", () => {
  const recuadro = (arriba: number): Raya[] => [
    ...[arriba, arriba - 40].map((y) => ({ x: 0, fin: 260, abajo: y, arriba: y })),
    ...[0, 260].map((x) => ({ x, fin: x, abajo: arriba - 40, arriba })),
  ];
  const lista = [
    renglon(184, ["make", 28]),
    renglon(169, ["make test", 28]),
    renglon(143, ["•", 5], ["para instalarlo:", 28]),
    renglon(114, ["make install", 28]),
    renglon(99, ["make clean", 28]),
    renglon(73, ["•", 5], ["para quitarlo:", 28]),
    renglon(44, ["make uninstall", 28]),
  ];
  expect(leerRayas([200, 130, 60].flatMap(recuadro), ...lista)).toEqual([]);
  // El primero puede venir de la página de antes, y lo que hay debajo de él son dos columnas.
  const acaba = { x: 0, fin: 260, abajo: 240, arriba: 240 };
  const columnas = [renglon(226, ["make", 28], ["lo construye", 90]), renglon(212, ["test", 28], ["lo prueba", 90])];
  expect(leerRayas([acaba, ...[200, 130, 60].flatMap(recuadro)], ...columnas, ...lista)).toEqual([]);
});

test("una orden que sigue en otro renglón con «\\» es de una sola fila", () => {
  const rayas = [
    ...[257, 229, 126, 39].map((y) => ({ x: 28, fin: 296, abajo: y, arriba: y })),
    ...[28, 142, 296].map((x) => ({ x, fin: x, abajo: 39, arriba: 257 })),
  ];
  const trozos = [
    renglon(238, ["Para", 72], ["Orden", 188]),
    renglon(190, ["docker run -d \\", 164]),
    renglon(174, ["Crear", 38], ["--name web \\", 176]),
    renglon(158, ["nginx", 176]),
    renglon(78, ["Mirar", 38], ["docker logs web", 164]),
  ].flat();
  const [reja] = buscarRejas(rayas);
  expect(conSusFilas(reja!, trozos)).toBe(reja);
});

test("lo que baja de renglón en una sola celda y en otra letra, con las demás a media altura, no es otra fila", () => {
  const rayas = [
    ...[100, 80, 45].map((y) => ({ x: 0, fin: 260, abajo: y, arriba: y })),
    ...[0, 50, 130, 260].map((x) => ({ x, fin: x, abajo: 45, arriba: 100 })),
  ];
  const leerFilas = (letra: string) => {
    const trozos = [
      renglon(87, ["Tipo", 5], ["Nombre", 55], ["Qué es", 135]),
      renglon(68, ["id", 55]),
      renglon(62, ["Ruta", 5], ["Su número", 135]),
      renglon(56, ["required", 55]).map((trozo) => ({ ...trozo, ...(letra && { fontName: letra }) })),
    ].flat();
    const reja = conSusFilas(buscarRejas(rayas)[0]!, trozos);
    return filasConRayas(reja, lineasDentro(reja, lineasDePaginaPdf(ponerEnSuCelda(trozos, [reja]))))!.slice(1);
  };
  expect(leerFilas("cursiva")).toEqual([["Ruta", "id required", "Su número"]]);
  expect(leerFilas("")).toHaveLength(2);
});

test("en una columna tan ancha como lo que lleva no se parte ningún renglón: cada uno es de una fila", () => {
  const rayas = [
    ...[100, 80, 50].map((y) => ({ x: 0, fin: 130, abajo: y, arriba: y })),
    ...[0, 50, 130].map((x) => ({ x, fin: x, abajo: 50, arriba: 100 })),
  ];
  const filas = [
    ["Cola", "Orden"],
    ["Lifo", "el último"],
    ["Priority", "el que urge más"],
  ] as const;
  const trozos = filas.flatMap(([cola, orden], i) => renglon([87, 68, 56][i]!, [cola, 5], [orden, 52.5]));
  const reja = conSusFilas(buscarRejas(rayas)[0]!, trozos);
  expect(filasConRayas(reja, lineasDentro(reja, lineasDePaginaPdf(ponerEnSuCelda(trozos, [reja]))))).toEqual(filas);
  const partido = [
    renglon(87, ["Curva", 5], ["Área", 85]),
    renglon(68, ["Debajo", 5], ["0,97", 85]),
    renglon(56, ["de ellas", 5]),
  ];
  const [suya] = buscarRejas(rayas);
  expect(conSusFilas(suya!, partido.flat())).toBe(suya);
  // Aunque todo vaya en minúscula, si lo son todas las columnas.
  const conTres = [
    ...[100, 80, 30].map((y) => ({ x: 0, fin: 80, abajo: y, arriba: y })),
    ...[0, 40, 80].map((x) => ({ x, fin: x, abajo: 30, arriba: 100 })),
  ];
  const minusculas = [
    ["pez", "sexo"],
    ["guppy", "macho"],
    ["lubina", "hembra"],
    ["atún", "macho"],
  ] as const;
  const suyos = minusculas.flatMap(([pez, sexo], i) => renglon([87, 68, 56, 44][i]!, [pez, 5], [sexo, 45]));
  const deTres = conSusFilas(buscarRejas(conTres)[0]!, suyos);
  const escritas = lineasDePaginaPdf(ponerEnSuCelda(suyos, [deTres]));
  expect(filasConRayas(deTres, lineasDentro(deTres, escritas))).toEqual(minusculas);
  // O si en una sólo hay una palabra por renglón.
  const conFrases = [
    ...[100, 80, 40].map((y) => ({ x: 0, fin: 178, abajo: y, arriba: y })),
    ...[0, 60, 178].map((x) => ({ x, fin: x, abajo: 40, arriba: 100 })),
  ];
  const opciones = [
    ["opción", "Para qué"],
    ["normal", "Lo de siempre, todo"],
    ["smime_sign", "Firmas de S/MIME"],
    ["pkcs7", "Igual que smime_sign"],
  ] as const;
  const deOpciones = opciones.flatMap(([una, para], i) => renglon([87, 68, 56, 44][i]!, [una, 5], [para, 65]));
  const suReja = conSusFilas(buscarRejas(conFrases)[0]!, deOpciones);
  const enSuReja = lineasDePaginaPdf(ponerEnSuCelda(deOpciones, [suReja]));
  expect(filasConRayas(suReja, lineasDentro(suReja, enSuReja))).toEqual(opciones);
  // Un precio pegado a la derecha no es un renglón estirado, y un nombre a media altura es de las dos filas.
  const conPrecios = [
    ...[100, 80, 30].map((y) => ({ x: 0, fin: 100, abajo: y, arriba: y })),
    ...[0, 55, 100].map((x) => ({ x, fin: x, abajo: 30, arriba: 100 })),
  ];
  const leerPrecios = (...renglones: ReturnType<typeof renglon>[]) => {
    const escritos = [renglon(87, ["Cuota", 5], ["Precio", 65]), ...renglones].flat();
    const conFilas = conSusFilas(buscarRejas(conPrecios)[0]!, escritos);
    const enSusFilas = lineasDePaginaPdf(ponerEnSuCelda(escritos, [conFilas]));
    return filasConRayas(conFilas, lineasDentro(conFilas, enSusFilas))!.slice(1);
  };
  expect(
    leerPrecios(renglon(68, ["Matrícula", 5], ["1.915 €", 60]), renglon(56, ["Seguro", 5]), renglon(44, ["Carné", 5])),
  ).toEqual([
    ["Matrícula", "1.915 €"],
    ["Seguro", ""],
    ["Carné", ""],
  ]);
  expect(
    leerPrecios(
      renglon(68, ["1.915 €", 60]),
      renglon(62, ["Matrícula", 5]),
      renglon(56, ["15 €", 75]),
      renglon(44, ["Carné", 5], ["3 €", 80]),
    ).map((fila) => fila[1]),
  ).toEqual(["1.915 €", "15 €", "3 €"]);
  // Con la segunda fila en blanco, para rellenarla.
  const [enBlanco] = buscarRejas(conTres);
  expect(conSusFilas(enBlanco!, renglon(87, ["Nombre", 5], ["Edades", 45]))).toBe(enBlanco);
});

test("en una tabla para rellenar, sólo los nombres de la cabecera dicen sus columnas, también el que va en dos renglones", () => {
  const [tabla] = leer(
    [120, 90, 50],
    renglon(109, ["Aproximación", 40]),
    renglon(103, ["h", 5], ["Error", 130], ["Error/h", 180]),
    renglon(97, ["de Euler", 50]),
    renglon(77, ["1", 5]),
    renglon(62, ["0,1", 5]),
  );
  expect(tabla).toEqual([
    ["h", "Aproximación de Euler", "Error", "Error/h"],
    ["1", "", "", ""],
    ["0,1", "", "", ""],
  ]);
  const verbos = leer(
    [120, 100, 40],
    renglon(107, ["Presente", 0], ["Pasado", 90]),
    renglon(83, ["go", 0]),
    renglon(65, ["saw", 90]),
  );
  expect(verbos, "de cada fila sólo se da una cosa").toEqual([
    [
      ["Presente", "Pasado"],
      ["go", ""],
      ["", "saw"],
    ],
  ]);
});

test("con raya entre todas las filas, el nombre que sigue en otro renglón no empieza otra", () => {
  const [cuestionario] = leer(
    [120, 100, 80, 48, 28],
    renglon(107, ["1", 180], ["2", 200], ["3", 220]),
    renglon(87, ["1. Explica con claridad", 0]),
    renglon(67, ["2. Pregunta en el examen", 0]),
    renglon(55, ["lo que ha explicado", 0]),
    renglon(35, ["3. Llega a su hora", 0]),
  );
  expect(
    cuestionario!.map(([pregunta]) => pregunta),
    "con lo demás por rellenar",
  ).toEqual(["", "1. Explica con claridad", "2. Pregunta en el examen lo que ha explicado", "3. Llega a su hora"]);
  const tabla = leer(
    [120, 100, 80, 48, 28, 0],
    renglon(107, ["Norma", 0], ["Grupo", 180]),
    renglon(87, ["Transporte", 0], ["2C", 180]),
    renglon(67, ["Venta al por menor y", 0], ["1C", 180]),
    renglon(55, ["Talleres 2010", 0]),
    renglon(35, ["Limpieza", 0], ["3A", 180]),
    renglon(15, ["Oficinas", 0], ["3A", 180]),
  );
  expect(tabla[0]!.slice(2, 4)).toEqual([
    ["Venta al por menor y Talleres 2010", "1C"],
    ["Limpieza", "3A"],
  ]);
});

test("lo que no cabía en dos celdas a la vez sigue en su fila, aunque las dos empiecen por un signo", () => {
  const tabla = leer(
    [120, 100, 80, 60, 28],
    renglon(107, ["Estadio", 0], ["Creatinina", 60], ["Diuresis", 180]),
    renglon(87, ["1", 0], ["≥ 0,3 mg", 60], ["< 0,5 por 6 h", 180]),
    renglon(67, ["2", 0], ["≥ 2 veces el basal", 60], ["< 0,5 por 12 h", 180]),
    renglon(47, ["3", 0], ["≥ 4 mg o con inicio", 60], ["< 0,3 o anuria", 180]),
    renglon(35, ["de diálisis", 60], ["≥ 12 h", 180]),
  );
  expect(tabla[0]!.at(-1)).toEqual(["3", "≥ 4 mg o con inicio de diálisis", "< 0,3 o anuria ≥ 12 h"]);
  const sinConjuncion = leer(
    [120, 100, 80, 60, 28],
    renglon(107, ["Estadio", 0], ["Creatinina", 60], ["Diuresis", 180]),
    renglon(87, ["1", 0], ["≥ 0,3 mg", 60], ["< 0,5 por 6 h", 180]),
    renglon(67, ["2", 0], ["≥ 2 veces el basal", 60], ["< 0,5 por 12 h", 180]),
    renglon(47, ["3", 0], ["≥ 4 veces la mejor", 60], ["< 0,3 por 24 h", 180]),
    renglon(35, ["creatinina", 60], ["anuria", 180]),
  );
  expect(sinConjuncion[0]!.at(-1)).toEqual(["3", "≥ 4 veces la mejor creatinina", "< 0,3 por 24 h anuria"]);
  const receta = leer(
    [120, 100, 60, 28],
    renglon(107, ["Plato", 0], ["Lleva", 60], ["Tiempo", 180]),
    renglon(87, ["Tortilla", 0], ["3 huevos grandes", 60], ["10 min", 180]),
    renglon(75, ["sal gorda", 60], ["5 min", 180]),
    renglon(47, ["Flan", 0], ["4 huevos de corral", 60], ["30 min", 180]),
    renglon(35, ["azúcar moreno", 60], ["8 min", 180]),
  );
  expect(receta[0]).toHaveLength(5);
});

test("los puntos numerados de dos celdas son de su fila, y no otras filas", () => {
  const renglones = [
    renglon(87, ["Vía", 0], ["Ventajas", 60], ["Inconvenientes", 160]),
    renglon(67, ["Oral", 0], ["1. Es la más fácil", 60], ["1. Es algo más lenta", 160]),
    renglon(55, ["2. No duele nada", 60], ["2. No sirve siempre", 160]),
    renglon(43, ["3. Sale muy barata", 60], ["3. A veces irrita", 160]),
    renglon(23, ["Tópica", 0], ["1. Va a su sitio", 60], ["1. Mancha la ropa", 160]),
    renglon(11, ["2. No pasa a la sangre", 60], ["2. Dura poco", 160]),
  ];
  expect(leer([100, 80, 35, 0], ...renglones)).toEqual([
    [
      ["Vía", "Ventajas", "Inconvenientes"],
      [
        "Oral",
        "1. Es la más fácil 2. No duele nada 3. Sale muy barata",
        "1. Es algo más lenta 2. No sirve siempre 3. A veces irrita",
      ],
      ["Tópica", "1. Va a su sitio 2. No pasa a la sangre", "1. Mancha la ropa 2. Dura poco"],
    ],
  ]);
});

test("una lista en cada celda es una sola fila, con rayas de pie o sin ellas", () => {
  const trozos = [
    renglon(107, ["Ventajas", 5], ["Inconvenientes", 135]),
    renglon(87, ["• Es más rápido que", 5], ["• Hay que instalarlo", 135]),
    renglon(75, ["el método de antes", 15], ["• No funciona con los", 135]),
    renglon(63, ["• Ocupa menos", 5], ["ficheros de la versión", 145]),
    renglon(51, ["• Sale barato", 5], ["más antigua", 145]),
  ].flat();
  const filas = [
    ["Ventajas", "Inconvenientes"],
    [
      "• Es más rápido que el método de antes • Ocupa menos • Sale barato",
      "• Hay que instalarlo • No funciona con los ficheros de la versión más antigua",
    ],
  ];
  expect(leer([120, 100, 40], trozos)).toEqual([filas]);
  const rayas = [
    ...[120, 100, 40].map((y) => ({ x: 0, fin: 260, abajo: y, arriba: y })),
    ...[0, 130, 260].map((x) => ({ x, fin: x, abajo: 40, arriba: 120 })),
  ];
  const leerConRayas = (escritos: ReturnType<typeof renglon>) => {
    const reja = conSusFilas(buscarRejas(rayas)[0]!, escritos);
    const lineas = lineasDePaginaPdf(ponerEnSuCelda(escritos, [reja]));
    return filasConRayas(reja, lineasDentro(reja, lineas));
  };
  expect(leerConRayas(trozos)).toEqual(filas);
  const cortas = [
    renglon(107, ["Procariota", 5], ["Eucariota", 135]),
    renglon(87, ["• Sin núcleo", 5], ["• Con núcleo", 135]),
    renglon(75, ["• Pequeña", 5], ["• Grande", 135]),
    renglon(63, ["• Con orgánulos", 135]),
  ];
  expect(leerConRayas(cortas.flat())?.[1], "una con más puntos que otra").toEqual([
    "• Sin núcleo • Pequeña",
    "• Con núcleo • Grande • Con orgánulos",
  ]);
});

test("en un ejercicio de unir columnas, cada pareja es una fila aunque las respuestas estén por escribir", () => {
  const nombres = renglon(107, ["Animal", 5], ["Sonido", 105], ["Respuesta", 205]);
  const animales = [87, 75, 63].map((y, i) => renglon(y, [["1. Perro", "2. Gato", "3. Vaca"][i]!, 5]));
  const sonidos = [87, 75, 63].map((y, i) => renglon(y, [["a) Miau", "b) Guau", "c) Muu"][i]!, 105]));
  const filas = (...suyos: readonly string[]) => [
    ["Animal", "Sonido", "Respuesta"],
    ["1. Perro", suyos[0], ""],
    ["2. Gato", suyos[1], ""],
    ["3. Vaca", suyos[2], ""],
  ];
  const unir = (cuantos: number) =>
    leer([120, 100, 55], nombres, ...animales.flatMap((animal, i) => [animal, i < cuantos ? sonidos[i]! : []]));
  expect(unir(3)).toEqual([filas("a) Miau", "b) Guau", "c) Muu")]);
  // La primera puede ir hecha, de ejemplo.
  expect(unir(1)).toEqual([filas("a) Miau", "", "")]);
});

test("el título pegado encima de una tabla con una sola raya, en otra letra, no es de su cabecera", () => {
  const titulo = renglon(125, ["Órdenes de pry", 0]).map((trozo) => ({ ...trozo, fontName: "negrita" }));
  const tabla = leer(
    [105],
    titulo,
    renglon(110, ["Orden", 0], ["Para qué", 100], ["Detalles", 180]),
    renglon(92, ["call", 0], ["Llama", 100], ["-", 180]),
    renglon(76, ["send", 0], ["Manda", 100], ["-", 180]),
  );
  expect(tabla[0]![0]).toEqual(["Orden", "Para qué", "Detalles"]);
});

test("tres tablas iguales de anchas, cada una con su raya, son tres, y la fila que sigue en todas sus celdas es una", () => {
  const enAlto = [0, 200, 400].flatMap((y) => [
    renglon(y + 110, ["Cambio", 0], ["Ley", 100], ["Se conserva", 180]),
    renglon(y + 92, ["Rotación", 0], ["Momento", 100], ["El angular", 180]),
    renglon(y + 76, ["Cambios de", 0], ["Principio de", 100], ["Movimiento del", 180]),
    renglon(y + 64, ["Galileo Galilei", 0], ["Relatividad", 100], ["centro de masas", 180]),
    renglon(y + 48, ["Traslación", 0], ["La energía de", 100], ["La energía", 180]),
    renglon(y + 36, ["siempre", 100]),
    renglon(y + 5, ["Un párrafo, que llega hasta donde acaba la tabla.", 0]),
  ]);
  const tablas = leer([105, 305, 505], ...enAlto);
  expect(tablas.map((filas) => filas!.length)).toEqual([4, 4, 4]);
  expect(tablas[0]![2]).toEqual([
    "Cambios de Galileo Galilei",
    "Principio de Relatividad",
    "Movimiento del centro de masas",
  ]);
});

test("una tabla estrecha con sus tres rayas lo es, y la primera fila sin nombre no se pega a la cabecera", () => {
  const rayas = [100, 80, 20].map((y) => ({ x: 0, fin: 49, abajo: y, arriba: y }));
  const filas = [
    ["n", "año"],
    ["", "1999"],
    ["M", "2000"],
    ["A", "2001"],
  ] as const;
  const renglones = filas.map(([n, valor], i) =>
    renglon([87, 66, 54, 42][i]!, ...(n ? [[n, 6] as const] : []), [valor, 23]),
  );
  expect(leerRayas(rayas, ...renglones)).toEqual([filas]);
});

test("un nombre a media altura vale para todas sus filas, aunque una frase de varios renglones también va centrada", () => {
  const cabecera = renglon(127, ["Clase", 0], ["Animal", 100], ["Vive en", 180]);
  const tabla = leer(
    [140, 120, 20],
    cabecera,
    renglon(107, ["Perro", 100], ["Tierra", 180]),
    renglon(91, ["Mamíferos", 0], ["Ballena", 100], ["Mar", 180]),
    renglon(75, ["Gato", 100], ["Tierra", 180]),
    renglon(59, ["Búho", 100], ["Bosque", 180]),
    renglon(51, ["Aves", 0]),
    renglon(43, ["Gaviota", 100], ["Costa", 180]),
    renglon(27, ["Peces", 0], ["Atún", 100], ["Mar", 180]),
  );
  expect(tabla[0]!.slice(1).map((fila) => fila.join(" "))).toEqual([
    "Mamíferos Perro Tierra",
    "Mamíferos Ballena Mar",
    "Mamíferos Gato Tierra",
    "Aves Búho Bosque",
    "Aves Gaviota Costa",
    "Peces Atún Mar",
  ]);
  const frase = [renglon(107, ["Vive en el", 180]), renglon(99, ["Atún", 0]), renglon(91, ["mar", 180])];
  expect(leer([140, 120, 80], renglon(127, ["Pez", 0], ["Dónde", 180]), ...frase)[0]).toHaveLength(2);
  // El segundo nombre está en medio de los tres últimos renglones, pero empieza su fila.
  const ordenes = [
    renglon(107, ["copy", 0], ["copia uno o", 180]),
    renglon(95, ["varios", 180]),
    renglon(83, ["info", 0], ["mira lo que", 180]),
    renglon(71, ["ocupan", 180]),
  ];
  expect(leer([140, 120, 64], renglon(127, ["Orden", 0], ["Qué hace", 180]), ...ordenes)[0]).toHaveLength(3);
});

test("las rayas que separan las filas de un nombre, y no llegan a él, dicen que vale para todas", () => {
  const raya = (y: number, x = 0) => ({ x, fin: 260, abajo: y, arriba: y });
  const filas = (desde: number, nombre: string, ...pruebas: string[]) => [
    ...pruebas.map((prueba, i) => renglon(desde - 20 * i, [prueba, 70], [`${desde + i}`, 200])),
    renglon(desde - 10 * (pruebas.length - 1), [nombre, 0]),
  ];
  const cuerpo = [...filas(86, "Sal", "disuelve", "conduce"), ...filas(46, "Agua", "hierve", "congela")];
  const rayas = [raya(120), raya(100), raya(80, 60), raya(60), raya(40, 60), raya(20)];
  const deDentro = [
    ["Sal", "disuelve", "86"],
    ["Sal", "conduce", "87"],
    ["Agua", "hierve", "46"],
    ["Agua", "congela", "47"],
  ];
  expect(leerRayas(rayas, renglon(107, ["Cosa", 0], ["Prueba", 70], ["Nota", 200]), ...cuerpo)).toEqual([
    [["Cosa", "Prueba", "Nota"], ...deDentro],
  ]);
  // «Prueba de laboratorio», encima de las dos primeras columnas.
  expect(leerRayas(rayas, renglon(107, ["Prueba de laboratorio", 10], ["Nota", 200]), ...cuerpo)).toEqual([
    [["Prueba de laboratorio", "", "Nota"], ...deDentro],
  ]);
});

test("una frase escrita una vez al lado de varias filas se lee entera, y no un renglón en cada una", () => {
  const tabla = leer(
    [140, 120, 40],
    renglon(127, ["Opción", 0], ["Valor", 70], ["Qué hace", 120]),
    renglon(107, ["AnchoC", 0], ["0", 70], ["Se usa sólo cuando se espe-", 120]),
    renglon(95, ["AltoC", 0], ["0", 70], ["cifica alguna medida menor", 120]),
    renglon(83, ["FondoC", 0], ["0", 70], ["que la de siempre.", 120]),
    renglon(63, ["ColorC", 0], ["1", 70], ["negro", 120]),
    renglon(51, ["LetraC", 0], ["1", 70], ["gris", 120]),
  );
  expect(tabla[0]!.slice(1)).toEqual([
    ["AnchoC", "0", "Se usa sólo cuando se espe\u00adcifica alguna medida menor que la de siempre."],
    ["AltoC", "0", ""],
    ["FondoC", "0", ""],
    ["ColorC", "1", "negro"],
    ["LetraC", "1", "gris"],
  ]);
});

test("una tabla en la que ningún nombre lleva nada a su altura se lee, aunque no tenga cabecera, y sus primeras filas no son una", () => {
  const deCorteza = [
    renglon(81, ["Órbita", 100], ["4", 180]),
    renglon(75, ["Corteza", 0]),
    renglon(69, ["Capa", 100], ["8", 180]),
  ];
  const tabla = leer(
    [120, 90, 60],
    renglon(111, ["Impar", 100], ["50", 180]),
    renglon(105, ["Núcleo", 0]),
    renglon(99, ["Par", 100], ["55", 180]),
    ...deCorteza,
  );
  expect(tabla[0]).toEqual([
    ["Núcleo", "Impar", "50"],
    ["Núcleo", "Par", "55"],
    ["Corteza", "Órbita", "4"],
    ["Corteza", "Capa", "8"],
  ]);
  const conUnidades = [
    renglon(111, ["Masa", 180]),
    renglon(105, ["Sitio", 0], ["Cuerpo", 100]),
    renglon(99, ["(kg)", 180]),
  ];
  expect(leer([120, 90, 60], ...conUnidades, ...deCorteza)[0]![0]).toEqual(["Sitio", "Cuerpo", "Masa (kg)"]);
  const enMayusculas = [
    renglon(111, ["NOMBRE", 100], ["MASA", 180]),
    renglon(105, ["SITIO", 0]),
    renglon(99, ["COMÚN", 100], ["TOTAL", 180]),
  ];
  expect(leer([120, 90, 60], ...enMayusculas, ...deCorteza)[0]![0]).toEqual(["SITIO", "NOMBRE COMÚN", "MASA TOTAL"]);
});

test("sin cabecera, las primeras filas de una rejilla tampoco son una si llevan una cifra debajo de otra", () => {
  const rayas = [
    ...[100, 60, 20].map((y) => ({ x: 0, fin: 105, abajo: y, arriba: y })),
    ...[0, 35, 75, 105].map((x) => ({ x, fin: x, abajo: 20, arriba: 100 })),
  ];
  const trozos = [
    renglon(87, ["Norte", 5], ["Burgos", 40], ["357", 85]),
    renglon(72, ["León", 40], ["448", 85]),
    renglon(47, ["Sur", 5], ["Cádiz", 40], ["1250", 80]),
    renglon(32, ["Huelva", 40], ["530", 85]),
  ].flat();
  const reja = conSusFilas(buscarRejas(rayas)[0]!, trozos);
  const lineas = lineasDePaginaPdf(ponerEnSuCelda(trozos, [reja]));
  expect(filasConRayas(reja, lineasDentro(reja, lineas))).toEqual([
    ["Norte", "Burgos", "357"],
    ["", "León", "448"],
    ["Sur", "Cádiz", "1250"],
    ["", "Huelva", "530"],
  ]);
});

test("sin raya entre ellas, las filas centradas en alto son tantas como sus nombres, y no una", () => {
  const filas = [
    renglon(87, ["Las plantas guardan", 80]),
    renglon(81, ["Luz", 0], ["Mucha", 190]),
    renglon(75, ["energía en azúcares", 80]),
    renglon(63, ["Agua", 0], ["La toma la raíz", 80]),
    renglon(51, ["El aire que entra va", 80]),
    renglon(45, ["Aire", 0], ["Poco", 190]),
    renglon(39, ["hasta cada hoja", 80]),
  ];
  const leida = [
    ["Qué", "Para qué", "Cuánto"],
    ["Luz", "Las plantas guardan energía en azúcares", "Mucha"],
    ["Agua", "La toma la raíz", ""],
    ["Aire", "El aire que entra va hasta cada hoja", "Poco"],
  ];
  const cabecera = renglon(107, ["Qué", 0], ["Para qué", 80], ["Cuánto", 190]);
  expect(leer([120, 100, 30], cabecera, ...filas)[0]).toEqual(leida);
});

test("una página web escribe sus fórmulas en letra mayor, y el texto de las demás celdas no son sus exponentes", () => {
  const deFormula = (y: number, str: string, x: number) => ({
    ...renglon(y, [str, x])[0]!,
    transform: [12, 0, 0, 12, x, y],
    cuerpo: 10,
  });
  const rayas = [120, 100, 0].flatMap((y) =>
    [0, 70, 180].map((x, i) => ({ x, fin: [70, 180, 260][i]!, abajo: y, arriba: y })),
  );
  const trozos = [
    ...renglon(107, ["Fase", 5], ["Tarea", 75], ["Da", 185]),
    ...renglon(87, ["Se hace la gráfica de", 75]),
    ...renglon(81, ["Análisis", 5]),
    deFormula(81, "n", 185),
    deFormula(75, "V", 75),
    ...renglon(75, ["con la corriente", 85]),
    ...renglon(57, ["Se ajusta una recta a", 75]),
    ...renglon(51, ["Análisis", 5]),
    deFormula(51, "N", 185),
    // Detrás de una letra inclinada, el exponente queda algo apartado.
    { ...renglon(55.5, ["2", 191.3])[0]!, width: 3.5, transform: [7, 0, 0, 7, 191.3, 55.5], cuerpo: 7 },
    ...renglon(45, ["la zona que conduce", 75]),
    ...renglon(27, ["Se escribe el informe", 75]),
    ...renglon(21, ["Final", 5], ["La nota", 185]),
    ...renglon(15, ["con lo que ha salido", 75]),
  ];
  const reja = conSusFilas(buscarRejas(ponerLasDePie(rayas, trozos))[0]!, trozos);
  expect(filasConRayas(reja, lineasDentro(reja, lineasDePaginaPdf(ponerEnSuCelda(trozos, [reja]))))).toEqual([
    ["Fase", "Tarea", "Da"],
    ["Análisis", "Se hace la gráfica de V con la corriente", "n"],
    ["Análisis", "Se ajusta una recta a la zona que conduce", "N^2"],
    ["Final", "Se escribe el informe con lo que ha salido", "La nota"],
  ]);
});

test("una columna centrada en alto es otra aunque a la altura de sus datos no haya nunca nada más", () => {
  const filas = [87, 57].flatMap((y, i) => [
    renglon(y, ["244,66 ±", 0], ["(2,4 ±", 150]),
    renglon(y - 6, [`${i + 1}`, 90]),
    renglon(y - 12, ["88,6", 0], ["0,9)", 150]),
  ]);
  const cabecera = [
    renglon(113, ["1.ª", 85]),
    renglon(107, ["Medida", 0], ["Resultado", 150]),
    renglon(101, ["cifra", 80]),
  ];
  expect(leer([124, 97, 30], ...cabecera, ...filas)).toEqual([
    [
      ["Medida", "1.ª cifra", "Resultado"],
      ["244,66 ± 88,6", "1", "(2,4 ± 0,9)"],
      ["244,66 ± 88,6", "2", "(2,4 ± 0,9)"],
    ],
  ]);
});

test("el nombre solo de la segunda columna, con su raya debajo, no es el título de la tabla", () => {
  const filas = [["Redes", "6"] as const, ["Derecho civil", "12"] as const];
  const tabla = leer(
    [140, 120, 100, 80],
    renglon(127, ["Créditos", 100]),
    ...filas.map(([nombre, creditos], i) => renglon(107 - 20 * i, [nombre, 0], [creditos, 100])),
  );
  expect(tabla).toEqual([[["", "Créditos"], ...filas]]);
});

test("a una fila de las que comparten nombre le puede faltar una celda", () => {
  const tabla = leer(
    [140, 120, 60],
    renglon(127, ["Grupo", 0], ["Media", 100], ["Moda", 180]),
    renglon(107, ["7,5", 100], ["8", 180]),
    renglon(101, ["Mañana", 0]),
    renglon(95, ["6,1", 100]),
    renglon(83, ["Tarde", 0], ["5,9", 100], ["6", 180]),
  );
  expect(tabla[0]!.slice(1)).toEqual([
    ["Mañana", "7,5", "8"],
    ["Mañana", "6,1", ""],
    ["Tarde", "5,9", "6"],
  ]);
});

test("el recreo que va en medio de todo el horario no es de la clase que tiene encima", () => {
  const [horario] = leer(
    [120, 100, 20],
    renglon(107, ["Hora", 0], ["Lunes", 60], ["Martes", 105], ["Jueves", 200]),
    renglon(87, ["8:30", 0], ["Lengua", 60], ["Física y química", 105], ["Historia III", 200]),
    renglon(71, ["RECREO", 0]).map((trozo) => situarEnMedio(trozo, 0, 260)),
    renglon(55, ["9:55", 0], ["Inglés", 60], ["Lengua", 105], ["Física", 200]),
    renglon(39, ["10:50", 0], ["Dibujo", 60], ["Latín", 105], ["Inglés", 200]),
  );
  expect(horario!.map((fila) => fila.join(" ").trim())).toEqual([
    "Hora Lunes Martes Jueves",
    "8:30 Lengua Física y química Historia III",
    "RECREO",
    "9:55 Inglés Lengua Física",
    "10:50 Dibujo Latín Inglés",
  ]);
});

test("la clase de dos horas de un horario está en las dos, y el recreo en todos los días", () => {
  const tabla = leer(
    [140, 120, 50],
    renglon(127, ["Hora", 0], ["Lunes", 60], ["Martes", 115], ["Jueves", 200]),
    renglon(107, ["8:30", 0], ["Lengua", 115], ["Física", 200]),
    renglon(101, ["Dibujo", 60]),
    renglon(95, ["9:25", 0], ["Inglés", 115], ["Latín", 200]),
    renglon(83, ["10:20", 0], ["Recreo", 115]).map((trozo, i) => (i === 1 ? situarEnMedio(trozo, 60, 230) : trozo)),
    renglon(71, ["11:15", 0], ["Latín", 60], ["Matemáticas", 115], ["Lengua", 200]),
    renglon(59, ["12:10", 0], ["Física", 60], ["Inglés", 115]),
  );
  expect(tabla[0]!.slice(1).map((fila) => fila.join(" "))).toEqual([
    "8:30 Dibujo Lengua Física",
    "9:25 Dibujo Inglés Latín",
    "10:20 Recreo Recreo Recreo",
    "11:15 Latín Matemáticas Lengua",
    "12:10 Física Inglés ",
  ]);
});

test("el título de unas filas, en medio de todas las columnas, se escribe una vez y al principio", () => {
  const tabla = leer(
    [140, 120, 100, 80, 60],
    renglon(127, ["Asignatura", 0], ["Créditos", 150], ["Clase", 220]),
    renglon(107, ["Derecho", 0], ["12", 150], ["Básica", 220]),
    renglon(87, ["Segundo curso", 0]).map((trozo) => situarEnMedio({ ...trozo, width: 50 }, 0, 260)),
    renglon(67, ["Penal", 0], ["18", 150], ["Optativa", 220]),
  );
  expect(tabla[0]![2]).toEqual(["Segundo curso", "", ""]);
});

test("dos filas con un solo nombre no se juntan en una, y una fecha que sigue debajo no son dos", () => {
  const grupos = leer(
    [140, 120, 60],
    renglon(127, ["Grupo", 0], ["Clase", 100], ["Ejemplo", 180]),
    renglon(107, ["Insectos", 100], ["Mantis", 180]),
    renglon(101, ["Invertebrados", 0]),
    renglon(95, ["Arácnidos", 100], ["Araña tigre", 180]),
    renglon(83, ["Peces", 0], ["Óseos", 100], ["Atún", 180]),
  );
  expect(grupos[0]!.slice(1).map((fila) => fila.join(" "))).toEqual([
    "Invertebrados Insectos Mantis",
    "Invertebrados Arácnidos Araña tigre",
    "Peces Óseos Atún",
  ]);
  const fechas = leer(
    [140, 120, 60],
    renglon(127, ["Fecha", 0], ["Qué pasó", 100]),
    renglon(107, ["17 de julio de", 0], ["Se subleva el ejército de la", 100]),
    renglon(95, ["1936", 0], ["Península", 100]),
    renglon(83, ["1 de abril", 0], ["Acaba la guerra", 100]),
  );
  expect(fechas[0]!.slice(1)).toEqual([
    ["17 de julio de 1936", "Se subleva el ejército de la Península"],
    ["1 de abril", "Acaba la guerra"],
  ]);
  const cuentas = leer(
    [140, 120, 60],
    renglon(127, ["Corrección", 0], ["Qué recoge", 80], ["Cuenta", 180]),
    renglon(107, ["Amortización", 0], ["pérdida diaria e", 80], ["(281) Usos", 180]),
    renglon(95, ["irreversible", 80], ["acumulados", 180]),
    renglon(83, ["Deterioro", 0], ["pérdida de valor", 80], ["(29x) Otras", 180]),
  );
  expect(cuentas[0]!.slice(1)).toEqual([
    ["Amortización", "pérdida diaria e irreversible", "(281) Usos acumulados"],
    ["Deterioro", "pérdida de valor", "(29x) Otras"],
  ]);
});

test("si una sola raya subraya dos grupos de la cabecera, cada uno vale para sus columnas", () => {
  const raya = (y: number, x = 0) => ({ x, fin: 260, abajo: y, arriba: y });
  const cabecera = [renglon(147, ["Antes", 85], ["Después", 182]), renglon(127, ["Media", 60], ["Moda", 110])];
  const filas = [107, 93].map((y) => renglon(y, ["Grupo A", 0], ["1", 60], ["2", 110], ["3", 160], ["4", 210]));
  const nombres = renglon(127, ["Curso", 0], ["Suma", 160], ["Resto", 210]);
  expect(leerRayas([raya(160), raya(140, 55), raya(120), raya(80)], ...cabecera, nombres, ...filas)[0]![0]).toEqual([
    "Curso",
    "Antes",
    "Antes",
    "Después",
    "Después",
  ]);
});

test("el nombre de un grupo, con su raya justo encima de los de sus columnas, no es el numerador de un quebrado", () => {
  const raya = (y: number, x = 0, fin = 260) => ({ x, fin, abajo: y, arriba: y });
  const tabla = leerRayas(
    [raya(160), raya(140, 60, 150), raya(120), raya(80)],
    renglon(147, ["Control (n = 20)", 65]),
    renglon(137, ["Variable", 0], ["Total", 200]),
    renglon(127, ["Media", 65], ["Error", 120]),
    ...[107, 93].map((y) => renglon(y, ["Peso", 0], ["71", 65], ["10", 120], ["81", 200])),
  );
  expect(tabla[0]!.slice(0, 2)).toEqual([
    ["Variable", "Control (n = 20)", "Control (n = 20)", "Total"],
    ["Variable", "Media", "Error", "Total"],
  ]);
});

test("la raya de un grupo, tan larga como los nombres de sus columnas, tampoco es la de un quebrado", () => {
  const raya = (y: number, x = 0, fin = 210) => ({ x, fin, abajo: y, arriba: y });
  const tabla = leerRayas(
    [raya(140), raya(119, 98, 207), raya(100), raya(60)],
    renglon(123, ["Después", 135]),
    renglon(107, ["Grupo", 0], ["Media", 100], ["Moda", 185]),
    ...[87, 73].map((y) => renglon(y, ["Peso", 0], ["71", 107], ["70", 190])),
  );
  expect(tabla[0]!.slice(0, 2)).toEqual([
    ["Grupo", "Después", "Después"],
    ["Grupo", "Media", "Moda"],
  ]);
});

test("sin raya debajo, el nombre de un grupo es de las columnas de las que está en medio, y el título de la tabla, de ninguna", () => {
  const tabla = (...encima: ReturnType<typeof renglon>[]) =>
    leerRayas(
      [{ x: 0, fin: 210, abajo: 100, arriba: 100 }],
      ...encima,
      renglon(107, ["Grupo", 0], ["Media", 60], ["Moda", 120], ["Total", 185]),
      ...[87, 73, 59].map((y) => renglon(y, ["Clase B", 0], ["71", 60], ["70", 120], ["9", 185])),
    )[0]!.slice(0, 2);
  const nombres = ["Grupo", "Media", "Moda", "Total"];
  const despues = renglon(121, ["Después", 82.5]);
  const titulo = renglon(136, ["Cuadro 1: Comparación", 52.5]);
  expect(tabla(titulo, despues)).toEqual([["Grupo", "Después", "Después", "Total"], nombres]);
  expect(tabla(renglon(121, ["Cuadro 1: Comparación", 52.5]))[0]).toEqual(nombres);
});

test("lo que baja de renglón en varias celdas a la vez, sin que cupiera en el de encima, es de la fila de su nombre", () => {
  const leerCon = (...deAbajo: readonly string[]) =>
    leer(
      [120, 100, 10],
      renglon(107, ["Programa", 0], ["Interfaz", 60], ["Alcance", 120], ["Gráficos", 190]),
      renglon(87, ["SPSS", 0], ["Consola", 60], ["Alcance", 120], ["Buenos", 190]),
      renglon(75, ...deAbajo.map((texto, i) => [texto, 60 * (i + 1)] as const)),
      renglon(63, ["Stata", 0], ["Consola", 60], ["Impacto", 120], ["Buenos", 190]),
      renglon(51, ...deAbajo.map((texto, i) => [texto, 60 * (i + 1)] as const)),
    )[0]?.slice(1);
  expect(leerCon("completa", "moderado")).toEqual([
    ["SPSS", "Consola completa", "Alcance moderado", "Buenos"],
    ["Stata", "Consola completa", "Impacto moderado", "Buenos"],
  ]);
  expect(leerCon("Ventana", "Completo"), "otra cosa de cada programa").toHaveLength(4);
});

test("el aire entre dos grupos de filas no junta las de cada uno, ni parte la tabla que sólo lleva raya en la cabecera", () => {
  const grupo = (y: number, nombre: string) => [
    renglon(y, [nombre, 0], ["0,01", 60], ["4638", 120]),
    renglon(y - 12, ["0,10", 60], ["8173", 120]),
    renglon(y - 24, ["0,50", 60], ["1088", 120]),
  ];
  const renglones = [
    renglon(107, ["Riesgo", 0], ["Parte", 60], ["Casos", 120]),
    ...grupo(87, "4,0"),
    ...grupo(39, "2,0"),
  ];
  const datos = ["4,0", "2,0"].flatMap((nombre) => [
    [nombre, "0,01", "4638"],
    ["", "0,10", "8173"],
    ["", "0,50", "1088"],
  ]);
  for (const alturas of [[120, 100, 10], [100]]) {
    expect(leer(alturas, ...renglones), `${alturas.length} rayas`).toEqual([[["Riesgo", "Parte", "Casos"], ...datos]]);
  }
});

test("el título de un grupo de filas pasa por encima de varias columnas, y la tabla sigue entera; una frase suelta, no", () => {
  const leerCon = (titulo: string, x: number) =>
    leer(
      [120, 100, 10],
      renglon(107, ["Media", 90], ["Total", 150]),
      renglon(87, [titulo, x]),
      renglon(75, ["Edad", 0], ["18,4", 90], ["120", 150]),
      renglon(63, ["Nota", 0], ["6,1", 90], ["118", 150]),
      renglon(51, ["Segundo curso, por la tarde", 0]),
      renglon(39, ["Edad", 0], ["22,9", 90], ["87", 150]),
    );
  const tabla = (titulo: string) => [
    [
      ["", "Media", "Total"],
      [titulo, "", ""],
      ["Edad", "18,4", "120"],
      ["Nota", "6,1", "118"],
      ["Segundo curso, por la tarde", "", ""],
      ["Edad", "22,9", "87"],
    ],
  ];
  expect(leerCon("Primer curso, por la mañana", 0)).toEqual(tabla("Primer curso, por la mañana"));
  expect(leerCon("Los del primer curso", 7.5), "en medio de las dos primeras").toEqual(tabla("Los del primer curso"));
  expect(leerCon("y los que no vinieron", 0)).toEqual([]);
});

test("la raya de dos píxeles que una web pone bajo la cabecera separa una tabla, y una banda de color no", () => {
  const tablasCon = (grosor: number) =>
    leerRayas(
      [{ x: 0, fin: 200, abajo: 100, arriba: 100 + grosor }],
      renglon(107, ["Media", 90], ["Total", 150]),
      renglon(87, ["Los del primer curso", 0]),
      renglon(75, ["Edad", 0], ["18,4", 90], ["120", 150]),
      renglon(63, ["Nota", 0], ["6,1", 90], ["118", 150]),
    ).length;
  expect([0, 1.5, 5].map(tablasCon)).toEqual([1, 1, 0]);
});

test("los puntos de una lista son de la celda en la que están, aunque empiecen debajo del nombre de su fila", () => {
  const tabla = leer(
    [120, 100, 10],
    renglon(107, ["Programa", 0], ["Lo que abre", 100]),
    renglon(87, ["Visor", 0]),
    renglon(75, ["• Fotos", 100]),
    renglon(63, ["• Dibujos", 100]),
    renglon(51, ["Editor", 0]),
    renglon(39, ["• Textos", 100]),
    renglon(27, ["• Tablas", 100]),
  );
  expect(tabla[0]?.slice(1)).toEqual([
    ["Visor", "• Fotos • Dibujos"],
    ["Editor", "• Textos • Tablas"],
  ]);
});

test("si la primera fila de una página es lo que faltaba de la anterior, la columna que no lleva nada en ella no se mezcla con otra", () => {
  const tablas = leer(
    [120, 100, 64, 28],
    renglon(107, ["variadas", 50], ["fiables", 125]),
    renglon(87, ["Fuentes", 0], ["Más de diez", 50], ["Más de dos", 125], ["Ninguna,", 200]),
    renglon(75, ["citadas", 0], ["y de hoy", 50], ["y de ayer,", 125], ["o falsas", 200]),
    renglon(67, ["o muy largas", 125]),
    renglon(51, ["Tiempo", 0], ["Se ajusta", 50], ["Se pasa", 125], ["Se pasa", 200]),
    renglon(39, ["al que hay", 50], ["un poco", 125]),
  );
  expect(tablas).toEqual([]);
});

test("las rayas de los totales de una cuenta no son los bordes de una tabla", () => {
  const partida = (y: number, nombre: string) => renglon(y, [nombre, 0], ["1.000", 235]);
  const cuenta = ["Ventas", "Compras", "MARGEN", "Sueldos", "BENEFICIO", "Impuestos", "NETO"];
  expect(leer([76, 49, 22], ...cuenta.map((nombre, i) => partida(93 - 13.5 * i, nombre)))).toEqual([]);
});

test("la raya que se pone encima de un total no impide leer su tabla, ni lo divide por él", () => {
  const renglones = [
    renglon(107, ["Producto", 0], ["Unidades", 110], ["Importe", 225]),
    renglon(87, ["Lápiz", 0], ["10", 140], ["5,00", 240]),
    renglon(74, ["Cuaderno", 0], ["3", 145], ["6,00", 240]),
    renglon(56, ["Total", 0], ["11,00", 235]),
  ];
  const tabla = [
    ["Producto", "Unidades", "Importe"],
    ["Lápiz", "10", "5,00"],
    ["Cuaderno", "3", "6,00"],
    ["Total", "", "11,00"],
  ];
  for (const x of [220, 235]) {
    const rayas = [120, 100, 50].map((y) => ({ x: 0, fin: 260, abajo: y, arriba: y }));
    expect(leerRayas([...rayas, { x, fin: 260, abajo: 69, arriba: 69 }], ...renglones), `desde ${x}`).toEqual([tabla]);
  }
});

test("el nombre entero de una variable empieza su fila, aunque lo de al lado parezca seguir", () => {
  const tabla = leer(
    [120, 100, 30],
    renglon(107, ["Clase", 0], ["Qué es", 130]),
    renglon(87, ["pila", 0], ["Como la de unos platos,", 130]),
    renglon(75, ["que se cogen por arriba", 130]),
    renglon(63, ["lista-doble", 0], ["Igual que una lista, doble", 130]),
    renglon(51, ["lista-de-asociaciones", 0], ["(sin hacer todavía)", 130]),
    renglon(39, ["cola", 0], ["El primero que llega sale", 130]),
  );
  expect(tabla[0]?.slice(2, 4)).toEqual([
    ["lista-doble", "Igual que una lista, doble"],
    ["lista-de-asociaciones", "(sin hacer todavía)"],
  ]);
});

test("la letra de una fórmula no sigue la frase de la fila de encima", () => {
  const pesos = renglon(87, ["Raíz de los pesos", 0], ["sqrtW", 100], ["W (Ecuación 2)", 160]);
  const desvio = renglon(75, ["Desvío", 0], ["offset", 100], ["o (Ecuación 2)", 160]);
  const [tabla] = leer([120, 100, 70], renglon(107, ["Nombre", 0], ["Código", 100], ["Letra", 160]), pesos, desvio);
  expect(tabla).toHaveLength(3);
});

test("en una tabla de fórmulas apretada, el quebrado de una fila no la junta con la siguiente", () => {
  const raya = (y: number, x = 0, fin = 260) => ({ x, fin, abajo: y, arriba: y });
  const fila = (y: number, nombre: string, arriba: string, abajo: string, x: number) => [
    renglon(y + 6.8, [arriba, 100 + x]),
    renglon(y, [nombre, 0], ["F(s)", 200]),
    renglon(y - 6.8, [abajo, 100]),
  ];
  const quebrados = [
    ...fila(84, "seno", "w", "s+w", 5),
    ...fila(65, "coseno", "s", "s+w", 5),
    ...fila(46, "salto", "1", "s", 0),
  ];
  const rayas = [raya(120), raya(100), raya(35), raya(86.5, 100, 115), raya(67.5, 100, 115), raya(48.5, 100, 105)];
  const cabecera = renglon(107, ["Función", 0], ["Transformada", 90], ["Letra", 200]);
  expect(leerRayas(rayas, cabecera, ...quebrados)[0]!.slice(1)).toEqual([
    ["seno", "w/(s+w)", "F(s)"],
    ["coseno", "s/(s+w)", "F(s)"],
    ["salto", "1/s", "F(s)"],
  ]);
  // El subíndice de lo de debajo queda a más de una letra del renglón, y cerca de la fila siguiente.
  const subindice = (y: number) => ({ ...renglon(y - 9.6, ["T", 115])[0]!, transform: [7, 0, 0, 7, 115, y - 9.6] });
  const conSubindices = [84, 65, 46].flatMap((y) => [...fila(y, `m${y}`, "1", "m+V", 5), [subindice(y)]]);
  const susRayas = [raya(120), raya(100), raya(30), ...[84, 65, 46].map((y) => raya(y + 2.5, 100, 120))];
  expect(
    leerRayas(susRayas, cabecera, ...conSubindices)[0]!
      .slice(1)
      .map((suya) => suya[1]),
  ).toEqual(Array<string>(3).fill("1/(m+V_T)"));
  // El de dentro de una raíz empieza donde acaba su signo, como la raya de ella.
  const raiz = (y: number) => ({
    ...renglon(y + 14, ["√", 95])[0]!,
    alto: { arriba: y + 16.5, abajo: y - 10 },
  });
  const raices = [84, 57].flatMap((y) => [[raiz(y)], ...fila(y, `fila ${y}`, "1-c", "s+w", 0)]);
  const suyas = [84, 57].flatMap((y) => [raya(y + 16.5, 100, 115), raya(y + 2.5, 100, 115)]);
  expect(
    leerRayas(
      [raya(125), raya(103), raya(40), ...suyas],
      renglon(110, ["Función", 0], ["Raíz", 90], ["Letra", 200]),
      ...raices,
    )[0]!.slice(1),
  ).toEqual([
    ["fila 84", "√((1-c)/(s+w))", "F(s)"],
    ["fila 57", "√((1-c)/(s+w))", "F(s)"],
  ]);
});

test("si no se sabe dónde acaba cada columna o empieza cada fila, las tres rayas no dicen nada", () => {
  const cabecera = renglon(107, ["Clase", 0], ["Orden", 130]);
  const listas = [87, 75, 63].map((y, i) => renglon(y, ...(i === 0 ? [["Aves", 0] as const] : []), ["Búho", 130]));
  expect(leer([120, 100, 0], cabecera, ...listas, renglon(51, ["Estrigiformes", 130]))).toEqual([]);
  const cruzada = renglon(75, ["Una frase que llega de un lado al otro", 0]);
  expect(leer([120, 100, 0], cabecera, renglon(87, ["Aves", 0], ["Búho", 130]), cruzada)).toEqual([]);
  // Lo escrito boca abajo entre dos rayas tampoco es una tabla, ni deja el documento sin leer.
  const delReves = [107, 87].map((y) => [{ str: "Solución", width: 40, transform: [-10, 0, 0, -10, 90, y] }]);
  expect(leer([120, 100, 70], ...delReves)).toEqual([]);
});

test("la raya de un quebrado no es otra de una tabla que sólo la lleva bajo la cabecera", () => {
  const rayas = [
    { x: 0, fin: 150, abajo: 100, arriba: 100 },
    { x: 5, fin: 10, abajo: 62.5, arriba: 62.5 },
  ];
  const ecuaciones = [
    renglon(107, ["Ecuación", 0], ["Solución", 90]),
    renglon(83, ["x+1=3", 0], ["x=2", 90]),
    renglon(67, ["x", 5]),
    renglon(60, ["=5", 15], ["x=10", 90]),
    renglon(53, ["2", 5]),
  ];
  expect(leerRayas(rayas, ...ecuaciones)[0]?.map((fila) => fila[1])).toEqual(["Solución", "x=2", "x=10"]);
  // Una fila con un quebrado va más separada que las demás, pero no lo que se ve entre ellas.
  const conQuebrado = (y: number) => [
    renglon(y + 7, ["x+1", 90]),
    renglon(y, ["n=3", 0], ["P=", 75]),
    renglon(y - 7, ["2", 95]),
  ];
  const barras = [62, 36].map((y) => ({ x: 90, fin: 105, abajo: y + 2.5, arriba: y + 2.5 }));
  const cabecera = [renglon(107, ["Orden", 0], ["Polinomio", 75]), renglon(88, ["n=1", 0], ["P=x", 75])];
  const polinomios = leerRayas([rayas[0]!, ...barras], ...cabecera, ...conQuebrado(62), ...conQuebrado(36));
  expect(polinomios[0]?.map((fila) => fila[1])).toEqual(["Polinomio", "P=x", "P= (x+1)/2", "P= (x+1)/2"]);
});

test("el párrafo pegado debajo de una tabla para rellenar no es de ella", () => {
  const cabecera = renglon(107, ["Ángulo", 0], ["Seno", 60], ["Coseno", 120], ["Tangente", 180]);
  const angulos = [87, 69, 51].map((y) => renglon(y, [`${y}°`, 0]));
  const parrafo = [
    renglon(35, ["2.", 5], ["Halla todos los ángulos de este ejercicio", 25]),
    renglon(21, ["que falten.", 25]),
  ];
  const filas = [87, 69, 51].map((y) => [`${y}°`, "", "", ""]);
  expect(leer([100], cabecera, ...angulos, ...parrafo)).toEqual([[["Ángulo", "Seno", "Coseno", "Tangente"], ...filas]]);
  // La raya de la cabecera de la página no es de ninguna tabla, aunque debajo haya un programa.
  const pagina = renglon(107, ["Manual", 110], ["155", 245]);
  const programa = [77, 65, 53].map((y) => renglon(y, ["{front | back}", 30]));
  const explicacion = [41, 29].map((y) => renglon(y, ["Elige lo que va delante de todo lo demás en el dibujo", 0]));
  expect(leer([100], pagina, ...programa, ...explicacion)).toEqual([]);
});

test("una palabra partida en dos no son dos columnas, aunque su mitad caiga donde empieza la de otra tabla", () => {
  const titulo = renglon(107, ["Grammar Defini", 0], ["tions", 70]);
  const reglas = [87, 75, 63].map((y) => renglon(y, ["rule: ...", 0], ["Una regla", 90]));
  const debajo = [20, 8, -4].map((y) => renglon(y, ["foo bar", 0], ["Las dos", 70]));
  expect(leer([100], titulo, ...reglas, ...debajo)).toEqual([]);
});

test("el título de unas filas va en medio de sus cifras, y una fila puede seguir a la vez en todas sus celdas", () => {
  const cifras = (y: number, nombre: string) => renglon(y, [nombre, 0], ["10", 120], ["20", 180], ["30", 240]);
  const tabla = leer(
    [120, 100, 40],
    renglon(107, ["Año", 0], ["2010", 115], ["2011", 175], ["2012", 235]),
    renglon(87, ["Matrícula, en miles de niños", 117]),
    cifras(75, "Primaria"),
    cifras(63, "Secundaria"),
    cifras(51, "Superior"),
  );
  expect(tabla[0]?.[1]).toEqual(["Matrícula, en miles de niños", "", "", ""]);
  expect(
    leer(
      [120, 100, 40],
      renglon(107, ["Variable", 0], ["Supuesto", 130]),
      renglon(87, ["Renta por persona en", 0], ["Crece cada año un 1 %", 130]),
      renglon(75, ["euros constantes", 0], ["con altibajos", 130]),
      renglon(63, ["Inflación", 0], ["Entre el 1 % y el 2 %", 130]),
      renglon(51, ["Paro de los menores de 20", 0], ["Baja hasta el 5 %", 130]),
    )[0]?.slice(1, 3),
  ).toEqual([
    ["Renta por persona en euros constantes", "Crece cada año un 1 % con altibajos"],
    ["Inflación", "Entre el 1 % y el 2 %"],
  ]);
});

test("el segundo renglón de un nombre es de su fila, aunque la de debajo, que sobresale, vaya casi tan junta", () => {
  const datos = (y: number, nombre: string, x: number) => renglon(y, [nombre, x], ["10", 120], ["20", 180]);
  const filas = [
    renglon(107, ["Pueblo", 0], ["Casas", 120], ["Años", 180]),
    datos(87, "Asiáticos", 5),
    datos(74, "Pueblos del Ártico", 5),
    renglon(64, ["Inuits", 7]),
    renglon(53, ["Ingresos", 0]),
    datos(40, "Bajos", 5),
  ];
  expect(leer([120, 100, 30], ...filas)[0]?.slice(2)).toEqual([
    ["Pueblos del Ártico Inuits", "10", "20"],
    ["Ingresos", "", ""],
    ["Bajos", "10", "20"],
  ]);
});

test("en una lista de vocabulario, «depender de» no sigue en la palabra de debajo", () => {
  const filas = [
    ["depend on", "depender de"],
    ["give up", "rendirse"],
    ["dream about", "soñar con"],
    ["cry", "llorar"],
  ] as const;
  const renglones = filas.map(([verbo, significa], i) => renglon(87 - 12 * i, [verbo, 0], [significa, 100]));
  const tabla = leer([120, 100, 40], renglon(107, ["Verbo", 0], ["Significado", 100]), ...renglones);
  expect(tabla[0]?.slice(1)).toEqual(filas);
});
