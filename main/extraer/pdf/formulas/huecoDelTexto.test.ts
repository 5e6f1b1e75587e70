/*
 * Each test hands over pieces of text in the order they were painted, with x and y, and compares
 * the order in which they are read back. Height grows upwards, so a piece painted later with a
 * larger y has gone back up the page. Some cases expect such a piece to move into the gap left by
 * earlier lines, and others expect the painting order to survive intact. The two kinds limit each
 * other: loosening a threshold to fill more gaps can start mixing columns or cells.
 */
import { expect, test } from "vitest";
import { type Escrito, leer } from "./leerDetrasDePrueba.ts";
import { ponerEnSuHueco } from "./pintadoDetras.ts";

test("el código que una página web pinta detrás va entre los renglones que lo rodean, y las cajas sueltas se quedan", () => {
  const texto: Escrito[] = [
    ["Se escribe así:", 50, 500],
    ["Y se llama de esta otra forma:", 50, 440],
    ["Con eso basta.", 50, 400],
  ];
  const codigo: Escrito[] = [
    ["const suma = (a, b) => {", 55, 480],
    ["return a + b }", 65, 465],
    ["suma(1, 2)", 55, 420],
  ];
  expect(leer([...texto, ...codigo])).toBe(
    "Se escribe así: const suma = (a, b) => { return a + b } Y se llama de esta otra forma: suma(1, 2) Con eso basta.",
  );
  // Here the code starts at x 100 instead of 55, far from the margin at 50, and the reading passes
  // true, as the web page tests do.
  const muyAdentro: Escrito[] = [["return a + b }", 100, 480], ...codigo.slice(2)];
  expect(leer([...texto, ...muyAdentro], [], true)).toBe(
    "Se escribe así: return a + b } Y se llama de esta otra forma: suma(1, 2) Con eso basta.",
  );
  // The formula, painted last at x 55, opens the line whose remainder starts at x 100. It climbs
  // from 440 to 480, and the lowercase start of "da el mayor." shows that something goes before
  // it.
  const alPrincipio: Escrito[] = [
    ["da el mayor.", 100, 480],
    ["Y se acabó.", 50, 440],
  ];
  expect(leer([texto[0]!, ...alPrincipio, ["=MAX(A1)", 55, 480]])).toBe(
    "Se escribe así: =MAX(A1) da el mayor. Y se acabó.",
  );
  // The column at x 70 is painted after those at 50 and 200. Three aligned rows are what
  // loQueNoSigue needs to take it as painted behind, counting from the first of them.
  const porColumnas = [
    ...["a", "ab", "br"].map((texto, i): Escrito => [texto, 50, 500 - 20 * i]),
    ...["ca", "da", "ra"].map((texto, i): Escrito => [texto, 200, 500 - 20 * i]),
    ...["21:1", "21:0", "21:5"].map((texto, i): Escrito => [texto, 70, 500 - 20 * i]),
  ];
  expect(leer(porColumnas)).toBe("a 21:1 ab 21:0 br 21:5 ca da ra");
  // This column also climbs, from 400 to 500, but it starts level with the first one and fills no
  // gap, so nothing moves.
  const otraColumna: Escrito[] = [
    ["La segunda columna empieza arriba", 300, 500],
    ["y sigue hasta abajo.", 300, 440],
  ];
  const seguido = [...texto, ...otraColumna];
  expect(leer(seguido)).toBe(seguido.map(([escrito]) => escrito).join(" "));
  // "Ctrl" and "b" fill the gaps on either side of the "+", while "tmux" falls between the lines
  // at 500 and 440.
  const conTeclas: Escrito[] = [
    ["Guía", 300, 560, 7],
    ["tmux", 55, 470],
    ["Ctrl", 100, 440, 9],
    ["b", 142, 440, 9],
  ];
  const atajos: Escrito[] = [
    ["Se abre con esta orden:", 50, 500],
    ["Se pulsa", 50, 440],
    ["+", 127, 440],
    ["y después la letra que haga falta.", 155, 440],
  ];
  expect(leer([...atajos, ...conTeclas])).toBe(
    "Guía Se abre con esta orden: tmux Se pulsa Ctrl + b y después la letra que haga falta.",
  );
  const menu = ["Qué es", "Las partes", "La mitosis"].map((texto, i): Escrito => [texto, 230, 500 - 20 * i, 5]);
  // The asterisk sits 3 lower, so "tiene núcleo" does not directly follow its neighbour on the
  // line. The menu's size 5 keeps "Qué es" from counting as the sentence around a gap.
  const lista: Escrito[] = [
    ["La", 88, 500],
    ["*", 101, 497],
    ["tiene núcleo", 107, 500],
  ];
  expect(leer([...menu, ...lista])).toBe([...menu, ...lista].map(([escrito]) => escrito).join(" "));
  // The middle column is painted last, yet its second line starts at the same x, 12 lower and in
  // lowercase, so sigueDebajo treats it as running text.
  const columnas: Escrito[] = [
    ["Lo que hay en el recuadro", 400, 500],
    ["La primera columna baja", 50, 500],
    ["hasta acabar su frase.", 50, 488],
    ["La segunda, que va en", 180, 500],
    ["medio de las dos, también.", 180, 488],
  ];
  expect(leer(columnas)).toBe(columnas.map(([escrito]) => escrito).join(" "));
});

test("una celda que empieza más arriba que el nombre de su fila no se pintó detrás", () => {
  // The cell starts at 494, above its row name at 470, but no earlier text lies beneath it.
  const tabla: Escrito[] = [
    ["Para enviar letras se usan estas formas, que se explican una a una:", 50, 540],
    ["base64", 50, 470],
    ["uuencode", 50, 458],
    ["Convierte los datos en letras", 200, 494],
    ["que caben en un correo y que", 200, 482],
    ["nadie cambia por el camino.", 200, 470],
    ["encode()", 400, 482],
  ];
  expect(leer(tabla, [], true)).toBe(tabla.map(([escrito]) => escrito).join(" "));
  // Aunque empiece por unas siglas, y al lado haya otra tarjeta, con su título más arriba.
  const tarjetas: Escrito[] = [
    ["Fundamentos", 50, 540],
    ["Circuitos y", 50, 494],
    ["componentes", 50, 482],
    ["CC/CA,", 130, 512],
    ["conexiones,", 130, 500],
    ["leyes básicas", 130, 488],
    ["y simbología", 130, 476],
    ["Instalaciones y", 250, 540],
    ["mantenimiento", 250, 526],
    ["Acometida", 250, 500],
  ];
  // "CC/CA," climbs from 482 to 512, and its column then descends to 476, below where it left:
  // sigueAlLado recognises a taller neighbour by that.
  expect(leer(tarjetas, [], true)).toBe(tarjetas.map(([escrito]) => escrito).join(" "));
});

test("en una página web, las celdas de varios renglones de una tabla no se mezclan con las de otra fila", () => {
  const celdas = [
    ["Interfaz", 154, 697, 41],
    ["aprendizaje", 207, 688, 60],
    ["Manipulación", 280, 706, 71],
    ["estadístico", 367, 688, 53],
    ["Amplio", 363, 561, 38],
    ["Buenos", 436, 534, 37],
    ["pane", 502, 552, 25],
    ["Muy fuerte", 280, 422, 58],
    ["Muy", 363, 458, 24],
  ] as const;
  const trozos = celdas.map(([str, x, y, width]) => ({
    str,
    width,
    fontName: "letra",
    transform: [12, 0, 0, 12, x, y],
  }));
  const leidas = ponerEnSuHueco(trozos, [], true).map(({ str }) => str);
  // "pane Muy" also matches the start of "Muy fuerte", so this only requires the row to stay
  // together.
  expect(leidas.join(" ")).toContain("Amplio Buenos pane Muy");
});

test("en una página web con fórmulas, dos tarjetas una al lado de otra no se mezclan", () => {
  const una: Escrito[] = [
    ["Un amplificador es un dispositivo que sirve", 20, 632],
    ["para aumentar la amplitud de una señal", 20, 617],
    ["sin cambiar en gran medida lo demás.", 20, 602],
    ["Tiene una buena estabilidad.", 20, 587],
  ];
  const otra: Escrito[] = [
    ["Los sistemas hidráulicos mueven un líquido", 320, 639],
    ["con un flujo", 320, 624],
    ["de entrada y otro de salida.", 410, 624],
  ];
  const escritos = [...una, ...otra, ["q = 1", 383, 624, 10, undefined, 10] as const];
  // Only the second line of the right card changes, since the formula at x 383 belongs between 320
  // and 410.
  const seguido = [...una, ...otra.with(1, ["con un flujo q = 1", 320, 624])].map(([texto]) => texto).join(" ");
  expect(leer(escritos, [], true)).toBe(seguido);
});

test("lo que vuelve arriba en una página web puede ser otra columna, o el texto que va al lado de una imagen que flota", () => {
  const izquierda: Escrito[] = [
    ["Una pregunta con su frase", 10, 500],
    ["y otro renglón de la misma", 10, 485],
    ["a. 5", 30, 470],
  ];
  // The sentence starts at 290, slightly left of the "b. 10" at 310; empiezaColumna allows that
  // much indentation.
  const derecha: Escrito[] = [
    ["b. 10", 310, 515],
    ["c. 20", 310, 490],
    ["Otra pregunta con su frase", 290, 475],
  ];
  const enOrden = (...escritos: readonly Escrito[]) => escritos.map(([str]) => str).join(" ");
  expect(leer([...izquierda, ...derecha], [], true)).toBe(enOrden(...izquierda, ...derecha));
  // Everything painted before the text lies well to its right, so the climb from 400 to 500 starts
  // the main text.
  const pie: Escrito = ["Esquema del ciclo", 200, 400];
  const texto: Escrito[] = [
    ["El aumento relativo del", 10, 500],
    ["12", 130, 504, 7],
    ["C en la atmósfera, que se ha observado en los últimos años", 138, 500],
    ["Otra frase del mismo texto, con otro renglón más", 10, 485],
  ];
  expect(leer([pie, ...texto], [], true)).toBe(enOrden(pie, ...texto));
});
