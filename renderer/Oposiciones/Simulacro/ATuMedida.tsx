import { type ReactNode, useState } from "react";
import type { MedidaDeSimulacro } from "../../../bridge/contrato/oposiciones.ts";
import { limitesDelSimulacro as limites, PENALIZACIONES_A_MEDIDA } from "../../../comun/oposiciones/paquete.ts";
import { textoDePenalizacion } from "../../../comun/oposiciones/penalizacion.ts";
import { leerDecimal } from "../../../comun/texto/numeros.ts";
import { Boton, CampoDeNumero, CampoDeSeleccion } from "../../kit/index.ts";
import { Plegable } from "../../piezas/index.ts";
import comunes from "../Oposiciones.module.css";
import estilos from "./Simulacro.module.css";

export type Medida = Required<MedidaDeSimulacro>;

interface Props {
  readonly medida: Medida;
  readonly detalle: string;
  readonly puesta: boolean;
  readonly conSupuestos: boolean;
  readonly alCambiar: (medida: Medida) => void;
  readonly alElegir: () => void;
}

export function ATuMedida({ medida, detalle, puesta, conSupuestos, alCambiar, alElegir }: Props) {
  const { test, preguntasDeSupuestos, minutos, penalizacion } = medida;
  const cambiar = (cambio: MedidaDeSimulacro) => alCambiar({ ...medida, ...cambio });
  const suya = PENALIZACIONES_A_MEDIDA.findIndex((una) => Math.abs(una - penalizacion) < 1e-9);
  const opciones = PENALIZACIONES_A_MEDIDA.map((una, i) => ({ valor: String(i), titulo: textoDePenalizacion(una) }));
  return (
    <Plegable titulo="A tu medida">
      <div className={estilos.campos}>
        <Numero
          etiqueta="Preguntas de test"
          valor={test}
          minimo={1}
          maximo={limites.test}
          alCambiar={(n) => cambiar({ test: n })}
        />
        {conSupuestos && (
          <Numero
            etiqueta="Preguntas de supuestos"
            valor={preguntasDeSupuestos}
            minimo={0}
            maximo={limites.preguntasDeSupuestos}
            alCambiar={(n) => cambiar({ preguntasDeSupuestos: n })}
          />
        )}
        <Numero
          etiqueta="Minutos (0, sin reloj)"
          valor={minutos ?? 0}
          minimo={0}
          maximo={limites.minutos}
          alCambiar={(n) => cambiar({ minutos: n || null })}
        />
        <CampoDeSeleccion
          etiqueta="Los fallos"
          // La del tribunal puede ser otra: se dice, y se queda mientras no se elija.
          opciones={suya < 0 ? [{ valor: "-1", titulo: textoDePenalizacion(penalizacion) }, ...opciones] : opciones}
          value={String(suya)}
          onChange={({ target }) =>
            cambiar({ penalizacion: PENALIZACIONES_A_MEDIDA[Number(target.value)] ?? penalizacion })
          }
        />
      </div>
      <Boton activo={puesta} className={comunes.boton} onClick={alElegir}>
        Usar éste: {detalle}
      </Boton>
    </Plegable>
  );
}

interface PropsDeNumero {
  readonly etiqueta: ReactNode;
  readonly valor: number;
  readonly minimo: number;
  readonly maximo: number;
  readonly alCambiar: (valor: number) => void;
}

/** Mientras se escribe se queda lo escrito: con el campo vacío vuelto a 1, teclear 30 daría 130. */
function Numero({ etiqueta, valor, minimo, maximo, alCambiar }: PropsDeNumero) {
  const [escrito, escribir] = useState<string | null>(null);
  return (
    <CampoDeNumero
      entero
      etiqueta={etiqueta}
      minimo={minimo}
      maximo={maximo}
      value={escrito ?? String(valor)}
      onChange={({ target }) => {
        escribir(target.value);
        const leido = target.value.trim() === "" ? 0 : leerDecimal(target.value);
        if (leido !== undefined) alCambiar(Math.min(maximo, Math.max(minimo, Math.round(leido))));
      }}
      onBlur={() => escribir(null)}
    />
  );
}
