import type { Tema } from "../../bridge/contrato/temas.ts";
import { estadosDeFuente, tiposDeFuente } from "../../comun/material/materiales.ts";
import { CampoDeSeleccion, type Opcion } from "../kit/index.ts";

// Las listas para filtrar material, iguales en la Biblioteca y en la ficha de una asignatura. Sin elegir nada, `null`.

interface Props<Valor> {
  readonly valor: Valor | null;
  readonly alElegir: (valor: Valor | null) => void;
}

export const SeleccionDeTipo = ({ valor, alElegir }: Props<string>) => (
  <CampoDeSeleccion
    etiqueta="Tipo"
    opciones={[{ valor: "", titulo: "Todos" }, ...tiposDeFuente]}
    value={valor ?? ""}
    onChange={({ target }) => alElegir(target.value || null)}
  />
);

interface PropsDeEstado<Estado extends string> extends Props<Estado> {
  readonly deMas?: readonly { readonly valor: Estado; readonly titulo: string }[];
}

export function SeleccionDeEstado<Estado extends string>({ valor, alElegir, deMas = [] }: PropsDeEstado<Estado>) {
  const opciones = [{ valor: "", titulo: "Cualquiera" }, ...estadosDeFuente, ...deMas];
  return (
    <CampoDeSeleccion
      etiqueta="Estado"
      opciones={opciones}
      value={valor ?? ""}
      onChange={({ target }) => alElegir((target.value || null) as Estado | null)}
    />
  );
}

interface PropsDeTema extends Props<number | "sin"> {
  readonly temas: readonly Tema[];
  readonly separador: string;
}

export const SeleccionDeTema = ({ temas, separador, valor, alElegir }: PropsDeTema) => (
  <CampoDeSeleccion
    etiqueta="Tema"
    opciones={[
      { valor: "", titulo: "Todos" },
      { valor: "sin", titulo: "Sin tema" },
      ...opcionesDeTemas(temas, separador),
    ]}
    value={valor ?? ""}
    onChange={({ target: { value } }) => alElegir(value === "sin" ? "sin" : Number(value) || null)}
  />
);

export const opcionesDeTemas = (temas: readonly Tema[], separador: string): Opcion[] =>
  temas.map(({ id, numero, titulo }) => ({
    valor: String(id),
    titulo: numero ? `${numero}${separador}${titulo}` : titulo,
  }));

interface PropsDeApuntes extends Props<"con" | "sin"> {
  readonly titulos: { readonly todos: string; readonly sin: string };
}

export const SeleccionDeApuntes = ({ titulos, valor, alElegir }: PropsDeApuntes) => (
  <CampoDeSeleccion
    etiqueta="Apuntes"
    opciones={[
      { valor: "", titulo: titulos.todos },
      { valor: "con", titulo: "Con apuntes" },
      { valor: "sin", titulo: titulos.sin },
    ]}
    value={valor ?? ""}
    onChange={({ target: { value } }) => alElegir(value === "con" || value === "sin" ? value : null)}
  />
);
