import { useState } from "react";
import type { AvisoDeClaseGuardado } from "../../../bridge/contrato/notas.ts";
import { formatearDuracion } from "../../../comun/tiempo/duraciones.ts";
import { AlmacenDeAvisos, limpiarError, usarBorrador } from "../../almacenes/index.ts";
import { CampoDeTexto } from "../../kit/index.ts";
import { DialogoDeFormulario } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import type { LoSeleccionado } from "./leerLoSeleccionado.ts";

interface Props {
  readonly abierto: boolean;
  readonly fuente: number;
  readonly seleccion: LoSeleccionado | null;
  readonly alCerrar: () => void;
  readonly alApuntarlo: () => Promise<unknown>;
}

/** Lo que avisó el profesor, con las palabras en que lo dijo. */
export function ApuntarAviso({ abierto, fuente, seleccion, alCerrar, alApuntarlo }: Props) {
  const [texto, escribir, olvidar] = usarBorrador(`aviso-de-clase:${fuente}`, "");
  const [fallo, ponerFallo] = useState<string | null>(null);

  const guardar = async () => {
    ponerFallo(null);
    try {
      const guardado = await orvela.notas.avisoDeClase({ fuenteId: fuente, texto: texto.trim(), ...seleccion! });
      AlmacenDeAvisos.getState().mostrar(contarLoApuntado(guardado));
      olvidar();
      return true;
    } catch (fallido) {
      ponerFallo(`No se ha guardado. ${limpiarError(fallido)}`);
      return false;
    }
  };
  const cerrar = () => {
    ponerFallo(null);
    alCerrar();
  };
  return (
    <DialogoDeFormulario
      abierto={abierto}
      titulo="Apuntar un aviso del profesor"
      boton="Apuntarlo"
      cancelar="Dejarlo"
      vale={texto.trim() !== ""}
      guardar={guardar}
      alGuardar={alApuntarlo}
      alCerrar={cerrar}
    >
      <p>«{seleccion?.cita}»</p>
      <p>
        Estas palabras se comprueban contra el texto de la clase antes de guardarse, y se guarda el trozo tal cual está
        en él. El minuto sale de la grabación; si la frase sale más de una vez, se toma la que has seleccionado. Si no
        están tal cual, no se guarda nada.
      </p>
      <CampoDeTexto
        multilinea
        rows={3}
        etiqueta="Qué avisó"
        placeholder="Por ejemplo: el tema 6 no entra"
        maxLength={2000}
        error={fallo}
        value={texto}
        onChange={({ currentTarget }) => {
          ponerFallo(null);
          escribir(currentTarget.value);
        }}
      />
    </DialogoDeFormulario>
  );
}

function contarLoApuntado({ nota, sinMinuto }: AvisoDeClaseGuardado): string {
  if (sinMinuto !== null) return `Aviso apuntado con su cita. ${sinMinuto}`;
  if (nota.cita_segundo === null) {
    return "Aviso apuntado con su cita. Este material no tiene minutos, así que va sin minuto.";
  }
  return `Aviso apuntado con su cita, en el minuto ${formatearDuracion(nota.cita_segundo)}.`;
}
