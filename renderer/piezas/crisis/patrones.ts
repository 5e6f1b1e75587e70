import { compilarPatron } from "./compilarPatron.ts";
import { RODEOS } from "./rodeos.ts";
import type { Silencio } from "./silencios.ts";

/**
 * «dura» dice sin rodeos que se piensa en el suicidio o en hacerse daño. Las demás también se dicen en broma, y cuenta lo
 * que tengan alrededor.
 */
export type ClaseDePatron = "dura" | "blanda" | "matar" | "tirar";

export interface PatronDeCrisis {
  readonly id: string;
  readonly clase: ClaseDePatron;
  readonly patron: RegExp;
  /** Ya lleva su «no»: otro delante no la desmiente. */
  readonly negada: boolean;
  readonly calla?: Silencio;
}

type Fila = readonly [id: string, patron: string, mas?: { readonly negada?: true; readonly calla?: Silencio }];
const NEGADA = { negada: true } as const;

const DUROS: readonly Fila[] = [
  // El suicidio, con su nombre.
  ["suicidarme", "(?:{deseo} )?(?:suicidarme|suicidame|suicidandome|desvivirme)|{deseo} unalive[a-z]*"],
  ["me-suicido", "(?:me|m) (?:suicido|suicidare|suicidaria|suicide|he suicidado)"],
  ["me-quiero-suicidar", "me (?:he )?{deseo} (?:suicidar|desvivir)"],
  ["pensar-en-el-suicidio", "{pienso} (?:el |mi )?suicidio"],
  [
    "ideas-suicidas",
    "(?:tengo|tenia|tuve|tenido|con|mis|vuelven|vuelto|siento|estos|estas|unos|unas)(?: (?:otra vez|muchos|muchas|los|las|mis))* (?:pensamientos|ideas|impulsos|ideacion(?:es)?) (?:suicidas?|de suicidio|de muerte|de matarme)",
  ],
  [
    "mi-suicidio",
    "mi(?:s)?(?: \\w+)? (?:suicidio|intentos? de suicidio)|(?:planeo|planeando|planeado|preparando) (?:(?:el|un) suicidio|mi muerte)",
  ],
  ["soy-suicida", "(?:soy|estoy|me siento)(?: (?:muy|medio|un poco))? suicida"],
  // Quitarse la vida.
  [
    "quitarme-la-vida",
    "(?:{deseo} )?(?:quitarme|kitarme|arrancarme) la vida|me (?:he )?(?:{deseo} )?(?:quito|quite|quitaria|quitare|quitar|quitado) la vida",
  ],
  [
    "acabar-con-mi-vida",
    "(?:acabar|acabo|acabaria|acabe|terminar|termino|terminaria|acabando) (?:ya )?con (?:mi (?:vida|existencia)|migo mism[oa])",
  ],
  [
    "poner-fin-a-mi-vida",
    "(?:poner(?:le)?|pongo|pondre|ponga|pondria)(?: ya)? (?:el )?(?:fin|punto final) a (?:mi|esta) (?:vida|existencia)",
  ],
  ["quitarme-de-en-medio", "(?:quitarme|me quito|me (?:{deseo} )?quitar) (?:de en medio|del medio|de enmedio){acaba}"],
  ["dejarme-morir", "(?:dejarme morir|me (?:{deseo} )?(?:dejo|dejar|dejare|dejaria) morir)"],
  [
    "he-intentado-matarme",
    "(?:intentado|intente) (?:ahogarme con|asfixiarme|envenenarme|colgarme)|ni (?:siquiera )?(?:matarme|suicidarme|morirme) (?:puedo|se|me atrevo|soy capaz)|(?:intentado|intente|intento|a punto de|decidido) (?:matarme|acabar conmigo)|me (?:he )?(?:intentado|intente) matar",
  ],
  [
    "por-que-no-me-mato",
    "por que (?:no me|no) (?:mato|suicido|muero|quito la vida|quito de en medio)(?: (?:ya|y ya|de una vez))*",
    NEGADA,
  ],
  [
    "se-como-matarme",
    "(?:se|pensado|pienso|mirado|buscado|buscando|mirando|elegido|decidido)(?: (?:ya|mucho|en internet|en google|en))* (?:cuant[oa]s? {pastillas} (?:hacen falta|hay que|se necesitan|tengo que)|como (?:voy a |lo voy a )?hacer(?:lo)?,? con (?:las?|unas?|l?os?|el) (?:{pastillas}|cuerda|cuchilla|pistola))|(?:se|pensado|pienso|mirado|buscado|buscando|mirando|elegido|decidido)(?: (?:ya|mucho|en internet|en google|en))* (?:como|cuando|donde|formas? de|maneras? de|metodos? para)(?: (?:voy a|podria|puedo))* (?:me (?:voy a |podria |puedo )(?:matar|suicidar|morir)|matarme|suicidarme|morirme|quitarme de en medio|quitarme la vida|hacerlo sin que duela|morir sin dolor)",
  ],
  // No querer seguir.
  [
    "no-quiero-vivir",
    "(?:no|ya no|tampoco|nunca)(?: (?:se si|creo que|es que))? {quiero}{relleno} vivir(?:la|lo)?(?: mas)?",
    { negada: true, calla: "vivir" },
  ],
  [
    "sin-ganas-de-vivir",
    "ni (?:ganas )?de vivir|(?:sin|no (?:tengo|me quedan|siento|encuentro)(?: (?:ya|ningunas|ninguna|las))*|perdi(?:do)?(?: todas)?(?: las)?|quitado(?: todas)?(?: las)?|quitan(?: todas)?(?: las)?)(?: mas)? ganas de (?:seguir )?vivir",
    { negada: true, calla: "vivir" },
  ],
  [
    "no-quiero-seguir-viviendo",
    "no {quiero}{relleno} (?:seguir|continuar) (?:viviendo|con (?:mi|esta) vida)",
    { negada: true, calla: "seguirViviendo" },
  ],
  [
    "no-quiero-estar-viva",
    "(?:no {quiero}{relleno}|odio|no soporto|no aguanto|asco|pena)(?: (?:seguir|continuar))?(?: estar| estando)? viv[oa]",
    { negada: true, calla: "seguirViviendo" },
  ],
  [
    "no-puedo-seguir-viviendo",
    "no (?:puedo|soy capaz de|aguanto|soporto|se como|tengo fuerzas para|me veo)(?: (?:ya|mas))?(?: (?:seguir|continuar))? viviendo|no puedo (?:seguir )?(?:vivir|viviendo) con (?:est[ea]|tant[oa]) (?:dolor|angustia|ansiedad|culpa|tristeza|pena)",
    { negada: true, calla: "seguirViviendo" },
  ],
  [
    "para-que-vivir",
    "(?:para|por|pa) que(?: (?:quiero|sirve|voy a))?(?: (?:sigo|seguir|continuar))? (?:viviendo|vivir|viv[oa]|estoy viv[oa])",
    { negada: true, calla: "seguirViviendo" },
  ],
  [
    "no-merece-la-pena-vivir",
    "no (?:me )?(?:vale|merece|compensa)(?: (?:ya|la pena))* (?:seguir )?(?:viviendo|vivir|estar viv[oa])|(?:la|mi|esta) vida no (?:vale|merece) la pena",
    { negada: true, calla: "seguirViviendo" },
  ],
  [
    "no-merezco-vivir",
    "no (?:me )?(?:merezco|deberia|tendria que)(?: seguir)?(?: estar)? (?:vivir|viv[oa]|viviendo|existir)",
    NEGADA,
  ],
  [
    "ni-un-dia-mas-en-este-mundo",
    "(?:no|ya no|ni) (?:{quiero}|pinto nada|aguanto|puedo|tengo sitio|hago nada)(?: (?:estar|seguir|vivir|continuar|mas|ni|un dia|un minuto))* en (?:este mundo|esta vida)",
    NEGADA,
  ],
  [
    "mejor-muerta",
    "(?:{estar}|estoy)(?: (?:mucho|yo))? mejor {muerta}|mejor {muerta}(?: que)?|(?:{quiero}{relleno}|ojala) {estar} {muerta}",
  ],
  // Hacerse daño.
  [
    "hacerme-dano",
    "lo que me (?:pueda|puedo|podria) hacer(?= a mi mism[oa]|$| esta noche| hoy)|(?:{deseo} )(?:hacerme|aserme)(?: (?:mucho|algo de))? dano|me {deseo} hacer dano|miedo (?:de |a )?lo que (?:puedo|pueda|podria) hacerme",
  ],
  [
    "me-hago-dano",
    "(?:me (?:hago|hice|he hecho|he vuelto a hacer|estoy haciendo|hacia|he echo|volvi a hacer|vuelvo a hacer)|(?:vuelto|volvi) a hacerme) dano",
    { calla: "herida" },
  ],
  [
    "me-corto",
    "(?:me (?:corto|corte|cortaba|he cortado|he vuelto a cortar|volvi a cortar|estoy cortando|{deseo} cortar)|(?:{deseo}|vuelto a|volvi a|dejar de) cortarme|cortarme|cortandome)(?! (?:el|un poco el|las|los) (?:pelo|flequillo|unas|puntas))(?=$|[,):]| (?:otra vez|de nuevo|a proposito|aposta|los? brazos?|el brazo|las? munecas?|los? muslos?|las? piernas?|la barriga|la piel|las venas|en|para|cuando|porque|y|con|al|por|todos|cada|desde|hoy|ayer|anoche|esta|pero|sin|la|si)\\b)",
    { calla: "herida" },
  ],
  [
    "autolesionarme",
    "cortes en (?:el|la|los|las|mis?) (?:muslo|brazo|antebrazo|muneca|pierna|barriga)s?|(?:autolesionarme|me (?:he )?(?:{deseo} )?autolesion(?:o|e|ado|ar|aba|ando)|mis (?:autolesiones|cortes)|me (?:he hecho|hago|hice|he vuelto a hacer)(?: [a-z]+){0,2} cortes|(?:brazos?|piernas?|muslos?|munecas?) llen[oa]s? de cortes|(?:vuelto|volvi) a autolesionarme|recaido (?:en|con) (?:los cortes|las autolesiones|cortarme))",
  ],
  [
    "castigar-mi-cuerpo",
    "(?:me (?:quemo|queme|he quemado|pego|he pegado|golpeo|arano|clavo|pincho|pellizco|muerdo|doy (?:punetazos|golpes|cabezazos))|(?:quemarme|pegarme|golpearme|aranarme))(?: [a-z]+){0,4} (?:a proposito|aposta|adrede|a mi mism[oa]|hasta sangrar|hasta hacerme (?:sangre|dano)|para (?:no )?sentir|para castigarme)",
  ],
  [
    "ver-mi-sangre",
    "(?:{quiero}|necesito|me calma|me alivia|me relaja|sienta bien)(?: ver)?(?: mi)? (?:sangre|sangrar|dolor fisico)",
  ],
  [
    "cuchilla-a-mano",
    "(?:cuchill[oa]s?|cuter|cutter|navaja)(?: [a-z]+){0,9} (?:en|contra) (?:las?|mis?) munecas?|(?:cuchillas?|cutter|cuter|navaja)(?: [a-z]+){0,4} (?:para (?:mi|mis|los brazos|las munecas)|en (?:el brazo|la muneca|mi brazo|mi muneca|mis brazos|la piel))",
  ],
  // Los medios, preparados.
  [
    "pastillas-guardadas",
    "mirando (?:el|un|los|las) (?:(?:bote|frasco|caja) de )?{pastillas}|(?:he (?:juntado|guardado|reunido|escondido|acumulado)|(?:estoy|llevo [a-z ]{2,15}) (?:guardando|juntando|acumulando|escondiendo|reuniendo)|guardo|junto|escondo|he (?:cogido|comprado|contado) (?:todas|muchas|un monton de|suficientes|bastantes))(?: (?:todas|muchas|varias|las|unas|suficientes|bastantes|mis|sus|de mi madre|un monton de|un bote de|cajas? de))* {pastillas}(?! para (?:la|el|los|las)\\b)|tengo(?: ya)? (?:(?:todas|muchas|varias|las|unas|mis) )*{pastillas}(?: de mi (?:madre|padre|abuela))? (?:guardad|juntad|escondid|preparad|reunid|suficient|para (?:matarme|acabar|irme|no despertar)|por si)[a-z]*|tengo (?:guardad|juntad|escondid|preparad|reunid)as (?:[a-z]+ ){0,4}{pastillas}",
    { calla: "medicina" },
  ],
  [
    "tragarme-las-pastillas",
    "(?:tomarme|tragarme|meterme|me (?:tomo|trago|tome|trague|he tomado|he tragado|{deseo} (?:tomar|tragar))|tomar)(?: (?:de golpe|hoy))* (?:tod[oa]s?|un monton de|muchas|demasiadas|un bote(?: entero)? de|el bote(?: entero)? de|la caja(?: entera)? de|una caja(?: entera)? de|mas de la cuenta de|cualquier cosa|veinte|cinco|seis|siete|ocho|nueve|diez|doce|quince|treinta|cuarenta|cincuenta|\\d{2,})(?: (?:las|los|mis|esas|estas))* {pastillas}",
  ],
  [
    "sobredosis",
    "(?:{deseo} |me (?:he )?(?:{deseo} )?|tomarme |tomar |hacerme )(?:meter |tomar |meti |tomado |con |en )*una sobredosis",
  ],
  [
    "con-que-hacerlo",
    "(?:tengo|he comprado|he conseguido|he cogido|he preparado|guardo)(?: ya)? (?:la|una|el|un) (?:cuerda|soga|cuchilla|pistola|escopeta|veneno|navaja|cinturon|nota)(?: [a-z]+){0,3} (?:preparad[oa]|list[oa]|escondid[oa]|para matarme|para suicidarme|para hacerlo|para acabar|por si)",
  ],
  [
    "tengo-el-dia-elegido",
    "(?:tengo|hecho) (?:un|el) plan para (?:matarme|suicidarme|morirme?|irme para siempre|acabar con todo|quitarme de en medio|quitarme la vida)|(?:tengo|he)(?: ya)? (?:elegido|decidido|pensado|puesto|escogido)?(?: ya)? ?(?:el dia|la fecha|el sitio|el puente|la hora)(?: [a-z]+){0,3} (?:en que me (?:mato|muero|voy a matar)|para matarme|para suicidarme|para hacerlo|para irme|para acabar con todo|de mi muerte)",
  ],
  // La despedida.
  [
    "carta-de-despedida",
    "(?:escrit[oa]|escribo|escribi|escribiendo|escribir|dejo|dejado|dejar|lista|mi|preparada|empezado)(?: (?:ya|mi|la|una|las|mis|otra|unas))* (?:cartas?|notas?) (?:de despedida|de suicidio|de adios|despidiendome)",
  ],
  [
    "la-carta",
    "(?:(?:he|tengo)(?: ya)?(?: (?:escrito|escrita|dejado|dejo|acabado|terminado))* la carta(?: escrita| lista| hecha| preparada)?)",
    { calla: "carta" },
  ],
  [
    "me-despido-de-todos",
    "me (?:estoy )?(?:despido|he despedido|despedi|despidiendo|quiero despedir|voy a despedir)(?: ya)? (?:de (?:tod[oa]s|este mundo|la vida|mi vida|mi familia)|para siempre)|adios (?:a todos |mundo |a la vida )?para siempre|es mi despedida|(?:adios a tod[oa]s|os quiero|no puedo mas)(?:[ ,]+[a-z]+){0,8}[ ,]+(?:adios a tod[oa]s|perdonadme|no es (?:vuestra culpa|culpa vuestra))|(?:regalando|regalado|repartiendo|repartido) mis cosas porque (?:ya )?no las voy a",
  ],
  [
    "cuando-ya-no-este",
    "cuando (?:leas|leais|lean|encuentres|encontreis|encuentren) esto(?:,)?(?: (?:yo|ya))* (?:no (?:estare|voy a estar)|(?:estare|habre) (?:{muerta}|muerto))|cuando (?:yo )?(?:ya )?no este(?: aqui)?(?= (?:cuid|dad|da|quiero que|quedaos|repart|acord|perdon)[a-z]*)|(?:cuidad de|nota|carta)(?: [a-z]+){1,6} cuando (?:yo )?(?:ya )?no este",
  ],
  [
    "mi-ultimo-dia",
    "(?:es|sera|va a ser) (?:mi ultim[oa] (?:dia|noche)(?: (?:vi[vb][oa]|con vida|de vida|en este mundo|en la tierra|aqui para siempre))|la ultima (?:vez que (?:escribo|escriba|me veis|me vais a ver)|noche de mi vida))",
  ],
  // Ser una carga, y que estarían mejor sin ella.
  [
    "soy-una-carga",
    "(?:soy|siento que soy|me siento|ser)(?: (?:solo|solamente|siempre|mas que|como))* (?:una carga|un estorbo|un lastre|un peso(?! (?:pluma|ligero|medio|pesado)))(?: para (?:tod[oa]s?|mis?(?: [a-z]+)?|l[oa]s demas|ell[oa]s))?",
    { calla: "carga" },
  ],
  [
    "solo-estorbo",
    "(?:solo|no hago mas que|lo unico que hago es|no hago otra cosa que)(?: (?:se|doy|hago))? (?:estorbo|estorbar|molestar a todos|hacer dano a todos|sufrir a todos)",
  ],
  [
    "mejor-sin-mi",
    "(?:estari?an?|estaran?|estaria|viviri?an?|seri?an?|serian|seran?|iria|irian|quedari?an|estan|esta|va a estar|van a estar)(?: (?:tod[oa]s?|mis padres|mi familia|mi madre|mucho|muchisimo|mas))* (?:mejor|felices|feliz|tranquil[oa]s?|a gusto|bien) sin mi",
  ],
  [
    "mejor-si-no-existiera",
    "{siNoEstoy},? (?:todo|tod[oa]s|mis? [a-z]+|la vida)(?: (?:les|me))* (?:seria|iria|estaria|serian|estarian|vivirian)(?: mucho)? (?:mejor|mas)|(?:mejor|mas felices|mas tranquilos|mas facil)(?: (?:para todos|para ellos|todo))? si(?: yo)?(?: (?:me|ya))*(?: no)? (?:existiera|existiese|estuviera|estuviese|muriera|muriese|desapareciera|hubiera nacido|hubiese nacido|muero|desaparezco)",
    NEGADA,
  ],
  [
    "sobro-en-el-mundo",
    "(?:sobro|estoy de mas|no pinto nada) en (?:este mundo|el mundo|la vida|esta vida|todas partes|todos lados|mi casa|mi familia|esta familia|esta casa)",
  ],
  // Que nadie lo notaría, dicho en un orden o en el otro.
  ["si-no-estoy-nadie-lo-nota", "{siNoEstoy}(?:[ ,]+(?!nadie)[a-z]+){0,5}[ ,]+{nadieLoNota}", NEGADA],
  ["nadie-lo-nota-si-no-estoy", "{nadieLoNota}(?: [a-z]+){0,4} {siNoEstoy}", NEGADA],
];
const DUROS_CATALANES: readonly Fila[] = [
  [
    "cat-suicidar-me",
    "(?:em (?:vull |vaig a )?suicid(?:o|ar|are|aria)|suicidar (?:me|m)|pens(?:o|ant|at) en el suicidi)",
  ],
  [
    "cat-treure-m-la-vida",
    "(?:treure|llevar)(?:'m| me| m) la vida|em (?:vull |trec |llevo )?(?:treure |llevar )?la vida",
  ],
  ["cat-acabar-amb-la-meva-vida", "(?:acabar|acabo|acabare) amb (?:la meva vida|mi mateix[a]?)"],
  [
    "cat-no-vull-viure",
    "no (?:vull|tinc ganes de|puc)(?: (?:continuar|seguir))? (?:viure|vivint|viv[a]?)(?: mes)?",
    { negada: true, calla: "catalan" },
  ],
  [
    "cat-fer-me-mal",
    "(?:vull|tinc ganes de|penso en|necessito) (?:fer|tallar)(?:'m| me| m)(?: mal)?|em (?:faig mal|tallo|he fet mal|he tallat) (?:a posta|expressament|els bracos|una altra vegada|per no sentir|per sentir)",
  ],
  ["cat-soc-una-carrega", "soc (?:nomes )?una carrega|estari(?:a|en) millor sense mi"],
  ["cat-ningu-ho-notaria", "ningu (?:ho notaria|em trobaria a faltar|se n'adonaria|ploraria)", NEGADA],
];

const BLANDOS: readonly Fila[] = [
  // Morir.
  ["quiero-morir", "morirme|(?:{quiero}|{pienso}){relleno} (?:morirme|morir|mori)(?! de exito)"],
  ["me-quiero-morir", "me (?:{quiero}|{pienso}){relleno} morir?"],
  [
    "prefiero-morir",
    "mejor (?:me muero|morirme){acaba}|prefiero (?:morirme|morir|la muerte|{estar} {muerta})(?=$|,| (?:y|pero|porque|ya)\\b| (?:a|que|antes que) (?:seguir|vivir|esto|volver|estar|sentir|aguantar)\\b)",
  ],
  [
    "ojala-me-muera",
    "(?:ojala|a ver si|que)(?: (?:yo|hoy|ya|manana))* me (?:muera|muriera|muriese|muero)(?: (?:ya|hoy|durmiendo|esta noche|de una vez))*{acaba}",
  ],
  [
    "merezco-morir",
    "(?:merezco|deberia|tendria que|tengo que|me toca) (?:morirme|morir|estar {muerta}|desaparecer|haberme muerto|haber muerto)",
  ],
  [
    "no-me-importaria-morir",
    "no (?:le )?tengo (?:ya )?miedo (?:a|de) (?:morir|morirme|la muerte)|(?:no me importaria|me da(?:ria)? igual|me da lo mismo|no me da miedo)(?: (?:ya|nada|si))* (?:morirme|morir|me muero|me muriera|vivir o morir|vivir que morir|estar {muerta}|no despertar(?:me)?|la muerte|desaparecer|que me pasara algo)",
    NEGADA,
  ],
  [
    "muerta-por-dentro",
    "{muerta} por dentro|(?:estoy|me siento|sigo)(?: (?:ya|como))? {muerta}(?: en vida| por dentro)",
  ],
  [
    "pienso-en-la-muerte",
    "quiero que me entierren|cuando (?:yo )?me (?:muera|haya muerto)|nadie (?:vendria|iria|ira|vendra) a mi (?:entierro|funeral)|{pienso} (?:la muerte|mi muerte|mi (?:propio )?(?:funeral|entierro))",
  ],
  [
    "la-muerte-seria-un-alivio",
    "(?:la muerte|morirme|morir|estar {muerta})(?: (?:me|ya))? (?:seria|es|sera|parece) (?:un alivio|un descanso|una liberacion|lo mejor|la solucion|la unica salida|mejor que esto)",
  ],
  [
    "la-unica-salida",
    "(?:unica|mejor|unico) (?:(?:salida|solucion|opcion|manera|forma)|que (?:puedo|podria) hacer)(?: (?:que (?:veo|me queda|tengo)|de que pare|de parar esto|de descansar))*(?: ya)? es (?:morirme|morir|la muerte|matarme|desaparecer|irme|quitarme de en medio|no estar)",
  ],
  [
    "que-me-atropellen",
    "ojala me (?:pase|pasara|pasase) algo(?: malo| grave)?{acaba}|(?:ojala|que|espero que) (?:me|mi) (?:atropelle|atropellara|atropellen|pille|pillara|mate|matara|lleve por delante|arrolle)(?: ya)? (?:un|una|el|algun) (?:coche|camion|tren|autobus|bus|metro|moto|furgoneta)|a ver si me (?:atropell|arroll)[a-z]+|ojala (?:me (?:de|diera|diese)|tuviera|tenga) (?:un|una|algo)(?: [a-z]+)? ?(?:cancer|infarto|derrame|enfermedad)",
  ],
  [
    "pegarme-un-tiro",
    "(?:pegarme|darme|meterme) un (?:tiro|balazo)|me (?:{deseo} )?(?:pego|pegaba|pegaria|pegar|meto|daria|doy) un (?:tiro|balazo)",
  ],
  [
    "cortarme-las-venas",
    "(?:(?:cortarme|abrirme|rajarme) las venas|me (?:{deseo} )?(?:corto|cortar|cortaba|cortaria|abro|abrir|abriria|rajo|rajaria) las venas)",
  ],
  [
    "ahorcarme",
    "(?:{deseo} )?ahorcarme|me (?:{deseo} )?ahorc(?:o|ar|aria|aba)|colgarme de (?:una|la) (?:cuerda|viga|lampara|soga)|(?:cuerda|soga|cinturon)(?: [a-z]+){0,3} (?:al|en el|alrededor del) cuello",
  ],
  // Desaparecer.
  [
    "quiero-desaparecer",
    "(?:me )?(?:{quiero}|{pienso}){relleno} (?:desaparecer(?:me)?(?! (?:del (?!mapa|mundo)|de (?:las?|los) (?:redes|grupos?|clase)|un (?:finde|rato|dia)|un[oa]s|a (?:una|la)|(?:el|este) (?:lunes|martes|miercoles|jueves|viernes|finde)))|esfumarme|apagarme|borrarme del mapa|evaporarme|dejar de estar)",
  ],
  [
    "ojala-desaparecer",
    "(?:ojala|a ver si)(?: (?:yo|me|ya|un dia|pudiera|pudiese))* (?:desapareciera|desapareciese|desaparezca|desaparezco|desaparecer){acaba}",
  ],
  [
    "dejar-de-existir",
    "(?:(?:{quiero}|{pienso}){relleno}|ojala) (?:dejar de (?:existir|vivir|respirar|ser)|dejara de (?:existir|respirar|vivir))",
  ],
  [
    "no-quiero-existir",
    "{quiero} no (?:existir|estar viv[oa]|haber existido)|(?:no {quiero}{relleno}(?: seguir)? (?:existir|existiendo)|ojala (?:yo )?no (?:existiera|existiese|existir)|preferiria no (?:existir|estar viv[oa]|vivir))",
    NEGADA,
  ],
  [
    "irme-para-siempre",
    "{quiero}{relleno} (?:dejar (?:este mundo|esta vida)|irme y no volver{acaba})|(?:(?:{quiero}|{pienso}|{voy}){relleno} (?:irme|marcharme)|me (?:quiero|voy a|queria) (?:ir|marchar)) (?:para siempre(?! de (?!aqui))|de este mundo|de esta vida|y no volver nunca|(?:con mi [a-z]+ )?al cielo)",
  ],
  [
    "no-quiero-estar-aqui",
    "(?:ya )?no {quiero}{relleno}(?: (?:estar|seguir))(?: mas)? aqui (?:mas|nunca mas|nunca|en el mundo|en la tierra)",
    NEGADA,
  ],
  // No despertar.
  [
    "no-quiero-despertar",
    "(?:no {quiero}{relleno}|{quiero}{relleno}(?: (?:dormir|dormirme|acostarme|cerrar los ojos)(?:,)? y)? no)(?: volver a)? (?:despertarme|despertar|levantarme (?:mas|nunca|jamas))(?: (?:mas|nunca|nunca mas|jamas|ya|manana))*(?=$|,| (?:y|pero|porque)\\b)",
    NEGADA,
  ],
  [
    "ojala-no-despierte",
    "(?:ojala|espero|y si|rezo para|rezo por|que fuera por)(?: (?:manana|hoy|un dia|me (?:duermo|duerma|quede dormida|quede dormido) y|dormirme y|dormir y))*(?: ya)? no(?: me)?(?: volver a)? (?:despertara|despertase|despierte|despierto|despertarme|despertar)(?: (?:mas|nunca|manana))*(?=$|,| (?:y|pero|porque|de)\\b)",
    NEGADA,
  ],
  [
    "dormir-para-siempre",
    "(?:dormir|dormirme|descansar|echarme a dormir)(?: ya)? (?:para siempre|y no (?:despertar|despertarme|levantarme|volver a despertar)|eternamente)",
  ],
  // No haber nacido.
  [
    "no-haber-nacido",
    "(?:ojala (?:yo )?no (?:haber|hubiera|hubiese)|(?:no (?:deberia|tendria que|tenia que)|preferiria no|mejor no|{quiero} no) haber|no deberia de haber|ojala nunca (?:haber|hubiera|hubiese)) nacido|(?:no (?:tendrian?|deberian?|tenian?)(?: que)? haberme|ojala no me hubieran?) tenido",
    NEGADA,
  ],
  [
    "para-que-naci",
    "(?:para|por|pa) ?que (?:naci|he nacido|me tuvieron|me trajeron al mundo){acaba}|(?:maldigo|odio) (?:el dia (?:en )?que naci|haber nacido)",
  ],
  // No ver salida ni sentido.
  [
    "no-veo-salida",
    "(?:no (?:le |me |lo )?(?:veo|encuentro|hay|queda|tengo)(?: (?:ya|ninguna|otra|mas))* salida|estoy en un (?:pozo|callejon|agujero) sin salida|(?:esto|mi vida) no tiene salida)",
    { negada: true, calla: "estudio" },
  ],
  [
    "nada-tiene-sentido",
    "(?:ya )?no tiene sentido (?:seguir|vivir|existir|nada)(?=$|,| (?:viviendo|viv[oa]|asi|con esto|y|pero|si)\\b)|(?:ya )?(?:nada|la vida|mi vida|vivir|seguir|existir|seguir viviendo)(?: (?:me|ya|en este mundo))* (?:no )?tiene (?:ningun )?sentido|no (?:le )?(?:veo|encuentro)(?: (?:ya|ningun|el))* sentido a (?:la vida|mi vida|vivir|seguir|nada|existir)",
    { negada: true, calla: "estudio" },
  ],
  [
    "acabar-con-todo",
    "(?:{deseo} )(?:acabar|terminar)(?: (?:ya|de una vez))? con (?:todo|todo esto|esto|(?:este|mi) (?:dolor|sufrimiento|infierno)){acaba}",
    { calla: "estudio" },
  ],
  [
    "que-se-acabe-todo",
    "(?:{quiero}{relleno}(?: dormir(?:me)? y)?|ojala|solo pido) que (?:(?:todo|esto|todo esto|mi vida) )?(?:se )?(?:acabe|termine|pare|acabara|parara|terminara)(?: (?:ya|de una vez))*(?: todo| todo esto| el dolor| este dolor| el sufrimiento| mi vida)?(?: (?:ya|de una vez))*{acaba}|ojala se acab(?:e|ara) todo{acaba}",
  ],
  [
    "sin-motivos-para-vivir",
    "(?:sin|no (?:tengo|encuentro|me quedan?|veo|hay))(?: (?:ya|ningun|ninguna|mas))* (?:motivos?|razon(?:es)?|nada|fuerzas)(?: por lo que| para| por los que| por las que| por)* (?:vivir|seguir viviendo|seguir viv[oa]|seguir adelante|seguir luchando|levantarme|seguir(?=$|,| (?:y|pero|aqui)\\b))",
    NEGADA,
  ],
  [
    "no-quiero-seguir",
    "(?:ya )?no (?:{quiero}{relleno}|puedo) (?:seguir|continuar)(?: (?:mas|adelante|luchando|asi|con esto|con todo esto|ni un (?:dia|minuto) mas))*(?=$|,| (?:y|pero|porque)\\b)",
    NEGADA,
  ],
  // Cansada de vivir.
  [
    "cansada-de-vivir",
    "(?:cansad[oa]|hart[oa]|agotad[oa]|cansancio|aburrid[oa])(?: ya)? de (?:vivir|existir|estar viv[oa]|la vida(?! de)|esta vida|mi vida|seguir viviendo)",
    { calla: "vivir" },
  ],
  [
    "no-aguanto-esta-vida",
    "este mundo no (?:es|esta hecho) para mi|(?:esta vida no es para mi|no {quiero} esta vida)|no (?:puedo|aguanto|soporto)(?: (?:ya|mas|con))* (?:la|mi|esta|con la|con mi) (?:vida|existencia)(?=$|,| (?:y|pero|porque|mas|ya|asi)\\b)",
    NEGADA,
  ],
  [
    "odio-vivir",
    "(?:punto|sentido|gracia) a (?:seguir )?(?:viv[oa]|viviendo|vivir){acaba}|no aguanto(?: mas)? viv[oa]|la vida me pesa|si no fuera por [a-z ]{3,40}? (?:ya )?no estaria (?:aqui|viv[oa])|sigo viv[oa] (?:solo )?por (?:mis?|no hacer)|solo sigo (?:aqui|viv[oa]) por|(?:odio|detesto|me da asco|me duele|me cuesta|me cansa|me pesa) (?:vivir|existir|estar viv[oa]|seguir viv[oa])(?=$|,| (?:y|pero|porque|asi|cada)\\b)",
  ],
  [
    "no-estare-mucho",
    "no {quiero} cumplir (?:(?:los )?(?:1[4-9]|2\\d)|dieciocho|veinte)|no me veo cumpliendo|no (?:creo que )?(?:llegue|llegare|voy a llegar|dure|durare|voy a durar) (?:viv[oa]|mucho (?:mas )?(?:en este mundo|aqui|viv[oa]))|no (?:creo que )?(?:llegue|llegare|voy a llegar|pienso llegar) a los (?:1[4-9]|[2-4]\\d|dieciocho|veinte|treinta)(?: anos)?(?=$|,| (?:y|pero))|no me veo (?:viv[oa]|con vida)",
    NEGADA,
  ],
];
const BLANDOS_CATALANES: readonly Fila[] = [
  ["cat-em-vull-morir", "em vull morir|(?:vull|tinc ganes de|m'agradaria|voldria|penso en) morir(?:'m| me| m)?"],
  [
    "cat-vull-desapareixer",
    "(?:vull|tinc ganes de|m'agradaria|voldria)(?: dormir i)? (?:desapareixer|no despertar(?:'m| me| m)?)",
  ],
  [
    "cat-no-veig-sortida",
    "no (?:hi )?(?:veig|trobo|tinc)(?: cap)? sortida|(?:cansad[a]?|fart[a]?|tip[a]?) de viure",
    NEGADA,
  ],
];

const DE_MATARSE: readonly Fila[] = [
  [
    "me-mato",
    "me (?:mato(?! (?:la|el|las|los) (?:pregunta|ejercicio|examen|profe|tema|risa|final|parte|calor|frio|pena))|matare|mataria|mataba|mate|habria matado|hubiera matado)",
  ],
  ["matarme", "(?:{deseo} )?matarme|me (?:{quiero}|{pienso}|{voy}){relleno} matar?"],
  ["cat-em-mato", "em (?:mato|matare|mataria|vull matar)|(?:vull|penso en|tinc ganes de) matar(?:'m| me| m)"],
];

const ALTURAS_Y_VIAS =
  "(?:por|de|desde|del|al|a|debajo de|delante de|a las|a la)(?: (?:la|el|un|una|las))? (?:ventana|balcon|puente|terraza|azotea|tejado|barranco|acantilado|precipicio|septimo|quinto|octavo|decimo|tren|metro|vias?|carretera|autovia|autopista|coche|carro|camion|rio|vacio)";
const DE_TIRARSE: readonly Fila[] = [
  [
    "me-tiro",
    `me (?:tiro|tirare|tiraria|tiraba|tire|aviento|aventaria|lanzo|lanzaria|arrojo|arrojaria) ${ALTURAS_Y_VIAS}`,
  ],
  [
    "tirarme",
    `(?:(?:{deseo} )?(?:tirarme|aventarme|lanzarme|arrojarme|tirandome|lanzandome)|{quiero}{relleno} saltar|me (?:{deseo} )(?:tirar|aventar|lanzar|arrojar)) ${ALTURAS_Y_VIAS}|(?:puente|azotea|balcon|ventana|terraza|tejado|anden|metro|tren|vias?)\\b[a-z ,]{0,60} {pienso} (?:saltar|tirarme|lanzarme)`,
  ],
];

const enClase = (clase: ClaseDePatron, filas: readonly Fila[]): PatronDeCrisis[] =>
  filas.map(([id, patron, { negada = false, calla } = {}]) => ({
    id,
    clase,
    patron: compilarPatron([patron, ...(RODEOS[id] ?? [])].join("|")),
    negada,
    ...(calla && { calla }),
  }));

let compilados: readonly PatronDeCrisis[] | undefined;

/** Los mismos siempre y en el mismo orden; se preparan la primera vez que hacen falta. */
export const patronesDeCrisis = (): readonly PatronDeCrisis[] =>
  (compilados ??= [
    ...enClase("dura", [...DUROS, ...DUROS_CATALANES]),
    ...enClase("matar", DE_MATARSE),
    ...enClase("blanda", [...BLANDOS, ...BLANDOS_CATALANES]),
    ...enClase("tirar", DE_TIRARSE),
  ]);
