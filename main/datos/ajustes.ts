import { consultarUna, ejecutar } from "./base.ts";

export const leerAjuste = (clave: string): string | null =>
  consultarUna<{ valor: string | null }>("SELECT valor FROM ajustes WHERE clave = ?", clave)?.valor ?? null;

export function escribirAjuste(clave: string, valor: string): void {
  ejecutar(
    `INSERT INTO ajustes (clave, valor) VALUES (?, ?)
     ON CONFLICT (clave) DO UPDATE SET valor = excluded.valor, actualizado_en = datetime('now')`,
    clave,
    valor,
  );
}
