import { beforeEach, expect, test } from "vitest";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { escribirAjuste, escribirAjustes, leerAjuste } from "./ajustes.ts";
import { obtenerBase } from "./base.ts";
import { actualizarCampos, consultarTodas, consultarUna, ejecutar, enTransaccionDeLaBase } from "./consultas.ts";

const orvela = nucleoDePrueba();
beforeEach(() => void ejecutar("DELETE FROM centros"));

const crear = (nombre: string) => ejecutar("INSERT INTO centros (nombre) VALUES (?)", nombre).id;
const nombres = () => consultarTodas<{ nombre: string }>("SELECT nombre FROM centros").map(({ nombre }) => nombre);
const fallar = () => {
  throw new Error("falla");
};

test("quien recoge un fallo de dentro conserva lo suyo; si falla lo de fuera no queda nada", () => {
  enTransaccionDeLaBase(() => {
    crear("fuera");
    enTransaccionDeLaBase(() => {
      crear("en medio");
      expect(() => enTransaccionDeLaBase(() => (crear("dentro"), fallar()))).toThrow("falla");
    });
  });
  expect(nombres()).toEqual(["fuera", "en medio"]);

  expect(() =>
    enTransaccionDeLaBase(() => (crear("nunca"), enTransaccionDeLaBase(() => crear("tampoco")), fallar())),
  ).toThrow("falla");
  expect(nombres()).toEqual(["fuera", "en medio"]);
  expect(obtenerBase().inTransaction).toBe(false);
});

test("si SQLite deshace la transacción entera, nada de lo que venga después se guarda suelto", () => {
  const intentar = () =>
    enTransaccionDeLaBase(() => {
      crear("antes");
      try {
        // Lo mismo que hace SQLite por su cuenta cuando el disco se llena.
        enTransaccionDeLaBase(() =>
          ejecutar("INSERT OR ROLLBACK INTO ajustes (clave, valor) VALUES ('tema', 'repetido')"),
        );
      } catch {
        crear("después");
      }
    });
  expect(intentar).toThrow("La transacción se ha deshecho entera");
  expect(nombres()).toEqual([]);
  enTransaccionDeLaBase(() => crear("la siguiente va bien"));
  expect(nombres()).toHaveLength(1);
});

test("si el disco se llena con el programa en marcha se dice, y al hacer sitio se sigue", async () => {
  const base = obtenerBase();
  const guardar = () => orvela.ajustes.escribir("control_losas", "x".repeat(8000));
  base.exec("VACUUM");
  base.pragma("max_page_count = 1"); // SQLite lo deja en lo que ya ocupa
  await expect(guardar()).rejects.toThrow("No queda sitio en el disco.");
  base.pragma("max_page_count = 1000000");
  await guardar();
});

test("una función que no acaba en el turno se rechaza y se deshace", async () => {
  const tarde = async () => {
    crear("antes de esperar");
    await Promise.resolve();
    fallar();
  };
  expect(() => enTransaccionDeLaBase(tarde)).toThrow("no puede ser asíncrona");
  await Promise.resolve();
  expect(nombres()).toEqual([]);
});

test("un grupo de ajustes se guarda entero o no se guarda, y cada valor tal como llega", () => {
  escribirAjuste("tema_modo", "  con espacios ");
  expect(leerAjuste("tema_modo")).toBe("  con espacios ");
  const grupo = [
    ["tema_modo", "oscuro"],
    ["estudio_activo", "999"],
  ] as const;
  expect(() => escribirAjustes(grupo)).toThrow("estudio_activo apunta a un estudio que no existe");
  expect(leerAjuste("tema_modo")).toBe("  con espacios ");
});

test("un parche cambia sólo las columnas permitidas, y un texto vacío borra lo que había", () => {
  const id = crear("IES");
  actualizarCampos("centros", id, { ciudad: " Cádiz ", nombre: "otro" }, ["ciudad", "tipo"]);
  expect(consultarUna("SELECT nombre, ciudad FROM centros")).toEqual({ nombre: "IES", ciudad: "Cádiz" });
  expect(actualizarCampos("centros", id, { ciudad: "", id: 7 }, ["ciudad", "tipo"])).toBe(1);
  expect(consultarUna("SELECT id, ciudad FROM centros")).toEqual({ id, ciudad: null });
  expect(actualizarCampos("centros", id, { id: 7 }, ["ciudad"])).toBe(0);
});

test("lo que falla después de dar su fila, como al llenarse el disco, no pasa por guardado", () => {
  obtenerBase().exec(`
    CREATE TEMP TABLE padres (id INTEGER PRIMARY KEY);
    CREATE TEMP TABLE hijas (padre INTEGER REFERENCES padres DEFERRABLE INITIALLY DEFERRED)`);
  const guardar = () => consultarUna("INSERT INTO hijas VALUES (1) RETURNING padre");
  expect(guardar).toThrow("FOREIGN KEY");
  ejecutar("INSERT INTO padres VALUES (1)");
  expect(guardar()).toEqual({ padre: 1 });
  obtenerBase().exec("DROP TABLE hijas; DROP TABLE padres");
});
