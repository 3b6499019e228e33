// A guild's emblem is put together from a flag and a sign.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class List;
class UnionLogo;

inline constexpr int kEmblems = 10;  // flags, and as many signs

class UnionIconPop : public PopCtrl {
public:
    UnionIconPop(int flag, int logo, std::function<void(int flag, int logo)> chosen);

private:
    List* addChoice(Node& content, float y, const char* title, const char* picture, int& choice);

    int flag_, logo_;
    std::function<void(int, int)> chosen_;
    UnionLogo* preview_;
    List *logos_ = nullptr, *flags_ = nullptr;
};

}  // namespace qv
