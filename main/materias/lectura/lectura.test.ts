import { expect, test } from "vitest";
import { leerBanco } from "./leerBanco.ts";
import { leerCabeceraDePregunta } from "./leerCabecera.ts";
import { leerTemario } from "./leerTemario.ts";
import { partirSolucionYNotas } from "./partirSolucion.ts";
import type { Problema } from "./problemas.ts";
import { preguntasDeLaReferencia, referenciasDelTexto } from "./referencias.ts";

const TEMARIO = `# Biología
- **[OB x.y]** = un libro
## 1. La célula
- **[WP x]** = ya no es de la leyenda
### §1.1 Las partes
> Temario oficial: «La cèl·lula»
**Teoría**
Hay partes.
### Dentro
Sigue.
**Compruébalo.** Mira tu mano.

- *¿Es una
  célula?* No: **millones**.
- ¿Y un pelo → una? → Tampoco.
- ¿Y una uña?

**Vocabulario:** **célula** — *cèl·lula* (f.); tejido
adiposo — *teixit adipós*; suelto
**Lo que cae en el examen** (2 veces): 2024-ORD-2a,
y [2023-ESP-1A-b].
**Errores que penalizan:** Uno.
**Fuentes:** [OB 1.1]
### §1.2 A medias
**Vocabulario:** nada
## 2. Resumen de lo que cae
### §2.1 No se lee
## Sin número
### §3.1 Perdido`;

function leer<T>(lector: (texto: string, problemas: Problema[]) => T, texto: string) {
  const problemas: Problema[] = [];
  const leido = lector(texto, problemas);
  return { ...leido, problemas: problemas.map(({ linea, frase }) => `${linea}: ${frase}`) };
}

test("de un temario se lee cada apartado con sus cinco partes, y lo que falta se dice", () => {
  const { bloques, leyenda, problemas } = leer(leerTemario, TEMARIO);
  expect(leer(leerTemario, TEMARIO.replaceAll("\n", "\r\n"))).toEqual({ bloques, leyenda, problemas });
  expect(leyenda).toEqual([{ clave: "[OB x.y]", que: "un libro" }]);
  expect(bloques.map(({ numero, apartados }) => [numero, apartados.length])).toEqual([[1, 2]]);
  expect(bloques[0]?.apartados[0]).toMatchObject({
    enunciadoOficial: "La cèl·lula",
    teoria: "Hay partes.\n### Dentro\nSigue.",
    comprobacion: {
      entrada: "Mira tu mano.",
      preguntas: [
        { pregunta: "¿Es una célula?", respuesta: "No: **millones**." },
        { pregunta: "¿Y un pelo", respuesta: "una? → Tampoco." },
      ],
    },
    vocabulario: [
      { es: "célula", ca: "cèl·lula" },
      { es: "tejido adiposo", ca: "teixit adipós" },
    ],
    loQueCae: "(2 veces): 2024-ORD-2a,\ny [2023-ESP-1A-b].",
    referencias: ["2024-ORD-2a", "2023-ESP-1A-b"],
  });
  expect(problemas).toEqual([
    "5: §1.1: «Compruébalo» no trae la respuesta de: ¿Y una uña?",
    "24: §1.2: le falta «teoria», «cae», «errores», «fuentes»",
    "24: §1.2: su vocabulario no tiene ningún par que se pueda leer",
    "29: §3.1: está fuera de cualquier bloque",
  ]);
});

const pregunta = (id: string, solucion = "Solución oficial (pág. 2): **c)**") =>
  `**${id}** · §1.1 · **Test** · 1 p\n> ¿Cuál?\n> a) una\n> b) dos\n> c) tres\n> d) cuatro\n${solucion}`;

test("un examen se lee con sus ejercicios y sus preguntas, y la que no encaja se queda fuera", () => {
  const { examenes, preguntas, problemas } = leer(
    leerBanco,
    `### Ejercicio 1 · Suelto (1 p)
## 2024 · Tribunal ordinario (serie 2)
### Ejercicio 1 · Opción A · Comprensión: «El tren» (2,5 p)
Examen: a.pdf
**Texto de lectura** (no se reproduce): Ana Pi, «El tren», *Avui*, 3 de maig de 2019. **Pág. 2** de https://a.cat/b.pdf
Resumen ORVELA: Un viaje.
Lee el texto.
${pregunta("2024-ORD-1A-a")}
${pregunta("2024-ORD-1A-a")}
${pregunta("2024-ORD-1A-b", "")}
${pregunta("2024-ORD-2a")}
### Ejercicio 2 · Otro: El mar (1 p)
**Texto de lectura** (no se reproduce): *Avui*, 2019.
${pregunta("2024-ORD-2a", "Respuesta modelo: la tercera")}`,
  );
  expect(preguntas.map(({ id, letraOficial, opciones }) => [id, letraOficial, opciones?.length])).toEqual([
    ["2024-ORD-1A-a", "c", 4],
    ["2024-ORD-2a", null, undefined],
  ]);
  expect(examenes).toMatchObject([
    {
      serie: "serie 2",
      texto: {
        titulo: "El tren",
        autor: "Ana Pi",
        medio: "Avui",
        fecha: "3 de maig de 2019",
        pagina: 2,
        resumen: "Un viaje.",
      },
      ejercicios: [{ opcion: "A", puntos: 2.5, contexto: "Lee el texto." }, { preguntas: ["2024-ORD-2a"] }],
    },
  ]);
  expect(problemas.map((problema) => problema.replace(/^\d+: /, ""))).toEqual([
    "un ejercicio fuera de un examen: «### Ejercicio 1 · Suelto (1 p)»",
    "2024-ORD-1A-a: está dos veces",
    "2024-ORD-1A-b: no tiene solución oficial",
    "2024-ORD-2a: está dentro de un ejercicio que no es el suyo",
    "2024 ORD: su texto de lectura no dice el autor, el resumen, la página del PDF, la dirección del PDF",
    "2024 ORD: tiene dos textos de lectura",
  ]);
});

test("la cabecera de una pregunta dice de qué es y cuánto vale, o qué tiene mal", () => {
  expect(
    leerCabeceraDePregunta("§7.5 · §7.6 · **Problema** (genealogía) · 2 p · con imagen (págs. 4 y 5, abajo)"),
  ).toEqual({
    secciones: ["7.5", "7.6"],
    tipo: "Problema",
    subtipo: "genealogía",
    puntos: 2,
    termino: null,
    imagen: { pagina: 4, detalle: "págs. 4 y 5, abajo" },
  });
  const malas: [cabecera: string, pega: RegExp][] = [
    ["§1.1 · **Test** · **Otro** · 1 p", /no se entiende \(«\*\*Otro/],
    ["§1.1 · **Test** · 2 p · 1 p", /no se entiende \(«1 p»/],
    ["§1.1 · **Test** · 0 p", /no dice cuánto vale/],
    ["§1.1 · 1 p", /no dice el tipo/],
    ["**Test** · 1 p", /no dice a qué §/],
    ["§1.1 · **Test** · 1 p · con imagen (abajo)", /imagen sin página/],
  ];
  for (const [cabecera, pega] of malas) expect(leerCabeceraDePregunta(cabecera), cabecera).toMatch(pega);
});

test("una nota sigue hasta donde empieza otra cosa, y una referencia nombra las preguntas de su ejercicio", () => {
  const lineas = ["> Di", "- **Nota ORVELA:** ojo", "con esto", "- Un dato", "Solución: sí", "> y más"];
  expect(partirSolucionYNotas(lineas)).toEqual({
    contexto: "- Un dato",
    enunciado: "Di",
    solucion: "Solución: sí\n> y más",
    notas: ["**Nota ORVELA:** ojo\ncon esto"],
  });
  const ids = ["2022-ORD-1A-a", "2022-ORD-1A-b", "2022-ORD-2a", "2022-ORD-2b", "2022-ORD-3"];
  const nombradas = ["2022-ORD-2", "2022-ORD-1A", "2022-ORD-1", "2022-ORD-3"].map((referencia) =>
    preguntasDeLaReferencia(referencia, ids),
  );
  expect(nombradas).toEqual([["2022-ORD-2a", "2022-ORD-2b"], ["2022-ORD-1A-a", "2022-ORD-1A-b"], [], ["2022-ORD-3"]]);
  expect(referenciasDelTexto("2024-ORD-2a, 2024-ORD-2a_b y 2024-ORD-12")).toEqual(["2024-ORD-2a"]);
});
