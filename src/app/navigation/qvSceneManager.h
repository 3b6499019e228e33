// The current scene, its replacement, and the fixed layers above its screens. A replacement is carried out between
// two frames: old screens freed, old scene gone, then the new one enters.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Life.h"
#include "base/Single.h"
#include "base/Value.h"

namespace qv {

class LoadingView;
class QVScene;

struct SceneOptions {
    bool noNotification = false;            // without the bar of notices
    bool sceneLoading = false;              // with the transit animation
    bool atOnce = false;                    // else awards and questions are seen before it changes
    std::function<void()> delayCallback{};  // on the first frame after the new scene has pushed its screens
    Value parm{};                           // of the request by which the scene gets its data
};

class qvSceneManager : public Single<qvSceneManager> {
public:
    // False when it is not open yet. A scene that shows an answer is entered with it; without one it is asked for
    // first, and the player stays where he is when that fails.
    bool replaceSceneWithName(std::string_view name, const Value& argument = {}, SceneOptions = {});
    void forgetWish();  // the player has begun something else
    void hasRead();     // the dialog whose link has just led to another scene, which need not wait for it then
    void setCurScene(std::unique_ptr<QVScene>, SceneOptions = {});  // at once
    QVScene* getCurScene() const { return scene_.get(); }
    std::string getCureSceneName() const;
    void freeMemory();

    // Between two frames.
    void carryOut();
    // While the scene changes nothing can be shown to the player: true when this waits for the new one. So does what
    // comes with the answer that leads there.
    bool afterChange(std::function<void()>);

    // The request manager shows the spinner after one second of waiting; it never blocks touches.
    void startLoading(bool swallow = false);
    void stopLoading();
    void showLoading(bool swallow = false);  // without delay
    void updateWorldLoadingStatus(bool connected);

private:
    void leaveFor(unsigned wish, const std::string& name, const Value& argument, const SceneOptions&);
    void stay();  // what waited for a change can be shown
    LoadingView* loading() const;

    Weak<QVScene> scene_;
    std::function<void()> next_;
    bool leaving_ = false;  // behind the curtain, or just being replaced
    bool wished_ = false;   // in this frame
    unsigned wish_ = 0;     // for a scene: the answer to an earlier one leads nowhere any more
    unsigned read_ = 0;     // the wish that waits for nothing
    std::vector<std::function<void()>> waiting_;
    bool changed_ = false;  // the scene, in the frame before
};

qvSceneManager& gqvSceneManager();

}  // namespace qv
