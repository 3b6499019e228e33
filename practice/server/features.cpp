#include "practice/server/features.h"

namespace qv {

// In this order they furnish a new lord and settle what time has brought.
void everything(Server& server) {
    accounts(server);
    central(server);
    login(server);
    lord(server);
    queues(server);
    city(server);
    bag(server);
    boxes(server);
    exams(server);
    profile(server);
    tasks(server);  // after all that tasks count
    control(server);
}

}  // namespace qv
