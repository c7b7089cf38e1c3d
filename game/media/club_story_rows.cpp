// The texts of the stories about clubs.
#include "game/media/club_story_rows.h"

#include "game/media/press_codes.h"
#include "game/news/news.h"

namespace {

using enum TEXT_ARGUMENT;

// story_text.h explains these names.
#define CLUB_ "{}<%s - Club Name (eg. Everton)>{}"
#define CLUB_S_ "{}<%s - Club Name (eg. Everton)>{s}"
#define DIVISION_ "{}<%s - Club Division (eg. English Premiership)>{}"
#define NATION_ "{}<%s - nation eg Italy>{}"
#define NATION_2_ "{}<%s nation eg Italy>{}"
#define NATIONALITY_ "{}<%s - nationality eg Italian>"
#define SPEAKER_AT_CLUB_ "{}<%s - club eg Arsenal>{} {}<%s job eg manager>{} <%s - name eg Arsene Lindqvar> "
#define FORMER_PLAYER_ "Former player <%s - name eg Rodney Cleeve> "
#define FORMER_STAR_ "Former international star <%s - name eg Rodney Cleeve> "
#define MANAGER_ "<%s - manager name>"
#define OPPONENT_ "{}<%s - opposition team (eg Wigan)>{}"
#define OPPONENT_2_ "{}<%s - opposition team (eg Barcelona)>{}"
#define SCORE_ "<%s - score (eg 4-0)>"
#define RUN_ "<%d number (eg 7)>"
#define ROUND_ "{}<%s - stage (eg semi final)>"
#define PLAYER_ "<%s - Player name eg Mark Rudkin>"
#define PLAYER_2_ "<%s - player name eg Alan Bramwell>"
#define PLAYER_3_ "<%s - player name eg Jon Ashdown>"
#define MONEY_ "<%s - cash eg $10000000>"
#define COMPETITION_ "{}<%s - Club Comp (eg. Serie A)>{}"
#define COMPETITION_2_ "{}<%s - Club Competition (eg. Champions League)>{}"
#define COMPETITION_3_ "{}<%s - Club Comp (eg. Champions League)>{}"
#define COUNTRY_ "{}<%s - Country Name (eg. England)>{}"
#define COUNTRY_S_ "{}<%s - Country Name (eg. England)>{s}"
#define TOURNAMENT_ "{}<%s - Competition (eg. World Cup)>{}"
#define HOST_ "{}<%s - Country Name (eg. Sweden)>{}"
#define CO_HOST_ "{}<%s - Country Name (eg. Norway)>{}"
#define WHERE_                                                                                                                   \
    "[ on their own soil| in " HOST_ "| in " HOST_ " and " CO_HOST_ "|]" // HOST_CHOICE, HOST_NATION, HOST_NATION, CO_HOST_NATION
#define ABROAD_ "[| in " HOST_ "| in " HOST_ " and " CO_HOST_ "|]"       // the same
#define OUTLET_ "{an}<%s - media type eg newspaper>{}"

// HAS_ROUND, IS_HOLDER and the number of hosts sometimes choose between two wordings with the same meaning, only for variety.
// clang-format off
constexpr STORY_TEXT TELLINGS[] = {
    // ---- Discontent, slumps and pressure
    {SUPPORTERS_COMPLAIN, 0, ALWAYS, {CLUB_NAME},
     CLUB_ " supporters are losing patience after recent results and murmurs of discontent have been heard on the terraces during the last match."},
    {SUPPORTERS_COMPLAIN, 1, ALWAYS, {CLUB_NAME},
     "The fans are losing patience with the team, according to the spokesman of the " CLUB_ " supporters' club.\n\nHe said that recent performances have simply not been good enough."},
    {SUPPORTERS_COMPLAIN, 2, AT_HOME, {CLUB_NAME},
     CLUB_ " are trying the patience of their supporters to the limit, according to an opinion poll in a local paper.\n\nThe poll suggested that the fans are not prepared to sit back and allow the situation to continue much longer."},
    {SUPPORTERS_COMPLAIN, 2, ALWAYS, {CLUB_NAME, NATIONALITY_OF_LOCAL_PAPER},
     CLUB_ " are trying the patience of their supporters to the limit, according to an opinion poll in {an}<%s - nationality eg Italian> newspaper.\n\nThe poll suggested that the fans are not prepared to sit back and allow the situation to continue much longer."},

    {SUPPORTERS_LOSE_PATIENCE, 0, ALWAYS, {MATCH_SCORE, HAS_ROUND, MATCH_TITLE, LOST_OR_DRAWN, FULL_OPPONENT_NAME, CLUB_NAME},
     "Towards the end of the " SCORE_ " [|" ROUND_ " ][defeat at the hands of|defeat at the hands of|draw with] " OPPONENT_ ", " CLUB_ " supporters greeted their team's efforts with boos and jeers."},
    {SUPPORTERS_LOSE_PATIENCE, 1, ALWAYS, {OUTLET_NAME, CLUB_NAME, MATCH_SCORE, HAS_ROUND, MATCH_TITLE, LOST_OR_DRAWN, FULL_OPPONENT_NAME},
     "{An}<%s - media type eg Italian magazine>{} has reported an angry demonstration by " CLUB_S_ " own supporters after the " SCORE_ " [|" ROUND_ " ][defeat at the hands of|defeat at the hands of|draw with] " OPPONENT_ "."},
    {SUPPORTERS_LOSE_PATIENCE, 2, ALWAYS, {CLUB_NAME, MATCH_SCORE, HAS_ROUND, MATCH_TITLE, LOST_OR_DRAWN, FULL_OPPONENT_NAME, OUTLET_NAME},
     "Furious " CLUB_ " fans made no secret of their anger after the " SCORE_ " [|" ROUND_ " ][loss against|defeat at the hands of|draw with] " OPPONENT_ ", according to {an}<%s - media type eg Italian magazine>{}."},
    {SUPPORTERS_LOSE_PATIENCE, 3, ALWAYS, {CLUB_NAME, HAS_ROUND, MATCH_SCORE, HAS_ROUND, MATCH_TITLE, LOST_OR_DRAWN, FULL_OPPONENT_NAME},
     CLUB_ " supporters, unhappy after recent results, [made their feelings clear|vented their feelings] during the " SCORE_ " [|" ROUND_ " ][loss against|defeat at the hands of|draw with] " OPPONENT_ "."},

    {SLIDING_DOWN, 0, AT_HOME, {CLUB_NAME},
     CLUB_ " are deep in the relegation mire after yet another defeat.\n\nThe consensus of the media is that they will not stay up."},
    {SLIDING_DOWN, 0, ALWAYS, {CLUB_NAME, NATIONALITY_OF_MEDIA},
     CLUB_ " are deep in the relegation mire after yet another defeat.\n\nThe consensus of the " NATIONALITY_ " media is that they will not stay up."},
    {SLIDING_DOWN, 1, AT_HOME, {CLUB_NAME, COMPETITION_NAME},
     "A media pundit has predicted that it will take a miracle to save " CLUB_S_ " " DIVISION_ " status as they continue to suffer one bad result after another."},
    {SLIDING_DOWN, 1, ALWAYS, {NATIONALITY_OF_PUNDIT, CLUB_NAME, COMPETITION_NAME},
     "{An}<%s - nationality eg Italian> media pundit has predicted that it will take a miracle to save " CLUB_S_ " " DIVISION_ " status as they continue to suffer one bad result after another."},
    {SLIDING_DOWN, 2, ALWAYS, {CLUB_NAME, COMPETITION_NAME},
     "After despondent " CLUB_ " slumped to yet another defeat one media pundit claimed that the team was playing as if relegation from the " DIVISION_ " was already a foregone conclusion."},

    {TIPPED_FOR_THE_DROP, 0, BY_FIGURE, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, COMPETITION_NAME},
     SPEAKER_AT_CLUB_ "has predicted that " CLUB_ " may find it hard to escape relegation from the " DIVISION_ " at the end of the season."},
    {TIPPED_FOR_THE_DROP, 0, BY_FORMER, {SPEAKER_NAME, CLUB_NAME, COMPETITION_NAME},
     FORMER_PLAYER_ "has predicted that " CLUB_ " may find it hard to escape relegation from the " DIVISION_ " at the end of the season."},
    {TIPPED_FOR_THE_DROP, 0, AT_HOME, {CLUB_NAME, COMPETITION_NAME},
     CLUB_ " are deep in relegation trouble and the media have predicted that they may find it hard to escape relegation from the " DIVISION_ " at the end of the season."},
    {TIPPED_FOR_THE_DROP, 0, ALWAYS, {CLUB_NAME, NATIONALITY_OF_MEDIA, COMPETITION_NAME},
     CLUB_ " are deep in relegation trouble and the " NATIONALITY_ " media have predicted that they may find it hard to escape relegation from the " DIVISION_ " at the end of the season."},
    {TIPPED_FOR_THE_DROP, 1, AT_HOME, {CLUB_NAME},
     CLUB_ " are desperate for points as the season goes on.\n\nThe media think that they must hope for a miracle if they are to stay up."},
    {TIPPED_FOR_THE_DROP, 1, ALWAYS, {CLUB_NAME, NATIONALITY_OF_MEDIA},
     CLUB_ " are desperate for points as the season goes on.\n\nThe " NATIONALITY_ " media think that they must hope for a miracle if they are to stay up."},
    {TIPPED_FOR_THE_DROP, 2, AT_HOME, {CLUB_NAME},
     "As " CLUB_ " battle to stay clear of relegation this season, one media pundit claimed that the team's lack of quality makes them likely candidates for the drop."},
    {TIPPED_FOR_THE_DROP, 2, ALWAYS, {CLUB_NAME, NATION_NAME},
     "As " CLUB_ " battle to stay clear of relegation this season, the media in " NATION_ " are claiming their lack of quality makes them likely candidates for the drop."},

    {PROMOTION_WRITTEN_OFF, 0, BY_FIGURE, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME},
     SPEAKER_AT_CLUB_ "has told the media that " CLUB_ " are in danger of blowing their chances of promotion if their results do not improve very soon."},
    {PROMOTION_WRITTEN_OFF, 0, BY_FORMER, {SPEAKER_NAME, CLUB_NAME},
     FORMER_PLAYER_ "has claimed that " CLUB_ " are in danger of blowing their chances of promotion if their results do not improve very soon."},
    {PROMOTION_WRITTEN_OFF, 0, ALWAYS, {CLUB_NAME},
     "There is intense media speculation that " CLUB_ " are in danger of blowing their chances of promotion if their results do not improve very soon."},
    {PROMOTION_WRITTEN_OFF, 1, ALWAYS, {CLUB_NAME, FULL_COMPETITION_NAME},
     "The media are claiming that " CLUB_S_ " bid for promotion from the " DIVISION_ " is stuttering to a halt after a run of bad results."},

    {TITLE_WRITTEN_OFF, 0, BY_FIGURE, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME},
     SPEAKER_AT_CLUB_ "has told the media that " CLUB_ " are feeling the pressure and are in danger of blowing their championship chances if their results do not improve quickly."},
    {TITLE_WRITTEN_OFF, 0, BY_FORMER, {SPEAKER_NAME, CLUB_NAME, SPEAKER_SURNAME},
     FORMER_PLAYER_ "believes " CLUB_S_ " players are feeling the pressure in their bid for the title.\n\n<%s - staff name eg Cleeve> claimed that unless results improve very soon they will be unable to catch up with the leaders."},
    {TITLE_WRITTEN_OFF, 0, AT_HOME, {CLUB_NAME},
     "There is intense media speculation that " CLUB_ " are in danger of blowing their chances of the title if their results do not improve very soon."},
    {TITLE_WRITTEN_OFF, 0, ALWAYS, {NATION_NAME, CLUB_NAME},
     "There is intense media speculation in " NATION_2_ " that " CLUB_ " are in danger of blowing their chances of the title if their results do not improve very soon."},
    {TITLE_WRITTEN_OFF, 1, AT_HOME, {CLUB_NAME, FULL_COMPETITION_NAME},
     "There is intense media speculation that " CLUB_ " are beginning to feel the pressure at the top of the " DIVISION_ " and are in need of a win to get themselves back on track."},
    {TITLE_WRITTEN_OFF, 1, ALWAYS, {NATION_NAME, CLUB_NAME, FULL_COMPETITION_NAME},
     "There is intense media speculation in " NATION_2_ " that " CLUB_ " are beginning to feel the pressure at the top of the " DIVISION_ " and are in need of a win to get themselves back on track."},

    {CALLED_BORING, 0, BY_FIGURE, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, COMPETITION_NAME},
     SPEAKER_AT_CLUB_ "has claimed that " CLUB_S_ " current side are one of the least adventurous sides in the " DIVISION_ " this season."},
    {CALLED_BORING, 0, BY_FORMER, {SPEAKER_NAME, CLUB_NAME, COMPETITION_NAME},
     FORMER_PLAYER_ "has written off " CLUB_S_ " current side as the most 'boring' in the " DIVISION_ " this season."},
    {CALLED_BORING, 0, AT_HOME, {CLUB_NAME, MANAGER_NAME},
     CLUB_ " are being written off by the media as a 'boring' mid-table side who are 'going nowhere' under manager " MANAGER_ "."},
    {CALLED_BORING, 0, ALWAYS, {CLUB_NAME, NATIONALITY_OF_MEDIA, MANAGER_NAME},
     CLUB_ " are being written off by the {}<%s nationality eg Italian> media as a 'boring' mid-table side who are 'going nowhere' under manager " MANAGER_ "."},
    {CALLED_BORING, 1, AT_HOME, {CLUB_NAME, FULL_COMPETITION_NAME},
     CLUB_S_ " performances have been written off as mediocre by the press as they sit in the middle of the " DIVISION_ " table."},
    {CALLED_BORING, 1, ALWAYS, {CLUB_NAME, NATIONALITY_OF_MEDIA, FULL_COMPETITION_NAME},
     CLUB_S_ " performances have been written off as mediocre by the " NATIONALITY_ " press as they sit in the middle of the " DIVISION_ " table."},
    {CALLED_BORING, 2, AT_HOME, {CLUB_NAME},
     CLUB_S_ " current side has been labelled 'dull' by a former manager of the club.\n\nHe claimed that supporters are turning away from the club in droves as they tire of mid-table mediocrity."},
    {CALLED_BORING, 2, ALWAYS, {NATION_NAME, CLUB_NAME},
     "In " NATION_2_ ", " CLUB_S_ " current side has been labelled 'dull' by a former manager of the club.\n\nHe claimed that supporters are turning away from the club in droves as they tire of mid-table mediocrity."},

    {STARVED_OF_CHANCES, 0, AT_HOME, {CLUB_NAME, PLAYER_NAME},
     CLUB_ " have been accused by the media of failing to create sufficient goal-scoring opportunities for striker " PLAYER_ "."},
    {STARVED_OF_CHANCES, 0, ALWAYS, {CLUB_NAME, NATIONALITY_OF_MEDIA, PLAYER_NAME},
     CLUB_ " have been accused by the " NATIONALITY_ " media of failing to create sufficient goal-scoring opportunities for striker " PLAYER_ "."},
    {STARVED_OF_CHANCES, 1, AT_HOME, {CLUB_NAME, PLAYER_NAME, PLAYER_SURNAME},
     "A media pundit has accused the " CLUB_ " midfield of starving frontman " PLAYER_ " of service.\n\nHe claimed that <%s - Player name eg Rudkin> cannot be expected to score goals when he hardly ever sees the ball."},
    {STARVED_OF_CHANCES, 1, ALWAYS, {NATION_NAME, CLUB_NAME, PLAYER_NAME, PLAYER_SURNAME},
     "A media pundit in " NATION_ " has accused the " CLUB_ " midfield of starving frontman " PLAYER_ " of service.\n\nHe claimed that <%s - Player name eg Rudkin> cannot be expected to score goals when he hardly ever sees the ball."},
    {STARVED_OF_CHANCES, 2, AT_HOME, {PLAYER_NAME, CLUB_NAME, PLAYER_SURNAME},
     PLAYER_ " will continue to struggle for goals as long as his " CLUB_ " team-mates starve him of service, according to a newspaper article.\n\nIt claimed that <%s - Player name eg Rudkin> has had precious few chances to show what he can do."},
    {STARVED_OF_CHANCES, 2, ALWAYS, {PLAYER_NAME, CLUB_NAME, NATIONALITY_OF_ARTICLE, PLAYER_SURNAME},
     PLAYER_ " will continue to struggle for goals as long as his " CLUB_ " team-mates starve him of service, according to {an}<%s - nationality eg Italian> newspaper article.\n\nIt claimed that <%s - Player name eg Rudkin> has had precious few chances to show what he can do."},

    // ---- Runs, good form and talk of the title
    {UNBEATEN_RUN_ENDED, 0, PERSON_GIVEN, {CLUB_NAME, MATCHES_IN_RUN, MATCH_MARGIN, MATCH_SCORE, PLAYER_NAME, FULL_OPPONENT_NAME},
     CLUB_S_ " unbeaten run of " RUN_ " games has come to an end [after being hammered|in thrilling fashion after being beaten|after being beaten] " SCORE_ " by {an}" PLAYER_2_ " inspired " OPPONENT_ "."},
    {UNBEATEN_RUN_ENDED, 0, ALWAYS, {CLUB_NAME, MATCHES_IN_RUN, MATCH_MARGIN, MATCH_SCORE, MATCH_SCORE, MATCH_SCORE, FULL_OPPONENT_NAME},
     CLUB_S_ " unbeaten run of " RUN_ " games has come to an end after [being trounced " SCORE_ " by|a thrilling " SCORE_ " defeat at the hands of|being beaten " SCORE_ " by] " OPPONENT_ "."},
    {UNBEATEN_RUN_ENDED, 1, PERSON_GIVEN, {MATCHES_IN_RUN, CLUB_NAME, FULL_OPPONENT_NAME, MATCH_MARGIN, MATCH_SCORE, MATCH_SCORE, MATCH_SCORE, FULL_OPPONENT_NAME, PLAYER_NAME},
     "After going " RUN_ " games unbeaten, " CLUB_ " have finally lost as " OPPONENT_ " [trounced them " SCORE_ "|overcame them in a " SCORE_ " thriller|overcame them " SCORE_ "].\n\n{}<%s - opposition team 2(eg Wigan)>{s} victory was inspired by a fine performance from " PLAYER_3_ "."},
    {UNBEATEN_RUN_ENDED, 1, ALWAYS, {MATCHES_IN_RUN, CLUB_NAME, FULL_OPPONENT_NAME, MATCH_MARGIN, MATCH_SCORE, MATCH_SCORE, MATCH_SCORE},
     "After going " RUN_ " games unbeaten, " CLUB_ " have finally lost as " OPPONENT_ " [trounced them " SCORE_ "|overcame them in a " SCORE_ " thriller|overcame them " SCORE_ "]."},
    {UNBEATEN_RUN_ENDED, 2, PERSON_GIVEN, {CLUB_NAME, MATCHES_IN_RUN, MATCH_MARGIN, MATCH_SCORE, MATCH_SCORE, MATCH_SCORE, FULL_OPPONENT_NAME, PLAYER_NAME},
     CLUB_S_ " " RUN_ " game unbeaten run has finally come to an end after a [convincing " SCORE_ " hammering by|thrilling " SCORE_ " defeat at the hands of|" SCORE_ " defeat at the hands of] " OPPONENT_ ", for whom " PLAYER_3_ " put in a fine individual performance."},
    {UNBEATEN_RUN_ENDED, 2, ALWAYS, {CLUB_NAME, MATCHES_IN_RUN, MATCH_MARGIN, MATCH_SCORE, FULL_OPPONENT_NAME},
     CLUB_S_ " " RUN_ " game unbeaten run has finally come to an end after a [convincing |thrilling |]" SCORE_ " defeat at the hands of " OPPONENT_ "."},

    {WINLESS_RUN_ENDED, 0, PERSON_GIVEN, {CLUB_NAME, MATCHES_IN_RUN, FULL_OPPONENT_NAME, MATCH_SCORE, PLAYER_NAME},
     CLUB_S_ " run of " RUN_ " games without a win has ended after they defeated " OPPONENT_ " " SCORE_ ".\n\nMan of the match <%s - Player Name> said the players were looking forward to building on the victory in the next match."},
    {WINLESS_RUN_ENDED, 0, ALWAYS, {CLUB_NAME, MATCHES_IN_RUN, FULL_OPPONENT_NAME, MATCH_SCORE},
     CLUB_S_ " run of " RUN_ " games without a win has ended after they defeated " OPPONENT_ " " SCORE_ "."},
    {WINLESS_RUN_ENDED, 1, PERSON_GIVEN, {PLAYER_NAME, CLUB_NAME, MATCH_SCORE, FULL_OPPONENT_NAME, MATCHES_IN_RUN},
     "Man of the match <%s - Player Name> inspired " CLUB_ " to a " SCORE_ " win over " OPPONENT_ ", ending his side's run of " RUN_ " games without a win."},
    {WINLESS_RUN_ENDED, 1, ALWAYS, {CLUB_NAME, MATCHES_IN_RUN, MATCH_SCORE, FULL_OPPONENT_NAME},
     CLUB_ " have halted a run of " RUN_ " games without a win with a " SCORE_ " defeat of " OPPONENT_ "."},
    {WINLESS_RUN_ENDED, 2, PERSON_GIVEN, {CLUB_NAME, OPPONENT_NAME, MATCH_SCORE, MATCHES_IN_RUN, PLAYER_NAME},
     CLUB_ " defeated " OPPONENT_ " " SCORE_ " to halt a run of " RUN_ " games without a win.\n\n<%s - Player Name (eg Alan Ashdown)> was instrumental in their long awaited victory."},
    {WINLESS_RUN_ENDED, 2, ALWAYS, {CLUB_NAME, OPPONENT_NAME, MATCH_SCORE, MATCHES_IN_RUN},
     CLUB_ " defeated " OPPONENT_ " " SCORE_ " to halt a run of " RUN_ " games without a win."},

    {SURPRISE_OF_THE_SEASON, 0, AT_HOME, {IS_HOLDER, CLUB_NAME, FULL_COMPETITION_NAME},
     "The press are running out of superlatives to throw at [|last year's champions ]" CLUB_ " as they continue to steamroller their way through the " DIVISION_ "."},
    {SURPRISE_OF_THE_SEASON, 0, ALWAYS, {NATIONALITY_OF_MEDIA, IS_HOLDER, CLUB_NAME, FULL_COMPETITION_NAME},
     "The " NATIONALITY_ " press are running out of superlatives to throw at [|reigning champions ]" CLUB_ " as they continue to steamroller their way through the " DIVISION_ "."},
    {SURPRISE_OF_THE_SEASON, 1, ALWAYS, {CLUB_NAME, FULL_COMPETITION_NAME, IS_HOLDER, MANAGER_NAME},
     CLUB_S_ " form in the " DIVISION_ " has given their supporters hope that they can push [for honours|to retain their title] this season.\n\nRadio phone-ins have been full of praise for manager " MANAGER_ "."},
    {SURPRISE_OF_THE_SEASON, 2, AT_HOME, {CLUB_NAME, FULL_COMPETITION_NAME},
     "As " CLUB_ " continue to set the " DIVISION_ " alight, several respected pundits are predicting that a season of glory is in the offing."},
    {SURPRISE_OF_THE_SEASON, 2, ALWAYS, {CLUB_NAME, FULL_COMPETITION_NAME, NATION_NAME},
     "As " CLUB_ " continue to set the " DIVISION_ " alight, various pundits in " NATION_ " are predicting that a season of glory is in the offing."},
    {SURPRISE_OF_THE_SEASON, 3, AT_HOME, {CLUB_NAME, IS_HOLDER},
     "As " CLUB_ " keep up their winning ways, the media are claiming that nothing can stop them in their bid for [a|another] successful season."},
    {SURPRISE_OF_THE_SEASON, 3, ALWAYS, {CLUB_NAME, NATIONALITY_OF_MEDIA, IS_HOLDER},
     "As " CLUB_ " keep up their winning ways, the " NATIONALITY_ " media are claiming that nothing can stop them in their bid for [a|yet another] successful season."},

    {TIPPED_FOR_PROMOTION, 0, BY_FIGURE, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, COMPETITION_NAME},
     SPEAKER_AT_CLUB_ "has predicted that " CLUB_ " will win promotion from the " DIVISION_ " at the end of the season."},
    {TIPPED_FOR_PROMOTION, 0, BY_FORMER, {SPEAKER_NAME, CLUB_NAME, COMPETITION_NAME},
     FORMER_PLAYER_ "has predicted that " CLUB_ " will gain promotion from the " DIVISION_ " at the end of the season."},
    {TIPPED_FOR_PROMOTION, 0, AT_HOME, {CLUB_NAME},
     "There is intense media speculation as to whether " CLUB_ " can be stopped in their bid to win promotion this season as their run of good results continues."},
    {TIPPED_FOR_PROMOTION, 0, ALWAYS, {NATION_NAME, CLUB_NAME},
     "There is intense media speculation in " NATION_ " as to whether " CLUB_ " can be stopped in their bid to win promotion this season as their run of good results continues."},
    {TIPPED_FOR_PROMOTION, 1, AT_HOME, {CLUB_NAME, COMPETITION_NAME},
     "The media are predicting that " CLUB_ " will be successful in their bid to win promotion from the " DIVISION_ " this season."},
    {TIPPED_FOR_PROMOTION, 1, ALWAYS, {NATION_NAME, CLUB_NAME, COMPETITION_NAME},
     "The media in " NATION_ " are predicting that " CLUB_ " will be successful in their bid to win promotion from the " DIVISION_ " this season."},
    {TIPPED_FOR_PROMOTION, 2, AT_HOME, {CLUB_NAME, FULL_COMPETITION_NAME},
     "The media appear convinced that " CLUB_ " can continue their current run of good form and go on to win promotion from the " DIVISION_ " at the end of the season."},
    {TIPPED_FOR_PROMOTION, 2, ALWAYS, {NATIONALITY_OF_MEDIA, CLUB_NAME, FULL_COMPETITION_NAME},
     "The " NATIONALITY_ " media appear convinced that " CLUB_ " can continue their current run of good form and go on to win promotion from the " DIVISION_ " at the end of the season."},

    {TIPPED_TO_ESCAPE, 0, BY_FIGURE, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, COMPETITION_NAME},
     SPEAKER_AT_CLUB_ "has predicted that " CLUB_ " will be successful in their bid to escape relegation from the " DIVISION_ " this season."},
    {TIPPED_TO_ESCAPE, 0, BY_FORMER, {SPEAKER_NAME, CLUB_NAME, COMPETITION_NAME},
     FORMER_PLAYER_ "has predicted that " CLUB_ " will be successful in their bid to escape relegation from the " DIVISION_ " this season."},
    {TIPPED_TO_ESCAPE, 0, AT_HOME, {CLUB_NAME},
     "There is intense media speculation as to whether " CLUB_ " can escape relegation this season as their results continue to improve."},
    {TIPPED_TO_ESCAPE, 0, ALWAYS, {NATION_NAME, CLUB_NAME},
     "There is intense media speculation in " NATION_ " as to whether " CLUB_ " can escape relegation this season as their results continue to improve."},
    {TIPPED_TO_ESCAPE, 1, AT_HOME, {CLUB_NAME, COMPETITION_NAME},
     "The media are predicting that " CLUB_ " will be successful in their bid to escape relegation from the " DIVISION_ " this season."},
    {TIPPED_TO_ESCAPE, 1, ALWAYS, {NATION_NAME, CLUB_NAME, COMPETITION_NAME},
     "The media in " NATION_ " are predicting that " CLUB_ " will be successful in their bid to escape relegation from the " DIVISION_ " this season."},
    {TIPPED_TO_ESCAPE, 2, AT_HOME, {CLUB_NAME, FULL_COMPETITION_NAME},
     "The media appear convinced that " CLUB_ " can continue their current run of good form and go on to escape relegation from the " DIVISION_ " at the end of the season."},
    {TIPPED_TO_ESCAPE, 2, ALWAYS, {NATIONALITY_OF_MEDIA, CLUB_NAME, FULL_COMPETITION_NAME},
     "The " NATIONALITY_ " media appear convinced that " CLUB_ " can continue their current run of good form and go on to escape relegation from the " DIVISION_ " at the end of the season."},

    {TITLE_FOR_AN_OUTSIDER, 0, AT_HOME, {CLUB_NAME},
     "There is intense media speculation as to whether " CLUB_ " can maintain their current form and mount an unlikely title challenge."},
    {TITLE_FOR_AN_OUTSIDER, 0, ALWAYS, {NATION_NAME, CLUB_NAME},
     "There is intense media speculation in " NATION_ " as to whether " CLUB_ " can maintain their current form and mount an unlikely title challenge."},
    {TITLE_FOR_AN_OUTSIDER, 1, TO_MANAGER, {CLUB_NAME},
     "The newspapers are desperate to know whether you believe the current " CLUB_ " side can honestly live up to the tag 'title challengers'."},
    {TITLE_FOR_AN_OUTSIDER, 1, AT_HOME, {MANAGER_NAME, CLUB_NAME},
     "The newspapers want to know whether " MANAGER_ " believes the current " CLUB_ " side really have what it takes to challenge for the title."},
    {TITLE_FOR_AN_OUTSIDER, 1, ALWAYS, {NATIONALITY_OF_NEWSPAPERS, MANAGER_NAME, CLUB_NAME},
     "The " NATIONALITY_ " newspapers want to know whether " MANAGER_ " believes the current " CLUB_ " side really have what it takes to challenge for the title."},
    {TITLE_FOR_AN_OUTSIDER, 2, AT_HOME, {CLUB_NAME},
     "The media appear dubious as to whether " CLUB_ " can continue their current run of good form and mount any sort of challenge for the title."},
    {TITLE_FOR_AN_OUTSIDER, 2, ALWAYS, {NATIONALITY_OF_MEDIA, CLUB_NAME},
     "The " NATIONALITY_ " media appear dubious as to whether " CLUB_ " can continue their current run of good form and mount any sort of challenge for the title."},

    {TITLE_FOR_THE_LEADERS, 0, BY_FIGURE, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, IS_HOLDER, COMPETITION_NAME},
     SPEAKER_AT_CLUB_ "has said that " CLUB_ " [cannot be stopped from winning|are likely to retain] the " DIVISION_ " after their recent run of good results."},
    {TITLE_FOR_THE_LEADERS, 0, BY_FORMER, {SPEAKER_NAME, CLUB_NAME, COMPETITION_NAME},
     FORMER_PLAYER_ "has claimed that " CLUB_ " cannot be stopped from winning the " DIVISION_ " after their recent run of good form."},
    {TITLE_FOR_THE_LEADERS, 0, AT_HOME, {CLUB_NAME, IS_HOLDER},
     "There is intense media speculation as to whether " CLUB_ " can be stopped in their bid to [win|retain] the title."},
    {TITLE_FOR_THE_LEADERS, 0, ALWAYS, {NATION_NAME, CLUB_NAME, IS_HOLDER},
     "There is intense media speculation in " NATION_ " as to whether " CLUB_ " can be stopped in their bid to [win|retain] the title."},
    {TITLE_FOR_THE_LEADERS, 1, AT_HOME, {CLUB_NAME, IS_HOLDER, IS_HOLDER, FULL_COMPETITION_NAME},
     "As " CLUB_S_ " [winning form continues unabated|relentless winning form continues], the media appear convinced that nothing will stand in their way of [winning|retaining] the " DIVISION_ " title."},
    {TITLE_FOR_THE_LEADERS, 1, ALWAYS, {CLUB_NAME, IS_HOLDER, NATIONALITY_OF_MEDIA, IS_HOLDER, FULL_COMPETITION_NAME},
     "As " CLUB_S_ " [winning form continues unabated|relentless winning form continues], the " NATIONALITY_ " media appear convinced that nothing will stand in their way of [winning|retaining] the " DIVISION_ " title."},
    {TITLE_FOR_THE_LEADERS, 2, AT_HOME, {CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME},
     "The media appear convinced that " CLUB_ " can continue their current run of good form and go on to [win|retain] the " DIVISION_ " this season."},
    {TITLE_FOR_THE_LEADERS, 2, ALWAYS, {NATIONALITY_OF_MEDIA, CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME},
     "The " NATIONALITY_ " media appear convinced that " CLUB_ " can continue their current run of good form and go on to [win|retain] the " DIVISION_ " this season."},

    {TITLE_FOR_A_CHALLENGER, 0, AT_HOME, {CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME},
     "There is intense media speculation as to whether " CLUB_ " can maintain their current form and [mount a realistic title challenge|retain the " DIVISION_ " this season]."},
    {TITLE_FOR_A_CHALLENGER, 0, ALWAYS, {NATION_NAME, CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME},
     "There is intense media speculation in " NATION_ " as to whether " CLUB_ " can maintain their current form and [mount a realistic title challenge|retain the " DIVISION_ " this season]."},
    {TITLE_FOR_A_CHALLENGER, 1, TO_MANAGER, {CLUB_NAME},
     "The newspapers are desperate to know whether you believe " CLUB_ " can realistically live up to the tag 'title challengers'."},
    {TITLE_FOR_A_CHALLENGER, 1, AT_HOME, {MANAGER_NAME, CLUB_NAME},
     "The newspapers want to know whether " MANAGER_ " believes " CLUB_ " can realistically live up to the tag 'title challengers'."},
    {TITLE_FOR_A_CHALLENGER, 1, ALWAYS, {NATIONALITY_OF_NEWSPAPERS, MANAGER_NAME, CLUB_NAME},
     "The " NATIONALITY_ " newspapers want to know whether " MANAGER_ " believes " CLUB_ " can realistically live up to the tag 'title challengers'."},
    {TITLE_FOR_A_CHALLENGER, 2, AT_HOME, {IS_HOLDER, CLUB_NAME},
     "Media opinion is divided as to whether [|holders ]" CLUB_ " can continue their current run of good form and mount a serious title challenge."},
    {TITLE_FOR_A_CHALLENGER, 2, ALWAYS, {NATION_NAME, IS_HOLDER, CLUB_NAME},
     "Media opinion is divided in " NATION_ " as to whether [|holders ]" CLUB_ " can continue their current run of good form and mount a serious title challenge."},

    // ---- Before a season
    {SILVERWARE_WRITTEN_OFF, 0, BY_FIGURE, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, IS_HOLDER, COMPETITION_NAME},
     SPEAKER_AT_CLUB_ "says he has doubts over " CLUB_S_ " ability to [win the|retain their] " DIVISION_ " title this season."},
    {SILVERWARE_WRITTEN_OFF, 0, BY_FORMER, {SPEAKER_NAME, CLUB_NAME, COMPETITION_NAME},
     FORMER_PLAYER_ "has written off " CLUB_S_ " chances of winning the " DIVISION_ " this season."},
    {SILVERWARE_WRITTEN_OFF, 0, AT_HOME, {CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME},
     "Several national newspapers have written off " CLUB_S_ " chances of [challenging for|retaining] the " DIVISION_ " this season."},
    {SILVERWARE_WRITTEN_OFF, 0, ALWAYS, {NATIONALITY_OF_NEWSPAPERS, CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME},
     "Several " NATIONALITY_ " newspapers have written off " CLUB_S_ " chances of [challenging for|retaining] the " DIVISION_ " this season."},
    {SILVERWARE_WRITTEN_OFF, ANY, AT_HOME, {IS_HOLDER, CLUB_NAME, FULL_COMPETITION_NAME},
     "[|Reigning champions ]" CLUB_ " are not considered to be contenders for the " DIVISION_ " by sections of the media this coming season."},
    {SILVERWARE_WRITTEN_OFF, ANY, ALWAYS, {IS_HOLDER, CLUB_NAME, FULL_COMPETITION_NAME, NATIONALITY_OF_MEDIA},
     "[|Reigning champions ]" CLUB_ " are not considered to be contenders for the " DIVISION_ " by sections of the " NATIONALITY_ " media this coming season."},

    {TITLE_FAVOURITES, 0, BY_FIGURE, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, IS_HOLDER, CLUB_NAME, CLUB_NAME, COMPETITION_NAME},
     SPEAKER_AT_CLUB_ "[has claimed that " CLUB_ " are favourites to win|has predicted that " CLUB_ " will retain] the " DIVISION_ " at the end of the season."},
    {TITLE_FAVOURITES, 0, BY_FORMER, {SPEAKER_NAME, CLUB_NAME, IS_HOLDER, COMPETITION_NAME},
     FORMER_PLAYER_ "has claimed that " CLUB_ " are [favourites to win|likely to retain] the " DIVISION_ " at the end of the season."},
    {TITLE_FAVOURITES, 0, AT_HOME, {CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME},
     "Several national newspapers have tipped " CLUB_ " to [win|retain] the " DIVISION_ " this season."},
    {TITLE_FAVOURITES, 0, ALWAYS, {NATIONALITY_OF_NEWSPAPERS, CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME},
     "Several " NATIONALITY_ " newspapers have tipped " CLUB_ " to [win|retain] the " DIVISION_ " this season."},
    {TITLE_FAVOURITES, ANY, AT_HOME, {CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME},
     CLUB_ " are considered [by many inside the media to be favourites to win|likely to retain] the " DIVISION_ " at the end of the coming season."},
    {TITLE_FAVOURITES, ANY, ALWAYS, {CLUB_NAME, NATIONALITY_OF_MEDIA, IS_HOLDER, FULL_COMPETITION_NAME},
     CLUB_ " are considered by many inside the " NATIONALITY_ " media to be favourites to [win|retain] the " DIVISION_ " at the end of the coming season."},

    {SPENDING_SPREE, 0, PERSON_GIVEN, {MONEY_AMOUNT, IS_HOLDER, PLAYER_NAME, CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME, FULL_COMPETITION_NAME},
     "After spending " MONEY_ " on new [players|signings] including <%s - Player Name>, " CLUB_ " are expected to [challenge for the " COMPETITION_ "|retain the " COMPETITION_ " title] in the coming season."},
    {SPENDING_SPREE, 0, ALWAYS, {MONEY_AMOUNT, CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME, FULL_COMPETITION_NAME},
     "After spending " MONEY_ " on new players, " CLUB_ " are expected to [challenge for the " COMPETITION_ "|retain the " COMPETITION_ " title] in the coming season."},
    {SPENDING_SPREE, 1, PERSON_GIVEN, {CLUB_NAME, MANAGER_NAME, MONEY_AMOUNT, PLAYER_NAME},
     CLUB_ " supporters are expecting immediate success after manager " MANAGER_ " spent " MONEY_ " in the close season, bringing players such as <%s - Player Name> to the club."},
    {SPENDING_SPREE, 1, ALWAYS, {CLUB_NAME, MONEY_AMOUNT},
     CLUB_ " fans are expecting immediate success after the club has spent " MONEY_ " on new players recently."},
    {SPENDING_SPREE, 2, AT_HOME | PERSON_GIVEN, {CLUB_NAME, MONEY_AMOUNT, PLAYER_NAME},
     "The media are expecting " CLUB_ " to be challenging on all fronts after splashing out around " MONEY_ " on new faces such as <%s - Player Name> during pre-season."},
    {SPENDING_SPREE, 2, AT_HOME, {CLUB_NAME, MONEY_AMOUNT},
     "The media are expecting " CLUB_ " to be challenging on all fronts after splashing out around " MONEY_ " on new faces during the close season."},
    {SPENDING_SPREE, 2, PERSON_GIVEN, {NATION_NAME, CLUB_NAME, MONEY_AMOUNT, PLAYER_NAME},
     "The media in " NATION_ " are expecting " CLUB_ " to be challenging on all fronts after splashing out around " MONEY_ " on new faces such as <%s - Player Name> during the close season."},
    {SPENDING_SPREE, 2, ALWAYS, {NATION_NAME, CLUB_NAME, MONEY_AMOUNT},
     "The media in " NATION_ " are expecting " CLUB_ " to be challenging on all fronts after splashing out around " MONEY_ " on new faces during the close season."},

    {CONTINENT_WITHIN_REACH, 0, BY_FIGURE, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, IS_HOLDER, COMPETITION_NAME},
     SPEAKER_AT_CLUB_ "claims " CLUB_ " are equipped to [win|retain] the " COMPETITION_2_ " this season."},
    {CONTINENT_WITHIN_REACH, 0, BY_FORMER, {SPEAKER_NAME, CLUB_NAME, IS_HOLDER, COMPETITION_NAME},
     FORMER_PLAYER_ "has claimed that " CLUB_ " are equipped to [win|retain] the " COMPETITION_2_ " this season."},
    {CONTINENT_WITHIN_REACH, 0, AT_HOME, {CLUB_NAME, IS_HOLDER, COMPETITION_NAME},
     "The media are suggesting that " CLUB_ " are equipped to [win|retain] the " COMPETITION_2_ " this season."},
    {CONTINENT_WITHIN_REACH, 0, ALWAYS, {NATION_NAME, CLUB_NAME, IS_HOLDER, COMPETITION_NAME},
     "The media in " NATION_ " are suggesting that " CLUB_ " are equipped to [win|retain] the " COMPETITION_2_ " this season."},
    {CONTINENT_WITHIN_REACH, 1, AT_HOME | HOLDERS, {CLUB_NAME, COMPETITION_NAME},
     CLUB_ " are being touted as likely " COMPETITION_3_ " winners by the media.\n\nThe club are bidding to retain the trophy they carried away last season."},
    {CONTINENT_WITHIN_REACH, 1, AT_HOME, {CLUB_NAME, COMPETITION_NAME},
     CLUB_ " are being touted as potential " COMPETITION_3_ " winners by the media."},
    {CONTINENT_WITHIN_REACH, 1, ALWAYS, {CLUB_NAME, IS_HOLDER, COMPETITION_NAME, NATIONALITY_OF_MEDIA},
     CLUB_ " are being [touted as potential|tipped as likely] " COMPETITION_3_ " winners by the " NATIONALITY_ " media."},
    {CONTINENT_WITHIN_REACH, 2, ALWAYS, {CLUB_NAME, FULL_COMPETITION_NAME, OUTLET_NAME, NATION_NAME, IS_HOLDER},
     CLUB_S_ " " COMPETITION_2_ " campaign is set to end in glory, according to " OUTLET_ " today.\n\nThe report claims that they are equipped to bring the trophy back to " NATION_ " [|yet again ]due to the sheer quality they possess throughout their squad."},

    // ---- Before a tournament of nations
    {NATION_WRITTEN_OFF, 0, BY_FIGURE | TWO_HOSTS, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME, HOST_CHOICE, HOST_NATION, HOST_NATION, CO_HOST_NATION},
     SPEAKER_AT_CLUB_ "has written off " COUNTRY_S_ " chances of [winning|retaining] the " TOURNAMENT_ WHERE_ "."},
    {NATION_WRITTEN_OFF, 0, BY_FIGURE, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME, HOST_CHOICE, HOST_NATION, HOST_NATION, CO_HOST_NATION},
     SPEAKER_AT_CLUB_ "has written off " COUNTRY_S_ " chances of [challenging for|retaining] the " TOURNAMENT_ WHERE_ "."},
    {NATION_WRITTEN_OFF, 0, BY_FORMER, {SPEAKER_NAME, CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME, HOST_CHOICE, HOST_NATION, HOST_NATION, CO_HOST_NATION},
     FORMER_STAR_ "has written off " COUNTRY_S_ " chances of [winning|retaining] the " TOURNAMENT_ WHERE_ "."},
    {NATION_WRITTEN_OFF, 0, ALWAYS, {CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME, HOST_CHOICE, HOST_NATION, HOST_NATION, CO_HOST_NATION},
     "Several national newspapers have written off " COUNTRY_S_ " chances of [challenging for|retaining] the " TOURNAMENT_ WHERE_ "."},
    {NATION_WRITTEN_OFF, 1, IS_HOST, {IS_HOLDER, CLUB_NAME, FULL_COMPETITION_NAME},
     "[Hosts|Reigning champions and hosts] " COUNTRY_ " are not generally considered to be contenders for the forthcoming " TOURNAMENT_ " by the media."},
    {NATION_WRITTEN_OFF, 1, HOLDERS, {CLUB_NAME, FULL_COMPETITION_NAME, HOST_CHOICE, HOST_NATION, HOST_NATION, CO_HOST_NATION},
     "Reigning champions " COUNTRY_ " are not generally considered to be contenders for the forthcoming " TOURNAMENT_ ABROAD_ " by the media."},
    {NATION_WRITTEN_OFF, 1, ONE_HOST, {CLUB_NAME, FULL_COMPETITION_NAME, HOST_NATION},
     COUNTRY_ " do not seem to be considered contenders for the forthcoming " TOURNAMENT_ " in " HOST_ " by the media."},
    {NATION_WRITTEN_OFF, 1, ALWAYS, {CLUB_NAME, FULL_COMPETITION_NAME, HOST_CHOICE, HOST_NATION, HOST_NATION, CO_HOST_NATION},
     COUNTRY_ " are not generally considered to be contenders for the forthcoming " TOURNAMENT_ ABROAD_ " by the media."},

    {NATION_TIPPED, 0, BY_FIGURE | IS_HOST, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME},
     SPEAKER_AT_CLUB_ "has claimed that " COUNTRY_ " are in with an excellent chance of [winning|retaining] the " TOURNAMENT_ "."},
    {NATION_TIPPED, 0, BY_FIGURE, {SPEAKER_TEAM, SPEAKER_JOB, SPEAKER_NAME, CLUB_NAME, IS_HOLDER, COMPETITION_NAME, HOST_CHOICE, HOST_NATION, HOST_NATION, CO_HOST_NATION},
     SPEAKER_AT_CLUB_ "has claimed that " COUNTRY_ " are in with an excellent chance of [winning|retaining] the " TOURNAMENT_ ABROAD_ "."},
    {NATION_TIPPED, 0, BY_FORMER | IS_HOST, {SPEAKER_NAME, CLUB_NAME, IS_HOLDER, FULL_COMPETITION_NAME},
     FORMER_STAR_ "has claimed that " COUNTRY_ " are in with an excellent chance of [winning|retaining] the " TOURNAMENT_ "."},
    {NATION_TIPPED, 0, BY_FORMER, {SPEAKER_NAME, CLUB_NAME, IS_HOLDER, COMPETITION_NAME, HOST_CHOICE, HOST_NATION, HOST_NATION, CO_HOST_NATION},
     FORMER_STAR_ "has claimed that " COUNTRY_ " are in with an excellent chance of [winning|retaining] the " TOURNAMENT_ ABROAD_ "."},
    {NATION_TIPPED, 0, IS_HOST, {CLUB_NAME, IS_HOLDER, COMPETITION_NAME},
     "The media are suggesting that hosts " COUNTRY_ " are in with an excellent chance of [winning|retaining] the " TOURNAMENT_ "."},
    {NATION_TIPPED, 0, ALWAYS, {CLUB_NAME, IS_HOLDER, COMPETITION_NAME, HOST_CHOICE, HOST_NATION, HOST_NATION, CO_HOST_NATION},
     "The media are suggesting that " COUNTRY_ " are in with an excellent chance of [winning|retaining] the " TOURNAMENT_ ABROAD_ "."},
    {NATION_TIPPED, 1, HOLDERS | IS_HOST, {CLUB_NAME, COMPETITION_NAME, CLUB_NAME},
     "{}<%s - Country Name 1(eg. England)>{} are being touted as likely " TOURNAMENT_ " winners by the media.\n\nAs hosts, {}<%s - Country Name 2(eg. England)>{} are bidding to retain their trophy in front of their own fans."},
    {NATION_TIPPED, 1, HOLDERS, {CLUB_NAME, COMPETITION_NAME, CLUB_NAME, HOST_CHOICE, HOST_NATION, HOST_NATION, CO_HOST_NATION},
     "{}<%s - Country Name 1(eg. England)>{} are being touted as likely " TOURNAMENT_ " winners by the media.\n\n{}<%s - Country Name 2(eg. England)>{} are bidding to retain their trophy when the tournament kicks off" ABROAD_ "."},
    {NATION_TIPPED, 1, IS_HOST, {CLUB_NAME, COMPETITION_NAME},
     "Host country " COUNTRY_ " are being touted as potential " TOURNAMENT_ " winners by the media."},
    {NATION_TIPPED, 1, ALWAYS, {CLUB_NAME, COMPETITION_NAME},
     COUNTRY_ " are being touted as potential " TOURNAMENT_ " winners by the media."},
    {NATION_TIPPED, 2, HOLDERS | IS_HOST, {CLUB_NAME, FULL_COMPETITION_NAME, OUTLET_NAME},
     COUNTRY_S_ " forthcoming " TOURNAMENT_ " campaign is set to end in glory, according to " OUTLET_ " today.\n\nThe report claims that they are equipped to win the trophy again due to a combination of home advantage and sheer quality."},
    {NATION_TIPPED, 2, HOLDERS, {CLUB_NAME, FULL_COMPETITION_NAME, OUTLET_NAME},
     COUNTRY_S_ " forthcoming " TOURNAMENT_ " campaign is set to end in glory, according to " OUTLET_ " today.\n\nThe report claims that they are equipped to win the trophy again due to the sheer quality they possess throughout their squad."},
    {NATION_TIPPED, 2, IS_HOST, {CLUB_NAME, FULL_COMPETITION_NAME, OUTLET_NAME},
     COUNTRY_S_ " " TOURNAMENT_ " campaign is set to end in glory, according to " OUTLET_ " today.\n\nThe report claims that as the host nation they are equipped to win the trophy due to the sheer quality they possess throughout their squad."},
    {NATION_TIPPED, 2, ALWAYS, {CLUB_NAME, FULL_COMPETITION_NAME, HOST_CHOICE, HOST_NATION, HOST_NATION, CO_HOST_NATION, OUTLET_NAME},
     COUNTRY_S_ " " TOURNAMENT_ " campaign" ABROAD_ " is set to end in glory, according to " OUTLET_ " today.\n\nThe report claims that they are equipped to win the trophy due to the sheer quality they possess throughout their squad."},
};

constexpr STORY_TEXT MATCH_LINES[] = {
    {CONTINENT_WITHIN_REACH, ANY, PERSON_GIVEN, {SPEAKER_SURNAME, MATCH_MARGIN, FULL_OPPONENT_NAME, MATCH_SCORE, FULL_OPPONENT_NAME, MATCH_SCORE, FULL_OPPONENT_NAME, MATCH_SCORE},
     "\n\n<%s - staff name eg Lindqvar>{s} comments came after they [hammered " OPPONENT_2_ " " SCORE_ "|overcame " OPPONENT_2_ " in a thrilling " SCORE_ " victory|defeated " OPPONENT_2_ " " SCORE_ "]."},
    {CONTINENT_WITHIN_REACH, 0, ALWAYS, {MATCH_MARGIN, MATCH_SCORE, FULL_OPPONENT_NAME},
     "\n\nA [convincing |thrilling |]" SCORE_ " win over " OPPONENT_2_ " in the competition appears to have added weight to the claims."},
    {CONTINENT_WITHIN_REACH, 1, ALWAYS, {MATCH_MARGIN, FULL_OPPONENT_NAME, MATCH_SCORE, FULL_OPPONENT_NAME, MATCH_SCORE, FULL_OPPONENT_NAME, MATCH_SCORE},
     "\n\nThe accuracy of these reports was confirmed as they [hammered " OPPONENT_2_ " " SCORE_ "|overcame " OPPONENT_2_ " in a thrilling " SCORE_ " victory|defeated " OPPONENT_2_ " " SCORE_ "]."},
    {CONTINENT_WITHIN_REACH, 2, ALWAYS, {MATCH_MARGIN, MATCH_SCORE, MATCH_SCORE, MATCH_SCORE, FULL_OPPONENT_NAME},
     "\n\n[The impressive " SCORE_ " hammering of|Their exciting " SCORE_ " win over|The " SCORE_ " defeat of] " OPPONENT_2_ " did much to inspire such confidence."},
};

#define CLUB_2_ "{}<%s - Club Name (eg. Brighton)>{}"
#define CLUB_3_ "{}<%s - Club Name>{}"

constexpr STORY_TEXT HEADLINES[] = {
    {SUPPORTERS_COMPLAIN,      ANY, ALWAYS,       {CLUB_NAME}, "Discontent at " CLUB_2_},
    {SUPPORTERS_LOSE_PATIENCE, ANY, ALWAYS,       {CLUB_NAME}, CLUB_2_ " supporters' fury"},
    {SLIDING_DOWN,             ANY, ALWAYS,       {CLUB_NAME}, CLUB_2_ " slump continues"},
    {TIPPED_FOR_THE_DROP,      ANY, ALWAYS,       {CLUB_NAME}, CLUB_2_ " struggling"},
    {PROMOTION_WRITTEN_OFF,    ANY, ALWAYS,       {CLUB_NAME}, CLUB_3_ " promotion bid collapsing ?"},
    {TITLE_WRITTEN_OFF,        ANY, PERSON_GIVEN, {SPEAKER_SURNAME, CLUB_NAME}, "<%s - Staff Name eg Kinnaird> writes off " CLUB_3_ " chances"},
    {TITLE_WRITTEN_OFF,        ANY, ALWAYS,       {CLUB_NAME}, "Press write off " CLUB_3_ " chances"},
    {SILVERWARE_WRITTEN_OFF,   0,   PERSON_GIVEN, {SPEAKER_SURNAME, CLUB_NAME}, "<%s - Staff Short Name (eg. Kinnaird)> writes off " CLUB_2_ " chances"},
    {SILVERWARE_WRITTEN_OFF,   ANY, ALWAYS,       {CLUB_NAME}, "Press write off " CLUB_2_ " chances"},
    {CALLED_BORING,            ANY, ALWAYS,       {CLUB_NAME}, "Boring " CLUB_2_},
    {NATION_WRITTEN_OFF,       0,   PERSON_GIVEN, {SPEAKER_SURNAME, CLUB_NAME}, "<%s - Staff Short Name (eg. Kinnaird)> writes off " CLUB_2_ " chances"},
    {NATION_WRITTEN_OFF,       ANY, ALWAYS,       {CLUB_NAME}, "Press write off " CLUB_2_ " chances"},
    {UNBEATEN_RUN_ENDED,       ANY, ALWAYS,       {CLUB_NAME}, CLUB_2_ " beaten"},
    {WINLESS_RUN_ENDED,        ANY, ALWAYS,       {CLUB_NAME}, CLUB_ " halt slide"},
    {STARVED_OF_CHANCES,       ANY, ALWAYS,       {PLAYER_SURNAME}, "<%s - Player Name eg Rudkin> denied decent service ?"},
    {NATION_TIPPED,            0,   ALWAYS,       {CLUB_NAME}, "Pundit tips " CLUB_3_ " for glory"},
    {NATION_TIPPED,            ANY, ALWAYS,       {CLUB_NAME}, "Press tip " CLUB_3_ " as contenders"},
    {SPENDING_SPREE,           ANY, ALWAYS,       {CLUB_NAME}, CLUB_2_ " expected to challenge"},
    {CONTINENT_WITHIN_REACH,   0,   ALWAYS,       {CLUB_NAME, CONTINENT_NAME}, CLUB_2_ " make their mark on {}<%s - continent eg Europe>{}"},
    {CONTINENT_WITHIN_REACH,   1,   ALWAYS,       {CLUB_NAME}, CLUB_2_ " tipped for glory"},
    {CONTINENT_WITHIN_REACH,   2,   ALWAYS,       {CLUB_NAME}, CLUB_2_ " fly the flag"},
    {TITLE_FAVOURITES,         ANY, PERSON_GIVEN, {SPEAKER_SURNAME, CLUB_NAME}, "<%s - Staff Name eg Kinnaird> tips " CLUB_3_ " for glory"},
    {TITLE_FAVOURITES,         ANY, ALWAYS,       {CLUB_NAME}, "Press tip " CLUB_3_ " for glory"},
    {SURPRISE_OF_THE_SEASON,   ANY, ALWAYS,       {CLUB_NAME}, CLUB_2_ " march on"},
    {TIPPED_FOR_PROMOTION,     ANY, ALWAYS,       {CLUB_NAME}, CLUB_2_ " tipped for promotion"},
    {TIPPED_TO_ESCAPE,         ANY, ALWAYS,       {CLUB_NAME}, CLUB_2_ " climbing to safety"},
    {TITLE_FOR_AN_OUTSIDER,    ANY, ALWAYS,       {CLUB_NAME}, CLUB_3_ " tipped as outsiders"},
    {TITLE_FOR_THE_LEADERS,    ANY, ALWAYS,       {CLUB_NAME}, CLUB_3_ " expected to last pace"},
    {TITLE_FOR_A_CHALLENGER,   0,   ALWAYS,       {CLUB_NAME}, CLUB_3_ " title challenge in spotlight"},
    {TITLE_FOR_A_CHALLENGER,   ANY, ALWAYS,       {CLUB_NAME}, "Press discuss " CLUB_3_ " title credentials"},
};

#define THE_MANAGER_ "Manager <%s - Manager Name (eg. Hector Gilles)> "
#define CONTINENT_ "{}<%s - continent eg Europe>{}"
#define SURNAME_ "<%s - Player name eg Rudkin>"

constexpr int YES = BACKS_HIM, NO = CRITICISES_HIM;
constexpr STORY_TEXT ANSWERS[] = {
    {SUPPORTERS_COMPLAIN, YES, TO_MANAGER, {}, "You have told the press that the team has been unlucky recently and you expect results to improve soon."},
    {SUPPORTERS_COMPLAIN, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "has told the press that he understands the supporters' frustrations but expects things to improve soon."},
    {SUPPORTERS_COMPLAIN, NO, TO_MANAGER, {}, "You have told the press that you are very disappointed with the team's recent performances."},
    {SUPPORTERS_COMPLAIN, NO, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "told the press that he is very disappointed with the team's recent performances."},

    {SUPPORTERS_LOSE_PATIENCE, YES, TO_MANAGER, {}, "You have told a supporters' club meeting that the players are dedicated to the club."},
    {SUPPORTERS_LOSE_PATIENCE, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "has told the press that he expects the team to have better luck in future games."},
    {SUPPORTERS_LOSE_PATIENCE, NO, TO_MANAGER, {},
     "You have told the press that the players don't deserve to wear the club colours and you will be ringing the changes if their attitude doesn't change for the better."},
    {SUPPORTERS_LOSE_PATIENCE, NO, ALWAYS, {MANAGER_NAME},
     THE_MANAGER_ "has told the press that the players don't deserve to wear the club colours and he will be ringing the changes if their attitude doesn't change for the better."},

    {TIPPED_FOR_THE_DROP, YES, TO_MANAGER, {}, "You have said that you believe your players have the ability to get the club out of trouble."},
    {TIPPED_FOR_THE_DROP, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "said that he believes that his players have the ability to get out of trouble by the end of the season."},
    {TIPPED_FOR_THE_DROP, NO, TO_MANAGER, {}, "You have admitted that your side is unlikely to escape the drop this year."},
    {TIPPED_FOR_THE_DROP, NO, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "admitted that his side is unlikely to escape the drop this year."},

    {PROMOTION_WRITTEN_OFF, YES, TO_MANAGER, {}, "You have indicated your confidence in your team to last the pace."},
    {PROMOTION_WRITTEN_OFF, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "said he had confidence in his team to last the pace."},
    {PROMOTION_WRITTEN_OFF, NO, TO_MANAGER, {}, "You have denied that your team is ready to challenge for promotion anyway."},
    {PROMOTION_WRITTEN_OFF, NO, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "denied that his team is ready to challenge for promotion anyway."},

    {TITLE_WRITTEN_OFF, YES, TO_MANAGER, {}, "You have indicated your confidence in your team to last the pace."},
    {TITLE_WRITTEN_OFF, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "said he had confidence in his team to last the pace."},
    {TITLE_WRITTEN_OFF, NO, TO_MANAGER, {}, "You said you knew all along that your team was not ready to challenge this year."},
    {TITLE_WRITTEN_OFF, NO, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "said he knew all along that his team was not ready to challenge this year."},

    {SILVERWARE_WRITTEN_OFF, YES, TO_MANAGER, {}, "You have told the press you are confident of challenging for the title."},
    {SILVERWARE_WRITTEN_OFF, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "told the press he is confident of challenging for the title."},
    {SILVERWARE_WRITTEN_OFF, NO, TO_MANAGER, {}, "You have said you have no expectations for the coming season."},
    {SILVERWARE_WRITTEN_OFF, NO, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "said he has no expectations for the coming season."},

    {CALLED_BORING, YES, TO_MANAGER, {}, "You have told the press your team is in the process of development."},
    {CALLED_BORING, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "said that his team is still in the process of developing."},
    {CALLED_BORING, NO, TO_MANAGER, {}, "You have agreed that your team needs to improve."},
    {CALLED_BORING, NO, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "agreed that his team needs to improve."},

    {NATION_WRITTEN_OFF, YES, TO_MANAGER, {}, "You have told the press you are confident in your players' ability."},
    {NATION_WRITTEN_OFF, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "told the press he is confident his team can mount a challenge."},
    {NATION_WRITTEN_OFF, NO, TO_MANAGER, {}, "You have said you have no expectations for the coming tournament."},
    {NATION_WRITTEN_OFF, NO, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "said he has no expectations for the coming tournament."},

    {STARVED_OF_CHANCES, YES, TO_MANAGER, {}, "You have agreed that the team is to blame for his lack of chances."},
    {STARVED_OF_CHANCES, YES, ALWAYS, {MANAGER_NAME, PLAYER_SURNAME}, THE_MANAGER_ "agreed the team is to blame for " SURNAME_ "{s} lack of chances."},
    {STARVED_OF_CHANCES, NO, TO_MANAGER, {PLAYER_SURNAME}, "You have denied that the team is responsible and blamed " SURNAME_ " instead."},
    {STARVED_OF_CHANCES, NO, ALWAYS, {MANAGER_NAME, PLAYER_SURNAME}, THE_MANAGER_ "denied that the team was responsible and blamed " SURNAME_ " instead."},

    {NATION_TIPPED, YES, TO_MANAGER, {}, "You have indicated your confidence in your team to win the tournament."},
    {NATION_TIPPED, YES, BOASTFUL, {MANAGER_NAME}, THE_MANAGER_ "has told the press that he is confident his team will win the tournament."},
    {NATION_TIPPED, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "indicated to the press that he expects his team to be in the frame at the end of the tournament."},
    {NATION_TIPPED, NO, TO_MANAGER, {}, "You have denied that your team is ready to win the tournament."},
    {NATION_TIPPED, NO, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "denied his team are favourites for the coming tournament."},

    {SPENDING_SPREE, YES, TO_MANAGER, {}, "You have said you expect your side to be challenging at the end of the season."},
    {SPENDING_SPREE, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "said he expects his side to be challenging for honours at the end of the season."},
    {SPENDING_SPREE, NO, TO_MANAGER, {}, "You have said your team needs time to gel as a unit."},
    {SPENDING_SPREE, NO, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "said his team needs time to gel as a unit."},

    {CONTINENT_WITHIN_REACH, YES, TO_MANAGER, {CONTINENT_NAME, IS_HOLDER}, "You have indicated your ambition is to conquer " CONTINENT_ " [|again ]this season."},
    {CONTINENT_WITHIN_REACH, YES, ALWAYS, {MANAGER_NAME, IS_HOLDER, CONTINENT_NAME, IS_HOLDER}, THE_MANAGER_ "indicated [his ambition is|he intends] to conquer " CONTINENT_ " [|again ]this season."},
    {CONTINENT_WITHIN_REACH, NO, TO_MANAGER, {IS_HOLDER, CONTINENT_NAME, IS_HOLDER}, "You have denied that your team is [ready|equipped] to conquer " CONTINENT_ " [|again ]this season."},
    {CONTINENT_WITHIN_REACH, NO, ALWAYS, {MANAGER_NAME, IS_HOLDER, CONTINENT_NAME, IS_HOLDER}, THE_MANAGER_ "denied that his players are [ready|equipped] to conquer " CONTINENT_ " [|again ]this season."},

    {TITLE_FAVOURITES, YES, TO_MANAGER, {}, "You have confirmed you are aiming for the title this coming season."},
    {TITLE_FAVOURITES, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "confirmed that he is aiming for the title this coming season."},
    {TITLE_FAVOURITES, NO, TO_MANAGER, {}, "You have said talk of the title is ridiculous before the season has even begun."},
    {TITLE_FAVOURITES, NO, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "said talk of the title is ridiculous before the season has even begun."},

    {TIPPED_FOR_PROMOTION, YES, TO_MANAGER, {}, "You have indicated your confidence in your team to secure a promotion place."},
    {TIPPED_FOR_PROMOTION, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "proclaimed his confidence that his team will secure promotion this season."},
    {TIPPED_FOR_PROMOTION, NO, TO_MANAGER, {}, "You have denied your team are certainties for promotion this season."},
    {TIPPED_FOR_PROMOTION, NO, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "denied that his team are certainties for promotion this season."},

    {TIPPED_TO_ESCAPE, YES, TO_MANAGER, {}, "You have said your team are merely showing their true qualities in recent games."},
    {TIPPED_TO_ESCAPE, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "said his team have been showing their true qualities in recent games."},
    {TIPPED_TO_ESCAPE, NO, TO_MANAGER, {}, "You have said your team are still in danger of relegation."},
    {TIPPED_TO_ESCAPE, NO, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "said his team are still in danger of relegation."},

    {TITLE_FOR_AN_OUTSIDER, YES, TO_MANAGER, {}, "You told the press you are quietly confident of your team's ability."},
    {TITLE_FOR_AN_OUTSIDER, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "told the press he is quietly confident of his team's ability."},
    {TITLE_FOR_AN_OUTSIDER, NO, TO_MANAGER, {}, "You have denied that your team is ready to challenge for the title."},
    {TITLE_FOR_AN_OUTSIDER, NO, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "denied that his team is ready to challenge for the title."},

    {TITLE_FOR_THE_LEADERS, YES, TO_MANAGER, {IS_HOLDER}, "You have told the press you are confident of [winning|retaining] the title."},
    {TITLE_FOR_THE_LEADERS, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "has told the press that he is confident his team will win the championship this season."},
    {TITLE_FOR_THE_LEADERS, NO, TO_MANAGER, {}, "You have said talk of the title is premature at this stage of the season."},
    {TITLE_FOR_THE_LEADERS, NO, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "said talk of the title is premature at this stage of the season."},

    {TITLE_FOR_A_CHALLENGER, YES, TO_MANAGER, {}, "You have indicated to the press that you expect your side to be in the running for the title at the end of the season."},
    {TITLE_FOR_A_CHALLENGER, YES, BOASTFUL, {MANAGER_NAME}, THE_MANAGER_ "has told the press that he is confident his team will win the championship this season."},
    {TITLE_FOR_A_CHALLENGER, YES, ALWAYS, {MANAGER_NAME}, THE_MANAGER_ "indicated to the press that he expects his team to be in the running for the title at the end of the season."},
    // The papers quote a "no" only from boastful and from modest managers.
    {TITLE_FOR_A_CHALLENGER, NO, TO_MANAGER, {}, "You have denied that your team is ready to challenge for the title."},
    {TITLE_FOR_A_CHALLENGER, NO, BOASTFUL, {MANAGER_NAME},
     THE_MANAGER_ "has told the press that while he believes his team is not yet ready to win the championship this season, next season is a different matter."},
    {TITLE_FOR_A_CHALLENGER, NO, MODEST, {MANAGER_NAME},
     THE_MANAGER_ "has told the press he believes his team is still developing and is not ready to take centre stage at this time."},
};
// clang-format on

} // namespace

std::span<const STORY_TEXT> club_story_headlines() { return HEADLINES; }
std::span<const STORY_TEXT> club_story_tellings() { return TELLINGS; }
std::span<const STORY_TEXT> club_story_match_lines() { return MATCH_LINES; }
std::span<const STORY_TEXT> club_story_answers() { return ANSWERS; }
