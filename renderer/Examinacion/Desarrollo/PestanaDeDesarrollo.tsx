import { useState } from "react";
import type { ExamenDesarrollo, FilaDeDesarrollo } from "../../../bridge/contrato/desarrollo.ts";
import { pedirConAviso } from "../../almacenes/index.ts";
import { EstadoDeCarga, usarLectura } from "../../kit/index.ts";
import { usarSitio } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { BorradorDeDesarrollo } from "./BorradorDeDesarrollo.tsx";
import { DesarrolloCorregido } from "./DesarrolloCorregido.tsx";
import { guardarRespuestas, olvidarRespuestas } from "./guardarRespuestas.ts";
import { ListaDeDesarrollos } from "./ListaDeDesarrollos.tsx";
import { NuevoDesarrollo } from "./NuevoDesarrollo.tsx";
import { sitioDelDesarrollo } from "./sitioDelDesarrollo.ts";

const listar = () => orvela.desarrollo.listar();

/** Los exámenes de respuesta escrita: montarlos, hacerlos y leer su corrección. */
export function PestanaDeDesarrollo() {
  const lista = usarLectura(listar);
  const [abierto, ver] = useState<ExamenDesarrollo | null>(null);
  usarSitio(abierto ? sitioDelDesarrollo(abierto) : "");

  const abrir = async ({ id }: FilaDeDesarrollo) => {
    await guardarRespuestas(id); // si no, podría abrirse con lo de antes mientras lo último aún va de camino
    const examen = await pedirConAviso(() => orvela.desarrollo.obtener(id));
    if (examen) mostrar(examen);
  };
  const mostrar = (examen: ExamenDesarrollo) => {
    if (examen.estado !== "en_curso") olvidarRespuestas(examen.id);
    ver(examen);
    lista.recargar();
  };
  const volver = () => {
    ver(null);
    lista.recargar();
  };

  if (abierto?.estado === "en_curso") {
    return (
      <BorradorDeDesarrollo
        key={abierto.id}
        examen={abierto}
        alVolver={volver}
        alCorregir={mostrar}
        alAcabarFuera={lista.recargar}
      />
    );
  }
  if (abierto) return <DesarrolloCorregido examen={abierto} alVolver={volver} alCambiar={mostrar} />;
  return (
    <>
      <NuevoDesarrollo
        aMedias={lista.datos?.find(({ estado }) => estado === "en_curso") ?? null}
        alSeguir={(examen) => void abrir(examen)}
        alMontar={mostrar}
      />
      <EstadoDeCarga carga={lista} alto={180}>
        {(examenes) => (
          <ListaDeDesarrollos
            examenes={examenes}
            alAbrir={(examen) => void abrir(examen)}
            alBorrar={({ id }) => {
              olvidarRespuestas(id);
              lista.recargar();
            }}
          />
        )}
      </EstadoDeCarga>
    </>
  );
}
