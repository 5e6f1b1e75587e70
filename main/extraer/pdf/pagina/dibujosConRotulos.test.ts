/*
 * Runs dibujosConRotulos over small invented pages and checks which strokes it takes for a drawing
 * and which labels it gives to it. The helpers turn bare numbers into the two inputs: pintar
 * builds the strokes of a page and escribir its pieces of text. A shared line of ordinary text,
 * ENUNCIADO, goes first on each page. One test passes the result on to sinSusTrazos, which needs
 * the same strokes and the same pieces that the drawings came from. Coordinates grow upwards, so a
 * label with a smaller y lies lower on the page.
 */
import { expect, test } from "vitest";
import type { Dibujado } from "../dibujos/dibujos.ts";
import { dibujosConRotulos } from "./dibujosConRotulos.ts";
import { sinSusTrazos } from "./sinSusTrazos.ts";
import type { Raya, Sitio } from "../dibujos/trazados.ts";

/**
 * Only the strokes that most cases vary; a case that needs inclinadas or puntos has to spread them
 * over what pintar returns.
 */
type Trazos = Partial<Pick<Dibujado, "torcidos" | "rayas" | "cajas" | "redondeles">>;
type Rotulo = readonly [texto: string, x: number, y: number];

/**
 * Spreading the case last lets it replace the empty lists. escaneada must stay false, because a
 * scanned page returns no drawings before any stroke is looked at. The cast through unknown turns
 * off the check against Dibujado, so a field added to that type has to be added here by hand.
 */
const pintar = (trazos: Trazos) =>
  ({
    torcidos: [],
    rayas: [],
    cajas: [],
    redondeles: [],
    inclinadas: [],
    tenidos: [],
    flechas: new Map(),
    puntos: [],
    papel: 500_000,
    escaneada: false,
    ...trazos,
  }) as unknown as Dibujado;
/**
 * A character is 5 wide at size 10, so the text itself decides how far a label reaches: «8 cm» at
 * x 150 ends at 170. Rewording a label moves its right edge and can change which strokes it
 * touches.
 */
const escribir = (rotulos: readonly Rotulo[]) =>
  rotulos.map(([str, x, y]) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, x, y] }));
/**
 * Zero height: conSuCuadricula takes as background lines only those less than 1 tall.
 */
const tumbada = (x: number, fin: number, y: number): Raya => ({ x, fin, abajo: y, arriba: y });
const dePie = (x: number, abajo: number, arriba: number): Raya => ({ x, fin: x, abajo, arriba });
/**
 * Takes a width and a height but returns ends, since boxes and lines share the shape Raya:
 * caja(150, 400, 80, 80) reaches 230 across and 480 up.
 */
const caja = (x: number, abajo: number, ancho: number, alto: number): Raya => ({
  x,
  fin: x + ancho,
  abajo,
  arriba: abajo + alto,
});
/**
 * Here x is the left edge and y the middle: punta(146, 410) covers 146 to 150 and 408 to 412, so
 * it touches a line at height 410. Its side of 4 is under the limit PUNTA, 8, which lets loSuelto
 * see the line it touches as an arrow.
 */
const punta = (x: number, y: number): Sitio => ({ x, y: y - 2, ancho: 4, alto: 4 });

/**
 * Its 55 characters run from x 50 to 325, and at height 600 it stays above the strokes of the
 * drawings.
 */
const ENUNCIADO: Rotulo = ["Observa lo que se ve debajo y contesta a las preguntas:", 50, 600];

test("un dibujo de trazos se conoce por sus rayas y sus rótulos, y una tabla, un quebrado o un recuadro con texto no lo son", () => {
  // Each entry must come out as exactly one drawing, so strokes that stay apart fail just like
  // strokes that are missed. The two charges, for instance, leave an empty stretch from 150 to 250
  // between their arrow tips and still have to be joined.
  const dibujos: readonly (readonly [trazos: Trazos, rotulos: readonly Rotulo[]])[] = [
    // Un triángulo con lo que miden sus lados.
    [
      { torcidos: [{ x: 100, y: 400, ancho: 120, alto: 90 }], rayas: [tumbada(100, 220, 400), dePie(220, 400, 490)] },
      [
        ["8 cm", 150, 388],
        ["6 cm", 226, 440],
        ["x", 145, 455],
      ],
    ],
    // Una recta con sus números.
    [
      { rayas: [tumbada(100, 300, 400), ...[120, 180, 240].map((x) => dePie(x, 397, 403))] },
      [
        ["0", 117.5, 386],
        ["1", 177.5, 386],
        ["2", 237.5, 386],
      ],
    ],
    // Un componente con sus patillas.
    [
      { cajas: [caja(150, 400, 80, 80)], rayas: [420, 440, 460].map((y) => tumbada(130, 150, y)) },
      [
        ["Sumador", 170, 438],
        ["a", 120, 417],
        ["b", 120, 437],
        ["c", 120, 457],
      ],
    ],
    // Dos cargas que se atraen, cada una en su círculo.
    [
      {
        torcidos: [punta(146, 410), punta(250, 410)],
        redondeles: [
          { x: 100, y: 400, ancho: 20, alto: 20 },
          { x: 280, y: 400, ancho: 20, alto: 20 },
        ],
        rayas: [tumbada(120, 148, 410), tumbada(252, 280, 410)],
      },
      [
        ["A", 107, 407],
        ["B", 287, 407],
      ],
    ],
    // Los niveles de un átomo.
    [
      { torcidos: [punta(148, 448)], rayas: [tumbada(100, 200, 400), tumbada(100, 200, 450), dePie(150, 400, 450)] },
      [
        ["E", 206, 397],
        ["F", 206, 447],
      ],
    ],
    // Un rectángulo vacío con lo que miden dos de sus lados.
    [
      { cajas: [caja(100, 400, 120, 60)] },
      [
        ["8 cm", 150, 388],
        ["5 cm", 224, 427],
      ],
    ],
    // Las teclas de un piano, y las ramas de un dendrograma.
    [
      { cajas: [100, 120, 140].map((x) => caja(x, 400, 20, 80)).concat([113, 133].map((x) => caja(x, 430, 14, 50))) },
      [
        ["C", 107, 404],
        ["D", 127, 404],
        ["E", 147, 404],
      ],
    ],
    [
      { cajas: [caja(100, 400, 20, 20), caja(140, 400, 20, 30), caja(110, 420, 40, 30), caja(130, 410, 60, 60)] },
      [
        ["5", 97, 388],
        ["8", 117, 388],
        ["9", 137, 388],
      ],
    ],
  ];
  // The first label is passed as the message, so a failure tells which entry of the list broke.
  for (const [trazos, rotulos] of dibujos) {
    const hallados = dibujosConRotulos(pintar(trazos), escribir([ENUNCIADO, ...rotulos]));
    expect(hallados, rotulos[0]![0]).toHaveLength(1);
  }
  // Four cells of 60 by 20, the bottom row first, covering 100 to 220 and 400 to 440. Four is the
  // least that llevaUnaTabla accepts as a table.
  const celdas = [0, 1].flatMap((fila) => [0, 1].map((columna) => caja(100 + 60 * columna, 400 + 20 * fila, 60, 20)));
  // The same grid again as loose lines, because llevaUnaTabla looks for its cells in rayas and not
  // in cajas.
  const rejilla = [400, 420, 440]
    .map((y) => tumbada(100, 220, y))
    .concat([100, 160, 220].map((x) => dePie(x, 400, 440)));
  // The half-empty table sits right at the limit of llevaUnaTabla: 4 of its 8 cells hold text, and
  // 2 × 4 is not more than 8. As the cells are equal in size, one is added, and 9 > 8 makes it a
  // table. With cells of unequal size the same text would not be enough.
  const otros: readonly (readonly [trazos: Trazos, rotulos: readonly Rotulo[]])[] = [
    // Una tabla, aunque la señale una flecha.
    [
      { cajas: celdas, torcidos: [punta(222, 410)], rayas: [...rejilla, tumbada(224, 250, 410)] },
      [
        ["x", 120, 426],
        ["y", 180, 426],
        ["1", 120, 406],
        ["2", 180, 406],
      ],
    ],
    // Una con la mitad de las casillas vacías, y un título de letras dibujadas.
    [
      {
        torcidos: [0, 1, 2, 3].map((i) => ({ x: 100 + 9 * i, y: 441, ancho: 8, alto: 10 })),
        rayas: [400, 420, 440]
          .map((y) => tumbada(100, 340, y))
          .concat([100, 160, 220, 280, 340].map((x) => dePie(x, 400, 440))),
      },
      [
        ["mayor", 120, 426],
        ["menor", 180, 426],
        ["04", 120, 406],
        ["03", 180, 406],
      ],
    ],
    [
      { rayas: [tumbada(100, 112, 410)] },
      [
        ["a", 103, 414],
        ["b", 103, 400],
      ],
    ],
    [{ cajas: [caja(60, 400, 300, 40)] }, [["La suma de los ángulos de un triángulo es 180", 70, 415]]],
    // Las franjas de encima de una diapositiva, con un círculo por cada una.
    [
      {
        cajas: [caja(0, 0, 1000, 500), caja(0, 400, 1000, 60)],
        torcidos: [10, 20, 30, 40].map((x) => ({ x, y: 461, ancho: 5, alto: 5 })),
      },
      [
        ["Protocolos", 10, 480],
        ["Repaso", 10, 425],
      ],
    ],
    // Tres renglones resaltados, que se pisan un poco.
    [
      { cajas: [caja(98, 396, 60, 16), caja(98, 410, 50, 16), caja(98, 424, 70, 16)] },
      [
        ["Velocidad", 100, 428],
        ["Tiempo", 100, 414],
        ["Distancia", 100, 400],
      ],
    ],
    // El recuadro de un teorema, con su título, su texto y su sombra.
    [
      { cajas: [caja(58, 440, 300, 16), caja(58, 400, 300, 38), caja(62, 396, 300, 56), caja(66, 404, 292, 48)] },
      [
        ["Teorema", 62, 444],
        ["f ≤ g", 190, 415],
      ],
    ],
    // El hueco para la respuesta.
    [{ cajas: [caja(100, 400, 300, 60)] }, [["Nombre", 60, 427]]],
    // Lo que se tacha en una fórmula.
    [
      {
        torcidos: [
          { x: 100, y: 408, ancho: 9, alto: 12 },
          { x: 100, y: 393, ancho: 9, alto: 12 },
        ],
      },
      [
        ["N", 101, 411],
        ["N", 101, 396],
      ],
    ],
  ];
  for (const [trazos, rotulos] of otros) {
    expect(dibujosConRotulos(pintar(trazos), escribir([ENUNCIADO, ...rotulos])), rotulos[0]![0]).toEqual([]);
  }
});

test("el recuadro de un ejercicio no es de su dibujo, y de los trazos del dibujo sólo queda la raya de un quebrado", () => {
  // Reaches from 300 to 620, so it holds the statement as well as the triangle; the drawing must
  // not grow to its size.
  const marco = caja(40, 300, 500, 320);
  // The fraction bar lies inside the triangle's own rectangle, at height 452, with «1» above and
  // «2» below. Position alone would remove it together with the two sides.
  const [catetos, quebrado] = [[tumbada(100, 220, 400), dePie(220, 400, 490)], tumbada(150, 158, 452)];
  const dibujado = pintar({
    torcidos: [{ x: 100, y: 400, ancho: 120, alto: 90 }],
    cajas: [marco],
    rayas: [...catetos, quebrado],
  });
  const trozos = escribir([ENUNCIADO, ["b", 145, 388], ["c", 226, 440], ["1", 151, 455], ["2", 151, 443]]);
  const dibujos = dibujosConRotulos(dibujado, trozos);
  expect(dibujos).toMatchObject([{ sitio: { x: 100, y: 400, ancho: 120, alto: 90 } }]);
  // The lists are compared whole, so a side of the triangle left in rayas fails the test as much
  // as a lost fraction bar.
  expect(sinSusTrazos(dibujado, trozos, dibujos)).toMatchObject({ rayas: [quebrado], cajas: [marco] });
});

test("de lo que hay junto a un dibujo, no es suyo lo que sigue en su renglón ni lo de un recuadro con texto", () => {
  const triangulo = { x: 100, y: 400, ancho: 120, alto: 90 };
  const catetos = [tumbada(100, 220, 400), dePie(220, 400, 490)];
  const medida: Rotulo = ["8 cm", 150, 388];
  // Both cases put text as near to the triangle as a measure would be. «sujeto a» starts 10 from
  // its right edge, at 220, but its row goes on at 280; the box starts 3 away and has both its
  // texts inside.
  const casos: readonly (readonly [trazos: Trazos, deFuera: readonly Rotulo[]])[] = [
    [
      {},
      [
        ["sujeto a", 230, 440],
        ["x = a + b + c", 280, 440],
        ["17x + 47y + 19z + 53t + 23u + 12v", 280, 452],
      ],
    ],
    [
      { cajas: [caja(223, 420, 200, 60)] },
      [
        ["La hipotenusa es el lado más largo", 226, 465],
        ["Pitágoras", 226, 425],
      ],
    ],
  ];
  for (const [{ cajas = [] }, deFuera] of casos) {
    const dibujado = pintar({ torcidos: [triangulo], cajas, rayas: catetos });
    const dibujos = dibujosConRotulos(dibujado, escribir([ENUNCIADO, medida, ...deFuera]));
    // The place must equal the triangle's, so neither the neighbouring box nor the text may widen
    // it, and «8 cm» must be the only label.
    expect(dibujos, deFuera[0]![0]).toEqual([
      { sitio: triangulo, rotulos: [expect.objectContaining({ texto: medida[0] })] },
    ]);
  }
});

test("en una gráfica, los nombres de los ejes son suyos aunque vayan más allá de los números, y lo que hay al lado, no", () => {
  // One list serves both axes: 110 gives a mark under the box at x 110 and another on its left at
  // height 410.
  const marcas = [110, 135, 160, 185, 210].flatMap((x) => [dePie(x, 397, 400), tumbada(97, 100, x + 300)]);
  const dibujado = pintar({
    torcidos: [{ x: 100, y: 410, ancho: 120, alto: 40 }],
    cajas: [caja(100, 400, 120, 120)],
    rayas: marcas,
  });
  // «Tiempo» and «Grupo A» share the height 372, below the numbers, so only their horizontal place
  // tells them apart: the first falls within the box, from 100 to 220, and the second starts 40
  // beyond it.
  const [numeros, nombre, aparte]: [Rotulo[], Rotulo, Rotulo] = [
    [
      ["1", 107.5, 387],
      ["2", 157.5, 387],
      ["3", 207.5, 387],
    ],
    ["Tiempo", 145, 372],
    ["Grupo A", 260, 372],
  ];
  const [grafica] = dibujosConRotulos(dibujado, escribir([ENUNCIADO, ...numeros, nombre, aparte]));
  expect(grafica!.rotulos).toMatchObject([...numeros, nombre].map(([texto]) => ({ texto })));
});

test("las cajas que une una flecha llevan lo suyo entero, aunque un renglón sea tan largo como el de un texto", () => {
  const cajas = [caja(100, 440, 190, 40), caja(100, 320, 190, 40)];
  // Stops 2 short of each box, from 362 to 438 between 360 and 440, within the 3 that
  // HASTA_SU_CAJA allows. The boxes must not touch each other, or cajasQueUne returns none.
  const flecha = { x: 190, y: 362, ancho: 60, alto: 76 };
  const dibujado = pintar({ cajas, torcidos: [flecha, punta(190, 364), punta(192, 364), punta(194, 366)] });
  const escritos: readonly Rotulo[] = [
    ["Freud", 180, 465],
    ["Lo inconsciente son las pulsiones", 110, 450],
    ["Mi camino", 170, 345],
    ["Integrar lo que se ha reprimido", 115, 330],
  ];
  const [mapa] = dibujosConRotulos(dibujado, escribir([ENUNCIADO, ...escritos]));
  // The boxes themselves are expected among the labels, next to the written ones. They are added
  // only while the text stays under LETRAS_DE_UN_DIBUJO; here it has 68 letters of the 250.
  const sitios = cajas.map(({ x, abajo }) => expect.objectContaining({ x, y: abajo }));
  expect(mapa!.rotulos).toEqual(expect.arrayContaining(sitios));
});

test("dos dibujos con una frase más ancha que ellos en medio son dos", () => {
  // Four equal strokes in one place, 60 wide. The two groups leave a gap from 460 to 500, and the
  // sentence goes into it at 475.
  const aspa = (y: number) => Array.from({ length: 4 }, () => ({ x: 200, y, ancho: 60, alto: 60 }));
  // Two pieces that make one row: the first has 25 characters and ends at 175, just where the
  // second starts. Together they reach from 50 to 370, far wider than the drawings.
  const frase = (y: number): Rotulo[] => [
    ["Si se alinean por abajo, ", 50, y],
    ["quedan a la misma altura que las letras", 175, y],
  ];
  const leer = (...escritos: readonly Rotulo[]) =>
    dibujosConRotulos(pintar({ torcidos: [...aspa(400), ...aspa(500)] }), escribir([ENUNCIADO, ...escritos])).length;
  expect([leer(), leer(...frase(475))]).toEqual([1, 2]);
});

test("el hueco de una figura que falta, con el nombre de su fichero, es un dibujo, y un recuadro con una frase o una ruta, no", () => {
  // Four separate lines and no box, since figurasQueFaltan is given only rayas. The frame used
  // below covers 100 to 200 and 400 to 470, so a label at 385 is under it and one at 480 above.
  const marco = (x: number, abajo: number) => [
    dePie(x, abajo, abajo + 70),
    tumbada(x, x + 100, abajo + 70),
    tumbada(x, x + 100, abajo),
    dePie(x + 100, abajo, abajo + 70),
  ];
  const casos: readonly (readonly [escritos: readonly Rotulo[], esFigura: boolean])[] = [
    [[["PROY_01.png", 120, 430]], true],
    // No cabe, y acaba cortado.
    [[["images/relational-database-mod", 105, 430]], true],
    [[["km/h", 120, 430]], false],
    // Sin nombre, se conoce por su pie o porque se pregunta por ella; si no, es el sitio de la respuesta.
    [[["Figura 2: La célula", 105, 385]], true],
    [[["Figura: La célula", 105, 385]], true],
    [[["¿Qué ángulos de la figura son iguales?", 60, 480]], true],
    [[["Dibuja el simétrico de la figura:", 60, 480]], false],
    [[["¿Cuánto vale x?", 60, 480]], false],
    [[["dibuja -o a.txt b.png", 102, 430]], false],
    [
      [
        ["Abre el fichero", 105, 445],
        ["PROY_01.png", 120, 430],
      ],
      false,
    ],
  ];
  for (const [escritos, esFigura] of casos) {
    // Number turns the expected answer into a count: true asks for one drawing and false for none.
    const dibujos = dibujosConRotulos(pintar({ rayas: marco(100, 400) }), escribir([ENUNCIADO, ...escritos]));
    expect(dibujos, escritos[0]![0]).toHaveLength(Number(esFigura));
  }
});

test("la imagen que va en un renglón, como una firma, no se lleva lo que tiene delante", () => {
  const marco = caja(120, 400, 30, 24);
  // The two diagonals of the frame, one falling and one rising.
  const inclinadas = [true, false].map((baja) => ({ ...marco, baja }));
  const escritos: readonly Rotulo[] = [
    ["Firmado por", 60, 407],
    ["A", 132, 407],
    ["Fecha: 3 de mayo", 250, 407],
  ];
  const [firma] = dibujosConRotulos({ ...pintar({ cajas: [marco] }), inclinadas }, escribir([ENUNCIADO, ...escritos]));
  // The three texts share one row and «Firmado por» ends at 115, only 5 before the frame, yet just
  // the letter inside it may be kept.
  expect(firma!.rotulos.map(({ x }) => x)).toEqual([132]);
});

test("las rayas de fondo de una gráfica son suyas aunque la curva no pase por todas, y los números de debajo también", () => {
  const rayas = [400, 425, 450, 475, 500].map((y) => tumbada(100, 400, y));
  // Covers heights 440 to 480, so only the lines at 450 and 475 lie within it. That is the least
  // conSuCuadricula asks for, more than one; the five lines, all 25 apart, then stretch the
  // drawing to 400–500.
  const curva = Array.from({ length: 12 }, (_, i) => ({ x: 100 + 25 * i, y: 440 + 5 * (i % 3), ancho: 25, alto: 30 }));
  // Aligned on the right at 95: «100» is 15 wide and starts at 80, while «0» starts at 90.
  const deLado = [0, 25, 50, 75, 100].map((n): Rotulo => [`${n}`, 95 - 5 * `${n}`.length, 397 + n]);
  const debajo = ["Ene", "Feb", "Mar", "Abr"].map((mes, i): Rotulo => [mes, 130 + 70 * i, 384]);
  const [grafica] = dibujosConRotulos(pintar({ rayas, torcidos: curva }), escribir([ENUNCIADO, ...deLado, ...debajo]));
  // Without the stretch down to 400 the drawing would end at 440, far from the months written at
  // 384.
  expect(grafica!.sitio).toMatchObject({ y: 400, alto: 100 });
  expect(grafica!.rotulos).toHaveLength(deLado.length + debajo.length);
});

test("lo último de una lista con puntos dibujados no es de la figura que tiene justo debajo", () => {
  const rotulos: readonly Rotulo[] = [
    ["Azúcar", 100, 520],
    ["Levadura", 100, 503],
    ["Masa", 125, 455],
  ];
  // A dot just left of each of the first two labels, at the same height, which marks them as items
  // of a list.
  const puntos = [520, 503].map((y) => ({ x: 90, y, ancho: 5, alto: 5 }));
  const torcidos = [{ x: 90, y: 420, ancho: 90, alto: 76 }, ...[100, 120, 140].map((x) => punta(x, 430))];
  const leer = (...dibujados: readonly Sitio[]) => {
    const pintado = { ...pintar({ torcidos }), puntos: dibujados };
    return dibujosConRotulos(pintado, escribir([ENUNCIADO, ...rotulos])).map((uno) => uno.rotulos.length);
  };
  // «Levadura» is only 7 above the drawing, which ends at 496. The same page is read with and
  // without dots, so the drop from two labels to one can come only from them.
  expect([leer(...puntos), leer()]).toEqual([[1], [2]]);
});
