// Stands before the login page: asks the server whether the game or its files are out of date, and fetches what the
// player agrees to.
#pragma once

#include <functional>

#include "engine/Node.h"

namespace qv {

class Label;
class ProgressBar;

class UpdateApp : public Node {
public:
    // `restarted`: after an update, without the splash. `done` is told whether files have changed, so that everything
    // must start anew.
    UpdateApp(bool restarted, std::function<void(bool changed)> done);
    void onRemoved() override;

private:
    void showSplash();
    void requestCheckVer();
    void checkClient(const Value& client, const Value& res);
    void install(const std::string& package);
    void checkRes(const Value& res);
    void startDownload(const Value& list, std::size_t place);
    void displayProgress(int percent);
    void updateVersionLabel();
    void sayAndRepeat(std::string_view trouble);

    std::function<void(bool changed)> done_;
    Label* version_ = nullptr;
    Node* progress_ = nullptr;
    ProgressBar* bar_ = nullptr;
    Label* percent_ = nullptr;
    int request_ = 0;
    Scope scope_;
};

}  // namespace qv
