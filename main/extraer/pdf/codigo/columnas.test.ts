import { expect, test } from "vitest";
import { Columnas, DE_COLUMNAS } from "./columnas.ts";

/** Lo que pone, lo que ocupa, en qué renglón está y con qué letra. */
type Escrito = readonly [texto: string, ancho: number, renglon?: number, letra?: string];

const leerCon = (columnas: Columnas, ...escritos: readonly Escrito[]) =>
  columnas.poner(
    escritos.map(([str, width, renglon = 0, fontName = "normal"]) => ({
      str,
      width,
      fontName,
      transform: [10, 0, 0, 10, 50, 700 - 12 * renglon],
    })),
    (letra) => (letra === "normal" ? 0 : 0.525),
  );
const leer = (...escritos: readonly Escrito[]) => leerCon(new Columnas(), ...escritos);
const textos = (trozos: readonly { readonly str: string }[]) => trozos.map(({ str }) => str);

test("un programa escrito por columnas en letra corriente es código, y lo que tiene encima y debajo no", () => {
  const trozos = leer(
    ["El programa suma los números", 126, 0],
    ["r e s u l t a d o", 52, 1],
    ["= 0 ;", 21, 1],
    ["}", 5, 2],
    ["w h i l e", 27, 3],
    ["( a & b ) {", 52, 3],
    ["leer ( p r o c e s o . argv )", 108, 4],
    ["1. Leer y escribir . . . . . . . . . . 4", 190, 9],
  );
  expect(textos(trozos).slice(1, -1)).toEqual(["resultado", "= 0;", "}", "while", "(a & b) {", "leer(proceso.argv)"]);
  expect(trozos.map(({ fontName }) => fontName === DE_COLUMNAS)).toEqual([
    false,
    true,
    true,
    true,
    true,
    true,
    true,
    false,
  ]);
});

test("en un Word con fórmulas, sus letras sueltas no hacen un programa de las frases que tienen al lado", () => {
  const escritos: readonly Escrito[] = [
    ["la unión de los sucesos", 100, 0],
    ["={", 12, 1],
    ["q u e s a l g a p a r", 54, 1],
    ["es aquel suceso que contiene a", 130, 2],
    ["m a y o r q u e", 38, 3],
  ];
  expect(textos(leerCon(new Columnas(true), ...escritos))).toEqual([
    "la unión de los sucesos",
    "={",
    "quesalgapar",
    "es aquel suceso que contiene a",
    "mayorque",
  ]);
});

test("en un programa de LaTeX, los espacios que no caben en sus columnas no lo son", () => {
  // Lo que sobra a cada palabra se reparte entre sus signos y sus dos extremos.
  const bordes = (largo: number) => largo / (largo + 1);
  const enColumnas = (texto: string, renglon: number, letra = "fija"): Escrito => {
    const palabras = texto.split(" ").map(({ length }) => length);
    const signos = palabras.reduce((suma, largo) => suma + largo);
    return [texto, 6.3 * signos - 1.05 * (bordes(palabras[0]!) + bordes(palabras.at(-1)!)), renglon, letra];
  };
  const columnas = new Columnas();
  const pagina = leerCon(
    columnas,
    ...["const", "server", "="].map((texto) => enColumnas(texto, 0)),
    enColumnas("http . get ( url )", 0),
    enColumnas("' hola '", 0, "textos"),
    enColumnas("files . forEach ( function", 1),
    ["git commit -a", 5.25 * 13, 5, "fija"],
    ["> > >", 19, 9, "fija"],
    ["Amap package includes standard hierarchical clustering", 245, 12, "fija"],
  );
  expect(textos(pagina).slice(3)).toEqual([
    "http.get(url)",
    "'hola'",
    "files.forEach(function",
    "git commit -a",
    ">>>",
    "Amap package includes standard hierarchical clustering",
  ]);
  expect(pagina.at(-1)?.fontName).not.toBe("fija"); // sólo «Amap» lo está
  // En la página siguiente no hay más que una orden.
  expect(textos(leerCon(columnas, enColumnas("console . log ( x )", 0)))).toEqual(["console.log(x)"]);
});

test("las letras sueltas de un rótulo se juntan, y las de una frase no", () => {
  const trozos = leer(
    ["h a l l a r", 30],
    ["L, a y b. L es el tono", 85],
    ["a b c d", 32],
    ["(pick COORD GEOM G V E F P VI EI FI)", 175],
  );
  expect(textos(trozos)).toEqual([
    "hallar",
    "L, a y b. L es el tono",
    "a b c d",
    "(pick COORD GEOM G V E F P VI EI FI)",
  ]);
});
