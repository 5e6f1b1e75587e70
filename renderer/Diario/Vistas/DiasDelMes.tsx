import type { KeyboardEvent } from "react";
import { diaDeLaSemana } from "../../../comun/tiempo/fechas.ts";
import { unir } from "../../kit/index.ts";
import { animoDe } from "../animoDe.ts";
import { Cara } from "../Cara.tsx";
import { diaSinAnio, diasDelMes, type Mes } from "../meses.ts";
import type { Marcas } from "./usarMarcas.ts";
import estilos from "./Vistas.module.css";

const LETRAS_DE_LA_SEMANA = ["L", "M", "X", "J", "V", "S", "D"] as const;

interface Props {
  readonly mes: Mes;
  readonly marcas: Marcas;
  readonly hoy: string;
  readonly elegido: string;
  readonly alElegir: (dia: string) => void;
}

/** Del mes se entra y se sale con un tabulador, y dentro se va con las flechas: si no, la hoja queda a treinta y uno. */
const PASOS: Readonly<Record<string, number>> = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -7, ArrowDown: 7 };

function irConLasFlechas(suceso: KeyboardEvent<HTMLButtonElement>): void {
  const paso = PASOS[suceso.key];
  if (paso === undefined) return;
  suceso.preventDefault();
  const dias = [...(suceso.currentTarget.parentElement?.querySelectorAll("button") ?? [])];
  dias[dias.indexOf(suceso.currentTarget) + paso]?.focus();
}

export function DiasDelMes({ mes, marcas, hoy, elegido, alElegir }: Props) {
  const dias = diasDelMes(mes);
  const entrada = dias.includes(elegido) ? elegido : dias[0];
  return (
    <div className={estilos.dias}>
      {LETRAS_DE_LA_SEMANA.map((letra) => (
        <span key={letra} aria-hidden="true" className={estilos.letra}>
          {letra}
        </span>
      ))}
      {dias.map((dia, i) => {
        const escrito = marcas.has(dia);
        return (
          <button
            key={dia}
            type="button"
            aria-label={`${diaSinAnio(dia)}${escrito ? ", con entrada" : ""}`}
            aria-current={dia === elegido ? "date" : undefined}
            className={unir(estilos.dia, dia === hoy && estilos.hoy)}
            style={i === 0 ? { gridColumnStart: diaDeLaSemana(dia) } : undefined}
            tabIndex={dia === entrada ? 0 : -1}
            onKeyDown={irConLasFlechas}
            onClick={() => alElegir(dia)}
          >
            <span aria-hidden="true">{Number(dia.slice(8))}</span>
            {escrito && <MarcaDelDia animo={marcas.get(dia) ?? null} />}
          </button>
        );
      })}
    </div>
  );
}

/** La cara del día, o un punto si se escribió sin decir el ánimo. */
export function MarcaDelDia({ animo }: { readonly animo: number | null }) {
  const valor = animoDe(animo)?.valor;
  return <span className={valor ? estilos.cara : estilos.punto}>{valor && <Cara escala="animo" valor={valor} />}</span>;
}
