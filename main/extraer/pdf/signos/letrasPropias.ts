/** Las letras unidas que cada familia de LaTeX guarda en sitios que sólo ella conoce. */
const UNIDAS: readonly (readonly [RegExp, Readonly<Record<string, string>>])[] = [
  [/Libertine|Biolinum/, { "\ue039": "ft", "\ue03a": "ck", "\ue03c": "tt", "\ue049": "Th", "\ue0e0": "f" }],
  [/NewCM/, { "\ue009": "ft" }],
];

/** Las de Adobe que nacen pequeñas y en alto: «1.º», «2.ª», «3er». */
const ALTAS = "ªbdeilmºrst";

const cifra = (signo: string, cero: number): string => String(signo.charCodeAt(0) - cero);

/** Sin las cifras que una fuente guarda en sitios suyos, «2013» no se ve. En una de iconos, los mismos sitios son dibujos. */
export function conSusLetrasPropias(texto: string, nombre = ""): string {
  if (!/[\ue000-\uf8ff]/.test(texto)) return texto;
  const unidas = UNIDAS.find(([familia]) => familia.test(nombre))?.[1];
  if (unidas) {
    return texto
      .replace(/[\ue118-\ue121]/g, (signo) => cifra(signo, 0xe118))
      .replace(/[\ue000-\ue0ff]/g, (signo) => unidas[signo] ?? signo);
  }
  if (!/(?:Pro|Std|Exp)(?:-|$)/.test(nombre)) return texto;
  // El uno de las de Adobe va aparte.
  return texto
    .replaceAll("\uf6dc", "1")
    .replace(/[\uf639-\uf641]/g, (signo) => cifra(signo, signo > "\uf639" ? 0xf638 : 0xf639))
    .replace(/[\uf6e9-\uf6f3]/g, (signo) => ALTAS[signo.charCodeAt(0) - 0xf6e9]!);
}
