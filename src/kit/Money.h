// Amounts with their signs: a price in a line, and the counter of what the player owns in a screen's title bar.
//     row->add(createMoneyText(3, offer["price"], {.fontSize = 18, .iconScale = 0.6f}));
#pragma once

#include <string>

#include "base/Value.h"
#include "constant/gameSys.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class Label;
class Sprite;
class qvButton;

// Of 1 gold, 3 gems, 4 war stars, 5 wood, 6 stone, 7 iron, 8 mithril, 9 food, 50 the guild's credit; below 0: of the
// item of that number.
std::string moneyPicture(const Value& type);

struct AmountLook {
    float fontSize = gameSys::fontSize24;
    Colour color = gameSys::WhiteColor, outlineColor = kBlack;
    float iconScale = 1;
    Vec2 iconOffset{}, textOffset{5, 0};
};

// A sign and a text beside it; as wide as both, also after a change.
class AmountLine : public Node {
public:
    AmountLine(std::string_view picture, const Value& text, AmountLook = {});

    void setPicture(std::string_view);  // without one neither sign nor text shows
    void setString(const Value& text);
    void setData(const Value& money);  // a record of `type` and `num`
    void setTextColor(Colour);
    Label& text() { return *text_; }

private:
    void layOut();

    AmountLook look_;
    Sprite* icon_;
    Label* text_;
};

// "8.01K/900": what he has, in red unless it is `enough`, and what is needed. Never wider than its room.
class StockLine : public Node {
public:
    explicit StockLine(float room);

    void show(const Value& own, double need, bool enough);  // a text as it is

private:
    float room_;
    Label *own_, *need_;
};

std::unique_ptr<AmountLine> createMoneyText(const Value& type, const Value& amount, AmountLook = {});

// On the gold of a button, for goods that are bought by touching their card; dark where the player owns too little.
std::unique_ptr<Node> createPriceTag(const Value& type, const Value& amount, bool payable = true);

std::unique_ptr<Node> createAmountPlate(Size);  // under everything that the player owns

struct TitleAttOptions {
    Callback<qvButton&> add{};  // offers more; without one there is no such button
    Size size{170, 38};
};

// What the player owns of something, on a small plate.
class TitleAtt : public Node {
public:
    TitleAtt(std::string_view picture, double amount, TitleAttOptions = {});  // 1234567 shows as 1.23M
    explicit TitleAtt(const Value& item, TitleAttOptions = {});               // its `num`, in full

    void setTitleNumberValue(const Value& amount);
    void setImageTexture(std::string_view picture);
    qvButton* addButton() const { return add_; }

private:
    void build(Callback<qvButton&> add);

    bool shortened_;
    Node* icon_ = nullptr;
    Label* label_ = nullptr;
    qvButton* add_ = nullptr;
};

}  // namespace qv
