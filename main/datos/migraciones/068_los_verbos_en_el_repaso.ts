/*
 * Rebuilds tarjetas so that its familia check also accepts 'verbos', with counts and signatures of
 * the cards compared before and after.
 */
import type { Migracion } from "./migracion.ts";
import { admitirFamilia } from "./reconstruirTarjetas.ts";

export default {
  version: 68,
  nombre: "068_los_verbos_en_el_repaso",
  reconstruyeTablas: true,
  sql: admitirFamilia("068", "verbos", ["academica", "vocabulario"]),
} satisfies Migracion;
