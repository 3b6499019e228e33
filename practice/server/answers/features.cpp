// What the practice server can do, one function and one file each.
#include "practice/server/Gains.h"
#include "practice/server/Server.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/heroes/Posts.h"
#include "practice/server/lord/Relics.h"
#include "practice/server/research/Library.h"
#include "practice/server/research/Sciences.h"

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
void guildNewcomers(Server&);
void guildRallies(Server&);
void donations(Server&);
void guildBox(Server&);
void guildMembers(Server&);
void guildShop(Server&);
void guardians(Server&);
void beasts(Server&);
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

// Their hooks (atLogin, afterTime, afterRequest) run in this order.
void everything(Server& server) {
    accounts(server);
    central(server);
    cards(server);
    login(server);
    lord(server);
    moments(server);
    queues(server);
    city(server);
    research(server);
    bag(server);
    boxes(server);
    shops(server);
    exams(server);
    profile(server);
    posts(server);
    gearing(server);
    inlay(server);
    treasury(server);
    training(server);
    barracks(server);
    forging(server);
    lineup(server);  // of heroes and soldiers
    substitutes(server);
    altar(server);
    battles(server);
    chapters(server);
    campaign(server);
    starBoxes(server);
    trials(server);
    arena(server);
    activity(server);
    orders(server);
    fortune(server);
    hunt(server);
    worldMap(server);
    details(server);
    errands(server);
    marching(server);
    recruiting(server);
    library(server);
    guild(server);
    guildNewcomers(server);
    guildRallies(server);
    donations(server);
    guildBox(server);
    guildMembers(server);
    guildShop(server);
    guardians(server);
    beasts(server);
    raids(server);
    helpers(server);
    tips(server);
    mail(server);
    chat(server);
    tutorial(server);
    tasks(server);  // after all that tasks count
    dailyTasks(server);
    control(server);
}

// What they give a lord.
bool sumGains(Call& call) {
    Value sum = Value::record();
    const AddGain add = [&sum](const Value& what, double share) {
        sum.set(what.text(), sum[what.text()].num() + share);
    };
    buildingsGive(call.lord, add);
    researchGives(call.lord, add);
    relicsGive(call.lord, add);
    postsGive(call.lord, add);
    vipGives(call.lord, add);
    booksGive(call, add);
    guildGives(call, add);
    add("natk", 0.01 * (altarLevel(call.lord) - 1));
    if (sum.json() == call.lord["gains"].json()) return false;
    call.lord.set("gains", sum);
    return true;
}

}  // namespace qv
