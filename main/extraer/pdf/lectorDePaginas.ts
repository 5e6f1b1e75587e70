import { readFileSync } from "node:fs";
import type { PDFPageProxy } from "unpdf/pdfjs";
import { girar, giroDe, type Matriz, ponerDondeLoDeAntes } from "./giro.ts";
import { leerDeDerechaAIzquierda } from "./signos/deDerechaAIzquierda.ts";
import { enderezarTrozos } from "./signos/enderezarTrozos.ts";
import { fuenteDe } from "./signos/fuente.ts";
import { textosDichos } from "./signos/textosDichos.ts";
import { ponerLecturas } from "./signos/lecturas.ts";
import { quitarEstrechos } from "./signos/espaciosEstrechos.ts";
import { contarSinLetra } from "./signos/letrasMudas.ts";
import { juntarLetras } from "./signos/letrasSeparadas.ts";
import { asentarPalabras, ensancharPalabras, ponerSusEspacios } from "./signos/palabrasEscaneadas.ts";
import { sinSusTamanos } from "./signos/variantes.ts";
import { type Dibujado, mirarDibujos } from "./dibujos/dibujos.ts";
import { quitarMalla, type Sitio } from "./dibujos/trazados.ts";
import { escribirEnlaces } from "./dibujos/enlaces.ts";
import { escribirFlechas } from "./dibujos/flechas.ts";
import { escribirFlechasDePie } from "./dibujos/flechasDePie.ts";
import { ponerDibujosEnMedio } from "./renglones/dibujosEnMedio.ts";
import { ponerHuecosEnMedio } from "./dibujos/huecosEnMedio.ts";
import { ponerRellenado } from "./dibujos/rellenado.ts";
import { imagenesEntreLetras } from "./dibujos/imagenes.ts";
import { imagenesConAlgo } from "./dibujos/imagenesSinLeer.ts";
import { ponerPuntasDeLetra, sinPuntasDeLetra } from "./dibujos/puntasDeLetra.ts";
import { buscarEcuaciones } from "./formulas/pintadasPorLetras.ts";
import { conSuCuerpo, vaEnFormula } from "./renglones/cuerpoDeFormula.ts";
import { juntarAlrededor } from "./renglones/alrededor.ts";
import { separarCuentas } from "./renglones/cuentas.ts";
import { enlacesDe } from "./renglones/direcciones.ts";
import { separarCajas } from "./renglones/cajas.ts";
import { juntarJustificadas } from "./renglones/justificados.ts";
import { LetrasUnidas } from "./renglones/letrasUnidas.ts";
import { lineasDePaginaPdf } from "./renglones/lineas.ts";
import type { LineaDePdf } from "./renglones/linea.ts";
import { ponerLlamadas } from "./renglones/llamadas.ts";
import { quitarNumerosDeRenglon } from "./renglones/numerosDeRenglon.ts";
import { conElEspacioDelCorte } from "./renglones/partidas.ts";
import { NO_ES_DE_TEX } from "./renglones/guiones.ts";
import { apartarRotulos, cortarPorRayas } from "./renglones/recuadros.ts";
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
import { ordenarCuadros, PINTA_SEGUIDO } from "./pagina/cuadros.ts";
import { subirCuadros, subirFormulas } from "./pagina/cuadrosFlotantes.ts";
import { dibujosConRotulos } from "./pagina/dibujosConRotulos.ts";
import { sinSusTrazos } from "./pagina/sinSusTrazos.ts";
import { numerarEcuaciones, verNumerosFlotantes } from "./pagina/numerosFlotantes.ts";
import { apartarNombres } from "./pagina/nombresAlMargen.ts";
import { ponerNombres } from "./pagina/ponerNombres.ts";
import { enOrden } from "./pagina/orden.ts";
import { verPuntosEscaneados } from "./pagina/puntosEscaneados.ts";
import { juntarFranjas } from "./pagina/franjas.ts";
import { apartarRotulosDeDibujo, ponerRotulosDeDibujo } from "./pagina/rotulosDeDibujo.ts";
import { haySignosGirados } from "./pagina/signosGirados.ts";
import type { Programa } from "./programa.ts";
import { conLasQueFaltan, conSusSignos, type Letras, type TrozoConSusSignos } from "./signosDePagina.ts";
import { ponerEnSuSitio } from "./enSuSitio.ts";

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

/** Lee las páginas de un documento una detrás de otra, y de cada una aprende cómo son sus letras. */
export class LectorDePaginas {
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
    const nombreDe = (letra: string) => fuenteDe(pagina, letra)?.name ?? "";
    const formulas = [
      ...(this.#programa.recortaFormulas ? dibujado.recortes : []),
      ...ecuaciones.map(({ sitio }) => sitio),
    ];
    const enLineas = (rejas: readonly Reja[]) => {
      const enSuCelda = ponerEnSuCelda(ponerIconos(ponerDibujosEnMedio(trozos, dibujado), rejas, dibujado), rejas);
      const suyas = lineasDePaginaPdf(
        enSuCelda,
        deCodigo,
        dibujado.rayas,
        formulas,
        (letra) => NEGRITA.test(nombreDe(letra)),
        (letra) => CURSIVA.test(nombreDe(letra)),
      );
      return juntarJustificadas(juntarEnSuFrase(suyas));
    };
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
    const plano = textoSeguido(todos);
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
      lineas: ponerRotulosDeDibujo(ponerNombres(ordenarLineas(lineas, dibujado, this.#programa), nombres), rotulos),
      rejas,
      sinLetra: contarSinLetra(trozos) + mudos + Number(tieneLetrasDibujadas(todas, trozos, dibujado)),
    };
  }

  async #leerTrozos(pagina: PDFPageProxy) {
    const { quePinta, esDeNavegador } = this.#programa;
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
    const { enteros, deCodigo } = this.#enPalabras(pagina, letras, escritos, dibujado);
    // Un Mac pinta las ecuaciones detrás de todo el texto.
    const detras = quePinta.includes("Quartz") ? ecuaciones : [];
    // Un navegador pinta el punto de una lista detrás de ella: tres tarjetas con puntos parecerían filas desordenadas.
    const conFilas = esDeNavegador
      ? verNumerosFlotantes(enteros, (trozo) => vaEnFormula(pagina, trozo))
      : ordenarFilas(subirCifras(subirFlechas(enteros)));
    const conTitulos = subirTitulosDeCaja(conFilas, dibujado);
    const [enSuSitio, numeros] = ponerEnSuSitio(conTitulos, dibujado, pagina, this.#programa, detras, deCodigo);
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

  /** Cada palabra en un solo trozo, y qué letras son de código. */
  #enPalabras(pagina: PDFPageProxy, letras: Letras, escritos: readonly TrozoConSusSignos[], dibujado: Dibujado) {
    const { quePinta, esDeNavegador } = this.#programa;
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
    return { enteros, deCodigo };
  }
}

/** LaTeX no llama «Bold» a las suyas: «CMBX12», «SFBX1095», «NimbusRomNo9L-Medi». */
const NEGRITA = /bold|-(?:medi|demi|black|heavy)|(?:^|\+|-)(?:cm(?:ss)?b|ecbx|sf(?:bx|bi|sx|rb))(?!.*\+)/i;
const CURSIVA = /ital|obli|(?:^|\+)(?:cm|sf)(?:ti|sl|bxti)\d/i;

const textoSeguido = (trozos: readonly { readonly str: string }[]): string =>
  trozos
    .map(({ str }) => str)
    .join(" ")
    .replace(/\s+/g, " ")
    .trim();

/** Las líneas de una página en el orden en que se leen, con lo que va en cada caja junto. */
function ordenarLineas(
  lineas: readonly LineaDePdf[],
  dibujado: Dibujado,
  { quePinta, recortaFormulas, haceDiapositivas }: Programa,
): readonly LineaDePdf[] {
  const { cajas, rayas, recortes, escaneada } = dibujado;
  const conPuntos = escaneada ? verPuntosEscaneados(lineas) : lineas;
  const conFormulas = recortaFormulas ? subirFormulas(conPuntos, recortes) : conPuntos;
  const enCuadros = ordenarCuadros(conFormulas, quePinta, haceDiapositivas, cajas);
  const ordenadas = enOrden(juntarAlrededor(verResaltadas(enCuadros, dibujado), dibujado), escaneada);
  const conCuadros = subirCuadros(apartarRotulos(ordenadas, dibujado), cajas);
  const cortadas = separarCuentas(cortarPorRayas(conCuadros, rayas), rayas);
  return marcarProgramas(separarCajas(juntarFranjas(cortadas, cajas), cajas));
}
