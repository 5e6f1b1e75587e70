import type { ProveedoresDeIa, ProveedorIa } from "../../bridge/contrato/ia.ts";
import type { ClaveDeProveedor } from "../../comun/inteligencia/niveles.ts";
import { tieneClave } from "./claves.ts";
import { modelosDe } from "./modelos.ts";
import { proveedorActual, PROVEEDORES_IA } from "./proveedores.ts";

export const verProveedores = (): ProveedoresDeIa => ({
  cual: proveedorActual().clave,
  lista: PROVEEDORES_IA,
  claves: deCadaUno(tieneClave),
  modelos: deCadaUno(modelosDe),
});

const deCadaUno = <T>(ver: (proveedor: ProveedorIa) => T) =>
  Object.fromEntries(PROVEEDORES_IA.map((proveedor) => [proveedor.clave, ver(proveedor)])) as Record<
    ClaveDeProveedor,
    T
  >;
