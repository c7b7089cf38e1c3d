// The texts of stories that praise a player, and of his manager's answers.
#include "game/media/player_story_teller.h"
#include "game/people/player_description.h"

namespace {

using enum TEXT_ARGUMENT;

using STORY = PRAISE_NEWS;

enum CONDITION : unsigned {
    PUNDIT_WORKS = 1 << 2,  ///< the pundit has a job in football
    FORMER_STAR = 1 << 3,   ///< the pundit is introduced with his nation
    COUNTRYMAN = 1 << 4,    ///< the pundit comes from the player's nation
    SOUGHT_AFTER = 1 << 5,  ///< other clubs wanted the player when the story was written
    OWN_COUNTRY = 1 << 6,   ///< the tournament is held in the player's nation
    ONE_HOST = 1 << 7,      ///< the tournament has a host (TWO_HOSTS rows come first)
    TWO_HOSTS = 1 << 8,     ///< the tournament has two hosts
    DRAWN = 1 << 9,         ///< the match was drawn
    NAMES_CLUB = 1 << 10,   ///< the reader is told which club the player belongs to or will join
    SIGNS = 1 << 11,        ///< he will sign for the club that is named
    WANTED = 1 << 12,       ///< other clubs want him
    IN_GOOD_FORM = 1 << 13, ///< the text adds that he is in good form; his matches are not looked at
};

/// Praise for a forward in top form, by his best qualities.
struct FORWARD_TEXT {
    uint32_t qualities; ///< the player must have all of these
    unsigned when;
    TABLE_TEXT text;
};

// story_text.h explains these names.
#define SURNAME_ "<%s - Player Name (eg. Dunstan)>"
#define PLAYER_ "<%s - Player Name (eg. Oliver Dunstan)>"
#define PLAYER_2_ "<%s - Player Name (eg. Kevin Blaylock)>"
#define PLAYER_3_ "<%s - Player Name (eg. Gary Pask)>"
#define PLAYER_4_ "<%s - Player Name (eg. Nicolas Duvalle)>"
#define PLAYER_5_ "<%s - Player Name (eg. Kevin Sowerby)>"
#define PLAYER_6_ "<%s - player name eg Alan Bramwell>"
#define SURNAME_2_ "<%s - player name eg Bramwell>"
#define MANAGER_ "<%s - Manager Name (eg. Hector Gilles)>"
#define GREAT_ "<%s - great staff name eg Tavinho>"
#define KIND_ "{}<%s - player type (eg midfielder)>{}"
#define KIND_2_ "{}<%s - player type (eg goalscorer)>{}"
#define KIND_3_ "{}<%s - player type (eg reliable midfielder)>{}"
#define KIND_4_ "{}<%s - player type eg striker>{}"
#define KIND_UPPER_ "{upper}<%s - player type eg striker>{}"
#define CLUB_ "{}<%s - Club Name (eg. Everton)>{}"
#define CLUB_S_ "{}<%s - Club Name (eg. Everton)>{s}"
#define CLUB_S_2_ "{}<%s - Club Name (eg. Brighton)>{s}"
#define CLUB_S_3_ "{}<%s - Club Name (eg. Madrid)>{s}"
#define NEXT_CLUB_ "{}<%s - Club Name eg Arsenal>{}"
#define NATION_ "{}<%s - Nation Name (eg. England)>{}"
#define NATION_S_ "{}<%s - Nation Name (eg. England)>{s}"
#define COUNTRY_ "{}<%s - Country Name (eg. England)>{}"
#define COUNTRY_S_ "{}<%s - Country Name (eg. England)>{s}"
#define NATIONALITY_ "<%s - nationality (eg English)>"
#define OUTLET_ "<%s - Media type eg Italian newspaper>{}"
#define COMPETITION_ "{}<%s - Competition (eg. World Cup)>{}"
#define GREAT_AT_WORK_ "{}<%s - team name eg Brazil>{} {}<%s job eg manager>{} " GREAT_
#define FORMER_GREAT_ "former {}<%s - nation eg Brazil>{} star " GREAT_

// clang-format off
constexpr STORY_TEXT HEADLINES[] = {
    {NEAR_FIRST_CAP, 0, ALWAYS, {PLAYER_SURNAME}, SURNAME_ " rated highly"},
    {NEAR_FIRST_CAP, 1, ALWAYS, {PLAYER_SURNAME}, SURNAME_ " a 'future international'"},
    {NEAR_FIRST_CAP, 2, ALWAYS, {PLAYER_SURNAME}, SURNAME_ " set for call-up ?"},
    {PROMISING_YOUNGSTER, 0, ALWAYS, {PLAYER_SURNAME}, SURNAME_ " shows promise"},
    {PROMISING_YOUNGSTER, 1, ALWAYS, {PLAYER_SURNAME}, "Talented " SURNAME_ " given boost"},
    {PROMISING_YOUNGSTER, 2, ALWAYS, {PLAYER_SURNAME}, "Youngster " SURNAME_ " praised"},
    {IN_TOP_FORM, ANY, ALWAYS, {PLAYER_SURNAME}, SURNAME_ " praised"},
    {DUE_A_CALL_UP, ANY, ALWAYS, {PLAYER_SURNAME}, SURNAME_ " set for call-up ?"},
    {IMPROVING, ANY, ALWAYS, {PLAYER_SURNAME}, SURNAME_ " on the rise"},
    {TOO_GOOD_FOR_CLUB, ANY, ALWAYS, {PLAYER_SURNAME}, "Big move close for " SURNAME_ " ?"},
    {EXPERIENCED, ANY, ALWAYS, {PLAYER_SURNAME}, SURNAME_ " attitude praised"},
    {NEARLY_WORLD_CLASS, ANY, ALWAYS, {PLAYER_SURNAME}, SURNAME_ " world class talent"},
    {WORLD_CLASS, ANY, ALWAYS, {PLAYER_SURNAME}, SURNAME_ " world class talent"},
    {GOOD_START_AT_CLUB, ANY, ALWAYS, {PLAYER_SURNAME, CLUB_NAME}, SURNAME_ " impresses at " CLUB_},
    {TIPPED_FOR_TOURNAMENT, ANY, ALWAYS, {PLAYER_SURNAME}, SURNAME_ " tipped to shine on world stage"},
    {STARRED_AT_TOURNAMENT, 0, ALWAYS, {PLAYER_SURNAME, COMPETITION_NAME}, SURNAME_ " stars in " COMPETITION_},
    {STARRED_AT_TOURNAMENT, 1, ALWAYS, {PLAYER_SURNAME, COMPETITION_NAME}, SURNAME_ " lights up " COMPETITION_},
    {ANY, ANY, ALWAYS, {PLAYER_SURNAME}, SURNAME_ " touted"},
};

constexpr FORWARD_TEXT FORWARDS[] = {
    {QUALITY_FORWARD | QUALITY_GOALS | QUALITY_ACCURATE_SHOTS | QUALITY_PACE, ALWAYS, {{CLUB_NAME, PLAYER_NAME, NATION_NAME}, CLUB_S_ " lethal striker " PLAYER_ " is scoring goals for fun and is one of the most feared forwards in " NATION_ "."}},
    {QUALITY_FORWARD | QUALITY_GOALS | QUALITY_PACE, ALWAYS, {{CLUB_NAME, PLAYER_NAME, COMPETITION_NAME}, CLUB_S_ " 'goal machine' " PLAYER_ " has been making the headlines with his recent performances.\n\nHis pace and finishing have made him one of the most talked about players in the " COMPETITION_ "."}},
    {QUALITY_FORWARD | QUALITY_GOALS | QUALITY_ACCURATE_SHOTS, AT_HOME, {{CLUB_NAME, PLAYER_NAME}, CLUB_ " hotshot " PLAYER_ " is in the form of his life, says an ex-manager of the club in a recent newspaper interview."}},
    {QUALITY_FORWARD | QUALITY_GOALS | QUALITY_ACCURATE_SHOTS, ALWAYS, {{CLUB_NAME, PLAYER_NAME, NATIONALITY_OF_NEWSPAPER}, CLUB_ " hotshot " PLAYER_ " is in the form of his life, says an ex-manager of the club in {an}" NATIONALITY_ " newspaper."}},
    {QUALITY_FORWARD | QUALITY_GOALS, ALWAYS, {{CLUB_NAME, PLAYER_NAME, COMPETITION_NAME}, CLUB_S_ " 'goal machine' " PLAYER_ " has been earning rave reviews as he continues to set the " COMPETITION_ " alight."}},
    {QUALITY_FORWARD | QUALITY_WORK_RATE | QUALITY_OFF_THE_BALL, AT_HOME, {{CLUB_NAME, PLAYER_NAME}, CLUB_S_ " " PLAYER_ " has been praised for his workrate and movement off the ball by a leading television pundit."}},
    {QUALITY_FORWARD | QUALITY_WORK_RATE | QUALITY_OFF_THE_BALL, ALWAYS, {{CLUB_NAME, PLAYER_NAME, NATION_NAME}, CLUB_S_ " " PLAYER_ " has been praised for his workrate and movement off the ball by a leading television pundit in " NATION_ "."}},
    {QUALITY_FORWARD | QUALITY_JUMPING | QUALITY_PACE, AT_HOME, {{CLUB_NAME, PLAYER_NAME}, CLUB_S_ " " PLAYER_ " has been praised for his aerial prowess and devastating pace by a leading television pundit."}},
    {QUALITY_FORWARD | QUALITY_JUMPING | QUALITY_PACE, ALWAYS, {{CLUB_NAME, PLAYER_NAME, NATION_NAME}, CLUB_S_ " " PLAYER_ " has been praised for his aerial prowess and devastating pace by a leading television pundit in " NATION_ "."}},
    {QUALITY_FORWARD | QUALITY_JUMPING, ALWAYS, {{CLUB_NAME, PLAYER_NAME, NATION_NAME}, CLUB_S_ " " PLAYER_ " has been praised by a leading television pundit in " NATION_ " in the light of recent performances."}},
};

#define WORTH_WATCHING "A television pundit said that he believes " CLUB_S_2_ " " KIND_ " " PLAYER_2_ " is a player who is worth keeping an eye on.\n\nHis progress has also won him the plaudits of the "
#define BIGGER_STAGE " stated that " CLUB_S_2_ " " KIND_ " " PLAYER_3_ " is destined for a bigger stage.\n\nIt believes that the club will be hard pushed to match his ambitions."
#define OUTSHINES_TEAM " television pundit has heaped praise on " CLUB_S_2_ " " KIND_ " " PLAYER_3_ ".\n\nHe feels that it is only a matter of time before one of the big clubs makes a move for the player."
#define BECOMES_WORLD_CLASS " has indicated that he believes " CLUB_S_3_ " " KIND_2_ " " PLAYER_4_ " is on his way to becoming a world class player."
#define IS_AMONG_THE_BEST " has indicated that he believes " CLUB_S_3_ " " KIND_2_ " " PLAYER_4_ " is currently one of the best players on the world stage."
#define GIANT_STRIDES CLUB_S_3_ " " KIND_2_ " " PLAYER_4_ "{s} form this season befits a player who is making giant strides on the world stage, according to "
#define AMONG_THE_GREATEST CLUB_S_3_ " " KIND_2_ " " PLAYER_4_ "{s} form this season befits one of the greatest players in the world, according to "
#define FIRST_CAP_SOON "tipping " CLUB_S_ " " KIND_ " " PLAYER_2_ " to gain his first international cap in the near future."

/// A sentence that ends with the tournament and its hosts. The names of the other arguments come last.
#define AT_TOURNAMENT(CHOICE, WHEN, START, IN_OWN_COUNTRY, ELSEWHERE, ...) \
    {TIPPED_FOR_TOURNAMENT, CHOICE, (WHEN) | OWN_COUNTRY, {__VA_ARGS__}, START IN_OWN_COUNTRY "."}, \
    {TIPPED_FOR_TOURNAMENT, CHOICE, (WHEN) | TWO_HOSTS, {__VA_ARGS__, HOST_NATION, CO_HOST_NATION}, START ELSEWHERE " in " COUNTRY_ " and " COUNTRY_ "."}, \
    {TIPPED_FOR_TOURNAMENT, CHOICE, (WHEN) | ONE_HOST, {__VA_ARGS__, HOST_NATION}, START ELSEWHERE " in " COUNTRY_ "."}, \
    {TIPPED_FOR_TOURNAMENT, CHOICE, WHEN, {__VA_ARGS__}, START ELSEWHERE "."}
#define TIPPED_TO_STAR " has tipped " NATION_S_ " " KIND_3_ " " PLAYER_5_ " to star in the forthcoming " COMPETITION_

#define SCORE_AND_ROUND_ "<%s - score (eg 1-1)> {}<%s - fixture name eg Semi Final>{}"
#define OPPONENT_ "{}<%s - opposition team (eg Germany)>{}"
#define SHONE PLAYER_6_ " shone in " COUNTRY_S_ " " SCORE_AND_ROUND_ " [win|draw] against " OPPONENT_ ".\n\n"
#define HAILED " has been hailed as one of the stars of this year's tournament."
#define AFTER_STARRING "After " PLAYER_6_ " starred in " COUNTRY_S_ " " SCORE_AND_ROUND_ " [win over|draw with] " OPPONENT_ ", "
#define ONE_OF_THE_BEST " hailed as one of the best players in the competition by pundits all over the "
#define AFTER_HELPING "After helping " COUNTRY_ " to a " SCORE_AND_ROUND_ " [win over|draw with] " OPPONENT_ ", "
#define WORLDWIDE_PRAISE " received worldwide praise for his performances during the current tournament."
#define NAMED_AS_STAR ", their " KIND_4_ " " PLAYER_6_ " was named by former star <%s - staff name eg Tavinho> as one of the stars of the tournament."

constexpr STORY_TEXT TELLINGS[] = {
    {NEAR_FIRST_CAP, 0, AT_HOME, {OUTLET_NAME, CLUB_NAME, PLAYER_TYPE, PLAYER_NAME, PLAYER_NATION}, "{An}" OUTLET_ " has been praising the performances of " CLUB_S_ " " KIND_ " " PLAYER_2_ ", whom many are tipping as a future " NATION_ " international."},
    {NEAR_FIRST_CAP, 0, ALWAYS, {OUTLET_NAME, CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "{An}" OUTLET_ " has been praising the performances of " CLUB_S_ " " KIND_ " " PLAYER_2_ ", whom many are tipping as a future international."},
    {NEAR_FIRST_CAP, 1, AT_HOME, {CLUB_NAME, PLAYER_POSITION, PLAYER_NAME, PLAYER_NATION}, CLUB_ " " KIND_ " " PLAYER_2_ " has been heralded by the media as a certainty to gain his first full cap for " NATION_ "."},
    {NEAR_FIRST_CAP, 1, ALWAYS, {CLUB_NAME, PLAYER_POSITION, PLAYER_NAME, NATIONALITY_OF_MEDIA, PLAYER_NATION}, CLUB_ " " KIND_ " " PLAYER_2_ " has been heralded by the " NATIONALITY_ " media as a certainty to gain his first full cap for " NATION_ "."},
    {NEAR_FIRST_CAP, 2, COUNTRYMAN | PUNDIT_WORKS, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, PLAYER_POSITION, PLAYER_NAME}, GREAT_AT_WORK_ " has joined the growing list of experts " FIRST_CAP_SOON},
    {NEAR_FIRST_CAP, 2, COUNTRYMAN, {SPEAKER_NAME, CLUB_NAME, PLAYER_POSITION, PLAYER_NAME}, "Former player " GREAT_ " has joined the growing list of experts " FIRST_CAP_SOON},
    {NEAR_FIRST_CAP, 2, ALWAYS, {CLUB_NAME, PLAYER_POSITION, PLAYER_NAME, PLAYER_NATION}, "Talented " CLUB_ " " KIND_ " " PLAYER_2_ " is being hotly tipped to gain his first " NATION_ " cap in the near future."},
    {NEAR_FIRST_CAP, ANY, AT_HOME, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "A first international cap is in the offing for " CLUB_S_ " " KIND_ " " PLAYER_2_ " according to one of today's daily newspapers.\n\nThe sentiment has been echoed in recent weeks by other experts in the media."},
    {NEAR_FIRST_CAP, ANY, ALWAYS, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME, NATION_NAME}, "A first international cap is in the offing for " CLUB_S_ " " KIND_ " " PLAYER_2_ " according to one of " NATION_S_ " daily newspapers.\n\nThe sentiment has been echoed in recent weeks by other experts in the media."},

    {PROMISING_YOUNGSTER, 0, ALWAYS, {OUTLET_NAME, CLUB_NAME, PLAYER_POSITION, PLAYER_NAME}, "{An}" OUTLET_ " has been praising the performances of young " CLUB_ " " KIND_ " " PLAYER_2_ "."},
    {PROMISING_YOUNGSTER, 1, AT_HOME, {CLUB_NAME, PLAYER_POSITION, PLAYER_NAME}, CLUB_ " " KIND_ " " PLAYER_2_ " has been heralded by the media as an exciting prospect for the future."},
    {PROMISING_YOUNGSTER, 1, ALWAYS, {CLUB_NAME, PLAYER_POSITION, PLAYER_NAME, NATIONALITY_OF_MEDIA}, CLUB_ " " KIND_ " " PLAYER_2_ " has been heralded by the " NATIONALITY_ " media as an exciting prospect for the future."},
    {PROMISING_YOUNGSTER, 2, AT_HOME, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "An exciting future lies ahead for " CLUB_S_ " " KIND_ " " PLAYER_2_ " according to one of today's daily newspapers."},
    {PROMISING_YOUNGSTER, 2, ALWAYS, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME, NATION_NAME}, "An exciting future lies ahead for " CLUB_S_ " " KIND_ " " PLAYER_2_ " according to one of " NATION_S_ " daily newspapers."},
    {PROMISING_YOUNGSTER, ANY, AT_HOME, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, CLUB_S_ " " KIND_ " " PLAYER_2_ " has been touted as an excellent prospect for the future by various journalists recently."},
    {PROMISING_YOUNGSTER, ANY, ALWAYS, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME, NATION_NAME}, CLUB_S_ " " KIND_ " " PLAYER_2_ " has been touted as an excellent prospect for the future by various journalists in " NATION_ "."},

    {IN_TOP_FORM, 0, SOUGHT_AFTER, {OUTLET_NAME, CLUB_NAME, PLAYER_NAME}, "{An}" OUTLET_ " has praised the form of " CLUB_S_ " " PLAYER_ "."},
    {IN_TOP_FORM, 0, AT_HOME, {CLUB_NAME, PLAYER_NAME}, "Various journalists have been hailing the performances of " CLUB_S_ " " PLAYER_ "."},
    {IN_TOP_FORM, 0, ALWAYS, {NATION_NAME, CLUB_NAME, PLAYER_NAME}, "Various journalists in " NATION_ " have been hailing the performances of " CLUB_S_ " " PLAYER_ "."},
    {IN_TOP_FORM, 1, AT_HOME, {CLUB_NAME, PLAYER_NAME}, "{}<%s - Club Name (eg. Everton>{s} " PLAYER_ " is at the very top of his form according to a newspaper column written by a well respected ex-professional."},
    {IN_TOP_FORM, 1, ALWAYS, {CLUB_NAME, PLAYER_NAME, NATION_NAME}, "{}<%s - Club Name (eg. Everton>{s} " PLAYER_ " is at the very top of his form according to a well respected ex-professional in " NATION_ "."},
    {IN_TOP_FORM, 2, AT_HOME, {OUTLET_NAME, CLUB_NAME, PLAYER_NAME}, "{An}" OUTLET_ " was lost for words to describe the recent performances of " CLUB_S_ " " PLAYER_ "."},
    {IN_TOP_FORM, 2, ALWAYS, {NATIONALITY_OF_PUNDIT, CLUB_NAME, PLAYER_NAME}, "{An}" NATIONALITY_ " pundit said that he was lost for words to describe the recent performances of " CLUB_S_ " " PLAYER_ "."},
    {IN_TOP_FORM, 3, ALWAYS, {OUTLET_NAME, CLUB_NAME, PLAYER_NAME}, "{An}" OUTLET_ " has lavished praise on " CLUB_S_ " " PLAYER_ " for his recent performances."},
    {IN_TOP_FORM, ANY, AT_HOME, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "The media have been praising the performances of " CLUB_S_ " " KIND_ " " PLAYER_ "."},
    {IN_TOP_FORM, ANY, ALWAYS, {NATIONALITY_OF_MEDIA, CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "The " NATIONALITY_ " media have been praising the performances of " CLUB_S_ " " KIND_ " " PLAYER_ "."},

    {IMPROVING, 0, ALWAYS, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "A media pundit has indicated that he believes " CLUB_S_2_ " " KIND_ " " PLAYER_2_ " is developing into a quality player and continues to get better with every game."},
    {IMPROVING, 1, AT_HOME, {FULL_CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "A report in a national paper has detailed the progress that " CLUB_S_2_ " " KIND_ " " PLAYER_2_ " has made this season."},
    {IMPROVING, 1, ALWAYS, {NATIONALITY_OF_NEWSPAPER, FULL_CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "A report in {an}" NATIONALITY_ " national paper has detailed the progress that " CLUB_S_2_ " " KIND_ " " PLAYER_2_ " has made this season."},
    {IMPROVING, ANY, AT_HOME, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, WORTH_WATCHING "local press."},
    {IMPROVING, ANY, ALWAYS, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME, NATIONALITY_OF_MEDIA}, WORTH_WATCHING NATIONALITY_ " press."},

    {TOO_GOOD_FOR_CLUB, 0, ALWAYS, {CLUB_NAME, PLAYER_POSITION, PLAYER_NAME}, "A media pundit has lavished praise on " CLUB_S_2_ " " KIND_ " " PLAYER_3_ ".\n\nHe described the player as a big fish in a small pond and expects him to move to a bigger club before too long."},
    {TOO_GOOD_FOR_CLUB, 1, AT_HOME, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, CLUB_S_2_ " " KIND_ " " PLAYER_3_ "{s} recent performances have caught the attention of the press, who believe that a move to a bigger club is on the cards."},
    {TOO_GOOD_FOR_CLUB, 1, ALWAYS, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME, NATIONALITY_OF_MEDIA}, CLUB_S_2_ " " KIND_ " " PLAYER_3_ "{s} recent performances have caught the attention of the " NATIONALITY_ " press, who believe that a move to a bigger club is on the cards."},
    {TOO_GOOD_FOR_CLUB, 2, AT_HOME, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "A national newspaper" BIGGER_STAGE},
    {TOO_GOOD_FOR_CLUB, 2, ALWAYS, {NATIONALITY_OF_NEWSPAPER, CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "{An}" NATIONALITY_ " national newspaper" BIGGER_STAGE},
    {TOO_GOOD_FOR_CLUB, 3, ALWAYS, {CLUB_NAME, PLAYER_NAME, PLAYER_TYPE}, CLUB_S_2_ " " PLAYER_3_ " is being touted as {an}<%s - player type (eg attacker)>{} of great potential whom the club will have great difficulty hanging onto once the offers from big clubs start rolling in."},
    {TOO_GOOD_FOR_CLUB, ANY, AT_HOME, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "A" OUTSHINES_TEAM},
    {TOO_GOOD_FOR_CLUB, ANY, ALWAYS, {NATIONALITY_OF_PUNDIT, CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "{An}" NATIONALITY_ OUTSHINES_TEAM},

    {EXPERIENCED, 0, ALWAYS, {PLAYER_TYPE, PLAYER_NAME, CLUB_NAME}, "A media pundit has indicated that he believes " KIND_ " " PLAYER_2_ " is a key member of the " CLUB_ " side.\n\nHe said that the player's attitude is an example to every youngster at the club."},
    {EXPERIENCED, ANY, ALWAYS, {PLAYER_TYPE, PLAYER_NAME, CLUB_NAME}, "A national newspaper columnist believes " KIND_ " " PLAYER_2_ " is an influential member of the " CLUB_ " squad, both on and off the pitch."},

    {NEARLY_WORLD_CLASS, 0, PUNDIT_WORKS, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, GREAT_AT_WORK_ BECOMES_WORLD_CLASS},
    {NEARLY_WORLD_CLASS, 0, FORMER_STAR, {SPEAKER_TEAM, SPEAKER_NAME, CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "The " FORMER_GREAT_ BECOMES_WORLD_CLASS},
    {NEARLY_WORLD_CLASS, 0, ALWAYS, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "A former world cup winning manager" BECOMES_WORLD_CLASS},
    {NEARLY_WORLD_CLASS, 1, PUNDIT_WORKS, {CLUB_NAME, PLAYER_POSITION, PLAYER_NAME, SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME}, GIANT_STRIDES GREAT_AT_WORK_ "."},
    {NEARLY_WORLD_CLASS, 1, FORMER_STAR, {CLUB_NAME, PLAYER_POSITION, PLAYER_NAME, SPEAKER_TEAM, SPEAKER_NAME}, GIANT_STRIDES FORMER_GREAT_ "."},
    {NEARLY_WORLD_CLASS, 1, ALWAYS, {CLUB_NAME, PLAYER_POSITION, PLAYER_NAME}, GIANT_STRIDES "a former manager."},
    {NEARLY_WORLD_CLASS, ANY, ALWAYS, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, CLUB_S_3_ " " KIND_2_ " " PLAYER_4_ " is going to be a household name throughout the world in the near future, according to experts in the media."},

    {WORLD_CLASS, 0, PUNDIT_WORKS, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, GREAT_AT_WORK_ IS_AMONG_THE_BEST},
    {WORLD_CLASS, 0, FORMER_STAR, {SPEAKER_TEAM, SPEAKER_NAME, CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "The " FORMER_GREAT_ IS_AMONG_THE_BEST},
    {WORLD_CLASS, 0, ALWAYS, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME}, "A former world cup winning manager" IS_AMONG_THE_BEST},
    {WORLD_CLASS, 1, PUNDIT_WORKS, {CLUB_NAME, PLAYER_POSITION, PLAYER_NAME, SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME}, AMONG_THE_GREATEST GREAT_AT_WORK_ "."},
    {WORLD_CLASS, 1, FORMER_STAR, {CLUB_NAME, PLAYER_POSITION, PLAYER_NAME, SPEAKER_TEAM, SPEAKER_NAME}, AMONG_THE_GREATEST FORMER_GREAT_ "."},
    {WORLD_CLASS, 1, ALWAYS, {CLUB_NAME, PLAYER_POSITION, PLAYER_NAME}, AMONG_THE_GREATEST "a former manager."},
    {WORLD_CLASS, ANY, ALWAYS, {CLUB_NAME, PLAYER_NAME, PLAYER_SURNAME}, CLUB_S_3_ " " PLAYER_4_ " has been named as one of the most valuable players in football today.\n\nExperts agree that there are few clubs in the world who would not want " SURNAME_ " in their side."},

    {GOOD_START_AT_CLUB, 0, ALWAYS, {OUTLET_NAME, CLUB_NAME, PLAYER_NAME}, "{An}" OUTLET_ " has been praising the impact " CLUB_S_ " recent signing " PLAYER_2_ " has made since signing for the club."},
    {GOOD_START_AT_CLUB, 1, ALWAYS, {OUTLET_NAME, PLAYER_TYPE, PLAYER_NAME, CLUB_NAME}, "According to {an}" OUTLET_ ", " KIND_ " " PLAYER_2_ " has made an exciting start to his career at " CLUB_ "."},
    {GOOD_START_AT_CLUB, ANY, ALWAYS, {PLAYER_NAME, CLUB_NAME}, "The performances " PLAYER_2_ " has produced since joining " CLUB_ " have caught the attention of a national newspaper columnist."},

    AT_TOURNAMENT(0, AT_HOME, "{An}" OUTLET_ " has been praising the performances of " KIND_3_ " " PLAYER_5_ ", who is tipped to make a big impact ", "when his country hosts the forthcoming " COMPETITION_, "during the forthcoming " COMPETITION_, OUTLET_NAME, PLAYER_TYPE, PLAYER_NAME, COMPETITION_NAME),
    AT_TOURNAMENT(0, ALWAYS, "{An}" OUTLET_ " has been praising the performances of " NATION_S_ " " KIND_3_ ", " PLAYER_5_ ", who is tipped to make a big impact ", "when his country hosts the forthcoming " COMPETITION_, "during the forthcoming " COMPETITION_, OUTLET_NAME, CLUB_NAME, PLAYER_TYPE, PLAYER_NAME, COMPETITION_NAME),
    AT_TOURNAMENT(1, PUNDIT_WORKS, GREAT_AT_WORK_ " has predicted that " NATION_S_ " " PLAYER_5_ " will make a big impact at the " COMPETITION_, " in his own country", "", SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, PLAYER_NAME, COMPETITION_NAME),
    AT_TOURNAMENT(1, ALWAYS, "Former international star " GREAT_ " has predicted that " NATION_S_ " " PLAYER_5_ " will make a big impact at the " COMPETITION_, " in his own country", "", SPEAKER_NAME, CLUB_NAME, PLAYER_NAME, COMPETITION_NAME),
    AT_TOURNAMENT(2, PUNDIT_WORKS, GREAT_AT_WORK_ TIPPED_TO_STAR, " which is being hosted by his own country", "", SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, PLAYER_TYPE, PLAYER_NAME, COMPETITION_NAME),
    AT_TOURNAMENT(2, FORMER_STAR, "The " FORMER_GREAT_ TIPPED_TO_STAR, " which is being hosted by his own country", "", SPEAKER_TEAM, SPEAKER_NAME, CLUB_NAME, PLAYER_TYPE, PLAYER_NAME, COMPETITION_NAME),
    {TIPPED_FOR_TOURNAMENT, 2, ALWAYS, {SPEAKER_NAME, CLUB_NAME, PLAYER_TYPE, PLAYER_NAME, COMPETITION_NAME}, GREAT_ TIPPED_TO_STAR "."},
    AT_TOURNAMENT(ANY, ALWAYS, "{}<%s - nationality eg Italian>{} " KIND_ " " PLAYER_5_ " is being tipped to light up the forthcoming " COMPETITION_, " in his own country", "", SIDE_NATIONALITY, PLAYER_POSITION, PLAYER_NAME, COMPETITION_NAME),

    {STARRED_AT_TOURNAMENT, 0, SIGNS, {PLAYER_NAME, CLUB_NAME, MATCH_SCORE, MATCH_TITLE, WAS_DRAWN, FULL_OPPONENT_NAME, PLAYER_TYPE, PLAYER_SURNAME, NEXT_CLUB_NAME}, SHONE KIND_UPPER_ " " SURNAME_2_ ", who is signing for " NEXT_CLUB_ "," HAILED},
    {STARRED_AT_TOURNAMENT, 0, WANTED | DRAWN, {PLAYER_NAME, CLUB_NAME, MATCH_SCORE, MATCH_TITLE, WAS_DRAWN, FULL_OPPONENT_NAME, PLAYER_TYPE, NEXT_CLUB_NAME}, SHONE "The " KIND_4_ ", whose future at " NEXT_CLUB_ " is in doubt," HAILED},
    {STARRED_AT_TOURNAMENT, 0, WANTED, {PLAYER_NAME, CLUB_NAME, MATCH_SCORE, MATCH_TITLE, WAS_DRAWN, FULL_OPPONENT_NAME, PLAYER_TYPE, PLAYER_SURNAME, NEXT_CLUB_NAME}, SHONE KIND_UPPER_ " " SURNAME_2_ ", who plays for " NEXT_CLUB_ " but is attracting interest from other clubs," HAILED},
    {STARRED_AT_TOURNAMENT, 0, NAMES_CLUB, {PLAYER_NAME, CLUB_NAME, MATCH_SCORE, MATCH_TITLE, WAS_DRAWN, FULL_OPPONENT_NAME, PLAYER_TYPE, PLAYER_SURNAME, NEXT_CLUB_NAME}, SHONE KIND_UPPER_ " " SURNAME_2_ ", who plays for " NEXT_CLUB_ "," HAILED},
    {STARRED_AT_TOURNAMENT, 0, ALWAYS, {PLAYER_NAME, CLUB_NAME, MATCH_SCORE, MATCH_TITLE, WAS_DRAWN, FULL_OPPONENT_NAME, PLAYER_TYPE, PLAYER_SURNAME}, SHONE KIND_UPPER_ " " SURNAME_2_ HAILED},
    {STARRED_AT_TOURNAMENT, 1, SIGNS, {PLAYER_NAME, CLUB_NAME, MATCH_SCORE, MATCH_TITLE, WAS_DRAWN, FULL_OPPONENT_NAME, NEXT_CLUB_NAME}, AFTER_STARRING "the future " NEXT_CLUB_ " star was" ONE_OF_THE_BEST "world."},
    {STARRED_AT_TOURNAMENT, 1, WANTED, {PLAYER_NAME, CLUB_NAME, MATCH_SCORE, MATCH_TITLE, WAS_DRAWN, FULL_OPPONENT_NAME, NEXT_CLUB_NAME}, AFTER_STARRING "the " NEXT_CLUB_ " star was" ONE_OF_THE_BEST "globe.\n\nHis performances have been attracting interest from other clubs."},
    {STARRED_AT_TOURNAMENT, 1, NAMES_CLUB, {PLAYER_NAME, CLUB_NAME, MATCH_SCORE, MATCH_TITLE, WAS_DRAWN, FULL_OPPONENT_NAME, NEXT_CLUB_NAME}, AFTER_STARRING "the " NEXT_CLUB_ " star was" ONE_OF_THE_BEST "world."},
    {STARRED_AT_TOURNAMENT, 1, ALWAYS, {PLAYER_NAME, CLUB_NAME, MATCH_SCORE, MATCH_TITLE, WAS_DRAWN, FULL_OPPONENT_NAME}, AFTER_STARRING "he was being" ONE_OF_THE_BEST "world."},
    {STARRED_AT_TOURNAMENT, 2, SIGNS, {CLUB_NAME, MATCH_SCORE, MATCH_TITLE, WAS_DRAWN, FULL_OPPONENT_NAME, PLAYER_NAME, PLAYER_SURNAME, NEXT_CLUB_NAME}, AFTER_HELPING PLAYER_6_ " received many plaudits for his performances during the current tournament.\n\n" SURNAME_2_ " is shortly due to sign for " NEXT_CLUB_ "."},
    {STARRED_AT_TOURNAMENT, 2, NAMES_CLUB, {CLUB_NAME, MATCH_SCORE, MATCH_TITLE, WAS_DRAWN, FULL_OPPONENT_NAME, NEXT_CLUB_NAME, PLAYER_NAME}, AFTER_HELPING "{}<%s - Club Name eg Arsenal>{s} " PLAYER_6_ WORLDWIDE_PRAISE},
    {STARRED_AT_TOURNAMENT, 2, ALWAYS, {CLUB_NAME, MATCH_SCORE, MATCH_TITLE, WAS_DRAWN, FULL_OPPONENT_NAME, PLAYER_NAME}, AFTER_HELPING PLAYER_6_ WORLDWIDE_PRAISE},
    {STARRED_AT_TOURNAMENT, ANY, DRAWN, {CLUB_NAME, MATCH_SCORE, MATCH_TITLE, FULL_OPPONENT_NAME, PLAYER_TYPE, PLAYER_NAME, SPEAKER_NAME}, "After " COUNTRY_ " played out a " SCORE_AND_ROUND_ " draw with " OPPONENT_ NAMED_AS_STAR},
    {STARRED_AT_TOURNAMENT, ANY, ALWAYS, {CLUB_NAME, FULL_OPPONENT_NAME, MATCH_SCORE, MATCH_TITLE, PLAYER_TYPE, PLAYER_NAME, SPEAKER_NAME}, "After " COUNTRY_ " saw off the challenge of " OPPONENT_ " in a " SCORE_AND_ROUND_ " win" NAMED_AS_STAR},

    {ANY, ANY, AT_HOME, {CLUB_NAME, PLAYER_TYPE, PLAYER_NAME, PLAYER_NATION}, "Several national papers have been lavishing praise upon " CLUB_S_ " " KIND_ " " PLAYER_2_ ".\n\nIt is rumoured that he will soon represent " NATION_ " at senior level."},
    {ANY, ANY, ALWAYS, {NATION_NAME, CLUB_NAME, PLAYER_TYPE, PLAYER_NAME, PLAYER_NATION}, "Several national papers in " NATION_ " have been lavishing praise upon " CLUB_S_ " " KIND_ " " PLAYER_2_ ".\n\nIt is rumoured that he will soon represent " NATION_ " at senior level."},
};

#define DUE_TO_SIGN "\n\n" SURNAME_2_ " is due to sign for " NEXT_CLUB_ " on {}<%s - date eg Tuesday 4th July>."
#define PLAYS_IN "plays in {}<%s - nation name eg England>{} for {}<%s - Club Name eg Newcastle>{}."

/// Adds the club of a player who is praised for his national side.
constexpr STORY_TEXT CLUBS[] = {
    {TIPPED_FOR_TOURNAMENT, ANY, SIGNS, {PLAYER_SURNAME, FULL_NEXT_CLUB_NAME, MOVE_DATE}, DUE_TO_SIGN},
    {TIPPED_FOR_TOURNAMENT, ANY, IN_GOOD_FORM, {PLAYER_SURNAME, FULL_NEXT_CLUB_NAME}, "\n\n<%s - Player Name (eg. Sowerby)> has been showing good form for {}<%s - Club Name (eg. Arsenal)>{} in recent games."},
    {STARRED_AT_TOURNAMENT, 3, SIGNS, {PLAYER_SURNAME, NEXT_CLUB_NAME, MOVE_DATE}, DUE_TO_SIGN},
    {STARRED_AT_TOURNAMENT, 3, WANTED | DRAWN, {PLAYER_SURNAME, NEXT_CLUB_NATION, NEXT_CLUB_NAME}, "\n\n" SURNAME_2_ " is attracting many potential buyers but currently " PLAYS_IN},
    {STARRED_AT_TOURNAMENT, 3, WANTED, {PLAYER_SURNAME, NEXT_CLUB_NATION, NEXT_CLUB_NAME}, "\n\n" SURNAME_2_ " is attracting plenty of interested clubs but currently " PLAYS_IN},
    {STARRED_AT_TOURNAMENT, 3, NAMES_CLUB, {PLAYER_SURNAME, NEXT_CLUB_NATION, NEXT_CLUB_NAME}, "\n\n" SURNAME_2_ " currently " PLAYS_IN},
};

constexpr int YES = BACKS_HIM, WITH_RESERVATIONS = CRITICISES_HIM;
constexpr STORY_TEXT ANSWERS[] = {
    {ANY, NO_COMMENT, TO_MANAGER, {}, "You have chosen not to reply to this press statement."},

    {NEAR_FIRST_CAP, YES, TO_MANAGER, {}, "You have indicated that you expect this player to be a full international before too long."},
    {NEAR_FIRST_CAP, YES, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " indicated that he expects this player to be a full international before too long."},
    {PROMISING_YOUNGSTER, YES, TO_MANAGER, {PLAYER_SURNAME}, "You have said that you expect " SURNAME_ " to be a quality player for years to come."},
    {PROMISING_YOUNGSTER, YES, ALWAYS, {MANAGER_NAME, PLAYER_SURNAME}, "Manager " MANAGER_ " said that he expects " SURNAME_ " to be a quality player for years to come."},
    {DUE_A_CALL_UP, YES, TO_MANAGER, {}, "You have added your voice to those demanding a chance for this player at international level."},
    {DUE_A_CALL_UP, YES, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " added his voice to those demanding a chance for this player at international level."},
    {DUE_A_CALL_UP, WITH_RESERVATIONS, TO_MANAGER, {}, "You have indicated that this is a quality player who still has a lot to learn."},
    {DUE_A_CALL_UP, WITH_RESERVATIONS, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " indicated that this is a quality player who still has a lot to learn."},
    {IMPROVING, YES, TO_MANAGER, {}, "You have agreed that this player is developing into a player of real class."},
    {IMPROVING, YES, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " agreed that this player is maturing into a top class player."},
    {TOO_GOOD_FOR_CLUB, YES, TO_MANAGER, {}, "You have agreed that this player will succeed at the highest level."},
    {TOO_GOOD_FOR_CLUB, YES, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " agreed that this player will succeed at the highest level."},
    {EXPERIENCED, YES, TO_MANAGER, {}, "You have agreed that this player is an experienced professional who is invaluable to the club."},
    {EXPERIENCED, YES, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " agreed that this player is an experienced professional who is invaluable to the club."},
    {EXPERIENCED, WITH_RESERVATIONS, TO_MANAGER, {}, "You have indicated that this player is an experienced professional, but that it is the manager who guides the team."},
    {EXPERIENCED, WITH_RESERVATIONS, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " indicated that this player is an experienced professional, but that it is the manager who guides the team."},
    {WORLD_CLASS, YES, TO_MANAGER, {}, "You have agreed that this player is one of the top players in the world today."},
    {WORLD_CLASS, YES, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " agreed that this player is a top class player."},
    {WORLD_CLASS, WITH_RESERVATIONS, TO_MANAGER, {}, "You have indicated that there is no room for complacency in this player's game."},
    {WORLD_CLASS, WITH_RESERVATIONS, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " indicated that there is no room for complacency in this player's game."},
    {GOOD_START_AT_CLUB, YES, TO_MANAGER, {}, "You have agreed that this player's start at the club has been highly impressive."},
    {GOOD_START_AT_CLUB, YES, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " agreed that this player's start at the club has been highly impressive."},
    {GOOD_START_AT_CLUB, WITH_RESERVATIONS, TO_MANAGER, {}, "You have indicated that you hope there is more to come from this player."},
    {GOOD_START_AT_CLUB, WITH_RESERVATIONS, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " indicated that he hopes there is more to come from this player."},
    {TIPPED_FOR_TOURNAMENT, YES, TO_MANAGER, {}, "You have agreed that this player is able to make a big impression on the tournament."},
    {TIPPED_FOR_TOURNAMENT, YES, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " agreed that this player is able to make a big impression on the tournament."},
    {TIPPED_FOR_TOURNAMENT, WITH_RESERVATIONS, TO_MANAGER, {}, "You have indicated that this player will find the international stage a big challenge."},
    {TIPPED_FOR_TOURNAMENT, WITH_RESERVATIONS, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " indicated that this player will find the international stage a big challenge."},
    {STARRED_AT_TOURNAMENT, YES, TO_MANAGER, {}, "You have agreed that this player's performances have been highly impressive."},
    {STARRED_AT_TOURNAMENT, YES, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " agreed that this player's performances have been highly impressive."},
    {STARRED_AT_TOURNAMENT, WITH_RESERVATIONS, TO_MANAGER, {}, "You have indicated that this player has performed well so far, but that there is more to come from him."},
    {STARRED_AT_TOURNAMENT, WITH_RESERVATIONS, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " indicated that this player has performed well so far, but that there is more to come from him."},
    {IN_TOP_FORM, WITH_RESERVATIONS, TO_MANAGER, {}, "You have indicated that there is still room for improvement in this player's game."},
    {IN_TOP_FORM, WITH_RESERVATIONS, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " indicated that there is still room for improvement in this player's game."},

    {ANY, YES, TO_MANAGER, {}, "You have agreed that this player's performances have been of the highest standard recently."},
    {ANY, YES, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " agreed that this player's performances have been of the highest standard recently."},
    {ANY, WITH_RESERVATIONS, TO_MANAGER, {}, "You have indicated that this player still has a lot to learn."},
    {ANY, WITH_RESERVATIONS, ALWAYS, {MANAGER_NAME}, "Manager " MANAGER_ " indicated that this player still has a lot to learn."},
};
// clang-format on

/// The pundit's name. If there is none, the name of an invented star of the past.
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

/// Decides whether the former star is introduced. The same story always reads the same.
bool introduces_former_star(const STORY &story)
{
    if (!nation_of_pundit(story)) return false;
    const int sum = story.club.number() + story.pundit.staff.number() + story.player.staff.number();
    if (story.code == WORLD_CLASS) return sum % 11 < 6;
    if (story.code == NEARLY_WORLD_CLASS) return story.variant == 0 ? sum % 3 != 0 : sum % 13 > 7;
    return true;
}

/// Decides whether the player's club is named. Readers in its nation usually know where he plays.
bool names_players_club(const STORY &story, const STAFF &reader)
{
    if (!story.next_club) return false;
    const bool is_news = story.has_agreed_move || story.is_wanted || story.player.staff.number() % 4 == 0;
    return is_news || !is_home_reader(reader, story.next_club->nation);
}

class TELLER : public PLAYER_STORY_TELLER
{
public:
    TELLER(const STORY &its_story, NEWS_TEXT &its_text) : PLAYER_STORY_TELLER(its_story, its_text), story(its_story)
    {
        const NATION *nation = story.club->nation, *host = story.hosts[0], *co_host = story.hosts[1];
        note(PUNDIT_WORKS, story.pundit.staff && story.pundits_team && story.pundits_job != JOB_UNEMPLOYED);
        note(FORMER_STAR, introduces_former_star(story));
        note(COUNTRYMAN, story.nation && nation_of_pundit(story) == story.nation);
        note(SOUGHT_AFTER, story.qualities & QUALITY_SOUGHT_AFTER);
        note(OWN_COUNTRY, nation && (host == nation || co_host == nation));
        note(ONE_HOST, host);
        note(TWO_HOSTS, host && co_host);
        note(DRAWN, story.match.drawn());
        if (!names_players_club(story, its_text.reader)) return;
        note(NAMES_CLUB, true);
        note(SIGNS, story.has_agreed_move);
        note(WANTED, story.is_wanted);
        // Only for variety: the pundit's number decides, so the same story always reads the same.
        note(IN_GOOD_FORM, story.pundit.staff.number() % 3 != 0);
    }

    /// Variants 5 to 7 praise a forward for his best qualities, if there is a text for them. All others have a general wording.
    /// The general wording in the rows with ANY is only for a player whom other clubs want.
    void tell_top_form() const
    {
        constexpr int GENERAL_WORDINGS = 4;
        const bool by_qualities = story.variant >= GENERAL_WORDINGS;
        const auto row = std::ranges::find_if(FORWARDS, [&](const FORWARD_TEXT &each) {
            return (story.qualities & each.qualities) == each.qualities && suits_reader(each.when);
        });
        if (by_qualities && story.variant % 4 != 0 && row != std::end(FORWARDS)) tell(row->text);
        else if (by_qualities && !suits_reader(SOUGHT_AFTER)) tell(TELLINGS, IN_TOP_FORM, story.club.number() % GENERAL_WORDINGS);
        else tell(TELLINGS, IN_TOP_FORM, story.variant);
    }

private:
    ARGUMENT find_own_argument(TEXT_ARGUMENT name) const override
    {
        switch (name) {
        case PLAYER_POSITION: return position_of_player();
        case SIDE_NATIONALITY: return adjective_of(story.club->nation, 12); // the grammar code of the noun that follows
        case SPEAKER_NAME: return name_of_great(story);
        case SPEAKER_TEAM: return suits_reader(PUNDIT_WORKS) ? brief(story.pundits_team) : brief(nation_of_pundit(story));
        case SPEAKER_JOB: return job_title(story.pundits_job);
        case NEXT_CLUB_NAME: return brief(story.next_club);
        case FULL_NEXT_CLUB_NAME: return full(story.next_club);
        case NEXT_CLUB_NATION: return brief(story.next_club->nation);
        case MOVE_DATE: return WORD{story.move_date.format_long_no_year(), weekday(story.move_date).code};
        case COMPETITION_NAME: return brief(story.comp);
        case HOST_NATION: return brief(story.hosts[0]);
        case CO_HOST_NATION: return brief(story.hosts[1]);
        case WAS_DRAWN: return story.match.drawn();
        default: return press_nationality(story.club->nation, name);
        }
    }

    const STORY &story;
};

} // namespace

void PRAISE_NEWS::headline(NEWS_TEXT &text) const
{
    const int number = player.staff.number(); // it only makes the headlines about different players differ
    const bool lights_up = number * variant % 17 >= 7;
    const TELLER teller(*this, text);
    if (variant % 8 == number % 7)
        text.say("Praise for {}<%s - Club Name (eg. Everton)>{} {}<%s position name (eg Striker)>{}", club,
                 teller.position_of_player());
    else teller.tell(HEADLINES, code, code == STARRED_AT_TOURNAMENT ? lights_up : (variant + number) % 3);
}

void PRAISE_NEWS::body(NEWS_TEXT &text) const
{
    const TELLER teller(*this, text);
    if (code == IN_TOP_FORM) teller.tell_top_form();
    else if (code != STARRED_AT_TOURNAMENT || match.given) {
        teller.tell(TELLINGS, code, variant);
        teller.tell(CLUBS, code, variant);
    }
    if (code == STARRED_AT_TOURNAMENT) match.tell_shoot_out(text, club);

    text.add_plain("\n\n");
    teller.tell(ANSWERS, code == NEARLY_WORLD_CLASS ? IMPROVING : code, answer);
}
