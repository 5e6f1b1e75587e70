import { ErrorDeUso } from "../../../comun/errores.ts";
import { contarFormulasPerdidas, sinParentesisSeguidos, tieneHuecos } from "../formulasPerdidas.ts";
import type { ResultadoDeExtraccion } from "../resultado.ts";
import { escribirPaginas } from "./escribirPaginas.ts";
import { esIlegible, GARABATOS, sonGarabatos } from "./garabatos.ts";
import type { DocumentoLeido } from "./documento.ts";
import type { PaginaLeida } from "./lectorDePaginas.ts";
import { formulasDibujadas, paginasDeImagen } from "./dibujos/imagenes.ts";
import type { LineaDePdf } from "./renglones/linea.ts";
import { masFrecuente } from "./renglones/masFrecuente.ts";
import { estaDesordenada, hayFormulasDudosas, estaMalReconocida } from "./pagina/dudas.ts";
import {
  claveDeTitulo,
  conHermanosIguales,
  conLosDeDentro,
  conLosPrimeros,
  conSuPagina,
  numerosDe,
  titulosDeDiapositiva,
} from "./pagina/marcadores.ts";
import { conLosSinNumero } from "./pagina/titulosCallados.ts";
import { ponerNotas } from "./pagina/ponerNotas.ts";
import { tamanosDeTitulo } from "./pagina/tamanosDeTitulo.ts";
import { sitioDe } from "./pagina/deCadaPagina.ts";

/** Con menos letras, una página no lleva texto que leer. */
export const SIN_TEXTO = 20;

export function textoEscaneado(paginas: readonly PaginaLeida[], texto: string): ResultadoDeExtraccion {
  let desde = 0;
  const indice = paginas.map(({ plano }, i) => {
    const entrada = { pagina: i + 1, desde };
    desde += plano.length + 2;
    return entrada;
  });
  const deDonde = paginas.length === 1 ? "su única página leída" : `sus ${paginas.length} páginas leídas`;
  const cuanto = texto.length === 1 ? "ha salido un carácter" : `han salido ${texto.length} caracteres`;
  return {
    texto,
    metadatos: {
      escaneado: true,
      indice_paginas: indice,
      estructura: { formato: "texto", titulos: 0, listas: 0, tablas: 0, titulos_de: "ninguno" },
      nota_de_lectura:
        `Este PDF son imágenes, no texto: de ${deDonde} ${cuanto} en total. ` +
        "ORVELA no puede buscar dentro de él ni sacarle apuntes, y volver a intentarlo daría lo mismo. " +
        "Si necesitas lo que pone, pásale el reconocimiento de texto con otro programa y sube el resultado.",
    },
  };
}

/** Lo que pinta una página vacía de un libro, si es que pinta algo. */
const TRAZOS_DE_UNA_EN_BLANCO = 30;
const IMAGEN_PEQUENA = 10_000;

/** No tiene nada más que leer: ni una imagen con texto ni letras dibujadas. */
const estaEnBlanco = ({ dibujado: { trazos, imagenes } }: PaginaLeida) =>
  trazos < TRAZOS_DE_UNA_EN_BLANCO && imagenes.every(({ ancho, alto }) => ancho * alto <= IMAGEN_PEQUENA);

type Marcadores = DocumentoLeido["marcadores"];

/**
 * LaTeX sólo pone en el índice los apartados numerados: si es uno solo, los demás títulos se conocen por su letra, y seguro que
 * los hay si es el «0.1», que va dentro de otro.
 */
function indiceQueVale(marcadores: Marcadores, lineas: readonly (readonly LineaDePdf[])[], cuerpo: number): Marcadores {
  const [[pagina = 0, [unico] = []] = [], ...demas] = marcadores ?? [];
  if (!unico || demas.length > 0 || marcadores!.get(pagina)!.length > 1) return marcadores;
  const tamanos = tamanosDeTitulo(lineas.flat(), cuerpo);
  const titulos = new Set(lineas.flat().flatMap(({ tam, texto }) => (tamanos.has(tam) ? [texto] : [])));
  const vaDentroDeOtro = numerosDe(lineas[pagina]!).get(claveDeTitulo(unico.titulo))?.startsWith("0.");
  const faltanOtros = titulos.size > 3 || vaDentroDeOtro;
  return faltanOtros && titulosDeDiapositiva(lineas, cuerpo, 0).size === 0 ? null : marcadores;
}

export function textoConTitulos(entero: DocumentoLeido): ResultadoDeExtraccion {
  const ilegibles = new Set(entero.paginas.flatMap((pagina, i) => (esIlegible(pagina) ? [i + 1] : [])));
  if (ilegibles.size > 0 && ilegibles.size === entero.paginas.length) throw new ErrorDeUso(GARABATOS);
  const paginas = entero.paginas.map((pagina, i) =>
    ilegibles.has(i + 1) ? { ...pagina, lineas: [], rejas: [], sinLetra: 0 } : pagina,
  );
  const lineas = paginas.map((pagina) => pagina.lineas);
  const cuerpo = tamanoDelCuerpo(lineas);
  const marcadores = marcadoresEnSuSitio(entero.marcadores, lineas, cuerpo);
  const { textos, notas, cuenta, loQueSepara, indice } = escribirPaginas({ ...entero, paginas, marcadores }, cuerpo);
  let junto = "";
  const sinNotas = textos.map((escrito, i) => {
    const desde = junto.length;
    if (escrito) junto += escrito + loQueSepara(i);
    return desde;
  });
  const titulos_de = marcadores ? "marcadores" : cuenta.titulos > 0 ? "tamano_de_letra" : "ninguno";
  const { texto, empiezan } = ponerNotas(junto.trimEnd(), sinNotas, notas);
  const dibujadas = formulasDibujadas(paginas.map((pagina) => pagina.imagenesEntreLetras));
  const sinLetra = paginas.map((pagina, i) => pagina.sinLetra + dibujadas[i]!);
  const conHuecos = textos.flatMap((escrito, i) => {
    const suyas = notas.flatMap((nota) => (nota.pagina === i ? [nota.texto] : []));
    return tieneHuecos([escrito, ...suyas].join("\n\n"), sinLetra[i]!) ? [i + 1] : [];
  });
  const sumar = (cuentas: readonly number[]) => cuentas.reduce((suma, una) => suma + una, 0);
  if (sonGarabatos(texto, sumar(paginas.map((pagina) => pagina.sinLetra)))) throw new ErrorDeUso(GARABATOS);
  const perdidas = contarFormulasPerdidas(sinParentesisSeguidos(texto), sumar(sinLetra));
  return {
    texto,
    metadatos: {
      escaneado: false,
      ...loQueNoSeLeeBien(paginas, ilegibles, perdidas, conHuecos),
      indice_paginas: indice(texto, empiezan),
      estructura: { formato: "markdown", ...cuenta, titulos_de },
      ...(titulos_de === "ninguno" &&
        paginas.length > 0 && {
          nota_de_estructura:
            "Este PDF no trae índice ni títulos con letra más grande, así que entra sin capítulos. " +
            "Si es largo, los apuntes se reparten por párrafos.",
        }),
    },
  };
}

/** El índice del documento, con los títulos que le faltan y cada uno en la página en que está escrito. */
function marcadoresEnSuSitio(
  delPdf: Marcadores,
  lineas: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
): Marcadores {
  const indiceSuyo = indiceQueVale(delPdf, lineas, cuerpo);
  const enSuPagina =
    indiceSuyo &&
    conLosDeDentro(conLosPrimeros(conHermanosIguales(conSuPagina(indiceSuyo, lineas), lineas), lineas), lineas);
  const sonDiapositivas = titulosDeDiapositiva(lineas, cuerpo, 0).size > 0;
  return enSuPagina && !sonDiapositivas ? conLosSinNumero(enSuPagina, lineas, cuerpo) : enSuPagina;
}

/** Las páginas que el estudiante hará bien en mirar en el original, y por qué. */
function loQueNoSeLeeBien(
  paginas: readonly PaginaLeida[],
  ilegibles: ReadonlySet<number>,
  perdidas: ReturnType<typeof contarFormulasPerdidas>,
  conHuecos: readonly number[],
) {
  // Las que están en blanco no llevan nada que leer.
  const sinLeer = paginas.flatMap((pagina, i) =>
    ilegibles.has(i + 1) || (pagina.plano.length < SIN_TEXTO && !estaEnBlanco(pagina)) ? [i + 1] : [],
  );
  const malReconocidas = paginas.flatMap((pagina, i) =>
    pagina.dibujado.escaneada && estaMalReconocida(pagina.lineas) ? [i + 1] : [],
  );
  const conTexto = paginas.filter(({ plano }) => plano.length >= SIN_TEXTO);
  const reconocidas = conTexto.filter(({ dibujado }) => dibujado.escaneada).length;
  const dudosas = paginas.flatMap(({ lineas, dibujado, signosGirados }, i) =>
    !ilegibles.has(i + 1) &&
    !malReconocidas.includes(i + 1) &&
    (signosGirados ||
      dibujado.letrasEnBlanco ||
      dibujado.moleculasDudosas ||
      hayFormulasDudosas(lineas, dibujado.rayas)) &&
    !(perdidas.formulas_perdidas && conHuecos.includes(i + 1))
      ? [i + 1]
      : [],
  );
  const desordenadas = paginas.flatMap(({ lineas }, i) => (estaDesordenada(lineas) ? [i + 1] : []));
  const deImagen = paginasDeImagen(paginas).filter((pagina) => !sinLeer.includes(pagina));
  return {
    paginas_sin_leer: sinLeer,
    ...(deImagen.length > 0 && { paginas_de_imagen: deImagen }),
    ...perdidas,
    ...(perdidas.formulas_perdidas && { paginas_con_huecos: conHuecos }),
    ...(malReconocidas.length > 0
      ? { paginas_mal_reconocidas: malReconocidas }
      : reconocidas > 0 && { nota_de_lectura: notaDeReconocido(reconocidas === conTexto.length) }),
    ...(dudosas.length > 0 && { paginas_dudosas: dudosas }),
    ...(desordenadas.length > 0 && { paginas_desordenadas: desordenadas }),
  };
}

/** Lo que otro programa leyó en la imagen de sus páginas y dejó debajo. */
const notaDeReconocido = (todas: boolean): string =>
  `${todas ? "Este PDF está escaneado" : "Este PDF lleva páginas escaneadas"}, y su texto lo reconoció una máquina: ` +
  "puede haber letras cambiadas. Si algo no cuadra, míralo en «Abrir el original».";

/** El de más letras, sin contar lo que está en el mismo sitio de casi todas: en unas diapositivas suma más que el texto. */
function tamanoDelCuerpo(paginas: readonly (readonly LineaDePdf[])[]): number {
  const veces = Map.groupBy(paginas.flat(), sitioDe);
  const caracteres = new Map<number, number>();
  for (const lineas of veces.values()) {
    const { tam, texto } = lineas[0]!;
    const cuentan = lineas.length > Math.max(2, paginas.length / 2) ? 1 : lineas.length;
    caracteres.set(tam, (caracteres.get(tam) ?? 0) + cuentan * texto.length);
  }
  return masFrecuente(caracteres);
}
