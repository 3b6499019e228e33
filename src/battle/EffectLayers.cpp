// What the great attacks draw: a row for each sprite or group of equal ones. EffectTable.h explains the columns.
#include "battle/EffectTable.h"

namespace qv::fight {

// Holds the whole drawing script of the great attacks as one block of text, so the effects are
// data and not code. The text is a bar-separated table with a heading row, and the rows that share
// an id make up one attack. Within an attack, rows work together through their letters: a row can
// sit on another, start at its hit or its end, or last as long as it does. Rows stand in rising id
// order, and each letter that a row refers to belongs to a row higher up under the same id, so
// keep both orders when adding or moving rows.
const std::string_view kFxLayers = R"(
id   | l | g | on   | file                 | play      | position         | to          | anchor     | scale    | turn  | depth       | start    | delay | steps
1010 | a | I | H    | 1010/ani_zj_gj       | once      | .5 .5 0 0        |             | .1 .5      | 1.5      |       |             | 0        | 1     | min 5
1020 | a | T | T    | 1020/ani_dgs_hj      | loop      | A 0 0            | .5 .5 0 0   | .5 .5      | 1x^1     | aim   | z mid       | 0        | 1     | show fly 2450 del
1020 | b | T | T    | bd/ani_xmlq_bd       | once      | .5 .5 0 0        |             | .5 .5      | 1.2      |       | z 0         | hit(a)   | 1     |
1030 | a | I | H    | 1030/ani_tc_gj       | once      | 1 .5 0 0         |             | .25 .5     | 1.8x1    |       |             | 0        | 1     |
1030 | b | I | H    | bd/ani_xmlq_bd       | once      | 1 .5 200 -10     |             | .5 .5      | 1        |       |             | 2        | 1     |
1040 | a | T | P    | 1040/lxhy_gj         | loop      | fall 300         | 0 0 0 0     | .7667 .5   | 2x1.5    | slant | tofoot      | 0        | .5    | show fly 3500 out 1 del
1040 | b | T | P    | 1040/lxhy_sj         | once      | 0 0 0 0          |             | .5 .2      | 1.8      |       | selffoot    | hit(a)   | 1     |
1050 | a | I | H    | 1050/ani_szz_gj      | once      | .5 .5 110 0      |             | .5 .5      | 1.5      |       |             | 0        | 1     |
1060 | a | T | P    | 1060/ani_luolei      | once      | 0 -.5 0 0        |             | .5 0       | 2.2      |       | own         | 0        | 1     |
1070 | a | I | H    | 1070/ani_shf_gj      | once      | .5 .5 0 0        |             | .45 .4     | 1.5      |       |             | 0        | 1     |
1080 | a | T | T    | 1080/ani_jsss_gj     | loop      | A 0 0            | .5 .5 0 0   | .5 .5      | 1.5      | aim   | z 0         | 0        | 1     | show fly 2450 del
1080 | b | T | T    | bd/ani_xmlq_bd       | once      | .5 .5 0 0        |             | .5 .5      | 1.5      |       | z 0         | hit(a)   | 1     |
1090 | a | I | H    | 1090/ani_xgz_gj      | once      | .5 .5 0 0        |             | .2 .5      | 1.5      |       |             | 0        | 1     | min 5
1100 | a | T | T    | 1100/klss_gj.png     | img       | A 0 0            | .5 .5 0 0   | .5 .5      | 1.5      | aim   | z mid       | 0        |       | show fly 2450 del
1100 | b | T | T    | bd/ani_klss_bd       | once      | .5 .5 0 0        |             | .5 .5      | 1.5      |       | z 0         | hit(a)   | 1     |
1110 | a | I | H    | 1110/ani_klqb_gj     | once      | .5 .5 80 0       |             | .5 .5      | 1        |       |             | 0        | 1     |
1110 | b | I | H    | bd/ani_klss_bd       | once      | .5 .5 180 0      |             | .5 .5      | 1.5      |       |             | 2        | 1     |
1120 | a | T | C    | 1120/ani_yh_gj       | once      | 0 0 0 0          | 0 0 0 0     | .7 .5      | 1        | aim   | tofoot      | 0        | 1     | fly 1750 del
1120 | b | T | P    | bd/ani_klss_bd       | once      | 0 0 0 0          |             | .5 .5      | 1.5      |       | foot        | hit(a)   | 1     |
2010 | a | I | H    | 2010/ani_hjsw_dg     | once      | 0 .5 65 0        |             | .5 .5      | 1.2x1    |       |             | 0        | 1     |
2010 | b | I | H    | bd/ani_xmlq_bd       | once      | 0 .5 150 -10     |             | .5 .5      | 1        |       |             | 2        | 1     |
2020 | a | T | T    | 2020/hwcg_gj.png     | img       | A 0 0; A 0 35; A 0 -30 | .5 .5 50 0; .5 .5 -5 35; .5 .5 -35 -30 | .5 .5 | .8 | aim | z 0 | 0; .5; .75 |  | show fly 1750 del
2020 | b | T | T    | bd/ani_klss_bd       | once      | .5 .5 50 0; .5 .5 -5 35; .5 .5 -35 -30 |  | .5 .5 | 1.5 |      | z 0         | hit(a)   | 1     |
2030 | a | I | H    | 2030/ani_txqb_c      | once      | .5 .5 -40 -15; .5 .5 -60 15; .5 .5 -40 0 |  | 0 .5 | 1 |       |             | 0; 1; 2  | 1     |
2030 | b | I | H    | bd/ani_txqb_bd       | once      | .5 .5 160 -15; .5 .5 160 15; .5 .5 160 0 |  | 0 .5 | 1 |       |             | 2; 3; 4  | 1     |
2030 | c | I | H    | 2030/ani_txqb_gj     | once      | .5 .5 0 0        |             | 0 .5       | 1.2      |       |             | 5        | 1     |
2040 | a | T | P    | 1040/lxhy_gj         | loop      | fall 300         | 0 0 50 30; 0 0 0 -30; 0 0 -50 60 | .7667 .5 | 2x1.5 | slant | tofoot | 0; 1; 2 | .5 | show fly 3500 out 5 del
2040 | b | T | P    | 1040/lxhy_sj         | once      | 0 0 50 0; 0 0 0 -60; 0 0 -50 30 |  | .5 .2  | 1.5      |       | selffoot 30 | hit(a)   | 1     |
2050 | a | I | H    | 2050/ani_jds_dg      | once      | .5 .5 50 10      |             | .5 .5      | 1        |       |             | 0        | 1     |
2050 | b | I | H    | 2050/ani_jds_db      | once      | .5 .5 50 -40     |             | .5 0       | 1        |       |             | 5        | 1     |
2050 | c | I | H    | bd/ani_xmlq_bd       | once      | .5 .5 60 -15     |             | .5 .5      | .75      |       | z -1        | 6        | 1     |
2060 | a | I | H    | 2060/ani_hqs_gj      | once      | .5 .5 100 0      |             | .5 .5      | 1        |       |             | 0        | 1.2   |
2070 | a | I | H    | 2070/ani_xmlq_gj     | once      | .5 .5 70 0       |             | .5 .5      | 1        | -5    |             | 0        | 1     |
2070 | b | I | H    | bd/ani_xmlq_bd       | once      | .5 .5 170 0      |             | .5 .5      | 1        |       |             | 2        | 1     |
2080 | h | T | P    |                      | node      | 0 0 0 0          |             | .5 .5      | 1.5      |       | own         | 0        |       | with all
2080 | a | T | h    | 2080/ani_dfs_gj      | once      | .5 .3333 -70 -5; .5 .3333 10 -5; .5 .3333 90 -5 |  | .5 0 | .7; .85; 1 |  | z 0 | 0; 1.2; 2.4 | 1 |
2090 | a | I | H    | 2090/ani_zszj        | once      | .5 .5 0 0        |             | .2 .28     | 2        |       | z 2         | 0        | 1     |
2090 | b | I | H    | bd/ani_xmlq_bd       | once      | .5 .5 170 0      |             | .5 .5      | 1        |       |             | 3        | 1     |
2100 | a | T | K3   | 2100/ani_zmyjs       | once      | .5 .5 ~50 0      |             | .5 .5      | 2        | aim   | z 0         | 0        | 1     |
2100 | b | T | T    | 2100/ani_zmyjx       | loop      | A 0 0            | .5 .5 0 0   | .5 .5      | 1.5      | aim   | z mid       | 5        | 1     | show fly 2450 del
2100 | c | T | T    | bd/ani_xmlq_bd       | once      | .5 .5 0 0        |             | .5 .5      | 1.5      |       | z 0         | hit(b)   | 1     |
2110 | a | I | H    | 2110/ani_dqjz        | once      | .5 .5 70 0       |             | .5 .5      | 1        |       |             | 0        | 1     |
2110 | b | I | H    | bd/ani_xmlq_bd       | once      | .5 .5 170 0      |             | .5 .5      | 1        |       |             | 2        | 1     |
2120 | a | T | T    | 2120/ani_gys         | once      | .5 .5 0 0        |             | .5 .5      | 1.5      |       | z foot      | 0        | 2     |
2130 | a | I | H    | 2130/ani_sxz         | once      | .5 .5 0 0        |             | .5 .5      | 1        |       |             | 0        | 1     |
2140 | a | T | K1   | 2140/ani_kjzss       | once      | .5 .5 ~50 0      |             | .5 .5      | 1.8      | aim   | z 2         | 0        | 1     |
2140 | b | T | T    | 2140/ani_kjzsx       | loop      | A 0 10           | .5 .5 0 0   | .5 .5      | 1.6      | aim   | z mid       | 2        | 1     | show fly 2450 del
2140 | c | T | T    | bd/ani_klss_bd       | once      | .5 .5 0 0        |             | .5 .5      | 1.5      |       | z 0         | hit(b)   | 1     |
2150 | a | I | H    | 2150/ani_swcj_gj     | once      | .5 .5 50 0       |             | .5 .5      | 1        |       |             | 0        | 1     |
2150 | b | I | H    | 2150/ani_swcj_s      | once      | .5 .5 110 0      |             | .5 .5      | 1        |       |             | 2        | 1     |
2150 | c | I | H    | 2150/ani_swcj_bao    | once      | .5 .5 100 0      |             | .5 .5      | 1        |       | z -1        | 3        | 1     |
2160 | a | T | P    | 2160/hamb_mb.png     | img       | up 300           | 0 0 0 0     | .5 .2667   | 1.5      |       | foot        | 0        |       | show fly 3500 3 out 3 del
2160 | b | T | a    | 2160/ani_hamb_x      | loop      | .5 0 0 20        |             | .5 0       | 1        |       | z 0         | 0        | 1     | until hit(a) out 3
2160 | c | T | P    | 2160/hamb_dl.png     | img       | 0 0 0 0          |             | .5 .5      | 2.5      |       | top         | hit(a)   |       | show out 3 del
2160 | d | T | P    | 2160/ani_hamb_y      | once      | 0 0 0 0          |             | .4 .25     | 2        |       | self        | hit(a)   | 1     |
2170 | a | I | H    | 2170/ani_rzzs_gj     | once      | .5 .5 0 0        |             | .2 .5      | 1.2      |       |             | 0        | 1     |
2180 | a | T | C    | 2180/lrss_gj_0.png   | img       | 0 0 0 0          | 0 0 0 0     | .5 .5      | 3x1.5    | aim   | bottom      | 0        |       | show fly 2450 del
2180 | b | T | a    | 2180/ani_lrss_xg     | loop      | .5 .5 0 0        |             | .5 .5      | 1/a      |       | z 0         | 0        | 1     | with a
2180 | c | T | P    | bd/ani_klss_bd       | once      | 0 0 0 0          |             | .5 .5      | 2        |       | foot        | hit(a)   | 1     |
2190 | a | I | H    | 2190/ani_shqs_gj     | once      | .5 .5 -30 0      |             | 0 .5       | 1        |       |             | 0        | 1     |
2190 | b | I | H    | bd/ani_klss_bd       | once      | 1 .5 60 0        |             | .5 .5      | 1.5      |       |             | 2        | 1     |
2200 | a | T | T    | 1120/ani_yh_gj       | loop      | A 0 0; A 0 35; A 0 -30 | .5 .5 50 0; .5 .5 -5 35; .5 .5 -35 -30 | .7 .5 | .8 | aim | z 0 | 0; .5; .75 | 1 | show fly 1750 del
2200 | b | T | T    | bd/ani_klss_bd       | once      | .5 .5 50 0; .5 .5 -5 35; .5 .5 -35 -30 |  | .5 .5 | 1.5 |      | z 0         | hit(a)   | 1     |
2210 | a | I | H    | 2210/ani_klfs_kx     | once      | .5 .5 0 0        |             | .45 .4     | 1.5      |       |             | 0        | 1     |
2220 | a | T | T    | 2220/wlhq_dt_11.png  | img       | A 0 0            | .5 .5 0 0   | .5 .5      | 1.3      | aim   | z 0         | 2; 4; 6  |       | show fly 2450 out 2 del
2220 | b | T | a    | 2220/ani_wlhq_gj     | loop      | .5 .5 0 0        |             | .5 .5      | 1        |       | z 0         | 0        | 1     | with a
2220 | c | T | T    | bd/ani_klss_bd       | once      | .5 .5 0 0        |             | .5 .5      | 1.5      |       | z 0         | hit(a)   | 1     |
2230 | a | I | H    | 2230/ani_zzzy_gj     | once      | .5 .5 90 0; .5 .5 45 30; .5 .5 30 -30 |  | .5 .5 | 1; .8; .6 |  |            | 0        | 1     |
2230 | b | I | H    | bd/ani_klss_bd       | once      | .5 .5 160 0; .5 .5 115 30; .5 .5 100 -30 |  | .5 .5 | 1.5; 1.2; .9 |  |      | 3        | 1     |
2240 | h | T | P    |                      | node      | 0 0 0 0          |             | .5 .5      | m        |       | foot        | 0        |       | with all
2240 | a | T | h    | 2240/ani_wlws_gj     | once      | 0 0 0 0; .5 0 0 0; 1 0 0 0 |   | .5 0       | 1        |       | z 0         | 0; 2; 4  | 1     |
3010 | a | I | R    | 3010/ani_cqys_dr     | once      | 0 0 ~290 -60; 0 0 ~200 -90; 0 0 ~290 -30; 0 0 ~150 -90; 0 0 ~260 -20 |  | .5 0 | ~1x1 |  | self | 0; 1.5; 3; 4.5; 6 | .6 |
3010 | b | I | R    | 3010/ani_cqys_cc     | once      | 0 0 ~180 -50; 0 0 ~90 -80; 0 0 ~180 -20; 0 0 ~40 -80; 0 0 ~150 -10 |  | .5 0 | ~1x1 |  | self | 0; 1.5; 3; 4.5; 6 | .6 |
3010 | c | I | R    | 3010/ani_cqys_bz     | once      | 0 0 ~420+-50 -40; 0 0 ~330+-50 -70; 0 0 ~420+-50 -10; 0 0 ~280+-50 -70; 0 0 ~390+-50 -10 |  | .5 0 | ~1x1 |  | self | 1.2; 2.7; 4.2; 5.7; 7.2 | .6 |
3020 | a | I | H    | 3020/ani_mpb_y       | once      | .5 .5 50 0       |             | .5 .5      | 1        |       | z 100       | 0        | 1     |
3020 | b | I | H    | 3020/ani_mpb_bq      | once x3   | .5 .5 20 0       |             | .5 .5      | 1        |       |             | 0        | .6    |
3020 | c | I | H    | 3020/ani_mpb_pd      | once      | .5 .5 190 60; .5 .5 210 30; .5 .5 220 0; .5 .5 215 -30; .5 .5 210 -60 |  | .5 .5 | 1 | -20; -10; 0; 10; 20 |  | 0 | .6 |
3030 | a | I | H    | 3030/ani_qlqs_wq     | once      | .5 .5 0 0        |             | 0 .5       | 2        |       | z 99        | 0        | .8    |
3030 | b | I | H    | 3030/ani_qlqs_bd     | once      | .5 .5 50 0       |             | 0 .5       | 1.5      |       | z 100       | 1        | 1     |
3030 | c | I | H    | 3030/ani_qlqs_l      | once      | .5 .5 100 0      |             | .5 .5      | 1.5      |       | z 98        | 3        | 1     |
3030 | d | I | H    | 3030/ani_ylqs_gj     | once      | .5 .5 210 0; .5 .5 190 70; .5 .5 210 -70; .5 .5 250 0 |  | .5 .5 | 1.5 |  | z 96; z 95; z 94; z 93 | 5; 7; 9; 11 | 1 |
3040 | a | L | C    | 3040/ani_hyn_bp      | once      | 0 0 0 0          |             | .5 .5333   | 1        |       | foot        | 0        | 1     |
3040 | b | L | F    | 3040/ani_hyn_zct     | once      | 0 0 0 0          |             | .5 .12     | 1.5      |       | head        | 0        | 1     |
3040 | c | L | F    | 3040/ani_hyn_dct     | once      | 0 0 0 0          |             | .5 .0533   | 1.5      |       | head        | 2        | 1     |
3040 | d | L | F    | 3040/ani_hyn_ks      | once      | 0 0 0 0          |             | .5 .2      | 1        |       | head        | 1        | 1     |
3040 | e | L | F    | 3040/ani_hyn_xct     | once      | 0 0 0 0          |             | .5 .2133   | 1        |       | foot        | 1        | 1     |
3040 | f | L | C    | 3040/hyzn_dl.png     | img       | 0 0 0 -10        |             | .5 .5      | .6       |       | top         | 1        |       | show 8 out 2 del
3040 | g | T | P    | 3040/hyzn_dl.png     | img       | 0 0 0 0          |             | .5 .5      | 1        |       | top         | 1        |       | show 1 grow 2 1 6 out 4 del
3040 | i | T | P    | 3040/ani_hyn_dh      | once      | 0 0 -70 0; 0 0 70 0; 0 0 -45 -40; 0 0 45 -40; 0 0 -45 40; 0 0 45 40 |  | .5 .25 | .8 |  | self | 2 | 1 |
3040 | j | T | P    | 3040/ani_hyn_dh      | once      | 0 0 -150 0; 0 0 150 0; 0 0 -90 -80; 0 0 90 -80; 0 0 -90 80; 0 0 90 80 |  | .5 .25 | 1 |  | self | 3 | 1 |
3040 | k | T | P    | 3040/ani_hyn_dh      | once      | 0 0 -270 0; 0 0 270 0; 0 0 -170 -130; 0 0 170 -130; 0 0 -170 130; 0 0 170 130 |  | .5 .25 | 1.2 |  | self | 4 | 1 |
3050 | h | I | E    |                      | node      | 0 -.5 0 0        |             | .5 0       | ~2x2     |       | foot        | 0        |       | with all
3050 | a | I | h    | 3050/pszc_cz_07.png  | img       | .5 .5 -135 135   | .5 0 -135 50 | .5 0      | 1        | -90   | z 0         | 0        |       | in 2 put 90 5 del
3050 | b | I | h    | 3050/ani_pszc_gj     | once      | .5 0 0 -20       |             | .5 0       | 1.5      |       | z 0         | 3        | 1     |
3060 | a | T | P    | 3060/ani_ssjj_gong   | once      | air 230          |             | .704 .5217 | 2        | slant | bottom      | 0        | .6    |
3060 | b | T | P    | 3060/ssjj_jian.png   | img       | air 230          | 0 0 0 0     | .8393 .5   | .75      | slant | foot        | 3        |       | show fly 3500 out 3 del
3060 | c | T | b    | 3060/ani_ssjj_jh     | loop      | 0 0 185 40       |             | .725 .5    | 1        |       | z 0         | 0        | 1     | with b
3060 | d | T | P    | 4040/ani_mfdd_zl     | once      | 0 0 0 0          |             | .5 .4333   | 3        |       | top         | hit(b)   | 1     |
3060 | e | T | P    | 4040/ani_mfdd_s      | once      | 0 0 0 0          |             | .5 .5      | .8       |       | foot -5     | hit(b)   | 1     |
3070 | a | I | H    | 3070/ani_sqtl_gj     | once      | 0 .5 -100 0      |             | 0 .5       | 1        |       |             | 0        | .7    |
3070 | b | I | H    | 3070/ani_sqtl_z      | once      | 0 .5 310 0       |             | .5 .5      | 1.8      |       |             | 3.5      | 1     |
3080 | a | T | P    | 3080/ani_mfzs_hq     | loop      | up 300           | 0 0 0 -50; 0 0 60 30; 0 0 -50 20; 0 0 60 -30; 0 0 -40 -30; 0 0 0 40 | .5 .1235 | 1.2 |  | to | 0; 1; 2; 3; 4; 5 | 1 | show fly 3500 out 2 del
3080 | b | T | P    | 3080/ani_mfzs_dl     | once      | 0 0 0 -50; 0 0 60 30; 0 0 -50 20; 0 0 60 -30; 0 0 -40 -30; 0 0 0 40 |  | .5 .2727 | 1.5 |  | self | hit(a) | 1 |
3090 | a | I | H    | 3090/ani_hmz_zj      | once      | .5 .5 100 0      |             | .5 .5      | 1        |       |             | 0        | 1     |
3090 | b | I | H    | 3090/ani_hmz_jf      | once x3   | 0 0 80 -20; 0 0 130 70 |       | .5 0       | 1.3; 1.3x-1.3 |  |             | 0        | .6    |
3100 | a | I | K3   | 3100/ani_yxss_g      | once      | .5 .5 0 -40      |             | .5 0       | 1.5      |       | z 0         | 0        | 1     |
3100 | h | T | T    |                      | node      | .5 .5 0 0        |             | .5 .5      | 1.5      |       | z 0         | 0        |       | with all
3100 | b | T | h    | 3100/ani_yxss_j      | once      | .5 .5 0 0        |             | .5 .25     | 1        |       | z 0         | 0; 4     | 1     |
3110 | a | I | H    | 3110/ani_hmqs_gj     | once      | .5 .5 0 45       |             | 0 .5       | 1        | -20   |             | 0; 3; 6  | 1     |
3110 | b | I | H    | 3110/ani_hmqs_gj     | once      | .5 .5 0 0        |             | 0 .5       | 1        | 0     |             | 0; 3; 6  | 1     |
3110 | c | I | H    | 3110/ani_hmqs_gj     | once      | .5 .5 0 -45      |             | 0 .5       | 1        | 20    |             | 0; 3; 6  | 1     |
3120 | a | T | P    | 3120/bz.png          | img       | air 300          | 0 0 0 -50; 0 0 50 40; 0 0 -50 40; 0 0 70 -30; 0 0 -60 -35; 0 0 0 15 | 1 .5 | .8 | slant | tofoot | 0; 1; 2; 3; 4; 5 |  | show fly 3500 out 5 del
3120 | b | T | P    | 3120/bdl.png         | img       | 0 0 0 -30; 0 0 50 60; 0 0 -50 60; 0 0 70 -10; 0 0 -60 -15; 0 0 0 35 |  | .55 .43 | 1 |  | top | hit(a) |  | show 6 out 2 del
3120 | c | T | P    | 3120/ani_hbnf_bp     | once      | 0 0 20 -20; 0 0 70 70; 0 0 -30 70; 0 0 90 0; 0 0 -40 -5; 0 0 20 45 |  | .65 .4167 | 1.5 |  | selffoot -30 | hit(a) | 1 |
3130 | a | T | P    | 3130/ani_kds_ks      | once      | 0 0 0 0          |             | .5 .55     | 1.5      |       | foot        | 0; 3     | 1     |
3130 | b | T | P    | 3130/ani_kds_cc      | once      | 0 0 0 0          |             | .5 .2083   | 1.5      |       | foot        | 0; 3     | 1     |
3130 | c | T | P    | 3130/ani_kds_xzx     | once      | 0 0 0 0          |             | .5 .28     | 1.5      |       | foot        | 0; 4     | 1     |
3130 | d | T | P    | 3130/ani_kds_xzd     | once      | 0 0 0 45         |             | .5 .5      | 1.5      |       | foot        | 8        | 1     |
3140 | a | T | P    | 3140/ani_fnzn_j      | loop      | air 300          | 0 0 0 -50; 0 0 50 40; 0 0 -50 40; 0 0 70 -30; 0 0 -60 -35; 0 0 0 15 | .94 .5 | .65 | slant | to -5 | 0; 1; 2; 3; 4; 5 | 1 | show fly 3500 out 5 del
3140 | b | T | P    | 3140/tqgj_dl_10.png  | img       | 0 0 0 -50; 0 0 50 40; 0 0 -50 40; 0 0 70 -30; 0 0 -60 -35; 0 0 0 15 |  | .5333 .4571 | 1.2 |  | own | hit(a) |  | show stay
3140 | c | T | P    | 3140/ani_fnzn_dl     | once      | 0 0 0 -50; 0 0 50 40; 0 0 -50 40; 0 0 70 -30; 0 0 -60 -35; 0 0 0 15 |  | .48 .3 | 1.2 |  | own | hit(a) | 1 |
3150 | a | I | H    | 3150/ani_zysp_sf     | once      | .5 .5 30 5       |             | .5 .5      | 1        |       |             | 0        | 1     |
3150 | b | I | H    | 3150/ani_zysp_gj     | once      | .5 .5 150 15     |             | .5 .5      | 1        |       |             | 6        | 1     |
3160 | a | T | P    | 3160/ani_gzdg_dz     | once      | 0 0 0 0          |             | .5 .5      | 1.8      |       | top         | 0        | 1.2   |
3160 | b | T | P    | 3160/ani_gzdg_xt     | once      | 0 0 -50 -90; 0 0 50 -60 |      | .5 0       | 1.5      |       | foot        | 0; 1.5   | .8    |
3160 | c | T | P    | 3160/ani_gzdg_jh     | once      | 0 0 0 -50        |             | .5 0       | 1.4      |       | foot        | 0        | .8    |
3170 | a | I | K2   | 3170/ani_egzs_gj     | once      | .5 0 0 0         |             | 1 .19      | 1        |       | z foot      | 0; 4; 8  | .8    |
3170 | b | I | K2   | 3170/ani_egzs_gj     | once      | .5 0 0 0         |             | 1 .19      | -1x1     |       | z foot      | 0; 4; 8  | .8    |
3180 | a | T | P    | 3180/ani_cfss_y      | once      | 0 0 0 200        |             | .5 1       | 1.5      |       | top         | 0; 5     | .7    |
3180 | b | T | a    | 3180/ani_cfss_sx     | once hide | 0 0 125 55       |             | .5 1       | 1x1.35   |       | z 0         | 0        | 1     |
3180 | c | T | a    | 3180/ani_swsx_hy     | once hide | 0 0 125 110      |             | .5 1       | 1        |       | z 0         | 0        | .7    |
3190 | a | I | H    | 3190/ani_xxwq_qgx    | once      | .5 .5 0 0; .5 .5 30 -40; .5 .5 50 45 |  | 0 .5 | 1; .5; .7 |   |             | 0        | 1     |
3200 | a | T | P    | 3200/ani_yjem_yh     | once      | -.5 0 -50 0; 0 .5 0 0; .5 0 50 0; .25 -.5 25 -20; -.25 -.5 -25 -20 |  | .5 .25 | 1 |  | own | 0 | 1 |
3210 | a | I | H    | 3210/ani_wlsd_cr     | once      | .5 .5 0 0        |             | .45 .4     | .65      |       |             | 0        | 1     |
3210 | b | I | H    | 3210/ani_wlsd_dg     | once      | .5 .5 0 0        |             | .3 .5      | 1.5      |       |             | end(a)   | 1     |
3210 | c | I | H    | 3210/ani_wlsd_y      | once      | .5 .5 0 0        |             | .3 .5      | 1.5      |       |             | end(a)   | 1     |
3220 | a | T | P    | 3220/ani_xxgx_sj     | once      | air 220          |             | .4 .4556   | 1.5      | slant | foot        | 0        | .5    |
3220 | b | T | P    | 3220/ani_zzgx_bdx    | once      | 0 0 0 0          |             | .508 .4294 | 2        |       | top         | 7        | 1     |
3220 | c | T | P    | 3220/ani_zzgx_bds    | once      | 0 0 0 0          |             | .48 .36    | 1.5      |       | foot        | 7        | 1     |
3230 | a | I | H    | 3230/ani_hasl_gj     | once      | .5 .5 0 0        |             | 0 .5       | 1        |       |             | 0        | 1     |
3240 | a | T | P    | 3240/ani_mhcs_dz     | once      | 0 0 0 0          |             | .5 .5      | 1.8      |       | top         | 0        | 1.2   |
3240 | b | T | P    | 3240/ani_mhcs_xt     | once      | 0 0 -50 -90; 0 0 50 -60 |      | .5 0       | 1.5      |       | foot        | 0; 1.5   | .8    |
3240 | c | T | P    | 3240/ani_mhcs_jh     | once      | 0 0 0 -50        |             | .5 0       | 1.4      |       | foot        | 0        | .8    |
3260 | h | T | P    |                      | node      | 0 0 0 0          |             | .5 .5      | ^1x1     |       | top         | 0        |       | with all
3260 | a | T | h    | 3260/klgw_dl.png     | img       | .5 0 30 50       |             | .5 .53     | 2        |       | z 0         | 3        |       | show 4 out 5 del
3260 | k | T | P    |                      | node      | 0 0 0 0          |             | .5 .5      | ^1x1     |       | foot        | 0        |       | with all
3260 | b | T | k    | 3260/ani_klgw_dy     | once      | .5 .5 -100 130   |             | .5 .5      | 2        |       | z 0         | 0        | 1     |
3260 | c | T | k    | 3260/ani_klgw_dg     | once      | .5 0 -100 50     |             | .5 .125    | 2        |       | z 0         | 2        | 1     |
3260 | d | T | k    | 3260/ani_klgw_dj     | once      | .5 0 40 50       |             | .5 .1944   | 1.8      |       | z 0         | 3        | 1     |
3260 | e | T | k    | 3260/ani_klgw_hc     | once      | .5 0 -100 50     |             | .5 .15     | 2        |       | z 0         | 3        | 1     |
3260 | f | T | k    | 3260/ani_klgw_yw     | once      | .5 0 -20 50      |             | .5 .225    | 1.5      |       | z 0         | 3        | 1     |
3260 | g | T | k    | 3260/ani_klgw_ct     | once      | .5 0 30 50       |             | .5 .16     | 1.7      |       | z 0         | 4        | 1     |
3270 | a | I | H    | 3270/ani_ylps_pk     | once      | .5 .5 0 0        |             | .5 .5      | .7       |       | z 0         | 0        | 1     |
3270 | b | I | H    | 3270/ani_ylps_sj     | once      | .5 .5 -70 0      |             | 0 .5       | 1.3      |       | z 100       | 6        | 1     |
3270 | c | I | H    | 3270/ani_ylps_gj     | once      | .5 .5 40 0       |             | 0 .5       | 1.3      |       | z 0         | 7        | 1     |
3270 | d | I | H    | 3270/ani_ylps_ks     | once      | .5 .5 260 -20    |             | 0 .5       | 1.3      |       | z 0         | 9        | 1     |
3280 | a | I | H    | 3280/ani_eglq_xz     | once      | .5 0 0 0         |             | .5 .1333   | .7       |       | z 0         | 0        | 1     |
3280 | b | I | H    | 3280/ani_eglq_lt     | once      | .5 0 0 77        |             | .4381 .3125 | .8      |       | z 0         | 5        | 1     |
3280 | c | I | H    | 3280/ani_eglq_dj     | once      | .5 0 150 -30     |             | .5 0       | 1.5      |       | z 100       | end(b)   | 1     |
3280 | d | I | H    | 3280/ani_eglq_cc     | once      | .5 0 290 114.1   |             | .5 .5      | 1.5      |       | z 0         | end(b)+1 | 1     |
3280 | e | I | H    | 3280/ani_eglq_el     | once      | .5 0 350 114.1   |             | .5 .5      | 1.5      |       | z 0         | end(b)+1 | 1     |
3280 | f | I | H    | bd/ani_klss_bd       | once      | 1 0 630 94.1     |             | .5 .5      | 1.5      |       | z 0         | end(b)+2 | 1     |
3290 | a | I | K2   | 3290/ani_ny_xz       | once      | .5 .5 0 0        |             | .5 .5      | 1        |       | z 0         | 0        | 1.2   |
3290 | b | I | K2.5 | 3290/ani_ny_xf       | once      | .5 0 0 0         |             | .5 .1304   | .8       |       | z foot -10  | 3        | 1     |
3290 | c | T | P    | 3290/ani_ny_cs       | once      | 0 0 0 0          |             | .5 .1      | 1        |       | P 10        | 1        | 1     |
3290 | d | T | P    | 3290/ani_yhlh_dzxg   | once      | 0 0 0 -40        |             | .5 0       | 1        |       | top         | 0        | 1     |
3290 | e | T | P    | 3290/ani_yhlh_dzxg   | loop 1-5  | 0 0 0 -10        |             | .5 .5      | 3.5x5    |       | top         | 4        | 1     | show 14 out 3 del
3290 | f | T | P    | 3290/ani_ny_z        | once      | -.5 .5 -115 65; .5 .5 85 65; 0 .5 -85 85; 0 .5 55 85; 0 0 -85 15; 0 0 55 15; -.5 .5 -95 15; .5 .5 65 15 |  | .5 .5 | 1 |  | own | 4 | 1 |
3290 | g | T | P    | 3290/ani_ny_s        | once      | -.5 .5 -105 15; .5 .5 95 15; 0 .5 -75 35; 0 .5 65 35; 0 0 -75 -35; 0 0 65 -35; -.5 .5 -85 -35; .5 .5 75 -35 |  | .5 .5 | 1 |  | own | 5 | 1 |
3290 | i | T | P    | 3290/ani_ny_yl       | once      | -.5 .5 -135 15; .5 .5 65 15; 0 .5 -105 35; 0 .5 35 35 |  | .5 .5 | 2 |  | own | 5       | 1     |
3290 | j | T | P    | 3290/ani_ny_sl       | once      | 0 .5 0 10        |             | .5 .5      | 2        |       | own         | 14       | 1     |
3300 | a | I | H    | 3300/ani_yjzw_jg     | once      | .5 .5 -50 0      |             | 0 .5       | 1        |       |             | 0        | 1     |
3300 | b | I | H    | 3300/ani_yjzw_qz     | once      | .5 .5 80 0       |             | .5 .5      | 1        |       |             | 4        | 1     |
3310 | a | I | C    | 3310/ani_aygs_g      | once      | 0 0 0 0          |             | .15 .4     | ~1x1     |       | foot        | 0        | 1     |
3310 | b | T | P    | 3310/ani_aygs_j      | loop      | fall 300         | 0 0 0 -50; 0 0 50 40; 0 0 -50 40; 0 0 70 -30; 0 0 -60 -35; 0 0 0 15 | 1 .5 | .8 | slant | own | 0; 1; 2; 3; 4; 5 | 1 | show fly 3500 out 5 del
3310 | c | T | P    | 3310/ani_aygs_dl     | once      | 0 0 0 -50; 0 0 50 40; 0 0 -50 40; 0 0 70 -30; 0 0 -60 -35; 0 0 0 15 |  | .468 .28 | .8 |  | selffoot | hit(b) | 1 |
3320 | a | I | H    | 3320/ani_bgyx_qiang  | once      | .5 .5 0 0        |             | 0 .5       | 1        |       | z 2         | 0        | 1     |
3320 | b | I | H    | 3320/ani_gwqs_bz     | once      | 0 .5 280 30      |             | .5 .5      | 1        |       |             | 1        | 1     |
3320 | c | I | H    | 3320/ani_gwqs_qc     | once      | .5 .5 0 0        |             | 0 .5       | 1        |       |             | 3        | 1     |
3320 | d | I | H    | 3320/ani_gwqs_bz     | once      | .5 .5 200 -30; .5 .5 220 30; .5 .5 150 0 |  | .5 .5 | 1 |      |             | 4; 5.5; 8 | 1    |
3330 | a | T | P    | 3330/ani_dlzs_fz     | once      | 0 0 0 0          |             | .5 .5867   | 2.2      |       | top         | 0        | 1     |
4010 | a | L | C    | 4010/ani_cqys_p      | once      | 0 0 0 0          |             | .5 .5      | 1        |       | foot        | 0        | 1     |
4010 | b | T | P    | 4010/jrfb_jian.png   | img       | up 300           | 0 0 -20 30; 0 0 80 -10; 0 0 20 -70; 0 0 -80 -20 | .5 .1563 | 1.35 |  | to | 0 |  | show fly 3500 out 5 del
4010 | c | T | P    | 4010/ani_cqys_z      | once      | 0 0 -20 30; 0 0 80 -10; 0 0 20 -70; 0 0 -80 -20 |  | .5 .2111 | 1.2 |  | self | hit(b)  | 1     |
4020 | a | I | K3   | 4020/ani_gjnw_sj     | once      | .5 .5 0 0        |             | .5 .2      | 1.5      | ~30   | z 0         | 0        | .8    |
4020 | b | T | P    | 4020/zjyj_jt.png     | img       | air 300          | 0 0 0 0     | 1 .5       | 1        | slant | foot        | 0        |       | show fly 3500 out 5 del
4020 | c | T | b    | 4020/ani_gjnw_cjg    | loop      | .5 .5 0 0        |             | .5 .5      | 1        | -90   | z 0         | 0        | 1     | with b
4020 | d | T | P    | 4020/zjyj_dl.png     | img       | 0 0 0 0          |             | .525 .52   | 1.7      |       | top         | hit(b)   |       | show 3 out 5 del
4020 | e | T | P    | 4020/ani_gjnw_sh     | once      | 0 0 0 20         |             | .5 .25     | 1.5      |       | foot 5      | hit(b)   | 1     |
4020 | f | T | P    | 4020/ani_gjnw_hc     | once      | 0 0 0 20         |             | .5 .2667   | ~1.2x1.2 |       | foot        | hit(b)+2 | 1     |
4030 | h | I | C    |                      | node      | 0 0 0 0          |             | 0 .5       | ~1.5x1.5 |       | bottom      | 0        |       | with all
4030 | a | I | h    | 4030/ani_snwq_lg     | once      | .5 .5 200 -25; .5 .5 200 25 |  | .5 .5      | 2x-2; 2  |       | z 0         | 0; 2     | 1     |
4040 | a | L | C    | 4040/ani_mfdd_jx     | once      | 0 0 0 0          |             | .5 .5      | 1        |       | top         | 2        | .6    | fade 5 2
4040 | b | L | C    | 4040/ani_mfdd_s      | once      | 0 0 0 0          |             | .5 .5      | .85      |       | foot        | 0        | 1     |
4040 | c | L | C    | 4040/ani_mfdd_gj.png | img       | 0 0 0 0          | 0 0 0 300   | .5 .5      | 1        | 180   | bottom      | 2        |       | show swell 2 fly 3500 del
4040 | d | T | P    | 4040/ani_mfdd_gj.png | img       | up 300           | 0 0 -20 30; 0 0 60 0; 0 0 20 -50; 0 0 -60 -10; 0 0 0 -100; 0 0 100 -70; 0 0 140 0; 0 0 100 70; 0 0 0 100; 0 0 -100 70; 0 0 -140 0; 0 0 -100 -70 | .5 0 | 1 |  | to | 0; 0; 0; 0; 1; 1; 1; 1; 1; 1; 1; 1 |  | show fly 5250 out 5 del
4040 | e | T | P    | 4040/ani_mfdd_zl     | once      | 0 0 -20 30; 0 0 60 0; 0 0 20 -50; 0 0 -60 -10; 0 0 0 -100; 0 0 100 -70; 0 0 140 0; 0 0 100 70; 0 0 0 100; 0 0 -100 70; 0 0 -140 0; 0 0 -100 -70 |  | .5 .4333 | 1.6 |  | top | hit(d) | 1 |
4050 | a | I | C    | 4050/ani_rslz_jx     | once      | 0 -.5 0 0        |             | .5 .4      | 1.5      |       | top         | 0        | 1     |
4050 | b | I | C    | 4050/ani_rslz_sg     | once      | 0 0 0 0          |             | .4529 .5   | 2        |       | foot        | 0        | 1     |
4050 | c | I | C    | 4050/ani_rslz_cr     | once      | 0 0 0 20         |             | .5 .5      | 1        |       | foot        | 6        | 1     |
4050 | d | I | C    | 4050/ani_rslz_jx.png | img       | 0 0 0 0          | 0 0 ~500 0  | .5 .5      | ~2.5x2.5 |       | foot        | 14       |       | show move 3 del
4060 | a | I | C    | 4060/ani_lhsg_sf     | once      | 0 0 0 0          |             | .5 .5      | 1        |       | foot        | 0        | 1     |
4060 | b | I | C    | 4060/ani_lhsg_fs     | once      | 0 0 0 0          |             | .5 .5      | 1        |       | foot        | end(a)   | 1     |
4060 | c | T | P    | 4060/ani_lhsg_sx     | once      | air 280          |             | .5217 .6   | 1        |       | bottom      | 0        | 1     |
4060 | d | T | P    | 4060/ani_lhsg_star   | once      | air 280          |             | .5 .45     | 1        |       | bottom      | 10       | 1     |
4060 | e | T | P    | 4060/ani_lhsg_jl     | once      | air 280          |             | .5 .5      | 1        |       | bottom      | 10       | 1.2   |
4060 | f | T | P    | 4060/ani_lhsg_z      | once      | 0 0 25 55; 0 0 70 -10; 0 0 0 0; 0 0 -60 10; 0 0 15 -50 |  | 1 .5 | 1.35x.75 | slant | P | 10; 11; 12; 13; 14 | 1 |
4060 | g | T | P    | 3220/ani_xxgx_db     | once      | 0 0 25 55; 0 0 70 -10; 0 0 0 0; 0 0 -60 10; 0 0 15 -50 |  | .5 .4333 | 1.8 |  | top | 11; 12; 13; 14; 15 | 1 |
4070 | a | T | P    | 4070/ani_dyah_bq     | once      | 0 0 0 0          |             | .5357 .4182 | 3       |       | top         | 0        | 1     |
4070 | b | T | P    | 4070/ani_dyah_ah     | once      | 0 0 0 0          |             | .5182 .23  | 2        |       | P -5        | 4        | 1     |
4080 | a | T | P    | 4080/ani_swfb_fb     | once      | 0 0 0 0          |             | .5179 .40625 | 1.7    |       | bottom      | 0        | 1     |
)";

}  // namespace qv::fight
