// What the papers say of clubs, story by story.
#include "game/media/club_story_rows.h"

#include "game/manager/press_views.h"
#include "game/media/press_codes.h"
#include "game/news/news.h"

namespace {

#define THE_CLUB "{}<%s - Club Name (eg. Everton)>{}"
#define CLUB_S "{}<%s - Club Name (eg. Everton)>{s}"
#define DIVISION "{}<%s - Club Division (eg. English Premiership)>{}"
#define THEIR_COUNTRY "{}<%s - nation eg Italy>{}"
#define THEIR_NATION "{}<%s nation eg Italy>{}"
#define ITALIAN "{}<%s - nationality eg Italian>"
#define FIGURE "{}<%s - club eg Arsenal>{} {}<%s job eg manager>{} <%s - name eg Arsene Lindqvar> "
#define FORMER "Former player <%s - name eg Rodney Cleeve> "
#define STAR "Former international star <%s - name eg Rodney Cleeve> "
#define MANAGER "<%s - manager name>"
#define RIVAL "{}<%s - opposition team (eg Wigan)>{}"
#define BEATEN "{}<%s - opposition team (eg Barcelona)>{}"
#define SCORE "<%s - score (eg 4-0)>"
#define RUN "<%d number (eg 7)>"
#define ROUND "{}<%s - stage (eg semi final)>"
#define STRIKER "<%s - Player name eg Mark Rudkin>"
#define BRAMWELL "<%s - player name eg Alan Bramwell>"
#define ASHDOWN "<%s - player name eg Jon Ashdown>"
#define CASH_SPENT "<%s - cash eg $10000000>"
#define LEAGUE_TITLE "{}<%s - Club Comp (eg. Serie A)>{}"
#define CUP "{}<%s - Club Competition (eg. Champions League)>{}"
#define CUP_SHORT "{}<%s - Club Comp (eg. Champions League)>{}"
#define SIDE "{}<%s - Country Name (eg. England)>{}"
#define SIDE_S "{}<%s - Country Name (eg. England)>{s}"
#define TOURNAMENT "{}<%s - Competition (eg. World Cup)>{}"
#define SWEDEN "{}<%s - Country Name (eg. Sweden)>{}"
#define NORWAY "{}<%s - Country Name (eg. Norway)>{}"
#define WHERE "[ on their own soil| in " SWEDEN "| in " SWEDEN " and " NORWAY "|]" // wGGH
#define ABROAD "[| in " SWEDEN "| in " SWEDEN " and " NORWAY "|]"                  // wGGH
#define PAPER "{an}<%s - media type eg newspaper>{}"

// clang-format off
constexpr CLUB_STORY_TEXT TELLINGS[] = {
    // ---- Discontent, slumps and pressure
    {SUPPORTERS_COMPLAIN, 0, ALWAYS, "C",
     THE_CLUB " supporters are losing patience after recent results and murmurs of discontent have been heard on the terraces during the last match."},
    {SUPPORTERS_COMPLAIN, 1, ALWAYS, "C",
     "The fans are losing patience with the team, according to the spokesman of the " THE_CLUB " supporters' club.\n\nHe said that recent performances have simply not been good enough."},
    {SUPPORTERS_COMPLAIN, 2, AT_HOME, "C",
     THE_CLUB " are trying the patience of their supporters to the limit, according to an opinion poll in a local paper.\n\nThe poll suggested that the fans are not prepared to sit back and allow the situation to continue much longer."},
    {SUPPORTERS_COMPLAIN, 2, ALWAYS, "C3",
     THE_CLUB " are trying the patience of their supporters to the limit, according to an opinion poll in {an}<%s - nationality eg Italian> newspaper.\n\nThe poll suggested that the fans are not prepared to sit back and allow the situation to continue much longer."},

    {SUPPORTERS_LOSE_PATIENCE, 0, ALWAYS, "StTxOC",
     "Towards the end of the " SCORE " [|" ROUND " ][defeat at the hands of|defeat at the hands of|draw with] " RIVAL ", " THE_CLUB " supporters greeted their team's efforts with boos and jeers."},
    {SUPPORTERS_LOSE_PATIENCE, 1, ALWAYS, "WCStTxO",
     "{An}<%s - media type eg Italian magazine>{} has reported an angry demonstration by " CLUB_S " own supporters after the " SCORE " [|" ROUND " ][defeat at the hands of|defeat at the hands of|draw with] " RIVAL "."},
    {SUPPORTERS_LOSE_PATIENCE, 2, ALWAYS, "CStTxOW",
     "Furious " THE_CLUB " fans made no secret of their anger after the " SCORE " [|" ROUND " ][loss against|defeat at the hands of|draw with] " RIVAL ", according to {an}<%s - media type eg Italian magazine>{}."},
    {SUPPORTERS_LOSE_PATIENCE, 3, ALWAYS, "CtStTxO",
     THE_CLUB " supporters, unhappy after recent results, [made their feelings clear|vented their feelings] during the " SCORE " [|" ROUND " ][loss against|defeat at the hands of|draw with] " RIVAL "."},

    {SLIDING_DOWN, 0, AT_HOME, "C",
     THE_CLUB " are deep in the relegation mire after yet another defeat.\n\nThe consensus of the media is that they will not stay up."},
    {SLIDING_DOWN, 0, ALWAYS, "C8",
     THE_CLUB " are deep in the relegation mire after yet another defeat.\n\nThe consensus of the " ITALIAN " media is that they will not stay up."},
    {SLIDING_DOWN, 1, AT_HOME, "CD",
     "A media pundit has predicted that it will take a miracle to save " CLUB_S " " DIVISION " status as they continue to suffer one bad result after another."},
    {SLIDING_DOWN, 1, ALWAYS, "1CD",
     "{An}<%s - nationality eg Italian> media pundit has predicted that it will take a miracle to save " CLUB_S " " DIVISION " status as they continue to suffer one bad result after another."},
    {SLIDING_DOWN, 2, ALWAYS, "CD",
     "After despondent " THE_CLUB " slumped to yet another defeat one media pundit claimed that the team was playing as if relegation from the " DIVISION " was already a foregone conclusion."},

    {TIPPED_FOR_THE_DROP, 0, BY_FIGURE, "KJPCD",
     FIGURE "has predicted that " THE_CLUB " may find it hard to escape relegation from the " DIVISION " at the end of the season."},
    {TIPPED_FOR_THE_DROP, 0, BY_FORMER, "PCD",
     FORMER "has predicted that " THE_CLUB " may find it hard to escape relegation from the " DIVISION " at the end of the season."},
    {TIPPED_FOR_THE_DROP, 0, AT_HOME, "CD",
     THE_CLUB " are deep in relegation trouble and the media have predicted that they may find it hard to escape relegation from the " DIVISION " at the end of the season."},
    {TIPPED_FOR_THE_DROP, 0, ALWAYS, "C8D",
     THE_CLUB " are deep in relegation trouble and the " ITALIAN " media have predicted that they may find it hard to escape relegation from the " DIVISION " at the end of the season."},
    {TIPPED_FOR_THE_DROP, 1, AT_HOME, "C",
     THE_CLUB " are desperate for points as the season goes on.\n\nThe media think that they must hope for a miracle if they are to stay up."},
    {TIPPED_FOR_THE_DROP, 1, ALWAYS, "C8",
     THE_CLUB " are desperate for points as the season goes on.\n\nThe " ITALIAN " media think that they must hope for a miracle if they are to stay up."},
    {TIPPED_FOR_THE_DROP, 2, AT_HOME, "C",
     "As " THE_CLUB " battle to stay clear of relegation this season, one media pundit claimed that the team's lack of quality makes them likely candidates for the drop."},
    {TIPPED_FOR_THE_DROP, 2, ALWAYS, "CN",
     "As " THE_CLUB " battle to stay clear of relegation this season, the media in " THEIR_COUNTRY " are claiming their lack of quality makes them likely candidates for the drop."},

    {PROMOTION_WRITTEN_OFF, 0, BY_FIGURE, "KJPC",
     FIGURE "has told the media that " THE_CLUB " are in danger of blowing their chances of promotion if their results do not improve very soon."},
    {PROMOTION_WRITTEN_OFF, 0, BY_FORMER, "PC",
     FORMER "has claimed that " THE_CLUB " are in danger of blowing their chances of promotion if their results do not improve very soon."},
    {PROMOTION_WRITTEN_OFF, 0, ALWAYS, "C",
     "There is intense media speculation that " THE_CLUB " are in danger of blowing their chances of promotion if their results do not improve very soon."},
    {PROMOTION_WRITTEN_OFF, 1, ALWAYS, "CF",
     "The media are claiming that " CLUB_S " bid for promotion from the " DIVISION " is stuttering to a halt after a run of bad results."},

    {TITLE_WRITTEN_OFF, 0, BY_FIGURE, "KJPC",
     FIGURE "has told the media that " THE_CLUB " are feeling the pressure and are in danger of blowing their championship chances if their results do not improve quickly."},
    {TITLE_WRITTEN_OFF, 0, BY_FORMER, "PCQ",
     FORMER "believes " CLUB_S " players are feeling the pressure in their bid for the title.\n\n<%s - staff name eg Cleeve> claimed that unless results improve very soon they will be unable to catch up with the leaders."},
    {TITLE_WRITTEN_OFF, 0, AT_HOME, "C",
     "There is intense media speculation that " THE_CLUB " are in danger of blowing their chances of the title if their results do not improve very soon."},
    {TITLE_WRITTEN_OFF, 0, ALWAYS, "NC",
     "There is intense media speculation in " THEIR_NATION " that " THE_CLUB " are in danger of blowing their chances of the title if their results do not improve very soon."},
    {TITLE_WRITTEN_OFF, 1, AT_HOME, "CF",
     "There is intense media speculation that " THE_CLUB " are beginning to feel the pressure at the top of the " DIVISION " and are in need of a win to get themselves back on track."},
    {TITLE_WRITTEN_OFF, 1, ALWAYS, "NCF",
     "There is intense media speculation in " THEIR_NATION " that " THE_CLUB " are beginning to feel the pressure at the top of the " DIVISION " and are in need of a win to get themselves back on track."},

    {CALLED_BORING, 0, BY_FIGURE, "KJPCD",
     FIGURE "has claimed that " CLUB_S " current side are one of the least adventurous sides in the " DIVISION " this season."},
    {CALLED_BORING, 0, BY_FORMER, "PCD",
     FORMER "has written off " CLUB_S " current side as the most 'boring' in the " DIVISION " this season."},
    {CALLED_BORING, 0, AT_HOME, "CM",
     THE_CLUB " are being written off by the media as a 'boring' mid-table side who are 'going nowhere' under manager " MANAGER "."},
    {CALLED_BORING, 0, ALWAYS, "C8M",
     THE_CLUB " are being written off by the {}<%s nationality eg Italian> media as a 'boring' mid-table side who are 'going nowhere' under manager " MANAGER "."},
    {CALLED_BORING, 1, AT_HOME, "CF",
     CLUB_S " performances have been written off as mediocre by the press as they sit in the middle of the " DIVISION " table."},
    {CALLED_BORING, 1, ALWAYS, "C8F",
     CLUB_S " performances have been written off as mediocre by the " ITALIAN " press as they sit in the middle of the " DIVISION " table."},
    {CALLED_BORING, 2, AT_HOME, "C",
     CLUB_S " current side has been labelled 'dull' by a former manager of the club.\n\nHe claimed that supporters are turning away from the club in droves as they tire of mid-table mediocrity."},
    {CALLED_BORING, 2, ALWAYS, "NC",
     "In " THEIR_NATION ", " CLUB_S " current side has been labelled 'dull' by a former manager of the club.\n\nHe claimed that supporters are turning away from the club in droves as they tire of mid-table mediocrity."},

    {STARVED_OF_CHANCES, 0, AT_HOME, "CP",
     THE_CLUB " have been accused by the media of failing to create sufficient goal-scoring opportunities for striker " STRIKER "."},
    {STARVED_OF_CHANCES, 0, ALWAYS, "C8P",
     THE_CLUB " have been accused by the " ITALIAN " media of failing to create sufficient goal-scoring opportunities for striker " STRIKER "."},
    {STARVED_OF_CHANCES, 1, AT_HOME, "CPQ",
     "A media pundit has accused the " THE_CLUB " midfield of starving frontman " STRIKER " of service.\n\nHe claimed that <%s - Player name eg Rudkin> cannot be expected to score goals when he hardly ever sees the ball."},
    {STARVED_OF_CHANCES, 1, ALWAYS, "NCPQ",
     "A media pundit in " THEIR_COUNTRY " has accused the " THE_CLUB " midfield of starving frontman " STRIKER " of service.\n\nHe claimed that <%s - Player name eg Rudkin> cannot be expected to score goals when he hardly ever sees the ball."},
    {STARVED_OF_CHANCES, 2, AT_HOME, "PCQ",
     STRIKER " will continue to struggle for goals as long as his " THE_CLUB " team-mates starve him of service, according to a newspaper article.\n\nIt claimed that <%s - Player name eg Rudkin> has had precious few chances to show what he can do."},
    {STARVED_OF_CHANCES, 2, ALWAYS, "PC0Q",
     STRIKER " will continue to struggle for goals as long as his " THE_CLUB " team-mates starve him of service, according to {an}<%s - nationality eg Italian> newspaper article.\n\nIt claimed that <%s - Player name eg Rudkin> has had precious few chances to show what he can do."},

    // ---- Runs, good form and talk of the title
    {UNBEATEN_RUN_ENDED, 0, PERSON_GIVEN, "CrmSPO",
     CLUB_S " unbeaten run of " RUN " games has come to an end [after being hammered|in thrilling fashion after being beaten|after being beaten] " SCORE " by {an}" BRAMWELL " inspired " RIVAL "."},
    {UNBEATEN_RUN_ENDED, 0, ALWAYS, "CrmSSSO",
     CLUB_S " unbeaten run of " RUN " games has come to an end after [being trounced " SCORE " by|a thrilling " SCORE " defeat at the hands of|being beaten " SCORE " by] " RIVAL "."},
    {UNBEATEN_RUN_ENDED, 1, PERSON_GIVEN, "rCOmSSSOP",
     "After going " RUN " games unbeaten, " THE_CLUB " have finally lost as " RIVAL " [trounced them " SCORE "|overcame them in a " SCORE " thriller|overcame them " SCORE "].\n\n{}<%s - opposition team 2(eg Wigan)>{s} victory was inspired by a fine performance from " ASHDOWN "."},
    {UNBEATEN_RUN_ENDED, 1, ALWAYS, "rCOmSSS",
     "After going " RUN " games unbeaten, " THE_CLUB " have finally lost as " RIVAL " [trounced them " SCORE "|overcame them in a " SCORE " thriller|overcame them " SCORE "]."},
    {UNBEATEN_RUN_ENDED, 2, PERSON_GIVEN, "CrmSSSOP",
     CLUB_S " " RUN " game unbeaten run has finally come to an end after a [convincing " SCORE " hammering by|thrilling " SCORE " defeat at the hands of|" SCORE " defeat at the hands of] " RIVAL ", for whom " ASHDOWN " put in a fine individual performance."},
    {UNBEATEN_RUN_ENDED, 2, ALWAYS, "CrmSO",
     CLUB_S " " RUN " game unbeaten run has finally come to an end after a [convincing |thrilling |]" SCORE " defeat at the hands of " RIVAL "."},

    {WINLESS_RUN_ENDED, 0, PERSON_GIVEN, "CrOSP",
     CLUB_S " run of " RUN " games without a win has ended after they defeated " RIVAL " " SCORE ".\n\nMan of the match <%s - Player Name> said the players were looking forward to building on the victory in the next match."},
    {WINLESS_RUN_ENDED, 0, ALWAYS, "CrOS",
     CLUB_S " run of " RUN " games without a win has ended after they defeated " RIVAL " " SCORE "."},
    {WINLESS_RUN_ENDED, 1, PERSON_GIVEN, "PCSOr",
     "Man of the match <%s - Player Name> inspired " THE_CLUB " to a " SCORE " win over " RIVAL ", ending his side's run of " RUN " games without a win."},
    {WINLESS_RUN_ENDED, 1, ALWAYS, "CrSO",
     THE_CLUB " have halted a run of " RUN " games without a win with a " SCORE " defeat of " RIVAL "."},
    {WINLESS_RUN_ENDED, 2, PERSON_GIVEN, "CVSrP",
     THE_CLUB " defeated " RIVAL " " SCORE " to halt a run of " RUN " games without a win.\n\n<%s - Player Name (eg Alan Ashdown)> was instrumental in their long awaited victory."},
    {WINLESS_RUN_ENDED, 2, ALWAYS, "CVSr",
     THE_CLUB " defeated " RIVAL " " SCORE " to halt a run of " RUN " games without a win."},

    {SURPRISE_OF_THE_SEASON, 0, AT_HOME, "hCF",
     "The press are running out of superlatives to throw at [|last year's champions ]" THE_CLUB " as they continue to steamroller their way through the " DIVISION "."},
    {SURPRISE_OF_THE_SEASON, 0, ALWAYS, "8hCF",
     "The " ITALIAN " press are running out of superlatives to throw at [|reigning champions ]" THE_CLUB " as they continue to steamroller their way through the " DIVISION "."},
    {SURPRISE_OF_THE_SEASON, 1, ALWAYS, "CFhM",
     CLUB_S " form in the " DIVISION " has given their supporters hope that they can push [for honours|to retain their title] this season.\n\nRadio phone-ins have been full of praise for manager " MANAGER "."},
    {SURPRISE_OF_THE_SEASON, 2, AT_HOME, "CF",
     "As " THE_CLUB " continue to set the " DIVISION " alight, several respected pundits are predicting that a season of glory is in the offing."},
    {SURPRISE_OF_THE_SEASON, 2, ALWAYS, "CFN",
     "As " THE_CLUB " continue to set the " DIVISION " alight, various pundits in " THEIR_COUNTRY " are predicting that a season of glory is in the offing."},
    {SURPRISE_OF_THE_SEASON, 3, AT_HOME, "Ch",
     "As " THE_CLUB " keep up their winning ways, the media are claiming that nothing can stop them in their bid for [a|another] successful season."},
    {SURPRISE_OF_THE_SEASON, 3, ALWAYS, "C8h",
     "As " THE_CLUB " keep up their winning ways, the " ITALIAN " media are claiming that nothing can stop them in their bid for [a|yet another] successful season."},

    {TIPPED_FOR_PROMOTION, 0, BY_FIGURE, "KJPCD",
     FIGURE "has predicted that " THE_CLUB " will win promotion from the " DIVISION " at the end of the season."},
    {TIPPED_FOR_PROMOTION, 0, BY_FORMER, "PCD",
     FORMER "has predicted that " THE_CLUB " will gain promotion from the " DIVISION " at the end of the season."},
    {TIPPED_FOR_PROMOTION, 0, AT_HOME, "C",
     "There is intense media speculation as to whether " THE_CLUB " can be stopped in their bid to win promotion this season as their run of good results continues."},
    {TIPPED_FOR_PROMOTION, 0, ALWAYS, "NC",
     "There is intense media speculation in " THEIR_COUNTRY " as to whether " THE_CLUB " can be stopped in their bid to win promotion this season as their run of good results continues."},
    {TIPPED_FOR_PROMOTION, 1, AT_HOME, "CD",
     "The media are predicting that " THE_CLUB " will be successful in their bid to win promotion from the " DIVISION " this season."},
    {TIPPED_FOR_PROMOTION, 1, ALWAYS, "NCD",
     "The media in " THEIR_COUNTRY " are predicting that " THE_CLUB " will be successful in their bid to win promotion from the " DIVISION " this season."},
    {TIPPED_FOR_PROMOTION, 2, AT_HOME, "CF",
     "The media appear convinced that " THE_CLUB " can continue their current run of good form and go on to win promotion from the " DIVISION " at the end of the season."},
    {TIPPED_FOR_PROMOTION, 2, ALWAYS, "8CF",
     "The " ITALIAN " media appear convinced that " THE_CLUB " can continue their current run of good form and go on to win promotion from the " DIVISION " at the end of the season."},

    {TIPPED_TO_ESCAPE, 0, BY_FIGURE, "KJPCD",
     FIGURE "has predicted that " THE_CLUB " will be successful in their bid to escape relegation from the " DIVISION " this season."},
    {TIPPED_TO_ESCAPE, 0, BY_FORMER, "PCD",
     FORMER "has predicted that " THE_CLUB " will be successful in their bid to escape relegation from the " DIVISION " this season."},
    {TIPPED_TO_ESCAPE, 0, AT_HOME, "C",
     "There is intense media speculation as to whether " THE_CLUB " can escape relegation this season as their results continue to improve."},
    {TIPPED_TO_ESCAPE, 0, ALWAYS, "NC",
     "There is intense media speculation in " THEIR_COUNTRY " as to whether " THE_CLUB " can escape relegation this season as their results continue to improve."},
    {TIPPED_TO_ESCAPE, 1, AT_HOME, "CD",
     "The media are predicting that " THE_CLUB " will be successful in their bid to escape relegation from the " DIVISION " this season."},
    {TIPPED_TO_ESCAPE, 1, ALWAYS, "NCD",
     "The media in " THEIR_COUNTRY " are predicting that " THE_CLUB " will be successful in their bid to escape relegation from the " DIVISION " this season."},
    {TIPPED_TO_ESCAPE, 2, AT_HOME, "CF",
     "The media appear convinced that " THE_CLUB " can continue their current run of good form and go on to escape relegation from the " DIVISION " at the end of the season."},
    {TIPPED_TO_ESCAPE, 2, ALWAYS, "8CF",
     "The " ITALIAN " media appear convinced that " THE_CLUB " can continue their current run of good form and go on to escape relegation from the " DIVISION " at the end of the season."},

    {TITLE_FOR_AN_OUTSIDER, 0, AT_HOME, "C",
     "There is intense media speculation as to whether " THE_CLUB " can maintain their current form and mount an unlikely title challenge."},
    {TITLE_FOR_AN_OUTSIDER, 0, ALWAYS, "NC",
     "There is intense media speculation in " THEIR_COUNTRY " as to whether " THE_CLUB " can maintain their current form and mount an unlikely title challenge."},
    {TITLE_FOR_AN_OUTSIDER, 1, TO_MANAGER, "C",
     "The newspapers are desperate to know whether you believe the current " THE_CLUB " side can honestly live up to the tag 'title challengers'."},
    {TITLE_FOR_AN_OUTSIDER, 1, AT_HOME, "MC",
     "The newspapers want to know whether " MANAGER " believes the current " THE_CLUB " side really have what it takes to challenge for the title."},
    {TITLE_FOR_AN_OUTSIDER, 1, ALWAYS, "7MC",
     "The " ITALIAN " newspapers want to know whether " MANAGER " believes the current " THE_CLUB " side really have what it takes to challenge for the title."},
    {TITLE_FOR_AN_OUTSIDER, 2, AT_HOME, "C",
     "The media appear dubious as to whether " THE_CLUB " can continue their current run of good form and mount any sort of challenge for the title."},
    {TITLE_FOR_AN_OUTSIDER, 2, ALWAYS, "8C",
     "The " ITALIAN " media appear dubious as to whether " THE_CLUB " can continue their current run of good form and mount any sort of challenge for the title."},

    {TITLE_FOR_THE_LEADERS, 0, BY_FIGURE, "KJPChD",
     FIGURE "has said that " THE_CLUB " [cannot be stopped from winning|are likely to retain] the " DIVISION " after their recent run of good results."},
    {TITLE_FOR_THE_LEADERS, 0, BY_FORMER, "PCD",
     FORMER "has claimed that " THE_CLUB " cannot be stopped from winning the " DIVISION " after their recent run of good form."},
    {TITLE_FOR_THE_LEADERS, 0, AT_HOME, "Ch",
     "There is intense media speculation as to whether " THE_CLUB " can be stopped in their bid to [win|retain] the title."},
    {TITLE_FOR_THE_LEADERS, 0, ALWAYS, "NCh",
     "There is intense media speculation in " THEIR_COUNTRY " as to whether " THE_CLUB " can be stopped in their bid to [win|retain] the title."},
    {TITLE_FOR_THE_LEADERS, 1, AT_HOME, "ChhF",
     "As " CLUB_S " [winning form continues unabated|relentless winning form continues], the media appear convinced that nothing will stand in their way of [winning|retaining] the " DIVISION " title."},
    {TITLE_FOR_THE_LEADERS, 1, ALWAYS, "Ch8hF",
     "As " CLUB_S " [winning form continues unabated|relentless winning form continues], the " ITALIAN " media appear convinced that nothing will stand in their way of [winning|retaining] the " DIVISION " title."},
    {TITLE_FOR_THE_LEADERS, 2, AT_HOME, "ChF",
     "The media appear convinced that " THE_CLUB " can continue their current run of good form and go on to [win|retain] the " DIVISION " this season."},
    {TITLE_FOR_THE_LEADERS, 2, ALWAYS, "8ChF",
     "The " ITALIAN " media appear convinced that " THE_CLUB " can continue their current run of good form and go on to [win|retain] the " DIVISION " this season."},

    {TITLE_FOR_A_CHALLENGER, 0, AT_HOME, "ChF",
     "There is intense media speculation as to whether " THE_CLUB " can maintain their current form and [mount a realistic title challenge|retain the " DIVISION " this season]."},
    {TITLE_FOR_A_CHALLENGER, 0, ALWAYS, "NChF",
     "There is intense media speculation in " THEIR_COUNTRY " as to whether " THE_CLUB " can maintain their current form and [mount a realistic title challenge|retain the " DIVISION " this season]."},
    {TITLE_FOR_A_CHALLENGER, 1, TO_MANAGER, "C",
     "The newspapers are desperate to know whether you believe " THE_CLUB " can realistically live up to the tag 'title challengers'."},
    {TITLE_FOR_A_CHALLENGER, 1, AT_HOME, "MC",
     "The newspapers want to know whether " MANAGER " believes " THE_CLUB " can realistically live up to the tag 'title challengers'."},
    {TITLE_FOR_A_CHALLENGER, 1, ALWAYS, "7MC",
     "The " ITALIAN " newspapers want to know whether " MANAGER " believes " THE_CLUB " can realistically live up to the tag 'title challengers'."},
    {TITLE_FOR_A_CHALLENGER, 2, AT_HOME, "hC",
     "Media opinion is divided as to whether [|holders ]" THE_CLUB " can continue their current run of good form and mount a serious title challenge."},
    {TITLE_FOR_A_CHALLENGER, 2, ALWAYS, "NhC",
     "Media opinion is divided in " THEIR_COUNTRY " as to whether [|holders ]" THE_CLUB " can continue their current run of good form and mount a serious title challenge."},

    // ---- Before a season
    {SILVERWARE_WRITTEN_OFF, 0, BY_FIGURE, "KJPChD",
     FIGURE "says he has doubts over " CLUB_S " ability to [win the|retain their] " DIVISION " title this season."},
    {SILVERWARE_WRITTEN_OFF, 0, BY_FORMER, "PCD",
     FORMER "has written off " CLUB_S " chances of winning the " DIVISION " this season."},
    {SILVERWARE_WRITTEN_OFF, 0, AT_HOME, "ChF",
     "Several national newspapers have written off " CLUB_S " chances of [challenging for|retaining] the " DIVISION " this season."},
    {SILVERWARE_WRITTEN_OFF, 0, ALWAYS, "7ChF",
     "Several " ITALIAN " newspapers have written off " CLUB_S " chances of [challenging for|retaining] the " DIVISION " this season."},
    {SILVERWARE_WRITTEN_OFF, ANY, AT_HOME, "hCF",
     "[|Reigning champions ]" THE_CLUB " are not considered to be contenders for the " DIVISION " by sections of the media this coming season."},
    {SILVERWARE_WRITTEN_OFF, ANY, ALWAYS, "hCF8",
     "[|Reigning champions ]" THE_CLUB " are not considered to be contenders for the " DIVISION " by sections of the " ITALIAN " media this coming season."},

    {TITLE_FAVOURITES, 0, BY_FIGURE, "KJPhCCD",
     FIGURE "[has claimed that " THE_CLUB " are favourites to win|has predicted that " THE_CLUB " will retain] the " DIVISION " at the end of the season."},
    {TITLE_FAVOURITES, 0, BY_FORMER, "PChD",
     FORMER "has claimed that " THE_CLUB " are [favourites to win|likely to retain] the " DIVISION " at the end of the season."},
    {TITLE_FAVOURITES, 0, AT_HOME, "ChF",
     "Several national newspapers have tipped " THE_CLUB " to [win|retain] the " DIVISION " this season."},
    {TITLE_FAVOURITES, 0, ALWAYS, "7ChF",
     "Several " ITALIAN " newspapers have tipped " THE_CLUB " to [win|retain] the " DIVISION " this season."},
    {TITLE_FAVOURITES, ANY, AT_HOME, "ChF",
     THE_CLUB " are considered [by many inside the media to be favourites to win|likely to retain] the " DIVISION " at the end of the coming season."},
    {TITLE_FAVOURITES, ANY, ALWAYS, "C8hF",
     THE_CLUB " are considered by many inside the " ITALIAN " media to be favourites to [win|retain] the " DIVISION " at the end of the coming season."},

    {SPENDING_SPREE, 0, PERSON_GIVEN, "$hPChFF",
     "After spending " CASH_SPENT " on new [players|signings] including <%s - Player Name>, " THE_CLUB " are expected to [challenge for the " LEAGUE_TITLE "|retain the " LEAGUE_TITLE " title] in the coming season."},
    {SPENDING_SPREE, 0, ALWAYS, "$ChFF",
     "After spending " CASH_SPENT " on new players, " THE_CLUB " are expected to [challenge for the " LEAGUE_TITLE "|retain the " LEAGUE_TITLE " title] in the coming season."},
    {SPENDING_SPREE, 1, PERSON_GIVEN, "CM$P",
     THE_CLUB " supporters are expecting immediate success after manager " MANAGER " spent " CASH_SPENT " in the close season, bringing players such as <%s - Player Name> to the club."},
    {SPENDING_SPREE, 1, ALWAYS, "C$",
     THE_CLUB " fans are expecting immediate success after the club has spent " CASH_SPENT " on new players recently."},
    {SPENDING_SPREE, 2, AT_HOME | PERSON_GIVEN, "C$P",
     "The media are expecting " THE_CLUB " to be challenging on all fronts after splashing out around " CASH_SPENT " on new faces such as <%s - Player Name> during pre-season."},
    {SPENDING_SPREE, 2, AT_HOME, "C$",
     "The media are expecting " THE_CLUB " to be challenging on all fronts after splashing out around " CASH_SPENT " on new faces during the close season."},
    {SPENDING_SPREE, 2, PERSON_GIVEN, "NC$P",
     "The media in " THEIR_COUNTRY " are expecting " THE_CLUB " to be challenging on all fronts after splashing out around " CASH_SPENT " on new faces such as <%s - Player Name> during the close season."},
    {SPENDING_SPREE, 2, ALWAYS, "NC$",
     "The media in " THEIR_COUNTRY " are expecting " THE_CLUB " to be challenging on all fronts after splashing out around " CASH_SPENT " on new faces during the close season."},

    {CONTINENT_WITHIN_REACH, 0, BY_FIGURE, "KJPChD",
     FIGURE "claims " THE_CLUB " are equipped to [win|retain] the " CUP " this season."},
    {CONTINENT_WITHIN_REACH, 0, BY_FORMER, "PChD",
     FORMER "has claimed that " THE_CLUB " are equipped to [win|retain] the " CUP " this season."},
    {CONTINENT_WITHIN_REACH, 0, AT_HOME, "ChD",
     "The media are suggesting that " THE_CLUB " are equipped to [win|retain] the " CUP " this season."},
    {CONTINENT_WITHIN_REACH, 0, ALWAYS, "NChD",
     "The media in " THEIR_COUNTRY " are suggesting that " THE_CLUB " are equipped to [win|retain] the " CUP " this season."},
    {CONTINENT_WITHIN_REACH, 1, AT_HOME | HOLDERS, "CD",
     THE_CLUB " are being touted as likely " CUP_SHORT " winners by the media.\n\nThe club are bidding to retain the trophy they carried away last season."},
    {CONTINENT_WITHIN_REACH, 1, AT_HOME, "CD",
     THE_CLUB " are being touted as potential " CUP_SHORT " winners by the media."},
    {CONTINENT_WITHIN_REACH, 1, ALWAYS, "ChD8",
     THE_CLUB " are being [touted as potential|tipped as likely] " CUP_SHORT " winners by the " ITALIAN " media."},
    {CONTINENT_WITHIN_REACH, 2, ALWAYS, "CFWNh",
     CLUB_S " " CUP " campaign is set to end in glory, according to " PAPER " today.\n\nThe report claims that they are equipped to bring the trophy back to " THEIR_COUNTRY " [|yet again ]due to the sheer quality they possess throughout their squad."},

    // ---- Before a tournament of nations
    {NATION_WRITTEN_OFF, 0, BY_FIGURE | TWO_HOSTS, "KJPChFwGGH",
     FIGURE "has written off " SIDE_S " chances of [winning|retaining] the " TOURNAMENT WHERE "."},
    {NATION_WRITTEN_OFF, 0, BY_FIGURE, "KJPChFwGGH",
     FIGURE "has written off " SIDE_S " chances of [challenging for|retaining] the " TOURNAMENT WHERE "."},
    {NATION_WRITTEN_OFF, 0, BY_FORMER, "PChFwGGH",
     STAR "has written off " SIDE_S " chances of [winning|retaining] the " TOURNAMENT WHERE "."},
    {NATION_WRITTEN_OFF, 0, ALWAYS, "ChFwGGH",
     "Several national newspapers have written off " SIDE_S " chances of [challenging for|retaining] the " TOURNAMENT WHERE "."},
    {NATION_WRITTEN_OFF, 1, IS_HOST, "hCF",
     "[Hosts|Reigning champions and hosts] " SIDE " are not generally considered to be contenders for the forthcoming " TOURNAMENT " by the media."},
    {NATION_WRITTEN_OFF, 1, HOLDERS, "CFwGGH",
     "Reigning champions " SIDE " are not generally considered to be contenders for the forthcoming " TOURNAMENT ABROAD " by the media."},
    {NATION_WRITTEN_OFF, 1, ONE_HOST, "CFG",
     SIDE " do not seem to be considered contenders for the forthcoming " TOURNAMENT " in " SWEDEN " by the media."},
    {NATION_WRITTEN_OFF, 1, ALWAYS, "CFwGGH",
     SIDE " are not generally considered to be contenders for the forthcoming " TOURNAMENT ABROAD " by the media."},

    {NATION_TIPPED, 0, BY_FIGURE | IS_HOST, "KJPChF",
     FIGURE "has claimed that " SIDE " are in with an excellent chance of [winning|retaining] the " TOURNAMENT "."},
    {NATION_TIPPED, 0, BY_FIGURE, "KJPChDwGGH",
     FIGURE "has claimed that " SIDE " are in with an excellent chance of [winning|retaining] the " TOURNAMENT ABROAD "."},
    {NATION_TIPPED, 0, BY_FORMER | IS_HOST, "PChF",
     STAR "has claimed that " SIDE " are in with an excellent chance of [winning|retaining] the " TOURNAMENT "."},
    {NATION_TIPPED, 0, BY_FORMER, "PChDwGGH",
     STAR "has claimed that " SIDE " are in with an excellent chance of [winning|retaining] the " TOURNAMENT ABROAD "."},
    {NATION_TIPPED, 0, IS_HOST, "ChD",
     "The media are suggesting that hosts " SIDE " are in with an excellent chance of [winning|retaining] the " TOURNAMENT "."},
    {NATION_TIPPED, 0, ALWAYS, "ChDwGGH",
     "The media are suggesting that " SIDE " are in with an excellent chance of [winning|retaining] the " TOURNAMENT ABROAD "."},
    {NATION_TIPPED, 1, HOLDERS | IS_HOST, "CDC",
     "{}<%s - Country Name 1(eg. England)>{} are being touted as likely " TOURNAMENT " winners by the media.\n\nAs hosts, {}<%s - Country Name 2(eg. England)>{} are bidding to retain their trophy in front of their own fans."},
    {NATION_TIPPED, 1, HOLDERS, "CDCwGGH",
     "{}<%s - Country Name 1(eg. England)>{} are being touted as likely " TOURNAMENT " winners by the media.\n\n{}<%s - Country Name 2(eg. England)>{} are bidding to retain their trophy when the tournament kicks off" ABROAD "."},
    {NATION_TIPPED, 1, IS_HOST, "CD",
     "Host country " SIDE " are being touted as potential " TOURNAMENT " winners by the media."},
    {NATION_TIPPED, 1, ALWAYS, "CD",
     SIDE " are being touted as potential " TOURNAMENT " winners by the media."},
    {NATION_TIPPED, 2, HOLDERS | IS_HOST, "CFW",
     SIDE_S " forthcoming " TOURNAMENT " campaign is set to end in glory, according to " PAPER " today.\n\nThe report claims that they are equipped to win the trophy again due to a combination of home advantage and sheer quality."},
    {NATION_TIPPED, 2, HOLDERS, "CFW",
     SIDE_S " forthcoming " TOURNAMENT " campaign is set to end in glory, according to " PAPER " today.\n\nThe report claims that they are equipped to win the trophy again due to the sheer quality they possess throughout their squad."},
    {NATION_TIPPED, 2, IS_HOST, "CFW",
     SIDE_S " " TOURNAMENT " campaign is set to end in glory, according to " PAPER " today.\n\nThe report claims that as the host nation they are equipped to win the trophy due to the sheer quality they possess throughout their squad."},
    {NATION_TIPPED, 2, ALWAYS, "CFwGGHW",
     SIDE_S " " TOURNAMENT " campaign" ABROAD " is set to end in glory, according to " PAPER " today.\n\nThe report claims that they are equipped to win the trophy due to the sheer quality they possess throughout their squad."},
};

constexpr CLUB_STORY_TEXT MATCH_LINES[] = {
    {CONTINENT_WITHIN_REACH, ANY, PERSON_GIVEN, "QmOSOSOS",
     "\n\n<%s - staff name eg Lindqvar>{s} comments came after they [hammered " BEATEN " " SCORE "|overcame " BEATEN " in a thrilling " SCORE " victory|defeated " BEATEN " " SCORE "]."},
    {CONTINENT_WITHIN_REACH, 0, ALWAYS, "mSO",
     "\n\nA [convincing |thrilling |]" SCORE " win over " BEATEN " in the competition appears to have added weight to the claims."},
    {CONTINENT_WITHIN_REACH, 1, ALWAYS, "mOSOSOS",
     "\n\nThe accuracy of these reports was confirmed as they [hammered " BEATEN " " SCORE "|overcame " BEATEN " in a thrilling " SCORE " victory|defeated " BEATEN " " SCORE "]."},
    {CONTINENT_WITHIN_REACH, 2, ALWAYS, "mSSSO",
     "\n\n[The impressive " SCORE " hammering of|Their exciting " SCORE " win over|The " SCORE " defeat of] " BEATEN " did much to inspire such confidence."},
};

#define BRIGHTON "{}<%s - Club Name (eg. Brighton)>{}"
#define ANY_CLUB "{}<%s - Club Name>{}"

constexpr CLUB_STORY_TEXT HEADLINES[] = {
    {SUPPORTERS_COMPLAIN,      ANY, ALWAYS,       "C",  "Discontent at " BRIGHTON},
    {SUPPORTERS_LOSE_PATIENCE, ANY, ALWAYS,       "C",  BRIGHTON " supporters fury"},
    {SLIDING_DOWN,             ANY, ALWAYS,       "C",  BRIGHTON " slump continues"},
    {TIPPED_FOR_THE_DROP,      ANY, ALWAYS,       "C",  BRIGHTON " struggling"},
    {PROMOTION_WRITTEN_OFF,    ANY, ALWAYS,       "C",  ANY_CLUB " promotion bid collapsing ?"},
    {TITLE_WRITTEN_OFF,        ANY, PERSON_GIVEN, "QC", "<%s - Staff Name eg Kinnaird> writes off " ANY_CLUB " chances"},
    {TITLE_WRITTEN_OFF,        ANY, ALWAYS,       "C",  "Press write off " ANY_CLUB " chances"},
    {SILVERWARE_WRITTEN_OFF,   0,   PERSON_GIVEN, "QC", "<%s - Staff Short Name (eg. Kinnaird)> writes off " BRIGHTON " chances"},
    {SILVERWARE_WRITTEN_OFF,   ANY, ALWAYS,       "C",  "Press write off " BRIGHTON " chances"},
    {CALLED_BORING,            ANY, ALWAYS,       "C",  "Boring " BRIGHTON},
    {NATION_WRITTEN_OFF,       0,   PERSON_GIVEN, "QC", "<%s - Staff Short Name (eg. Kinnaird)> writes off " BRIGHTON " chances"},
    {NATION_WRITTEN_OFF,       ANY, ALWAYS,       "C",  "Press write off " BRIGHTON " chances"},
    {UNBEATEN_RUN_ENDED,       ANY, ALWAYS,       "C",  BRIGHTON " beaten"},
    {WINLESS_RUN_ENDED,        ANY, ALWAYS,       "C",  THE_CLUB " halt slide"},
    {STARVED_OF_CHANCES,       ANY, ALWAYS,       "Q",  "<%s - Player Name eg Rudkin> denied decent service ?"},
    {NATION_TIPPED,            0,   ALWAYS,       "C",  "Pundit tips " ANY_CLUB " for glory"},
    {NATION_TIPPED,            ANY, ALWAYS,       "C",  "Press tip " ANY_CLUB " as contenders"},
    {SPENDING_SPREE,           ANY, ALWAYS,       "C",  BRIGHTON " expected to challenge"},
    {CONTINENT_WITHIN_REACH,   0,   ALWAYS,       "CE", BRIGHTON " make their mark on {}<%s - continent eg Europe>{}"},
    {CONTINENT_WITHIN_REACH,   1,   ALWAYS,       "C",  BRIGHTON " tipped for glory"},
    {CONTINENT_WITHIN_REACH,   2,   ALWAYS,       "C",  BRIGHTON " fly the flag"},
    {TITLE_FAVOURITES,         ANY, PERSON_GIVEN, "QC", "<%s - Staff Name eg Kinnaird> tips " ANY_CLUB " for glory"},
    {TITLE_FAVOURITES,         ANY, ALWAYS,       "C",  "Press tip " ANY_CLUB " for glory"},
    {SURPRISE_OF_THE_SEASON,   ANY, ALWAYS,       "C",  BRIGHTON " march on"},
    {TIPPED_FOR_PROMOTION,     ANY, ALWAYS,       "C",  BRIGHTON " tipped for promotion"},
    {TIPPED_TO_ESCAPE,         ANY, ALWAYS,       "C",  BRIGHTON " climbing to safety"},
    {TITLE_FOR_AN_OUTSIDER,    ANY, ALWAYS,       "C",  ANY_CLUB " tipped as outsiders"},
    {TITLE_FOR_THE_LEADERS,    ANY, ALWAYS,       "C",  ANY_CLUB " expected to last pace"},
    {TITLE_FOR_A_CHALLENGER,   0,   ALWAYS,       "C",  ANY_CLUB " title challenge in spotlight"},
    {TITLE_FOR_A_CHALLENGER,   ANY, ALWAYS,       "C",  "Press discuss " ANY_CLUB " title credentials"},
};

#define HE "Manager <%s - Manager Name (eg. Hector Gilles)> "
#define EUROPE "{}<%s - continent eg Europe>{}"
#define RUDKIN "<%s - Player name eg Rudkin>"

constexpr CLUB_STORY_TEXT ANSWERS[] = {
    {SUPPORTERS_COMPLAIN, 1, TO_MANAGER, "", "You have told the press that the team has been unlucky recently and you expect results to improve soon."},
    {SUPPORTERS_COMPLAIN, 1, ALWAYS, "M", HE "has told the press that he understands the supporters frustrations but expects things to improve soon."},
    {SUPPORTERS_COMPLAIN, 2, TO_MANAGER, "", "You have told the press that you are very disappointed with the team's recent performances."},
    {SUPPORTERS_COMPLAIN, 2, ALWAYS, "M", HE "told the press that he is very disappointed with the teams recent performances."},

    {SUPPORTERS_LOSE_PATIENCE, 1, TO_MANAGER, "", "You have told a supporters' club meeting that the players are dedicated to the club."},
    {SUPPORTERS_LOSE_PATIENCE, 1, ALWAYS, "M", HE "has told the press that he expects the team to have better luck in future games."},
    {SUPPORTERS_LOSE_PATIENCE, 2, TO_MANAGER, "",
     "You have told the press that the players don't deserve to wear the club colours and you will be ringing the changes if their attitude doesn't change for the better."},
    {SUPPORTERS_LOSE_PATIENCE, 2, ALWAYS, "M",
     HE "has told the press that the players don't deserve to wear the club colours and he will be ringing the changes if their attitude doesn't change for the better."},

    {TIPPED_FOR_THE_DROP, 1, TO_MANAGER, "", "You have said that you believe your players have the ability to get the club out of trouble."},
    {TIPPED_FOR_THE_DROP, 1, ALWAYS, "M", HE "said that he believes that his players have the ability to get out of trouble by the end of the season."},
    {TIPPED_FOR_THE_DROP, 2, TO_MANAGER, "", "You have admitted that your side is unlilkely to escape the drop this year."},
    {TIPPED_FOR_THE_DROP, 2, ALWAYS, "M", HE "admitted that his side is unlikely to escape the drop this year."},

    {PROMOTION_WRITTEN_OFF, 1, TO_MANAGER, "", "You have indicated your confidence in your team to last the pace."},
    {PROMOTION_WRITTEN_OFF, 1, ALWAYS, "M", HE "said he had confidence in his team to last the pace."},
    {PROMOTION_WRITTEN_OFF, 2, TO_MANAGER, "", "You have denied that your team is ready to challenge for promotion anyway."},
    {PROMOTION_WRITTEN_OFF, 2, ALWAYS, "M", HE "denied that his team is ready to challenge for promotion anyway."},

    {TITLE_WRITTEN_OFF, 1, TO_MANAGER, "", "You have indicated your confidence in your team to last the pace."},
    {TITLE_WRITTEN_OFF, 1, ALWAYS, "M", HE "said he had confidence in his team to last the pace."},
    {TITLE_WRITTEN_OFF, 2, TO_MANAGER, "", "You said you knew all along that your team was not ready to challenge this year."},
    {TITLE_WRITTEN_OFF, 2, ALWAYS, "M", HE "said he knew all along that his team was not ready to challenge this year."},

    {SILVERWARE_WRITTEN_OFF, 1, TO_MANAGER, "", "You have told the press you are confident of challenging for the title."},
    {SILVERWARE_WRITTEN_OFF, 1, ALWAYS, "M", HE "told the press he is confident of challenging for the title."},
    {SILVERWARE_WRITTEN_OFF, 2, TO_MANAGER, "", "You have said you have no expectations for the coming season."},
    {SILVERWARE_WRITTEN_OFF, 2, ALWAYS, "M", HE "said he has no expectations for the coming season."},

    {CALLED_BORING, 1, TO_MANAGER, "", "You have told the press your team is in the process of development."},
    {CALLED_BORING, 1, ALWAYS, "M", HE "said that his team is still in the process of developing."},
    {CALLED_BORING, 2, TO_MANAGER, "", "You have agreed that your team needs to improve."},
    {CALLED_BORING, 2, ALWAYS, "M", HE "agreed that his team needs to improve."},

    {NATION_WRITTEN_OFF, 1, TO_MANAGER, "", "You have told the press you are confident in your players' ability."},
    {NATION_WRITTEN_OFF, 1, ALWAYS, "M", HE "told the press he is confident his team can mount a challenge."},
    {NATION_WRITTEN_OFF, 2, TO_MANAGER, "", "You have said you have no expectations for the coming tournament."},
    {NATION_WRITTEN_OFF, 2, ALWAYS, "M", HE "said he has no expectations for the coming tournament."},

    {STARVED_OF_CHANCES, 1, TO_MANAGER, "", "You have agreed that the team is to blame for his lack of chances."},
    {STARVED_OF_CHANCES, 1, ALWAYS, "MQ", HE "agreed the team is to blame for " RUDKIN "{s} lack of chances."},
    {STARVED_OF_CHANCES, 2, TO_MANAGER, "Q", "You have denied that the team is responsible and blamed " RUDKIN " instead."},
    {STARVED_OF_CHANCES, 2, ALWAYS, "MQ", HE "denied that the team was responsible and blamed " RUDKIN " instead."},

    {NATION_TIPPED, 1, TO_MANAGER, "", "You have indicated your confidence in your team to win the tournament."},
    {NATION_TIPPED, 1, BOASTFUL, "M", HE "has told the press that he is confident his team will win the tournament."},
    {NATION_TIPPED, 1, ALWAYS, "M", HE "indicated to the press that he expects his team to be in the frame at the end of the tournament."},
    {NATION_TIPPED, 2, TO_MANAGER, "", "You have denied that your team is ready to win the tournament."},
    {NATION_TIPPED, 2, ALWAYS, "M", HE "denied his team are favourites for the coming tournament."},

    {SPENDING_SPREE, 1, TO_MANAGER, "", "You have said you expect your side to be challenging at the end of the season."},
    {SPENDING_SPREE, 1, ALWAYS, "M", HE "said he expects his side to be challenging for honours at the end of the season."},
    {SPENDING_SPREE, 2, TO_MANAGER, "", "You have said your team needs time to gel as a unit."},
    {SPENDING_SPREE, 2, ALWAYS, "M", HE "said his team needs time to gel as a unit."},

    {CONTINENT_WITHIN_REACH, 1, TO_MANAGER, "Eh", "You have indicated your ambition is to conquer " EUROPE " [|again ]this season."},
    {CONTINENT_WITHIN_REACH, 1, ALWAYS, "MhEh", HE "indicated [his ambition is|he intends] to conquer " EUROPE " [|again ]this season."},
    {CONTINENT_WITHIN_REACH, 2, TO_MANAGER, "hEh", "You have denied that your team is [ready|equipped] to conquer " EUROPE " [|again ]this season."},
    {CONTINENT_WITHIN_REACH, 2, ALWAYS, "MhEh", HE "denied that his players are [ready|equipped] to conquer " EUROPE " [|again ]this season."},

    {TITLE_FAVOURITES, 1, TO_MANAGER, "", "You have confirmed you are aiming for the title this coming season."},
    {TITLE_FAVOURITES, 1, ALWAYS, "M", HE "confirmed that he is aiming for the title this coming season."},
    {TITLE_FAVOURITES, 2, TO_MANAGER, "", "You have said talk of the title is ridiculous before the season has even begun."},
    {TITLE_FAVOURITES, 2, ALWAYS, "M", HE "said talk of the title is ridiculous before the season has even begun."},

    {TIPPED_FOR_PROMOTION, 1, TO_MANAGER, "", "You have indicated your confidence in your team to secure a promotion place."},
    {TIPPED_FOR_PROMOTION, 1, ALWAYS, "M", HE "proclaimed his confidence that his team will secure a promotion this season."},
    {TIPPED_FOR_PROMOTION, 2, TO_MANAGER, "", "You have denied your team are certainties for promotion this season."},
    {TIPPED_FOR_PROMOTION, 2, ALWAYS, "M", HE "denied that his team are certainties for promotion this season."},

    {TIPPED_TO_ESCAPE, 1, TO_MANAGER, "", "You have said your team are merely showing their true qualities in recent games."},
    {TIPPED_TO_ESCAPE, 1, ALWAYS, "M", HE "said his team heve been showing their true qualities in recent games."},
    {TIPPED_TO_ESCAPE, 2, TO_MANAGER, "", "You have said your team are still in danger of relegation."},
    {TIPPED_TO_ESCAPE, 2, ALWAYS, "M", HE "said his team are still in danger of relegation."},

    {TITLE_FOR_AN_OUTSIDER, 1, TO_MANAGER, "", "You told the press you are quietly confident of your team's ability."},
    {TITLE_FOR_AN_OUTSIDER, 1, ALWAYS, "M", HE "told the press he is quietly confident of his team's ability."},
    {TITLE_FOR_AN_OUTSIDER, 2, TO_MANAGER, "", "You have denied that your team is ready to challenge for the title."},
    {TITLE_FOR_AN_OUTSIDER, 2, ALWAYS, "M", HE "denied that his team is ready to challenge for the title."},

    {TITLE_FOR_THE_LEADERS, 1, TO_MANAGER, "h", "You have told the press you are confident of [winning|retaining] the title."},
    {TITLE_FOR_THE_LEADERS, 1, ALWAYS, "M", HE "has told the press that he is confident his team will win the championship this season."},
    {TITLE_FOR_THE_LEADERS, 2, TO_MANAGER, "", "You have said talk of the title is premature at this stage of the season."},
    {TITLE_FOR_THE_LEADERS, 2, ALWAYS, "M", HE "said talk of the title is premature at this stage of the season."},

    {TITLE_FOR_A_CHALLENGER, 1, TO_MANAGER, "", "You have indicated to the press that you expect your side to be in the running for the title at the end of the season."},
    {TITLE_FOR_A_CHALLENGER, 1, BOASTFUL, "M", HE "has told the press that he is confident his team will win the championship this season."},
    {TITLE_FOR_A_CHALLENGER, 1, ALWAYS, "M", HE "indicated to the press that he expects his team to be in the running for the title at the end of the season."},
    {TITLE_FOR_A_CHALLENGER, 2, TO_MANAGER, "", "You have denied that your team is ready to challenge for the title."},
    {TITLE_FOR_A_CHALLENGER, 2, BOASTFUL, "M",
     HE "has told the press that while he believes his team is not yet ready to win the championship this season, next season is a different matter."},
    {TITLE_FOR_A_CHALLENGER, 2, MODEST, "M",
     HE "has told the press he believes his team is still developing and are not ready to take centre stage at this time."},
};
// clang-format on

} // namespace

std::span<const CLUB_STORY_TEXT> club_story_headlines() { return HEADLINES; }
std::span<const CLUB_STORY_TEXT> club_story_tellings() { return TELLINGS; }
std::span<const CLUB_STORY_TEXT> club_story_match_lines() { return MATCH_LINES; }
std::span<const CLUB_STORY_TEXT> club_story_answers() { return ANSWERS; }
