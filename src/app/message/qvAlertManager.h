// Everything that is said to the player above all screens: the dialog, the toast, and the messages that replies bring.
//     gqvAlertManager().confirm(I18N("确定升级吗？"), [this] { upgrade(); });
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "app/server/qvHttpRequestManager.h"
#include "engine/Node.h"
#include "kit/text/QVRichText.h"

namespace qv {

struct AlertButton {
    std::string name{};
    Value action{};  // see ServerAction; without one the button only closes
    int tag = 0;     // 0: its place, counted from 1
};

struct Dialog {
    std::string title{}, content{};
    int time = 0;  // seconds of a countdown under the content
    std::vector<AlertButton> buttons{};
    bool hasCloseBtn = true;
    bool guideAlert = false;                 // the guide never takes this dialog over
    bool lasting = false;                    // else what it calls ends with the screen that was on top when it came
    std::function<void(int tag)> pressed{};  // before the button's action; the close button does not count
    std::function<void()> closed{};          // by the close button
    const char* place = "msgnode1";          // where one stands at a time; later ones elsewhere lie above it
    Reply ok{}, fail{};                      // of the request that a button sends
};

class qvAlertManager : public Single<qvAlertManager> {
public:
    // A message record of the server, by its kind. The callbacks are those of the request that brought it; `read` is
    // called when the player has put a dialog away, and at once for all else.
    void createAlert(
        const Value& message, const Reply& ok = {}, const Reply& fail = {}, const std::function<void()>& read = {});
    void createAlertMsgs(const Value& list, const Reply& ok = {}, const Reply& fail = {});  // one after another

    // Whether he means it: a dialog with "确定" and "取消".
    void confirm(std::string question, std::function<void()> whenYes);
    Node* createAlertView0(Dialog);                                         // null without a scene
    void updateContentLabelMethod(std::string_view content);                // other words in the dialog that stands
    void createAlertView1(const Value& messageOrText, double seconds = 1);  // a toast

private:
    void createMessageDialog(
        const Value& message, const Reply& ok, const Reply& fail, const std::function<void()>& read);

    Weak<QVRichText> content_;  // of the last dialog
};

qvAlertManager& gqvAlertManager();

}  // namespace qv
