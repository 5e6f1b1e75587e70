/**
 * Un paso del esquema. Lo que ya se ha publicado no se toca: hay bases que lo aplicaron tal como está. Para cambiar
 * algo se añade otra al final de la lista.
 */
export interface Migracion {
  readonly version: number;
  readonly nombre: string;
  readonly sql: string;
  /** Renombra y borra tablas de las que cuelgan otras: se aplica sin claves foráneas y se comprueban al acabar. */
  readonly reconstruyeTablas?: true;
}
