// The heroes' exam as a page of its own.
#pragma once

#include "app/navigation/PageCtrl.h"

namespace qv {

class FBTestCtrl : public PageCtrl {
public:
    FBTestCtrl();

private:
    void showQuestion(const Value& question);

    Node *panel_, *board_;  // for what the exam gives, and for the question
    Node *info_ = nullptr, *question_ = nullptr;
};

}  // namespace qv
