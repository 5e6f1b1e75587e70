import { ATAJOS_DEL_DIARIO } from "./marcas.ts";

/** «⌘⇧H», o «Ctrl+Mayús+H» donde la tecla de comando es una palabra. */
const escribirAtajo = (teclaComando: string, comoSeEscribe: string) =>
  teclaComando === "⌘" ? `⌘${comoSeEscribe}` : `${teclaComando}+${comoSeEscribe.replace("⇧", "Mayús+")}`;

export function explicarLasMarcas(teclaComando: string): string {
  const atajos = ATAJOS_DEL_DIARIO.map(
    ({ nombre, comoSeEscribe }) => `${nombre.toLowerCase()} ${escribirAtajo(teclaComando, comoSeEscribe)}`,
  );
  return `${atajos.join(" · ")}. Un guion y un espacio empiezan una lista, y el Intro la sigue. Lo que se guarda es tu texto tal cual: las marcas se ven al releerlo.`;
}
