import type { ReactNode } from "react";
import { IDENTIDAD } from "../../../comun/identidad.ts";
import estilos from "./Creditos.module.css";
import { AUTOR, ESTUDIO } from "./estudio.ts";
import firma from "./firma.png";
import { Emblema, NombreDeMarca } from "./Logotipo.tsx";
import zembrat from "./zembrat.png";

export function LogoDelEstudio({ alto }: { readonly alto: number }) {
  return (
    <span className={estilos.logo} aria-hidden="true">
      <img src={zembrat} alt="" height={alto} width={(alto * 382) / 120} />
    </span>
  );
}

/** La imagen sólo recorta: el color es el del texto, y así se lee en los ocho temas. */
export function Firma({ alto }: { readonly alto: number }) {
  return (
    <span
      aria-hidden="true"
      className={estilos.firma}
      style={{ width: (alto * 127) / 96, height: alto, maskImage: `url("${firma}")` }}
    />
  );
}

interface PropsDeEnlace {
  readonly a: { readonly nombre: string; readonly web: string };
  readonly children: ReactNode;
}

const Enlace = ({ a: { nombre, web }, children }: PropsDeEnlace) => (
  <a
    href={web}
    target="_blank"
    rel="noreferrer"
    aria-label={`${nombre}, se abre en tu navegador`}
    className={estilos.enlace}
  >
    {children}
    {nombre}
  </a>
);

export function PieDeCreditos() {
  return (
    <footer className={estilos.pie}>
      <small>Hecho por</small>
      <Enlace a={ESTUDIO}>
        <LogoDelEstudio alto={15} />
      </Enlace>
      <span aria-hidden="true">·</span>
      <Enlace a={AUTOR}>
        <Firma alto={17} />
      </Enlace>
    </footer>
  );
}

const sinEsquema = (web: string) => web.replace(/^https?:\/\//, "");

export function Creditos() {
  return (
    <div className={estilos.bloque}>
      <div className={estilos.marca}>
        <span className={estilos.emblema}>
          <Emblema tam={56} rotulo={IDENTIDAD.nombre} />
        </span>
        <NombreDeMarca tam={27} />
      </div>
      <div className={estilos.enlaces}>
        <Enlace a={ESTUDIO}>
          <LogoDelEstudio alto={30} />
        </Enlace>
        <Enlace a={AUTOR}>
          <Firma alto={40} />
        </Enlace>
      </div>
      <p>ORVELA la ha hecho Zembrat, el estudio de {AUTOR.nombre}.</p>
      <dl className={estilos.direcciones}>
        {[ESTUDIO, AUTOR].map(({ nombre, web }) => (
          <div key={nombre}>
            <dt>{nombre}</dt>
            <dd>{sinEsquema(web)}</dd>
          </div>
        ))}
      </dl>
    </div>
  );
}
