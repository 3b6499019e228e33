// The game's one button: every picture, text, face, cover and tab that can be pressed is one or lies under one.
//     add<qvButton>(Vec2{200, 60}, ButtonOptions{.text = "升 级", .clickCallback = [this] { upgrade(); }});
// A touch that ends inside, at most 25 points from where it began, is a click, unless it stopped or moved the list that
// the button lies in. Of several fingers the first counts. A double tap is one click, and what has just come under the
// finger waits until it can have been seen: see Sight.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "base/Value.h"
#include "constant/gameSys.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class Label;
class Sprite;
class qvButton;

// Of the standard buttons: what a screen is for, what can be done at once, all else, and what cannot be taken back.
enum class Look : std::uint8_t { Main, Go, Quiet, Danger };

struct ButtonOptions {
    std::optional<Size> size{};  // else that of the picture, scaled; without a picture nothing to press
    std::string normalPath{};    // a picture of its own
    std::optional<Look> look{};  // without one: Main, unless a size alone makes a clear place to press
    std::string selectPath{};    // shown while pressed, or for as long as setSelected() says
    float scale = 1;             // of the pictures
    std::optional<float> scaleX{}, scaleY{};
    bool isScale9 = false;  // the picture stretches to scale9Size, see Scale9
    Rect scale9OriginRect{}, scale9Rect{};
    Size scale9Size{};

    std::string text{};
    std::string fontname{gameSys::fontName_Hei};
    float fontsize = gameSys::fontSize24;
    Colour fontcolor = gameSys::WhiteColor;
    float outline = 2;
    Colour outlineColor = kBlack;
    std::optional<float> additionalKerning{};
    Vec2 offset{};  // of the text from the middle

    bool touchStatus = true;  // off: never listens
    bool swallowTouches = true;
    Node* boxNode = nullptr;               // touches count only inside it: the view that the button scrolls in
    std::optional<Rect> forceTouchRect{};  // also counts, from the button's lower left corner
    bool quick = false;                    // may be pressed several times a second: arrows, steppers
    bool longpress = false;                // quick, and clicks again and again while held
    bool isScale = true;                   // grows while pressed
    bool isLight = false;                  // glows while pressed
    bool silent = false;

    Callback<qvButton&, Vec2> touchBeginCallback{};       // points are screen points
    Callback<qvButton&, Vec2, Vec2> touchMoveCallback{};  // and the way since the last one
    Callback<qvButton&, Vec2, bool> touchEndCallback{};   // and whether it ended inside
    Callback<qvButton&> clickCallback{};
};

struct RedDotOptions {
    Vec2 offset{};  // from the upper right corner
    float scale = 1;
    bool numvis = false;  // shows the count
};

class qvButton : public Node {
public:
    explicit qvButton(Vec2 middle, const ButtonOptions& = {});

    static qvButton* around(Node*);  // the one that a node is or lies in, if any
    void click();                    // as a finger does
    void setTouchEnabled(bool);      // off: still takes touches, gives way and sounds, but calls nobody
    bool getTouchEnabled() const { return touchEnabled_; }
    void setSelected(bool);  // shows the selected picture and stops clicks; only with such a picture
    bool isSelected() const;
    void setIgnoreOpacityEnable(bool on) { isIgnoreOpacity_ = on; }  // clear pixels of the picture let touches through
    bool getIgnoreOpacityEnable() const { return isIgnoreOpacity_; }
    void setSwallowTouchesEnable(bool);  // until the button enters the scene again
    void setButtonSound(bool on) { buttonSound_ = on; }
    bool getButtonSound() const { return buttonSound_; }
    void setIsScale(bool on) { options_.isScale = on; }
    bool getIsScale() const { return options_.isScale; }
    void setActionScale(float scale) { actionScaleValue_ = scale; }  // size while pressed

    void setDarkEnabled(bool);
    void setUsable(bool);  // off: grey, and calls nobody
    void setScale9SpriteDarkNode(bool);
    void setLightEnable(bool);
    void setButtonOpacity(int = 255);
    void setColor3b(Colour);
    void setFlippedX(bool);
    void setNormalSprite(std::string_view picture);  // a new one, unscaled
    void setNormalTexture(std::string_view picture);
    void setLook(Look);
    void setSelectTexture(std::string_view picture);
    Node* normalSprite() const { return normalSprite_; }

    void setButtonText(std::string_view);
    void setButtonTextColor(Colour);
    Label& getButtonLabel() const { return *btnLable_; }

    void showRedDot(int count, RedDotOptions = {});
    void updateRedDot(int count);
    int gerRedDotNum() const { return redDotBack_ ? redDotNum_ : 0; }

    // Free for the owner
    void setData(Value data) { btnData_ = std::move(data); }
    const Value& getData() const { return btnData_; }
    void setBtnTag(int tag) { btntag_ = tag; }
    int getBtnTag() const { return btntag_; }

    void onEnter() override;
    void onExit() override;

private:
    void addPictures();
    void addText();
    void fitText();
    bool contains(Vec2 screen) const;
    bool forced(Vec2 screen) const;
    bool clearAt(Vec2 screen) const;
    bool touchBegan(const Touch&);
    void touchMoved(const Touch&);
    void touchEnded(const Touch&);
    void press();
    void giveWay();
    void comeBack();
    void showPicture(bool selected);
    void scaleTo(float scale);
    void stopLongpress();
    void playSound() const;

    ButtonOptions options_;
    Weak<Node> boxNode_;
    Node* normalSprite_ = nullptr;  // a Sprite or a Scale9
    Sprite* selectSprite_ = nullptr;
    Label* btnLable_ = nullptr;
    Node* redDotBack_ = nullptr;
    Label* redDotLabel_ = nullptr;
    int redDotNum_ = 0;

    int touchListener_ = 0;
    std::optional<int> finger_;        // that presses it
    bool calls_ = false;               // it was enabled then: he means what it could do
    int scaling_ = 0, longpress_ = 0;  // running actions
    float actionScaleValue_ = 1.1f;
    bool pressed_ = false, selected_ = false;
    bool touchEnabled_ = true, buttonSound_ = true, isIgnoreOpacity_ = false, darkEnabled_ = false;

    Value btnData_;
    int btntag_ = 0;
};

}  // namespace qv
