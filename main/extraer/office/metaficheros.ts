import { type Paquete, partesRelacionadas } from "./paquete.ts";

/** Un dibujo de Windows guarda sus letras como letras. */
const METAFICHERO = /\.(?:wmf|emf)$/i;
/** En los dibujos de antes, cada forma con su nombre y su imagen. */
const ENTRE_FORMAS = /<\/v:shape>|(?=<v:shape\s)/;
const NOMBRE_DE_FORMA = /\b(?:sp)?id="(_x0000_s\d+)"/;
const SU_IMAGEN = /\bo:relid="([^"]*)"/;

/**
 * Lo que se ve escrito en una tabla de Excel o en un esquema de otro programa que están en una diapositiva, por el nombre que ella
 * les da. Lo que de verdad son sólo lo sabe su programa.
 */
export async function letrasDeObjetos(
  paquete: Paquete,
  parte: string,
  xml: string,
): Promise<ReadonlyMap<string, readonly string[]>> {
  const letras = new Map<string, readonly string[]>();
  if (!xml.includes("<p:oleObj")) return letras;
  const leer = async (nombre: string, dibujo: string) => {
    if (!METAFICHERO.test(dibujo)) return;
    // Un dibujo dañado no impide leer lo demás.
    const bytes = await paquete.leer(dibujo).catch(() => Buffer.alloc(0));
    letras.set(nombre, letrasDeMetafichero(dibujo, bytes));
  };
  for (const [nombre, suya] of await partesRelacionadas(paquete, parte)) {
    if (!suya.endsWith(".vml")) await leer(nombre, suya);
    else {
      const dibujos = await partesRelacionadas(paquete, suya);
      for (const forma of (await paquete.leer(suya)).toString().split(ENTRE_FORMAS)) {
        const [de, imagen] = [NOMBRE_DE_FORMA, SU_IMAGEN].map((dato) => dato.exec(forma)?.[1]);
        if (de && imagen) await leer(de, dibujos.get(imagen) ?? "");
      }
    }
  }
  return letras;
}

interface Rotulo {
  readonly x: number;
  readonly y: number;
  readonly alto: number;
  readonly texto: string;
}

const EMF = { rotulo: 84, minimo: 76 } as const;
const WMF = { cabecera: 18, deAldus: 22, firma: 0x9ac6cdd7, rotulo: 0x0a32, rotuloSuelto: 0x0521 } as const;

/** Si en vez de las letras van los números de sus dibujos en la fuente. */
const SIN_LETRAS = 0x10;

/** Los renglones que caben en un dibujo, y las letras iguales que bastan para que sean puntos o piezas suyas. */
const RENGLONES = 100;
const LETRAS_DE_DIBUJO = 5;
const ROTULOS_MAXIMOS = 2000;

/** Lo escrito en un dibujo, cada renglón en el suyo. */
function letrasDeMetafichero(nombre: string, bytes: Buffer): readonly string[] {
  const rotulos: Rotulo[] = [];
  for (const rotulo of /emf$/i.test(nombre) ? rotulosDeEmf(bytes) : rotulosDeWmf(bytes)) {
    if (rotulo.texto && rotulos.push(rotulo) === ROTULOS_MAXIMOS) break;
  }
  const iguales = Map.groupBy(rotulos, ({ texto }) => texto);
  const alturas = rotulos.map(({ y }) => y).toSorted((una, otra) => una - otra);
  const renglon = ((alturas.at(-1) ?? 0) - (alturas[0] ?? 0)) / RENGLONES;
  // La sombra de unas letras son ellas otra vez, algo más allá y más abajo.
  const esSombra = ({ x, y, texto }: Rotulo) =>
    iguales.get(texto)!.some((otro) => otro.x < x && x - otro.x === y - otro.y && y - otro.y < 2 * renglon);
  const renglones: Rotulo[][] = [];
  for (const rotulo of rotulos.toSorted((uno, otro) => uno.y - otro.y)) {
    const esDeDibujo = rotulo.texto.length === 1 && iguales.get(rotulo.texto)!.length >= LETRAS_DE_DIBUJO;
    if (esDeDibujo || esSombra(rotulo)) continue;
    const anterior = renglones.at(-1);
    if (anterior && rotulo.y - anterior[0]!.y <= Math.max(renglon, anterior[0]!.alto / 3)) anterior.push(rotulo);
    else renglones.push([rotulo]);
  }
  return renglones.map((suyos) =>
    suyos
      .toSorted((uno, otro) => uno.x - otro.x)
      .map(({ texto }) => texto)
      .join(" "),
  );
}

function* rotulosDeEmf(bytes: Buffer): Generator<Rotulo> {
  for (let i = 0; i + 8 <= bytes.length; i += Math.max(8, bytes.readUInt32LE(i + 4))) {
    // Con un largo falso, cada rótulo podría llevarse el fichero entero.
    const orden = bytes.subarray(i, i + bytes.readUInt32LE(i + 4));
    if (bytes.readUInt32LE(i) !== EMF.rotulo || orden.length < EMF.minimo) continue;
    const lado = (cual: number) => orden.readInt32LE(cual);
    if (lado(52) & SIN_LETRAS) continue;
    const sitio = orden.readUInt32LE(48);
    const texto = orden.toString("utf16le", sitio, sitio + 2 * orden.readUInt32LE(44)).trim();
    // Lo que ocupan sus letras ya está medido en el dibujo; su punto, según cómo se gire y se mueva lo que se pinta.
    if (lado(16) > lado(8)) yield { x: lado(8), y: (lado(12) + lado(20)) / 2, alto: lado(20) - lado(12), texto };
    else yield { x: lado(36), y: lado(40), alto: 0, texto };
  }
}

function* rotulosDeWmf(bytes: Buffer): Generator<Rotulo> {
  const latino = new TextDecoder("windows-1252");
  const desde = WMF.cabecera + (bytes.length > 4 && bytes.readUInt32LE(0) === WMF.firma ? WMF.deAldus : 0);
  for (let i = desde; i + 14 <= bytes.length; i += 2 * Math.max(3, bytes.readUInt32LE(i))) {
    const orden = bytes.readUInt16LE(i + 4);
    if (orden === WMF.rotulo) {
      if (bytes.readUInt16LE(i + 12) & SIN_LETRAS) continue;
      const [y, x, letras] = [bytes.readInt16LE(i + 6), bytes.readInt16LE(i + 8), bytes.readUInt16LE(i + 10)];
      // Con un recuadro, sus medidas van delante.
      const sitio = i + 14 + (bytes.readUInt16LE(i + 12) & 6 ? 8 : 0);
      yield { x, y, alto: 0, texto: latino.decode(bytes.subarray(sitio, sitio + letras)).trim() };
    } else if (orden === WMF.rotuloSuelto) {
      const letras = bytes.readUInt16LE(i + 6);
      const sitio = i + 8 + letras + (letras % 2);
      if (sitio + 4 > bytes.length) continue;
      const texto = latino.decode(bytes.subarray(i + 8, i + 8 + letras)).trim();
      yield { x: bytes.readInt16LE(sitio + 2), y: bytes.readInt16LE(sitio), alto: 0, texto };
    }
  }
}
