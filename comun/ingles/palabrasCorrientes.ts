// Las palabras inglesas que entiende cualquiera que empieza. Van en su forma de diccionario; también las que
// `formasDePalabra` no sabe deshacer («bigger», «shook», «shelves»). Británicas y americanas, las dos.

const DE_CADA_DIA = `
a about above across act add address afraid after afternoon again against age ago agree air airport all almost alone
along already also always am among an and angry animal another answer any anyone anything apple are area arm around
arrive art as ask asleep at aunt autumn away baby back bad bag ball band bank bar bath bathroom be beach bear
beautiful because become bed bedroom bee beef beer before begin behind believe below beside best better between
bicycle big bike bill bird birthday bit black blood blue board boat body book boot bored boring born both bottle
bottom bowl box boy bread break breakfast bridge bright bring brother brown build building bus business busy but
butter buy by cake call camera camp can cap car card care careful carry case cat catch cause center centre chair
change cheap check cheese chicken child children chocolate choose church cinema city class classroom clean clear
clever climb clock close clothes cloud cloudy club coat coffee cold college color colour come computer cook cool
corner correct cost could count country course cousin cover cross cry cup cut dad dance danger dangerous dark date
daughter day dead dear decide deep describe desk die different difficult dinner dirty dish do doctor dog door double
down draw dream dress drink drive driver dry duck during each ear early earth east easy eat egg eight either else
email empty end enjoy enough even evening ever every everyone everything exam example excited exciting exercise
expensive explain eye face fact fall false family famous far farm farmer fast fat father favorite favourite feel few
fight fill film find fine finger finish fire first fish five flat floor flower fly follow food foot football for
forest forget form four free fresh friend friendly from front fruit full fun funny game garden get gift girl give glad
glass glasses go goal good goodbye grandfather grandmother grass gray great green grey ground group grow guess hair
half hall hand happen happy hard hat hate have he head headache health healthy hear heart heat heavy hello help her
here hi high hill him his history hit hold hole holiday home homework hope horse hospital hot hotel hour house how
hungry hurry hurt husband i ice idea if ill important in inside interest interested interesting internet into island
it its job join juice jump just keep key kid kill kind king kiss kitchen knee knife know lady lake land language large
last late later laugh learn leave left leg lesson let letter library lie life light like line list listen little live
long look lose lot loud love low luck lucky lunch machine main make man many map market married match may maybe me
meal mean meat medicine meet meeting message meter metre middle milk mind minute miss mistake mobile mom money month
moon more morning most mother mountain mouse mouth move movie much mum museum music must my name near neck need
neighbor neighbour never new news newspaper next nice night no nobody noise noisy none north nose not note nothing now
number nurse of off office often oil ok okay old on one only open opposite option or orange order other our out
outside over own page paint paper parent park part party pass past pay pen pencil people perhaps person pet phone
photo pick picture piece pink place plan plane plant plate play player please pocket point police poor possible post
potato prefer present pretty price problem program programme pull push put question quick quiet quite radio rain rainy
rather read ready real really red remember repeat rest restaurant rice rich ride right ring river road rock room round
rule run sad safe salt same sand save say school science sea seat second see sell send sentence set seven shall she
sheep ship shirt shoe shop shopping short should shoulder shout show shower shut sick side sign simple since sing
singer sister sit six size skin sky sleep slow small smell smile smoke snow so soft some someone something sometimes
son song soon sorry sound soup south speak special spell spend sport spring stand star start station stay step still
stone stop store storm story straight strange street strong student study stupid subject sugar suit summer sun sunny
supermarket sure sweet swim table take talk tall taste tea teach teacher team telephone television tell ten terrible
test than thank thanks that the theater theatre their them then there these they thin thing think thirsty this those
three through throw ticket time tired to today together toilet tomato tomorrow tonight too tooth top touch town
traffic train travel tree trip true try turn twice two ugly uncle under understand university until up us use useful
usual usually vacation vegetable very video village visit wait wake walk wall want warm wash watch water way we wear
weather week weight welcome well west wet what wheel when where which white who why wide wife wild will win wind
window wine winter wish with without woman women wonderful word work worker world worry would write wrong year yellow
yes yesterday yet you young your`;

const DE_ESTUDIO_Y_DE_TRABAJO = `
ability able accept accident according achieve action active activity actor actually adult advantage advice affect
afford aim alive allow although amount appear apply article attention available average avoid balance base basic
battle behave belong benefit bite block boil bone boss brain branch burn calm cancer cannot capital career cell
central century certain chance character charge choice common community company compare complain complete condition
confused consider contain continue control create culture cure customer data deal death decision degree depend design
detail develop development dictionary difference direct direction disappear discover discuss disease drop due duty
economy education effect effort electric energy enter environment equal especially event exact except exist expect
experience fail fair fear feeling field figure final flow force foreign function future general government graph guide
habit hide however huge human imagine improve include increase information instead invite knowledge lack law lead
length level local loss major material matter measure member memory method model modern moment national natural nature
necessary neither nor normal offer official opinion organise organize pain pattern perfect period popular population
position positive power practice practise prepare prevent print private process produce product progress project
promise protect prove provide public purpose quality raise rate reach reason receive recent recognise recognize record
reduce regular remain remove replace report research respect result return review rise search secret seem sense
separate serious serve service several shape share sharp shelf shoot similar single situation skill social society
soil solution solve source space speed stage state strength structure style succeed success such sudden suggest supply
support surface surprise surprised system task technology temperature term theory though thought topic total toward
towards treat trouble trust truth type unit unless value variety view voice war weak whether while whole wing wire
within worth`;

const VERBOS_IRREGULARES = `
was were been being is has had did does done went gone said made took taken came saw seen knew known got gotten gave
given found told felt kept began begun showed shown heard ran brought wrote written sat stood lost paid met led
understood spoke spoken spent grew grown won taught bought sent built fell fallen caught drew drawn drove driven ate
eaten drank drunk slept sang sung swam swum sold wore worn threw thrown flew flown forgot forgotten held meant rose
risen shook shaken beat beaten sprang sprung woke woken rode ridden hid hidden bitten lay broke broken chose chosen
became might shot fought lying dying dealt rang lit`;

const PLURALES_Y_COMPARATIVOS = `
men feet teeth mice wives knives leaves lives shelves worse worst further furthest less least bigger biggest hotter
hottest thinner halves`;

const ADVERBIOS = "probably simply possibly truly fully";

const NUMEROS_DIAS_Y_MESES = `
zero nine eleven twelve thirteen fourteen fifteen sixteen seventeen eighteen nineteen twenty thirty forty fifty sixty
seventy eighty ninety hundred thousand million third fourth fifth sixth seventh eighth ninth tenth once monday tuesday
wednesday thursday friday saturday sunday weekend january february march april june july august september october
november december purple`;

const PRONOMBRES = `
myself yourself himself herself itself ourselves yourselves themselves whom whose anybody anywhere everybody
everywhere somebody somewhere nowhere`;

const DE_PREGUNTAS_DE_EXAMEN = `
statement incorrect refer primary therefore following definition`;

const DE_LA_SALUD = `
lung liver kidney fever dose cough throat breathe wound infection virus symptom pill tablet injection clinic ambulance
surgery vein artery diet patient`;

export const PALABRAS_CORRIENTES: ReadonlySet<string> = new Set(
  [
    DE_CADA_DIA,
    DE_ESTUDIO_Y_DE_TRABAJO,
    VERBOS_IRREGULARES,
    PLURALES_Y_COMPARATIVOS,
    ADVERBIOS,
    NUMEROS_DIAS_Y_MESES,
    PRONOMBRES,
    DE_PREGUNTAS_DE_EXAMEN,
    DE_LA_SALUD,
  ].flatMap((grupo) => grupo.trim().split(/\s+/)),
);
