import { expect, test } from "vitest";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import { type Escrito, leer } from "./leerDetrasDePrueba.ts";
import { ponerEnSuHueco } from "./pintadoDetras.ts";

test("las fórmulas que una página pinta detrás del texto se leen en el hueco que les dejó", () => {
  const texto: Escrito[] = [
    ["Para derivar", 50, 500],
    ["con respecto a", 160, 500],
    [", se baja el exponente y queda una fórmula como la de aquí debajo:", 240, 500],
    ["Y así siempre que haga falta en lo que queda de curso.", 50, 440],
  ];
  const enElTexto: Escrito[] = [
    ["f", 115, 500],
    ["( ) =", 120, 500],
    ["x", 126, 500],
    ["x", 150, 500],
    ["2", 155, 504, 7],
    ["x", 233, 500],
  ];
  const aparte: Escrito[] = [
    ["=", 140, 470],
    ["2", 150, 464],
    ["y", 130, 470],
    ["a", 148, 477],
    ["n", 153, 481, 7],
  ];
  expect(leer([...texto, ...enElTexto, ...aparte], [[147, 157, 473]])).toBe(
    "Para derivar f ( x ) = x 2 con respecto a x , se baja el exponente y queda una fórmula como la de aquí debajo: " +
      "y = a n 2 Y así siempre que haga falta en lo que queda de curso.",
  );
  const conComa: Escrito[] = [
    ["usando", 50, 470],
    [",", 106, 470],
    ["se llega a la misma solución.", 130, 470],
  ];
  expect(leer([...texto.slice(0, 3), ...conComa, texto[3]!, ...enElTexto, ["x = z y", 82, 470]])).toContain(
    "usando x = z , y se llega",
  );
  // Un renglón muy estirado llega palabra a palabra.
  const estirado = ["se firma", "en", "español", "y", "inglés, y las dos copias valen lo mismo."].map(
    (palabra, i): Escrito => [palabra, [50, 98, 116, 159, 172][i]!, 500],
  );
  const debajo: Escrito = ["Si no dicen lo mismo, vale la primera.", 50, 488];
  expect(leer([...estirado.toSpliced(2, 1), debajo, estirado[2]!])).toContain("en español y inglés");
  const matriz: Escrito[] = [
    ["A =", 100, 470],
    ["(", 118, 470],
    ["1", 124, 476],
    ["3", 124, 464],
    ["2", 140, 476],
    ["4", 140, 464],
    [")", 146, 470],
  ];
  expect(leer([...texto, ...enElTexto, ...matriz])).toContain("debajo: A = ( 1 3 2 4 ) Y así");
  // LibreOffice sólo deja para el final las que van centradas en su renglón.
  const centrada: Escrito[] = [
    ["d", 250, 470],
    ["= v · t", 258, 470],
  ];
  expect(leer([...texto.slice(2), ["1", 300, 20], ...centrada])).toContain("debajo: d = v · t Y así");
  // De una fórmula estropeada puede quedar sólo un signo que no dice en qué renglón va.
  expect(leer([...texto, ...enElTexto, ["∑", 140, 470]])).toContain("debajo: ∑ Y así");
});

test("en una página web, una fórmula se lee en su sitio aunque lo de alrededor sean renglones cortos", () => {
  const alto = { arriba: 485, abajo: 460 };
  const texto: Escrito[] = [
    ["La matriz:", 50, 500],
    ["A =", 100, 470],
    ["(", 118, 470, 10, alto],
    [")", 146, 470, 10, alto],
    ["La identidad:", 50, 440],
    ["Y ya.", 50, 380],
  ];
  const celdas: Escrito[] = [
    ["1", 124, 476],
    ["2", 140, 476],
    ["3", 124, 464],
    ["4", 140, 464],
    ["I = 1", 100, 410],
  ];
  expect(leer([...texto, ...celdas], [], true)).toBe("La matriz: A = ( 1 2 3 4 ) La identidad: I = 1 Y ya.");
  const otraColumna: Escrito[] = [
    ["x = 1", 300, 500],
    ["y = 2", 300, 470],
  ];
  const seguido = [...texto, ...otraColumna];
  expect(leer(seguido, [], true)).toBe(seguido.map(([escrito]) => escrito).join(" "));
  // La celda de una tabla, más abajo, no es su columna aunque sea lo único largo.
  const conTabla: Escrito[] = [
    ["Se sabe lo que mide cada lado del triángulo.", 50, 600],
    ["Solución:", 50, 500],
    ["Por tanto, eso es así.", 50, 440],
    ["Los datos que da el enunciado del problema", 110, 400],
  ];
  const centrada: Escrito = ["x = 1", 180, 470, 12, undefined, 10];
  expect(leer([...conTabla, centrada], [], true)).toContain("Solución: x = 1 Por tanto");
  // Ni lo que sigue al hueco que separa dos igualdades.
  const enUnaFrase: Escrito[] = [
    ["Se sabe lo que mide cada lado del triángulo.", 50, 600],
    ["Segundo", 50, 500],
    ["y ya son dos números naturales.", 133, 440],
    centrada,
    ["a = 1,", 50, 440, 10, undefined, 10],
    ["b = 2", 104, 440, 10, undefined, 10],
  ];
  expect(leer(enUnaFrase, [], true)).toContain("Segundo x = 1 a = 1, b = 2 y ya");
});

test("en una página web se sabe qué letras son de sus fórmulas: la que lleva palabras va entera, y la que empieza la página, delante", () => {
  const deFormula = (texto: string, x: number, y: number): Escrito => [texto, x, y, 12, undefined, 10];
  const texto: Escrito[] = [
    ["es la riqueza, y lo que queda:", 50, 500],
    ["AB", 50, 440],
    ["×", 63, 440],
    ["AC", 70, 440],
  ];
  const formulas = [
    deFormula("R = 2", 150, 540),
    deFormula("gramos de soluto = 1 −", 100, 470),
    deFormula("= 3", 260, 470),
    deFormula("x", 240, 476),
    deFormula("y", 240, 463),
    deFormula("→", 52, 450),
    deFormula("→", 72, 450),
  ];
  expect(leer([...texto, ...formulas], [[238, 248, 473]], true)).toBe(
    "R = 2 es la riqueza, y lo que queda: gramos de soluto = 1 − x y = 3 → AB × → AC",
  );
});

test("lo que sigue a una suma se queda en su renglón, aunque lo más bajo de él sea lo que la suma lleva debajo", () => {
  const cuenta = (...escritos: Escrito[]) =>
    escritos.map(([que, x, y, tam = 10]): Escrito => [que, x, y, tam, undefined, 10]);
  const escrito = leer(
    [
      ["Desarrollamos la expresión de la suma, que es ésta:", 50, 500],
      ["Hallamos cada uno de estos sumatorios.", 50, 400],
      ...cuenta(
        ["s", 130, 470],
        ["=", 140, 470],
        ["∑", 150, 470],
        ["i", 151, 461, 7],
        ["a", 162, 470],
        // El exponente y el subíndice empiezan en el mismo sitio.
        ["k", 167, 474, 7],
        ["i", 167, 468, 7],
        ["=", 174, 470],
      ),
      ...cuenta(["=", 140, 430], ["b", 150, 430]),
    ],
    [],
    true,
  );
  expect(escrito).toContain("a k i = = b Hallamos");
});

test("la raya de una media no divide a lo que tiene encima, si sigue más allá de ella", () => {
  const texto: Escrito[] = [
    ["¿Se rechaza la hipótesis con estos datos?", 50, 500],
    ["Sí, porque el resultado es menor que el límite.", 50, 440],
  ];
  const formulas = [
    ["α", 50, 485],
    ["= 0.05", 58, 485],
    ["x", 50, 471],
    ["= 1000", 58, 471],
  ] as const;
  const pintadas = formulas.map(([str, x, y]): Escrito => [str, x, y, 12, undefined, 10]);
  expect(leer([...texto, ...pintadas], [[50, 56, 479]], true)).toContain("α = 0.05 x = 1000");
});

test("lo que va debajo de una frase con un quebrado no la parte por su denominador", () => {
  const texto: Escrito[] = [
    ["La velocidad media es v =", 50, 500],
    ["Δx", 180, 508],
    ["Δt", 180, 489],
    ["y se mide en metros por segundo.", 195, 500],
    ["Con eso se acaba la lección, que no es tan larga como la otra.", 50, 440],
  ];
  expect(leer([...texto, ["F = ma", 60, 468]], [[178, 192, 502]], true)).toContain(
    "Δt y se mide en metros por segundo. F",
  );
});

test("en una página web a dos columnas, cada fórmula se queda en la suya", () => {
  const columnas: Escrito[] = [
    ["Todo esto se lee en la primera columna,", 50, 500],
    ["y sigue debajo de su única fórmula.", 50, 440],
    ["Todo esto se lee en la segunda columna,", 300, 485],
    ["que sigue debajo de la segunda fórmula.", 300, 440],
  ];
  const formulas = [
    ["F = ma", 120, 465],
    ["p = mv", 370, 500],
    ["W = Fd", 370, 465],
  ] as const;
  const pintadas = formulas.map(([str, x, y]): Escrito => [str, x, y, 12, undefined, 10]);
  expect(leer([...columnas, ...pintadas], [], true)).toBe(
    "Todo esto se lee en la primera columna, F = ma y sigue debajo de su única fórmula. " +
      "p = mv Todo esto se lee en la segunda columna, W = Fd que sigue debajo de la segunda fórmula.",
  );
});

test("en una página web, cada fórmula va en su renglón o en su sitio entre dos, por juntos que vayan", () => {
  const encima: Escrito = ["a. La velocidad es la misma para los dos reactivos.", 50, 515];
  const unidades: Escrito[] = [
    encima,
    ["b. Sus unidades son: mol·L·s", 50, 494],
    [".", 205, 494],
    ["c. La velocidad aumenta con la concentración inicial.", 50, 473],
  ];
  // «s^(−1)», con sólo el exponente en la fórmula.
  expect(leer([...unidades, ["−1", 191, 499.2, 8.5, undefined, 8.5]], [], true)).toContain("mol·L·s −1 . c.");
  // La «y» entre dos fórmulas queda muy por debajo de sus exponentes: «a^(2^n) y x^(y_n)».
  const conjuncion: Escrito[] = [
    ["Con", 50, 494],
    ["y", 101, 494],
    ["se calcula la suma de todos los términos.", 140, 494],
  ];
  const potencias = [
    ["a", 80, 494, 13.4],
    ["2", 87.5, 499, 9.5],
    ["n", 92.5, 502.5, 6.7],
    ["x", 110, 494, 13.4],
    ["y", 117.5, 501, 9.5],
    ["n", 122.5, 499.7, 6.7],
  ] as const;
  const enAlto = potencias.map(([str, x, y, tam]): Escrito => [str, x, y, tam, undefined, 10]);
  expect(leer([encima, ...conjuncion, ...enAlto], [], true)).toContain("Con a 2 n y x y n se");
  // La última ecuación, más ancha, llega hasta encima del renglón corto que la sigue, y las demás no.
  const ecuaciones = [
    ["x = 1", 280, 480],
    ["2x + y + z = 4", 200, 460],
  ] as const;
  const pintadas = ecuaciones.map(([str, x, y]): Escrito => [str, x, y, 12, undefined, 10]);
  expect(leer([encima, ["Con esto ya se sabe todo lo que se pide.", 50, 420], ...pintadas], [], true)).toContain(
    "reactivos. x = 1 2x + y + z = 4 Con esto",
  );
  const enFilas = [485, 467, 449].flatMap((y): Escrito[] => [
    ["A =", 60, y, 12, undefined, 10],
    ["dh", 84, y + 6, 8.5, undefined, 8.5],
    ["dt", 84, y - 4.5, 8.5, undefined, 8.5],
  ]);
  const rayas = [485, 467, 449].map((y) => [84, 92.5, y + 3] as const);
  expect(
    leer([encima, ["Y eso es todo lo que hay que saber de este tema.", 50, 420], ...enFilas], rayas, true),
  ).toContain("A = dh dt A = dh dt A = dh dt");
});

test("en una página web que empieza por una fórmula, el número de la primera tarjeta se lee con ella", () => {
  const tarjeta: Escrito[] = [
    ["1", 50, 659],
    ["Cada consumidor maximiza su utilidad con lo que tiene.", 80, 660],
    ["Y cada firma, su beneficio.", 80, 645],
  ];
  const leida = (y: number) => leer([...tarjeta, ["q = p", 180, y, 12, undefined, 10]], [], true);
  expect(leida(700)).toMatch(/^q = p 1 Cada/);
  // Lo de una fila va más cerca, y su número, a media altura.
  expect(leida(675)).toMatch(/^1 q = p Cada/);
});

test("en una frase de una página web con MathJax, un quebrado con otros dentro no se parte en dos", () => {
  const escribir = (str: string, x: number, y: number, width: number, tam = 12) => ({
    str,
    width,
    transform: [tam, 0, 0, tam, x, y],
    fontName: "letra",
    cuerpo: tam < 12 ? tam : undefined,
  });
  const cifras = [735, 727.5, 720, 712.5].map((y, i) => escribir(String(i + 1), 61.8, y, 3.6, 7.2));
  const rayas = [
    [60.75, 66.75, 732.75],
    [58.5, 69, 725.25],
    [60.75, 66.75, 717.75],
  ].map(([x, fin, abajo]) => ({ x: x!, fin: fin!, abajo: abajo!, arriba: abajo! + 0.75 }));
  const trozos = [escribir("Uno:", 27.7, 722.1, 25.3), escribir("y otro.", 74.1, 722.1, 33.3), ...cifras];
  const lineas = lineasDePaginaPdf(ponerEnSuHueco(trozos, rayas, true), undefined, rayas);
  expect(lineas.map(({ texto }) => texto)).toEqual(["Uno: (1/2)/(3/4) y otro."]);
});

test("en una página web, el numerador de un quebrado muy pequeño puede tocar su raya, que se redondea", () => {
  const deFormula = (texto: string, x: number, y: number, tam = 12): Escrito => [texto, x, y, tam, undefined, tam];
  const escritos = [
    ["Para cada caso se tiene", 28, 682.6],
    [", como se verá.", 183, 682.6],
    deFormula("t + x", 145, 682.5),
    deFormula("[", 139, 682.5),
    deFormula("]", 175, 682.5),
    deFormula("e", 181, 675, 6),
    deFormula("1", 181, 681, 6),
  ] as const;
  expect(leer(escritos, [[181, 184, 680.5]], true)).toBe("Para cada caso se tiene [ t + x ] 1 e , como se verá.");
});

test("en una lista de fórmulas de una página web, cada punto dice cuál es el renglón de la suya", () => {
  const enLista = (str: string, x: number, y: number, tam = 14.5): Escrito => [str, x, y, tam, undefined, 12];
  const barra = (x: number): Escrito => ["|", x, 629, 14.5, { arriba: 650.1, abajo: 615.6 }, 12];
  const texto: Escrito[] = [
    ["Las fórmulas del tema:", 28, 690, 12],
    ["Fin de los apuntes.", 28, 580, 12],
  ];
  // Lo que divide toca la barra de debajo.
  const quebrado = [enLista("v", 59, 660, 10), enLista("t", 59, 650, 10)];
  const formulas = [enLista("=", 69, 655), ...quebrado, enLista("a", 85, 655), enLista("=", 101, 629)];
  const determinante = [enLista("1", 63, 638), enLista("3", 63, 621), enLista("2", 85, 638), enLista("4", 85, 621)];
  const escritos = [...texto, ...formulas, ...determinante, enLista("−2", 117, 629), barra(58), barra(92)];
  const puntos = [657, 631].map((y) => ({ x: 46, y, ancho: 4, alto: 4 }));
  expect(leer(escritos, [[58, 64, 658]], true, puntos)).toBe(
    "Las fórmulas del tema: v t = a | 1 3 2 4 | = −2 Fin de los apuntes.",
  );
});
