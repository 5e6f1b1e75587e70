// Lee un objeto JSON como lo leería una persona: con una coma de más, con comillas sin escapar dentro de un texto o cortado
// por el final. Sólo se usa con lo que no se ha podido leer de la forma corriente.

type Sitio = "clave" | "ficha" | "lista";

/** Unas comillas cierran el texto si lo de detrás es lo que iría detrás; si no, son del propio texto. */
const LO_DE_DETRAS: Readonly<Record<Sitio, RegExp>> = {
  clave: /^\s*:/,
  ficha: /^\s*(?:,\s*(?:"[^"\n]*"\s*:|\}|$)|\}|$)/,
  lista: /^\s*(?:,\s*(?:["{[\]\d-]|true|false|null|$)|\]|$)/,
};
/** Para mirar lo de detrás: el nombre de un campo, como mucho. */
const SE_MIRA = 120;

/** Un texto, un número o una ficha que no han llegado enteros no son nada; una lista es lo que haya llegado de ella. */
const A_MEDIAS = Symbol("a medias");

interface JsonRoto {
  readonly objeto: Record<string, unknown>;
  readonly cortado: boolean;
  /** Lo que venía detrás. */
  readonly resto: string;
}

/** Lee desde la primera llave. Falla si lo que hay no se parece a un objeto. */
export function leerJsonRoto(texto: string, leerTexto: (entreComillas: string) => string): JsonRoto {
  let i = 0;
  let cortado = false;

  const saltarBlancos = () => {
    while (i < texto.length && /[\s,]/.test(texto[i]!)) i += 1;
  };
  const seAcaba = () => {
    saltarBlancos();
    if (i < texto.length) return false;
    cortado = true;
    return true;
  };

  function leerCadena(sitio: Sitio): string | typeof A_MEDIAS {
    let dentro = "";
    for (i += 1; i < texto.length; i += 1) {
      const signo = texto[i]!;
      if (signo === "\\") {
        dentro += signo + (texto[i + 1] ?? "");
        i += 1;
      } else if (signo !== '"') dentro += signo;
      else if (LO_DE_DETRAS[sitio].test(texto.slice(i + 1, i + 1 + SE_MIRA))) {
        i += 1;
        return leerTexto(`"${dentro}"`);
      } else dentro += '\\"';
    }
    cortado = true;
    return A_MEDIAS;
  }

  function leerSuelto(): unknown {
    const suelto = /^[-+.\w]+/.exec(texto.slice(i, i + 40))?.[0];
    if (suelto === undefined) throw new SyntaxError(`No se espera «${texto[i]}»`);
    i += suelto.length;
    if (i < texto.length) return JSON.parse(suelto);
    cortado = true;
    return A_MEDIAS;
  }

  function leerValor(sitio: Sitio): unknown {
    if (seAcaba()) return A_MEDIAS;
    if (texto[i] === '"') return leerCadena(sitio);
    if (texto[i] === "[") return leerLista();
    if (texto[i] !== "{") return leerSuelto();
    const ficha = leerFicha();
    return cortado ? A_MEDIAS : ficha;
  }

  function leerLista(): unknown[] {
    const lista: unknown[] = [];
    for (i += 1; !seAcaba() && texto[i] !== "]";) {
      const valor = leerValor("lista");
      if (valor !== A_MEDIAS) lista.push(valor);
    }
    i += 1;
    return lista;
  }

  function leerFicha(): Record<string, unknown> {
    const ficha: Record<string, unknown> = {};
    for (i += 1; !seAcaba() && texto[i] !== "}";) {
      if (texto[i] !== '"') throw new SyntaxError(`No se espera «${texto[i]}»`);
      const clave = leerCadena("clave");
      if (clave === A_MEDIAS || seAcaba()) break;
      i += 1; // los dos puntos
      const valor = leerValor("ficha");
      if (valor !== A_MEDIAS) ficha[clave] = valor;
    }
    i += 1;
    return ficha;
  }

  const objeto = leerFicha();
  return { objeto, cortado, resto: texto.slice(i) };
}
