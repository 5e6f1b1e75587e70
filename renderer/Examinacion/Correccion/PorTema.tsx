import type { ResultadoDelTema } from "../../../bridge/contrato/examenes.ts";
import { RESPUESTAS_PARA_DOMINIO } from "../../../comun/examen/limites.ts";
import { BarraDeProgreso, Losa } from "../../kit/index.ts";

export const PorTema = ({ temas }: { readonly temas: readonly ResultadoDelTema[] }) => (
  <Losa titulo="Por tema" nivel={3}>
    <div className="columna-16">
      {temas.map(({ tema_id, titulo, aciertos, contestadas, total }) => (
        <BarraDeProgreso
          key={tema_id}
          etiqueta={titulo}
          valor={aciertos}
          total={Math.max(1, contestadas)}
          cifra={[
            ...(contestadas > 0 ? [`${aciertos} de ${contestadas}`] : []),
            ...(total > contestadas ? [`${total - contestadas} en blanco`] : []),
          ].join(" · ")}
        />
      ))}
      {temas.some(({ contestadas }) => contestadas < RESPUESTAS_PARA_DOMINIO) && (
        <p className="nota">
          De los temas con menos de cuatro preguntas no se puede sacar ninguna conclusión: son muy pocas para saber si
          se domina o no.
        </p>
      )}
    </div>
  </Losa>
);
