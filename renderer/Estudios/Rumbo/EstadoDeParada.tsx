import type { Hito } from "../../../bridge/contrato/rumbo.ts";
import { escribirSinCeros } from "../../../comun/texto/numeros.ts";
import { formatearFechaLarga } from "../../../comun/tiempo/fechas.ts";
import { Insignia } from "../../kit/index.ts";

export function EstadoDeParada({ parada }: { readonly parada: Hito }) {
  const { estado, hecho_en, nota, nota_texto } = parada;
  if (estado === "en curso") return <Insignia tono="acento">Ahora mismo</Insignia>;
  if (estado !== "hecho") return <Insignia>{estado === "descartado" ? "Descartada" : "Pendiente"}</Insignia>;
  const conNota = nota === null ? nota_texto : `Nota ${escribirSinCeros(nota)}`;
  return (
    <>
      <Insignia tono="acento">Hecha</Insignia>
      {hecho_en && <Insignia>{formatearFechaLarga(hecho_en)}</Insignia>}
      {conNota && <Insignia>{conNota}</Insignia>}
    </>
  );
}
