/** Por dónde va cada tema, de menos a más. */
export const ESTADOS_DE_TEMA = ["pendiente", "en_curso", "dado", "dominado"] as const;
export type EstadoDeTema = (typeof ESTADOS_DE_TEMA)[number];

export const TIPOS_DE_CENTRO = ["academia", "instituto", "universidad", "online", "otro"] as const;
export type TipoDeCentro = (typeof TIPOS_DE_CENTRO)[number];

export const TIPOS_DE_NOTA = ["nota", "aviso_profesor", "duda", "idea"] as const;
export type TipoDeNota = (typeof TIPOS_DE_NOTA)[number];

/** De 0 a 10 y con dos decimales como mucho. */
export function esNotaFinalValida(nota: number): boolean {
  const centesimas = nota * 100;
  // 7,12 × 100 no da 712 justo: la millonésima perdona lo que pierden los decimales en binario.
  return nota >= 0 && nota <= 10 && Math.abs(centesimas - Math.round(centesimas)) < 1e-6;
}
