import { nucleoDeMentira, traerDelCurso } from "./puenteDeMentira.ts";
import { useRef, useState } from "react";
import { createRoot } from "react-dom/client";
import "../../renderer/kit/estilos/index.css";
import {
  AlmacenDelAspecto,
  ambientes,
  AnilloDeProgreso,
  BarraDeProgreso,
  Boton,
  BotonClaroOscuro,
  CampoDeSeleccion,
  CampoDeNumero,
  CampoDeTexto,
  Cifra,
  CONJUNTO_DE_ICONOS,
  Creditos,
  Dialogo,
  EsferaDeReloj,
  EstadoDeCarga,
  Icono,
  Insignia,
  Interruptor,
  Losa,
  MuestraDeTema,
  type NombreDeIcono,
  PanelFlotante,
  Pestanas,
  PieDeCreditos,
  PilaDeAvisos,
  PuntoDeColor,
  reconocerAmbiente,
  SelectorDeReloj,
  TarjetaDeOpcion,
  usarBrillo,
  usarCarga,
  Vacio,
} from "../../renderer/kit/index.ts";
import { AlmacenDeAvisos, AlmacenDelCurso } from "../../renderer/almacenes/index.ts";
import estilos from "./galeria.module.css";

// Los atributos de la raíz se ponen en la dirección: ?tema=oliva-oscuro&densidad=amplia
for (const [nombre, valor] of new URLSearchParams(location.search)) document.documentElement.dataset[nombre] = valor;

// Las pruebas manejan desde fuera el núcleo y el aspecto.
Object.assign(window, { nucleoDeMentira, AlmacenDelAspecto, AlmacenDelCurso });

const nombres = Object.keys(CONJUNTO_DE_ICONOS) as NombreDeIcono[];

function Controles() {
  const [pestana, ponerPestana] = useState("temario");
  const [noche, ponerNoche] = useState(true);
  return (
    <>
      <Pestanas
        etiqueta="Apartados de la asignatura"
        actual={pestana}
        alCambiar={ponerPestana}
        pestanas={[
          { clave: "temario", titulo: "Temario", icono: "temario" },
          { clave: "material", titulo: "Material", icono: "hoja", cuenta: 12 },
          { clave: "notas", titulo: "Notas", icono: "lapiz" },
          { clave: "profesor", titulo: "Profesor", icono: "persona", cuenta: 1 },
        ]}
      />
      <div id={`panel-${pestana}`} role="tabpanel" aria-labelledby={`pest-${pestana}`} className={estilos.dos}>
        <Losa titulo="Botones" pie="Uno primario por pantalla: es lo que toca hacer">
          <div className={estilos.columna}>
            <div className={estilos.fila}>
              <Boton variante="primario">Empezar el repaso</Boton>
              <Boton>Cinco minutos</Boton>
              <Boton variante="fantasma">Ver lo que se resiste</Boton>
              <Boton variante="peligro" icono="papelera">
                Borrar
              </Boton>
            </div>
            <div className={estilos.fila}>
              <Boton tamano="sm" variante="primario" icono="mas">
                Nueva
              </Boton>
              <Boton tamano="sm" icono="lapiz">
                Editar
              </Boton>
              <Boton tamano="sm" variante="fantasma">
                Ahora no
              </Boton>
              <Boton tamano="sm" icono="ajustes" aria-label="Ajustes" />
              <Boton tamano="lg" variante="primario">
                Abrir
              </Boton>
            </div>
            <div className={estilos.fila}>
              <Boton activo>Pulsado</Boton>
              <Boton activo={false}>Suelto</Boton>
              <Boton cargando variante="primario">
                Guardando
              </Boton>
              <Boton cargando icono="nube">
                Subiendo
              </Boton>
              <Boton disabled>No se puede</Boton>
            </div>
          </div>
        </Losa>

        <Losa
          titulo="Repaso de hoy"
          pie="Lo que estás a punto de olvidar"
          ayuda="Cada tarjeta vuelve justo antes de que la olvides."
          accion={
            <Boton tamano="sm" icono="reloj">
              Historial
            </Boton>
          }
        >
          <div className={estilos.columna}>
            <div className={estilos.fila} style={{ gap: "2rem" }}>
              <AnilloDeProgreso fraccion={0.43} />
              <Cifra rotulo="Hechas" valor="18" />
              <Cifra rotulo="Quedan" valor="24" pie="unos 9 min" />
            </div>
            <BarraDeProgreso valor={18} total={42} etiqueta="Repaso" />
            <BarraDeProgreso valor={3} total={4} etiqueta="Anatomía" color="a2" />
          </div>
        </Losa>

        <Losa titulo="Campos">
          <div className={estilos.columna}>
            <CampoDeTexto etiqueta="Nombre de la asignatura" placeholder="Anatomía" ayuda="Como la llamas tú." />
            <CampoDeTexto etiqueta="Nota final" defaultValue="11" error="Va de 0 a 10." />
            <CampoDeSeleccion
              etiqueta="Tipo de material"
              opciones={[
                { valor: "pdf", titulo: "PDF" },
                { valor: "audio", titulo: "Audio" },
              ]}
            />
            <CampoDeTexto multilinea etiqueta="Explícalo con tus palabras" rows={3} value="El corazón bombea…" />
            <CampoDeTexto type="date" etiqueta="Fecha del examen" defaultValue="2026-03-12" />
            <CampoDeNumero
              etiqueta="Peso del examen"
              ayuda="En tanto por ciento."
              maximo={100}
              value="65 %"
              onChange={() => {}}
            />
          </div>
        </Losa>

        <Losa titulo="Interruptores e insignias">
          <Interruptor
            encendido={noche}
            alCambiar={ponerNoche}
            etiqueta="Preparar el material por la noche"
            pie="Sólo con el ordenador enchufado."
          />
          <Interruptor encendido={false} alCambiar={() => {}} etiqueta="Esconder la cuenta atrás" />
          <Interruptor encendido disabled alCambiar={() => {}} etiqueta="No se puede cambiar" />
          <ul className={estilos.lista}>
            <li>
              <PuntoDeColor color="a1" tam={10} />
              <span>Anatomía</span>
              <Insignia tono="aviso" icono="reloj">
                en 3 días
              </Insignia>
            </li>
            <li>
              <PuntoDeColor color="a2" tam={10} />
              <span>Historia de España</span>
              <Insignia>en 12 días</Insignia>
            </li>
            <li>
              <PuntoDeColor color="a3" tam={10} />
              <span>Inglés</span>
              <Insignia tono="acento" icono="comprobado">
                entregado
              </Insignia>
            </li>
            <li>
              <PuntoDeColor color="a4" tam={10} />
              <span>Biología</span>
              <Insignia tono="error" icono="aviso">
                venció ayer
              </Insignia>
            </li>
            <li>
              <PuntoDeColor color="a5" tam={10} />
              <span>Matemáticas</span>
              <Insignia tono="accion">se está viendo</Insignia>
            </li>
          </ul>
        </Losa>
      </div>
    </>
  );
}

function Capas() {
  const [dialogo, ponerDialogo] = useState(false);
  const [panel, ponerPanel] = useState(false);
  const [interior, ponerInterior] = useState(false);
  const ancla = useRef<HTMLButtonElement>(null);
  const anclaInterior = useRef<HTMLButtonElement>(null);
  return (
    <Losa titulo="Ventanas">
      <div className={estilos.fila}>
        <Boton onClick={() => ponerDialogo(true)}>Abrir el diálogo</Boton>
        <Boton ref={ancla} aria-expanded={panel} onClick={() => ponerPanel(!panel)}>
          Abrir el panel
        </Boton>
      </div>
      <PanelFlotante abierto={panel} ancla={ancla} titulo="Elige tu reloj" alCerrar={() => ponerPanel(false)}>
        <div className={estilos.columna}>
          <Interruptor encendido alCambiar={() => {}} etiqueta="Enseñar el reloj" />
          <Boton tamano="sm" onClick={() => ponerDialogo(true)}>
            Abrir el diálogo desde aquí
          </Boton>
        </div>
      </PanelFlotante>
      <Dialogo
        abierto={dialogo}
        alCerrar={() => ponerDialogo(false)}
        titulo="Nueva asignatura"
        ayuda="Una asignatura reúne su temario, su material y sus exámenes."
        descripcion="Con el nombre basta; lo demás puedes ponerlo cuando quieras."
        pie={
          <>
            <Boton variante="fantasma" onClick={() => ponerDialogo(false)}>
              Cancelar
            </Boton>
            <Boton variante="primario" onClick={() => ponerDialogo(false)}>
              Crear la asignatura
            </Boton>
          </>
        }
      >
        <div className={estilos.columna}>
          <CampoDeTexto etiqueta="Nombre" />
          <CampoDeTexto etiqueta="Profesor" />
          <div className={estilos.fila}>
            <Boton ref={anclaInterior} tamano="sm" onClick={() => ponerInterior(!interior)}>
              Elegir el color
            </Boton>
          </div>
          <PanelFlotante
            abierto={interior}
            ancla={anclaInterior}
            titulo="Color"
            ancho={240}
            alCerrar={() => ponerInterior(false)}
          >
            <div className={estilos.fila}>
              {["a1", "a2", "a3", "a4", "a5", "a6", "a7", "a8"].map((color) => (
                <PuntoDeColor key={color} color={color} tam={20} />
              ))}
            </div>
          </PanelFlotante>
        </div>
      </Dialogo>
    </Losa>
  );
}

function Aspecto() {
  const brillo = usarBrillo();
  const [reloj, ponerReloj] = useState(false);
  const [idas, ponerIdas] = useState(0);
  const ancla = useRef<HTMLButtonElement>(null);
  const { aspecto, paleta, ponerAmbiente } = AlmacenDelAspecto();
  const puesto = reconocerAmbiente({ ...aspecto, tema_paleta: paleta });
  return (
    <div className={estilos.dos}>
      <Losa titulo="Ambientes" accion={<BotonClaroOscuro />}>
        <div className={estilos.muestras}>
          {ambientes.map(({ clave, nombre, ajustes }) => (
            <TarjetaDeOpcion
              key={clave}
              puesta={clave === puesto}
              etiqueta={nombre}
              alElegir={() => void ponerAmbiente(clave)}
            >
              <MuestraDeTema tema={`${ajustes.tema_paleta}-${brillo}`} />
            </TarjetaDeOpcion>
          ))}
        </div>
      </Losa>
      <Losa
        titulo="Relojes"
        accion={
          <Boton ref={ancla} tamano="sm" icono="reloj" aria-expanded={reloj} onClick={() => ponerReloj(!reloj)}>
            Elegir
          </Boton>
        }
      >
        <div className={estilos.fila}>
          <EsferaDeReloj tipo="digital" estilo="fina" />
          <EsferaDeReloj tipo="digital" estilo="serif" />
          <EsferaDeReloj tipo="digital" estilo="mono" />
          <EsferaDeReloj tipo="analogico" estilo="clasico" />
          <EsferaDeReloj tipo="analogico" estilo="minimo" />
          <EsferaDeReloj tipo="analogico" estilo="estacion" />
        </div>
        <SelectorDeReloj abierta={reloj} ancla={ancla} alCerrar={() => ponerReloj(false)} />
      </Losa>
      <Losa titulo="Quién lo hace">
        <Creditos />
      </Losa>
      <Losa titulo="Avisos">
        <div className={estilos.fila}>
          <Boton onClick={() => AlmacenDeAvisos.getState().mostrar("Guardado.")}>Decir que está hecho</Boton>
          <Boton
            onClick={() =>
              AlmacenDeAvisos.getState().mostrar("Tres ficheros dentro. Han ido a tu curso.", "hecho", {
                etiqueta: "Ir a mi curso",
                hacer: () => ponerIdas((antes) => antes + 1),
              })
            }
          >
            Ofrecer algo
          </Boton>
          <Boton onClick={() => AlmacenDeAvisos.getState().mostrar("Ese PDF está vacío.", "error")}>
            Decir un fallo
          </Boton>
          <span>Idas a mi curso: {idas}</span>
        </div>
      </Losa>
    </div>
  );
}

function DelCurso() {
  const carga = usarCarga(traerDelCurso);
  return (
    <EstadoDeCarga carga={carga} alto={120}>
      {(texto) => <p>{texto}</p>}
    </EstadoDeCarga>
  );
}

function Galeria() {
  const [letra, ponerLetra] = useState("clasica");
  return (
    <main className={estilos.pagina}>
      <h1>Piezas de la interfaz</h1>
      <Controles />
      <Capas />
      <Aspecto />
      <Losa titulo="Iconos" pie={`${nombres.length} dibujos`}>
        <div className={estilos.iconos}>
          {nombres.map((nombre) => (
            <div key={nombre} className={estilos.icono}>
              <Icono nombre={nombre} tam={24} />
              {nombre}
            </div>
          ))}
        </div>
      </Losa>
      <div className={estilos.dos}>
        <Losa titulo="Opciones">
          <div className={estilos.fila}>
            {["clasica", "editorial", "sobria"].map((clave) => (
              <TarjetaDeOpcion
                key={clave}
                puesta={clave === letra}
                etiqueta={clave}
                alElegir={() => ponerLetra(clave)}
                style={{ width: "7rem" }}
              >
                <span style={{ font: "500 2rem var(--cara-titulo)" }}>Aa</span>
              </TarjetaDeOpcion>
            ))}
          </div>
        </Losa>
        <Losa titulo="Así se lee un apunte">
          <p className={estilos.lectura}>
            El corazón bombea la sangre en dos circuitos: el menor la lleva a los pulmones y la devuelve con oxígeno; el
            mayor la reparte por todo el cuerpo. <em>Conviene repasarlo con el dibujo delante.</em>
          </p>
        </Losa>
        <Losa titulo="Cargando">
          <DelCurso />
        </Losa>
        <Losa titulo="Losa dentro de losa" alta brillo>
          <Losa relieve="plana" nivel={3} titulo="Plana">
            Sin relieve sobre relieve.
          </Losa>
        </Losa>
      </div>
      <Vacio
        icono="biblioteca"
        titulo="Aquí vivirá tu material"
        texto="Arrastra un PDF, una presentación o la grabación de una clase y ORVELA lo leerá por ti."
        accion={
          <Boton variante="primario" icono="mas">
            Añadir material
          </Boton>
        }
        nota="También puedes soltarlo en cualquier pantalla"
        ayuda="La biblioteca guarda una copia de cada cosa que metes."
      />
      <PieDeCreditos />
      <PilaDeAvisos />
    </main>
  );
}

createRoot(document.querySelector("#raiz")!).render(<Galeria />);
