import { useCallback } from "react";
import { describirCoste, formatearCaracteres } from "../../../comun/texto/numeros.ts";
import { AlmacenDelProveedorDeIA } from "../../almacenes/index.ts";
import { usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./Audio.module.css";

/** Lo que cuesta un guion y, con un tema elegido, lo que se manda de él y por cuánto. */
export function LoQueCuesta({ tema }: { readonly tema: string }) {
  const { nombre, esLocal } = AlmacenDelProveedorDeIA();
  const estimar = useCallback(async () => (await orvela.audio.estimar(Number(tema))) ?? "muy poco", [tema]);
  const { datos } = usarLectura(tema === "" ? null : estimar);
  const estimacion = tema === "" ? null : datos;
  return (
    <div className={estilos.nota}>
      <p>
        {esLocal
          ? "Escribir el guion lo hace el modelo de tu ordenador y no cuesta nada. Leerlo en voz alta, tampoco."
          : "Escribir el guion cuesta unos céntimos: lo hace el modelo grande, porque escribir para el oído es otro oficio. Leerlo en voz alta no cuesta nada."}
      </p>
      {estimacion === "muy poco" ? (
        <p>Este tema tiene muy pocos apuntes para sacar un audio. Hazlos antes, desde su material en la Biblioteca.</p>
      ) : (
        estimacion &&
        !esLocal && (
          <p>
            De este tema se mandan a {nombre} sus apuntes, {formatearCaracteres(estimacion.caracteres)}.{" "}
            {describirCoste(estimacion.centimos)}
          </p>
        )
      )}
    </div>
  );
}
