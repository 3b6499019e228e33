// Pictures that stay in memory as long as a player is logged in.
#pragma once

#include "base/Single.h"
#include "engine/Sheets.h"

namespace qv {

class qvResourceManager : public Single<qvResourceManager> {
public:
    void preloadPlistImage();  // what almost every list shows, in one sheet: frames of things, heroes and skills

private:
    SheetRef shared_;
};

qvResourceManager& gqvResourceManager();

}  // namespace qv
