import { useEffect, useState } from "react";
import type { RespuestaDeConjugar } from "../../../bridge/contrato/verbos.ts";
import type { PeticionDeImpresion } from "../../../comun/papel.ts";
import { NOMBRE_DE_LA_LENGUA } from "../../../comun/verbos/lenguas.ts";
import { orvela } from "../../puente.ts";
import { TablaDeVerbo } from "../../Verbos/Tabla/TablaDeVerbo.tsx";
import { CabeceraDePapel, HojaFallida } from "./CabeceraDePapel.tsx";
import { darPorLista } from "./pintado.ts";

type Props = Omit<Extract<PeticionDeImpresion, { que: "verbo" }>, "que">;

/** La tabla de un verbo, para el papel. */
export function HojaDeVerbo({ lengua, verbo, sentido }: Props) {
  const [conjugado, ponerConjugado] = useState<RespuestaDeConjugar | "fallo" | null>(null);
  useEffect(() => {
    void orvela.verbos.conjugar({ lengua, verbo, sentido }).then(ponerConjugado, () => ponerConjugado("fallo"));
  }, [lengua, verbo, sentido]);
  useEffect(() => {
    if (conjugado) void darPorLista();
  }, [conjugado]);

  if (!conjugado) return <main className="papel" />;
  if (conjugado === "fallo") return <HojaFallida>No se ha podido conjugar el verbo.</HojaFallida>;
  const { resultado, sentidos, personas } = conjugado;
  if (!resultado.ok) return <HojaFallida>{resultado.motivo}</HojaFallida>;
  return (
    <main className="papel">
      <CabeceraDePapel>
        <span className="papel-de-que">Tiempos verbales · {NOMBRE_DE_LA_LENGUA[lengua]}</span>
      </CabeceraDePapel>
      {sentidos.length > 1 && <p>Sentido: {sentidos[sentido]}</p>}
      <TablaDeVerbo papel tabla={resultado.tabla} personas={personas} />
    </main>
  );
}
