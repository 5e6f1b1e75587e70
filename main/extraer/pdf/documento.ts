import { readFileSync } from "node:fs";
import { readFile } from "node:fs/promises";
import { getDocument, type PDFDocumentProxy, type PDFPageProxy, VerbosityLevel } from "unpdf/pdfjs";
import { LARGO_MAXIMO_EXTRAIDO } from "../resultado.ts";
import { girar, giroDe, type Matriz, ponerDondeLoDeAntes } from "./giro.ts";
import { tumbarLoDeLado } from "./deLado.ts";
import {
  distinguirIguales,
  pegarInclinadas,
  ponerCifras,
  ponerPerdidos,
  ponerUnidas,
  separarElevados,
} from "./signos/devolverSignos.ts";
import { leerDeDerechaAIzquierda } from "./signos/deDerechaAIzquierda.ts";
import { enderezarTrozos } from "./signos/enderezarTrozos.ts";
import { fuenteDe } from "./signos/fuente.ts";
import { textosDichos } from "./signos/textosDichos.ts";
import { ponerLecturas } from "./signos/lecturas.ts";
import { distinguirLimites } from "./formulas/limites.ts";
import { ponerGuionesBlandos } from "./signos/guionesBlandos.ts";
import { quitarHuecos } from "./signos/letrasDeCalibri.ts";
import { quitarEstrechos } from "./signos/espaciosEstrechos.ts";
import { LetrasDeAsia } from "./signos/letrasDeAsia.ts";
import { contarSinLetra, esDeDibujos, letrasMudas, ponerPuntosMudos } from "./signos/letrasMudas.ts";
import { juntarLetras } from "./signos/letrasSeparadas.ts";
import { asentarPalabras, ensancharPalabras, ponerSusEspacios } from "./signos/palabrasEscaneadas.ts";
import { adelantarLosQueAbren, encogerEstirados, separarAltos } from "./signos/signosAltos.ts";
import { alargarFlechas } from "./signos/flechasAlargadas.ts";
import { juntarFlechasAltas } from "./signos/flechasAltas.ts";
import { armarRaices, armarSignos, conSignosDeTex } from "./signos/signosDeTex.ts";
import { nombrarSignos } from "./signos/signosSinNombre.ts";
import { quitarPartes } from "./signos/signosPorPartes.ts";
import { ponerVoladas } from "./signos/cifrasVoladas.ts";
import { adelantarPuntos } from "./signos/puntosDetras.ts";
import { partirPorLoDeDentro, separarPalabras } from "./signos/separarPalabras.ts";
import { ponerTildes } from "./signos/tildesAparte.ts";
import { quitarTransparentes } from "./signos/transparentes.ts";
import { quitarSombras } from "./signos/sombras.ts";
import { sinSusTamanos } from "./signos/variantes.ts";
import { ponerValoresDeBarras } from "./dibujos/barras.ts";
import { type Dibujado, mirarDibujos } from "./dibujos/dibujos.ts";
import type { SignoDibujado } from "./dibujos/signosTrazados.ts";
import { quitarMalla, type Sitio } from "./dibujos/trazados.ts";
import { ponerFasores } from "./dibujos/fasores.ts";
import { ponerRayadas } from "./dibujos/letrasRayadas.ts";
import { asentarMarcas, ponerEuros, ponerGuionesBajos, ponerHuecos } from "./dibujos/signosDeRayas.ts";
import { ponerCasillas } from "./dibujos/casillas.ts";
import { escribirEnlaces } from "./dibujos/enlaces.ts";
import { conLasDeTexto } from "./dibujos/letrasTrazadas.ts";
import { escribirFlechas } from "./dibujos/flechas.ts";
import { escribirFlechasDePie } from "./dibujos/flechasDePie.ts";
import { ponerDibujosEnMedio } from "./renglones/dibujosEnMedio.ts";
import { ponerHuecosDelante } from "./dibujos/huecosDelante.ts";
import { ponerHuecosEnMedio } from "./dibujos/huecosEnMedio.ts";
import { ponerRellenado } from "./dibujos/rellenado.ts";
import { imagenesEntreLetras } from "./dibujos/imagenes.ts";
import { imagenesConAlgo } from "./dibujos/imagenesSinLeer.ts";
import { quitarNotas } from "./dibujos/pentagramas.ts";
import { ponerPuntasDeLetra, sinPuntasDeLetra } from "./dibujos/puntasDeLetra.ts";
import { ponerCuadrosDeFrase } from "./dibujos/cuadrosDeFrase.ts";
import { acercarLlamadas, ponerPuntosDibujados } from "./dibujos/puntosDibujados.ts";
import { buscarEcuaciones, type Ecuacion } from "./formulas/pintadasPorLetras.ts";
import { colgarDeSuLetra } from "./formulas/colgadosDetras.ts";
import { cortarPorSusRayas } from "./formulas/cubiertas.ts";
import { ponerEnSuHueco } from "./formulas/pintadoDetras.ts";
import { conSuCuerpo, vaEnFormula } from "./renglones/cuerpoDeFormula.ts";
import { juntarAlrededor } from "./renglones/alrededor.ts";
import { separarCuentas, tumbarCuentas } from "./renglones/cuentas.ts";
import { enlacesDe } from "./renglones/direcciones.ts";
import { separarCajas } from "./renglones/cajas.ts";
import { juntarJustificadas } from "./renglones/justificados.ts";
import { LetrasUnidas } from "./renglones/letrasUnidas.ts";
import { lineasDePaginaPdf } from "./renglones/lineas.ts";
import type { LineaDePdf, TrozoDePdf } from "./renglones/linea.ts";
import { ponerLlamadas } from "./renglones/llamadas.ts";
import { quitarNumerosDeRenglon } from "./renglones/numerosDeRenglon.ts";
import { conElEspacioDelCorte } from "./renglones/partidas.ts";
import { NO_ES_DE_TEX } from "./renglones/guiones.ts";
import { apartarRotulos, cortarPorRayas } from "./renglones/recuadros.ts";
import { meterLetrasDeOtra } from "./signos/letrasDeOtra.ts";
import { verResaltadas } from "./renglones/resaltadas.ts";
import { verTachadas } from "./renglones/tachadas.ts";
import { subirTitulosDeCaja } from "./renglones/titulosDeCaja.ts";
import { marcarNumerados } from "./codigo/algoritmos.ts";
import { conSusComillas, letrasDeCodigo, LetrasFijas } from "./codigo/codigo.ts";
import { juntarDireccionesDeTex } from "./codigo/direccionesDeTex.ts";
import { subirFlechas } from "./codigo/flechasDetras.ts";
import { juntarSueltas, LetraALetra } from "./codigo/letraALetra.ts";
import { marcarProgramas } from "./codigo/programas.ts";
import { DE_COLUMNAS } from "./trozo.ts";
import { trozosConSuCelda } from "./tablas/celdas.ts";
import { separarCeldasJuntas } from "./tablas/celdasJuntas.ts";
import { verPintadas } from "./tablas/celdasDeColor.ts";
import { juntarEnSuFrase } from "./tablas/formulasDeFrase.ts";
import { recortarLoPisado } from "./tablas/apretadas.ts";
import { ponerEnSuCelda } from "./tablas/enSuCelda.ts";
import { subirCifras } from "./tablas/cifrasDetras.ts";
import { ordenarFilas } from "./tablas/filasDesordenadas.ts";
import { ponerIconos } from "./tablas/iconosDeCelda.ts";
import type { Reja } from "./tablas/rejas.ts";
import { rejasDePagina } from "./tablas/rejasDePagina.ts";
import { tieneLetrasDibujadas } from "./pagina/dudas.ts";
import { juntarCapas } from "./pagina/capas.ts";
import { comoSeEscribio } from "./pagina/comoSeEscribio.ts";
import { ordenarCuadros, PINTA_SEGUIDO } from "./pagina/cuadros.ts";
import { subirCuadros, subirFormulas } from "./pagina/cuadrosFlotantes.ts";
import { quitarNube } from "./pagina/ejes.ts";
import { dibujosConRotulos, sinSusTrazos } from "./pagina/dibujosConRotulos.ts";
import { indiceDelPdf, type Marcadores } from "./pagina/marcadores.ts";
import { apartarNumeros, numerarEcuaciones, verNumerosFlotantes } from "./pagina/numerosFlotantes.ts";
import { apartarNombres, ponerNombres } from "./pagina/nombresAlMargen.ts";
import { enOrden } from "./pagina/orden.ts";
import { verPuntosEscaneados } from "./pagina/puntosEscaneados.ts";
import { juntarFranjas } from "./pagina/franjas.ts";
import { apartarRotulosDeDibujo, ponerRotulosDeDibujo } from "./pagina/rotulosDeDibujo.ts";
import { haySignosGirados } from "./pagina/signosGirados.ts";

const PAGINAS_MAXIMAS = 2000;

type Letras = Awaited<ReturnType<PDFPageProxy["getTextContent"]>>["styles"];

export interface PaginaLeida {
  readonly giro: Matriz;
  readonly plano: string;
  readonly dibujado: Dibujado;
  readonly imagenesEntreLetras: readonly Sitio[];
  /** Las que dicen algo, si no son un adorno. */
  readonly conAlgo: readonly Sitio[];
  readonly rejas: readonly Reja[];
  readonly lineas: readonly LineaDePdf[];
  /** A dónde llevan los que tiene encima, si lleva alguna dirección escrita. */
  readonly enlaces: readonly string[];
  /** Los trozos escritos con signos que el documento no dice cuáles son. */
  readonly sinLetra: number;
  /** Si algún signo de sus fórmulas es otro puesto del revés. */
  readonly signosGirados: boolean;
}

export interface DocumentoLeido {
  readonly total: number;
  readonly paginas: readonly PaginaLeida[];
  readonly marcadores: Marcadores | null;
  /** El que hizo el PDF. */
  readonly programa: string;
}

export async function leerDocumento(ruta: string): Promise<DocumentoLeido> {
  const tarea = getDocument({
    data: new Uint8Array(await readFile(ruta)),
    useSystemFonts: false,
    maxImageSize: 1, // de las imágenes sólo importa si las hay
    disableFontFace: true,
    fontExtraProperties: true, // para saber cómo se llama cada letra
    verbosity: VerbosityLevel.ERRORS,
    BinaryDataFactory: LetrasDeAsia,
  });
  try {
    const documento = await tarea.promise;
    const programa = await programaDe(documento);
    const paginas = await leerPaginas(documento, programa, ruta);
    return {
      total: documento.numPages,
      paginas,
      marcadores: await indiceDelPdf(
        documento,
        paginas.map(({ giro }) => giro),
        programa.quePinta,
      ),
      programa: programa.quePinta,
    };
  } finally {
    await tarea.destroy();
  }
}

interface Programa {
  /** «Skia/PDF m138», «pdfTeX-1.40.25»… */
  readonly quePinta: string;
  /** LibreOffice recorta cada fórmula de un documento, y también las celdas de una hoja de cálculo. */
  readonly recortaFormulas: boolean;
  readonly haceDiapositivas: boolean;
}

async function programaDe(documento: PDFDocumentProxy): Promise<Programa> {
  const { info } = await documento.getMetadata().catch(() => ({ info: {} }));
  const { Creator = "", Producer = "" } = info as { readonly Creator?: string; readonly Producer?: string };
  const recortaFormulas = /(?:Libre|Open)Office/.test(Producer) && /^(?:Writer|Impress)$/.test(Creator);
  const haceDiapositivas = /^(?:Google|Impress|Draw)$|PowerPoint/.test(Creator);
  return { quePinta: Producer || Creator, recortaFormulas, haceDiapositivas };
}

async function leerPaginas(documento: PDFDocumentProxy, programa: Programa, ruta: string) {
  const lector = new LectorDePaginas(programa, ruta);
  const paginas: PaginaLeida[] = [];
  const cuantas = Math.min(documento.numPages, PAGINAS_MAXIMAS);
  for (let numero = 1, leidos = 0; numero <= cuantas && leidos <= LARGO_MAXIMO_EXTRAIDO; numero += 1) {
    const pagina = await documento.getPage(numero);
    const leida = await lector.leer(pagina);
    paginas.push(leida);
    pagina.cleanup();
    leidos += leida.plano.length + 2;
  }
  return lector.unidas.poner(paginas);
}

/** Lee las páginas de un documento una detrás de otra, y de cada una aprende cómo son sus letras. */
class LectorDePaginas {
  readonly unidas = new LetrasUnidas();
  readonly #fijas = new LetrasFijas();
  readonly #letraALetra = new LetraALetra();
  readonly #programa: Programa;
  readonly #ruta: string;
  /** El fichero entero otra vez, que puede ser muy grande: sólo si una página lo necesita. */
  #datos: Buffer | undefined;

  constructor(programa: Programa, ruta: string) {
    this.#programa = programa;
    this.#ruta = ruta;
  }

  async leer(pagina: PDFPageProxy): Promise<PaginaLeida> {
    const {
      giro,
      signosGirados,
      dibujado,
      trozos: todos,
      numeros,
      mudos,
      deCodigo,
      ecuaciones,
      dibujos,
    } = await this.#leerTrozos(pagina);
    const [escritos, rotulos] = apartarRotulosDeDibujo(todos, dibujos, dibujado.rayas, (suyos) =>
      lineasDePaginaPdf(suyos, deCodigo, dibujado.rayas),
    );
    const [trozos, nombres] = apartarNombres(recortarLoPisado(escritos), lineasDePaginaPdf, deCodigo);
    const enLineas = (rejas: readonly Reja[]) =>
      juntarJustificadas(
        juntarEnSuFrase(
          lineasDePaginaPdf(
            ponerEnSuCelda(ponerIconos(ponerDibujosEnMedio(trozos, dibujado), rejas, dibujado), rejas),
            deCodigo,
            dibujado.rayas,
            [...(this.#programa.recortaFormulas ? dibujado.recortes : []), ...ecuaciones.map(({ sitio }) => sitio)],
            (letra) => NEGRITA.test(fuenteDe(pagina, letra)?.name ?? ""),
            (letra) => CURSIVA.test(fuenteDe(pagina, letra)?.name ?? ""),
          ),
        ),
      );
    const {
      todas,
      rejas,
      lineas: deSuReja,
    } = rejasDePagina(dibujado.rayas, trozos, enLineas, PINTA_SEGUIDO.test(this.#programa.quePinta), dibujado.tenidos);
    const numeradas = numerarEcuaciones(
      deSuReja,
      numeros.map((uno) => ({ ...uno, numero: lineasDePaginaPdf([uno.numero])[0]! })),
    );
    const sinNumeros = quitarNumerosDeRenglon(marcarNumerados(conElEspacioDelCorte(numeradas)));
    const lineas = verPintadas(verTachadas(ponerLlamadas(sinNumeros), dibujado), rejas, dibujado.tenidos);
    const conPuntos = dibujado.escaneada ? verPuntosEscaneados(lineas) : lineas;
    const conFormulas = this.#programa.recortaFormulas ? subirFormulas(conPuntos, dibujado.recortes) : conPuntos;
    const { quePinta, haceDiapositivas } = this.#programa;
    const enCuadros = ordenarCuadros(conFormulas, quePinta, haceDiapositivas, dibujado.cajas);
    const ordenadas = enOrden(juntarAlrededor(verResaltadas(enCuadros, dibujado), dibujado), dibujado.escaneada);
    const plano = todos
      .map(({ str }) => str)
      .join(" ")
      .replace(/\s+/g, " ")
      .trim();
    return {
      giro,
      signosGirados,
      plano,
      enlaces: await enlacesDe(pagina, plano),
      dibujado,
      imagenesEntreLetras: imagenesEntreLetras(dibujado.imagenes, trozos),
      conAlgo: imagenesConAlgo(
        dibujado,
        trozos,
        lineas,
        dibujos.map(({ sitio }) => sitio),
      ),
      lineas: ponerRotulosDeDibujo(
        ponerNombres(
          marcarProgramas(
            separarCajas(
              juntarFranjas(
                separarCuentas(
                  cortarPorRayas(subirCuadros(apartarRotulos(ordenadas, dibujado), dibujado.cajas), dibujado.rayas),
                  dibujado.rayas,
                ),
                dibujado.cajas,
              ),
              dibujado.cajas,
            ),
          ),
          nombres,
        ),
        rotulos,
      ),
      rejas,
      sinLetra: contarSinLetra(trozos) + mudos + Number(tieneLetrasDibujadas(todas, trozos, dibujado)),
    };
  }

  async #leerTrozos(pagina: PDFPageProxy) {
    const { quePinta } = this.#programa;
    const esDeNavegador = quePinta.startsWith("Skia");
    // Con las marcas, cada celda de una tabla etiquetada llega en su propio trozo.
    const { items: escrito, styles } = await pagina.getTextContent({ includeMarkedContent: true });
    const items = ponerDondeLoDeAntes(sinSusTamanos(escrito));
    const giro = giroDe(pagina.view, items);
    const dichos = esDeNavegador
      ? () => textosDichos((this.#datos ??= readFileSync(this.#ruta)), pagina.ref)
      : undefined;
    const visto = await mirarDibujos(pagina, giro, dichos); // con los dibujos llegan los nombres de las letras
    const letras = conLasQueFaltan(styles, pagina, visto);
    const nombreDe = (letra: string) => fuenteDe(pagina, letra)?.name ?? "";
    const girados = girar(items, giro);
    const derechos = enderezarTrozos(pagina, girados, visto);
    const pintado = ponerPuntasDeLetra(derechos, visto, nombreDe);
    const ecuaciones = buscarEcuaciones(pintado, nombreDe);
    const elevados = [...pintado.elevados, ...ecuaciones.flatMap(({ huecos }) => huecos)];
    const separado = { ...pintado, elevados: elevados.toSorted((una, otra) => una.escritas - otra.escritas) };
    const conCelda = await trozosConSuCelda(pagina, derechos, esDeNavegador);
    const { escritos: conPuntas, mudos } = await conSusSignos(pagina, conCelda, letras, separado, this.unidas);
    const conHuecos = esDeNavegador ? ponerHuecosEnMedio(conPuntas, pintado.rayas) : conPuntas;
    const sinFlechas = sinPuntasDeLetra(conHuecos, nombreDe);
    const sinMalla = { ...pintado, rayas: quitarMalla(pintado.rayas, sinFlechas) };
    const [conEnlaces, entero] = escribirEnlaces(sinFlechas, sinMalla);
    const dibujos = dibujosConRotulos(entero, conEnlaces);
    const [conFlechas, dibujado] = escribirFlechas(conEnlaces, sinSusTrazos(entero, conEnlaces, dibujos));
    const escritos = ponerLecturas(leerDeDerechaAIzquierda(escribirFlechasDePie(conFlechas, dibujado)));
    this.#fijas.mirar(pagina, letras, escritos);
    // La letra que hay debajo de una página escaneada no es la suya, y no dice si es código.
    const esFija = dibujado.escaneada
      ? () => false
      : letrasDeCodigo(escritos, (letra) => this.#fijas.anchoDe(letra) > 0);
    const deCodigo = (letra: string) => letra === DE_COLUMNAS || esFija(letra);
    const enColumnas = NO_ES_DE_TEX.test(quePinta)
      ? conSusComillas(escritos, esFija)
      : juntarDireccionesDeTex(this.#letraALetra.poner(escritos, dibujado.letras, dibujado.rayas), deCodigo);
    const conSusEspacios = quitarEstrechos(juntarSueltas(enColumnas), dibujado.letras, (trozo) =>
      this.#letraALetra.vaEnSuLetra(trozo),
    );
    const sinRotulos = esDeNavegador ? this.#fijas.sinRotulos(conSusEspacios, esFija) : conSusEspacios;
    const enteros = dibujado.escaneada
      ? asentarPalabras(
          ensancharPalabras(ponerSusEspacios(juntarLetras(escritos, dibujado.escrito, esFija, true), dibujado.escrito)),
        )
      : juntarLetras(this.#fijas.comoMiden(sinRotulos, esFija), dibujado.escrito, deCodigo, esDeNavegador);
    // Un Mac pinta las ecuaciones detrás de todo el texto.
    const detras = quePinta.includes("Quartz") ? ecuaciones : [];
    // Un navegador pinta el punto de una lista detrás de ella: tres tarjetas con puntos parecerían filas desordenadas.
    const conFilas = esDeNavegador
      ? verNumerosFlotantes(enteros, (trozo) => vaEnFormula(pagina, trozo))
      : ordenarFilas(subirCifras(subirFlechas(enteros)));
    const conTitulos = subirTitulosDeCaja(conFilas, dibujado);
    const [enSuSitio, numeros] = ponerEnSuSitio(conTitulos, dibujado, pagina, quePinta, detras, deCodigo);
    const deRayas = ecuaciones.flatMap(({ signos }) => signos);
    const pintados = ecuaciones.length > 0 ? conSuCuerpo([...enSuSitio, ...deRayas], pagina, ecuaciones) : enSuSitio;
    const trozos = dibujado.anotada ? await ponerRellenado(pintados, pagina, giro) : pintados;
    return {
      giro,
      signosGirados: haySignosGirados(girados),
      dibujado,
      trozos: dibujado.escaneada ? trozos : separarCeldasJuntas(juntarCapas(trozos, quePinta), dibujado),
      numeros,
      mudos,
      deCodigo,
      ecuaciones,
      dibujos,
    };
  }
}

/** LaTeX no llama «Bold» a las suyas: «CMBX12», «SFBX1095», «NimbusRomNo9L-Medi». */
const NEGRITA = /bold|-(?:medi|demi|black|heavy)|(?:^|\+|-)(?:cm(?:ss)?b|ecbx|sf(?:bx|bi|sx|rb))(?!.*\+)/i;
const CURSIVA = /ital|obli|(?:^|\+)(?:cm|sf)(?:ti|sl|bxti)\d/i;

const SIN_MEDIDAS = { ascent: 0, descent: 0, vertical: false, fontFamily: "" };

/**
 * La de los signos perdidos puede no tener otros, las dibujadas que van seguidas llegan todas como la primera, y de una que no dice
 * sus letras puede no llegar ninguna.
 */
function conLasQueFaltan(letras: Letras, pagina: PDFPageProxy, visto: Dibujado): Letras {
  const puestas = [...visto.perdidos, ...visto.unidas, ...visto.elevados].map(({ fontName }) => fontName);
  const medidasDe = (letra: string) =>
    fuenteDe(pagina, letra)?.isType3Font ? { ...SIN_MEDIDAS, ascent: NaN, descent: NaN } : SIN_MEDIDAS;
  return {
    ...Object.fromEntries([...puestas, ...visto.porSuForma.keys()].map((letra) => [letra, medidasDe(letra)])),
    ...letras,
  };
}

/** Los trozos de texto de una página, con cada signo por el suyo, y cuántos hay de los que no se puede leer nada. */
async function conSusSignos(
  pagina: PDFPageProxy,
  items: Awaited<ReturnType<typeof trozosConSuCelda>>,
  letras: Letras,
  {
    letras: pintadas,
    imagenes,
    rayas,
    fasores,
    rayadas,
    perdidos,
    tildes,
    unidas,
    iguales,
    cifras,
    numeradas,
    seguidas,
    pegadas,
    voladas,
    elevados,
    escrito,
    altos,
    estirados,
  }: Dibujado,
  letrasUnidas: LetrasUnidas,
) {
  const conLetras = quitarHuecos(ponerCifras(items, numeradas), seguidas);
  // Los guiones blandos, que el lector se salta, también cuentan como letras.
  const conGuiones = ponerGuionesBlandos(conLetras, escrito, pintadas);
  const separados = separarElevados(pegarInclinadas(ponerCifras(conGuiones, cifras), pegadas), elevados);
  const enAlto = ponerVoladas(separados, voladas);
  const distintos = distinguirIguales(ponerPerdidos(ponerUnidas(enAlto, unidas), perdidos), iguales);
  // Un número transparente casi en el sitio del que se ve parecería su sombra, o él la del otro.
  const visibles = quitarTransparentes(encogerEstirados(distintos, estirados), pintadas);
  const conPartes = ponerTildes(adelantarLosQueAbren(separarAltos(quitarSombras(visibles), altos)), tildes);
  const enteros = quitarPartes(conPartes);
  const conNombre = Object.fromEntries(
    Object.entries(letras).map(([letra, suya]) => {
      const fuente = fuenteDe(pagina, letra);
      return [letra, { ...suya, nombre: fuente?.name, losNombra: Boolean(fuente?.differences?.size) }];
    }),
  );
  const nombrados = quitarNube(nombrarSignos(enteros, conNombre));
  const cortados = cortarPorSusRayas(conSignosDeTex(juntarFlechasAltas(nombrados), conNombre), rayas, pintadas);
  const deTex = ponerRayadas(cortados, rayadas, pintadas);
  const completos = ponerHuecos(
    ponerEuros(ponerGuionesBajos(ponerFasores(deTex, fasores, pintadas), rayas, pintadas), rayas),
    rayas,
    imagenes,
  );
  const todos = ponerPuntosMudos(quitarNotas(distinguirLimites(completos, rayas), rayas));
  const mudas = letrasMudas(todos, conNombre);
  const [escritos, mudos] = [
    ponerHuecosDelante(
      todos.filter(({ fontName }) => !mudas.has(fontName)),
      rayas,
    ),
    todos.filter(({ fontName }) => mudas.has(fontName)),
  ];
  return {
    escritos: letrasUnidas.apartar(escritos),
    mudos: mudos.filter(({ fontName }) => !esDeDibujos(conNombre[fontName]!.nombre)).length,
  };
}

/** Las fórmulas de una página web, palabra a palabra, y su texto, partido por donde van ellas. */
function conHuecos<T extends TrozoDePdf & SignoDibujado>(
  trozos: readonly T[],
  letras: Dibujado["letras"],
  esDeFormula: (trozo: T) => boolean,
): readonly T[] {
  const partidos = trozos.flatMap((trozo) => (esDeFormula(trozo) ? separarPalabras(trozo, letras) : trozo));
  return partirPorLoDeDentro(partidos, new Set(partidos.filter(esDeFormula)), letras);
}

/** Cada trozo donde se lee, que no siempre es donde o cuando se pintó. */
function ponerEnSuSitio(
  escritos: readonly (TrozoDePdf & SignoDibujado)[],
  dibujado: Dibujado,
  pagina: PDFPageProxy,
  quePinta: string,
  ecuaciones: readonly Ecuacion[],
  deCodigo: (letra: string) => boolean,
) {
  // Un Mac guarda a su nombre lo que imprimió un navegador, con las letras de sus fórmulas trazadas igual.
  const esDeNavegador = quePinta.startsWith("Skia") || dibujado.trazadas.length > 0;
  const vaSeguido = PINTA_SEGUIDO.test(quePinta);
  const conLasQueFaltan = () => (vaSeguido ? escritos : meterLetrasDeOtra(escritos, dibujado.letras));
  const conColgados = () => colgarDeSuLetra(escritos, dibujado.letras, (trozo) => vaEnFormula(pagina, trozo));
  const completos = esDeNavegador
    ? conHuecos(
        armarRaices(conLasDeTexto(conColgados(), armarSignos(dibujado.trazadas, true))),
        dibujado.letras,
        (trozo) => vaEnFormula(pagina, trozo),
      )
    : conLasQueFaltan();
  const enteros = alargarFlechas(completos, dibujado.signos);
  const conPuntos = vaSeguido ? enteros : adelantarPuntos(enteros);
  const todos = conSuCuerpo(tumbarLoDeLado(asentarMarcas(conPuntos, dibujado.rayas)), pagina, ecuaciones);
  const [trozos, numeros] = esDeNavegador ? apartarNumeros(todos) : [todos, []];
  const enCapas = esDeNavegador ? comoSeEscribio(trozos) : trozos;
  const seguidos = vaSeguido ? trozos : ponerEnSuHueco(enCapas, dibujado.rayas, esDeNavegador, dibujado.puntos);
  const enSuHueco = ponerValoresDeBarras(tumbarCuentas(seguidos, dibujado.rayas));
  const conCasillas = ponerCasillas(enSuHueco, dibujado.casillas);
  const conSusPuntos = ponerPuntosDibujados(
    ponerCuadrosDeFrase(conCasillas, dibujado.cuadros),
    dibujado.puntos,
    dibujado.rayas,
    deCodigo,
  );
  return [acercarLlamadas(conSusPuntos, dibujado.rayas), numeros] as const;
}
