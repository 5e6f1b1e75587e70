import { useCallback } from "react";
import type { Apunte } from "../../../../bridge/contrato/apuntes.ts";
import { LARGO_DE_UNA_PETICION, LARGO_DE_UNA_PETICION_AQUI } from "../../../../comun/material/limites.ts";
import { describirCoste } from "../../../../comun/texto/numeros.ts";
import { AlmacenDelProveedorDeIA } from "../../../almacenes/index.ts";
import { Boton, usarLectura } from "../../../kit/index.ts";
import { AvisoDeModoDegradado } from "../../../piezas/index.ts";
import { FaltaLaInteligencia, redactar, usarInteligencia } from "../../../piezas/redaccion/index.ts";
import { orvela } from "../../../puente.ts";
import estilos from "./apuntes.module.css";

const PARA_EL_ESQUEMA = ["generar_esquema"] as const;

interface Props {
  readonly apunte: Apunte;
  readonly dibujando: boolean;
}

/** El botón, con lo que manda y lo que cuesta. */
export function PedirEsquema({ apunte, dibujando }: Props) {
  const { nombre, esLocal } = AlmacenDelProveedorDeIA();
  const inteligencia = usarInteligencia(PARA_EL_ESQUEMA);
  // Lo que cuesta depende de lo largo que sea: se vuelve a mirar cuando se edita.
  const estimar = useCallback(() => orvela.apuntes.estimarEsquema(apunte.id), [apunte]);
  const { datos: centimos } = usarLectura(estimar);
  const que =
    apunte.contenido_md.length > (esLocal ? LARGO_DE_UNA_PETICION_AQUI : LARGO_DE_UNA_PETICION)
      ? "el principio de cada apartado de este apunte, porque entero no cabe,"
      : "este apunte";
  if (inteligencia.estado !== "lista") {
    return <FaltaLaInteligencia inteligencia={inteligencia} para="dibujar un esquema" />;
  }
  return (
    <>
      <div className={`fila ${estilos.renglon}`}>
        <Boton
          tamano="sm"
          icono="temario"
          cargando={dibujando}
          onClick={() => void redactar("esquema", apunte, () => orvela.apuntes.esquema(apunte.id))}
        >
          Crear esquema
        </Boton>
        {centimos !== null && !dibujando && (
          <p className={estilos.nota}>
            «Crear esquema» {esLocal ? `lee ${que} en tu propio ordenador` : `manda ${que} a ${nombre}`}.{" "}
            {describirCoste(centimos, esLocal)}
          </p>
        )}
      </div>
      <AvisoDeModoDegradado funcion="generar_esquema" refresco={dibujando} />
    </>
  );
}
