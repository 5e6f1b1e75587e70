import { useCallback, useEffect, useRef, useState } from "react";
import { Boton, EstadoDeCarga, Losa, usarLectura } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import { AccionesDelApunte, type LoDeAlLado } from "./AccionesDelApunte.tsx";
import estilos from "./apuntes.module.css";
import { describirAutoria } from "./frasesDeApuntes.ts";
import { HerramientasDelApunte } from "./Herramientas/HerramientasDelApunte.tsx";
import { usarCitaPedida } from "../usarCitaPedida.ts";
import { VistaDelApunte } from "./VistaDelApunte.tsx";

interface Props {
  readonly apunteId: number;
  readonly alVolver: () => void;
}

/** Un apunte cuyo material ya se borró: se lee, se edita y se estudia como los demás. */
export function ApunteSuelto({ apunteId, alVolver }: Props) {
  const carga = usarLectura(useCallback(async () => ({ apunte: await orvela.apuntes.obtener(apunteId) }), [apunteId]));
  const [alLado, ponerAlLado] = useState<LoDeAlLado | null>(null);
  const vista = usarCitaPedida("apunte");
  const apunte = carga.datos?.apunte ?? null;
  const losa = useRef<HTMLElement>(null);
  useEffect(() => losa.current?.querySelector("button")?.focus(), []);
  return (
    <Losa
      ref={losa}
      nivel={2}
      titulo={apunte?.titulo ?? "Apunte"}
      pie={apunte && describirAutoria(apunte)}
      accion={
        <Boton variante="fantasma" tamano="sm" icono="izquierda" onClick={alVolver}>
          Volver
        </Boton>
      }
    >
      <EstadoDeCarga carga={carga} alto={220}>
        {() =>
          apunte ? (
            <div className="columna-16">
              <AccionesDelApunte
                apunte={apunte}
                vista={vista}
                alLado={alLado}
                ponerAlLado={ponerAlLado}
                laFuenteTieneTexto={false}
                alLeerEnIngles={null}
                pasandoAIngles={false}
                alRehacer={null}
                rehaciendo={false}
                alCambiar={carga.releer}
                alBorrar={alVolver}
              />
              <p className={estilos.nota}>El documento del que salió ya no está en la Biblioteca.</p>
              <VistaDelApunte ref={vista} apunte={apunte} fuente={null} alLado={alLado} />
              <HerramientasDelApunte apunte={apunte} alCambiar={carga.releer} />
            </div>
          ) : (
            <p>Ese apunte ya no está.</p>
          )
        }
      </EstadoDeCarga>
    </Losa>
  );
}
