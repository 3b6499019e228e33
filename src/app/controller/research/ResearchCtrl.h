// The science tower: the fields of knowledge, each with a map of its own.
#pragma once

#include <map>
#include <string>

#include "app/navigation/PageCtrl.h"

namespace qv {

class qvButton;

class ResearchCtrl : public PageCtrl {
public:
    ResearchCtrl();

    void showJumpPage(int type, const Value& options) override;  // the map of that kind
    Node* getTaskButton(int step, const Value& task) override;

private:
    void requestData();
    void createView(const Value& fields);
    void open(const Value& field);

    std::map<std::string, qvButton*> scienceMap_;  // by type
};

}  // namespace qv
