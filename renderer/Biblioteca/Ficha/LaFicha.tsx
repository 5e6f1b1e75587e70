import { useMemo } from "react";
import { Cifra, Losa } from "../../kit/index.ts";
import { decirTamano } from "../datosDeFuente.ts";
import estilos from "./FichaDeFuente.module.css";
import type { PropsDeLaFicha } from "./TextoDeLaFuente.tsx";
import { avisosDeLectura, decirPaginas } from "./textosDeLaFicha.ts";

export function LaFicha({ fuente, metadatos }: PropsDeLaFicha) {
  const { tipo, bytes, texto_bruto, transcripcion_dudosa } = fuente;
  const palabras = useMemo(() => texto_bruto?.match(/\S+/g)?.length ?? 0, [texto_bruto]);
  const avisos = avisosDeLectura(metadatos, transcripcion_dudosa !== null);
  return (
    <Losa nivel={3} titulo="La ficha">
      <div className={estilos.cifras}>
        <Cifra rotulo="Tipo" valor={tipo.toUpperCase()} />
        {bytes !== null && <Cifra rotulo="Tamaño" valor={decirTamano(bytes)} />}
        {metadatos.paginas !== undefined && <Cifra rotulo="Páginas" valor={decirPaginas(metadatos)} />}
        {metadatos.diapositivas !== undefined && <Cifra rotulo="Diapositivas" valor={metadatos.diapositivas} />}
        {palabras > 0 && <Cifra rotulo="Palabras" valor={palabras.toLocaleString("es")} />}
      </div>
      {/* Sin texto, el motivo ya está en el sitio del texto. */}
      {texto_bruto &&
        avisos.map((aviso) => (
          <p key={aviso} className={estilos.aviso}>
            {aviso}
          </p>
        ))}
    </Losa>
  );
}
