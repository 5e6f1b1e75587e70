const CON_NOMBRE: Readonly<Record<string, string>> = {
  amp: "&",
  lt: "<",
  gt: ">",
  quot: '"',
  apos: "'",
  nbsp: "\u00a0",
};

/** Los textos que vienen de Word o de una web traen «&amp;» donde se lee «&». */
export const leerEntidades = (texto: string): string =>
  texto.includes("&")
    ? texto.replace(
        /&(?:#(\d{1,7})|#x([\da-f]{1,6})|(\w+));/gi,
        (entera, decimal, hexa, nombre: string | undefined) => {
          if (nombre !== undefined) return CON_NOMBRE[nombre.toLowerCase()] ?? entera;
          const codigo = decimal ? Number(decimal) : Number.parseInt(hexa as string, 16);
          return codigo > 0 && codigo <= 0x10ffff ? String.fromCodePoint(codigo) : entera;
        },
      )
    : texto;
