import estilos from "./Fallo.module.css";

interface Props {
  readonly porque: string | null;
  /** Lo ha parado quien lo pidió: que no haya salido no es ninguna alarma. */
  readonly parado?: boolean;
}

/** Por qué no ha salido lo que se acaba de pedir, dicho donde se pidió. */
export const Fallo = ({ porque, parado = false }: Props) =>
  porque !== null && (
    <p role={parado ? "status" : "alert"} className={parado ? estilos.parado : estilos.fallo}>
      {porque}
    </p>
  );
