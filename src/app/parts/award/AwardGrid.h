// Nine prizes in three rows, those marked that were drawn: of the lucky draw, and as others share them in the chat.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class AwardGrid : public PopCtrl {
public:
    struct Shared {
        Value parm;  // what the server is asked for
    };

    explicit AwardGrid(const Value& data);
    explicit AwardGrid(const Shared&);

private:
    AwardGrid();
    void show(const Value& data);
    void addPrize(Node& cell, const Value& prize) const;
    void addButtons(Node& window, const Value& buttons);
};

}  // namespace qv
