import { useCallback, useState } from "react";
import type { FormatoDeSimulacro } from "../../../bridge/contrato/oposiciones.ts";
import { detalleDeFormato } from "../../../comun/oposiciones/detalleDeFormato.ts";
import { enMinuscula } from "../../../comun/texto/textos.ts";
import { Boton, Esqueleto, Fallo, FalloAlLeer, Losa, usarLectura } from "../../kit/index.ts";
import { usarSitio } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { LoQueQuedoAMedias } from "../ConReloj/LoQueQuedoAMedias.tsx";
import { PruebaConReloj } from "../ConReloj/PruebaConReloj.tsx";
import { usarPruebas } from "../ConReloj/usarPruebas.ts";
import estilos from "../Oposiciones.module.css";
import type { PropsDePestanaQueSeQueda } from "../pestanas.ts";
import { ATuMedida, type Medida } from "./ATuMedida.tsx";
import { ElegirFormato } from "./ElegirFormato.tsx";

const SITIO = "simulacro-nuevo";

export function Simulacro({ indice: { clave }, lengua, alCambiar, aLaVista }: PropsDePestanaQueSeQueda) {
  const { datos, fallo, recargar } = usarLectura(useCallback(() => orvela.oposiciones.formatos(clave), [clave]));
  const [elegido, elegir] = useState<FormatoDeSimulacro["id"] | null>(null);
  const [cambiada, ponerMedida] = useState<Medida | null>(null);
  const formatos = datos?.formatos ?? [];
  const formato = elegido ?? formatos[0]?.id ?? "medida";
  const medida = cambiada ?? formatos.at(-1)!; // el de la convocatoria, que siempre está
  const pruebas = usarPruebas({
    clave,
    que: "simulacro",
    pedir: () => orvela.oposiciones.simulacro(formato === "medida" ? { clave, formato, medida } : { clave, formato }),
  });
  const { abierta, abriendo, cerrar, empezar, hacer } = pruebas;
  usarSitio(abierta ? SITIO : "");

  if (abierta) {
    return (
      <PruebaConReloj
        key={abierta.numero}
        {...abierta}
        clave={clave}
        lengua={lengua}
        aLaVista={aLaVista}
        repetir={{ titulo: "Otro simulacro igual", hacer: () => void empezar(SITIO) }}
        volver={{ titulo: "Elegir otro simulacro", hacer: cerrar }}
        alEntregar={alCambiar}
      />
    );
  }
  if (!datos) {
    if (fallo === null) return <Esqueleto alto={300} radio={20} rotulo="Mirando cómo es tu examen" />;
    return <FalloAlLeer titulo="No se ha podido leer cómo es el examen" texto={fallo} alReintentar={recargar} />;
  }
  // A medida no se dice cuántos supuestos, sino cuántas preguntas.
  const aMedida = detalleDeFormato({ ...medida, supuestos: null });
  const detalle = formato === "medida" ? aMedida : formatos.find(({ id }) => id === formato)?.detalle;
  return (
    <>
      <LoQueQuedoAMedias pruebas={pruebas} />
      <Losa titulo="Un simulacro, como el día del examen">
        <div className="columna-16">
          <p className={estilos.frase}>
            No es un examen real: las preguntas salen al azar, sin repetir, de tu temario y de exámenes de otros años
            {datos.haySupuestos && ", y los supuestos, de los de tu oposición"}. Sirve para entrenar el tiempo y la
            regla de corrección.
          </p>
          <ElegirFormato formatos={formatos} elegido={formato} alElegir={elegir} />
          <ATuMedida
            medida={medida}
            detalle={aMedida}
            puesta={formato === "medida"}
            conSupuestos={datos.haySupuestos}
            alCambiar={ponerMedida}
            alElegir={() => elegir("medida")}
          />
          <p className={estilos.nota}>
            Las preguntas de test se reparten entre los dos bloques así: {enMinuscula(datos.reparto)}
          </p>
          <div>
            <Boton
              variante="primario"
              tamano="lg"
              data-tarjeta={SITIO}
              cargando={abriendo !== null}
              onClick={() => void hacer(SITIO)}
            >
              Empezar el simulacro
            </Boton>
          </div>
          <p className={estilos.nota}>
            {detalle}. Antes de empezar verás lo que ha salido; el reloj no corre hasta que pulses «Empezar».
          </p>
          <Fallo porque={pruebas.fallo} />
        </div>
      </Losa>
    </>
  );
}
