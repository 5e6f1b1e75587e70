/** Del mejor modelo de cada proveedor al más barato. */
export const NIVELES_IA = ["potente", "medio", "rapido"] as const;
export type NivelIa = (typeof NIVELES_IA)[number];

/** Cuánto piensa el modelo antes de contestar, de menos a más. */
export const ESFUERZOS_IA = ["low", "medium", "high", "xhigh", "max"] as const;
export type EsfuerzoIa = (typeof ESFUERZOS_IA)[number];

export const MODOS_IA = ["ahorro", "equilibrado", "calidad", "solo_local"] as const;
export type ModoIa = (typeof MODOS_IA)[number];

export const PROVEEDORES = ["anthropic", "gemini", "openai", "openrouter", "ollama"] as const;
export type ClaveDeProveedor = (typeof PROVEEDORES)[number];
