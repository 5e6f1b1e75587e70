import type { FilaDeFuente } from "../../../bridge/contrato/fuentes.ts";
import { formatearMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { estadosDeFuente, tiposDeFuente } from "../../../comun/material/materiales.ts";
import { AlmacenDeBiblioteca, AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { Boton, EstadoDeCarga, Insignia, Losa, PuntoDeColor, type Tono, usarCarga } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./losas.module.css";

const traerUltimoMaterial = async (curso: number | null) => ({
  ultimo: curso === null ? undefined : (await orvela.fuentes.listar(curso))[0],
});

const tonosDeEstado: Readonly<Record<FilaDeFuente["estado"], Tono>> = {
  nueva: "neutro",
  procesando: "acento",
  lista: "neutro",
  error: "error",
};

export function LosaUltimoMaterial() {
  const carga = usarCarga(traerUltimoMaterial);
  return (
    <Losa
      nivel={3}
      titulo="Lo último que entró"
      accion={
        <Boton
          variante="fantasma"
          tamano="sm"
          icono="biblioteca"
          onClick={() => AlmacenDeNavegacion.getState().ir("biblioteca")}
        >
          Biblioteca
        </Boton>
      }
    >
      <EstadoDeCarga carga={carga} alto={52}>
        {({ ultimo }) =>
          ultimo ? (
            <Material fuente={ultimo} />
          ) : (
            <p className={estilos.nota}>La Biblioteca de este curso está vacía.</p>
          )
        }
      </EstadoDeCarga>
    </Losa>
  );
}

function Material({ fuente }: { readonly fuente: FilaDeFuente }) {
  const { id, titulo, nombre_original, tipo, estado, asignatura_nombre, asignatura_color, creado_en, n_apuntes } =
    fuente;
  const abrir = () => {
    AlmacenDeBiblioteca.getState().abrirApunte(id, null);
    AlmacenDeNavegacion.getState().ir("biblioteca");
  };
  return (
    <div className={estilos.cuerpo}>
      <p className={estilos.nombre}>
        <button type="button" className={estilos.enlace} onClick={abrir}>
          {titulo ?? nombre_original ?? "Sin título"}
        </button>
      </p>
      <p className={estilos.datos}>
        <Insignia>{tiposDeFuente.find(({ valor }) => valor === tipo)?.titulo}</Insignia>
        <Insignia tono={tonosDeEstado[estado]}>
          {estadosDeFuente.find(({ valor }) => valor === estado)?.titulo}
        </Insignia>
        {asignatura_nombre ? (
          <span className={estilos.asignatura}>
            <PuntoDeColor color={asignatura_color} tam={10} />
            {asignatura_nombre}
          </span>
        ) : (
          "Sin asignatura"
        )}
        <span>{formatearMarcaDeTiempo(creado_en)}</span>
      </p>
      {estado === "lista" && <p className={estilos.nota}>{decirApuntes(n_apuntes)}</p>}
    </div>
  );
}

function decirApuntes(cuantos: number): string {
  if (cuantos === 0) return "Todavía sin apuntes hechos.";
  return cuantos === 1 ? "Tiene un apunte hecho." : `Tiene ${cuantos} apuntes hechos.`;
}
