import { useEffect, useState } from "react";
import type { PortadasDelDiario } from "../../../bridge/contrato/diario.ts";
import type { AspectoDelDiario, PortadaDelMes } from "../../../comun/aspecto/cuaderno.ts";
import { orvela } from "../../puente.ts";
import { usarEleccion } from "../usarEleccion.ts";

export type Vestir = (cambio: Partial<AspectoDelDiario>) => void;
export type Cuaderno = ReturnType<typeof usarCuaderno>;

/** Cómo está vestido el cuaderno. Si no se puede leer, se escribe igual: sólo va sin vestir. */
export function usarCuaderno() {
  const [aspecto, ponerAspecto] = useState<AspectoDelDiario | null>(null);
  const [portadas, ponerPortadas] = useState<PortadasDelDiario>({});
  const elegirAspecto = usarEleccion(ponerAspecto);
  const elegirPortadas = usarEleccion(ponerPortadas);

  useEffect(() => {
    orvela.diario.aspecto().then(ponerAspecto, () => {});
    orvela.diario.portadas().then(ponerPortadas, () => {});
  }, []);

  const vestir: Vestir = (cambio) => {
    if (!aspecto) return;
    const elegido = { ...aspecto, ...cambio };
    void elegirAspecto(aspecto, elegido, () => orvela.diario.ponerAspecto(elegido));
  };
  const ponerPortada = (mes: string, portada: PortadaDelMes) => {
    const { [mes]: _, ...demas } = portadas;
    const elegidas = portada === "ninguna" ? demas : { ...demas, [mes]: portada };
    void elegirPortadas(portadas, elegidas, () => orvela.diario.ponerPortada({ mes, portada }));
  };
  return { aspecto, vestir, portadas, ponerPortada };
}
