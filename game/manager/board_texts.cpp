// The board in words: how it sees its manager and some of his players, and what it expects of a season.
#include "game/manager/board_texts.h"
#include "game/comp/comp.h"
#include "game/comp/leagues/league.h"
#include "game/contract/contract_manager.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/database/likes.h"
#include "game/database/names.h"
#include "game/database/place_names.h"
#include "game/finance/finance.h"
#include "game/manager/manager_manager.h"
#include "game/transfer/transfer_manager.h"

#include <algorithm>
#include <climits>

namespace {

#define CLUB_NAME "{}<%s - Club name(e.g.Juventus)>{}"
#define THE_DIRECTORS "The " CLUB_NAME " directors"
#define DESPITE_SECURITY "Despite the club's secure financial state, the " CLUB_NAME " directors"
#define DESPITE_HEALTH "Despite the club's healthy financial state, the " CLUB_NAME " directors"
#define ASSOCIATION "The {}<%s - Nationality (eg. English)>{} Football Association are "

// ---- Confidence. The board opens, judges, and may add paragraphs. The tables below say which, by the sentences' numbers:
// "R1: *A11 + P6; R2-5: A12" is judgement 11 after the second opening with paragraph 6 in a run of kind 1, else judgement 12.
// The kinds of runs are those of `current_run_category`.

// clang-format off
constexpr std::string_view JUDGEMENTS[] = {
    /* A1 */ "are looking forward to a long and successful era under your management.",
    /* A2 */ "are unhappy at your poor start but believe the future is bright under your leadership.",
    /* A3 */ "are a little disappointed at your shaky start but believe the future is bright under your leadership.",
    /* A4 */ "are hoping for a long and successful era with you at the helm.",
    /* A5 */ "are confident of a long and successful era with you at the helm.",
    /* A6 */ "are encouraged at the start you have made as manager.",
    /* A7 */ "have been impressed by the start you have made as manager.",
    /* A8 */ "have been delighted by the start you have made as manager.",
    /* A9 */ "are sure that the club will have a long and successful era with you at the helm.",
    /* A10 */ "are confident that the club will have a long and successful era with you at the helm.",
    /* A11 */ "are extremely unhappy with your performance as a whole.",
    /* A12 */ "are very unhappy with your performance as manager, particularly our dreadful league performances.",
    /* A13 */ "are disappointed with your performance as manager, and extremely concerned about our dreadful league "
              "performances.",
    /* A14 */ "are satisfied with your general performance as manager.",
    /* A15 */ "are satisfied with your general performance as manager, but are becoming increasingly concerned about our "
              "dreadful league performances.",
    /* A16 */ "are pleased with your general performance as manager.",
    /* A17 */ "are pleased with your general performance as manager, but are becoming concerned about our dreadful league "
              "performances.",
    /* A18 */ "are very pleased with your general performance as manager.",
    /* A19 */ "are very pleased with your general performance as manager, but are becoming concerned about our dreadful "
              "league performances.",
    /* A20 */ "are delighted with your general performance as manager.",
    /* A21 */ "are delighted with your general performance as manager, and are confident of a swift improvement in our "
              "league form.",
    /* A22 */ "are very unhappy with your performance as manager, we have noted that recently our poor league performances "
              "have shown improvement.",
    /* A23 */ "are very unhappy with your performance as manager, particularly our poor league performances.",
    /* A24 */ "are disappointed with your performance as manager, we have noted that recently our extremely poor league "
              "performance has shown improvement.",
    /* A25 */ "are disappointed with your performance as manager, and extremely concerned about our poor league "
              "performances.",
    /* A26 */ "are satisfied with your performance as manager, we have noted that recently our extremely poor league "
              "performance has shown improvement.",
    /* A27 */ "are satisfied with your general performance as manager, but are becoming increasingly concerned about our "
              "poor league performances, especially as we have now lost <%d - Number of games lost in a row> games in a row.",
    /* A28 */ "are satisfied with your general performance as manager, but are becoming increasingly concerned about our "
              "poor league performances.",
    /* A29 */ "are pleased with your general performance as manager, we have also noted improvements in our normally poor "
              "league performance.",
    /* A30 */ "are pleased with your general performance as manager, but are becoming concerned about our poor league "
              "performances.",
    /* A31 */ "are pleased with your general performance as manager, but are becoming concerned about our poor league "
              "performances, especially as we have now lost <%d - Number of games lost in a row> games in a row.",
    /* A32 */ "are very pleased with your general performance as manager, we have also noted marked improvements in the "
              "club's league results.",
    /* A33 */ "are very pleased with your general performance as manager, we have also noted recent improvements in the "
              "club's league results.",
    /* A34 */ "are very pleased with your general performance as manager, but are just a little concerned about our league "
              "performances, especially as we have now lost <%d - Number of games lost in a row> games in a row.",
    /* A35 */ "are very pleased with your general performance as manager, but are just a little concerned about our league "
              "performances.",
    /* A36 */ "are delighted with your general performance as manager, and have noted an improvement in our league form.",
    /* A37 */ "are delighted with your general performance as manager, and are confident of an improvement in our league "
              "form.",
    /* A38 */ "are delighted with your general performance as manager, and are confident of an improvement in our league "
              "form, despite having lost <%d - Number of games lost in a row> games in a row.",
    /* A39 */ "are very unhappy with your performance as manager.",
    /* A40 */ "are disappointed with your performance as manager, and quite concerned about our sub-standard league "
              "performances despite recent improvements.",
    /* A41 */ "are disappointed with your performance as manager, and quite concerned about our sub-standard league "
              "performances.",
    /* A42 */ "are satisfied with your general performance as manager, but are a bit concerned about our sub-standard "
              "league performances despite recent improvements.",
    /* A43 */ "are satisfied with your general performance as manager, but are becoming a bit concerned about our "
              "sub-standard league performances.",
    /* A44 */ "are quite pleased with your general performance as manager.",
    /* A45 */ "are quite pleased with your general performance as manager, however they are concerned about the recent run "
              "of defeats.",
    /* A46 */ "are pleased with your general performance as manager, however they are concerned about the recent run of "
              "defeats.",
    /* A47 */ "are very happy with your general performance as manager.",
    /* A48 */ "are very happy with your general performance as manager, however they are concerned about the recent run of "
              "defeats.",
    /* A49 */ "are extremely unhappy with your general performance as manager, however they have noted the recent "
              "improvement in league form.",
    /* A50 */ "are very unhappy with your general performance as manager, however they have noted the recent improvement in "
              "league form.",
    /* A51 */ "are a little disappointed with your general performance as manager, however they have noted the recent "
              "improvement in league form.",
    /* A52 */ "are a little disappointed with your performance as manager.",
    /* A53 */ "are very pleased with your general performance as manager, however they are concerned about the recent run "
              "of defeats.",
    /* A54 */ "are delighted with your general performance as manager, however they are concerned about the recent run of "
              "defeats.",
    /* A55 */ "are generally satisfied with your performance as manager.",
    /* A56 */ "are disappointed with your performance as manager, but despite our recent good results we are still "
              "concerned by our league performances.",
    /* A57 */ "are satisfied with your general performance as manager, but despite our recent good results we are becoming "
              "increasingly concerned about our dreadful league performances.",
    /* A58 */ "are pleased with your general performance as manager, however despite our recent good results are becoming "
              "concerned about our dreadful league performances.",
    /* A59 */ "are very pleased with your general performance as manager, however despite our recent good results are "
              "becoming concerned about our poor league performances.",
    /* A60 */ "are very pleased with your general performance as manager, but are becoming concerned about our poor league "
              "performances.",
    /* A61 */ "are delighted with your general performance as manager, and are confident that the improvement in our league "
              "form will continue.",
    /* A62 */ "are very unhappy with your performance as manager, and despite a recent improvement our league form is still "
              "poor.",
    /* A63 */ "are disappointed with your performance as manager, and despite a recent improvement our league form still "
              "leaves a lot to be desired.",
    /* A64 */ "are disappointed with your performance as manager, particularly our poor league performances.",
    /* A65 */ "are satisfied with your performance as manager, however despite a recent improvement our league form still "
              "leaves a lot of room for improvement.",
    /* A66 */ "are satisfied with your performance as manager, despite our poor league performances.",
    /* A67 */ "are pleased with your performance as manager, however despite a recent improvement we are still concerned "
              "about our poor league form.",
    /* A68 */ "are pleased with your performance as manager, despite our poor league performances.",
    /* A69 */ "are very pleased with your performance as manager, however despite a recent improvement we are still a "
              "little concerned about our league form.",
    /* A70 */ "are very pleased with your performance as manager, however despite a recent improvement we are still just a "
              "little concerned about our league form.",
    /* A71 */ "are disappointed with your performance as manager, and despite a recent improvement we are still quite "
              "concerned about our sub-standard league form.",
    /* A72 */ "are satisfied with your performance as manager, however despite a recent improvement we are still quite "
              "concerned about our sub-standard league form.",
    /* A73 */ "are very unhappy with your general performance as manager, and despite a recent improvement we are "
              "particularly concerned about our dreadful league performances.",
    /* A74 */ "are disappointed with your general performance as manager, and despite a recent improvement we are extremely "
              "concerned about our dreadful league performances.",
    /* A75 */ "are satisfied with your general performance as manager, and despite a recent improvement we are increasingly "
              "concerned about our dreadful league performances.",
    /* A76 */ "are pleased with your general performance as manager, and despite a recent improvement we are concerned "
              "about our dreadful league performances.",
    /* A77 */ "are very pleased with your general performance as manager, and despite a recent improvement we are just a "
              "little concerned about our dreadful league performances.",
    /* A78 */ "are delighted with your general performance as manager, and despite a recent improvement we are just a "
              "little concerned about our dreadful league performances.",
    /* A79 */ "are very unhappy with your general performance as manager, and despite a recent improvement we are extremely "
              "concerned about our dreadful league form.",
    /* A80 */ "are disappointed with your general performance as manager, and despite a recent improvement we are extremely "
              "concerned about our poor league form.",
    /* A81 */ "are satisfied with your general performance as manager, however despite a recent improvement we are becoming "
              "increasingly concerned about our poor league form.",
    /* A82 */ "are pleased with your general performance as manager, however despite a recent improvement we are becoming "
              "concerned about our poor league form.",
    /* A83 */ "are very pleased with your general performance as manager, however despite a recent improvement we are just "
              "a little concerned about our league form.",
    /* A84 */ "are delighted with your general performance as manager, and are confident of the continuation of the "
              "improvement in our league form.",
    /* A85 */ "are disappointed with your performance as manager, and despite a recent improvement we are quite concerned "
              "about our sub-standard league form.",
    /* A86 */ "are satisfied with your general performance as manager, but despite a recent improvement we are becoming a "
              "bit concerned about our sub-standard league form.",
    /* A87 */ "are quite pleased with your general performance as manager, but are concerned at the current run of poor "
              "league results.",
    /* A88 */ "are pleased with your general performance as manager, but are concerned at the current run of poor league "
              "results.",
    /* A89 */ "are very happy with your general performance as manager, but are concerned at the current run of poor league "
              "results.",
    /* A90 */ "are pleased with your general performance as manager, and expect the recent run of bad results to end "
              "shortly.",
    /* A91 */ "are very pleased with your general performance as manager, and expect the recent run of bad results to end "
              "shortly.",
    /* A92 */ "are delighted with your general performance as manager, and expect the recent run of bad results to end "
              "shortly.",
};

constexpr std::string_view PARAGRAPHS[] = {
    /* P1 */ "The club's financial status is secure.",
    /* P2 */ "The club's financial status is excellent.",
    /* P3 */ "However, they are keen to point out that the club's financial situation could be better.",
    /* P4 */ "Unfortunately, the club's financial status is cause for concern.",
    /* P5 */ "They are keen to point out that the club's financial situation could be better.",
    /* P6 */ "However the team's run of <%d - Number of games won in a row> victories gives the board hope.",
    /* P7 */ "However the team's <%d - Number of games not lost in a row> game unbeaten run gives the board hope.",
    /* P8 */ "However the team's run of <%d - Number of games won in a row> victories gives the board confidence that you "
             "can turn things around.",
    /* P9 */ "However the team's <%d - Number of games not lost in a row> game unbeaten run gives the board confidence that "
             "things are improving.",
    /* P10 */ "We are becoming increasingly concerned about our dreadful league performances, however the team's run of <%d "
              "- Number of games won in a row> victories gives the board confidence that you can turn things around.",
    /* P11 */ "We are becoming increasingly concerned about our dreadful league performances, however the team's <%d - "
              "Number of games not lost in a row> game unbeaten run gives the board confidence that things are improving.",
    /* P12 */ "We are becoming concerned about our dreadful league performances, however the team's run of <%d - Number of "
              "games won in a row> victories gives the board confidence that you can turn things around.",
    /* P13 */ "We are becoming concerned about our dreadful league performances, however the team's <%d - Number of games "
              "not lost in a row> game unbeaten run gives the board confidence that things are improving.",
    /* P14 */ "We are becoming concerned about our league performances, however the team's run of <%d - Number of games won "
              "in a row> victories gives the board confidence that you can turn things around.",
    /* P15 */ "We are becoming concerned about our league performances, however the team's <%d - Number of games not lost in "
              "a row> game unbeaten run gives the board confidence that things are improving.",
    /* P16 */ "We are confident of a swift improvement in our league form especially considering the team's run of <%d - "
              "Number of games won in a row> victories.",
    /* P17 */ "We are confident of a swift improvement in our league form especially considering the team's run of <%d - "
              "Number of games not lost in a row> games unbeaten.",
    /* P18 */ "We have now lost <%d - Number of games lost in a row> games in a row.",
    /* P19 */ "It has been <%d - Number of games without win in a row> games since our last victory.",
    /* P20 */ "The club's financial status is extremely secure.",
    /* P21 */ "However the team's run of <%d - Number of games won in a row> victories gives the board hope for the future.",
    /* P22 */ "However the team's <%d - Number of games not lost in a row> game unbeaten run gives the board hope for the "
              "future.",
    /* P23 */ "The club's financial status is extremely healthy.",
    /* P24 */ "We are confident of a swift improvement in our league position especially considering the team's run of <%d - "
              "Number of games won in a row> victories.",
    /* P25 */ "We are confident of a swift improvement in our league position especially considering the team's run of <%d - "
              "Number of games not lost in a row> games unbeaten.",
    /* P26 */ "The club's financial situation could also be better.",
    /* P27 */ "Despite our recent good results we are still concerned by our league performances.",
    /* P28 */ "The club's financial situation could be better.",
    /* P29 */ "However, the club's financial situation could be better.",
    /* P30 */ "However, we are keeping an eye on our deteriorating league form and the club's financial situation could be "
              "better.",
    /* P31 */ "In addition, the club's financial situation is a cause for great concern.",
    /* P32 */ "In addition, the club's financial situation is a cause for great concern.",
    /* P33 */ "You are urged to be aware that the club's financial situation is a cause for great concern.",
    /* P34 */ "Unfortunately, the club's financial situation is a cause for great concern.",
    /* P35 */ "However, the club's financial situation is a cause for great concern.",
    /* P36 */ "However the club's financial situation is a cause for great concern.",
};

constexpr int STATES = FINANCES_RICH - FINANCES_BROKE + 1, SECURITY_BANDS = 7, TRENDS_TOLD_APART = 4;
using CELLS = std::string_view[SECURITY_BANDS]; ///< by the security of his job

/// In the second month, by the state of the finances.
constexpr CELLS EARLY_DAYS[STATES] = {
    /* broke */ {"A2 + P4", "A3 + P4", "A4 + P4", "A5 + P4", "R1: A6 + P4; R2: A9 + P4; R3-4: A4 + P4; R5: A9 + P4",
                 "R1: A7 + P4; R2: A10 + P4; R3-4: A4 + P4; R5: A10 + P4",
                 "R1: A8 + P4; R2: A9 + P4; R3-4: A4 + P4; R5: A9 + P4"},
    /* in debt */ {"A2 + P3", "A3 + P3", "A4 + P3", "A5 + P3", "R1-2: A6 + P3; R3-5: A4 + P3",
                   "R1-2: A7 + P3; R3-5: A4 + P3", "R1-2: A8 + P5; R3-5: A4 + P3"},
    /* okay */ {"A2", "A3", "A4", "A5", "R1-2: A6; R3-5: A4", "R1-2: A7; R3-5: A4", "R1-2: A8; R3-5: A4"},
    /* secure */ {"R1: A4 + P1; R2-5: A2 + P1", "R1: A4 + P1; R2-5: A3 + P1", "A4 + P1", "A5 + P1",
                  "R1-2: A6 + P1; R3-5: A4 + P1", "R1-2: A7 + P1; R3-5: A4 + P1", "R1-2: A8 + P1; R3-5: A4 + P1"},
    /* rich */ {"R1: A4 + P2; R2-5: A2 + P2", "R1: A4 + P2; R2-5: A3 + P2", "A4 + P2", "A5 + P2",
                "R1-2: A6 + P2; R3-5: A4 + P2", "R1-2: A7 + P2; R3-5: A4 + P2", "R1-2: A8 + P2; R3-5: A4 + P2"},
};

/// Later, also by the trend of the results.
constexpr CELLS LATER_ON[STATES][TRENDS_TOLD_APART] = {
    { // broke
        {"A11 + P31", "R1: A73 + P32; R2-5: A12 + P31", "R1: A74 + P32; R2-5: A13 + P31", "R1: A75 + P33; R2-5: A15 + P33",
         "R1: A76 + P34; R2-5: A17 + P34", "R1: A77 + P34; R2-5: A35 + P34", "R1: A78 + P34; R2-5: A21 + P34"},
        {"A11 + P31", "R1: A79 + P31; R2-5: A23 + P31", "R1: A80 + P31; R2-5: A25 + P31", "R1: A81 + P34; R2-5: A28 + P34",
         "R1: A82 + P34; R2-5: A30 + P34", "R1: A83 + P34; R2-5: A35 + P34", "R1: A84 + P35; R2-5: A37 + P35"},
        {"A11 + P31", "A39 + P31", "R1: A85 + P31; R2-5: A41 + P31", "R1: A86 + P31; R2-5: A43 + P31",
         "R1-2: A44 + P35; R3: A87 + P35; R4-5: A44 + P35", "R1-2: A16 + P35; R3: A88 + P35; R4-5: A16 + P35",
         "R1-2: A47 + P35; R3: A89 + P35; R4-5: A47 + P35"},
        {"A11 + P31", "A39 + P31", "A52 + P31", "A14 + P35", "R1-2: A16 + P35; R3: A90 + P36; R4-5: A16 + P35",
         "R1-2: A18 + P35; R3: A91 + P36; R4-5: A18 + P35", "R1-2: A20 + P35; R3: A92 + P36; R4-5: A20 + P35"},
    },
    { // in debt
        {"A11 + P26", "R1: A39 + P27 + P26; R2-5: A12 + P26", "R1: A56 + P26; R2-5: A13 + P26",
         "R1: A57 + P28; R2-5: A15 + P28", "R1: A58 + P28; R2-5: A17 + P28", "R1: A59 + P28; R2-5: A60 + P28",
         "R1: A61 + P28; R2-5: A21 + P28"},
        {"A11 + P26", "R1: A62 + P26; R2-5: A23 + P26", "R1: A63 + P26; R2-5: A64 + P26",
         "R1: A65 + P26; R2-4: A66 + P26; R5: A65 + P26", "R1: A67 + P26; R2-4: A68 + P26; R5: A67 + P26",
         "R1: A69 + P26; R2-5: A35 + P28", "R1: A70 + P26; R2-5: A35 + P28"},
        {"A11 + P26", "A39 + P26", "R1: A71 + P26; R2-5: A41 + P26", "R1: A72 + P26; R2-5: A43 + P26", "A44 + P29",
         "A16 + P29", "A47 + P29"},
        {"A11 + P26", "A39 + P26", "A52 + P26", "R1-2: A14 + P29; R3: A14 + P30; R4-5: A14 + P29",
         "R1-2: A16 + P29; R3: A16 + P30; R4-5: A16 + P29", "R1-2: A18 + P29; R3: A18 + P30; R4-5: A18 + P29",
         "R1-2: A20 + P29; R3: A20 + P30; R4-5: A20 + P29"},
    },
    { // okay
        {"R1: A11 + P6; R2: A11 + P7; R3-5: A11", "R1: A12 + P6; R2: A12 + P7; R3-5: A12",
         "R1: A13 + P8; R2: A13 + P9; R3-5: A13", "R1: A14 + P10; R2: A14 + P11; R3-5: A15",
         "R1: A16 + P12; R2: A16 + P13; R3-5: A17", "R1: A18 + P14; R2: A18 + P15; R3-5: A19",
         "R1: A20 + P16; R2: A20 + P17; R3-5: A21"},
        {"A11", "R1-2: A22; R3: A23 + P18; R4: A23 + P19; R5: A23", "R1-2: A24; R3: A25 + P18; R4: A25 + P19; R5: A25",
         "R1-2: A26; R3: A27; R4-5: A28", "R1: A29; R2: A30; R3: A31; R4-5: A30", "R1: A32; R2: A33; R3: A34; R4-5: A35",
         "R1: A36; R2: A37; R3: A38; R4-5: A37"},
        {"A11", "A39", "R1: A40; R2-5: A41", "R1: A42; R2-5: A43", "R1-2: A44; R3: A45; R4-5: A44",
         "R1-2: A16; R3: A46; R4-5: A16", "R1-2: A47; R3: A48; R4-5: A47"},
        {"R1: A49; R2-5: A11", "R1: A50; R2-5: A39", "R1: A51; R2-5: A52", "A14", "R1-2: A16; R3: A46; R4-5: A16",
         "R1-2: A18; R3: A53; R4-5: A18", "R1-2: A20; R3: A54; R4-5: A20"},
    },
    { // secure
        {"R1: *A11 + P6; R2: *A11 + P7; R3-5: *A11", "R1: *A12 + P6; R2: *A12 + P7; R3-5: *A12",
         "R1: *A13 + P8; R2: *A13 + P9; R3-5: *A13", "R1: A14 + P10 + P20; R2: A14 + P11 + P20; R3-5: A15 + P20",
         "R1: A16 + P12 + P20; R2: A16 + P13 + P20; R3-5: A17 + P20",
         "R1: A18 + P14 + P20; R2: A18 + P15 + P20; R3-5: A19 + P20",
         "R1: A20 + P16 + P20; R2: A20 + P17 + P20; R3-5: A21 + P20"},
        {"*A11", "R1-2: *A22; R3: *A23 + P18; R4: *A23 + P19; R5: *A23",
         "R1-2: *A24; R3: *A25 + P18; R4: *A25 + P19; R5: *A25", "R1-2: *A24; R3: A27 + P20; R4-5: A28 + P20",
         "R1: A29 + P20; R2: A30 + P20; R3: A31 + P20; R4-5: A30 + P20",
         "R1: A32 + P20; R2: A33 + P20; R3: A34 + P20; R4-5: A35 + P20",
         "R1: A36 + P20; R2: A37 + P20; R3: A38 + P20; R4-5: A37 + P20"},
        {"*A11", "*A39", "R1: *A40; R2-5: *A41", "R1: A42 + P20; R2-5: A43 + P20", "A44 + P20", "A16 + P20", "A47 + P20"},
        {"*A11", "*A39", "*A52", "A55 + P20", "A16 + P20", "A18 + P20", "A20 + P20"},
    },
    { // rich
        {"R1: *A11 + P21; R2: *A11 + P22; R3-5: *A11", "R1: *A12 + P21; R2: *A12 + P22; R3-5: *A12",
         "R1: *A13 + P8; R2: *A13 + P9; R3-5: *A13", "R1: A14 + P10 + P23; R2: A14 + P11 + P23; R3-5: A15 + P23",
         "R1: A16 + P12 + P23; R2: A16 + P13 + P23; R3-5: A17 + P23",
         "R1: A18 + P14 + P23; R2: A18 + P15 + P23; R3-5: A19 + P23",
         "R1: A20 + P24 + P23; R2: A20 + P25 + P23; R3-5: A21 + P23"},
        {"*A11", "R1-2: *A22; R3: *A23 + P18; R4: *A23 + P19; R5: *A23",
         "R1-2: *A24; R3: *A25 + P18; R4: *A25 + P19; R5: *A25", "R1-2: *A24; R3: A27 + P23; R4-5: A28 + P23",
         "R1: A29 + P23; R2: A30 + P23; R3: A31 + P23; R4-5: A30 + P23", "R1-2: A18 + P23; R3: A34 + P23; R4-5: A35 + P23",
         "R1-2: A20 + P23; R3: A38 + P23; R4: A37 + P23; R5: A20 + P23"},
        {"*A11", "*A39", "R1: *A40; R2-5: *A41", "R1: A42 + P23; R2-5: A43 + P23", "A44 + P23", "A16 + P23", "A47 + P23"},
        {"*A11", "*A39", "*A52", "A55 + P23", "A16 + P23", "A18 + P23", "A20 + P23"},
    },
};

constexpr std::string_view FIRST_MONTH[STATES] = {"A1 + P4", "A1 + P3", "A1", "A1 + P1", "A1 + P2"};
// clang-format on

/// The part of a cell that is meant for this kind of run.
std::string_view choose_for_run(std::string_view cell, int run)
{
    while (cell.starts_with('R')) {
        const size_t colon = cell.find(':'), end = std::min(cell.find("; "), cell.size());
        const char first = cell[1], last = cell[colon - 1], wanted = char('0' + run);
        if (first <= wanted && wanted <= last) return cell.substr(colon + 2, end - colon - 2);
        cell.remove_prefix(std::min(end + 2, cell.size()));
    }
    return cell;
}

/// The sentences that a cell names. Each is translated for itself; a number in one is the length of the club's run.
WORD spell_out(std::string_view cell, std::string_view second_opening, const CLUB *club, int run_length)
{
    WORD text = make_phrase(cell.starts_with('*') ? second_opening : THE_DIRECTORS, {full(club)});
    for (size_t at = cell.find_first_of("AP"); at < cell.size(); at = cell.find_first_of("AP", at + 1)) {
        const size_t number = size_t(std::atoi(cell.data() + at + 1)) - 1;
        text.text += cell[at] == 'A' ? " " : "\n\n";
        text.text += format_text(cell[at] == 'A' ? JUDGEMENTS[number] : PARAGRAPHS[number], {run_length});
    }
    return text;
}

WORD describe_association(const CLUB *side, int confidence)
{
    static constexpr struct {
        int above;
        ROW_TEXT<WORD> text;
    } MOODS[] = {
        {9500, ASSOCIATION "delighted with your performance as manager."},
        {8500, ASSOCIATION "very pleased with your performance as manager."},
        {6500, ASSOCIATION "pleased with your performance as manager."},
        {4275, ASSOCIATION "satisfied with your performance as manager."},
        {3500, ASSOCIATION "unsatisfied with your performance as manager."},
        {INT_MIN, ASSOCIATION "very disappointed with your performance as manager."},
    };
    const auto fitting = std::ranges::find_if(MOODS, [=](const auto &row) { return confidence > row.above; });
    return phrase(fitting->text, association_of(side));
}

/// What the supporters are heard to say; empty when that is nothing.
WORD describe_supporters(const BOARD_MOOD &board)
{
    constexpr int ANGRY = -750, COOL = -500, WARM = 1500;
    constexpr int WEAK_POSITION = 3750, STRONG_POSITION = 5500;
    const int mood = board.pressure, confidence = board.confidence;
    if (mood > WARM) return phrase("We are pleased to see that you have built a rapport with the fans.");
    if (mood >= COOL) return {};
    if (mood >= ANGRY) return phrase("We are sad to see that our fans' enthusiastic support for the team appears to be waning.");
    if (confidence < WEAK_POSITION)
        return phrase("If things don't improve then we may have to start listening to those supporters who have been calling for "
                      "your resignation.");
    if (confidence < STRONG_POSITION) return phrase("Please ignore those supporters who have been calling for your resignation.");
    return {};
}

WORD add_paragraph(WORD text, const WORD &paragraph)
{
    if (paragraph.text.empty()) return text;
    text.text += "\n\n" + paragraph.text;
    text.parts.push_back(paragraph);
    return text;
}

// ---- Remarks on the squad

#define NAME "<%s - Staff Name (eg. Joe Bloggs)>"
#define TWO_NAMES NAME " and <%s - Staff Name (eg. Fred Bloggs)>"
#define THREE_NAMES NAME ", <%s - Staff Name (eg. Fred Bloggs)> and <%s - Staff Name (eg. Tom Bloggs)>"
#define ON_ONE "<%s - reason for liking / disliking player 1>"
#define ON_ANOTHER "<%s - reason for liking / disliking player 2>"
#define ON_A_THIRD "<%s - reason for liking / disliking player 3>"

constexpr int MOST_NAMED = 3;
using PEOPLE = std::vector<const STAFF *>;
using REMARK = ROW_TEXT<WORD, WORD, WORD>;

/// The chairman's likes and dislikes, as far as the board speaks of them.
struct OPINIONS {
    PEOPLE wanted, valued, unwanted;
};

/// How the board sees the size of the squad.
struct SQUAD_WORRIES {
    bool small = false, large = false, costly = false;
};

bool is_playing_here(const STAFF *player, const CLUB *club)
{
    const STAFF_CONTRACT *contract = contract_manager->get_staff_contract(player);
    return contract && contract->club == club;
}

bool is_unwanted(const STAFF *player, const CLUB *club)
{
    const STAFF_CONTRACT *contract = contract_manager->get_staff_contract_for_club(player, club);
    return is_playing_here(player, club) && player->player->current_reputation < club->reputation &&
           !transfer_manager->is_transfer_agreed(player) && !is_staff_listed(player, club) && contract && !contract->leaving;
}

OPINIONS form_opinions(const CLUB *club)
{
    constexpr int WITHIN = 750, KNOWN = 4500, VETERAN = 36, TOO_OLD_TO_SIGN = 35;
    OPINIONS opinions;
    const auto is_player = [](const STAFF *person) { return person->club_job == JOB_PLAYER && person->player; };
    for (const STAFF *person : list_disliked_staff(club->chairman))
        if (is_player(person) && is_unwanted(person, club)) opinions.unwanted.push_back(person);
    for (const STAFF *person : list_favoured_staff(club->chairman)) {
        if (!is_player(person)) continue;
        const int standing = person->player->current_reputation;
        if (standing <= club->reputation - WITHIN) continue;
        if (is_playing_here(person, club) && person->age < VETERAN) opinions.valued.push_back(person);
        else if (standing > KNOWN && standing < club->reputation + WITHIN && person->age < TOO_OLD_TO_SIGN)
            opinions.wanted.push_back(person);
    }
    return opinions;
}

SQUAD_WORRIES judge_squad_size(const CLUB *club)
{
    const int players = count_club_squad_players(club), standing = club->reputation;
    const FINANCIAL_STATE state = finance->get_club_financial_state(club);
    SQUAD_WORRIES worries;
    worries.small = players < 15;
    worries.costly = state < FINANCES_OKAY;
    worries.large = worries.costly && ((standing < 2000 && players > 30) || (standing < 3250 && players > 45) ||
                                       (state == FINANCES_BROKE && standing < 3500 && players > 40));
    return worries;
}

/// The sentence for this number of people; empty for none.
WORD remark_on(const PEOPLE &people, const REMARK (&texts)[MOST_NAMED])
{
    if (people.empty()) return {};
    std::vector<ARGUMENT> names;
    for (const STAFF *person : people) names.push_back(full(PERSON(person)));
    return make_phrase(texts[std::min<size_t>(people.size(), MOST_NAMED) - 1].english, names);
}

WORD remark_on_wanted(const PEOPLE &people)
{
    static constexpr REMARK TEXTS[MOST_NAMED] = {
        NAME " would be a useful addition to the squad",
        "signing " TWO_NAMES " would enhance our team",
        THREE_NAMES " would make the basis of a successful team",
    };
    return remark_on(people, TEXTS);
}

WORD remark_on_valued(const PEOPLE &people)
{
    constexpr int NEW_HERE = 30;
    static constexpr REMARK TEXTS[MOST_NAMED] = {
        NAME " is an invaluable member of the team",
        TWO_NAMES " are valuable members of the squad",
        THREE_NAMES " are valuable members of the squad",
    };
    if (people.size() == 1 && game_date.days_between(people[0]->club_joined) < NEW_HERE)
        return phrase(NAME " will achieve great things at the club", full(PERSON(people[0])));
    return remark_on(people, TEXTS);
}

WORD remark_on_unwanted(const PEOPLE &people, const SQUAD_WORRIES &worries)
{
#define NO_MEMBER NAME " shouldn't be a member of our squad"
#define NOT_IN_OUR_COLOURS TWO_NAMES " don't deserve to wear the club colours"
#define NOT_AT_THE_CLUB THREE_NAMES " don't deserve to be at the club"
#define DRAIN                                                                                                                    \
    ", considering the drain that your oversized squad is placing on the club these players should be released immediately"
    static constexpr REMARK PLAIN[MOST_NAMED] = {NO_MEMBER, NOT_IN_OUR_COLOURS, NOT_AT_THE_CLUB};
    static constexpr REMARK IN_A_COSTLY_SQUAD[MOST_NAMED] = {
        NO_MEMBER ", considering the drain that your large squad is placing on club resources we feel that he should be "
                  "released as soon as possible",
        NOT_IN_OUR_COLOURS DRAIN,
        NOT_AT_THE_CLUB DRAIN,
    };
    static constexpr REMARK IN_A_SMALL_SQUAD[MOST_NAMED] = {
        NO_MEMBER ", however considering how few players are currently in the squad we can understand your reluctance to "
                  "release him",
        NOT_IN_OUR_COLOURS ", however considering the shortage of players at the club we can understand your retaining their "
                           "services",
        NOT_AT_THE_CLUB ", however considering how few players are in the squad it isn't feasible to release them",
    };
    if (worries.large) return remark_on(people, IN_A_COSTLY_SQUAD);
    return remark_on(people, worries.small ? IN_A_SMALL_SQUAD : PLAIN);
}

WORD join_remarks(const std::vector<WORD> &remarks, const SQUAD_WORRIES &worries, bool names_unwanted)
{
#define BELIEVE_ONE "The board believe that " ON_ONE "."
#define BELIEVE_TWO "The board believe " ON_ONE ", it is also considered that " ON_ANOTHER "."
    static constexpr REMARK PLAIN[] = {
        "",
        BELIEVE_ONE,
        BELIEVE_TWO,
        "The board believe " ON_ONE " and " ON_ANOTHER ", it is also considered that " ON_A_THIRD ".",
    };
    static constexpr REMARK ON_A_LARGE_SQUAD[] = {
        "The board is concerned about a club of our stature supporting such a large squad.",
        BELIEVE_ONE "\n\nWe feel that the club cannot sustain such a large squad of players and the dead-wood should be removed "
                    "from the squad list.",
        BELIEVE_TWO "\n\nThere also are concerns about a club of our stature supporting such a large squad.",
    };
#define MORE_DEPTH " feels that the club requires a greater squad depth to achieve success."
    static constexpr REMARK ON_A_SMALL_SQUAD[] = {
        "The board" MORE_DEPTH,
        BELIEVE_ONE "\n\nWe feel that the club requires a greater squad depth to achieve success.",
        BELIEVE_TWO "\n\nWe feel that the club requires a greater squad depth to achieve success.",
    };
    const REMARK *texts = PLAIN;
    if (!names_unwanted && worries.large) texts = ON_A_LARGE_SQUAD;
    else if (!names_unwanted && worries.small && !worries.costly) texts = ON_A_SMALL_SQUAD;
    return make_phrase(texts[remarks.size()].english, {remarks.begin(), remarks.end()});
}

// ---- What it expects of a season

#define EXPECT "The " CLUB_NAME " directors expect "

struct AIM {
    int league, cups; ///< EXPECTATION bits of which one must be set; cups 0: whatever they say
    ROW_TEXT<WORD, int> text;
};

/// The first that fits. In some, a number tells Europe from the rest of the world, or a division with promotion from the best.
constexpr AIM AIMS[] = {
    {EXPECT_EUROPEAN_PLACE, EXPECT_CONTINENTAL_GLORY,
     EXPECT "success in [Europe|Continental competition] and an excellent league position at the end of the season."},
    {EXPECT_EUROPEAN_PLACE, HOPE_FOR_SOME_OF_EUROPE, EXPECT "success both domestically and [in Europe|on the Continent]."},
    {EXPECT_EUROPEAN_PLACE, 0, EXPECT "[European|Continental] qualification."},
    {EXPECT_TITLE, EXPECT_CONTINENTAL_GLORY | HOPE_FOR_SOME_OF_EUROPE, EXPECT "great success in every area this season."},
    {EXPECT_TITLE, 0, EXPECT "the club to mount a serious [promotion|Championship] challenge this season."},
    {EXPECT_PROMOTION, EXPECT_CONTINENTAL_GLORY,
     EXPECT "the team to achieve promotion and achieve European success this season."},
    {EXPECT_PROMOTION, HOPE_FOR_SOME_OF_EUROPE,
     EXPECT "the team to achieve promotion and enjoy a successful cup run this season."},
    {EXPECT_PROMOTION, 0, EXPECT "the team to achieve promotion this season."},
    {EXPECT_PLAYOFF_PLACE, EXPECT_CONTINENTAL_GLORY,
     EXPECT "the club to reach the playoffs and achieve European success this season."},
    {EXPECT_PLAYOFF_PLACE, HOPE_FOR_SOME_OF_EUROPE,
     EXPECT "the club to reach the playoffs and enjoy a successful cup run this season."},
    {EXPECT_PLAYOFF_PLACE, 0, EXPECT "the club to reach the playoffs this season."},
    {EXPECT_TOP_HALF, EXPECT_CONTINENTAL_GLORY,
     EXPECT "the club to achieve European success and attain a respectable league position this season."},
    {EXPECT_TOP_HALF, HOPE_FOR_SOME_OF_EUROPE,
     EXPECT "the club to achieve cup success and attain a respectable league position this season."},
    {EXPECT_TOP_HALF, 0, EXPECT "the club to attain a respectable league position this season."},
    {EXPECT_TO_STAY_UP, EXPECT_CONTINENTAL_GLORY,
     EXPECT "the club to achieve European success and stay clear of relegation this season."},
    {EXPECT_TO_STAY_UP, HOPE_FOR_SOME_OF_EUROPE,
     EXPECT "the club to achieve cup success and stay clear of relegation this season."},
    {EXPECT_TO_STAY_UP, 0, EXPECT "the club to stay clear of relegation this season."},
    {EXPECT_RELEGATION_FIGHT, EXPECT_CONTINENTAL_GLORY,
     EXPECT "the club to achieve European success and battle bravely against relegation this season."},
    {EXPECT_RELEGATION_FIGHT, HOPE_FOR_SOME_OF_EUROPE,
     EXPECT "the club to achieve cup success and battle bravely against relegation this season."},
    {EXPECT_RELEGATION_FIGHT, 0, EXPECT "the club to battle bravely against relegation this season."},
};

} // namespace

WORD association_of(const CLUB *side)
{
    constexpr int FORM = 9;
    return {format_nationality_adjective(side->nation, FORM), NO_GRAMMAR_CODE, LINK_CLUB, side->id};
}

void BOARD_MOOD::slots(SLOTS &slot)
{
    slot(days, confidence, pressure);
    slot.limited(security, 0, SECURITY_BANDS - 1);
    slot.limited(trend, 0, TRENDS_TOLD_APART - 1);
    slot.limited(finances, FINANCES_BROKE, FINANCES_RICH);
    slot.limited(run.kind, WINNING_RUN, NO_RUN);
    slot(run.length);
}

BOARD_MOOD mood_of_board(const CLUB *club, int days)
{
    const CLUB_JOB_RECORD &record = manager_manager->get_job_record(club);
    return {.days = days,
            .confidence = record.board_confidence,
            .pressure = record.pressure_tally,
            .security = manager_manager->job_security_band(club),
            .trend = std::min(manager_manager->results_trend_band(club), TRENDS_TOLD_APART - 1),
            .finances = finance->get_club_financial_state(club),
            .run = manager_manager->current_run_category(club)};
}

WORD describe_confidence(const CLUB *club, const BOARD_MOOD &mood)
{
    constexpr int SECOND_MONTH = 30, THIRD_MONTH = 60;
    if (is_national_team(club)) return add_paragraph(describe_association(club, mood.confidence), describe_supporters(mood));

    const size_t state = size_t(mood.finances - FINANCES_BROKE);
    std::string_view cell = LATER_ON[state][mood.trend][mood.security];
    if (mood.days < SECOND_MONTH) cell = FIRST_MONTH[state];
    else if (mood.days < THIRD_MONTH) cell = EARLY_DAYS[state][mood.security];
    const std::string_view opening = mood.finances == FINANCES_RICH ? DESPITE_HEALTH : DESPITE_SECURITY;
    const WORD text = spell_out(choose_for_run(cell, mood.run.kind), opening, club, mood.run.length);
    return mood.days < THIRD_MONTH ? text : add_paragraph(text, describe_supporters(mood));
}

WORD board_confidence_text(const CLUB *club, int days) { return describe_confidence(club, mood_of_board(club, days)); }

WORD board_staff_text(const CLUB *club)
{
    if (is_national_team(club) || !club->chairman || !club->chairman->non_player) return {};
    const OPINIONS opinions = form_opinions(club);
    const SQUAD_WORRIES worries = judge_squad_size(club);
    std::vector<WORD> remarks{remark_on_wanted(opinions.wanted), remark_on_valued(opinions.valued),
                              remark_on_unwanted(opinions.unwanted, worries)};
    std::erase_if(remarks, [](const WORD &remark) { return remark.text.empty(); });
    return join_remarks(remarks, worries, !opinions.unwanted.empty());
}

WORD board_expectation_text(const CLUB *club, int expectation)
{
    const AIM *aim = std::ranges::find_if(
        AIMS, [=](const AIM &row) { return (expectation & row.league) && (!row.cups || (expectation & row.cups)); });
    if (aim == std::end(AIMS)) return phrase(EXPECT "you to improve the club's squad during this season.", full(club));

    const COMP *comp = get_comp(club->current_division);
    const LEAGUE *division = comp ? comp->get_table(-1) : nullptr;
    const bool outside_europe = club->nation && club->nation->continent && club->nation->continent != key::EUROPE;
    const bool is_the_best = !division || !division->has_promotion();
    const bool second_wording = aim->league == EXPECT_TITLE ? is_the_best : outside_europe;
    return make_phrase(aim->text.english, {full(club), second_wording});
}
