import { ErrorDeUso } from "../../../comun/errores.ts";
import { contarFormulasPerdidas, sinParentesisSeguidos, tieneHuecos } from "../formulasPerdidas.ts";
import { esDeLista } from "../markdown.ts";
import { pulirTexto, type ResultadoDeExtraccion } from "../resultado.ts";
import type { DocumentoLeido } from "./documento.ts";
import type { PaginaLeida } from "./lectorDePaginas.ts";
import { formulasDibujadas, paginasDeImagen } from "./dibujos/imagenes.ts";
import { imagenesSinLeer } from "./dibujos/imagenesSinLeer.ts";
import type { LineaDePdf } from "./renglones/linea.ts";
import { masFrecuente } from "./renglones/masFrecuente.ts";
import { ponerComillas } from "./signos/comillasDeWord.ts";
import { teclearOrdenes } from "./signos/signosDeOrdenes.ts";
import { llamarALasQueFaltan, quitarLlamadas } from "./renglones/llamadas.ts";
import { llamarConLetra } from "./renglones/llamadasConLetra.ts";
import { apartarFiguras } from "./renglones/figurasEnMedio.ts";
import { juntarPartidas, sigueEnOtra, subirNotas } from "./renglones/entrePaginas.ts";
import { juntarDecimales } from "./renglones/decimalesSueltos.ts";
import { juntarDirecciones } from "./renglones/direcciones.ts";
import { unirLineas } from "./renglones/partidas.ts";
import { guionesDelDocumento } from "./renglones/guiones.ts";
import { interlineaDoble, paginasDeAlLado } from "./renglones/interlineas.ts";
import { quitarLetraDeAdorno } from "./codigo/codigo.ts";
import { conSuInterlinea } from "./codigo/interlinea.ts";
import { juntarProgramas } from "./codigo/entrePaginas.ts";
import { conSuMargen } from "./codigo/sangria.ts";
import { juntarTablas } from "./tablas/otraPagina.ts";
import { coloresPreguntados, destacarPagina, loQueDestacaEn } from "./pagina/destacados.ts";
import { estaDesordenada, hayFormulasDudosas, estaMalReconocida } from "./pagina/dudas.ts";
import {
  claveDeTitulo,
  conHermanosIguales,
  conLosDeDentro,
  conLosPrimeros,
  conSuPagina,
  esDeLaSiguiente,
  estaEscrito,
  type Marcador,
  numerosDe,
  quitarApartados,
  titulosDeDiapositiva,
} from "./pagina/marcadores.ts";
import { conLosSinNumero, dondeEstaLaPortada, tituloDelDocumento } from "./pagina/titulosCallados.ts";
import { indiceDePaginas } from "./pagina/indiceDePaginas.ts";
import type { PaginaEnMarkdown } from "./pagina/bloquesDePagina.ts";
import { quitarEsquemas } from "./pagina/esquemas.ts";
import { apartarNotas, type NotaAlPie } from "./pagina/notasAlPie.ts";
import { paginaPdfAMarkdown } from "./pagina/pagina.ts";
import { ponerNotas } from "./pagina/ponerNotas.ts";
import { tamanosDeTitulo } from "./pagina/tamanosDeTitulo.ts";
import { nivelarPorSuNumero } from "./pagina/nivelesPorNumero.ts";
import { senalarFirmas, senalarTitulo, separarAutores, separarDatos } from "./pagina/portada.ts";
import { quitarRepetidas, sitioDe } from "./pagina/repetidas.ts";
import { devolverImagenes, sinImagenesEnLosBordes, sinLasDeUnDibujo } from "./pagina/sitioDeImagen.ts";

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

/** El de una página que es toda de figuras. */
const esSuNumero = ({ texto }: LineaDePdf): boolean => /^\P{L}{1,8}$/u.test(texto);

/** Lo que dice cada página, en Markdown, y cuántas cosas de cada clase hay en todas. */
function escribirPaginas({ paginas, marcadores: delPdf, programa }: DocumentoLeido, cuerpo: number) {
  const conLlamadas = llamarConLetra(llamarALasQueFaltan(quitarLlamadas(paginas.map((pagina) => pagina.lineas))));
  const escritas = conSuInterlinea(quitarLetraDeAdorno(conLlamadas));
  const { paginas: sinMenu, marcadores } = quitarEsquemas(quitarApartados(escritas, delPdf, cuerpo), delPdf, cuerpo);
  const { sinNotas, notas } = apartarNotas(quitarRepetidas(sinMenu, cuerpo), cuerpo);
  const lineasDe = conSuMargen(juntarPartidas(sinNotas));
  const alPieDe = (i: number) => notas.flatMap(({ pagina, partes }) => (pagina === i ? partes.flat() : []));
  const imagenes = imagenesSinLeer(paginas);
  const conTablas = juntarTablas(
    paginas.map(({ rejas, dibujado }, i) => ({
      lineas: lineasDe[i]!,
      rejas: sinLasDeUnDibujo(rejas, imagenes[i]!, dibujado),
      rayas: dibujado.rayas,
    })),
  );
  const porTamano = marcadores ? new Map<number, number>() : tamanosDeTitulo(lineasDe.flat(), cuerpo);
  const niveles = marcadores ? [...marcadores.values()].flat().map(({ nivel }) => nivel) : porTamano.values();
  const deDiapositiva = titulosDeDiapositiva(lineasDe, cuerpo, Math.max(0, ...niveles));
  const tamanos = new Map([...deDiapositiva, ...porTamano]);
  const esDeDiapositiva =
    deDiapositiva.size > 0 || marcadores !== delPdf || sinMenu.some(({ length }, i) => length < escritas[i]!.length);
  const interlinea = interlineaDoble(lineasDe);
  const enteras = lineasDe.map((lineas, i) => [...lineas, ...alPieDe(i)]);
  const laDeAlLado = paginasDeAlLado(enteras, esDeDiapositiva);
  const conSusGuiones = guionesDelDocumento([lineasDe, ...notas.map(({ partes }) => partes)].flat(2), programa);
  const cuenta = { titulos: 0, listas: 0, tablas: 0 };
  const escritos: string[] = [];
  let suyos: readonly Marcador[] = [];
  let puntosAbiertos: PaginaEnMarkdown["abiertos"] = [];
  const deTodo = marcadores ? tituloDelDocumento(lineasDe, cuerpo, marcadores) : [];
  const conTitulo = dondeEstaLaPortada(lineasDe, cuerpo);
  const enGrande = marcadores !== null || tamanos.size > 0;
  const primera = enGrande ? (conTablas[0]?.lineas ?? []) : senalarTitulo(conTablas.map((una) => una.lineas));
  const portada = esDeDiapositiva ? separarAutores(primera) : separarDatos(primera);
  for (const [i, lineas] of lineasDe.entries()) {
    const propios = [
      ...(i === conTitulo ? deTodo : []),
      ...(marcadores?.get(i) ?? []).map((uno) => ({ ...uno, esDeDiapositiva })),
    ];
    // Los títulos de una diapositiva a medias van con la entera, que puede llevarlos también.
    const estaAMedias = (cual: number) => lineasDe[cual]?.length === 0 && escritas[cual]!.length > 0;
    const nuevos = suyos.filter(({ titulo }) => !estaAMedias(i - 1) || propios.every((otro) => otro.titulo !== titulo));
    suyos = [...nuevos, ...propios];
    const vaEnLaSiguiente = estaAMedias(i) && i < lineasDe.length - 1;
    // El primer apartado de unas diapositivas, que no está escrito en ninguna, puede llevar a su portada, pero empieza detrás.
    const vaTrasLaPortada = (marcador: Marcador) =>
      Boolean(marcador.esDeDiapositiva) &&
      i === conTitulo &&
      deTodo.length > 0 &&
      i < lineasDe.length - 1 &&
      !estaEscrito({ ...marcador, sitio: undefined }, lineas);
    const deLaSiguiente = suyos.filter(
      (marcador) =>
        vaEnLaSiguiente || vaTrasLaPortada(marcador) || esDeLaSiguiente(marcador, lineas, lineasDe[i + 1] ?? []),
    );
    const { markdown, titulos, listas, tablas, abiertos } = paginaPdfAMarkdown(
      i === 0 ? senalarFirmas(portada, lineasDe.slice(1).flat(), tamanos) : conTablas[i]!.lineas,
      tamanos,
      marcadores && suyos.filter((marcador) => !deLaSiguiente.includes(marcador)),
      interlineaDoble([lineas]) || interlinea,
      laDeAlLado(i),
      conTablas[i]!.rejas,
      puntosAbiertos,
      estaAMedias(i) && !escritas[i]!.every(esSuNumero) ? [] : imagenes[i],
      alPieDe(i),
    );
    puntosAbiertos = abiertos;
    suyos = deLaSiguiente.map((marcador) => ({ ...marcador, sitio: undefined }));
    cuenta.titulos += titulos;
    cuenta.listas += listas;
    cuenta.tablas += tablas;
    escritos.push(markdown);
  }
  const sinFiguras = apartarFiguras(lineasDe, nivelarPorSuNumero(escritos));
  const pulir = (escrito: string, i: number) =>
    juntarDirecciones(pulirTexto(juntarDecimales(conSusGuiones(escrito))), paginas[i]!.enlaces);
  const conImagenes = sinFiguras.escritas.map(pulir);
  const textos = conImagenes.map(sinImagenesEnLosBordes);
  const conNotas = textos.map((_, i) => subirNotas(lineasDe, textos, i));
  const siguen = new Set(
    [...lineasDe.keys()].filter(
      (i) =>
        sinFiguras.siguen.has(i) ||
        (conNotas[i] !== textos[i] && !textos[i + 1]!.startsWith("```")) ||
        sigueEnOtra(lineasDe, textos, i),
    ),
  );
  const enteros = conNotas.map((texto, i) =>
    devolverImagenes(conImagenes[i]!, texto, siguen.has(i - 1), siguen.has(i)),
  );
  const destacan = [loQueDestacaEn(enteros, lineasDe), coloresPreguntados(enteros)] as const;
  const destacar = (texto: string, lineas: readonly LineaDePdf[], i: number) =>
    ponerComillas(destacarPagina(texto, lineas, paginas[i]!.dibujado, ...destacan));
  const destacados = enteros.map((texto, i) => destacar(texto, conTablas[i]!.lineas, i));
  const deNotas = notas.map((nota) =>
    destacar(pulir(escribirNota(nota, enteras[nota.pagina]!), nota.pagina), nota.partes.flat(), nota.pagina),
  );
  const tecleados = teclearOrdenes([...destacados, ...deNotas]);
  const conProgramas = juntarProgramas(lineasDe, tecleados.slice(0, paginas.length));
  const notasEscritas = notas.map((nota, i) => ({ ...nota, texto: tecleados[paginas.length + i]! }));
  const loQueSepara = (i: number) =>
    conProgramas.siguen.has(i) ? "\n" : siguen.has(i) ? " " : sigueLaLista(conProgramas.textos, i) ? "\n" : "\n\n";
  const movidas = new Set(
    [...lineasDe.keys()].filter((i) => lineasDe[i]![0]?.texto !== conTablas[i]!.lineas[0]?.texto),
  );
  const indice = (texto: string, empiezan: readonly number[]) => indiceDePaginas(texto, empiezan, lineasDe, movidas);
  return { textos: conProgramas.textos, notas: notasEscritas, cuenta, loQueSepara, indice };
}

/** Los puntos de una lista van seguidos, aunque cada uno esté en su página; el «1.» es de otra. */
const sigueLaLista = (textos: readonly string[], i: number): boolean => {
  const [antes = "", despues = ""] = [textos[i], textos[i + 1]];
  return esDeLista(antes.slice(antes.lastIndexOf("\n") + 1)) && esDeLista(despues) && !/^1[.)]/.test(despues);
};

/** Con el texto de su página, que enseña hasta dónde llega el papel. Una nota no es un programa, aunque empiece por un correo. */
const escribirNota = ({ partes }: NotaAlPie, pagina: readonly LineaDePdf[]): string =>
  partes
    .map(([primera, ...demas]) => [{ ...primera!, paso: null }, ...demas])
    .map((lineas) => paginaPdfAMarkdown(lineas, new Map(), [], 0, [], [], [], [], pagina).markdown)
    .reduce(unirLineas);

/**
 * LaTeX sólo pone en el índice los apartados numerados: si es uno solo, los demás títulos se conocen por su letra, y seguro que
 * los hay si es el «0.1», que va dentro de otro.
 */
function indiceQueVale({ paginas, marcadores }: DocumentoLeido): DocumentoLeido["marcadores"] {
  const [[pagina = 0, [unico] = []] = [], ...demas] = marcadores ?? [];
  if (!unico || demas.length > 0 || marcadores!.get(pagina)!.length > 1) return marcadores;
  const lineas = paginas.map((pagina) => pagina.lineas);
  const cuerpo = tamanoDelCuerpo(lineas);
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
  const leido = { ...entero, paginas };
  const indiceSuyo = indiceQueVale(leido);
  const lineas = paginas.map((pagina) => pagina.lineas);
  const cuerpo = tamanoDelCuerpo(lineas);
  const enSuPagina =
    indiceSuyo &&
    conLosDeDentro(conLosPrimeros(conHermanosIguales(conSuPagina(indiceSuyo, lineas), lineas), lineas), lineas);
  const sonDiapositivas = titulosDeDiapositiva(lineas, cuerpo, 0).size > 0;
  const marcadores = enSuPagina && !sonDiapositivas ? conLosSinNumero(enSuPagina, lineas, cuerpo) : enSuPagina;
  const { textos, notas, cuenta, loQueSepara, indice } = escribirPaginas({ ...leido, marcadores }, cuerpo);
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
    texto,
    metadatos: {
      escaneado: false,
      paginas_sin_leer: sinLeer,
      ...(deImagen.length > 0 && { paginas_de_imagen: deImagen }),
      ...perdidas,
      ...(perdidas.formulas_perdidas && { paginas_con_huecos: conHuecos }),
      ...(malReconocidas.length > 0
        ? { paginas_mal_reconocidas: malReconocidas }
        : reconocidas > 0 && { nota_de_lectura: notaDeReconocido(reconocidas === conTexto.length) }),
      ...(dudosas.length > 0 && { paginas_dudosas: dudosas }),
      ...(desordenadas.length > 0 && { paginas_desordenadas: desordenadas }),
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

/** Lo que otro programa leyó en la imagen de sus páginas y dejó debajo. */
const notaDeReconocido = (todas: boolean): string =>
  `${todas ? "Este PDF está escaneado" : "Este PDF lleva páginas escaneadas"}, y su texto lo reconoció una máquina: ` +
  "puede haber letras cambiadas. Si algo no cuadra, míralo en «Abrir el original».";

/** En una página de fórmulas no llegan a tanto. */
const MUCHAS_MUDAS = 0.3;

/** De tantas de sus letras no se sabe cuáles son que las demás, sueltas, no dicen nada. */
function esIlegible({ plano }: PaginaLeida): boolean {
  // oxlint-disable-next-line no-control-regex
  const mudas = plano.match(/[\u0001-\u0008\u000e-\u001f\ufffd]/g)?.length ?? 0;
  return mudas > 100 && mudas > MUCHAS_MUDAS * plano.replace(/\s/g, "").length;
}

const GARABATOS =
  "Este PDF no dice qué letra es cada uno de sus signos, y lo que sale de él son garabatos. Volver a intentarlo daría lo " +
  "mismo: pásale el reconocimiento de texto con otro programa y sube el resultado.";

/** «JHNáÖM» no lo es, con mayúsculas por en medio. */
const PALABRA = /(?<!\p{L})(?:\p{L}?\p{Ll}{2,}|\p{Lu}{3,}|\p{Lo}+)(?!\p{L})/gu;

/** Sus letras no están casi nunca en palabras, y muchas no se sabe ni cuáles son. En unas fórmulas pasa sólo lo primero. */
function sonGarabatos(texto: string, sinLetra: number): boolean {
  if (sinLetra < 10) return false;
  const largoDe = (patron: RegExp) => (texto.match(patron) ?? []).reduce((suma, trozo) => suma + trozo.length, 0);
  const signos = largoDe(/[^\s\d|.-]+/g);
  return sinLetra > 0.01 * signos && largoDe(PALABRA) < 0.35 * signos;
}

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
