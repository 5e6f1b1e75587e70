/** Lo que puede haber dentro de un fichero de sonido, lo diga o no su nombre. */
export type FormatoDeAudio = keyof typeof NOMBRES_DE_FORMATO;

export const NOMBRES_DE_FORMATO = {
  wav: "WAV",
  mp3: "MP3",
  flac: "FLAC",
  ogg: "OGG",
  opus: "Opus",
  m4a: "M4A",
  aac: "AAC",
  mp2: "MP2",
  mp1: "MPEG de capa I",
  "video-mpeg": "vídeo MPEG",
  "mp4-video": "vídeo MP4",
  "mp4-alac": "M4A sin pérdida (ALAC)",
  "mp4-fragmentado": "MP4 por fragmentos",
  "mp4-sin-indice": "M4A sin índice",
  "mp4-otro": "MP4",
  "mp4-roto": "MP4 dañado",
} as const;

/** Los que entran en la biblioteca. */
export const EXTENSION_DE_FORMATO: { readonly [F in FormatoDeAudio]?: string } = {
  wav: ".wav",
  mp3: ".mp3",
  flac: ".flac",
  ogg: ".ogg",
  opus: ".opus",
  m4a: ".m4a",
  aac: ".aac",
};

/** El programa de transcripción no lee estos: antes hay que pasarlos a WAV. */
export const FORMATOS_A_CONVERTIR = ["opus", "m4a", "aac"] as const;
export type FormatoAConvertir = (typeof FORMATOS_A_CONVERTIR)[number];

export type RechazoDeMp4 = Extract<FormatoDeAudio, `mp4-${string}`>;

export const TEXTOS_DE_AUDIO = {
  roto: "Este audio está dañado o a medias: no se ha podido leer entero. Si lo tienes en otro formato, prueba con ése.",
  sinIndice:
    "A este M4A le falta el índice: pasa cuando la grabación se corta antes de guardarse del todo. Si la app que lo grabó la puede exportar otra vez, prueba así.",
  fragmentado:
    "Este M4A está guardado por fragmentos, como los vídeos de internet, y de momento no se puede leer aquí. Pásalo a MP3 o a WAV con cualquier conversor.",
  video: "Por dentro es un vídeo, no un audio. Saca el audio en M4A, MP3 o WAV con cualquier conversor y mételo.",
  alac: "Por dentro es un M4A sin pérdida (ALAC), y ese formato no se puede leer aquí. Pásalo a MP3, a WAV o a un M4A normal (AAC) y mételo.",
  otroMp4:
    "Por dentro es un MP4 con un sonido que no es AAC, y de momento no se puede leer aquí. Pásalo a MP3 o a WAV con cualquier conversor.",
  opusRaro: "Este Opus tiene más canales de los que se pueden leer aquí. Pásalo a MP3 o a WAV con cualquier conversor.",
  indiceEnorme:
    "El índice de este M4A es demasiado grande para ser de un audio. Pásalo a MP3 o a WAV con cualquier conversor.",
} as const;

const TEXTOS_DE_RECHAZO: { readonly [F in FormatoDeAudio]?: string } = {
  mp2: "Por dentro es audio MP2 (MPEG de capa II), no MP3, y de momento no entra. Pásalo a MP3 o a WAV con cualquier conversor y mételo.",
  mp1: "Por dentro es audio MPEG de capa I, no MP3, y de momento no entra. Pásalo a MP3 o a WAV con cualquier conversor y mételo.",
  "video-mpeg":
    "Por dentro es un vídeo MPEG, no un audio. Saca el audio en MP3 o en WAV con cualquier conversor y mételo.",
  "mp4-video": TEXTOS_DE_AUDIO.video,
  "mp4-alac": TEXTOS_DE_AUDIO.alac,
  "mp4-fragmentado": TEXTOS_DE_AUDIO.fragmentado,
  "mp4-sin-indice": TEXTOS_DE_AUDIO.sinIndice,
  "mp4-otro": TEXTOS_DE_AUDIO.otroMp4,
  "mp4-roto": TEXTOS_DE_AUDIO.roto,
};

/** Qué se le dice al estudiante de un formato que no entra; nada si entra. */
export const textoDeFormatoRechazado = (formato: FormatoDeAudio): string | null => TEXTOS_DE_RECHAZO[formato] ?? null;
