// The great attacks of the heroes, one row each. EffectTable.h explains the columns.
#include "battle/EffectTable.h"

namespace qv::fight {

const std::string_view kFxCasts = R"(
id   | class                  | begin       | course         | T0     | list   | holder   | sound                  | shake        | light
1010 | ZhanJiSkill            | red         | inline         |        |        | 1/3      | I: 5                   |              |
1020 | HuoJianSkill           | red         | launch         | 0      | skill  |          | T: 0                   |              |
1030 | TuCiSkill              | red         | inline         |        |        | 1/3      | I: 0                   |              |
1040 | HuoYanDanSkill         | red         | launch         | 0      | skill  |          | T: 0                   | T: hit(a)~   |
1050 | ShiZiZhanSkill         | blue        | inline         |        |        | 1/3      | I: 0                   |              |
1060 | LuoLeiSkill            | blue        | launch         | 0      | skill  |          | T: 0                   | T: 0         |
1070 | ShiHunZhanSkill        | purple      | inline         |        |        | 1/3      | I: 0                   |              |
1080 | FuShiZhiJianSkill      | green       | launch         | 0      | skill  |          | T: 0                   |              |
1090 | XieGuangZhanSkill      | purple      | inline         |        |        | 1/3      | I: 5                   |              |
1100 | HunLuanZhiJianSkill    | purple      | launch         | 0      | skill  |          | T: 0                   |              |
1110 | AnYingChongCiSkill     | purple      | inline         |        |        | 1.3/3    | I: 0                   |              |
1120 | GuiHuoSkill            | purple      | launch         | 0      | skill  |          | T: 0                   |              |
2010 | JuLiZhanSkill          | red         | inline         |        |        | 1/3      | I: 0                   |              |
2020 | BoDongJianSkill        | purple      | launch         | 0      | skill  |          | T: 0 .5 .75, T: hit(a) key 2020_1 |   |
2030 | QiangHuaChongCiSkill   | red         | inline         |        |        | 1/3      | I: 0 1 2               |              |
2040 | LieHuoShuSkill         | red         | launch         | 0      | skill  |          | T: 0 1 2               | T: hit(a)~   |
2050 | BanYueZhanSkill        | red         | inline         |        |        | 1.5/3    | I: 0, I: 6 key 2050_1  | I: 6         |
2060 | RanHuoPaoSkill         | red         | inline         |        |        | 1.5/3    | I: 0                   | I: 0         |
2070 | DuLongGuanZuanSkill    | red         | inline         |        |        | 1.3/3    | I: 0 key 1110          |              |
2080 | ChiYanBoSkill          | red         | launch         | 0      | skill  |          | T: 0 1.2 2.4           | T: 0 1.2 2.4 |
2090 | ZhanShenZhanJiSkill    | red         | inline         |        |        | 1/3      | I: 0                   |              |
2100 | ZhiMingYiJiSkill       | red         | launch         | 0      | skill  |          | T: 5                   |              |
2110 | DianQiJiaoZuanSkill    | red         | inline         |        |        | 1.5/3    | I: 0                   |              |
2120 | GuangYuShuSkill        | green       | inline         | 0      | damage |          | T: 0                   |              |
2130 | ShiXueZhanSkill        | purple      | inline         |        |        | 2/3      | I: 0 key 1030          |              |
2140 | KongJuZhiSheSkill      | purple      | launch         | 0      | skill  |          | T: 2                   |              |
2150 | SiWangChongJiSkill     | purple      | inline         |        |        | 1.5/3    | I: 0                   |              |
2160 | HeiAnMuBeiSkill        | purple      | launch         | 0      | skill  |          | T: hit(a)              | T: hit(a)    |
2170 | ShiHunZhuaSkill        | purple      | inline         |        |        | 1/3      | I: 0                   |              |
2180 | XueQiZhiJianSkill      | purple      | launch         | 0      | skill  |          | T: 0                   |              |
2190 | ZhuiHunLianCiSkill     | purple      | inline         |        |        | 1.3/2    | I: 0                   |              |
2200 | MingYanSkill           | purple      | launch         | 0      | skill  |          | T: 0 .5 .75            |              |
2210 | DuoHunGuiFuSkill       | purple      | inline         |        |        | 1/3      | I: 0                   |              |
2220 | ShiHunDanSkill         | purple      | launch         | 0      | skill  |          | T: 2 4 6               |              |
2230 | EMoCHongCiSkill        | purple      | inline         |        |        | 1.2/3    | I: 0*3                 |              |
2240 | SiShenJiangLinSkill    | purple      | launch         | 0      | skill  |          | T: 0 2 4               | T: 0 2 4     |
3010 | LieRenTianChongSkill   | red+dark    | inline         |        |        |          | I: 0 1.5 3 4.5 6       |              | I: 8.4
3020 | HuoLiQuanKaiSkill      | red+dark    | inline         |        |        | 1/2      | I: pass(b)             | I: 0 2 4 6 8 | I: 11
3030 | FeiLongChongCiSkill    | dragon+dark | inline         |        |        | 1/2 foot | I: 1                   |              | I: 16
3040 | LieYanTuXiSkill        | red+dark    | launch         | 0      | skill  |          | L: 0                   | T: 2 3 4     | L: 10
3050 | PoSuiZhiChuiSkill      | red+dark    | inline         |        |        |          | I: 0                   | I: 3         | I: 11
3060 | ShenShengJuJiSkill     | red         | launch         | 0      | skill  |          | T: 0                   | T: hit(b)~   |
3070 | BingHunXuanQiangSkill  | blue        | inline         |        |        | 1/2      | I: 0                   |              |
3080 | YuanSuHongZhaSkill     | red+dark    | launch U       | 0      | skill  |          | T: 0*6                 | T: hit(a)    | L: 10
3090 | JuFengZhanSkill        | red         | inline         |        |        | 1.35/2   | I: 0                   |              |
3100 | HuanYingJianSkill      | blue        | inline, launch | end(a) | skill  |          | T: 0 4                 |              |
3110 | XuanYanPoSkill         | red         | inline         |        |        | 1/2      | I: 0*3 3*3 6*3         |              |
3120 | JiGuangBingFengSkill   | blue+dark   | launch         | 0      | skill  |          | T: 0*6                 | T: hit(a)~   | L: 11
3130 | KuangBaoLieRenSkill    | red+dark    | launch         | 0      | skill  |          | T: 0                   |              | L: 11
3140 | TianQianGuangJianSkill | red         | launch         | 0      | skill  |          | T: 0*6 key 3310        | T: hit(a)~   |
3150 | ZhengYiShenPanSkill    | blue        | inline         |        |        | 1/3      | I: 6                   |              |
3160 | GuangZhiDaoGaoSkill    | green       | launch         | 0      | damage |          | T: 0                   |              |
3170 | MoYuXueShaSkill        | red         | inline         |        |        |          | I: 0*2 4*2 8*2         |              |
3180 | HuiMieSheXianSkill     | purple+dark | launch         | 0      | skill  |          | T: 0                   | T: 2         | L: 8
3190 | SiWangQieGeSkill       | purple      | inline         |        |        | 1/3      | I: 0                   |              |
3200 | DiYuZhiMenSkill        | purple+dark | launch         | 0      | skill  |          | T: 0                   | T: 6         | L: 15
3210 | SiWangChanRaoSkill     | purple      | inline         |        |        | 1/3      | I: end(a)              |              |
3220 | ZuZhouGuangXianSkill   | purple      | launch         | 0      | skill  |          | T: 0                   | T: 7         |
3230 | HeiAnShouLieSkill      | purple+dark | inline         |        |        | 1.35/2   | I: 0                   |              | I: 8
3240 | MingHuoChongShengSkill | purple      | launch         | 0      | damage |          | T: 0                   |              |
3260 | BaTianChuoShaSkill     | purple+dark | launch         | 0      | skill  |          | T: 0                   | T: 3         | L: 10
3270 | YuLongPoSkill          | purple+dark | inline         |        |        | 1/2      | I: 7                   |              | I: 14
3280 | XuanLongHuanShaSkill   | purple      | inline         |        |        | 1/1.3    | I: end(b)+1            |              |
3290 | YuHuoLianHunSkill      | none        | inline, launch | 4      | skill  |          | T: 5*4                 | T: 4         |
3300 | ShiLingGuiZhanSkill    | purple      | inline         |        |        | 1.5/2    | I: 4                   |              |
3310 | AnYingLiJianSkill      | purple      | inline, launch | end(a) | skill  |          | T: 0                   | T: hit(b)~   |
3320 | BaiGuiYeXiSkill        | purple      | inline         |        |        | 1.5/2    | I: 0                   |              |
3330 | DuoLuoZhiShangSkill    | purple      | launch         | 0      | skill  |          | T: 0                   | L: 7         |
4010 | JianRenFengBaoSkill    | storm+dark  | launch         | 5      | skill  |          | T: 0                   | T: hit(b)    | L: 12
4020 | ZhongJieYiJianSkill    | red+dark    | inline, launch | end(a) | skill  |          | I: 0, T: 0             | T: hit(b)~   | L: 10
4030 | LeiGuangRenYingSkill   | blue+dark   | inline         |        |        |          | I: 0                   |              | I: 10
4040 | ChiYanXingYunSkill     | red+dark    | launch         | 5      | skill  |          | T: 0                   | T: hit(d)    | L: 17
4050 | EMoZhiRenSkill         | none+dark   | inline         |        |        |          | I: 14                  |              | I: 17
4060 | LingHunShouGeSkill     | purple+dark | inline         | end(b) | skill  |          | T: 0*5                 | T: 11~ 12~ 13~ 14~ 15~ | T0: 23
4070 | DiYuBeiHaoSkill        | purple+dark | launch         | 0      | skill  |          | T: 0                   | T: 4 10      | L: 17
4080 | SiWangFengBaoSkill     | purple+dark | launch         | 0      | skill  |          | T: 0                   |              | L: 16
)";

}  // namespace qv::fight
