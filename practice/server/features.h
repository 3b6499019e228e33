// What the practice server can do, one function and one file each.
#pragma once

#include "practice/server/Server.h"

namespace qv {

void accounts(Server&);
void bag(Server&);
void central(Server&);
void city(Server&);
void login(Server&);
void lord(Server&);
void queues(Server&);

std::string nameFault(const World&, const std::string& nickname);  // why a lord may not be called so; empty: he may

}  // namespace qv
