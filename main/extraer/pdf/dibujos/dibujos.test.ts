/*
 * Feeds hand-written pdf.js operator lists to mirarDibujos and checks how it sorts what they
 * paint: signs, rules, images, list dots, drawings and letters. The mirar helper wraps the orders
 * in a bare page object, and they run in sequence over one graphics state, so save, restore, clip
 * and transform must come in the order a page would have them. Paths are flat number lists: 0
 * moves, 1 draws a line, 2 a curve with six coordinates, 4 closes. Two tests skip the page and
 * call quitarMalla and redondelDe directly. Expected coordinates follow from the matrices and
 * boxes in each test.
 */
import { OPS, type PDFPageProxy } from "unpdf/pdfjs";
import { expect, test } from "vitest";
import { mirarDibujos } from "./dibujos.ts";
import { quitarMalla, type Raya, RAYAS_DE_UNA_PAGINA, redondelDe } from "./trazados.ts";

/**
 * Each order is a pair of operator and data. The page has just the members these tests reach, a
 * 600 by 800 view among them, and the cast hides the rest; the identity matrix keeps the expected
 * coordinates equal to the painted ones.
 */
const mirar = (...ordenes: readonly (readonly unknown[])[]) =>
  mirarDibujos(
    {
      view: [0, 0, 600, 800],
      commonObjs: new Map([["lineas", { name: "JQOFYT+LINE10" }]]),
      // Both arrays come from the same list, so index i names one order in both, which is how
      // mirarDibujos pairs them. An order without data, such as a save, leaves undefined at its
      // index.
      getOperatorList: async () => ({
        fnArray: ordenes.map(([orden]) => orden),
        argsArray: ordenes.map(([, datos]) => datos),
      }),
    } as unknown as PDFPageProxy,
    [1, 0, 0, 1, 0, 0],
  );

test("de una página salen las raíces que dibuja, las fórmulas que son un dibujo entero y los puntos de una lista", async () => {
  // A box from (50, 700) to (90, 712) that is neither filled nor stroked. The signs and the
  // picture expected below take their limits from it.
  const recorte = [OPS.constructPath, [OPS.endPath, [[0, 50, 700, 1, 90, 700, 1, 90, 712, 1, 50, 712, 4]]]];
  const alto = { arriba: 712, abajo: 700 };
  // Only the starting point changes between these glyph outlines, so it alone must tell one sign
  // from another. The last array is the bounding box: at a scale of 0.01, 4000 by 1200 becomes 40
  // by 12, the size of the clip.
  const curva = (x: number, y: number) => [
    OPS.constructPath,
    [OPS.fill, [[0, x, y, 2, 1, 1, 2, 2, 3, 3, 4]], [0, 0, 4000, 1200]],
  ];
  // One outline holds both the root and the bar over its contents, so it has to come out as two
  // things. The sign takes 8.5 from x 50, and the rule goes on from 58.5 to the edge of the clip
  // at 90.
  const raiz = await mirar(recorte, [OPS.save], [OPS.transform, [0.01, 0, 0, 0.01, 50, 700]], curva(95, 702));
  expect(raiz.signos).toEqual([{ str: "√", width: 8.5, transform: [10, 0, 0, 10, 50, 703.5], alto }]);
  expect(raiz.rayas).toEqual([{ x: 58.5, fin: 90, abajo: 711, arriba: 711.5 }]);
  // El paréntesis de una matriz alta, la flecha de «AB» y la tilde de «xy» también lo son, y un trazo parecido, no.
  const deKatex = await mirar(
    recorte,
    [OPS.transform, [0.01, 0, 0, 0.01, 50, 700]],
    curva(863, 9),
    curva(0, 241),
    curva(0, 6),
    curva(344, Math.fround(55.266)),
    curva(344, 55),
  );
  // Five outlines go in and four signs come out. Math.fround gives 55.266 as a 32-bit float holds
  // it, which differs from the plain double; the last outline starts at 55 instead and matches no
  // sign. Only the parenthesis carries the height of its clip.
  expect(deKatex.signos).toEqual([
    { str: "(", width: 40, transform: [10, 0, 0, 10, 50, 703.5], alto },
    { str: "→", width: 40, transform: [10, 0, 0, 10, 50, 703.5] },
    { str: "︸", width: 40, transform: [10, 0, 0, 10, 50, 703.5] },
    { str: "˜", width: 40, transform: [10, 0, 0, 10, 50, 703.5] },
  ]);
  // La flecha de un equilibrio son dos mitades, y la de «A ⟷ B» también.
  const mitad = (x: number) => [OPS.constructPath, [OPS.endPath, [[0, x, 0, 1, x + 9, 0, 1, x + 9, 9, 1, x, 9, 4]]]];
  // Each half has its own clip, 9 wide, from 50 to 59 and from 59 to 68, so the joined sign
  // measures 18. The restore between them matters: without it the second transform would multiply
  // the first one and land elsewhere.
  const enDosMitades = (izquierda: number, y: number) => [
    [OPS.save],
    mitad(50),
    [OPS.transform, [0.01, 0, 0, 0.01, 50, 0]],
    curva(izquierda, y),
    [OPS.restore],
    mitad(59),
    [OPS.transform, [0.01, 0, 0, 0.01, 59, 0]],
    curva(0, 241),
  ];
  // The right half is the same in both cases, so the start of the left half decides which arrow is
  // read.
  const flechas = await Promise.all([enDosMitades(7, 435), enDosMitades(400000, 241)].map((una) => mirar(...una)));
  expect(flechas.map(({ signos }) => signos)).toMatchObject([[{ str: "⇌", width: 18 }], [{ str: "⟷", width: 18 }]]);
  // Y no son los trazos de ningún esquema.
  expect(deKatex.torcidos).toHaveLength(1);
  // Y en MathJax, la raya de encima de «AB» es un guion mil veces más ancho, y se ve lo que cabe en su recorte.
  const deMathjax = await mirar(
    recorte,
    [OPS.setFont, ["f1", 10]],
    [OPS.setTextMatrix, [[1, 0, 0, 1, 40, 702]]],
    [OPS.showText, [["0", ",", "3", "6", "="].map((unicode) => ({ unicode, width: unicode === "=" ? 900 : 500 }))]],
    [OPS.setTextMatrix, [[1000, 0, 0, 1, -4000, 707.5]]],
    [OPS.showText, [[{ unicode: "–", width: 500 }]]],
  );
  expect(deMathjax.elevados.map(({ escritas }) => escritas)).toEqual([2]);
  // The dash is 0.5 × 10 × 1000 = 5000 wide and runs from -4000 to 1000; the clip leaves 50 to 90.
  // It sits 2.5 above its baseline of 707.5, hence 710.
  expect(deMathjax.rayas).toMatchObject([{ x: 50, fin: 90, abajo: 710, arriba: 710.3 }]);
  // An image mask fills the unit square, so the matrix alone gives the rule: 30 wide and 0.4 high.
  // The negative scale makes it hang below 700, and abajo must still be the smaller value.
  const estirada = await mirar([OPS.transform, [30, 0, 0, -0.4, 50, 700]], [OPS.paintSolidColorImageMask, []]);
  expect(estirada.rayas).toMatchObject([{ x: 50, fin: 80, abajo: 699.6, arriba: 700 }]);
  const formula = await mirar(recorte, curva(1, 2), curva(3, 4));
  // Two outlines that match no sign, inside one clip, count as a single picture with the size of
  // that clip.
  expect(formula.imagenes).toEqual([{ x: 50, y: 700, ancho: 40, alto: 12 }]);
  // Un navegador dice su color y su marca entre el sitio de una imagen y la imagen.
  const imagen = (x: number, lado: number) => [
    [OPS.save],
    [OPS.transform, [lado, 0, 0, lado, x, 600]],
    [OPS.setFillRGBColor, ["#000000"]],
    [OPS.endMarkedContent],
    [OPS.restore],
  ];
  // No order here paints an image; the place is taken from the transform. The squares at 300 and
  // 304 touch, since 300 + 4 = 304, and neither is a list dot; the one at 200 stands alone and is.
  // The one of side 90 is too big.
  const web = await mirar(...imagen(50, 90), ...imagen(200, 4), ...imagen(300, 4), ...imagen(304, 4));
  expect(web.imagenes.map(({ x }) => x)).toEqual([50, 200, 300, 304]);
  expect(web.puntos.map(({ x }) => x)).toEqual([200]);
  expect([web.trazos, formula.trazos]).toEqual([0, 3]);
  // Una captura con su sombra pintada encima; lo que sólo cambia la escala de la página no es una imagen.
  const conSombra = await mirar(
    [OPS.save],
    [OPS.transform, [10, 0, 0, 10, 0, 0]],
    [OPS.transform, [30, 0, 0, 24, 15, 49]],
    [OPS.transform, [0.9, 0, 0, 0.001, 0.05, 0.005]],
    [OPS.restore],
  );
  // Nested matrices multiply: 10 × 30 gives 300, and 0.9 of that gives 270 for the shadow. The
  // outer scale of 10 adds no entry.
  expect(conSombra.imagenes.map(({ ancho }) => ancho)).toEqual([300, 270]);
  // The box measures 4 by 4, small enough for a list dot, and being stroked instead of filled is
  // what sets contorno.
  const bolita = [OPS.constructPath, [OPS.stroke, [[0, 10, 12, 2, 1, 1, 2, 2, 3, 3, 4]], [10, 10, 14, 14]]];
  expect((await mirar(bolita)).puntos).toEqual([{ x: 10, y: 10, ancho: 4, alto: 4, contorno: true }]);
  const raya = (hasta: number) => [OPS.constructPath, [OPS.stroke, [[0, 10, 50, 1, 10, hasta]]]];
  const cuadrada = await mirar([OPS.setLineWidth, [3]], raya(53), raya(90));
  expect(cuadrada.puntos).toEqual([{ x: 8.5, y: 50, ancho: 3, alto: 3 }]);
  // LaTeX dibuja «␣» con una raya entre dos patas; un guion bajo no las tiene.
  const alPie = [OPS.constructPath, [OPS.stroke, [[0, 10, 50, 1, 13.3, 50]]]];
  // The base is 3.3 long and comes between its two legs in painting order; neither it nor the legs
  // may survive as rules.
  expect((await mirar(raya(51.4), alPie, raya(51.4))).rayas).toEqual([]);
  // La del quebrado de un exponente es aún más corta.
  const corta = [OPS.constructPath, [OPS.stroke, [[0, 10, 50, 1, 12.49, 50]]]];
  // The same base of 3.3 is kept when no legs surround it, and so is one of 2.49.
  expect((await mirar(alPie, corta)).rayas).toHaveLength(2);
  // De cada raya se sabe qué letra se pinta detrás: la de una raíz o la de un denominador.
  const letra = (y: number) => [
    [OPS.setTextMatrix, [[1, 0, 0, 1, 10, y]]],
    [OPS.showText, [[{ unicode: "x", width: 500 }]]],
  ];
  // The rule is painted between the letters at 57 and 43, so sigue must hold the first letter
  // after it, not the one before nor the later one at 20.
  const quebrado = await mirar([OPS.setFont, ["f1", 10]], ...letra(57), alPie, ...letra(43), ...letra(20));
  expect(quebrado.rayas).toMatchObject([{ sigue: [10, 43] }]);
  // Y la de un guion bajo, según lo pequeña que sea su letra.
  const minima = [OPS.constructPath, [OPS.stroke, [[0, 15, 50, 1, 17.1, 50]]]];
  // The rule is 2.1 long and starts just after the letter. That is 0.3 of a size 7 letter, and it
  // is kept; it is 0.21 of a size 10 letter, and it is dropped.
  const tras = async (tam: number) => (await mirar([OPS.setFont, ["f1", tam]], ...letra(50), minima)).rayas.length;
  expect([await tras(7), await tras(10)]).toEqual([1, 0]);
});

test("ni el color de un dibujo ni el espacio entre sus letras llegan a lo que se escribe después, y el contorno de un país no impide leer su página", async () => {
  const escribir = (unicode: string) => [OPS.showText, [[{ unicode, width: 500 }]]];
  const rojo = [OPS.setFillRGBColor, ["#ff0000"]];
  const separadas = [OPS.setCharSpacing, [40]];
  const letra = [OPS.setFont, ["letra", 10]];
  const { letras } = await mirar(
    letra,
    [OPS.save],
    rojo,
    separadas,
    escribir("a"),
    [OPS.restore],
    escribir("b"),
    escribir("c"),
  );
  // The «a» advances 5 for its width and 40 for the spacing, so «b» lands at 45. The restore
  // brings back colour and spacing but not the text position, and «c» follows only 5 later.
  expect(letras.map(({ enColor, transform }) => [enColor, transform[4]])).toEqual([
    ["#ff0000", 0],
    ["", 45],
    ["", 50],
  ]);
  // So many numbers can overflow the argument limit of the engine if a path is spread into a
  // single call. The letter painted afterwards has to be read all the same.
  const contorno = new Float32Array(600_000).fill(1);
  expect((await mirar([OPS.constructPath, [OPS.endPath, [contorno]]], escribir("a"))).escrito).toBe("a");
});

test("una curva hecha de rayas cortísimas y la flecha que es un signo son trazos de un dibujo, y los bordes de unas celdas no", async () => {
  // A full turn in 200 steps around (100, 100) with radius 20. The first step is a move and the
  // others are lines, so the circle contains no curve order and must be recognised by its many
  // small changes of direction.
  const vueltas = Array.from({ length: 200 }, (_, i) => (Math.PI * i) / 100);
  const curva = vueltas.flatMap((giro, i) => [Number(i > 0), 100 + 20 * Math.cos(giro), 100 + 20 * Math.sin(giro)]);
  // A border 0.4 high with bevelled ends. Ten copies in one path add up many slanted segments,
  // which must not be taken for a curve.
  const borde = [0, 50, 700, 1, 51, 699.6, 1, 89, 699.6, 1, 90, 700, 4];
  const bordes = Array<number[]>(10).fill(borde).flat();
  const { torcidos } = await mirar(
    [OPS.constructPath, [OPS.stroke, [curva], [80, 80, 120, 120]]],
    [OPS.constructPath, [OPS.fill, [bordes], [50, 699.6, 90, 700]]],
    [OPS.setFont, ["lineas", 10]],
    [OPS.setTextMatrix, [[1, 0, 0, 1, 200, 600]]],
    [OPS.showText, [[{ unicode: "✑", width: 1000 }]]],
  );
  // The circle is reported by its box. The arrow depends on the font name found in commonObjs, and
  // its width, 1000 thousandths of size 10, serves as both sides of the square.
  expect(torcidos).toEqual([
    { x: 80, y: 80, ancho: 40, alto: 40 },
    { x: 200, y: 600, ancho: 10, alto: 10 },
  ]);
});

test("el quebrado que hay junto a una malla de miles de rayas conserva la suya", () => {
  const raya = (y: number, alto = 0): Raya => ({ x: 50, fin: 60, abajo: y, arriba: y + alto });
  // The grid alone already has RAYAS_DE_UNA_PAGINA rules, so the two added below take the list
  // past that number.
  const malla = Array.from({ length: RAYAS_DE_UNA_PAGINA }, (_, i) => raya(400 + i / 10));
  const escritos = [{ str: "R", width: 8, transform: [10, 0, 0, 10, 51, 705] }];
  // The first rule runs from 50 to 60, under an «R» that spans 51 to 59 with its baseline 4
  // higher. The second is 200 tall and crosses part of the grid's height, yet it is upright and
  // stays.
  const [deQuebrado, dePie] = [raya(701), raya(300, 200)];
  expect(quitarMalla([...malla, deQuebrado, dePie], escritos)).toEqual([deQuebrado, dePie]);
});

test("la raya de un quebrado muy pequeño de una web lo es, y los guiones de un borde discontinuo y un punto cuadrado no", async () => {
  const figura = (x: number, ancho: number, alto: number) =>
    [0, x, 700, 1, x + ancho, 700, 1, x + ancho, 700 + alto, 1, x, 700 + alto, 4] as const;
  const pintar = (...pasos: readonly number[]) => [OPS.constructPath, [OPS.fill, [pasos]]];
  // The same 2.25 by 0.75 box is a rule when it is alone in its path and nothing when a twin
  // follows 1.75 away in that path. The 1.5 by 1.5 box is as tall as it is wide.
  const { rayas } = await mirar(
    pintar(...figura(50, 2.25, 0.75)),
    pintar(...figura(80, 2.25, 0.75), ...figura(84, 2.25, 0.75)),
    pintar(...figura(90, 1.5, 1.5)),
  );
  expect(rayas).toMatchObject([{ x: 50, fin: 52.25 }]);
});

test("una raya discontinua de la que cada guion se pinta aparte es una sola, tumbada o de pie, y un guion de pie suelto no es nada", async () => {
  const guiones = (cuantos: number, dePie: boolean) =>
    Array.from({ length: cuantos }, (_, i) => {
      // Each dash is 1.9 long and starts 2.5 after the previous one, leaving gaps of 0.6. The
      // twentieth starts 47.5 along, so the joined rule ends at 50 + 47.5 + 1.9 = 99.4, or at
      // 749.4 when upright.
      const [x, y, fin, arriba] = dePie
        ? [50, 700 + 2.5 * i, 50.5, 701.9 + 2.5 * i]
        : [50 + 2.5 * i, 700, 51.9 + 2.5 * i, 700.5];
      return [OPS.constructPath, [OPS.fill, [[0, x, y, 1, fin, y, 1, fin, arriba, 1, x, arriba, 4]]]];
    });
  // Both runs start at (50, 700) and must not mix. The last call repeats one upright dash by
  // itself, which adds no third rule.
  expect((await mirar(...guiones(20, false), ...guiones(20, true), ...guiones(1, true))).rayas).toMatchObject([
    { x: 50, fin: 99.4, abajo: 700, arriba: 700.5 },
    { x: 50, fin: 50.5, abajo: 700, arriba: 749.4 },
  ]);
});

test("la raya de puntos de una página web, que los pinta uno a uno, es una sola, y un punto suelto no es nada", async () => {
  const puntos = (x: number, cuantos: number) =>
    Array.from({ length: cuantos }, (_, i) => {
      // Squares of 0.75 every 1.5: the twenty-first starts at 80 and ends at 80.75, where the
      // joined rule must end.
      const [desde, hasta] = [x + 1.5 * i, x + 1.5 * i + 0.75];
      const esquinas = [0, desde, 700, 1, hasta, 700, 1, hasta, 700.75, 1, desde, 700.75, 4];
      return [OPS.constructPath, [OPS.fill, [esquinas]]];
    });
  const { rayas } = await mirar(...puntos(50, 21), ...puntos(200, 1));
  expect(rayas).toMatchObject([{ x: 50, fin: 80.75, abajo: 700, arriba: 700.75 }]);
});

test("los guiones que un navegador pinta de una vez son una sola raya, y unas barras tan anchas como lo que las separa, no", async () => {
  const guiones = (largo: number, hueco: number) => {
    const esquinas = Array.from({ length: 6 }, (_, i) => {
      // With 2.25 and 1.5 the sixth dash starts at 68.75 and ends at 71, and the six become one.
      // With 20 and 20 the gap equals the bar, and the six stay apart.
      const [x, fin] = [50 + (largo + hueco) * i, 50 + (largo + hueco) * i + largo];
      return [0, x, 700, 1, fin, 700, 1, fin, 700.75, 1, x, 700.75];
    });
    return [OPS.constructPath, [OPS.fill, [esquinas.flat()]]];
  };
  expect((await mirar(guiones(2.25, 1.5))).rayas).toMatchObject([{ x: 50, fin: 71, abajo: 700, arriba: 700.75 }]);
  expect((await mirar(guiones(20, 20))).rayas).toHaveLength(6);
});

test("lo que un documento estropeado no dice con números no deja sin sitio lo que se pinta después", async () => {
  const [otraCosa, letra] = [{ name: "R18" }, { unicode: "a", originalCharCode: 97, width: 500 }];
  // The broken transform, text matrix and move are skipped whole: applying just the 12 of the
  // broken move would leave the letter at 712. The broken font order must not replace the size of
  // 10 either.
  const { letras, rayas } = await mirar(
    [OPS.setFont, ["f", 10]],
    [OPS.setFont, ["f", otraCosa]],
    [OPS.transform, [1, 0, 0, otraCosa, 0, 0]],
    [OPS.setTextMatrix, [Float32Array.of(1, 0, 0, 1, 50, NaN)]],
    [OPS.moveText, [otraCosa, 12]],
    [OPS.moveText, [50, 700]],
    [OPS.showText, [[letra]]],
    [OPS.constructPath, [OPS.stroke, [[0, 10, 50, 1, 90, 50]]]],
  );
  expect(letras.map(({ transform }) => transform)).toEqual([[10, 0, 0, 10, 50, 700]]);
  expect(rayas).toMatchObject([{ x: 10, fin: 90 }]);
});

test("los dos bordes de una celda pintados de una vez, como una «L» rellena, son dos rayas, y una «L» gorda no", async () => {
  const ele = async (grosor: number) => {
    // For a thickness of 1.5 the inner corner is (151.5, 721.5). The outline splits into an
    // upright bar and a flat one that both include the shared corner, so each reaches the full 720
    // and 153.
    const [x, y] = [153 - grosor, 720 + grosor];
    const esquinas = [0, x, 754, 1, 153, 754, 1, 153, 720, 1, 73, 720, 1, 73, y, 1, x, y];
    return (await mirar([OPS.constructPath, [OPS.eoFill, [esquinas]]])).rayas;
  };
  expect(await ele(1.5)).toMatchObject([
    { x: 151.5, fin: 153, abajo: 720, arriba: 754 },
    { x: 73, fin: 153, abajo: 720, arriba: 721.5 },
  ]);
  expect(await ele(10)).toEqual([]);
});

test("la raya de tres puntos que Word pone bajo la cabecera de una tabla es una raya, y una barra igual de gruesa y corta no", async () => {
  const barra = (fin: number) => [
    OPS.constructPath,
    [OPS.fill, [[0, 50, 700, 1, fin, 700, 1, fin, 703, 1, 50, 703, 4]]],
  ];
  // Both bars are 3 high; a length of 100 makes a rule and one of 10 does not.
  expect((await mirar(barra(150), barra(60))).rayas).toMatchObject([{ x: 50, fin: 150, abajo: 700, arriba: 703 }]);
});

test("la raya tan gruesa como un renglón es el fondo de lo que lleva escrito, y la de debajo vuelve a ser fina", async () => {
  const raya = (y: number) => [OPS.constructPath, [OPS.stroke, [[0, 50, y, 1, 250, y]]]];
  // The width of 11 is set inside the save, so after the restore the second stroke must be thin
  // again. For the thick one abajo is still the y of the path, 700, not its lower edge.
  const { rayas } = await mirar([OPS.save], [OPS.setLineWidth, [11]], raya(700), [OPS.restore], raya(680));
  expect(rayas.map(({ abajo, esFondo = false }) => [abajo, esFondo])).toEqual([
    [700, true],
    [680, false],
  ]);
});

test("lo que asoma por el borde de una página web, del renglón que va en la otra, no se ve", async () => {
  const borde = [0, 50, 40, 1, 500, 40, 1, 500, 760, 1, 50, 760, 4];
  const hoja = [OPS.constructPath, [OPS.endPath, [borde]]];
  const escribir = (unicode: string, y: number) => [
    [OPS.setFont, ["f1", 10]],
    [OPS.setTextMatrix, [[1, 0, 0, 1, 60, y]]],
    [OPS.showText, [[{ unicode, width: 500 }]]],
  ];
  // The clip order comes before its path and takes effect with it. The box spans 40 to 760: «p»
  // starts above it, and «Ó», at 33 with size 10, only pokes in from below. After the restore, «7»
  // at 20 is visible again.
  const { letras } = await mirar(
    [OPS.save],
    [OPS.eoClip],
    hoja,
    ...escribir("p", 762),
    ...escribir("a", 750),
    ...escribir("Ó", 33),
    [OPS.restore],
    ...escribir("7", 20),
    // Un recorte que además se pinta no deja en el siguiente trazado nada por recortar.
    [OPS.clip],
    [OPS.constructPath, [OPS.fill, [borde], [50, 40, 500, 760]]],
    hoja,
    ...escribir("8", 20),
  );
  expect(letras.map(({ str, noSeVe }) => [str, noSeVe])).toEqual([
    ["p", true],
    ["a", false],
    ["Ó", true],
    ["7", false],
    ["8", false],
  ]);
});

test("la raya de «Ā», si la fórmula es un dibujo, es tan larga como deja su recorte", async () => {
  // After the starting point and the first curve code the data is all ones, so the letter has to
  // be recognised without its real outline.
  const a = [0, 208, 74, 2, ...Array<number>(291).fill(1)];
  const { trazadas, rayas } = await mirar(
    [OPS.save],
    [OPS.transform, [0.01, 0, 0, 0.01, 50, 700]],
    [OPS.constructPath, [OPS.fill, [a], [35, 0, 726, 716]]],
    [OPS.restore],
    [OPS.save],
    [OPS.clip],
    [OPS.constructPath, [OPS.endPath, [[0, 50, 705, 1, 57.5, 705, 1, 57.5, 710, 1, 50, 710, 4]]]],
    [OPS.transform, [0.03, 0, 0, 0.01, 46, 705]],
    [
      OPS.constructPath,
      [OPS.fill, [[0, 0, 248, 1, 0, 285, 1, 499, 285, 1, 499, 248, 1, 0, 248, 4]], [0, 248, 499, 285]],
    ],
  );
  expect(trazadas.map(({ str }) => str)).toEqual(["A"]);
  // Scaled by 0.03 from x 46, the bar would run from 46 to 60.97; the clip trims it to 50 and
  // 57.5.
  expect(rayas).toMatchObject([{ x: 50, fin: 57.5 }]);
});

test("si las fórmulas son dibujos, las que empiezan en la página siguiente no dejan en ésta sus letras más altas", async () => {
  const a = [0, 208, 74, 2, ...Array<number>(291).fill(1)];
  const letraEn = (y: number) =>
    [
      [OPS.save],
      [OPS.transform, [0.01, 0, 0, 0.01, 50, y]],
      [OPS.constructPath, [OPS.fill, [a], [35, 0, 726, 716]]],
      [OPS.restore],
    ] as const;
  const { trazadas } = await mirar(
    [OPS.clip],
    [OPS.constructPath, [OPS.endPath, [[0, 28, 28, 1, 567, 28, 1, 567, 815, 1, 28, 815, 4]]]],
    ...letraEn(40),
    ...letraEn(21.5),
  );
  // The letter is 7.16 high. From 21.5 it reaches 28.66, so barely its top enters the clip that
  // begins at 28, and it is left out.
  expect(trazadas.map(({ transform }) => transform[5])).toEqual([40]);
});

test("la curva de una gráfica y las rayas de su cuadrícula llegan hasta donde las corta su recorte, y las que quedan fuera no se ven", async () => {
  const { torcidos, rayas } = await mirar(
    [OPS.clip],
    [OPS.constructPath, [OPS.endPath, [[0, 50, 300, 1, 250, 300, 1, 250, 400, 1, 50, 400, 4]]]],
    [OPS.constructPath, [OPS.stroke, [[0, 60, 310, 2, 90, 320, 100, 500, 200, 700]], [60, 310, 200, 700]]],
    ...[350, 600].map((y) => [OPS.constructPath, [OPS.stroke, [[0, 60, y, 1, 400, y]], [60, y, 400, y]]]),
  );
  // The box of the curve rises to 700, but the clip ends at 400, which leaves a height of 90 from
  // 310.
  expect(torcidos).toEqual([{ x: 60, y: 310, ancho: 140, alto: 90 }]);
  // The line at 350 is cut from 400 to 250, the right edge of the clip, and the one at 600 lies
  // wholly outside.
  expect(rayas).toMatchObject([{ x: 60, fin: 250, abajo: 350 }]);
});

test("unas franjas recortadas en redondo son un dibujo, y lo que va en una ficha de esquinas redondas, no", async () => {
  const redondo = [0, 0, 50, ...[0, 1, 2, 3].flatMap(() => [2, 0, 20, 20, 0, 50, 0])];
  // This adds one straight segment to the four curves, and it is enough to turn the round drawing
  // into a card with sides.
  const conLados = [...redondo, 1, 0, 50];
  const recortar = async (pasos: readonly number[]) =>
    (await mirar([OPS.clip], [OPS.constructPath, [OPS.endPath, [pasos], [0, 0, 100, 100]]])).torcidos;
  expect(await recortar(redondo)).toEqual([{ x: 0, y: 0, ancho: 100, alto: 100 }]);
  expect(await recortar(conLados)).toEqual([]);
});

test("una circunferencia lo es aunque su trazo salga de su centro y vuelva a él, y un óvalo no", () => {
  // Four curves that go from (9, 0) through (0, 9), (-9, 0) and (0, -9) back to the start, so
  // principio has to come before them.
  const curvas = [2, 9, 4, 4, 9, 0, 9, 2, -4, 9, -9, 4, -9, 0, 2, -9, -4, -4, -9, 0, -9, 2, 4, -9, 9, -4, 9, 0];
  const [centro, principio] = [
    [0, 0, 0],
    [0, 9, 0],
  ] as const;
  // The factor ancho stretches only the horizontal axis: with 2 the box becomes 36 by 18, no
  // longer round. An undefined result means it is not a circle.
  const esRedondel = (trazado: readonly number[], ancho = 1) =>
    redondelDe([OPS.fillStroke, [trazado], [-9, -9, 9, 9]], [ancho, 0, 0, 1, 0, 0]) !== undefined;
  expect([
    esRedondel([...principio, ...curvas, 4]),
    esRedondel([...centro, ...principio, ...curvas, 4, ...centro]),
    esRedondel([...principio, ...curvas, 4], 2),
  ]).toEqual([true, true, false]);
});
