import { useCallback } from "react";
import type { IndiceDeOposicion, SupuestoEnLista } from "../../../bridge/contrato/oposiciones.ts";
import { textoEnLengua } from "../../../comun/oposiciones/paquete.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { Losa, usarLectura } from "../../kit/index.ts";
import { usarSitio } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { FilaDePrueba, ListaDePruebas } from "../ConReloj/ListaDePruebas.tsx";
import { usarPruebas } from "../ConReloj/usarPruebas.ts";
import estilos from "../Oposiciones.module.css";
import type { PropsDePestanaQueSeQueda } from "../pestanas.ts";
import { Texto } from "../piezas/Texto.tsx";
import { SupuestoEnCurso } from "./SupuestoEnCurso.tsx";

/** Los casos prácticos, por temas. */
export function Supuestos({ indice, lengua, alCambiar }: PropsDePestanaQueSeQueda) {
  const { clave, temas } = indice;
  const lectura = usarLectura(useCallback(() => orvela.oposiciones.supuestos(clave), [clave]));
  const pruebas = usarPruebas({ clave, que: "supuesto", pedir: (id) => orvela.oposiciones.supuesto({ clave, id }) });
  const { abierta, cerrar, empezar } = pruebas;
  usarSitio(abierta?.prueba.referencia ?? "");

  if (abierta) {
    const volver = () => {
      cerrar();
      lectura.recargar();
    };
    return (
      <SupuestoEnCurso
        key={abierta.numero}
        {...abierta}
        clave={clave}
        lengua={lengua}
        alRepetir={() => void empezar(abierta.prueba.referencia)}
        alVolver={volver}
        alEntregar={alCambiar}
      />
    );
  }
  return (
    <ListaDePruebas
      que="supuestos"
      explicacion="Un caso práctico y sus preguntas. Lees el caso, contestas todas y al final se corrige el supuesto entero. Lo que falles irá a tu repaso."
      lectura={lectura}
      pruebas={pruebas}
    >
      {(supuestos) =>
        [...Map.groupBy(supuestos, ({ tema }) => tema)].map(([tema, suyos]) => (
          <Losa key={tema} titulo={`${tema} · ${textoEnLengua(temas.find(({ id }) => id === tema)?.titulo, lengua)}`}>
            <ul className={estilos.lista}>
              {suyos.map((supuesto) => (
                <FilaDePrueba
                  key={supuesto.id}
                  id={supuesto.id}
                  nombre={textoEnLengua(supuesto.titulo, lengua)}
                  titulo={<Texto de={supuesto.titulo} lengua={lengua} />}
                  detalle={
                    contar(supuesto.preguntas, "pregunta", "preguntas") + decirLosOtrosTemas(supuesto, temas, lengua)
                  }
                  ultima={supuesto.ultima}
                  boton="Hacer este supuesto"
                  pruebas={pruebas}
                />
              ))}
            </ul>
          </Losa>
        ))
      }
    </ListaDePruebas>
  );
}

function decirLosOtrosTemas(
  { temas: [, ...otros] }: SupuestoEnLista,
  temas: IndiceDeOposicion["temas"],
  lengua: PropsDePestanaQueSeQueda["lengua"],
): string {
  const nombres = otros.map((id) => `«${textoEnLengua(temas.find((tema) => tema.id === id)?.titulo, lengua) || id}»`);
  return nombres.length > 0 ? ` · también de ${nombres.join(", ")}` : "";
}
