import { useCallback, useEffect, useRef, useState } from "react";
import type { Apunte } from "../../../../../bridge/contrato/apuntes.ts";
import { AlmacenDeAvisos, AlmacenDeNavegacion, limpiarError } from "../../../../almacenes/index.ts";
import { Boton, Esqueleto, Fallo, usarLectura } from "../../../../kit/index.ts";
import { EscribirUnaTarjeta } from "../../../../piezas/index.ts";
import { orvela } from "../../../../puente.ts";
import estilos from "../apuntes.module.css";
import { contarTarjetas, decirCuantasSaldrian, decirCuantasSeHanCreado } from "./frasesDeTarjetas.ts";

/** Las preguntas que ya hay de un apunte, al repaso de cada día. No llama a ninguna inteligencia. */
export function PasarATarjetas({ apunte }: { readonly apunte: Apunte }) {
  const { id, titulo, asignatura_id } = apunte;
  const { datos, fallo, releer } = usarLectura(useCallback(() => orvela.repaso.cuantasDeApunte(id), [id]));
  const [creando, ponerCreando] = useState(false);
  const [escribiendo, ponerEscribiendo] = useState(false);
  const [dicho, decir] = useState<{ readonly texto: string; readonly tono: "hecho" | "error" } | null>(null);
  const aqui = useRef(true);
  useEffect(() => {
    aqui.current = true;
    return () => void (aqui.current = false);
  }, []);

  const crear = async () => {
    ponerCreando(true);
    const salido = await orvela.repaso.deApunte(id).then(
      ({ creadas, entranHoy }) => ({ texto: decirCuantasSeHanCreado(creadas, entranHoy), tono: "hecho" as const }),
      (fallo: unknown) => ({ texto: limpiarError(fallo), tono: "error" as const }),
    );
    if (!aqui.current) {
      AlmacenDeAvisos.getState().mostrar(`Tarjetas de «${titulo}»: ${salido.texto}`, salido.tono);
      return;
    }
    decir(salido);
    await releer();
    ponerCreando(false);
  };

  return (
    <section aria-label="Pasarlo a tarjetas" className="columna-16">
      <p>
        Cada pregunta de este apunte que esté viva en el banco se convierte en una tarjeta del repaso de cada día. Nacen
        nuevas, con el calendario de las demás, y no cuesta nada: salen del banco, no de un modelo.
      </p>
      <Fallo porque={fallo} />
      {!datos && fallo === null && <Esqueleto alto={24} />}
      {datos && (
        <p>
          {decirCuantasSaldrian(datos)}
          {datos.saldrian + datos.yaTienen === 0 && " Sácaselas con «Sacar preguntas», o escribe tú las tarjetas."}
        </p>
      )}
      <div className="fila">
        {datos && datos.saldrian > 0 && (
          <Boton variante="primario" cargando={creando} onClick={() => void crear()}>
            Crear {contarTarjetas(datos.saldrian)}
          </Boton>
        )}
        <Boton icono="lapiz" onClick={() => ponerEscribiendo(true)}>
          Escribir una tarjeta
        </Boton>
      </div>
      <EscribirUnaTarjeta abierto={escribiendo} asignatura={asignatura_id} alCerrar={() => ponerEscribiendo(false)} />
      {dicho && (
        <div role={dicho.tono === "error" ? "alert" : "status"} className={`fila ${estilos.renglon}`}>
          <p className={dicho.tono === "error" ? estilos.fallo : undefined}>{dicho.texto}</p>
          {dicho.tono === "hecho" && (
            <Boton tamano="sm" icono="repaso" onClick={() => AlmacenDeNavegacion.getState().ir("repaso")}>
              Ir al repaso
            </Boton>
          )}
        </div>
      )}
    </section>
  );
}
