import { expect, test } from "vitest";
import { imagenesConAlgo, imagenesSinLeer } from "./imagenesSinLeer.ts";
import type { Sitio } from "./trazados.ts";

const sitio = (x: number, y: number, ancho: number, alto: number): Sitio => ({ x, y, ancho, alto });
const PAPEL = 500_000;
const captura = sitio(100, 300, 300, 200);
const nada = {
  imagenes: [],
  torcidos: [],
  rayas: [],
  cajas: [],
  fondos: [],
  letras: [],
  papel: PAPEL,
  escaneada: false,
};

test("de las imágenes de una página sólo cuentan las que pueden decir algo, y un dibujo hecho de trozos es una", () => {
  const encima = { str: "Título", width: 50, transform: [20, 0, 0, 20, 150, 400] };
  const suelta = { ...encima, str: "(12)" };
  const rotulo = { ...encima, str: "Menú principal", transform: [10, 0, 0, 10, 150, 400] };
  const casos: readonly (readonly [imagenes: Sitio[], cuentan: Sitio[], escrito?: typeof encima])[] = [
    [[captura], [captura]],
    [[captura], [], encima],
    [[captura], [captura], suelta],
    [[captura], [captura], rotulo],
    [
      [captura],
      [],
      { ...rotulo, str: "Lo que se explica en este recuadro de color es el texto de la página, y no una captura." },
    ],
    // El renglón que va justo encima, con su base dentro, no está en ella.
    [[captura], [captura], { ...encima, transform: [10, 0, 0, 10, 150, 498] }],
    [[sitio(50, 700, 30, 30), sitio(50, 600, 400, 6), sitio(0, 0, 600, 820)], []],
    [[sitio(100, 300, 300, 40), sitio(100, 340.5, 300, 40), sitio(100, 381, 300, 119)], [captura]],
  ];
  for (const [imagenes, cuentan, escrito = suelta] of casos) {
    expect(imagenesConAlgo({ ...nada, imagenes }, [escrito])).toEqual(cuentan);
  }
  expect(imagenesConAlgo({ ...nada, imagenes: [captura], escaneada: true }, [])).toEqual([]);
  // Tres muestras en fila son una figura; si no son iguales, o van lejos unas de otras, son iconos.
  const enFila = (paso: number, alto = 48) => [0, 1, 2].map((i) => sitio(100 + paso * i, 300, 48, i === 1 ? alto : 48));
  expect(imagenesConAlgo({ ...nada, imagenes: enFila(51) }, [])).toEqual([sitio(100, 300, 150, 48)]);
  expect(imagenesConAlgo({ ...nada, imagenes: enFila(70) }, [])).toEqual([]);
  expect(imagenesConAlgo({ ...nada, imagenes: enFila(51, 40) }, [])).toEqual([]);
  // Una pequeña también, si va sola en medio del texto; dos, una al lado de otra, son iconos.
  const texto = [{ texto: "Irregularidades de la planta", x: 50, fin: 550, y: 400, tam: 10, paso: null }];
  const [pequena, icono] = [sitio(270, 300, 60, 50), sitio(400, 300, 60, 50)];
  for (const [imagenes, cuentan] of [
    [[pequena], [pequena]] as const,
    [[icono], []] as const,
    [[pequena, icono], []] as const,
  ]) {
    expect(imagenesConAlgo({ ...nada, imagenes }, [encima], texto)).toEqual(cuentan);
  }
  // O si la presenta lo que tiene justo encima, en su mismo margen.
  const [renglon] = texto;
  const laPresenta = { ...renglon!, texto: "Captura con los menús de antes:", y: 360, x: icono.x };
  expect(imagenesConAlgo({ ...nada, imagenes: [icono] }, [encima], [renglon!, laPresenta])).toEqual([icono]);
  const pregunta = { ...laPresenta, texto: "6. ¿Cuál de estas siluetas es la de Francia?", x: icono.x - 13 };
  expect(imagenesConAlgo({ ...nada, imagenes: [icono] }, [encima], [renglon!, pregunta])).toEqual([icono]);
});

test("lo que se dibuja con trazos es una figura entera, aunque lleve nombres dentro, y una tabla o un recuadro con frases, no", () => {
  const encima = { str: "Núcleo celular", width: 50, transform: [10, 0, 0, 10, 150, 400] };
  const suelta = { ...encima, str: "(12)" };
  // Las curvas de una gráfica, que se tocan, son un dibujo; una sola, o unas letras dibujadas lejos unas de otras, no.
  const curvas = [0, 1, 2, 3].map((i) => sitio(100 + 60 * i, 300, 120, 200));
  expect(imagenesConAlgo({ ...nada, torcidos: curvas }, [suelta])).toEqual([captura]);
  expect(imagenesConAlgo({ ...nada, torcidos: curvas }, [encima])).toEqual([captura]);
  const frase = { ...encima, str: "La célula tiene un núcleo" };
  expect(imagenesConAlgo({ ...nada, torcidos: curvas }, [frase])).toEqual([]);
  expect(imagenesConAlgo({ ...nada, torcidos: curvas }, Array(70).fill({ ...encima, str: "â" }))).toEqual([]);
  expect(imagenesConAlgo({ ...nada, torcidos: [captura] }, [])).toEqual([]);
  expect(imagenesConAlgo({ ...nada, torcidos: curvas.map((una, i) => ({ ...una, x: 150 * i })) }, [])).toEqual([]);
  // Los rótulos de alrededor cuentan como trazos: los de dos conjuntos, o los lados de un triángulo; unas frases, no.
  const rotulos = (...textos: readonly string[]) =>
    textos.map((texto, i) => ({ texto, x: 150 + 90 * i, fin: 170 + 90 * i, y: 290, tam: 10, paso: null }));
  expect(imagenesConAlgo({ ...nada, torcidos: [captura] }, [suelta], rotulos("a = 4", "b = 3", "c"))).toEqual([
    captura,
  ]);
  expect(imagenesConAlgo({ ...nada, torcidos: [captura] }, [suelta], rotulos("a = 4"))).toEqual([]);
  const frases = rotulos("Es un adorno", "de esta página", "que no dice nada");
  expect(imagenesConAlgo({ ...nada, torcidos: [captura] }, [suelta], frases)).toEqual([]);
  // Las puntas de las flechas de un esquema están lejos unas de otras: las unen sus rayas y sus cajas.
  const puntas = [100, 200, 300, 394].map((x) => sitio(x, 400, 6, 6));
  const rayas = [{ x: 100, fin: 400, abajo: 403, arriba: 403 }];
  const cajas = [{ x: 100, fin: 400, abajo: 300, arriba: 500 }];
  expect(imagenesConAlgo({ ...nada, torcidos: puntas, rayas, cajas }, [encima])).toEqual([captura]);
  expect(imagenesConAlgo({ ...nada, torcidos: puntas, rayas, cajas }, [frase])).toEqual([]);
  // Los círculos de una lista, en un recuadro, no son de un esquema.
  const lista = puntas.map(({ y }, i) => sitio(110, y - 20 * i, 4, 4));
  const puntos = lista.map(({ y }) => ({ texto: "• E: Módulo", x: 110, fin: 200, y: y - 2, tam: 10, paso: null }));
  expect(imagenesConAlgo({ ...nada, torcidos: lista, cajas }, [encima])).toEqual([captura]);
  expect(imagenesConAlgo({ ...nada, torcidos: lista, cajas }, [encima], puntos)).toEqual([]);
  // Una gráfica puede ser una sola curva entre sus ejes, o unas barras de color; unas celdas de color llevan algo escrito.
  const marcas = [0, 1, 2, 3, 4, 5, 6, 7].map((i) => ({ x: 100 + 40 * i, fin: 100 + 40 * i, abajo: 298, arriba: 300 }));
  const ejes = [...cajas, ...marcas];
  const conEjes = sitio(100, 298, 300, 202);
  expect(imagenesConAlgo({ ...nada, torcidos: [captura], rayas: ejes }, [suelta])).toEqual([conEjes]);
  // Las barras pueden ser rayas; las de una tabla, aunque sean cortas, no llevan marcas en los dos ejes.
  const deRayas = [
    ...cajas,
    ...marcas.flatMap((una) => [
      { ...una, abajo: 295 },
      { ...una, abajo: 310, arriba: 480 },
    ]),
  ];
  const deLado = [0, 1, 2].map((i) => ({ x: 97, fin: 100, abajo: 300 + 80 * i, arriba: 300 + 80 * i }));
  expect(imagenesConAlgo({ ...nada, rayas: [...deRayas, ...deLado] }, [suelta])).toEqual([sitio(97, 295, 303, 205)]);
  expect(imagenesConAlgo({ ...nada, rayas: deRayas }, [suelta])).toEqual([]);
  const barras = [0, 1, 2, 3].map((i) => ({ x: 100 + 75 * i, fin: 175 + 75 * i, abajo: 300, arriba: 500 }));
  expect(imagenesConAlgo({ ...nada, fondos: barras }, [])).toEqual([captura]);
  expect(imagenesConAlgo({ ...nada, fondos: barras, torcidos: [captura], rayas: ejes }, [suelta])).toEqual([conEjes]);
  const enUna = { ...suelta, transform: [10, 0, 0, 10, 110, 400] };
  expect(imagenesConAlgo({ ...nada, fondos: barras }, [enUna])).toEqual([]);
  // La leyenda puede decir en unas palabras lo que es cada curva; en un recuadro con casillas serían sus frases.
  const leyenda = { ...frase, width: 120 };
  const curva = sitio(120, 330, 260, 150);
  expect(imagenesConAlgo({ ...nada, torcidos: [curva], rayas: ejes }, [leyenda])).toEqual([conEjes]);
  expect(imagenesConAlgo({ ...nada, torcidos: [curva], rayas: ejes }, [{ ...leyenda, width: 190 }])).toEqual([]);
  // Su título, encima de ella, puede ser más largo.
  const titulo = { ...frase, width: 190, transform: [10, 0, 0, 10, 150, 490] };
  expect(imagenesConAlgo({ ...nada, torcidos: [curva], rayas: ejes }, [titulo])).toEqual([conEjes]);
  const casillas = [320, 350, 380, 410].map((y) => sitio(120, y, 9, 9));
  expect(imagenesConAlgo({ ...nada, torcidos: casillas, rayas: ejes }, [leyenda])).toEqual([]);
  const separadas = barras.map((una) => ({ ...una, fin: una.fin - 8 }));
  const entreDos = { ...encima, width: 4, transform: [10, 0, 0, 10, 169, 400] };
  expect(imagenesConAlgo({ ...nada, fondos: separadas }, [entreDos])).toEqual([]);
  // Unos cuantos trazos dicen algo aunque ocupen menos que la menor de las fotos.
  const automata = sitio(100, 300, 70, 40);
  expect(imagenesConAlgo({ ...nada, torcidos: Array(4).fill(automata) }, [])).toEqual([automata]);
  expect(imagenesConAlgo({ ...nada, imagenes: [automata] }, [])).toEqual([]);
  // El marco de una página llena de texto no quita la gráfica que hay dentro.
  const marco = [
    { x: 0, fin: 595, abajo: 0, arriba: 842 },
    { x: 20, fin: 500, abajo: 20, arriba: 520 },
    { x: 20, fin: 110, abajo: 310, arriba: 310 },
  ];
  const deFuera = { ...frase, transform: [10, 0, 0, 10, 150, 50] };
  expect(imagenesConAlgo({ ...nada, torcidos: curvas, cajas: marco }, [deFuera])).toEqual([captura]);
});

test("ni la portada ni un logotipo dejan señal de sus imágenes, y una página sin texto, sí", () => {
  const pagina = (letras: number, ...conAlgo: Sitio[]) => ({
    plano: "x".repeat(letras),
    lineas: [{ y: 600, texto: "" }],
    dibujado: { torcidos: [] as Sitio[], rayas: [], papel: PAPEL },
    conAlgo,
  });
  const logotipo = sitio(400, 700, 130, 60);
  const esquema = sitio(100, 100, 400, 400);
  const deVarias = [pagina(900, logotipo, captura), pagina(900, logotipo, captura), pagina(900, logotipo, captura)];
  expect(imagenesSinLeer(deVarias)).toEqual([[captura], [captura], [captura]]);
  expect(imagenesSinLeer([pagina(900, logotipo, captura)])).toEqual([[captura]]);
  // Tres gráficas pequeñas en el mismo sitio de tres páginas son distintas si no llevan los mismos trazos.
  const [grafica, deOtroAlto] = [sitio(100, 300, 150, 100), (alto: number) => [sitio(110, 310, 130, alto)]];
  const graficas = [30, 50, 70].map((alto) => ({
    ...pagina(900, grafica),
    dibujado: { torcidos: deOtroAlto(alto), rayas: [], papel: PAPEL },
  }));
  expect(imagenesSinLeer(graficas)).toEqual([[grafica], [grafica], [grafica]]);
  expect(imagenesSinLeer([graficas[0]!, graficas[0]!, graficas[0]!])).toEqual([[], [], []]);
  // La franja de arriba de unas diapositivas es más grande; un esquema que sale en varias lleva encima su título.
  const [franja, linea] = [sitio(0, 560, 800, 100), sitio(0, 300, 800, 100)];
  const diapositivas = Array(3).fill(pagina(900, franja, linea));
  expect(imagenesSinLeer(diapositivas)).toEqual(Array(3).fill([linea]));
  const conPortada = [pagina(100, captura), pagina(100, esquema), pagina(10, captura), pagina(100, captura)];
  expect(imagenesSinLeer(conPortada)).toEqual([[], [esquema], [captura], [captura]]);
  const ficha = {
    ...pagina(0, captura),
    plano: "Halla el área del triángulo de la figura. Di también lo que mide su lado mayor.",
  };
  expect(imagenesSinLeer([ficha, pagina(100, esquema)])).toEqual([[captura], [esquema]]);
  const apendice = { ...pagina(100, captura), lineas: [{ y: 600, texto: "Figura A1: Distribución de las pérdidas" }] };
  expect(imagenesSinLeer([apendice, pagina(100, esquema)])).toEqual([[captura], [esquema]]);
});

test("los recuadros de un árbol genealógico, unidos con rayas derechas, son una figura, y las celdas de una tabla, no", () => {
  const recuadro = (x: number, abajo: number) => ({ x, fin: x + 80, abajo, arriba: abajo + 20 });
  const cajas = [recuadro(200, 480), recuadro(100, 400), recuadro(300, 400)];
  const trozos = cajas.map(({ x, abajo }) => ({
    str: "Felipe",
    width: 40,
    transform: [10, 0, 0, 10, x + 20, abajo + 6],
  }));
  const ramas = [
    { x: 240, fin: 240.4, abajo: 450, arriba: 480 },
    { x: 140, fin: 340.4, abajo: 450, arriba: 450.4 },
    ...[140, 340].map((x) => ({ x, fin: x + 0.4, abajo: 420, arriba: 450 })),
  ];
  expect(imagenesConAlgo({ ...nada, cajas, rayas: ramas }, trozos)).toEqual([sitio(100, 400, 280, 100)]);
  expect(imagenesConAlgo({ ...nada, cajas }, trozos)).toEqual([]);
  const celdas = [100, 180, 260].map((x) => recuadro(x, 400));
  const escritas = celdas.map(({ x }) => ({ ...trozos[0]!, transform: [10, 0, 0, 10, x + 20, 406] }));
  expect(imagenesConAlgo({ ...nada, cajas: celdas, rayas: ramas }, escritas)).toEqual([]);
});
