// Constants that many screens share: fonts, colours, building ids, queue types, reminder keys, draw orders, jump codes.
#pragma once

#include <string_view>

#include "base/Colour.h"

namespace qv::gameSys {

inline constexpr std::string_view fontName_Hei = "res/public/font/Hei.ttf";
inline constexpr std::string_view fontName_FZHuPo = "res/public/font/FZHuPo-M04S.TTF";
inline constexpr int fontSize12 = 12;
inline constexpr int fontSize14 = 14;
inline constexpr int fontSize16 = 16;
inline constexpr int fontSize18 = 18;
inline constexpr int fontSize20 = 20;
inline constexpr int fontSize22 = 22;
inline constexpr int fontSize24 = 24;
inline constexpr int fontSize30 = 30;
inline constexpr int fontSize36 = 36;
inline constexpr int kerning_3 = -3;

// The purest colours glare on a screen: these are the game's tones for them, also where data names the pure ones.
inline constexpr Colour redColor{255, 106, 82};
inline constexpr Colour yellowColor{255, 214, 90};
inline constexpr Colour greenColor{124, 232, 106};
inline constexpr Colour blueColor{98, 218, 255};
inline constexpr Colour magentaColor{224, 140, 255};

inline constexpr Colour redYellowColor{255, 150, 0};
inline constexpr Colour darkColor{231, 198, 127};
inline constexpr Colour darkColor2{95, 52, 13};
inline constexpr Colour blueColor2{0, 170, 156};
inline constexpr Colour green1Color{0, 147, 22};
inline constexpr Colour red1Color{120, 40, 0};
inline constexpr Colour blackColor{0, 0, 0};
inline constexpr Colour whiteColor{255, 255, 255};
inline constexpr Colour WhiteColor3{255, 255, 230};
inline constexpr Colour purpleColor{242, 0, 244};
inline constexpr Colour darkgreyColor{100, 0, 0};
inline constexpr Colour yellowColor2{253, 198, 91};
inline constexpr Colour blackColor2{94, 36, 18};
inline constexpr Colour WhiteColor = whiteColor;
inline constexpr Colour grayColor{179, 179, 179};
inline constexpr int offset = -10;  // added to both sides of a panel's size to inset its content

inline constexpr int kLongestName = 8;  // of a lord, in characters

inline constexpr int kCtrl_Pop = 1;
inline constexpr int kCtrl_Page = 2;

inline constexpr int kRACE_HUMAN = 1;
inline constexpr int kRACE_NODIE = 2;  // the undead
inline constexpr int kRACE_NEUTRAL = 9;
inline constexpr int kTEAM_TYPE_HOME = 1;
inline constexpr int kTEAM_TYPE_ARENA = 2;
inline constexpr int KResultFailed = 0;
inline constexpr int KResultSuccess = 1;

// Buildings of the home city are numbers, its other entry points texts; the two never compare equal.
inline constexpr int kBUILD_ID_BINGYING = 1;             // barracks
inline constexpr int kBUILD_ID_CHENGBAO = 2;             // castle
inline constexpr int kBUILD_ID_CHENGQIANG = 3;           // wall
inline constexpr int kBUILD_ID_FENJIEWU = 5;             // where things and heroes are taken apart
inline constexpr int kBUILD_ID_JITAN = 6;                // altar
inline constexpr int kBUILD_ID_JINGJICHANG = 7;          // arena
inline constexpr int kBUILD_ID_KEJITA = 8;               // science tower
inline constexpr int kBUILD_ID_TIEJIANGPU = 9;           // smithy
inline constexpr int kBUILD_ID_NEIZHENGTING = 10;        // council hall
inline constexpr int kBUILD_ID_YILIAOSUO = 11;           // infirmary
inline constexpr int kBUILD_ID_CANGKU = 12;              // storehouse
inline constexpr int kBUILD_ID_HEISHI = 18;              // black market
inline constexpr int kBUILD_ID_TUSHUGUAN = 19;           // library
inline constexpr std::string_view kBUILD_ID_RES = "20";  // the fields outside the walls
inline constexpr std::string_view kBUILD_ID_WORLD = "21";
inline constexpr std::string_view kBUILD_ID_UNION = "22";
inline constexpr std::string_view kBUILD_ID_TASK_LIST = "23";
inline constexpr std::string_view kBUILD_ID_LOGIN_AWARD = "24";
inline constexpr std::string_view kBUILD_ID_GAME_ACTIVITY = "25";
inline constexpr std::string_view kBUILD_ID_TEXT = "26";
inline constexpr std::string_view kBUILD_ID_LUCKY = "27";
inline constexpr std::string_view kBUILD_ID_FIND_BOX = "28";

// Where a jump into the city leads: to a building, to what can be built, into the library.
inline constexpr int kCITY_BUILDING = 1, kCITY_BUILD = 2, kCITY_LIBRARY = 3;

// Queue types are the keys of the queue table; the second names are the player's fields with the number of places.
inline constexpr std::string_view kBUILD_QUEUE_TYPE1 = "1";  // building
inline constexpr std::string_view kBUILD_QUEUE_TYPE2 = "2";  // recruiting soldiers
inline constexpr std::string_view kBUILD_QUEUE_TYPE3 = "3";  // forging
inline constexpr std::string_view kBUILD_QUEUE_TYPE4 = "4";  // research
inline constexpr std::string_view kBUILD_QUEUE_TYPE7 = "7";  // healing soldiers
inline constexpr std::string_view kBUILD_QUEUE_TYPE1_NUM = "queue_num_1";
inline constexpr std::string_view kBUILD_QUEUE_TYPE2_NUM = "queue_num_2";
inline constexpr std::string_view kBUILD_QUEUE_TYPE3_NUM = "queue_num_3";
inline constexpr std::string_view kBUILD_QUEUE_TYPE4_NUM = "queue_num_4";
inline constexpr std::string_view kBUILD_QUEUE_TYPE7_NUM = "queue_num_7";

inline constexpr int EMAIL_BUTTON_TYPE0 = 0;
inline constexpr int EMAIL_BUTTON_TYPE1 = 1;
inline constexpr int EMAIL_BUTTON_TYPE2 = 2;
inline constexpr int EMAIL_BUTTON_TYPE3 = 3;

// Keys of the reminder maps. Heroes and equipment have maps of their own, hence the repeated values.
inline constexpr std::string_view kREDDOT_MESSAGE = "message";
inline constexpr std::string_view kREDDOT_HEROLIST = "hero";
inline constexpr std::string_view kREDDOT_LINEUP = "game_team";
inline constexpr std::string_view kREDDOT_MESSAGE_SYSTEM = "message_1";
inline constexpr std::string_view kREDDOT_MESSAGE_REPORT = "message_2";
inline constexpr std::string_view kREDDOT_MESSAGE_LETTER = "message_3";
inline constexpr std::string_view kREDDOT_FindBOX = "duobao";
inline constexpr std::string_view kREDDOT_TASK_DAY = "task_day";
inline constexpr std::string_view kREDDOT_TASK_MAIN = "task_main";
inline constexpr std::string_view kREDDOT_ACTIVITY = "activity";
inline constexpr std::string_view kREDDOT_USE_PLUS = "use_plus";
inline constexpr std::string_view kREDDOT_BAG = "bag";
inline constexpr std::string_view kREDDOT_BGA_HERO = "bag_hero";
inline constexpr std::string_view kREDDOT_BOX = "bag_box";
inline constexpr std::string_view kREDDOT_BAG_EQUIP = "bag_equip";
inline constexpr std::string_view kREDDOT_LUCKY_DRAW = "luopan";
inline constexpr std::string_view kREDDOT_EXAM = "exam";
inline constexpr std::string_view kREDDOT_UNION_WAR = "guild";
inline constexpr std::string_view kREDDOT_UNION_BOSS = "guild_boss";
inline constexpr std::string_view kREDDOT_UNION_SLOGAN = "guild_slogan";
inline constexpr std::string_view kREDDOT_UNION_APPLY = "guild_apply";
inline constexpr std::string_view kREDDOT_WALL_HERO = "wall_hero";
inline constexpr std::string_view kREDDOT_WALL_HELP = "wall_help";
inline constexpr std::string_view kREDDOT_RECRUIT_HERO = "recuit";
inline constexpr std::string_view kREDDOT_HOSPITAL = "army_cure";
inline constexpr std::string_view kREDDOT_PARLIAMENT = "parliament";
inline constexpr std::string_view kREDDOT_BLACK_MARKET = "black_market";
inline constexpr std::string_view kREDDOT_HERO_EQUIP = "equip";
inline constexpr std::string_view kREDDOT_HERO_LEVELUP = "level_up";
inline constexpr std::string_view kREDDOT_HERO_STARTUP = "star_up";
inline constexpr std::string_view kREDDOT_HERO_QUALITY = "qty_num";
inline constexpr std::string_view kREDDOT_EQUIP_LEVELUP = "level_up";
inline constexpr std::string_view kREDDOT_EQUIP_STARTUP = "star_up";
inline constexpr std::string_view kREDDOT_EQUIP_STONEUP = "stone_up";
inline constexpr std::string_view kREDDOT_SENIOR_EQUIP = "master";
inline constexpr std::string_view kREDDOT_AWARD_VIP = "award_vip";

// Draw orders above the stack's screens, lowest first.
inline constexpr int kUI_ZORDER_NOTIFICARION_11111 = 11111;
inline constexpr int kUI_ZORDER_AWARD_22222 = 22222;
inline constexpr int kUI_ZORDER_GUIDE_44444 = 44444;
inline constexpr int kUI_ZORDER_ALERT_55555 = 55555;
inline constexpr int kUI_ZORDER_TIPS_66666 = 66666;
inline constexpr int kUI_ZORDER_LOADING_88888 = 88888;
inline constexpr int kUI_ZORDER_INPUT_99990 = 99990;

inline constexpr int STAGE_TYPE_DEFAULT = 0;
inline constexpr int STAGE_TYPE_NORMAL = 1;
inline constexpr int STAGE_TYPE_COPY = 2;
inline constexpr int STAGE_NORMAL_LIST = 3;
inline constexpr int STAGE_TYPE_GUIDE_NORMAL = 4;
inline constexpr int STAGE_TYPE_GUIDE_COPY = 5;
inline constexpr int STAGE_TYPE_GUIDE = 99;
inline constexpr int kFIGHT_ARENA = 4, kFIGHT_MAP = 6;  // of battles that are about no stage

// Where an action of the server can lead.
inline constexpr int kJump_Action_1 = 1;      // shop
inline constexpr int kJump_Action_10 = 10;    // recharge
inline constexpr int kJump_Action_19 = 19;    // the platform's user centre
inline constexpr int kJump_Action_20 = 20;    // home city
inline constexpr int kJump_Action_40 = 40;    // normal stages, at `stage_id`
inline constexpr int kJump_Action_41 = 41;    // elite stages, at `stage_id`
inline constexpr int kJump_Action_63 = 63;    // splitting and rebirth
inline constexpr int kJump_Action_70 = 70;    // hero functions, training tab
inline constexpr int kJump_Action_71 = 71;    // quality tab of an open hero
inline constexpr int kJump_Action_81 = 81;    // guild science
inline constexpr int kJump_Action_83 = 83;    // a guild war
inline constexpr int kJump_Action_91 = 91;    // building `build_id` of the city
inline constexpr int kJump_Action_92 = 92;    // research `tree_id` of map `type`
inline constexpr int kJump_Action_93 = 93;    // troop recruitment, with its queue if `queue_status` is 1
inline constexpr int kJump_Action_94 = 94;    // building list of the city
inline constexpr int kJump_Action_95 = 95;    // research queue of map `type`
inline constexpr int kJump_Action_96 = 96;    // blacksmith, with its queue if `queue_status` is 1
inline constexpr int kJump_Action_97 = 97;    // resource plot `pos`
inline constexpr int kJump_Action_99 = 99;    // world map at `x`, `y`
inline constexpr int kJump_Action_101 = 101;  // setting up a march
inline constexpr int kJump_Action_102 = 102;  // recruit queue
inline constexpr int kJump_Action_103 = 103;  // forge queue
inline constexpr int kJump_Action_104 = 104;  // research queue
inline constexpr int kJump_Action_106 = 106;  // guild
inline constexpr int kJump_Action_107 = 107;  // lucky draw
inline constexpr int kJump_Action_201 = 201;  // awards shared in the chat
inline constexpr int kJump_Action_203 = 203;  // a shared report
inline constexpr int kJump_Action_205 = 205;  // tip card of a linked item
inline constexpr int kJump_Action_207 = 207;  // guild wars
inline constexpr int kJump_Action_500 = 500;  // this and the rest: the task engine leads to `target`
inline constexpr int kJump_Action_600 = 600;
inline constexpr int kJump_Action_601 = 601;
inline constexpr int kJump_Action_602 = 602;
inline constexpr int kJump_Action_700 = 700;
inline constexpr int kJump_Action_800 = 800;

}  // namespace qv::gameSys
