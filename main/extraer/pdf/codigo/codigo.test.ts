/*
 * Checks how fixed-width letters and program lines are recognised in a PDF page, from loose text
 * pieces up to Markdown. Pieces carry their size first in the transform and x and y last, with y
 * falling down the page; lineasDePaginaPdf joins them into lines, given a predicate that tells
 * which font is fixed. Other tests write the lines by hand, where a null paso marks prose and a
 * number marks fixed letters. buscarCodigo then answers a map keyed by line index: the first line
 * of a block holds its texts and the following ones hold null, so tests look at keys, at get(0) or
 * at the flattened values. Several cases sit just on one side of a distance, so changing a
 * coordinate or a word's length can change what is being tested.
 */
import type { PDFPageProxy } from "unpdf/pdfjs";
import { expect, test } from "vitest";
import { buscarCodigo, conSusComillas, letrasDeCodigo, LetrasFijas, quitarLetraDeAdorno } from "./codigo.ts";
import { conElEspacioDelCorte, unirLineas } from "../renglones/partidas.ts";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { leer, situar, type Trozo } from "../pagina/leerDePrueba.ts";
import { paginaPdfAMarkdown } from "../pagina/pagina.ts";
import type { CeldaDePdf } from "../tablas/filas.ts";
import { textoDe } from "../tablas/frases.ts";
import { DE_COLUMNAS } from "../trozo.ts";
import { marcarProgramas } from "./programas.ts";

test("una letra es de ancho fijo si todos sus signos miden lo mismo, lo diga o no", () => {
  // Gives 525 thousandths to as many codes as asked, from 33 on: 40 reach code 72, which is enough
  // to call the font fixed, while 10 reach only 42 and are not. In the normal font a single
  // different width, 278 for code 105, is enough to undo the other forty.
  const iguales = (cuantos: number) => Object.fromEntries(Array.from({ length: cuantos }, (_, i) => [33 + i, 525]));
  const fuentes = {
    fija: { widths: iguales(40) },
    cifras: { widths: iguales(10) },
    normal: { widths: { ...iguales(40), 105: 278 } },
    ordenes: { name: "TJVNWD+LMMonoSlant10-Regular", widths: iguales(3) },
    vinetas: { name: "BCDIEE+CourierNewPSMT", type: "CIDFontType2", widths: iguales(1) },
    comillas: { name: "YBLMOJ+tcxtt", widths: { 39: 525 } },
    proporcional: { name: "ABCDEF+LMMonoProp10-Regular", widths: iguales(3) },
    maquina: { widths: {}, defaultWidth: 600 },
    // Lo que no se escribe con ella mide otra cosa.
    conHuecos: { widths: { ...iguales(90), 106: 364, 107: 364 } },
    unaLlave: { name: "WXNBLU+CMEX10", widths: { 56: 889 } },
    otraLlave: { name: "KBPPFW+txexs", widths: { 40: 556 } },
    // Sólo dicen lo que miden los signos que ocupan dos letras.
    deAsia: { type: "CIDFontType2", widths: { 37: 1000, 2109: 1000 }, defaultWidth: 500 },
    enJapones: { type: "CIDFontType2", widths: { 37: 1000, 2109: 1000 }, defaultWidth: 500 },
  };
  // These three fonts are declared monospace, but only the first comes out as fixed, with its
  // default width of 600 giving 0.6. The two that only have a brace or a parenthesis measured must
  // answer 0, so the declaration alone does not decide.
  const loDicen = ["maquina", "unaLlave", "otraLlave"];
  const fijas = new LetrasFijas();
  fijas.mirar(
    { commonObjs: new Map(Object.entries(fuentes)) } as unknown as PDFPageProxy,
    Object.fromEntries(
      Object.keys(fuentes).map((letra) => [letra, { fontFamily: loDicen.includes(letra) ? "monospace" : "serif" }]),
    ),
    [
      { str: "murcielago", width: 50, fontName: "conHuecos", transform: [10, 0, 0, 10, 50, 700] },
      { str: "murcielago", width: 50, fontName: "deAsia", transform: [10, 0, 0, 10, 50, 680] },
      { str: "murcielago の", width: 65, fontName: "enJapones", transform: [10, 0, 0, 10, 50, 660] },
      { str: "{", width: 5, fontName: "otraLlave", transform: [10, 0, 0, 10, 100, 700] },
      { str: "'", width: 5, fontName: "comillas", transform: [10, 0, 0, 10, 150, 700] },
    ],
  );
  // The answers follow the order of the keys above, as a share of the letter size, and 0 means not
  // fixed. For deAsia, ten letters in 50 points at size 10 give 5 each, the 0.5 of its default
  // width; the twelve signs of enJapones in 65 points average about 5.4 and it is refused. In
  // conHuecos the odd widths belong to j and k, which the text read does not contain.
  expect(Object.keys(fuentes).map((letra) => fijas.anchoDe(letra))).toEqual([
    0.525, 0, 0, 0.525, 0.525, 0.525, 0, 0.6, 0.525, 0, 0, 0.5, 0,
  ]);
  // En una página web, un rótulo lleva las letras algo separadas; una orden de SQL, no.
  const letraDe = (str: string, width: number) =>
    fijas.sinRotulos([{ str, width, fontName: "fija", transform: [10, 0, 0, 10, 50, 700] }], () => true)[0]!.fontName;
  // At size 10 a sign of this font takes 5.25. The label has 8 signs in 50 points, 6.25 each, so
  // it is given another font; COMMIT takes 31.5 / 6 = 5.25 and keeps its own. The last one is as
  // loose as the label but in lower case, and it stays fixed, so the extra width is not enough
  // without capitals.
  expect([letraDe("A — TEST", 50), letraDe("COMMIT", 31.5), letraDe("exit now", 50)]).toEqual([
    "texto",
    "fija",
    "fija",
  ]);
  // Sus palabras también se separan más que las de una frase, y no son dos celdas.
  const [nuevas] = fijas.sinRotulos(
    ["NUEVAS", "PALABRAS"].map((str, i) => ({
      str,
      width: 6.5 * str.length,
      fontName: "fija",
      transform: [10, 0, 0, 10, 50 + 48 * i, 700],
    })),
    () => true,
  );
  // The first word goes from 50 to 89 and the second starts at 98, a gap of 9 that could pass for
  // two columns. Widening the first to 45 makes it end at 95 and leaves only 3 between them.
  expect(nuevas!.width).toBe(45);
  // Sin lo que miden los espacios, entre unos signos no los hay; pero si tampoco lo miden los de las palabras, sí.
  const leer = (str: string) => {
    const width = 5.25 * str.replaceAll(" ", "").length;
    const trozo = { str, width, fontName: "fija", transform: [10, 0, 0, 10, 50, 700] };
    return fijas.comoMiden([trozo], () => true)[0]!.str;
  };
  // The quotes depend on their pair: the same closing sign at both ends was a straight quote when
  // typed and goes back to being one, while an opening and a closing sign are left as they are.
  const casos = ["> > >", 'printf ("Van : %d", i);', "” letra+ ”", "“letra”"];
  expect(casos.map(leer)).toEqual([">>>", 'printf ("Van : %d", i);', '" letra+ "', "“letra”"]);
});

test("el código numerado conserva su sangría cuando el número pasa de 9, aunque el renglón sólo tenga una llave", () => {
  // El número va en letra pequeña, arrimado a la derecha, y cada signo en una columna más ancha que él.
  const renglones = ["if (x) {", "  salir()", "", "}"].flatMap((texto, i) => {
    // The numbers run from 8 to 11, so their width changes in the middle of the block. They end at
    // x = 40 whatever their digits: 8 starts at 37 and 10 at 34. The program has to be measured
    // from its own left edge, because measuring from the number would shift the lines from 10 on.
    const numero = String(i + 8);
    const y = 700 - 11 * i;
    return [
      { str: numero, width: 3 * numero.length, fontName: "normal", transform: [5, 0, 0, 5, 40 - 3 * numero.length, y] },
      ...Array.from(texto.matchAll(/\S+/g), ({ 0: str, index }) => ({
        str,
        width: 6 * str.length - 1,
        fontName: "fija",
        transform: [9, 0, 0, 9, 50.5 + 6 * index, y],
      })),
    ];
  });
  const codigo = buscarCodigo(
    lineasDePaginaPdf(renglones, (letra) => letra === "fija"),
    () => false,
  );
  // Numbers are padded to the widest and followed by two spaces, then by the indentation of the
  // line: salir() starts at 62.5, two columns of 6 after 50.5, and keeps two more spaces. The
  // empty line leaves its number with no trailing spaces.
  expect(codigo.get(0)).toEqual([" 8  if (x) {", " 9    salir()", "10", "11  }"]);
});

test("los dos puntos de «1:» van con su número si cuenta los renglones, y si no los cuenta, lo escribe el programa", () => {
  // Con «columns=flexible», LaTeX pone los dos puntos en el trozo del programa.
  const leer = (...renglones: readonly string[]) => {
    // The expression cuts a leading number from the rest, so «1: import os» becomes «1» in the
    // normal font and «: import os» in the fixed one. A line with no leading digit stays in one
    // fixed piece.
    const trozos = renglones.flatMap((texto, i) =>
      Array.from(texto.matchAll(/^\d+|\S.*$/g), ({ 0: str, index }) => ({
        str,
        width: 5 * str.length,
        fontName: /^\d/.test(str) ? "normal" : "fija",
        transform: [9, 0, 0, 9, 50 + 5 * index, 700 - 11 * i],
      })),
    );
    const lineas = lineasDePaginaPdf(trozos, (letra) => letra === "fija");
    return buscarCodigo(lineas, () => false).get(0);
  };
  expect(leer("1: import os", "2:", "3: if listo:", "4:   salir()")).toEqual([
    "1:  import os",
    "2:",
    "3:  if listo:",
    "4:    salir()",
  ]);
  // Here the numbers 0 and 1 appear only on alternate lines, so they do not count lines and the
  // output must come back untouched, with one space after the colon instead of the two that a
  // numbered program gets.
  const salida = ["datos:", "0: tipo=1,clase=3", "valor=0", "1: tipo=4,clase=5", "valor=6"];
  expect(leer(...salida)).toEqual(salida);
});

test("los números de un programa pueden ser mayores que él, y los de una clave de respuestas no numeran ninguno", () => {
  const leer = (...renglones: readonly string[]) => {
    // The number is at size 10 and the program at size 8, so a rule that expects smaller numbers
    // would miss them. An empty text leaves only the number piece, which is how a blank line of
    // the program arrives, and it must still come out as «12».
    const trozos = renglones.flatMap((texto, i) => [
      { str: `${i + 9}`, width: 5, fontName: "normal", transform: [10, 0, 0, 10, 35, 700 - 11 * i] },
      ...(texto
        ? [{ str: texto, width: 4 * texto.length, fontName: "fija", transform: [8, 0, 0, 8, 55, 700 - 11 * i] }]
        : []),
    ]);
    const lineas = lineasDePaginaPdf(trozos, (letra) => letra === "fija");
    return buscarCodigo(lineas, () => false).get(0);
  };
  expect(leer("if test -f a; then", "ls", "fi", "", "rm a")).toEqual([
    " 9  if test -f a; then",
    "10  ls",
    "11  fi",
    "12",
    "13  rm a",
  ]);
  // The numbers 9 to 11 are placed exactly as in the program above; only what goes beside them
  // differs. Correct numbering is therefore not enough to make a block of code.
  expect(leer("A", "??", "C")).toBeUndefined();
  // LaTeX puede numerar uno de cada diez, y el primero.
  const deDiez = Array.from({ length: 11 }, (_, i) => {
    // Only rows 0 and 9 keep their number, 1 and 10, and the eight between them have none. The
    // tenth row holds a lone «%», so its number must be accepted beside a text of a single sign.
    const [numero, y] = [`${i + 1}`, 700 - 11 * i];
    const orden = { str: i === 9 ? "%" : "salir()", width: 28, fontName: "fija", transform: [8, 0, 0, 8, 55, y] };
    const suyo = {
      str: numero,
      width: 3 * numero.length,
      fontName: "",
      transform: [5, 0, 0, 5, 41 - 3 * numero.length, y],
    };
    return i % 9 === 0 ? [suyo, orden] : [orden];
  });
  const numerado = buscarCodigo(
    lineasDePaginaPdf(deDiez.flat(), (letra) => letra === "fija"),
    () => false,
  );
  expect(numerado.get(0)?.filter((renglon) => /^ ?\d/.test(renglon))).toEqual([" 1  salir()", "10  %"]);
  // Las últimas líneas en blanco pueden quedar lejos de las demás, detrás de una tabla.
  const enBlanco = { texto: "", x: 40, fin: 40, tam: 5, alLado: false, paso: 4 };
  // These lines have no text and no width, since x and fin are both 40, yet they carry a number
  // and a paso. Anything that divides by the length of the text or by its width has to cope with
  // them.
  const solas = [12, 13].map((numero, i) => ({ ...enBlanco, numero: `${numero}`, y: 700 - 11 * i }));
  expect(buscarCodigo(solas, () => false).get(0)).toEqual(["12", "13"]);
});

test("un renglón de código sin tamaño, o escrito del revés, no deja el documento sin leer", () => {
  const renglon = (str: string, width: number, tam: number, y: number) => ({
    str,
    width,
    fontName: "fija",
    transform: [tam, 0, 0, tam, 50, y],
  });
  // The first piece has size 0 and width 0, and the second has a negative width, so its end, 10,
  // falls to the left of its start, 50. Sizes and widths are divisors and limits in many measures
  // here; the test asks that nothing throws and that the readable text still comes out.
  const lineas = lineasDePaginaPdf(
    [renglon("x = 1", 0, 0, 700), renglon("salir()", -40, 9, 660), renglon("  seguir()", -50, 9, 649)],
    () => true,
  );
  expect([...buscarCodigo(lineas, () => true).values()].flat().join()).toContain("salir()");
});

test("a espacio y medio, una dirección que llena su renglón sigue la frase, y una orden del terminal va aparte", () => {
  const leer = (texto: string) => {
    const lineas = ["La contraseña se cambia en", texto, "y se guarda."].map((escrito, i) => ({
      texto: escrito,
      tam: 10,
      x: 50,
      fin: 50 + 5 * escrito.length,
      y: 700 - 17 * i,
      alLado: false,
      paso: i === 1 ? 5 : null,
    }));
    return buscarCodigo(lineas, () => false, undefined, 17).size;
  };
  // With 17 between lines, vaAparte puts the limit at 1.02 * 17 = 17.34, so the path is not
  // separated from its sentence. The order with the terminal sign passes estaSuelta by another
  // way: it needs no gap above, and the one below is measured without the line spacing, against
  // 1.5 * 10 = 15, which 17 exceeds.
  expect([leer("/usr/share/doc/hooks"), leer("$ passwd")]).toEqual([0, 1]);
});

test("la orden que entra más que las frases que la rodean va aparte, y no lo que sigue a un punto o a un paréntesis", () => {
  const leer = (
    encima: string,
    x: number,
    orden: string,
    debajo = "y se mira lo que sale, que se puede guardar en otro fichero.",
  ) => {
    const escrito = (str: string, donde: number, y: number, fontName = "normal") => {
      return { str, width: 5 * str.length, fontName, transform: [10, 0, 0, 10, donde, y] };
    };
    const punto = encima.startsWith("•") ? [escrito("•", 50, 700)] : [];
    const trozos = [
      ...punto,
      escrito(encima.replace("• ", ""), punto.length > 0 ? 70 : 50, 700),
      escrito(orden, x, 688, "fija"),
      escrito(debajo, 50, 676),
    ];
    const lineas = lineasDePaginaPdf(trozos, (letra) => letra === "fija");
    return [...buscarCodigo(lineas, () => false).values()].flat();
  };
  const frase = "Todo lo que hay escrito se cuenta con la orden";
  // In entraSola the order goes in 30 points, over the 1.2 * 10 it needs. It also had room above:
  // the sentence ends at 280, «wc » takes 15 and the margin of safety 3, which makes 298, short of
  // the 350 reached by the line below. So it came down on purpose and not for lack of space.
  expect(leer(frase, 80, "wc -l")).toEqual(["wc -l"]);
  // With no indentation only bajaSinFalta could set it apart, and that asks for two lines that
  // show the margin. The second longest is the sentence itself, which ends at 280, so 298 does not
  // fit and the order remains the end of the sentence.
  expect(leer(frase, 50, "wc -l")).toEqual([]);
  // The longer sentence ends at 355 and is now the one that marks the margin. There was no room
  // left for «wc», so the indentation proves nothing and the order may just have wrapped.
  expect(leer(`${frase} que los cuenta`, 80, "wc -l")).toEqual([]);
  // The bullet ends at 55 and its text starts at 70, just where the order does. That gap before a
  // piece at the same x is what sigueAUnPunto looks for, so the order continues the item even
  // though it is 20 further in than the start of the line above.
  expect(leer(`• ${frase}`, 70, "wc -l")).toEqual([]);
  expect(leer("void contar (const char", 80, "*nombre)")).toEqual([]);
  // This one ends at 390, as far as its neighbours, so it could be the first line of a paragraph
  // and must go in more than 2.2 * 10 = 22. It only goes in 15. A short order would have needed
  // just 12.
  expect(leer(frase, 65, "wc cuenta todas las palabras que hay en un fichero, si se le dice")).toEqual([]);
});

test("la orden que baja sin que le faltara sitio en la frase, o detrás de «así:», va aparte", () => {
  const larga = "Para instalar el programa hay que tener antes otras dos bibliotecas.";
  const leer = (encima: string, orden: string, debajo: string, x = 50, fija = false) => {
    // The long line is repeated because bajaSinFalta takes the second longest end as the margin.
    // Both end at 50 + 5 * 68 = 390, and the cases below are measured against that number.
    const lineas = [larga, larga, encima, orden, debajo].map((texto, i) => {
      const [suya, y] = [i === 3 ? x : 50, 700 - 12 * i];
      const sitio = { texto, tam: 10, x: suya, fin: suya + 5 * texto.length, y };
      return { ...sitio, alLado: false, piezas: [{ ...sitio, fija: i === 3 || (fija && i === 2) }] };
    });
    const conLetra = lineas.map((linea, i) => ({ ...linea, paso: i === 3 ? 5 : null }));
    return [...buscarCodigo(conLetra, () => false, undefined, 12).values()].flat();
  };
  const casos = [
    leer("Se pueden instalar con", "apt install uno dos", "y volver a empezar."),
    leer(`${larga.slice(0, -8)} con`, "apt install uno dos", "y volver a empezar."),
    leer(
      "Se pueden instalar con",
      "apt install uno dos tres cuatro cinco seis siete ocho nueve diez once",
      "y volver.",
    ),
    leer(`${larga.slice(0, -5)}así:`, "apt install uno dos", "Y ya está.", 80),
    leer(`${larga.slice(0, -5)}con clave:`, "false", "Y ya está.", 80, true),
  ];
  // First: 160 + 20 + 3 leaves room before 390, and so does the line after it. Second: the
  // sentence ends at 370 and 393 does not fit. Third: the order ends at 395, so what follows had
  // to go down. Fourth: the colon in prose letters announces an indented order although nothing
  // fitted. Fifth: that colon is in fixed letters, so it belongs to the code, announces nothing,
  // and the order is not set apart.
  expect(casos.map(({ length }) => length)).toEqual([1, 0, 0, 1, 0]);
});

test("el punto de «cmake .» no acaba la frase de encima, y el programa empieza en él", () => {
  const leer = (orden: string) => {
    const lineas = ["El programa se puede bajar de la dirección que viene en www.uno.es/dos", orden, "make"].map(
      (texto, i) => ({ texto, tam: 10, x: 50, fin: 50 + 5 * texto.length, y: 700 - 12 * i, alLado: false }),
    );
    const conLetra = lineas.map((linea, i) => ({ ...linea, paso: i > 0 ? 5 : null }));
    return [...buscarCodigo(conLetra, () => false, undefined, 12).values()].flat();
  };
  // In sonDosOrdenes a text that ends in a stop glued to a word closes the sentence, but the stop
  // of «cmake .» has a space before it. That order ends at 85 and «make» would have fitted beside
  // it, with 108 far from the 400 of the sentence, so both are lines of one program.
  expect([leer("cmake ."), leer("cmake.")]).toEqual([["cmake .", "make", null], []]);
});

test("la orden que lleva debajo un punto con lo que hace no sigue el punto de la de antes", () => {
  const leer = (x: number, debajo: string) => {
    const renglones = ["• cuenta las palabras que hay en", "todos los ficheros", "wc -l", debajo];
    const lineas = renglones.map((texto, i) => {
      const suya = i === 2 ? x : 65;
      return { texto, tam: 10, x: suya, fin: suya + 5 * texto.length, y: 700 - 15 * i, alLado: false };
    });
    return buscarCodigo(
      lineas.map((linea, i) => ({ ...linea, paso: i === 2 ? 5 : null })),
      () => false,
      undefined,
      15,
    ).size;
  };
  // Only in the first case is the order further left than the bullets around it, 50 against 65.
  // When it starts at 65 it is level with the item's text and continues it. In the third case no
  // bullet follows, so nothing shows that an explanation of the order begins there.
  expect([leer(50, "• cuenta los renglones"), leer(65, "• cuenta los renglones"), leer(50, "y los cuenta")]).toEqual([
    1, 0, 0,
  ]);
});

test("la siguiente opción de un manual no es el final del ejemplo que tiene encima", () => {
  type Renglon = readonly [texto: string, x: number, y: number, tam?: number, mas?: Partial<LineaDePdf>];
  const leer = (...renglones: readonly Renglon[]) => {
    const lineas = renglones.map(([texto, x, y, tam = 10, mas = {}]) => {
      // Three lower-case letters, a space and another letter are taken as prose and leave paso
      // null; the rest passes for fixed letters. The texts of the cases are chosen for this, so a
      // new option or example with such a sequence would silently change side.
      const paso = /[a-z]{3} [a-z]/.test(texto) ? null : tam / 2;
      return { texto, tam, x, fin: x + (tam / 2) * texto.length, y, alLado: false, paso, ...mas };
    });
    return [...buscarCodigo(lineas, () => false).values()].flatMap((renglon) => (renglon ? [renglon] : []));
  };
  const ejemplo = [["uno();", 90, 700] as const, ["dos();", 90, 688] as const];
  const explicacion = ["Dice cuántos hay que leer en cada fichero", 75, 658] as const;
  // The option is 18 below the example, over the 15 that separates at size 10, but only 12 above
  // its explanation. It is set apart because the explanation starts at 75, beyond 50 + 2 * 10,
  // which esSuExplicacion demands.
  expect(leer(...ejemplo, ["--cuantos", 50, 670], explicacion)).toEqual([["uno();", "dos();"], ["--cuantos"]]);
  const conFija = { piezas: [{ texto: "--total", fija: true }] as never };
  // The line below starts at the same 50 as «-t», so it does not count as its explanation, and it
  // is only 12 away. The short option is then left out of the code, and it must not be added to
  // the example either.
  expect(leer(...ejemplo, ["-t", 50, 670], ["--total  Dice cuántos hay", 50, 658, 10, conFija])).toEqual([
    ["uno();", "dos();"],
  ]);
  // Only 12 separate salir() from the example, so being further left does not break it away: one
  // block is expected. In the next case the gaps are 33 above and 25 below, and the two constants
  // make two blocks.
  expect(leer(...ejemplo, ["salir()", 50, 676], ["Y con eso acaba todo el programa", 50, 640])).toHaveLength(1);
  expect(leer(["CUANTOS=2", 60, 700, 7], ["LARGO", 50, 667], ["Dice cuántos hay que leer", 50, 642])).toHaveLength(2);
});

test("el pie de un programa en letra pequeña no se queda con su primer renglón", () => {
  const renglon = (texto: string, tam: number, y: number, paso: number | null) => ({
    texto,
    tam,
    x: 50,
    fin: 50 + (tam / 2) * texto.length,
    y,
    alLado: false,
    paso,
  });
  const leer = (tam: number) =>
    buscarCodigo(
      [
        renglon("Un programa que suma los números de una lista muy larga", 12, 700, null),
        renglon("suma: mov a, b ; y lo que haya en la otra celda, si es que queda", tam, 689, tam / 2),
        renglon("end", tam, 680, tam / 2),
      ],
      () => false,
    ).has(1);
  // These lines have no pieces, so no order inside a sentence tells which size to expect, and
  // estaEnLaLetraDeUnaFrase compares with the line above: the limit is 0.75 * 12 = 9. At 8 the
  // line stays in the program; at 11 it is taken as the end of the caption.
  expect([leer(8), leer(11)]).toEqual([true, false]);
});

test("detrás de dos puntos, un hueco pequeño ya separa el código de su frase", () => {
  const leer = (frase: string, salto: number, ...debajo: readonly LineaDePdf[]) => {
    const renglones = [frase, "foo <- saltar(foo, hasta = el_final, sin = nada_de_nada)", "recoger(foo)"].map(
      (texto, i) => {
        const linea = { texto, tam: 12, x: 50, fin: 50 + 6 * texto.length, alLado: false };
        return { ...linea, y: i === 0 ? 700 : 700 - salto - 11 * (i - 1), paso: i === 0 ? null : 6 };
      },
    );
    const lineas = [...renglones, ...debajo];
    return [...buscarCodigo(lineas, () => false, undefined, 14).keys()];
  };
  const frase = "En vez de crear otro, podemos sobrescribir el objeto original";
  // With a spacing of 14 and letters of 12, a line without a colon needs more than 1.3 * 12 = 15.6
  // to be apart, and 15.2 falls short. After a colon only 1.02 * 14 = 14.28 is asked, so 15.2 is
  // enough and 14 is not.
  expect([leer(`${frase}:`, 15.2), leer(`${frase}:`, 14), leer(frase, 15.2)]).toEqual([[1, 2], [], []]);
  // También basta con el que deja debajo.
  const otra = { texto: "Y ya está.", tam: 12, x: 50, fin: 110, y: 650, alLado: false, paso: null };
  // The gap above is now too small, but the last program line is at 675 and the prose at 650,
  // which is over 1.5 * 12 = 18. Behind a colon that is enough to see an example. The colon of
  // «http:» is excluded because the rest of an address may come next.
  expect([`${frase}:`, `${frase} (http:`, frase].map((una) => leer(una, 14, otra))).toEqual([[1, 2], [], []]);
});

test("lo que se elige en cada pregunta, en letra de máquina, no es un programa cuando no cabe en su renglón", () => {
  const renglon = (texto: string, i: number, paso: number | null = null): LineaDePdf => ({
    texto,
    tam: 10,
    x: 50,
    fin: 50 + 5 * texto.length,
    y: 700 - 30 * i,
    alLado: false,
    paso,
  });
  const leer = (final: string, ...preguntas: readonly string[]) => {
    const lineas = [...preguntas, "Hay treinta alumnos en su clase.", final].map((texto, i) =>
      renglon(texto, i, texto === final ? 6 : null),
    );
    return [...buscarCodigo(lineas, () => true).keys()];
  };
  // The same pair of answers already closes two questions as prose, so the last one is a repeated
  // answer that fell to its own line. Without those repetitions, as in the next case, the same
  // text is kept as code.
  expect(leer("True / False", "Tiene diez años. True / False", "Vive en Soria. True / False")).toEqual([]);
  expect(leer("True / False", "Tiene diez años.", "Vive en Soria.")).toEqual([3]);
  // Una orden de una palabra también puede acabar varias frases.
  expect(leer("limits", "Para verlo todo, escribe limits", "Los cambia limits")).toEqual([3]);
});

test("qué renglones de código son de la frase de encima lo dicen su margen, su letra y lo que tienen debajo", () => {
  const leer = (...renglones: readonly (readonly [texto: string, x: number, tam?: number])[]) => {
    const lineas = renglones.map(([texto, x, tam = 10], i) => {
      // A line is fixed if its first eight signs contain an underscore, a slash or an equals sign.
      // Besides, the second piece given to all lines is fixed and of size 10; on the prose line it
      // acts as an order inside the sentence, and it is what tells estaEnLaLetraDeUnaFrase that
      // orders in sentences are of size 10.
      const fija = /[_/=]/.test(texto.slice(0, 8));
      const pieza = { texto, x, fin: x + 5 * texto.length, y: 700 - 12 * i, tam, fija };
      return { ...pieza, alLado: false, paso: fija ? 5 : null, piezas: [pieza, { ...pieza, tam: 10, fija: true }] };
    });
    return [...buscarCodigo(lineas, () => false, undefined, 12).keys()];
  };
  const frase = "La gestión de las conexiones está toda en el fichero";
  // El segundo renglón de un párrafo empieza en el margen, y el programa de debajo, más adentro.
  expect(leer([frase, 65], ["a/omni.h:", 50], ["a = {", 60], ["b/c", 70])).toEqual([2, 3]);
  // The position would allow joining it, but 9 is not the size of the orders in the sentences,
  // which is 10, and the whole block stays as code.
  expect(leer([frase, 50], ["a = {", 50, 9], ["b/c", 60, 9])).toEqual([1, 2]);
  // El recuadro de una orden la aparta un poco del margen.
  expect(leer([frase, 50], ["a/omni.h. Y así:", 53.5], ["a = {", 53.5], ["b/c", 60])).toEqual([2, 3]);
  expect(leer([frase, 50], ["$ a/b", 50])).toEqual([1]);
  expect(leer([frase, 50], ["## a/b", 50], ["a = 1", 50])).toEqual([1, 2]);
  // Si la segunda orden cabía detrás de la primera, ninguna de las dos sigue la frase.
  expect(leer([frase, 50], ["a = leer(1)", 50], ["b = leer(2)", 50])).toEqual([1, 2]);
  expect(leer([frase, 50], ["a = {", 50], ["b = leer(2)", 60])).toEqual([1, 2]);
  // Pero la orden que la frase deja a medias porque no cabe sigue debajo, aunque detrás empiece otra.
  const renglonDe = (i: number, ...trozos: readonly (readonly [texto: string, fija: boolean])[]) => {
    let fin = 50;
    const piezas = trozos.map(([texto, fija]) => ({
      texto,
      fija,
      tam: 10,
      y: 700 - 12 * i,
      x: fin,
      fin: (fin += 5 * texto.length),
    }));
    const paso = trozos.every(([, fija]) => fija) ? 5 : null;
    return {
      texto: trozos.map(([texto]) => texto).join(""),
      tam: 10,
      x: 50,
      fin,
      y: 700 - 12 * i,
      alLado: false,
      paso,
      piezas,
    };
  };
  const partida = [
    renglonDe(0, ["Para copiar los ficheros de un paquete se usa ", false], ["apt-get", true]),
    renglonDe(1, ["source paquete=1.2", true]),
    renglonDe(2, ["apt source paquete", true]),
  ];
  // The sentence ends at 315 with apt-get in fixed letters, and «source » takes 35 more, which
  // goes past the margin. The order had begun above and was cut, so sonDosOrdenes answers false
  // even though another order follows at the same x.
  expect([...buscarCodigo(partida, () => false, undefined, 12).keys()]).toEqual([]);
  // The first order ends at 285 and the first word of the second takes 55, which passes the 310 of
  // the margin. As the second could not have fitted beside it, going down says nothing, and both
  // stay with the sentence.
  expect(leer([frase, 50], ["a = leer(lo_que_haya, hasta_el_final, sin_nada)", 50], ["b_de_todas = 2", 50])).toEqual(
    [],
  );
  // One parenthesis is left open, 2 against 1, and the next line starts 40 further in. They are
  // arguments of the same call, so the first line cannot be the end of the sentence.
  expect(leer([frase, 50], ["a = f(g(1), desde = 2, hasta_el_final_de_todo,", 50], ["b_de_todas = 2)", 90])).toEqual([
    1, 2,
  ]);
  expect(leer([frase, 50], ["________________", 50], ["a = 1", 50])).toEqual([1, 2]);
  expect(leer(["a=fichero", 50], ["Escribe en él todo lo que se va encontrando", 90])).toEqual([0]);
  expect(leer(["a=fichero", 50], ["escribe en él todo lo que se va encontrando", 50])).toEqual([]);
});

test("lo que le falta a una palabra partida no es un programa", () => {
  const leer = (...textos: readonly string[]) => {
    const lineas = textos.map((texto, i) => {
      const fin = 50 + 5 * texto.length;
      return { texto, tam: 10, x: 50, fin, y: 700 - 12 * i, alLado: false, paso: i > 0 ? 5 : null };
    });
    return [...buscarCodigo(lineas, () => true).keys()];
  };
  // The predicate says that paragraphs end at all lines, so the only thing that can hold the file
  // name to the line above is the hyphen after a letter, which estaSuelta checks before any gap.
  expect(leer("Se abre con gunzip Read", "Gnu.tar.gz")).toEqual([1]);
  expect(leer("Se abre con gunzip Read-", "Gnu.tar.gz")).toEqual([]);
});

test("una orden partida en dos renglones se lee en uno, y la sangría estrecha de LaTeX no pierde espacios", () => {
  // Passing null as the fourth value makes a small line of size 6 outside the code, as when the
  // arrow comes in another font. Leaving it out gives 5, since a default value replaces undefined
  // but not null.
  const leer = (...renglones: readonly (readonly [texto: string, x: number, y: number, paso?: null])[]) =>
    buscarCodigo(
      renglones.map(([texto, x, y, paso = 5]) => ({
        texto,
        tam: paso ? 10 : 6,
        x,
        fin: x + 5 * texto.length,
        y,
        alLado: false,
        paso,
      })),
      () => true,
    ).get(0);
  expect(leer(["apt install web-  ←↩", 50, 700], ["server git ←↩", 70, 688], ["vim", 70, 676])).toEqual([
    "apt install web-server git vim",
  ]);
  const lista = [["ls /srv/fai. ↩", 50, 700] as const, ["list -l  ↩", 70, 688] as const, ["-a ↩", 70, 676] as const];
  // The cut after «fai.» adds no space because the word goes on, while «-l» and «-a» are joined
  // with one. The last piece has no arrow of its own: it is added because the line above ends in
  // one, and «cd», with no arrow before it, starts another line.
  expect(leer(...lista, ["b", 75, 664], ["cd", 50, 652])).toEqual(["ls /srv/fai.list -l -a b", "cd"]);
  expect(leer(["f(a,", 50, 700], ["b)", 60, 688], ["↪→", 52, 688], ["g()", 50, 676])).toEqual(["f(a, b)", "g()"]);
  expect(leer(["f(a,", 50, 700], ["b)", 60, 688], ["↪", 52, 688, null], ["g()", 50, 676])).toEqual(["f(a, b)", "g()"]);
  // The arrow shares its height with «b)» and must not count as a line. From there to g() there
  // are 24 points, two steps of 12, so a blank line is expected; with a single step, as above,
  // there is none.
  expect(leer(["f(a,", 50, 700], ["b)", 60, 688], ["↪", 52, 688, null], ["g()", 50, 664])).toEqual([
    "f(a, b)",
    "",
    "g()",
  ]);
  expect(leer(["f(a,", 50, 700], [",→ b)", 60, 688], ["g()", 50, 676])).toEqual(["f(a, b)", "g()"]);
  // A level is 18 points and a letter 5, so one level is 3.6 letters and two are 7.2. Rounding the
  // second on its own would give seven spaces, and Python needs the same step at both levels: four
  // and eight.
  expect(leer(["class A:", 50, 700], ["def f():", 68, 688], ["return 1", 86, 676])).toEqual([
    "class A:",
    "    def f():",
    "        return 1",
  ]);
});

test("lo que Sphinx baja de renglón sigue detrás del signo o del espacio por el que lo parte", () => {
  // The line text is trimmed but the piece keeps its final space, so only the piece tells that
  // «server» and «git» are two words. The three readers below get the same lines and must agree: a
  // space there, and none after the hyphen of «web-».
  const partida = conElEspacioDelCorte(
    ["apt install web-", "˓→server ", "˓→git"].map((texto, i) => {
      const pieza = { texto, tam: 10, x: 50, fin: 50 + 5 * texto.length, y: 700 - 12 * i, fija: true };
      return { ...pieza, texto: texto.trimEnd(), alLado: false, paso: 5, piezas: [pieza] };
    }),
  );
  expect(buscarCodigo(partida, () => true).get(0)).toEqual(["apt install web-server git"]);
  expect(partida.map(({ texto }) => texto).reduce(unirLineas)).toBe("apt install web-server git");
  expect(textoDe({ lineas: partida } as CeldaDePdf)).toBe("apt install web-server git");
});

test("de lo que Sphinx baja de renglón puede quedar sólo un signo, más corto que su flecha", () => {
  const trozo = (str: string, fontName: string, x: number, y: number) => ({
    str,
    width: 6 * str.length,
    fontName,
    transform: [10, 0, 0, 10, x, y],
  });
  // The two halves of the arrow go from 50 to 62 and the quote that came down takes only 6, so
  // most of the line is not in fixed letters. It must still be joined to the line above, without
  // the arrow and without a space.
  const lineas = lineasDePaginaPdf(
    [
      trozo('abrir("fotos/gato.png', "fija", 50, 700),
      trozo("˓", "normal", 50, 688),
      trozo("→", "normal", 56, 688),
      trozo('"', "fija", 62, 688),
      trozo("cerrar()", "fija", 50, 676),
    ],
    (letra) => letra === "fija",
  );
  expect(buscarCodigo(lineas, () => true).get(0)).toEqual(['abrir("fotos/gato.png"', "cerrar()"]);
  const deLatex = lineasDePaginaPdf(
    [
      trozo("abrir(fotos)", "fija", 50, 700),
      trozo("↪", "normal", 50, 688),
      trozo(";", "fija", 60, 688),
      trozo("cerrar();", "fija", 50, 676),
    ],
    (letra) => letra === "fija",
  );
  expect(buscarCodigo(deLatex, () => true).get(0)).toEqual(["abrir(fotos);", "cerrar();"]);
});

test("con espacios más estrechos que las letras, lo que sale de un programa conserva sus columnas y su sangría", () => {
  // A letter measures 5 but columns advance 4.5. The «x,» of the second case starts at 77, which
  // is six columns of 4.5 after the edge but only 5.4 letters, so counting by the width of the
  // letters would lose a space.
  const leer = (...renglones: readonly string[]) => {
    const trozos = renglones.flatMap((renglon, i) =>
      Array.from(renglon.matchAll(/\S+/g), ({ 0: str, index }) => ({
        str,
        width: 5 * str.length,
        fontName: "fija",
        transform: [10, 0, 0, 10, 50 + 4.5 * index, 700 - 12 * i],
      })),
    );
    return buscarCodigo(
      lineasDePaginaPdf(trozos, (letra) => letra === "fija"),
      () => false,
    ).get(0);
  };
  const casos = [
    ["10   20   30", "40    5   60"],
    ["suma(", "      x,", "      y", ")"],
  ];
  for (const caso of casos) expect(leer(...caso)).toEqual(caso);
});

test("la orden que LaTeX parte con su flecha en medio de una frase sigue entera", () => {
  expect(["Se usa tabla.", "↪ lee() para eso"].reduce(unirLineas)).toBe("Se usa tabla.lee() para eso");
  expect(["Se teclea git add", "↪→ --all"].reduce(unirLineas)).toBe("Se teclea git add --all");
});

test("una orden y lo que hace, separadas, son dos celdas, y el comentario de un programa sigue en su renglón", () => {
  const leer = (orden: string, detras: string, letra: string) =>
    lineasDePaginaPdf(
      [
        { str: orden, width: 6 * orden.length, fontName: "fija", transform: [10, 0, 0, 10, 50, 700] },
        { str: detras, width: 5 * detras.length, fontName: letra, transform: [10, 0, 0, 10, 200, 700] },
      ],
      (fuente) => fuente === "fija",
    ).map(({ texto }) => texto.replace(/ +/g, " "));
  // The order ends at 140 and the next piece starts at 200, a gap that makes two cells. In the
  // second case the gap is 48, but the semicolon opens a comment and keeps it in the line; in the
  // third, both sides are in fixed letters.
  expect(leer("LINE-SEQUENTIAL", "Sí", "normal")).toEqual(["LINE-SEQUENTIAL", "Sí"]);
  expect(leer("mov total, precio", "; suma", "normal")).toEqual(["mov total, precio ; suma"]);
  expect(leer("mov a, b", "add c", "fija")).toEqual(["mov a, b add c"]);
});

test("en una práctica con más código que texto, lo que sale por pantalla también es código", () => {
  const renglones = ["Se suman las ventas de cada mes:", "R> sum(enero)", "enero   2089.95", "febrero 2061.90"];
  const lineas = renglones.map((texto, i) => {
    const y = 700 - (i > 1 ? 30 : 0) - 12 * i;
    return { texto, tam: 10, x: 50, fin: 50 + 5 * texto.length, y, alLado: false, paso: i > 0 ? 5 : null };
  });
  expect(quitarLetraDeAdorno([lineas])[0]!.map(({ paso }) => paso)).toEqual([null, 5, 5, 5]);
});

test("unas diapositivas con lo que se teclea en un terminal y, sobre todo, lo que sale, no pierden sus columnas", () => {
  const renglones = [
    "Lo que se ha vendido cada mes",
    "> ventas",
    ...Array.from({ length: 8 }, (_, i) => `${i + 1}   enero   2089.95`),
  ];
  // Counts the lines that keep their paso. The first text is given none, so ten lines leave nine
  // at most, and an empty text adds no line but leaves its gap of 12, which separates what follows
  // from the sentences.
  const leer = (...textos: readonly string[]) =>
    quitarLetraDeAdorno([
      textos.flatMap((texto, i) => {
        const y = 700 - 12 * i;
        const fin = 50 + 5 * texto.length;
        return texto ? [{ texto, tam: 10, x: 50, fin, y, alLado: false, paso: i > 0 ? 5 : null }] : [];
      }),
    ])[0]!.filter(({ paso }) => paso).length;
  const frases = renglones.map(() => "Y lo que se ha vendido en cada tienda");
  // Columns keep their letters with or without the order that printed them, 9 and 7 lines. When
  // all the fixed lines are sentences, the letter is decoration and none is kept.
  expect([leer(...renglones), leer(...renglones.slice(2)), leer(...frases)]).toEqual([9, 7, 0]);
  expect(leer(...frases, "", "tox = 90e-9;", "largo = tbulk + tox;")).toBe(2);
  expect(leer(...frases, "", "a = 1;", "b = 2;", "", "% la capa", "medir (a, ...", "b)")).toBe(5);
  // Los nombres de unas columnas, en su renglón y apartados de ellas, también van encima de lo suyo.
  const columnas = ["  1     2460     2630     6510", "  2     2230     2950     5490"];
  expect(leer(...frases, "", "DÍA      ENE      FEB      MAR", "", ...columnas)).toBe(3);
  expect(leer(...frases, "", "Los de este año", "", ...columnas)).toBe(2);
  // Un ejemplo detrás de otro, sin ninguna explicación, es todo programa, también donde escribe una frase.
  const ejemplos = Array.from({ length: 10 }, () => ["if (hay) {", "  leer(todo);"]).flat();
  // The empty text at the start takes the place with no paso, so all the lines that follow are
  // fixed: twenty of the examples and two with echo. The sentence after echo has nothing but code
  // around it and must be kept too.
  expect(leer("", ...ejemplos, "echo Ya se ha leído todo lo que había", "echo Fin")).toBe(22);
  // Las de un programa muy comentado no dicen que toda su letra sea de adorno.
  expect(leer(...frases.map((frase) => `// ${frase}`), "", "sumar uno", "sumar dos")).toBe(frases.length + 1);
});

test("lo que sale por el terminal de un manual lleva frases, y no por eso pierde sus renglones si el texto va en otra letra", () => {
  const renglon = (texto: string, i: number, paso: number | null) => {
    return { texto, tam: 10, x: 50, fin: 50 + 5 * texto.length, y: 700 - 12 * i, alLado: false, paso };
  };
  const salida = Array.from({ length: 12 }, (_, i) => renglon("Se han leído todos los ficheros", i, 5));
  const manual = Array.from({ length: 8 }, (_, i) => renglon("Después hay que mirar lo que ha salido", i + 20, null));
  const leer = (...lineas: readonly (typeof manual)[]) => quitarLetraDeAdorno(lineas)[0]!.every(({ paso }) => paso);
  // The first page is the same twelve sentences in fixed letters. With eight lines of prose in
  // another letter the document has a text font of its own, so the fixed one means terminal
  // output; with only two it does not, and the page loses its marks.
  expect([leer(salida, manual), leer(salida, manual.slice(6))]).toEqual([true, false]);
});

test("la fuente de la que sólo se usa el signo de la raíz o una fecha no es de código", () => {
  const trozos = ["√", "■", "29/10/2022", "{", "x1"].map((str) => ({
    str,
    fontName: str,
    width: 8,
    transform: [10, 0, 0, 10, 50, 700],
  }));
  // Each piece uses its own text as the font name, so the predicate is asked about a font from
  // which only that text is known. A lone brace is enough to keep it, but a root sign, a square or
  // a date is not.
  const esDeCodigo = letrasDeCodigo(trozos, () => true);
  expect(trozos.map(({ str }) => esDeCodigo(str))).toEqual([false, false, false, true, true]);
});

test("el programa que lleva un punto de una lista empieza por su primer renglón, y acaba por su última llave numerada", () => {
  const escrito = (str: string, x: number, y: number, fontName: string) => ({
    str,
    width: 5 * str.length,
    fontName,
    transform: [fontName === "fija" ? 9 : 10, 0, 0, fontName === "fija" ? 9 : 10, x, y],
  });
  const trozos = [
    escrito("•", 50, 700, "normal"),
    escrito("[permisos]", 60, 692.3, "fija"),
    escrito("calendario = {", 60, 681, "fija"),
    escrito("8", 45, 670, "normal"),
    escrito("})", 60, 670, "fija"),
  ];
  // The bullet is 7.7 above the first program line, less than the 11 between program lines, and
  // could drag that line into the list item. The result must keep it in the block, drop the empty
  // bullet, and leave three blanks on the lines without a number so that they align with «8  ».
  const lineas = lineasDePaginaPdf(trozos, (letra) => letra === "fija");
  expect(paginaPdfAMarkdown(lineas, new Map(), null).markdown).toBe(
    "```\n   [permisos]\n   calendario = {\n8  })\n```",
  );
});

test("las llaves de un programa pueden ir en otra letra que él", () => {
  const renglones = ["f <- function(x) {", "  if (x) {", "    1", "  } else {", "    2", "  }", "}"];
  const trozos = renglones.flatMap((texto, i) =>
    Array.from(texto.matchAll(/[{}]|[^\s{}](?:[^{}]*[^\s{}])?/g), ({ 0: str, index }) => ({
      str,
      width: 5 * str.length,
      fontName: /[{}]/.test(str) ? "signos" : "fija",
      transform: [10, 0, 0, 10, 50 + 5 * index, 700 - 12 * i],
    })),
  );
  const lineas = marcarProgramas(lineasDePaginaPdf(trozos, (letra) => letra === "fija"));
  expect([...buscarCodigo(lineas, () => true).values()].flat().filter((texto) => texto !== null)).toEqual(renglones);
});

test("en un programa, lo que va en otra letra no lo parte ni deja huecos, y el punto de una lista no es código", () => {
  type Trozo = readonly [str: string, fontName: string, x: number, fin: number];
  const leer = (...renglones: readonly (readonly Trozo[])[]) => {
    const trozos = renglones.flatMap((renglon, i) =>
      renglon.map(([str, fontName, x, fin]) => {
        const tam = fontName === "bola" ? 6 : 10;
        const y = 700 - 12 * i + (fontName === "bola" ? 1.4 : 0);
        return { str, fontName, width: fin - x, transform: [tam, 0, 0, tam, x, y] };
      }),
    );
    const lineas = marcarProgramas(lineasDePaginaPdf(trozos, (letra) => letra === "fija"));
    // The predicate ends a paragraph at any line that does not finish in a comma, and also for a
    // negative index, so that asking about what precedes the first line does not read outside the
    // list. Nulls are removed to compare only the texts.
    return [...buscarCodigo(lineas, (cual) => cual < 0 || !lineas[cual]!.texto.endsWith(",")).values()]
      .flat()
      .filter((texto) => texto !== null);
  };
  const programa = [
    [
      ["salir(0); //", "fija", 50, 110],
      ["aquí se acaba todo lo que hace", "cursiva", 115, 240],
    ],
    [["// y esto también lo explica", "cursiva", 50, 170]],
    [
      ["(i", "fija", 50, 60],
      ["<", "signos", 65, 73],
      ["=", "normal", 73, 81],
      ["j) salir(1);", "fija", 86, 146],
    ],
    [
      ["informac~", "fija", 50, 95],
      ["ao = 1", "fija", 90, 120],
    ],
  ] as const;
  // The two comparison signs touch at 73 and come out as «<=», with the gaps of 5 on both sides
  // kept as spaces. In the last line the second piece starts at 90, before the first ends at 95,
  // so the tilde falls over the «a» and gives one letter.
  expect(leer(...programa)).toEqual([
    "salir(0); // aquí se acaba todo lo que hace",
    "// y esto también lo explica",
    "(i <= j) salir(1);",
    "informacão = 1",
  ]);
  expect(
    leer([
      ["2", "bola", 40, 43],
      ["Section Inherit", "fija", 50, 125],
      ["or", "normal", 128, 136],
    ]),
  ).toEqual([]);
  const conGuion = (x: number) =>
    leer([
      ["–", "normal", 50, 55],
      ["salir(0)", "fija", x, x + 40],
    ]);
  // At 60 the dash is 5 away from the order, like the mark of a list, and nothing is code. At 100
  // it is too far to be a mark and stays in the line: (100 - 50) / 5 gives column 10, which is the
  // dash and nine spaces.
  expect([conGuion(60), conGuion(100)]).toEqual([[], ["–         salir(0)"]]);
  const largo = [
    ["–", "normal", 50, 55],
    ["mezclar(Lista primera, Lista segunda, Lista tercera,", "fija", 60, 320],
  ] as const;
  expect(leer(largo, [["Lista cuarta,", "fija", 60, 125]], [["Orden orden)", "fija", 60, 120]])).toEqual([]);
});

test("las comillas que un procesador de textos cambia en un programa son las que se teclearon", () => {
  const trozos = ["print(‘Hola’)", "Es la ‘Hola’ de siempre."].map((str, i) => {
    const transform = [12, 0, 0, 12, 50, 100 - 14 * i];
    return { str, width: 6 * str.length, transform, fontName: i === 0 ? "fija" : "texto" };
  });
  const esFija = (letra: string) => letra === "fija";
  // The quotes are changed before the lines are built, with the same predicate, so only the piece
  // in fixed letters gets straight ones and the prose keeps its curly pair.
  const leidas = lineasDePaginaPdf(conSusComillas(trozos, esFija), esFija).map(({ texto }) => texto);
  expect(leidas).toEqual(["print('Hola')", "Es la ‘Hola’ de siempre."]);
});

test("el comentario en chino de un programa que va en columnas no lo deja en un párrafo", () => {
  const renglones = ["%\\clase{carta} % 写信时用", "\\ajustes{a4, papel}"].map((str, i) => ({
    str,
    width: 5 * str.length,
    fontName: DE_COLUMNAS,
    transform: [9, 0, 0, 9, 50, 700 - 11 * i],
  }));
  const lineas = lineasDePaginaPdf(renglones, (letra) => letra === DE_COLUMNAS);
  expect(buscarCodigo(lineas, () => false).get(0)).toEqual(renglones.map(({ str }) => str));
});

test("la frase que acaba en una orden no es del programa que presenta, y el que parte una frase sigue con su sangría", () => {
  // The number is small and at 40; the text loses its leading spaces and is moved 4.5 for each of
  // them, half of size 9. The indentation therefore survives only in x, and the result has to
  // recover it from there.
  const numerado = (numero: number, texto: string, y: number): Trozo[] => [
    [String(numero), 40, y, 6],
    [texto.trimStart(), 50 + 4.5 * (texto.length - texto.trimStart().length), y, 9, "f"],
  ];
  const frase = "Para que nadie pueda cambiar lo que mide la página se usa";
  expect(
    leer(
      [frase, 50, 700],
      ["\\medida:", 50, 688, 10, "f"],
      ...numerado(1, "\\si{ancho}", 674),
      ...numerado(2, "  \\medida{20}", 663),
      ["Y si no cabe, se pone la que lleve el papel de la impresora.", 50, 649],
      ...numerado(3, "  \\medida{papel}", 635),
      ...numerado(4, "\\fin", 624),
      ["Lo demás se queda como estaba.", 50, 600],
    ),
  ).toBe(
    [
      `${frase} \\medida:`,
      "```\n1  \\si{ancho}\n2    \\medida{20}\n```",
      "Y si no cabe, se pone la que lleve el papel de la impresora.",
      "```\n3    \\medida{papel}\n4  \\fin\n```",
      "Lo demás se queda como estaba.",
    ].join("\n\n"),
  );
  // Looks only at whether the first line is counted as code. A final stop in another letter does
  // not spoil a whole order, but a word before it does, and so does the Chinese full stop after a
  // plain word.
  const esDeUno = (...trozos: readonly Trozo[]) => situar(trozos)[0]!.paso !== null;
  expect(esDeUno(["Ejemplo:", 50, 700], ["\\fecha{2 de mayo de 2024}", 95, 700, 10, "f"], [".", 225, 700])).toBe(false);
  expect(esDeUno(["false", 50, 700, 10, "f"], ["。", 75, 700])).toBe(false);
  expect(esDeUno(["\\fecha{2 de mayo de 2024}", 50, 700, 10, "f"], [".", 180, 700])).toBe(true);
});

test("el signo menos que un programa numerado lleva en otra letra es el que se teclea", () => {
  const lineas = situar([
    ["1", 40, 700, 6],
    ["\\si{total}", 50, 700, 10, "f"],
    ["2", 40, 688, 6],
    ["\\def\\total{−1}", 50, 688],
    ["3", 40, 676, 6],
    ["\\fin{total}", 50, 676, 10, "f"],
  ]);
  // The second line is wholly in the text font and is code only by its number, between 1 and 3.
  // Its minus is the mathematical sign, which a compiler would not accept as a hyphen, so it is
  // changed to the one on the keyboard.
  expect(buscarCodigo(lineas, () => false).get(0)).toEqual([
    "1  \\si{total}",
    "2  \\def\\total{-1}",
    "3  \\fin{total}",
  ]);
});

test("un trozo de programa de un solo renglón lo es, aunque lo que lo abre y lo que lo cierra vayan en cursiva", () => {
  const trozo = leer(
    ["7", 40, 700, 6],
    ["⟨*paquete⟩", 50, 700, 10, "cursiva"],
    ["8", 40, 688, 6],
    ["\\medida{papel}", 50, 688, 10, "f"],
    ["9", 40, 676, 6],
    ["⟨/paquete⟩", 50, 676, 10, "cursiva"],
  );
  // Only the middle line is in fixed letters. The numbers 7 to 9 run on without a break and hold
  // the two italic lines to it, so the opening and closing marks remain inside the block.
  expect(trozo).toBe("```\n7  ⟨*paquete⟩\n8  \\medida{papel}\n9  ⟨/paquete⟩\n```");
});

test("el ejemplo que va más adentro que su frase, encima de un programa numerado, no es el final de ella", () => {
  const frase = "La orden que mide un texto es mejor que la que sólo cuenta";
  const leido = leer(
    [frase, 50, 700],
    ["\\mide{abc}", 65, 688, 10, "f"],
    ["1", 40, 672, 6],
    ["\\def\\mide{ancho}", 50, 672, 9, "f"],
    ["2", 40, 661, 6],
    ["\\fin{ancho}", 50, 661, 9, "f"],
  );
  // The order starts 15 further in than its sentence, over the 12 that entraSola asks at size 10.
  // It makes a block of its own, apart from the numbered program below, which is at size 9.
  expect(leido).toContain(`${frase}\n\n\`\`\`\n\\mide{abc}\n\`\`\``);
});
