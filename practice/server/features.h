// What the practice server can do, one function and one file each.
#pragma once

#include "practice/server/Server.h"

namespace qv {

void accounts(Server&);
void altar(Server&);
void arena(Server&);
void bag(Server&);
void barracks(Server&);
void battles(Server&);
void boxes(Server&);
void campaign(Server&);
void chapters(Server&);
void starBoxes(Server&);
void cards(Server&);
void central(Server&);
void chat(Server&);
void city(Server&);
void control(Server&);
void exams(Server&);
void gearing(Server&);
void inlay(Server&);
void treasury(Server&);
void forging(Server&);
void lineup(Server&);
void login(Server&);
void lord(Server&);
void activity(Server&);
void fortune(Server&);
void hunt(Server&);
void worldMap(Server&);
void details(Server&);
void errands(Server&);
void guild(Server&);
void donations(Server&);
void guildBox(Server&);
void guildMembers(Server&);
void guildShop(Server&);
void guardians(Server&);
void marching(Server&);
void recruiting(Server&);
void raids(Server&);
void helpers(Server&);
void library(Server&);
void tips(Server&);
void mail(Server&);
void moments(Server&);
void posts(Server&);
void orders(Server&);
void profile(Server&);
void queues(Server&);
void research(Server&);
void shops(Server&);
void substitutes(Server&);
void tasks(Server&);
void dailyTasks(Server&);
void training(Server&);
void trials(Server&);
void tutorial(Server&);

}  // namespace qv
