import { Esqueleto, FalloAlLeer, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import type { PropsDePestana } from "../sala.ts";
import { ComoVas } from "./ComoVas.tsx";

/** Aquí y no con lo demás de la sala: con años de exámenes, es lo que más tarda. */
async function leerProgreso() {
  const [evolucion, radar, calor] = await Promise.all([
    orvela.examenes.evolucion(),
    orvela.examenes.radar(),
    orvela.examenes.calor(),
  ]);
  return { evolucion, radar, calor };
}

export function PestanaDeProgreso({ acciones }: PropsDePestana) {
  const { datos, fallo, recargar } = usarLectura(leerProgreso);
  if (datos) return <ComoVas {...datos} alMontar={acciones.montar} />;
  if (fallo === null) return <Esqueleto alto={260} radio={20} rotulo="Mirando cómo vas" />;
  return <FalloAlLeer titulo="No se ha podido leer cómo vas" texto={fallo} alReintentar={recargar} />;
}
