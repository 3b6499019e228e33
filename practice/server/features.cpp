#include "practice/server/features.h"

namespace qv {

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
    donations(server);
    guildBox(server);
    guildMembers(server);
    guildShop(server);
    guardians(server);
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

}  // namespace qv
