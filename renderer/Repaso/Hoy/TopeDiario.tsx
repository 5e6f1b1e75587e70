import { type FormEvent, useState } from "react";
import { rangoDelTopeDiario } from "../../../comun/memoria.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton, CampoDeTexto } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./LoQueToca.module.css";

interface Props {
  readonly tope: number;
  readonly alGuardar: () => void;
}

const { minimo, maximo } = rangoDelTopeDiario;

export function TopeDiario({ tope, alGuardar }: Props) {
  const [texto, ponerTexto] = useState(String(tope));
  const [puesto, ponerPuesto] = useState(tope);
  if (puesto !== tope) {
    ponerPuesto(tope);
    ponerTexto(String(tope));
  }
  const [guardando, ponerGuardando] = useState(false);
  const vale = texto !== "" && Number(texto) >= minimo && Number(texto) <= maximo;
  const sePuede = vale && Number(texto) !== tope;

  const guardar = async (suceso: FormEvent) => {
    suceso.preventDefault();
    if (!sePuede || guardando) return;
    ponerGuardando(true);
    await hacerConAviso(() => orvela.ajustes.escribir("repaso_tope_diario", String(Number(texto))));
    ponerGuardando(false);
    alGuardar();
  };

  return (
    <form className={estilos.tope} onSubmit={(suceso) => void guardar(suceso)}>
      <CampoDeTexto
        etiqueta="Tope diario"
        inputMode="numeric"
        value={texto}
        error={texto !== "" && !vale && `Entre ${minimo} y ${maximo}.`}
        onChange={({ target }) => ponerTexto(target.value.replace(/\D/g, ""))}
      />
      <Boton type="submit" disabled={!sePuede} cargando={guardando}>
        Guardar
      </Boton>
      <p className={estilos.nota}>
        Cuántas tarjetas salen como mucho en un día, entre {minimo} y {maximo}. Primero las que vencen; las nuevas
        ocupan el hueco que quede, hasta una cuarta parte del tope. Las palabras de inglés tienen su propio tope, en
        Ajustes.
      </p>
    </form>
  );
}
