import { catalogo } from "../../../bridge/contrato/catalogo.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { exigirCursoActivo } from "../../cursos/index.ts";
import { registrarCanal } from "../../nucleo/index.ts";
import { aplicarTitulacion } from "./aplicarTitulacion.ts";
import { MODELOS_OFICIALES } from "./modelosOficiales.ts";
import { CATALOGO_DE_TITULACIONES } from "./titulaciones.ts";

export function registrarCatalogo(): void {
  registrarCanal(catalogo.listar, () => [...CATALOGO_DE_TITULACIONES]);
  registrarCanal(catalogo.modelos, () => [...MODELOS_OFICIALES]);
  registrarCanal(
    catalogo.aplicar,
    (_emisor, clave) => {
      const titulacion = CATALOGO_DE_TITULACIONES.find((una) => una.clave === clave);
      if (!titulacion) throw new ErrorDeUso("Esa titulación no está en el catálogo.");
      return aplicarTitulacion(titulacion, exigirCursoActivo());
    },
    exigirCursoActivo,
  );
}
