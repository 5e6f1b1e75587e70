import { expect, test, vi } from "vitest";
import { ErrorDeUso, ErrorPasajero } from "./errores.ts";
import { causaAlTrabajar, textoDeErrorConDetalle, textoDeErrorDeLectura } from "./textosDeError.ts";

const conCodigo = (code: string, mensaje = "") => Object.assign(new Error(mensaje), { code });
const conNombre = (name: string, mensaje: string) => Object.assign(new Error(mensaje), { name });

test.each<[unknown, string]>([
  [new ErrorDeUso("Falta el fichero.", "/datos"), "Falta el fichero."],
  [new ErrorPasajero("No hay red."), "No hay red."],
  [
    conCodigo("EPERM", "permission denied"),
    "El fichero está abierto en otro programa. Ciérralo y vuelve a intentarlo.",
  ],
  [conCodigo("EISDIR"), "Eso es una carpeta. Arrastra los ficheros que hay dentro."],
  [conNombre("PasswordException", "No se abre"), "Este PDF pide contraseña, así que no se puede leer."],
  [new Error("Invalid PDF structure."), "Este PDF está dañado y no se ha podido abrir."],
  [
    new Error("End of central directory record signature not found"),
    "El fichero está dañado o no es del tipo que dice su extensión.",
  ],
])("al leer, %s se cuenta con su frase", (fallo, frase) => expect(textoDeErrorDeLectura(fallo)).toBe(frase));

test("lo que nadie ha traducido se apunta y se cuenta en general", () => {
  const registro = vi.spyOn(console, "error").mockImplementation(() => {});
  for (const fallo of ["vaya", null, undefined, { raro: true }]) {
    expect(textoDeErrorDeLectura(fallo)).toBe("No se ha podido leer este fichero.");
  }
  expect(registro).toHaveBeenCalledTimes(4);
  registro.mockRestore();
});

test.each<[unknown, RegExp]>([
  [
    new Error("database is locked"),
    /^Los datos están ocupados .*\n\nDetalle técnico, para quien te ayude: database is/,
  ],
  [new Error("busy: corrupt page"), /^Los datos están ocupados/],
  [new Error("file is not a database"), /^El fichero de datos está dañado/],
  [conCodigo("EACCES", "EACCES: open"), /^No hay permiso para escribir/],
  ["otra cosa", /^Algo ha fallado al abrir los datos, y no se ha tocado nada\.\n\n.*: otra cosa$/],
  [new ErrorDeUso("Sin sitio.", "/datos"), /^Sin sitio\.\n\nDetalle técnico, para quien te ayude: \/datos$/],
  [new ErrorDeUso("Sin sitio."), /^Sin sitio\.$/],
])("al abrir los datos, %s lleva su causa y su detalle", (fallo, texto) =>
  expect(textoDeErrorConDetalle(fallo)).toMatch(texto),
);

test("con ORVELA abierta no se pide volver a abrirla", () => {
  expect(causaAlTrabajar(new Error("database or disk is full"))).toBe(
    "No queda sitio en el disco. Haz hueco y vuelve a intentarlo.",
  );
  expect(causaAlTrabajar(new Error("database is locked"))).toMatch(/Ciérralos y vuelve a intentarlo\.$/);
  expect(causaAlTrabajar(new Error("otra cosa"))).toBeUndefined();
});
