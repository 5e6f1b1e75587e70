import { expect, test } from "vitest";
import { descodificarTexto } from "./descodificarTexto.ts";

function codificar(texto: string, alfabeto: string): Uint8Array {
  const descodificador = new TextDecoder(alfabeto);
  const byteDe = new Map(Array.from({ length: 256 }, (_, byte) => [descodificador.decode(Uint8Array.of(byte)), byte]));
  return Uint8Array.from(texto, (letra) => byteDe.get(letra)!);
}

test("un fichero de texto conserva sus letras, lo haya escrito Windows o un Mac y en la lengua que sea", () => {
  const casos = [
    ["windows-1252", "¿Qué pasó en 1812? «La Pepa», la física, 3º B… 20 €"],
    ["windows-1252", "A distribuição, a coleção e não só: forêt, cœur, Straße für Schüler"],
    ["windows-1252", "He didn’t know—nobody did."],
    ["macintosh", "Más ñandú y cigüeñas — la célula, l’informació de la física"],
    ["macintosh", "NÚÑEZ PEÑA;7,5"],
  ] as const;
  for (const [alfabeto, texto] of casos) expect(descodificarTexto(codificar(texto, alfabeto))).toBe(texto);
  const danados = [
    ["a\xc3 o, m\xc3\xa1s, informaci\xc3\xb3n", "a\ufffd o, más, información"],
    ["a\xc3o", "a\ufffdo"],
    ["Sube a\xc3", "Sube a\ufffd"],
  ] as const;
  for (const [bytes, texto] of danados) expect(descodificarTexto(Buffer.from(bytes, "latin1"))).toBe(texto);
});
