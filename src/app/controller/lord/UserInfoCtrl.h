// The lord himself. At the left his portrait with the artifacts he wears; at the right, by tab, what he is, what his
// territory holds, what he has done so far, and the artifacts in his bag. The way to his settings starts here.
#pragma once

#include "app/navigation/TabPopup.h"

namespace qv {

class LordArtifacts;

class UserInfoCtrl : public TabPopup {
public:
    explicit UserInfoCtrl(int firstTab);
    void askAnew() override;
    void topCallback() override;

private:
    void onTab(int tab, bool first) override;
    void show(std::unique_ptr<Node> view);
    void addPortrait();
    void addSettings(Node& window);
    void openInstead(const std::string& screen, const Value& arguments = {});

    Node *content_, *view_ = nullptr;
    LordArtifacts* artifacts_;
};

}  // namespace qv
