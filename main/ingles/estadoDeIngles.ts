import type { EstadoDeIngles } from "../../bridge/contrato/ingles.ts";
import { leerNivelMcer, MODOS_DE_IDIOMA } from "../../comun/idioma.ts";
import { hoy } from "../../comun/tiempo/fechas.ts";
import { leerAjuste } from "../datos/index.ts";
import { hayInteligencia } from "../ia/index.ts";
import { topeDeVocabulario } from "../tarjetas/index.ts";
import { nivelDeIngles, nivelMedido, techoDeIngles } from "./nivel/nivelDeIngles.ts";
import { resumenDelVocabulario } from "./palabras/vocabulario.ts";

export function estadoDeIngles(): EstadoDeIngles {
  const modo = leerAjuste("idioma_modo")?.trim();
  const { total: palabras, aprendidas } = resumenDelVocabulario(hoy());
  return {
    modo: MODOS_DE_IDIOMA.find((uno) => uno === modo) ?? "bilingue_suave",
    nivel: nivelMedido(),
    nivelSupuesto: nivelDeIngles(),
    techo: techoDeIngles(),
    objetivo: leerNivelMcer(leerAjuste("ingles_objetivo")) ?? "B2",
    topeDiario: topeDeVocabulario(),
    palabras,
    aprendidas,
    hayClave: hayInteligencia(),
  };
}
