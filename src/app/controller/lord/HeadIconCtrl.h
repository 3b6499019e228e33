// The choice of the lord's portrait.
#pragma once

#include <string>

#include "app/navigation/PopCtrl.h"

namespace qv {

class List;

class HeadIconCtrl : public PopCtrl {
public:
    HeadIconCtrl();

private:
    void addChoice(Node& content);
    void addIcons(Node& cell, std::size_t row);

    Value icons_ = Value::list();
    std::string chosen_;
    std::size_t chosenAt_ = 0;  // its place
    List* list_ = nullptr;
};

}  // namespace qv
