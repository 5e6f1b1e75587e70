import { ingles } from "../../bridge/contrato/ingles.ts";
import { registrarCanal } from "../nucleo/index.ts";
import { documentoBilingue, traducirParte } from "./alLado/documentoBilingue.ts";

/** Leer un documento en inglés con su traducción al lado. */
export function registrarDocumentos(): void {
  registrarCanal(ingles.documento, (_emisor, documento) => documentoBilingue(documento));
  registrarCanal(ingles.documentoParte, (_emisor, parte) => traducirParte(parte));
}
