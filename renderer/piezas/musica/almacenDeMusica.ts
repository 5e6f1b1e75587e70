import { create } from "zustand";
import type { EstadoDeMusica } from "../../../bridge/contrato/musica.ts";
import { claveDePista, type OrdenDeMusica } from "../../../comun/sonido/musica.ts";
import { hacerConAviso, pedirConAviso } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";
import { anuncioDeMusica } from "./tiempoDeMusica.ts";

interface Musica {
  readonly estado: EstadoDeMusica | null;
  /** La hora con la que se calcula por dónde va la canción. */
  readonly ahora: number;
  /** Lo que dice el lector de pantalla al cambiar de canción. */
  readonly anuncio: string;
  /** Dirección de la carátula. */
  readonly caratula: string | null;
  readonly ocupada: boolean;
  readonly cargar: () => Promise<void>;
  readonly orden: (orden: OrdenDeMusica) => Promise<void>;
  readonly ponerLista: (nombre: string) => Promise<void>;
  readonly reintentar: () => Promise<void>;
  readonly abrirPermisos: () => Promise<void>;
}

const pistaDe = (estado: EstadoDeMusica | null) => (estado?.estado === "suena" ? claveDePista(estado) : null);

/** La pista de la que se quiere la carátula: la de una anterior puede llegar tarde. */
let pistaQuerida: string | null = null;

export const AlmacenDeMusica = create<Musica>()((set, get) => {
  async function mandar(pedir: () => Promise<EstadoDeMusica>): Promise<void> {
    set({ ocupada: true });
    const estado = await pedirConAviso(pedir);
    if (estado) recibirEstadoDeMusica(estado);
    set({ ocupada: false });
  }
  return {
    estado: null,
    ahora: Date.now(),
    anuncio: "",
    caratula: null,
    ocupada: false,
    async cargar() {
      const estado = await orvela.musica.estado().catch(() => get().estado);
      if (estado) recibirEstadoDeMusica(estado);
    },
    orden: (orden) => mandar(() => orvela.musica.orden(orden)),
    ponerLista: (nombre) => mandar(() => orvela.musica.ponerLista(nombre)),
    reintentar: () => mandar(() => orvela.musica.reintentar()),
    async abrirPermisos() {
      await hacerConAviso(() => orvela.musica.abrirPermisos());
    },
  };
});

export function recibirEstadoDeMusica(estado: EstadoDeMusica): void {
  const anterior = AlmacenDeMusica.getState().estado;
  const pista = pistaDe(estado);
  // Lo que ya sonaba al abrir no es noticia, y una pausa la ha pulsado el propio estudiante.
  const esOtra = anterior !== null && pista !== null && pista !== pistaDe(anterior);
  AlmacenDeMusica.setState({ estado, ahora: Date.now(), ...(esOtra && { anuncio: anuncioDeMusica(estado) }) });
  void pedirCaratula(estado.estado === "suena" && estado.conCaratula ? pista : null);
}

async function pedirCaratula(pista: string | null): Promise<void> {
  if (pista === pistaQuerida) return;
  pistaQuerida = pista;
  const imagen = pista === null ? null : await orvela.musica.caratula().catch(() => null);
  if (pista !== pistaQuerida) return;
  const { caratula: anterior } = AlmacenDeMusica.getState();
  const caratula = imagen?.length ? URL.createObjectURL(new Blob([imagen.slice()], { type: "image/jpeg" })) : null;
  AlmacenDeMusica.setState({ caratula });
  if (anterior) URL.revokeObjectURL(anterior);
}
