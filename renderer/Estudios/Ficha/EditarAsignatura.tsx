import type { Asignatura, CambiosDeAsignatura } from "../../../bridge/contrato/asignaturas.ts";
import { conComa, leerDecimal } from "../../../comun/texto/numeros.ts";
import { hacerConAviso, pedirConAviso, usarFormulario } from "../../almacenes/index.ts";
import { CampoDeNumero, CampoDeTexto, resolverColorDeAsignatura, usarLectura } from "../../kit/index.ts";
import { DialogoDeFormulario, leerColorDelTema } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import estilosDeFormulario from "../../piezas/formularios.module.css";
import muestra from "../../piezas/muestraDeColor.module.css";
import estilos from "./EditarAsignatura.module.css";
import { nombrarColor } from "./nombrarColor.ts";

interface Props {
  readonly abierto: boolean;
  readonly asignatura: Asignatura;
  readonly alCerrar: () => void;
  readonly alGuardar: () => unknown;
}

const NOTA_MINIMA_DE_SIEMPRE = 5;

const rellenar = (asignatura: Asignatura) => ({
  nombre: asignatura.nombre,
  codigo: asignatura.codigo ?? "",
  creditos: conComa(asignatura.creditos),
  color: asignatura.color,
  pesoExamen: conComa(asignatura.peso_examen),
  pesoPracticas: conComa(asignatura.peso_practicas),
  notaMinima: conComa(asignatura.nota_minima),
  objetivo: conComa(asignatura.objetivo_nota),
});
type Valores = ReturnType<typeof rellenar>;

const prepararCambios = (valores: Valores): CambiosDeAsignatura => ({
  nombre: valores.nombre.trim(),
  codigo: valores.codigo.trim() || null,
  creditos: leerDecimal(valores.creditos) ?? null,
  color: valores.color,
  peso_examen: leerDecimal(valores.pesoExamen, 100) ?? null,
  peso_practicas: leerDecimal(valores.pesoPracticas, 100) ?? null,
  nota_minima: leerDecimal(valores.notaMinima, 10) ?? NOTA_MINIMA_DE_SIEMPRE,
  objetivo_nota: leerDecimal(valores.objetivo, 10) ?? null,
});

export function EditarAsignatura({ abierto, asignatura, alCerrar, alGuardar }: Props) {
  const [valores, cambiar, campo] = usarFormulario(`asignatura:${asignatura.id}`, abierto, () => rellenar(asignatura));

  const guardar = () =>
    hacerConAviso(() => orvela.asignaturas.actualizar(asignatura.id, prepararCambios(valores)), "Guardado.");

  return (
    <DialogoDeFormulario
      abierto={abierto}
      titulo="Editar la asignatura"
      vale={valores.nombre.trim() !== ""}
      guardar={guardar}
      alGuardar={alGuardar}
      alCerrar={alCerrar}
    >
      <CampoDeTexto etiqueta="Nombre" {...campo("nombre")} />
      <div className={estilosDeFormulario.pareja}>
        <CampoDeTexto etiqueta="Código" {...campo("codigo")} />
        <CampoDeNumero etiqueta="Créditos" maximo={200} {...campo("creditos")} />
      </div>
      <Colores elegido={valores.color} alElegir={(color) => cambiar({ color })} />
      <div className={estilosDeFormulario.pareja}>
        <CampoDeNumero etiqueta="% examen" maximo={100} {...campo("pesoExamen")} />
        <CampoDeNumero etiqueta="% prácticas" maximo={100} {...campo("pesoPracticas")} />
        <CampoDeNumero etiqueta="Nota mínima" maximo={10} {...campo("notaMinima")} />
        <CampoDeNumero etiqueta="Objetivo" maximo={10} {...campo("objetivo")} />
      </div>
    </DialogoDeFormulario>
  );
}

interface PropsDeLosColores {
  readonly elegido: Asignatura["color"];
  readonly alElegir: (color: Asignatura["color"]) => void;
}

const leerColores = () => pedirConAviso(() => orvela.asignaturas.colores());

function Colores({ elegido, alElegir }: PropsDeLosColores) {
  const { datos: colores } = usarLectura(leerColores);
  return (
    <fieldset className={estilos.colores}>
      <legend>Color</legend>
      {colores?.map((color) => {
        const nombre = nombrarColor(leerColorDelTema(`--asig-${color}`, ""));
        return (
          <button
            key={color}
            type="button"
            className={muestra.color}
            style={{ backgroundColor: resolverColorDeAsignatura(color) }}
            aria-label={nombre}
            title={nombre}
            aria-pressed={color === elegido}
            onClick={() => alElegir(color)}
          />
        );
      })}
    </fieldset>
  );
}
