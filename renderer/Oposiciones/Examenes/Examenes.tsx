import { useCallback } from "react";
import type { ExamenEnLista } from "../../../bridge/contrato/oposiciones.ts";
import { decirElTiempo } from "../../../comun/oposiciones/detalleDeFormato.ts";
import { textoDePenalizacion } from "../../../comun/oposiciones/penalizacion.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { Losa, usarLectura } from "../../kit/index.ts";
import { usarSitio } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { FilaDePrueba, ListaDePruebas } from "../ConReloj/ListaDePruebas.tsx";
import { PruebaConReloj } from "../ConReloj/PruebaConReloj.tsx";
import { type Pruebas, usarPruebas } from "../ConReloj/usarPruebas.ts";
import estilos from "../Oposiciones.module.css";
import type { PropsDePestanaQueSeQueda } from "../pestanas.ts";

/** Los exámenes de otras convocatorias. */
export function Examenes({ indice: { clave }, lengua, alCambiar, aLaVista }: PropsDePestanaQueSeQueda) {
  const lectura = usarLectura(useCallback(() => orvela.oposiciones.examenes(clave), [clave]));
  const pruebas = usarPruebas({ clave, que: "examen", pedir: (id) => orvela.oposiciones.examen({ clave, id }) });
  const { abierta, cerrar, empezar } = pruebas;
  usarSitio(abierta?.prueba.referencia ?? "");

  if (abierta) {
    const volver = () => {
      cerrar();
      lectura.recargar();
    };
    return (
      <PruebaConReloj
        key={abierta.numero}
        {...abierta}
        clave={clave}
        lengua={lengua}
        aLaVista={aLaVista}
        repetir={{ titulo: "Hacerlo otra vez", hacer: () => void empezar(abierta.prueba.referencia) }}
        volver={{ titulo: "Volver a los exámenes", hacer: volver }}
        alEntregar={alCambiar}
      />
    );
  }
  return (
    <ListaDePruebas
      que="exámenes"
      explicacion="Exámenes de verdad, tal como se publicaron y en su lengua. Se hacen como el día del examen: sin corregir hasta entregar. Lo que falles irá a tu repaso."
      lectura={lectura}
      pruebas={pruebas}
    >
      {(examenes) => {
        const deTuConvocatoria = examenes.filter((examen) => examen.deTuConvocatoria);
        const otros = examenes.filter((examen) => !examen.deTuConvocatoria);
        return (
          <>
            {deTuConvocatoria.length > 0 && (
              <Losa titulo="De tu convocatoria">
                <Lista examenes={deTuConvocatoria} pruebas={pruebas} />
                <p className={estilos.nota}>
                  Son del mismo servicio que tu convocatoria: los que más se parecen a tu examen.
                </p>
              </Losa>
            )}
            {otros.length > 0 && (
              <Losa titulo={deTuConvocatoria.length > 0 ? "De otros servicios" : "Exámenes"}>
                <Lista examenes={otros} pruebas={pruebas} />
              </Losa>
            )}
          </>
        );
      }}
    </ListaDePruebas>
  );
}

interface PropsDeLista {
  readonly examenes: readonly ExamenEnLista[];
  readonly pruebas: Pruebas;
}

const Lista = ({ examenes, pruebas }: PropsDeLista) => (
  <ul className={estilos.lista}>
    {examenes.map((examen) => (
      <FilaDePrueba
        key={examen.id}
        id={examen.id}
        nombre={[examen.servicio, examen.anio, examen.turno].filter(Boolean).join(" · ")}
        detalle={describirExamen(examen)}
        ultima={examen.ultima}
        boton="Hacer este examen"
        pruebas={pruebas}
      />
    ))}
  </ul>
);

function describirExamen(examen: ExamenEnLista): string {
  const { preguntas, supuestos, minutos, penalizacion, anuladas, reservas, idioma } = examen;
  const conSupuestos = supuestos > 0 ? ` (con ${contar(supuestos, "supuesto", "supuestos")})` : "";
  const datos = [
    `${contar(preguntas, "pregunta", "preguntas")}${conSupuestos}`,
    minutos === null ? "sin tiempo publicado" : decirElTiempo(minutos),
    textoDePenalizacion(penalizacion),
    anuladas > 0 && contar(anuladas, "anulada", "anuladas"),
    reservas > 0 && `${reservas} de reserva aparte`,
    idioma === "ca" ? "en catalán" : "en castellano",
  ];
  return datos.filter(Boolean).join(" · ");
}
