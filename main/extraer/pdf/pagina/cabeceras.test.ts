import { expect, test } from "vitest";
import { quitarCabeceras } from "./cabeceras.ts";
import { quitarRepetidas } from "./repetidas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { juntarPartidas, sigueEnOtra, subirNotas } from "../renglones/entrePaginas.ts";

const linea = (texto: string, y: number, x = 50): LineaDePdf => ({
  texto,
  tam: 10,
  x,
  fin: x + 5 * texto.length,
  y,
  alLado: false,
  paso: null,
});
const textos = (paginas: readonly (readonly LineaDePdf[])[]) =>
  paginas.map((lineas) => lineas.map(({ texto }) => texto).join(" / "));

test("una cabecera que lleva dentro el número de su página se lee una vez", () => {
  for (const conNumero of [
    (n: number) => `Examen – Pág. ${n}`,
    (n: number) => `Página ${n} - Examen de marzo`,
    (n: number) => `Manual de la radio ${n}`,
    (n: number) => `${n} Manual de la radio`,
    (n: number) => `Manual de la radio, Page ${n} of 11, Ana Gil`,
    (n: number) => `Tarea 2 - Página ${n} de 11`,
    (n: number) => `Tarea 2 - Página ${n}/11`,
    (n: number) => `${n} Filigrana, 2020`,
  ]) {
    const paginas = ["Uno.", "Dos.", "Tres.", "Cuatro."].map((texto, i) => [
      linea(texto, 700),
      linea(conNumero(i + 7), 30),
    ]);
    expect(textos(quitarCabeceras(paginas, 10))).toEqual([`Uno. / ${conNumero(7)}`, "Dos.", "Tres.", "Cuatro."]);
  }
});

test("el nombre que un manual lleva al margen del primer párrafo de una página no es su cabecera", () => {
  const nombres = ["casilla", "borde", "esquina"];
  const paginas = [
    nombres.map((nombre, i) => linea(nombre, 700 - 40 * i)),
    ...nombres.map((nombre, i) => [{ ...linea(nombre, 715), tam: 8, alMargen: 1 }, linea(`Texto ${"abc"[i]}.`, 700)]),
  ];
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(textos(paginas));
});

test("la última fila de una tabla de letras no es un pie, aunque casi todas sus celdas estén en las de otras páginas", () => {
  const paginas = ["Ș", "Ş", "Ť", "Ţ"].map((otra, i) => [
    linea(["Uno.", "Dos.", "Tres.", "Cuatro."][i]!, 700),
    ...["73 x49 I", `147 x93 ${otra}`, "184 xB8 ÿ", "221 xDD Ý"].map((celda, j) => linea(celda, 60, 50 + 100 * j)),
  ]);
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(textos(paginas));
});

test("el nombre y el número que cada página de un trabajo lleva en su esquina no cortan el texto", () => {
  const escribir = (cabeceras: readonly string[], x: number) =>
    textos(
      quitarCabeceras(
        cabeceras.map((cabecera, i) => [
          linea(cabecera, 750, x),
          ...(i === 0 ? [linea("Ana Gil", 720)] : []),
          linea(`Una frase bastante larga del trabajo de historia, que va de un lado a otro, ${"abc"[i]}.`, 700),
        ]),
        10,
      ),
    );
  expect(escribir(["Gil 1", "Gil 2", "Gil 3"], 425).join()).not.toContain("Gil 1");
  expect(escribir(["Gil 1", "Gil 2", "Gil 3"], 425).join()).not.toMatch(/Gil [23]/);
  // El título de cada ejercicio va en el otro lado.
  expect(escribir(["Ejercicio 1", "Ejercicio 2", "Ejercicio 3"], 50).join()).toMatch(
    /Ejercicio 1.*Ejercicio 2.*Ejercicio 3/,
  );
});

test("el número que sólo lleva al pie la primera página, en medio, no se lee", () => {
  const texto = "Una frase bastante larga del trabajo de historia, que va de un lado a otro";
  const leer = (numero: LineaDePdf) =>
    textos(quitarCabeceras([[linea(texto, 700), numero], [linea(texto, 700)], [linea(texto, 690)]], 10))[0];
  expect(leer(linea("1", 30, 232.5))).toBe(texto);
  expect([leer(linea("1", 30, 60)), leer(linea("4", 30, 232.5))]).toEqual([`${texto} / 1`, `${texto} / 4`]);
});

test("al lado de una cabecera, el título que sólo llevan las páginas impares tampoco se lee otra vez", () => {
  const paginas = ["Uno.", "Dos.", "Tres."].map((texto, i) => [
    linea("Lo más destacado de la encuesta", 730),
    ...(i === 1 ? [] : [{ ...linea("RESUMEN", 730, 400), tam: 19 }]),
    linea(texto, 700),
  ]);
  expect(textos(quitarCabeceras(paginas, 10)).slice(1)).toEqual(["Dos.", "Tres."]);
});

test("el número que toca un título demasiado largo no impide conocer la cabecera, y el que no cuenta las páginas es suyo", () => {
  const leer = (...cabeceras: readonly string[]) =>
    textos(
      quitarCabeceras(
        cabeceras.map((cabecera, i) => [linea(cabecera, 730), linea(`Texto ${"abcdef"[i]}.`, 700)]),
        10,
      ),
    );
  const [capitulo, apartado] = ["CAPÍTULO 3. REACCIONES DE LOS ÁCIDOS", "3.1. DISOLUCIONES EN AGUA DESTILADA"];
  const corridas = [`46${capitulo}`, `${apartado}47`, `48${capitulo}`, `${apartado}49`, `50${capitulo}`];
  expect(leer(...corridas, `${apartado}51`).slice(2)).toEqual(["Texto c.", "Texto d.", "Texto e.", "Texto f."]);
  expect(leer("Examen de junio de EBAU2020", "Examen de junio de EBAU2022")[1]).toContain("EBAU2022");
});

test("una cabecera es lo único que hay a su altura, aunque falte en casi la mitad de las páginas", () => {
  const leer = (enLasDemas: string, tam = 10) =>
    textos(
      quitarCabeceras(
        Array.from({ length: 12 }, (_, i) => [
          ...(i % 5 < 2
            ? [{ ...linea("Manual de la radio 0.0", 800), tam }]
            : enLasDemas
              ? [linea(`${enLasDemas} ${i}.`, 800)]
              : []),
          linea(`Texto ${"abcdefghijkl"[i]}.`, 700 - i),
        ]),
        10,
      ),
    ).filter((pagina) => pagina.startsWith("Manual")).length;
  expect([leer(""), leer("Aquí sigue la frase"), leer("", 14)]).toEqual([1, 6, 6]);
});

test("«CAPÍTULO», encima de su número en grande, no es una cabecera aunque empiece varias páginas", () => {
  const paginas = ["UNO", "DOS", "TRES", "CUATRO"].map((numero, i) => [
    linea("CAPÍTULO", 750),
    { ...linea(numero, 730), tam: 14 },
    linea(`Texto ${"abcd"[i]}.`, 600 - i),
  ]);
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(textos(paginas));
});

test("una cabecera de dos renglones se lee una vez, y lo que sólo encabeza unas cuantas páginas está en todas", () => {
  const conCabecera = (cuantas: number, segundo = 788) =>
    ["Uno.", "Dos.", "Tres.", "Cuatro.", "Cinco.", "Seis."].map((texto, i) => [
      ...(i < cuantas ? [linea("Ingeniería del Software:", 800), linea("Práctica 1", segundo)] : []),
      linea(texto, 700 - i),
    ]);
  for (const segundo of [788, 781]) {
    const paginas = quitarCabeceras(conCabecera(5, segundo), 10);
    expect(textos(paginas).slice(1)).toEqual(["Dos.", "Tres.", "Cuatro.", "Cinco.", "Seis."]);
  }
  const deExamen = ["Uno.", "Dos.", "Tres."].map((texto, i) => [
    ...["IES Las Salinas", "Física", "2.º B"].map((uno, j) => linea(uno, 800, 50 + 200 * j)),
    ...["Examen final", "Junio"].map((uno, j) => linea(uno, 788, 50 + 400 * j)),
    linea(texto, 700 - i),
  ]);
  expect(textos(quitarCabeceras(deExamen, 10)).slice(1)).toEqual(["Dos.", "Tres."]);
  expect(textos(quitarCabeceras(conCabecera(3), 10))[2]).toBe("Ingeniería del Software: / Práctica 1 / Tres.");
  // Si además lleva el número de la página, puede faltar en la portada, el índice y los anexos.
  const conNumero = ["Portada", "Índice", "Uno.", "Dos.", "Tres.", "Cuatro.", "Anexo", "Fin."].map((texto, i) => [
    linea(texto, 700 - i),
    ...(i > 1 && i < 6
      ? [linea("Informe", 54), linea(`${i + 1}`, 54, 500), linea("Las aves del Ebro", 42), linea("Zaragoza", 30)]
      : []),
  ]);
  expect(textos(quitarCabeceras(conNumero, 10)).slice(2, 5)).toEqual([
    "Uno. / Informe / Las aves del Ebro / Zaragoza",
    "Dos.",
    "Tres.",
  ]);
});

test("el capítulo y el apartado que van en pequeño con el número de la página se leen una vez, y una nota repetida, siempre", () => {
  const leer = (...apartados: readonly string[]) =>
    textos(
      quitarCabeceras(
        apartados.map((apartado, i) => [
          linea(`Texto ${"abcd"[i]}.`, 700 - i),
          { ...linea("Las aves", 42), tam: 8 },
          linea(`${i + 17}`, 36, 500),
          { ...linea(apartado, 30), tam: 8 },
        ]),
        10,
      ),
    );
  expect(leer("Los patos", "Los patos", "Las garzas", "Las garzas")).toEqual([
    "Texto a. / Las aves / Los patos",
    "Texto b.",
    "Texto c. / Las garzas",
    "Texto d.",
  ]);
  expect(leer("Véase Gil.", "Las garzas", "Las grullas", "Véase Gil.")[3]).toBe("Texto d. / Véase Gil.");
});

test("el número con sus rayas, «- 10 -», no se lee aunque esté encima y debajo de cada página", () => {
  const paginas = ["Uno.", "Dos.", "Tres."].map((texto, i) => {
    const numero = `- ${i + 10} -`;
    return [linea(numero, 800), linea(texto, 700), linea(numero, 30)];
  });
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(["Uno.", "Dos.", "Tres."]);
});

test("el título que abre una página no se pierde porque su pie lo repita en letra menor", () => {
  const titulos = ["Los acentos", "Las comillas", "Los guiones"];
  const paginas = titulos.map((titulo, i) => [
    linea(`1.${i + 1}: ${titulo}`, 800),
    linea(`Se explica ${"abc"[i]}.`, 700),
    { ...linea(titulo, 30), tam: 8 },
  ]);
  expect(textos(quitarCabeceras(paginas, 10)).map((texto) => texto.split(" / ")[0])).toEqual(
    titulos.map((titulo, i) => `1.${i + 1}: ${titulo}`),
  );
});

test("lo escrito de lado en el margen de todas las páginas se lee una vez, y lo de una tabla, en cada una", () => {
  const leer = (x: number) =>
    textos(
      quitarRepetidas(
        ["Uno.", "Dos.", "Tres."].map((texto, i) => [
          linea(texto, 700 - i),
          { ...linea("Revista de Física, mayo de 2025", 500, x), fin: x + 8 },
          linea(`Sigue el texto ${"abc"[i]}`, 400 - i),
        ]),
        10,
      ),
    ).filter((texto) => texto.includes("Revista")).length;
  expect([leer(20), leer(60)]).toEqual([1, 3]);
  // En dos páginas no se sabe que se repite, pero tampoco corta la frase que pasa de una a otra.
  const revista = (n: number) => ({ ...linea(`Revista de Física, ${n}`, 500, 20), fin: 28 });
  const paginas = [[linea("La luz va más deprisa que", 700)], [revista(2), linea("el sonido.", 700)]];
  expect(textos(quitarRepetidas(paginas, 10))).toEqual([
    "Revista de Física, 2 / La luz va más deprisa que",
    "el sonido.",
  ]);
});

test("un título que lleva el año está en todas las páginas, y el de cada ejercicio, en la suya", () => {
  const leer = (titulo: (n: number) => string) =>
    textos(
      quitarCabeceras(
        [1, 2, 3, 4].map((n) => [linea(titulo(n), 730), linea(`Texto ${"abcd"[n - 1]}.`, 700)]),
        10,
      ),
    );
  expect(leer(() => "Examen de junio 2023").slice(1)).toEqual(["Texto b.", "Texto c.", "Texto d."]);
  for (const [titulo, primero] of [
    ["Ejercicio resuelto", 1],
    ["Examen de junio", 2020],
    ["Nota del alumno:", 5],
  ] as const) {
    expect(leer((n) => `${titulo} ${n - 1 + primero}`)[3]).toBe(`${titulo} ${primero + 3} / Texto d.`);
  }
});

test("lo que manda hacer cada página de un examen, y el nombre de un apartado que ya hubo páginas antes, no son una cabecera", () => {
  const leer = (...titulos: readonly LineaDePdf[]) =>
    textos(
      quitarCabeceras(
        titulos.map((titulo, i) => [titulo, linea(`Texto ${"abc"[i]}.`, 700)]),
        10,
      ),
    ).at(-1);
  const orden = linea("Completa las frases con su verbo:", 730);
  expect(leer(orden, { ...orden })).toContain("Completa");
  const apartado = linea("Ejercicios", 730);
  expect(leer({ ...apartado, tam: 18 }, linea("Otra cosa", 730), apartado)).toBe("Ejercicios / Texto c.");
});

test("en las versiones de un examen no se pierde la pregunta que abre una página, aunque ya esté en otra", () => {
  const preguntas = [
    "Nombra tres ríos que pasen por Extremadura.",
    "Completa: «El Guadiana nace en ____ y desemboca en Ayamonte»",
    "Sitúa en el mapa las sierras de la Meseta",
    "Explica qué es una cuenca hidrográfica:",
    "Di qué provincias atraviesa el Duero",
    "Escribe los afluentes del Tajo por su derecha",
  ];
  // Cada versión empieza por otra y ocupa dos páginas; la cuarta y la quinta son como la primera.
  const paginas = [0, 2, 4, 0, 0].flatMap((primera) => {
    const suyas = [...preguntas.slice(primera), ...preguntas.slice(0, primera)];
    return [0, 3].map((desde) => [
      ...(desde === 0 ? [linea("Examen de los ríos de España", 750)] : []),
      ...suyas
        .slice(desde, desde + 3)
        .map((pregunta, i) => linea(`${desde + i + 1}. ${pregunta}`, (desde === 0 ? 700 : 750) - 40 * i)),
    ]);
  });
  const leidas = textos(quitarCabeceras(paginas, 10));
  expect(leidas.map((texto) => texto.replace("Examen de los ríos de España / ", ""))).toEqual(
    textos(paginas).map((texto) => texto.replace("Examen de los ríos de España / ", "")),
  );
});

test("las versiones de un examen no conservan sus números de página, ni un texto de relleno sus cabeceras", () => {
  const lugares = ["el río que pasa por Mérida", "la sierra de Gata", "el pantano de la Serena"];
  const paginas = (escribir: (lugar: string, i: number) => string, cabecera?: (pagina: number) => string) =>
    Array.from({ length: 8 }, (_, pagina) => [
      ...(cabecera ? [linea(cabecera(pagina), 750)] : []),
      ...lugares.map((_, i) => linea(escribir(lugares[(pagina + i) % 3]!, i), 600 - 40 * i)),
      linea(`${(pagina % 4) + 1}`, 40),
    ]);
  const examen = paginas((lugar, i) => `${i + 1}. Di cómo es ${lugar}.`);
  expect(textos(quitarCabeceras(examen, 10))).toEqual(textos(examen.map((lineas) => lineas.slice(0, -1))));
  const relleno = paginas(
    (lugar) => `Se dice que es grande ${lugar}.`,
    (pagina) => (pagina < 4 ? "Los ríos" : "Los pueblos"),
  );
  expect(textos(quitarCabeceras(relleno, 10))).toEqual(
    textos(relleno.map((lineas, pagina) => lineas.slice(pagina % 4 === 0 ? 0 : 1, -1))),
  );
});

test("lo que unas diapositivas llevan dicho no se lee en cada una, y unos porcentajes cualesquiera, sí", () => {
  const paginas = (cuentas: readonly string[]) =>
    cuentas.map((cuenta, i) => [
      linea(cuenta, 750, 100 + 50 * i),
      linea(`El agua del pantano ${"abcd"[i]}.`, 600),
      linea(`Se mide ${["al alba", "de día", "de noche", "siempre"][i]}.`, 580),
    ]);
  const dicho = paginas(["25%", "50%", "75%", "100%"]);
  expect(textos(quitarCabeceras(dicho, 10))).toEqual(textos(dicho.map((lineas) => lineas.slice(1))));
  const agua = paginas(["25%", "80%", "75%", "100%"]);
  expect(textos(quitarCabeceras(agua, 10))).toEqual(textos(agua));
});

test("el pie de la tabla que abre su página se lee, aunque se llame como el título que la precede", () => {
  const paginas = [
    [{ ...linea("3. Embalses", 700), tam: 14 }, linea("Los hay grandes.", 650)],
    [linea("Cuadro 1: Embalses", 740), linea("La Serena", 700), linea("Orellana", 688)],
  ];
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(textos(paginas));
});

test("el número de la página que va encima del pie tampoco se lee", () => {
  const paginas = ["Llueve en la sierra.", "Nieva en el puerto.", "Hiela en el valle."].map((texto, i) => [
    linea(texto, 600 - 50 * i),
    linea(`${i + 1} de 3`, 48),
    linea("Instituto de las Nubes de Cáceres", 23),
  ]);
  expect(textos(quitarCabeceras(paginas, 10))).toEqual([
    "Llueve en la sierra. / Instituto de las Nubes de Cáceres",
    "Nieva en el puerto.",
    "Hiela en el valle.",
  ]);
});

test("los títulos numerados de unas diapositivas seguidas no son una cabecera con su número de página", () => {
  const paginas = ["Uno.", "Dos.", "Tres.", "Cuatro."].map((texto, i) => [
    { ...linea(`Probabilidad - ${i + 1}`, 700), tam: 20 },
    linea(texto, 600),
    linea(`Ejercicio - ${i + 1}`, 500),
    linea(`Ana Gil ${i + 1} / 17`, 30),
  ]);
  expect(textos(quitarCabeceras(paginas, 10)).slice(1)).toEqual(
    ["Dos.", "Tres.", "Cuatro."].map((texto, i) => `Probabilidad - ${i + 2} / ${texto} / Ejercicio - ${i + 2}`),
  );
});

test("el título de unas diapositivas seguidas es el de cada una, y el que llevan casi todas es su cabecera", () => {
  const diapositivas = (...titulos: readonly string[]) =>
    titulos.map((titulo, i) => [{ ...linea(titulo, 700), tam: 20 }, linea(`Punto ${"abcdefgh"[i]}.`, 600)]);
  const seguidas = diapositivas("Mitosis", "Meiosis", "Meiosis", "Meiosis", "ADN", "ARN", "Genes");
  expect(textos(quitarCabeceras(seguidas, 10)).slice(1, 4)).toEqual(
    ["b", "c", "d"].map((n) => `Meiosis / Punto ${n}.`),
  );
  // Con muchas tablas en pequeño, la de un informe parece grande, pero no más que su texto.
  const informe = Array.from({ length: 10 }, (_, i) => [
    { ...linea(i % 2 ? `${i + 1}` : "Memoria", 800), tam: 11 },
    ...[1, 2, 3, 4].map((n) => ({ ...linea(`Texto ${"abcdefghij"[i]} ${n}.`, 700 - 15 * n), tam: 12 })),
  ]);
  expect(textos(quitarCabeceras(informe, 10)).filter((texto) => texto.startsWith("Memoria"))).toHaveLength(1);
  const todas = diapositivas(...Array<string>(6).fill("Biología"));
  expect(textos(quitarCabeceras(todas, 10)).slice(1, 3)).toEqual(["Punto b.", "Punto c."]);
});

test("el número de unas diapositivas se quita aunque las que abren un apartado no cuenten, y las cifras de una tabla no", () => {
  const paginas = (...pies: readonly string[]) =>
    pies.map((pie, i) => [linea(`Renglón ${i}.`, 42), linea(pie, 30, 300)]);
  const sinPie = ["Renglón 0.", "Renglón 1.", "Renglón 2.", "Renglón 3.", "Renglón 4."];
  expect(textos(quitarCabeceras(paginas("0", "1", "1", "2", "3"), 10))).toEqual(sinPie);
  const conNombre = paginas(...[1, 2, 2, 2, 3].map((n) => `Slide ${n} of 3`));
  expect(textos(quitarCabeceras(conNombre, 10))).toEqual(sinPie);
  expect(textos(quitarCabeceras(paginas("1", "0", "2", "1", "5"), 10))[3]).toBe("Renglón 3. / 1");
});

test("el número de una página se conoce por estar donde los demás aunque el texto llegue hasta él", () => {
  const paginas = ["Uno", "Dos", "Tres", "y Cuatro", "y Cinco"].map((texto, i) => [
    linea(texto, i === 2 ? 42 : 90),
    linea(`${i + 3}`, 30, 300),
  ]);
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(["Uno", "Dos", "Tres", "y Cuatro", "y Cinco"]);
  // La última cifra de una columna puede caer en otro sitio de otra página.
  const conDatos = paginas.map((lineas, i) => (i === 2 ? [lineas[0]!, linea("5", 33, 300)] : lineas));
  expect(textos(quitarCabeceras(conDatos, 10))[2]).toBe("Tres / 5");
});

test("en dos páginas, el número de encima se quita, aunque cambie de lado, y el de dos preguntas no", () => {
  const leer = (...sitios: readonly number[]) =>
    textos(
      quitarCabeceras(
        sitios.map((x, i) => [linea(`${i + 1}`, 740, x), linea(`Texto ${"ab"[i]}.`, 700)]),
        10,
      ),
    );
  expect(leer(500, 50)).toEqual(["Texto a.", "Texto b."]);
  expect(leer(50, 50)).toEqual(["1 / Texto a.", "2 / Texto b."]);
});

test("el número que cuenta las páginas de cada capítulo no parte las frases, y un marcador al pie de una se queda", () => {
  const leer = (pies: readonly string[]) =>
    textos(
      quitarCabeceras(
        pies.map((pie, i) => [linea(`Texto ${"abcde"[i]}`, 700), linea(pie, 30)]),
        10,
      ),
    );
  expect(leer(["1-1", "1-2", "1-3", "2-1", "A-1"])).toEqual(["Texto a", "Texto b", "Texto c", "Texto d", "Texto e"]);
  expect(leer(["2-1", "3-0", "1-1", "Fin."])[2]).toBe("Texto c / 1-1");
});

test("el número de página de Word, con las letras separadas, no se cuela en el texto aunque lo toque", () => {
  const conSuPie = (...pies: readonly string[]) =>
    textos(
      quitarCabeceras(
        pies.map((pie, i) => [linea(`Renglón ${i}.`, 42), linea(pie, 30)]),
        10,
      ),
    );
  const pies = ["1 | P á g i n a", "2 | P á g i n a", "3 | P á gina", "Página | 4", "- Página 5 de 5 -"];
  expect(conSuPie(...pies)).toEqual([0, 1, 2, 3, 4].map((n) => `Renglón ${n}.`));
  // En otras lenguas; y la «Hoja 1» de unos ejercicios es su título.
  expect(conSuPie("Pàgina 1 de 4", "Páxina 2 de 4", "Hoja 3 de 4", "Page 4 sur 4")).toEqual(
    [0, 1, 2, 3].map((n) => `Renglón ${n}.`),
  );
  expect(conSuPie("Hoja 1")).toEqual(["Renglón 0. / Hoja 1"]);
  // En un documento corto, la portada puede no contar.
  const conPortada = [0, 1, 2].map((n) => [linea(`Renglón ${n}.`, 700), ...(n > 0 ? [linea(`${n}`, 30)] : [])]);
  expect(textos(quitarCabeceras(conPortada, 10))).toEqual(["Renglón 0.", "Renglón 1.", "Renglón 2."]);
  // El pie de una figura puede bajar casi hasta él.
  const conFigura = [1, 2, 3].map((n) => [linea("Figura.", n === 1 ? 43 : 90), linea(`${n}`, 30)]);
  expect(textos(quitarCabeceras(conFigura, 10))).toEqual(Array(3).fill("Figura."));
});

test("en un trabajo corto, la cabecera se conoce por ser una frase, o el título que se leyó en grande", () => {
  const frase = linea("Calidad del software • Mayo de 2019", 800);
  const [uno, dos] = [linea("Uno.", 700), linea("Dos.", 700)];
  expect(textos(quitarCabeceras([[linea("Portada", 700)], [frase, uno], [{ ...frase }, dos]], 10)).at(-1)).toBe("Dos.");
  for (const trozos of [
    ["IES Las Salinas", "Física", "Curso 2024/25"],
    ["Química", "EBAU 2018, extraordinaria"],
  ]) {
    const enTrozos = () => trozos.map((suyo, i) => linea(suyo, 800, 50 + 200 * i));
    const paginas = quitarCabeceras(
      [
        [...enTrozos(), uno],
        [...enTrozos(), dos],
      ],
      10,
    );
    expect(textos(paginas)[1]).toBe("Dos.");
  }
  const deMargenAMargen = (izquierda: string, derecha: string) => {
    const largo = linea("Una función tiene un solo valor para cada número.", 700);
    const deUna = (final: string) => [linea(izquierda, 800), linea(final, 800, largo.fin - 5 * derecha.length), largo];
    return textos(quitarCabeceras([deUna(derecha), deUna(`\ufdd0${derecha}\ufdd1`)], 10))[1];
  };
  expect(deMargenAMargen("Funciones", "A. N. L.")).toMatch(/^Una/);
  expect(deMargenAMargen("Nombre:", "Nota:")).toMatch(/^Nombre/);
  const titulo = [
    { ...linea("Funciones", 600), tam: 24 },
    { ...linea("recursivas", 570), tam: 24 },
  ];
  expect(textos(quitarCabeceras([titulo, [linea("Funciones recursivas", 800), dos]], 10)).at(-1)).toBe("Dos.");
  // Con el número de la página al lado, y algo mayor que la letra de sus programas.
  const conSuNumero = [linea("Tema 2. Funciones recursivas", 800), linea("14", 800, 500)].map((una) => ({
    ...una,
    tam: 11,
  }));
  expect(textos(quitarCabeceras([titulo, [...conSuNumero, dos]], 10)).at(-1)).toBe("Dos.");
  const enDosRenglones = [linea("Funciones recur-", 800), linea("sivas", 788), dos];
  expect(textos(quitarCabeceras([titulo, enDosRenglones], 10)).at(-1)).toBe("Dos.");
});

test("la cabecera que empieza en la segunda página no corta la frase que viene de la primera", () => {
  const cabecera = "Universidad de Granada, prólogo";
  const leer = (final: string) =>
    textos(
      quitarCabeceras(
        [
          [linea("Prólogo", 700), linea(final, 650)],
          [linea(cabecera, 730), linea("lejos de la verdad.", 700), linea("Otra cosa.", 688)],
          [linea(cabecera, 730), linea("Y otra.", 700)],
        ],
        10,
      ),
    );
  expect(leer("Nada más")).toEqual([`${cabecera} / Prólogo / Nada más`, "lejos de la verdad. / Otra cosa.", "Y otra."]);
  expect(leer("x = f(t)")[1]).toBe("lejos de la verdad. / Otra cosa.");
  expect(leer("Nada más.")[1]).toBe(`${cabecera} / lejos de la verdad. / Otra cosa.`);
});

test("las cabeceras de un artículo corto, en letra menor, no cortan sus frases aunque cambien de una página a otra", () => {
  const pequena = (texto: string, x: number) => ({ ...linea(texto, 750, x), tam: 8 });
  const pagina = (cabecera: readonly string[], ...columnas: readonly string[]) => {
    // La de la derecha se lee con su columna.
    const escritas = columnas.map((texto, i) => [pequena(cabecera[i]!, 50 + 250 * i), linea(texto, 700, 50 + 250 * i)]);
    return escritas.flat();
  };
  const paginas = [
    [linea("Óxido nítrico", 700), linea("Una frase a me-", 650)],
    pagina(["Gil", "Revista"], "dias, y la de los", "hongos que se comen."),
    pagina(["Marzo", "Junio"], "Otra.", "Y otra."),
    pagina(["Gil", "Revista"], "Más.", "Y más."),
  ];
  expect(textos(quitarCabeceras(paginas, 10))).toEqual([
    "Gil Revista / Óxido nítrico / Una frase a me-",
    "dias, y la de los / hongos que se comen.",
    "Marzo / Junio / Otra. / Y otra.",
    "Más. / Y más.",
  ]);
  // A otra altura en cada página, es lo que dice un dibujo.
  const sueltas = paginas.map((lineas, i) => lineas.map((una) => (una.tam === 8 ? { ...una, y: 750 + 5 * i } : una)));
  expect(textos(quitarCabeceras(sueltas, 10)).at(-1)).toBe("Gil / Más. / Revista / Y más.");
});

test("ni la cabecera ni el pie caen entre dos puntos de una lista, y el de unas diapositivas no se lee aunque las cuente", () => {
  const pie = "Ana Gil, las nubes del verano";
  const leer = (...puntos: readonly string[]) =>
    textos(
      quitarCabeceras(
        [...puntos, "Otra.", "Más."].map((punto) => [linea(punto, 700), linea(pie, 30)]),
        10,
      ),
    );
  expect(leer("4. Los cirros", "5. Los estratos")[0]).toBe(`${pie} / 4. Los cirros`);
  expect(leer("4. Los cirros", "1. Los estratos")[0]).toBe(`4. Los cirros / ${pie}`);
  const diapositivas = [1, 2, 2, 3, 3, 3, 4].map((cual, i) => [
    linea(`Punto ${"abcdefg"[i]}.`, 700),
    { ...linea(`Ana Gil | Las nubes | ${cual}/4`, 30), tam: 6 },
  ]);
  expect(textos(quitarCabeceras(diapositivas, 10)).join()).not.toMatch(/[2-4]\/4/);
});

test("el pie que empieza en una página cualquiera tampoco corta su frase, aunque siga por un nombre", () => {
  const pie = "Revista de Biología";
  const frase = "Hay muchas células distintas, pero casi todas usan";
  const paginas = ["Primero.", "Segundo.", frase, "ADN para guardar lo suyo.", "Otro.", "Y otro."].map((texto, i) => [
    linea(texto, 700),
    ...(i > 1 ? [linea(pie, 30)] : []),
  ]);
  expect(textos(quitarCabeceras(paginas, 10)).slice(2, 4)).toEqual([`${pie} / ${frase}`, "ADN para guardar lo suyo."]);
});

test("la cabecera con un título que en su sitio ocupa dos renglones también se quita", () => {
  const titulos = ["Cómo se divide una célula", "Qué hacen los ribosomas", "Dónde está el núcleo"];
  const enGrande = (texto: string, y: number) => ({ ...linea(texto, y), tam: 20 });
  const paginas = titulos.map((titulo, i) => [
    linea(titulo, 800),
    enGrande(`1.${i + 1} ${titulo.slice(0, -3)}-`, 700),
    enGrande(titulo.slice(-3), 675),
    linea(`Figura ${i}.`, 600),
  ]);
  expect(textos(quitarCabeceras(paginas, 10)).map((texto) => texto.split(" / ").length)).toEqual([3, 3, 3]);
});

test("la cabecera también se conoce en la página en que empieza su apartado", () => {
  const paginas = ["Uno.", "Dos.", "Tres."].map((texto, i) => [
    linea("Problemas", 800),
    ...(i === 0 ? [{ ...linea("Problemas", 750), tam: 17 }] : []),
    linea(texto, 700),
  ]);
  expect(textos(quitarCabeceras(paginas, 10)).slice(1)).toEqual(["Dos.", "Tres."]);
  // El nombre que lleva al lado el logotipo de una portada no hace de su título una cabecera.
  const portada = [linea("Ajustes", 800), { ...linea("Ajustes", 788, 400), tam: 14 }, linea("Manual", 786)];
  expect(textos(quitarCabeceras([portada], 10))).toEqual(["Ajustes / Ajustes / Manual"]);
  // El título de un artículo de una sola página puede ocupar dos renglones.
  const enGrande = ["La célula: una", "ciudad pequeña"].map((texto, i) => ({ ...linea(texto, 770 - 20 * i), tam: 17 }));
  const articulo = [linea("LA CÉLULA: UNA CIUDAD PEQUEÑA", 800), ...enGrande, linea("Uno.", 700)];
  expect(textos(quitarCabeceras([articulo], 10))).toEqual(["La célula: una / ciudad pequeña / Uno."]);
});

test("en un manual, el nombre de la función que empieza en la página no corta la frase que viene de la otra", () => {
  const paginas = ["abrir", "leer", "cerrar"].map((nombre, i) => [
    linea(nombre, 800),
    linea(`${i + 1}`, 800, 500),
    linea("lo que queda de la de antes.", 750),
    { ...linea(nombre, 700), paso: 5 },
  ]);
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(
    ["abrir", "leer", "cerrar"].map((nombre) => `lo que queda de la de antes. / ${nombre}`),
  );
});

test("en un artículo de cuatro páginas, el título con su número al lado es la cabecera", () => {
  const pagina = (numero: number, cabecera: string, texto: string) => [
    linea(`${numero}`, 800),
    linea(cabecera, 800, 200),
    linea(texto, 700),
  ];
  const paginas = [
    [linea("Las aves del Ebro", 750), linea("Ana Gil", 700)],
    pagina(2, "Ana Gil", "Hay patos."),
    pagina(3, "Las aves del Ebro", "Y garzas."),
    pagina(4, "Otras aves", "Grullas."),
  ];
  expect(textos(quitarCabeceras(paginas, 10)).slice(1)).toEqual(["Hay patos.", "Y garzas.", "Otras aves / Grullas."]);
});

test("en dos páginas, lo que va junto a su número y ya dice la primera es su cabecera", () => {
  const segunda = (numero: string, cabecera: string, y: number) =>
    textos(
      quitarCabeceras(
        [
          [linea("Guía de Probabilidades", 750), linea("Uno.", 700), linea("Página 1 de 2", 30)],
          [linea(numero, y), linea(cabecera, y, 200), linea("Dos.", 400)],
        ],
        10,
      ),
    );
  for (const y of [30, 800]) {
    expect(segunda("Pág. 2", "Probabilidades", y)).toEqual(["Guía de Probabilidades / Uno.", "Dos."]);
  }
  expect(segunda("2", "Probabilidades", 30)[1]).toBe("Dos.");
  expect(segunda("2", "Combinatoria", 30)[1]).toContain("Combinatoria");
  expect(segunda("7", "Probabilidades", 30)[1]).toContain("7 / Probabilidades");
});

test("en dos páginas, lo que se repite a la derecha del todo es su cabecera, y a la izquierda puede ser un título", () => {
  const segunda = (x: number) =>
    textos(
      quitarCabeceras(
        ["Uno", "Dos"].map((texto) => [linea("Física Básica III", 750, x), linea(`${texto}${"o".repeat(80)}.`, 700)]),
        10,
      ),
    )[1];
  expect(segunda(390)).not.toContain("Física");
  expect(segunda(50)).toContain("Física");
});

test("el título que un libro recorta para que quepa en la cabecera también se quita", () => {
  const titulos = ["Cómo se divide una célula", "Qué hacen los ribosomas", "Dónde está el núcleo"];
  const paginas = titulos.map((titulo, i) => [
    linea(`1.${i + 1}. ${titulo.slice(0, 15).toUpperCase()}…`, 800),
    linea(`1.${i + 1} ${titulo}`, 700),
    linea(`Figura ${i}.`, 600),
  ]);
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(
    titulos.map((titulo, i) => `1.${i + 1} ${titulo} / Figura ${i}.`),
  );
});

test("la fila con la que sigue una tabla en otra página no es una cabecera, aunque empiece por un número", () => {
  const fila = (numero: number, y: number) =>
    [linea(`${numero}`, y), linea("Castilla", y, 200)].map((celda, i) => ({ ...celda, celda: -numero - i }));
  const paginas = [[linea("Castilla", 750), ...fila(1, 700)], fila(5, 800), fila(6, 800)].map((lineas, i) => [
    ...lineas,
    linea(`Frase ${i}.`, 500),
  ]);
  expect(quitarCabeceras(paginas, 10)).toEqual(paginas);
});

test("el número de los apartados que abren página no es el de ésta, aunque le lleve siempre lo mismo", () => {
  const titulos = ["Distancias", "Rumbos", "Triángulos", "Polígonos"];
  const leer = (numeros: readonly string[], letra: Partial<LineaDePdf>) => {
    const paginas = titulos.map((titulo, i) => [
      { ...linea(numeros[i]!, 700), ...letra },
      { ...linea(titulo, 700, 75), ...letra },
      linea(`Los ${titulo}`, 670 - i),
    ]);
    expect(quitarCabeceras(paginas, 10)).toEqual(paginas);
  };
  leer(["4", "5", "6", "7"], { tam: 14 });
  leer(["II", "III", "V", "VI"], { tam: 14 });
  leer(["II", "III", "V", "VI"], { enNegrita: true });
});

test("los datos de la última fila de una página no son su número, aunque se repitan en ella", () => {
  const notas = ["Puntos", "2", "2", "1,5", "2", "10"].map((texto, i) => linea(texto, 50, 50 + 60 * i));
  const paginas = [[linea("Uno.", 700)], [linea("Notas:", 700), ...notas], [linea("Tres.", 700)]];
  expect(quitarCabeceras(paginas, 10)).toEqual(paginas);
});

test("los títulos de una tabla que sigue en otra página no son la cabecera, aunque vayan a su altura", () => {
  const titulos = (y: number) => ["Función", "Definición", "Valor"].map((texto, i) => linea(texto, y, 50 + 150 * i));
  const paginas = [
    [linea("Medias", 750), linea("Medianas", 720), ...titulos(690)],
    [linea("Medias", 800)],
    titulos(800),
    [linea("Medianas", 800)],
    [linea("Medias", 800)],
  ].map((lineas, i) => [...lineas, linea(`Frase ${i}.`, 500)]);
  expect(textos(quitarCabeceras(paginas, 10)).slice(1)).toEqual([
    "Frase 1.",
    "Función / Definición / Valor / Frase 2.",
    "Frase 3.",
    "Frase 4.",
  ]);
});

test("el pie de una tabla que abre su página no es la cabecera, aunque se llame como su apartado", () => {
  const nombres = ["Traduccións", "Abreviacións", "Comiñas"];
  const paginas = [
    nombres.map((nombre, i) => linea(nombre, 700 - 30 * i)),
    ...nombres.map((nombre, i) => [linea(`Cadro ${i + 1}: ${nombre}`, 800), linea(`Frase ${i}.`, 500)]),
  ];
  expect(textos(quitarCabeceras(paginas, 10)).slice(1)).toEqual(
    nombres.map((nombre, i) => `Cadro ${i + 1}: ${nombre} / Frase ${i}.`),
  );
});

test("un pie en varios trozos se quita entero, con sus rayas y el título de la página", () => {
  const paginas = ["Portada", "Filtros", "Raíces", "Final"].map((titulo) => [
    { ...linea(titulo, 400), tam: 20 },
    linea(`De ${titulo}.`, 300),
    ...["Dibujos", "—", "curso 2020", "—", titulo.toLowerCase(), "15/10/2019"].map((texto, i) =>
      linea(texto, 26, 50 + 80 * i),
    ),
  ]);
  expect(textos(quitarCabeceras(paginas, 10)).slice(1)).toEqual(
    ["Filtros", "Raíces", "Final"].map((titulo) => `${titulo} / De ${titulo}.`),
  );
});

test("un apartado que empieza tres páginas no es una cabecera, aunque ya se haya leído antes", () => {
  const pagina = (primero: string, segundo: number) => [linea(primero, 700), linea("Se hace así.", segundo)];
  const paginas = [
    [linea("Ejercicio 1", 600), linea("Solución", 500)],
    pagina("Solución", 680),
    ...["Suma dos números.", "Resta dos números."].map((texto) => pagina(texto, 688)),
    pagina("Solución", 680),
    ...["Lee un fichero.", "Escribe en él.", "Bórralo."].map((texto) => pagina(texto, 688)),
    pagina("Solución", 680),
  ];
  expect(textos(quitarCabeceras(paginas, 10)).filter((texto) => texto.startsWith("Solución"))).toHaveLength(3);
});

test("la palabra que se parte de una página a otra se lee entera en la primera", () => {
  const paginas = [[linea("la función de una célu-", 50)], [linea("la, que", 700)], [linea("y más-", 50)], []];
  expect(textos(juntarPartidas(paginas))).toEqual(["la función de una célu\u00adla,", "que", "y más-", ""]);
  const deTabla = [[{ ...linea("números pseudo-", 50, 300), celda: -9 }], [linea("archivo", 700)]];
  expect(juntarPartidas(deTabla)).toEqual(deTabla);
  const conFigura = [[linea("la función de una célu-", 50)], [linea("g l a s", 700)]];
  expect(juntarPartidas(conFigura)).toEqual(conFigura);
  // Una tabla en lo alto de la otra página empieza por los nombres de sus columnas.
  const cabecera = [linea("norte", 700), { ...linea("sur", 700, 400), alLado: true }];
  const conTabla = [[linea("la función de una célu-", 50)], cabecera];
  expect(juntarPartidas(conTabla)).toEqual(conTabla);
});

test("la frase que queda a medias al pie de una página sigue en la otra, y una nota, un pie de figura o un renglón corto no", () => {
  const frase = "La absorción crece con la frecuencia y tiene picos";
  const sigue = (ultima: string, tam = 10, primera = "en torno a 22 GHz.") =>
    sigueEnOtra([[linea(frase, 70), { ...linea(ultima, 50), tam }], [linea(primera, 700)]], [ultima, primera], 0);
  expect(sigue(frase)).toBe(true);
  expect([
    sigue(frase, 8),
    sigue(`Figura 1: ${frase}`),
    sigue(`${frase}.`),
    sigue("Tiene picos"),
    sigue(frase, 10, "En Cuba."),
    sigue(frase, 10, "gam.fit la ajusta."),
    sigue(`${frase} de`, 10, "Tabla 3: Las bandas."),
    sigue(`${frase} de`, 10, "Manual de la radio"),
  ]).toEqual(Array(8).fill(false));
  expect(sigue(`${frase} de`, 10, "Wien, en torno a 22 GHz.")).toBe(true);
  expect(sigue(`${frase} si f(x) =`, 10, "g(x).")).toBe(true);
  expect(sigue(`${frase} si f(x) =`, 10, "Tabla 3: Las bandas.")).toBe(false);
  // Una sola palabra detrás de un punto no es una frase entera.
  expect(sigue(`${frase}. Según`, 10, "Wien, en torno a 22 GHz.")).toBe(true);
  expect(sigue(`Figura 1 enseña que ${frase}`)).toBe(true);
  // Lo que falta de un paréntesis, por corto que sea el renglón.
  expect(sigue("(Imagen 5: los picos", 10, "de la absorción)")).toBe(true);
  expect(sigue("(Imagen 5: los picos", 10, "Tabla 3 (en GHz)")).toBe(false);
  // Con el nombre de una función delante, aunque parezca de un programa.
  const enCodigo = (texto: string) =>
    sigueEnOtra([[{ ...linea(texto, 50), paso: 5 }], [linea("otra vez.", 700)]], [texto, "otra vez."], 0);
  expect(enCodigo("-dibujarImagen:enSuSitio:conFondo: también puede leer el fichero")).toBe(true);
  expect(enCodigo("dibujarImagen --en-su-sitio --con-fondo=azul --de-lado fichero")).toBe(false);
  const [antes, despues] = ["La absorción crece con la frecuencia.", "Y tiene unos cuantos picos"];
  const separadas = [linea(antes, 50, 50), { ...linea(despues, 50, 280), alLado: true }];
  expect(sigueEnOtra([separadas, [linea("en torno a 22 GHz.", 700)]], [despues, "en torno a 22 GHz."], 0)).toBe(true);
});

test("en un texto justificado, el renglón lleno que no acaba su frase sigue en la otra página, aunque allí empiece por un nombre", () => {
  const lleno = "En la ciudad se habían apostado tres jóvenes serbios, Gavrilo";
  const otro = "Princip, Nedeljko Cabrinovic y Trifko Grabez, vestidos de aduaneros";
  const renglon = (texto: string, y: number, x = 50, fin = 400) => ({ ...linea(texto, y, x), fin });
  const sigue = (ultimo: LineaDePdf, siguientes: readonly LineaDePdf[]) =>
    sigueEnOtra(
      [[...[110, 98, 86, 74, 62].map((y) => renglon(lleno, y)), ultimo], siguientes],
      [ultimo.texto, siguientes[0]!.texto],
      0,
    );
  const debajo = renglon("que los esperaban.", 688, 50, 140);
  expect(sigue(renglon(lleno, 50), [renglon(otro, 700), debajo])).toBe(true);
  expect(sigue(renglon(lleno, 50), [renglon(`[${otro}]`, 700), debajo])).toBe(true);
  // Otro párrafo, con su sangría; el último renglón del suyo, que no llega al margen; y el pie de una figura.
  expect(sigue(renglon(lleno, 50), [renglon(otro, 700, 65), debajo])).toBe(false);
  expect(sigue(renglon(lleno, 50, 50, 396), [renglon(otro, 700), debajo])).toBe(false);
  expect(sigue(renglon(lleno, 50), [renglon(`Figura 2: ${otro}`, 700), debajo])).toBe(false);
});

test("las notas de una página no quedan en medio de la frase que sigue en la otra", () => {
  const frase = "La absorción crece con la frecuencia y tiene picos";
  const numeradas = ["[1] Sin contar la lluvia, que es otra cosa.", "[2] Véase el capítulo 3."];
  const subir = (ultima: string, notas = numeradas, siguiente = linea("en torno a 22 GHz.", 700)) =>
    subirNotas(
      [
        [
          linea("Aire[1] y agua[2].", 90),
          linea(ultima, 70),
          ...notas.map((nota, i) => ({ ...linea(nota, 50 - 9 * i), tam: 8 })),
        ],
        [siguiente],
      ],
      [["Aire[1] y agua[2].", ultima, ...notas].join("\n\n"), siguiente.texto],
      0,
    ).split("\n\n");
  expect(subir(frase)).toEqual(["Aire[1] y agua[2].", ...numeradas, frase]);
  expect(subir(`${frase}.`)).toEqual(["Aire[1] y agua[2].", `${frase}.`, ...numeradas]);
  for (const nota of ["∗Se hizo con una beca.", "† Se hizo con una beca.", "1Se hizo con una beca.", "(6)"]) {
    expect(subir(frase, [nota])).toEqual(["Aire[1] y agua[2].", nota, frase]);
  }
  // El número de una ecuación con un paréntesis muy alto no empieza las notas.
  const ecuacion = [{ ...linea("z = [a; b]", 90), tam: 11 }, linea("(6)", 94, 300)];
  const notas = numeradas.map((nota, i) => ({ ...linea(nota, 50 - 9 * i), tam: 8 }));
  const escritas = [["z = [a; b] (6)", frase, ...numeradas].join("\n\n"), "en torno a 22 GHz."];
  const paginas = [[...ecuacion, linea(frase, 70), ...notas], [linea("en torno a 22 GHz.", 700)]];
  expect(subirNotas(paginas, escritas, 0).split("\n\n").at(-1)).toBe(frase);
  // Lo que sigue puede ser una orden, que va en su renglón.
  const orden = { ...linea('> vignette("kedd")', 700), paso: 5 };
  const laPide = "Los ejemplos que trae el paquete se ven con:";
  expect(subir(laPide, numeradas, orden)).toEqual(["Aire[1] y agua[2].", ...numeradas, laPide]);
  expect(subir(`${frase}.`, numeradas, orden).at(-1)).toBe(numeradas[1]);
});

test("el título que abre su página no sobra porque también esté en el índice", () => {
  const titulos = ["Célula", "Tejidos", "Órganos", "Aparatos", "Sistemas"];
  const indice = titulos.map((titulo, i) => linea(`${i + 1}. ${titulo}`, 700 - 20 * i));
  const paginas = titulos.map((titulo, i) => [linea(titulo, 800), linea(`Se explica ${"abcde"[i]}.`, 700)]);
  expect(textos(quitarCabeceras([indice, ...paginas], 10))[1]).toBe("Célula / Se explica a.");
});

test("el pie de unas diapositivas que ya dice su portada no se lee, aunque sus trozos vayan pegados; lo que no está en ella, sí", () => {
  const leer = (pie: string, deTexto = 0) => {
    const portada = [
      ...Array.from({ length: deTexto }, (_, i) => linea("Cada partido gobernaba a su vez.", 900 - 12 * i)),
      { ...linea("La crisis de la Restauración", 200), tam: 14 },
      linea("Eva Soto Gil", 150),
      linea("Universidad Nacional de Educación a Distancia", 130),
      linea("3 de mayo de 2024", 110),
    ];
    const otras = ["Uno.", "Dos.", "Tres.", "Cuatro."].map((texto) => [linea(texto, 200)]);
    const paginas = [portada, ...otras].map((lineas) => [...lineas, { ...linea(pie, 3), tam: 5 }]);
    return textos(quitarRepetidas(paginas, 10))[0]!.split(" / ").at(-1);
  };
  expect(leer("E. Soto (UNED)La crisis de la Restauración3 de mayo de 2024")).toBe("3 de mayo de 2024");
  // El que no cabe en el pie se corta por cualquier letra.
  expect(leer("La crisis de la Restau")).toBe("3 de mayo de 2024");
  expect(leer("Eva Soto, Historia de España")).toBe("Eva Soto, Historia de España");
  // En una página de texto puede estar cualquier palabra.
  expect(leer("Eva Soto, Restauración", 20)).toBe("Eva Soto, Restauración");
});

test("la cabecera que ya dice en grande la portada no corta el texto ni una vez, y la que dice algo más se lee", () => {
  const titulo = ["Las aves", "acuáticas", "del río Ebro"].map((texto, i) => ({
    ...linea(texto, 750 - 30 * i),
    tam: 20,
  }));
  const leer = (cabecera: string) =>
    textos(
      quitarCabeceras(
        [
          [...titulo, linea("Uno.", 600)],
          ...["Dos.", "Tres.", "Cuatro."].map((texto) => [linea(cabecera, 800), linea(texto, 700)]),
        ],
        10,
      ),
    )[1];
  expect(leer("Las aves acuáticas del río Ebro")).toBe("Dos.");
  expect(leer("Las aves acuáticas del río Ebro, 2020")).toContain("2020");
});

test("lo que una cabecera dice a los dos lados se lee una sola vez", () => {
  const paginas = ["Uno.", "Dos.", "Tres."].map((texto) => [
    linea("abrir(3)", 800),
    linea("abrir(3)", 800, 500),
    linea(texto, 700),
  ]);
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(["abrir(3) / Uno.", "Dos.", "Tres."]);
});

test("el número que sólo lleva una página va en medio de los renglones llenos, aunque en ella un programa se salga; el «iii», donde los demás", () => {
  const lleno = { ...linea("Hay patos.", 100), fin: 450 };
  const programa = { ...linea("dibujar(patos)", 120), fin: 520 };
  const leer = (x: number) =>
    textos(quitarCabeceras([[programa, lleno, linea("1", 30, x)], [{ ...lleno }], [{ ...lleno }]], 10))[0]!;
  expect([leer(247), leer(60)].map((texto) => texto.endsWith("1"))).toEqual([false, true]);
  const conPie = ["iii", "1", "2", "3"].map((pie, i) => [linea(`Texto ${"abcd"[i]}.`, 700), linea(pie, 30, 400)]);
  expect(textos(quitarCabeceras(conPie, 10))[0]).toBe("Texto a.");
});

test("lo que escribe en cada página el programa de prueba que hizo el PDF no se lee, y lo que se cuenta de él, sí", () => {
  const leer = (texto: string) => textos(quitarRepetidas([[linea("Uno.", 700), linea(texto, 5)]], 10))[0];
  expect(leer("PDF creado con pdfFactory versión de prueba www.pdffactory.com")).toBe("Uno.");
  expect(leer("Create PDF files without this message by purchasing novaPDF printer (http://www.novapdf.com)")).toBe(
    "Uno.",
  );
  expect(leer("“nubes” — 2020/3/1 — 10:22 — page 12 — #14")).toBe("Uno.");
  expect(leer("PDF creado con un programa de prueba.")).toContain("programa");
});

test("la cabecera que sube para no cortar una frase no queda encima del título si la portada ya lo dice", () => {
  for (const [cabecera, leida] of [
    [["Gil y Ruiz"], ""],
    [["Revista de Nubes"], "Revista de Nubes / "],
    // Lo que ya dice se queda si va al lado de otra cosa.
    [["Las nubes", "Revista"], "Las nubes Revista / "],
  ] as const) {
    const paginas = ["La lluvia cae del", "cielo y moja la", "tierra seca de la", "sierra."].map((texto, i) => [
      ...(i === 0
        ? [linea("Las nubes", 740), linea("Ana Gil y Luis Ruiz", 720)]
        : cabecera.map((trozo, j) => linea(trozo, 750, 50 + 200 * j))),
      linea(texto, 600),
    ]);
    expect(textos(quitarCabeceras(paginas, 10))[0]).toBe(`${leida}Las nubes / Ana Gil y Luis Ruiz / La lluvia cae del`);
  }
});
