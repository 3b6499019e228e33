#include "play/Shots.h"

using namespace qv;

static const Shot city("HomeMapCtrl", {});
