import type { ClaveDeModelo, EnlaceDeVoz, ModeloDeVoz } from "../../../../bridge/contrato/voz.ts";

export const VERSION_DEL_PROGRAMA = "v1.9.2";

/** Un fichero que se puede bajar: siempre el mismo, byte a byte. */
export interface FicheroFijado {
  readonly nombre: string;
  readonly url: string;
  readonly bytes: number;
  /** Sin ella no se baja: sería ejecutar lo que quisiera el servidor. */
  readonly sha256: string | null;
}

export interface FicherosDeVoz {
  readonly programa: FicheroFijado;
  readonly modelos: Readonly<Record<ClaveDeModelo, FicheroFijado>>;
}

const PROGRAMA = "https://github.com/ggml-org/whisper.cpp";
const MODELOS = "https://huggingface.co/ggerganov/whisper.cpp";
const REVISION = "5359861c739e955e79d9a303bcbc70fb988958b1";

const modelo = (clave: ClaveDeModelo, bytes: number, sha256: string): FicheroFijado => ({
  nombre: `ggml-${clave}.bin`,
  url: `${MODELOS}/resolve/${REVISION}/ggml-${clave}.bin`,
  bytes,
  sha256,
});

export const FICHEROS_DE_VOZ: FicherosDeVoz = {
  programa: {
    nombre: "whisper-bin-x64.zip",
    url: `${PROGRAMA}/releases/download/${VERSION_DEL_PROGRAMA}/whisper-bin-x64.zip`,
    bytes: 8_194_445,
    sha256: null, // la pone quien publique ORVELA, con el paquete delante
  },
  modelos: {
    base: modelo("base", 147_951_465, "60ed5bc3dd14eea856493d334349b405782ddcaf0028d4b5df4088345fba2efe"),
    small: modelo("small", 487_601_967, "1be3a9b2063867b937e64e2ec7483364a79917e157fa98c5d94b5c1fffea987b"),
    medium: modelo("medium", 1_533_763_059, "6c14d5adee5f86394037b4e4e8b59f1673b6cee10e3cf0b11bbdbee79c156208"),
  },
};

const SITIOS = /^(?:github\.com|(?:[\w-]+\.)+githubusercontent\.com|huggingface\.co|(?:[\w-]+\.)*hf\.co)$/i;
export const esSitioPermitido = (sitio: string): boolean => SITIOS.test(sitio);

const elegible = (clave: ClaveDeModelo, titulo: string, pie: string): ModeloDeVoz => {
  const { bytes } = FICHEROS_DE_VOZ.modelos[clave];
  return { clave, titulo, pie, bytes, mb: Math.round(bytes / 1e6) };
};

export const MODELOS_DE_VOZ: readonly ModeloDeVoz[] = [
  elegible("base", "Base", "Rápido. Vale para dictar una nota; se equivoca con nombres técnicos."),
  elegible("small", "Pequeño", "El equilibrio. Es el que se recomienda para las clases."),
  elegible("medium", "Mediano", "Mejor con vocabulario médico. Tarda unas tres veces más."),
];

export const ENLACES_DE_LA_VOZ: Readonly<Record<EnlaceDeVoz, string>> = {
  versiones: `${PROGRAMA}/releases`,
  laVersion: `${PROGRAMA}/releases/tag/${VERSION_DEL_PROGRAMA}`,
  modelos: `${MODELOS}/tree/main`,
  homebrew: "https://brew.sh",
  formula: "https://formulae.brew.sh/formula/whisper-cpp",
  runtime: "https://learn.microsoft.com/es-es/cpp/windows/latest-supported-vc-redist",
};
