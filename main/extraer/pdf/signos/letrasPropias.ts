/** Las letras unidas y las cifras que Libertine, la letra de muchos trabajos hechos con LaTeX, guarda en sitios que sólo ella conoce. */
const DE_LIBERTINE: Readonly<Record<string, string>> = {
  "\ue039": "ft",
  "\ue03a": "ck",
  "\ue03c": "tt",
  "\ue049": "Th",
  "\ue0e0": "f",
};

const cifra = (signo: string, cero: number): string => String(signo.charCodeAt(0) - cero);

/** Sin ellas, «2013» no se ve. En una fuente de iconos, los mismos sitios son dibujos. */
export function conSusLetrasPropias(texto: string, nombre = ""): string {
  if (/Libertine|Biolinum/.test(nombre)) {
    return texto
      .replace(/[\ue118-\ue121]/g, (signo) => cifra(signo, 0xe118))
      .replace(/[\ue039-\ue0e0]/g, (signo) => DE_LIBERTINE[signo] ?? signo);
  }
  // Las de Adobe, con el uno aparte.
  return /(?:Pro|Std)(?:-|$)/.test(nombre)
    ? texto
        .replaceAll("\uf6dc", "1")
        .replace(/[\uf639-\uf641]/g, (signo) => cifra(signo, signo > "\uf639" ? 0xf638 : 0xf639))
    : texto;
}
