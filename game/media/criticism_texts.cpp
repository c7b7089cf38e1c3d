// The press criticises a player: what it writes, and what his manager said to that.
#include "game/contract/contract.h"
#include "game/media/lettered_text.h"
#include "game/media/press_news.h"
#include "game/people/player_description.h"

#include <algorithm>
#include <span>

namespace {

using STORY = CRITICISM_NEWS;

/// What must hold for a row, joined with `|`.
enum CONDITION : unsigned {
    ALWAYS = 0,
    AT_HOME = 1 << 0,      ///< for a reader of the club's country
    PLAYS_ABROAD = 1 << 1, ///< the player is no countryman of his club
    AFTER_MATCH = 1 << 2,
    TO_MANAGER = 1 << 3, ///< for his manager himself
    SEEMS_TIRED = 1 << 4,
    WRITTEN_OFF = 1 << 5, ///< the story says that he is not good enough
};

/// The first row that fits is told. Letters:
///   P player   Q his surname   Y his nation   A its adjective   D what kind of player he is   T city of the club
///   C club   N its nation   9, 0 its adjective, as "writer" and "newspaper article" need it   M manager   L his surname
///   W who prints it   R rival manager   G his surname   K his club   O opponent   S score
///   r result: won, drawn, lost   s standing in the squad   k 1: his contract ends soon
///   p 1: about one incident   v takes turns with three wordings
struct CRITICISM_TEXT {
    int code;   ///< PRESS_CODE
    int choice; ///< the wording, or the manager's answer
    unsigned when;
    LETTERED_TEXT text;
};

/// What a player lacks, for a story that goes by his weaknesses.
struct WEAKNESS_TEXT {
    uint32_t weaknesses; ///< he has them all
    unsigned when;
    LETTERED_TEXT text;
    uint32_t without = 0; ///< he has none of these
};

#define TARRANT "<%s - Player Name (eg. Neil Tarrant)>"
#define LO_FERRO "<%s - Player Name (eg. Lo Ferro)>"
#define EVERTON "{}<%s - Club Name (eg. Everton)>{}"
#define EVERTONS "{}<%s - Club Name (eg. Everton)>{s}"
#define ROMAS "{}<%s - Club Name (eg. Roma)>{s}"
#define VENTRELLA "<%s - manager name (eg Fabio Ventrella)>"
#define KINNAIRD "<%s - manager name (eg. Kinnaird)>"
#define ITALY "{}<%s - nation eg Italy>{}"
#define STATION "<%s - Media type (eg German radio station)>{}"
#define PAPER "<%s - Media type (eg Italian newspaper)>{}"
#define THE_MATCH "<%s - score (eg 4-0)> [win over|draw with|defeat by] {}<%s - opposition team (eg Wigan)>{}"

// clang-format off
constexpr CRITICISM_TEXT HEADLINES[] = {
    {PLAYER_CRITICISED, 0, ALWAYS, {"Q", "Criticism of " TARRANT}},
    {PLAYER_CRITICISED, 1, ALWAYS, {"Q", TARRANT " under fire"}},
    {PLAYER_CRITICISED, 2, ALWAYS, {"Q", "Media attack " TARRANT}},
    {OUT_OF_FAVOUR, ANY, ALWAYS, {"Q", TARRANT " out of favour"}},
    {TOO_OLD, ANY, ALWAYS, {"Q", TARRANT " past it ?"}},
    {COPES_BADLY, ANY, ALWAYS, {"Q", "Pressure gets to " TARRANT}},
    {TOO_INDISCIPLINED, ANY, ALWAYS, {"QC", TARRANT " indiscipline costs {}<%s - Club Name (eg. Brighton)>{} dear"}},
    {NOT_READY, ANY, ALWAYS, {"Q", TARRANT " too young ?"}},
    {LAX_IN_TRAINING, ANY, ALWAYS, {"Q", "Media question " TARRANT "{s} attitude"}},
    {POOR_BUY, 0, ALWAYS, {"GQ", "<%s - Rival Manager name (eg Lindqvar)> questions purchase of " TARRANT}},
    {POOR_BUY, 1, ALWAYS, {"GQ", "<%s - Rival Manager name (eg Lindqvar)> questions purchase of " TARRANT}},
    {POOR_BUY, ANY, ALWAYS, {"Q", "Media question purchase of " TARRANT}},
    {ANGRY_AT_LEAVING_PITCH, ANY, ALWAYS, {"C", "Unrest reported at {}<%s - Club Name (eg. Brighton)>{}"}},
    {RIFT_REPORTED, ANY, ALWAYS, {"C", "Unrest reported at {}<%s - Club Name (eg. Brighton)>{}"}},
    {NOT_GIVING_HIS_ALL, ANY, ALWAYS, {"Q", "Speculation over <%s - Player Name (eg. Duvalle)>{s} commitment"}},
    {COMPLACENT, ANY, ALWAYS, {"Q", TARRANT " accused of complacency"}},
    {ABILITY_QUESTIONED, ANY, ALWAYS, {"Q", "Media question " TARRANT "{s} ability"}},
    {UNDER_ACHIEVING, 0, ALWAYS, {"Q", "Media question " TARRANT "{s} contribution"}},
    {UNDER_ACHIEVING, 1, ALWAYS, {"Q", TARRANT " receives criticism"}},
    {UNDER_ACHIEVING, 2, ALWAYS, {"Q", "Media disappointed in " TARRANT " this season"}},
    {RIFT_ADMITTED, ANY, ALWAYS, {"Q", TARRANT " blast at manager"}},
    {LEFT_OUT, ANY, ALWAYS, {"Q", TARRANT " interview"}},
    {ANY, ANY, ALWAYS, {"Q", "Speculation over " TARRANT "{s} future"}},
};

constexpr CRITICISM_TEXT TELLINGS[] = {
    {PLAYER_CRITICISED, 0, AT_HOME, {"CP", "A television pundit has indicated that if he was in charge of " EVERTON ", he would never endure the 'rubbish' displays that " TARRANT " has been producing recently."}},
    {PLAYER_CRITICISED, 0, ALWAYS, {"NCP", "A television pundit in " ITALY " has claimed that if he was in charge of " EVERTON ", " TARRANT " would have to improve his performances significantly."}},
    {PLAYER_CRITICISED, 1, ALWAYS, {"WPC", "{An}" STATION " has claimed that " TARRANT "{s} below-par performances are undermining " EVERTONS " tactics."}},
    {PLAYER_CRITICISED, 2, AT_HOME, {"vPvC", "Callers to a radio phone-in [have named|see no place for|want to drop] " TARRANT " [as the weak link in|in|from] the " EVERTON " side."}},
    {PLAYER_CRITICISED, 2, ALWAYS, {"NvPvC", "Callers to a radio phone-in in " ITALY " [have named|see no place for|want to drop] " TARRANT " [as the weak link in|in|from] the " EVERTON " side."}},
    {PLAYER_CRITICISED, 3, AT_HOME, {"PC", "A former international has told a newspaper that " TARRANT " is simply not good enough to play for " EVERTON "."}},
    {PLAYER_CRITICISED, 3, ALWAYS, {"NPC", "A former international has told a newspaper in " ITALY " that " TARRANT " is simply not good enough to play for " EVERTON "."}},
    {PLAYER_CRITICISED, 4, ALWAYS, {"WCP", "{An}" STATION " has included " EVERTONS " " TARRANT " in a list of the most disappointing players of the season."}},
    {PLAYER_CRITICISED, 5, AT_HOME, {"MPC", VENTRELLA "{s} loyalty to " TARRANT " was the subject of a heated radio debate, in which most callers wanted the player out of the " EVERTON " team."}},
    {PLAYER_CRITICISED, 5, ALWAYS, {"MPNC", VENTRELLA "{s} loyalty to " TARRANT " was the subject of a heated radio debate in " ITALY ", in which most callers wanted the player out of the " EVERTON " team."}},
    {PLAYER_CRITICISED, 6, ALWAYS, {"WCMP", "{An}" STATION " has urged " EVERTON " manager " VENTRELLA " to leave out " TARRANT " until the player rediscovers his form."}},
    {PLAYER_CRITICISED, 7, AT_HOME, {"CMP", "A newspaper columnist has asked how much longer " EVERTON " manager " VENTRELLA " can keep faith with " TARRANT "."}},
    {PLAYER_CRITICISED, 7, ALWAYS, {"NCMP", "A newspaper columnist in " ITALY " has asked how much longer " EVERTON " manager " VENTRELLA " can keep faith with " TARRANT "."}},

    {LOYALTY_QUESTIONED, 0, ALWAYS, {"WPC", "{An}" PAPER " reports that " TARRANT "{s} unwillingness to purchase a house in the area indicates that he has little or no interest in staying at " EVERTON " for very much longer."}},
    {LOYALTY_QUESTIONED, 1, PLAYS_ABROAD, {"WPYN", "{An}" PAPER " claims that " TARRANT " has recently purchased a property in {}<%s - country name (eg. Italy)>{} and has no intention of staying in {}<%s - Nation Name (eg. England)>{}."}},
    {LOYALTY_QUESTIONED, 2, ALWAYS, {"PCW", TARRANT " has told friends that he is finding it hard to settle at " EVERTON ", according to {an}" PAPER "."}},
    {LOYALTY_QUESTIONED, 3, AT_HOME, {"PT", "A newspaper columnist has indicated that if " TARRANT " doesn't like the people, food or weather in {}<%s - Club City (eg. Liverpool)>{} then he should move on for the sake of everybody concerned."}},
    {LOYALTY_QUESTIONED, 3, ALWAYS, {"NPT", "A newspaper columnist in " ITALY " has indicated that if " TARRANT " doesn't like the people, food or weather in {}<%s - Club City (eg. Liverpool)>{} then he should move on for the sake of everybody concerned."}},
    {LOYALTY_QUESTIONED, 4, PLAYS_ABROAD, {"WPY", "{An}" PAPER " reports that " TARRANT " is homesick and longs to return to {}<%s - country name (eg. Italy)>{}."}},
    {LOYALTY_QUESTIONED, 5, PLAYS_ABROAD, {"WPCA", "According to {an}" PAPER ", " TARRANT " has never felt at home at " EVERTON " and several <%s - Nation Nationality (eg. English)> clubs have been made aware of his situation."}},
    {LOYALTY_QUESTIONED, 6, PLAYS_ABROAD | AT_HOME, {"PY", "A newspaper columnist has claimed that " TARRANT " has set his heart on ending his career in {}<%s - country name (eg. Italy)>{}."}},
    {LOYALTY_QUESTIONED, 6, PLAYS_ABROAD, {"NPY", "A newspaper columnist in " ITALY " has claimed that " TARRANT " has set his heart on ending his career in {}<%s - country name (eg. Italy)>{}."}},
    {LOYALTY_QUESTIONED, ANY, ALWAYS, {"WPC", "{An}" PAPER " claims that " TARRANT " has never felt at home at " EVERTON " and would welcome a move."}},

    {OUT_OF_FORM, ANY, ALWAYS, {"WvPvC", "{An}" STATION " [has questioned whether|is not convinced that|has asked how much longer] " TARRANT " [deserves|deserves|can expect to keep] his place in the " EVERTON " squad."}},

    {OUT_OF_FAVOUR, 0, ALWAYS, {"WPYC", "{An}" STATION " has warned that " TARRANT " could lose his place in the {}<%s - country name (eg. Italy)>{} squad if he remains out of favour at " EVERTON "."}},
    {OUT_OF_FAVOUR, 1, AT_HOME, {"PC", "Newspaper reports suggest that " TARRANT " no longer features in his manager's plans at " EVERTON "."}},
    {OUT_OF_FAVOUR, 1, ALWAYS, {"NPC", "Newspaper reports in " ITALY " suggest that " TARRANT " no longer features in his manager's plans at " EVERTON "."}},
    {OUT_OF_FAVOUR, 2, ALWAYS, {"WPC", "According to {an}" STATION " it is an open secret that " TARRANT " has fallen out of favour at " EVERTON "."}},
    {OUT_OF_FAVOUR, 3, AT_HOME, {"PC", "A television pundit believes that " TARRANT " will have to leave " EVERTON " if he wants regular first team football."}},
    {OUT_OF_FAVOUR, 3, ALWAYS, {"NPC", "A television pundit in " ITALY " believes that " TARRANT " will have to leave " EVERTON " if he wants regular first team football."}},
    {OUT_OF_FAVOUR, ANY, ALWAYS, {"WPC", "{An}" STATION " has reported that <%s - Player Name (eg. Nicholas Duvalle)> is out of favour with his manager and his career at " EVERTON " is effectively over."}},

    {TOO_OLD, 0, AT_HOME, {"P", "A newspaper columnist has claimed that " TARRANT " is too old for the demands of the modern game."}},
    {TOO_OLD, 0, ALWAYS, {"NP", "A newspaper columnist in " ITALY " has claimed that " TARRANT " is too old for the demands of the modern game."}},
    {TOO_OLD, 1, AT_HOME, {"PC", "A television pundit has indicated that " TARRANT "{s} best days are behind him and that " EVERTON " should be looking for a younger man."}},
    {TOO_OLD, 1, ALWAYS, {"NPC", "A television pundit in " ITALY " has indicated that " TARRANT "{s} best days are behind him and that " EVERTON " should be looking for a younger man."}},
    {TOO_OLD, ANY, ALWAYS, {"WCP", "{An}" STATION " has suggested that the time has come for " EVERTONS " " TARRANT " to hang up his boots."}},

    {COPES_BADLY, 0, AT_HOME, {"CP", "A newspaper columnist has suggested that the pressure of playing for " EVERTON " is proving too much for " TARRANT "."}},
    {COPES_BADLY, 0, ALWAYS, {"NCP", "A newspaper columnist in " ITALY " has suggested that the pressure of playing for " EVERTON " is proving too much for " TARRANT "."}},
    {COPES_BADLY, ANY, AT_HOME, {"CP", "A television pundit believes that " EVERTONS " " TARRANT " lacks the temperament for the big occasion."}},
    {COPES_BADLY, ANY, ALWAYS, {"NCP", "A television pundit in " ITALY " believes that " EVERTONS " " TARRANT " lacks the temperament for the big occasion."}},

    {TOO_INDISCIPLINED, ANY, AT_HOME, {"PC", "A newspaper columnist has claimed that " TARRANT "{s} poor discipline is costing " EVERTON " dear."}},
    {TOO_INDISCIPLINED, ANY, ALWAYS, {"NPC", "A newspaper columnist in " ITALY " has claimed that " TARRANT "{s} poor discipline is costing " EVERTON " dear."}},

    {NOT_READY, 0, ALWAYS, {"WPC", "{An}" STATION " has suggested that " TARRANT " is too young to hold down a regular place in the " EVERTON " team."}},
    {NOT_READY, ANY, AT_HOME, {"CP", "The local press have asked whether " EVERTON " are wise to rely on a player as young as " TARRANT "."}},
    {NOT_READY, ANY, ALWAYS, {"NCP", "The local press in " ITALY " have asked whether " EVERTON " are wise to rely on a player as young as " TARRANT "."}},

    {LAX_IN_TRAINING, 0, AT_HOME, {"PC", "A television pundit has condemned " TARRANT "{s} lax attitude to training at " EVERTON "."}},
    {LAX_IN_TRAINING, 0, ALWAYS, {"NPC", "A television pundit in " ITALY " has condemned " TARRANT "{s} lax attitude to training at " EVERTON "."}},
    {LAX_IN_TRAINING, ANY, ALWAYS, {"WPC", "{An}" STATION " says that " TARRANT "{s} lax attitude to training is causing concern at " EVERTON "."}},

    {POOR_BUY, 0, ALWAYS, {"KRCP", "{}<%s - club eg Aston Villa>{} boss <%s - Rival Manager (eg. Trask)> has publicly questioned the wisdom of " EVERTONS " recent purchase of " TARRANT "."}},
    {POOR_BUY, 1, ALWAYS, {"KRCP", "{}<%s - club eg Aston Villa>{} supremo <%s - Rival Manager (eg. Trask)> is quoted as being 'highly amused' at " EVERTONS " recent purchase of " TARRANT "."}},
    {POOR_BUY, 2, AT_HOME, {"PC", "A newspaper columnist has described the purchase of " TARRANT " as a mistake that " EVERTON " will regret."}},
    {POOR_BUY, 2, ALWAYS, {"NPC", "A newspaper columnist in " ITALY " has described the purchase of " TARRANT " as a mistake that " EVERTON " will regret."}},
    {POOR_BUY, 3, AT_HOME, {"CP", "A television pundit believes that " EVERTON " had better players than " TARRANT " in their own reserves."}},
    {POOR_BUY, 3, ALWAYS, {"NCP", "A television pundit in " ITALY " believes that " EVERTON " had better players than " TARRANT " in their own reserves."}},
    {POOR_BUY, 4, AT_HOME, {"CP", "Callers to a radio phone-in have asked what " EVERTON " ever saw in " TARRANT "."}},
    {POOR_BUY, 4, ALWAYS, {"NCP", "Callers to a radio phone-in in " ITALY " have asked what " EVERTON " ever saw in " TARRANT "."}},
    {POOR_BUY, ANY, AT_HOME, {"CP", "A newspaper report on the worst signings of recent times gives " EVERTONS " " TARRANT " a prominent place."}},
    {POOR_BUY, ANY, ALWAYS, {"NCP", "A newspaper report in " ITALY " on the worst signings of recent times gives " EVERTONS " " TARRANT " a prominent place."}},

    {ANGRY_AT_LEAVING_PITCH, ANY, AFTER_MATCH, {"PMCSrO", TARRANT " made no secret of his anger when " VENTRELLA " substituted him during " ROMAS " " THE_MATCH "."}},
    {ANGRY_AT_LEAVING_PITCH, ANY, ALWAYS, {"PM", TARRANT " made no secret of his anger when " VENTRELLA " substituted him."}},

    {NOT_GIVING_HIS_ALL, ANY, ALWAYS, {"WPC", "{An}" STATION " has accused " TARRANT " of not giving his all since he decided to leave " EVERTON "."}},

    {COMPLACENT, 0, ALWAYS, {"WPC", "{An}" STATION " has accused " TARRANT " of taking his place in the " EVERTON " team for granted."}},
    {COMPLACENT, 1, ALWAYS, {"P", "A newspaper columnist has accused " TARRANT " of resting on his laurels."}},
    {COMPLACENT, 2, ALWAYS, {"CP", "Some " EVERTON " supporters feel that complacency has crept into " TARRANT "{s} game."}},
    {COMPLACENT, ANY, ALWAYS, {"CP", "A former " EVERTON " manager believes that " TARRANT " has become complacent and needs to be reminded what hard work is."}},

    {ABILITY_QUESTIONED, 0, AT_HOME, {"PC", "A newspaper columnist has claimed that " TARRANT "{s} errors in goal are costing " EVERTON " valuable points."}},
    {ABILITY_QUESTIONED, 0, ALWAYS, {"NPC", "A newspaper columnist in " ITALY " has claimed that " TARRANT "{s} errors in goal are costing " EVERTON " valuable points."}},
    {ABILITY_QUESTIONED, 1, AT_HOME, {"CP", "A television pundit has described " EVERTON " goalkeeper " TARRANT " as an accident waiting to happen."}},
    {ABILITY_QUESTIONED, 1, ALWAYS, {"NCP", "A television pundit in " ITALY " has described " EVERTON " goalkeeper " TARRANT " as an accident waiting to happen."}},
    {ABILITY_QUESTIONED, 2, ALWAYS, {"WPC", "{An}" STATION " has questioned whether " TARRANT " is good enough to keep goal for " EVERTON "."}},
    {ABILITY_QUESTIONED, 3, ALWAYS, {"PC", "A television 'expert' commented that " TARRANT " should be dropped from the " EVERTON " team as his defenders appear to have no confidence in his ability."}},
    {ABILITY_QUESTIONED, ANY, AT_HOME, {"PC", "A television pundit doubts that " TARRANT " still commands the respect of the " EVERTON " defence."}},
    {ABILITY_QUESTIONED, ANY, ALWAYS, {"NPC", "A television pundit in " ITALY " doubts that " TARRANT " still commands the respect of the " EVERTON " defence."}},

    {16, ANY, AT_HOME, {"PC", "A newspaper columnist has named " TARRANT " as the cause of " EVERTONS " poor run."}},
    {16, ANY, ALWAYS, {"NPC", "A newspaper columnist in " ITALY " has named " TARRANT " as the cause of " EVERTONS " poor run."}},

    {UNDER_ACHIEVING, 0, AFTER_MATCH, {"CSrOWP", "After " ROMAS " " THE_MATCH ", {an}" PAPER " claimed that " TARRANT " is not showing the form that he is clearly capable of this season."}},
    {UNDER_ACHIEVING, 1, AFTER_MATCH | AT_HOME, {"CSrODP", "At the press conference after " ROMAS " " THE_MATCH ", journalists wanted to know why {}<%s - position name eg sweeper>{} " TARRANT " is not showing his true form this season."}},
    {UNDER_ACHIEVING, 1, AFTER_MATCH, {"CSrONDP", "At the press conference after " ROMAS " " THE_MATCH ", journalists in " ITALY " wanted to know why {}<%s - position name eg sweeper>{} " TARRANT " is not showing his true form this season."}},
    {UNDER_ACHIEVING, ANY, AFTER_MATCH | AT_HOME, {"CSrOPD", "After " ROMAS " " THE_MATCH ", a television pundit claimed that " TARRANT " has been a disappointment this season and that more is expected of the {}<%s - position name eg sweeper>{}."}},
    {UNDER_ACHIEVING, ANY, AFTER_MATCH, {"CSrONPD", "After " ROMAS " " THE_MATCH ", a television pundit in " ITALY " claimed that " TARRANT " has been a disappointment this season and that more is expected of the {}<%s - position name eg sweeper>{}."}},
    {UNDER_ACHIEVING, ANY, ALWAYS, {"CP", EVERTON " supporters claim that " TARRANT " is not showing the form that he is clearly capable of this season."}},

    {BLAMES_TEAM_MATES, 0, AT_HOME, {"PC", "In an interview with a football magazine, " TARRANT " has blamed his " EVERTON " team-mates for his poor form this season."}},
    {BLAMES_TEAM_MATES, 0, ALWAYS, {"NPC", "In an interview with a football magazine in " ITALY ", " TARRANT " has blamed his " EVERTON " team-mates for his poor form this season."}},
    {BLAMES_TEAM_MATES, ANY, AT_HOME, {"PC", "A tabloid newspaper has quoted " TARRANT " as saying that his " EVERTON " team-mates are to blame for his poor form this season."}},
    {BLAMES_TEAM_MATES, ANY, ALWAYS, {"NPC", "A tabloid newspaper in " ITALY " has quoted " TARRANT " as saying that his " EVERTON " team-mates are to blame for his poor form this season."}},

    {INSULTED_FANS, 0, ALWAYS, {"CP", "A spokesman for the " EVERTON " supporters' club has demanded an apology from " TARRANT " for his recent criticism of the fans."}},
    {INSULTED_FANS, 1, ALWAYS, {"PC", "There are rumours that " TARRANT " has been heard criticising the " EVERTON " supporters."}},
    {INSULTED_FANS, ANY, AT_HOME, {"PC", TARRANT " has lashed out at the " EVERTON " supporters in a newspaper interview."}},
    {INSULTED_FANS, ANY, ALWAYS, {"NPC", "Newspapers in " ITALY " report that " TARRANT " has lashed out at the " EVERTON " supporters."}},

    {RIFT_REPORTED, 0, ALWAYS, {"WPM", "{An}" STATION " has reported that " TARRANT " and manager " VENTRELLA " are no longer on speaking terms."}},
    {RIFT_REPORTED, 1, ALWAYS, {"CMP", "There are rumours at " EVERTON " of a rift between manager " VENTRELLA " and " TARRANT "."}},
    {RIFT_REPORTED, 2, AT_HOME, {"PMC", "A newspaper has claimed that " TARRANT " and manager " VENTRELLA " were involved in a heated argument on the " EVERTON " training ground."}},
    {RIFT_REPORTED, 2, ALWAYS, {"NPMC", "A newspaper in " ITALY " has claimed that " TARRANT " and manager " VENTRELLA " were involved in a heated argument on the " EVERTON " training ground."}},
    {RIFT_REPORTED, ANY, ALWAYS, {"WPMC", "According to {an}" STATION ", " TARRANT " has lost all faith in " VENTRELLA "{s} ability to manage " EVERTON "."}},

    {RIFT_ADMITTED, 0, ALWAYS, {"PMW", TARRANT " has launched an astonishing attack on manager " VENTRELLA " in an interview with {an}" STATION "."}},
    {RIFT_ADMITTED, ANY, ALWAYS, {"PWMC", TARRANT " has told {an}" STATION " that he finds it impossible to work with " VENTRELLA " at " EVERTON "."}},

    {LEFT_OUT, 0, ALWAYS, {"PWC", TARRANT " has told {an}" STATION " that he is fed up with playing reserve team football at " EVERTON "."}},
    {LEFT_OUT, 1, AT_HOME, {"PC", TARRANT " has told a newspaper that he did not join " EVERTON " to play in the reserves."}},
    {LEFT_OUT, 1, ALWAYS, {"PNC", TARRANT " has told a newspaper in " ITALY " that he did not join " EVERTON " to play in the reserves."}},
    {LEFT_OUT, 2, ALWAYS, {"WPC", "In an interview with {an}" STATION ", " TARRANT " has said that he is too good for reserve team football and expects " EVERTON " to give him a chance."}},
    {LEFT_OUT, ANY, ALWAYS, {"QWC", "<%s - Player Name (eg. Trask)> has been quoted by {an}" STATION " as saying he is fed up with being left out of the first team. \n\nHe apparently feels that he has not been given a chance to show his value to " EVERTON "."}},

    {ANY, ANY, ALWAYS, {"CP", EVERTONS " " TARRANT " has been criticised in the press."}},
};

#define POOR_FINISHING "{An}" PAPER " has suggested that " TARRANT "{s} poor finishing has cost " EVERTON " valuable points in recent games."
#define DEFENSIVE_LAPSES TARRANT "{s} defensive lapses are proving costly for " EVERTON ", according to "

constexpr WEAKNESS_TEXT WEAKNESSES[] = {
    {WEAK_FORWARD | WEAKNESS_OFF_THE_BALL, ALWAYS, {"WPC", "{An}" STATION " has suggested that " TARRANT "{s} poor movement is leaving the " EVERTON " midfield short of attacking outlets."}},
    {WEAK_FORWARD | WEAKNESS_FINISHING | WEAKNESS_TECHNIQUE, ALWAYS, {"WPC", POOR_FINISHING "\n\nHis first touch is also said to leave a lot to be desired."}},
    {WEAK_FORWARD | WEAKNESS_FINISHING | WEAKNESS_WORK_RATE, ALWAYS, {"WPC", POOR_FINISHING "\n\nIt is also felt that he should be working harder off the ball."}},
    {WEAK_FORWARD | WEAKNESS_FINISHING, ALWAYS, {"WPC", POOR_FINISHING}},
    {WEAK_CENTRAL_MIDFIELDER | WEAKNESS_PASSING, ALWAYS, {"WPC", "{An}" STATION " has suggested that " TARRANT " is unable to control the game from midfield for " EVERTON "."}},
    {WEAK_ATTACKING_MIDFIELDER | WEAKNESS_PASSING, ALWAYS, {"WCP", "{An}" STATION " has claimed that the " EVERTON " fans are being short-changed by " TARRANT "{s} lack of creativity."}},
    {WEAK_CENTRE_BACK | WEAKNESS_DEFENDING | WEAKNESS_UNRELIABLE, ALWAYS, {"PCW", DEFENSIVE_LAPSES "{an}" STATION "."}},
    {WEAK_CENTRE_BACK | WEAKNESS_JUMPING, ALWAYS, {"PCW", DEFENSIVE_LAPSES "{an}" STATION ".\n\nHis lack of height is said to be a particular problem."}},
    {WEAK_FULL_BACK | WEAKNESS_DEFENDING | WEAKNESS_UNRELIABLE, AT_HOME, {"PC", DEFENSIVE_LAPSES "a sports columnist in a local newspaper."}},
    {WEAK_FULL_BACK | WEAKNESS_DEFENDING | WEAKNESS_UNRELIABLE, ALWAYS, {"PC9", DEFENSIVE_LAPSES "{an}<%s - nationality (eg English)>{} writer in a local newspaper."}},
    {WEAKNESS_HOT_HEAD | WEAKNESS_DISCIPLINE, AT_HOME, {"PC", "A newspaper columnist has labelled " TARRANT " the 'bad boy' of " EVERTON "."}},
    {WEAKNESS_HOT_HEAD | WEAKNESS_DISCIPLINE, ALWAYS, {"NPC", "A newspaper columnist in " ITALY " has labelled " TARRANT " the 'bad boy' of " EVERTON "."}},
    {WEAKNESS_HOT_HEAD, AT_HOME, {"CP", EVERTONS " " TARRANT " has been accused of 'petulance' in a newspaper article."}},
    {WEAKNESS_HOT_HEAD, ALWAYS, {"CP0", EVERTONS " " TARRANT " has been accused of 'petulance' in {an}<%s - nationality (eg English)>{} newspaper article."}},
    {WEAKNESS_STAMINA | WEAKNESS_TIRED, ALWAYS, {"PW", TARRANT " is having trouble lasting the full ninety minutes, according to {an}" STATION "."}},
    {WEAKNESS_TIRED, AT_HOME, {"CP", EVERTONS " " TARRANT " is showing signs of tiredness, claimed a newspaper columnist today."}},
    {WEAKNESS_TIRED, ALWAYS, {"CPN", EVERTONS " " TARRANT " has looked jaded, claimed a newspaper columnist in " ITALY " today."}},
    {WEAKNESS_STAMINA, AT_HOME, {"CP", EVERTONS " " TARRANT " is having trouble lasting ninety minutes, according to a local newspaper reporter."}},
    {WEAKNESS_WORK_RATE, ALWAYS, {"PC", TARRANT " is too lazy when the ball is with the opposition, according to a former " EVERTON " manager."}},
    {WEAKNESS_UNRELIABLE, ALWAYS, {"PC", TARRANT " is too inconsistent, according to a former " EVERTON " manager."}},
    {WEAKNESS_DRIBBLES_TOO_LITTLE, ALWAYS, {"CP", EVERTONS " " TARRANT " has been criticised by a television pundit for not running at opponents."}, WEAK_FULL_BACK | WEAK_CENTRE_BACK},
};

/// What his manager calls him, by his place in the squad.
enum STANDING { GREAT_PROSPECT, GOOD_PROSPECT, HAS_FUTURE, UTILITY_PLAYER, SQUAD_MEMBER, GIVES_DEPTH, VALUABLE_MEMBER, KEY_PLAYER };
#define OF_STANDING \
    "[a great prospect for the future|a good prospect for the future|a player with a good future at the club|a valuable utility player|" \
    "a useful squad member|a player of the calibre needed to give the squad depth|a valuable member of the squad|a key player in his squad]."

constexpr int YES = BACKS_HIM, NO = CRITICISES_HIM;
constexpr CRITICISM_TEXT ANSWERS[] = {
    {ANY, NO_COMMENT, TO_MANAGER, {"", "You have decided to ignore this news report."}},

    {PLAYER_CRITICISED, YES, SEEMS_TIRED | TO_MANAGER, {"", "You have told the press that the player is coping fine with the rigours of professional football."}},
    {PLAYER_CRITICISED, YES, SEEMS_TIRED, {"L", "Boss " KINNAIRD " told the press that the player is coping fine with the rigours of professional football."}},
    {PLAYER_CRITICISED, NO, SEEMS_TIRED | TO_MANAGER, {"", "You have told the press that the player will probably require resting in the near future."}},
    {PLAYER_CRITICISED, NO, SEEMS_TIRED, {"L", "Boss " KINNAIRD " has admitted that the player will require resting in the near future."}},
    {PLAYER_CRITICISED, YES, WRITTEN_OFF | TO_MANAGER, {"Q", "You have told the press that anybody who doubts " LO_FERRO "{s} ability is showing a lack of judgement."}},
    {PLAYER_CRITICISED, YES, WRITTEN_OFF, {"MQ", "Manager " VENTRELLA " told the press that anybody who doubts " LO_FERRO "{s} ability is showing a lack of judgement."}},
    {PLAYER_CRITICISED, YES, TO_MANAGER, {"Qs", "You have told the press that " LO_FERRO " is " OF_STANDING}},
    {PLAYER_CRITICISED, YES, ALWAYS, {"MQs", "Manager " VENTRELLA " told the press that " LO_FERRO " is " OF_STANDING}},
    {PLAYER_CRITICISED, NO, TO_MANAGER, {"Q", "You have admitted that you are unhappy with " LO_FERRO "{s} contribution."}},
    {PLAYER_CRITICISED, NO, ALWAYS, {"M", VENTRELLA " is said to be losing patience with him."}},

    {LOYALTY_QUESTIONED, YES, TO_MANAGER, {"Q", "You have denied that " LO_FERRO " is unhappy living in the area."}},
    {LOYALTY_QUESTIONED, YES, ALWAYS, {"MQ", "Manager " VENTRELLA " denied that " LO_FERRO " is unhappy living in the area."}},
    {LOYALTY_QUESTIONED, NO, TO_MANAGER, {"Q", "You have admitted that " LO_FERRO " is having trouble adjusting to life in the area."}},
    {LOYALTY_QUESTIONED, NO, ALWAYS, {"CMQ", EVERTON " manager " VENTRELLA " admitted that " LO_FERRO " is having trouble adjusting to life in the area."}},

    {OUT_OF_FORM, YES, TO_MANAGER, {"Q", "You have asked the press to give " LO_FERRO " more time to settle."}},
    {OUT_OF_FORM, YES, ALWAYS, {"MQ", "Manager " VENTRELLA " has asked the press to give " LO_FERRO " more time to settle."}},
    {OUT_OF_FORM, NO, TO_MANAGER, {"Q", "You have told reporters that you are unhappy with " LO_FERRO "{s} contribution."}},
    {OUT_OF_FORM, NO, ALWAYS, {"M", VENTRELLA " is said to be losing patience with him."}},

    {OUT_OF_FAVOUR, YES, TO_MANAGER, {"Q", "You have told the press that " LO_FERRO " is still very much part of your plans."}},
    {OUT_OF_FAVOUR, YES, ALWAYS, {"MQ", "Manager " VENTRELLA " told the press that " LO_FERRO " is still very much part of his plans."}},
    {OUT_OF_FAVOUR, NO, TO_MANAGER, {"Q", "You have told the press that " LO_FERRO " is no longer part of your plans."}},
    {OUT_OF_FAVOUR, NO, ALWAYS, {"MQ", "Manager " VENTRELLA " told the press that " LO_FERRO " is not currently part of his plans."}},

    {TOO_OLD, YES, TO_MANAGER, {"Q", "You have circulated a press release stating that " LO_FERRO " still has a lot to offer the club."}},
    {TOO_OLD, YES, ALWAYS, {"MQ", "Manager " VENTRELLA " has circulated a press release stating that " LO_FERRO " still has a lot to offer the club."}},
    {TOO_OLD, NO, TO_MANAGER, {"Qk", "You have circulated a press release stating that " LO_FERRO " faces a battle to [force his way into the side|keep his place in the side]."}},
    {TOO_OLD, NO, ALWAYS, {"MQ", "Manager " VENTRELLA " has admitted that " LO_FERRO " may no longer be able to force his way into the side."}},

    {COPES_BADLY, YES, TO_MANAGER, {"Q", "You have told the press that " LO_FERRO " is very mature for his age."}},
    {COPES_BADLY, YES, ALWAYS, {"CMQ", EVERTON " manager " VENTRELLA " told the press that " LO_FERRO " is very mature for his age."}},
    {COPES_BADLY, NO, TO_MANAGER, {"Q", "You have admitted that " LO_FERRO " is having trouble coping with the pressure."}},
    {COPES_BADLY, NO, ALWAYS, {"CMQ", EVERTON " manager " VENTRELLA " admitted that " LO_FERRO " is having trouble coping with the pressure."}},

    {TOO_INDISCIPLINED, YES, TO_MANAGER, {"Q", "You have told the press that aggression is a necessary part of " LO_FERRO "{s} style."}},
    {TOO_INDISCIPLINED, YES, ALWAYS, {"MQ", "Manager " VENTRELLA " told the press that aggression is a necessary part of " LO_FERRO "{s} style."}},
    {TOO_INDISCIPLINED, NO, TO_MANAGER, {"Q", "You have indicated that " LO_FERRO "{s} poor discipline will be discussed with him."}},
    {TOO_INDISCIPLINED, NO, ALWAYS, {"MQ", "Manager " VENTRELLA " indicated that " LO_FERRO "{s} lack of discipline will be discussed with him."}},

    {LAX_IN_TRAINING, YES, TO_MANAGER, {"", "You have told the press that this is an internal club matter and that you have no further comment to make."}},
    {LAX_IN_TRAINING, YES, ALWAYS, {"M", "Manager " VENTRELLA " told the press that this is an internal club matter."}},
    {LAX_IN_TRAINING, NO, TO_MANAGER, {"Q", "You have told the press that if " LO_FERRO " does not apply himself his future at the club is in the balance."}},
    {LAX_IN_TRAINING, NO, ALWAYS, {"MQ", "Manager " VENTRELLA " told the press that if " LO_FERRO " does not apply himself his future at the club is in the balance."}},

    {RIFT_REPORTED, YES, TO_MANAGER, {"pQ", "You have told the press that there [are no problems|is no problem] between you and " LO_FERRO "."}},
    {RIFT_REPORTED, YES, ALWAYS, {"M", "Manager " VENTRELLA " told the press that there are no problems between himself and the player."}},
    {RIFT_REPORTED, NO, TO_MANAGER, {"Q", "You have admitted that you and " LO_FERRO " have differences of opinion but that they will not affect your ability to work together."}},
    {RIFT_REPORTED, NO, ALWAYS, {"MQ", "Manager " VENTRELLA " admitted that he and " LO_FERRO " have differences of opinion but that they will not affect their ability to work together."}},

    {NOT_GIVING_HIS_ALL, YES, TO_MANAGER, {"Q", "You have told the press that " LO_FERRO " is a model professional."}},
    {NOT_GIVING_HIS_ALL, YES, ALWAYS, {"MQ", "Manager " VENTRELLA " told the press that " LO_FERRO " is a model professional."}},
    {NOT_GIVING_HIS_ALL, NO, TO_MANAGER, {"Q", "You have admitted that you are disappointed with " LO_FERRO "{s} attitude."}},
    {NOT_GIVING_HIS_ALL, NO, ALWAYS, {"MQ", "Manager " VENTRELLA " admitted that he is disappointed with " LO_FERRO "{s} attitude."}},

    {ABILITY_QUESTIONED, YES, TO_MANAGER, {"", "You have told the press that you have faith in your goalkeeper."}},
    {ABILITY_QUESTIONED, YES, ALWAYS, {"M", "Manager " VENTRELLA " told the press that he has faith in his goalkeeper."}},
    {ABILITY_QUESTIONED, NO, TO_MANAGER, {"Q", "You have admitted that you are concerned with " LO_FERRO "{s} recent performances."}},
    {ABILITY_QUESTIONED, NO, ALWAYS, {"MQ", "Manager " VENTRELLA " agreed that " LO_FERRO "{s} form has been questionable."}},

    {UNDER_ACHIEVING, YES, TO_MANAGER, {"Q", "You have told the press that you are happy with " LO_FERRO "{s} contribution this season."}},
    {UNDER_ACHIEVING, YES, ALWAYS, {"MQ", "Manager " VENTRELLA " told the press that he is happy with " LO_FERRO "{s} contribution this season."}},
    {UNDER_ACHIEVING, NO, TO_MANAGER, {"Q", "You have admitted that you are a little disappointed with " LO_FERRO "{s} contribution this season."}},
    {UNDER_ACHIEVING, NO, ALWAYS, {"MQ", "Manager " VENTRELLA " admitted that he is a little disappointed with " LO_FERRO "{s} contribution this season."}},

    {BLAMES_TEAM_MATES, YES, TO_MANAGER, {"Q", "You have asked the press to be more tolerant of " LO_FERRO "."}},
    {BLAMES_TEAM_MATES, YES, ALWAYS, {"MQ", "Manager " VENTRELLA " has asked the press to be more tolerant of " LO_FERRO "."}},
    {BLAMES_TEAM_MATES, NO, TO_MANAGER, {"Q", "You have told the press that you are unhappy with " LO_FERRO "{s} indiscreet remarks."}},
    {BLAMES_TEAM_MATES, NO, ALWAYS, {"MQ", "Manager " VENTRELLA " indicated that " LO_FERRO "{s} remarks will be dealt with internally by the club."}},

    {LEFT_OUT, YES, TO_MANAGER, {"Q", "You have told the press that when the time is right " LO_FERRO " will get his chance."}},
    {LEFT_OUT, NO, TO_MANAGER, {"Q", "You have told the press that until " LO_FERRO " shows more maturity and ability he will stay in the reserves."}},
};
// clang-format on

/// Stories that managers answer in the same words.
int answered_like(int code)
{
    static constexpr std::pair<int, int> ALIKE[] = {
        {POOR_BUY, OUT_OF_FORM},          {ANGRY_AT_LEAVING_PITCH, RIFT_REPORTED}, {NOT_READY, COPES_BADLY},
        {COMPLACENT, NOT_GIVING_HIS_ALL}, {INSULTED_FANS, BLAMES_TEAM_MATES},      {RIFT_ADMITTED, RIFT_REPORTED},
    };
    const auto pair = std::ranges::find(ALIKE, code, &std::pair<int, int>::first);
    return pair == std::end(ALIKE) ? code : pair->second;
}

STANDING standing_of(const STORY &story, bool to_manager)
{
    constexpr int GROWN = 24, SETTLED = 27;
    switch (story.status) {
    case STATUS_KEY: return to_manager ? VALUABLE_MEMBER : KEY_PLAYER;
    case STATUS_FIRST_TEAM:
    case STATUS_ROTATION: return VALUABLE_MEMBER;
    case STATUS_PROSPECT: return GREAT_PROSPECT;
    case STATUS_YOUNGSTER: return GOOD_PROSPECT;
    case STATUS_BACKUP:
        if (story.age < GROWN) return GREAT_PROSPECT;
        if (story.age < SETTLED) return HAS_FUTURE;
        if (story.weaknesses & WEAK_UTILITY_PLAYER) return UTILITY_PLAYER;
        return story.variant % 2 ? GIVES_DEPTH : SQUAD_MEMBER;
    default: return GIVES_DEPTH;
    }
}

WORD player_type(const STORY &story)
{
    const WORD style = format_player_style_description(story.player.find(), uint16_t(story.positions), story.qualities);
    if (style.text.empty() && story.player.staff == story.manager.staff) return {translate("player-manager"), 0};
    return describe_player_type(story.player, story.positions, story.qualities);
}

/// How one reader is told a story.
class TELLING
{
public:
    TELLING(const STORY &its_story, NEWS_TEXT &its_text) : story(its_story), text(its_text)
    {
        const NATION *nation = story.club->nation;
        note(AT_HOME, is_home_reader(text.reader, nation));
        note(PLAYS_ABROAD, story.nation && story.nation != nation);
        note(AFTER_MATCH, story.match.given);
        note(TO_MANAGER, story.manager.find() == &text.reader);
    }

    void note(CONDITION condition, bool holds) { met |= holds ? condition : ALWAYS; }
    bool fits_reader(unsigned when) const { return (when & met) == when; }

    void tell(std::span<const CRITICISM_TEXT> rows, int code, int choice) const
    {
        const auto row = std::ranges::find_if(rows, [&](const CRITICISM_TEXT &each) {
            return fits(each.code, code) && fits(each.choice, choice) && fits_reader(each.when);
        });
        if (row != rows.end()) tell(row->text);
    }
    void tell(const LETTERED_TEXT &words) const
    {
        words.tell(text, [this](char letter) { return find_argument(letter); });
    }

private:
    ARGUMENT find_argument(char letter) const
    {
        switch (letter) {
        case 'P': return full(story.player);
        case 'Q': return brief(story.player);
        case 'Y': return full(story.nation);
        case 'A': return adjective(story.nation, 2);
        case 'D': return player_type(story);
        case 'T': return full(story.city);
        case 'C': return brief(story.club);
        case 'N': return brief(story.club->nation);
        case '9': return adjective_of(story.club->nation, 29);
        case '0': return adjective_of(story.club->nation, 30);
        case 'M': return full(story.manager);
        case 'L': return brief(story.manager);
        case 'W': return story.outlet.name(text.reader, story.club->nation);
        case 'R': return full(story.rival);
        case 'G': return brief(story.rival);
        case 'K': return brief(story.rivals_club);
        case 'O': return full(story.match.result.opponent);
        case 'S': return score(story.match.result);
        case 'r': return story.match.outcome();
        case 's': return standing_of(story, met & TO_MANAGER);
        case 'v': return (story.player.staff.number() + story.sent.day) % 3;
        case 'p': return story.code == ANGRY_AT_LEAVING_PITCH;
        default: return story.short_contract;
        }
    }

    const STORY &story;
    NEWS_TEXT &text;
    unsigned met = ALWAYS;
};

/// The first of his weaknesses that the press would write about.
const WEAKNESS_TEXT *find_weakness(const STORY &story, const TELLING &telling)
{
    const auto row = std::ranges::find_if(WEAKNESSES, [&](const WEAKNESS_TEXT &each) {
        return (story.weaknesses & each.weaknesses) == each.weaknesses && !(story.weaknesses & each.without) &&
               telling.fits_reader(each.when);
    });
    return row == std::end(WEAKNESSES) ? nullptr : row;
}

int headline_choice(const STORY &story)
{
    if (story.code == PLAYER_CRITICISED) return story.variant % 3;
    if (story.code == UNDER_ACHIEVING) return (story.player.staff.number() + story.club.number() / (story.variant + 1)) % 3;
    return story.variant;
}

} // namespace

void CRITICISM_NEWS::headline(NEWS_TEXT &text) const { TELLING(*this, text).tell(HEADLINES, code, headline_choice(*this)); }

void CRITICISM_NEWS::body(NEWS_TEXT &text) const
{
    constexpr int GENERAL_WORDINGS = 8, WRITES_HIM_OFF = 3;
    TELLING telling(*this, text);
    const bool general = code == PLAYER_CRITICISED || code == NO_PROBLEM_LEFT;
    const bool by_weakness = general && variant >= GENERAL_WORDINGS;
    const WEAKNESS_TEXT *weakness = by_weakness ? find_weakness(*this, telling) : nullptr;
    const int wording = by_weakness ? player.staff.number() % GENERAL_WORDINGS : variant;

    if (weakness) telling.tell(weakness->text);
    else telling.tell(TELLINGS, general ? int(PLAYER_CRITICISED) : code, wording);
    if (code == ANGRY_AT_LEAVING_PITCH || code == UNDER_ACHIEVING) match.tell_shoot_out(text, club);

    text.add_plain("\n\n");
    telling.note(SEEMS_TIRED, weakness && !(weakness->weaknesses & ~(WEAKNESS_TIRED | WEAKNESS_STAMINA)));
    telling.note(WRITTEN_OFF, !weakness && wording == WRITES_HIM_OFF);
    telling.tell(ANSWERS, weakness ? int(PLAYER_CRITICISED) : answered_like(code), answer);
}
