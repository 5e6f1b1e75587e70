/** Quién hace ORVELA. Las direcciones son de muestra hasta que el estudio ponga las suyas. */
export const ESTUDIO = { nombre: "Zembrat", web: "https://zembrat.example" } as const;
export const AUTOR = { nombre: "Alma Zembrat", web: "https://alma.zembrat.example" } as const;
