import type { RevisionDeTiempos } from "../../../bridge/contrato/verbos.ts";
import { fraseDeCosteGastado } from "../../../comun/texto/numeros.ts";
import { LARGO_DEL_TEXTO_A_REVISAR, type LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { usarBorrador } from "../../almacenes/index.ts";
import { Boton, CampoDeTexto, Losa } from "../../kit/index.ts";
import { CajaDeCoste, ListaDeDescartes, usarFocoPerdido, usarPedidoConPrecio } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "../Verbos.module.css";

export function RevisarTiempos({ lengua }: { readonly lengua: LenguaDeVerbos }) {
  const [texto, escribir, olvidar] = usarBorrador(`verbos:texto:${lengua}`, "");
  const { precio, llegado, ocupado, olvidarElPrecio, mirarElPrecio, pedir } = usarPedidoConPrecio<RevisionDeTiempos>();
  return (
    <Losa titulo="Revisar los tiempos de un texto" ayudaDe="verbos-con-ia">
      <div className="columna-16">
        <p className={estilos.nota}>
          Pega un texto tuyo. La inteligencia dice qué verbos deberían ir en otro tiempo y por qué; la forma nueva la
          escribe el motor. Que el tiempo elegido sea el que pide la frase es criterio de la inteligencia: va con su
          motivo para que lo juzgues tú, y un motivo que cite una forma que el motor no respalda se descarta con su
          cambio.
        </p>
        <CampoDeTexto
          multilinea
          rows={7}
          etiqueta="Tu texto"
          lang={lengua}
          value={texto}
          maxLength={LARGO_DEL_TEXTO_A_REVISAR}
          onChange={({ target }) => {
            if (target.value) escribir(target.value);
            else olvidar();
            olvidarElPrecio();
          }}
        />
        {precio ? (
          <CajaDeCoste
            coste={precio}
            funcion="verbos_corregir_texto"
            ocupado={ocupado}
            alPedirlo={() => void pedir(() => orvela.verbos.iaCorregirTexto({ lengua, texto }))}
          />
        ) : (
          <div>
            <Boton
              cargando={ocupado}
              disabled={!texto.trim()}
              onClick={() => void mirarElPrecio(() => orvela.verbos.iaCuesta({ que: "corregir_texto", lengua, texto }))}
            >
              Ver lo que costaría
            </Boton>
          </div>
        )}
        {llegado && <Revision key={llegado.numero} lengua={lengua} {...llegado.datos} />}
      </div>
    </Losa>
  );
}

type PropsDeRevision = RevisionDeTiempos & { readonly lengua: LenguaDeVerbos };

function Revision({ lengua, cambios, motivos, costeCentimos }: PropsDeRevision) {
  const sitio = usarFocoPerdido<HTMLDivElement>();
  return (
    <div ref={sitio} role="status" tabIndex={-1} data-foco-tecnico className="columna-16">
      {cambios.length === 0 && <p>Ningún cambio que el motor haya podido comprobar.</p>}
      {cambios.length > 0 && (
        <ul className="columna-12">
          {cambios.map(({ original, propuesta, infinitivo, nombreDelTiempo, motivo }, i) => (
            // oxlint-disable-next-line react/no-array-index-key -- el mismo cambio puede hacer falta dos veces
            <li key={i}>
              <p>
                <span lang={lengua}>
                  <del>{original}</del> → <strong>{propuesta}</strong>
                </span>{" "}
                ({infinitivo}, {nombreDelTiempo})
              </p>
              <p className={estilos.nota}>Criterio de la inteligencia: {motivo}</p>
            </li>
          ))}
        </ul>
      )}
      <ListaDeDescartes motivos={motivos} por="por el motor" />
      <p className={estilos.nota}>{fraseDeCosteGastado(costeCentimos)}</p>
    </div>
  );
}
