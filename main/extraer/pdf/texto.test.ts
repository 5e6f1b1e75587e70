import { expect, test } from "vitest";
import type { DocumentoLeido } from "./documento.ts";
import type { PaginaLeida } from "./lectorDePaginas.ts";
import { situar, type Trozo } from "./pagina/leerDePrueba.ts";
import { textoConTitulos } from "./texto.ts";

/** Una página en la que sólo hay letras. */
function pagina(...trozos: readonly Trozo[]): PaginaLeida {
  const nada = { trazos: 0, letras: [], rayas: [], imagenes: [], escrito: "" };
  const plano = trozos.map(([texto]) => texto).join("\n");
  const dibujado = new Proxy(nada, { get: (suyo, cual) => Reflect.get(suyo, cual) ?? [] });
  const suya = {
    plano,
    dibujado,
    lineas: situar(trozos),
    rejas: [],
    enlaces: [],
    imagenesEntreLetras: [],
    conAlgo: [],
  };
  return { ...suya, sinLetra: 0, signosGirados: false } as unknown as PaginaLeida;
}

test("el primer apartado de unas diapositivas, que puede llevar a su portada, empieza detrás de ella", () => {
  const temas = ["Picos", "Plumas", "Patas", "Huevos", "Nidos", "Cantos"];
  const frase = (i: number): Trozo => [`Lo que se cuenta del tema ${i + 1} cabe en este renglón.`, 50, 150];
  const documento: DocumentoLeido = {
    total: temas.length + 1,
    programa: "",
    paginas: [
      pagina(["La vida de las aves", 50, 200, 20], ["Ana Ruiz", 50, 100]),
      ...temas.map((tema, i) => pagina([tema, 50, 250, 14], frase(i))),
    ],
    marcadores: new Map([
      [0, [{ titulo: "El cuerpo", nivel: 1 }]],
      [4, [{ titulo: "La cría", nivel: 1 }]],
    ]),
  };
  const { texto } = textoConTitulos(documento);
  expect(texto.match(/^#.*$|^Ana.*$/gm)?.slice(0, 4)).toEqual([
    "# La vida de las aves",
    "Ana Ruiz",
    "# El cuerpo",
    "## Picos",
  ]);
});

test("la página que sólo lleva figuras y su número deja su señal entre lo que dicen las otras", () => {
  const frase = (i: number): Trozo => [`Lo que se cuenta en la página ${i} cabe en este renglón.`, 50, 250];
  const numero = (i: number): Trozo => [String(i), 200, 20];
  const figura = { x: 50, y: 60, ancho: 300, alto: 180 };
  const paginas = [1, 2, 3, 4].map((i) =>
    i === 3 ? { ...pagina(numero(i)), conAlgo: [figura] } : pagina(frase(i), numero(i)),
  );
  const { texto } = textoConTitulos({ total: 4, programa: "", paginas, marcadores: null });
  expect(texto).toContain(`${frase(2)[0]}\n\n[imagen]\n\n${frase(4)[0]}`);
});
