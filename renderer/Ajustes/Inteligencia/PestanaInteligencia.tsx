import { ClasesQueSeConviertenSolas } from "./ClasesQueSeConviertenSolas.tsx";
import { GastoDeIA } from "./GastoDeIA.tsx";
import { ModelosDeCadaCosa } from "./ModelosDeCadaCosa.tsx";
import { ModosRapidos } from "./ModosRapidos.tsx";
import { ProveedorDeIA } from "./ProveedorDeIA.tsx";
import { usarInteligencia } from "./usarInteligencia.ts";

/** Quién pone la inteligencia, cuánto puede gastar y qué hace con ella cada cosa. */
export function PestanaInteligencia() {
  const inteligencia = usarInteligencia();
  return (
    <>
      <ProveedorDeIA {...inteligencia} />
      <ClasesQueSeConviertenSolas {...inteligencia} />
      <GastoDeIA {...inteligencia} />
      <ModosRapidos {...inteligencia} />
      <ModelosDeCadaCosa {...inteligencia} />
    </>
  );
}
