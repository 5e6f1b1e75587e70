/*
 * Builds small documents by hand, as arrays of pages made of placed lines, passes them to
 * quitarCabeceras with a body size of 10 and compares the text that textos reads from the result.
 * Height grows upwards, so a header has a larger second argument to linea than the text under it,
 * and a foot a smaller one. Where something repeated must go, the expected text keeps its first
 * reading and lacks the later ones; where it must stay, the result is compared with the untouched
 * pages. Words, sizes and heights are chosen so that a case differs from its neighbour in one
 * trait, which makes small changes to the numbers matter.
 */
import { expect, test } from "vitest";
import { quitarCabeceras } from "./cabeceras.ts";
import { linea, textos } from "./leerDePrueba.ts";

test("una cabecera que lleva dentro el número de su página se lee una vez", () => {
  // The number goes at the end, at the start or in the middle, with and without a total. The last
  // form also has a year that stays still while the number beside it moves.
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
    // The index runs from 0 to 3, so the feet say 7, 8, 9 and 10: the number advances with the
    // pages without being equal to their position.
    const paginas = ["Uno.", "Dos.", "Tres.", "Cuatro."].map((texto, i) => [
      linea(texto, 700),
      linea(conNumero(i + 7), 30),
    ]);
    // The first foot keeps its 7, because the number is part of a line that is read whole.
    expect(textos(quitarCabeceras(paginas, 10))).toEqual([`Uno. / ${conNumero(7)}`, "Dos.", "Tres.", "Cuatro."]);
  }
});

test("una cabecera con su número aparte se lee una vez, aunque en alguna página le falte el número", () => {
  // The loose numbers are 7, 8, 10 and 11. The third page has none, so its header has to be known
  // without a number beside it.
  const paginas = ["Uno.", "Dos.", "Tres.", "Cuatro.", "Cinco."].map((texto, i) => [
    linea(texto, 700),
    { ...linea("Manual de la radio", 30), tam: 8 },
    ...(i === 2 ? [] : [{ ...linea(`${i + 7}`, 30), x: 400, fin: 410, tam: 8, alLado: true }]),
  ]);
  // The pages are joined before counting, so it doesn't matter on which of them the header ends
  // up.
  const leido = textos(quitarCabeceras(paginas, 10)).join(" ");
  expect(leido.match(/Manual de la radio/g)).toHaveLength(1);
});

test("el nombre que un manual lleva al margen del primer párrafo de una página no es su cabecera", () => {
  const nombres = ["casilla", "borde", "esquina"];
  // Each name comes twice: in the list on the first page, and in small letters 15 units above the
  // paragraph of its own page. A match with an earlier page is therefore not enough to remove it.
  const paginas = [
    nombres.map((nombre, i) => linea(nombre, 700 - 40 * i)),
    ...nombres.map((nombre, i) => [{ ...linea(nombre, 715), tam: 8, alMargen: 1 }, linea(`Texto ${"abc"[i]}.`, 700)]),
  ];
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(textos(paginas));
});

test("la última fila de una tabla de letras no es un pie, aunque casi todas sus celdas estén en las de otras páginas", () => {
  // Only the cell at x 150 changes from page to page. If one of the others were taken for a foot,
  // quitarLoQueSobra would also take what had already been read at that height, and the row would
  // lose its cells.
  const paginas = ["Ș", "Ş", "Ť", "Ţ"].map((otra, i) => [
    linea(["Uno.", "Dos.", "Tres.", "Cuatro."][i]!, 700),
    ...["73 x49 I", `147 x93 ${otra}`, "184 xB8 ÿ", "221 xDD Ý"].map((celda, j) => linea(celda, 60, 50 + 100 * j)),
  ]);
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(textos(paginas));
});

test("al lado de una cabecera, el título que sólo llevan las páginas impares tampoco se lee otra vez", () => {
  // RESUMEN is on the first and third pages, at the height of the heading that all three have.
  // When that heading goes from the third, quitarLoQueSobra finds RESUMEN already read at that
  // place and takes it too.
  const paginas = ["Uno.", "Dos.", "Tres."].map((texto, i) => [
    linea("Lo más destacado de la encuesta", 730),
    ...(i === 1 ? [] : [{ ...linea("RESUMEN", 730, 400), tam: 19 }]),
    linea(texto, 700),
  ]);
  expect(textos(quitarCabeceras(paginas, 10)).slice(1)).toEqual(["Dos.", "Tres."]);
});

test("una cabecera es lo único que hay a su altura, aunque falte en casi la mitad de las páginas", () => {
  // The header falls on indexes 0, 1, 5, 6, 10 and 11, six pages of twelve. The other six have
  // nothing at height 800, or a sentence when enLasDemas isn't empty.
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
  // Alone at its height, it is read once. It stays on its six pages if the others have text there,
  // or if its size is 14, larger than the body.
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
  // In letters of size 10, the gap of 12 between the two lines fits in the first of SEPARACIONES,
  // 1.5 sizes, and the gap of 19 only in the second, 2 sizes. With a single threshold of 1.5, the
  // second header would be split in two.
  for (const segundo of [788, 781]) {
    const paginas = quitarCabeceras(conCabecera(5, segundo), 10);
    expect(textos(paginas).slice(1)).toEqual(["Dos.", "Tres.", "Cuatro.", "Cinco.", "Seis."]);
  }
  // Five pieces make two rows, at 800 and 788. cabecerasDeVarios compares rows, not pieces, with
  // RENGLONES, so 2 fits in 3 where 5 would not.
  const deExamen = ["Uno.", "Dos.", "Tres."].map((texto, i) => [
    ...["IES Las Salinas", "Física", "2.º B"].map((uno, j) => linea(uno, 800, 50 + 200 * j)),
    ...["Examen final", "Junio"].map((uno, j) => linea(uno, 788, 50 + 400 * j)),
    linea(texto, 700 - i),
  ]);
  expect(textos(quitarCabeceras(deExamen, 10)).slice(1)).toEqual(["Dos.", "Tres."]);
  // With three pages of six there isn't enough repetition, and both lines remain even on the third
  // page that has them.
  expect(textos(quitarCabeceras(conCabecera(3), 10))[2]).toBe("Ingeniería del Software: / Práctica 1 / Tres.");
  // Si además lleva el número de la página, puede faltar en la portada, el índice y los anexos.
  const conNumero = ["Portada", "Índice", "Uno.", "Dos.", "Tres.", "Cuatro.", "Anexo", "Fin."].map((texto, i) => [
    linea(texto, 700 - i),
    ...(i > 1 && i < 6
      ? [linea("Informe", 54), linea(`${i + 1}`, 54, 500), linea("Las aves del Ebro", 42), linea("Zaragoza", 30)]
      : []),
  ]);
  // A block with a page number is measured from its first page to its last: 5 - 2 + 1 = 4, so it
  // is on four of four and not on four of eight. Its first reading stays, but without the 3.
  expect(textos(quitarCabeceras(conNumero, 10)).slice(2, 5)).toEqual([
    "Uno. / Informe / Las aves del Ebro / Zaragoza",
    "Dos.",
    "Tres.",
  ]);
});

test("el capítulo y el apartado que van en pequeño con el número de la página se leen una vez, y una nota repetida, siempre", () => {
  // The chapter and section are of size 8, below the 0.9 × 10 = 9 that titulosConSuNumero asks
  // for; the number is exempt from that limit. The numbers run from 17 to 20.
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
  // A section is kept where it changes: Las garzas is new on the third page and goes from the
  // fourth.
  expect(leer("Los patos", "Los patos", "Las garzas", "Las garzas")).toEqual([
    "Texto a. / Las aves / Los patos",
    "Texto b.",
    "Texto c. / Las garzas",
    "Texto d.",
  ]);
  // The final full stop makes it a note and not a title, so it stays on the fourth page though the
  // first already had it.
  expect(leer("Véase Gil.", "Las garzas", "Las grullas", "Véase Gil.")[3]).toBe("Texto d. / Véase Gil.");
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
  // These numbers go up by one per page, just as a page number would, from 1, 2020 or 5. The
  // fourth page must still keep its own, which is the first plus 3.
  for (const [titulo, primero] of [
    ["Ejercicio resuelto", 1],
    ["Examen de junio", 2020],
    ["Nota del alumno:", 5],
  ] as const) {
    expect(leer((n) => `${titulo} ${n - 1 + primero}`)[3]).toBe(`${titulo} ${primero + 3} / Texto d.`);
  }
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
    // Turns the list round: starting from 2, the order is 3, 4, 5, 6, 1, 2. As the numbers are
    // written afterwards, the third question is number 3 in one version and number 1 in another.
    const suyas = [...preguntas.slice(primera), ...preguntas.slice(0, primera)];
    return [0, 3].map((desde) => [
      ...(desde === 0 ? [linea("Examen de los ríos de España", 750)] : []),
      ...suyas
        .slice(desde, desde + 3)
        .map((pregunta, i) => linea(`${desde + i + 1}. ${pregunta}`, (desde === 0 ? 700 : 750) - 40 * i)),
    ]);
  });
  const leidas = textos(quitarCabeceras(paginas, 10));
  // The exam's heading is taken off both sides, so what is compared is that no question is
  // missing, whatever becomes of the heading.
  expect(leidas.map((texto) => texto.replace("Examen de los ríos de España / ", ""))).toEqual(
    textos(paginas).map((texto) => texto.replace("Examen de los ríos de España / ", "")),
  );
});

test("las versiones de un examen no conservan sus números de página, ni un texto de relleno sus cabeceras", () => {
  const lugares = ["el río que pasa por Mérida", "la sierra de Gata", "el pantano de la Serena"];
  // The places rotate with the page, so a sentence returns at the same height every three pages,
  // while the number at the foot goes 1, 2, 3, 4 and starts again.
  const paginas = (escribir: (lugar: string, i: number) => string, cabecera?: (pagina: number) => string) =>
    Array.from({ length: 8 }, (_, pagina) => [
      ...(cabecera ? [linea(cabecera(pagina), 750)] : []),
      ...lugares.map((_, i) => linea(escribir(lugares[(pagina + i) % 3]!, i), 600 - 40 * i)),
      linea(`${(pagina % 4) + 1}`, 40),
    ]);
  const examen = paginas((lugar, i) => `${i + 1}. Di cómo es ${lugar}.`);
  // The last line of each page is its number, and it is all that has to go.
  expect(textos(quitarCabeceras(examen, 10))).toEqual(textos(examen.map((lineas) => lineas.slice(0, -1))));
  const relleno = paginas(
    (lugar) => `Se dice que es grande ${lugar}.`,
    (pagina) => (pagina < 4 ? "Los ríos" : "Los pueblos"),
  );
  // The header changes at index 4, so it is kept at indexes 0 and 4 and dropped on the other
  // pages; the numbers go from all of them.
  expect(textos(quitarCabeceras(relleno, 10))).toEqual(
    textos(relleno.map((lineas, pagina) => lineas.slice(pagina % 4 === 0 ? 0 : 1, -1))),
  );
});

test("los títulos numerados de unas diapositivas seguidas no son una cabecera con su número de página", () => {
  // Three lines count from 1 to 4 at the same pace, and only the one at the foot is a page number.
  // The title and the exercise need theirs to be told apart.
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
  // Three slides in a row share a title, but three of seven don't make it a header.
  const seguidas = diapositivas("Mitosis", "Meiosis", "Meiosis", "Meiosis", "ADN", "ARN", "Genes");
  expect(textos(quitarCabeceras(seguidas, 10)).slice(1, 4)).toEqual(
    ["b", "c", "d"].map((n) => `Meiosis / Punto ${n}.`),
  );
  // Con muchas tablas en pequeño, la de un informe parece grande, pero no más que su texto.
  const informe = Array.from({ length: 10 }, (_, i) => [
    { ...linea(i % 2 ? `${i + 1}` : "Memoria", 800), tam: 11 },
    ...[1, 2, 3, 4].map((n) => ({ ...linea(`Texto ${"abcdefghij"[i]} ${n}.`, 700 - 15 * n), tam: 12 })),
  ]);
  // The header's 11 is above the body of 10 given here but below the 12 of the text under it, so
  // size doesn't save it as a title. One of its five readings is left.
  expect(textos(quitarCabeceras(informe, 10)).filter((texto) => texto.startsWith("Memoria"))).toHaveLength(1);
  const todas = diapositivas(...Array<string>(6).fill("Biología"));
  expect(textos(quitarCabeceras(todas, 10)).slice(1, 3)).toEqual(["Punto b.", "Punto c."]);
});

test("en un trabajo corto, la cabecera se conoce por ser una frase, o el título que se leyó en grande", () => {
  const frase = linea("Calidad del software • Mayo de 2019", 800);
  const [uno, dos] = [linea("Uno.", 700), linea("Dos.", 700)];
  // The second page gets a copy of the line because quitarCabeceras keeps lines in sets by
  // identity: with the same object on both pages, marking one would mark the other.
  expect(textos(quitarCabeceras([[linea("Portada", 700)], [frase, uno], [{ ...frase }, dos]], 10)).at(-1)).toBe("Dos.");
  for (const trozos of [
    ["IES Las Salinas", "Física", "Curso 2024/25"],
    ["Química", "EBAU 2018, extraordinaria"],
  ]) {
    // New objects at each call, for the same reason: the first page's pieces must stay when the
    // second's go.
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
    // Counting 5 units a letter, the right-hand piece ends where the long line does: the 8
    // characters of «A. N. L.» start 40 units before its end.
    const deUna = (final: string) => [linea(izquierda, 800), linea(final, 800, largo.fin - 5 * derecha.length), largo];
    // On the second page that piece goes between two marks, so it has to be recognised although
    // the two texts aren't equal character by character.
    return textos(quitarCabeceras([deUna(derecha), deUna(`\ufdd0${derecha}\ufdd1`)], 10))[1];
  };
  expect(deMargenAMargen("Funciones", "A. N. L.")).toMatch(/^Una/);
  // Placed in the same way, but with a colon at the end of both pieces: these are blanks to fill
  // in, and they stay on the second page.
  expect(deMargenAMargen("Nombre:", "Nota:")).toMatch(/^Nombre/);
  const titulo = [
    { ...linea("Funciones", 600), tam: 24 },
    { ...linea("recursivas", 570), tam: 24 },
  ];
  // The header appears once, so repetition can't give it away. It is known by the two large lines
  // of the page before, which have to be joined to match it.
  expect(textos(quitarCabeceras([titulo, [linea("Funciones recursivas", 800), dos]], 10)).at(-1)).toBe("Dos.");
  // Con el número de la página al lado, y algo mayor que la letra de sus programas.
  const conSuNumero = [linea("Tema 2. Funciones recursivas", 800), linea("14", 800, 500)].map((una) => ({
    ...una,
    tam: 11,
  }));
  expect(textos(quitarCabeceras([titulo, [...conSuNumero, dos]], 10)).at(-1)).toBe("Dos.");
  // Here the header is the one that is split, and by a hyphen inside a word: it matches the title
  // once «recur-» and «sivas» are joined without it.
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
  // The first page ends without a full stop and the next goes on in lower case, so the header's
  // first reading moves up to the start of the first page.
  expect(leer("Nada más")).toEqual([`${cabecera} / Prólogo / Nada más`, "lejos de la verdad. / Otra cosa.", "Y otra."]);
  expect(leer("x = f(t)")[1]).toBe("lejos de la verdad. / Otra cosa.");
  // With the sentence closed there is nothing to cut, and the header stays on the page where it
  // begins.
  expect(leer("Nada más.")[1]).toBe(`${cabecera} / lejos de la verdad. / Otra cosa.`);
});

test("las cabeceras de un artículo corto, en letra menor, no cortan sus frases aunque cambien de una página a otra", () => {
  const pequena = (texto: string, x: number) => ({ ...linea(texto, 750, x), tam: 8 });
  const pagina = (cabecera: readonly string[], ...columnas: readonly string[]) => {
    // La de la derecha se lee con su columna.
    const escritas = columnas.map((texto, i) => [pequena(cabecera[i]!, 50 + 250 * i), linea(texto, 700, 50 + 250 * i)]);
    // Flattened by columns, the right-hand header comes after the left-hand text. That is why the
    // new ones have to be put in front of their page.
    return escritas.flat();
  };
  const paginas = [
    [linea("Óxido nítrico", 700), linea("Una frase a me-", 650)],
    pagina(["Gil", "Revista"], "dias, y la de los", "hongos que se comen."),
    pagina(["Marzo", "Junio"], "Otra.", "Y otra."),
    pagina(["Gil", "Revista"], "Más.", "Y más."),
  ];
  // Gil and Revista move to the first page so as not to split «me-dias»; Marzo and Junio are new
  // and stay on the third, before both columns. The fourth repeats the second and loses its
  // header.
  expect(textos(quitarCabeceras(paginas, 10))).toEqual([
    "Gil Revista / Óxido nítrico / Una frase a me-",
    "dias, y la de los / hongos que se comen.",
    "Marzo / Junio / Otra. / Y otra.",
    "Más. / Y más.",
  ]);
  // A otra altura en cada página, es lo que dice un dibujo.
  const sueltas = paginas.map((lineas, i) => lineas.map((una) => (una.tam === 8 ? { ...una, y: 750 + 5 * i } : una)));
  // The heights are now 755, 760 and 765, more than 1 unit apart, so cabecerasEnPequeno doesn't
  // take them for headers and the last page keeps its two.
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
  // Point 5 follows 4, so the foot goes before point 4 instead of between the two.
  expect(leer("4. Los cirros", "5. Los estratos")[0]).toBe(`${pie} / 4. Los cirros`);
  // A list that starts again at 1 doesn't continue the other, and the foot stays below.
  expect(leer("4. Los cirros", "1. Los estratos")[0]).toBe(`4. Los cirros / ${pie}`);
  const diapositivas = [1, 2, 2, 3, 3, 3, 4].map((cual, i) => [
    linea(`Punto ${"abcdefg"[i]}.`, 700),
    { ...linea(`Ana Gil | Las nubes | ${cual}/4`, 30), tam: 6 },
  ]);
  // The counter repeats, 1, 2, 2, 3, 3, 3, 4, so it doesn't advance with the pages. 1/4 is left
  // out of the pattern because the first foot may be read.
  expect(textos(quitarCabeceras(diapositivas, 10)).join()).not.toMatch(/[2-4]\/4/);
});

test("el pie que empieza en una página cualquiera tampoco corta su frase, aunque siga por un nombre", () => {
  const pie = "Revista de Biología";
  const frase = "Hay muchas células distintas, pero casi todas usan";
  const paginas = ["Primero.", "Segundo.", frase, "ADN para guardar lo suyo.", "Otro.", "Y otro."].map((texto, i) => [
    linea(texto, 700),
    ...(i > 1 ? [linea(pie, 30)] : []),
  ]);
  // The next page starts with a capital, so the missing full stop has to be enough to know that
  // the sentence goes on.
  expect(textos(quitarCabeceras(paginas, 10)).slice(2, 4)).toEqual([`${pie} / ${frase}`, "ADN para guardar lo suyo."]);
});

test("en un manual, el nombre de la función que empieza en la página no corta la frase que viene de la otra", () => {
  const paginas = ["abrir", "leer", "cerrar"].map((nombre, i) => [
    linea(nombre, 800),
    linea(`${i + 1}`, 800, 500),
    linea("lo que queda de la de antes.", 750),
    { ...linea(nombre, 700), paso: 5 },
  ]);
  // Not even the first page keeps its header: the same name is lower down on that page, where the
  // function starts.
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(
    ["abrir", "leer", "cerrar"].map((nombre) => `lo que queda de la de antes. / ${nombre}`),
  );
});

test("en dos páginas, lo que se repite a la derecha del todo es su cabecera, y a la izquierda puede ser un título", () => {
  // The 80 letters only make the line long, to give the page a right-hand edge: at x 390 the
  // header is close to it, and at 50 it starts on the left.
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

test("un pie en varios trozos se quita entero, con sus rayas y el título de la página", () => {
  const paginas = ["Portada", "Filtros", "Raíces", "Final"].map((titulo) => [
    { ...linea(titulo, 400), tam: 20 },
    linea(`De ${titulo}.`, 300),
    ...["Dibujos", "—", "curso 2020", "—", titulo.toLowerCase(), "15/10/2019"].map((texto, i) =>
      linea(texto, 26, 50 + 80 * i),
    ),
  ]);
  // The title in the foot changes on each page, so it can't be known by repetition; vaConOtra
  // looks for it higher up on the same page.
  expect(textos(quitarCabeceras(paginas, 10)).slice(1)).toEqual(
    ["Filtros", "Raíces", "Final"].map((titulo) => `${titulo} / De ${titulo}.`),
  );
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
  // The three large lines of the first page, joined, already say it, so it isn't kept even the
  // first time.
  expect(leer("Las aves acuáticas del río Ebro")).toBe("Dos.");
  expect(leer("Las aves acuáticas del río Ebro, 2020")).toContain("2020");
});

test("lo que una cabecera dice a los dos lados se lee una sola vez", () => {
  const paginas = ["Uno.", "Dos.", "Tres."].map((texto) => [
    linea("abrir(3)", 800),
    linea("abrir(3)", 800, 500),
    linea(texto, 700),
  ]);
  // On the first page, the second copy goes because yaEsta finds the same text at the same height
  // earlier in the block.
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(["abrir(3) / Uno.", "Dos.", "Tres."]);
});

test("la cabecera que sube para no cortar una frase no queda encima del título si la portada ya lo dice", () => {
  for (const [cabecera, leida] of [
    [["Gil y Ruiz"], ""],
    [["Revista de Nubes"], "Revista de Nubes / "],
    // Lo que ya dice se queda si va al lado de otra cosa.
    [["Las nubes", "Revista"], "Las nubes Revista / "],
  ] as const) {
    // The sentence runs through all four pages, so the header, which starts on the second, would
    // cut it there and has to go up to the first, above the title.
    const paginas = ["La lluvia cae del", "cielo y moja la", "tierra seca de la", "sierra."].map((texto, i) => [
      ...(i === 0
        ? [linea("Las nubes", 740), linea("Ana Gil y Luis Ruiz", 720)]
        : cabecera.map((trozo, j) => linea(trozo, 750, 50 + 200 * j))),
      linea(texto, 600),
    ]);
    // Gil y Ruiz is left out though the first page has other words in between; Revista de Nubes
    // says something that page doesn't, and is read.
    expect(textos(quitarCabeceras(paginas, 10))[0]).toBe(`${leida}Las nubes / Ana Gil y Luis Ruiz / La lluvia cae del`);
  }
});
