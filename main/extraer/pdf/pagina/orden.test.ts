import { expect, test } from "vitest";
import { estaEscrito } from "./marcadores.ts";
import { renglonEn } from "./leerDePrueba.ts";
import { enOrden } from "./orden.ts";

type Linea = readonly [texto: string, x: number, y: number, tam?: number];

const lineasDe = (lineas: readonly Linea[]) =>
  lineas.map(([texto, x, y, tam = 10]) => ({
    texto,
    tam,
    x,
    fin: x + 5 * texto.length,
    y,
    alLado: false,
    paso: null,
  }));

const leer = (...lineas: Linea[]) =>
  enOrden(lineasDe(lineas))
    .reduce((texto, linea) => `${texto}${linea.alLado ? " | " : "\n"}${linea.texto}`, "")
    .trim();

test("el número que se pinta detrás de todo su punto va delante de él, y no del siguiente", () => {
  const puntos: Linea[] = [
    ["Se abre el grifo con la mano izquierda", 62, 400],
    ["y se deja correr.", 62, 388],
    ["1.", 50, 400],
    ["Se cierra.", 62, 376],
    ["2.", 50, 376],
  ];
  const leido = "1. Se abre el grifo con la mano izquierda\ny se deja correr.\n2. Se cierra.";
  expect(leer(...puntos)).toBe(leido);
  // El de una bola va sin su punto, y en letra menor.
  const enSuBola = puntos.map(([texto, x, y]): Linea => [texto.replace(/^(\d)\.$/, "$1"), x, y, x < 62 ? 8 : 10]);
  expect(leer(...enSuBola)).toBe(leido);
  const apartados = puntos.map(([texto, x, y]): Linea => [texto.replace("1.", "a)").replace("2.", "b)"), x, y]);
  expect(leer(...apartados)).toBe(leido.replace("1.", "a)").replace("2.", "b)"));
});

test("un marco que se pinta detrás del pie se lee en el hueco que le dejó el texto, y una segunda columna no es un marco", () => {
  const pagina: Linea[] = [
    ["Un modelo se llama por su nombre.", 50, 700],
    ["En el programa se hace así:", 50, 600],
    ["y lo que falta de la frase sigue en la", 50, 588],
    ["Manual del programa", 50, 40],
  ];
  const marco: Linea[] = [
    ["modelo(a, b)", 70, 660],
    ["Texto 1: cómo se llama", 70, 640],
  ];
  const [primera, ...demas] = pagina;
  const escritas = (...lineas: readonly Linea[]) => lineas.map(([texto]) => texto).join("\n");
  expect(leer(...pagina, ...marco)).toBe(escritas(primera!, ...marco, ...demas));
  const alLado: Linea = ["La otra columna", 400, 700];
  expect(leer(...pagina, alLado, ...marco)).toBe(escritas(...pagina, alLado, ...marco));
  const separadas = [50, 300].flatMap((x) =>
    [0, 1, 2, 3].map((i): Linea => [`Idea ${x + i}`, x, 700 - x / 20 - 30 * i]),
  );
  expect(leer(...separadas.slice(0, -1))).toBe(escritas(...separadas.slice(0, -1)));
});

test("una página web que un Mac pinta por capas, el texto, los programas y los títulos, se lee de arriba abajo", () => {
  const pagina: readonly (readonly [texto: string, y: number, capa: number])[] = [
    ["make install", 700, 1],
    ["Cómo se usa", 670, 2],
    ["Compara cada secuencia con todas las demás.", 650, 0],
    ["Lo que lee", 620, 2],
    ["Lee uno o dos ficheros.", 600, 0],
    ["Las órdenes", 570, 2],
    ["compara datos.txt", 550, 1],
    ["El primero es el de los datos.", 520, 0],
    ["El segundo puede faltar.", 500, 0],
    ["Las opciones", 470, 2],
  ];
  const porCapas = pagina.toSorted(([, , una], [, , otra]) => una - otra);
  const leido = pagina.map(([texto]) => texto).join("\n");
  expect(leer(...porCapas.map(([texto, y]): Linea => [texto, 50, y]))).toBe(leido);
  // Los rótulos de un dibujo no tienen ese orden.
  const rotulos = [500, 480, 460, 440, 540, 450, 530, 470, 490].map((y): Linea => [`Especie ${y}`, 50, y]);
  expect(leer(...rotulos)).toBe(rotulos.map(([texto]) => texto).join("\n"));
});

test("una ecuación con número que se pinta detrás de sus dos columnas se lee en el hueco que le dejó la suya", () => {
  const [frase, otra] = ["El cloruro de oro se descompone así:", "y lo que queda es un metal y una sal"];
  const columnas = [50, 300].flatMap((x): Linea[] => [
    [frase, x, 700],
    [otra, x, 650],
    [otra, x, 638],
  ]);
  const numero = (texto: string, x: number): Linea => [texto, x + 5 * otra.length - 5 * texto.length, 675];
  const ecuacion = numero("3AuCl → 2Au + AuCl3 (1)", 50);
  const leido = columnas.map(([texto]) => texto);
  expect(leer(...columnas, ecuacion)).toBe(leido.toSpliced(1, 0, ecuacion[0]).join("\n"));
  // Lo que no es una ecuación, o no acaba con los renglones de su columna, se queda donde estaba.
  for (const suelto of [numero("la figura (1)", 50), numero("x = 2 (1)", 30)]) {
    expect(leer(...columnas, suelto)).toBe([...leido, suelto[0]].join("\n"));
  }
});

test("lo que una página pinta detrás de su sitio se lee donde está", () => {
  const frase = "Se centra en su renglón, que es lo normal, y si no";
  const sigue = "se quiere así se dice en su apartado.";
  const diapositiva: Linea[] = [
    ["• Se vende lo que hace falta", 50, 400],
    ["La compra", 50, 500, 32],
    ["Un recuadro", 200, 300],
  ];
  expect(leer(...diapositiva)).toBe("La compra\n• Se vende lo que hace falta\nUn recuadro");
  // Un Mac puede pintarlos todos al final.
  const deMac: Linea[] = [
    ["Una frase de la primera parte.", 50, 400],
    ["Otra de la segunda.", 50, 300],
    ["Primera parte", 50, 420, 14],
    ["Segunda parte", 50, 320, 14],
  ];
  expect(leer(...deMac)).toBe("Primera parte\nUna frase de la primera parte.\nSegunda parte\nOtra de la segunda.");
  // Una cita al margen, en letra grande, no se reparte entre los renglones que tiene al lado.
  const cita: Linea[] = [
    ["El servicio ya tiene un millón", 200, 400],
    ["de usuarios en toda la región.", 200, 383],
    ["«Crece cada", 50, 398, 14],
    ["semana»", 50, 380, 14],
  ];
  expect(leer(...cita)).toBe(cita.map(([texto]) => texto).join("\n"));
  const web: Linea[] = [
    ["Los permisos", 50, 400, 16],
    ["Cada archivo tiene los suyos.", 50, 380],
    ["El manual", 50, 500, 22],
    ["31/12/2026", 20, 600, 8],
  ];
  expect(leer(...web)).toBe("El manual\nLos permisos\nCada archivo tiene los suyos.\n31/12/2026");
  // Con lo que lleva debajo, y aunque la dirección de quien hizo la hoja empiece a su derecha una pizca más arriba.
  const condiciones: Linea[] = [
    ["www.orvela.es", 300, 502],
    ["Cada venta tiene las suyas.", 50, 400],
    ["Condiciones", 50, 500, 20],
    ["para las ventas en tienda", 50, 484, 12],
    ["Enero", 50, 20, 6],
  ];
  expect(leer(...condiciones)).toBe(
    "Condiciones\npara las ventas en tienda\nwww.orvela.es\nCada venta tiene las suyas.\nEnero",
  );
  // Word pinta el pie antes que nada, y no va entre un título y lo suyo.
  const conPie: Linea[] = [
    ["Curso 2026", 50, 20, 6],
    ["Los permisos", 50, 700, 20],
    ["Cada archivo tiene los suyos.", 50, 600],
  ];
  expect(leer(...conPie)).toBe("Los permisos\nCada archivo tiene los suyos.\nCurso 2026");
  // En una página girada, el segundo renglón de un pie que queda de lado no es su título.
  const deLado: Linea[] = [
    ["Capítulo 2", 700, 60],
    ["Figura 1: lo que sube el precio de la vivienda en cada", 160, 70],
    ["una de las provincias.", 150, 170],
  ];
  const leidasDeLado = enOrden(lineasDe(deLado).map((linea, i) => (i > 0 ? { ...linea, fin: linea.x + 6 } : linea)));
  expect(leidasDeLado.map(({ texto }) => texto)).toEqual(deLado.map(([texto]) => texto));
  // Una columna que empieza más arriba que la otra no es un título.
  const columnas: Linea[] = [
    ["Primera columna", 50, 400],
    ["Segunda columna", 300, 500],
    ["que sigue", 300, 488],
    ["El pie", 50, 20],
  ];
  expect(leer(...columnas)).toBe("Primera columna\nSegunda columna\nque sigue\nEl pie");
  const alMargen: Linea[] = [
    ["Antes va otra cosa.", 100, 512],
    [frase, 100, 500],
    ["centrado", 40, 500],
    ["centro", 40, 488],
    [sigue, 100, 488],
  ];
  expect(leer(...alMargen)).toBe(`Antes va otra cosa.\ncentrado\ncentro\n${frase}\n${sigue}`);
  // También si se pinta detrás de todo su párrafo.
  const [antes, primero, , , segundo] = alMargen as [Linea, Linea, Linea, Linea, Linea];
  expect(leer(antes, primero, segundo, ["centrado", 40, 500])).toBe(`${antes[0]}\ncentrado\n${frase}\n${sigue}`);
  // El de una orden, aunque a su lado sólo esté cómo se escribe.
  const orden: Linea[] = [["\\foo{código}", 100, 516, 9], primero, segundo, ["\\foo", 40, 516, 9]];
  const leidas = enOrden(lineasDe(orden).map((linea) => (linea.tam === 9 ? { ...linea, paso: 5 } : linea)));
  expect(leidas.map(({ texto }) => texto)).toEqual(["\\foo", "\\foo{código}", frase, sigue]);
  // Y no es del programa que tiene encima, ni hace una tabla con su explicación.
  const programa: Linea = ["orden --todo y otras cosas que caben", 100, 530];
  const nombres: Linea[] = [programa, ["\\foo", 60, 500], primero, segundo, [frase, 100, 460], ["\\otra", 55, 460]];
  const conNombres = enOrden(lineasDe(nombres).map((una, i) => ([0, 1, 5].includes(i) ? { ...una, paso: 5 } : una)));
  expect(conNombres.map(({ texto, paso }) => [texto, paso])).toEqual([
    [programa[0], 5],
    ...["\\foo", frase, sigue, "\\otra", frase].map((texto) => [texto, null]),
  ]);
  // Con rayas, cada uno está en su celda, y no se mueve de ella.
  const enCeldas = lineasDe(nombres).map((una, i) => ({ ...una, celda: -1 - i, paso: i === 1 || i === 5 ? 5 : null }));
  expect(enOrden(enCeldas).filter(({ paso }) => paso === 5)).toHaveLength(2);
  // Si sólo dos acaban a la vez, es por casualidad, y son una tabla.
  const tabla = ["abs", "plot", "comment", "is", "print"].flatMap((nombre, i): Linea[] => [
    [nombre, i === 1 ? 45 : 50, 500 - 12 * i],
    [frase, 130, 500 - 12 * i],
  ]);
  const enTabla = lineasDe(tabla).map((una, i) => (i % 2 === 0 ? { ...una, paso: 5 } : una));
  expect(enOrden(enTabla).map(({ y }) => y)).toEqual(tabla.map(([, , y]) => y));
  const opciones: Linea[] = [
    ["Negro", 100, 500],
    ["A", 88, 499.4, 14],
    ["Blanco", 100, 470],
    ["B", 88, 469.4, 14],
  ];
  expect(leer(...opciones)).toBe("A | Negro\nB | Blanco");
});

test("los números del eje de una gráfica se leen seguidos, y los de una lista o las respuestas de un test no", () => {
  const eje = ["0.0", "0.5", "1.0", "1.5"].map((numero, i): Linea => [numero, 50, 400 + 30 * i]);
  expect(leer(...eje, ["Densidad", 50, 380])).toBe("0.0 0.5 1.0 1.5\nDensidad");
  const edades = ["12", "30", "15"].map((numero, i): Linea => [numero, 50, 500 - 12 * i]);
  expect(leer(...edades)).toBe("12\n30\n15");
  const respuestas = ["0", "1", "2", "3"].map((numero, i): Linea => [numero, 50, 500 - 16 * i]);
  expect(leer(["¿Cuánto vale?", 40, 524], ...respuestas)).toBe("¿Cuánto vale?\n0\n1\n2\n3");
  expect(leer(["Grupo", 50, 524], ...respuestas)).toBe("Grupo\n0 1 2 3");
});

test("una figura arriba de la segunda columna no parte la frase que sigue debajo de ella", () => {
  const columnas: Linea[] = [
    ["Cada célula hija recibe una copia de los cro-", 50, 100],
    ["Núcleo", 320, 700, 8],
    ["Figura 2. Las fases de la mitosis, según se ven", 320, 650],
    ["al microscopio.", 320, 638],
    ["mosomas de la madre, igual que la otra.", 320, 600],
    ["Otro párrafo.", 320, 570],
  ];
  const [aMedias, nucleo, pie, microscopio, sigue, otro] = columnas.map(([texto]) => texto);
  expect(leer(...columnas).split("\n")).toEqual([aMedias, sigue, nucleo, pie, microscopio, otro]);
  // Los renglones llenos de nombres de un menú van en letra menor, y no son notas ni siguen a otro como ellos.
  const menus: Linea[] = [
    ["Pulsa en Archivo / Guardar como / Imagen y", 50, 112, 8],
    ["mira lo que sale en la otra ventana del menú.", 50, 100],
    columnas[2]!,
    ["en Sistema / Preferencias / Menús / Barras", 320, 600, 8],
  ];
  const conTexto = lineasDe(menus).map((una) => ({
    ...una,
    piezas: [{ ...una, tam: 10, fija: false, negrita: false }],
  }));
  expect(enOrden(conTexto).map(({ texto }) => texto)).toEqual(menus.map(([texto]) => texto));
  // Sin pie no se sabe si es de una figura.
  const sinPie = columnas.filter(([texto]) => texto !== pie);
  expect(leer(...sinPie).split("\n")).toEqual([aMedias, nucleo, microscopio, sigue, otro]);
  // Las notas al pie de la primera columna tampoco la parten.
  const notas = [["[1] La del núcleo.", 60, 80, 8] as const, ["[2] Se ve al microscopio.", 60, 70, 8] as const];
  expect(leer(columnas[0]!, ...notas, ...columnas.slice(4)).split("\n")).toEqual([
    aMedias,
    sigue,
    ...notas.map(([nota]) => nota),
    otro,
  ]);
  // Ni van entre «Fases:» y su lista.
  const fases = ["• La profase, en la que se ven los cromosomas.", "• La metafase, en la que se ponen en fila."];
  const lista = fases.map((fase, i) => [fase, 320, 700 - 30 * i] as const);
  expect(leer(["Fases:", 50, 100], ...notas, ...lista).split("\n")).toEqual([
    "Fases:",
    ...fases,
    ...notas.map(([nota]) => nota),
  ]);
});

test("los nombres del margen van cada uno con lo que lo explica, y el que no cabe en su renglón no corta una frase", () => {
  const nombres = (...lineas: readonly Linea[]) =>
    enOrden(lineasDe(lineas).map((linea) => (linea.fin === 140 ? { ...linea, paso: 5 } : linea))).map(
      (una) => una.texto,
    );
  const ultima = "Lo que va detrás de ellos se escribe en el renglón de debajo.";
  const explicados: Linea[] = [
    ["Lleva dos números", 150, 700],
    ["uno", 125, 700],
    ["Lleva otros dos números", 150, 688],
    ["otro", 120, 688],
    ["No lleva nada", 150, 676],
    ["nada", 120, 676],
    [ultima, 150, 646],
  ];
  expect(nombres(...explicados)).toEqual([
    "uno",
    "Lleva dos números",
    "otro Lleva otros dos números",
    "nada No lleva nada",
    ultima,
  ]);
  const frase = [
    "Con ellas se guarda cada dato en un fichero que se llama como",
    "él, y se puede abrir y leer cuando haga falta, si se quiere",
    "mirarlo.",
  ] as const;
  const bajados: Linea[] = [
    [frase[0], 150, 700],
    ["guardar", 105, 700],
    ["abrir", 115, 688],
    [frase[1], 150, 688],
    ["leer", 120, 676],
    [frase[2], 150, 676],
  ];
  expect(nombres(...bajados)).toEqual(["guardar", "abrir", "leer", ...frase]);
});

test("en un impreso, el rótulo del margen va delante de su renglón numerado, y no se lleva el número del siguiente", () => {
  const renglones = ["Lo que se ha pagado de más este año", "Lo que se quiere recibir en la cuenta"].flatMap(
    (texto, i) => [
      ...lineasDe([[`${73 + i}`, 90, 500 - 12 * i]]),
      ...lineasDe([
        [texto, 110, 500 - 12 * i],
        [`${73 + i}`, 400, 500 - 12 * i],
      ]).map((linea) => ({ ...linea, alLado: true })),
    ],
  );
  const rotulo = lineasDe([["Devolución", 30, 500]])[0]!;
  const leidos = enOrden(renglones.toSpliced(3, 0, rotulo)).map(({ texto }) => texto);
  expect(leidos).toEqual([rotulo, ...renglones].map(({ texto }) => texto));
});

test("una nota al margen se lee detrás de su párrafo", () => {
  const nota = "R. Durbin, 1998";
  const frase = "Este libro cuenta la teoría que hay"; // hasta la x 225
  const parrafo: Linea[] = [
    [frase, 50, 500],
    [nota, 300, 500, 8],
    ["detrás de los perfiles.", 50, 488],
    ["Otro párrafo.", 50, 460],
  ];
  expect(leer(...parrafo)).toBe([frase, "detrás de los perfiles.", nota, "Otro párrafo."].join("\n"));
  // La frase que sigue en otra página la lleva encima de su párrafo.
  const aMedias = "detrás de los perfiles y de las pala-";
  const alFinal: Linea[] = [["Va antes.", 50, 540], ...parrafo.slice(0, 2), [aMedias, 50, 488]];
  expect(leer(...alFinal)).toBe(["Va antes.", nota, frase, aMedias].join("\n"));
  expect(leer([frase, 50, 500], ["10", 300, 500, 8], ["y más.", 50, 488])).toBe(`${frase}\n10\ny más.`);
  // Al izquierdo, el nombre de lo que se explica a su lado se queda con él.
  const aLaIzquierda = (...suyos: string[]): Linea[] => [
    [frase, 150, 500],
    ...suyos.map((texto, i): Linea => [texto, 20, 494 - 9 * i, 8]),
    ["detrás de los perfiles.", 150, 488],
  ];
  expect(leer(...aLaIzquierda("¿Hace falta", "esta cita?"))).toBe(
    [frase, "detrás de los perfiles.", "¿Hace falta esta cita?"].join("\n"),
  );
  expect(leer(...aLaIzquierda("Tabla 1, de L. Mori,", "«Tablas de LaTeX y", "sus notas».")).split("\n")).toHaveLength(
    3,
  );
  expect(leer(...aLaIzquierda("a5paper"))).toBe([frase, "a5paper", "detrás de los perfiles."].join("\n"));
  // En la letra del texto, si él no sigue más abajo de donde ella acaba; si no, son las celdas de una fila.
  const enSuLetra = (siguiente: Linea): Linea[] => [
    [frase, 50, 500],
    ["[2]", 300, 500],
    ["de eso", 300, 488],
    ["se habla", 300, 476],
    siguiente,
  ];
  const sigue = "detrás de los perfiles.";
  expect(leer(...enSuLetra([sigue, 50, 488]))).toBe([frase, sigue, "[2] de eso se habla"].join("\n"));
  const acabaAlLado = enSuLetra([sigue, 50, 488]).toSpliced(3, 1);
  expect(leer(...acabaAlLado)).toBe([frase, sigue, "[2] de eso"].join("\n"));
  expect(leer(...enSuLetra([sigue, 50, 464]))).toBe([frase, "[2]", "de eso", "se habla", sigue].join("\n"));
  // Y un término de dos renglones, a la izquierda de lo que lo define, empieza a la vez que ello.
  const glosario: Linea[] = [
    [frase, 150, 500],
    ["Crimen de", 50, 488],
    ["guerra", 50, 476],
    ["El que se comete en una guerra.", 150, 488],
  ];
  expect(leer(...glosario)).toBe(glosario.map(([texto]) => texto).join("\n"));
  // También al lado de un punto corto, si ella es una frase.
  const deUnPunto: Linea[] = [
    ["• inelástica", 50, 500],
    ["La sal y el pan, que hay que comprar", 300, 500, 8],
    [frase, 50, 480],
  ];
  expect(leer(...deUnPunto)).toBe(deUnPunto.map(([texto]) => texto).join("\n"));
  expect(enOrden(lineasDe(deUnPunto))[1]!.alLado).toBe(false);
  // En una diapositiva con poco más que un programa, su último renglón puede empezar donde acaba el título.
  const programa = lineasDe([
    [frase, 50, 500],
    ["suma total = sumar total", 60, 470, 8],
    ["(mitad izquierda)", 230, 458, 8],
    ["donde mitad = 2", 60, 446, 8],
  ]).map((linea, i) => (i === 0 ? linea : { ...linea, paso: 5 }));
  expect(enOrden(programa)).toEqual(programa);
  // Justificada en tan poco ancho, sus palabras pueden quedar muy separadas.
  const enHuecos = lineasDe([
    [frase, 50, 500],
    ["Repasar", 300, 500, 8],
    ["para el", 370, 500, 8],
    ["examen", 300, 490, 8],
    ["y más.", 50, 488],
  ]).map((linea, i) => ({ ...linea, alLado: i === 1 || i === 2 }));
  expect(enOrden(enHuecos).map(({ texto }) => texto)).toEqual([frase, "y más.", "Repasar para el examen"]);
  // Debajo de la nota, una tabla al margen se queda donde está.
  const conTabla = [...parrafo.slice(0, 2), ["Sal", 300, 470, 8] as const, ...parrafo.slice(2)];
  expect(leer(...conTabla)).toBe([frase, nota, "Sal", "detrás de los perfiles.", "Otro párrafo."].join("\n"));
  // Lo que sigue a un renglón en la última columna de una chuleta, en letra menor, está debajo de él y no a su lado.
  const chuleta: Linea[] = [
    [frase, 50, 500],
    [frase, 50, 488],
    ["\\usepackage[spanish]{babel} % va la primera", 300, 520, 8],
    ["\\begin{document}", 300, 510, 8],
    ["\\maketitle", 300, 500, 8],
    ["Pie", 50, 40],
  ];
  expect(leer(...chuleta)).toBe(chuleta.map(([texto]) => texto).join("\n"));
  // Al pie de la página no cabe al lado de quien la llama, y empieza más arriba.
  const subida: Linea[] = [
    ["Otro renglón de la misma página, arriba", 50, 524],
    [`${frase}[1]`, 50, 500],
  ];
  const alPie = [...subida, ["[1] R. Durbin, 1998", 300, 520, 8] as const, ["de los perfiles.", 50, 488] as const];
  expect(
    leer(...alPie)
      .split("\n")
      .at(-1),
  ).toBe("[1] R. Durbin, 1998");
  const [una, otra] = ["[2] Se pueden pedir ahí.", "[1] Análisis de se"];
  const conDos: Linea[] = [
    ["El libro[1] explica lo que hay detrás", 50, 500],
    [otra! + "-", 300, 500, 8],
    ["cuencias, 1998", 300, 490, 8],
    ["de los perfiles.", 50, 486],
    ["El código es público, y los cambios[2]", 62, 472],
    [una!, 300, 472, 8],
    ["se hacen cada mes.", 50, 458],
  ];
  const [primera, , , segunda, tercera, , cuarta] = conDos.map(([texto]) => texto);
  const enOrdenDeLeer = [primera, segunda, `${otra}\u00adcuencias, 1998`, tercera, cuarta, una];
  expect(leer(...conDos)).toBe(enOrdenDeLeer.join("\n"));
});

test("una tabla escrita por columnas se lee por filas, y un concepto de dos renglones lleva su cifra", () => {
  const conceptos: Linea[] = [
    ["Ingresos", 50, 500],
    ["Impuestos", 50, 488],
    ["Neto", 50, 476],
    ["Ayuda por hijos", 50, 452],
    ["(nueve meses)", 50, 440],
  ];
  const cifras: Linea[] = [
    ["€", 200, 512],
    ["43.000", 200, 500],
    ["9.040", 200, 488],
    ["33.960", 200, 476],
    ["€", 300, 512],
    ["43.000", 300, 500],
    ["8.600", 300, 488],
    ["34.400", 300, 476],
    ["180", 300, 440],
  ];
  expect(leer(...conceptos, ...cifras, ["Otra cosa", 50, 400])).toBe(
    [
      "€ | €",
      "Ingresos | 43.000 | 43.000",
      "Impuestos | 9.040 | 8.600",
      "Neto | 33.960 | 34.400",
      "Ayuda por hijos (nueve meses) | 180",
      "Otra cosa",
    ].join("\n"),
  );
  // Las cifras de otra lista no son las de esos conceptos.
  const ajenas = cifras.map(([texto, x, y]): Linea => [texto, x, y + 5]);
  expect(leer(...conceptos, ...ajenas)).toMatch(/^Ingresos\nImpuestos\n/);
});

test("un marcador no es el principio de una frase que está más arriba de donde lleva, ni «(2)» el de «(2.10)»", () => {
  expect(estaEscrito({ titulo: "(2)", nivel: 1 }, lineasDe([["(2.10)", 350, 400]]))).toBe(false);
  const lineas = lineasDe([["misión de la revista es publicar", 50, 400]]);
  expect(estaEscrito({ titulo: "2. Misión", nivel: 1, sitio: { x: 50, y: 120 } }, lineas)).toBe(false);
  expect(estaEscrito({ titulo: "2. Misión", nivel: 1, sitio: { x: 50, y: 410 } }, lineas)).toBe(true);
});

test("en una página escaneada, las claves de una tabla van con lo que significan, y un índice en dos columnas, como está", () => {
  const claves: Linea[] = [
    ["Letras", 50, 500],
    ["iniciales", 50, 488],
    ["pip", 50, 470],
    ["mach", 50, 440],
  ];
  const textos: Linea[] = [
    ["Propiedad", 120, 502],
    ["Presión del", 120, 466],
    ["depósito", 120, 454],
    ["Número de Mach", 120, 437],
    ["Debajo sigue el texto.", 50, 400],
  ];
  const escanear = (...lineas: Linea[]) =>
    enOrden(lineasDe(lineas), true).map(({ texto, alLado }) => (alLado ? `| ${texto}` : texto));
  expect(escanear(...claves, ...textos)).toEqual([
    "Letras iniciales",
    "| Propiedad",
    "pip",
    "| Presión del depósito",
    "mach",
    "| Número de Mach",
    "Debajo sigue el texto.",
  ]);
  const indice = [50, 120].flatMap((x) => [0, 1, 2, 3].map((i): Linea => [`Especie ${x + i}`, x, 500 - 12 * i]));
  expect(escanear(...indice)).toEqual(indice.map(([texto]) => texto));
});

test("la letra de una respuesta que se pinta detrás de ella va delante", () => {
  expect(leer(["El cerebelo", 80, 100], ["A)", 60, 100], ["Regula el equilibrio", 50, 80])).toBe(
    "A) El cerebelo\nRegula el equilibrio",
  );
});

test("las notas que se pintan antes que su página van con quien las llama, y las órdenes de un ejemplo al margen, cada una en su renglón", () => {
  const frase = "Los datos los dan en la otra página"; // hasta la x 225
  const texto: Linea[] = [0, 1, 2, 3].map((i) => [`${frase}${i === 2 ? "[1]" : ""}`, 50, 600 - 12 * i]);
  const notas: Linea[] = [
    ["[1] Son los de", 300, 560, 8],
    ["antes.", 300, 551, 8],
  ];
  const [cabecera, otro]: Linea[] = [
    ["2 Los datos", 50, 640],
    ["Otro párrafo.", 50, 500],
  ];
  const seguidos = [cabecera, ...texto, ["[1] Son los de antes."], otro].map((una) => una![0]);
  expect(leer(cabecera!, ...notas, ...texto, otro!)).toBe(seguidos.join("\n"));
  // Si ya van detrás de todo el texto, ninguna se repite.
  const alFinal = [texto[2]!, ...notas];
  expect(leer(...alFinal)).toBe(alFinal.map(([una]) => una).join("\n"));
  // El pie de una tabla, en la letra del texto y al margen, no dice hasta dónde llega él.
  const pie: Linea = ["Tabla 1: Todos los datos que se dan", 300, 400];
  const ordenes: Linea[] = ["> cd datos", "> make", "> su"].map((orden, i) => [orden, 300, 564 - 9 * i, 8]);
  const conOrdenes = [...texto, ...ordenes, otro!, pie];
  expect(leer(...conOrdenes)).toBe(conOrdenes.map(([una]) => una).join("\n"));
  // Una frase en una columna muy estrecha es una sola.
  const renglones: Linea[] = ["Son los", "de la otra", "página"].map((una, i) => [una, 300, 564 - 9 * i, 8]);
  const conFrase = [...texto.map(([una]) => una), "Son los de la otra página", otro![0], pie[0]];
  expect(leer(...texto, ...renglones, otro!, pie)).toBe(conFrase.join("\n"));
  const conNota = [...texto.slice(0, 1), ["Son los", 300, 600, 8] as const, ...texto.slice(1), otro!, pie];
  expect(leer(...conNota)).toBe([...texto.map(([una]) => una), "Son los", otro![0], pie[0]].join("\n"));
});

test("lo que vale una pregunta, en el margen de su primer renglón, se lee al final de ella", () => {
  const examen = lineasDe([
    ["3. Clasifica los números en enteros, racionales, o", 50, 500],
    ["(1 punto)", 400, 500],
    ["reales.", 65, 488],
    ["(a) Define la variable. ¿De qué tipo es?", 70, 476],
    ["[2,5 ptos.]", 400, 476],
    ["¿Tiene sentido agruparla?", 85, 464],
    ["(b) Dibuja su gráfica", 70, 452],
    ["(figura 1)", 400, 452],
    ["(c) Calcula su media", 70, 440],
    ["[1 1/2]", 400, 440],
    ["(ii) Deduce su rango", 70, 434],
    ["[3]", 400, 434],
    ["(2 p.)", 20, 428],
    ["4. Resuelve:", 400, 428],
    ["3 p", 20, 416],
    ["(iv) Comprueba:", 400, 416],
  ]).map((linea) => ({ ...linea, alLado: linea.x === 400 }));
  expect(enOrden(examen).map(({ texto }) => texto)).toEqual([
    "3. Clasifica los números en enteros, racionales, o",
    "reales. (1 punto)",
    "(a) Define la variable. ¿De qué tipo es?",
    "¿Tiene sentido agruparla? [2,5 ptos.]",
    "(b) Dibuja su gráfica",
    "(figura 1)",
    "(c) Calcula su media [1 1/2]",
    "(ii) Deduce su rango [3]",
    "4. (2 p.) Resuelve:",
    "(iv) 3 p Comprueba:",
  ]);
});

test("en una diapositiva, cada rótulo se lee con la lista que tiene debajo, aunque se pinten los dos antes", () => {
  const rotulos = lineasDe([
    ["Mitosis", 50, 100],
    ["Meiosis", 300, 100],
  ]).map((linea, i) => ({ ...linea, alLado: i > 0 }));
  const listas = lineasDe([
    ["• dos células", 50, 80],
    ["• iguales", 50, 68],
    ["• cuatro células", 300, 80],
    ["• distintas", 300, 68],
  ]);
  const leidas = enOrden([...rotulos, ...listas]).map(({ texto }) => texto);
  expect(leidas).toEqual(["Mitosis", "• dos células", "• iguales", "Meiosis", "• cuatro células", "• distintas"]);
});

test("el título de lo que va debajo de dos columnas no parte la frase que pasa de una a otra", () => {
  const izquierda: Linea[] = [
    ["Para cambiar una nota se busca su", 50, 512],
    ["compás, que está donde se escribió,", 50, 500],
  ];
  const titulo: Linea = ["Más ventajas", 50, 478];
  const derecha: Linea[] = [
    ["y entonces se vuelve a tocar.", 300, 512],
    ["Lo demás se queda como estaba.", 300, 500],
  ];
  const debajo: Linea = ["Se aprende en una tarde, porque todo lo que hace se explica en su pantalla.", 50, 466];
  const escritas = (...lineas: readonly Linea[]) => lineas.map(([texto]) => texto).join("\n");
  expect(leer(...izquierda, titulo, ...derecha, debajo)).toBe(escritas(...izquierda, ...derecha, titulo, debajo));
  // El de un apartado de la columna izquierda se queda en ella.
  const suyo: Linea = ["Se aprende en una tarde.", 50, 466];
  expect(leer(...izquierda, titulo, ...derecha, suyo)).toBe(escritas(...izquierda, titulo, ...derecha, suyo));
  // Ni lo que va al margen de un programa se mete entre sus dos primeros renglones.
  const programa: Linea[] = [
    ["</grammar>", 66, 512],
    ["RNC", 50, 478],
    ["default = uno", 66, 490],
    ["include dos", 66, 466],
  ];
  expect(leer(...programa)).toBe(escritas(...programa));
});

test("la fecha que una página web lleva flotando a la derecha de cada título, y pinta antes que el texto, se lee a su lado", () => {
  const curriculum: Linea[] = [
    ["2024 – hoy", 400, 500],
    ["2020 – 2023", 400, 450],
    ["Ana Gil", 50, 600, 16],
    ["Profesora de Química", 50, 500],
    ["Da clase a tres grupos.", 50, 488],
    ["Ayudante de laboratorio", 50, 450],
  ];
  expect(leer(...curriculum)).toBe(
    "Ana Gil\nProfesora de Química 2024 – hoy\nDa clase a tres grupos.\nAyudante de laboratorio 2020 – 2023",
  );
  // El menú que unas diapositivas llevan a ese lado, en letra muy pequeña, no es de ningún renglón.
  const conMenu = curriculum.map((linea, i): Linea => (i < 2 ? [linea[0], linea[1], linea[2], 5] : linea));
  expect(leer(...conMenu)).toContain("Profesora de Química\n");
  // Una columna, aunque sus renglones caigan a la altura de los del texto, se lee entera.
  const columna: Linea[] = [
    ["Un recuadro que", 400, 500],
    ["va aparte", 400, 488],
    ["El texto de la página", 50, 500],
    ["que sigue debajo.", 50, 488],
  ];
  expect(leer(...columna)).toBe("Un recuadro que\nva aparte\nEl texto de la página\nque sigue debajo.");
  // Y la lista que lleva un párrafo a su lado, también si va más suelta que él.
  const material: Linea[] = [
    ["• aceite", 400, 500],
    ["• sosa", 400, 476],
    ["Se echa la sosa sobre el aceite colado,", 50, 500],
    ["y se remueve.", 50, 488],
    ["Tarda un mes.", 50, 476],
  ];
  expect(leer(...material)).toBe(material.map(([texto]) => texto).join("\n"));
});

test("en una chuleta, el rótulo de unas órdenes que se pinta detrás de ellas no parece de las siguientes", () => {
  const escritas = lineasDe([
    ["crear uno", 52, 388],
    ["Un proyecto nuevo", 50, 400],
    ["entrar en él", 52, 348],
    ["añadir todo", 52, 338],
    ["Uno que ya está hecho", 50, 370],
    ["en otro sitio", 50, 359],
  ]);
  const deOrdenes = new Set([0, 2, 3]);
  const lineas = escritas.map((linea, i) => ({
    ...linea,
    paso: deOrdenes.has(i) ? 5 : null,
    enNegrita: !deOrdenes.has(i),
  }));
  expect(enOrden(lineas).map(({ texto }) => texto)).toEqual([
    "Un proyecto nuevo",
    "crear uno",
    "Uno que ya está hecho",
    "en otro sitio",
    "entrar en él",
    "añadir todo",
  ]);
});

test("la nota al margen de un título va debajo de él, y no en medio ni en una tabla", () => {
  const frase = "Este texto llega de lado a lado de la página, y sigue en otro renglón.";
  const apartados = ["1. Los mares", "2. Los ríos"].flatMap((titulo, i) => [
    renglonEn(titulo, 50, 200 - 100 * i, 16),
    { ...renglonEn("aguas", 420, 200 - 100 * i, 8), alLado: true },
    ...[0, 1, 2].map((j) => renglonEn(frase, 50, 170 - 100 * i - 12 * j)),
  ]);
  const [titulo, nota, texto] = enOrden(apartados);
  expect([titulo, nota, texto].map((una) => una!.texto)).toEqual(["1. Los mares", "aguas", frase]);
  expect(nota!.alLado).toBe(false);
  // Lo que va al lado de lo que sigue a un título no lo acompaña a él.
  const [primero, , ...resto] = apartados;
  const orden = [renglonEn("suma", 50, 185), { ...renglonEn("(orden)", 420, 185, 8), alLado: true }];
  expect(enOrden([primero!, ...orden, ...resto])[2]!.alLado).toBe(true);
});
