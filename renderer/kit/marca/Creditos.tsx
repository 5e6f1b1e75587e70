import type { ReactNode } from "react";
import { IDENTIDAD } from "../../../comun/identidad.ts";
import estilos from "./Creditos.module.css";
import { AUTOR, ESTUDIO, type Firmante } from "./estudio.ts";
import firma from "./firma.png";
import { Emblema, NombreDeMarca } from "./Logotipo.tsx";
import zembrat from "./zembrat.png";

function LogoDelEstudio({ alto }: { readonly alto: number }) {
  return (
    <span className={estilos.logo} aria-hidden="true">
      <img src={zembrat} alt="" height={alto} width={(alto * 382) / 120} />
    </span>
  );
}

/** La imagen sólo recorta: el color es el del texto, y así se lee en los ocho temas. */
function Firma({ alto }: { readonly alto: number }) {
  return (
    <span
      aria-hidden="true"
      className={estilos.firma}
      style={{ width: (alto * 127) / 96, height: alto, maskImage: `url("${firma}")` }}
    />
  );
}

interface PropsDeFirma extends Firmante {
  readonly children: ReactNode;
}

function ConSuNombre({ nombre, web, children }: PropsDeFirma) {
  const firma = (
    <>
      {children}
      {nombre}
    </>
  );
  if (!web) return <span className={estilos.nombre}>{firma}</span>;
  return (
    <a
      href={web}
      target="_blank"
      rel="noreferrer"
      aria-label={`${nombre}, se abre en tu navegador`}
      className={estilos.nombre}
    >
      {firma}
    </a>
  );
}

export function PieDeCreditos() {
  return (
    <footer className={estilos.pie}>
      <small>Hecho por</small>
      <ConSuNombre {...ESTUDIO}>
        <LogoDelEstudio alto={15} />
      </ConSuNombre>
      <span aria-hidden="true">·</span>
      <ConSuNombre {...AUTOR}>
        <Firma alto={17} />
      </ConSuNombre>
    </footer>
  );
}

export function Creditos() {
  const conPagina = [ESTUDIO, AUTOR].filter(({ web }) => web);
  return (
    <div className="columna-16">
      <div className={estilos.marca}>
        <span className={estilos.emblema}>
          <Emblema tam={56} rotulo={IDENTIDAD.nombre} />
        </span>
        <NombreDeMarca tam={27} />
      </div>
      <div className={estilos.enlaces}>
        <ConSuNombre {...ESTUDIO}>
          <LogoDelEstudio alto={30} />
        </ConSuNombre>
        <ConSuNombre {...AUTOR}>
          <Firma alto={40} />
        </ConSuNombre>
      </div>
      <p>ORVELA la ha hecho Zembrat, el estudio de {AUTOR.nombre}.</p>
      {conPagina.length > 0 && (
        <dl className={estilos.direcciones}>
          {conPagina.map(({ nombre, web }) => (
            <div key={nombre}>
              <dt>{nombre}</dt>
              <dd>{web?.replace("https://", "")}</dd>
            </div>
          ))}
        </dl>
      )}
    </div>
  );
}
