import type { ExamenDesarrollo } from "../../../bridge/contrato/desarrollo.ts";
import { escribirSinCeros, leerDecimal } from "../../../comun/texto/numeros.ts";
import { pedirConAviso, usarFormulario } from "../../almacenes/index.ts";
import { CampoDeTexto } from "../../kit/index.ts";
import { DialogoDeFormulario } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { notaQueVale } from "./textosDeDesarrollo.ts";

interface Props {
  readonly abierto: boolean;
  readonly examen: ExamenDesarrollo;
  readonly alCerrar: () => void;
  readonly alCambiar: (examen: ExamenDesarrollo) => void;
}

export function CambiarLaNota({ abierto, examen, alCerrar, alCambiar }: Props) {
  const { id, sobre } = examen;
  const [valores, , campo] = usarFormulario(`nota-de-desarrollo:${id}`, abierto, () => ({
    nota: escribirSinCeros(notaQueVale(examen) ?? 0),
    motivo: "",
  }));
  const nota = leerDecimal(valores.nota, sobre);
  const vale = nota !== undefined && nota >= 0 && nota <= sobre;
  const motivo = valores.motivo.trim();

  const cambiar = async () => {
    if (!vale) return false;
    const cambiado = await pedirConAviso(() => orvela.desarrollo.ajustarNota({ id, nota, motivo }), "Nota cambiada.");
    if (cambiado) alCambiar(cambiado);
    return cambiado !== undefined;
  };

  return (
    <DialogoDeFormulario
      abierto={abierto}
      titulo="Cambiar la nota"
      descripcion="La de la corrección no se borra: se verá al lado de la tuya. Poner la misma que dio la corrección quita el cambio."
      ancho="sm"
      boton="Cambiarla"
      cancelar="Dejarlo"
      vale={vale && motivo !== ""}
      guardar={cambiar}
      alCerrar={alCerrar}
    >
      <CampoDeTexto
        etiqueta={`Nota, de 0 a ${escribirSinCeros(sobre)}`}
        inputMode="decimal"
        error={valores.nota.trim() !== "" && !vale && `Tiene que ser un número entre 0 y ${escribirSinCeros(sobre)}.`}
        {...campo("nota")}
      />
      <CampoDeTexto
        multilinea
        rows={3}
        etiqueta="Por qué"
        placeholder="El criterio 2 sí lo cumple: lo digo en la última frase."
        maxLength={500}
        {...campo("motivo")}
      />
    </DialogoDeFormulario>
  );
}
