// El Diario guarda texto a secas. Negritas, títulos, listas y citas son marcas que van escritas en él.

export const ATAJOS_DEL_DIARIO = [
  { marca: "negrita", tecla: "b", mayus: false, nombre: "Negrita", comoSeEscribe: "B" },
  { marca: "cursiva", tecla: "i", mayus: false, nombre: "Cursiva", comoSeEscribe: "I" },
  { marca: "titulo", tecla: "h", mayus: true, nombre: "Título", comoSeEscribe: "⇧H" },
  { marca: "lista", tecla: "l", mayus: true, nombre: "Lista", comoSeEscribe: "⇧L" },
  { marca: "cita", tecla: "q", mayus: true, nombre: "Cita", comoSeEscribe: "⇧Q" },
] as const;
export type Marca = (typeof ATAJOS_DEL_DIARIO)[number]["marca"];

const MARCAS_EN_LINEA = { negrita: "**", cursiva: "*" } as const;
const MARCAS_DE_LINEA = { titulo: "## ", lista: "- ", cita: "> " } as const;
type MarcaEnLinea = keyof typeof MARCAS_EN_LINEA;
type MarcaDeLinea = keyof typeof MARCAS_DE_LINEA;

interface Tramo {
  readonly desde: number;
  readonly hasta: number;
}

/** Pone `con` en el sitio del tramo y deja seleccionada `seleccion`. */
export interface CambioDeTexto extends Tramo {
  readonly con: string;
  readonly seleccion: Tramo;
}

export const marcaDeTecla = (tecla: string, mayus: boolean): Marca | null =>
  ATAJOS_DEL_DIARIO.find((atajo) => atajo.tecla === tecla.toLowerCase() && atajo.mayus === mayus)?.marca ?? null;

export const aplicarCambio = (texto: string, { desde, hasta, con, seleccion }: CambioDeTexto) => ({
  texto: texto.slice(0, desde) + con + texto.slice(hasta),
  ...seleccion,
});

/** Pone la marca en lo seleccionado; si ya la tiene, se la quita. */
export function marcarSeleccion(texto: string, a: number, b: number, marca: Marca): CambioDeTexto {
  const dentro = (posicion: number) => Math.min(Math.max(posicion, 0), texto.length);
  const tramo = { desde: dentro(Math.min(a, b)), hasta: dentro(Math.max(a, b)) };
  return marca === "negrita" || marca === "cursiva" ? rodear(texto, tramo, marca) : encabezar(texto, tramo, marca);
}

function rodear(texto: string, { desde, hasta }: Tramo, marca: MarcaEnLinea): CambioDeTexto {
  const signo = MARCAS_EN_LINEA[marca];
  const largo = signo.length;
  const elegido = texto.slice(desde, hasta);
  const linea = texto.slice(inicioDeLinea(texto, desde), desde);
  if (elegido === "" && texto.startsWith(signo, hasta) && quedaAbierta(linea, marca)) {
    const cursor = hasta + largo;
    return { desde, hasta, con: "", seleccion: { desde: cursor, hasta: cursor } };
  }
  if (rodea(signo, texto.slice(0, desde), texto.slice(hasta))) {
    const seleccion = { desde: desde - largo, hasta: hasta - largo };
    return { desde: desde - largo, hasta: hasta + largo, con: elegido, seleccion };
  }
  if (elegido.length >= 2 * largo && rodea(signo, elegido, elegido, true)) {
    const con = elegido.slice(largo, -largo);
    return { desde, hasta, con, seleccion: { desde, hasta: desde + con.length } };
  }
  const seleccion = { desde: desde + largo, hasta: hasta + largo };
  return { desde, hasta, con: signo + elegido + signo, seleccion };
}

/** Si lo que se teclea ahí sale ya con la marca: al volver a pulsarla se sale de ella, sin dejar otra vacía. */
function quedaAbierta(linea: string, marca: MarcaEnLinea): boolean {
  if (linea.endsWith(MARCAS_EN_LINEA[marca])) return false; // recién puesta y sin nada dentro: se quita
  const signos = marca === "negrita" ? linea.split("**") : linea.replaceAll("**", "").split("*");
  return signos.length % 2 === 0;
}

/** Dos asteriscos son una negrita, no una cursiva. Tres son las dos cosas. */
function rodea(signo: string, izquierda: string, derecha: string, porDentro = false): boolean {
  const estan = (marca: string) =>
    porDentro
      ? izquierda.startsWith(marca) && derecha.endsWith(marca)
      : izquierda.endsWith(marca) && derecha.startsWith(marca);
  if (signo !== "*") return estan(signo);
  const esNegrita = porDentro ? estan("**") : izquierda.endsWith("**") || derecha.startsWith("**");
  return estan("***") || (estan("*") && !esNegrita);
}

const PRINCIPIOS: Readonly<Record<MarcaDeLinea, RegExp>> = { titulo: /^#{1,6} /, lista: /^[-*+] /, cita: /^> / };

const inicioDeLinea = (texto: string, posicion: number) =>
  posicion === 0 ? 0 : texto.lastIndexOf("\n", posicion - 1) + 1;
function finDeLinea(texto: string, posicion: number): number {
  const salto = texto.indexOf("\n", posicion);
  return salto === -1 ? texto.length : salto;
}

function encabezar(texto: string, tramo: Tramo, marca: MarcaDeLinea): CambioDeTexto {
  const desde = inicioDeLinea(texto, tramo.desde);
  const hasta = finDeLinea(texto, tramo.hasta);
  const lineas = texto.slice(desde, hasta).split("\n");
  const principio = PRINCIPIOS[marca];
  const escritas = lineas.filter((linea) => linea.trim() !== "");
  const quitar = escritas.length > 0 && escritas.every((linea) => principio.test(linea));
  const nuevas = lineas.map((linea) => {
    if (quitar) return linea.replace(principio, "");
    return linea.trim() === "" || principio.test(linea) ? linea : MARCAS_DE_LINEA[marca] + linea;
  });
  const con = nuevas.join("\n");
  if (tramo.desde < tramo.hasta) return { desde, hasta, con, seleccion: { desde, hasta: desde + con.length } };
  const cursor = Math.max(desde, tramo.desde + nuevas[0]!.length - lineas[0]!.length);
  return { desde, hasta, con, seleccion: { desde: cursor, hasta: cursor } };
}

/** Lo que hace Intro dentro de una lista o de una cita; nada si es un salto de línea como cualquier otro. */
export function seguirLaLinea(texto: string, posicion: number): CambioDeTexto | null {
  const desde = inicioDeLinea(texto, posicion);
  const linea = texto.slice(desde, posicion);
  const partes = /^(\s*)([-*+] |> |(\d{1,9})\. )/.exec(linea);
  if (!partes) return null;
  const [entera, sangria, signo, numero] = partes;
  if (linea.slice(entera.length).trim() === "") {
    return { desde, hasta: posicion, con: "", seleccion: { desde, hasta: desde } };
  }
  const con = `\n${sangria}${numero === undefined ? signo : `${Number(numero) + 1}. `}`;
  const cursor = posicion + con.length;
  return { desde: posicion, hasta: posicion, con, seleccion: { desde: cursor, hasta: cursor } };
}

/** Lo que hace el espacio: quien no sabe que Intro ha seguido la lista teclea su guion otra vez. */
export function quitarLaRepetida(texto: string, posicion: number): CambioDeTexto | null {
  const linea = texto.slice(inicioDeLinea(texto, posicion), posicion);
  const signo = /^\s*([-*+>]|\d{1,9}\.) \1$/.exec(linea)?.[1];
  if (signo === undefined) return null;
  const desde = posicion - signo.length;
  return { desde, hasta: posicion, con: "", seleccion: { desde, hasta: desde } };
}

export interface TrozoDeTexto {
  readonly texto: string;
  readonly negrita: boolean;
  readonly cursiva: boolean;
}

export interface BloqueDelDiario {
  readonly tipo: "titulo" | "lista" | "cita" | "parrafo";
  /** De 1 a 6 en un título; 0 en lo demás. */
  readonly nivel: number;
  readonly trozos: readonly TrozoDeTexto[];
}

export function leerTrozos(linea: string): TrozoDeTexto[] {
  const trozos: TrozoDeTexto[] = [];
  const puesta = { negrita: false, cursiva: false };
  let texto = "";
  const cambiar = (marca: MarcaEnLinea) => {
    if (texto !== "") trozos.push({ texto, ...puesta });
    texto = "";
    puesta[marca] = !puesta[marca];
  };
  for (let i = 0; i < linea.length; i++) {
    const marca = linea.startsWith("**", i) ? "negrita" : linea[i] === "*" ? "cursiva" : null;
    const signo = marca && MARCAS_EN_LINEA[marca];
    // La que no se cierra es un asterisco como otro cualquiera.
    if (marca && signo && (puesta[marca] || linea.includes(signo, i + signo.length))) {
      cambiar(marca);
      i += signo.length - 1;
    } else texto += linea[i];
  }
  if (texto !== "") trozos.push({ texto, ...puesta });
  return trozos;
}

function leerBloque(linea: string): BloqueDelDiario {
  const [, almohadillas, titulo] = /^(#{1,6}) (.*)$/s.exec(linea) ?? [];
  if (almohadillas !== undefined) {
    return { tipo: "titulo", nivel: almohadillas.length, trozos: leerTrozos(titulo ?? "") };
  }
  if (PRINCIPIOS.lista.test(linea)) return { tipo: "lista", nivel: 0, trozos: leerTrozos(linea.slice(2)) };
  if (linea.startsWith(">")) return { tipo: "cita", nivel: 0, trozos: leerTrozos(linea.replace(/^> ?/, "")) };
  return { tipo: "parrafo", nivel: 0, trozos: leerTrozos(linea) };
}

export const leerBloquesDelDiario = (texto: string): BloqueDelDiario[] => texto.split("\n").map(leerBloque);

export const quitarMarcas = (texto: string): string =>
  leerBloquesDelDiario(texto)
    .map(({ trozos }) => trozos.map((trozo) => trozo.texto).join(""))
    .join("\n");
