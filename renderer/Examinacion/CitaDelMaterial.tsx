import { TextoConFormulas } from "../piezas/lectura/index.ts";

/** La frase del apunte de la que sale una pregunta. Se copió con la negrita tal como está escrita por dentro. */
export const CitaDelMaterial = ({ cita }: { readonly cita: string }) => (
  <>
    De tu material: «<TextoConFormulas texto={cita.replace(NEGRITA, "$1")} />»
  </>
);

/** Sin letras ni cifras pegadas: en «2**3**4» los asteriscos son de la cuenta. */
const NEGRITA = /(?<![\p{L}\p{N}])\*\*(\S|\S.*?\S)\*\*(?![\p{L}\p{N}])/gu;
