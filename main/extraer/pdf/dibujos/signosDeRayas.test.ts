import { expect, test } from "vitest";
import type { Raya } from "./trazados.ts";
import { asentarMarcas, ponerEuros, ponerGuionesBajos, ponerHuecos } from "./signosDeRayas.ts";

test("detrás de un espacio, o dos seguidos, los guiones bajos van con la palabra que empiezan", () => {
  const trozo = { str: "usa init y x", width: 60, transform: [10, 0, 0, 10, 50, 700] };
  const raya = (x: number, hueco: number) => ({ x, fin: x + 3, abajo: 700.2, arriba: 700.2, hueco });
  expect(ponerGuionesBajos([trozo], [raya(66, 3.9), raya(69.6, 7.5), raya(101, 0.6)])[0]!.str).toBe("usa __init y_x");
  const trasDraw = { str: " ", width: 7, transform: [10, 0, 0, 10, 70, 700] };
  expect(ponerGuionesBajos([trasDraw], [raya(70.5, 0.5)])[0]!.str).toBe("_ ");
  const trasVcons = { str: " ", width: 25, transform: [10, 0, 0, 10, 50, 700] };
  expect(ponerGuionesBajos([trasVcons], [raya(54, 4), raya(62, 12), raya(70, 20)])[0]!.str.trim()).toBe("_ _ _");
});

test("los guiones bajos que empiezan un renglón van delante de su nombre, y los que están debajo de otras letras no", () => {
  const raya = (x: number) => ({ x, fin: x + 3, abajo: 700.2, arriba: 700.2 });
  const [init, antes] = [50, 38].map((x) => ({ str: "init", width: 12, transform: [10, 0, 0, 10, x, 700] }));
  expect(ponerGuionesBajos([init!], [raya(44), raya(47)])[0]!.str).toBe("__init");
  expect(ponerGuionesBajos([antes!, init!], [raya(47)]).map(({ str }) => str)).toEqual(["init", "init"]);
  expect(ponerGuionesBajos([init!], [raya(46.3)])[0]!.str).toBe("_init"); // como los de Texinfo
});

test("en una tabla apretada, la raya de una raíz no es el guion bajo del denominador de encima", () => {
  const dos = { str: "2", width: 4.2, transform: [8, 0, 0, 8, 48.8, 706.2] };
  const deTimes: Raya = { x: 53.2, fin: 57.4, abajo: 705.4, arriba: 705.4, hueco: 0 };
  expect(ponerGuionesBajos([dos], [deTimes])[0]!.str).toBe("2_");
  expect(ponerGuionesBajos([dos], [{ ...deTimes, sigue: [53.2, 698.6] }])[0]!.str).toBe("2");
});

test("el guion bajo de Courier, más largo y más bajo, va entre sus dos palabras, y el lado de una caja no lo es", () => {
  const [ngx, snprintf] = [50, 76.2].map((x, i) => ({
    str: ["ngx", "snprintf"][i]!,
    width: 18 + 30 * i,
    transform: [10, 0, 0, 10, x, 700],
  }));
  const raya = { x: 68.9, fin: 75.3, abajo: 697.8, arriba: 697.8, hueco: 0.9 };
  const leer = (una: typeof raya) => ponerGuionesBajos([ngx!, snprintf!], [una]).map(({ str }) => str);
  expect(leer(raya)).toEqual(["ngx", "_snprintf"]);
  expect(leer({ ...raya, hueco: -47 })).toEqual(["ngx", "snprintf"]);
});

test("el guion bajo que acaba un renglón también es de su nombre, y la raya que toca otra palabra no", () => {
  const [mpn, detras] = [50, 66].map((x) => ({ str: "mpn", width: 12, transform: [10, 0, 0, 10, x, 700] }));
  const raya = { x: 62.6, fin: 65.6, abajo: 700.2, arriba: 700.2, hueco: 0.6 };
  expect(ponerGuionesBajos([mpn!], [raya])[0]!.str).toBe("mpn_");
  expect(ponerGuionesBajos([mpn!, detras!], [raya]).map(({ str }) => str)).toEqual(["mpn", "_mpn"]);
  // «Grupo #__» espera a que se escriba su número.
  const otra = { ...raya, x: 66.2, fin: 69.2 };
  expect(ponerGuionesBajos([{ ...mpn!, str: "n.º #" }], [raya, otra])[0]!.str).toBe("n.º #__");
});

test("un espacio que dice medir más de lo que mide no se queda con el guion bajo de la palabra siguiente", () => {
  const trozo = (str: string, x: number, width: number) => ({ str, width, transform: [10, 0, 0, 10, x, 700] });
  const cita = [
    trozo("ver", 30, 15),
    trozo(" ", 45, 35),
    trozo("[BRO", 49, 24),
    trozo(" ", 73, 30),
    trozo("88", 77, 10),
  ];
  const raya = { x: 73.6, fin: 76.8, abajo: 700, arriba: 700.4, hueco: 0.6 };
  expect(ponerGuionesBajos(cita, [raya]).map(({ str }) => str)).toEqual(["ver", " ", "[BRO", "_", "88"]);
  // Ni el que dice medir menos lo deja también para ella.
  const nombre = [trozo("a1", 30, 10), trozo(" ", 40, 0.8), trozo("b2", 46, 10)];
  const suya = { x: 40.5, fin: 45.5, abajo: 699, arriba: 699 };
  expect(ponerGuionesBajos(nombre, [suya]).map(({ str }) => str)).toEqual(["a1", "_", "b2"]);
});

test("el guion bajo va en su hueco aunque las letras de delante sean muy estrechas", () => {
  const trozo = { str: "I J file name", width: 70, transform: [10, 0, 0, 10, 50, 700] };
  const pintadas = Array.from("IJfilename", (str, i) => ({
    str,
    width: i < 2 ? 3 : 7,
    transform: [10, 0, 0, 10, 50 + (i < 2 ? 5 * i : 7 * i - 4) + (i > 5 ? 4 : 0), 700],
  }));
  const raya = { x: 84.5, fin: 87.5, abajo: 700.2, arriba: 700.2, hueco: 0.6 };
  expect(ponerGuionesBajos([trozo], [raya], pintadas)[0]!.str).toBe("I J file_name");
  const conLigadura = { str: "fi WWW * illi", width: 59, transform: [10, 0, 0, 10, 50, 700] };
  const suyas = ["ﬁ", "W", "W", "W", "*", "i", "l", "l", "i"].map((str, i) => ({
    str,
    width: 3,
    transform: [10, 0, 0, 10, [50, 58, 67, 76, 89, 97, 100, 103, 106][i]!, 700],
  }));
  expect(ponerGuionesBajos([conLigadura], [{ ...raya, x: 85.6, fin: 88.6 }], suyas)[0]!.str).toBe("fi WWW_* illi");
});

test("la raya al pie que LaTeX pinta por un guion bajo vuelve a serlo, y un subrayado o un guion más alto no lo son", () => {
  const trozo = { str: "el num bandas de", width: 80, transform: [10, 0, 0, 10, 50, 700] };
  const leer = (x: number, fin: number, y: number, ...pintadas: readonly (typeof trozo)[]) =>
    ponerGuionesBajos([trozo], [{ x, fin, abajo: y, arriba: y }], pintadas)[0]!.str;
  expect(leer(81, 84, 700.2)).toBe("el num_bandas de");
  expect(leer(80.5, 84.9, 700.2), "en un subíndice, tan largo como los del texto").toBe("el num_bandas de");
  expect(leer(80, 85, 699), "el que imita al de Times").toBe("el num_bandas de");
  const letra = { str: "a", width: 5, transform: [10, 0, 0, 10, 80, 700] };
  expect(leer(80, 85, 699, letra), "una letra subrayada").toBe(trozo.str);
  for (const [x, fin, y] of [
    [66, 80, 700.2],
    [81, 84, 702.5],
    [81, 84, 698],
  ] as const) {
    expect(leer(x, fin, y)).toBe(trozo.str);
  }
});

test("la raya de un quebrado muy pequeño, con su número encima, no es un guion bajo aunque esté al pie", () => {
  const trozo = { str: "el num bandas de", width: 80, transform: [10, 0, 0, 10, 50, 700] };
  const numero = { str: "1", width: 2.5, transform: [5, 0, 0, 5, 81, 701] };
  const raya = { x: 81, fin: 84, abajo: 699.9, arriba: 700.6 };
  expect(ponerGuionesBajos([trozo, numero], [raya])[0]!.str).toBe(trozo.str);
});

test("los botones de una diapositiva, que el texto pisa si está muy llena, no son guiones bajos", () => {
  const trozo = { str: "el num bandas de", width: 80, transform: [10, 0, 0, 10, 50, 700] };
  const raya = (y: number) => ({ x: 81, fin: 84, abajo: y, arriba: y });
  expect(ponerGuionesBajos([trozo], [700.2, 701.2, 702.2].map(raya))[0]!.str).toBe(trozo.str);
});

test("una «C» con dos rayas es un euro, y la de una palabra subrayada o tachada sigue siendo una letra", () => {
  const trozo = { str: "La Caja da 5 C", width: 70, transform: [10, 0, 0, 10, 50, 700] };
  const leer = (...rayas: readonly (readonly [x: number, y: number])[]) =>
    ponerEuros(
      [trozo],
      rayas.map(([x, y]) => ({ x, fin: x + 5, abajo: y, arriba: y })),
    )[0]!.str;
  expect(leer([114, 704.3], [114, 702.8])).toBe("La Caja da 5 €");
  expect(leer([65, 704.3])).toBe(trozo.str);
  expect(leer([65, 699], [65, 698])).toBe(trozo.str);
});

test("la raya para escribir una palabra es un hueco de la frase, y la de una fórmula o la de una caja no", () => {
  const trozo = (str: string, x: number, width: number) => ({ str, width, transform: [10, 0, 0, 10, x, 700] });
  const [inventor, cuando] = [trozo("La inventó", 50, 50), trozo("en 1769.", 180, 40)];
  const raya = { x: 102, fin: 178, abajo: 699, arriba: 699, hueco: 2 };
  const leer = (trozos: readonly (typeof cuando)[], ...rayas: readonly Raya[]) =>
    ponerHuecos(trozos, rayas)
      .map(({ str }) => str)
      .join("");
  expect(leer([inventor, cuando], raya)).toBe("La inventó ____en 1769.");
  expect(leer([trozo("Hierve a", 50, 50), cuando], raya)).toBe("Hierve a ____en 1769.");
  expect(leer([trozo("luego x =", 50, 50), cuando], raya)).toBe("luego x = ____en 1769.");
  // La de LaTeX empieza una pizca antes, y va algo más abajo.
  const deLatex = { ...raya, x: 99.8, hueco: -0.2, abajo: 697.3, arriba: 697.3 };
  expect(leer([trozo("luego x =", 50, 50), trozo(".", 178, 3)], deLatex)).toBe("luego x = ____.");
  expect(leer([trozo("√", 50, 50), cuando], raya)).toBe("√en 1769.");
  // En inglés, detrás de «I» y de «don’t».
  for (const antes of ["1. I", "We don’t", "Today I"]) {
    expect(leer([trozo(antes, 50, 50), trozo("the train", 180, 40)], raya)).toBe(`${antes} ____the train`);
  }
  expect(leer([trozo("I", 50, 50), trozo("3 A", 180, 40)], raya)).toBe("I3 A");
  // La de la pregunta de debajo no hace una caja.
  const deDebajo = { ...raya, abajo: 690, arriba: 690 };
  expect(leer([inventor, cuando], raya, deDebajo)).toBe("La inventó ____en 1769.");
  const lado = { ...raya, fin: raya.x, abajo: 690, arriba: 699 };
  expect(leer([inventor, cuando], raya, deDebajo, lado)).toBe("La inventóen 1769.");
  // La que entra en una captura señala algo en ella; la que lleva un dibujo debajo, o al lado, es para escribir.
  const conImagen = (x: number) => ponerHuecos([inventor], [raya], [{ x, y: 600, ancho: 200, alto: 200 }]).length;
  expect([110, 90, 170].map(conImagen)).toEqual([1, 2, 2]);
});

test("la marca «√» de una tabla baja a su fila, y una raíz con su raya se queda donde estaba, aunque sea de varios trozos", () => {
  const raiz = { str: "√", width: 8, transform: [10, 0, 0, 10, 50, 707], alto: { arriba: 707.4, abajo: 697.4 } };
  const raya = { x: 58, fin: 70, abajo: 707, arriba: 707.4 };
  expect(asentarMarcas([raiz], [])[0]!.transform[5]).toBeCloseTo(700, 0);
  expect(asentarMarcas([raiz], [raya])).toEqual([raiz]);
  expect(asentarMarcas([raiz], [{ ...raya, x: 56 }])).toEqual([raiz]);
  const debajo = (y: number) => ({
    ...raiz,
    transform: raiz.transform.with(5, y),
    alto: { arriba: y + 0.4, abajo: y - 9.6 },
  });
  expect(asentarMarcas([raiz, debajo(697)], [raya])).toEqual([raiz, debajo(697)]);
  expect(asentarMarcas([raiz, debajo(693)], [])[1]!.transform[5]).toBeCloseTo(686, 0);
});
