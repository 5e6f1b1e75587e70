/*
 * Checks which page numbers and running headers quitarCabeceras takes out of the text, and which
 * look-alikes it must leave in. Each test builds a few pages as arrays of lines, giving text,
 * height and sometimes left edge, and compares what is left; textos joins the lines of a page with
 * " / ". Heights grow upwards, so 750 is the top of a page and 30 its foot. Many cases come in
 * pairs, one removed and one kept, that differ only in the detail that decides the rule, so
 * changing a coordinate can change what is being tested.
 */
import { expect, test } from "vitest";
import { quitarCabeceras } from "./cabeceras.ts";
import { linea, textos } from "./leerDePrueba.ts";
import type { LineaDePdf } from "../renglones/linea.ts";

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
  // Number minus page index is 1 on all three pages, which makes them one series. The first one
  // can go too because "Ana Gil" already names the surname on page one; without that line
  // numerosConApellido would spare it.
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
  // On page index 0 only "1" qualifies, and its centre must fall within half a letter size of the
  // middle of the text. Each case below breaks one condition: the first the position, the second
  // the value.
  expect(leer(linea("1", 30, 232.5))).toBe(texto);
  expect([leer(linea("1", 30, 60)), leer(linea("4", 30, 232.5))]).toEqual([`${texto} / 1`, `${texto} / 4`]);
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
  // Every number less its page index gives 46 (46-0, 47-1 … 51-5), so apartarPegados has the three
  // agreeing pages it needs to cut number and title apart, whichever end the number is stuck to.
  const corridas = [`46${capitulo}`, `${apartado}47`, `48${capitulo}`, `${apartado}49`, `50${capitulo}`];
  expect(leer(...corridas, `${apartado}51`).slice(2)).toEqual(["Texto c.", "Texto d.", "Texto e.", "Texto f."]);
  // 2020-0 and 2022-1 give 2020 and 2021, two groups of one, so the year is never split from its
  // title.
  expect(leer("Examen de junio de EBAU2020", "Examen de junio de EBAU2022")[1]).toContain("EBAU2022");
});

test("el número con sus rayas, «- 10 -», no se lee aunque esté encima y debajo de cada página", () => {
  const paginas = ["Uno.", "Dos.", "Tres."].map((texto, i) => {
    // For a bare number queEs returns just the difference, here 10, without the height, so the
    // copies above and below share one key.
    const numero = `- ${i + 10} -`;
    return [linea(numero, 800), linea(texto, 700), linea(numero, 30)];
  });
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(["Uno.", "Dos.", "Tres."]);
});

test("lo que unas diapositivas llevan dicho no se lee en cada una, y unos porcentajes cualesquiera, sí", () => {
  const paginas = (cuentas: readonly string[]) =>
    cuentas.map((cuenta, i) => [
      linea(cuenta, 750, 100 + 50 * i),
      linea(`El agua del pantano ${"abcd"[i]}.`, 600),
      linea(`Se mide ${["al alba", "de día", "de noche", "siempre"][i]}.`, 580),
    ]);
  // The x moves 50 per page like a progress bar, but porcentajesDeLoDicho groups by height alone.
  // Four rising values ending in 100 pass the minimum of max(3, 0.6 × 4).
  const dicho = paginas(["25%", "50%", "75%", "100%"]);
  expect(textos(quitarCabeceras(dicho, 10))).toEqual(textos(dicho.map((lineas) => lineas.slice(1))));
  // 80 followed by 75 breaks the strict rise, which is enough to keep all four.
  const agua = paginas(["25%", "80%", "75%", "100%"]);
  expect(textos(quitarCabeceras(agua, 10))).toEqual(textos(agua));
});

test("el número de la página que va encima del pie tampoco se lee", () => {
  // The number at 48 is not the lowest line, as the institute is at 23. It is recognised only once
  // the footer is set aside, with the same difference and height on three pages.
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

test("el número de unas diapositivas se quita aunque las que abren un apartado no cuenten, y las cifras de una tabla no", () => {
  const paginas = (...pies: readonly string[]) =>
    pies.map((pie, i) => [linea(`Renglón ${i}.`, 42), linea(pie, 30, 300)]);
  const sinPie = ["Renglón 0.", "Renglón 1.", "Renglón 2.", "Renglón 3.", "Renglón 4."];
  // No constant difference exists here. numerosDelRincon asks instead that the numbers never fall
  // and never exceed the page's ordinal: 0, 1, 1, 2, 3 against 1 to 5.
  expect(textos(quitarCabeceras(paginas("0", "1", "1", "2", "3"), 10))).toEqual(sinPie);
  const conNombre = paginas(...[1, 2, 2, 2, 3].map((n) => `Slide ${n} of 3`));
  expect(textos(quitarCabeceras(conNombre, 10))).toEqual(sinPie);
  // Going from 1 down to 0 breaks the order, so the whole corner is treated as data.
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
  // The 5 still fits the count (5-2 = 3, like the others), but at height 33 instead of 30 it falls
  // in another group.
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
  // One page with the number clearly to the right of its text is enough for numeranPorEncima; with
  // 50 on both there is none.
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
  // Chapter 1 gives three pages in a row with the same difference, and that one run makes
  // numerosPorCapitulo accept "2-1" and "A-1" as well.
  expect(leer(["1-1", "1-2", "1-3", "2-1", "A-1"])).toEqual(["Texto a", "Texto b", "Texto c", "Texto d", "Texto e"]);
  // The keys are "2 1", "3 -1" and "1 -1": no run of three, so nothing is taken as a number.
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
  // "Hoja" counts as a page word only when a total follows, as in "Hoja 3 de 4".
  expect(conSuPie("Hoja 1")).toEqual(["Renglón 0. / Hoja 1"]);
  // En un documento corto, la portada puede no contar.
  const conPortada = [0, 1, 2].map((n) => [linea(`Renglón ${n}.`, 700), ...(n > 0 ? [linea(`${n}`, 30)] : [])]);
  // Page index 1 carries "1", not "2"; esElDeSuPagina accepts both, to allow for an uncounted
  // cover.
  expect(textos(quitarCabeceras(conPortada, 10))).toEqual(["Renglón 0.", "Renglón 1.", "Renglón 2."]);
  // El pie de una figura puede bajar casi hasta él.
  const conFigura = [1, 2, 3].map((n) => [linea("Figura.", n === 1 ? 43 : 90), linea(`${n}`, 30)]);
  expect(textos(quitarCabeceras(conFigura, 10))).toEqual(Array(3).fill("Figura."));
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
  // These also advance one per page (4-0 … 7-3), so only their larger type and the title beside
  // them tell them from page numbers.
  leer(["4", "5", "6", "7"], { tam: 14 });
  leer(["II", "III", "V", "VI"], { tam: 14 });
  leer(["II", "III", "V", "VI"], { enNegrita: true });
});

test("los datos de la última fila de una página no son su número, aunque se repitan en ella", () => {
  // The "2" cells match the ordinal of this second page, but vaAlPie rejects them because other
  // cells share their height.
  const notas = ["Puntos", "2", "2", "1,5", "2", "10"].map((texto, i) => linea(texto, 50, 50 + 60 * i));
  const paginas = [[linea("Uno.", 700)], [linea("Notas:", 700), ...notas], [linea("Tres.", 700)]];
  expect(quitarCabeceras(paginas, 10)).toEqual(paginas);
});

test("el número que sólo lleva una página va en medio de los renglones llenos, aunque en ella un programa se salga; el «iii», donde los demás", () => {
  const lleno = { ...linea("Hay patos.", 100), fin: 450 };
  const programa = { ...linea("dibujar(patos)", 120), fin: 520 };
  // The copies matter: lines are told apart by identity, so one object must not stand on several
  // pages. Three of the four wide lines end at 450, so their middle outweighs that of the program
  // reaching 520.
  const leer = (x: number) =>
    textos(quitarCabeceras([[programa, lleno, linea("1", 30, x)], [{ ...lleno }], [{ ...lleno }]], 10))[0]!;
  expect([leer(247), leer(60)].map((texto) => texto.endsWith("1"))).toEqual([false, true]);
  // 1, 2 and 3 fix the foot height with a common difference of 0; numerosQueTocan then accepts a
  // lone roman numeral at that height.
  const conPie = ["iii", "1", "2", "3"].map((pie, i) => [linea(`Texto ${"abcd"[i]}.`, 700), linea(pie, 30, 400)]);
  expect(textos(quitarCabeceras(conPie, 10))[0]).toBe("Texto a.");
});
