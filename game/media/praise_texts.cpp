// The press praises a player: what it writes, and what his manager said to that.
#include "game/media/lettered_text.h"
#include "game/media/press_news.h"
#include "game/people/player_description.h"

#include <algorithm>
#include <span>

namespace {

using STORY = PRAISE_NEWS;

/// What he is praised for.
enum PRAISE : int {
    NEAR_FIRST_CAP = PRAISE_FIRST,
    PROMISING,
    IN_TOP_FORM,
    DUE_A_CALL_UP,
    IMPROVING,
    TOO_GOOD_FOR_CLUB,
    EXPERIENCED,
    NEARLY_WORLD_CLASS,
    WORLD_CLASS,
    NEW_SIGNING,
    TIPPED_TO_SHINE = PRAISE_IN_NATIONAL_TEAM,
    STARRED = PRAISE_AT_TOURNAMENT,
};

/// What must hold for a row, joined with `|`.
enum CONDITION : unsigned {
    ALWAYS = 0,
    AT_HOME = 1 << 0,       ///< for a reader of the club's country
    TO_MANAGER = 1 << 1,    ///< for his manager himself
    PUNDIT_WORKS = 1 << 2,  ///< who praises him has a job in football
    FORMER_STAR = 1 << 3,   ///< who praises him is introduced by his country
    COUNTRYMAN = 1 << 4,    ///< who praises him comes from the player's country
    SOUGHT_AFTER = 1 << 5,  ///< he was when he was described
    OWN_COUNTRY = 1 << 6,   ///< the tournament is held there
    ONE_HOST = 1 << 7,      ///< of the tournament
    TWO_HOSTS = 1 << 8,     ///< of the tournament
    DRAWN = 1 << 9,         ///< the match
    NAMES_CLUB = 1 << 10,   ///< the reader is told for whom he plays or will play
    SIGNS = 1 << 11,        ///< for the club that is named
    WANTED = 1 << 12,       ///< by others than the club that is named
    IN_GOOD_FORM = 1 << 13, ///< for the club that is named
};

/// The first row that fits is told. Letters:
///   P player   Q his surname   Y his nation   D what kind of player he is   B his position
///   C club   F its full name   N its nation   1, 2, 3, 8 its adjective, as "pundit", "newspaper", a player and "media" need it
///   M manager   W who prints it   G who praises him   K his nation   T his team   J his job there
///   X, Z the player's club, and its full name, when he is praised for his country   V its nation   E the day on which he joins it
///   U competition   H, I its hosts   O opponent   S score   R round   d 1: drawn   v takes turns with three wordings
struct PRAISE_TEXT {
    int code;   ///< PRAISE
    int choice; ///< the wording, or the manager's answer
    unsigned when;
    LETTERED_TEXT text;
};

/// A forward in top form is praised for what he does best.
struct FORWARD_TEXT {
    uint32_t qualities; ///< he has them all
    unsigned when;
    LETTERED_TEXT text;
};

#define DUNSTAN "<%s - Player Name (eg. Dunstan)>"
#define OLIVER_DUNSTAN "<%s - Player Name (eg. Oliver Dunstan)>"
#define BLAYLOCK "<%s - Player Name (eg. Kevin Blaylock)>"
#define PASK "<%s - Player Name (eg. Gary Pask)>"
#define DUVALLE "<%s - Player Name (eg. Nicolas Duvalle)>"
#define SOWERBY "<%s - Player Name (eg. Kevin Sowerby)>"
#define ALAN_BRAMWELL "<%s - player name eg Alan Bramwell>"
#define BRAMWELL "<%s - player name eg Bramwell>"
#define GILLES "<%s - Manager Name (eg. Hector Gilles)>"
#define TAVINHO "<%s - great staff name eg Tavinho>"
#define MIDFIELDER "{}<%s - player type (eg midfielder)>{}"
#define GOALSCORER "{}<%s - player type (eg goalscorer)>{}"
#define RELIABLE_MIDFIELDER "{}<%s - player type (eg reliable midfielder)>{}"
#define STRIKER "{}<%s - player type eg striker>{}"
#define CAPITAL_STRIKER "{upper}<%s - player type eg striker>{}"
#define EVERTON "{}<%s - Club Name (eg. Everton)>{}"
#define EVERTONS "{}<%s - Club Name (eg. Everton)>{s}"
#define BRIGHTONS "{}<%s - Club Name (eg. Brighton)>{s}"
#define MADRIDS "{}<%s - Club Name (eg. Madrid)>{s}"
#define ARSENAL "{}<%s - Club Name eg Arsenal>{}"
#define NATION_NAME "{}<%s - Nation Name (eg. England)>{}"
#define NATIONS "{}<%s - Nation Name (eg. England)>{s}"
#define COUNTRY "{}<%s - Country Name (eg. England)>{}"
#define COUNTRYS "{}<%s - Country Name (eg. England)>{s}"
#define ENGLISH "<%s - nationality (eg English)>"
#define PAPER "<%s - Media type eg Italian newspaper>{}"
#define WORLD_CUP "{}<%s - Competition (eg. World Cup)>{}"
#define BRAZIL_MANAGER "{}<%s - team name eg Brazil>{} {}<%s job eg manager>{} " TAVINHO
#define BRAZIL_STAR "former {}<%s - nation eg Brazil>{} star " TAVINHO

// clang-format off
constexpr PRAISE_TEXT HEADLINES[] = {
    {NEAR_FIRST_CAP, 0, ALWAYS, {"Q", DUNSTAN " rated highly"}},
    {NEAR_FIRST_CAP, 1, ALWAYS, {"Q", DUNSTAN " a 'future international'"}},
    {NEAR_FIRST_CAP, 2, ALWAYS, {"Q", DUNSTAN " set for call-up ?"}},
    {PROMISING, 0, ALWAYS, {"Q", DUNSTAN " shows promise"}},
    {PROMISING, 1, ALWAYS, {"Q", "Talented " DUNSTAN " given boost"}},
    {PROMISING, 2, ALWAYS, {"Q", "Youngster " DUNSTAN " praised"}},
    {IN_TOP_FORM, ANY, ALWAYS, {"Q", DUNSTAN " praised"}},
    {DUE_A_CALL_UP, ANY, ALWAYS, {"Q", DUNSTAN " set for call-up ?"}},
    {IMPROVING, ANY, ALWAYS, {"Q", DUNSTAN " on the rise"}},
    {TOO_GOOD_FOR_CLUB, ANY, ALWAYS, {"Q", "Big move close for " DUNSTAN " ?"}},
    {EXPERIENCED, ANY, ALWAYS, {"Q", DUNSTAN " attitude praised"}},
    {NEARLY_WORLD_CLASS, ANY, ALWAYS, {"Q", DUNSTAN " world class talent"}},
    {WORLD_CLASS, ANY, ALWAYS, {"Q", DUNSTAN " world class talent"}},
    {NEW_SIGNING, ANY, ALWAYS, {"QC", DUNSTAN " impresses at " EVERTON}},
    {TIPPED_TO_SHINE, ANY, ALWAYS, {"Q", DUNSTAN " tipped to shine on world stage"}},
    {STARRED, 0, ALWAYS, {"QU", DUNSTAN " stars in " WORLD_CUP}},
    {STARRED, 1, ALWAYS, {"QU", DUNSTAN " lights up " WORLD_CUP}},
    {ANY, ANY, ALWAYS, {"Q", DUNSTAN " touted"}},
};

constexpr FORWARD_TEXT FORWARDS[] = {
    {QUALITY_FORWARD | QUALITY_GOALS | QUALITY_ACCURATE_SHOTS | QUALITY_PACE, ALWAYS, {"CPN", EVERTONS " lethal striker " OLIVER_DUNSTAN " is scoring goals for fun and is one of the most feared forwards in " NATION_NAME "."}},
    {QUALITY_FORWARD | QUALITY_GOALS | QUALITY_PACE, ALWAYS, {"CPU", EVERTONS " 'goal machine' " OLIVER_DUNSTAN " has been making the headlines with his recent performances.\n\nHis pace and finishing have made him one of the most talked about players in the " WORLD_CUP "."}},
    {QUALITY_FORWARD | QUALITY_GOALS | QUALITY_ACCURATE_SHOTS, AT_HOME, {"CP", EVERTON " hotshot " OLIVER_DUNSTAN " is in the form of his life, says an ex-manager of the club in a recent newspaper interview."}},
    {QUALITY_FORWARD | QUALITY_GOALS | QUALITY_ACCURATE_SHOTS, ALWAYS, {"CP2", EVERTON " hotshot " OLIVER_DUNSTAN " is in the form of his life, says an ex-manager of the club in {an}" ENGLISH " newspaper."}},
    {QUALITY_FORWARD | QUALITY_GOALS, ALWAYS, {"CPU", EVERTONS " 'goal machine' " OLIVER_DUNSTAN " has been earning rave reviews as he continues to set the " WORLD_CUP " alight."}},
    {QUALITY_FORWARD | QUALITY_WORK_RATE | QUALITY_OFF_THE_BALL, AT_HOME, {"CP", EVERTONS " " OLIVER_DUNSTAN " has been praised for his workrate and movement off the ball by a leading television pundit."}},
    {QUALITY_FORWARD | QUALITY_WORK_RATE | QUALITY_OFF_THE_BALL, ALWAYS, {"CPN", EVERTONS " " OLIVER_DUNSTAN " has been praised for his workrate and movement off the ball by a leading television pundit in " NATION_NAME "."}},
    {QUALITY_FORWARD | QUALITY_JUMPING | QUALITY_PACE, AT_HOME, {"CP", EVERTONS " " OLIVER_DUNSTAN " has been praised for his aerial prowess and devastating pace by a leading television pundit."}},
    {QUALITY_FORWARD | QUALITY_JUMPING | QUALITY_PACE, ALWAYS, {"CPN", EVERTONS " " OLIVER_DUNSTAN " has been praised for his aerial prowess and devastating pace by a leading television pundit in " NATION_NAME "."}},
    {QUALITY_FORWARD | QUALITY_JUMPING, AT_HOME, {"CP", EVERTONS " " OLIVER_DUNSTAN " has been praised by a leading television pundit in the light of recent performances."}},
    {QUALITY_FORWARD | QUALITY_JUMPING, ALWAYS, {"CPN", EVERTONS " " OLIVER_DUNSTAN " has been praised by a leading television pundit in " NATION_NAME " in the light of recent performances."}},
};

#define WORTH_WATCHING "A television pundit said that he believes " BRIGHTONS " " MIDFIELDER " " BLAYLOCK " is a player who is worth keeping an eye on.\n\nHis progress has also won him the plaudits of the "
#define BIGGER_STAGE " stated that " BRIGHTONS " " MIDFIELDER " " PASK " is destined for a bigger stage.\n\nIt believes that the club will be hard pushed to match his ambitions."
#define OUTSHINES_TEAM " television pundit has heaped praise on " BRIGHTONS " " MIDFIELDER " " PASK ".\n\nHe feels that it is only a matter of time before one of the big clubs makes a move for the player."
#define BECOMES_WORLD_CLASS " has indicated that he believes " MADRIDS " " GOALSCORER " " DUVALLE " is on his way to becoming a world class player."
#define IS_AMONG_THE_BEST " has indicated that he believes " MADRIDS " " GOALSCORER " " DUVALLE " is currently one of the best players on the world stage."
#define GIANT_STRIDES MADRIDS " " GOALSCORER " " DUVALLE "{s} form this season befits a player who is making giant strides on the world stage, according to "
#define AMONG_THE_GREATEST MADRIDS " " GOALSCORER " " DUVALLE "{s} form this season befits one of the greatest players in the world, according to "
#define FIRST_CAP_SOON "tipping " EVERTONS " " MIDFIELDER " " BLAYLOCK " to gain his first international cap in the near future."

/// A sentence that ends with the tournament and where it is held.
#define AT_TOURNAMENT(CHOICE, WHEN, LETTERS, START, IN_OWN_COUNTRY, ELSEWHERE) \
    {TIPPED_TO_SHINE, CHOICE, (WHEN) | OWN_COUNTRY, {LETTERS, START IN_OWN_COUNTRY "."}}, \
    {TIPPED_TO_SHINE, CHOICE, (WHEN) | TWO_HOSTS, {LETTERS "HI", START ELSEWHERE " in " COUNTRY " and " COUNTRY "."}}, \
    {TIPPED_TO_SHINE, CHOICE, (WHEN) | ONE_HOST, {LETTERS "H", START ELSEWHERE " in " COUNTRY "."}}, \
    {TIPPED_TO_SHINE, CHOICE, WHEN, {LETTERS, START ELSEWHERE "."}}
#define TIPPED_TO_STAR " has tipped " NATIONS " " RELIABLE_MIDFIELDER " " SOWERBY " to star in the forthcoming " WORLD_CUP

#define SCORE_AND_ROUND "<%s - score (eg 1-1)> {}<%s - fixture name eg Semi Final>{}"
#define GERMANY "{}<%s - opposition team (eg Germany)>{}"
#define SHONE ALAN_BRAMWELL " shone in " COUNTRYS " " SCORE_AND_ROUND " [win|draw] against " GERMANY ".\n\n"
#define HAILED " has been hailed as one of the stars of this year's tournament."
#define AFTER_STARRING "After " ALAN_BRAMWELL " starred in " COUNTRYS " " SCORE_AND_ROUND " [win over|draw with] " GERMANY ", "
#define ONE_OF_THE_BEST " hailed as one of the best players in the competition by pundits all over the "
#define AFTER_HELPING "After helping " COUNTRY " to a " SCORE_AND_ROUND " [win over|draw with] " GERMANY ", "
#define WORLDWIDE_PRAISE " received worldwide praise for his performances during the current tournament."
#define NAMED_AS_STAR ", their " STRIKER " " ALAN_BRAMWELL " was named by former star <%s - staff name eg Tavinho> as one of the stars of the tournament."

constexpr PRAISE_TEXT TELLINGS[] = {
    {NEAR_FIRST_CAP, 0, AT_HOME, {"WCDPY", "{An}" PAPER " has been praising the performances of " EVERTONS " " MIDFIELDER " " BLAYLOCK ", whom many are tipping as a future " NATION_NAME " international."}},
    {NEAR_FIRST_CAP, 0, ALWAYS, {"WCDP", "{An}" PAPER " has been praising the performances of " EVERTONS " " MIDFIELDER " " BLAYLOCK ", whom many are tipping as a future international."}},
    {NEAR_FIRST_CAP, 1, AT_HOME, {"CBPY", EVERTON " " MIDFIELDER " " BLAYLOCK " has been heralded by the media as a certainty to gain his first full cap for " NATION_NAME "."}},
    {NEAR_FIRST_CAP, 1, ALWAYS, {"CBP8Y", EVERTON " " MIDFIELDER " " BLAYLOCK " has been heralded by the " ENGLISH " media as a certainty to gain his first full cap for " NATION_NAME "."}},
    {NEAR_FIRST_CAP, 2, COUNTRYMAN | PUNDIT_WORKS, {"TJGCBP", BRAZIL_MANAGER " has joined the growing list of experts " FIRST_CAP_SOON}},
    {NEAR_FIRST_CAP, 2, COUNTRYMAN, {"GCBP", "Former player " TAVINHO " has joined the growing list of experts " FIRST_CAP_SOON}},
    {NEAR_FIRST_CAP, 2, ALWAYS, {"CBPY", "Talented " EVERTON " " MIDFIELDER " " BLAYLOCK " is being hotly tipped to gain his first " NATION_NAME " cap in the near future."}},
    {NEAR_FIRST_CAP, ANY, AT_HOME, {"CDP", "A first international cap is in the offing for " EVERTONS " " MIDFIELDER " " BLAYLOCK " according to one of today's daily newspapers.\n\nThe sentiment has been echoed in recent weeks by other experts in the media."}},
    {NEAR_FIRST_CAP, ANY, ALWAYS, {"CDPN", "A first international cap is in the offing for " EVERTONS " " MIDFIELDER " " BLAYLOCK " according to one of " NATIONS " daily newspapers.\n\nThe sentiment has been echoed in recent weeks by other experts in the media."}},

    {PROMISING, 0, ALWAYS, {"WCBP", "{An}" PAPER " has been praising the performances of young " EVERTON " " MIDFIELDER " " BLAYLOCK "."}},
    {PROMISING, 1, AT_HOME, {"CBP", EVERTON " " MIDFIELDER " " BLAYLOCK " has been heralded by the media as an exciting prospect for the future."}},
    {PROMISING, 1, ALWAYS, {"CBP8", EVERTON " " MIDFIELDER " " BLAYLOCK " has been heralded by the " ENGLISH " media as an exciting prospect for the future."}},
    {PROMISING, 2, AT_HOME, {"CDP", "An exciting future lies ahead for " EVERTONS " " MIDFIELDER " " BLAYLOCK " according to one of today's daily newspapers."}},
    {PROMISING, 2, ALWAYS, {"CDPN", "An exciting future lies ahead for " EVERTONS " " MIDFIELDER " " BLAYLOCK " according to one of " NATIONS " daily newspapers."}},
    {PROMISING, ANY, AT_HOME, {"CDP", EVERTONS " " MIDFIELDER " " BLAYLOCK " has been touted as an excellent prospect for the future by various journalists recently."}},
    {PROMISING, ANY, ALWAYS, {"CDPN", EVERTONS " " MIDFIELDER " " BLAYLOCK " has been touted as an excellent prospect for the future by various journalists in " NATION_NAME "."}},

    {IN_TOP_FORM, 0, SOUGHT_AFTER, {"WCPv", "{An}" PAPER " has praised the form of " EVERTONS " " OLIVER_DUNSTAN "[|, who is attracting attention far and wide|, whom a good many clubs would like to have]."}},
    {IN_TOP_FORM, 0, AT_HOME, {"CPv", "Various journalists have been hailing the performances of " EVERTONS " " OLIVER_DUNSTAN "[|, who can do little wrong at the moment|, who seems to get better from match to match]."}},
    {IN_TOP_FORM, 0, ALWAYS, {"NCPv", "Various journalists in " NATION_NAME " have been hailing the performances of " EVERTONS " " OLIVER_DUNSTAN "[|, who can do little wrong at the moment|, who seems to get better from match to match]."}},
    {IN_TOP_FORM, 1, AT_HOME, {"CPv", "{}<%s - Club Name (eg. Everton>{s} " OLIVER_DUNSTAN " [is at the very top of his form|has hardly ever played better|is a joy to watch these days] according to a newspaper column written by a well respected ex-professional."}},
    {IN_TOP_FORM, 1, ALWAYS, {"CPvN", "{}<%s - Club Name (eg. Everton>{s} " OLIVER_DUNSTAN " [is at the very top of his form|has hardly ever played better|is a joy to watch these days] according to a well respected ex-professional in " NATION_NAME "."}},
    {IN_TOP_FORM, 2, AT_HOME, {"WvCP", "{An}" PAPER " was lost for words to describe [the recent performances|the current form|the progress] of " EVERTONS " " OLIVER_DUNSTAN "."}},
    {IN_TOP_FORM, 2, ALWAYS, {"1vCP", "{An}" ENGLISH " pundit said that he was lost for words to describe [the recent performances|the current form|the progress] of " EVERTONS " " OLIVER_DUNSTAN "."}},
    {IN_TOP_FORM, 3, ALWAYS, {"WCPv", "{An}" PAPER " has lavished praise on " EVERTONS " " OLIVER_DUNSTAN " [for his recent performances|for his consistency|after a string of fine displays]."}},
    {IN_TOP_FORM, ANY, AT_HOME, {"CDP", "The media have been praising the performances of " EVERTONS " " MIDFIELDER " " OLIVER_DUNSTAN "."}},
    {IN_TOP_FORM, ANY, ALWAYS, {"8CDP", "The " ENGLISH " media have been praising the performances of " EVERTONS " " MIDFIELDER " " OLIVER_DUNSTAN "."}},

    {IMPROVING, 0, ALWAYS, {"CDP", "A media pundit has indicated that he believes " BRIGHTONS " " MIDFIELDER " " BLAYLOCK " is developing into a quality player and continues to get better with every game."}},
    {IMPROVING, 1, AT_HOME, {"FDP", "A report in a national paper has detailed the progress that " BRIGHTONS " " MIDFIELDER " " BLAYLOCK " has made this season."}},
    {IMPROVING, 1, ALWAYS, {"2FDP", "A report in {an}" ENGLISH " national paper has detailed the progress that " BRIGHTONS " " MIDFIELDER " " BLAYLOCK " has made this season."}},
    {IMPROVING, ANY, AT_HOME, {"CDP", WORTH_WATCHING "local press."}},
    {IMPROVING, ANY, ALWAYS, {"CDP8", WORTH_WATCHING ENGLISH " press."}},

    {TOO_GOOD_FOR_CLUB, 0, ALWAYS, {"CBP", "A media pundit has lavished praise on " BRIGHTONS " " MIDFIELDER " " PASK ".\n\nHe described the player as a big fish in a small pond and expects him to move to a bigger club before too long."}},
    {TOO_GOOD_FOR_CLUB, 1, AT_HOME, {"CDP", BRIGHTONS " " MIDFIELDER " " PASK "{s} recent performances have caught the attention of the press, who believe that a move to a bigger club is on the cards."}},
    {TOO_GOOD_FOR_CLUB, 1, ALWAYS, {"CDP8", BRIGHTONS " " MIDFIELDER " " PASK "{s} recent performances have caught the attention of the " ENGLISH " press, who believe that a move to a bigger club is on the cards."}},
    {TOO_GOOD_FOR_CLUB, 2, AT_HOME, {"CDP", "A national newspaper" BIGGER_STAGE}},
    {TOO_GOOD_FOR_CLUB, 2, ALWAYS, {"2CDP", "{An}" ENGLISH " national newspaper" BIGGER_STAGE}},
    {TOO_GOOD_FOR_CLUB, 3, ALWAYS, {"CPD", BRIGHTONS " " PASK " is being touted as {an}<%s - player type (eg attacker)>{} of great potential whom the club will have great difficulty hanging onto once the offers from big clubs start rolling in."}},
    {TOO_GOOD_FOR_CLUB, ANY, AT_HOME, {"CDP", "A" OUTSHINES_TEAM}},
    {TOO_GOOD_FOR_CLUB, ANY, ALWAYS, {"1CDP", "{An}" ENGLISH OUTSHINES_TEAM}},

    {EXPERIENCED, 0, ALWAYS, {"DPC", "A media pundit has indicated that he believes " MIDFIELDER " " BLAYLOCK " is a key member of the " EVERTON " side.\n\nHe said that the player's attitude is an example to every youngster at the club."}},
    {EXPERIENCED, ANY, ALWAYS, {"DPC", "A national newspaper columnist believes " MIDFIELDER " " BLAYLOCK " is an influential member of the " EVERTON " squad, both on and off the pitch."}},

    {NEARLY_WORLD_CLASS, 0, PUNDIT_WORKS, {"TJGCDP", BRAZIL_MANAGER BECOMES_WORLD_CLASS}},
    {NEARLY_WORLD_CLASS, 0, FORMER_STAR, {"KGCDP", "The " BRAZIL_STAR BECOMES_WORLD_CLASS}},
    {NEARLY_WORLD_CLASS, 0, ALWAYS, {"CDP", "A former world cup winning manager" BECOMES_WORLD_CLASS}},
    {NEARLY_WORLD_CLASS, 1, PUNDIT_WORKS, {"CBPTJG", GIANT_STRIDES BRAZIL_MANAGER "."}},
    {NEARLY_WORLD_CLASS, 1, FORMER_STAR, {"CBPKG", GIANT_STRIDES BRAZIL_STAR "."}},
    {NEARLY_WORLD_CLASS, 1, ALWAYS, {"CBP", GIANT_STRIDES "a former manager."}},
    {NEARLY_WORLD_CLASS, ANY, ALWAYS, {"CDP", MADRIDS " " GOALSCORER " " DUVALLE " is going to be a household name throughout the world in the near future, according to experts in the media."}},

    {WORLD_CLASS, 0, PUNDIT_WORKS, {"TJGCDP", BRAZIL_MANAGER IS_AMONG_THE_BEST}},
    {WORLD_CLASS, 0, FORMER_STAR, {"KGCDP", "The " BRAZIL_STAR IS_AMONG_THE_BEST}},
    {WORLD_CLASS, 0, ALWAYS, {"CDP", "A former world cup winning manager" IS_AMONG_THE_BEST}},
    {WORLD_CLASS, 1, PUNDIT_WORKS, {"CBPTJG", AMONG_THE_GREATEST BRAZIL_MANAGER "."}},
    {WORLD_CLASS, 1, FORMER_STAR, {"CBPKG", AMONG_THE_GREATEST BRAZIL_STAR "."}},
    {WORLD_CLASS, 1, ALWAYS, {"CBP", AMONG_THE_GREATEST "a former manager."}},
    {WORLD_CLASS, ANY, ALWAYS, {"CPQ", MADRIDS " " DUVALLE " has been named as one of the most valuable players in football today.\n\nExperts agree that there are few clubs in the world who would not want " DUNSTAN " in their side."}},

    {NEW_SIGNING, 0, ALWAYS, {"WCP", "{An}" PAPER " has been praising the impact " EVERTONS " recent signing " BLAYLOCK " has made since signing for the club."}},
    {NEW_SIGNING, 1, ALWAYS, {"WDPC", "According to {an}" PAPER ", " MIDFIELDER " " BLAYLOCK " has made an exciting start to his career at " EVERTON "."}},
    {NEW_SIGNING, ANY, ALWAYS, {"PC", "The performances " BLAYLOCK " has produced since joining " EVERTON " have caught the attention of a national newspaper columnist."}},

    AT_TOURNAMENT(0, AT_HOME, "WDPU", "{An}" PAPER " has been praising the performances of " RELIABLE_MIDFIELDER " " SOWERBY ", who is tipped to make a big impact ", "when his country hosts the forthcoming " WORLD_CUP, "during the forthcoming " WORLD_CUP),
    AT_TOURNAMENT(0, ALWAYS, "WCDPU", "{An}" PAPER " has been praising the performances of " NATIONS " " RELIABLE_MIDFIELDER ", " SOWERBY ", who is tipped to make a big impact ", "when his country hosts the forthcoming " WORLD_CUP, "during the forthcoming " WORLD_CUP),
    AT_TOURNAMENT(1, PUNDIT_WORKS, "TJGCPU", BRAZIL_MANAGER " has predicted that " NATIONS " " SOWERBY " will make a big impact at the " WORLD_CUP, " in his own country", ""),
    AT_TOURNAMENT(1, ALWAYS, "GCPU", "Former international star " TAVINHO " has predicted that " NATIONS " " SOWERBY " will make a big impact at the " WORLD_CUP, " in his own country", ""),
    AT_TOURNAMENT(2, PUNDIT_WORKS, "TJGCDPU", BRAZIL_MANAGER TIPPED_TO_STAR, " which is being hosted by his own country", ""),
    AT_TOURNAMENT(2, FORMER_STAR, "KGCDPU", "The " BRAZIL_STAR TIPPED_TO_STAR, " which is being hosted by his own country", ""),
    {TIPPED_TO_SHINE, 2, ALWAYS, {"GCDPU", TAVINHO TIPPED_TO_STAR "."}},
    AT_TOURNAMENT(ANY, ALWAYS, "3BPU", "{}<%s - nationality eg Italian>{} " MIDFIELDER " " SOWERBY " is being tipped to light up the forthcoming " WORLD_CUP, " in his own country", ""),

    {STARRED, 0, SIGNS, {"PCSRdODQX", SHONE CAPITAL_STRIKER " " BRAMWELL ", who is signing for " ARSENAL "," HAILED}},
    {STARRED, 0, WANTED | DRAWN, {"PCSRdODX", SHONE "The " STRIKER ", whose future at " ARSENAL " is in doubt," HAILED}},
    {STARRED, 0, WANTED, {"PCSRdODQX", SHONE CAPITAL_STRIKER " " BRAMWELL ", who plays for " ARSENAL " but is attracting interest from other clubs," HAILED}},
    {STARRED, 0, NAMES_CLUB, {"PCSRdODQX", SHONE CAPITAL_STRIKER " " BRAMWELL ", who plays for " ARSENAL "," HAILED}},
    {STARRED, 0, ALWAYS, {"PCSRdODQ", SHONE CAPITAL_STRIKER " " BRAMWELL HAILED}},
    {STARRED, 1, SIGNS, {"PCSRdOX", AFTER_STARRING "the future " ARSENAL " star was" ONE_OF_THE_BEST "world."}},
    {STARRED, 1, WANTED, {"PCSRdOX", AFTER_STARRING "the " ARSENAL " star was" ONE_OF_THE_BEST "globe.\n\nHis performances have been attracting interest from other clubs."}},
    {STARRED, 1, NAMES_CLUB, {"PCSRdOX", AFTER_STARRING "the " ARSENAL " star was" ONE_OF_THE_BEST "world."}},
    {STARRED, 1, ALWAYS, {"PCSRdO", AFTER_STARRING "he was being" ONE_OF_THE_BEST "world."}},
    {STARRED, 2, SIGNS, {"CSRdOPQX", AFTER_HELPING ALAN_BRAMWELL " received many plaudits for his performances during the current tournament.\n\n" BRAMWELL " is shortly due to sign for " ARSENAL "."}},
    {STARRED, 2, NAMES_CLUB, {"CSRdOXP", AFTER_HELPING "{}<%s - Club Name eg Arsenal>{s} " ALAN_BRAMWELL WORLDWIDE_PRAISE}},
    {STARRED, 2, ALWAYS, {"CSRdOP", AFTER_HELPING ALAN_BRAMWELL WORLDWIDE_PRAISE}},
    {STARRED, ANY, DRAWN, {"CSRODPG", "After " COUNTRY " played out a " SCORE_AND_ROUND " draw with " GERMANY NAMED_AS_STAR}},
    {STARRED, ANY, ALWAYS, {"COSRDPG", "After " COUNTRY " saw off the challenge of " GERMANY " in a " SCORE_AND_ROUND " win" NAMED_AS_STAR}},

    {ANY, ANY, AT_HOME, {"CDPY", "Several national papers have been lavishing praise upon " EVERTONS " " MIDFIELDER " " BLAYLOCK ".\n\nIt is rumoured that he will soon represent " NATION_NAME " at senior level."}},
    {ANY, ANY, ALWAYS, {"NCDPY", "Several national papers in " NATION_NAME " have been lavishing praise upon " EVERTONS " " MIDFIELDER " " BLAYLOCK ".\n\nIt is rumoured that he will soon represent " NATION_NAME " at senior level."}},
};

#define DUE_TO_SIGN "\n\n" BRAMWELL " is due to sign for " ARSENAL " on {}<%s - date eg Tuesday 4th July>."
#define PLAYS_IN "plays in {}<%s - nation name eg England>{} for {}<%s - Club Name eg Newcastle>{}."

/// The club of a player who is praised for his country.
constexpr PRAISE_TEXT CLUBS[] = {
    {TIPPED_TO_SHINE, ANY, SIGNS, {"QZE", DUE_TO_SIGN}},
    {TIPPED_TO_SHINE, ANY, IN_GOOD_FORM, {"QZ", "\n\n<%s - Player Name (eg. Sowerby)> has been showing good form for {}<%s - Club Name (eg. Arsenal)>{} in recent games."}},
    {STARRED, 3, SIGNS, {"QXE", DUE_TO_SIGN}},
    {STARRED, 3, WANTED | DRAWN, {"QVX", "\n\n" BRAMWELL " is attracting many potential buyers but currently " PLAYS_IN}},
    {STARRED, 3, WANTED, {"QVX", "\n\n" BRAMWELL " is attracting plenty of interested clubs but currently " PLAYS_IN}},
    {STARRED, 3, NAMES_CLUB, {"QVX", "\n\n" BRAMWELL " currently " PLAYS_IN}},
};

constexpr int YES = BACKS_HIM, WITH_RESERVATIONS = CRITICISES_HIM;
constexpr PRAISE_TEXT ANSWERS[] = {
    {ANY, NO_COMMENT, TO_MANAGER, {"", "You have chosen not to reply to this press statement."}},

    {NEAR_FIRST_CAP, YES, TO_MANAGER, {"", "You have indicated that you expect this player to be a full international before too long."}},
    {NEAR_FIRST_CAP, YES, ALWAYS, {"M", "Manager " GILLES " indicated that he expects this player to be a full international before too long."}},
    {PROMISING, YES, TO_MANAGER, {"Q", "You have said that you expect " DUNSTAN " to be a quality player for years to come."}},
    {PROMISING, YES, ALWAYS, {"MQ", "Manager " GILLES " said that he expects " DUNSTAN " to be a quality player for years to come."}},
    {DUE_A_CALL_UP, YES, TO_MANAGER, {"", "You have added your voice to those demanding a chance for this player at international level."}},
    {DUE_A_CALL_UP, YES, ALWAYS, {"M", "Manager " GILLES " added his voice to those demanding a chance for this player at international level."}},
    {DUE_A_CALL_UP, WITH_RESERVATIONS, TO_MANAGER, {"", "You have indicated that this is a quality player who still has a lot to learn."}},
    {DUE_A_CALL_UP, WITH_RESERVATIONS, ALWAYS, {"M", "Manager " GILLES " indicated that this is a quality player who still has a lot to learn."}},
    {IMPROVING, YES, TO_MANAGER, {"", "You have agreed that this player is developing into a player of real class."}},
    {IMPROVING, YES, ALWAYS, {"M", "Manager " GILLES " agreed that this player is maturing into a top class player."}},
    {TOO_GOOD_FOR_CLUB, YES, TO_MANAGER, {"", "You have agreed that this player will succeed at the highest level."}},
    {TOO_GOOD_FOR_CLUB, YES, ALWAYS, {"M", "Manager " GILLES " agreed that this player will succeed at the highest level."}},
    {EXPERIENCED, YES, TO_MANAGER, {"", "You have agreed that this player is an experienced professional who is invaluable to the club."}},
    {EXPERIENCED, YES, ALWAYS, {"M", "Manager " GILLES " agreed that this player is an experienced professional who is invaluable to the club."}},
    {EXPERIENCED, WITH_RESERVATIONS, TO_MANAGER, {"", "You have indicated that this player is an experienced professional, but that it is the manager who guides the team."}},
    {EXPERIENCED, WITH_RESERVATIONS, ALWAYS, {"M", "Manager " GILLES " indicated that this player is an experienced professional, but that it is the manager who guides the team."}},
    {WORLD_CLASS, YES, TO_MANAGER, {"", "You have agreed that this player is one of the top players in the world today."}},
    {WORLD_CLASS, YES, ALWAYS, {"M", "Manager " GILLES " agreed that this player is a top class player."}},
    {WORLD_CLASS, WITH_RESERVATIONS, TO_MANAGER, {"", "You have indicated that there is no room for complacency in this player's game."}},
    {WORLD_CLASS, WITH_RESERVATIONS, ALWAYS, {"M", "Manager " GILLES " indicated that there is no room for complacency in this player's game."}},
    {NEW_SIGNING, YES, TO_MANAGER, {"", "You have agreed that this player's start at the club has been highly impressive."}},
    {NEW_SIGNING, YES, ALWAYS, {"M", "Manager " GILLES " agreed that this player's start at the club has been highly impressive."}},
    {NEW_SIGNING, WITH_RESERVATIONS, TO_MANAGER, {"", "You have indicated that you hope there is more to come from this player."}},
    {NEW_SIGNING, WITH_RESERVATIONS, ALWAYS, {"M", "Manager " GILLES " indicated that he hopes there is more to come from this player."}},
    {TIPPED_TO_SHINE, YES, TO_MANAGER, {"", "You have agreed that this player is able to make a big impression on the tournament."}},
    {TIPPED_TO_SHINE, YES, ALWAYS, {"M", "Manager " GILLES " agreed that this player is able to make a big impression on the tournament."}},
    {TIPPED_TO_SHINE, WITH_RESERVATIONS, TO_MANAGER, {"", "You have indicated that this player will find the international stage a big challenge."}},
    {TIPPED_TO_SHINE, WITH_RESERVATIONS, ALWAYS, {"M", "Manager " GILLES " indicated that this player will find the international stage a big challenge."}},
    {STARRED, YES, TO_MANAGER, {"", "You have agreed that this player's performances have been highly impressive."}},
    {STARRED, YES, ALWAYS, {"M", "Manager " GILLES " agreed that this player's performances have been highly impressive."}},
    {STARRED, WITH_RESERVATIONS, TO_MANAGER, {"", "You have indicated that this player has performed well so far, but that there is more to come from him."}},
    {STARRED, WITH_RESERVATIONS, ALWAYS, {"M", "Manager " GILLES " indicated that this player has performed well so far, but that there is more to come from him."}},
    {IN_TOP_FORM, WITH_RESERVATIONS, TO_MANAGER, {"v", "You have indicated that [there is still room for improvement in this player's game|there is more to come from this player|this player must not rest on his laurels]."}},
    {IN_TOP_FORM, WITH_RESERVATIONS, ALWAYS, {"Mv", "Manager " GILLES " indicated that [there is still room for improvement in this player's game|there is more to come from this player|this player must not rest on his laurels]."}},

    {ANY, YES, TO_MANAGER, {"v", "You have agreed that [this player's performances have been of the highest standard recently|this player could hardly be playing better|this player has been outstanding of late]."}},
    {ANY, YES, ALWAYS, {"Mv", "Manager " GILLES " agreed that [this player's performances have been of the highest standard recently|this player could hardly be playing better|this player has been outstanding of late]."}},
    {ANY, WITH_RESERVATIONS, TO_MANAGER, {"", "You have indicated that this player still has a lot to learn."}},
    {ANY, WITH_RESERVATIONS, ALWAYS, {"M", "Manager " GILLES " indicated that this player still has a lot to learn."}},
};
// clang-format on

WORD position_of(const STORY &story)
{
    if (story.player.staff == story.manager.staff) return {translate("player-manager"), 0};
    return format_position_description(uint16_t(story.positions));
}

WORD player_type(const STORY &story)
{
    const WORD style = format_player_style_description(story.player.find(), uint16_t(story.positions), story.qualities);
    return style.text.empty() ? position_of(story) : style;
}

/// Without a pundit, one of the greats of the past speaks.
WORD name_of_great(const STORY &story)
{
    static constexpr const char *GREATS[] = {"Walter Pennock", "Ramon Escudero", "Didinho", "Henk Vermaas"};
    if (story.pundit.staff) return full(story.pundit);
    return {GREATS[unsigned(story.variant + story.player.staff.number()) % std::size(GREATS)]};
}

const NATION *nation_of_pundit(const STORY &story)
{
    const STAFF *pundit = story.pundit.find();
    return pundit ? pundit->nation : ref<NATION>();
}

/// Not every former star is named when a player is called world class. The same story always reads alike.
bool introduces_former_star(const STORY &story)
{
    if (!nation_of_pundit(story)) return false;
    const int sum = story.club.number() + story.pundit.staff.number() + story.player.staff.number();
    if (story.code == WORLD_CLASS) return sum % 11 < 6;
    if (story.code == NEARLY_WORLD_CLASS) return story.variant == 0 ? sum % 3 != 0 : sum % 13 > 7;
    return true;
}

/// Readers at home mostly know where he plays.
bool names_players_club(const STORY &story, const STAFF &reader)
{
    if (!story.next_club) return false;
    const bool is_news = story.has_agreed_move || story.is_wanted || story.player.staff.number() % 4 == 0;
    return is_news || !is_home_reader(reader, story.next_club->nation);
}

/// How one reader is told a story.
class TELLING
{
public:
    TELLING(const STORY &its_story, NEWS_TEXT &its_text) : story(its_story), text(its_text)
    {
        const NATION *nation = story.club->nation, *host = story.hosts[0], *co_host = story.hosts[1];
        note(AT_HOME, is_home_reader(text.reader, nation));
        note(TO_MANAGER, story.manager.find() == &text.reader);
        note(PUNDIT_WORKS, story.pundit.staff && story.pundits_team && story.pundits_job != JOB_UNEMPLOYED);
        note(FORMER_STAR, introduces_former_star(story));
        note(COUNTRYMAN, story.nation && nation_of_pundit(story) == story.nation);
        note(SOUGHT_AFTER, story.qualities & QUALITY_SOUGHT_AFTER);
        note(OWN_COUNTRY, nation && (host == nation || co_host == nation));
        note(ONE_HOST, host);
        note(TWO_HOSTS, host && co_host);
        note(DRAWN, story.match.drawn());
        if (!names_players_club(story, text.reader)) return;
        note(NAMES_CLUB, true);
        note(SIGNS, story.has_agreed_move);
        note(WANTED, story.is_wanted);
        note(IN_GOOD_FORM, story.pundit.staff.number() % 3 != 0);
    }

    void tell(std::span<const PRAISE_TEXT> rows, int code, int choice) const
    {
        const auto row = std::ranges::find_if(rows, [&](const PRAISE_TEXT &each) {
            return fits(each.code, code) && fits(each.choice, choice) && fits_reader(each.when);
        });
        if (row != rows.end()) tell(row->text);
    }
    void tell_top_form() const
    {
        constexpr int GENERAL_WORDINGS = 4;
        const bool by_qualities = story.variant >= GENERAL_WORDINGS;
        const auto row = std::ranges::find_if(FORWARDS, [&](const FORWARD_TEXT &each) {
            return (story.qualities & each.qualities) == each.qualities && fits_reader(each.when);
        });
        if (by_qualities && story.variant % 4 != 0 && row != std::end(FORWARDS)) tell(row->text);
        else if (by_qualities && !(met & SOUGHT_AFTER)) tell(TELLINGS, IN_TOP_FORM, story.club.number() % GENERAL_WORDINGS);
        else tell(TELLINGS, IN_TOP_FORM, story.variant);
    }

private:
    void note(CONDITION condition, bool holds) { met |= holds ? condition : ALWAYS; }
    bool fits_reader(unsigned when) const { return (when & met) == when; }
    void tell(const LETTERED_TEXT &words) const
    {
        words.tell(text, [this](char letter) { return find_argument(letter); });
    }

    ARGUMENT find_argument(char letter) const
    {
        const NATION *nation = story.club->nation;
        switch (letter) {
        case 'P': return full(story.player);
        case 'Q': return brief(story.player);
        case 'Y': return full(story.nation);
        case 'D': return player_type(story);
        case 'B': return position_of(story);
        case 'C': return brief(story.club);
        case 'F': return full(story.club);
        case 'N': return brief(nation);
        case '1': return adjective_of(nation, 31);
        case '2': return adjective_of(nation, 22);
        case '3': return adjective_of(nation, 12);
        case '8': return adjective_of(nation, 28);
        case 'M': return full(story.manager);
        case 'W': return story.outlet.name(text.reader, nation);
        case 'G': return name_of_great(story);
        case 'K': return brief(nation_of_pundit(story));
        case 'T': return brief(story.pundits_team);
        case 'J': return job_title(story.pundits_job);
        case 'X': return brief(story.next_club);
        case 'Z': return full(story.next_club);
        case 'V': return brief(story.next_club->nation);
        case 'E': return WORD{story.move_date.format_long_no_year(), weekday(story.move_date).code};
        case 'U': return brief(story.comp);
        case 'H': return brief(story.hosts[0]);
        case 'I': return brief(story.hosts[1]);
        case 'O': return full(story.match.result.opponent);
        case 'S': return score(story.match.result);
        case 'R': return title(story.match.result);
        case 'v': return (story.player.staff.number() + story.sent.day) % 3;
        default: return story.match.drawn();
        }
    }

    const STORY &story;
    NEWS_TEXT &text;
    unsigned met = ALWAYS;
};

} // namespace

void PRAISE_NEWS::headline(NEWS_TEXT &text) const
{
    const int number = player.staff.number();
    const bool lights_up = number * variant % 17 >= 7;
    if (variant % 8 == number % 7)
        text.say("Praise for {}<%s - Club Name (eg. Everton)>{} {}<%s position name (eg Striker)>{}", club, position_of(*this));
    else TELLING(*this, text).tell(HEADLINES, code, code == STARRED ? lights_up : (variant + number) % 3);
}

void PRAISE_NEWS::body(NEWS_TEXT &text) const
{
    const TELLING telling(*this, text);
    if (code == IN_TOP_FORM) telling.tell_top_form();
    else if (code != STARRED || match.given) {
        telling.tell(TELLINGS, code, variant);
        telling.tell(CLUBS, code, variant);
    }
    if (code == STARRED) match.tell_shoot_out(text, club);

    text.add_plain("\n\n");
    telling.tell(ANSWERS, code == NEARLY_WORLD_CLASS ? int(IMPROVING) : code, answer);
}
