/*
 * Checks how pieces of text placed on a PDF page turn into Markdown paragraphs, titles, lists,
 * tables and whole words. A page is mostly given as tuples of text, horizontal position, height
 * and, where it matters, letter size and kind of letter; leer takes them all the way to Markdown,
 * while situar stops at the placed lines, which a test then hands to the step it wants to check.
 * Heights shrink going down the page, and positions are worked out at five units per character for
 * ordinary text, so right margins, gaps and centring follow from the length of each string. Many
 * tests pair two nearly equal layouts that must give opposite results, so a rule moved to satisfy
 * one case has to be checked against its partner. The tests share no state beyond one constant
 * sentence, and can run in whatever order.
 */
import { expect, test } from "vitest";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { tamanosDeTitulo } from "./tamanosDeTitulo.ts";
import { paginaPdfAMarkdown } from "./pagina.ts";
import { bajarPuntuaciones } from "./puntuaciones.ts";
import { quitarNumerosDeRenglon } from "../renglones/numerosDeRenglon.ts";
import { quitarRepetidas } from "./repetidas.ts";
import { guionesDelDocumento } from "../renglones/guiones.ts";
import { interlineaDoble } from "../renglones/interlineas.ts";
import { leer, situar, type Trozo } from "./leerDePrueba.ts";

test("cada obra de una bibliografía va en su párrafo, aunque sus palabras estén muy separadas", () => {
  // At five units per character, "Jorge" ends at 125 and "Luis" starts at 135, and "Borges." ends
  // at 200 with "Las" at 220. Those gaps are two to four ordinary spaces, wide enough to pass for
  // column borders. What tells the works apart is the key at 50: the row at height 36 has nothing
  // there, so it belongs to the work above.
  const bibliografia: Trozo[] = [
    ["[Bor44]", 50, 48],
    ["Jorge", 100, 48],
    ["Luis", 135, 48],
    ["Borges.", 165, 48],
    ["Las", 220, 48],
    ["ficciones", 245, 48],
    ["de", 300, 48],
    ["Sur.", 100, 36],
    ["[Cer_05]", 50, 24],
    ["Miguel de Cervantes.", 100, 24],
    ["[Lor36]", 50, 12],
    ["Federico", 100, 12],
  ];
  // The comparison is on the whole string, so it also fixes that the wide gaps shrink to a single
  // space and that the brackets and the underscore of a key come out without a backslash in front.
  expect(leer(...bibliografia)).toBe(
    "[Bor44] Jorge Luis Borges. Las ficciones de Sur.\n\n[Cer_05] Miguel de Cervantes.\n\n[Lor36] Federico",
  );
});

test("en un renglón apretado, lo que va en otra letra no se pega a la palabra de al lado, y el plural de un nombre sí", () => {
  // "con" ends at 65 and "m" starts at 66.2, a gap of 1.2 where an ordinary space is 5. The gap
  // after "m" is 1.7. Both must still give a space, because a lone symbol set beside a word is a
  // word of its own, however tight the line.
  expect(leer(["con", 50, 12], ["m", 66.2, 12], ["en kg", 72.9, 12])).toBe("con m en kg");
  expect(leer(["añade", 50, 12], ["\\vspace", 76.2, 12])).toBe("añade \\vspace");
  // Only the start of the path is checked, with toContain, since what matters here is the space
  // before it. "está en" ends at 85 and the path starts at 86.3 in the machine letter, so the
  // change of letter has to count where the distance alone says little.
  expect(leer(["está en", 50, 12], ["/usr/share/doc/guia.pdf", 86.3, 12, 10, "f"])).toContain("en /usr/share");
  // The gap is the same 1.2 as between "con" and "m", but the answer is the opposite: a plural "s"
  // belongs to its noun. The next case does it from the other side, with the lone letter first.
  // Distance alone can't settle these, so a single threshold would break one group or the other.
  expect(leer(["cada variable", 50, 12], ["s", 116.2, 12])).toBe("cada variables");
  expect(leer(["f", 50, 12], ["unción", 56.2, 12])).toBe("función");
});

test("el nombre de una función, en letra de máquina, encabeza lo que hace y no sigue lo de antes", () => {
  // The signature stands at the margin, 18 units under the line before it, and its explanation is
  // indented to 70 and starts 12 below. Three paragraphs come out: the name neither ends "Devuelve
  // nada" nor opens the explanation, while the two indented lines join as one sentence.
  const manual: Trozo[] = [
    ["Devuelve nada", 90, 42],
    ["leer_todos_los_datos(desde, hasta)", 50, 24, 10, "f"],
    ["Lee los datos que haya", 70, 12],
    ["entre los dos.", 70, 0],
  ];
  expect(leer(...manual)).toBe(
    "Devuelve nada\n\nleer_todos_los_datos(desde, hasta)\n\nLee los datos que haya entre los dos.",
  );
  // This name has spaces, a leading sign and a note in brackets, all in the machine letter. It
  // must come out exactly as written, which is why the expected value is built from the tuple
  // itself, and what it returns starts a new paragraph although it is only 12 units lower.
  const nombre: Trozo = ["▷ LeerTodo(datos) (función)", 50, 24, 10, "f"];
  expect(leer(nombre, ["Devuelve: verdadero o falso", 70, 12])).toBe(`${nombre[0]}\n\nDevuelve: verdadero o falso`);
  const ancha = "Todo esto llega hasta el borde derecho de la página.";
  // The explanation starts at 60, just where the text of the list item starts, so by its position
  // it could be the item's second line. The change from the machine letter to the ordinary one is
  // what keeps it apart. The long last line gives the page a right margin far beyond both.
  const punto = leer(["•", 50, 36], ["Fichero", 60, 36, 10, "f"], ["el que se va a leer", 60, 24], [ancha, 50, 0]);
  expect(punto).toBe(`- Fichero\n\nel que se va a leer\n\n${ancha}`);
});

test("una orden en letra de máquina, que es menor, sigue en la frase que llena el renglón de encima", () => {
  const frase = "quien manda en la máquina lo cambia con la orden";
  // Four equal lines of 48 characters fix the right margin: 50 plus 240 is 290. The first word of
  // the order starts at 295 on the last of them, so that line is full and the rest of the order
  // has to drop to the next one, 17 units lower like the others.
  const renglones = [100, 83, 66, 49].map((y): Trozo => [frase, 50, y]);
  const orden: Trozo[] = [
    ["sudo", 295, 49, 8, "f"],
    ["useradd --badname", 50, 32, 8, "f"],
  ];
  // Given a string, toMatch looks for it anywhere inside the result. So this proves that the size
  // change from 10 to 8 and the change of letter break neither the line nor the sentence, without
  // fixing how the repeated lines above are joined.
  expect(leer(...renglones, ...orden)).toMatch("la orden sudo useradd --badname");
});

test("el número con que acaba una frase no empieza una lista al caer al principio de un renglón", () => {
  const frase = "Las medidas de los tres días están en la tabla";
  // Puts the texts at the same margin, 12 units apart, so that nothing in the layout hints at a
  // list. Whatever separates the cases below comes from the words and numbers alone.
  const seguidos = (...textos: readonly string[]) => leer(...textos.map((texto, i): Trozo => [texto, 50, 48 - 12 * i]));
  // A "2." with no "1." before it is the end of the sentence above, "la tabla 2", and the full
  // stop closes that sentence. Reading it as a list item would cut the sentence and lose its last
  // word. The roman "iv." in the next case follows the same rule.
  expect(seguidos(frase, "2. El primero llovió.")).toBe(`${frase} 2. El primero llovió.`);
  expect(seguidos(frase, "iv. El primero llovió.")).toBe(`${frase} iv. El primero llovió.`);
  // An "=" at the end of a line leaves the formula without its value, so the "0." below must be
  // that value and its full stop, not an item numbered zero.
  expect(seguidos(`${frase}, donde f(1) =`, "0. Luego llovió.")).toBe(`${frase}, donde f(1) = 0. Luego llovió.`);
  // The counterpart of the cases above: the same sentence is followed by "1." and then "2.", a
  // real sequence from its start, so a list does begin. Its items are parted by one line break,
  // while a blank line separates them from the sentence.
  expect(seguidos(frase, "1. La del lunes", "2. La del martes")).toBe(`${frase}\n\n1. La del lunes\n2. La del martes`);
});

test("las direcciones de una bibliografía, las palabras clave y las entradas de un índice van cada una en su párrafo", () => {
  const lleno = "Este renglón del resumen llega hasta donde acaban todos los demás, y ahí";
  // The third and fourth cases differ in one capital letter: "Palabras clave:" opens a paragraph
  // after a full line, and "palabras clave:" goes on with the sentence. In the second case the
  // middle line has no scheme, so it completes the address above without a space, while the next
  // line, which has its own scheme, starts another.
  const casos = [
    ["Ver https://ine.es/simbolo-de-infinito/", "https://ine.es/numeros/infinito.htm"],
    ["https://ine.es/asi-termino-el-sueno/", "las-matematicas/ejemplo", "https://ine.es/hilbert"],
    [lleno, "Palabras clave: célula, tejido"],
    [lleno, "palabras clave: célula, tejido"],
    ["2.1 LA CÉLULA ANIMAL Y SUS PARTES —– PÁG 2-7", "3 EL TEJIDO ————————–—————————- PÁG 8"],
    ["https://ine.es/ ana/apuntes/celula.pdf", "https://ine.es/de/todos/los/tejidos", "Luis Vega:", "https://vega.es/"],
  ];
  // Four of the six expected values are the input lines joined by blank lines, so nothing inside
  // them may change, not even the odd rows of dashes before a page number. Only the split address
  // and the lowercase keywords are joined, the first without a space and the second with one.
  expect(casos.map((renglones) => leer(...renglones.map((texto, i): Trozo => [texto, 50, 100 - 12 * i])))).toEqual([
    casos[0]!.join("\n\n"),
    "https://ine.es/asi-termino-el-sueno/las-matematicas/ejemplo\n\nhttps://ine.es/hilbert",
    casos[2]!.join("\n\n"),
    casos[3]!.join(" "),
    casos[4]!.join("\n\n"),
    casos[5]!.join("\n\n"),
  ]);
});

test("la entrada de un índice que no cabe en su renglón sigue en el de debajo", () => {
  // Eight spaced dots lead to the page number. In the result the row shrinks to four dots in a
  // run, so expected values here never repeat this string. The entry numbered 4 has no dots on its
  // first line: they come on the second, indented from 50 to 62, which shows that the entry is
  // unfinished.
  const guia = ". . . . . . . .";
  expect(
    leer(
      ["3. Los tejidos", 50, 724],
      [`${guia} 2`, 150, 724],
      ["4. La célula animal", 50, 712],
      [`y sus partes ${guia} 3`, 62, 700],
      [`5. El núcleo ${guia} 4`, 50, 688],
    ),
  ).toContain("4. La célula animal y sus partes .... 3\n5. El núcleo");
  // The second order takes the whole line, and its page numbers fall 12 units below, at the same
  // position as the numbers of the other entries. They must go back to that order and not stand
  // alone or pass to the next one, which already has numbers at its own height.
  const deOrdenes = leer(
    ["\\gira", 50, 724, 10, "f"],
    [". . . 73, 123", 80, 724],
    ["\\paraSiNoLlega", 50, 712, 10, "f"],
    [". . . 130–132, 140", 80, 700],
    ["\\sale", 50, 688, 10, "f"],
    [". . . 10, 12, 15", 80, 688],
  );
  // Only the wrapped entry has its dots turned into four in a run; the one that fits on its line
  // keeps them spaced as painted. The final blank line in the expected text also checks that the
  // following order does not get stuck to these numbers.
  expect(deOrdenes).toContain("\\gira . . . 73, 123\n\n\\paraSiNoLlega .... 130–132, 140\n\n");
});

test("una orden no sigue el título que tiene encima, y lo que le falta a «http:» sí es suyo", () => {
  const texto: Trozo = ["El último programa destruye lo que se había creado al empezar.", 50, 700];
  const orden = "mtx_destroy(&cola_de_los_paquetes_leidos);";
  // "Listado 36" has no full stop and its order comes only 14 units below, in the same letter, so
  // it could pass for a sentence that goes on. Both have to stay apart, and apart from the text 30
  // units above.
  expect(leer(texto, ["Listado 36", 50, 670], [orden, 50, 656])).toBe(`${texto[0]}\n\nListado 36\n\n${orden}`);
  // Here a line ends in the scheme of an address with its colon, and the two slashes come on the
  // next line. They must be joined with no space, or the address would no longer be one. The entry
  // starts at 45 and its other lines at 70, the usual hanging indent of a bibliography.
  expect(
    leer(
      ["de España, «Los datos de la población en 2007», Madrid.", 70, 700],
      ["[10] Instituto Nacional de Estadística, «Los de 2008», http:", 45, 688],
      ["//www.ine.es/datos.", 70, 676],
    ),
  ).toContain("«Los de 2008», http://www.ine.es/datos.");
});

test("una nota al pie no sigue la frase que queda a medias encima de ella", () => {
  const [frase, nota] = [
    "La absorción crece con la frecuencia y tiene unos picos",
    "[1] Sin contar la lluvia ni la nieve.",
  ];
  // Lacking a full stop, the sentence seems to ask for more text, and the note is only 12 units
  // below. The size of the note, 8 against 10, and its number in brackets weigh more than the
  // unfinished sentence.
  expect(leer([frase, 50, 24], [nota, 60, 12, 8])).toBe(`${frase}\n\n${nota}`);
});

test("el nombre que una fórmula lleva debajo, en pequeño, no es el de la siguiente", () => {
  // The distances decide: each name is 11 units under its formula, and the next formula is 16
  // under that name (60, 49, 33, 22). So each name goes up and never down, although the size
  // changes between a formula and its own name, from 11 to 8, and not only between pairs.
  const formulas: Trozo[] = [
    ["CH3–CH(CH3)–CH2–CH3", 50, 60, 11],
    ["metilbutano", 92, 49, 8],
    ["CH3–CH(CH3)2–CH3", 50, 33, 11],
    ["dimetilpropano", 75, 22, 8],
  ];
  expect(leer(...formulas)).toBe("CH3–CH(CH3)–CH2–CH3 metilbutano\n\nCH3–CH(CH3)2–CH3 dimetilpropano");
});

test("una palabra sola en negrita no sigue el párrafo que acaba encima, y la que acaba una frase sí", () => {
  const [una, otra] = [
    "AFPR Raíces de un polinomio en su cuerpo, por su signo.",
    "GCAM Memoria para una lista de números.",
  ];
  // The bold word starts at the margin like the lines around it, all 12 units apart. Since the
  // line above ends in a full stop and the one below starts a sentence, the word belongs to
  // neither and gets its own paragraph, here without a title mark.
  expect(leer([una, 50, 36], ["memoria", 50, 24, 10, "negrita"], [otra, 50, 12])).toBe(`${una}\n\nmemoria\n\n${otra}`);
  // Taking out the only full stop of the line is the whole difference with the case above. The
  // same bold word in the same place now completes the sentence, so bold type by itself must not
  // break a paragraph.
  const aMedias = una.replace(".", "");
  expect(leer([aMedias, 50, 36], ["memoria", 50, 24, 10, "negrita"])).toBe(`${aMedias} memoria`);
});

test("cada apartado con letra va en su línea, y en un test corregido se ve cuál es la respuesta buena", () => {
  const apartados = ["a. Define la trayectoria de un cuerpo", "b. Di en qué unidades se mide la velocidad", "c. Fin"];
  // Lettered sections come out as paragraphs parted by a blank line, not as Markdown list items,
  // and keep their "a.", "b." and "c." as text. The hyphen items in the next case, on the other
  // hand, do become a list with one line break between items.
  expect(leer(...apartados.map((texto, i): Trozo => [texto, 50, 36 - 12 * i]))).toBe(apartados.join("\n\n"));
  const guiones = ["- Hojas anchas y ovaladas, con flores en", "grupos de", "- Hojas estrechas, con flores solas"];
  expect(leer(...guiones.map((texto, i): Trozo => [texto, i === 1 ? 62 : 50, 36 - 12 * i]))).toBe(
    `${guiones[0]} grupos de\n${guiones[2]}`,
  );
  // The dash item is indented under a sentence that ends in a full stop, and its second line is
  // indented further, from 60 to 70. The dash turns into a Markdown hyphen and "otra." goes back
  // to its item instead of becoming a level of its own.
  const deDentro: Trozo[] = [
    ["Enseña la función que se quiere hacer máxima.", 50, 48],
    ["– nombre es optativo, y sirve para que la cite", 60, 36],
    ["otra.", 70, 24],
  ];
  expect(leer(...deDentro)).toBe(`${deDentro[0]![0]}\n\n- nombre es optativo, y sirve para que la cite otra.`);
  // Among several options, an empty box only says that the line is one of them, so it turns into
  // the list mark and disappears. The tick says which answer is the right one, so it is kept as
  // text after the mark. The crossed box in the next case is kept for the same reason.
  expect(leer(["□ Sevilla", 50, 24], ["✓□ Madrid", 50, 12])).toBe("- Sevilla\n- ✓□ Madrid");
  expect(leer(["☐ Lugo", 50, 36], ["☒ b. París", 50, 24], ["☐ Niza", 50, 12])).toBe("- Lugo\n- ☒ b. París\n- Niza");
  // En un impreso, una sola sin marcar dice que no es así.
  expect(leer(["☐ No quiero apuntarme", 50, 48], ["Firmo que lo he leído todo.", 50, 24])).toBe(
    "- ☐ No quiero apuntarme\n\nFirmo que lo he leído todo.",
  );
  // The first option takes two lines, with the second at the same margin as the boxes, so
  // indentation is no help. The next box is what shows that "cada producto" belonged to the option
  // before. In the expected value, slice(2) takes off the box and its space.
  const largas: Trozo[] = [
    ["☐ La que recoge lo que dicen los clientes de", 50, 48],
    ["cada producto", 50, 36],
    ["☐ La que lo vende", 50, 24],
  ];
  expect(leer(...largas)).toBe(`- ${largas[0]![0].slice(2)} cada producto\n- La que lo vende`);
  // Items that begin with a letter in brackets look like lettered sections, "(r)" or "(K)". The
  // bullet in front decides first, so they stay as items of the list and the bracket is part of
  // their text.
  expect(leer(["• (r) es la tasa", 50, 24], ["• (K): la capacidad", 50, 12])).toBe(
    "- (r) es la tasa\n- (K): la capacidad",
  );
});

test("los puntos que se marcan con un asterisco son de su lista, y uno solo es una nota", () => {
  // The colon of the first item announces what follows, and the asterisks start 12 units further
  // in, at 62. They become a second level, which Markdown writes here with two spaces before the
  // hyphen.
  const capas: Trozo[] = [
    ["• Las capas de abajo:", 50, 48],
    ["* la física,", 62, 36],
    ["* la de enlace", 62, 24],
  ];
  expect(leer(...capas)).toBe("- Las capas de abajo:\n  - la física,\n  - la de enlace");
  // Alone and 36 units below the text, the asterisk is a note. It is written with a backslash so
  // that Markdown does not read it as a list mark; the pattern is anchored with the m flag because
  // that line is not the first of the result.
  expect(leer(["Los datos son de 2020.", 50, 48], ["* Sin contar Ceuta", 50, 12])).toMatch(/^\\\* Sin/m);
  // El de un ejercicio dice que es de los difíciles.
  const ejercicio = (numero: number, y: number): Trozo[] => [
    [`Ejercicio ${numero}`, 50, y],
    ["* Dibuja la célula.", 50, y - 24],
  ];
  // Two asterisks on the page are not enough to make a list: each one stands 24 units under the
  // heading of its own exercise, with the other heading in between. Both must keep their
  // backslash, hence the count of two.
  expect(leer(...ejercicio(3, 100), ...ejercicio(4, 48)).match(/^\\\* Dibuja/gm)).toHaveLength(2);
});

test("una pregunta en negrita, más adentro, no sigue en el párrafo de encima ni en el de debajo", () => {
  // The first line has no full stop and the bold question is indented from 50 to 64, as a
  // continuation could be. Letter, indentation and the question marks around the sentence set it
  // apart from both neighbours, which are only 12 units away. The expected value takes the texts
  // as they are, so no title mark is added either.
  const renglones: Trozo[] = [
    ["asignación de una variable a otra (pues el proceso la entiende)", 50, 36],
    ["¿Qué cambio habría que hacer para impedirlo?", 64, 24, 10, "negrita"],
    ["Considero que lo más fácil es cambiar la regla que lo deja pasar", 50, 12],
  ];
  expect(leer(...renglones).split("\n\n")).toEqual(renglones.map(([texto]) => texto));
});

test("de quién es cada parte de un libro va en su renglón, aunque en su página no haya otro más largo", () => {
  // The two lines measure almost the same, 29 and 30 characters, and there is nothing wider on the
  // page. The first therefore seems to reach the right margin, which normally means that a line
  // goes on below. The notice at the start of each line has to outweigh that.
  const duenos = ["Copyright © 2010-2015 Ana Gil", "Copyright © 2012 Luis Gil Ruiz"];
  expect(leer(...duenos.map((texto, i): Trozo => [texto, 50, 40 - 18 * i])).split("\n\n")).toEqual(duenos);
  // Changes only the word before the sign, so the same layout is tried with a notice written in
  // another language. If the rule depended on the one English word, this half would fail.
  const enCatalan = duenos.map((texto) => texto.replace("Copyright", "Dret de reproducció"));
  expect(leer(...enCatalan.map((texto, i): Trozo => [texto, 50, 40 - 18 * i])).split("\n\n")).toEqual(enCatalan);
});

test("el asterisco de un puntero, de una letra mayor y en su renglón, no parte una función en celdas", () => {
  // The asterisk is one point bigger than the letters around it, 10 against 9. At half the size
  // per character, "modo," ends at 149.5 and the last "int" starts at 156.5, a gap of 7 that must
  // not be taken for a column border. The asterisk gets a space before it and none after, as a
  // pointer is written.
  const funcion: Trozo[] = [
    ["int leer(modo_t", 50, 12, 9],
    ["∗", 122, 12, 10],
    ["modo,", 127, 12, 9],
    ["int", 156.5, 12, 9],
  ];
  expect(situar(funcion).map(({ texto }) => texto)).toEqual(["int leer(modo_t ∗modo, int"]);
});

test("cada nota al pie va en su párrafo, aunque la de antes ocupe dos renglones o su número sea un signo pequeño", () => {
  // The first line of a note is indented to 60 and its second goes back to 50, so the line at 50
  // closes the first note although the next one starts further in. Joining by equal margins would
  // give the wrong pairs.
  const notas: Trozo[] = [
    ["[1] El turno pacífico, que se pactó en", 60, 36],
    ["El Pardo en 1885.", 50, 24],
    ["[2] La Generación del 98, la de Unamuno.", 60, 12],
  ];
  expect(leer(...notas).split("\n\n")).toEqual([`${notas[0]![0]} ${notas[1]![0]}`, notas[2]![0]]);
  const conSignos = ["¹Artículo 2 de la Ley 41/2002, la del paciente.", "²Como dice Domínguez."];
  expect(leer(...conSignos.map((texto, i): Trozo => [texto, 50, 24 - 12 * i])).split("\n\n")).toEqual(conSignos);
  // Each sign is painted apart, in size 8 and 2.8 units above the line it marks, since 40 minus
  // 37.2 is 2.8. The second sign is only 8 units below the last line of the first note, so it
  // could be taken for something hanging from that line. It has to open the second note, with no
  // space after it.
  const dondeTrabajan: Trozo[] = ["∗", "†"].flatMap((signo, i): Trozo[] => [
    [signo, 62, 40 - 20 * i, 8],
    ["Ahora está en el instituto de", 67, 37.2 - 20 * i, 8.4],
    ["Lugo, con su grupo", 50, 28 - 20 * i, 8.4],
  ]);
  const nota = "Ahora está en el instituto de Lugo, con su grupo";
  expect(leer(...dondeTrabajan).split("\n\n")).toEqual([`∗${nota}`, `†${nota}`]);
  // Las direcciones de los autores van seguidas.
  const direcciones: Trozo[] = ["http://ana.es;", "https://luis.es"].flatMap((una, i): Trozo[] => [
    ["ab"[i]!, 50 + 75 * i, 14, 5],
    [una, 53 + 75 * i, 10],
  ]);
  // The small raised letters are calls to a note, so they come out in square brackets before what
  // they mark. Both addresses share a height and stay on one line, unlike the addresses of a
  // bibliography, where each one starts its own paragraph.
  expect(leer(...direcciones)).toBe("[a] http://ana.es; [b] https://luis.es");
});

test("en un texto de diez renglones, el 5 y el 10 del margen no son suyos", () => {
  // Line number i stands at 120 minus 12 times i, counting from zero: the fifth is at 72 and the
  // tenth at 12. The marginal numbers are placed at these heights. Each sentence starts in
  // lowercase, which matters further down, where capitals change the result.
  const renglones = Array.from({ length: 10 }, (_, i) => `esta frase sigue en el renglón de debajo del ${i + 1}.º`);
  const conNumeros = (...numeros: Trozo[]) =>
    situar([...renglones.map((texto, i): Trozo => [texto, 50, 120 - 12 * i]), ...numeros]);
  const leidos = (lineas: ReturnType<typeof situar>) => quitarNumerosDeRenglon(lineas).map(({ texto }) => texto);
  expect(leidos(conNumeros(["5", 30, 72, 7], ["10", 27, 12, 7]))).toEqual(renglones);
  // The same small "5", now at 84, is beside the fourth line. By itself it does not agree with the
  // count, so it could be a datum of the page and must stay.
  expect(leidos(conNumeros(["5", 30, 84, 7]))).toContain("5");
  // En dos columnas, el 5 de la primera queda entre las dos.
  const versos = Array.from({ length: 16 }, (_, i): Trozo => [
    "y responde el ruiseñor",
    i < 8 ? 50 : 250,
    200 - 12 * (i % 8),
  ]);
  // Puts a number at the height of the verse it counts. The fifth verse is at 200 minus 48, that
  // is 152, and its number goes at 230, between the first column, which ends at 160, and the
  // second, which starts at 250.
  const alLado = (numero: number, x: number): Trozo => [`${numero}`, x, versos[numero - 1]![2], 8];
  const pregunta: Trozo = ["¿Qué hace el ruiseñor en los versos 6 y 14?", 50, 60];
  const poema = situar([...versos, alLado(5, 230), alLado(10, 430), alLado(15, 430), pregunta]);
  // None of the lines left may start with a figure, whether the number came from the gap between
  // the columns or from the right of the second one. The question that mentions verses 6 and 14
  // starts with a sign, so the filter does not touch it.
  expect(leidos(poema).filter((texto) => /^\d/.test(texto))).toEqual([]);
  // Los de LaTeX son diminutos, y pueden ir a la derecha de un texto pegado a lo que tiene encima.
  expect([7, 5].map((tam) => leidos(conNumeros(["5", 400, 60, tam])).includes("5"))).toEqual([true, false]);
  // El texto puede ir pegado a lo que tiene encima, y los números, en su misma letra.
  const [cinco, diez]: Trozo[] = [
    ["5", 30, 84],
    ["10", 27, 24],
  ];
  // Both numbers are one line above their place: 84 is the fourth line and 24 the ninth. Since
  // both are off by the same amount and still have five lines between them, they count the lines
  // and go away, even in the size of the text. Agreement between numbers is worth more than each
  // one's exact place.
  expect(leidos(conNumeros(cinco!, diez!))).toEqual(renglones);
  // From 84 to 36 there are four lines, but from 5 to 10 there should be five. The two numbers
  // contradict each other, so they are not a count and at least the "10" has to stay on the page.
  expect(leidos(conNumeros(cinco!, ["10", 27, 36]))).toContain("10");
  // Con la letra del texto también los cuentan, si van delante de lo que sigue una frase y no de un ejercicio.
  const todos = renglones.map((_, i): Trozo => [`${i + 1}`, 27, 120 - 12 * i]);
  expect(leidos(conNumeros(...todos))).toEqual(renglones);
  // Sin él, lo que iba a su lado empieza el renglón.
  const aSuDerecha = todos.flatMap((numero, i): Trozo[] => [numero, [renglones[i]!, 50, 120 - 12 * i]]);
  // A line that had its number to the left is marked as being beside something. Once the number is
  // removed there is nothing beside it, so the alLado mark has to go too, or later steps would
  // still treat it as a cell to the right of another.
  expect(quitarNumerosDeRenglon(situar(aSuDerecha)).some(({ alLado }) => alLado)).toBe(false);
  // The only change is a capital at the start of each sentence. Numbers from 1 to 10 before ten
  // separate sentences may be the numbers of ten exercises, so nothing is removed and ten texts
  // plus ten numbers make 20 lines.
  const ejercicios = renglones.map((texto, i): Trozo => [texto.replace("esta", "Esta"), 50, 120 - 12 * i]);
  expect(leidos(situar([...ejercicios, ...todos]))).toHaveLength(20);
  // Cutting the last three characters and adding the index makes each line end in a figure, as the
  // entries of an index end in their page. The first one ends in 0 and the last in 19. Here too
  // the numbers at the left must stay, so the lines are 20 again.
  const indice = renglones.map((texto, i): Trozo => [`${texto.slice(0, -3)}${i}`, 50, 120 - 12 * i]);
  expect(leidos(situar([...indice, ...todos]))).toHaveLength(20);
  // El de un título nunca es suyo, aunque a los demás les falte alguno y se queden; el que va en su letra, sí.
  const sueltos = [2, 3, 4, 7, 8, 9, 10].map((cual): Trozo => [`${cual}`, 30, 132 - 12 * cual, 7]);
  const conTitulo = (...titulo: Trozo[]) => leidos(situar([...titulo, ...sueltos, [renglones[0]!, 50, 0]]))[0];
  // The "1" in size 7 shares its height with a title in size 25, and the title must come out clean
  // whether the number is at its left or, as in the next case, at its right. With the same size as
  // the title it is part of it, which gives "1 Las aves".
  expect(conTitulo(["1", 30, 160, 7], ["Las aves", 50, 160, 25])).toBe("Las aves");
  expect(conTitulo(["Las aves", -83, 160, 25], ["1", 30, 160, 7])).toBe("Las aves");
  expect(conTitulo(["1", 30, 160, 25], ["Las aves", 50, 160, 25])).toBe("1 Las aves");
});

test("dos renglones cortos que miden casi lo mismo no son del mismo párrafo", () => {
  const renglones = [
    "Se enciende la placa de red:",
    "ifconfig eth0 192.168.0.1 up",
    "En el otro ordenador:",
    "5 es menor que 9, y va delante",
    "5 es menor que 8, y va delante",
    "5 es mayor que 3",
  ];
  // With 70 characters this line ends at 400, while the six above end around 200. So none of them
  // fills the page, and their nearly equal lengths, 28 and 28 or 30 and 30, must not be read as a
  // narrow justified paragraph.
  const largo = "Un renglón que llega hasta el borde derecho de la página, y acaba ahí.";
  const pagina = leer(...renglones.map((texto, i): Trozo => [texto, 50 + Number(i === 1), 100 - 12 * i]), [
    largo,
    50,
    10,
  ]);
  expect(pagina.split("\n\n")).toEqual([...renglones, largo]);
  // En una portada van centrados, y les sobra sitio por los dos lados.
  const portada = [
    "Departamento de Física Aplicada",
    "Sección de Materiales Avanzados",
    "Instituto de Investigación de la Salud del Sur",
    "Facultad de Genética y de Ciencias de los Genomas Modernos",
  ];
  // Starts each text half its width to the left of 250, so that all of them share a centre: 2.5
  // units per character is half of five. A line in the middle has the same room at both sides, and
  // its right end says nothing about whether it goes on.
  const centrar = (texto: string, i: number): Trozo => [texto, 250 - 2.5 * texto.length, 100 - 12 * i];
  expect(leer(...portada.map(centrar)).split("\n\n")).toEqual(portada);
  // Dos nombres pueden medir casi lo mismo.
  const grupo = ["Grupo B del segundo curso", "Marta Ruiz Gil", "Alejandra Gómez"];
  // With 14 and 15 characters, the edges of the two centred lines differ by only 2.5 units at each
  // side. That likeness must not turn them into one paragraph.
  expect(leer(...grupo.map(centrar))).toContain(`${grupo[1]}\n\n${grupo[2]}`);
  // Las más anchas pueden no enseñar el margen, si el de la página lo enseña una tabla.
  const [una, otra] = ["Universidad Tecnológica Nacional", "Facultad Regional Resistencia"] as const;
  // Both lines are centred on 240: 160 plus 80, and 167.5 plus 72.5. They reach 320 and 312.5,
  // beyond the only line at the left margin, which ends at 240. They are the widest of the page
  // and would seem to fill it, so the centring has to be recognised in spite of that.
  const conTitulo = leer([una, 160, 100], [otra, 167.5, 88], ["Tema: la ley de Ohm y las resistencias", 50, 60]);
  expect(conTitulo).toMatch(`${una}\n\n${otra}\n\n`);
  // Una cita centrada es más estrecha que el texto, y llena los suyos.
  const cita = [
    "Aquel día asistieron Adolfo Suárez, Santiago Carrillo y",
    "don Felipe González Márquez, y además de ellos Manuel",
    "Hernández Gil",
  ];
  // Ends at 425, with its centre at 250 like the quotation. The first two centred lines measure
  // 275 and 265 units, much less than its 350, but nearly the same as each other. That is what
  // makes them full lines of a narrower block, and they join, unlike the lines of a title page.
  const llega = "Todo esto se lee en la página de una enciclopedia muy antigua y larga.";
  expect(leer([llega, 75, 130], ...cita.map(centrar))).toContain(cita.join(" "));
});

test("en una página que sólo lleva un poema, cada verso va en su renglón", () => {
  const versos = [
    "La luna en el mar riela,",
    "en la lona gime el viento,",
    "y alza en blando movimiento",
    "olas de plata y azul;",
    "y va el capitán pirata,",
    "cantando alegre en la popa,",
    "Asia a un lado, al otro Europa,",
    "y allá a su frente Estambul",
  ];
  const poema = (arriba: number) => versos.map((texto, i): Trozo => [texto, 50, arriba - 12 * i]);
  // Two spaces before a line break are how Markdown keeps a break inside a paragraph. The tests
  // about poems use this same join, so a stanza stays in one block whose verses can still be told
  // apart.
  const estrofa = versos.join("  \n");
  expect(leer(...poema(96))).toBe(estrofa);
  const titulo = "Otra vez lo mismo";
  // The title in size 14 parts the two copies of the poem, and it must neither enter the first as
  // a last verse nor open the second. It comes out without a title mark, and the first stanza ends
  // in a word with no full stop, so punctuation does not help to close it.
  expect(leer(...poema(250), [titulo, 50, 120, 14], ...poema(96)).split("\n\n")).toEqual([estrofa, titulo, estrofa]);
  // From the fifth verse on, everything drops 12 units more, so between the fourth, at 84, and the
  // fifth, at 60, there are 24 units instead of 12. That blank line has to give two paragraphs,
  // each with its own inner breaks.
  const conHueco = versos.map((texto, i): Trozo => [texto, 50, 120 - 12 * i - (i < 4 ? 0 : 12)]);
  expect(leer(...conHueco)).toBe([versos.slice(0, 4), versos.slice(4)].map((uno) => uno.join("  \n")).join("\n\n"));
  // Los de un párrafo se cortan donde no cabe otra palabra.
  const prosa = [
    "La luna riela en el mar, y el",
    "viento gime en la lona; alza",
    "olas de plata, y el capitán",
    "canta en la popa, con Europa",
    "a un lado, Asia al otro lado",
    "y Estambul delante de él",
  ];
  // These lines are as short as those of the poem and some have punctuation at the end too, but
  // the first word of each one would not have fitted on the line above. They were cut by the
  // width, so they join with spaces. This is the counterweight to the rule for poems.
  expect(leer(...prosa.map((texto, i): Trozo => [texto, 50, 72 - 12 * i]))).toBe(prosa.join(" "));
  // Ni los rótulos de una diapositiva son versos cortados.
  const conRotulos = ["El mar", ...prosa, "Más mar"].map((texto, i): Trozo => {
    // Only the first and the last line, which are not in the prose, get the bold letter. Being
    // short, they would make the block look like lines cut on purpose, which is what the paragraph
    // in the middle must resist.
    const letra = prosa.includes(texto) ? "" : "negrita";
    return [texto, 50, 96 - 12 * i, 10, letra];
  });
  expect(leer(...conRotulos)).toContain(prosa.join(" "));
});

test("un poema que se comenta guarda sus versos, aunque pocos acaben en una coma o sea una sola estrofa", () => {
  const versos = [
    "Al olmo viejo, hendido por el rayo",
    "y en su mitad podrido,",
    "con las lluvias de abril y el sol de mayo",
    "algunas hojas verdes",
    "le han salido, que en la colina",
    "lame el Duero.",
  ];
  // The commentary goes in a second column at 300, at the same heights as the first three verses.
  // Of the five verses before the last only one ends in a comma, so uneven lengths have to say
  // more than punctuation here. Just the first paragraph is checked: how the commentary joins is
  // another matter.
  const comentario = Array.from({ length: 3 }, (_, i): Trozo => [
    "Se repite lo que se ha dicho de ese árbol",
    300,
    60 - 12 * i,
  ]);
  const leido = leer(...versos.map((texto, i): Trozo => [texto, 50, 60 - 12 * i]), ...comentario);
  expect(leido.split("\n\n")[0]).toBe(versos.join("  \n"));
});

test("el final del párrafo que presenta un poema no es su primer verso", () => {
  const frase = "Hacia 1200 se escribió el poema de las hazañas del caballero";
  const versos = [
    "De los sus ojos tan fuertemente llorando,",
    "tornaba la cabeza y los estaba mirando.",
    "Vio las puertas abiertas y sin candados,",
    "las perchas vacías, sin pieles ni mantos,",
    "y sin halcones y sin azores mudados.",
    "Suspiró mío Cid, con grandes cuidados.",
  ];
  // The closing line of the paragraph is short and ends in a full stop, as a verse might. From 140
  // to 128 there are 12 units and from there to the poem 22, so it belongs with the sentence
  // above. If it were taken as a verse, the sentence would lose its end and the stanza would gain
  // a line.
  const leido = leer(
    [frase, 50, 140],
    ["Rodrigo Díaz de Vivar.", 50, 128],
    ...versos.map((texto, i): Trozo => [texto, 50, 106 - 12 * i]),
  );
  expect(leido.split("\n\n")).toEqual([`${frase} Rodrigo Díaz de Vivar.`, versos.join("  \n")]);
});

test("un poema en dos columnas guarda sus versos, aunque midan casi lo mismo, y la estrofa que pasa de una a otra", () => {
  const versos = [
    "Con diez cañones por banda,",
    "viento en popa, a toda vela,",
    "no corta el mar, sino vuela,",
    "un velero bergantín;",
    "bajel pirata que llaman",
    "por su bravura, el Temido,",
    "en todo mar conocido",
    "del uno al otro confín.",
    "La luna en el mar riela,",
    "en la lona gime el viento,",
    "y brillan, al movimiento,",
    "olas de plata y azul.",
  ];
  // Six verses go in each column, at the same heights from 100 to 40. The stanza that starts with
  // the fifth verse ends in the second column, so the top of that column must continue the poem
  // and not open a new paragraph.
  const enColumnas = versos.map((texto, i): Trozo => [texto, i < 6 ? 50 : 300, 100 - 12 * (i % 6)]);
  // Unas direcciones, unas opciones o los libros de una bibliografía también acaban pronto, y no lo son.
  const libros = [
    "[5] Pla. Un li-",
    "bro. Taurus, 2001.",
    "[6] Mata. Otro,",
    "en dos tomos.",
    "[7] Gil. El de",
    "siempre.",
  ];
  const direcciones = versos.slice(0, 6).map((_, i) => `www.ine.es/datos/tabla${i},`);
  // Makes six lines that differ only in their first letter, each one with a colon and a full stop
  // at the end. Together with the books and the addresses, they are short lines with final
  // punctuation that would pass for verses if only those two things were looked at.
  const opciones = versos.slice(0, 6).map((_, i) => `${"abcdef"[i]}rbol: dibuja un árbol.`);
  for (const renglones of [libros, direcciones, opciones]) {
    expect(leer(...renglones.map((texto, i): Trozo => [texto, 50, 100 - 12 * i]))).not.toContain("  \n");
  }
  // Ni una lista en la que lo que explica cada nombre va más adentro.
  const nombres = [
    "El nombre",
    "el de quien lo usa,",
    "La clave",
    "la que se pide,",
    "El puerto",
    "por donde se entra.",
  ];
  // The odd lines are indented 20 units, so name and explanation alternate. The check is that no
  // verse break appears; how the lines are grouped otherwise is left open.
  expect(leer(...nombres.map((texto, i): Trozo => [texto, 50 + 20 * (i % 2), 100 - 12 * i]))).not.toContain("  \n");
  const pregunta = "¿Cuántas sílabas tiene cada uno de los versos de este poema de dos columnas?";
  // All twelve verses come out as one block although the page has two columns. The question at the
  // foot, wider than either column, stays out of the poem.
  expect(leer(...enColumnas, [pregunta, 50, 0])).toBe(`${versos.join("  \n")}\n\n${pregunta}`);
});

test("una fecha o un punto que se quedan en «de» siguen en el renglón de debajo, por estrecha que sea su columna", () => {
  const ancho = "Este párrafo es el que enseña hasta dónde llega el papel de la página.";
  // "Opción a" is here because "a" is also a preposition, like the "de" that leaves the date
  // unfinished. As a letter that names an option it must not pull in "Opción b". The date and its
  // year start at different places, 60 and 100, so the pending "de" has to be enough by itself.
  const fechas: Trozo[] = [
    ["Noviembre de", 60, 60],
    ["1936", 100, 48],
    ["• Empresas de menos de", 50, 24],
    ["10 trabajadores", 62, 12],
    ["Opción a", 50, -12],
    ["Opción b", 50, -24],
  ];
  expect(
    leer([ancho, 50, 100], ...fechas)
      .split("\n\n")
      .slice(1),
  ).toEqual(["Noviembre de 1936", "- Empresas de menos de 10 trabajadores", "Opción a", "Opción b"]);
  // Si va más separado que los demás, es otro párrafo.
  const explica = ["Si lo que quieres es la primera fecha de alguien, sea la que sea,", "ésta es la tuya."] as const;
  // The word "de" is left pending again, but now the next line is 15.5 units below, while the two
  // after it are 11.5 apart. The wider gap wins over the pending word, and the opening line stays
  // as a separate heading of the paragraph.
  expect(leer([ancho, 50, 100], ["Primera fecha de", 50, 60], [explica[0], 50, 44.5], [explica[1], 50, 33])).toBe(
    [ancho, "Primera fecha de", explica.join(" ")].join("\n\n"),
  );
});

test("junto a una figura, el renglón que llena su hueco sigue en el de debajo, aunque la página sea más ancha", () => {
  const frase = ["El tren que va de Lugo a Vigo lleva recorridos unos", "30 kilómetros a cien por hora."] as const;
  const juntoAElla = Array.from({ length: 6 }, () => frase).flat();
  // Each of the 24 wide lines repeats one letter 45 times, giving 89 characters with the spaces.
  // The narrow ones reach 51, so measured against the page they look short. Only comparison with
  // their neighbours shows that they fill the room beside the figure.
  const anchos = Array.from({ length: 24 }, (_, i) => `${"abcdefghijklmnopqrstuvwxyz"[i]} `.repeat(45).trim());
  const leido = leer(...[...juntoAElla, ...anchos].map((texto, i): Trozo => [texto, 50, 700 - 12 * i]));
  // The blank lines at both ends of the expected text matter: they show that the second line,
  // which begins with "30", is joined to the first, and that the next copy of the same pair is not
  // dragged along.
  expect(leido).toContain(`\n\n${frase.join(" ")}\n\n`);
});

test("cada uno que habla tras su raya, cada clase de un horario centrado y la raya que separa dos apartados van aparte", () => {
  const leido = (...renglones: readonly (readonly [texto: string, x: number])[]) =>
    leer(...renglones.map(([texto, x], i): Trozo => [texto, x, 100 - 12 * i])).split("\n\n");
  // The first speech fills its line, and the second one starts at the same indentation with its
  // own dash. The third line returns to 50 without a dash, so it finishes the second speech. The
  // dashes stay as written and are not turned into list marks.
  const dialogo = [
    ["–¿Y quién dices que se mueve, el tren o la estación?", 60],
    ["–Pues se mueve el tren, que es el que se aleja de mí", 60],
    ["y no la estación, que está donde estaba ayer.", 50],
  ] as const;
  expect(leido(...dialogo)).toEqual([dialogo[0][0], `${dialogo[1][0]} ${dialogo[2][0]}`]);
  // The three lines share the centre 130: 50 plus 80, 75 plus 55, and 52.5 plus 77.5. Each has a
  // time in brackets and none ends in a full stop, so neither punctuation nor margins say that
  // they are separate classes.
  const horario = [
    ["Taller de Física (3:30-5:00 p.m)", 50],
    ["RECESO (5:00-5:30 p.m)", 75],
    ["Geografía de España (5:30-6:20)", 52.5],
  ] as const;
  expect(leido(...horario)).toEqual(horario.map(([texto]) => texto));
  // Forty dashes in a row must come out as they are, in a paragraph of their own. Joined to the
  // line above or below they would become part of its text, and they would no longer separate the
  // two parts.
  const raya = "–".repeat(40);
  expect(leido(["INSTITUTO DE LA SIERRA DE GREDOS Y SUS VALLES", 50], [raya, 50], ["Alumna: Nuria", 50])).toEqual([
    "INSTITUTO DE LA SIERRA DE GREDOS Y SUS VALLES",
    raya,
    "Alumna: Nuria",
  ]);
});

test("en el diálogo de una obra, cada personaje empieza su renglón, aunque el de antes llene el suyo", () => {
  const dialogo = [
    "Abuela: ¿Qué traes?",
    "Nuria: Nada.",
    "Abuela: Las cajas que no llevan nada no maúllan.",
    "Nuria (Dejándola en el suelo): Estaba en la puerta.",
  ];
  const leido = (...renglones: readonly string[]) =>
    leer(...renglones.map((texto, i): Trozo => [texto, 50, 60 - 12 * i])).split("\n\n");
  // Each of the two speakers has two lines, and that repetition is what makes the name before the
  // colon a speaker. In the fourth line a stage direction in brackets comes between the name and
  // its colon, and it still has to be recognised.
  expect(leido(...dialogo)).toEqual(dialogo);
  const frase = [
    "Todo lo que había en la caja se quedó dentro de ella.",
    "Nuria: así se llama la que la trajo ayer a la casa.",
  ];
  // A single name with a colon at the start of a line is not a dialogue. It belongs to a sentence
  // that reaches the margin, so both lines make one paragraph.
  expect(leido(...frase)).toEqual([frase.join(" ")]);
  const opciones = [
    "Esconde el menú de la ventana mientras se lee todo.",
    "Valor inicial: no se esconde, y se ve entero aquí.",
    "Guarda la página que se lee en otro sitio del disco.",
    "Otros valores: ninguno de los que se han dicho ya.",
  ];
  // Repeating the four lines makes each label before a colon appear twice, as the speakers do
  // above. Even so, they are parts of a running text whose lines are all of about fifty
  // characters, and everything must come out as a single paragraph.
  const seguidas = [...opciones, ...opciones];
  expect(leido(...seguidas)).toEqual([seguidas.join(" ")]);
});

test("lo que hay que rellenar en una ficha no sigue en la frase que lo pide", () => {
  const pide = "Escribe el nombre de cada parte de la planta y di para qué sirve.";
  const partes = ["Raíz: ....", "Tallo: ...."];
  // The request ends in a full stop and each part to fill in ends in dots. The three are 12 units
  // apart, and each one keeps its line; the dots are left as written, since they are the room for
  // the answer.
  expect(leer(...[pide, ...partes].map((texto, i): Trozo => [texto, 50, 36 - 12 * i])).split("\n\n")).toEqual([
    pide,
    ...partes,
  ]);
});

test("la estrofa de una canción que va encima del rótulo del estribillo guarda sus versos", () => {
  const estrofa = [
    "Cada mañana cojo el tren,",
    "te veo en la lluvia,",
    "y todo lo que fuimos",
    "te espera en el andén.",
  ];
  const estribillo = ["No te vayas,", "no me digas que no,", "que aún queda luz,", "que aún queda sol,"];
  const final = ["y si preguntas dónde fui,", "te lo diré al volver."];
  // Song, label and chorus follow each other every 12 units, with no blank line anywhere. The bold
  // label is the only visible border, so it has to close the stanza above it.
  const versos = [...estrofa, "Estribillo", ...estribillo, ...final].map((texto, i): Trozo => [
    texto,
    50,
    150 - 12 * i,
    10,
    texto === "Estribillo" ? "negrita" : "",
  ]);
  // Drops the introduction and looks only at the paragraph that follows. The chorus and the last
  // two verses are there to surround the label; how they come out is not checked.
  const [primera] = leer(["Escucha la canción y completa las palabras que faltan en cada verso.", 50, 190], ...versos)
    .split("\n\n")
    .slice(1);
  expect(primera).toBe(estrofa.join("  \n"));
});

test("las estrofas que llevan mucha sangría son del mismo poema que las demás", () => {
  const estrofas = [
    [
      "Érase una vez un lobito bueno",
      "al que maltrataban todos;",
      "y había también un príncipe malo,",
      "y un pirata honrado.",
    ],
    ["«Todas estas cosas había", "una vez, cuando yo soñaba;", "un mundo del revés.»"],
    ["Y el lobo se fue a dormir,", "que era de noche,", "muy solo."],
  ];
  const sangrias = [50, 98, 50];
  // Verse j of stanza i stands at 300 minus 60 times i minus 12 times j. The first stanza ends at
  // 264 and the second starts at 240, a jump of 24 against 12 within a stanza. The jump before the
  // third is 36, because the second has only three verses.
  const poema = estrofas.flatMap((versos, i) =>
    versos.map((texto, j): Trozo => [texto, sangrias[i]!, 300 - 60 * i - 12 * j]),
  );
  expect(leer(...poema).split("\n\n")).toEqual(estrofas.map((versos) => versos.join("  \n")));
});

test("la frase larga que alguien partió en dos párrafos al pegarla sigue siendo una", () => {
  const [una, otra] = [
    "A día de hoy hay estudiosos que todavía tienen algunas serias",
    "dudas de que la poeta llegara a vivir en la ciudad, pero su relación con ella",
  ];
  const debajo = "fue muy real, y se nota en casi todos los libros que escribió en esos años";
  // Lets the same page be read with two different second lines. The first line ends in an
  // adjective with no full stop, and the second comes 16 units below where the other lines go
  // every 12, so the gap says paragraph and the grammar says sentence.
  const leida = (segunda: string) =>
    leer(
      [una!, 50, 200],
      [segunda, 50, 184],
      ...Array.from({ length: 12 }, (_, i): Trozo => [debajo, 50, 172 - 12 * i]),
    );
  expect(leida(otra!)).toContain(`${una} ${otra} ${debajo}`);
  // With "Hay" in front, the second line starts with a capital and no longer needs the first, so
  // the wider gap counts and two paragraphs come out. In the case above the lowercase start is
  // what shows that the sentence had been cut.
  expect(leida(`Hay ${otra}`)).toContain(`${una}\n\nHay ${otra}`);
});

test("de dos preguntas numeradas una al lado de la otra, cada una va en su renglón", () => {
  const [una, otra] = ["5. ¿Cuántos años tiene?", "6. ¿Dónde vive ahora?"];
  // Both pieces share the height 700, so by position they are one line or two cells. The numbers 5
  // and 6 are consecutive, and that makes them two items, with one line break between them.
  expect(leer([una!, 50, 700], [otra!, 300, 700])).toBe(`${una}\n${otra}`);
  // Number 8 does not come after 5, so this is not the next question and the line stays whole.
  // Without this case, whatever looked like a number with a full stop would break lines that
  // belong together.
  expect(leer([una!, 50, 700], ["8. Pág.", 300, 700])).not.toContain("\n");
});

test("una frase no se parte en dos párrafos porque su renglón siguiente empiece por mayúscula", () => {
  // The second line ends in "Consejo" and the third begins with "Provincial", a name cut in two by
  // the margin. The capital is no sign of a new sentence as long as nothing closes the one before.
  const deCorrido = [
    "La capital de la región, que está al norte, y también la de la costa,",
    "se gobiernan desde hace mucho tiempo por un famoso Consejo",
    "Provincial de Aguas y Montes que se reúne cada año.",
  ];
  expect(leer(...deCorrido.map((texto, i): Trozo => [texto, 50, 36 - 12 * i]))).toBe(deCorrido.join(" "));
  // El primero, con su sangría, puede quedar centrado con el segundo.
  const conSangria: Trozo[] = [
    ["Aparte de lo que dice la Ley", 60, 36],
    ["Orgánica (LO) que se describe en", 50, 24],
    ["el párrafo siguiente, hay otra norma.", 50, 12],
  ];
  // Starting at 60 with 28 characters, the first line has its centre at 130; the second starts at
  // 50 with 32 and has the same centre. They look like a centred title, yet they are a paragraph
  // with its first line indented, and the three must join.
  expect(leer(...conSangria)).toBe(conSangria.map(([texto]) => texto).join(" "));
  // Los puntos de una lista también pueden llevarla.
  const puntos: Trozo[] = [
    ["• Por Internet, entrando en la página", 59, 48],
    ["que tiene la sede.", 50, 36],
    ["• Por correo, a la Consejería de", 59, 24],
    ["Transportes, en la capital.", 50, 12],
  ];
  const [uno, suyo, dos, tambien] = puntos.map(([texto]) => texto.replace("•", "-"));
  // Here the bullets are at 59 and the second lines go back to 50, the reverse of the usual
  // hanging indent. Each line at 50 still belongs to the item above it, and both items form one
  // list, with a single line break between them.
  expect(leer(...puntos)).toBe(`${uno} ${suyo}\n${dos} ${tambien}`);
  const conMayuscula: Trozo[] = [
    ["• Las condiciones de uso de la página y el sitio de Gobierno", 50, 36],
    ["Abierto que se publican en ella, para que los pueda leer otra gente", 60, 24],
    ["sin pagar nada.", 60, 12],
  ];
  // The item breaks in the middle of a name, so its second line begins with a capital, at the
  // indentation of the item's text. Replacing the bullet leaves its space in place, which is why
  // the expected value puts the hyphen right before it.
  expect(leer(...conMayuscula)).toBe(`-${conMayuscula.map(([texto]) => texto.replace("•", "")).join(" ")}`);
  // Lo que va más separado que los demás renglones es otro párrafo, aunque al de antes le falte el punto.
  const separados: Trozo[] = [
    ["modo: lo que se ha puesto en la lista de todas las órdenes", 50, 39],
    ["Esta orden guarda la clave en la bolsa que se le ha dado a quien", 50, 24],
    ["la pide.", 50, 12],
  ];
  const [modo, ...loQueHace] = separados.map(([texto]) => texto);
  // From the first line to the second there are 15 units, and from the second to the third 12. The
  // three extra units are enough to start a paragraph because the other lines of that paragraph
  // are closer, although the line above has no full stop.
  expect(leer(...separados)).toBe(`${modo}\n\n${loQueHace.join(" ")}`);
});

test("un título no se lee dentro del punto o de la entrada que tiene al lado", () => {
  const lista: Trozo[] = [
    ["• Se ha escrito otra vez toda la página, y también", 50, 60],
    ["las dos que la siguen.", 57, 48],
    ["• Se ha quitado la nota, como en las demás páginas.", 50, 36],
    ["PÁG-5", 50, 24],
    ["• Se ha cambiado la tabla.", 50, 12],
  ];
  // The heading falls between two items with the same 12 units as the rest and at the same margin
  // as the bullets. It has to stand as the second paragraph, which also means that the list is cut
  // into two parts around it.
  expect(leer(...lista).split("\n\n")[1]).toBe("PÁG-5");
  const indice: Trozo[] = [
    ["Lo que hay", 50, 36, 16],
    ["1 La célula . . . . . . . . . . . 2", 50, 14],
    ["2 El tejido . . . . . . . . . . . 4", 50, 2],
  ];
  // The entries have numbers without a full stop and a row of dots, so they are lines of an index
  // and not list items: blank lines separate them and the dots shrink to four. The title, in size
  // 16, does not end up inside the first entry.
  expect(leer(...indice)).toBe("Lo que hay\n\n1 La célula .... 2\n\n2 El tejido .... 4");
  // Calls the page step directly in order to give it a last argument that is not empty: one mark
  // at 50. The numbered heading starts at 68, to the right of that mark, so it could be read as
  // something nested under it. The result must be the bare text, without indentation.
  const apartado = paginaPdfAMarkdown(
    situar([["5. Cómo se rellena", 68, 24]]),
    new Map(),
    null,
    0,
    [],
    [],
    [{ x: 50, marca: 2 }],
  );
  expect(apartado.markdown).toBe("5. Cómo se rellena");
});

test("el nombre que se pinta detrás de su frase, pero está delante, se lee delante", () => {
  // The sentence comes first in painting order, and the name is 1.8 units lower and one point
  // smaller. In size 9 its eleven characters end at 96.5, just before the sentence starts at 100,
  // so the two make one line and the position decides the reading order.
  expect(leer(["Enseña los ficheros y cómo se llaman.", 100, 12], ["\\ver_todos:", 47, 10.2, 9])).toBe(
    "\\ver_todos: Enseña los ficheros y cómo se llaman.",
  );
});

test("lo que sigue a una lista no es de su último punto, aunque mida lo mismo que el de antes, ni una orden de Maxima, de su frase", () => {
  const frase = "Se recomienda instalar la última versión que haya para tu sistema.";
  const puntos = ["• openssl, versión 0.9.8 o posterior", "• libxml2, versión 2.6.2 o posterior"];
  // The two items measure 36 characters each, so the last one looks like a full line that goes on
  // below. The sentence starts at the same 50 as the bullets and not at the text of the item, and
  // begins with a capital, so it must leave the list.
  expect(leer([puntos[0]!, 50, 36], [puntos[1]!, 50, 24], [frase, 50, 12])).toBe(
    `${puntos.join("\n").replaceAll("•", "-")}\n\n${frase}`,
  );
  const ordenes = [
    "Para volver a la derivada de antes, con sus argumentos y su posición, usa",
    "(c16) ev(e, diff);",
    "(d16) 2",
  ];
  // The sentence ends in "usa", which calls for something after it, and the orders begin with a
  // label in brackets at 67. Each label starts its own paragraph, the one with the result
  // included.
  expect(leer(...ordenes.map((texto, i): Trozo => [texto, i ? 67 : 50, 36 - 12 * i]))).toBe(ordenes.join("\n\n"));
});

test("cada palabra de un vocabulario va en su renglón con su significado, aunque llegue al borde", () => {
  // Two ways of pairing a word with its meaning are tried, a dash and a colon, the second one with
  // a lowercase start throughout. The longest pair of each group is the one that marks the margin,
  // so it would seem to go on into the next line.
  for (const parejas of [
    ["gate – puerta de embarque", "delay – retraso", "aisle seat – asiento de pasillo"],
    ["take off: despegar", "set off: salir de viaje", "get on: subir"],
  ]) {
    expect(leer(...parejas.map((texto, i): Trozo => [texto, 50, 36 - 12 * i])).split("\n\n")).toEqual(parejas);
  }
  // The letter that heads a part of the glossary is followed by an entry in lowercase. Joined,
  // they would give "F fotón", so the lone letter keeps its own paragraph although the next line
  // does not look like the start of a sentence.
  expect(leer(["F", 80, 36], ["fotón . . . . . . . . 12", 50, 24])).toBe("F\n\nfotón .... 12");
});

test("el término de un glosario va aparte de su explicación y de la de antes, y el final de una bibliografía no", () => {
  const explicacion = "Es lo que hace que una imagen se pueda ver, y llega casi siempre hasta el final de su renglón.";
  const glosario: Trozo[] = [
    [explicacion, 80, 48],
    ["Canal alfa", 50, 36],
    [explicacion, 80, 24],
  ];
  // The term hangs 30 units to the left of the explanations and is very short, while the
  // explanation above it fills its line. Position and length together say that it is a new term,
  // and it gets a paragraph apart from what explains it.
  expect(leer(...glosario)).toBe([explicacion, "Canal alfa", explicacion].join("\n\n"));
  const cita = "García, J. (2020): Un título largo que llega hasta casi el mismo sitio que los demás renglones,";
  // This line hangs to the left too, but it is as long as the explanations. It is the first line
  // of a reference whose end, "y otro.", is indented below, so the two must be joined. Indentation
  // alone would have separated them.
  expect(leer([explicacion, 80, 48], [cita, 50, 36], ["y otro.", 80, 24])).toContain(`${cita} y otro.`);
});

test("en un manual, cada opción de una orden va aparte de lo que hace la de antes, si no es que no cabía detrás", () => {
  const [explicacion, larga] = [
    "−v Enable the options −verbose and −version.",
    "Show a summary of all the options. ".repeat(2),
  ];
  // What changes is the line on top, which sets the width of the page. With the long one the
  // margin is near 436, and "−verbose", which would have ended at 315, did fit after the
  // explanation: if it went down, it is a new option.
  const leerTras = (deArriba: string) =>
    leer([deArriba, 86, 48], [explicacion, 50, 36], ["−verbose", 50, 24], ["Run in verbose mode.", 86, 12]);
  expect(leerTras(larga)).toContain(`${explicacion}\n\n−verbose`);
  // With the short line on top, nothing on the page goes beyond 270, where the explanation ends,
  // so "−verbose" could not have fitted there. It is then read as a word of the same text that had
  // to go down, even after a full stop.
  expect(leerTras("Show the options.")).toContain(`${explicacion} −verbose`);
});

test("la opción que no cabe en su renglón, y sigue más adentro, no es de la que tiene encima", () => {
  // Counts paragraphs instead of comparing texts, because only the border between the two options
  // is in question. The parameters are the explanation on top and the position of the last line,
  // the two things that decide it.
  const leerCon = (encima: string, x: number) =>
    leer(
      ["-origen", 50, 48, 10, "f"],
      [encima, 95, 48],
      ["-aqui", 50, 36, 10, "f"],
      ["Lo deja todo donde estaba, sin copiarlo antes a otro sitio, y", 85, 36],
      ["después sólo hace lo que le falte.", x, 24],
    ).split("\n\n").length;
  const origen = "Dice de dónde se copia, si no es de aquí; véase el apartado.";
  // Only the first combination separates: the text on top ends in a full stop and the last line is
  // indented to 75. If that line goes back to 50, or if the full stop is replaced by "en", the
  // option is read as part of a running paragraph and there is just one.
  expect([leerCon(origen, 75), leerCon(origen, 50), leerCon(origen.replace(".", " en"), 75)]).toEqual([2, 1, 1]);
});

test("cada orden con lo que hace detrás de un guion va en su renglón, aunque la de encima llegue al margen", () => {
  // The second order is the longest line and marks the margin, so the third could be its
  // continuation. The hyphen with a space at each side, present in the three, shows that each line
  // is an order with its explanation.
  const ordenes: Trozo[] = [
    ["lista - enseña los nombres", 50, 100],
    ["cambia - escribe un dato, o lo cambia por otro que haya", 50, 88],
    ["suma - los suma", 50, 76],
  ];
  expect(leer(...ordenes).split("\n\n")).toEqual(ordenes.map(([texto]) => texto));
});

test("lo que vale una opción, escrito en el margen derecho, acaba su renglón", () => {
  // The value at 340 ends at 400, the right edge, so the line looks full, and the text below
  // starts in lowercase. It still begins a new paragraph: what is at the right is the default of
  // the option, not the end of a sentence.
  const opcion: Trozo[] = [
    ["redondas = todas|ninguna", 50, 100, 10, "f"],
    ["Si no, todas", 340, 100],
    ["cargas que se pintan dentro de una bola, y las que no llevan", 60, 86],
    ["nada alrededor.", 60, 74],
  ];
  expect(leer(...opcion).split("\n\n")).toEqual([
    "redondas = todas|ninguna Si no, todas",
    "cargas que se pintan dentro de una bola, y las que no llevan nada alrededor.",
  ]);
});

test("entre dos términos, la explicación acaba en el siguiente, aunque llegue al borde y no lleve punto", () => {
  const [primera, segunda] = [
    "change the normal constant force applied to a mass",
    "change the rigidity of another object",
  ];
  // The first explanation is the longest line and has no full stop, so both signs suggest that it
  // goes on. The terms come back to 50 with their own explanation at 86 below, and that repeated
  // pattern gives four paragraphs.
  expect(leer(["setFN float", 50, 100], [primera, 86, 88], ["setKN float", 50, 76], [segunda, 86, 64])).toBe(
    `setFN float\n\n${primera}\n\nsetKN float\n\n${segunda}`,
  );
  // Unos párrafos de dos renglones, con sangría.
  const parrafo = (y: number): Trozo[] => [
    ["La fuerza de una onda que llega a la costa se nota", 70, y],
    ["en toda la bahía.", 50, y - 12],
  ];
  // Here too there is a line at one margin and another at the other, twice. But the first of each
  // pair is the indented one and the second returns to 50, so they are two paragraphs of two
  // lines, and not four terms and explanations.
  expect(leer(...parrafo(100), ...parrafo(76)).split("\n\n")).toHaveLength(2);
});

test("cada definición va en su párrafo, aunque la de encima llegue al borde y la suya siga más adentro", () => {
  const definiciones: Trozo[] = [
    ["Velocidad El espacio recorrido por unidad de tiempo.", 50, 36],
    ["Aceleración El cambio de la velocidad, que puede ser", 50, 24],
    ["negativo si el cuerpo frena.", 100, 12],
  ];
  // The first two lines have 52 characters each, so the upper one seems full. It ends in a full
  // stop and the next opens with the word defined, so the two are separated, while the line at 100
  // is joined to the second definition.
  expect(leer(...definiciones)).toMatch(/tiempo\.\n\nAceleración .* ser negativo/);
});

test("cada definición de una especificación va en su renglón, aunque la de encima llegue al borde", () => {
  const definiciones = [
    "aux unos (t: tablero, p: pos) : Z = if vecinos(t, p) then 1 else 0 fi;",
    "pred vecinos (t: tablero, p: pos) {",
    "Post {res = vecinos(t, p)}",
    "aux libres (t: tablero) : Z = 0;",
  ];
  // One of the lines ends in an open brace and the next does not close it, so brackets left open
  // can't be a reason to join. The word with which each line starts marks a new definition, also
  // after the longest one.
  expect(leer(...definiciones.map((texto, i): Trozo => [texto, 50, 48 - 12 * i])).split("\n\n")).toEqual(definiciones);
});

test("el texto que rodea una figura es un párrafo, aunque sus renglones no lleguen al borde", () => {
  const ancho =
    "Todo lo demás de esta página va de lado a lado del papel, y por eso el renglón es mucho más largo que ninguno.";
  const estrecho = [
    "La potencia crítica es el máximo esfuerzo que",
    "se puede mantener durante mucho rato sin que",
    "llegue el cansancio, según dicen los médicos",
  ];
  const renglones = [ancho, ...estrecho, "del deporte.", ancho].map((texto, i): Trozo => [texto, 50, 72 - 12 * i]);
  // The wide line and the three narrow ones come out as one paragraph even though the wide one
  // ends in a full stop, because the narrow lines are short only on account of the figure. The
  // short "del deporte." closes the paragraph, and the next wide line opens another.
  expect(leer(...renglones)).toBe(`${[ancho, ...estrecho].join(" ")} del deporte.\n\n${ancho}`);
  // Tampoco lo parte el número que cae al principio de uno, si los de alrededor acaban donde él.
  const justo = [
    "El tren que ha salido de aquí esta mañana va",
    "por la costa sin parar en ninguna estación y",
    "aún le queda.",
    "¿Cuánto lleva? ¡Ya habrá recorrido casi unos",
    "30 kilómetros a cien por hora!",
    "Los que van en él dicen que no se han movido",
    "de su sitio, y que es el campo el que se va.",
  ];
  // Twenty wide lines make the width of the page much greater than that of the narrow text. The
  // sentence with "30" has to be judged by the lines around it, all of about 44 characters, or the
  // number would be taken for the start of a list item.
  const alLadoDeUna = [...justo, ...Array<string>(20).fill(ancho)].map((texto, i): Trozo => [texto, 50, 700 - 12 * i]);
  expect(leer(...alLadoDeUna)).toContain("casi unos 30 kilómetros");
  // El primero de una columna que va debajo del texto ancho puede acabar en la coma de una lista de nombres.
  const columnas = [
    "Algunas provincias como Cajamarca,",
    "Cajabamba y Chota hay distritos",
    "con minas de oro y de plata.",
  ];
  // The first line of the left column ends at 220 and the other column starts at 260, so a gap of
  // 40 parts them. That first line ends in a comma and is the widest of its column. It has to be
  // joined with the two below and not with what it has at its right.
  const leidas = leer(
    [ancho, 50, 100],
    ...columnas.map((texto, i): Trozo => [texto, 50, 60 - 12 * i]),
    ...["El clima de allí puede ser muy", "variado, y a veces cae niebla por", "la tarde."].map((texto, i): Trozo => [
      texto,
      260,
      60 - 12 * i,
    ]),
  );
  expect(leidas).toContain(columnas.join(" "));
});

test("el párrafo que sigue al pie de una figura, en letra algo mayor, va aparte", () => {
  const pie: Trozo[] = [
    ["Figura 1: Las partes de una célula animal con su núcleo", 50, 36, 9],
    ["y las mitocondrias que tiene alrededor, todas coloreadas.", 50, 25, 9],
  ];
  const parrafo = "La célula animal se divide en dos iguales cada pocas";
  const junto = pie.map(([texto]) => texto).join(" ");
  // The caption goes in size 9 with 11 units between lines, and the paragraph in size 10 starts 14
  // below. The difference of one point and the slightly larger jump are enough to part them, even
  // though the caption reaches almost the same right margin.
  expect(leer(...pie, [parrafo, 50, 11], ["horas.", 50, -1])).toBe(`${junto}\n\n${parrafo} horas.`);
});

test("un párrafo con sangría es otro, aunque el de encima llegue al borde", () => {
  const renglones: Trozo[] = [
    ["Las células se dividen muchas veces,", 50, 48],
    ["y de cada una de ellas salen otras 2.", 50, 36],
    ["Los cromosomas se reparten entre", 65, 24],
    ["las dos, que son iguales a la madre.", 50, 12],
  ];
  const textos = renglones.map(([texto]) => texto);
  // The line at 36 nearly reaches the margin, so it can't be known by its length that it ends the
  // paragraph. The one below starts at 65 and the next returns to 50, which is the shape of a
  // paragraph with its first line indented.
  expect(leer(...renglones)).toBe(`${textos[0]} ${textos[1]}\n\n${textos[2]} ${textos[3]}`);
  const [primera, segunda, ...sigue] = renglones;
  // The same texts, now with the first line at 50 and the rest at 65. Indentation alone is not a
  // new paragraph: here it is the way the whole entry hangs, and the four lines are one.
  const colgado = [primera!, [segunda![0], 65, 36] as const, ...sigue.map(([texto, , y]): Trozo => [texto, 65, y])];
  expect(leer(...colgado)).toBe(textos.join(" "));
  // A paragraph of a single indented line is followed by another indented one. No line returns to
  // 50 between them, so the second has to be recognised by its own indentation: with the opening
  // paragraph that makes three.
  const deUnRenglon = [primera!, segunda!, ["Los cromosomas se reparten así.", 65, 24], ["¿Y de qué depende", 65, 12]];
  expect(leer(...(deUnRenglon as Trozo[]), ["que sean iguales?", 50, 0]).split("\n\n")).toHaveLength(3);
  const solo = "La de un virus es otra cosa, y aquí no se explica:";
  const larga = "Las dos células son iguales, y las dos son como la madre.";
  const alFinal: Trozo[] = [
    ["que se reparten entre las dos, y así sigue la vida de todas", 50, 48],
    [larga, 50, 36],
  ];
  expect(leer(...alFinal, [solo, 65, 24])).toContain(`${larga}\n\n${solo}`);
  const [primero, segundo] = alFinal;
  // Now the paragraph above has its own first line indented, at the same 65 as the last line. The
  // line in between returns to 50 and is full, so the indented one below starts a paragraph and is
  // not the continuation of the one two lines above.
  const conSangria: Trozo[] = [[primero![0], 65, 48], segundo!, [solo, 65, 24]];
  expect(leer(...conSangria)).toContain(`${larga}\n\n${solo}`);
  const deDos: Trozo[] = [
    [larga, 65, 48],
    ["Y eso pasa en todas.", 50, 36],
    ["Los virus son otra cosa, y no se dividen.", 65, 24],
  ];
  expect(leer(...deDos)).toContain(`${larga} Y eso pasa en todas.\n\n`);
  const puntos: Trozo[] = [
    ["• Trabajan en las minas muchos niños. Son 3.", 50, 36],
    ["Arbeiter de los que hay en total", 60, 24],
    ["• Y las aguas bajan sucias de la montaña", 50, 12],
  ];
  // The line above ends in "Son 3." and the next begins with a capital, which reads like two
  // sentences. It is at the indentation of the item's text, though, and the next bullet comes
  // after it, so it stays in the item.
  expect(leer(...puntos)).toMatch(/son 3\. Arbeiter/i);
  // También si no tiene más que un renglón, y el de encima es otro párrafo entero.
  const suelto: Trozo[] = [
    ["Este trabajo reporta los resultados de una simulación.", 50, 36],
    ["Los datos que se utilizan son los de un libro de física.", 50, 24],
    ["Se cargan los datos:", 60, 12],
  ];
  expect(
    leer(...suelto)
      .split("\n\n")
      .at(-1),
  ).toBe("Se cargan los datos:");
});

test("cada definición que empieza por su nombre en negrita va aparte, aunque la de encima llegue casi al borde", () => {
  // The first text is the longer of the two and ends close to the right margin, with no full stop.
  // The loop tries the labels with a capital and without one, so that bold type and the colon are
  // what separates the definitions, not the capital.
  const [entero, real] = ["sólo puede ser un número entero (cuenta)", "puede ser cualquiera de un intervalo"];
  for (const [discreto, continuo] of [
    ["Discreto:", "Continuo:"],
    ["discreto:", "continuo:"],
  ] as const) {
    const leida = leer(
      ["Los datos pueden ser de muchas clases y hay que", 50, 48],
      [discreto, 50, 36, 10, "negrita"],
      [entero, 98, 36],
      [continuo, 50, 24, 10, "negrita"],
      [real, 98, 24],
    );
    // Looks only at the last paragraph. If the two definitions had been joined, that paragraph
    // would begin with the first label and the comparison would fail.
    expect(leida.split("\n\n").slice(-1)).toEqual([`${continuo} ${real}`]);
  }
  const fechas: Trozo[] = [
    ["1921", 50, 24, 10, "negrita"],
    ["Desastre de Annual.", 75, 24],
    ["1923", 50, 12, 10, "negrita"],
    ["Golpe de Estado.", 75, 12],
  ];
  // Instead of a label with a colon, each entry opens with a bold year, 12 units below the one
  // before. The year and its event join in one line, and the second year starts a paragraph.
  expect(leer(...fechas)).toBe("1921 Desastre de Annual.\n\n1923 Golpe de Estado.");
  const latin: Trozo[] = [
    ["flumen, -inis", 50, 24, 10, "negrita"],
    [": río", 115, 24],
    ["sudes, -is", 50, 12, 10, "negrita"],
    [": estaca", 100, 12],
  ];
  // The colon comes at the start of the ordinary text, right where the bold one ends: 50 plus 65
  // is 115. It must be joined without a space, and the bold words that open the next line begin
  // another entry.
  expect(leer(...latin)).toBe("flumen, -inis: río\n\nsudes, -is: estaca");
  // En unas diapositivas, cada término acaba donde empieza lo que lo explica.
  const fases: Trozo[] = [
    ["Profase Se condensan los cromosomas.", 55, 36],
    ["Metafase Van todos al ecuador.", 50, 24],
    ["Anafase Se separan.", 57, 12],
  ];
  expect(leer(...fases).split("\n\n")).toEqual(fases.map(([texto]) => texto));
});

test("unos renglones cortados a propósito salen cada uno en el suyo, también el más largo", () => {
  const renglones = [
    "Pan y vino",
    "Fue el tiempo que pasaste con tu rosa",
    "Bebo para olvidar",
    "Lo esencial se esconde",
  ];
  const ancho = "Este párrafo es el que enseña hasta dónde llega";
  const sueltos = renglones.map((texto, i): Trozo => [texto, 50, 48 - 12 * i]);
  // The longest of the loose lines ends at 235, before the 285 of the paragraph above, so none of
  // them was cut for lack of room. The first two lines, which make up that paragraph, are dropped,
  // and each of the rest has to be a paragraph of its own.
  expect(
    leer([ancho, 50, 72], ["el papel.", 50, 60], ...sueltos)
      .split("\n\n")
      .slice(1),
  ).toEqual(renglones);
  // El pie de una figura, no: sigue debajo por un nombre.
  const pie = ["Figura 3: La red de ordenadores de Universidad", "Técnica de la Sierra"];
  const conTitulo = [ancho, ...pie, "Google y las nubes"].map((texto, i): Trozo => [texto, 50, 72 - 12 * i]);
  // The caption is also short of the margin, but its first line ends in the middle of a name. The
  // label with its number says it is a caption, and it goes on below in spite of the capital.
  expect(leer(...conTitulo)).toContain(pie.join(" "));
});

test("el renglón que una diapositiva muy llena pinta encima de su pie no se junta con él", () => {
  const fuente = "Fuente: Las nubes y la lluvia (5.ª ed.), de Ana Gil";
  expect(
    situar([
      [fuente, 10, 2.6, 9],
      ["Las nubes de la sierra", 100, 2.7, 6],
    ]).map(({ texto }) => texto),
  ).toEqual([fuente, "Las nubes de la sierra"]);
  // Two small pieces start at the same 55, one above the line and the other below, as a
  // superscript and a subscript do. They overlap horizontally too, like the two lines of the case
  // above, and yet here everything belongs to one line. Size and height relative to the main
  // letter make the difference.
  const conLosDos = situar([
    ["x", 50, 100],
    ["fuerade", 55, 103.3, 7],
    ["dentro", 55, 98, 7],
  ]);
  expect(conLosDos).toHaveLength(1);
});

test("la letra de un apartado que se pinta detrás de su fórmula va delante", () => {
  // The pieces come as painted: formula, exponent and, last, the letter of the section. By
  // position the letter at 56 goes first and the small "3", 4 units higher, goes at the end,
  // written with "^".
  expect(
    situar([
      ["{(1, 2)} ∈ R", 70, 12],
      ["3", 132, 16, 7],
      ["d)", 56, 12],
    ])[0]!.texto,
  ).toBe("d) {(1, 2)} ∈ R^3");
});

test("en un trabajo a doble espacio, los renglones de un párrafo siguen siendo un párrafo", () => {
  const renglones = Array.from({ length: 10 }, () => "esta frase sigue en el renglón de debajo");
  const pagina = situar(renglones.map((texto, i): Trozo => [texto, 50, 700 - 22 * i]));
  const leida = paginaPdfAMarkdown(pagina, new Map(), null, interlineaDoble([pagina]));
  expect(leida.markdown).toBe(renglones.join(" "));
  // Three lines and two lines give only three gaps between them, on two different pages, and the
  // answer is still 22. The measure is taken from the pages together, so short pages also count.
  expect(interlineaDoble([pagina.slice(0, 3), pagina.slice(0, 2)])).toBe(22);
  const apretada = situar(renglones.map((texto, i): Trozo => [texto, 50, 700 - 12 * i]));
  expect(interlineaDoble([apretada])).toBe(0);
  const ordenes = situar(renglones.map((_, i): Trozo => ["sudo apt update", 50, 700 - 22 * i, 10, "f"]));
  expect(interlineaDoble([ordenes])).toBe(0);
});

test("«c)-» e «ii.» empiezan su apartado aunque el de antes llegue al margen", () => {
  const requisitos = ["i. El diseño está aprobado por completo; y", "ii. está en condiciones de volar."];
  // The second numeral is wider and starts 3 units further left, because these numerals are
  // aligned by their right side. That shift and the "; y" at the end of the first line must not
  // make one section the continuation of the other.
  expect(leer(...requisitos.map((texto, i): Trozo => [texto, 50 - 3 * i, 24 - 14 * i]))).toBe(requisitos.join("\n\n"));
  const apartados = ["b)- Con las ecuaciones del apéndice C.", "c)- Con la ecuación del apartado 1.46."];
  // After the second section, the line at 62 is its continuation and joins it with a space. The
  // mark "b)-" stays as written in the result, with its hyphen, and is not turned into a list
  // mark.
  expect(leer([apartados[0]!, 50, 700], [apartados[1]!, 50, 688], ["Y nada más.", 62, 676]).split("\n\n")).toEqual([
    apartados[0],
    `${apartados[1]} Y nada más.`,
  ]);
});

test("el título de un recuadro, en letra algo mayor, no sigue en el párrafo que acaba encima", () => {
  // The box title is one point bigger than the text and 19 units below it. Both calls use the same
  // layout, and only the end of the sentence above changes.
  const leerDebajo = (frase: string) =>
    leer([frase, 50, 700], ["Ejemplo: el plano", 50, 681, 11], ["Es así.", 50, 661]);
  expect(leerDebajo("Se dan objetos a cada término.")).toContain("término.\n\nEjemplo: el plano\n\nEs");
  // A sentence left in "del" needs a noun, so what follows completes it although it is bigger and
  // further down. The full stop in the case above is therefore what lets the title stand alone.
  expect(leerDebajo("Se dan objetos a cada término del")).toContain("término del Ejemplo");
});

test("un renglón corto y suelto en negrita es un título, y una frase que empieza en negrita no", () => {
  const texto = "La célula madre se divide en dos iguales, y cada una se lleva su copia";
  const pagina = (titulo: string, letra: string) =>
    leer([texto, 50, 700], ["del núcleo.", 50, 688], [titulo, 50, 660, 10, letra], [texto, 50, 640]).split("\n\n")[1];
  // The three checks change one thing at a time: bold makes the short loose line a title, the same
  // line in ordinary type is a plain paragraph, and a final colon keeps it from being a title even
  // in bold, since it announces what comes next.
  expect(pagina("Fases de la mitosis", "negrita")).toBe("# Fases de la mitosis");
  expect(pagina("Fases de la mitosis", "")).toBe("Fases de la mitosis");
  expect(pagina("Solución:", "negrita")).toBe("Solución:");
  const apretado: Trozo[] = [
    ["la corona, y con ella las Cortes del reino que", 50, 74],
    ["tenían que aprobar los impuestos de la guerra con", 50, 62],
    ["los gremios, que pagaban la mayor parte de todos", 50, 50],
    ["ellos.", 50, 38],
    ["La crisis", 50, 22, 10, "negrita"],
    ["Empezó en Cuba.", 50, 10],
  ];
  // Here the bold line has only 16 units above it, against 12 between the lines of the text, and
  // nothing extra below. The paragraph above ends in a short line with a full stop, and that is
  // enough for such a small gap to mark a title.
  expect(leer(...apretado)).toContain("ellos.\n\n# La crisis\n\nEmpezó");
});

test("el párrafo que empieza en el renglón de su título no es parte de él, ni lo son los números de una gráfica", () => {
  // The map says which letter sizes are titles and of what level; here, 12 is level one. It is
  // given by hand so that the test does not depend on how the sizes are chosen, which
  // tamanosDeTitulo does and other tests check.
  const deTitulo = (...trozos: readonly Trozo[]) =>
    paginaPdfAMarkdown(situar(trozos), new Map([[12, 1]]), null).markdown;
  const debajo: Trozo[] = [
    ["mación de un material. Expresa las que hace cada parte en", 50, 88],
    ["las demás.", 50, 76],
  ];
  // In size 12 the title ends at 97 and the paragraph starts at 110 at the same height. The size
  // map applies to the title only, and the sentence goes on two lines below. The pattern allows a
  // soft hyphen in the split word because this step may leave one for guionesDelDocumento to
  // settle.
  expect(
    deTitulo(
      ["Tensión", 55, 100, 12, "negrita"],
      ["La tensión describe las fuerzas de la defor-", 110, 100],
      ...debajo,
    ),
  ).toMatch(/^# Tensión\n\nLa tensión describe las fuerzas de la defor\u00ad?mación de un material\. .* las demás\.$/);
  // The two numbers have the size that the map calls a title, but they are labels of an axis. The
  // check is that no title mark appears anywhere, so size alone can't be enough.
  expect(
    deTitulo(["La recta es:", 50, 200], ["−5", 150, 100, 12], ["5", 156, 150, 12], ["A. y = 5x", 50, 60]),
  ).not.toContain("#");
});

/**
 * Serves as the body under each possible title. With 60 characters it ends at 350, so a short line
 * that starts at 180 looks centred over it.
 */
const SU_TEXTO = "El plazo que se elige depende de cómo cambia lo que se mide.";

test("son títulos el del resumen, los numerados en cursiva y los que van uno dentro de otro", () => {
  const encima: Trozo = ["Se mide lo que dice cada uno.", 50, 700];
  // Each case gives what is expected and then its pieces. Several go in pairs that differ in one
  // feature: a numbered heading in italics is a title over text, but two in a row are a list; a
  // short bold line is a title over a sentence, but not over a date; capitals need bold type; and
  // "Obras citadas" without bold needs to be centred.
  const casos: readonly (readonly [string, ...Trozo[]])[] = [
    ["# Resumen", ["Resumen", 180, 660, 9, "negrita"], [SU_TEXTO, 50, 645]],
    ["# 3. Los plazos", ["3. Los plazos", 80, 660, 10, "cursiva"], [SU_TEXTO, 50, 630]],
    ["# 8.6.1 Los jabones", ["8.6.1 Los jabones", 50, 680, 10, "cursiva"], [SU_TEXTO, 50, 660]],
    [
      "3. Los plazos\n4. Los pagos",
      ["3. Los plazos", 80, 660, 10, "cursiva"],
      ["4. Los pagos", 80, 630, 10, "cursiva"],
    ],
    ["# Presupuesto", ["Presupuesto", 59, 660, 10, "negrita"], [SU_TEXTO, 50, 635]],
    ["Fecha", ["Fecha", 50, 660, 10, "negrita"], ["07/21/2016", 50, 635]],
    ["# PAUTAS DE TRABAJO:", ["PAUTAS DE TRABAJO:", 61, 660, 10, "negrita"], [SU_TEXTO, 50, 635]],
    ["PUEDE QUE IMPORTE:", ["PUEDE QUE IMPORTE:", 61, 660], [SU_TEXTO, 50, 635]],
    ["# Obras citadas", ["Obras citadas", 180, 660], [SU_TEXTO, 50, 635]],
    ["Obras citadas", ["Obras citadas", 50, 660], [SU_TEXTO, 50, 635]],
    ["# 2.1 El ahorro", ["2.1 El ahorro", 50, 660, 10, "negrita"], ["2.1.1 El viaje", 50, 640, 10, "negrita"]],
  ];
  // The sentence on top is always the first paragraph, so the candidate has to be the second. The
  // comparison is exact, so it also catches a title that had swallowed the text below it.
  for (const [escrito, ...trozos] of casos) expect(leer(encima, ...trozos).split("\n\n")[1]).toBe(escrito);
});

test("cada año de una cronología va en su renglón, aunque el de antes llegue al margen", () => {
  const anos = [
    "1492 Colón llega a las islas del Caribe",
    "1512 Leyes de Burgos, que regulan",
    "1521 Cortés toma México",
  ];
  // The middle entry has no full stop and the year below could complete it, as a year does after a
  // line that ends in "de". Here the lines open one after another with a year, so each one is an
  // entry, written as a paragraph.
  expect(leer(...anos.map((texto, i): Trozo => [texto, 50, 100 - 12 * i]))).toBe(anos.join("\n\n"));
});

test("los apartados en negrita de un formulario son todos títulos, lleven debajo una fórmula, otro título o un renglón igual de largo", () => {
  // Places a bold heading 40 units under a sentence and returns only what it becomes. What goes
  // below is left to each case, because whether the heading is a title depends on that.
  const debajoDe = (titulo: string, ...debajo: readonly Trozo[]) =>
    leer(["Se mide.", 50, 700], [titulo, 50, 660, 10, "negrita"], ...debajo).split("\n\n")[1];
  expect(debajoDe("Ley de Gauss", ["Φ = Q/ε", 200, 610], ["Q: carga", 50, 590])).toBe("# Ley de Gauss");
  // A reaction in bold has a label and a colon, but also an arrow and a sum, so it is content and
  // not a title. The second argument of expect is the message shown if this check fails.
  const reaccion = "B: C(diamante) + O2 → CO2";
  expect(debajoDe(reaccion, ["ΔH = −395 kJ", 200, 610]), "una reacción").toBe(reaccion);
  expect(debajoDe("0.1. Medidas", ["Tabla de medidas", 50, 630, 10, "negrita"])).toBe("# 0.1. Medidas");
  const tabla: readonly Trozo[] = [630, 618, 606, 594].flatMap((y): Trozo[] => [
    ["Masa", 50, y],
    ["10 kg", 150, y],
  ]);
  // Under the same heading there are now four rows of two cells. They must not keep it from being
  // a title, just as another bold heading does not in the case above.
  expect(debajoDe("0.1. Medidas", ...tabla, ["Así quedan.", 50, 560]), "y una tabla").toBe("# 0.1. Medidas");
  // The next text is 100 units below, a blank left for an answer. What stands above that blank is
  // the exercise itself, so it stays as plain text although it is bold and numbered like the
  // titles.
  expect(debajoDe("0.1. Mide la masa", ["Otra.", 50, 560]), "y el sitio de la respuesta").toBe("0.1. Mide la masa");
  expect(debajoDe("MASA = uno", ["m = 1", 50, 630])).toBe("MASA = uno");
  // The exercise heading is in size 12 and the text starts 20 units below it. Its full lines are
  // longer than the heading, and the check runs on to the first word, to make sure that the border
  // falls between the two.
  const iguales = leer(
    ["pero la suma de ellas es igual a un.", 50, 700],
    ["Ejercicio 6: el par de fuerzas", 50, 660, 12, "negrita"],
    ["Tomar la resultante del ejercicio 3 y hallar con ella la", 50, 640],
    ["fuerza que la equilibra.", 50, 628],
  );
  expect(iguales).toContain("# Ejercicio 6: el par de fuerzas\n\nTomar");
});

test("en un formulario apretado, cada fórmula con su nombre va en su renglón, y cada rótulo, aparte", () => {
  const renglones = ["MCU: v = ωR; a = v^2/R", "MCUA: w = αt", "DINÁMICA", "Fuerza: F = ma"];
  const trozos = renglones.map((texto, i): Trozo => [
    texto,
    50,
    700 - 12 * i,
    10,
    texto === "DINÁMICA" ? "negrita" : "",
  ]);
  // The lines are 12 units apart, as in any paragraph, and the first starts and ends in formulas.
  // Each label with its colon begins a paragraph, and the bold word stays apart without becoming a
  // title.
  expect(leer(...trozos)).toBe(renglones.join("\n\n"));
  // Las dos acaban a la vez, como un párrafo justificado.
  const igualdades = ["N(0) = 100", "N(60) = 800"] as const;
  // The lines have 10 and 11 characters and start at 157.5 and 152.5, so both end at 207.5. Ending
  // together is what the lines of a justified paragraph do, but here each one is a whole equality
  // and they must not be joined.
  expect(leer([igualdades[0], 157.5, 82.7], [igualdades[1], 152.5, 67.7])).toBe(igualdades.join("\n\n"));
  const seguidas = [
    "∇ ⋅ u = 1/(r^2)∂_r(r^2u_r) + 1/(r sin θ)∂_θ(sin θu_θ)",
    "∇^2f = 1/(r^2)∂_r(r^2∂_r f) + 1/(r^2 sin θ)∂_θ(sin θ∂_θ f)",
  ] as const;
  expect(leer([seguidas[0], 50, 82.7], [seguidas[1], 50, 70.7])).toBe(seguidas.join("\n\n"));
});

test("un quebrado aparta su renglón de los demás, y la frase sigue", () => {
  const antes = "Una proporción de los escolares que han contestado hacía ejercicio y 2/3";
  // A fraction makes its line taller and pushes the next one 28 units down instead of 12. The
  // sentence has no full stop and what follows starts in lowercase, so it is still one paragraph.
  // The next case asks the same of a numbered exercise.
  expect(leer([antes, 50, 700], ["siempre desayunaban.", 50, 672])).toBe(`${antes} siempre desayunaban.`);
  const ejercicio = leer([`1. ${antes}`, 50, 700], ["siempre desayunaban.", 65, 672]);
  expect(ejercicio).toBe(`1. ${antes} siempre desayunaban.`);
  const igual = "Calcule la pérdida de eficiencia y el índice de Lerner L = (P − C)/P =";
  // The "=" at the end waits for its other side, which comes at the start of the line below. That
  // is why they join even though the first line is indented to 70 and there are 24 units between
  // them.
  expect(leer([igual, 70, 700], ["1/n y represéntelo.", 50, 676])).toBe(`${igual} 1/n y represéntelo.`);
  const lata = "Encuentre las dimensiones de la lata de volumen V = 355 que minimiza";
  expect(leer([lata, 50, 700], ["A = r^2 + V/r y su radio.", 50, 676])).toBe(`${lata} A = r^2 + V/r y su radio.`);
  const sistema = "Prueba que la función f(n) = {n/2 si n es par; n si n es impar} es biyec-";
  // The hyphen at the end of the line becomes a soft hyphen, the Unicode mark for a place where a
  // word may be split. This step does not decide whether the hyphen belonged to the word;
  // guionesDelDocumento does that later with the whole document in view.
  expect(leer([sistema, 50, 700], ["tiva.", 50, 676])).toBe(`${sistema.slice(0, -1)}\u00adtiva.`);
  // Quien repite el «=» al bajar pone cada igualdad en su renglón.
  const igualdad = `= ${"(a + b)/c + ".repeat(4)}1 =`;
  // The first line ends in "=" like the case above, but the second also starts with one. Joining
  // them would leave two signs in a row, so each equality stays in its own paragraph.
  expect(leer([igualdad, 50, 700], ["= d/c", 50, 676])).toBe(`${igualdad}\n\n= d/c`);
  // También el rótulo de una llave.
  const llave = leer(
    ["Una potencia es un producto de factores iguales, como", 50, 50],
    ["a+a", 320, 50],
    ["︸︷︷︸", 317.5, 46],
    ["n", 325.75, 37, 7],
    ["en los demás casos.", 50, 28],
  );
  // The brace and its small label hang below "a+a" and come out as a subscript of a group in
  // brackets. The sentence goes on 22 units below its own line, because the brace takes up the
  // room in between, and the mark left at the join is again a soft hyphen.
  expect(llave).toBe("Una potencia es un producto de factores iguales, como (a+a)_n\u00ad en los demás casos.");
  // Un dibujo, también, en un punto de una lista.
  const punto = ["• El sensor de movimiento activa la partición y", "la pantalla sirve para mover las piezas"] as const;
  // The gap is 30 units, more than twice the usual, but the item ends in "y" and the line below is
  // at the indentation of its text. The item therefore goes on, and the drawing in between does
  // not end the list.
  expect(leer([punto[0], 50, 50], [punto[1], 60, 20])).toBe(`-${punto.join(" ").slice(1)}`);
});

test("los ejercicios en letra grande no son títulos, ni lo es la cabecera de cada página, que se lee una vez", () => {
  // Builds a real line through situar so that its fields agree with one another, and keeps the
  // first one. The height matters only to the cases that look at the place on the page, which is
  // why many pass zero.
  const linea = (texto: string, y: number, tam = 10): LineaDePdf => situar([[texto, 50, y, tam]])[0]!;
  // Six numbered sentences in size 12 against nine lines in size 10. They are bigger than the body
  // and there are enough of them to look like a level of titles, but full sentences with
  // correlative numbers are exercises. Only size 16 should remain in the map.
  const ejercicios = Array.from({ length: 6 }, (_, i) => linea(`${i}. Calcula la derivada de esta función`, 0, 12));
  const resto = Array.from({ length: 9 }, () => linea("Un renglón normal del cuerpo del documento", 0));
  expect(tamanosDeTitulo([...resto, ...ejercicios, linea("Derivadas", 0, 16)], 10)).toEqual(new Map([[16, 1]]));
  // Con muchas tablas en letra menor, el texto parece más grande que el cuerpo.
  const parrafo = Array.from({ length: 4 }, () => linea("Cada célula de la muestra se cuenta una sola vez.", 0, 12));
  // Los números de una tabla, en la letra de las frases, no quitan que lo sean.
  const celdas = Array.from({ length: 20 }, () => linea("7", 0, 12));
  // Four sentences in size 12 face 27 lines in size 10 and 20 loose numbers in their own size. If
  // all the lines of that size were counted alike, the sentences would be a small part of them.
  // The numbers must not hide that size 12 is used for running text.
  expect(tamanosDeTitulo([...resto, ...resto, ...resto, ...celdas, ...parrafo, linea("Derivadas", 0, 16)], 10)).toEqual(
    new Map([[16, 1]]),
  );
  const numerados = ["1. Mitosis", "2. Meiosis"].map((texto, i) => linea(texto, 100 - 20 * i, 16));
  // Two numbered lines in a row with nothing under the first are a list, however big their letter
  // is. The empty map says that the document has no title size at all.
  expect(tamanosDeTitulo([...resto, ...numerados], 10)).toEqual(new Map());
  // Algo más grandes que el texto, sólo si van todos en negrita y sueltos.
  const casiIguales = ["Materiales", "Resultados"].map((texto) => ({ ...linea(texto, 0, 11), enNegrita: true }));
  // Size 11 is barely above the 10 of the body, so it needs more proof. The lines are copied with
  // enNegrita set to true, and with both in bold the size becomes level one.
  expect(tamanosDeTitulo([...resto, ...casiIguales], 10)).toEqual(new Map([[11, 1]]));
  // A single line of that size without bold is enough to rule out the whole size, since the map
  // speaks of sizes and not of lines. The next case makes an exception of a line at the very start
  // of the document.
  expect(tamanosDeTitulo([...resto, ...casiIguales, linea("Una nota.", 0, 11)], 10)).toEqual(new Map());
  // El autor, en la portada, va en la suya.
  expect(tamanosDeTitulo([linea("Ana Ruiz", 0, 11), ...resto, ...casiIguales], 10)).toEqual(new Map([[11, 1]]));

  // Three pages with the same heading at the top and a number at the foot that goes 7, 8 and 9.
  // The line "Sigue" also appears on all three, but in the middle of the page, so repetition alone
  // must not remove it.
  const paginas = ["uno", "dos", "tres"].map((texto, i) => [
    linea("Matemáticas II", 800, 14),
    linea(`Texto ${texto}`, 700),
    linea("Sigue", 688),
    linea(`${i + 7}`, 30),
  ]);
  const quedan = quitarRepetidas(paginas, 10).map((lineas) => lineas.map(({ texto, tam }) => `${texto} ${tam}`));
  // The heading is left on the first page only, and its size goes from 14 down to 10, the body
  // size given as an argument. That keeps it as text that can be read once without its size
  // turning it into a title.
  expect(quedan).toEqual([
    ["Matemáticas II 10", "Texto uno 10", "Sigue 10"],
    ["Texto dos 10", "Sigue 10"],
    ["Texto tres 10", "Sigue 10"],
  ]);
  // Con una página no se repite nada, pero un «1» solo al pie es el suyo.
  const [corta] = quitarRepetidas([[linea("x vale", 700), linea("1", 688), linea("Fin", 676), linea("1", 30)]], 10);
  // There are two lines with just "1": the one at 688 lies between lines of text and stays, while
  // the one at 30 is far below the rest and goes. The place on the page is the only difference
  // between them.
  expect(corta!.map(({ texto }) => texto)).toEqual(["x vale", "1", "Fin"]);
});

test("lo que separa dos frases o el hueco de una pregunta no es una columna, y cada pregunta va con sus respuestas", () => {
  const parrafo: Trozo[] = [
    ["ácido de la célula.", 50, 24],
    ["Después la membrana", 155, 24],
    ["se rompe.", 50, 12],
    ["El núcleo sale y se divide en", 105, 12],
  ];
  // The gaps after each full stop are of 10 units, from 145 to 155 and from 95 to 105, twice an
  // ordinary space. Two rows with two pieces each could be a small table, but the gaps fall at
  // different places and after a sentence.
  expect(leer(...parrafo)).toBe("ácido de la célula. Después la membrana se rompe. El núcleo sale y se divide en");
  // The gaps run from 40 to 70 units, and each of them becomes the same four underscores, whatever
  // its width. In the first question "de" ends at 130 and "es" starts at 180. The second shows
  // that the blank goes right before a full stop with no space in between.
  const paraRellenar: Trozo[] = [
    ["1. La capital de", 50, 24],
    ["es", 180, 24],
    [", en el norte.", 240, 24],
    ["2. El río de", 50, 12],
    ["y el", 150, 12],
    [".", 240, 12],
  ];
  expect(leer(...paraRellenar)).toBe("1. La capital de ____ es ____, en el norte.\n2. El río de ____ y el ____.");
  const verdaderoOFalso = ["El hielo flota en el agua ☐ V ☐ F", "El agua hierve a 90 grados ☐ V ☐ F"];
  expect(leer(...verdaderoOFalso.map((texto, i): Trozo => [texto, 50, 24 - 12 * i]))).toBe(
    verdaderoOFalso.join("\n\n"),
  );
  // "3.1" ends at 65 and the name starts at 120, a gap of 55, as wide as those of the questions
  // above. After a number that only labels what follows, it is neither a blank to fill in nor a
  // cell, so one space is left.
  expect(leer(["3.1", 50, 24], ["snapshot.ini", 120, 24])).toBe("3.1 snapshot.ini");
  expect(leer(["Problema 1.2", 50, 24], ["un padre cede a su hijo", 140, 24])).toBe(
    "Problema 1.2 un padre cede a su hijo",
  );
  const respuestas = (y: number): Trozo[] => [
    ["a) Lima", 50, y],
    ["b) Quito", 150, y],
    ["c) Roma", 50, y - 12],
    ["d) París", 150, y - 12],
  ];
  // Question and answers go every 12 units from 60 to 12, with no extra room between one group and
  // the next. The score at 250 is on the line of the question and could open a column that would
  // tie the question to the tables.
  const examen = leer(...respuestas(60), ["2. ¿Y la de Italia?", 50, 36], ["(1 punto)", 250, 36], ...respuestas(24));
  const tabla = "| a) Lima | b) Quito |\n| --- | --- |\n| c) Roma | d) París |";
  // Each group of four answers is a table of its own, with the first row as its header, since
  // Markdown needs one. The question stands between them as a paragraph, with its score behind and
  // no cell borders.
  expect(examen).toBe(`${tabla}\n\n2. ¿Y la de Italia? (1 punto)\n\n${tabla}`);
});

test("de una página web no queda lo que el navegador pone en los bordes al imprimirla", () => {
  const web = situar([
    ["31/12/2026, 9:28", 20, 800, 8],
    ["Los permisos", 250, 800, 8],
    ["Cada archivo tiene los suyos.", 50, 700],
    ["https://ejemplo.org/permisos", 20, 20, 8],
    ["1/1", 550, 20, 8],
  ]);
  // There is a single page, so nothing can be found by repetition. Date and title above, address
  // and page count below, are recognised by what they are and by being at the edges in a smaller
  // letter. Only the text in the middle is left.
  expect(quitarRepetidas([web], 10)[0]!.map(({ texto }) => texto)).toEqual(["Cada archivo tiene los suyos."]);
});

test("lo que dice que un programa o una tabla siguen en otra página no se lee", () => {
  const linea = (texto: string, y: number) => situar([[texto, 50, y]])[0]!;
  const avisos = [
    "(continues on next page)",
    "(proviene de la página anterior)",
    "Tabla 4 – continued from previous page",
  ];
  // Each page gets a different sentence and a different notice, so no line is repeated from page
  // to page. The notices also lie at 500, away from the edges, and must be known by their words.
  const paginas = avisos.map((aviso, i) => [linea(`Continúa el ${"abc"[i]}.`, 700), linea(aviso, 500)]);
  const quedan = quitarRepetidas(paginas, 10).map((lineas) => lineas.map(({ texto }) => texto).join());
  expect(quedan).toEqual(["Continúa el a.", "Continúa el b.", "Continúa el c."]);
});

test("el título de un recuadro no se junta con lo que lleva debajo, y los puntos «3.1» y «3.2» van detrás del «3.»", () => {
  const recuadro = leer(
    ["Teorema de Rolle", 50, 24, 11],
    ["Si una función es continua en un intervalo cerrado", 50, 12],
  );
  // The heading is only one point bigger, sits 12 units above the text, and neither of them ends
  // in a full stop. It comes out as a plain paragraph, with no title mark, but does not merge with
  // the sentence.
  expect(recuadro).toBe("Teorema de Rolle\n\nSi una función es continua en un intervalo cerrado");
  const renglones = ["3. Fases de la división de una célula", "3.1 Profase", "3.2 Metafase"];
  // Number "3.1" is not the next item after "3." nor a continuation of its text. The three lines
  // become paragraphs in the same order, each one with its number untouched.
  expect(leer(...renglones.map((texto, i): Trozo => [texto, 50, 48 - 12 * i])).split("\n\n")).toEqual([
    "3. Fases de la división de una célula",
    "3.1 Profase",
    "3.2 Metafase",
  ]);
});

test("una palabra o una dirección partida a final de renglón vuelve a ser una, y se queda el guion si era suyo", () => {
  // The document acts as the dictionary for the cases below: the words that appear whole in it say
  // whether a split word had a hyphen. It contains "teórico-práctico", so that hyphen is kept,
  // whereas "membrana" is not in it and is joined as an ordinary split word. Changing a word here
  // can change the result of a case far below.
  const documento = situar([
    ["Un curso teórico-práctico per fer-ho i assegurar-se", 50, 36],
    ["The state of the art, SQL, DML, y la químico-or-", 50, 24],
    ["gánica en su frequency-", 50, 12],
    ["domain, fl_do_forms(), python -V, --version-lib, /usr/local/bin, log-normal, log-likelihood y density", 50, 0],
    ["Comm.Accept, Comm.Create, AUnit.Utils.Gen_Alloc, Archivdatei, Debian-Archivdatei y Disconnect()", 50, -12],
    [
      "La opción –x_scale y la s de jtreeview.sf.net, gnustep, gnustep-gui, gnustep-base, frequency domain y la orden \\cochair",
      50,
      -24,
    ],
    [
      "MatGroupZClass, xmlNodePtr, BiocManager, runAbsoluteCN, vkd3d_range1, DocBookV5, DocBook y otra vez V5 o user-space, multi-user, multi-core, update-grub, making, check, check-in, check-out, y no userspace, user-space, driver ni SQLdraw",
      50,
      -36,
    ],
    ["eraseACEvent, guiSliderMoved, setJavaScript y JavaScript", 50, -48],
  ]);
  // Each row has the end of one line, the start of the next and the whole sentence expected. They
  // cover what a line break can cut: ordinary words, hyphenated ones, addresses, paths, options,
  // names of functions and ranges of numbers. Many rows are there to stop another: "upper-" before
  // "and" keeps its hyphen and a space, while "vect-" before "or" becomes "vector". A new rule has
  // to be tried against the whole table.
  const casos = [
    ["Con el microscopio se ve la mem-", "brana", "Con el microscopio se ve la membrana"],
    ["Con el microscopio se ve la mem\u007f", "brana", "Con el microscopio se ve la membrana"],
    ["Las clases son de un curso teórico-", "práctico", "Las clases son de un curso teórico-práctico"],
    ["Es un método state-of-", "the-art", "Es un método state-of-the-art"],
    ["Las órdenes que cambian los datos son SQL-", "DML", "Las órdenes que cambian los datos son SQL-DML"],
    ["Otra clase de química físico-or-", "gánica", "Otra clase de química físico-orgánica"],
    ["La recta corta en dos puntos al eje x-", "y", "La recta corta en dos puntos al eje x-y"],
    ["Quan arribis a casa has de posar-", "la", "Quan arribis a casa has de posar-la"],
    ["Lo que queda es N-etil-N-", "metilanilina", "Lo que queda es N-etil-N-metilanilina"],
    ["Se entra con la opción X11-", "forwarding", "Se entra con la opción X11-forwarding"],
    ["Hay dos sustancias: 2-", "y 3-metilbutano", "Hay dos sustancias: 2- y 3-metilbutano"],
    [
      "Lo dice el informe técnico INF-2025-",
      "12. Madrid, 2025",
      "Lo dice el informe técnico INF-2025-12. Madrid, 2025",
    ],
    ["La clase de dibujo es de 10:20–", "11:15", "La clase de dibujo es de 10:20–11:15"],
    ["La sala es la M–", "30", "La sala es la M–30"],
    ["Lo dice https://debian.org/", "intro/free.html", "Lo dice https://debian.org/intro/free.html"],
    ["Lo dice https://debian.", "org/intro/free.html", "Lo dice https://debian.org/intro/free.html"],
    ["Lo dice https://debian.org/wiki-", "es14/intro", "Lo dice https://debian.org/wiki-es14/intro"],
    ["Lo dice https://debian", ".org/intro", "Lo dice https://debian.org/intro"],
    ["Lo dice https://debian.org/intro", "/free.html", "Lo dice https://debian.org/intro/free.html"],
    [`\${Raiz}${"/carpeta".repeat(7)}/suma.li`, "b", `\${Raiz}${"/carpeta".repeat(7)}/suma.lib`],
    ["Lo dice https://debian.org/%28Brown", "%29.djvu", "Lo dice https://debian.org/%28Brown%29.djvu"],
    ["Lo dice ftp://debian.org/", "Debian-Getting-Started", "Lo dice ftp://debian.org/Debian-Getting-Started"],
    ["Lo dice ftp://debian.org/", "quien-es-el-otro/", "Lo dice ftp://debian.org/quien-es-el-otro/"],
    ["Lo dice ftp://debian.org/", "Tejido_(piel)", "Lo dice ftp://debian.org/Tejido_(piel)"],
    ["Lo dice http://jtree-", "view.sf.net", "Lo dice http://jtreeview.sf.net"],
    ["Lo dice http://debian.org/sq-", "l_server", "Lo dice http://debian.org/sql_server"],
    ["Lo dice https://debian.org/-", "doc/intro", "Lo dice https://debian.org/doc/intro"],
    ["Lo dice https://debian.org/", "para todo el mundo", "Lo dice https://debian.org/ para todo el mundo"],
    ["Se elige uno y/", "o se explica por qué", "Se elige uno y/o se explica por qué"],
    ["Está en texmf/doc/", "pdftex/manual.pdf", "Está en texmf/doc/pdftex/manual.pdf"],
    ["El PATH es /usr/bin:/", "usr/local/bin:/bin", "El PATH es /usr/bin:/usr/local/bin:/bin"],
    ["El PATH es /usr/local/", "bin:/bin", "El PATH es /usr/local/bin:/bin"],
    ["Ha ido a parar a texmf/", "es otra carpeta", "Ha ido a parar a texmf/ es otra carpeta"],
    ["Lo dice https:", "//debian.org/intro", "Lo dice https://debian.org/intro"],
    ["Lo dice (https://", "debian.org/intro) y ya", "Lo dice (https://debian.org/intro) y ya"],
    ["Lo dice <https://debian.org/", "intro> y ya", "Lo dice <https://debian.org/intro> y ya"],
    ["Para eso está la función [fl_do_", "forms()], que acaba", "Para eso está la función [fl_do_forms()], que acaba"],
    ["Para eso está la función mpfi_-", "init(), que acaba", "Para eso está la función mpfi_init(), que acaba"],
    ["Es un problema histórico-", "artístico", "Es un problema histórico-artístico"],
    ["Está en www.mega-", "gato.es/fotos", "Está en www.mega-gato.es/fotos"],
    ["Las copias de ARN-", "m de la célula", "Las copias de ARN-m de la célula"],
    ["Escribe a alguien@mega-", "gato.es", "Escribe a alguien@mega-gato.es"],
    ["Escribe a alguien@like-", "lihood.es", "Escribe a alguien@likelihood.es"],
    ["Escribe a alguien@", "megagato.es", "Escribe a alguien@megagato.es"],
    ["Está en la página (www.gato.", "gob.es)", "Está en la página (www.gato.gob.es)"],
    ["Lo dice http://www.", "\u2060debian.org/a", "Lo dice http://www.debian.org/a"],
    ["Lo dice http://debian.org/mi_-", "ruta", "Lo dice http://debian.org/mi_ruta"],
    ["Se guarda en el fichero lote_-", "001.gz", "Se guarda en el fichero lote_001.gz"],
    ["Es el resultado de GATO_VerSu-", "Color", "Es el resultado de GATO_VerSuColor"],
    ["Es un programa para varios, multi-", "ple", "Es un programa para varios, multiple"],
    ["Se explica con la opción (--", "ayuda)", "Se explica con la opción (--ayuda)"],
    ["De una lista a otra -", "> sin parar", "De una lista a otra -> sin parar"],
    ["Para eso está la función upper_↩", "bound(), que acaba", "Para eso está la función upper_bound(), que acaba"],
    ["Then you should call the Comm.", "Accept method", "Then you should call the Comm.Accept method"],
    ["Then you should call the Comm.", "Disconnect method", "Then you should call the Comm.Disconnect method"],
    ["Then you should call AUnit.Utils.", "Gen_Alloc twice", "Then you should call AUnit.Utils.Gen_Alloc twice"],
    ["All of them belong to one Comm.", "Another is lost", "All of them belong to one Comm. Another is lost"],
    ["Todas las que empiezan por canl_", "All the others", "Todas las que empiezan por canl_ All the others"],
    ["Se mira con la orden python -", "V (capital)", "Se mira con la orden python -V (capital)"],
    ["Se añade con la opción --", "version-lib.", "Se añade con la opción --version-lib."],
    ["Se añade algo más [--", "version-lib]", "Se añade algo más [--version-lib]"],
    ["Se quita con la opción --no", "-header", "Se quita con la opción --no-header"],
    ["Se busca con --python", "-V y ya", "Se busca con --python -V y ya"],
    ["Se añade con la opción --header-", "s=0", "Se añade con la opción --headers=0"],
    ["Sólo funciona en i386-unknown-", "netbsdelf1.6", "Sólo funciona en i386-unknown-netbsdelf1.6"],
    ["Se prueba con -mmx -", "sse -sse2 y algo más", "Se prueba con -mmx -sse -sse2 y algo más"],
    ["Status: Mem+ Cycle- VGASnoop-", "ParErr+ Stepping-", "Status: Mem+ Cycle- VGASnoop- ParErr+ Stepping-"],
    ["Los iones Na+ y Cl- se diso-", "cian en el agua", "Los iones Na+ y Cl- se disocian en el agua"],
    ["Se escribe la orden ./", "papi_avail", "Se escribe la orden ./papi_avail"],
    ["Los guiones de siempre -", "que no son de nada", "Los guiones de siempre - que no son de nada"],
    ["La capital de Francia es P _ _", "_ _ y es muy grande", "La capital de Francia es P _ _ _ _ y es muy grande"],
    ["Se cambia con la opción –", "x_scale log2", "Se cambia con la opción –x_scale log2"],
    ["Las rayas de siempre –", "density y alguna más –", "Las rayas de siempre – density y alguna más –"],
    ["Está en la carpeta (/usr/", "local/bin)", "Está en la carpeta (/usr/local/bin)"],
    ["One of these bizarre-", "looking expressions", "One of these bizarre-looking expressions"],
    ["One of these badly-", "written drivers", "One of these badly-written drivers"],
    ["Se calcula con analy-", "tical tools", "Se calcula con analytical tools"],
    ["Use the fully-quali-", "fied path", "Use the fully-qualified path"],
    ["One of those over-", "looking expressions", "One of those overlooking expressions"],
    ["Se calcula con la log-", "density", "Se calcula con la log-density"],
    ["Es el resultado de MatGroupZ-", "Class", "Es el resultado de MatGroupZClass"],
    ["Es el resultado de IsAffineCryst-", "GroupOnLeft", "Es el resultado de IsAffineCrystGroupOnLeft"],
    ["Es el resultado de convert-", "ToGFA.py", "Es el resultado de convertToGFA.py"],
    ["Es el resultado de change-", "ACEvent", "Es el resultado de changeACEvent"],
    ["Es el resultado de gui-", "ParamPressed", "Es el resultado de guiParamPressed"],
    ["Es para un navegador non-", "JavaScript", "Es para un navegador non-JavaScript"],
    ["Para eso está AudioTrack:", ":startRecord", "Para eso está AudioTrack::startRecord"],
    ["Se sale con dos puntos:", ":quit", "Se sale con dos puntos: :quit"],
    ["Es el resultado de un xml-", "Node", "Es el resultado de un xmlNode"],
    ["El libro de cocina de Jean-", "Paul", "El libro de cocina de Jean-Paul"],
    ["Sie entpackt auch die Archiv-", "Datei", "Sie entpackt auch die Archiv-Datei"],
    ["Es lo que devuelve runAb", "soluteCN", "Es lo que devuelve runAbsoluteCN"],
    ["Se guarda en runAb", "soluteCN.dat", "Se guarda en runAbsoluteCN.dat"],
    ["Se instala con Bioc", "Manager::install", "Se instala con BiocManager::install"],
    ["Está escrito en DocBook", "V5", "Está escrito en DocBook V5"],
    ["Es un programa de user-", "space", "Es un programa de user-space"],
    ["Se mide con la l∞-", "norm", "Se mide con la l∞-norm"],
    ["They are the ‘just is’-", "statements", "They are the ‘just is’-statements"],
    ["Se conecta con un adaptador USB-", ">UART", "Se conecta con un adaptador USB->UART"],
    ["Depende del driver-", "or maker-dependent", "Depende del driver- or maker-dependent"],
    ["Un teclado de Hard-", "und Software", "Un teclado de Hard- und Software"],
    ["Las notas de los exámenes de pre-", "y postgrado", "Las notas de los exámenes de pre- y postgrado"],
    ["It works with both upper-", "and lower-case letters", "It works with both upper- and lower-case letters"],
    ["The lines are the x-", "and y-axes", "The lines are the x- and y-axes"],
    ["These are the sub-", "or superscripts", "These are the sub- or superscripts"],
    ["Corta en dos puntos al plano x-", "y de antes", "Corta en dos puntos al plano x-y de antes"],
    ["Con el microscopio se ve un vect-", "or entero", "Con el microscopio se ve un vector entero"],
    ["Su UID es 1.2.276.0.7230010.", "18030.91", "Su UID es 1.2.276.0.7230010.18030.91"],
    ["Put the prefix IO_", "before its name", "Put the prefix IO_ before its name"],
    ["Antes se define MPFR_USE_", "INTMAX_T", "Antes se define MPFR_USE_INTMAX_T"],
    ["El puntero tiene la forma de bottom_", "right_corner", "El puntero tiene la forma de bottom_right_corner"],
    ["Si no se dice otra cosa, lee (de /", "dev/urandom)", "Si no se dice otra cosa, lee (de /dev/urandom)"],
    ["Un disco que sirve para DOS /", "CP/M86", "Un disco que sirve para DOS / CP/M86"],
    ["Para no decir nada está la opción ‘-", "q’", "Para no decir nada está la opción ‘-q’"],
    ["Se representa en el frequency-", "domain plot", "Se representa en el frequency-domain plot"],
    ["Hay que tener instalado gnustep-", "back", "Hay que tener instalado gnustep-back"],
    ["Hay que escribir a gnustep-", "doc@debian.org", "Hay que escribir a gnustep-doc@debian.org"],
    ["Hay que llamar a update-", "alternatives", "Hay que llamar a update-alternatives"],
    ["Aquí se explica el check-", "ing of the files", "Aquí se explica el checking of the files"],
    ["Cada función es OS-", "dependent", "Cada función es OS-dependent"],
    ["WITHOUT EVEN THE IMPLIED WAR-", "RANTY", "WITHOUT EVEN THE IMPLIED WARRANTY"],
    ["Se dibuja con SQL-", "draw", "Se dibuja con SQLdraw"],
    ["Todo lo demás va en jide-oss-", "<version>.jar", "Todo lo demás va en jide-oss-<version>.jar"],
    ["Está en la carpeta TEXMF/doc", "/latex/example", "Está en la carpeta TEXMF/doc/latex/example"],
    ["Se copia de TEXMF en", "/usr/share/texmf", "Se copia de TEXMF en /usr/share/texmf"],
    ["Hay que copiar example\\", "thesis.tex", "Hay que copiar example\\thesis.tex"],
    ["Por ejemplo, se escribe \\title{", "La célula}", "Por ejemplo, se escribe \\title{La célula}"],
    [
      "Casi todo el programa está escrito en C",
      "++, y lo demás en C",
      "Casi todo el programa está escrito en C++, y lo demás en C",
    ],
    ["Las dos listas se unen con xs", "++ ys", "Las dos listas se unen con xs ++ ys"],
    ["Para los demás está la orden \\", "cochair", "Para los demás está la orden \\cochair"],
    ["Un número con muchas cifras, 9287645058\\", "0106888", "Un número con muchas cifras, 92876450580106888"],
    ["Están en la carpeta C:\\fotos\\2020\\", "12\\enero", "Están en la carpeta C:\\fotos\\2020\\12\\enero"],
    [
      "Está en https://ine.es/datos-de-",
      "(visited on 3/5/2024)",
      "Está en https://ine.es/datos-de- (visited on 3/5/2024)",
    ],
    ["Lo dice Kajiya, doi:10.1016/", "S0006-3495(87)83340-4", "Lo dice Kajiya, doi:10.1016/S0006-3495(87)83340-4"],
  ] as const;
  for (const [antes, detras, entera] of casos) {
    // Two steps are checked at once. The first call builds the rules from the document; leer then
    // joins the two lines, and the function returned decides what becomes of each join. The lines
    // are placed at the same margin, 12 units apart, so that they fall in one paragraph.
    expect(guionesDelDocumento(documento)(leer([antes, 50, 24], [detras, 50, 12]))).toBe(entera);
  }
  // Two soft hyphens followed by a space show both outcomes. The document contains the whole name
  // vkd3d_range1, so the first mark disappears together with its space; after that name the second
  // mark disappears too, but its space stays. The cell borders are there because the same marks
  // can turn up inside a table.
  expect(guionesDelDocumento(documento)("| vkd3d\u00ad _range1\u00ad range_1 |")).toBe("| vkd3d_range1 range_1 |");
  const impresa = situar([
    ["Usa el paquete shorewall-", 50, 24],
    ["lite", 50, 12],
  ]);
  // The second argument says which program produced the PDF. With this one the hyphen is taken as
  // part of the word, although the document shows the word only in its split form and gives no
  // other proof.
  expect(guionesDelDocumento(impresa, "Skia/PDF m156")("shorewall\u00adlite")).toBe("shorewall-lite");
  // La que ya venía unida no es de las que se parten por cualquier letra.
  const yaUnida = situar([
    ["El enfoque teórico\u00adpráctico de un curso no-", 50, 24],
    ["violento", 50, 12],
  ]);
  // The soft hyphen was already inside the line, not at its end, so that join had been made
  // earlier. It must come out as a visible hyphen, and must not be counted as proof that this
  // program splits words at whatever letter.
  expect(guionesDelDocumento(yaUnida, "Skia/PDF m156")("teórico\u00adpráctico")).toBe("teórico-práctico");
  // Un navegador parte muchas palabras o ninguna: que «aprutil» también exista no dice nada de una sola.
  const conOtra = situar([
    ...Array.from({ length: 60 }, (_, i): Trozo => ["Instala aprutil y reinicia", 50, 900 - 12 * i]),
    ["También apr-", 50, 24],
    ["util", 50, 12],
  ]);
  // The word also appears whole sixty times, which would normally settle that the hyphen came from
  // the split. This check and the next use the same lines and the same word, and only the name of
  // the producer changes the answer.
  expect(guionesDelDocumento(conOtra, "Skia/PDF m156")("apr\u00adutil")).toBe("apr-util");
  expect(guionesDelDocumento(conOtra, "Microsoft Word")("apr\u00adutil")).toBe("aprutil");
});

test("un nombre en letra de máquina que sigue debajo no lleva un espacio detrás del signo por el que se parte", () => {
  // The first sentence has 35 characters and ends at 225, so the name starts at 230 after an
  // ordinary space. At the end, slice(36) takes off that sentence and its space. The last piece
  // starts one space after the end of the second half, whose width is five units per character.
  const leerPartido = (antes: string, detras: string, letra: string) => {
    const trozos: Trozo[] = [
      ["Lo que hace se explica al hablar de", 50, 24],
      [antes, 230, 24, 10, letra],
      [detras, 50, 12, 10, letra],
      ["y de lo demás.", 55 + 5 * detras.length, 12],
    ];
    return guionesDelDocumento(situar(trozos))(leer(...trozos)).slice(36);
  };
  const casos = [
    ["gato.", "saltar()"],
    ["gatos.juegos.", "Ovillo"],
    ["./", "gatos"],
    ["~/", ".gatos"],
    ["un_gato.", "Saltar()"],
    ["gato(pardo).", "saltar()"],
    ["_", "Gato"],
    ["GATO_", "Saltar()"],
    ["gato::", "saltar()"],
    ["--gato=", "/casa/gato"],
    ["-", "lgato"],
    ["--", "[no-]gato"],
  ] as const;
  for (const [antes, detras] of casos) {
    // In the machine letter the two halves are a single name, and in the ordinary letter the same
    // texts get a space. Running each pair both ways shows that the letter decides, and not just
    // the sign at the break.
    expect(leerPartido(antes, detras, "f")).toBe(`${antes}${detras} y de lo demás.`);
    expect(leerPartido(antes, detras, "")).toBe(`${antes} ${detras} y de lo demás.`);
  }
  // En esa letra no se parte ninguna palabra, y el guion también es suyo.
  expect(leerPartido("gato-", "montes", "f")).toBe("gato-montes y de lo demás.");
  // Compared with the line above it, the hyphen is lost: in ordinary type a hyphen at the end of a
  // line is taken as the mark of a split word, since nothing in this document says otherwise.
  expect(leerPartido("gato-", "montes", "")).toBe("gatomontes y de lo demás.");
  expect(leerPartido("opción=", "...", "f")).toBe("opción=... y de lo demás.");
  // The "=" has a space before it, so it is a loose sign between two parts and gets one after it
  // as well. Without that space, as in the case above, it belongs to the option and its value
  // follows at once. The hyphen in the last case works the same way.
  expect(leerPartido("opción =", "...", "f")).toBe("opción = ... y de lo demás.");
  expect(leerPartido("gatos -", "perros", "f")).toBe("gatos - perros y de lo demás.");
});

test("si un documento parte las palabras en letra de máquina, tampoco son de un nombre los guiones de las demás", () => {
  const partida = (antes: string, detras: string, y: number): Trozo[] => [
    ["Es el elemento", 50, y],
    [antes, 130, y, 10, "f"],
    [detras, 50, y - 12, 10, "f"],
  ];
  // The document splits two words in the machine letter and then uses a third one whole. If that
  // one is "emphasis", the first of the two was split by its hyphen, so the document does split
  // words in that letter.
  const lineas = (entera: string) =>
    situar([...partida("empha-", "sis", 60), ...partida("ordered-", "list", 24), [`Se usa ${entera}.`, 50, 0]]);
  // That proof about one word applies to the other: "ordered" and "list" are joined without a
  // hyphen. With "otro" there is no such proof and the hyphen is kept, as in the next check.
  expect(guionesDelDocumento(lineas("emphasis"))("ordered\u00adlist")).toBe("orderedlist");
  expect(guionesDelDocumento(lineas("otro"))("ordered\u00adlist")).toBe("ordered-list");
  // The document gives no proof here, so the producer named in the second argument is what shows
  // that words are split in this letter too.
  expect(guionesDelDocumento(lineas("otro"), "Apache FOP Version 2.6")("ordered\u00adlist")).toBe("orderedlist");
  // Una orden de LaTeX no lleva guiones, y una carpeta sí.
  for (const [antes, entera] of [
    ["\\renewcom", "\\renewcommand"],
    ["C:\\renewcom", "C:\\renewcom-mand"],
  ] as const) {
    // Both names have a backslash and the same split. One starts with it and is an order, which
    // can't contain hyphens, so the hyphen goes; the other has a drive before it and is a path,
    // where a hyphen is a valid character, so it stays.
    expect(guionesDelDocumento(situar(partida(`${antes}-`, "mand", 24)))(`${antes}\u00admand`)).toBe(entera);
  }
});

test("el «::» que va suelto conserva su espacio al final del renglón, y el de un nombre no gana ninguno", () => {
  const leerPartido = (antes: string, detras: string) => {
    const trozos: Trozo[] = [
      ["Detrás de la orden", 50, 24],
      [antes, 150, 24, 10, "f"],
      [detras, 50, 12, 10, "f"],
      ["ya se puede usar", 130, 12],
    ];
    return guionesDelDocumento(situar(trozos))(leer(...trozos));
  };
  // The "::" has a space before it, so it is an operator between two words and needs one after it
  // too. In the next case it is glued to the name before it and joins the two parts with no space.
  expect(leerPartido("use, intrinsic ::", "iso_c_binding")).toContain("intrinsic :: iso_c_binding");
  expect(leerPartido("using std::", "vector")).toContain("std::vector");
});

test("en un texto escrito todo a máquina, detrás de un punto o de una barra hay un espacio", () => {
  const trozos = ["Se puede elegir otro dispositivo, e.g.", "usb:12345, o cualquiera de los demás."].map(
    (texto, i): Trozo => [texto, 50, 24 - 12 * i, 10, "f"],
  );
  // All the lines are in the machine letter, so that letter no longer tells a name from a
  // sentence. The full stop after "e.g." would join two halves of a name in a document of mixed
  // letters; here it ends an abbreviation, and the space after the soft hyphen has to survive.
  const lineas = situar([["Con más de una pantalla, el que se encuentre", 50, 36, 10, "f"], ...trozos]);
  expect(guionesDelDocumento(lineas)("otro dispositivo, e.g.\u00ad usb:12345, o")).toBe(
    "otro dispositivo, e.g. usb:12345, o",
  );
});

test("en una sinopsis, cada orden empieza por su programa, aunque la de encima llegue al margen", () => {
  const ordenes = ["medusa cuenta [-ofichero] [-mlargo] [-thilos] datos", "medusa junta datos", "medusa cita"];
  const seguidas = (...textos: readonly string[]) => leer(...textos.map((texto, i): Trozo => [texto, 50, 48 - 12 * i]));
  // The first order is the longest and fills its line, so the second might be what did not fit.
  // Three lines that open with the same word show that it is the program and that each line is a
  // new order.
  expect(seguidas(...ordenes).split("\n\n")).toEqual(ordenes);
  // With only two lines the repetition is not enough proof, and the second is read as the
  // continuation of the first. The pair shows where the rule starts to apply.
  expect(seguidas(...ordenes.slice(0, 2))).toBe(ordenes.slice(0, 2).join(" "));
});

test("una orden sigue debajo de su «\\», y no detrás, y lo que queda de un conjunto no es una orden", () => {
  const orden = ["sort -k1 genes.sga picos.sga \\", "> juntos.sga"] as const;
  // The final backslash says that the order goes on, so the line break is kept with two spaces.
  // The backslash written before ">" is a Markdown escape: at the start of a line that sign would
  // open a quotation.
  expect(leer([orden[0], 50, 24], [orden[1], 53, 12])).toBe(`${orden[0]}  \n\\${orden[1]}`);
  const conjunto = ["Está definida en todo el conjunto R \\", "{0}, que no es cerrado"] as const;
  // Here the backslash is the difference of two sets, and what follows opens with a brace inside a
  // sentence. The lines join with a space and there is no break, since this is text and not an
  // order.
  expect(leer([conjunto[0], 50, 24], [conjunto[1], 50, 12])).toBe(conjunto.join(" "));
});

test("una secuencia de miles de letras seguidas no detiene la lectura", () => {
  // Makes 160,000 letters with no space or hyphen between them. A search pattern that tries again
  // from each letter would take time proportional to the square of that length. Nothing measures
  // the time directly: such a pattern would show up as a test that does not finish in reasonable
  // time.
  const secuencia = "ACGT".repeat(40_000);
  expect(guionesDelDocumento(situar([[secuencia, 50, 12]]))(secuencia)).toBe(secuencia);
});

test("lo que va detrás de una fila de puntos acaba su renglón", () => {
  const carta: Trozo[] = [
    ["Café . . . . . . . . . . 1,20 €", 50, 24],
    ["Té con leche . . . . . . 1,50 €", 50, 12],
  ];
  // Both lines reach the right edge because of their dots, and end in a price instead of a page
  // number. They are full, but each one is complete, so the second does not continue the first.
  expect(leer(...carta)).toBe("Café .... 1,20 €\n\nTé con leche .... 1,50 €");
  // Al título que llega casi al borde le caben pocos.
  const indice = ["7.2.2 La célula animal y la vegetal . . . 10", "7.2.3 Los tejidos . . . . . . . . . . . . 11"];
  // The first entry has room for just three dots, half hidden among the words of a long title. It
  // must be recognised as an entry all the same, and counting two paragraphs is enough to know it.
  expect(leer([indice[0]!, 50, 24], [indice[1]!, 50, 12]).split("\n\n")).toHaveLength(2);
});

test("un pie sin el número de página que llevaba delante no sigue el último párrafo", () => {
  // Three lines are placed and the middle one, the page number, is left out in the destructuring,
  // as if an earlier step had removed it. The footer was placed with that number at its left, so
  // it may still carry the mark of being beside something that is no longer there.
  const [frase, , pie] = situar([
    ["Aquí acaba.", 50, 100],
    ["24", 50, 40],
    ["Capítulo 2", 200, 40],
  ]);
  expect(paginaPdfAMarkdown([frase!, pie!], new Map(), null).markdown).toBe("Aquí acaba.\n\nCapítulo 2");
});

test("los capítulos de un índice, que van sin puntos, no son una tabla", () => {
  const indice: Trozo[] = [
    ["Contenido", 50, 60],
    ["1", 50, 42],
    ["La célula", 65, 42],
    ["3", 300, 42],
    ["2", 50, 30],
    ["Los tejidos", 65, 30],
    ["12", 295, 30],
  ];
  // The page numbers are aligned by their right side: "3" starts at 300 and "12" at 295, and both
  // end at 305. With the heading above, the three columns are a chapter number, its title and its
  // page, and come out as lines of text.
  expect(leer(...indice)).toBe("Contenido\n\n1 La célula 3\n\n2 Los tejidos 12");
  // Without the heading, the same rows are indeed a table. That one word decides, so the rule
  // can't be that three aligned columns with numbers are never one.
  expect(leer(...indice.slice(1))).toContain("| 1 | La célula | 3 |");
});

test("las respuestas de una pregunta no se juntan con su enunciado, que va con su número", () => {
  const examen: Trozo[] = [
    ["Pregunta 3", 50, 48],
    ["¿Cuál es la capital de Irlanda?", 115, 48],
    ["Dublín", 50, 30],
    ["Doha", 150, 30],
    ["Dili", 50, 18],
    ["Dakar", 150, 18],
  ];
  // The question and its number are parted by 15 units, three ordinary spaces, and still form a
  // line of text. The answers start 18 units below in two columns that do not match the position
  // of the question, so the table holds only their four cells.
  expect(leer(...examen)).toBe(
    "Pregunta 3 ¿Cuál es la capital de Irlanda?\n\n| Dublín | Doha |\n| --- | --- |\n| Dili | Dakar |",
  );
});

test("el número de un paso o la inicial de un capítulo van con su frase, aunque ocupen dos renglones", () => {
  // The number is in size 20, and its height, 96, falls between the two lines at its right, 101
  // and 89. Those two start at 42 and the next returns to 18, below the number. All of it is one
  // step: the big number goes first and then the three lines in order.
  const receta: Trozo[] = [
    ["1.", 18, 96, 20],
    ["Calienta el horno", 42, 101],
    ["antes de empezar", 42, 89],
    ["a pelar las patatas.", 18, 77],
  ];
  expect(leer(...receta)).toBe("1. Calienta el horno antes de empezar a pelar las patatas.");
  const capitulo: Trozo[] = [
    ["L", 18, 88, 32],
    ["a novela empieza aquí", 36, 101],
    ["y sigue más abajo,", 36, 89],
    ["en el margen.", 18, 77],
  ];
  // A drop cap follows the same layout as the number above, but it is the first letter of a word,
  // so no space goes after it: "L" and "a novela" give "La novela".
  expect(leer(...capitulo)).toBe("La novela empieza aquí y sigue más abajo, en el margen.");
  // The initial brings its own space and takes up three lines, down to the height 79. That space
  // must not end up inside the word, and the line that returns to 18 is still part of the
  // paragraph.
  const conSuEspacio: Trozo[] = [
    ["L ", 18, 79, 40],
    ["a novela empieza aquí", 59, 101, 9],
    ["y sigue más abajo,", 59, 90, 9],
    ["llena sus renglones", 59, 79, 9],
    ["en el margen.", 18, 68, 9],
  ];
  expect(leer(...conSuEspacio)).toBe("La novela empieza aquí y sigue más abajo, llena sus renglones en el margen.");
  const casilla: Trozo[] = [
    ["□", 18, 95],
    ["la función es positiva en todo", 32, 101],
    ["su dominio", 32, 89],
  ];
  // The box is at 95, halfway between the two lines of its option. It becomes the list mark, and
  // the two lines at its right are joined as the text of that single item.
  expect(leer(...casilla)).toBe("- la función es positiva en todo su dominio");
});

test("los apartados «(1)», «(2)» van cada uno en su renglón", () => {
  const apartados = ["(1) La célula es la unidad de la vida.", "(2) Toda célula viene de otra."] as const;
  // Numbers in brackets on both sides are kept as text, in paragraphs separated by a blank line.
  // The first ends in a full stop and is the longest, so it also fills the only width that this
  // page shows.
  expect(leer(...apartados.map((texto, i) => [texto, 50, 700 - 12 * i] as const))).toBe(apartados.join("\n\n"));
});

test("unas definiciones cortas van cada una en su renglón, aunque la página no enseñe su margen", () => {
  const cosas = [
    "nombre: el que lleva el segmento",
    "p1: un punto del plano, el primero",
    "p2: un punto del plano, el otro",
  ];
  // The three lines have almost the same length and there is nothing else on the page, so all of
  // them seem to reach the margin. The name and colon at the start of each one separate them, even
  // in lowercase.
  expect(leer(...cosas.map((texto, i) => [texto, 50, 700 - 12 * i] as const))).toBe(cosas.join("\n\n"));
});

test("un punto que llega al final de su columna sigue debajo, aunque el resumen de encima sea más ancho", () => {
  const resumen = [
    "Este trabajo estudia cómo cae una canica que se suelta",
    "desde varias alturas, y lo que tarda en llegar",
  ];
  const columna = [
    "La caída libre es un movimi",
    "ento acelerado en el que el",
    "cuerpo cae sin que lo frene",
    "nada de lo que encuentra en",
  ];
  // The summary is padded to 54 characters, so both its lines end at 320. The item ends at 185,
  // and so do the lines of the column below it, 50 plus 135. The item is therefore full with
  // respect to its column, though not with respect to the page.
  const trozos: Trozo[] = [
    ...resumen.map((texto, i): Trozo => [texto.padEnd(54, "."), 50, 300 - 12 * i]),
    ["• Hallar la ley del movimien", 45, 250],
    ["to libre", 55, 238],
    ...columna.map((texto, i): Trozo => [texto, 50, 200 - 12 * i]),
  ];
  // The word is cut without a hyphen, so the join leaves a space inside it. What is being checked
  // is that the second line goes back to its item; nothing on the page tells that the two halves
  // are one word.
  expect(leer(...trozos)).toContain("- Hallar la ley del movimien to libre");
});

test("un punto sigue debajo aunque haya una frase ancha debajo de su lista y de la de al lado", () => {
  const suya = ["• Móvil o módulo del coche.", "• Pila completa con servidor", "SDP.", "• Suele ser el maestro."];
  const deAlLado = ["• Kit de coche o auricular.", "• Su micrófono cancela el eco.", "• Suele ser el esclavo."];
  // The two lists share their heights, one at 50 and the other at 250, and the sentence below runs
  // across both. Its width must not be taken as that of the left column, where the item that needs
  // "SDP." ends at 190.
  const trozos: Trozo[] = [
    ...suya.map((texto, i): Trozo => [texto, texto.startsWith("•") ? 50 : 59, 200 - 12 * i]),
    ...deAlLado.map((texto, i): Trozo => [texto, 250, 200 - 12 * i]),
    ["Perfiles comunes a los dos, cada uno con su norma y su versión", 70, 120],
  ];
  expect(leer(...trozos)).toContain("- Pila completa con servidor SDP.\n");
});

test("en una columna estrecha, un punto sigue debajo aunque a su renglón le sobre sitio", () => {
  const renglones = [
    "• Next.js: Framework",
    "moderno",
    "• TypeScript: Tipado estático, que se comprueba",
    "• Fuentes:",
    "un libro",
  ];
  const trozos = renglones.map((texto, i): Trozo => [texto, texto.startsWith("•") ? 50 : 59, 200 - 12 * i]);
  // The first item ends at 150, while the longest one reaches 285, so the next word would have
  // fitted. It is indented to 59 without a bullet, and that is enough to continue the item. The
  // item that ends in a colon is different: what it announces goes apart.
  expect(leer(...trozos)).toMatch(/^- Next.js: Framework moderno\n- TypeScript.*\n- Fuentes:\n/);
});

test("un punto que acaba en un signo sigue debajo, y lo que se comenta de una fórmula no la multiplica", () => {
  // Places the bullet apart from its text and the second line right under that text. The wide
  // sentence below makes the list look narrow, so the end of the first line gives no sign that it
  // is full.
  const leerPunto = (...renglones: readonly [string, string]) =>
    leer(
      ["•", 40, 100],
      [renglones[0], 50, 100],
      [renglones[1], 50, 88],
      ["Una frase más ancha que las de la lista", 40, 60],
    );
  expect(leerPunto("Centralizada →", "Distribuida")).toContain("- Centralizada → Distribuida\n");
  // The formula ends in "n" and the next line starts with "a", which could be another factor. The
  // words after it show a sentence, so it goes in a new paragraph. When the line begins with "y",
  // as in the next case, it does link with the formula.
  expect(leerPunto("T(n) = T(n/2) + n", "a no es una constante")).toContain("+ n\n\na no es");
  expect(leerPunto("T(n) = T(n/2) + n", "y lo demás es igual")).toContain("+ n y lo");
  // "Sistema 2" ends in a number and an equation comes right below, further to the right. They
  // must not be read as one product, and each one stays in its paragraph.
  expect(leer(["Sistema 2", 40, 100], ["x + 3y = 1", 120, 88])).toBe("Sistema 2\n\nx + 3y = 1");
});

test("en un texto justificado, una frase que acaba antes del margen acaba su párrafo, aunque no quepa otra palabra", () => {
  const lleno = "La taxonomía de los datos dice qué se puede hacer con";
  const corto = "ellos, y también qué programa los va a entender bien.";
  // Three full lines over each final one, always 12 units apart. The first group goes from 120 to
  // 96 with its end at 84, and the second from 72 to 48, so there is no extra gap between
  // paragraphs to help.
  const parrafo = (y: number) => [36, 24, 12].map((mas): Trozo => [lleno, 50, y + mas]);
  const leidos = (final: string) =>
    leer(...parrafo(84), [final, 50, 84], ...parrafo(36), ["Consecuentemente, hay que elegirlos.", 50, 36])
      .split("\n\n")
      .filter((texto) => texto.startsWith(lleno)).length;
  // Each full line ends at 315. Without its first five characters, the last one ends at 290, and
  // the long word that follows would not have fitted anyway. In a justified text, though, a line
  // that goes on would have been stretched to 315, so there are two paragraphs.
  expect(leidos(corto.slice(5))).toBe(2);
  // The whole line has 53 characters like the others and reaches the margin exactly. Its full stop
  // is then no proof of an end, and the text is a single paragraph.
  expect(leidos(corto)).toBe(1);
});

test("en una lista de funciones, la que vuelve a salir no sigue lo que hace la de antes, aunque vaya en minúscula", () => {
  const frase = [
    "Las funciones que hay en este paquete son unas",
    "cuantas, y todas hacen lo que nadie pensaba en",
    "hacer, o lo que hacía mucha falta en casa para",
    "poder seguir con lo de siempre, que es más que",
    "bastante.",
  ].map((texto, i): Trozo => [texto, 50, 200 - 12 * i]);
  // Each function starts at 50 and its explanation goes on at 72. From the end of the first to the
  // second there are 15.5 units against 12 within each one. The second name is an ordinary word in
  // lowercase, so only the layout shows that it is not the rest of the sentence above.
  const lista: Trozo[] = [
    ["wapply Calcula lo que vale otra función en una", 50, 130],
    ["región de un plano cualquiera", 72, 118],
    ["space Aparta un poco los puntos que hay en esa", 50, 102.5],
    ["región para que no se tapen.", 72, 90.5],
  ];
  // Joins the first two lines of whatever it gets, so that slice(2) gives the second entry with
  // the same function.
  const seguidas = ([deArriba, deAbajo]: readonly Trozo[]) => `${deArriba![0]} ${deAbajo![0]}`;
  expect(
    leer(...frase, ...lista)
      .split("\n\n")
      .slice(1),
  ).toEqual([seguidas(lista), seguidas(lista.slice(2))]);
});

test("un texto con más interlínea que el resto no se parte por donde un renglón empieza por un nombre", () => {
  const apretado = [
    "Lee lo que hay debajo y contesta a las preguntas que",
    "vienen luego con letra clara y sin faltas, que cada",
    "una vale dos puntos y medio, y no se permite usar el",
    "diccionario en ninguna de ellas.",
  ];
  const suelto = [
    "Vivían allí Úrsula, Amaranta, Rebeca, Remedios, Pilar,",
    "Aureliano y Melquíades. Aquel pueblo se llamó Macondo.",
    "Lo contó en un libro muy largo, y que todavía se lee,",
    "Gabriel García Márquez.",
  ];
  // Places lines from a given height with a given step, so that one page can hold blocks with
  // different spacing.
  const bajando = (renglones: readonly string[], arriba: number, salto: number) =>
    renglones.map((texto, i): Trozo => [texto, 50, arriba - salto * i]);
  // The first block goes every 12 units and the second every 18, starting 20 below. Measured by
  // the first, each line of the second would be a paragraph, above all those that begin with a
  // name. The step has to be judged within its own block.
  const leido = leer(...bajando(apretado, 300, 12), ...bajando(suelto, 244, 18));
  expect(leido.split("\n\n")).toEqual([apretado.join(" "), suelto.join(" ")]);
  // En japonés no hay minúsculas que digan que la frase sigue.
  const japones = [
    "このプログラムは関数の集まりとして書かれる必要があるので、その中で作られるものはすべて共有メモリの上に置",
    "かれることになる。",
  ];
  const enJapones = leer(...bajando(apretado, 300, 12), ...bajando(japones, 244, 18));
  // The Japanese lines are joined with an empty string, because that script puts no spaces between
  // words. They are also 18 units apart and have no capitals, so the rest of the block is what
  // shows that the sentence goes on.
  expect(enJapones.split("\n\n")).toEqual([apretado.join(" "), japones.join("")]);
  // Lo que separa los renglones de otra página no dice nada de los de una que va toda más suelta.
  const otra = ["¿Quién lo contó en un libro que todavía se lee mucho?", "Gabriel García Márquez."];
  const laDeAlLado = situar(bajando(apretado, 300, 12));
  // The fifth argument holds lines of another page, spaced every 12 units, while the page read has
  // just two lines, 18 apart. The other page must not make that distance look like a blank line.
  const sola = paginaPdfAMarkdown(situar(bajando(otra, 300, 18)), new Map(), null, 0, laDeAlLado).markdown;
  expect(sola).toBe(otra.join(" "));
});

test("dos párrafos con menos de un renglón en blanco en medio no se juntan, aunque el primero acabe junto al margen", () => {
  const renglones = [
    "Es el primer párrafo, y sigue",
    "así por aquí hasta que llega",
    "otra frase distinta, la cual",
    "acaba cerca de este margen.",
  ];
  const trozos = renglones.map((texto, i): Trozo => [texto, 50, 200 - 12 * i]);
  // Between the two paragraphs there are 18 units, one and a half times the step of 12. The last
  // line of the first one ends near the margin and has a full stop, so its length can't tell that
  // it is the end, but the gap can.
  expect(leer(...trozos, ["Aquí empieza el segundo, que", 50, 146], ["también sigue.", 50, 134])).toBe(
    `${renglones.join(" ")}\n\nAquí empieza el segundo, que también sigue.`,
  );
  // Lengthens the lines that do not end in a full stop; the lookbehind leaves the last one as it
  // was. Each longer line gains 21 characters, so the page becomes much wider than the orders and
  // arguments placed below.
  const frase = trozos.map(([texto, ...sitio]): Trozo => [
    texto.replace(/(?<!\.)$/, " y que lo cuenta todo"),
    ...sitio,
  ]);
  const ordenes: Trozo[] = [
    ["client4 orden [reglas]", 50, 146],
    ["client6 orden [reglas]", 50, 128],
  ];
  // The two orders are 18 units apart and start in lowercase without a full stop between them.
  // With the text above going every 12, that distance makes each one a paragraph.
  expect(
    leer(...frase, ...ordenes)
      .split("\n\n")
      .slice(1),
  ).toEqual(ordenes.map(([texto]) => texto));
  // Los argumentos de una función van en minúscula, como se escriben.
  const argumentos: Trozo[] = [
    ["lista: los números que hay que ordenar", 50, 146],
    ["cuantos: los que hay en ella.", 50, 128],
    ["lista.orden es el que llevan.", 50, 110],
  ];
  // The first argument has no full stop and the next starts in lowercase, two reasons to join
  // them. Name, colon and gap weigh more. The third has no colon, but the second ends in a full
  // stop.
  expect(
    leer(...frase, ...argumentos)
      .split("\n\n")
      .slice(1),
  ).toEqual(argumentos.map(([texto]) => texto));
  // Al acabar una lista el texto vuelve al margen, y su último punto puede ser tan largo como el primer renglón de un párrafo.
  const punto: Trozo = ["X escribe lo que hay en cada una de las listas", 64, 146];
  const sigue: Trozo = ["Además, todo esto se puede escribir en un fichero", 50, 128];
  // The item starts at 64 and ends at 294, and the line that follows starts at 50 and ends at 295.
  // With nearly equal ends and no full stop they look like a paragraph with its first line
  // indented, but the gap of 18 shows that they are not.
  expect(
    leer(...frase, punto, sigue)
      .split("\n\n")
      .slice(1),
  ).toEqual([punto[0], sigue[0]]);
});

test("la frase que hay debajo de un título, algo más adentro, no es su subíndice", () => {
  const frase = "abs: devuelve el valor absoluto que tiene un número cualquiera";
  // In size 17 the first word ends at 84, exactly where the sentence starts, 14 units lower and in
  // a smaller letter. That is the shape of a subscript, but a whole sentence can't be one, so it
  // comes out as text after a space.
  expect(leer(["Name", 50, 100, 17], [frase, 84, 86, 10])).toBe(`Name ${frase}`);
  expect(leer(["Name", 50, 100, 17], ["abs — Defines a number.", 84, 86, 10])).toBe("Name abs — Defines a number.");
});

test("una frase que baja de renglón porque su fórmula no cabía no se parte en dos párrafos", () => {
  const ancho: Trozo = ["Este renglón llega hasta el margen, está aquí", 50, 48];
  // The full line has 45 characters. In the first pair, 38 plus a space plus the 15 of the
  // interval make 54, so it had to go down whole. The last pair is the hard one: 40 plus a space
  // plus 3 are 44, which did fit, and only the pending "de" says that the sentence goes on.
  const casos = [
    ["Un número entero que puede estar entre", "[ −2^63, 2^63 ] ocupa ocho bytes"],
    ["Si los mayores son nueve, entonces hay", "X = 48 − 9 árboles"],
    ["Al norte hay un pueblo que está a unos", "p ∈ P kilómetros"],
    ["Y es muy conocida la buena reputación de", "APT"],
  ] as const;
  for (const [antes, detras] of casos) {
    expect(leer(ancho, [antes, 50, 36], [detras, 50, 24])).toContain(`${antes} ${detras}`);
  }
});

test("el «^» con el que acaba un punto no es el gorro del siguiente", () => {
  // The circumflex ends the first line and the bullet of the next is right below the start of that
  // line. A circumflex painted by itself can be the accent of another sign, but here it is the
  // text of the item: both bullets must be recognised and the sign must not move.
  expect(leer(["• Detrás de _ y ˆ", 50, 24], ["•", 50, 12], ["Antes de {}", 60, 12])).toBe(
    "- Detrás de _ y ˆ\n- Antes de {}",
  );
});

test("los puntos que LaTeX marca con un asterisco son de la lista en la que van", () => {
  const lista = leer(["• Los átomos:", 50, 36], ["∗ Isótopos del carbono", 70, 24], ["∗ Iones", 70, 12]);
  // The sign used is the mathematical asterisk, not the one on the keyboard. Under an item that
  // ends in a colon, and indented to 70, it marks the second level of the list.
  expect(lista).toBe("- Los átomos:\n  - Isótopos del carbono\n  - Iones");
});

test("una frase en inglés que queda en «the» sigue debajo, aunque sea por unas siglas que cabían detrás", () => {
  const [frase, sigue] = ["The request has to be sent again to the", "TPM, which only takes one key at a time."];
  const ancha = "Each of the boxes stands for a key that waits now.";
  // The frame ends at 300. The sentence stops at 245, and the acronym below, with its comma, would
  // have ended at 270, so it was not for lack of room that it went down. An article can't end a
  // sentence, and that is reason enough to join them.
  expect(leer([frase, 50, 60], [sigue, 50, 48], [ancha, 50, 12])).toBe(`${frase} ${sigue}\n\n${ancha}`);
  const deLetras = "It depends on the type of x and y";
  // This sentence ends in "y", here the name of a variable and not the Spanish conjunction. In an
  // English text it leaves nothing pending, so what follows starts its own paragraph.
  expect(leer([deLetras, 50, 60], [ancha, 50, 48])).toBe(`${deLetras}\n\n${ancha}`);
  const conOrden = leer([frase, 50, 60], ["make", 80, 48, 10, "f"], [ancha, 50, 12]);
  // The article is left pending again, but below there is an indented line in the machine letter.
  // It comes out as a fenced block of code, since joining it would put an order inside the
  // sentence.
  expect(conOrden).toBe(`${frase}\n\n\`\`\`\nmake\n\`\`\`\n\n${ancha}`);
});

test("un renglón corto que acaba en «y» o en «de» no termina su párrafo", () => {
  const largo: Trozo = ["Las soluciones de la ecuación de arriba son", 50, 48];
  // The line "dos y" is far shorter than the one above, and a short line usually ends a paragraph.
  // The conjunction leaves it open, so it goes on. Without it, and with a capital below, the next
  // case must show a break.
  expect(leer(largo, ["dos y", 50, 36], ["se hallan así", 50, 24])).toMatch(/ dos y se hallan/);
  expect(leer(largo, ["dos", 50, 36], ["Se hallan así", 50, 24])).toMatch(/ dos\n+Se hallan/);
});

test("en un trabajo de Word se leen sus listas de dentro, sus casillas, sus notas al pie y lo que vale cada pregunta", () => {
  const larga = "Se ha consultado la obra de Tomás y Valiente, Barcelona, 1971, pp. 73-96.";
  const notas = [`1 ${larga}`, `2 ${larga}`];
  // Both notes have the same text and the same length, so the first seems to fill the page and go
  // on. The numbers 1 and 2 at the start, without a full stop, are what tells them apart.
  expect(leer(...notas.map((nota, i): Trozo => [nota, 50, 24 - 12 * i]))).toBe(notas.join("\n\n"));
  // The first mark is a character from the private area of Unicode, which has meaning only in its
  // own font; it must come out as a list mark. The second level uses the letter "o" in the machine
  // letter as its bullet, aligned with the text of the first, at 68.
  const conPuntos = (dentro: string): Trozo[] => [
    ["\uf0b7", 50, 36],
    ["Pasivo", 68, 36],
    [dentro, 68, 24, 10, "f"],
    ["Difusión", 86, 24],
  ];
  expect(leer(...conPuntos("o"))).toBe("- Pasivo\n  - Difusión");
  // Una viñeta más grande que su texto queda en el mismo renglón.
  expect(leer(["•", 50, 24], ["Pasivo", 68, 24], ["o", 68, 12, 13, "f"], ["Difusión", 81, 12])).toBe(
    "- Pasivo\n  - Difusión",
  );
  const deCodigo: Trozo[] = [
    ["o", 68, 12, 10, "f"],
    ["os.walk()", 86, 12, 10, "f"],
  ];
  // The text of the last item is also in the machine letter, like its bullet. Even so, the "o" is
  // not the start of a line of code and the item does not become a block: it is one more at the
  // second level.
  expect(leer(...conPuntos("o"), ...deCodigo)).toBe("- Pasivo\n  - Difusión\n  - os.walk()");
  expect(leer(["☐ Explica el mito de la caverna", 50, 24], ["☐ Compara a Platón", 50, 12])).toBe(
    "- Explica el mito de la caverna\n- Compara a Platón",
  );
  // The score is at the right end of the line with the number and the verb, while the sentence of
  // the question comes below. Read by columns, the score could end up after that sentence or in a
  // cell.
  const pregunta: Trozo[] = [
    ["5.", 50, 36],
    ["Completa:", 70, 36],
    ["(1 punto)", 400, 36],
    ["La fuerza se llama ____ y se mide en ____, y su valor en la Luna es ____ aquí.", 70, 24],
  ];
  const enOrden = bajarPuntuaciones(situar(pregunta));
  // bajarPuntuaciones works on placed lines before the page is turned into Markdown, so it has to
  // be called in this order. The score stays with its heading, and the blanks already painted as
  // underscores are kept as they are.
  expect(paginaPdfAMarkdown(enOrden, new Map(), null).markdown).toBe(`5. Completa: (1 punto)\n\n${pregunta[3]![0]}`);
  const titulo = situar([
    ["1", 50, 36],
    ["Punto 1", 70, 36],
    [pregunta[3]![0], 50, 12],
  ]);
  // "Punto 1" contains the word for a score, but it is a title beside a number. The step must
  // return the lines with the same content, which toEqual checks field by field.
  expect(bajarPuntuaciones(titulo)).toEqual(titulo);
  const conApartados = situar([
    ["(b) Dibuja su gráfica.", 70, 36],
    ["(2)", 400, 36],
    ["i. Señala el vértice.", 90, 24],
    ["ii. Señala el eje.", 87, 12],
  ]);
  // The score is just a number in brackets, like the label of a section could be. Being at the
  // right edge of the line of "(b)", it is added to the text of that line and does not come
  // between the sections below.
  expect(bajarPuntuaciones(conApartados)[0]!.texto).toBe("(b) Dibuja su gráfica. (2)");
});

test("cada obra de una bibliografía empieza un párrafo aunque la de antes llegue al margen, y un renglón estirado que acaba en cifra sigue", () => {
  const obra = [
    "Instituto Nacional de Estadística (2021). Encuesta sobre el equipamiento de los",
    "hogares en las comunidades autónomas, con los datos de todo el año 2020.",
  ];
  const obras = [...obra, "Tavares, A. I. (2017). Telework and health effects review."];
  expect(leer(...obras.map((texto, i): Trozo => [texto, i === 1 ? 70 : 50, 36 - 12 * i]))).toBe(
    `${obra.join(" ")}\n\n${obras[2]}`,
  );
  const palabras = ["Participaron", "214", "personas", "(118", "mujeres", "y", "96"];
  let x = 50;
  // Each word is a separate piece with 9 units after it, almost two ordinary spaces, as in a
  // justified line. The running position is moved first, so the amount added is subtracted again
  // to get where the word starts.
  const estirado = palabras.map((texto): Trozo => {
    x += 5 * texto.length + 9;
    return [texto, x - 5 * texto.length - 9, 24];
  });
  const sigue = "hombres) de entre 22 y 64 años de edad, y 3 más.";
  // The stretched line ends in a number and the next starts with a word that closes the bracket
  // opened before. The wide gaps must not turn its figures into cells, nor the final 96 into a
  // page number.
  expect(leer(...estirado, [sigue, 50, 12])).toBe(`${palabras.join(" ")} ${sigue}`);
});

test("las frases que rodean la ficha de una enciclopedia siguen en su párrafo, también debajo de un subíndice", () => {
  const renglones = [
    "La fotosíntesis[1] es un proceso en que se transforma en energía",
    "estable la de la luz, que es lo que hacen las hojas con el CO",
    "del aire mientras hay sol, y de noche respiran igual que los animales, por lo que una planta no mide lo mismo siempre.",
  ];
  // The small "2" starts where the second line ends and 2 units lower, so it completes the
  // formula. The card at 450 shares its height with the first two lines, and the third one runs
  // below it, much longer. The distance also goes from 16 to 20 because of the subscript.
  const pagina = situar([
    [renglones[0]!, 50, 700],
    [renglones[1]!, 50, 684],
    ["2", 50 + 5 * renglones[1]!.length, 682, 7],
    [renglones[2]!, 50, 664],
    ["Lugar", 450, 700],
    ["Cloroplastos", 450, 684],
  ]);
  // The subscript is joined with no mark and no space, and the paragraph goes on after it. If it
  // counted as a line of its own, it would cut the sentence in two just before its longest part.
  expect(paginaPdfAMarkdown(pagina, new Map(), null).markdown).toContain(
    `${renglones[0]} ${renglones[1]}2 ${renglones[2]}`,
  );
});

test("las comillas de LaTeX sin acentos, que son un «≪» pequeño, lo son aunque se cierren en otro renglón", () => {
  const frase: Trozo[] = [
    ["≪", 50, 24.9, 5],
    ["No lo supe hasta que lo leí", 52.5, 24],
    ["en clase", 50, 12],
    ["≫", 90, 12.9, 5],
    ["si a", 100, 12],
    ["≪", 125, 12],
    ["b", 135, 12],
  ];
  // The two small signs, in size 5 and 0.9 units above their lines, become quotation marks,
  // although one opens on the first line and the other closes on the second. The one in ordinary
  // size, between two letters, is the mathematical sign and does not change.
  expect(leer(...frase)).toBe("«No lo supe hasta que lo leí en clase» si a ≪ b");
});

test("el pie de una diapositiva muy llena no es el exponente de su último renglón", () => {
  const renglon = "bastante alto, debido a que el nivel mínimo corresponde a";
  const pie = ["Galeano y Guevara", "Buen desempeño económico"];
  // The first line of the footer is 3.4 units above the baseline of the text and in size 6, as an
  // exponent would be. But it starts at 30, to the left of the text, and holds several words, so
  // it is a paragraph, like the line below.
  expect(leer([renglon, 50, 9], [pie[0]!, 30, 12.4, 6], [pie[1]!, 30, 3, 6])).toBe([renglon, ...pie].join("\n\n"));
});

test("en una página web, la fórmula que no cabía en su renglón sigue la frase, aunque ocupe sola el de debajo", () => {
  // Builds raw pieces like those a PDF reader gives, without going through situar, because the
  // test needs the extra field renglon. The matrix holds the size, 10, and the position. Spreading
  // false adds nothing to an object, so the field exists only when a value is passed.
  const trozo = (str: string, y: number, renglon?: number) => ({
    str,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, 50, y],
    ...(renglon !== undefined && { renglon }),
  });
  const lineas = lineasDePaginaPdf([
    trozo("La velocidad con la que reaccionan los dos gases del recipiente, si no falta ninguno, es", 100),
    trozo("la que dice su ley, que se mide en el laboratorio y vale aquí", 84),
    trozo("k[A][B] + k′[A][C] + k″[B][C] + k‴[A][D]", 68, 68),
  ]);
  // The formula comes with its line already marked, 68, the height at which it is painted, and 16
  // units below the sentence like the other lines. It must follow the word "aquí" with a space and
  // not stand apart as a displayed formula.
  expect(paginaPdfAMarkdown(lineas, new Map(), null).markdown).toMatch(/vale aquí k\[A\]/);
});

test("en una página web guardada en una sola hoja larguísima, los renglones siguen juntos en su párrafo", () => {
  // Each pair takes up 40 units: 12 within the paragraph and 28 to the next, going down to heights
  // below −63,000. The second line starts with a capital, so each pair has to be recognised by its
  // spacing in the whole length of the sheet.
  const parrafos = Array.from({ length: 1600 }, (_, i): Trozo[] => [
    [`En el párrafo ${1000 + i} la frase llega hasta el río`, 50, -40 * i],
    ["Nilo y acaba debajo.", 50, -40 * i - 12],
  ]);
  const leidos = leer(...parrafos.flat()).split("\n\n");
  // The count shows that no pair was split or joined with another. Paragraph 1500, counting from
  // zero, has the number 1000 plus 1500 and is checked in full, far from the start, where an error
  // that grew with the height would be seen.
  expect([leidos.length, leidos[1500]]).toEqual([
    1600,
    "En el párrafo 2500 la frase llega hasta el río Nilo y acaba debajo.",
  ]);
});

test("el signo menos que cae al principio de un renglón no es el guion de otro punto", () => {
  const sistema = ["1. Del sistema sale, igualando las partes reales, que c = 9", 50, 700] as const;
  // The equality above ends in 9 and the line below starts with a minus sign and a number, so both
  // are one subtraction. A list mark there would change the sign of the result.
  expect(leer(sistema, ["- 24i, y entonces d = 18 + 13i.", 62, 688])).toBe(
    "1. Del sistema sale, igualando las partes reales, que c = 9 - 24i, y entonces d = 18 + 13i.",
  );
  // With the same first line, the two hyphens are followed by words and repeated at the same
  // indentation. They do form a nested list, written with three spaces, the width of "1. " in
  // Markdown.
  expect(leer(sistema, ["- Primera solución: c = 3", 62, 688], ["- Segunda solución: c = 5", 62, 676])).toContain(
    "\n   - Primera solución",
  );
});

test("en una chuleta, lo que hace una orden no se pega a la siguiente, que va en negrita en el margen", () => {
  const renglones: readonly Trozo[] = [
    ["borrar {campo}", 50, 90, 10, "negrita"],
    ["quita los que coinciden", 70, 78],
    ["cambiar {campo}", 50, 66, 10, "negrita"],
    ["los escribe otra vez", 70, 54],
  ];
  const parrafos = leer(...renglones).split("\n\n");
  // Checks only the bad join: no paragraph may contain the end of one explanation followed by the
  // next order. How each order goes with its own explanation is left free.
  expect(parrafos.some((parrafo) => /coinciden.*cambiar/.test(parrafo))).toBe(false);
});

test("las opciones que se configuran en un programa van cada una en su renglón, y no siguen lo que hace la de antes", () => {
  const ancho = "Todo esto se escribe en un fichero.";
  // The wide sentence at the top gives the page its margin and is subtracted from the count, so
  // the result says whether the two lines below stay together, 1, or apart, 2. They are 10 units
  // from each other, too close for the gap to say anything.
  const parrafos = (antes: string, x: number, renglon: string) =>
    leer([ancho, 50, 340], [antes, x, 300], [renglon, 50, 290]).split("\n\n").length - 1;
  expect([
    parrafos("file = {dir:dir2}", 50, "env.name = {c}"),
    parrafos("lee lo del disco", 70, "env.name = {c}"),
    // Con su «=» debajo del de antes.
    parrafos("ancho = ⟨medida⟩ Lo que mide cada hoja.", 30, "pie = ⟨texto⟩ Lo de abajo."),
  ]).toEqual([2, 2, 2]);
  // The reverse of the cases above: a line can contain "=" and still be part of a sentence. The
  // first and the third are pending after "de" and "las de", and in the second the text below the
  // option is the rest of its explanation.
  expect([
    parrafos("con lo que sale de", 50, "alpha = 3 se ve"),
    parrafos("file = {dir:dir2;dir:dir3;dir:dir4}", 50, "que se lee antes"),
    parrafos("Se escriben juntas todas las de", 70, "alpha = 3 y beta = 4 seguidas"),
  ]).toEqual([1, 1, 1]);
});

test("el icono que se quita de entre unas comillas no parte su frase en dos celdas", () => {
  const frase = (y: number): readonly Trozo[] => [
    ["El dibujo de la licencia es “", 50, y],
    ["” y va al pie.", 220, y],
  ];
  // The removed icon leaves a gap of 25 units, from 195 to 220, and the sentence appears twice, so
  // both gaps are aligned like a column. The quotation marks left open on one side and closed on
  // the other show that it is a single sentence. The absence of "|" proves that there is no table.
  expect(leer(...frase(300), ...frase(288))).not.toContain("|");
});

test("unas fórmulas seguidas, cada una con su coma, no son una tabla aunque caigan unas debajo de otras", () => {
  const filas = [
    ["x + y = z,", "x · y = 2,", "z ≤ 4"],
    ["a − b = c,", "a / b = 3,", "c ≥ 1"],
    ["p ∪ q = r,", "p ∩ q = s,", "r ≠ s"],
  ].flatMap((fila, i) => fila.map((formula, j): Trozo => [formula, 50 + 80 * j, 300 - 12 * i]));
  // Each formula starts in one of three fixed positions, 50, 130 and 210, with gaps of 30 in all
  // the rows. The commas at the end of the first two of each row make it a sequence, so the three
  // come out on one line and in order.
  expect(leer(...filas)).toMatch(/^x \+ y = z, x · y = 2, z ≤ 4\s+a − b = c, a/);
});

test("el segundo renglón de un párrafo con sangría no es otra orden, aunque vaya entero en negrita", () => {
  const renglones: readonly Trozo[] = [
    ["Con los datos que se recogieron en los tres institutos del barrio se obtuvo una", 70, 300],
    ["media, que es la suma de todos entre los que son, y es lo que se pedía, y es lo", 50, 288, 10, "negrita"],
    ["que se esperaba.", 50, 276],
  ];
  // The bold line returns to 50 after a first line indented to 70, just as an order in the margin
  // would. But the line above ends in "una", which needs the noun that comes next, so only that
  // join is checked.
  expect(leer(...renglones)).toContain("una media");
});

test("lo que explica cada programa de una lista no se pega al siguiente, aunque empiece por minúscula", () => {
  const lista = (final: string) =>
    leer(
      ["muestra: un ejemplo que busca los puntos que están más cerca de uno que se le da", 50, 90],
      [final, 80, 78],
      ["prueba: hace lo mismo con todos los que hay en un fichero, y mide lo que tarda en", 50, 66],
      ["encontrarlos", 80, 54],
    ).split("\n\n").length;
  // The two calls differ in the end of the explanation: a full stop leaves the next name free to
  // start a paragraph, and "en" needs something after it. Both names are followed by a colon and
  // begin in lowercase, so the full stop is what decides.
  expect([lista("y los enseña."), lista("y los enseña en")]).toEqual([2, 1]);
});

test("en una chuleta, cada orden empieza otra vez las dos columnas, aunque lo que hace la de antes llegue al margen", () => {
  const hace = "cambia lo que separa un renglón de los demás";
  const parrafos = (orden: string, x: number) =>
    leer(["renglon", 50, 102, 10, "f"], [`${hace}.`, 90, 102], [orden, 50, 90, 10, "f"], [hace, x, 90]).split("\n\n")
      .length;
  // "renglon" and "columna" have seven letters, and their explanations start together at 90: two
  // rows of the same two columns. With "col" the text starts at 70, the columns do not match, and
  // the machine word is taken as part of the sentence above.
  expect([parrafos("columna", 90), parrafos("col", 70)]).toEqual([2, 1]);
});

test("entre lo que hace una orden y la siguiente basta con un hueco muy pequeño, si acaba la frase", () => {
  const frase = "de todo lo que hay escrito en las páginas anteriores y en las";
  // Five full lines every 12 units, with the last at 252, and then what is being tried, placed at
  // the distance asked for. The height that comes in the tuple is ignored, so the same pieces
  // serve for each distance.
  const parrafos = (final: string, salto: number, otro: readonly Trozo[]) =>
    leer(
      ...[0, 1, 2, 3].map((i) => [frase, 50, 300 - 12 * i] as const),
      [`${frase} ${final}`, 50, 252],
      ...otro.map(([texto, x, , ...letra]): Trozo => [texto, x, 252 - salto, ...letra]),
    ).split("\n\n").length;
  const orden: readonly Trozo[] = [
    ["@indice", 50, 0, 10, "f"],
    ["junta las palabras", 90, 0],
  ];
  // One and a half units more than usual are enough, but only if the sentence above has ended.
  // With the ordinary step of 12, or without the full stop, the same order stays in the paragraph.
  // The three values keep that small margin from being widened or narrowed by accident.
  expect([parrafos("otras.", 13.5, orden), parrafos("otras.", 12, orden), parrafos("otras", 13.5, orden)]).toEqual([
    2, 1, 1,
  ]);
  // También antes de un rótulo en mayúsculas.
  const rotulo: readonly Trozo[] = [["FECHAS: hasta el lunes", 50, 0]];
  expect([parrafos("otras.", 13.5, rotulo), parrafos("otras.", 12, rotulo)]).toEqual([2, 1]);
});

test("el nombre de lo que define un manual, con qué es en el otro margen, no sigue lo que hace el de encima", () => {
  const anterior = ["Copia todo lo que hay en la ventana y lo guarda en otra que se llama igual.", 70, 300] as const;
  // The two pieces of the new entry share the height 288, one at each side of the page. They stay
  // together, in the order in which they were painted, and the full line above, which ends in a
  // full stop, does not take in either of them.
  expect(leer(anterior, ["[Orden]", 420, 288], ["copiar-otra vez", 50, 288])).toContain(
    "igual.\n\n[Orden] copiar-otra vez",
  );
});

test("las órdenes de un ejemplo van cada una en su renglón, y no siguen en la frase de debajo", () => {
  const frase = [
    "Las órdenes de este fichero se leen una detrás de otra,",
    "pero cada una empieza sin esperar a que acabe la que va",
    "delante, que puede tardar mucho más que las demás, como",
    "la que se ve en el ejemplo que hay debajo de esta frase",
    "tan larga:",
  ].map((texto, i): Trozo => [texto, 50, 200 - 12 * i]);
  const sigue: Trozo = ["Por eso la segunda puede no encontrar lo que necesitaba", 50, 98];
  // Each order is indented 30 units and keeps 18 from what it has around it, where the text goes
  // every 12. The quotation marks inside the first must come out untouched, and neither order ends
  // in a full stop that would close it.
  const deEjemplo: Trozo[] = [
    ["si-existe 'casa' pon -g letra-normal \"roja y más\"", 80, 134],
    ["otra-ventana", 80, 116],
  ];
  const leidos = leer(...frase, ...deEjemplo, sigue).split("\n\n");
  expect(leidos.slice(1)).toEqual([...deEjemplo, sigue].map(([texto]) => texto));
  // Una bibliografía puede ir más separada que el texto.
  const libro = [
    "García, J. Historia de la ciencia y de la",
    "técnica en la España del siglo de oro, con sus",
    "mapas",
  ];
  const deLibro = libro.map((texto, i): Trozo => [texto, i === 0 ? 50 : 80, 134 - 18 * i]);
  // The reference also goes every 18 units and its last lines are indented to 80, like the orders
  // above. Its first line starts at 50, though, and the others complete its sentence, so the three
  // are joined.
  expect(leer(...frase, ...deLibro, ["López, A. Física", 50, 80])).toContain(libro.join(" "));
  // A single order this time, in size 8 and without a neighbour like it to confirm the pattern.
  // The smaller letter and the indentation have to be enough to part it from the two sentences.
  const pequena: Trozo = ["instala --todo 'casa>=1.0'", 80, 134, 8];
  const conUna = leer(...frase, pequena, [sigue[0], 50, 116]).split("\n\n");
  expect(conUna.slice(1)).toEqual([pequena[0], sigue[0]]);
  const enUnPunto = ["dibuja todo", "x 1.0", "y 1.0"].map((texto, i): Trozo => [texto, 60, 116 - 12 * i]);
  const punto = ["• Lo que se escribe para que salga un dibujo con todo", "lo que tiene es esto:"];
  // Inside an item the orders start at 60, the same place as its second line, and go every 12
  // units. The colon closes the item, and each order comes out as a separate paragraph, without
  // the hyphen or indentation of the list.
  expect(leer([punto[0]!, 50, 140], [punto[1]!, 60, 128], ...enUnPunto).split("\n\n")).toEqual([
    `- ${punto.join(" ").slice(2)}`,
    ...enUnPunto.map(([texto]) => texto),
  ]);
});

test("al lado de un icono grande, las palabras de un aviso siguen separadas", () => {
  // The gaps between the pieces are of 2.6 units, about half an ordinary space: 50 plus 60 puts
  // the first at 110, it ends at 165, and the next starts at 167.6. The icon in size 24 is on the
  // same line, and if its size set the scale, those gaps would look like nothing.
  const aviso = leer(
    ["⚠", 50, 100, 24],
    ["Nunca borre", 110, 105],
    ["/etc/passwd", 167.6, 105],
    ["sin copia", 225.2, 105],
  );
  expect(aviso).toContain("Nunca borre /etc/passwd sin copia");
});

test("en un manual, cada opción y cada título empiezan su renglón, aunque lo de encima no acabe en punto o llegue lejos", () => {
  // In each case the first piece is what lies above and the second is what has to start a
  // paragraph. They cover a sentence without a full stop, a bracket at the end, a long
  // explanation, and titles over other titles. Only the second and first are looked at; the rest
  // gives the page its shape.
  const casos: readonly (readonly Trozo[])[] = [
    [
      ["Escribe los avisos. Por omisión, no", 86, 100],
      ["--avisos-de-todos", 50, 83],
      ["Y también los de otros.", 86, 71],
    ],
    [
      ["--fork Se queda detrás. (sí)", 50, 100],
      ["--group=GRUPO", 50, 83],
      ["Con ese grupo.", 86, 71],
    ],
    [
      ["--ocultar nada|todo", 50, 100],
      ["Oculta lo que se le pide en cada una de las páginas del libro", 86, 88],
      ["y en su índice.", 86, 76],
    ],
    [
      ["ERRORES", 14, 100, 11, "negrita"],
      ["EFAULT", 50, 88, 10, "negrita"],
      ["No es una dirección.", 86, 76],
    ],
    [
      ["Los números primos", 14, 100, 12, "negrita"],
      ["Teorema", 30, 84, 10, "negrita"],
      ["Hay infinitos.", 30, 64],
    ],
  ];
  for (const [encima, empieza, ...resto] of casos) {
    // Since toMatch receives a string, it is searched for literally and the brackets and bars are
    // not taken as a pattern. The blank line between both texts is what is being proved.
    expect(leer(encima!, empieza!, ...resto)).toMatch(`${encima![0]}\n\n${empieza![0]}`);
  }
  // Una fórmula alta aparta del segundo renglón el primero de un párrafo con sangría, que está lleno.
  const parrafo: readonly Trozo[] = [
    ["Con la integral", 67, 100],
    ["∫", 147, 107, 10, "x17"],
    ["de la función se ve que el total según", 157, 100],
    ["OMS es mayor que el otro, y que la media de todos ellos", 50, 83],
    ...[71, 59, 47, 35, 23, 11].map((y): Trozo => ["sale parecida en cada una de las pruebas que se hicieron", 50, y]),
  ];
  // The integral sign rises 7 units over its line and leaves 17 to the next, where the others have
  // 12. That next line begins in capitals, so it looks like a new paragraph. The first one reaches
  // 347, further than any other, so it is full and the sentence goes on.
  expect(leer(...parrafo)).toBe(parrafo.map(([texto]) => texto).join(" "));
});

test("cada término de una lista empieza su párrafo aunque el de antes llene el suyo, y cada frase suelta, y lo que queda a la izquierda", () => {
  // Sixty letters without spaces make each line almost equally long, so the right margin never
  // tells where a paragraph ends. What remains is the indentation and the full stop.
  const ancho = "x".repeat(60);
  const lista: Trozo[] = [
    [`uno es ${ancho}`, 50, 100],
    [`sigue ${ancho}`, 75, 88],
    [`hasta ${ancho}.`, 75, 76],
    [`dos es ${ancho}`, 50, 64],
    [`sigue ${ancho}`, 75, 52],
    [`acaba ${ancho}.`, 75, 40],
  ];
  // The terms start at 50 and their other lines at 75. The third line is full and ends in a full
  // stop, and the return to the left shows that the fourth opens another term. The lines indented
  // to 75 must not start paragraphs of their own.
  expect(leer(...lista).split("\n\n")).toHaveLength(2);
  // En unos párrafos con sangría, el primer renglón también puede acabar una frase.
  const sangria: Trozo[] = [
    [`Uno dice ${ancho}.`, 65, 100],
    [`Sigue ${ancho}`, 50, 88],
    [`y acaba ${ancho}.`, 50, 76],
    [`Otro dice ${ancho}.`, 65, 64],
    [`Sigue ${ancho}.`, 50, 52],
    [`Y otro ${ancho}.`, 65, 40],
  ];
  // Now it is the other way round: the line at 65 opens each paragraph and those at 50 continue
  // it. Several end in a full stop without ending anything, like the first. The three lines at 65
  // are the ones that give the three paragraphs.
  expect(leer(...sangria).split("\n\n")).toHaveLength(3);
  const datos: Trozo[] = [
    ["Los datos", 65, 100],
    [`Uno es ${ancho}.`, 65, 88],
    ["Y acaba.", 50, 76],
    [`Otro es ${ancho}.`, 65, 64],
  ];
  // Three lines start at 65, but the short one at 50 completes the sentence right above it, after
  // a full stop. The lone heading at the top has the same indentation and must not confuse the
  // pattern.
  expect(leer(...datos)).toContain(`Uno es ${ancho}. Y acaba.`);
  const reyes = ["Carlos", "Felipe", "Alfonso", "Isabel", "Fernando", "Juana"].map((nombre, i): Trozo => {
    // The year is built by writing a 1 before 600 minus 7 for each name: the first gives 1600 and
    // the last 1565. The sentences are nearly equal in length and go every 18 units, so each one
    // looks full, but each ends in its full stop.
    return [`${nombre} reinó hasta que murió en 1${600 - 7 * i}.`, 50, 100 - 18 * i];
  });
  // No line on this page is closer than 18 units to another, so that distance can't be compared
  // with a smaller one. The six complete sentences, each with its own subject, have to come out as
  // six paragraphs.
  expect(leer(...reyes).split("\n\n")).toHaveLength(reyes.length);
  // Los rótulos de una lámina, pintados de derecha a izquierda.
  expect(leer(["El tallo de la", 300, 100], ["planta", 300, 88], ["Su raíz", 50, 101])).toBe(
    "El tallo de la planta\n\nSu raíz",
  );
  // El número de una ecuación de dos renglones, a media altura, es suyo.
  expect(leer(["a + b + c + d", 200, 100], ["= e + f", 250, 80], ["(30)", 50, 90])).not.toContain("\n\n(30)");
});
