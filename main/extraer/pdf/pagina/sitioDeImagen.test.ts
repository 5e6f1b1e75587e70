import { expect, test } from "vitest";
import type { Raya, Sitio } from "../dibujos/trazados.ts";
import { buscarRejas } from "../tablas/rejas.ts";
import { situar, type Trozo } from "./leerDePrueba.ts";
import { paginaPdfAMarkdown } from "./pagina.ts";
import { devolverImagenes, sinImagenesEnLosBordes, sinLasDeUnDibujo } from "./sitioDeImagen.ts";

const leer = (trozos: readonly Trozo[], ...imagenes: Sitio[]) =>
  paginaPdfAMarkdown(situar(trozos), new Map(), null, 0, [], [], [], imagenes).markdown.split("\n\n");
const imagen = (x: number, y: number, alto = 100): Sitio => ({ x, y, ancho: 150, alto });

test("una imagen deja su señal donde se lee, sin partir una frase, una lista, una tabla ni un programa", () => {
  const encima = "Al abrirlo se ve esta ventana, con sus botones.";
  const debajo = "El primero guarda el dibujo.";
  const casos: readonly (readonly [trozos: Trozo[], imagenes: Sitio[], leido: string[]])[] = [
    [
      [
        [encima, 50, 700],
        [debajo, 50, 560],
      ],
      [imagen(100, 580)],
      [encima, "[imagen]", debajo],
    ],
    // Dos seguidas son una.
    [
      [
        [encima, 50, 700],
        [debajo, 50, 460],
      ],
      [imagen(100, 580), imagen(100, 475)],
      [encima, "[imagen]", debajo],
    ],
    [
      [
        [encima, 50, 700],
        ["Figura 2. La ventana", 50, 565],
        [debajo, 50, 520],
      ],
      [imagen(100, 580)],
      [encima, "[imagen]", "Figura 2. La ventana", debajo],
    ],
    // Un párrafo la rodea.
    [
      [
        ["Al abrirlo se ve esta ventana, con los", 50, 700],
        ["botones de siempre.", 50, 688],
        [debajo, 50, 600],
      ],
      [imagen(300, 630, 65)],
      ["Al abrirlo se ve esta ventana, con los botones de siempre.", "[imagen]", debajo],
    ],
    [
      [
        ["El brillo depende de cuánto mida el radio", 50, 700],
        ["que tenga la estrella.", 50, 560],
        [debajo, 50, 530],
      ],
      [imagen(100, 580)],
      ["El brillo depende de cuánto mida el radio", "que tenga la estrella.", "[imagen]", debajo],
    ],
    // La frase que la sigue empieza a su derecha, a la altura de su pie.
    [
      [
        [encima, 50, 700],
        ["Se ve que el", 275, 572],
        ["brillo depende de cuánto mida el radio.", 50, 560],
      ],
      [imagen(100, 580)],
      [encima, "[imagen]", "Se ve que el brillo depende de cuánto mida el radio."],
    ],
    // El final de su párrafo no llega hasta ella, y el número del ejercicio siguiente le queda más lejos que lo que dice.
    [
      [
        ["Pon nombre a las partes del triángulo que se ve en la", 50, 700],
        ["figura.", 50, 688],
        ["6.", 50, 560],
        ["Halla su área con la fórmula que ya conoces de antes.", 75, 560],
      ],
      [imagen(200, 575)],
      [
        "Pon nombre a las partes del triángulo que se ve en la figura.",
        "[imagen]",
        "6. Halla su área con la fórmula que ya conoces de antes.",
      ],
    ],
    [
      [
        ["•", 50, 560],
        ["De uno a uno, con un origen y un destino, como de un portátil", 65, 560],
        ["a otro.", 65, 548],
      ],
      [imagen(200, 575)],
      ["[imagen]", "- De uno a uno, con un origen y un destino, como de un portátil a otro."],
    ],
    [
      [
        ["3.", 50, 700],
        ["Estas son las partes de la célula que se ven en la foto:", 75, 700],
        [debajo, 50, 560],
      ],
      [imagen(60, 590)],
      ["3. Estas son las partes de la célula que se ven en la foto:", "[imagen]", debajo],
    ],
    [
      [
        ["• Guardar", 50, 700],
        ["• Abrir", 50, 580],
        ["– Otro", 70, 460],
        ["– Reciente", 70, 448],
      ],
      [imagen(100, 595), imagen(100, 475)],
      ["- Guardar", "[imagen]", "- Abrir", "  [imagen]", "  - Otro\n  - Reciente"],
    ],
    [
      [
        ["Mes", 50, 700],
        ["Ventas", 150, 700],
        ["Enero", 50, 688],
        ["3", 150, 688],
        ["Marzo", 50, 676],
        ["5", 150, 676],
      ],
      [imagen(220, 680, 60)],
      ["| Mes | Ventas |\n| --- | --- |\n| Enero | 3 |\n| Marzo | 5 |", "[imagen]"],
    ],
    [
      [
        ["for i in range(3):", 50, 700, 10, "f"],
        ["    print(i)", 50, 688, 10, "f"],
        ["print(0)", 50, 676, 10, "f"],
      ],
      [imagen(300, 680, 60)],
      ["```\nfor i in range(3):\n    print(i)\nprint(0)\n```", "[imagen]"],
    ],
  ];
  for (const [trozos, imagenes, leido] of casos) expect(leer(trozos, ...imagenes)).toEqual(leido);
});

test("un nombre en letra grande dentro de un esquema no es un título, y el que lo encabeza sí", () => {
  const trozos: readonly Trozo[] = [
    ["Las partes de la célula son estas tres.", 50, 700],
    ["La célula", 120, 680, 16],
    ["Núcleo", 130, 630, 16],
    ["Debajo hay más texto de esta misma página.", 50, 560],
  ];
  const { markdown } = paginaPdfAMarkdown(situar(trozos), new Map([[16, 2]]), null, 0, [], [], [], [imagen(100, 600)]);
  expect(markdown.split("\n\n").slice(0, -1)).toEqual([trozos[0]![0], "[imagen]", "## La célula", "Núcleo"]);
});

test("los rótulos de un dibujo no hacen una tabla aunque caigan en columnas", () => {
  const trozos: readonly Trozo[] = [
    ["Qué ponerse cada día:", 50, 720],
    ["lluvia", 110, 660],
    ["sol", 190, 660],
    ["abrigo", 110, 630],
    ["gorra", 190, 630],
  ];
  expect(leer(trozos)[1]).toMatch(/^\| lluvia \| sol \|/);
  expect(leer(trozos, imagen(100, 600))).toEqual([trozos[0]![0], "[imagen]", "lluvia sol", "abrigo gorra"]);
});

test("dos ejes que se cruzan no hacen una tabla de sus rótulos, que se leen delante del pie con el dibujo entero", () => {
  const trozos: readonly Trozo[] = [
    ["Esta es la identidad de Euler:", 50, 720],
    ["Im", 168, 694],
    ["e", 220, 680],
    ["−1", 95, 640],
    ["1 Re", 228, 640],
    ["Figura 1: La identidad de Euler", 50, 580],
  ];
  const ejes = [
    { x: 100, fin: 250, abajo: 650, arriba: 650 },
    { x: 175, fin: 175, abajo: 600, arriba: 700 },
  ];
  const rejas = buscarRejas(ejes);
  const dibujo = imagen(100, 600);
  const sinLaSuya = (torcido: Sitio, imagenes: readonly Sitio[], rayas: readonly Raya[] = ejes) => {
    const suyas = sinLasDeUnDibujo(rejas, imagenes, { torcidos: [torcido], rayas, cajas: [] });
    return paginaPdfAMarkdown(situar(trozos), new Map(), null, 0, [], suyas, [], imagenes).markdown.split("\n\n");
  };
  const curva = { x: 135, y: 610, ancho: 80, alto: 80 };
  const sinTabla = [trozos[0]![0], "Im", "e", "−1 1 Re", "[imagen]", trozos[5]![0]];
  expect(sinLaSuya(curva, [dibujo])).toEqual(sinTabla);
  // Unos puntos no cruzan nada, pero sus ejes llevan marcas.
  const marcas = [0, 1, 2].flatMap((i) => [
    { x: 110 + 30 * i, fin: 110 + 30 * i, abajo: 646, arriba: 650 },
    { x: 171, fin: 175, abajo: 610 + 30 * i, arriba: 610 + 30 * i },
  ]);
  const punto = { x: 180, y: 660, ancho: 9, alto: 9 };
  expect(sinLaSuya(punto, [dibujo], [...ejes, ...marcas])).toEqual(sinTabla);
  // Una marca en su celda es de una tabla.
  for (const leido of [sinLaSuya(curva, []), sinLaSuya(punto, [dibujo])]) {
    expect(leido).toContainEqual(expect.stringMatching(/^\| Im \| e \|/));
  }
});

test("lo que pone en cada caja de un diagrama no se junta con lo de otra, por separadas que estén todas", () => {
  const trozos: readonly Trozo[] = [
    ["Así se busca un término:", 50, 730],
    ["inicio", 150, 690],
    ["¿está?", 150, 640],
    ["otro", 110, 590],
    ["término", 105, 575],
    ["nuevo", 200, 590],
    ["enlace", 200, 575],
  ];
  expect(leer(trozos, imagen(100, 560, 160))).toEqual([
    "Así se busca un término:",
    "[imagen]",
    "inicio",
    "¿está?",
    "otro término",
    "nuevo enlace",
  ]);
});

test("la imagen con que empieza o acaba una página no separa la frase que pasa de una a otra", () => {
  const escrita = "[imagen]\n\nviene de antes.\n\nAquí.\n\nY sigue en\n\n[imagen]";
  const limpia = sinImagenesEnLosBordes(escrita);
  expect(limpia).toBe("viene de antes.\n\nAquí.\n\nY sigue en");
  expect(devolverImagenes(escrita, limpia, false, false)).toBe(escrita);
  expect(devolverImagenes(escrita, limpia, true, true)).toBe(
    "viene de antes.\n\n[imagen]\n\nAquí.\n\n[imagen]\n\nY sigue en",
  );
  expect(devolverImagenes("[imagen]", sinImagenesEnLosBordes("[imagen]"), false, false)).toBe("[imagen]");
  expect(devolverImagenes("Sin ninguna", "Sin ninguna", true, true)).toBe("Sin ninguna");
});
