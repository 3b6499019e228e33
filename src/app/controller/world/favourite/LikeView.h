// One place, to be kept in mind as one of three kinds.
#pragma once

#include <map>

#include "app/navigation/PopCtrl.h"

namespace qv {

class LikeView : public PopCtrl {
public:
    explicit LikeView(Value data);  // the answer to world_show_fav

private:
    void addPlace(Node& content);
    void addKinds(Node& content);
    void choose(int kind);
    void save();

    Value data_;
    int selectedType_ = 1;
    std::map<int, Node*> frames_;
};

}  // namespace qv
