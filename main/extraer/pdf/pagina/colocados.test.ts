import { expect, test } from "vitest";
import { subirColocados } from "./colocados.ts";

type Escrito = readonly [texto: string, x: number, y: number, tam?: number, cuerpo?: number];

const leer = (...escritos: readonly Escrito[]) =>
  subirColocados(
    escritos.map(([str, x, y, tam = 10, cuerpo]) => ({
      str,
      cuerpo,
      width: (str.length * tam) / 2,
      transform: [tam, 0, 0, tam, x, y],
    })),
  ).map(({ str }) => str);

test("lo que una página web coloca aparte, y se pinta detrás, se lee donde se ve", () => {
  // Un título con su adorno, de un apartado y de una tarjeta en la segunda columna.
  expect(
    leer(
      ["Refleja las preocupaciones de su época.", 50, 600],
      ["Características:", 50, 560],
      ["Anonimato, oralidad.", 50, 540],
      ["Los juglares la cantaban.", 350, 600],
      ["La literatura medieval", 90, 630, 20],
      ["Mester de juglaría", 350, 630, 20],
      ["1/1/27, 11:49 PM", 24, 770, 8],
    ),
  ).toEqual([
    "La literatura medieval",
    "Refleja las preocupaciones de su época.",
    "Características:",
    "Anonimato, oralidad.",
    "Mester de juglaría",
    "Los juglares la cantaban.",
    "1/1/27, 11:49 PM",
  ]);
  // El principio resaltado de cada punto, con una fórmula entre él y lo que sigue, y el adorno que hace de punto.
  expect(
    leer(
      ["Ondas", 50, 600],
      ["(con el módulo de Young).", 200, 580],
      ["▸", 60, 580],
      ["Longitudinales:", 75, 580],
      ["v = √(E/ρ)", 152, 580, 9, 10],
      ["(con el de corte).", 200, 565],
      ["▸", 60, 565],
      ["Transversales:", 75, 565],
      ["v = √(G/ρ)", 148, 565, 9, 10],
    ),
  ).toEqual([
    "Ondas",
    "▸",
    "Longitudinales:",
    "(con el módulo de Young).",
    "▸",
    "Transversales:",
    "(con el de corte).",
    "v = √(E/ρ)",
    "v = √(G/ρ)",
  ]);
});

test("lo resaltado al final de un renglón y lo de otra tarjeta, aunque vaya muy estirado, siguen donde se ven", () => {
  expect(
    leer(
      ["Se siembra un", 50, 600],
      ["y se hacen", 160, 600],
      [". Salen más.", 98, 585],
      ["cultivo", 120, 600],
      ["cuatro estrías", 215, 600],
      ["sin parar", 50, 585],
    ),
  ).toEqual(["Se siembra un", "cultivo", "y se hacen", "cuatro estrías", "sin parar", ". Salen más."]);
  const tarjetas: Escrito[] = [
    ["La supremacía de", 50, 600, 14],
    ["la constitución", 50, 580, 14],
    ["Todos tienen que obedecerla.", 50, 550],
    ["Sus partes", 350, 600, 14],
    ["Parte", 380, 580],
    ["orgánica:", 430, 580],
    ["estructura", 350, 565],
    ["del estado", 420, 565],
  ];
  const fin: Escrito = ["Con esto se acaba el tema, y en el siguiente se verán las leyes que salen de ella.", 50, 500];
  expect(leer(fin, ...tarjetas)).toEqual([...tarjetas, fin].map(([texto]) => texto));
});

test("la lista que acaba una columna no se lee detrás de la de al lado, aunque debajo de las dos haya un título", () => {
  const principios: Escrito = ["Sus principios:", 50, 600];
  const otra: Escrito[] = [
    ["Otros partidos", 350, 620],
    ["Los demócratas", 350, 600],
  ];
  const titulo: Escrito = ["La regencia de María Cristina, la desamortización y las guerras carlistas", 50, 500];
  const lista: Escrito[] = [
    ["Soberanía nacional", 70, 580],
    ["Libertad de imprenta", 70, 565],
  ];
  const leidas = leer(principios, ...otra, titulo, ...lista);
  expect(leidas).toEqual([principios, ...lista, ...otra, titulo].map(([texto]) => texto));
});

test("lo que una página web coloca al lado de otra cosa no la parte, ni se mete entre lo de otra columna", () => {
  const tarjetas: Escrito[] = [
    ["Mitosis", 50, 600, 14],
    ["Da dos células hijas iguales.", 50, 570],
    ["Profase", 70, 550],
    ["Meiosis", 300, 600, 14],
    ["Da cuatro células hijas.", 300, 570],
  ];
  const fin: Escrito = ["Las dos empiezan por la misma fase, y entre ellas no hay más que una.", 50, 500];
  expect(leer(fin, ...tarjetas)).toEqual([...tarjetas, fin].map(([texto]) => texto));
  // El año de una línea del tiempo, a la izquierda de lo que pasó.
  const [colon, cadiz]: Escrito[] = [
    ["Colón llega a América", 150, 600],
    ["Se aprueba la de Cádiz", 150, 570],
  ];
  expect(leer(fin, colon!, ["1492", 50, 600], cadiz!, ["1812", 50, 570])).toEqual([
    "1492",
    colon![0],
    "1812",
    cadiz![0],
    fin[0],
  ]);
  // Los nombres de una ficha, que se pintan detrás de lo que dice cada uno.
  const [autor, obra, sigue]: Escrito[] = [
    ["Miguel de Cervantes", 150, 600],
    ["El ingenioso hidalgo don Quijote de la Mancha,", 150, 585],
    ["en dos partes", 150, 570],
  ];
  expect(leer(fin, autor!, ["Autor", 50, 600], obra!, sigue!, ["Obra", 50, 585])).toEqual([
    "Autor",
    autor![0],
    "Obra",
    obra![0],
    sigue![0],
    fin[0],
  ]);
  // Un recuadro a la derecha de los primeros renglones de un párrafo.
  const parrafo: Escrito[] = [
    ["La luz se convierte en energía química,", 50, 600],
    ["y de ella depende casi toda la vida, que", 50, 585],
    ["sin las plantas no sería posible, ni la de los animales que se comen.", 50, 570],
  ];
  expect(leer(...parrafo, ["Recuerda", 300, 594])).toEqual(["Recuerda", ...parrafo.map(([texto]) => texto)]);
  // El número de una nota se pinta detrás de ella, aunque no haya nada más fuera de su sitio.
  expect(leer(["Salvo los microbios.", 60, 600], ["1", 54, 604, 7])).toEqual(["1", "Salvo los microbios."]);
});

test("lo que valen las preguntas, las páginas de un índice y los exponentes van con lo suyo", () => {
  const fin: Escrito = ["Suerte a todos, y no dejéis nada en blanco.", 50, 500];
  const preguntas: Escrito[] = [
    ["¿Quién fue Carlos III?", 60, 600],
    ["1 punto", 400, 602, 9],
    ["Explica las causas de la Revolución francesa y pon dos", 60, 570],
    ["España después de ella.", 60, 555],
  ];
  expect(leer(fin, ...preguntas, ["3 puntos", 400, 572, 9])).toEqual(
    [...preguntas, ["3 puntos"], fin].map(([texto]) => texto),
  );
  const indice: Escrito[] = [
    ["La célula", 50, 600],
    ["3", 200, 600],
    ["Los tejidos", 50, 585],
    ["12", 195, 585],
  ];
  expect(leer(fin, ...indice)).toEqual([...indice, fin].map(([texto]) => texto));
  const respuestas: Escrito[] = [
    ["1. El agua hierve a 100 °C.", 50, 600],
    ["2. El oro es un metal.", 50, 585],
  ];
  const largo: Escrito = ["Rodea la V si es verdadero, y si no, la F, y explica siempre por qué lo es.", 50, 500];
  expect(leer(...respuestas, largo, ["V", 300, 600], ["F", 330, 600], ["V", 300, 585], ["F", 330, 585])).toEqual([
    respuestas[0]![0],
    "V",
    "F",
    respuestas[1]![0],
    "V",
    "F",
    largo[0],
  ]);
  const formula: Escrito[] = [
    ["v", 100, 600],
    ["2", 105, 606, 7],
    ["= 2ax", 115, 600],
  ];
  expect(leer(fin, ...formula)).toEqual([...formula, fin].map(([texto]) => texto));
});

test("el número de un renglón de un programa sigue delante de él, por lejos que quede", () => {
  const programa: Escrito[] = [
    ["01", 50, 600],
    ["for (i = 1; i <= n; i++) {", 80, 600],
    ["02", 50, 588],
    ["int x = i;", 120, 588],
    ["03", 50, 576],
    ["a[x] = 1;", 120, 576],
    ["04", 50, 564],
    ["}", 80, 564],
  ];
  expect(leer(["Calcula lo que tarda.", 50, 520], ...programa)).toEqual([
    ...programa.map(([texto]) => texto),
    "Calcula lo que tarda.",
  ]);
});

test("unas tarjetas en dos columnas, pintadas en su orden, no se mueven", () => {
  const tarjetas: Escrito[] = [
    ["1. Primera", 50, 600],
    ["Lo que dice la primera.", 50, 580],
    ["2. Segunda", 350, 600],
    ["Lo que dice la segunda.", 350, 580],
    ["3. Tercera", 50, 530],
    ["Lo que dice la tercera.", 50, 510],
    ["4. Cuarta", 350, 530],
  ];
  expect(leer(...tarjetas)).toEqual(tarjetas.map(([texto]) => texto));
});

test("una suma que pinta el propio navegador, con lo que lleva encima al final, se queda como está", () => {
  const formula: Escrito[] = [
    ["𝑥", 50, 600],
    ["=", 60, 600],
    ["∑", 70, 600],
    ["𝑘", 80, 593, 7],
    ["=", 85, 593, 7],
    ["0", 90, 593, 7],
    ["𝑛", 80, 607, 7],
    ["𝑥", 97, 600],
  ];
  expect(leer(...formula)).toEqual(formula.map(([texto]) => texto));
});

test("el número que una página web pone en un círculo, a la izquierda de cada paso, va delante de su nombre", () => {
  const pasos = [
    ["Observación", 60, 695],
    ["Mira lo que pasa.", 60, 682],
    ["Hipótesis", 60, 645],
    ["Piensa por qué.", 60, 632],
  ] as const;
  const [uno, otro, tercero, cuarto] = pasos.map(([texto]) => texto);
  expect(leer(...pasos, ["1", 40, 690, 18], ["2", 40, 640, 18])).toEqual(["1", uno, otro, "2", tercero, cuarto]);
  // A media altura de una explicación larga, no parte su frase.
  const larga: Escrito[] = [
    ["Mira lo que pasa", 60, 695],
    ["en el vaso y apunta", 60, 682],
    ["lo que veas.", 60, 669],
  ];
  expect(leer(...larga, ["1", 40, 682])).toEqual(["1", ...larga.map(([texto]) => texto)]);
});
