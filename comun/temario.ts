/** Una línea del temario ya leída: un tema (0) o un subtema del último tema (1). */
export interface LineaDeTemario {
  readonly numero?: string;
  readonly titulo: string;
  readonly nivel: 0 | 1;
}
