import { AlmacenDelAspecto, CampoDeTexto, Icono, Losa } from "../../kit/index.ts";
import { ElegirFoto } from "./ElegirFoto.tsx";
import estilos from "./TuPerfil.module.css";

export function TuPerfil() {
  const nombre = AlmacenDelAspecto((aspecto) => aspecto.nombre);
  const { ponerNombre, asentarNombre } = AlmacenDelAspecto.getState();
  return (
    <Losa
      ancla="ajuste-perfil"
      titulo="Tu perfil"
      ayudaDe="perfil"
      pie="Se guarda aquí, en tu ordenador; si enciendes la copia de Drive, tu nombre va en ella. No se piden ni correo, ni teléfono, ni dirección: nada de lo que hace ORVELA los necesita."
    >
      <div className="columna-24">
        <div className={estilos.nombre}>
          <CampoDeTexto
            etiqueta="Nombre"
            placeholder="Tu nombre"
            ayuda="Sale en la barra lateral y en el saludo del Centro de Control."
            autoComplete="off"
            value={nombre}
            onChange={({ currentTarget }) => void ponerNombre(currentTarget.value)}
            onBlur={() => void asentarNombre()}
          />
        </div>
        <Foto />
      </div>
    </Losa>
  );
}

function Foto() {
  const foto = AlmacenDelAspecto((aspecto) => aspecto.foto);
  const { elegirFoto, quitarFoto } = AlmacenDelAspecto.getState();
  return (
    <ElegirFoto
      titulo="Foto"
      nota="Sale en la barra lateral, junto a tu nombre. Se guarda una copia en la carpeta de ORVELA: si borras o mueves la original, ésta sigue aquí."
      hayFoto={foto !== null}
      alElegir={elegirFoto}
      alQuitar={quitarFoto}
    >
      {foto ? (
        <img className={estilos.retrato} src={foto} alt="Tu foto" />
      ) : (
        <span className={estilos.retrato}>
          <Icono nombre="persona" tam={30} />
        </span>
      )}
    </ElegirFoto>
  );
}
