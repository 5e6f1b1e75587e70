/**
 * Cómo viajan los valores entre el núcleo y una página: JSON, con los bytes en base64 bajo una marca. El navegador
 * tarda en recibir un texto según lo que pesa, así que una lista larga de fichas iguales lleva los nombres de sus campos
 * una sola vez: cinco mil materiales pesan un tercio.
 */
export const cerrarSobre = (valor: unknown): string =>
  JSON.stringify(valor, function (this: Record<string, unknown>, clave, escrito: unknown) {
    const original = this[clave]; // un Buffer llega aquí ya convertido en una lista de números
    if (original instanceof Uint8Array) return { $bytes: Buffer.from(original).toString("base64") };
    return Array.isArray(escrito) && escrito.length >= LISTA_LARGA ? enColumnas(escrito) : escrito;
  });

/** Un valor que otro hilo ya ha dejado escrito: cerrar el sobre de una lista de miles tiene ocupado a quien lo hace. */
export class SobreCerrado {
  readonly texto: string;
  constructor(texto: string) {
    this.texto = texto;
  }
}

const LISTA_LARGA = 20;

function enColumnas(lista: readonly unknown[]): unknown {
  const $campos = Object.keys(lista[0] ?? {});
  const filas: unknown[] = [];
  for (const ficha of lista) {
    if (ficha === null || typeof ficha !== "object" || Object.getPrototypeOf(ficha) !== Object.prototype) return lista;
    const campos = Object.keys(ficha);
    const valores: unknown[] = Object.values(ficha);
    const comoLaPrimera = campos.length === $campos.length && campos.every((campo, i) => campo === $campos[i]);
    // Un campo sin valor no viaja en JSON, y en una fila sería un «null».
    if (!comoLaPrimera || valores.includes(undefined)) return lista;
    filas.push(valores);
  }
  return { $campos, filas };
}

interface Marcas {
  readonly $bytes?: string;
  readonly $campos?: readonly string[];
  readonly filas: readonly (readonly unknown[])[];
}

/** Abre un sobre. Corre también en las páginas, que reciben su texto: no puede usar nada de fuera. */
export function crearLector(leerBytes: (texto: string) => Uint8Array): (texto: string) => unknown {
  const deshacer = (valor: unknown): unknown => {
    if (typeof valor !== "object" || valor === null) return valor;
    const { $bytes, $campos, filas } = valor as Marcas;
    if (typeof $bytes === "string") return leerBytes($bytes);
    if ($campos) return filas.map((fila) => Object.fromEntries($campos.map((campo, i) => [campo, deshacer(fila[i])])));
    const partes = valor as Record<string, unknown>;
    for (const clave of Object.keys(partes)) partes[clave] = deshacer(partes[clave]);
    return valor;
  };
  // Casi ningún mensaje lleva marcas, y mirarlo entero cuesta más que leerlo.
  return (texto) => (texto.includes('"$') ? deshacer(JSON.parse(texto)) : JSON.parse(texto));
}

export const abrirSobre = crearLector((texto) => new Uint8Array(Buffer.from(texto, "base64")));
