import { adaptarAtajo } from "../../../comun/texto/textos.ts";
import { ATAJOS_DEL_DIARIO } from "./marcas.ts";

export function explicarLasMarcas(teclaComando: string): string {
  const atajos = ATAJOS_DEL_DIARIO.map(
    ({ nombre, comoSeEscribe }) => `${nombre.toLowerCase()} ${adaptarAtajo(`⌘${comoSeEscribe}`, teclaComando)}`,
  );
  return `${atajos.join(" · ")}. Un guion y un espacio empiezan una lista, y el Intro la sigue. Lo que se guarda es tu texto tal cual: las marcas se ven al releerlo.`;
}
