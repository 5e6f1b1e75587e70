import { type FormEvent, useEffect, useRef, useState } from "react";
import { IDENTIDAD, TEXTO_DE_SOPORTE } from "../../../comun/identidad.ts";
import { limpiarError } from "../../almacenes/index.ts";
import { AlmacenDelAspecto, Boton, CampoDeTexto, Emblema, Losa, NombreDeMarca } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { BarraDeTitulo } from "../ventana/BarraDeTitulo.tsx";
import estilos from "./PantallaDeBloqueo.module.css";
import { olvidarLaSesion, volverALaSeccionDeAntes } from "./seccionDeAntes.ts";

const MODOS = {
  pin: {
    titulo: "ORVELA está bloqueada",
    pie: "Pon tu PIN para abrirla.",
    etiqueta: "PIN",
    abrir: "Abrir",
    cambiar: "He olvidado el PIN",
    noVale: "Ese no es tu PIN.",
    otro: "codigo",
    filtrar: (texto: string) => texto.replace(/\D/g, "").slice(0, 12),
    probar: orvela.app.desbloquear,
  },
  codigo: {
    titulo: "Quitar el PIN con tu código",
    pie: "Con el código, el PIN se quita. Tus datos no se tocan.",
    etiqueta: "Código de recuperación",
    abrir: "Quitar el PIN y abrir",
    cambiar: "Volver al PIN",
    noVale: "Ese no es tu código de recuperación.",
    otro: "pin",
    filtrar: (texto: string) => texto.toUpperCase().slice(0, 24),
    probar: orvela.app.quitarConCodigo,
  },
} as const;

/** La ventana entera mientras ORVELA está bloqueada. Quien decide es el núcleo; aquí sólo se pregunta. */
export function PantallaDeBloqueo({ alAbrir }: { readonly alAbrir: () => void }) {
  const [modo, ponerModo] = useState<keyof typeof MODOS>("pin");
  const [valor, ponerValor] = useState("");
  const [error, ponerError] = useState<string>();
  const [ocupada, ponerOcupada] = useState(false);
  const campo = useRef<HTMLInputElement>(null);
  const { titulo, pie, etiqueta, abrir, cambiar, noVale, otro, filtrar, probar } = MODOS[modo];

  useEffect(() => {
    void AlmacenDelAspecto.getState().cargar();
    olvidarLaSesion();
  }, []);
  useEffect(() => campo.current?.focus(), [modo]);

  function escribir(texto: string): void {
    ponerValor(filtrar(texto));
    ponerError(undefined);
  }

  async function enviar(suceso: FormEvent): Promise<void> {
    suceso.preventDefault();
    if (ocupada || !valor.trim()) return;
    ponerOcupada(true);
    try {
      if (await probar(valor)) {
        volverALaSeccionDeAntes();
        return alAbrir();
      }
      ponerValor("");
      ponerError(noVale);
    } catch (fallo) {
      // Demasiados intentos: lo escrito puede ser lo bueno, así que se queda.
      ponerError(limpiarError(fallo));
    } finally {
      ponerOcupada(false);
      campo.current?.focus();
    }
  }

  return (
    <main className={estilos.pantalla}>
      <div className={estilos.marca}>
        <Emblema tam={56} rotulo={IDENTIDAD.nombre} />
        <NombreDeMarca tam={24} />
      </div>
      <Losa titulo={titulo} pie={pie} nivel={1}>
        <form className="columna-12" onSubmit={(suceso) => void enviar(suceso)}>
          <CampoDeTexto
            ref={campo}
            id="desbloqueo-valor"
            etiqueta={etiqueta}
            error={error}
            type={modo === "pin" ? "password" : "text"}
            inputMode={modo === "pin" ? "numeric" : "text"}
            autoComplete="off"
            spellCheck={false}
            className={estilos[modo]}
            value={valor}
            onChange={({ currentTarget }) => escribir(currentTarget.value)}
          />
          <Boton type="submit" variante="primario" cargando={ocupada} disabled={valor === ""}>
            {abrir}
          </Boton>
          <Boton
            variante="fantasma"
            onClick={() => {
              ponerModo(otro);
              escribir("");
            }}
          >
            {cambiar}
          </Boton>
        </form>
      </Losa>
      {modo === "codigo" && (
        <p className="nota">
          Es el código de dieciséis letras y cifras que te dio ORVELA al poner el PIN. Si tampoco lo tienes, desde aquí
          no hay forma de quitarlo, y es a propósito: una salida que no pidiera algo que sólo tienes tú sería una salida
          para cualquiera. Tus datos siguen enteros en tu ordenador; quitar el PIN a mano exige tener la carpeta de
          datos: {TEXTO_DE_SOPORTE}.
        </p>
      )}
      <p className={estilos.version}>
        {IDENTIDAD.nombre} {IDENTIDAD.version}
      </p>
      <BarraDeTitulo />
    </main>
  );
}
