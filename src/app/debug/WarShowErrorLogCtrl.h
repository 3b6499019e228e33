// Shows one of the two log files on the device itself, and deletes it on demand.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class WarShowErrorLogCtrl : public PopCtrl {
public:
    explicit WarShowErrorLogCtrl(std::string file);

private:
    void createView();

    std::string file_;
};

}  // namespace qv
