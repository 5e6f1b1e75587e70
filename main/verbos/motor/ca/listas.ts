import { lista } from "../listas.ts";

export const PUROS_CA = lista(`
  dormir sentir consentir bullir morir
`);

export const INCOATIVOS_CA = lista(`
  servir llegir patir construir conduir traduir decidir preferir repetir agrair dirigir corregir elegir establir
  unir reunir obeir definir prohibir compartir destruir distribuir contribuir afegir exigir oferir produir
  reduir introduir garantir investir discutir resumir suggerir consumir dividir aplaudir cobrir descobrir
`);

export const PRIMERA_CA = lista(`
  cantar parlar estudiar treballar menjar començar tocar pagar canviar continuar crear arribar deixar portar
  passar mirar escoltar trobar tornar pensar ajudar comprar buscar jugar preparar explicar recordar entrar
  quedar esperar necessitar estimar agradar caminar cuinar netejar viatjar ballar cridar tancar pujar baixar
  llevar dinar sopar esmorzar provar practicar repassar memoritzar apuntar ensenyar aprovar
`);

export const COMO_ESGLAIAR = lista(`
  esglaiar desmaiar remeiar
`);

export const SEGUNDA_CA = lista(`
  perdre batre combatre abatre debatre rompre interrompre corrompre rebre concebre percebre decebre témer
`);

export const COMO_PERMETRE = lista(`
  permetre prometre admetre cometre emetre ometre remetre transmetre comprometre trametre
`);

export const FINALES_IRREGULARES_CA = lista(`
  tenir venir dir fer prendre metre dur veure córrer treure obrir cobrir collir sortir dormir escriure moure
  viure riure creure caure jeure coure batre rompre
`);

/** Puros que no están entre los verbos que se enseñan. */
export const COMO_DORMIR_APARTE = lista(`
  ajupir ressentir pressentir grunyir munyir cruixir retrunyir rebullir punyir
`);

/** Irregulares que no están en las tablas, aunque no lo parezcan por cómo acaban. */
export const NO_SE_CONJUGAN_CA = lista("eixir reeixir sobreeixir descosir defugir aguar dar dur");
